#pragma once
#include "core/AccountModel.h"
#include "features/friends/ChatFile.h"
#include "features/services/shared/ThirdSDK.h"
#include "net/records/Profile.h"

/// Friends, requests, invitations and chat, as the friend service tells of them, and the conversations that
/// this device keeps. Wherever a request takes an `accountId`, it is the player's own.
class FriendModel : public Kiv::Models::NetworkModel {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Friend = Ref<Kiv::Model::Dao::DAOFriend>;
  using Message = Ref<Kiv::Model::Dao::DAOChatMsg>;
  using History = Kiv::Models::ChatHistory;
  using OnData = engine::Action<const engine::JsonValue&>;  ///< only after a success
  using OnResult = engine::Action<bool>;
  using OnCard =
      engine::Action<bool, const Ref<Kiv::Controllers::CheckRankingData>&>;  ///< only after a success

  bool IsDataReady = false;      ///< a list of friends has arrived
  engine::List<Friend> Friends;  ///< those of the game, then those of the social network who play too
  std::string InviteCode;
  Ref<Kiv::Model::Dao::DAOFriendRecommendInfo> RecommendInfo;
  Message LastSendMsg;     ///< the newest one that the server has not taken yet
  bool IsPulling = false;  ///< a request for new messages is on its way

  // Friends
  bool IsFriend(const std::string& accountId) const;
  /// Not only in the social network.
  bool IsGameFriend(const std::string& accountId) const;
  void CallFriendList();
  void CallFriendFind(const std::string& targetId, OnCard callback);
  /// The callback gets what to tell the player, also of a refusal.
  void CallFriendAdd(
      const std::string& accountId, const std::string& targetId, engine::Action<const std::string&> callback);
  void CallFriendApplyList(const std::string& accountId, OnData callback);
  void CallFriendApplyHandle(
      const std::string& accountId, const std::string& targetId, bool accept, OnData callback);
  void CallFriendDelete(const std::string& accountId, const std::string& targetId, OnData callback);
  /// A list in a reply of the friend service, which may leave an empty one out or write it in another form.
  static const engine::JsonValue& ListIn(const engine::JsonValue& reply, std::string_view name);
  /// The friends in a list of the friend service.
  static engine::List<Friend> ReadGameFriends(const engine::JsonValue& list);

  // Invitations
  /// As far as the server has told.
  bool HasInviter() const { return RecommendInfo && !RecommendInfo->commendCode.empty(); }
  void CallInviteCode(const std::string& accountId, OnData callback);
  void CallRecommendInfo(const std::string& accountId, OnData callback);
  void CallFindInviteCodePlayer(
      const std::string& accountId, const std::string& recommendInfo, OnCard callback,
      engine::Action<Kiv::Models::RequestEnd> onFinish = {});
  void CallBindInviteCodePlayer(const std::string& accountId, const std::string& code, OnResult callback);
  void CallAccountBindInfo(const std::string& accountId, OnData callback);
  void CallGetBindReward(
      const std::string& accountId, const std::string& targetId, int rewardId, OnData callback);
  void CallGetBindGem(const std::string& accountId, OnData callback);
  void CallPoke(const std::string& accountId, const std::string& targetId, OnData callback);

  // Chat. A message joins its history when its request has ended, however; what has joined is saved at once.
  void CallSendMsg(const std::string& sender, const std::string& receiver, const std::string& message,
                   OnResult callback, int type);
  void CallResendMsg(const Message& msg, const std::string& receiver, OnResult callback);
  void CallReceiveMsg(const std::string& receiver, OnData callback);

  /// Both directions of a conversation; it is loaded at its first use.
  const History& GetChatMsgs(const std::string& accountId) { return historyOf(accountId); }
  /// 0 while the history is not loaded.
  int GetUnReadMsgCount(const std::string& accountId) const;
  void InsertMsg(const std::string& key, const Message& msg);
  void SetSaveState(const std::string& accountId, bool state) { needSave.set(accountId, state); }
  bool GetSaveState(const std::string& accountId) const { return needSave.orElse(accountId, false); }
  void SaveBatch();
  bool SaveChatData(const std::string& accountId, const History& list) {
    return fileOf(accountId).Save(list);
  }
  History LoadChatData(const std::string& accountId) { return fileOf(accountId).Load(); }

  // For scripts
  /// Whether the player may still name who has invited him, and until when.
  bool CheckInvitedTime(engine::DateTime& time) const;

 protected:
  void OnRegistered() override;
  void OnRemoved() override { SaveBatch(); }

 private:
  void takeFriends(const engine::JsonValue& data);
  void OnFriendList(const engine::JsonValue& data);
  void mergeSocialFriends(NSThirdSDK::SDKActionStatus status, const engine::List<Friend>& old);
  engine::List<std::string> markSocialFriends();
  void OnSocialFriends(const engine::JsonValue& data);
  void addSocialFriend(const Friend& entry);
  void tellFriendsChanged();
  void askForCard(int protocol, Kiv::Models::KivForm form, OnCard callback,
                  engine::Action<Kiv::Models::RequestEnd> onFinish = {});
  OnData before(OnData callback, void (FriendModel::*store)(const engine::JsonValue&));
  void OnFriendDeleted(const engine::JsonValue& data);
  void OnInviteCode(const engine::JsonValue& data);
  void OnRecommendInfo(const engine::JsonValue& data);

  void push(const Message& msg, const std::string& receiver, OnResult callback, const char* failure);
  void settle(const Message& msg, const std::string& receiver, bool isDelivered);
  void OnMessages(const engine::JsonValue& data);
  History& historyOf(const std::string& accountId);
  Kiv::Models::ChatFile& fileOf(const std::string& accountId);

  Ref<Kiv::Models::AccountModel> accountModel;
  std::string ownId_;  // still known while a logout takes the account down
  engine::Map<std::string, History> chatMsgs;
  engine::Map<std::string, bool> needSave;
  std::map<std::string, Kiv::Models::ChatFile> files_;
};
