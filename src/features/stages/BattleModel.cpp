/*
 * Turns messages about star chests into server requests and makes the result records known to the
 * engine by field name. OnRegistered adds the listeners, so nothing is handled before it has run.
 */
#include "features/stages/BattleModel.h"

#include "battle/requests/BattleRequestModel.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

// Fields are listed by name, so one renamed in the struct must be renamed here as well.
ENGINE_CLASS(Kiv::Models::BattlePveRequestData, (), (type, result, star, round))
ENGINE_CLASS(Kiv::Models::BattleDungeonRequestData, (), (result, round))
ENGINE_CLASS(Kiv::Models::BattlePagodaRequstData, (), (result, heroList))

namespace Kiv::Models {

using namespace GameNotifyIds;

void BattleModel::OnRegistered() {
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(C2S_STARREWARD_CLAIM, {this, &BattleModel::RequestClaimQuestStarReward});
#ifdef DEVELOPER_BUILD
  notifier->AddNotify(GM_PVP_MATCH_UUID, {this, &BattleModel::OnGmMatchUUID});
#endif
  listenForScripts();
}

void BattleModel::RequestClaimQuestStarReward(NotifyArg& arg) {
  Relay(arg, ProtocolIds::CLAIM_STARREWARD, {"id"}, S2C_STARREWARD_CLAIM);
}

void BattleModel::OnGmMatchUUID(NotifyArg& arg) {
  // A message without a rival's id as text sends an empty p4.
  std::string rival = arg.As<Value>(1).to<std::string>().orElse("");
  Post(ProtocolIds::INTERNAL_GM_NEW, {"cmd", arg.As<int>(0), "p1", 0, "p2", 0, "p3", 0, "p4", rival},
       {mvc->Find<Battle3::BattleRequestModel>(), &Battle3::BattleRequestModel::OnPvpArenaMatchPopup});
}

}  // namespace Kiv::Models
