/*
 * Turns a hero's record into the addresses of the assets that the model is made of. `SyncFrom`
 * first copies looks and worn equipment into a `HeroDisplayData` and fetches the table rows for
 * them; the methods for the model's parts then read that copy and not the hero.
 * `GetEquipmentAddress` and `GetWeaponAddress` fill the look of one part, and `GetPreloadAddress`
 * goes through the parts to gather what has to be loaded. The wish to hide the helmet is kept in
 * the preferences under the hero's id.
 */
#include "assets/HeroAssetAddress.h"

#include "assets/ActorAssetProvider.h"
#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "engine/data.h"

ENGINE_ENUM(Kiv::Game::HeroPart, (Skeleton, Face, Eye, Head, Body, Hand, Feet, LeftWeapon, RightWeapon))
ENGINE_CLASS(Kiv::Game::View::HeroShape, (engine::Object),
             (faceId, hairId, hairColorId, eyeId, eyeColorId, skinColorId, showHelmet))

namespace Kiv::Game {
namespace {

const char* letterOf(const HeroDisplayData& display) {
  return display.gender == CharacterGender::MALE ? "m" : "f";
}

/// The names of a piece's model and skin, which may differ for some jobs.
struct Look {
  std::string model, skin;
  // Starts with the names in the row; an entry for this piece and job replaces both of them, not
  // just one.
  Look(const ConfigEquipment& row, HeroJobCategory job) : model(row.model), skin(row.skin) {
    auto special = GameConfigMgr::Instance()->FindEquipSpecialJob(row.id, job);
    if (!special) return;
    model = special->model;
    skin = special->skin;
  }
};

// Hair has a mesh for the style and a material for style and colour: for letter f, style 3 and
// colour 12 they end in f_hair_003 and f_hair_003_012. Body, hands and legs have their own meshes
// but share one material by skin tone, such as f_body_002.
void describeBody(const HeroDisplayData& display, HeroPart part, EquipmentAssetAddress& info) {
  const char* letter = letterOf(display);
  if (part == HeroPart::Head) {
    info.bodyPartMesh = format("Hero/Character/{0}_hair_{1:D3}", letter, display.hairStyle);
    info.bodyPartMaterial =
        format("Hero/Material/{0}_hair_{1:D3}_{2:D3}", letter, display.hairStyle, display.hairColor);
    return;
  }
  const char* name = part == HeroPart::Body ? "body" : part == HeroPart::Hand ? "hand" : "leg";
  info.bodyPartMesh = format("Hero/Character/{0}_{1}", letter, name);
  info.bodyPartMaterial = format("Hero/Material/{0}_body_{1:D3}", letter, display.skinTone);
}

// An empty result means that this hand holds nothing. A shield has a mesh for either hand, with _l
// or _r at the end, and daggers use one mesh in both; swords, wands and elements go to the right
// hand, and other types to the left.
std::string meshInHand(EquipWeaponType type, const std::string& model, bool left) {
  std::string mesh = "Equipment/Mesh/" + model;
  switch (type) {
    case EquipWeaponType::DAGGER:
      return mesh;
    case EquipWeaponType::SHIELD:
      return mesh + (left ? "_l" : "_r");
    case EquipWeaponType::SWORD:
    case EquipWeaponType::WAND:
    case EquipWeaponType::ELEMENT:
      return left ? "" : mesh;
    default:
      return left ? mesh : "";
  }
}

std::string helmetKey(const Ref<DAOHero>& hero) {
  // A blank id gives an empty key, which the callers take as nothing to read or write; otherwise
  // such heroes would share one entry.
  return !hero || trimmed(hero->id).empty() ? std::string() : hero->id + ".hideHelmet";
}

}  // namespace

EquipSlotEnum HeroAssetAddress::HeroPart2EquipSlot(HeroPart part) {
  switch (part) {
    case HeroPart::Head:
      return EquipSlotEnum::HEAD;
    case HeroPart::Body:
      return EquipSlotEnum::BODY;
    case HeroPart::Hand:
      return EquipSlotEnum::HAND;
    case HeroPart::Feet:
      return EquipSlotEnum::FEET;
    case HeroPart::LeftWeapon:
    case HeroPart::RightWeapon:
      return EquipSlotEnum::WEAPON;
    default:
      return EquipSlotEnum::NONE;
  }
}

void HeroDisplayData::SyncFrom(const Ref<DAOHero>& hero, bool isFashion) {
  gender = hero->gender;
  job = hero->jobCategory;
  faceStyle = hero->face;
  skinTone = hero->skin;
  eyeStyle = hero->eye;
  eyeColor = hero->eyeColor;
  hairStyle = hero->hair;
  hairColor = hero->hairColor;

  auto shown = [&](EquipSlotEnum slot) { return GetHeroEquipmentConfigID(hero, slot, isFashion); };
  // A hidden helmet counts as an empty slot, so the hair is shown in its place.
  equipHead = HeroAssetAddress::GetHeroHideHelmet(hero) ? 0 : shown(EquipSlotEnum::HEAD);
  equipBody = shown(EquipSlotEnum::BODY);
  equipHand = shown(EquipSlotEnum::HAND);
  equipFeet = shown(EquipSlotEnum::FEET);
  equipWeapon = shown(EquipSlotEnum::WEAPON);
  // Has to come last, as it looks the rows up by the ids set above.
  FindEquipmentConfig();
}

int HeroDisplayData::GetHeroEquipmentConfigID(const Ref<DAOHero>& hero, EquipSlotEnum slot, bool isFashion) {
  auto rowIn = [&](const List<Ref<DAOEquipment>>& worn) {
    auto piece = worn.hasIndex(int(slot)) ? worn[int(slot)] : nullptr;
    auto row = piece ? piece->Config() : nullptr;
    return row ? row->id : 0;
  };
  if (!hero) return 0;
  // An outfit without a row counts as 0 and lets the equipment show: outfit 0 over equipment 205
  // gives 205, outfit 310 over it gives 310.
  int outfit = isFashion ? rowIn(hero->fashions) : 0;
  return outfit ? outfit : rowIn(hero->equipments);
}

void HeroDisplayData::FindEquipmentConfig() {
  auto tables = GameConfigMgr::Instance();
  configBody = tables->FindEquipment(equipBody);
  configHead = tables->FindEquipment(equipHead);
  configHand = tables->FindEquipment(equipHand);
  configFeet = tables->FindEquipment(equipFeet);
  configWeapon = tables->FindEquipment(equipWeapon);
}

int HeroDisplayData::EquipmentOf(HeroPart part) const {
  // The values of `EquipSlotEnum` are the indices here, with NONE in the last place. A change to
  // that enum needs the same change here and in `ConfigOf`.
  const int shown[] = {equipWeapon, equipHead, equipBody, equipHand, equipFeet, 0};
  return shown[int(HeroAssetAddress::HeroPart2EquipSlot(part))];
}

const Ref<ConfigEquipment>& HeroDisplayData::ConfigOf(HeroPart part) const {
  static const Ref<ConfigEquipment> none;
  const Ref<ConfigEquipment>* rows[] = {
      &configWeapon, &configHead, &configBody, &configHand, &configFeet, &none};
  return *rows[int(HeroAssetAddress::HeroPart2EquipSlot(part))];
}

void HeroAssetAddress::GetPreloadAddress(
    const Ref<DAOHero>& hero, Set<std::string>& newAddress, bool ignoreCache) {
  HeroDisplayData display;
  display.SyncFrom(hero);
  GetPreloadAddress(display, newAddress, ignoreCache);
}

void HeroAssetAddress::GetPreloadAddress(
    const HeroDisplayData& display, Set<std::string>& newAddress, bool ignoreCache) {
  auto add = [&](const std::string& address) { AddAddress(address, newAddress, ignoreCache); };
  add(GetAnimCtrlAddress(display));
  add(GetSkeletonAddress(display));
  add(GetSkinAddress(display));
  add(GetFaceAnimCtrlAddress(display));
  Head head = GetHeadAddress(display);
  add(head.face);
  add(head.faceMaterial);
  add(head.eyeMaterial);

  // One look serves for the parts in turn; the methods that fill it clear it first, so nothing of
  // the part before is added again.
  EquipmentAssetAddress info;
  for (HeroPart part : {HeroPart::Body, HeroPart::Hand, HeroPart::Head, HeroPart::Feet}) {
    GetEquipmentAddress(display, part, info);
    AddRenderInfoToCache(info, newAddress, ignoreCache);
  }
  for (HeroPart part : {HeroPart::LeftWeapon, HeroPart::RightWeapon}) {
    GetWeaponAddress(display, part, info);
    AddRenderInfoToCache(info, newAddress, ignoreCache);
  }
}

void HeroAssetAddress::AddRenderInfoToCache(
    const EquipmentAssetAddress& info, Set<std::string>& newAddress, bool ignoreCache) {
  for (const std::string& address :
       {info.bodyPartMaterial, info.bodyPartMesh, info.equipMaterial, info.equipMesh, info.effect})
    AddAddress(address, newAddress, ignoreCache);
}

void HeroAssetAddress::AddAddress(
    const std::string& address, Set<std::string>& newAddress, bool ignoreCache) {
  if (address.empty()) return;
  if (ignoreCache || !ActorAssetProvider::IsAssetAvaiable(address)) newAddress.add(address);
}

std::string HeroAssetAddress::GetSkeletonAddress(const HeroDisplayData& display) {
  return format("Hero/Character/skeleton_{0}", letterOf(display));
}
std::string HeroAssetAddress::GetAnimCtrlAddress(const HeroDisplayData& display) {
  // The job is padded to two digits: job 3 with letter f gives Hero/Animation/AnimCtrl_f_03.
  return format("Hero/Animation/AnimCtrl_{0}_{1:D2}", letterOf(display), int(display.job));
}
std::string HeroAssetAddress::GetFaceAnimCtrlAddress(const HeroDisplayData& display) {
  return format(
      "Hero/FaceAnimation/FaceAnimCtrl_{0}_{1:D2}_{2:D3}", letterOf(display), int(display.job),
      display.faceStyle);
}
std::string HeroAssetAddress::GetSkinAddress(const HeroDisplayData& display) {
  return format("Hero/Material/{0}_skin_{1:D3}", letterOf(display), display.skinTone);
}

HeroAssetAddress::Head HeroAssetAddress::GetHeadAddress(const HeroDisplayData& display) {
  const char* letter = letterOf(display);
  return {
      .face = format("Hero/FaceAnimation/{0}_face_{1:D3}", letter, display.faceStyle),
      .faceMaterial =
          format("Hero/Material/{0}_face_{1:D3}_{2:D3}", letter, display.faceStyle, display.skinTone),
      .eyeMaterial =
          format("Hero/Material/{0}_eye_{1:D3}_{2:D3}", letter, display.eyeStyle, display.eyeColor),
  };
}

// Without a row the slot shows the bare body, or hair on the head. With one, the piece is named as
// well, and `hiddenModel` decides whether the body still shows below it.
void HeroAssetAddress::GetEquipmentAddress(
    const HeroDisplayData& display, HeroPart part, EquipmentAssetAddress& info) {
  info.Clear();
  EquipSlotEnum slot = HeroPart2EquipSlot(part);
  if (slot == EquipSlotEnum::WEAPON || slot == EquipSlotEnum::NONE) return;
  info.showBodyPart = true;
  if (const auto& row = display.ConfigOf(part)) {
    const char* letter = letterOf(display);
    Look look(*row, display.job);
    info.equipMesh = "Equipment/Mesh/" + look.model + "_" + letter;
    info.equipMaterial = "Equipment/Material/" + look.skin + "_" + letter;
    if (!trimmed(row->equipEffect).empty()) info.effect = "Effect/Skill/" + row->equipEffect;
    info.effectMountPoint = row->effectMountPoint;
    info.showBodyPart = !row->hiddenModel;
    // Matters when the body part is hidden: its mesh stays empty, yet its material may still serve
    // as the second one of the garment. Hair takes style 001 here, whatever the hero's own. When
    // the part is shown, `describeBody` below sets the material anew.
    if (part == HeroPart::Head)
      info.bodyPartMaterial = format("Hero/Material/{0}_hair_001_{1:D3}", letter, display.hairColor);
    else
      info.bodyPartMaterial = GetSkinAddress(display);
  }
  if (info.showBodyPart) describeBody(display, part, info);
}

void HeroAssetAddress::GetWeaponAddress(
    const HeroDisplayData& display, HeroPart part, EquipmentAssetAddress& info) {
  info.Clear();
  const auto& row = display.configWeapon;
  if (!row || HeroPart2EquipSlot(part) != EquipSlotEnum::WEAPON) return;
  Look look(*row, display.job);
  info.equipMesh = meshInHand(row->equipType, look.model, part == HeroPart::LeftWeapon);
  // An empty hand gets no material and no effect either.
  if (info.equipMesh.empty()) return;
  info.equipMaterial = "Equipment/Material/" + look.skin;
  if (trimmed(row->equipEffect).empty()) return;
  // Used as it stands, while clothes get Effect/Skill/ put before theirs.
  info.effect = row->equipEffect;
  info.effectMountPoint = row->effectMountPoint;
}

bool HeroAssetAddress::GetHeroHideHelmet(const Ref<DAOHero>& hero) {
  std::string key = helmetKey(hero);
  return !key.empty() && preferences().integer(key) == 1;
}

void HeroAssetAddress::SetHeroHideHelmet(const Ref<DAOHero>& hero, bool hide) {
  std::string key = helmetKey(hero);
  if (key.empty()) return;
  preferences().set(key, hide ? 1 : 0);
  preferences().save();
}

std::string HeroAssetAddress::GetTimelineAddress(const Ref<DAOHero>& hero, const std::string& name) {
  // For job 2 and gender 1 the folder is 2_1, so the result is Export/Skills/2_1/2_1 without a
  // name and Export/Skills/2_1/show for the name show.
  std::string own = format("{0}_{1}", int(hero->jobCategory), int(hero->gender));
  return "Export/Skills/" + own + "/" + (name.empty() ? own : name);
}

}  // namespace Kiv::Game

namespace Kiv::Game::View {

Ref<DAOHero> HeroShape::FemaleDefault(const Ref<DAOHero>& hero) {
  // Changes the hero that was passed in and hands it back; the gender stays as it is.
  hero->face = hero->hair = hero->hairColor = hero->eye = hero->eyeColor = hero->skin = 1;
  return hero;
}

Ref<HeroShape> HeroShape::Build(const Ref<DAOHero>& hero) {
  // `showHelmet` keeps its default of true, since the hero is not asked for it.
  auto shape = make<HeroShape>();
  shape->faceId = hero->face;
  shape->hairId = hero->hair;
  shape->hairColorId = hero->hairColor;
  shape->eyeId = hero->eye;
  shape->eyeColorId = hero->eyeColor;
  shape->skinColorId = hero->skin;
  return shape;
}

}  // namespace Kiv::Game::View
