#pragma once
#include <boost/json.hpp>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

namespace demo {
namespace json = boost::json;

class World;

/// One player.
struct Account {
  json::object data;    // what the client knows: the members of the login reply
  json::object hidden;  // what features remember beside it

  std::string id() const { return std::string(data.at("uuid").as_string()); }
  int64_t number(std::string_view member) const;
  json::array& list(std::string_view member);                      // made when it is missing
  json::object* find(std::string_view list, std::string_view id);  // the record with that "id", or none

  json::object& flags() { return data.at("flags").as_object(); }        // counters and marks that last
  json::object& dayFlags() { return data.at("dayFlags").as_object(); }  // those that begin anew every day
  bool isVip(const World& world);
};

/// Everything that the server remembers.
class World {
 public:
  /// What belongs to no single account, such as clans: each feature keeps a member of its own here.
  json::object shared;
  /// New accounts are established ones: see `Veteran`.
  bool makesVeterans = false;
  /// New players begin without a hero and are led through the opening. With neither flag they are just past
  /// it.
  bool makesNewcomers = false;
  /// Milliseconds since 1970; none: the machine's clock.
  std::function<int64_t()> clock;

  /// The account with that value in a member, else a new one.
  Account& accountBy(std::string_view member, const std::string& value);
  Account* accountOf(std::string_view token);
  std::map<std::string, Account>& accounts() { return accounts_; }

  /// A new login ends the account's earlier one. The answer is its token.
  std::string logIn(const Account& account);

  std::string newId();                                      // for records
  int64_t now() const;                                      // milliseconds since 1970
  void pass(int64_t seconds) { ahead_ += seconds * 1000; }  // time flies in tests

  void load(const std::filesystem::path& file);
  void save(const std::filesystem::path& file) const;

 private:
  Account& create(const std::string& id);

  std::map<std::string, Account> accounts_;                   // by uuid
  std::map<std::string, std::string, std::less<>> sessions_;  // token -> uuid
  int64_t lastId_ = 1000;
  int64_t ahead_ = 0;
};

}  // namespace demo
