/*
 * Registers the row types of the small general tables and answers lookups on them for
 * GameConfigMgr. Some lookups go by map key, others scan for a field of the row. Those that return
 * a row give null when nothing matches, while the two that return a number turn that into 0.
 */
#include "config/General.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Config::ConfigInit, (), (id, name, value))
ENGINE_CLASS(Kiv::Config::ConfigCharacter, (), (id, charLvl, exp, energyCap))
ENGINE_CLASS(Kiv::Config::ConfigPlayerAvatar, (), (id, icon, unlockCondition, unlockConditionParm, desc))
ENGINE_CLASS(ConfigTime, (), (id, startTime, endTime, cycle, interval))
ENGINE_CLASS(ConfigLoadingTips, (), (id, minLv, maxLv, desc))

namespace Kiv::Config {

Ref<ConfigInit> GameConfigMgr::FindInitConfig(int id) const { return tables().ConfigInitArgs.find(id); }

// A missing constant and one whose value is 0 both give 0. Call FindInitConfig where the
// difference matters.
int GameConfigMgr::GlobalParam(int id) const {
  Ref<ConfigInit> row = FindInitConfig(id);
  return row ? row->value : 0;
}

// Matches charLvl, not id, so the two may differ within a row.
Ref<ConfigCharacter> GameConfigMgr::FindAccountExp(int level) const {
  return first<&GameConfigNew::ConfigCharacter, &ConfigCharacter::charLvl>(level);
}

int GameConfigMgr::FindAccountMaxEnergy(int level) const {
  Ref<ConfigCharacter> row = FindAccountExp(level);
  return row ? row->energyCap : 0;
}

Ref<ConfigPlayerAvatar> GameConfigMgr::FindConfigPlayerAvatar(int id) const {
  return tables().PlayerAvatar.find(id);
}

Ref<ConfigPlayerAvatar> GameConfigMgr::FindConfigPlayerAvatarFrame(int id) const {
  return tables().PlayerAvatarFrame.find(id);
}

Ref<ConfigPlayerAvatar> GameConfigMgr::FindConfigClanAvatar(int id) const {
  return tables().ClanAvatar.find(id);
}

Ref<ConfigPlayerAvatar> GameConfigMgr::FindConfigClanAvatarFrame(int id) const {
  return tables().ClanAvatarFrame.find(id);
}

// Scans for the row's id instead of using the map key.
Ref<ConfigTime> GameConfigMgr::FindConfigTime(int id) const {
  return first<&GameConfigNew::Time, &ConfigTime::id>(id);
}

Ref<ConfigLoadingTips> GameConfigMgr::GetConfigLoadingTips(int id) const {
  return first<&GameConfigNew::Loadingtips, &ConfigLoadingTips::id>(id);
}

// Both ends count: a tip with minLv 10 and maxLv 20 fits levels 10 and 20 but not 21. Ranges may
// overlap, and then all matching tips are returned; if none fits, the list is empty.
List<Ref<ConfigLoadingTips>> GameConfigMgr::GetConfigLoadingTipsOfLevel(int level) const {
  return allWhere<&GameConfigNew::Loadingtips>([&](const ConfigLoadingTips& tip) {
    return tip.minLv <= level && level <= tip.maxLv;
  });
}

}  // namespace Kiv::Config
