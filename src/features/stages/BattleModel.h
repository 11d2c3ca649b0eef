#pragma once
#include "battle/requests/ArenaSides.h"
#include "core/AccountModel.h"
#include "core/BattleRecords.h"
#include "framework/messages/NotifyArgs.h"
#include "net/records/ClimbingTower.h"

namespace Kiv::Models {

// How a battle ended, for those who report it by a message.

struct BattlePveRequestData : Object {
  int type = 0, result = 0, star = 0, round = 0;
};
struct BattleDungeonRequestData : Object {
  int result = 0, round = 0;
};
struct BattlePagodaRequstData : Object {
  int result = 0;
  List<Ref<DAOPagodaHero>> heroList;
};

/// Claims the star chests. The game's own battles begin and end in BattleRequestModel; all else here turns
/// messages of scripts into requests, and stands in for_scripts/.
class BattleModel : public NetworkModel {
 public:
  // For scripts

  Ref<BattleInfo> battleInfo = make<BattleInfo>();
  /// The fighters as they were before the server's answer.
  List<Ref<DAOHero>> pveBattleHeroesRecord, pvePagodaBattleHeroesRecord;

  /// Fails, unless a script has replaced it.
  void EnterPveBattle(const Ref<BattleNotifyArg>& arg);

  // The arena's battles, as two sides in `battleInfo`. The model listens for none of these.
  Ref<MatchingResult> matchingResult;  ///< says what kind of rival a match has
  void RequestPvpMatch(NotifyArg&) {}
  void RequestPvpSpar(NotifyArg& arg);
  void RequestPvpSparCommit(NotifyArg& arg);
  void RequestPvpRevenge(NotifyArg& arg);
  void RequestPvpRevengeCommit(NotifyArg& arg);
  void CmdArenaBattleStart(NotifyArg& arg);
  void EnterPvpBattle();
  void RebuildArenaResultData(const Ref<ArenaRequestResultData>& data);
  void RebuildArenaRevengeResultData(const Ref<ArenaRequestResultData>& data);
  /// One of that kind, by chance.
  Ref<ConfigArenaMap> GetArenaMapByType(ArenaPlayerType type) const;

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  void RequestClaimQuestStarReward(NotifyArg& arg);
  void OnGmMatchUUID(NotifyArg& arg);

  Ref<AccountModel> accountModel;

  // For scripts

  void listenForScripts();

  // Tickets
  void RequestBattleFight(NotifyArg& arg);
  void RequestBattleFightRetry(NotifyArg& arg);
  void RequestPVEBattleFight(NotifyArg& arg);
  void RequestDungeonBattleFight(NotifyArg& arg);
  void RequestHiddenStageBattleFight(NotifyArg& arg);
  void askForTicket(int protocol, const NotifyArg& wish, Ref<BattleNotifyArg> (*describe)(int id));
  void onTicket(const Ref<BattleNotifyArg>& battle, const JsonValue& reply, const NotifyCallback& callback,
                Opt<int> pveId);
  void OnBattleResponseError(ProtocolValue& reply);

  // Outcomes
  void RequestPveLevelResult(NotifyArg& arg);
  void RequestHiddenLevelResult(NotifyArg& arg);
  void RequestDungeonResult(NotifyArg& arg);
  void RequstPagodaResult(NotifyArg& arg);
  void submitStage(int protocol, const BattlePveRequestData& outcome);
  void onOutcome(HttpResponse& response);
  void onTowerOutcome(const JsonValue& reply);
  void recordTeam();

  void RequestBattleQuit(NotifyArg& arg);
  void RequestCallSummonGod(NotifyArg& arg);
  void RequestMonsterKill(NotifyArg& arg);

  // The arena
  void listenToArena();
  void RequestArenaTeamSave(NotifyArg& arg);
  void RequestArenaTeam(NotifyArg& arg);
  void RequestArenaRank(NotifyArg& arg);
  void RequestPvpStart(NotifyArg&) {}
  void RequestPvpCommit(NotifyArg&) {}
  /// The attack team, and nobody against it yet.
  void beginSides();
  void onRevengeRival(const JsonValue& reply);
  Ref<ArenaBattleResult> outcomeOf(int result) const;

  Ref<ArenaRequestResultData> arenaRequestResultData;
  std::string revengeAttackerId, revengeLogId;
};

}  // namespace Kiv::Models
