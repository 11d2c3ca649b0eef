/*
 * Gathers the numbers, asset names, text keys, colour codes and protocol header names that the
 * client shares. The constexpr members are fixed at compile time, while the lists, the map and
 * some colours are defined in GameConstants.cpp. What only the running engine or the tables can
 * tell, such as layer numbers or the attributes to list, comes from functions instead. Strings
 * that contain {0} are patterns and must pass through format before use. Only the four inline
 * strings can change while the program runs.
 */
#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// Fixed values of the whole client. Those that content may tune stand in ConfigConstants.
struct GameConstants {
  // clang-format off

  // Counts and limits
  static constexpr int SKILL_COUNT            = 5;
  static constexpr int AFFIX_COUNT            = 4;
  static constexpr int MAX_EQUIP_COUNT        = 5;
  // Equal to MAX_EQUIP_COUNT but independent of it: changing one leaves the other as it is.
  static constexpr int EQUIP_SLOT_MAX_COUNT   = 5;
  static constexpr int ACCOUNT_MAX_LEVEL      = 40;
  static constexpr int MAX_BATTLE_POINT_COUNT = 6;
  // HERO_TEAM_DEFAULT has this many entries; change the two together.
  static constexpr int MAX_BATTLE_HERO_COUNT  = 4;
  static constexpr int MAX_ISLAND_COUNT       = 7;
  static constexpr int SHIELD_FACTOR          = 1000;
  static constexpr int UNLOCK_CITY_MAINLINE_ID = 1080;
  static constexpr int QUEST_SHOW_HOME_BTN    = 2;
  static constexpr int SET_EFFECT_ACTIVE      = 5;
  static constexpr int CELL_NCOLS             = 4;
  // With CELL_NCOLS this makes a grid of 4 by 3, or 12 cells.
  static constexpr int CELL_NROWS             = 3;
  static constexpr int MAX_SHOW_MAIL          = 50;
  static constexpr int ID_MONSTER_ANGLE       = 999;
  static constexpr int HELMET_HAIR_ID         = 1;
  static constexpr int EQUIP_GROUP_RATE       = 10000;
  // Width over height, about 1.779. The f suffix makes this a float division; 1334 / 750 in
  // integers would give 1.
  static constexpr float DEFAULT_ASPECT       = 1334.0f / 750;
  static constexpr float UI_FILLAMOUNT_DUR    = 0.3f;
  static constexpr float UI_SKILLTIPS_DUR     = 0.2f;
  // Being constexpr, it can only be switched by building the program again.
  static constexpr bool BATTLE_DEBUG          = true;

  // Items
  static constexpr int ITEM_DUNGEON_KEY    = 121;
  static constexpr int ITEM_EXCHANGE_TOKEN = 11111;  // also a cost id, beside those of the currencies
  static constexpr int ITEM_GEM_TICKET     = 11112;
  static constexpr int ITEM_BLUE_CARD      = 11113;
  static constexpr int ITEM_PURPLE_CARD    = 11114;

  // Rows of ConfigInit
  static constexpr int CLAN_BOSS_FEED_COST_KEY                = 370;
  // Like the key before it, this is the number of a row to look up, not the count itself.
  static constexpr int CLAN_BOSS_PRIVATE_CHALLENAGE_COUNT_KEY = 366;

  // Sounds
  static constexpr const char* SFX_BUTTON_CLICK_DEFAULT = "sfx_buttonclick";
  // Both tracks carry a folder in their names, while the click sound above is a bare name.
  static constexpr const char* BGM_BATTLE               = "Audio/BGM03";
  static constexpr const char* BGM_BATTLE_BOSS          = "Audio/BGM04";

  // Effects and animations
  static constexpr const char* EFFECT_BATTLE_ATTACK_FRIEND     = "ui-battle-002";
  static constexpr const char* EFFECT_BATTLE_ATTACK_ENEMY      = "ui-battle-003";
  static constexpr const char* EFFECT_BATTLE_HIT               = "ui-battle-001";
  // A pattern: with 1 for {0} it becomes ui-battle-010_1.
  static constexpr const char* EFFECT_UI_BATTLE_START          = "ui-battle-010_{0}";
  static constexpr const char* EFFECT_BORN_HERO                = "ui-battle-012";
  static constexpr const char* EFFECT_DISAPPEAR_HERO           = "ui-battle-015";
  // Shares its asset with EFFECT_BATTLE_ATTACK_FRIEND, so replacing that asset alters both.
  static constexpr const char* EFFECT_BATTLE_HALO_UNDERATTACK  = "ui-battle-002";
  // The same asset as EFFECT_BATTLE_HIT.
  static constexpr const char* EFFECT_BATTLE_HALO_UNDER_EFFECT = "ui-battle-001";
  // The same asset as EFFECT_BATTLE_ATTACK_ENEMY.
  static constexpr const char* EFFECT_BATTLE_HALO_ACTOR        = "ui-battle-003";
  static constexpr const char* EFFECT_BATTLE_SKILL_SELECTED    = "ui-battle-016";
  // The three deploy effects include their folder, unlike the battle effects above, so the two
  // kinds cannot be put behind one common prefix.
  static constexpr const char* EFFECT_DEPLOY_POS               = "Effect/ui_team_001";
  static constexpr const char* EFFECT_DEPLOY_POS_SELECT        = "Effect/ui_team_002";
  static constexpr const char* EFFECT_DEPLOY_POS_OVER          = "Effect/ui_team_003";
  // Spelled with underscores where the effects above have hyphens; the name has to match the asset
  // exactly.
  static constexpr const char* EFFECT_BATTLE_VICTORY           = "ui_battle_win_1";
  static constexpr const char* EFFECT_STAGE_SELECT             = "ui-runes-001";
  static constexpr const char* ANIM_BATTLE_VICTORY             = "BattleWinAnim_03";
  static constexpr const char* ANIM_BATTLE_LOSER               = "BattleLoserAnim";
  static constexpr const char* SCENE_NODE_BOSSANIM_START       = "Boss_anim_start";
  static constexpr const char* ANIM_IDLE_READY                 = "idle_ready";
  static constexpr const char* ANIM_IDLE                       = "idle";
  static constexpr const char* ANIM_STANDBY                    = "idle_standby";
  static constexpr const char* ANIM_START                      = "start";
  static constexpr const char* ANIM_DRESSROOM_STANDBY          = "dressroom_standby";
  static constexpr const char* ANIM_DRESSROOM_LEISURE          = "dressroom_leisure";
  static constexpr const char* ANIM_VERTIGO                    = "vertigo";
  static constexpr const char* PREFABE_HERO_SHADOW             = "shadow";

  // Where things hang on a character
  static constexpr const char* BONE_CHEST        = "n_Chest_point";
  static constexpr const char* BONE_BOX          = "n_Box_point";
  static constexpr const char* BONE_HEAD         = "n_Head_point";
  static constexpr const char* BONE_HAND_RIGHT   = "n_R_Hand_point";
  static constexpr const char* BONE_HAND_LEFT    = "n_L_Hand_point";
  static constexpr const char* BONE_TAIL         = "n_Tail_point";
  // Ends in "Point" with a capital P, unlike the names above it, which matters wherever names are
  // compared by case.
  static constexpr const char* BONE_WEAPON       = "n_Weapon_Point";
  static constexpr const char* BONE_ORIGIN       = "n_Origin";
  // A different node from BONE_HAND_LEFT: the weapon names begin with tag_, the hand names with
  // n_. The same goes for the right side.
  static constexpr const char* BONE_WEAPON_LEFT  = "tag_hand_left";
  static constexpr const char* BONE_WEAPON_RIGHT = "tag_hand_right";
  static constexpr const char* BONE_FOOT_CENTER  = "tag_foot_center";

  // Language keys
  static constexpr const char* TEXT_LOGIN                 = "TEXT_LOGIN";
  static constexpr const char* TEXT_RETRIEVE              = "TEXT_RETRIEVE";
  static constexpr const char* TEXT_FACEBOOK_LINKING      = "TEXT_FACEBOOK_LINKING";
  static constexpr const char* TEXT_FACEBOOK_LINK_OK      = "TEXT_FACEBOOK_LINK_OK";
  static constexpr const char* TEXT_FACEBOOK_LINK_ERROR   = "TEXT_FACEBOOK_LINK_ERROR";
  static constexpr const char* TEXT_CONNECTING            = "TEXT_CONNECTING";
  static constexpr const char* TEXT_FRIEND_INVITE_SUCCESS = "TEXT_FRIEND_INVITE_SUCCESS";
  static constexpr const char* TEXT_SEND                  = "TEXT_SEND";
  // From here on the constant's name and its key differ, here LANG_UI_FORGE and MENUID_FORGE.
  // Search the language table for the value, not for the name.
  static constexpr const char* LANG_UI_FORGE              = "MENUID_FORGE";
  static constexpr const char* LANG_UI_CLAIM              = "TEXT_CLAIM";
  static constexpr const char* LANG_UI_BOOST              = "UI_BOOST";
  static constexpr const char* LANG_NEED_ENERGY           = "TEXT_ENERGY_NOT_ENOUGH";
  // The key is worded for evolving, and the next one for enhancing equipment, though the constants
  // are named for general use. A change to either text shows wherever its constant is used.
  static constexpr const char* LANG_TIPS_NOT_ENOUGH_COIN  = "TEXT_EVOLVE_COIN_NOT_ENOUGH";
  static constexpr const char* LANG_TIPS_NOT_ENOUGH_GEM   = "TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH";
  static constexpr const char* LANG_UI_SKILLTYPE_PASSIVE  = "UI_SKILLTYPE_PASSIVE";
  static constexpr const char* LANG_UI_SKILLTYPE_ACTIVE   = "UI_SKILLTYPE_ACTIVE";
  static constexpr const char* LANG_TIPS_GOD_LOCKED       = "TIPS_GOD_ISLOCKED ";  // the blank belongs to it
  // Unlike the key before it, this one ends without a blank.
  static constexpr const char* LANG_TIPS_GOD_CD           = "TIPS_GOD_ISCD";

  // Colours of texts
  static constexpr const char* COLOR_CODE16_GREEN  = "#00FF00FF";
  static constexpr const char* COLOR_CODE16_RED    = "#FF0000FF";
  static constexpr const char* COLOR_BROWN         = "#462314FF";
  static constexpr const char* COLOR_WHITE         = "#FFFFFFFF";
  static constexpr const char* COLOR_GRAY          = "#808080FF";
  static constexpr const char* COLOR_BATTLE_CRIT   = "#FFC600FF";
  static constexpr const char* COLOR_BATTLE_HURT   = "#FF2424FF";
  // The same value as COLOR_CODE16_GREEN, but kept apart so that battle numbers can be recoloured
  // alone.
  static constexpr const char* COLOR_BATTLE_HEALTH = "#00FF00FF";
  static constexpr const char* COLOR_BATTLE_MISS   = "#C0C0C0FF";
  // The constellation colours have six digits and no alpha, so code that cuts off or replaces the
  // last two digits would damage the blue part.
  static constexpr const char* COLOR_CONSTELLATION_ACTIVE                = "#f5c76d";
  static constexpr const char* COLOR_CONSTELLATION_UNACTIVE              = "#b3956e";
  static constexpr const char* COLOR_CONSTELLATION_ACTIVE_COUPLE_TITLE   = "#ff9600";
  static constexpr const char* COLOR_CONSTELLATION_UNACTIVE_COUPLE_TITLE = "#f1e2d7";
  static constexpr const char* COLOR_CONSTELLATION_ACTIVE_COUPLE_EFF     = "#fff000";
  static constexpr const char* COLOR_CONSTELLATION_UNACTIVE_COUPLE_EFF   = "#e0c39b";

  // Headers of the game's protocol
  static constexpr const char* HTTP_HEADERS_KIV_TOKEN      = "kiv_token";
  static constexpr const char* HTTP_HEADERS_KIV_ID         = "kiv_id";
  static constexpr const char* HTTP_HEADERS_CLIENT_VERSION = "client_version";
  // The header's name is this single letter, so a search for the word "protocol" will not find it
  // in a request.
  static constexpr const char* HTTP_HEADERS_PROTOCOL_ID    = "p";
  // The standard HTTP header; the others in this group, apart from it, are the game's own
  // agreement with its server.
  static constexpr const char* HTTP_HEADERS_CONTENT_TYPE   = "Content-Type";
  static constexpr const char* HTTP_HEADERS_NODE           = "Node";
  static constexpr const char* HTTP_HEADERS_REGION         = "Region";
  static constexpr const char* HTTP_HEADERS_PLATFORM       = "Platform";
  static constexpr const char* HTTP_HEADERS_ENVIRONMENT    = "Environment";

  // Places
  static constexpr const char* UPDATE_DOWNLOAD_DIR    = "{0}_Update";
  // Only a relative name. GAME_UPDATE_ASSETS() turns it into a path below the engine's folder for
  // saved data.
  static constexpr const char* GAME_UPDATE_ASSETS_DIR = "game_assets";
  static constexpr const char* SKILL_VIDEO_URL        = "/kiv-files/movie/{0}.mp4";  // behind AppConfig::videoHost

  // Hosts and a key that the client does not use: scripts that do, set them.
  static inline std::string APP_HOST, APP_HOST_SECURE, STORAGE_HOST_ID, BUNDLE_DES_KEY;

  // Views, icons, preferences
  static constexpr const char* UI_VIEWID_MAIL       = "UI.MailPopUp";
  // A prefix, to be completed before it names an icon.
  static constexpr const char* SKILL_ICON_PRE       = "skill_";
  static constexpr const char* PLAYER_PREF_LANGUAGE = "PLAYER_PREF_LANGUAGE";
  static constexpr const char* AppId                = "kiv_dev";

  // clang-format on

  static constexpr Color rgb(int red, int green, int blue) {
    // Maps channels from 0..255 to 0..1 with full opacity: 255 gives 1 and 127 about 0.498. The
    // cast comes before the division, since integers would give 0 for all below 255. Values
    // outside the range are not clamped.
    return {float(red) / 255, float(green) / 255, float(blue) / 255, 1};
  }
  // Defined in GameConstants.cpp, as are the members below it. Initialisers of statics in other
  // source files must not read the lists or the map, because the order between files is not fixed.
  static const List<Color> QUALITY_COLOR;  ///< by the bgColor of a piece of equipment
  static const Color SetEffectHighColor, SetEffectNormalColor;

  static const List<GlobalCategory> EQUIP_CATEGORY;
  // JobWeapon reads this and covers jobs that have no entry.
  static const Map<HeroJobCategory, EquipWeaponType> JOB_WEAPONS;
  static const List<HeroJobCategory> MELEE_WEAPONS;
  // Two separate lists: the first holds four numbers, the second five, so an index for one need
  // not fit the other.
  static const List<int> HERO_TEAM_DEFAULT, EQUIP_RECALIBREATE_LOCK_ITEM_COUNT;
  static const List<std::string> PRELOAD_ASSETS;

  // Layers of the scene
  static int LAYER_GRAVE();
  // A function because the engine has to be asked for the number, which rules out use in a case
  // label or as a template argument.
  static int LAYER_MODEL();
  static int LAYER_BUILD();
  static int LAYER_AVATAR();
  static int LAYER_DRAMA();

  /// What heroes of a category fight with; NONE for those who fight without.
  static EquipWeaponType JobWeapon(HeroJobCategory job);
  /// The preview of a skill. The host comes from the settings; without one there are no previews.
  static std::string SkillVideoUrl(std::string_view host, std::string_view name);

  // For scripts
  static std::string GAME_UPDATE_ASSETS();
  static int LAYER_DEFAULT();
  static int LAYER_EFFECT();
  /// The attributes that hero views list, in the order of the table.
  static List<AttributeName> AttrInfos();
};

}  // namespace Kiv::Game
