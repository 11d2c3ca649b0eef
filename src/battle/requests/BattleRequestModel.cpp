#include "battle/requests/BattleRequestModel.h"

#include "battle/logic/ModeProviders.h"
#include "battle/logic/Neighbours.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/AccountPrefs.h"
#include "engine/core/class_tables.h"
#include "engine/data/records.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

ENGINE_CLASS(Kiv::Models::HeroBattleResult, (), (actorType, heroId, expUp, occExpUp))
ENGINE_CLASS(Kiv::Models::PveLevelResult, (), (result, userExp, winCount, awardList, heroBattleResultList))
ENGINE_CLASS(Kiv::Models::PagodaLevelResult, (), (userExp, awardList, heroPagodaResults, result))

namespace Kiv::Battle3 {
namespace {

using namespace DataProvider;

constexpr const char* storedRecord = "wex.battle.request";
constexpr int storyBattle = int(BattleType::PVE);  // what the server calls stages, dungeons and tower floors

int stars(const SyncMsgBattleLog& log) {
  return log.gameRating.count([](int star) { return star != 0; });
}

/// An interrupted battle of these kinds can go on.
bool canRecover(BattleType type) {
  return type == BattleType::PVE || type == BattleType::PVE_RETRY || type == BattleType::HIDELEVEL;
}

/// What the hunters have taken from the boss.
int64_t damageOf(const BattleDataProvider& battle, const ConfigClanHunting& hunting) {
  std::string boss = std::to_string(hunting.mainMonster);
  auto isBoss = [&](auto& actor) { return actor->configId == boss; };
  auto before = battle.displayInfo->FindInitMsg<R2LMsgWaveInfo>()->actors.find(isBoss);
  auto after = battle.battleLog->actors.find(isBoss);
  return int64_t((*before->attrs)[ActorAttributeKey::HP] - double(after->currentHp));
}

}  // namespace

void BattleRequestModel::OnRegistered() {
  listenToArena();
  RegisterErrorHandler(
      ProtocolIds::BATTLE_INIT_INFORMATION, {this, &BattleRequestModel::OnRecoveryBattleFailed});
}

void BattleRequestModel::OnRemoved() {
  RemoveErrorHandler(
      ProtocolIds::BATTLE_INIT_INFORMATION, {this, &BattleRequestModel::OnRecoveryBattleFailed});
}

// Beginning

void BattleRequestModel::askToStart(
    int protocol, int configId, void (BattleRequestModel::*onReply)(int, const JsonValue&)) {
  Post(protocol, {"configId", configId},
       {this, [this, configId, onReply](const JsonValue& reply) { (this->*onReply)(configId, reply); }},
       {this, [this](RequestEnd end) {
          if (end == RequestEnd::Refused || end == RequestEnd::NoAnswer) StartFailed();
        }});
}

void BattleRequestModel::OnRequestPveStart(int stage) {
  askToStart(ProtocolIds::BATTLE_PVE_ASK, stage, &BattleRequestModel::OnPVEStartRequstCallback);
}
void BattleRequestModel::OnRequestDungeonStart(int dungeon) {
  askToStart(ProtocolIds::BATTLE_DUNGEON_ASK, dungeon, &BattleRequestModel::OnDungeonStartRequestCallback);
}
void BattleRequestModel::OnRequestHiddenLevelStart(int hiddenStage) {
  askToStart(
      ProtocolIds::BATTLE_HIDDEN_ASK, hiddenStage, &BattleRequestModel::OnHiddenLevelStartRequstCallback);
}
void BattleRequestModel::OnRequestClimbTowerStart(int floor) {
  askToStart(ProtocolIds::REQUEST_CLIMBING_TOWER_BATTLE_FIGHT, floor,
             &BattleRequestModel::OnClimbTowerStartRequestCallback);
}

void BattleRequestModel::OnRequestClanHunting(int hunting) {
  auto row = GameConfigMgr::Instance()->FindConfigClanHuntingById(hunting);
  auto clan = mvc->Find<IClanModel>()->GetMyClanData();
  Post(ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST,
       {"clanId", clan ? clan->id : std::string(), "huntingId", row->huntingId, "level", row->level, "type",
        1},
       {this, [this, row](const JsonValue& reply) { OnRequestClanHuntingCallback(row, reply); }});
}

void BattleRequestModel::OnRequestClanPrivateHunting(int hunting) {
  auto clans = mvc->Find<IClanModel>();
  auto clan = clans ? clans->GetMyClanData() : nullptr;
  Post(ProtocolIds::CLAN_PRIVATE_HUNTING_REQUEST,
       {"clanId", clan ? clan->id : std::string(), "configId", hunting},
       {this,
        [this, hunting](const JsonValue& reply) { OnRequestClanPrivateHuntingCallback(hunting, reply); }});
}

void BattleRequestModel::OnPVEStartRequstCallback(int stage, const JsonValue& reply) {
  auto display = make<BattleStageDisplayInfo>();
  display->cfgStageInfo = GameConfigMgr::Instance()->FindConfigStage(stage);
  begin<PveBattleDataProvider>(display, BattleType::PVE, display->cfgStageInfo->waveId, stage, reply);
}

void BattleRequestModel::OnDungeonStartRequestCallback(int dungeon, const JsonValue& reply) {
  auto display = make<BattleDungeonDisplayInfo>();
  display->cfgDungeon = GameConfigMgr::Instance()->FindDungeon(dungeon);
  begin<DungeonBattleDataProvider>(display, BattleType::DUNGEON, display->cfgDungeon->waveId, dungeon, reply);
}

void BattleRequestModel::OnHiddenLevelStartRequstCallback(int hiddenStage, const JsonValue& reply) {
  auto display = make<BattleHiddenLevelDisplayInfo>();
  display->cfgHiddenLevel = GameConfigMgr::Instance()->FindConfigQuestHiddenOfId(hiddenStage);
  begin<PveBattleHiddenDataProvider>(
      display, BattleType::HIDELEVEL, display->cfgHiddenLevel->waveId, hiddenStage, reply);
}

void BattleRequestModel::OnClimbTowerStartRequestCallback(int floor, const JsonValue& reply) {
  auto display = make<BattleClimbTowerDisplayInfo>();
  display->cfgClimbTower = GameConfigMgr::Instance()->FindConfigPagodaById(floor);
  begin<ClimbTowerBattleDataProvider>(
      display, BattleType::PAGODA, display->cfgClimbTower->waveId, floor, reply,
      read<List<Ref<DAOPagodaHero>>>(member(reply, "heros")));
}

void BattleRequestModel::OnRequestClanHuntingCallback(
    const Ref<ConfigClanHunting>& hunting, const JsonValue& reply) {
  auto display = make<BattleClanHuntingDisplayInfo>();
  display->cfgClanHunting = hunting;
  begin<ClanHuntingBattleDataProvider>(
      display, BattleType::CLAN_HUNTING, hunting->waveConfig, hunting->id, reply);
}

void BattleRequestModel::OnRequestClanPrivateHuntingCallback(int hunting, const JsonValue& reply) {
  auto display = make<BattlePrivateClanHuntingDisplayInfo>();
  display->cfgPrivateClanHunting = GameConfigMgr::Instance()->config()->ClanPrivateHunting[hunting];
  begin<ClanHuntingPrivateBattleDataProvider>(
      display, BattleType::CLAN_HUNTING_PRIVATE, display->cfgPrivateClanHunting->waveId, hunting, reply);
}

template <class Provider, class... Args>
void BattleRequestModel::begin(
    const Ref<BattlePveDisplayInfo>& display, BattleType type, int waveId, int configId,
    const JsonValue& reply, Args... args) {
  auto tables = GameConfigMgr::Instance();
  display->battleType = type;
  display->cfgWaveInfo = tables->FindConfigShowWaveInfo(waveId);
  display->sceneName = display->cfgWaveInfo->map;
  display->bgm = display->cfgWaveInfo->bgm;
  display->cfgCutscene = tables->FindConfigQuestTimeLineCutscene(waveId);
  auto battle = make<Provider>(mvc->Find<LocalDataController>(), args...);
  battle->displayInfo = display;
  prepare(battle, configId, reply);
}

void BattleRequestModel::prepare(
    const Ref<BattleDataProvider>& battle, int configId, const JsonValue& reply) {
  bringOwnHeroes(*battle->displayInfo);
  battle->battleId = read<int64_t>(member(reply, "id"));
  battleRequestRecord.Record(battle->battleType(), configId, battle->battleId, battle->roomId);
  // A battle goes on only once, so that one which ends the program cannot do so at every start.
  if (canRecover(battle->battleType()) && !battleRequestRecord.isRecovery) SaveBattleRequestRecord();
  enterWhenReady(battle);
}

void BattleRequestModel::bringOwnHeroes(BattleDisplayInfo& display) const {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  display.heroInfo = account->heros;
  display.npcInfo = account->npcs;
}

void BattleRequestModel::enterWhenReady(const Ref<BattleDataProvider>& battle) {
  battle->Prepare(
      {this, [this, battle] { notifier->SendNotify(GameNotifyIds::ENTER_BATTLE_SCENE, battle); }});
}

// The end

void BattleRequestModel::report(
    int protocol, KivForm form, Action<const JsonValue&> onReply, Action<> onRefused) {
  Post(protocol, std::move(form), std::move(onReply),
       {this, [onRefused](RequestEnd end) {
          if (end == RequestEnd::Refused || end == RequestEnd::Dropped) onRefused();
        }});
}

/// The outcome that counts is the one that the player has seen.
template <class Result>
void BattleRequestModel::askToFinish(
    int protocol, KivForm form, Action<const Ref<Result>&> callback, Action<> onRefused) {
  report(
      protocol, std::move(form),
      {this,
       [this, callback](const JsonValue& reply) {
         auto result = read<Ref<Result>>(reply);
         result->result = mvc->Find<BattleModel>()->battleResult;
         callback(result);
       }},
      onRefused);
}

void BattleRequestModel::OnRequestPveFinish(
    const BattleDataProvider& battle, PveCallback callback, Action<> onRefused) {
  auto log = battle.battleLog;
  askToFinish(
      ProtocolIds::BATTLE_PVE_RESULT_SUBMIT,
      {"type", storyBattle, "result", log->battleResult, "stars", stars(*log), "round", log->totalRound},
      callback, onRefused);
}

void BattleRequestModel::OnRequestDungeonFinish(
    const BattleDataProvider& battle, PveCallback callback, Action<> onRefused) {
  auto log = battle.battleLog;
  askToFinish(
      ProtocolIds::BATTLE_DUNGEON_RESULT_SUBMIT,
      {"type", storyBattle, "result", log->battleResult, "round", log->totalRound}, callback, onRefused);
}

void BattleRequestModel::OnRequestHiddenLevelFinish(
    const BattleDataProvider& battle, PveCallback callback, Action<> onRefused) {
  auto log = battle.battleLog;
  askToFinish(
      ProtocolIds::BATTLE_HIDDEN_RESULT_SUBMIT,
      {"type", int(BattleType::HIDELEVEL), "result", log->battleResult, "stars", stars(*log), "round",
       log->totalRound},
      callback, onRefused);
}

void BattleRequestModel::OnRequestClanPrivateHuntingFinish(
    const BattleDataProvider& battle, PveCallback callback, Action<> onRefused) {
  auto log = battle.battleLog;
  askToFinish(ProtocolIds::CLAN_PRIVATE_HUNTING_RESULT,
              {"result", log->battleResult, "round", log->totalRound}, callback, onRefused);
}

void BattleRequestModel::OnRequestClimbTowerFinish(
    const BattleDataProvider& battle, Action<const Ref<PagodaLevelResult>&> callback, Action<> onRefused) {
  auto tower = mvc->Find<IClimbingTowerModel>()->ClimbingTowerData();
  for (const Ref<DAOPagodaHero>& hero : tower->heroList) {
    auto line = battle.battleLog->actors.find([&](auto& actor) { return actor->configId == hero->id; });
    if (line) hero->hp = line->hpPersent;
  }
  askToFinish(
      ProtocolIds::REQUEST_CLIMBING_TOWER_BATTLE_SUMMIT,
      {"type", storyBattle, "result", battle.battleLog->battleResult, "heroStr", write(tower->heroList)},
      callback, onRefused);
}

void BattleRequestModel::OnRequestClanHuntingFinish(
    const BattleDataProvider& battle, Action<bool, int64_t> callback, Action<> onRefused) {
  auto hunting = battle.displayInfo.as<BattleClanHuntingDisplayInfo>()->cfgClanHunting;
  int64_t damage = damageOf(battle, *hunting);
  auto clans = mvc->Find<IClanModel>();
  auto clan = clans->GetMyClanData();
  Post(ProtocolIds::CLAN_FAMILY_HUNTING_RESULT,
       {"clanId", clan->id, "huntingId", hunting->huntingId, "type", 1, "damageData", damage},
       {this,
        [clans, clan, damage, callback](const JsonValue& reply) {
          clans->UpdateLastClanBossData(read<Ref<DAOClanBossData>>(member(reply, "clanBossData")), clan);
          callback(read<int>(member(reply, "result")) == 1, damage);
        }},
       {this, [onRefused](RequestEnd end) {
          if (end == RequestEnd::Refused || end == RequestEnd::Dropped) onRefused();
        }});
}

// Recovery

void BattleRequestModel::SaveBattleRequestRecord() {
  AccountPrefs::SetString(storedRecord, battleRequestRecord.text());
  AccountPrefs::Save();
}

void BattleRequestModel::ClearBattleRequestRecord() {
  battleRequestRecord.Clear();
  AccountPrefs::SetString(storedRecord, "");
  AccountPrefs::Save();
}

bool BattleRequestModel::ReadBattleRequestResult() {
  return battleRequestRecord.Read(AccountPrefs::GetString(storedRecord));
}

/// Without an answer the network asks the player and sends the request again, so nobody is told yet.
void BattleRequestModel::RequestRecoveryBattle(Action<> onSuccess, Action<> onError) {
  Post(ProtocolIds::BATTLE_INIT_INFORMATION, {"battleType", int(battleRequestRecord.battleType)},
       {this,
        [this, onSuccess, onError](const JsonValue& reply) {
          if (recover(reply)) return onSuccess();
          ClearBattleRequestRecord();
          onError();
        }},
       {this, [onError](RequestEnd end) {
          if (end == RequestEnd::Refused || end == RequestEnd::Dropped) onError();
        }});
}

/// The reply is that of a new start, and the battle begins anew with the same id.
bool BattleRequestModel::recover(const JsonValue& reply) {
  int row = battleRequestRecord.configId;
  BattleType type = battleRequestRecord.battleType;
  AccountPrefs::SetString(storedRecord, "");
  AccountPrefs::Save();
  if (!canRecover(type)) return false;
  return guard(this, "recovery of a battle", [&] {
    type == BattleType::HIDELEVEL
        ? OnHiddenLevelStartRequstCallback(row, reply)
        : OnPVEStartRequstCallback(row, reply);
  });
}

/// In place of the usual message: the server no longer knows the battle, and the player need not know of it.
void BattleRequestModel::OnRecoveryBattleFailed(ProtocolValue&) { ClearBattleRequestRecord(); }

}  // namespace Kiv::Battle3
