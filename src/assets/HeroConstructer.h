#pragma once
#include "assets/GameCharacter.h"
#include "assets/HeroAssetAddress.h"

namespace Kiv::Game {

/// Puts a hero together: one skinned mesh of body and armour, a face, weapons in the hands, effects. Weapons
/// and effects survive a rebuild while their piece is the same, and the running animation goes on.
class HeroConstructer : public GameCharacter {
 public:
  static Ref<HeroConstructer> NewHeroConstructer(
      const Ref<DAOHero>& hero, const Ref<Node>& parent = {}, const std::string& name = {},
      bool isFashion = true);

  Ref<DAOHero> hero;
  /// As of the last collecting step.
  HeroDisplayData displayData;

  void CollectDependences(Set<std::string>& address, bool skipExist = true, bool isFashion = true) override;
  /// Gives an object its animations and goes on where an older one of its kind was.
  static void CreateAndRestoreAnimator(
      const Ref<Node>& go, const std::string& ctrlAddr, const Ref<Node>& oldGo);

 protected:
  void OnConstruct() override;

 private:
  struct Body;
  static const List<HeroPart> HERO_BODY_PARTS;  // in the order in which they are combined

  void addClothes(Body& body);
  void takeUpWeapons();
  void placeBelongings(const Ref<Node>& skeleton);
  void addFace(const Ref<Node>& skeleton, const Ref<Node>& old);
  void replaceSkeleton(const Ref<Node>& skeleton);

  EquipmentAssetEntry& entryOf(HeroPart part) { return oldAsset[int(part)]; }
  EquipmentAssetEntry oldAsset[int(HeroPart::RightWeapon) + 1];
};

}  // namespace Kiv::Game
