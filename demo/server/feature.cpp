#include "demo/server/feature.h"

#include <charconv>

namespace demo {
namespace {

std::string textOf(const json::value& value) {
  return value.is_string() ? std::string(value.as_string()) : json::serialize(value);
}

}  // namespace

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
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  if (error != std::errc() || end != digits.data() + digits.size()) throw Refusal{badRequest};
  return number;
}

std::vector<std::string> Call::list(std::string_view name) const {
  auto* value = pairs.if_contains(name);
  if (!value) return {};
  if (!value->is_array()) return {textOf(*value)};
  std::vector<std::string> all;
  for (auto& item : value->as_array()) all.push_back(textOf(item));
  return all;
}

void Call::sync(ChunkType chunk, ChunkOp op, json::value data) {
  chunks_.push_back({{"chunk", int(chunk)}, {"op", int(op)}, {"data", std::move(data)}});
}

void Call::syncBasic() {
  json::object basic;
  for (auto& member : account().data)
    if (!member.value().is_structured() || member.key() == "heroTeam") basic[member.key()] = member.value();
  sync(ChunkType::CHUNK_TYPE_BASIC, ChunkOp::CHUNK_OPERATION_MODIFY, std::move(basic));
}

Registry& registry() {
  static Registry all;
  return all;
}

Answer::Answer(int protocol, Handler handler) { registry().answers[protocol] = std::move(handler); }

RoomAnswer::RoomAnswer(int protocol, RoomHandler handler) {
  registry().roomAnswers[protocol] = std::move(handler);
}

Page::Page(std::string path, PageHandler handler) { registry().pages[std::move(path)] = std::move(handler); }

NewAccount::NewAccount(Beginning beginning) { registry().beginnings.push_back(std::move(beginning)); }

}  // namespace demo
