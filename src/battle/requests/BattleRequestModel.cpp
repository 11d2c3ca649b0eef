/*
 * Asks the server for battles, builds them from its replies and reports how they ended. Stages,
 * dungeons, tower floors and hunts start through askToStart; the reply fills a display info and a
 * provider, then begin and enterWhenReady prepare the battle and announce it. Reports go through
 * askToFinish, which passes the reply on only while the battle has not been left.
 * `battleRequestRecord` links both ends: begin fills it, and its stored text lets an interrupted
 * battle start again by the same path. It has to be cleared once the outcome is settled, or a
 * finished battle would be taken for an interrupted one.
 */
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
#include "ui/dialogs/Ask.h"

ENGINE_CLASS(Kiv::Models::HeroBattleResult, (), (actorType, heroId, expUp, occExpUp))
ENGINE_CLASS(Kiv::Models::PveLevelResult, (), (result, userExp, winCount, awardList, heroBattleResultList))
ENGINE_CLASS(Kiv::Models::PagodaLevelResult, (), (userExp, awardList, heroPagodaResults, result))

namespace Kiv::Battle3 {
namespace {

using namespace DataProvider;

constexpr const char* storedRecord = "wex.battle.request";
constexpr int storyBattle = int(BattleType::PVE);  // what the server calls stages, dungeons and tower floors

// Saved at once, because the record is meant for the case that the program ends during the battle.
// An empty text means that there is none.
void storeRecord(const std::string& text) {
  AccountPrefs::SetString(storedRecord, text);
  AccountPrefs::Save();
}

// Counts the ratings that are not zero and ignores how large they are: 3, 0, 1 gives two stars.
int stars(const SyncMsgBattleLog& log) {
  return log.gameRating.count([](int star) { return star != 0; });
}

/// An interrupted battle of these kinds can go on.
bool canRecover(BattleType type) {
  // recover sends HIDELEVEL one way and everything else to the stages. Another kind added here
  // needs a branch of its own there.
  return type == BattleType::PVE || type == BattleType::PVE_RETRY || type == BattleType::HIDELEVEL;
}

void putOnField(BattlePveDisplayInfo& display, BattleType type, int waveId) {
  display.battleType = type;
  display.cfgWaveInfo = GameConfigMgr::Instance()->FindConfigShowWaveInfo(waveId);
  display.sceneName = display.cfgWaveInfo->map;
  display.bgm = display.cfgWaveInfo->bgm;
  // Hunts have no cut-scene looked up, so their `cfgCutscene` stays unset.
  if (type == BattleType::CLAN_HUNTING || type == BattleType::CLAN_HUNTING_PRIVATE) return;
  display.cfgCutscene = GameConfigMgr::Instance()->FindConfigQuestTimeLineCutscene(waveId);
}

/// The outcome that counts is the one that the player has seen.
template <class Result>
Ref<Result> resultOf(const JsonValue& reply, const MVCContext& mvc) {
  // Needs the BattleModel in the context. askToFinish passes a reply on only while the model that
  // was there at the report still lives.
  auto result = read<Ref<Result>>(reply);
  result->result = mvc.Find<BattleModel>()->battleResult;
  return result;
}

/// A copy with the health that the battle has left him.
Ref<DAOPagodaHero> afterBattle(const DAOPagodaHero& climber, const SyncMsgBattleLog& log) {
  // A climber without a line in the log keeps his health. With A at 80 and B at 50, and only A in
  // the log with 35, the copies have 35 and 50. The original is untouched, so a refused report
  // changes nothing.
  auto after = make<DAOPagodaHero>(climber);
  if (auto line = log.actors.find([&](auto& actor) { return actor->configId == climber.id; }))
    after->hp = line->hpPersent;
  return after;
}

/// What the hunters have taken from the boss.
int64_t damageOf(const BattleDataProvider& battle, const ConfigClanHunting& hunting) {
  // The row has the boss as a number, the actors carry their ids as text. Health in the wave
  // message minus health in the log is the damage: 1000000 before and 250000 after give 750000. A
  // fraction is cut off. The boss has to be found in both lists.
  std::string boss = std::to_string(hunting.mainMonster);
  auto isBoss = [&](auto& actor) { return actor->configId == boss; };
  auto before = battle.displayInfo->FindInitMsg<R2LMsgWaveInfo>()->actors.find(isBoss);
  auto after = battle.battleLog->actors.find(isBoss);
  return int64_t((*before->attrs)[ActorAttributeKey::HP] - double(after->currentHp));
}

}  // namespace

void BattleRequestModel::OnRegistered() {
  listenToArena();
  // Takes the refusal of a recovery away from the usual error message. OnRemoved has to take back
  // the same pair of protocol and handler.
  RegisterErrorHandler(
      ProtocolIds::BATTLE_INIT_INFORMATION, {this, &BattleRequestModel::OnRecoveryBattleFailed});
}

void BattleRequestModel::OnRemoved() {
  RemoveErrorHandler(
      ProtocolIds::BATTLE_INIT_INFORMATION, {this, &BattleRequestModel::OnRecoveryBattleFailed});
}

// Beginning

/// The server would take the result of an older battle for that of the new one.
void BattleRequestModel::askToStart(int protocol, KivForm form, Reply onReply) {
  battleRequestRecord.isRecovery = false;  // a recovered battle may have been left without its end
  // Immediately, so that results still waiting are sent before the request for the new battle goes
  // out.
  notifier->SendNotifyImmediately(GameNotifyIds::SEND_UNHEARD);
  auto begin = [this, onReply](const JsonValue& reply) {
    // The server has now begun the new battle, so results left over belong to older ones. They are
    // dropped before `onReply` can set up a battle with a result of its own.
    notifier->SendNotifyImmediately(GameNotifyIds::FORGET_RESULTS);
    onReply(reply);
  };
  Post(protocol, std::move(form), {this, begin}, {this, &BattleRequestModel::onStartEnded});
}

void BattleRequestModel::onStartEnded(RequestEnd end) {
  // A dropped request raises nothing here, whereas onFinishEnded counts it as a failure.
  if (end == RequestEnd::Refused || end == RequestEnd::NoAnswer) StartFailed();
}

void BattleRequestModel::OnRequestPveStart(int stage) {
  // The id is captured by value, because the reply comes after this method has returned and the id
  // of the row is not read from it.
  askToStart(ProtocolIds::BATTLE_PVE_ASK, {"configId", stage},
             {this, [=, this](const JsonValue& reply) { OnPVEStartRequstCallback(stage, reply); }});
}

void BattleRequestModel::OnRequestDungeonStart(int dungeon) {
  askToStart(ProtocolIds::BATTLE_DUNGEON_ASK, {"configId", dungeon},
             {this, [=, this](const JsonValue& reply) { OnDungeonStartRequestCallback(dungeon, reply); }});
}

void BattleRequestModel::OnRequestHiddenLevelStart(int hiddenStage) {
  askToStart(
      ProtocolIds::BATTLE_HIDDEN_ASK, {"configId", hiddenStage},
      {this, [=, this](const JsonValue& reply) { OnHiddenLevelStartRequstCallback(hiddenStage, reply); }});
}

void BattleRequestModel::OnRequestClimbTowerStart(int floor) {
  askToStart(ProtocolIds::REQUEST_CLIMBING_TOWER_BATTLE_FIGHT, {"configId", floor},
             {this, [=, this](const JsonValue& reply) { OnClimbTowerStartRequestCallback(floor, reply); }});
}

/// Of somebody who was removed meanwhile it is empty, and the server tells him.
std::string BattleRequestModel::clanId() const {
  auto clan = mvc->Find<IClanModel>()->GetMyClanData();
  return clan ? clan->id : "";
}

void BattleRequestModel::OnRequestClanHunting(int hunting) {
  // The server is asked with the `huntingId` and level of the row and not with the row's own id.
  // The row is captured so that the reply need not look it up again. A private hunt sends its id
  // directly.
  auto row = GameConfigMgr::Instance()->FindConfigClanHuntingById(hunting);
  askToStart(
      ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST,
      {"clanId", clanId(), "huntingId", row->huntingId, "level", row->level, "type", 1},
      {this, [=, this](const JsonValue& reply) { OnRequestClanHuntingCallback(row, reply); }});
}

void BattleRequestModel::OnRequestClanPrivateHunting(int hunting) {
  askToStart(
      ProtocolIds::CLAN_PRIVATE_HUNTING_REQUEST, {"clanId", clanId(), "configId", hunting},
      {this, [=, this](const JsonValue& reply) { OnRequestClanPrivateHuntingCallback(hunting, reply); }});
}

// Serves a fresh start and a recovery alike; the stage then comes from the record. The row has to
// be found first, since the wave, and with it scene and music, hangs on it. The other kinds follow
// the same pattern with their own rows.
void BattleRequestModel::OnPVEStartRequstCallback(int stage, const JsonValue& reply) {
  auto display = make<BattleStageDisplayInfo>();
  display->cfgStageInfo = GameConfigMgr::Instance()->FindConfigStage(stage);
  putOnField(*display, BattleType::PVE, display->cfgStageInfo->waveId);
  begin(make<PveBattleDataProvider>(localDataController()), display, stage, reply);
}

void BattleRequestModel::OnDungeonStartRequestCallback(int dungeon, const JsonValue& reply) {
  auto display = make<BattleDungeonDisplayInfo>();
  display->cfgDungeon = GameConfigMgr::Instance()->FindDungeon(dungeon);
  putOnField(*display, BattleType::DUNGEON, display->cfgDungeon->waveId);
  begin(make<DungeonBattleDataProvider>(localDataController()), display, dungeon, reply);
}

void BattleRequestModel::OnHiddenLevelStartRequstCallback(int hiddenStage, const JsonValue& reply) {
  auto display = make<BattleHiddenLevelDisplayInfo>();
  display->cfgHiddenLevel = GameConfigMgr::Instance()->FindConfigQuestHiddenOfId(hiddenStage);
  putOnField(*display, BattleType::HIDELEVEL, display->cfgHiddenLevel->waveId);
  begin(make<PveBattleHiddenDataProvider>(localDataController()), display, hiddenStage, reply);
}

void BattleRequestModel::OnClimbTowerStartRequestCallback(int floor, const JsonValue& reply) {
  auto display = make<BattleClimbTowerDisplayInfo>();
  display->cfgClimbTower = GameConfigMgr::Instance()->FindConfigPagodaById(floor);
  putOnField(*display, BattleType::PAGODA, display->cfgClimbTower->waveId);
  // Who climbs, and in what state, comes from the reply and not from the account.
  auto climbers = read<List<Ref<DAOPagodaHero>>>(member(reply, "heros"));
  auto tower = mvc->Find<IClimbingTowerModel>();
  begin(make<ClimbTowerBattleDataProvider>(localDataController(), tower, climbers), display, floor, reply);
}

void BattleRequestModel::OnRequestClanHuntingCallback(
    const Ref<ConfigClanHunting>& hunting, const JsonValue& reply) {
  auto display = make<BattleClanHuntingDisplayInfo>();
  display->cfgClanHunting = hunting;
  putOnField(*display, BattleType::CLAN_HUNTING, hunting->waveConfig);
  begin(make<ClanHuntingBattleDataProvider>(localDataController()), display, hunting->id, reply);
}

void BattleRequestModel::OnRequestClanPrivateHuntingCallback(int hunting, const JsonValue& reply) {
  auto display = make<BattlePrivateClanHuntingDisplayInfo>();
  display->cfgPrivateClanHunting = GameConfigMgr::Instance()->config()->ClanPrivateHunting[hunting];
  putOnField(*display, BattleType::CLAN_HUNTING_PRIVATE, display->cfgPrivateClanHunting->waveId);
  begin(make<ClanHuntingPrivateBattleDataProvider>(localDataController()), display, hunting, reply);
}

void BattleRequestModel::begin(
    const Ref<BattleDataProvider>& battle, const Ref<BattleDisplayInfo>& display, int configId,
    const JsonValue& reply) {
  // Thrown before the record is touched, so an earlier one is still intact.
  if (reply.is_null()) throw Failure("the server has not named the battle");
  // The set-up writes the heroes into the display info, so the battle must have it by then.
  battle->displayInfo = display;
  SetupLocalDataProviderByServerData(*battle, reply);
  // Filled before the battle is prepared, stored only after that has succeeded. If preparing
  // fails, enterWhenReady clears the record and throws, and the code below is not reached.
  battleRequestRecord.Record(battle->battleType(), configId, battle->battleId, battle->roomId);
  enterWhenReady(battle);
  // A battle goes on only once, so that one which ends the program cannot do so at every start.
  if (battleRequestRecord.isRecovery) return;
  // Whatever was stored before is replaced in either case. After a dungeon, for instance, the text
  // is empty and no older stage will be offered.
  if (canRecover(battle->battleType()))
    SaveBattleRequestRecord();
  else
    storeRecord("");  // an earlier one, whose place this battle has taken at the server
}

void BattleRequestModel::SetupLocalDataProviderByServerData(
    BattleDataProvider& battle, const JsonValue& serverData) {
  bringOwnHeroes(*battle.displayInfo);
  // A revenge and a spar pass no data; their battles get no id here.
  if (!serverData.is_null()) battle.battleId = read<int64_t>(member(serverData, "id"));
}

void BattleRequestModel::bringOwnHeroes(BattleDisplayInfo& display) const {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  // Assigns and does not add: what the lists held before is gone, so rivals have to be added
  // afterwards.
  display.heroInfo = account->heros;
  display.npcInfo = account->npcs;
}

/// A logic that cannot begin fails the caller, and leaves nothing behind.
void BattleRequestModel::enterWhenReady(const Ref<BattleDataProvider>& battle) {
  try {
    // The scene is announced only when the logic reports that it is ready. Until then the callback
    // holds a reference to the battle, which keeps it alive.
    battle->Prepare(
        {this, [this, battle] { notifier->SendNotify(GameNotifyIds::ENTER_BATTLE_SCENE, battle); }});
  } catch (const std::exception&) {
    // Catches what Prepare throws itself, not what goes wrong after it has returned. The same
    // exception goes on to the caller, so nobody takes the battle for begun.
    battle->CleanUp();
    ClearBattleRequestRecord();
    throw;
  }
}

// The end

/// Without an answer the network asks the player. When he goes on without one, the battle is left, and the
/// answer comes late.
void BattleRequestModel::askToFinish(int protocol, KivForm form, Reply onReply) {
  Weak<BattleModel> battle = mvc->Find<BattleModel>();
  // Left means that there was a model when the report was sent and that it is gone now. If there
  // was none to begin with, `wasSet` is false and the reply is taken as usual.
  auto isLeft = [battle] { return battle.wasSet() && !battle; };
  // The id is copied when the report is sent, since the record may hold another battle when the
  // reply comes.
  auto take = [=, this, id = battleRequestRecord.battleId](const JsonValue& reply) {
    if (isLeft()) return onCountedLate(id);
    onReply(reply);
  };
  auto ended = [=, this](RequestEnd end) {
    // Once the battle is left, there is no one to lead out of it.
    if (!isLeft()) onFinishEnded(end);
  };
  Post(protocol, std::move(form), {this, take}, {this, ended});
}

void BattleRequestModel::onFinishEnded(RequestEnd end) {
  // A missing answer is no failure yet, because the network is still asking the player. The other
  // two raise FinishFailed, upon which the controller leaves the battle.
  if (end == RequestEnd::Refused || end == RequestEnd::Dropped) FinishFailed();
}

/// What it has brought came along with the reply. A new battle may already stand in the record.
void BattleRequestModel::onCountedLate(int64_t battleId) {
  // Battle 41 is reported and left, then 42 begins: the late reply for 41 finds 42 in the record
  // and leaves it alone. Had no other begun, 41 would still stand there and be cleared.
  if (battleRequestRecord.battleId == battleId) ClearBattleRequestRecord();
  Ask::Tell("Your last battle has been counted.");
}

void BattleRequestModel::OnRequestPveFinish(const BattleDataProvider& battle, PveCallback callback) {
  auto log = battle.battleLog;
  askToFinish(
      ProtocolIds::BATTLE_PVE_RESULT_SUBMIT,
      {"type", storyBattle, "result", log->battleResult, "stars", stars(*log), "round", log->totalRound},
      {this, [=, this](const JsonValue& reply) { OnPveFinishCallback(reply, callback); }});
}

// Differs from a stage in protocol and type only. Both replies are read in the same way.
void BattleRequestModel::OnRequestHiddenLevelFinish(const BattleDataProvider& battle, PveCallback callback) {
  auto log = battle.battleLog;
  askToFinish(
      ProtocolIds::BATTLE_HIDDEN_RESULT_SUBMIT,
      {"type", int(BattleType::HIDELEVEL), "result", log->battleResult, "stars", stars(*log), "round",
       log->totalRound},
      {this, [=, this](const JsonValue& reply) { OnPveFinishCallback(reply, callback); }});
}

void BattleRequestModel::OnPveFinishCallback(const JsonValue& reply, const PveCallback& callback) {
  // The locked context lives until the end of the statement, and so through the whole callback.
  callback(resultOf<PveLevelResult>(reply, *mvc.lock()));
}

void BattleRequestModel::OnRequestDungeonFinish(const BattleDataProvider& battle, PveCallback callback) {
  auto log = battle.battleLog;
  // Unlike a stage, a dungeon reports no stars.
  askToFinish(
      ProtocolIds::BATTLE_DUNGEON_RESULT_SUBMIT,
      {"type", storyBattle, "result", log->battleResult, "round", log->totalRound},
      {this, [=, this](const JsonValue& reply) { OnDungeonFinishCallback(reply, callback); }});
}

void BattleRequestModel::OnDungeonFinishCallback(const JsonValue& reply, const PveCallback& callback) {
  callback(resultOf<PveLevelResult>(reply, *mvc.lock()));
}

void BattleRequestModel::OnRequestClanPrivateHuntingFinish(
    const BattleDataProvider& battle, PveCallback callback) {
  auto log = battle.battleLog;
  askToFinish(
      ProtocolIds::CLAN_PRIVATE_HUNTING_RESULT, {"result", log->battleResult, "round", log->totalRound},
      {this,
       [=, this](const JsonValue& reply) { OnRequestClanPrivateHuntingFinishCallback(reply, callback); }});
}

void BattleRequestModel::OnRequestClanPrivateHuntingFinishCallback(
    const JsonValue& reply, const PveCallback& callback) {
  callback(resultOf<PveLevelResult>(reply, *mvc.lock()));
}

/// The climbers keep their health until the server has taken the outcome.
void BattleRequestModel::OnRequestClimbTowerFinish(
    const BattleDataProvider& battle, PagodaCallback callback) {
  auto log = battle.battleLog;
  auto tower = mvc->Find<IClimbingTowerModel>()->ClimbingTowerData();
  // Worked out before the request, and the same list is both sent and later stored, so the health
  // kept here is what the server was told.
  auto climbers = tower->heroList.map([&](auto& climber) { return afterBattle(*climber, *log); });
  auto onReply = [=, this](const JsonValue& reply) {
    // Stored before the callback, so that the result is shown with the new health already in
    // place.
    tower->heroList = climbers;
    OnClimbTowerFinishCallback(reply, callback);
  };
  askToFinish(
      ProtocolIds::REQUEST_CLIMBING_TOWER_BATTLE_SUMMIT,
      {"type", storyBattle, "result", log->battleResult, "heroStr", write(climbers)}, {this, onReply});
}

void BattleRequestModel::OnClimbTowerFinishCallback(const JsonValue& reply, const PagodaCallback& callback) {
  callback(resultOf<PagodaLevelResult>(reply, *mvc.lock()));
}

void BattleRequestModel::OnRequestClanHuntingFinish(
    const BattleDataProvider& battle, Action<bool, int64_t> callback) {
  auto hunting = battle.displayInfo.as<BattleClanHuntingDisplayInfo>()->cfgClanHunting;
  // Worked out now, since the reply handler does not hold the battle.
  int64_t damage = damageOf(battle, *hunting);
  auto clans = mvc->Find<IClanModel>();
  auto onReply = [=](const JsonValue& reply) {
    // The clan's data is renewed before the callback announces the hunt.
    clans->UpdateLastClanBossData(read<Ref<DAOClanBossData>>(member(reply, "clanBossData")));
    // Here the reply decides whether the hunt was won, with 1 for a win, while the damage is the
    // number worked out above. The other reports take the outcome from the BattleModel.
    callback(read<int>(member(reply, "result")) == 1, damage);
  };
  askToFinish(
      ProtocolIds::CLAN_FAMILY_HUNTING_RESULT,
      {"clanId", clanId(), "huntingId", hunting->huntingId, "type", 1, "damageData", damage},
      {this, onReply});
}

// Recovery

void BattleRequestModel::SaveBattleRequestRecord() { storeRecord(battleRequestRecord.text()); }

// Clears the record in memory and on the device. With the text left behind, the battle would be
// found again at a later start.
void BattleRequestModel::ClearBattleRequestRecord() {
  battleRequestRecord.Clear();
  storeRecord("");
}

// Has to come before RequestRecoveryBattle, which takes the battle type from the record that is
// filled here.
bool BattleRequestModel::ReadBattleRequestResult() {
  return battleRequestRecord.Read(AccountPrefs::GetString(storedRecord));
}

void BattleRequestModel::RequestRecoveryBattle(Action<> onSuccess, Action<> onError) {
  // A member and not a capture, because the end of the request, the error handler and
  // giveUpRecovery all may have to call it.
  OnRequestRecoverBattleErrorCallback = std::move(onError);
  Post(ProtocolIds::BATTLE_INIT_INFORMATION, {"battleType", int(battleRequestRecord.battleType)},
       {this, [=, this](const JsonValue& reply) { recover(reply, onSuccess); }},
       {this, &BattleRequestModel::onRecoveryEnded});
}

/// The reply is that of a new start, and the battle begins anew with the same id.
void BattleRequestModel::recover(const JsonValue& reply, const Action<>& onSuccess) {
  // A copy, because begin writes to `battleRequestRecord` while the battle is being started.
  BattleRequestRecord record = battleRequestRecord;
  if (!canRecover(record.battleType)) return giveUpRecovery();
  // Only the stored text goes. The record in memory has to stay, since begin looks at its
  // `isRecovery` and then stores nothing anew.
  storeRecord("");
  if (record.battleType == BattleType::HIDELEVEL)
    OnHiddenLevelStartRequstCallback(record.configId, reply);
  else
    OnPVEStartRequstCallback(record.configId, reply);
  // Dropped once the battle has been started, so that no later failure can report the recovery as
  // failed after `onSuccess`.
  OnRequestRecoverBattleErrorCallback = {};
  onSuccess();
}

/// Without an answer the network asks the player and sends the request again, so nobody is told yet.
void BattleRequestModel::onRecoveryEnded(RequestEnd end) {
  if (end == RequestEnd::Refused || end == RequestEnd::Dropped)
    std::exchange(OnRequestRecoverBattleErrorCallback, {})();
}

/// In place of the usual message: the server no longer knows the battle, and the player need not know of it.
void BattleRequestModel::OnRecoveryBattleFailed(ProtocolValue& /*reply*/) { giveUpRecovery(); }

// For good: the record is cleared as well, whereas onRecoveryEnded alone leaves it, and a dropped
// request can be made again later.
void BattleRequestModel::giveUpRecovery() {
  ClearBattleRequestRecord();
  std::exchange(OnRequestRecoverBattleErrorCallback, {})();
}

}  // namespace Kiv::Battle3
