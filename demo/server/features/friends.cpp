// Friendships, requests and chat between the accounts. The townsfolk accept whoever asks, and answer.
#include "demo/server/features/friends.h"

#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int friendsAlready = 412, listIsFull = 413, askedAlready = 414, noFriends = 415;
constexpr int mostFriendsRow = 339, mostRequestsRow = 340;
constexpr size_t longestMessage = 1000, mostWaitingMessages = 1000;
constexpr int64_t hour = 3'600'000, timeToAnswer = 2000;

constexpr const char* answers[] = {
    "Good to hear from you! How is your castle coming along?", "Ha, I thought so too.",
    "Have you opened your mystery chests today? Mine held gems.",
    "Tap my face in your list if you dare to spar with me.", "I must go and feed my heroes. Talk soon!"};

json::object& partOf(Account& account, std::string_view name) {
  json::value& part = account.hidden[name];
  return part.is_object() ? part.as_object() : part.emplace_object();
}
/// Both by account id, each with the time when it began. Lists show them in this order, so what is removed
/// leaves the others in their places.
json::object& friendsOf(Account& account) { return partOf(account, "friends"); }
json::object& requestsTo(Account& account) { return partOf(account, "friendRequests"); }

json::array& inboxOf(Account& account) {
  json::value& inbox = account.hidden["chat"];
  return inbox.is_array() ? inbox.as_array() : inbox.emplace_array();
}

bool isFull(const json::object& list, int row) {
  return std::ssize(list) >= whole(*findRow("ConfigInitArgs", row), "value");
}

void befriend(Account& one, Account& other, const World& world) {
  if (isFull(friendsOf(one), mostFriendsRow) || isFull(friendsOf(other), mostFriendsRow))
    throw Refusal{listIsFull};
  for (auto [who, whom] : {std::pair(&one, &other), {&other, &one}}) {
    friendsOf(*who)[accountIdOf(*whom)] = world.now();
    requestsTo(*who).stable_erase(accountIdOf(*whom));
  }
}

/// It can be fetched from its time on.
void say(const Account& sender, Account& receiver, std::string_view text, int64_t time) {
  inboxOf(receiver).push_back(
      {{"Sender", accountIdOf(sender)}, {"Msg", text}, {"SendTime", time}, {"Type", 1}, {"Status", 0}});
}

/// Nobody finds the screen empty at his first look: one neighbour is a friend, and two would like to be.
Account& withNeighbours(Call& call) {
  Account& account = ownAccount(call);
  if (account.hidden.contains("hasNeighbours")) return account;
  account.hidden["hasNeighbours"] = true;
  std::vector<Account*> folk = townsfolk(call.world);
  friendsOf(account)[accountIdOf(*folk[0])] = call.world.now();
  say(*folk[0], account, "Hello, neighbour! Write to me whenever you like.", call.world.now());
  requestsTo(account)[accountIdOf(*folk[1])] = call.world.now() - hour / 5;
  requestsTo(account)[accountIdOf(*folk[2])] = call.world.now() - 30 * hour;
  return account;
}

json::value friendList(Call& call) {
  json::array list;
  for (const auto& [id, since] : friendsOf(withNeighbours(call)))
    list.push_back(faceOf(playerWith(call.world, "accountId", id)));
  return {{"friendList", std::move(list)}};
}

json::value requestList(Call& call) {
  json::array list;
  for (const auto& [id, time] : requestsTo(withNeighbours(call))) {
    json::object request = faceOf(playerWith(call.world, "accountId", id));
    request["time"] = time;
    list.push_back(std::move(request));
  }
  return {{"applyList", std::move(list)}};
}

// Friends

const Answer list{ProtocolIds::FRIEND_LIST, friendList};
const Answer requests{ProtocolIds::FRIEND_APPLYLIST, requestList};

const Answer find{
    ProtocolIds::FRIEND_FIND, [](Call& call) {
      call.account();
      return json::value(profileOf(playerWith(call.world, "idCode", call.text("idCode"))));
    }};

/// Two who ask each other are friends at once.
const Answer add{
    ProtocolIds::FRIEND_ADD, [](Call& call) {
      Account &account = ownAccount(call),
              &other = playerWith(call.world, "accountId", call.text("targetId"));
      if (&other == &account) throw Refusal{badRequest};
      if (friendsOf(account).contains(accountIdOf(other))) throw Refusal{friendsAlready};
      if (isTownsfolk(other) || requestsTo(account).contains(accountIdOf(other))) {
        befriend(account, other, call.world);
        return json::value();
      }
      if (requestsTo(other).contains(accountIdOf(account))) throw Refusal{askedAlready};
      if (isFull(friendsOf(account), mostFriendsRow) || isFull(requestsTo(other), mostRequestsRow))
        throw Refusal{listIsFull};
      requestsTo(other)[accountIdOf(account)] = call.world.now();
      return json::value();
    }};

const Answer decide{
    ProtocolIds::FRIEND_APPLY_HANDLE, [](Call& call) {
      constexpr int accept = 1;
      Account& account = ownAccount(call);
      std::string id = call.text("targetId");
      if (!requestsTo(account).contains(id)) throw Refusal{badRequest};
      if (call.number("type") == accept)
        befriend(account, playerWith(call.world, "accountId", id), call.world);
      requestsTo(account).stable_erase(id);
      return requestList(call);
    }};

const Answer part{
    ProtocolIds::FRIEND_DELETE, [](Call& call) {
      Account& account = ownAccount(call);
      if (!friendsOf(account).stable_erase(call.text("targetId"))) throw Refusal{noFriends};
      friendsOf(playerWith(call.world, "accountId", call.text("targetId")))
          .stable_erase(accountIdOf(account));
      return friendList(call);
    }};

const Answer social{
    ProtocolIds::FRIEND_FACEBOOK_LIST, [](Call& call) {
      ownAccount(call);
      json::array list;
      for (const std::string& id : call.list("socialIdList"))
        if (Account* player = findPlayer(call.world, "facebookId", id)) list.push_back(faceOf(*player));
      return json::value{{"socialFriendList", std::move(list)}};
    }};

// Chat

const Answer push{
    ProtocolIds::FRIEND_CHAT_SENDER, [](Call& call) {
      Account &account = ownAccount(call, "sender"),
              &other = playerWith(call.world, "accountId", call.text("receiver"));
      std::string text = call.text("message");
      if (!friendsOf(account).contains(accountIdOf(other))) throw Refusal{noFriends};
      if (text.empty() || text.size() > longestMessage || inboxOf(other).size() >= mostWaitingMessages)
        throw Refusal{badRequest};
      if (isTownsfolk(other)) {
        int64_t turn = whole(account.hidden, "answersHeard");
        account.hidden["answersHeard"] = turn + 1;
        say(other, account, answers[turn % std::ssize(answers)], call.world.now() + timeToAnswer);
      } else {
        say(account, other, text, call.world.now());
      }
      return json::value{{"message", text}};
    }};

const Answer pull{
    ProtocolIds::FRIEND_CHAT_RECEIVE, [](Call& call) {
      json::array &inbox = inboxOf(ownAccount(call, "receiver")), due;
      for (json::value& message : std::exchange(inbox, {})) {
        bool isDue = whole(message.as_object(), "SendTime") <= call.world.now();
        (isDue ? due : inbox).push_back(std::move(message));
      }
      return json::value(std::move(due));
    }};

}  // namespace

std::string accountIdOf(const Account& account) {
  return std::string(account.data.at("accountId").as_string());
}

Account& ownAccount(Call& call, std::string_view field) {
  if (call.text(field) != accountIdOf(call.account())) throw Refusal{badRequest};
  return call.account();
}

Account& playerWith(World& world, std::string_view member, std::string_view value) {
  constexpr int noSuchPlayer = 411;
  Account* player = findPlayer(world, member, value);
  if (!player) throw Refusal{noSuchPlayer};
  return *player;
}

json::object faceOf(const Account& account) {
  constexpr int facebook = 2;
  json::object face;
  for (const char* member : {"accountId", "idCode", "name", "level", "icon", "border", "facebookId"})
    if (auto* value = account.data.if_contains(member)) face[member] = *value;
  if (face.contains("facebookId")) face["socialType"] = facebook;
  return face;
}

}  // namespace demo
