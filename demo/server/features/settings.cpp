// The player's name and picture, and the link to his social account.
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"
#include "engine/data/codec.h"

namespace demo {
namespace {

constexpr int nameTaken = 2701, linkedWithAnother = 2702;
constexpr int64_t priceOfAName = 299;  // a row of the game's constants
constexpr int64_t gemsForLinking = 100;

const Answer rename{
    ProtocolIds::RENAME, [](Call& call) {
      Account& account = call.account();
      json::object &ever = account.flags(), &today = account.dayFlags();
      std::string name = call.text("newname");
      if (name.find_first_not_of(' ') == name.npos || name.size() > 64 || whole(today, "dayRenameCount") > 0)
        throw Refusal{badRequest};
      for (auto& [id, other] : call.world.accounts())
        if (other.data["name"] == name.c_str()) throw Refusal{nameTaken};
      if (whole(ever, "renameCount") > 0)
        call.pay("gem", whole(*findRow("ConfigInitArgs", priceOfAName), "value"));

      account.data["name"] = name;
      ever["renameCount"] = whole(ever, "renameCount") + 1;
      today["dayRenameCount"] = 1;
      call.sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, ever);
      call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, today);
      call.syncBasic();
      return json::value();
    }};

int64_t allowedPicture(Call& call, std::string_view table, std::string_view field) {
  const json::object* row = findRow(table, call.number(field));
  if (!row || (whole(*row, "unlockCondition") == 1 && !call.account().isVip(call.world)))
    throw Refusal{badRequest};
  return whole(*row, "id");
}

const Answer changeIcon{
    ProtocolIds::CHANGE_PLAYERICON, [](Call& call) {
      int64_t icon = allowedPicture(call, "PlayerAvatar", "icon");
      int64_t border = allowedPicture(call, "PlayerAvatarFrame", "border");
      call.account().data["icon"] = icon;
      call.account().data["border"] = border;
      call.syncBasic();
      return json::value();
    }};

/// A real server asks the social network whose token it is. Here a token says so itself: "user:secret". Later
/// logins must bring the same.
const Answer linkSocialAccount{
    ProtocolIds::ACCOUNT_FB_BIND, [](Call& call) {
      Account& account = call.account();
      std::string token = call.text("accessToken"), user = token.substr(0, token.find(':'));
      if (user.empty() || user == token || account.data.contains("facebookId")) throw Refusal{badRequest};
      if (findPlayer(call.world, "facebookId", user)) throw Refusal{linkedWithAnother};
      account.data["facebookId"] = user;
      account.hidden["socialToken"] = engine::sha256(token);
      if (std::exchange(account.hidden["wasLinked"], true).is_null()) call.earn("gem", gemsForLinking);
      return json::value{{"facebookId", user}};
    }};

}  // namespace
}  // namespace demo
