#include "features/arena/ArenaModel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "engine/data/records.h"
#include "features/arena/ArenaRules.h"
#include "features/home/BuildingModel.h"
#include "features/teams/TeamModel.h"
#include "framework/Framework.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void ArenaModel::OnRegistered() {
  using namespace GameNotifyIds;
  NetworkModel::OnRegistered();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(C2S_ARENE_RANK_INFOS, {this, &ArenaModel::RequestGlobalRankInfos})
      .AddNotify(C2S_ARENE_CHECK_RANK_INFO, {this, &ArenaModel::RequestCheckRankInfo})
      .AddNotify(C2S_ARENA_DEFENSE_LOG, {this, &ArenaModel::RequstDefenseLog});
  if (mvc->Find<BuildingModel>()->CheckBuildUnlock(int(BUILD_CATEGORY::ARENA)))
    Http()->SendUnasked([this] { RequestArenaDetailData(); });
}

// The record

Ref<DAOArenaDetailData> ArenaModel::DetailData() {
  if (detailData) return detailData;
  IsDataReady = false;
  return detailData = make<DAOArenaDetailData>();
}

void ArenaModel::UpdateArenaDetailData(const Ref<DAOArenaDetailData>& data) {
  IsDataReady = bool(data);
  detailData = data;
  notifier->SendNotify(GameNotifyIds::S2C_AREAN_INFO_UPDATE);
}

void ArenaModel::Sync(const ChunkNode& chunk) {
  detailData = read<Ref<DAOArenaDetailData>>(chunk.data);
  IsDataReady = bool(detailData);
  notifier->SendNotify(GameNotifyIds::REFRESH_PANEL);
}

int ArenaModel::RedDotCount() const {
  auto tables = GameConfigMgr::Instance();
  int most = tables->GlobalParam(ConfigConstants::PVP_ENERGY_MAX);
  if (accountModel->IsVip()) most += tables->GlobalParam(ConfigConstants::VIP_ARENA_ENERGY_INC);
  auto teams = mvc->Find<DeployModel>();
  return accountModel->GameAccount->arenaEnergy >= most ||
         teams->CheckTeamNotFull(DeployType::PVP_POS_TYPE_ATTACK) ||
         teams->CheckTeamNotFull(DeployType::PVP_POS_TYPE_GUARD);
}

int ArenaModel::GetTier(int points) const { return ArenaRules::Tier(points); }

// Requests

void ArenaModel::RequestArenaDetailData(Action<const JsonValue&> cb) {
  auto onReply = [this, cb](const JsonValue& reply) {
    guard(this, "the arena record", [&] { takeDetail(reply); });
    cb(reply);
  };
  Post(ProtocolIds::ARENA_DETAIL, {}, {this, onReply});
}

void ArenaModel::takeDetail(const JsonValue& reply) {
  auto sent = find(reply, "arenaData");
  UpdateArenaDetailData(sent ? read<Ref<DAOArenaDetailData>>(*sent) : nullptr);
}

void ArenaModel::RequestEnergyRefresh(Action<const JsonValue&> cb) {
  auto onReply = [this, cb](const JsonValue& reply) {
    guard(this, "the arena energy", [&] { takeEnergy(reply); });
    cb(reply);
  };
  Post(ProtocolIds::ARENA_ENERGY_SELF_RECOVERY, {}, {this, onReply});
}

void ArenaModel::takeEnergy(const JsonValue& reply) {
  auto time = read<int64_t>(member(reply, "arenaEnergyTime"));
  accountModel->GameAccount->arenaEnergy = read<int>(member(reply, "curArenaEnergy"));
  accountModel->GameAccount->arenaEnergyTime = time;
}

void ArenaModel::RequestGlobalRankInfos(NotifyArg&) {
  Post(ProtocolIds::ARENA_RANK, {}, passOnAs(GameNotifyIds::S2C_ARENE_RANK_INFOS));
}

void ArenaModel::RequestCheckRankInfo(NotifyArg& arg) {
  Relay(
      arg, ProtocolIds::ARENA_RANK_CHECK, {"checkUuid"}, passOnAs(GameNotifyIds::S2C_ARENE_CHECK_RANK_INFO));
}

void ArenaModel::RequstDefenseLog(NotifyArg& arg) {
  Relay(arg, ProtocolIds::ARENA_DEFENSCE_LOG, {"id"}, passOnAs(GameNotifyIds::S2C_ARENA_DEFENSE_LOG));
}

Action<const JsonValue&> ArenaModel::passOnAs(NotifyId id) {
  return {
      this, [this, id](const JsonValue& reply) { notifier->SendNotify(id, make<Box<JsonValue>>(reply)); }};
}

}  // namespace Kiv::Models
