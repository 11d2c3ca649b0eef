#pragma once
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

/// Turns messages about battles into requests. The game's own battles begin and end in BattleRequestModel:
/// but for the star chests, this is the way of scripts.
class BattleModel : public NetworkModel {
 public:
  Ref<BattleInfo> battleInfo = make<BattleInfo>();
  /// The fighters as they were before the server's answer.
  List<Ref<DAOHero>> pveBattleHeroesRecord, pvePagodaBattleHeroesRecord;

  /// Fails, unless a script has replaced it.
  void EnterPveBattle(const Ref<BattleNotifyArg>& arg);

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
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
  void RequestClaimQuestStarReward(NotifyArg& arg);
  void RequestMonsterKill(NotifyArg& arg);

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Models
