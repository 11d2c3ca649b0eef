#include "net/KivProtocolRoute.h"

#include "net/ProtocolIds.h"

namespace Kiv::Networking::Impl {
namespace {

using namespace Game::ProtocolIds;

struct Route {
  int protocol;
  std::string_view path;
};

// clang-format off
constexpr Route routes[] = {
    {MAIL_GETLIST,                       "mail/list"},
    {ACCOUNT_FB_BIND,                    "portal/fb_bind"},
    {ACCOUNT_LOGIN,                      "portal/login"},
    {ARENA_BATTLE_REQUEST,               "pvp/request"},
    {ARENA_DEFENSCE_LOG,                 "pvp/logs"},
    {ARENA_REVENGE_COMMIT,               "pvp/commitRevenge"},
    {ARENA_REVENGE_REQUEST,              "pvp/requestRevenge"},
    {FRIEND_LIST,                        "friend/list"},
    {FRIEND_FIND,                        "friend/find"},
    {FRIEND_ADD,                         "friend/add"},
    {FRIEND_APPLYLIST,                   "friend/applyList"},
    {FRIEND_APPLY_HANDLE,                "friend/applyHandle"},
    {FRIEND_DELETE,                      "friend/delete"},
    {FRIEND_CHAT_SENDER,                 "chat/push"},
    {FRIEND_CHAT_RECEIVE,                "chat/pull"},
    {FRIEND_INVITE_CODE,                 "friend/commend/generate"},
    {FRIEND_FIND_INVITE_CODE,            "friend/commend/input"},
    {FRIEND_BIND_INVITE_CODE,            "friend/commend/bind"},
    {FRIEND_ACCOUNT_BIND,                "friend/accountBind"},
    {FRIEND_GET_ACCOUNT_BIND_REWARD,     "friend/getBindActiveReward"},
    {FRIEND_GET_ACCOUNT_BIND_GEM_REWARD, "friend/getBindRechargeReward"},
    {FRIEND_POKE,                        "friend/callback"},
    {FRIEND_FACEBOOK_LIST,               "friend/getSocialFriendList"},
    {FRIEND_RECOMMEND_INFO,              "friend/getFriendBaseInfo"},
    {ACTIVITY_LIST,                      "activity"},
    {ACTIVITY_REWORD,                    "activity"},
    {ACTIVITY_UNLOCK_CHEST,              "activity"},
    {ANNOUNCEMENT_LIST,                  "portal/announcements"},
    {REQUEST_COMPLETE_ACTIVITY_LIST,     "activity"},
    {SERVER_CONECT_TESTING,              "encrypt"},
};
// clang-format on

}  // namespace

KivProtocolRoute::KivProtocolRoute() {
  for (const Route& route : routes) urlMap_.set(route.protocol, std::string(route.path));
}

List<int> KivProtocolRoute::Polls() {
  return {HEARTBEAT_SYNC,    SYNC_ACCOUNT_BASIC,         ENERGY_SELF_RECOVERY,
          ANNOUNCEMENT_LIST, ARENA_ENERGY_SELF_RECOVERY, FRIEND_CHAT_RECEIVE,
          FRIEND_APPLYLIST,  CLAN_FAMILY_BOSS_HP,        CLAN_FAMILY_BOSS_FEED_AMOUNT};
}

}  // namespace Kiv::Networking::Impl
