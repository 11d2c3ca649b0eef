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

  // Requests. Whoever is outside of the tower posts a message for them.
  /// The answer opens the tower's screen, unless it is only to bring the shop up to date.
  void RequestData(bool showsPanel = true);
  void RequestTeamChange(const List<Ref<DAOPagodaHero>>& team);  ///< and goes into the battle
  void RequestFight();
  void RequestBuff(int floorId, int buffId);
  void RequestReward();
  void RequestRanking();
  void RequestProfile(const std::string& uuid);

  /// 1 opens the tower's screen.
  void UpdateClimbingTowerData(const Ref<DAOClimbingTowerData>& record, int isShowPanel);

  bool Syncable(ChunkType chunkType) override;
  void Sync(const ChunkNode& chunk) override;
  void Renew(const ChunkNode& outdated) override;

 protected:
  void OnRegistered() override;

 private:
  void onDataWish(NotifyArg& arg);
  void onDataEnd(RequestEnd end);
  void onTeamWish(NotifyArg& arg);
  void saveTeam(const std::string& heroes);
  void onTeamChanged(const JsonValue& reply);
  void onFight(int floorId, const JsonValue& reply);
  void onBuffWish(NotifyArg& arg);
  void onBuff(const JsonValue& reply);
  void onBuffEnd(RequestEnd end);
  void requestHeal();
  void onHealed();
  void onReward(const JsonValue& reply);
  void requestShopRefresh();
  void onRanking(const JsonValue& reply);
  void onProfileWish(NotifyArg& arg);
  void onProfile(const JsonValue& reply);

  Ref<DAOClimbingTowerData> _climbingTowerData;
};

}  // namespace Kiv::Models
