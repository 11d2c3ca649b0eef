// A login reply of 2 MB, from its text to the account's records: under 20 ms.
#include "engine/data.h"
#include "framework/Prelude.h"
#include "net/records/Account.h"

#include <benchmark/benchmark.h>

namespace Kiv {

namespace {

// Builds an account of forty heroes and enough pairs of equipment and item to fill the size asked
// for, and wraps its text in an envelope with a code and the data. readLoginReply makes this text
// once, before its loop, and then times both steps of reading it: the tree of the envelope, and
// the records from its "data" member.
std::string loginReply(size_t size) {
  DAOGameAccount account;
  account.uuid = "0c9f2a7e-55f1-4c67-9a53-1d0a5b1f7c11";
  auto attr = make<EquipmentAttr>();
  attr->id = AttributeName::Atk;
  attr->value = 120;
  auto equipment = make<DAOEquipment>();
  equipment->id = "5fd0c1e2a7b3";
  equipment->configId = 110203;
  equipment->affixAttrs = {attr, attr, attr};
  equipment->sockets = {make<DAOEquipSlot>(), make<DAOEquipSlot>()};
  auto item = make<DAOItem>();
  item->id = "5fd0c1e2a7b4";
  item->amount = 17;
  auto hero = make<DAOHero>();
  hero->name = "Ann";
  hero->equipmentIds = {"5fd0c1e2a7b3", "", "", "", ""};
  hero->skills = {make<DAOSkill>(), make<DAOSkill>()};
  for (int i = 0; i < 40; ++i) account.heros.add(hero);

  // Measures one pair to know how many are needed: at 400 bytes a pair, 2,000,000 take 5,000
  // rounds. Heroes and separators come on top, so the reply is somewhat longer than `size`.
  size_t share = write(*equipment).size() + write(*item).size();
  for (size_t total = 0; total < size; total += share) {
    account.equipments.add(equipment);
    account.items.add(item);
  }
  return R"({"code": 0, "data": )" + write(account) + "}";
}

}  // namespace

static void readLoginReply(benchmark::State& state) {
  std::string reply = loginReply(2'000'000);
  for (auto _ : state) {
    auto envelope = parseJson(reply);
    auto account = read<Ref<DAOGameAccount>>(member(envelope.value, "data"));
    if (account->heros.size() != 40) state.SkipWithError("heroes were lost");
  }
  state.SetBytesProcessed(int64_t(state.iterations() * reply.size()));
}
BENCHMARK(readLoginReply)->Unit(benchmark::kMillisecond);

}  // namespace Kiv
