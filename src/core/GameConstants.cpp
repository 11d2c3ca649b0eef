/*
 * Fills the lists, the map and the colours that the header only declares, and answers what has to
 * be asked of the engine or the tables at run time. Layer numbers and the assets path are looked
 * up anew on each call, and nothing is cached here. JobWeapon reads the map below, and AttrInfos
 * walks the attribute table.
 */
#include "core/GameConstants.h"

#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "engine/scene.h"

namespace Kiv::Game {

// Six entries, so a valid index runs from 0 to 5.
const List<Color> GameConstants::QUALITY_COLOR{
    rgb(255, 255, 255), rgb(37, 191, 31),   rgb(29, 170, 241),
    rgb(140, 22, 232),  rgb(255, 215, 127), rgb(255, 0, 0)};
const Color GameConstants::SetEffectHighColor = rgb(255, 210, 0);
const Color GameConstants::SetEffectNormalColor = rgb(205, 206, 207);

const List<GlobalCategory> GameConstants::EQUIP_CATEGORY{
    GlobalCategory::WEAPON, GlobalCategory::HELMET, GlobalCategory::BODY,
    GlobalCategory::GLOVE,  GlobalCategory::FEET,   GlobalCategory::HELMET_ACC};

// Jobs without an entry get NONE from JobWeapon, so a new job that fights with a weapon needs its
// own line here.
const Map<HeroJobCategory, EquipWeaponType> GameConstants::JOB_WEAPONS{
    {HeroJobCategory::JOB_SAMURAI, EquipWeaponType::SWORD},
    {HeroJobCategory::JOB_ASSASIN, EquipWeaponType::DAGGER},
    {HeroJobCategory::JOB_WITCH, EquipWeaponType::WAND},
    {HeroJobCategory::JOB_KNIGHT, EquipWeaponType::SHIELD},
    {HeroJobCategory::JOB_RANGER, EquipWeaponType::BOW},
    {HeroJobCategory::JOB_PRIEST, EquipWeaponType::ELEMENT},
    {HeroJobCategory::JOB_NPC_LANCE, EquipWeaponType::NPC_LANCESWEAPON},
    {HeroJobCategory::JOB_NPC_GIFRE, EquipWeaponType::NPC_GIFREWEAPON},
    {HeroJobCategory::JOB_NPC_DOOKI, EquipWeaponType::NPC_DOOKIWEAPON},
    {HeroJobCategory::JOB_NPC_TIKKI, EquipWeaponType::NPC_TIKKIWEAPON},
    {HeroJobCategory::JOB_NPC_NOELLE, EquipWeaponType::NPC_NOELLEWEAPON},
    {HeroJobCategory::JOB_NPC_SAFIYA, EquipWeaponType::NPC_SAFIYAWEAPON},
};
// Holds jobs, not weapon types, so compare it with a HeroJobCategory.
const List<HeroJobCategory> GameConstants::MELEE_WEAPONS{
    HeroJobCategory::JOB_ASSASIN, HeroJobCategory::JOB_SAMURAI, HeroJobCategory::JOB_KNIGHT};

// Each number from 0 to 3 stands here once, four entries as in MAX_BATTLE_HERO_COUNT.
const List<int> GameConstants::HERO_TEAM_DEFAULT{2, 1, 3, 0};
// Indexes 1 to 3 give 251 to 253; the first and last entries are 0.
const List<int> GameConstants::EQUIP_RECALIBREATE_LOCK_ITEM_COUNT{0, 251, 252, 253, 0};
const List<std::string> GameConstants::PRELOAD_ASSETS{
    "audio/bgm02",    "common/misccommon",      "ui/common", "ui/commontexure",   "ui/commonpanel",
    "common/shaders", "common/character_basic", "icon/-1",   "background/loading"};

std::string GameConstants::GAME_UPDATE_ASSETS() { return saved().path(GAME_UPDATE_ASSETS_DIR); }

int GameConstants::LAYER_GRAVE() { return layerNumber("Grave"); }
int GameConstants::LAYER_MODEL() { return layerNumber("Model"); }
int GameConstants::LAYER_BUILD() { return layerNumber("Build"); }
int GameConstants::LAYER_DEFAULT() { return layerNumber("Default"); }
int GameConstants::LAYER_EFFECT() { return layerNumber("Effect"); }
int GameConstants::LAYER_AVATAR() { return layerNumber("Avatar"); }
int GameConstants::LAYER_DRAMA() { return layerNumber("Drama"); }

EquipWeaponType GameConstants::JobWeapon(HeroJobCategory job) {
  return JOB_WEAPONS.orElse(job, EquipWeaponType::NONE);
}

List<AttributeName> GameConstants::AttrInfos() {
  List<AttributeName> listed;
  // A rank of 0 or less keeps an attribute out of the list. Rank only filters and does not sort.
  for (auto& [id, row] : GameConfigMgr::Instance()->FindAttributes())
    if (row->rank > 0) listed.add(row->id);
  return listed;
}

std::string GameConstants::SkillVideoUrl(std::string_view host, std::string_view name) {
  // The path starts with a slash, so the host should end without one. The name is encoded before
  // it goes in: "fire ball" ends the address with /kiv-files/movie/fire%20ball.mp4.
  return host.empty() ? std::string() : std::string(host) + format(SKILL_VIDEO_URL, percentEncode(name));
}

}  // namespace Kiv::Game
