#pragma once
#include "battle/logic/Neighbours.h"
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// What the model asks of the tower's screens. They are there only in the tower's scene.
class IClimbingTowerScreens {
 public:
  virtual ~IClimbingTowerScreens() = default;
  virtual void ShowClimbingTowerPanel() = 0;
  virtual void OnDataRefused() = 0;
  virtual void CloseChooseBuffPanel() = 0;
  virtual void OnBuffRefused() = 0;
};

/// The header of the shop, which shows the tower's medals.
class IShopHeader {
 public:
  virtual ~IShopHeader() = default;
  virtual void RefreshShopRes() = 0;
};

/// The player's climb as the server last told it: floor, buffs, the health of his heroes, rewards and medals.
class ClimbingTowerModel : public NetworkModel, public ISyncModel, public IClimbingTowerModel {
 public:
  int SelfRanking = 0;  ///< by the last ranking

  /// An empty one before the server has told any.
  Ref<DAOClimbingTowerData> ClimbingTowerData() override;
  Ref<ConfigPagoda> GetCurrentConfigPagoda();
  Ref<ConfigPagodaMapItem> GetClimbingTowerMapInfoItem() override;
  static int FloorCount();

  /// 1 opens the tower's screen.
  void UpdateClimbingTowerData(const Ref<DAOClimbingTowerData>& record, int isShowPanel);

  bool Syncable(ChunkType chunkType) override;
  void Sync(const ChunkNode& chunk) override;

 protected:
  void OnRegistered() override;

 private:
  void requestData(NotifyArg& arg);
  void onDataEnd(RequestEnd end);
  void requestFight();
  void onFight(int floorId, const JsonValue& reply);
  void requestRanking();
  void onRanking(const JsonValue& reply);
  void requestBuff(NotifyArg& arg);
  void onBuff(const JsonValue& reply);
  void onBuffEnd(RequestEnd end);
  void requestReward();
  void onReward(const JsonValue& reply);
  void requestShopRefresh();
  void requestTeamChange(NotifyArg& arg);
  void onTeamChanged(const JsonValue& reply);
  void requestHeal();
  void onHealed();
  void requestProfile(NotifyArg& arg);
  void onProfile(const JsonValue& reply);

  Ref<DAOClimbingTowerData> _climbingTowerData;
};

}  // namespace Kiv::Models
