/*
 * Carries out a request and undoes it when it fails. The handler comes from the registry, which
 * small objects such as Answer and Page fill as they are constructed. It reads its parameters
 * through text, number and list, and can change the account through pay, earn and their item
 * versions, which also see to it that the changes appear among the chunks. An exception from the
 * handler takes the caller's account and the shared data back to where they were.
 */
#include "demo/server/feature.h"

#include <algorithm>
#include <charconv>

namespace demo {
namespace {

std::string textOf(const json::value& value) {
  return value.is_string() ? std::string(value.as_string()) : json::serialize(value);
}

/// Where nothing has changed, what others refer to stays in its place.
void putBack(json::object& now, json::object&& before) {
  if (now == before) return;
  now.clear();  // which keeps the room for members that an account has from its beginning
  for (auto& member : before) now.emplace(member.key(), std::move(member.value()));
}

}  // namespace

json::value Call::answer(int protocol) {
  auto handler = registry().answers.find(protocol);
  if (handler == registry().answers.end()) {
    std::fprintf(stderr, "no feature answers protocol %d\n", protocol);
    throw Refusal{notServed};
  }
  // Kept apart because logIn can set account_ while the handler runs; what is restored is the
  // account that was there before.
  Account* caller = account_;
  Account before = caller ? *caller : Account();
  json::object sharedBefore = world.shared;
  try {
    return handler->second(*this);
  } catch (...) {
    if (caller) {
      putBack(caller->data, std::move(before.data));
      putBack(caller->hidden, std::move(before.hidden));
    }
    putBack(world.shared, std::move(sharedBefore));
    throw;
  }
}

Account& Call::account() const {
  if (!account_) throw Refusal{loginNeeded};
  return *account_;
}

void Call::logIn(Account& account) {
  account_ = &account;
  token_ = world.logIn(account);
}

std::string Call::text(std::string_view name) const {
  auto* value = pairs.if_contains(name);
  if (!value) throw Refusal{badRequest};
  return textOf(*value);
}

int64_t Call::number(std::string_view name) const {
  std::string digits = text(name);
  int64_t number = 0;
  // The whole text must be a number that fits: "12a", "1.5" and an empty text are refused. A minus
  // sign passes, so negative amounts have to be caught by whoever uses the number, as pay does.
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  if (error != std::errc() || end != digits.data() + digits.size()) throw Refusal{badRequest};
  return number;
}

std::vector<std::string> Call::list(std::string_view name) const {
  auto* value = pairs.if_contains(name);
  if (!value) return {};
  // A single value counts as a list of one, and a missing name as an empty list.
  if (!value->is_array()) return {textOf(*value)};
  std::vector<std::string> all;
  for (auto& item : value->as_array()) all.push_back(textOf(item));
  return all;
}

void Call::pay(std::string_view currency, int64_t amount) {
  int64_t left = account().number(currency) - amount;
  // Checked before anything is written: 50 coins at a price of 80 leave -30 and are refused. A
  // negative amount is refused too, as subtracting it would add money.
  if (amount < 0 || left < 0) throw Refusal{currency == "curEnergy" ? lacksEnergy : notEnough};
  account().data[currency] = left;
  basicChanged_ = true;
}

void Call::earn(std::string_view currency, int64_t amount) {
  account().data[currency] = account().number(currency) + amount;
  basicChanged_ = true;
}

void Call::payItem(int configId, int64_t amount) {
  json::array& items = account().list("items");
  auto item = std::ranges::find_if(items, [&](auto& each) { return each.at("configId") == configId; });
  if (amount < 0 || item == items.end() || item->at("amount").as_int64() < amount) throw Refusal{notEnough};
  json::value& left = item->at("amount");
  left = left.as_int64() - amount;
  bool usedUp = left == 0;
  // Comes before erase, after which item no longer refers to this entry. An entry that reaches 0
  // is removed, not kept.
  sync(ChunkType::CHUNK_TYPE_ITEM, usedUp ? ChunkOp::CHUNK_OPERATION_DELETE : ChunkOp::CHUNK_OPERATION_MODIFY,
       *item);
  if (usedUp) items.erase(item);
}

void Call::earnItem(int configId, int64_t amount) {
  json::array& items = account().list("items");
  auto item = std::ranges::find_if(items, [&](auto& each) { return each.at("configId") == configId; });
  bool isNew = item == items.end();
  if (isNew) {
    items.push_back({{"id", world.newId()}, {"configId", configId}, {"amount", 0}, {"getTime", world.now()}});
    // push_back may move the array, so the iterator is taken anew. The new entry stands at 0 and
    // gets its amount below like an old one.
    item = items.end() - 1;
  }
  item->at("amount") = item->at("amount").as_int64() + amount;
  sync(ChunkType::CHUNK_TYPE_ITEM, isNew ? ChunkOp::CHUNK_OPERATION_ADD : ChunkOp::CHUNK_OPERATION_MODIFY,
       *item);
}

void Call::sync(ChunkType chunk, ChunkOp op, json::value data) {
  chunks_.push_back({{"chunk", int(chunk)}, {"op", int(op)}, {"data", std::move(data)}});
}

void Call::syncBasic() {
  json::object basic;
  for (auto& member : account().data)
    if (!member.value().is_structured() || member.key() == "heroTeam") basic[member.key()] = member.value();
  sync(ChunkType::CHUNK_TYPE_BASIC, ChunkOp::CHUNK_OPERATION_MODIFY, std::move(basic));
  basicChanged_ = false;
}

const json::array& Call::chunks() {
  // Payments and earnings share one basic chunk, added when the chunks are asked for. syncBasic
  // clears the flag, so asking again does not repeat it.
  if (basicChanged_) syncBasic();
  return chunks_;
}

Registry& registry() {
  // Made at its first use, so that global objects can register in whatever order their files are
  // initialised.
  static Registry all;
  return all;
}

// A later handler for the same number replaces the earlier one, whereas beginnings, veterans and
// mornings add up.
Answer::Answer(int protocol, Handler handler) { registry().answers[protocol] = std::move(handler); }

RoomAnswer::RoomAnswer(int protocol, RoomHandler handler) {
  registry().roomAnswers[protocol] = std::move(handler);
}

Page::Page(std::string path, PageHandler handler) { registry().pages[std::move(path)] = std::move(handler); }

NewAccount::NewAccount(Beginning beginning) { registry().beginnings.push_back(std::move(beginning)); }
Veteran::Veteran(std::function<void(Call&)> share) { registry().veterans.push_back(std::move(share)); }
NewDay::NewDay(Beginning morning) { registry().mornings.push_back(std::move(morning)); }

}  // namespace demo
