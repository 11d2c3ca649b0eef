/*
 * Keeps the friend list and the chat histories in memory, fills them from server replies and
 * writes the histories to files. A list request replaces Friends; if the account is a Facebook one
 * and the network has a login, friends from there are marked or added before listeners are told.
 * New messages of both directions go through InsertMsg, which marks their conversation as unsaved,
 * and SaveBatch then writes the marked ones. OnRegistered has to run first, since the list request
 * and the file names use ownId_.
 */
#include "features/friends/FriendModel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "features/services/shared/FacebookSDK.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ErrorText.h"
#include "net/ProtocolIds.h"
#include "net/ReplyCodes.h"

using namespace Kiv;
using NSThirdSDK::FacebookSDK;
using NSThirdSDK::SDKActionStatus;

namespace {

Ref<FacebookSDK> socialNetwork() { return NSThirdSDK::ThirdSDK::Instance()->GetReadySDK<FacebookSDK>(); }

// Without a ready SDK the list is empty, so callers simply loop over nothing.
List<Ref<NSThirdSDK::SocialFriend>> socialFriends() {
  auto network = socialNetwork();
  return network ? network->friendList() : List<Ref<NSThirdSDK::SocialFriend>>();
}

}  // namespace

void FriendModel::OnRegistered() {
  accountModel = mvc->Find<AccountModel>();
  ownId_ = accountModel->GameAccount->accountId;
}

/// A reply goes into the model before the caller gets it.
FriendModel::OnData FriendModel::before(OnData callback, void (FriendModel::*store)(const JsonValue&)) {
  // The store method runs first, so a callback that reads the model finds the new state: after a
  // deletion, Friends already holds the list from the reply.
  return {this, [this, callback, store](const JsonValue& data) {
            (this->*store)(data);
            callback(data);
          }};
}

// The list of friends

bool FriendModel::IsFriend(const std::string& accountId) const {
  return Friends.any([&](const Friend& each) { return each->accountId == accountId; });
}

bool FriendModel::IsGameFriend(const std::string& accountId) const {
  return Friends.any([&](const Friend& each) { return each->isGameFrind && each->accountId == accountId; });
}

// The result is a reference, either into reply or to the shared empty array, so it must not
// outlive reply. A missing or empty value gives the empty array silently; another non-list value
// gives it too, but is logged.
const JsonValue& FriendModel::ListIn(const JsonValue& reply, std::string_view name) {
  static const JsonValue none = boost::json::array();
  auto sent = find(reply, name);
  if (sent && sent->is_array()) return *sent;
  if (sent && !holdsNothing(*sent))
    logError(format("the friend service has sent a {0} that is no list", name));
  return none;
}

List<FriendModel::Friend> FriendModel::ReadGameFriends(const JsonValue& list) {
  auto all = read<List<Friend>>(list);
  // The social fields are reset whatever the record says; markSocialFriends sets them again from
  // the network's own list.
  for (const Friend& each : all) {
    each->isGameFrind = true;
    each->isSocialFriend = false;
    each->facebookName.clear();
  }
  return all;
}

// Replaces the whole list and tells nobody: the callers send the notice once the list is complete.
void FriendModel::takeFriends(const JsonValue& data) {
  Friends = ReadGameFriends(ListIn(data, "friendList"));
  IsDataReady = true;
}

void FriendModel::tellFriendsChanged() { notifier->SendNotify(GameNotifyIds::S2C_FRIEND_CHANGED); }

void FriendModel::CallFriendList() {
  Post(ProtocolIds::FRIEND_LIST, {"accountId", ownId_}, {this, &FriendModel::OnFriendList});
}

void FriendModel::OnFriendList(const JsonValue& data) {
  // Kept because takeFriends replaces Friends, and mergeSocialFriends needs the earlier social
  // friends if the network fails.
  List<Friend> old = Friends;
  takeFriends(data);
  auto network = accountModel->authType == AuthType::Facebook ? socialNetwork() : nullptr;
  // Without a usable network the list is final now. Otherwise the notice waits for the merge, so
  // that listeners do not first draw a list that lacks the social friends.
  if (!network || !network->hasLogin()) return tellFriendsChanged();
  network->GetFriendList(
      {this, [this, old](SDKActionStatus status) { mergeSocialFriends(status, old); }}, false);
}

/// Answers the ids of those who are no friends in the game.
List<std::string> FriendModel::markSocialFriends() {
  List<std::string> others;
  for (const auto& social : socialFriends()) {
    // Matched by facebookId. If the network knows a, b and c and only a is in Friends, a is marked
    // and b and c are returned.
    Friend known = Friends.find([&](const Friend& each) { return each->facebookId == social->id; });
    if (!known) {
      others.add(social->id);
      continue;
    }
    known->facebookName = social->name;
    known->isSocialFriend = true;
  }
  return others;
}

/// When the social network fails, those stay who were known before.
void FriendModel::mergeSocialFriends(SDKActionStatus status, const List<Friend>& old) {
  List<std::string> others = markSocialFriends();
  // The network knows who the friends are, but only the server can tell which of them play. The
  // notice hangs on the end of the request, not on its data. With a success and no others, the
  // loop below has nothing to do and the notice goes out at once.
  if (status == SDKActionStatus::Succeed && !others.empty())
    return Post(
        ProtocolIds::FRIEND_FACEBOOK_LIST,
        {"accountId", ownId_, "socialType", int(accountModel->authType), "socialIdList", others},
        {this, &FriendModel::OnSocialFriends}, {this, &FriendModel::tellFriendsChanged});
  for (const std::string& id : others) {
    auto isHim = [&](const Friend& each) {
      // The id alone is not enough: an entry that belongs to another socialType must not match.
      return each->socialType == accountModel->authType && each->facebookId == id;
    };
    if (Friend known = old.find(isHim)) addSocialFriend(known);
  }
  tellFriendsChanged();
}

void FriendModel::OnSocialFriends(const JsonValue& data) {
  auto network = socialFriends();
  for (const Friend& entry : read<List<Friend>>(ListIn(data, "socialFriendList"))) {
    // The reply brings the player and the network brings his name there; facebookId joins the two.
    // The name is empty if the network's list no longer has him.
    auto social = network.find([&](const auto& each) { return each->id == entry->facebookId; });
    entry->facebookName = social ? social->name : "";
    addSocialFriend(entry);
  }
}

void FriendModel::addSocialFriend(const Friend& entry) {
  if (IsFriend(entry->accountId)) return;  // two lists were on their way
  // Both flags are set anew, because an entry from the old list may have been a friend in the game
  // then.
  entry->isGameFrind = false;
  entry->isSocialFriend = true;
  Friends.add(entry);
}

// Finding, adding and deleting

void FriendModel::askForCard(int protocol, KivForm form, OnCard callback, Action<RequestEnd> onFinish) {
  // The callback is called with true only. Who needs to know of a failure has to pass onFinish.
  Post(protocol, std::move(form),
       {this, [callback](const JsonValue& data) { callback(true, CheckRankingData::FromProfile(data)); }},
       std::move(onFinish));
}

void FriendModel::CallFriendFind(const std::string& targetId, OnCard callback) {
  // The id goes out in upper case, so "ab12" finds the same player as "AB12".
  askForCard(ProtocolIds::FRIEND_FIND, {"idCode", upperCase(targetId)}, std::move(callback));
}

void FriendModel::CallFriendAdd(
    const std::string& accountId, const std::string& targetId, Action<const std::string&> callback) {
  // Takes the whole response instead of only its data, so that a refusal reaches the callback as
  // well. Code 0 gives a text key, another code its error text; without HTTP status 200 the
  // callback is not called.
  auto answer = [this, callback](HttpResponse& response) {
    if (response.ResponseCode != 200) return;
    int code = response.Body->code;
    callback(code == 0 ? "UI_FRIEND_FIND_INFO2" : Networking::ErrorText(code));
    CallFriendList();  // two who ask each other are friends at once
  };
  Post(ProtocolIds::FRIEND_ADD, {this, answer}, {}, {"accountId", accountId, "targetId", targetId});
}

void FriendModel::CallFriendApplyList(const std::string& accountId, OnData callback) {
  Post(ProtocolIds::FRIEND_APPLYLIST, {"accountId", accountId}, std::move(callback));
}

void FriendModel::CallFriendApplyHandle(
    const std::string& accountId, const std::string& targetId, bool accept, OnData callback) {
  // The callback gets the reply before the friends are asked for again. A rejection adds no
  // friend, so it needs no new list.
  auto answered = [this, accept, callback](const JsonValue& requests) {
    callback(requests);
    if (accept) CallFriendList();
  };
  Post(ProtocolIds::FRIEND_APPLY_HANDLE,
       {"accountId", accountId, "targetId", targetId, "type", accept ? 1 : 2}, {this, answered});
}

void FriendModel::CallFriendDelete(
    const std::string& accountId, const std::string& targetId, OnData callback) {
  // The reply already carries the new list, so a success needs no second request. After a refusal
  // the local list may be out of date and is fetched again.
  Post(ProtocolIds::FRIEND_DELETE, {"accountId", accountId, "targetId", targetId},
       before(std::move(callback), &FriendModel::OnFriendDeleted),
       IfRefused({this, &FriendModel::CallFriendList}));
}

void FriendModel::OnFriendDeleted(const JsonValue& data) {
  takeFriends(data);
  tellFriendsChanged();
}

// Invitations

bool FriendModel::CheckInvitedTime(DateTime& time) const {
  int64_t window = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::FRIEND_INVITE_TIME);
  int64_t registered = accountModel->GameAccount->registerTime;
  // The window is in seconds, the registration time in milliseconds, hence the factor: a window of
  // 86400 adds 86400000 ms. The time is written even when the answer is false.
  time = GameContext::Instance()->ServerTime1970().plusMs(registered + window * 1000);
  if (HasInviter()) return false;
  // The elapsed time is cut to whole seconds before it is compared: with a window of 60, an age of
  // 60999 ms becomes 60 and still counts, 61000 ms does not.
  return (ServerTimeMills() - registered) / 1000 <= window;
}

void FriendModel::CallInviteCode(const std::string& accountId, OnData callback) {
  Post(ProtocolIds::FRIEND_INVITE_CODE, {"accountId", accountId, "type", 1},
       before(std::move(callback), &FriendModel::OnInviteCode));
}

void FriendModel::OnInviteCode(const JsonValue& data) { InviteCode = textOf(data); }

void FriendModel::CallRecommendInfo(const std::string& accountId, OnData callback) {
  Post(ProtocolIds::FRIEND_RECOMMEND_INFO, {"accountId", accountId},
       before(std::move(callback), &FriendModel::OnRecommendInfo));
}

void FriendModel::OnRecommendInfo(const JsonValue& data) {
  // HasInviter reads this record, so CheckInvitedTime can answer differently after each reply.
  RecommendInfo = read<Ref<DAOFriendRecommendInfo>>(member(data, "friendBaseInfo"));
}

void FriendModel::CallFindInviteCodePlayer(
    const std::string& accountId, const std::string& recommendInfo, OnCard callback,
    Action<RequestEnd> onFinish) {
  askForCard(ProtocolIds::FRIEND_FIND_INVITE_CODE, {"accountId", accountId, "recommendInfo", recommendInfo},
             std::move(callback), std::move(onFinish));
}

/// The end of a session says nothing about the code.
void FriendModel::CallBindInviteCodePlayer(
    const std::string& accountId, const std::string& code, OnResult callback) {
  auto answer = [callback](HttpResponse& response) {
    if (response.ResponseCode != 200) return;
    int outcome = response.Body->code;
    if (outcome != 0) logInfo(format("CallBindInviteCodePlayer failed,code:{0}", outcome));
    // Three outcomes: 0 calls back with true, a refusal with false, and another error is only
    // logged, so the caller must not wait for an answer.
    if (outcome == 0 || Networking::IsRefusal(outcome)) callback(outcome == 0);
  };
  Post(ProtocolIds::FRIEND_BIND_INVITE_CODE, {this, answer}, {}, {"accountId", accountId, "code", code});
}

void FriendModel::CallAccountBindInfo(const std::string& accountId, OnData callback) {
  Post(ProtocolIds::FRIEND_ACCOUNT_BIND, {"accountId", accountId}, std::move(callback));
}

void FriendModel::CallGetBindReward(
    const std::string& accountId, const std::string& targetId, int rewardId, OnData callback) {
  Post(ProtocolIds::FRIEND_GET_ACCOUNT_BIND_REWARD,
       {"accountId", accountId, "targetId", targetId, "rewardId", rewardId}, std::move(callback));
}

void FriendModel::CallGetBindGem(const std::string& accountId, OnData callback) {
  Post(ProtocolIds::FRIEND_GET_ACCOUNT_BIND_GEM_REWARD, {"accountId", accountId}, std::move(callback));
}

void FriendModel::CallPoke(const std::string& accountId, const std::string& targetId, OnData callback) {
  Post(ProtocolIds::FRIEND_POKE, {"accountId", accountId, "targetId", targetId}, std::move(callback));
}

// Chat

void FriendModel::CallSendMsg(
    const std::string& sender, const std::string& receiver, const std::string& message, OnResult callback,
    int type) {
  auto msg = make<DAOChatMsg>();
  msg->Sender = sender;
  msg->Msg = message;
  msg->SendTime = ServerTimeMills();
  msg->Type = type;
  // Starts as failed and becomes Read only in settle after a success, so a message whose request
  // goes wrong needs no further change to show as failed.
  msg->Status = int(ChatMsgStatus::Failed);
  push(msg, receiver, std::move(callback), "CallSendMsg failed,code:{0}");
}

void FriendModel::CallResendMsg(const Message& msg, const std::string& receiver, OnResult callback) {
  push(msg, receiver, std::move(callback), "CallReSendMsg failed,code:{0}");
}

/// The server may answer with another text than it got. The request ends once more when the player has it
/// tried again.
void FriendModel::push(
    const Message& msg, const std::string& receiver, OnResult callback, const char* failure) {
  auto answered = [msg, failure](HttpResponse& response) {
    if (response.ResponseCode != 200) return;
    if (response.Body->code != 0) return logInfo(format(failure, response.Body->code));
    // Writes into the shared message object, so the history gets the server's wording too.
    if (auto text = find(response.Body->data, "message"); text && text->is_string()) msg->Msg = textOf(*text);
  };
  auto ended = [this, msg, receiver, callback](RequestEnd end) {
    // The message is settled first, so the callback finds it in the history with its final status.
    settle(msg, receiver, end == RequestEnd::Success);
    callback(end == RequestEnd::Success);
    if (end == RequestEnd::Refused) CallFriendList();  // he may have ended the friendship
  };
  // Set before the request starts, because settle compares against it when the request ends.
  LastSendMsg = msg;
  Post(ProtocolIds::FRIEND_CHAT_SENDER, {this, answered}, {},
       {"sender", msg->Sender, "receiver", receiver, "type", msg->Type, "message", msg->Msg}, {this, ended});
}

void FriendModel::settle(const Message& msg, const std::string& receiver, bool isDelivered) {
  if (isDelivered) msg->Status = int(ChatMsgStatus::Read);
  // Only the newest message is cleared. If A and then B are sent and A is delivered, B stays in
  // LastSendMsg.
  if (isDelivered && LastSendMsg == msg) LastSendMsg = nullptr;
  // A message that failed before is already in the history, so a second try must not add it twice.
  if (!historyOf(receiver).contains(msg)) InsertMsg(receiver, msg);
  // InsertMsg marks only what it adds; this also covers a resent message, where just the status or
  // text has changed.
  SetSaveState(receiver, true);
  SaveBatch();
}

void FriendModel::CallReceiveMsg(const std::string& receiver, OnData callback) {
  // Set before the request and reset by its end handler, not by the data callback, which comes
  // only after a success.
  IsPulling = true;
  Post(ProtocolIds::FRIEND_CHAT_RECEIVE, {"receiver", receiver},
       before(std::move(callback), &FriendModel::OnMessages), {this, [this] { IsPulling = false; }});
}

/// The server hands a message out only once.
void FriendModel::OnMessages(const JsonValue& data) {
  auto messages = read<History>(data);
  if (messages.empty()) return;
  logInfo(format("CallReceiveMsg:{0} messages", messages.size()));
  // Filed under the sender, which is the same key that settle uses for the receiver, so both
  // directions share one history.
  for (const Message& msg : messages) InsertMsg(msg->Sender, msg);
  SaveBatch();
  bool isFromStranger = messages.any([this](const Message& msg) { return !IsGameFriend(msg->Sender); });
  // One request serves the whole batch, however many strangers wrote. Before the first list has
  // arrived Friends is empty and everybody would look like a stranger, hence IsDataReady.
  if (IsDataReady && isFromStranger) CallFriendList();  // he has accepted, and nobody has said so
}

// Histories

FriendModel::History& FriendModel::historyOf(const std::string& accountId) {
  // The file is read at the first use only; from then on the copy in chatMsgs counts. The
  // reference points into that map, so changes made through it are what SaveBatch writes.
  return chatMsgs.has(accountId) ? chatMsgs[accountId] : chatMsgs.set(accountId, LoadChatData(accountId));
}

int FriendModel::GetUnReadMsgCount(const std::string& accountId) const {
  // Looks up without loading, so that drawing a row does not read a file.
  auto history = chatMsgs.find(accountId);
  if (!history) return 0;
  return history->count([](const Message& msg) { return msg->Status == int(ChatMsgStatus::UnRead); });
}

/// Many of the oldest go at once: whenever some go, the whole file is written anew.
void FriendModel::InsertMsg(const std::string& key, const Message& msg) {
  constexpr int most = 1000, kept = 800;
  History& history = historyOf(key);
  history.add(msg);
  // The 1001st message triggers the cut: slice starts at 1001 - 800 = 201 and keeps the newest
  // 800. The next 200 messages then fit without another cut.
  if (history.size() > most) history = history.slice(history.size() - kept);
  SetSaveState(key, true);
}

void FriendModel::SaveBatch() {
  // The mark is removed only after a successful save, so a conversation that could not be written
  // is tried again at the next call.
  for (const auto& [accountId, history] : chatMsgs)
    if (GetSaveState(accountId) && SaveChatData(accountId, history)) SetSaveState(accountId, false);
}

ChatFile& FriendModel::fileOf(const std::string& accountId) {
  // The file object is created once for each friend and reused. A std::map keeps its elements in
  // place, so the reference stays valid when others are added.
  return files_.try_emplace(accountId, ChatFile::NameOf(ownId_, accountId)).first->second;
}
