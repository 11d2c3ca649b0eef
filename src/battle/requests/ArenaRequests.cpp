// The battles of the arena: a match in a room of the server, a revenge and a spar by the scripts.
#include "battle/logic/ArenaProviders.h"
#include "battle/logic/RemoteDataProvider.h"
#include "battle/requests/BattleRequestModel.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/data/records.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Battle3 {
namespace {

using namespace DataProvider;

/// Any field is better than none for a battle that has been paid for.
Ref<ConfigArenaMap> fieldFor(ArenaPlayerType rival) {
  // The starts of a match, a revenge and a spar all read `map` from the result at once, so some
  // row has to come back. If none fits the kind of rival, the first row of the whole table is
  // taken.
  auto fields = GameConfigMgr::Instance()->FindArenaMap(int(rival));
  return fields.empty() ? GameConfigMgr::Instance()->ArenaMap().first() : fields.first();
}

/// NPC heroes stand in both lists.
void addDefenders(BattleDisplayInfo& display, const JsonValue& reply) {
  // One list holds the pieces of the whole team, and each defender is dressed out of it in turn.
  auto pieces = read<List<Ref<DAOEquipment>>>(member(reply, "defenderEquipmentList"));
  for (const JsonValue& each : member(reply, "defenderHeroList").as_array()) {
    // The key `npcId` alone tells an NPC from the hero of a player. It decides as which record the
    // entry is read.
    bool isNpc = has(each, "npcId");
    Ref<DAOHero> defender = isNpc ? Ref<DAOHero>(read<Ref<DAONPC>>(each)) : read<Ref<DAOHero>>(each);
    Dress(*defender, pieces);
    display.heroInfo.add(defender);
    if (isNpc) display.npcInfo.add(read<Ref<DAONPC>>(each));
  }
}

// Works in place on records that are already read, so the lists that later take over these heroes
// and NPCs hold them dressed.
void dressDefenders(const ArenaPlayerData& rival) {
  auto pieces = rival.Pieces();
  for (const Ref<DAONPC>& npc : rival.npcs) npc->equipments = PiecesOf(npc->equipmentIds, pieces);
  for (const Ref<DAOHero>& hero : rival.heroes) {
    Dress(*hero, pieces);
    // `clothesIds` and `fashions` belong together by index. An id whose fashion is still empty
    // after dressing is only logged; the battle goes on without it.
    for (int i = 0; i < hero->clothesIds.size(); ++i)
      if (!hero->clothesIds[i].empty() && !hero->fashions[i])
        logInfo("时装没找到，时装id:" + hero->clothesIds[i] + ", 服务器下发装备数组：" + write(rival.equips));
  }
}

List<std::string> attackersOf(const BattleDataProvider& battle) {
  return battle.GetBattleHero(DeployType::PVP_POS_TYPE_ATTACK).map([](auto& hero) { return hero->id; });
}

// Needs the log of a battle that has ended. Only the heroes and the outcome are filled in;
// whatever else a result carries is added by the caller.
Ref<ArenaBattleResult> resultOf(const BattleDataProvider& battle) {
  auto result = make<ArenaBattleResult>();
  result->heroIds = attackersOf(battle);
  result->result = battle.battleLog->battleResult;
  return result;
}

}  // namespace

void BattleRequestModel::listenToArena() {
  using namespace GameNotifyIds;
  // A match takes two steps: C2S_ARENA_MATCH asks the server for a rival and presents him,
  // CMD_ARENA_BATTLE_START then begins the battle from the same reply. A revenge and a spar begin
  // with a single notification.
  notifier->AddNotify(C2S_ARENA_MATCH, {this, &BattleRequestModel::OnRequestPvpMatchStart})
      .AddNotify(CMD_ARENA_BATTLE_START, {this, &BattleRequestModel::OnPvpMatchStartRequestCallback})
      .AddNotify(C2S_ARENA_BATTLE_REVENGE, {this, &BattleRequestModel::OnRequestPvpRevengeStart})
      .AddNotify(C2S_ARENA_BATTLE_SPAR, {this, &BattleRequestModel::OnPvpSparStartRequestCallback});
}

// For work that is done after the server has answered, or without it. A refused or unanswered
// request is reported by onStartEnded; here it is an exception in `start` that makes guard return
// false, and StartFailed tells those who wait for the battle.
void BattleRequestModel::startOrTell(std::string_view battle, const std::function<void()>& start) {
  if (guard(this, battle, start)) return;
  Ask::Tell("net_error_200");
  StartFailed();
}

// A match

void BattleRequestModel::OnRequestPvpMatchStart(NotifyArg& /*arg*/) {
  // The only request at the start of a match. Its reply already describes the battle, so nothing
  // more is asked when the player goes in.
  askToStart(ProtocolIds::ARENA_BATTLE_MACHING, {}, {this, &BattleRequestModel::OnPvpArenaMatchPopup});
}

void BattleRequestModel::OnPvpArenaMatchPopup(const JsonValue& reply) {
  startOrTell("the rival of a match", [&] { presentMatch(reply); });
}

// The reply travels in a box beside the two sides, because startMatch needs all of it: the rival,
// the defenders, the room and the first messages. Whoever answers with CMD_ARENA_BATTLE_START has
// to hand such a box over.
void BattleRequestModel::presentMatch(const JsonValue& reply) {
  auto rival = read<Ref<MatchingResult>>(member(reply, "matchingResult"));
  int score = mvc->Find<IArenaModel>()->DetailData()->arenaPanelScore;
  // Kept until the result is in. The score noted here is the one before the match: with 1200 now,
  // `prevTier` will be 1200 even if the arena's data has moved to 1225 by then.
  arenaInfo = make<ArenaBattleInfo>();
  arenaInfo->player = ArenaPlayerWrapper::Of(*mvc->Find<AccountModel>()->GameAccount, score);
  arenaInfo->enemy = ArenaPlayerWrapper::Of(*rival);
  notifier->SendNotify(GameNotifyIds::S2C_ARENA_BATTLE_READY, arenaInfo, make<Box<JsonValue>>(reply));
}

void BattleRequestModel::OnPvpMatchStartRequestCallback(NotifyArg& arg) {
  auto reply = arg.As<Ref<Box<JsonValue>>>();
  startOrTell("a match", [&] { startMatch(reply->value); });
}

void BattleRequestModel::startMatch(const JsonValue& reply) {
  auto display = make<BattlePvpMatchDisplayInfo>();
  display->battleType = BattleType::PVP;
  display->matchingResult = read<Ref<MatchingResult>>(member(reply, "matchingResult"));
  display->sceneName = fieldFor(display->matchingResult->type)->map;
  display->rivalName = display->matchingResult->defenderName;

  auto battle = make<RemoteDataProvider>(mvc->Find<RemoteDataController>());
  // Has to be set before the set-up, which writes heroes and messages into it.
  battle->displayInfo = display;
  SetupRemoteDataProviderByServerData(*battle, reply);
  // Must follow the set-up, because bringOwnHeroes assigns both lists and would wipe out defenders
  // added earlier. With five heroes of his own against five defenders the player gets a `heroInfo`
  // of ten, his own first.
  addDefenders(*display, reply);
  enterWhenReady(battle);
}

void BattleRequestModel::SetupRemoteDataProviderByServerData(
    BattleDataProvider& battle, const JsonValue& serverData) {
  // In addition to what a local battle gets, this one has a room and the messages that it begins
  // with.
  bringOwnHeroes(*battle.displayInfo);
  battle.displayInfo->battleInitMsgs = FormatBattleInitMessage(member(serverData, "initParam"));
  battle.roomId = read<int64_t>(member(serverData, "roomId"));
  battle.battleId = read<int64_t>(member(serverData, "id"));
  battle.isRecoveryBattle = battleRequestRecord.isRecovery;
}

// Keeps the wave messages in their order and passes over all other types. Wave, other, wave gives
// a list of two.
List<Ref<SyncMsgBase>> BattleRequestModel::FormatBattleInitMessage(const JsonValue& messages) {
  List<Ref<SyncMsgBase>> setUp;
  for (const JsonValue& each : messages.as_array())
    if (read<int>(member(each, "type")) == int(SyncMsgType::R2L_WaveInfo))
      setUp.add(read<Ref<R2LMsgWaveInfo>>(each));
  return setUp;
}

void BattleRequestModel::OnRequestPvpMatchFinish(const BattleDataProvider& battle, Action<> callback) {
  // Taken now and captured in place of `battle`, which is only a reference and need not last until
  // the reply. The form is empty: the outcome is not reported to the server, it is only joined to
  // the reply.
  auto seen = resultOf(battle);
  auto onReply = [this, seen, callback](const JsonValue& reply) {
    auto arena = mvc->Find<IArenaModel>();
    auto result = read<Ref<ArenaBattleResult>>(reply);
    result->heroIds = seen->heroIds;
    // Replaces what the reply may have said. The comparison gives 1 for WIN and 0 for any other
    // outcome.
    result->result = seen->result == int(BattleResultType::WIN);
    result->battleType = BattleType::PVP;
    result->prevTier = arenaInfo->player->score;  // the record may have come before this reply
    // The arena's data is renewed before the result is announced, so listeners find the new state.
    arena->UpdateArenaDetailData(result->arenaData);
    notifier->SendNotify(GameNotifyIds::S2C_ARENA_BATTLE_COMMIT, result);
    mvc->runner->Next({this, [this] { arenaInfo = nullptr; }});  // the tracking still asks who the rival was
    callback();
  };
  askToFinish(ProtocolIds::ARENA_BATTLE_COMMIT, {}, {this, onReply});
}

// A revenge

void BattleRequestModel::OnRequestPvpRevengeStart(NotifyArg& arg) {
  // Two different ids: argument 0 goes out with this request, argument 1 waits in the display info
  // and goes out with the result.
  auto logId = arg.As<std::string>(1);
  askToStart(
      ProtocolIds::ARENA_REVENGE_REQUEST, {"id", arg.As<std::string>(0)},
      {this, [this, logId](const JsonValue& reply) { OnPvpRevengeStartRequestCallback(logId, reply); }});
}

void BattleRequestModel::OnPvpRevengeStartRequestCallback(const std::string& logId, const JsonValue& reply) {
  auto display = make<BattlePvpRevengeDisplayInfo>();
  display->battleType = BattleType::PVP_REVENGE;
  display->arenaRequestResultData = read<Ref<ArenaRequestResultData>>(reply);
  display->revengeLogId = logId;
  // A revenge and a spar take a field for robots, whatever the type of the rival.
  display->sceneName = fieldFor(ArenaPlayerType::Robot)->map;

  auto rival = display->arenaRequestResultData->player;
  dressDefenders(*rival);
  display->rivalName = rival->defenderName;

  auto battle = make<PvpRevengeBattleDataProvider>(localDataController());
  battle->displayInfo = display;
  // The empty value stands for no server data: only the player's own heroes are brought, and
  // `battleId` is left as it is. The rival's fighters have to be added after this call, which
  // assigns the lists.
  SetupLocalDataProviderByServerData(*battle, {});
  display->heroInfo.addAll(rival->heroes);
  display->npcInfo.addAll(rival->npcs);
  enterWhenReady(battle);
}

// The reply is not read. The result that is announced is the one from the battle's own log, and it
// is announced only once the server has answered.
void BattleRequestModel::OnRequestPvpRevengeFinish(const BattleDataProvider& battle, Action<> callback) {
  auto result = resultOf(battle);
  result->battleType = BattleType::PVP_REVENGE;
  auto onReply = [this, result, callback] {
    notifier->SendNotify(GameNotifyIds::S2C_ARENA_BATTLE_REVENGE_COMMIT, result);
    callback();
  };
  // Relies on the display info being the one that the start of a revenge has made.
  std::string logId = battle.displayInfo.as<BattlePvpRevengeDisplayInfo>()->revengeLogId;
  askToFinish(ProtocolIds::ARENA_REVENGE_COMMIT, {"id", logId, "result", result->result}, {this, onReply});
}

// A spar, of which the server knows nothing

void BattleRequestModel::OnPvpSparStartRequestCallback(NotifyArg& arg) {
  // The ranking card brings everything about the rival, so the battle is built without any
  // request.
  auto card = arg.As<Ref<CheckRankingData>>();
  auto field = fieldFor(ArenaPlayerType::Robot);
  auto display = make<BattlePvpSprDisplayInfo>();
  display->battleType = BattleType::PVP_SPAR;
  display->checkRankingData = card;
  display->sceneName = field->map;
  display->bgm = field->bgm;
  display->rivalName = card->name;

  for (const Ref<DAOHero>& guard : card->GuardTeam()) Dress(*guard, card->equipmentList);

  auto battle = make<PvpSparBattleDataProvider>(localDataController());
  battle->displayInfo = display;
  SetupLocalDataProviderByServerData(*battle, {});
  display->heroInfo.addAll(card->heros);
  display->npcInfo.addAll(card->npcList);
  // A logic that cannot begin throws out of enterWhenReady; here that becomes a message and
  // StartFailed.
  startOrTell("a spar", [&] { enterWhenReady(battle); });
}

// There is no reply to wait for, so `callback` has already run when this returns.
void BattleRequestModel::OnRequestPvpSparFinish(const BattleDataProvider& battle, Action<> callback) {
  notifier->SendNotify(GameNotifyIds::S2C_ARENA_BATTLE_SPAR_COMMIT, resultOf(battle));
  callback();
}

}  // namespace Kiv::Battle3
