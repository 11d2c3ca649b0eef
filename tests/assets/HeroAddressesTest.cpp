/*
 * Checks which asset addresses follow from a hero's looks and equipment, without loading any of
 * the assets. The fixture loads a few equipment rows and dresses a male knight in three of them.
 * SyncFrom copies what is to be shown into a HeroDisplayData, and `lookOf` asks for the meshes,
 * materials and effect of one part of it. The tests then vary gender, fashion, weapon type and the
 * choice to hide the helmet.
 */
#include "assets/HeroAssetAddress.h"
#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

EquipmentAssetAddress lookOf(const HeroDisplayData& display, HeroPart part) {
  // Starts with an effect filled in, so a check of the effect passes only if the address function
  // has written the field.
  EquipmentAssetAddress look{.effect = "of another part"};
  bool inHand = HeroAssetAddress::HeroPart2EquipSlot(part) == EquipSlotEnum::WEAPON;
  (inHand ? HeroAssetAddress::GetWeaponAddress : HeroAssetAddress::GetEquipmentAddress)(display, part, look);
  return look;
}

struct HeroAddressesTest : FrameworkTest {
  HeroAddressesTest() {
    // Row 13 is a coat for everyone and mail for job 4, row 12 hides what it covers, and row 23 is
    // a second body piece that is worn later as a fashion.
    GameConfigMgr::Instance()->Load(R"({"ConfigEquipments": {
      "12": {"id": 12, "type": 12, "model": "cap", "skin": "red", "hiddenModel": true},
      "13": {"id": 13, "type": 13, "model": "coat", "skin": "blue", "equipEffect": "glow", "effectMountPoint": "n_Chest_point"},
      "23": {"id": 23, "type": 13, "model": "suit", "skin": "gray"},
      "11": {"id": 11, "type": 11, "equipType": 4, "model": "shield", "skin": "iron", "equipEffect": "Effect/shine"}},
      "EquipSpecial": {"13": {"id": 13, "equipSpecialJob": [{"job": 4, "model": "mail", "skin": "gold"}]}}})");
    hero->id = "h1";
    hero->jobCategory = HeroJobCategory::JOB_KNIGHT;
    hero->gender = CharacterGender::MALE;
    hero->face = 2, hero->hair = 3, hero->hairColor = 4, hero->skin = 5;
    hero->equipments = {piece(11), piece(12), piece(13)};
  }
  static Ref<DAOEquipment> piece(int row) {
    auto made = make<DAOEquipment>();
    made->configId = row;
    return made;
  }
  HeroDisplayData display(bool isFashion = true) {
    HeroDisplayData made;
    made.SyncFrom(hero, isFashion);
    return made;
  }
  Ref<DAOHero> hero = make<DAOHero>();
};

TEST_F(HeroAddressesTest, FollowLooksAndEquipment) {
  auto data = display();
  EXPECT_EQ(HeroAssetAddress::GetAnimCtrlAddress(data), "Hero/Animation/AnimCtrl_m_04");
  // The name is put together from the looks: m for male, 04 for the knight, 002 for face 2.
  EXPECT_EQ(HeroAssetAddress::GetFaceAnimCtrlAddress(data), "Hero/FaceAnimation/FaceAnimCtrl_m_04_002");
  EXPECT_EQ(HeroAssetAddress::GetHeadAddress(data).faceMaterial, "Hero/Material/m_face_002_005");

  auto head = lookOf(data, HeroPart::Head);
  EXPECT_EQ(head.equipMesh, "Equipment/Mesh/cap_m");
  EXPECT_EQ(head.bodyPartMesh, "") << "the cap hides the hair";
  // The hair's material is still named although its mesh is hidden; 004 is the hair colour.
  EXPECT_EQ(head.bodyPartMaterial, "Hero/Material/m_hair_001_004");
  auto body = lookOf(data, HeroPart::Body);
  EXPECT_EQ(body.equipMesh, "Equipment/Mesh/mail_m") << "knights wear it differently";
  EXPECT_EQ(body.equipMaterial, "Equipment/Material/gold_m");
  EXPECT_EQ(body.bodyPartMesh, "Hero/Character/m_body");
  // A bare effect name gets the skill folder put before it, while the shield's Effect/shine
  // already has a path and stays as it is.
  EXPECT_EQ(body.effect, "Effect/Skill/glow");
  auto feet = lookOf(data, HeroPart::Feet);
  // Joined so that one check covers both: no armour on the feet, and the bare leg in its place.
  EXPECT_EQ(feet.equipMesh + "|" + feet.bodyPartMesh, "|Hero/Character/m_leg");
  EXPECT_EQ(lookOf(data, HeroPart::LeftWeapon).effect, "Effect/shine");

  hero->gender = CharacterGender::NONE;
  // The body piece sits at index 2, as in `equipments`. Row 23 covers the coat while fashions are
  // asked for; display(false) goes back to row 13.
  hero->fashions = {nullptr, nullptr, piece(23)};
  EXPECT_EQ(lookOf(display(), HeroPart::Body).equipMesh, "Equipment/Mesh/suit_f");
  EXPECT_EQ(display(false).equipBody, 13);
  EXPECT_EQ(HeroAssetAddress::GetTimelineAddress(hero, "X"), "Export/Skills/4_0/X");
}

TEST_F(HeroAddressesTest, WeaponsAreInTheRightHands) {
  using enum EquipWeaponType;
  // Each case holds a weapon type and the meshes expected in the left and right hand; an empty
  // name is an empty hand. Only SHIELD adds _l and _r to the model's name.
  const std::tuple<EquipWeaponType, const char*, const char*> cases[] = {
      {SWORD, "", "shield"}, {DAGGER, "shield", "shield"}, {SHIELD, "shield_l", "shield_r"},
      {BOW, "shield", ""},   {ELEMENT, "", "shield"},      {NPC_GIFREWEAPON, "shield", ""},
      {WAND, "", "shield"}};
  auto data = display();
  for (auto [type, left, right] : cases) {
    data.configWeapon->equipType = type;
    auto inHand = [&](HeroPart part) {
      std::string mesh = lookOf(data, part).equipMesh;
      // An empty address is returned before the cut, because substr throws when it starts past the
      // end.
      return mesh.empty() ? mesh : mesh.substr(std::string("Equipment/Mesh/").size());
    };
    EXPECT_EQ(inHand(HeroPart::LeftWeapon), left) << int(type);
    EXPECT_EQ(inHand(HeroPart::RightWeapon), right) << int(type);
  }
}

TEST_F(HeroAddressesTest, AHiddenHelmetIsNotLoaded) {
  HeroAssetAddress::SetHeroHideHelmet(hero, true);
  EXPECT_TRUE(HeroAssetAddress::GetHeroHideHelmet(hero));
  Set<std::string> all;
  HeroAssetAddress::GetPreloadAddress(hero, all, true);
  // With the helmet hidden, the hair it would cover is needed again.
  EXPECT_TRUE(all.has("Hero/Character/m_hair_003"));
  EXPECT_FALSE(all.has("Equipment/Mesh/cap_m"));
  EXPECT_EQ(all.items().first(), "Hero/Animation/AnimCtrl_m_04");
  HeroAssetAddress::SetHeroHideHelmet(hero, false);
  EXPECT_EQ(display().equipHead, 12);

  hero->id = " ";
  // For a hero with a blank id the choice is not kept, so asking for it gives false.
  HeroAssetAddress::SetHeroHideHelmet(hero, true);
  EXPECT_FALSE(HeroAssetAddress::GetHeroHideHelmet(hero));
}

}  // namespace
}  // namespace Kiv
