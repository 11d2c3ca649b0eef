#pragma once
#include "battle/logic/BattleDisplayInfo.h"

// What all who write entries of a set-up share.

namespace Kiv::Battle3 {

/// Still without attributes and skills.
inline Ref<SyncMsgActorEntry> NewActorEntry(
    ActorType type, const std::string& configId, int wave, int slot, int camp) {
  auto entry = make<SyncMsgActorEntry>();
  entry->actorType = type;
  entry->configId = configId;
  entry->wave = wave;
  entry->slot = slot;
  entry->camp = camp;
  entry->skills.emplace();
  return entry;
}

/// Of a monster's row or a level's, in the order in which they are written.
template <class Row>
Map<std::string, double> AttributesOf(const Row& row) {
  using Key = ActorAttributeKey;
  return {
      {Key::HP, double(row.maxHp)},
      {Key::Defence, double(row.armor)},
      {Key::DamageReduce, double(row.reduceDmg)},
      {Key::ATK, double(row.attack)},
      {Key::Accuracy, double(row.accuracy)},
      {Key::Speed, double(row.speed)},
      {Key::Evasion, double(row.evasion)},
      {Key::Crit, double(row.crit)},
      {Key::CritMult, double(row.critMult)}};
}

inline bool HasWeapon(const DAOHero& hero) { return !hero.equipments.empty() && hero.equipments[0]; }

/// The skill of a hero without a weapon.
inline int BasicAttackOf(const DAOHero& hero) { return 10000 + int(hero.jobCategory); }

}  // namespace Kiv::Battle3
