#include "battle/logic/BattleDataProvider.h"

#include "battle/logic/Neighbours.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "engine/data/records.h"
#include "framework/Framework.h"
#include "framework/GameSetting.h"

ENGINE_CLASS(Kiv::Battle3::BattleDisplayInfo, (),
             (battleType, sceneName, bgm, heroInfo, npcInfo, battleInitMsgs, cfgCutscene))
ENGINE_CLASS(Kiv::Battle3::DataProvider::BattleDataProvider, (),
             (displayInfo, battleId, roomId, hostCampId, rivalCampId, isRecoveryBattle, currentStateId,
              currentStateCalcSyncMsgs, battleLog))

namespace Kiv::Battle3::DataProvider {
namespace {

void logTraffic(const char* what, const std::string& json) {
  if (GameSettingInstance::DevEnvironment) logInfo(what + json);
}

bool asksForMove(const Ref<L2cBaseMsg>& msg) {
  return msg->type == SyncMsgType::L2C_RequireInput || msg->type == SyncMsgType::L2C_Snapshot;
}

Ref<DAOGameAccount> playersAccount() {
  auto account = GameContext::Instance()->Account();
  return account ? account->GameAccount : nullptr;
}

}  // namespace

BattleDataProvider::BattleDataProvider(Ref<IBattleDataTransporter> transporter)
    : gameAccount(playersAccount()), dataTransporter(std::move(transporter)) {
  dataTransporter->OnDataRecived = {this, &BattleDataProvider::FormatAndStoreSyncMsg};
}

void BattleDataProvider::CleanUp() { dataTransporter->Close(); }

// To the logic

void BattleDataProvider::SendPerformanceComplete(const PerformanceResult& result, Action<> onComplete) {
  SendMessage(FormatPerformanceResult(result, calcSyncSerial_, hostCampId), std::move(onComplete));
}

void BattleDataProvider::SendMessage(const std::string& json, Action<> onComplete) {
  logTraffic("[Battle Data Send 2 Lua]\n", json);
  dataTransporter->SendData(json, std::move(onComplete));
}

// From the logic

void BattleDataProvider::FormatAndStoreSyncMsg(const std::string& json) {
  logTraffic("[Battle Data Recive]", json);
  auto reply = parseJson(json);
  if (reply && has(reply.value, "serial"))
    storeBatch(reply.value);
  else if (reply && has(reply.value, "code"))
    storeError(reply.value);
  else
    logError("战斗消息未处理!");
}

void BattleDataProvider::storeError(const JsonValue& reply) {
  auto error = make<SyncMsgException>();
  error->type = SyncMsgType::L2C_Exception;
  error->state = BattleStateId::Error;
  error->camp = hostCampId;
  error->code = read<int>(member(reply, "code"));
  if (auto text = find(reply, "data")) error->msg = textOf(*text);
  error->source = BattleErrorMsgSource::RoomServer;
  luaCalcMsgs_.add(error);
}

void BattleDataProvider::storeBatch(const JsonValue& batch) {
  std::string serial = textOf(member(batch, "serial"));
  const JsonValue& msgs = member(batch, "msgs");
  if (serial == calcSyncSerial_ && !trimmed(serial).empty()) return storeRepeated(msgs);
  if (pastSerials_.has(serial)) return;  // the battle has long gone on

  if (!trimmed(calcSyncSerial_).empty()) pastSerials_.add(calcSyncSerial_);
  calcSyncSerial_ = serial;
  for (const JsonValue& each : msgs.as_array())
    guard(this, "a battle message", [&] { store(ReadMessage(each)); });
}

void BattleDataProvider::store(Ref<L2cBaseMsg> msg) {
  if (!msg) return;
  if (auto log = msg.to<SyncMsgBattleLog>()) {
    battleLog = log;
    return;
  }
  if (auto error = msg.to<SyncMsgException>()) {
    error->state = BattleStateId::Error;
    error->source = BattleErrorMsgSource::Lua;
  }
  if (msg.is<SyncMsgSnapshot>()) {  // holds whatever the messages before it would have led to
    luaCalcMsgs_.clear();
    msg->state = BattleStateId::RoundInput;
  }
  luaCalcMsgs_.add(msg);
}

/// The logic heard nothing new, so only errors count, and a turn that still waits for its command.
void BattleDataProvider::storeRepeated(const JsonValue& msgs) {
  for (const JsonValue& each : msgs.as_array()) {
    auto type = SyncMsgType(read<int>(member(each, "type")));
    if (type == SyncMsgType::L2C_Exception) store(ReadMessage(each));
    if (type != SyncMsgType::L2C_Snapshot) continue;
    if (currentStateCalcSyncMsgs.any(asksForMove) || luaCalcMsgs_.any(asksForMove)) continue;
    auto input = make<SyncMsgInput>();
    input->type = SyncMsgType::L2C_RequireInput;
    input->state = BattleStateId::RoundInput;
    input->caster = read<Ref<SyncMsgSnapshot>>(each)->intputActor;
    luaCalcMsgs_.add(input);
  }
}

bool BattleDataProvider::NextState() {
  currentStateCalcSyncMsgs.clear();
  if (luaCalcMsgs_.empty()) {
    currentStateId = BattleStateId::None;
    return false;
  }
  currentStateId = luaCalcMsgs_.first()->state;
  int length = luaCalcMsgs_.indexWhere([this](auto& msg) { return msg->state != currentStateId; });
  if (length < 0) length = luaCalcMsgs_.size();
  currentStateCalcSyncMsgs = luaCalcMsgs_.slice(0, length);
  luaCalcMsgs_ = luaCalcMsgs_.slice(length);
  return true;
}

// The player's team

List<Ref<DAOBattlePos>> BattleDataProvider::GetBattleFormation(DeployType team) const {
  if (team == DeployType::PVP_POS_TYPE_ATTACK) return gameAccount->pvpAttackPos;
  if (team == DeployType::PVP_POS_TYPE_GUARD) return gameAccount->pvpGuardPos;
  if (team != DeployType::PVE_CLIMB_TOWER) return gameAccount->pvePos;

  auto tower = Framework::Instance()->mvc->Find<IClimbingTowerModel>();
  if (!tower) return {};
  auto data = tower->ClimbingTowerData();
  return data->heroList.map([](const Ref<DAOPagodaHero>& hero) {
    auto position = make<DAOBattlePos>();
    position->slotIndex = hero->slotIndex;
    position->heroId = hero->id;
    position->roleType = hero->roleType;
    return position;
  });
}

List<Ref<DAOHero>> BattleDataProvider::GetBattleHero(DeployType team) const {
  List<Ref<DAOHero>> heroes;
  for (const Ref<DAOBattlePos>& position : GetBattleFormation(team)) {
    auto isHim = [&](auto& hero) { return hero->id == position->heroId; };
    Ref<DAOHero> hero;
    if (position->roleType == ActorType::Hero) hero = gameAccount->heros.find(isHim);
    if (position->roleType == ActorType::NPC) hero = gameAccount->npcs.find(isHim);
    if (hero) heroes.add(hero);
  }
  return heroes;
}

}  // namespace Kiv::Battle3::DataProvider
