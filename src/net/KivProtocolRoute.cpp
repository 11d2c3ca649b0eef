/*
 * Holds two fixed tables keyed by protocol number: one gives the path on the server, the other the
 * kind of request. The constructor copies the paths into a map, from which GetPath answers. KindOf
 * and Polls are static and read the second table directly, so they need no object. KivGameHttp
 * takes the path for each URL, the kind for each request it builds, and the polls once in Init.
 * The tables are independent: a protocol may stand in both, in one or in neither.
 */
#include "net/KivProtocolRoute.h"

#include "net/ProtocolIds.h"

namespace Kiv::Networking::Impl {
namespace {

using namespace Game::ProtocolIds;

// Keep one row for a protocol, since the map holds one path for each number. Several protocols may
// share a path, as those with "activity" do; the number sent as "p" then tells them apart. The
// leading slash is optional, because GetUrl adds it where there is none.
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
    {FRIEND_LIST,                        "/friend/list"},
    {FRIEND_FIND,                        "/friend/find"},
    {FRIEND_ADD,                         "/friend/add"},
    {FRIEND_APPLYLIST,                   "/friend/applyList"},
    {FRIEND_APPLY_HANDLE,                "/friend/applyHandle"},
    {FRIEND_DELETE,                      "/friend/delete"},
    {FRIEND_CHAT_SENDER,                 "chat/push"},
    {FRIEND_CHAT_RECEIVE,                "chat/pull"},
    {FRIEND_INVITE_CODE,                 "/friend/commend/generate"},
    {FRIEND_FIND_INVITE_CODE,            "/friend/commend/input"},
    {FRIEND_BIND_INVITE_CODE,            "/friend/commend/bind"},
    {FRIEND_ACCOUNT_BIND,                "/friend/accountBind"},
    {FRIEND_GET_ACCOUNT_BIND_REWARD,     "/friend/getBindActiveReward"},
    {FRIEND_GET_ACCOUNT_BIND_GEM_REWARD, "/friend/getBindRechargeReward"},
    {FRIEND_POKE,                        "/friend/callback"},
    {FRIEND_FACEBOOK_LIST,               "/friend/getSocialFriendList"},
    {FRIEND_RECOMMEND_INFO,              "/friend/getFriendBaseInfo"},
    {ACTIVITY_LIST,                      "activity"},
    {ACTIVITY_REWORD,                    "activity"},
    {ACTIVITY_UNLOCK_CHEST,              "activity"},
    {ANNOUNCEMENT_LIST,                  "portal/announcements"},
    {REQUEST_COMPLETE_ACTIVITY_LIST,     "activity"},
    {SERVER_CONECT_TESTING,              "encrypt"},
};

// A Poll row has two effects: KindOf reports it, and Polls puts the protocol on the list of those
// that do not lock the screen. Result and Delivery rows have only the first, so the screen is
// still locked for them unless they are sent through SendUnasked. ARENA_REVENGE_COMMIT, for
// example, has a path above and the kind Result here, while ARENA_BATTLE_COMMIT has only its kind
// and goes to the default path.
struct Kind {
  int protocol;
  RequestKind kind;
};

/// For all others the player waits.
constexpr Kind kinds[] = {
    {HEARTBEAT_SYNC,                       RequestKind::Poll},
    {SYNC_ACCOUNT_BASIC,                   RequestKind::Poll},
    {ENERGY_SELF_RECOVERY,                 RequestKind::Poll},
    {ARENA_ENERGY_SELF_RECOVERY,           RequestKind::Poll},
    {ANNOUNCEMENT_LIST,                    RequestKind::Poll},
    {ACTIVITY_LIST,                        RequestKind::Poll},
    {REQUEST_COMPLETE_ACTIVITY_LIST,       RequestKind::Poll},
    {UPDATE_REDEMPTION_CODE,               RequestKind::Poll},
    {SHOP_BLACK_MARKET_REFRESH,            RequestKind::Poll},
    {SHOP_ARENA_REFRESH,                   RequestKind::Poll},
    {REQUEST_CLIMBING_TOWER_SHOP_REFRESH,  RequestKind::Poll},
    {FRIEND_CHAT_RECEIVE,                  RequestKind::Poll},
    {FRIEND_APPLYLIST,                     RequestKind::Poll},
    {FRIEND_RECOMMEND_INFO,                RequestKind::Poll},
    {FRIEND_INVITE_CODE,                   RequestKind::Poll},
    {CLAN_FAMILY_BOSS_HP,                  RequestKind::Poll},
    {CLAN_FAMILY_BOSS_FEED_AMOUNT,         RequestKind::Poll},
    {HOME_BUILD_CHECK_UNLOCK,              RequestKind::Poll},
    {UPDATE_BUILDING,                      RequestKind::Poll},
    {MISSION_COUNT,                        RequestKind::Poll},
    {ACHIEVE_COUNT,                        RequestKind::Poll},
    {NEWBIE_GUIDE_COMPLETE,                RequestKind::Poll},
    {BATTLE_PVE_RESULT_SUBMIT,             RequestKind::Result},
    {BATTLE_HIDDEN_RESULT_SUBMIT,          RequestKind::Result},
    {BATTLE_DUNGEON_RESULT_SUBMIT,         RequestKind::Result},
    {REQUEST_CLIMBING_TOWER_BATTLE_SUMMIT, RequestKind::Result},
    {CLAN_PRIVATE_HUNTING_RESULT,          RequestKind::Result},
    {CLAN_FAMILY_HUNTING_RESULT,           RequestKind::Result},
    {ARENA_BATTLE_COMMIT,                  RequestKind::Result},
    {ARENA_REVENGE_COMMIT,                 RequestKind::Result},
    {SHOP_FULFILLED_ORDER,                 RequestKind::Delivery},
};
// clang-format on

}  // namespace

KivProtocolRoute::KivProtocolRoute() {
  // A protocol without a row is no error: GetPath falls back to "api", so HEARTBEAT_SYNC goes to
  // "/api". A new protocol needs a row only if its path differs from that.
  for (const Route& route : routes) urlMap_.set(route.protocol, std::string(route.path));
}

RequestKind KivProtocolRoute::KindOf(int protocol) {
  // The first row with the number wins. Without a row the answer is Asked, so MAIL_GETLIST, which
  // has only a path, is Asked.
  auto row = std::ranges::find(kinds, protocol, &Kind::protocol);
  return row == std::end(kinds) ? RequestKind::Asked : row->kind;
}

List<int> KivProtocolRoute::Polls() {
  // Built anew on each call, so a caller may add to its list or remove from it without touching
  // the table.
  List<int> polls;
  for (const Kind& each : kinds)
    if (each.kind == RequestKind::Poll) polls.add(each.protocol);
  return polls;
}

}  // namespace Kiv::Networking::Impl
