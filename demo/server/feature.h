// What a feature of the server is made of; tables.h reads the game's tables and finds records, and
// features/rewards.h hands things out. A file in features/ answers its protocols with lines such as
//
//   const Answer rename{ProtocolIds::RENAME, [](Call& call) {
//     call.account().data["name"] = call.text("newname");
//     call.syncBasic();
//     return json::value();
//   }};
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "config/Enums.h"
#include "demo/server/world.h"
#include "net/ChunkTypes.h"
#include "net/ProtocolIds.h"

namespace demo {

namespace ProtocolIds = Kiv::Game::ProtocolIds;
// Tables and messages hold the numbers of these enumerations.
using namespace Kiv::Config;
using namespace Kiv::Game::Enum;

constexpr int64_t day = 86'400'000;  // in milliseconds

constexpr int64_t mostAtOnce = 1'000'000;  // of anything that has a price: the sum is still a number

/// Thrown by a handler: the client gets the code and no data, and what the handler has changed is put back.
/// Other accounts are not: change them when nothing can be refused any more.
struct Refusal {
  int code;
};
constexpr int badRequest = 1;
constexpr int notServed = 2;
constexpr int notEnough = 3;
constexpr int lacksEnergy = 4;
constexpr int loginNeeded = 1120;

/// One request, and what its reply carries besides the data.
class Call {
 public:
  Call(World& world, Account* account, json::object pairs)
      : world(world), pairs(std::move(pairs)), account_(account) {}

  World& world;
  const json::object pairs;  // as sent; a name sent several times holds a list

  /// Has the protocol's handler answer. Whatever that throws leaves the caller's account and all that is
  /// shared as they were.
  json::value answer(int protocol);

  Account& account() const;  // refuses a caller who isn't logged in
  void logIn(Account& account);

  bool has(std::string_view name) const { return pairs.contains(name); }
  std::string text(std::string_view name) const;
  int64_t number(std::string_view name) const;
  std::vector<std::string> list(std::string_view name) const;  // empty when absent

  /// Takes from a currency ("coin", "gem", "wood"...), or refuses. The client learns of it at the end.
  void pay(std::string_view currency, int64_t amount);
  void earn(std::string_view currency, int64_t amount);
  /// The same for items of the bag.
  void payItem(int configId, int64_t amount);
  void earnItem(int configId, int64_t amount);

  /// Tells the client's models what changed.
  void sync(ChunkType chunk, ChunkOp op, json::value data);
  void syncBasic();  // name, level, currencies and the like

  const json::array& chunks();                         // all changes so far
  const std::string& token() const { return token_; }  // of a login made by this call

 private:
  Account* account_;
  json::array chunks_;
  bool basicChanged_ = false;
  std::string token_;
};

/// A caller of the battle rooms, who can be told something at any time while the line is open.
class RoomLine {
 public:
  virtual ~RoomLine() = default;
  virtual void push(std::string text) = 0;
};

struct RoomCall {
  World& world;
  Account& account;
  const json::object& message;
  std::shared_ptr<RoomLine> line;
};

using Handler = std::function<json::value(Call&)>;
using Beginning = std::function<void(Account&, World&)>;
using RoomHandler = std::function<void(RoomCall&)>;
using PageHandler = std::function<std::string(World&, int port)>;

struct Registry {
  std::map<int, Handler> answers;
  std::map<int, RoomHandler> roomAnswers;
  std::map<std::string, PageHandler, std::less<>> pages;
  std::vector<Beginning> beginnings, mornings;
  std::vector<std::function<void(Call&)>> veterans;
};
Registry& registry();

/// Answers a protocol with the reply's data.
struct Answer {
  Answer(int protocol, Handler handler);
};

/// Answers a room message by its "protocol".
struct RoomAnswer {
  RoomAnswer(int protocol, RoomHandler handler);
};

/// Answers a GET of a path, which is given without its first slash.
struct Page {
  Page(std::string path, PageHandler handler);
};

/// Fills in what a new account has. Members may already be there: features come in no fixed order.
struct NewAccount {
  explicit NewAccount(Beginning beginning);
};

/// A feature's share of an established account: past the guide, with every door open, some progress and full
/// pockets. Runs after all of `NewAccount`, in no fixed order. Nobody hears the call's changes: the login
/// brings them.
struct Veteran {
  explicit Veteran(std::function<void(Call&)> share);
};

/// What a player finds at the first login of a day, also at the very first, or at midnight while he is
/// online. "dayFlags" begins anew before.
struct NewDay {
  explicit NewDay(Beginning morning);
};

}  // namespace demo
