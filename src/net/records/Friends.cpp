/*
 * Names the members of the friend and chat records for the class tables, and turns the avatar and
 * frame numbers of a player into picture names through the game config.
 */
#include "net/records/Friends.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"

// The three members of DAOFriend that the model fills in, isSocialFriend, isGameFrind and
// facebookName, are left out of its list.
ENGINE_CLASS(Kiv::Model::Dao::DAOPlayerFace, (), (icon, border))
ENGINE_CLASS(Kiv::Model::Dao::DAOFriend, (Kiv::Model::Dao::DAOPlayerFace),
             (idCode, accountId, name, level, facebookId, socialType))
ENGINE_CLASS(Kiv::Model::Dao::DAOFriendApply, (Kiv::Model::Dao::DAOPlayerFace),
             (idCode, accountId, name, level, time, isFriend))
ENGINE_CLASS(Kiv::Model::Dao::DAOFriendBind, (Kiv::Model::Dao::DAOPlayerFace),
             (accountId, name, level, isFacebookFriend, levelRewardList))
ENGINE_CLASS(Kiv::Model::Dao::DAOFriendRecommendInfo, (), (accountId, commendCode))
ENGINE_CLASS(Kiv::Model::Dao::DAOFriendReward, (), (type, rewardId, rewardAmount))
ENGINE_CLASS(Kiv::Model::Dao::DAOChatMsg, (), (Sender, Msg, SendTime, Type, Status))

namespace Kiv::Model::Dao {

std::string DAOPlayerFace::iconId() const {
  if (auto avatar = GameConfigMgr::Instance()->FindConfigPlayerAvatar(icon)) return avatar->icon;
  // Nothing remembers a failed lookup, so an unknown number is logged again on every call.
  logError("find icon failed,icon:" + std::to_string(icon));
  return "1";
}

std::string DAOPlayerFace::borderId() const {
  if (auto frame = GameConfigMgr::Instance()->FindConfigPlayerAvatarFrame(border)) return frame->icon;
  logError("find border failed,border:" + std::to_string(border));
  // Frames have their own fallback name, because the "1" used for avatars names an avatar picture.
  return "frames1";
}

}  // namespace Kiv::Model::Dao
