// Battles of stages, dungeons and the tower, as scripts may begin and end them.
#include "battle/requests/BattleResults.h"
#include "config/GameConfigMgr.h"
#include "features/stages/BattleModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using namespace GameNotifyIds;

namespace {

Ref<BattleNotifyArg> battleAt(BattleType type, int chapter, int stage, int level) {
  auto battle = make<BattleNotifyArg>();
  battle->type = type;
  battle->chapter = chapter;
  battle->stage = stage;
  battle->level = StageLevel(level);
  return battle;
}

Ref<BattleNotifyArg> stageBattle(int id) {
  auto row = GameConfigMgr::Instance()->FindConfigStage(id);
  return battleAt(BattleType::PVE, row->island, row->stage, row->level);
}

Ref<BattleNotifyArg> dungeonBattle(int id) {
  auto row = GameConfigMgr::Instance()->FindDungeon(id);
  return battleAt(BattleType::DUNGEON, row->id, row->hard, 0);
}

Ref<BattleNotifyArg> hiddenBattle(int id) {
  auto row = GameConfigMgr::Instance()->FindConfigQuestHiddenOfId(id);
  auto battle = battleAt(BattleType::HIDELEVEL, row->unlockIsland(), row->unlockStage(), row->unlockLevel());
  battle->id = row->id;
  return battle;
}

int numberOf(const JsonValue& reply, std::string_view name) {
  return has(reply, name) ? read<int>(member(reply, name)) : 0;
}

}  // namespace

void BattleModel::listenForScripts() {
  notifier->AddNotify(C2S_PVE_BATTLE_RESULT, {this, &BattleModel::RequestPveLevelResult})
      .AddNotify(C2S_DUNGEON_BATTLE_RESULT, {this, &BattleModel::RequestDungeonResult})
      .AddNotify(C2S_PAGODA_BATTLE_RESULT, {this, &BattleModel::RequstPagodaResult})
      .AddNotify(C2S_HIDEEN_BATTLE_RESULT, {this, &BattleModel::RequestHiddenLevelResult})
      .AddNotify(C2S_BATTLE_FIGHT, {this, &BattleModel::RequestBattleFight})
      .AddNotify(C2S_PVE_BATTLE_FIGHT, {this, &BattleModel::RequestPVEBattleFight})
      .AddNotify(C2S_DUNGENON_BATTLE_FIGHT, {this, &BattleModel::RequestDungeonBattleFight})
      .AddNotify(C2S_HIDDEN_BATTLE_FIGHT, {this, &BattleModel::RequestHiddenStageBattleFight})
      .AddNotify(C2S_BATTLE_FIGHT_RETRY, {this, &BattleModel::RequestBattleFightRetry})
      .AddNotify(C2S_BATTLE_QUIT, {this, &BattleModel::RequestBattleQuit})
      .AddNotify(C2S_BATTLE_CALL_SUMMONGOD, {this, &BattleModel::RequestCallSummonGod})
      .AddNotify(C2S_BATTLE_NPCKILL, {this, &BattleModel::RequestMonsterKill});
  listenToArena();
  for (int protocol : {ProtocolIds::BATTLE_RESULT, ProtocolIds::BATTLE_REQ})
    RegisterErrorHandler(protocol, {this, &BattleModel::OnBattleResponseError});
}

void BattleModel::OnRemoved() {
  for (int protocol : {ProtocolIds::BATTLE_RESULT, ProtocolIds::BATTLE_REQ})
    RemoveErrorHandler(protocol, {this, &BattleModel::OnBattleResponseError});
}

// Tickets

void BattleModel::RequestBattleFight(NotifyArg& arg) {
  auto wish = arg.to<BattleNotifyArg>();
  auto battle = battleAt(wish->type, wish->chapter, wish->stage, int(wish->level));
  Post(ProtocolIds::BATTLE_REQ,
       {"cid", wish->chapter, "sid", wish->stage, "level", int(wish->level), "type", int(wish->type)},
       {this, [this, battle, asker = wish->Callback](const JsonValue& reply) {
          onTicket(battle, reply, asker, {});
        }});
}

void BattleModel::RequestBattleFightRetry(NotifyArg& arg) {
  Post(ProtocolIds::BATTLE_REQ, {"id", arg.Params, "type", int(BattleType::PVE_RETRY)},
       {this, [this] { notifier->SendNotify(S2C_BATTLE_FIGHT_RETRY); }});
}

void BattleModel::RequestPVEBattleFight(NotifyArg& arg) {
  askForTicket(ProtocolIds::BATTLE_PVE_ASK, arg, stageBattle);
}

void BattleModel::RequestDungeonBattleFight(NotifyArg& arg) {
  recordTeam();
  askForTicket(ProtocolIds::BATTLE_DUNGEON_ASK, arg, dungeonBattle);
}

void BattleModel::RequestHiddenStageBattleFight(NotifyArg& arg) {
  askForTicket(ProtocolIds::BATTLE_HIDDEN_ASK, arg, hiddenBattle);
}

void BattleModel::askForTicket(
    int protocol, const NotifyArg& wish, Ref<BattleNotifyArg> (*describe)(int id)) {
  int id = wish.As<int>();
  NotifyCallback asker = wish.Callback;
  Post(protocol, {"configId", id},
       {this, [=, this](const JsonValue& reply) { onTicket(describe(id), reply, asker, id); }});
}

void BattleModel::onTicket(
    const Ref<BattleNotifyArg>& battle, const JsonValue& reply, const NotifyCallback& callback,
    Opt<int> pveId) {
  battle->Token = read<Ref<BattleToken>>(reply);
  if (battle->type != BattleType::DUNGEON || !pveId) {
    battle->treasureMonsterId = numberOf(reply, "treasureMonster");
    battle->treasureWave = numberOf(reply, "treasureWave");
  }
  callback(reply);
  EnterPveBattle(battle);
  if (pveId) {
    battleInfo->pveId = *pveId;
    notifier->SendNotify(TRACK_EVENT_BATTLE_START, battleInfo);
  }
  notifier->SendNotify(S2C_BATTLE_FIGHT, battle);
}

void BattleModel::EnterPveBattle(const Ref<BattleNotifyArg>&) {
  throw Failure("战斗入口换到 BattleRequestController 和 BattleRequestModel里面去了");
}

void BattleModel::OnBattleResponseError(ProtocolValue& reply) {
  notifier->SendNotify(S2C_PVE_BATTLE_RESULT_ERROR, Ref(&reply));
}

// Outcomes

void BattleModel::RequestPveLevelResult(NotifyArg& arg) {
  submitStage(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT, *arg.As<Ref<BattlePveRequestData>>());
}

void BattleModel::RequestHiddenLevelResult(NotifyArg& arg) {
  submitStage(ProtocolIds::BATTLE_HIDDEN_RESULT_SUBMIT, *arg.As<Ref<BattlePveRequestData>>());
}

void BattleModel::submitStage(int protocol, const BattlePveRequestData& outcome) {
  recordTeam();
  Post(protocol, {this, &BattleModel::onOutcome}, {},
       {"type", outcome.type, "result", outcome.result, "star", outcome.star, "round", outcome.round});
}

void BattleModel::RequestDungeonResult(NotifyArg& arg) {
  auto outcome = arg.As<Ref<BattleDungeonRequestData>>();
  Post(ProtocolIds::BATTLE_DUNGEON_RESULT_SUBMIT, {this, &BattleModel::onOutcome}, {},
       {"result", outcome->result, "round", outcome->round});
}

void BattleModel::onOutcome(HttpResponse& response) {
  if (response.ResponseCode != 200) return;
  notifier->SendNotifyImmediately(TRACK_EVENT_BATTLE_COMPLETE, make<NotifyArg>());
  if (response.Body->code != 0) return notifier->SendNotify(S2C_PVE_BATTLE_RESULT_FAILURE, response.Body);
  notifier->SendNotify(S2C_PVE_BATTLE_RESULT_SUCCESS, read<Ref<PveLevelResult>>(response.Body->data));
}

void BattleModel::RequstPagodaResult(NotifyArg& arg) {
  auto outcome = arg.As<Ref<BattlePagodaRequstData>>();
  pvePagodaBattleHeroesRecord = {};
  for (const Ref<DAOPagodaHero>& climber : outcome->heroList)
    if (auto hero = accountModel->FindHero(climber->id)) pvePagodaBattleHeroesRecord.add(hero->Copy());
  Post(
      ProtocolIds::BATTLE_PAGODA_RESULT_SUBMIT,
      {"result", outcome->result, "heroStr", write(outcome->heroList)}, {this, &BattleModel::onTowerOutcome});
}

void BattleModel::onTowerOutcome(const JsonValue& reply) {
  auto result = read<Ref<PagodaLevelResult>>(reply);
  notifier->SendNotify(TRACK_EVENT_BATTLE_COMPLETE);
  notifier->SendNotify(S2C_PAGODA_BATTLE_RESULT_SUCCESS, result);
}

/// Companions are left out.
void BattleModel::recordTeam() {
  pveBattleHeroesRecord = {};
  for (const Ref<DAOHero>& hero : accountModel->GetPveHeroes())
    if (hero) pveBattleHeroesRecord.add(hero->Copy());
}

// Small requests

void BattleModel::RequestBattleQuit(NotifyArg& arg) {
  Relay(arg, ProtocolIds::BATTLE_QUIT, {"type"}, S2C_BATTLE_QUIT);
}

void BattleModel::RequestCallSummonGod(NotifyArg& arg) {
  Relay(arg, ProtocolIds::CALL_SUMMONGOD, {"id", "type"}, S2C_BATTLE_CALL_SUMMONGOD);
}

void BattleModel::RequestMonsterKill(NotifyArg& arg) {
  Post(ProtocolIds::BATTLE_KILLNPC, {"id", arg.Params});
}

}  // namespace Kiv::Models
