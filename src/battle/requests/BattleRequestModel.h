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
  BattleRequestRecord battleRequestRecord;
  /// The server was asked for a stage, a dungeon or a floor, and no battle came of it.
  Signal<> StartFailed;
  Ref<ArenaBattleInfo> arenaInfo;  ///< of a match, from its rival being found to its outcome being booked

  // Beginning one, by the id of its row. When its logic is ready, ENTER_BATTLE_SCENE follows with the
  // provider.
  void OnRequestPveStart(int stage);
  void OnRequestDungeonStart(int dungeon);
  void OnRequestHiddenLevelStart(int hiddenStage);
  void OnRequestClimbTowerStart(int floor);
  void OnRequestClanHunting(int hunting);
  void OnRequestClanPrivateHunting(int hunting);

  // The end. The callback gets the result when the server has taken it; `onRefused` runs when it did not.
  using PveCallback = Action<const Ref<PveLevelResult>&>;
  void OnRequestPveFinish(const BattleDataProvider& battle, PveCallback callback, Action<> onRefused = {});
  void OnRequestDungeonFinish(
      const BattleDataProvider& battle, PveCallback callback, Action<> onRefused = {});
  void OnRequestHiddenLevelFinish(
      const BattleDataProvider& battle, PveCallback callback, Action<> onRefused = {});
  void OnRequestClanPrivateHuntingFinish(
      const BattleDataProvider& battle, PveCallback callback, Action<> onRefused = {});
  void OnRequestClimbTowerFinish(
      const BattleDataProvider& battle, Action<const Ref<PagodaLevelResult>&> callback,
      Action<> onRefused = {});
  /// The callback gets whether the boss is beaten, and the damage.
  void OnRequestClanHuntingFinish(
      const BattleDataProvider& battle, Action<bool, int64_t> callback, Action<> onRefused = {});

  // The arena's battles begin by messages. Their results are posted before the callback runs.
  /// Presents the match that a reply tells of.
  void OnPvpArenaMatchPopup(const JsonValue& reply);
  void OnRequestPvpMatchFinish(const BattleDataProvider& battle, Action<> callback, Action<> onRefused = {});
  void OnRequestPvpRevengeFinish(
      const BattleDataProvider& battle, Action<> callback, Action<> onRefused = {});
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
  void OnPVEStartRequstCallback(int stage, const JsonValue& reply);
  void OnDungeonStartRequestCallback(int dungeon, const JsonValue& reply);
  void OnHiddenLevelStartRequstCallback(int hiddenStage, const JsonValue& reply);
  void OnClimbTowerStartRequestCallback(int floor, const JsonValue& reply);
  void OnRequestClanHuntingCallback(const Ref<ConfigClanHunting>& hunting, const JsonValue& reply);
  void OnRequestClanPrivateHuntingCallback(int hunting, const JsonValue& reply);

  void listenToArena();
  void OnRequestPvpMatchStart();
  void OnPvpMatchStartRequestCallback(NotifyArg& arg);
  void SetupRemoteDataProviderByServerData(BattleDataProvider& battle, const JsonValue& serverData);
  void OnRequestPvpRevengeStart(NotifyArg& arg);
  void OnPvpRevengeStartRequestCallback(const std::string& logId, const JsonValue& reply);
  void OnPvpSparStartRequestCallback(NotifyArg& arg);

  void askToStart(int protocol, int configId, void (BattleRequestModel::*onReply)(int, const JsonValue&));
  template <class Provider, class... Args>
  void begin(const Ref<BattlePveDisplayInfo>& display, BattleType type, int waveId, int configId,
             const JsonValue& reply, Args... args);
  void prepare(const Ref<BattleDataProvider>& battle, int configId, const JsonValue& reply);
  void bringOwnHeroes(BattleDisplayInfo& display) const;
  void enterWhenReady(const Ref<BattleDataProvider>& battle);

  void report(int protocol, KivForm form, Action<const JsonValue&> onReply, Action<> onRefused);
  template <class Result>
  void askToFinish(int protocol, KivForm form, Action<const Ref<Result>&> callback, Action<> onRefused);
  void OnRecoveryBattleFailed(ProtocolValue& reply);
  bool recover(const JsonValue& reply);
};

}  // namespace Kiv::Battle3
