#pragma once
#include "battle/BattleTypes.h"
#include "battle/logic/BattleDisplayInfo.h"
#include "net/records/Account.h"

namespace Kiv::Battle3::DataProvider {

/// Carries texts to the battle logic and back. Transporters live as long as the login; each battle binds them
/// anew.
class IBattleDataTransporter {
 public:
  virtual ~IBattleDataTransporter() = default;
  /// `onComplete` runs once the logic can be talked to.
  virtual void StartUp(Action<> onComplete) = 0;
  virtual void Close() = 0;
  virtual void SendData(const std::string& json, Action<> onComplete = {}) = 0;

  Action<const std::string&> OnDataRecived;
};

/// One battle's line to its logic. It sends the set-up and the player's commands, and hands what comes back
/// to the battle loop in runs: as many messages in a row as belong to the same state.
class BattleDataProvider : public Object {
 public:
  Ref<BattleDisplayInfo> displayInfo;
  int64_t battleId = 0;  ///< as the game server counts
  int64_t roomId = 0;    ///< of a match
  int hostCampId = BattleConstants::PVE_CAMP_PLAYER, rivalCampId = BattleConstants::PVE_CAMP_MONSTER;
  bool isRecoveryBattle = false;  ///< goes on after a restart of the client
  bool inputForRivalTeam = true;  ///< the client chooses the rival's moves too

  // The current run
  BattleStateId currentStateId = BattleStateId::None;
  List<Ref<L2cBaseMsg>> currentStateCalcSyncMsgs;

  Ref<SyncMsgBattleLog> battleLog;  ///< the last one; it comes before the end of the battle

  /// The logic will say nothing more, though the battle is not over.
  Action<> OnStalled;

  explicit BattleDataProvider(const Ref<IBattleDataTransporter>& transporter);

  BattleType battleType() const { return displayInfo->battleType; }

  /// `onComplete` runs once the logic can be talked to.
  virtual void Prepare(Action<> onComplete) = 0;
  /// Ends the talk with the logic. It does nothing a second time, or once another battle has begun.
  virtual void CleanUp();

  /// Tells the logic what was chosen, and that all it sent has been shown.
  virtual void SendPerformanceComplete(const PerformanceResult& result, Action<> onComplete = {});
  virtual void GiveUp() { SendPerformanceComplete({.type = BattleInputType::GiveUp}); }

  /// Takes the next run; false when there is none yet.
  virtual bool NextState();
  /// For every step in which the battle waits for the next run.
  virtual void Await() {}

  /// The player's team, without empty places.
  List<Ref<DAOHero>> GetBattleHero(DeployType deployType) const;
  List<Ref<DAOBattlePos>> GetBattleFormation(DeployType deployType) const;

  /// What the logic says, from the transporter. What cannot be read is logged and dropped.
  void FormatAndStoreSyncMsg(const std::string& jsonString);

  // For scripts
  virtual void SendMessage(const std::string& msg, Action<> onComplete = {});

 protected:
  /// May make a message of its own from an element of a batch; none has it read as usual.
  virtual Ref<L2cBaseMsg> FormatSyncMessage(SyncMsgType /*msgType*/, const JsonValue& /*jsonData*/) {
    return {};
  }
  /// The logic has gone on, as opposed to having repeated itself.
  virtual void OnNewBatch() {}

  Ref<DAOGameAccount> gameAccount;  ///< of the player
  Ref<IBattleDataTransporter> dataTransporter;
  List<Ref<L2cBaseMsg>> luaCalcMsgs;  ///< read, and not yet handed to the loop

 private:
  /// The command as the logic reads it; empty for an input that no logic knows.
  std::string FormatPerformanceResult(const PerformanceResult& result) const;

  void storeError(const JsonValue& reply);
  void storeBatch(const JsonValue& batch);
  void storeNew(const JsonValue& element);
  void storeRepeated(const JsonValue& element);

  std::string calcSyncSerial;  // of the last new batch
  size_t unplayed_ = 0;        // bytes, since the loop had taken all messages
};

}  // namespace Kiv::Battle3::DataProvider

namespace Kiv::Battle3 {
using DataProvider::BattleDataProvider;
using DataProvider::IBattleDataTransporter;
}  // namespace Kiv::Battle3
