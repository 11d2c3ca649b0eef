#pragma once
#include "config/Stages.h"
#include "framework/Prelude.h"
#include "net/records/Clans.h"
#include "net/records/ClimbingTower.h"
#include "net/records/Heroes.h"

// What battles ask of features that stand above them. The features' models implement these and are found in
// the application context.

namespace Kiv::Models {

class IClimbingTowerModel {
 public:
  virtual ~IClimbingTowerModel() = default;
  /// Never none.
  virtual Ref<DAOClimbingTowerData> ClimbingTowerData() = 0;
  /// The buffs of the current floor, or none.
  virtual Ref<ConfigPagodaMapItem> GetClimbingTowerMapInfoItem() = 0;
};

class IClanModel {
 public:
  virtual ~IClanModel() = default;
  virtual Ref<DAOClanHall> GetMyClanData() = 0;   ///< none for a player without a clan
  virtual Ref<DAOClanBossData> ActiveBOSS() = 0;  ///< none without a clan
  virtual void UpdateLastClanBossData(const Ref<DAOClanBossData>& boss) = 0;
};

class IMissionModel {
 public:
  virtual ~IMissionModel() = default;
  /// Done, and its reward taken.
  virtual bool IsMainDone(int configId) const = 0;
};

class IHeroModel {
 public:
  virtual ~IHeroModel() = default;
  virtual std::string GenerateSkillDescribsion(int level, int skillId) const = 0;
  /// A hero as he was before the battle, or none; `remove` forgets him.
  virtual Ref<DAOHero> FindHeroFromRecycle(const std::string& id, bool remove) = 0;
};

class INewbieGuideModel {
 public:
  virtual ~INewbieGuideModel() = default;
  virtual bool NewbieGuideEnable() const = 0;
};

class IQuestModel {
 public:
  virtual ~IQuestModel() = default;
  /// Won, if only without a star.
  virtual bool CheckStageComplete(StageLevel level, int island, int stage) const = 0;
};

}  // namespace Kiv::Models
