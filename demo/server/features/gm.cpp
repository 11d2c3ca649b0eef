// What developers may do to their accounts.
#include "demo/server/features/gm.h"

#include <atomic>

#include "demo/server/features/clans.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/progress.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

std::atomic<bool> obeying = false;

std::map<int64_t, Handler>& commands() {
  static std::map<int64_t, Handler> all;
  return all;
}

void expectGm(Call& call) {
  call.account();
  if (!obeying) throw Refusal{notServed};
}

const Answer console{
    ProtocolIds::INTERNAL_GM_NEW, [](Call& call) {
      expectGm(call);
      auto command = commands().find(call.number("cmd"));
      if (command == commands().end()) throw Refusal{notServed};
      return command->second(call);
    }};

/// Of the older kinds of requests, the console sends one.
const Answer older{
    ProtocolIds::GM_RESOURCE, [](Call& call) {
      constexpr int allEquipment = 43;
      expectGm(call);
      if (call.number("type") != allEquipment) throw Refusal{notServed};
      for (auto& [id, row] : table("ConfigEquipments").as_object())
        give(call, RewardCategory::EQUIPMENT, whole(row.as_object(), "id"), 1);
      return json::value();
    }};

/// Clients count in 32 bits.
json::value addResource(Call& call) {
  constexpr int64_t most = 2'000'000'000;
  const char* member = currencyMember(Currency(call.number("p1")));
  int64_t had = member ? call.account().number(member) : 0;
  return give(call, RewardCategory::CURRENCY, call.number("p1"),
              std::clamp(call.number("p2"), -had, std::max(most - had, -had)));
}

json::value addGoods(Call& call) {
  if (!findRow("Items", call.number("p1")) || call.number("p2") < 1) throw Refusal{badRequest};
  return give(call, RewardCategory::ITEM, call.number("p1"), call.number("p2"));
}

json::value addEquipment(Call& call) {
  if (!findRow("ConfigEquipments", call.number("p1"))) throw Refusal{badRequest};
  return give(call, RewardCategory::EQUIPMENT, call.number("p1"), 1);
}

json::value addAccountLevels(Call& call) {
  Account& account = call.account();
  int64_t wanted = account.number("level") + call.number("p1"), exp = -account.number("exp");
  for (int64_t level = account.number("level") + 1; level <= wanted && findRow("ConfigCharacter", level);
       ++level)
    exp += whole(*findRow("ConfigCharacter", level), "exp");
  earnExp(call, std::max<int64_t>(exp, 0));
  return {};
}

/// All stages up to this one count as won.
json::value unlockStages(Call& call, int64_t last) {
  json::array won;
  for (auto& [key, row] : table("QuestStage").as_object()) {
    int64_t id = whole(row.as_object(), "id");
    if (id > last || passedStage(call.account(), id)) continue;
    json::array& stages = call.account().list("stageList");
    stages.erase(
        std::remove_if(stages.begin(), stages.end(), [&](auto& each) { return each.at("configId") == id; }),
        stages.end());
    won.push_back(stages.emplace_back(json::object{{"configId", id}, {"star", 3}}));
  }
  call.sync(ChunkType::CHUNK_TYPE_CHAPTER, ChunkOp::CHUNK_OPERATION_MODIFY, won);
  return {};
}

json::value unlockStage(Call& call) {
  if (!findRow("QuestStage", call.number("p1"))) throw Refusal{badRequest};
  return unlockStages(call, call.number("p1"));
}

/// The demo world has no table of mails: the number names a bundle, which is attached.
json::value sendTestMail(Call& call) {
  int64_t id = call.number("p1");
  Letter letter{"Test mail " + std::to_string(id), "Sent from the GM console."};
  if (findRow("ConfigBundle", id)) letter.gifts = giftsOf(id);
  sendMail(call, letter);
  return {};
}

json::value unlinkSocialAccount(Call& call) {
  call.account().data.erase("facebookId");
  call.account().hidden.erase("socialToken");
  return {};
}

/// So many days ago.
json::value setRegisterTime(Call& call) {
  int64_t time = call.world.now() - call.number("p1") * day;
  json::object& flags = call.account().flags();
  flags["registerTime"] = call.account().data["registerTime"] = time;
  call.sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, flags);
  call.syncBasic();
  return {};
}

/// The account begins anew under its ids, which others know it by. Its player must log in again, as he hears
/// at his next request.
json::value resetAccount(Call& call) {
  Account& account = call.account();
  if (call.text("p4") != account.id()) throw Refusal{badRequest};
  if (auto clan = Clan::of(call.world, account)) clan->dismiss(account);
  const json::value uuid = account.data["uuid"], accountId = account.data["accountId"],
                    deviceId = account.hidden["deviceId"];
  account.data.clear();  // which keeps the room for members that an account has from its beginning
  account.hidden.clear();
  account.data["uuid"] = uuid;
  account.data["accountId"] = accountId;
  account.hidden["deviceId"] = deviceId;
  for (auto& begin : registry().beginnings) begin(account, call.world);
  call.world.logIn(account);
  return {};
}

const GmCommand general[] = {
    {GmCommand::AddResource, addResource},
    {GmCommand::AddGoods, addGoods},
    {GmCommand::AddEquipment, addEquipment},
    {GmCommand::AddAccountLevels, addAccountLevels},
    {GmCommand::UnlockStage, unlockStage},
    {GmCommand::UnlockAllStages, [](Call& call) { return unlockStages(call, INT64_MAX); }},
    {GmCommand::SimulateError, [](Call& call) -> json::value { throw Refusal{int(call.number("p1"))}; }},
    {GmCommand::SendMail, sendTestMail},
    {GmCommand::UnlinkSocialAccount, unlinkSocialAccount},
    {GmCommand::SetRegisterTime, setRegisterTime},
    {GmCommand::ResetAccount, resetAccount}};

}  // namespace

void obeyGm(bool obeys) { obeying = obeys; }

GmCommand::GmCommand(Number number, Handler handler) { commands()[number] = std::move(handler); }

}  // namespace demo
