#pragma once
#include "battle/logic/LocalDataProvider.h"
#include "battle/requests/ArenaSides.h"
#include "battle/requests/BattleRequestRecord.h"
#include "battle/requests/BattleResults.h"
#include "net/NetworkModel.h"

namespace Kiv::Battle3 {

/// Begins battles at the game server and reports how they ended.
class BattleRequestModel : public NetworkModel {
 public:
  using PveCallback = Action<const Ref<PveLevelResult>&>;
  using PagodaCallback = Action<const Ref<PagodaLevelResult>&>;

  BattleRequestRecord battleRequestRecord;
  Ref<ArenaBattleInfo> arenaInfo;  ///< of a match, from its rival being found to its outcome being booked

  Signal<> StartFailed;   ///< the server was asked for a battle, and none came of it
  Signal<> FinishFailed;  ///< the server did not take the outcome of one, and will not be asked again

  // Beginning one, by the id of its row. When its logic is ready, ENTER_BATTLE_SCENE follows with the
  // provider.
  void OnRequestPveStart(int stage);
  void OnRequestDungeonStart(int dungeon);
  void OnRequestHiddenLevelStart(int hiddenStage);
  void OnRequestClimbTowerStart(int floor);
  void OnRequestClanHunting(int hunting);
  void OnRequestClanPrivateHunting(int hunting);

  // The end. The callback gets the result when the server has taken it.
  void OnRequestPveFinish(const BattleDataProvider& battle, PveCallback callback);
  void OnRequestDungeonFinish(const BattleDataProvider& battle, PveCallback callback);
  void OnRequestHiddenLevelFinish(const BattleDataProvider& battle, PveCallback callback);
  void OnRequestClanPrivateHuntingFinish(const BattleDataProvider& battle, PveCallback callback);
  void OnRequestClimbTowerFinish(const BattleDataProvider& battle, PagodaCallback callback);
  /// The callback gets whether the boss is beaten, and the damage.
  void OnRequestClanHuntingFinish(const BattleDataProvider& battle, Action<bool, int64_t> callback);

  // The arena's battles begin by messages. Their results are posted before the callback runs.
  /// Presents the match that a reply tells of.
  void OnPvpArenaMatchPopup(const JsonValue& reply);
  void OnRequestPvpMatchFinish(const BattleDataProvider& battle, Action<> callback);
  void OnRequestPvpRevengeFinish(const BattleDataProvider& battle, Action<> callback);
  void OnRequestPvpSparFinish(const BattleDataProvider& battle, Action<> callback);
  /// Of a room's set-up, the messages that say who fights.
  static List<Ref<SyncMsgBase>> FormatBattleInitMessage(const JsonValue& messages);

  // A battle that was interrupted
  bool ReadBattleRequestResult();
  /// Goes on with the recorded battle. `onError` runs when that cannot be done.
  void RequestRecoveryBattle(Action<> onSuccess = {}, Action<> onError = {});
  void SaveBattleRequestRecord();
  void ClearBattleRequestRecord();

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  using Reply = Action<const JsonValue&>;

  Ref<LocalDataController> localDataController() const { return mvc->Find<LocalDataController>(); }

  // Beginning
  void askToStart(int protocol, KivForm form, Reply onReply);
  void onStartEnded(RequestEnd end);
  std::string clanId() const;
  void OnPVEStartRequstCallback(int stage, const JsonValue& reply);
  void OnDungeonStartRequestCallback(int dungeon, const JsonValue& reply);
  void OnHiddenLevelStartRequstCallback(int hiddenStage, const JsonValue& reply);
  void OnClimbTowerStartRequestCallback(int floor, const JsonValue& reply);
  void OnRequestClanHuntingCallback(const Ref<ConfigClanHunting>& hunting, const JsonValue& reply);
  void OnRequestClanPrivateHuntingCallback(int hunting, const JsonValue& reply);
  void begin(const Ref<BattleDataProvider>& battle, const Ref<BattleDisplayInfo>& display, int configId,
             const JsonValue& reply);
  /// `serverData` is null for a battle that has no id.
  void SetupLocalDataProviderByServerData(BattleDataProvider& battle, const JsonValue& serverData);
  void bringOwnHeroes(BattleDisplayInfo& display) const;
  void enterWhenReady(const Ref<BattleDataProvider>& battle);

  // The end
  void askToFinish(int protocol, KivForm form, Reply onReply);
  void onFinishEnded(RequestEnd end);
  void onCountedLate(int64_t battleId);
  void OnPveFinishCallback(const JsonValue& reply, const PveCallback& callback);
  void OnDungeonFinishCallback(const JsonValue& reply, const PveCallback& callback);
  void OnRequestClanPrivateHuntingFinishCallback(const JsonValue& reply, const PveCallback& callback);
  void OnClimbTowerFinishCallback(const JsonValue& reply, const PagodaCallback& callback);

  // The arena
  void listenToArena();
  /// The player hears of a battle that was granted and cannot begin.
  void startOrTell(std::string_view battle, const std::function<void()>& start);
  void OnRequestPvpMatchStart(NotifyArg& arg);
  void presentMatch(const JsonValue& reply);
  void OnPvpMatchStartRequestCallback(NotifyArg& arg);
  void startMatch(const JsonValue& reply);
  void SetupRemoteDataProviderByServerData(BattleDataProvider& battle, const JsonValue& serverData);
  void OnRequestPvpRevengeStart(NotifyArg& arg);
  void OnPvpRevengeStartRequestCallback(const std::string& logId, const JsonValue& reply);
  void OnPvpSparStartRequestCallback(NotifyArg& arg);

  // Recovery
  void recover(const JsonValue& reply, const Action<>& onSuccess);
  void onRecoveryEnded(RequestEnd end);
  void OnRecoveryBattleFailed(ProtocolValue& reply);
  void giveUpRecovery();

  Action<> OnRequestRecoverBattleErrorCallback;
};

}  // namespace Kiv::Battle3
