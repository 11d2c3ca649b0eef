#pragma once
#include "framework/IListRow.h"

// Friends, invitations and chat.

namespace NSThirdSDK {

/// How a player logs in.
enum class AuthType : int {
  None = 0,
  Guest = 1,
  Facebook = 2,
  Instagram = 3,
  Google = 4,
  WeChat = 5,
  QQ = 6,
  XiaoMi = 7,
  DeviceID = 8,
};

}  // namespace NSThirdSDK

namespace Kiv {
using NSThirdSDK::AuthType;
}

namespace Kiv::Model::Dao {

/// Whom we see: an avatar and its frame.
struct DAOPlayerFace : Object {
  int icon = 0, border = 0;

  /// Picture names under the prefix of player icons. An unknown avatar is logged and shown as the first one.
  std::string iconId() const;
  std::string borderId() const;
};

struct DAOFriend : DAOPlayerFace, IListRow {
  std::string idCode, accountId, name;
  int level = 0;
  std::string facebookId;
  AuthType socialType{};
  // Told by the model
  bool isSocialFriend = false, isGameFrind = false;
  std::string facebookName;

  Value RowKey() const override { return accountId; }
};

/// Somebody who wants to be a friend.
struct DAOFriendApply : DAOPlayerFace, IListRow {
  std::string idCode, accountId, name;
  int level = 0;
  int64_t time = 0;
  bool isFriend = false;

  Value RowKey() const override { return accountId; }
};

/// Somebody who came by our invitation code.
struct DAOFriendBind : DAOPlayerFace {
  std::string accountId, name;
  int level = 0;
  bool isFacebookFriend = false;
  List<int> levelRewardList;  // rows of rewards already claimed
};

struct DAOFriendRecommendInfo : Object {
  std::string accountId;
  std::string commendCode;  // the code that this player has used; empty: none yet
};

struct DAOFriendReward : Object {
  int type = 0, rewardId = 0, rewardAmount = 0;
};

enum class ChatMsgStatus : int { UnRead = 0, Read = 1, Failed = 2 };

struct DAOChatMsg : Object {
  std::string Sender, Msg;
  int64_t SendTime = 0;
  int Type = 0;    // 1: text
  int Status = 0;  // a ChatMsgStatus
};

}  // namespace Kiv::Model::Dao
