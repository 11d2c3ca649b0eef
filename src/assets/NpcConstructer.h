#pragma once
#include "assets/EquipmentLook.h"
#include "assets/GameCharacter.h"
#include "config/Battles.h"
#include "net/records/Heroes.h"

namespace Kiv::Game {

/// All that a companion's model depends on.
struct NpcDisplayData {
  std::string prefab;
  List<std::string> hangPointName;  // bones for the left and the right weapon
  int weapon = 0;
  Ref<ConfigEquipment> weaponConfig;

  /// Nothing is shown of a companion without a row.
  void SyncFrom(const Ref<DAONPC>& npc);
  void FindEquipmentConfig();
};

/// Where companions and their weapons lie.
struct NpcAssetAddress {
  static void GetPreloadAddress(
      const Ref<DAONPC>& npc, Set<std::string>& newAddress, bool ignoreCache = false);
  static void GetPreloadAddress(
      const NpcDisplayData& display, Set<std::string>& newAddress, bool ignoreCache = false);
  static std::string GetPrefabAddress(const NpcDisplayData& display);
  static void GetWeaponAddress(const NpcDisplayData& display, bool isLeftWeapon, EquipmentAssetAddress& info);
};

/// Builds a companion: a finished model with weapons in its hands.
class NpcConstructer : public GameCharacter {
 public:
  static Ref<NpcConstructer> NewNpcConstructer(
      const Ref<DAONPC>& npc, const Ref<Node>& parent = {}, const std::string& name = {},
      float showScale = 1);

  Ref<DAONPC> npc;
  NpcDisplayData displayData;

  void CollectDependences(Set<std::string>& address, bool skipExist = true, bool isFashion = true) override;

 protected:
  void OnConstruct() override;

 private:
  EquipmentAssetEntry oldAsset[2];  // left, right
  std::string oldPrefabName_;
};

/// Builds a monster. Its row cannot be exchanged.
class MonsterConstructer : public GameCharacter {
 public:
  static Ref<MonsterConstructer> NewMonsterConstructer(
      const Ref<ConfigMonsterShape>& config, const Ref<Node>& parent = {}, const std::string& name = {});

  const Ref<ConfigMonsterShape>& monster() const { return monster_; }
  /// Once, with a row; anything else throws.
  void Setup(const Ref<ConfigMonsterShape>& monster);

  void CollectDependences(Set<std::string>& address, bool skipExist = true, bool isFashion = true) override;

 protected:
  void OnConstruct() override;

 private:
  Ref<ConfigMonsterShape> monster_;
};

}  // namespace Kiv::Game
