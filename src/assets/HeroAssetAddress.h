#pragma once
#include "assets/EquipmentLook.h"
#include "framework/Prelude.h"
#include "net/records/Heroes.h"

namespace Kiv::Game {

/// Parts of a hero's model.
enum class HeroPart : int {
  Skeleton = 0,
  Face = 1,
  Eye = 2,
  Head = 4,
  Body = 5,
  Hand = 6,
  Feet = 7,
  LeftWeapon = 8,
  RightWeapon = 9,
};

/// All that a hero's model depends on.
struct HeroDisplayData {
  CharacterGender gender{};
  HeroJobCategory job{};
  int faceStyle = 0, skinTone = 0, eyeStyle = 0, eyeColor = 0, hairStyle = 0, hairColor = 0;
  // What is shown in each slot; 0 and none where it is empty.
  int equipHead = 0, equipBody = 0, equipHand = 0, equipFeet = 0, equipWeapon = 0;
  Ref<ConfigEquipment> configHead, configBody, configHand, configFeet, configWeapon;

  /// With `isFashion` outfits take the place of the equipment below them.
  void SyncFrom(const Ref<DAOHero>& hero, bool isFashion = true);
  /// The row that a hero shows in a slot; 0 without one.
  static int GetHeroEquipmentConfigID(const Ref<DAOHero>& hero, EquipSlotEnum slot, bool isFashion);
  /// Brings the rows in step with the ids.
  void FindEquipmentConfig();
  int EquipmentOf(HeroPart part) const;
  const Ref<ConfigEquipment>& ConfigOf(HeroPart part) const;
};

/// Where the parts of heroes lie.
struct HeroAssetAddress {
  static EquipSlotEnum HeroPart2EquipSlot(HeroPart part);

  /// Adds everything that the hero is made of. Without `ignoreCache` only what is not loaded yet.
  static void GetPreloadAddress(
      const Ref<DAOHero>& hero, Set<std::string>& newAddress, bool ignoreCache = false);
  static void GetPreloadAddress(
      const HeroDisplayData& display, Set<std::string>& newAddress, bool ignoreCache = false);
  /// Adds one address under the same rule; blank ones are passed over.
  static void AddAddress(const std::string& address, Set<std::string>& newAddress, bool ignoreCache);
  static void AddRenderInfoToCache(
      const EquipmentAssetAddress& info, Set<std::string>& newAddress, bool ignoreCache);

  static std::string GetSkeletonAddress(const HeroDisplayData& display);
  static std::string GetAnimCtrlAddress(const HeroDisplayData& display);
  static std::string GetFaceAnimCtrlAddress(const HeroDisplayData& display);
  static std::string GetSkinAddress(const HeroDisplayData& display);
  struct Head {
    std::string face, faceMaterial, eyeMaterial;
    static constexpr std::tuple results{&Head::face, &Head::faceMaterial, &Head::eyeMaterial};
  };
  static Head GetHeadAddress(const HeroDisplayData& display);
  /// Of HEAD, BODY, HAND and FEET: the piece, and what shows of the body there.
  static void GetEquipmentAddress(const HeroDisplayData& display, HeroPart part, EquipmentAssetAddress& info);
  static void GetWeaponAddress(const HeroDisplayData& display, HeroPart part, EquipmentAssetAddress& info);

  /// Kept on this device. A hero without an id always shows the helmet.
  static bool GetHeroHideHelmet(const Ref<DAOHero>& hero);
  static void SetHeroHideHelmet(const Ref<DAOHero>& hero, bool hide);

  /// Of a display timeline; the hero's own without a name.
  static std::string GetTimelineAddress(const Ref<DAOHero>& hero, const std::string& name = {});
};

}  // namespace Kiv::Game

namespace Kiv::Game::View {

/// How a hero looks, as far as the player chooses it.
struct HeroShape : Object {
  int faceId = 1, hairId = 1, hairColorId = 1, eyeId = 1, eyeColorId = 1, skinColorId = 1;
  bool showHelmet = true;

  /// Gives the hero the first of everything.
  static Ref<DAOHero> FemaleDefault(const Ref<DAOHero>& hero);
  static Ref<HeroShape> Build(const Ref<DAOHero>& hero);

  // For scripts
  static Ref<HeroShape> Default() { return make<HeroShape>(); }
  Ref<HeroShape> Clone() const { return make<HeroShape>(*this); }
};

}  // namespace Kiv::Game::View
