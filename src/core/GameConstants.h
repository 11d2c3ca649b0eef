#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

/// Fixed values of the whole client. Those that content may tune stand in ConfigConstants.
namespace Kiv::Game::GameConstants {

// clang-format off

// Counts and limits
inline constexpr int SKILL_COUNT            = 5;
inline constexpr int AFFIX_COUNT            = 4;
inline constexpr int MAX_EQUIP_COUNT        = 5;
inline constexpr int EQUIP_SLOT_MAX_COUNT   = 5;
inline constexpr int ACCOUNT_MAX_LEVEL      = 40;
inline constexpr int MAX_BATTLE_POINT_COUNT = 6;
inline constexpr int MAX_BATTLE_HERO_COUNT  = 4;
inline constexpr int MAX_ISLAND_COUNT       = 7;
inline constexpr int SHIELD_FACTOR          = 1000;
inline constexpr int UNLOCK_CITY_MAINLINE_ID = 1080;
inline constexpr int QUEST_SHOW_HOME_BTN    = 2;
inline constexpr int SET_EFFECT_ACTIVE      = 5;
inline constexpr int CELL_NCOLS             = 4;
inline constexpr int CELL_NROWS             = 3;
inline constexpr int MAX_SHOW_MAIL          = 50;
inline constexpr int ID_MONSTER_ANGLE       = 999;
inline constexpr int HELMET_HAIR_ID         = 1;
inline constexpr int EQUIP_GROUP_RATE       = 10000;
inline constexpr float DEFAULT_ASPECT       = 1334.0f / 750;
inline constexpr float UI_FILLAMOUNT_DUR    = 0.3f;
inline constexpr float UI_SKILLTIPS_DUR     = 0.2f;
inline constexpr bool BATTLE_DEBUG          = true;

// Rows of ConfigInit
inline constexpr int CLAN_BOSS_FEED_COST_KEY                = 370;
inline constexpr int CLAN_BOSS_PRIVATE_CHALLENAGE_COUNT_KEY = 366;

// Sounds
inline constexpr const char* SFX_BUTTON_CLICK_DEFAULT = "sfx_buttonclick";
inline constexpr const char* BGM_BATTLE               = "Audio/BGM03";
inline constexpr const char* BGM_BATTLE_BOSS          = "Audio/BGM04";

// Effects and animations
inline constexpr const char* EFFECT_BATTLE_ATTACK_FRIEND     = "ui-battle-002";
inline constexpr const char* EFFECT_BATTLE_ATTACK_ENEMY      = "ui-battle-003";
inline constexpr const char* EFFECT_BATTLE_HIT               = "ui-battle-001";
inline constexpr const char* EFFECT_UI_BATTLE_START          = "ui-battle-010_{0}";
inline constexpr const char* EFFECT_BORN_HERO                = "ui-battle-012";
inline constexpr const char* EFFECT_DISAPPEAR_HERO           = "ui-battle-015";
inline constexpr const char* EFFECT_BATTLE_HALO_UNDERATTACK  = "ui-battle-002";
inline constexpr const char* EFFECT_BATTLE_HALO_UNDER_EFFECT = "ui-battle-001";
inline constexpr const char* EFFECT_BATTLE_HALO_ACTOR        = "ui-battle-003";
inline constexpr const char* EFFECT_BATTLE_SKILL_SELECTED    = "ui-battle-016";
inline constexpr const char* EFFECT_DEPLOY_POS               = "Effect/ui_team_001";
inline constexpr const char* EFFECT_DEPLOY_POS_SELECT        = "Effect/ui_team_002";
inline constexpr const char* EFFECT_DEPLOY_POS_OVER          = "Effect/ui_team_003";
inline constexpr const char* EFFECT_BATTLE_VICTORY           = "ui_battle_win_1";
inline constexpr const char* EFFECT_STAGE_SELECT             = "ui-runes-001";
inline constexpr const char* ANIM_BATTLE_VICTORY             = "BattleWinAnim_03";
inline constexpr const char* ANIM_BATTLE_LOSER               = "BattleLoserAnim";
inline constexpr const char* SCENE_NODE_BOSSANIM_START       = "Boss_anim_start";
inline constexpr const char* ANIM_IDLE_READY                 = "idle_ready";
inline constexpr const char* ANIM_IDLE                       = "idle";
inline constexpr const char* ANIM_STANDBY                    = "idle_standby";
inline constexpr const char* ANIM_START                      = "start";
inline constexpr const char* ANIM_DRESSROOM_STANDBY          = "dressroom_standby";
inline constexpr const char* ANIM_DRESSROOM_LEISURE          = "dressroom_leisure";
inline constexpr const char* ANIM_VERTIGO                    = "vertigo";
inline constexpr const char* PREFABE_HERO_SHADOW             = "shadow";

// Where things hang on a character
inline constexpr const char* BONE_CHEST        = "n_Chest_point";
inline constexpr const char* BONE_BOX          = "n_Box_point";
inline constexpr const char* BONE_HEAD         = "n_Head_point";
inline constexpr const char* BONE_HAND_RIGHT   = "n_R_Hand_point";
inline constexpr const char* BONE_HAND_LEFT    = "n_L_Hand_point";
inline constexpr const char* BONE_TAIL         = "n_Tail_point";
inline constexpr const char* BONE_WEAPON       = "n_Weapon_Point";
inline constexpr const char* BONE_ORIGIN       = "n_Origin";
inline constexpr const char* BONE_WEAPON_LEFT  = "tag_hand_left";
inline constexpr const char* BONE_WEAPON_RIGHT = "tag_hand_right";
inline constexpr const char* BONE_FOOT_CENTER  = "tag_foot_center";

// Language keys
inline constexpr const char* TEXT_LOGIN                 = "TEXT_LOGIN";
inline constexpr const char* TEXT_RETRIEVE              = "TEXT_RETRIEVE";
inline constexpr const char* TEXT_FACEBOOK_LINKING      = "TEXT_FACEBOOK_LINKING";
inline constexpr const char* TEXT_FACEBOOK_LINK_OK      = "TEXT_FACEBOOK_LINK_OK";
inline constexpr const char* TEXT_FACEBOOK_LINK_ERROR   = "TEXT_FACEBOOK_LINK_ERROR";
inline constexpr const char* TEXT_CONNECTING            = "TEXT_CONNECTING";
inline constexpr const char* TEXT_FRIEND_INVITE_SUCCESS = "TEXT_FRIEND_INVITE_SUCCESS";
inline constexpr const char* TEXT_SEND                  = "TEXT_SEND";
inline constexpr const char* LANG_UI_FORGE              = "MENUID_FORGE";
inline constexpr const char* LANG_UI_CLAIM              = "TEXT_CLAIM";
inline constexpr const char* LANG_UI_BOOST              = "UI_BOOST";
inline constexpr const char* LANG_NEED_ENERGY           = "TEXT_ENERGY_NOT_ENOUGH";
inline constexpr const char* LANG_TIPS_NOT_ENOUGH_COIN  = "TEXT_EVOLVE_COIN_NOT_ENOUGH";
inline constexpr const char* LANG_TIPS_NOT_ENOUGH_GEM   = "TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH";
inline constexpr const char* LANG_UI_SKILLTYPE_PASSIVE  = "UI_SKILLTYPE_PASSIVE";
inline constexpr const char* LANG_UI_SKILLTYPE_ACTIVE   = "UI_SKILLTYPE_ACTIVE";
inline constexpr const char* LANG_TIPS_GOD_LOCKED       = "TIPS_GOD_ISLOCKED ";  // the blank belongs to it
inline constexpr const char* LANG_TIPS_GOD_CD           = "TIPS_GOD_ISCD";

// Colours of texts
inline constexpr const char* COLOR_CODE16_GREEN  = "#00FF00FF";
inline constexpr const char* COLOR_CODE16_RED    = "#FF0000FF";
inline constexpr const char* COLOR_BROWN         = "#462314FF";
inline constexpr const char* COLOR_WHITE         = "#FFFFFFFF";
inline constexpr const char* COLOR_GRAY          = "#808080FF";
inline constexpr const char* COLOR_BATTLE_CRIT   = "#FFC600FF";
inline constexpr const char* COLOR_BATTLE_HURT   = "#FF2424FF";
inline constexpr const char* COLOR_BATTLE_HEALTH = "#00FF00FF";
inline constexpr const char* COLOR_BATTLE_MISS   = "#C0C0C0FF";
inline constexpr const char* COLOR_CONSTELLATION_ACTIVE                = "#f5c76d";
inline constexpr const char* COLOR_CONSTELLATION_UNACTIVE              = "#b3956e";
inline constexpr const char* COLOR_CONSTELLATION_ACTIVE_COUPLE_TITLE   = "#ff9600";
inline constexpr const char* COLOR_CONSTELLATION_UNACTIVE_COUPLE_TITLE = "#f1e2d7";
inline constexpr const char* COLOR_CONSTELLATION_ACTIVE_COUPLE_EFF     = "#fff000";
inline constexpr const char* COLOR_CONSTELLATION_UNACTIVE_COUPLE_EFF   = "#e0c39b";

// Views, icons, preferences
inline constexpr const char* UI_VIEWID_MAIL       = "UI.MailPopUp";
inline constexpr const char* SKILL_ICON_PRE       = "skill_";
inline constexpr const char* PLAYER_PREF_LANGUAGE = "PLAYER_PREF_LANGUAGE";
inline constexpr const char* AppId                = "kiv_dev";

// clang-format on

constexpr Color rgb(int red, int green, int blue) {
  return {float(red) / 255, float(green) / 255, float(blue) / 255, 1};
}
/// By the bgColor of a piece of equipment.
inline constexpr Color QUALITY_COLOR[] = {
    rgb(255, 255, 255), rgb(37, 191, 31),   rgb(29, 170, 241),
    rgb(140, 22, 232),  rgb(255, 215, 127), rgb(255, 0, 0)};
inline constexpr Color SetEffectHighColor = rgb(255, 210, 0);
inline constexpr Color SetEffectNormalColor = rgb(205, 206, 207);

inline constexpr GlobalCategory EQUIP_CATEGORY[] = {
    GlobalCategory::WEAPON, GlobalCategory::HELMET, GlobalCategory::BODY,
    GlobalCategory::GLOVE,  GlobalCategory::FEET,   GlobalCategory::HELMET_ACC};

/// What heroes of a category fight with. They share their numbers, but the last one fights without.
constexpr EquipWeaponType JobWeapon(HeroJobCategory job) {
  return job == HeroJobCategory::JOB_NPC_AMORETTE ? EquipWeaponType::NONE : EquipWeaponType(job);
}
/// Whether heroes of a category fight at close range.
constexpr bool IsMelee(HeroJobCategory job) {
  return job == HeroJobCategory::JOB_ASSASIN || job == HeroJobCategory::JOB_SAMURAI ||
         job == HeroJobCategory::JOB_KNIGHT;
}

// Layers of the scene
int LAYER_GRAVE();
int LAYER_MODEL();
int LAYER_BUILD();
int LAYER_DEFAULT();
int LAYER_EFFECT();
int LAYER_AVATAR();
int LAYER_DRAMA();

/// The attributes that hero views list, in the order of the table.
List<AttributeName> AttrInfos();

/// The preview of a skill. The host comes from the settings; without one there are no previews.
std::string SkillVideoUrl(std::string_view host, std::string_view name);

}  // namespace Kiv::Game::GameConstants
