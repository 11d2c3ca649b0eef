/*
 * Keeps the players' accounts in memory, finds or creates them, ties session tokens to them, and
 * reads and writes the lot as one JSON file. Sessions hold an account's uuid instead of a pointer
 * and are not written to the file. A new account gets room for its members first, then its ids,
 * and only then passes through the registered features, which can therefore use both. Record ids
 * come from one counter that is saved along with the accounts, so they go on after a restart.
 */
#include "demo/server/world.h"

#include <chrono>

#include "demo/server/feature.h"
#include "demo/server/keys.h"
#include "demo/server/tables.h"

namespace demo {

int64_t Account::number(std::string_view member) const {
  // A missing member or one of another type counts as 0, but a number that int64_t cannot hold
  // exactly, such as 1.5, throws.
  auto* value = data.if_contains(member);
  return value && value->is_number() ? value->to_number<int64_t>() : 0;
}

json::array& Account::list(std::string_view member) {
  json::value& value = data[member];
  if (!value.is_array()) value = json::array();
  return value.as_array();
}

json::object* Account::find(std::string_view name, std::string_view id) {
  // Even a search that finds nothing leaves an empty array in the data, because list() makes a
  // missing one.
  for (json::value& record : list(name))
    if (auto* found = record.as_object().if_contains("id");
        found && found->is_string() && found->as_string() == id)
      return &record.as_object();
  return nullptr;
}

bool Account::isVip(const World& world) { return whole(flags(), "vipTime") > world.now(); }

Account& World::accountBy(std::string_view member, const std::string& value) {
  if (member == "uuid") {
    auto found = accounts_.find(value);
    // An unknown uuid becomes the id of the new account; only an empty one is replaced by a random
    // id.
    return found == accounts_.end() ? create(value.empty() ? randomId() : value) : found->second;
  }
  // A linear search in the order of the uuids, data before hidden; the first match wins. Without a
  // match the value is not stored in the new account, so the caller must do that or the next call
  // makes yet another.
  for (auto& [id, account] : accounts_)
    for (auto* place : {&account.data, &account.hidden})
      if (auto* found = place->if_contains(member);
          found && found->is_string() && found->as_string() == value)
        return account;
  return create(randomId());
}

namespace {

/// Features hold on to members while others are added: with room for all, nothing moves.
void makeRoom(Account& account) {
  // Beyond 256 members an object would grow again and its references would break.
  constexpr size_t most = 256;
  account.data.reserve(most);
  account.hidden.reserve(most);
}

}  // namespace

Account& World::create(const std::string& id) {
  // Nodes of a std::map stay where they are, so this reference outlives later insertions.
  Account& account = accounts_[id];
  makeRoom(account);
  account.data["uuid"] = id;
  account.data["accountId"] = newId();
  for (auto& begin : registry().beginnings) begin(account, *this);
  if (makesVeterans) {
    Call unheard(*this, &account, {});
    for (auto& share : registry().veterans) share(unheard);
  }
  return account;
}

Account* World::accountOf(std::string_view token) {
  auto session = sessions_.find(token);
  // An unknown token and a session whose account is gone both end in null.
  auto account = session == sessions_.end() ? accounts_.end() : accounts_.find(session->second);
  return account == accounts_.end() ? nullptr : &account->second;
}

std::string World::logIn(const Account& account) {
  std::erase_if(sessions_, [&](auto& session) { return session.second == account.id(); });
  std::string token = randomId();
  sessions_[token] = account.id();
  return token;
}

std::string World::newId() { return std::to_string(++lastId_); }

int64_t World::now() const {
  using namespace std::chrono;
  if (clock) return clock() + ahead_;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + ahead_;
}

void World::load(const std::filesystem::path& file) {
  auto text = readWhole(file);
  if (!text) return;
  try {
    auto all = json::parse(*text).as_object();
    std::map<std::string, Account> accounts;
    for (auto& [id, account] : all.at("accounts").as_object()) {
      accounts[id] = {account.at("data").as_object(), account.at("hidden").as_object()};
      // Only after the assignment, which replaces the objects together with their capacity.
      makeRoom(accounts[id]);
    }
    lastId_ = all.at("lastId").as_int64();
    if (auto* kept = all.if_contains("shared")) shared = kept->as_object();
    // Moved in last, so a file that fails halfway leaves the present accounts untouched.
    accounts_ = std::move(accounts);
  } catch (const std::exception& error) {
    std::string aside = file.string() + ".damaged";
    // Moved away, or the next save to this path would overwrite what might still be rescued.
    std::filesystem::rename(file, aside);
    std::fprintf(
        stderr, "%s cannot be read and is set aside as %s: %s\n", file.c_str(), aside.c_str(), error.what());
  }
}

void World::save(const std::filesystem::path& file) const {
  json::object all;
  for (auto& [id, account] : accounts_) all[id] = {{"data", account.data}, {"hidden", account.hidden}};
  writePrivately(
      file,
      json::serialize(json::object{{"lastId", lastId_}, {"shared", shared}, {"accounts", std::move(all)}}));
}

}  // namespace demo
