// Servers may send these by name in place of the number, and forms write them so.
#include "engine/core/class_tables.h"
#include "net/records/ArenaTopics.h"
#include "net/records/Buildings.h"
#include "net/records/Clans.h"
#include "net/records/Friends.h"
#include "net/records/Heroes.h"
#include "net/records/Items.h"
#include "net/records/Mails.h"
#include "net/records/Missions.h"
#include "net/records/Teams.h"

// Each entry pairs an enum with the names of its values, odd spellings such as Slient and READED
// included, so renaming a value means changing it here too. No numbers stand here: LOCK of
// BUILD_STATUS is 1 because Buildings.h says so. A name has meaning only together with its enum,
// since NONE and NORMAL occur in several: NORMAL belongs to both BUILD_STATUS and StageLevel.
// HeroJob has ASSASSIN where HeroJobCategory has JOB_ASSASIN. The bound Max is listed like the
// other values in the four clan enums that declare it.
ENGINE_ENUM(Kiv::Battle3::ActorType, (None, Hero, Monster, Boss, NPC))
ENGINE_ENUM(
    Kiv::Game::Enum::AttributeName,
    (None, Defence, Dexterity, Damage, BasicCritMult, Hp, Atk, Armor, Accuracy, Speed, Evasion, Crit,
     CritMult, DamageReduce, DamageIncrease, ADD_CURE, REDUCE_CURE, DMG_CLEAR, CurrentHp, Shield, CURR_HP,
     CURR_ATK, CURR_ARM, CURR_ACCURACY, CURR_SPD, CURR_EVASION, CURR_CRIT, CURR_CRIT_DMG_MULT, CURR_DMG,
     CURR_REDUCEDMG, CURR_ADD_DMG, CURR_ADD_CURE, CURR_REDUCE_CURE, CURR_DMG_CLEAR, CURR_RAGE, Invisible,
     Taunt, Slient, Freezing, Puzzle, Stone, Dizzy, STATUS_CONFUSION, STATUS_FREEZE, STATUS_SCOFF,
     STATUS_DIZZ, STATUS_DIE, STATE_CLEAR, STATUS_INVISIBLE, INC_HP, INC_ATK, INC_ARM, INC_ACC, INC_SPD,
     INC_EVA, INC_CRIT, INC_CRITDMGMULT, INC_REDUCEDMG, HALO_FIRE, HALO_WATER, HALO_WOOD))
ENGINE_ENUM(NSThirdSDK::AuthType, (None, Guest, Facebook, Instagram, Google, WeChat, QQ, XiaoMi, DeviceID))
ENGINE_ENUM(Kiv::Model::Dao::BattleCommand, (NONE, ATTACK, SKILL))
ENGINE_ENUM(Kiv::Config::BUILD_CATEGORY,
            (NONE, CASTLE, GUILD, COMBINE, IRON, STONE, WOOD, GOLDMINE, ROTISSERIE, JEWEL, ALTAR, BLACKMARKET,
             QUEST, ARENA, RUINS, ACHIEVEMENT, FRIEND, BAG, MAIL, BLACKSMITH, ASTROLOGY))
ENGINE_ENUM(Kiv::Model::Dao::BUILD_STATUS, (NORMAL, LOCK, BUILDING, LOCK_ACTIVE, CAN_BUILD))
ENGINE_ENUM(Kiv::Game::Enum::CharacterGender, (NONE, MALE, FEMALE))
ENGINE_ENUM(Kiv::Model::Dao::ClanMemberTitleDefine,
            (NONE, KNIGHT, JAZZ, BARON, VISCOUNT, EARL, MARQUIS, DUKE, GRANDDUKE, Max))
ENGINE_ENUM(Kiv::Model::Dao::ClanPosition, (MEMBER_POSITION, SECOND_BOSS_POSITION, BOSS_POSITION, Max))
ENGINE_ENUM(Kiv::Model::Dao::ClanRecruitConditionType, (NOT_CONDITION, LEVEL_CONDITION, BUILD_CONDITION, Max))
ENGINE_ENUM(Kiv::Model::Dao::ClanRecruitSetUp, (AUTO, MANUAL, Max))
ENGINE_ENUM(Kiv::Model::Dao::EquipAttrValueType, (NONE, BASIC, AFFIX))
ENGINE_ENUM(Kiv::Game::Enum::EquipWeaponType,
            (NONE, SWORD, DAGGER, WAND, SHIELD, FIST, BOW, GUN, ELEMENT, NPC_LANCESWEAPON, NPC_GIFREWEAPON,
             NPC_DOOKIWEAPON, NPC_TIKKIWEAPON, NPC_NOELLEWEAPON, NPC_SAFIYAWEAPON))
ENGINE_ENUM(Kiv::Model::Dao::FamilyApplyStatus, (INIT_STATUS, AGREE_STATUS, REFUSE_STATUS))
ENGINE_ENUM(GodState, (Unlocked, UnlockableByFree, LockedByTempleLevel, UnlockableByGem))
ENGINE_ENUM(
    Kiv::Game::Enum::HeroJob,
    (NONE, WARRIOR, BERSERKER, GLADIATOR, ASSASSIN, PIRATE, NINJA, PYROMANCER, ELEMENTALIST, NECROMANCER,
     LANCER, PALADIN, GRAGOON, HUNTER, ROGUE, TRAPPER, PRIEST, PUNISHER, ARCHON, NPCJOB_LANCE, NPCJOB_GIFRE,
     NPCJOB_DOOKI, NPCJOB_TIKKI, NPCJOB_NOELLE, NPCJOB_SAFIYA))
ENGINE_ENUM(Kiv::Game::Enum::HeroJobCategory,
            (NONE, JOB_SAMURAI, JOB_ASSASIN, JOB_WITCH, JOB_KNIGHT, JOB_RANGER, JOB_PRIEST, JOB_NPC_LANCE,
             JOB_NPC_GIFRE, JOB_NPC_DOOKI, JOB_NPC_TIKKI, JOB_NPC_NOELLE, JOB_NPC_SAFIYA, JOB_NPC_AMORETTE))
ENGINE_ENUM(Kiv::Game::Enum::MailStatus, (NONE, UNREAD, READED, CLAIMED))
ENGINE_ENUM(Kiv::Game::Enum::MailType, (NONE, NOTICE, ARENA, SHOP))
ENGINE_ENUM(Kiv::Config::MissionType, (NONE, MAIN, SPECIAL, BRANCH, DAILY))
ENGINE_ENUM(Kiv::Config::RewardCategory, (NONE, EQUIPMENT, ITEM, CURRENCY, BUNDLE, CONSTELLATION_PIECE))
ENGINE_ENUM(Kiv::Model::Dao::RuneSlotShapeEnum, (NONE, TRIANGLE, CIRCLE, SQUARE, SKILL))
ENGINE_ENUM(
    Kiv::Model::Dao::ScheduleTypes,
    (NONE, FORGE, BUILD, POTION, BUFF, TRAIN, SUMMONGOD, SCHEDULE_TYPE_BLACK_SHOP, SCHEDULE_TYPE_ARENA_SHOP))
ENGINE_ENUM(Kiv::Model::Dao::SmithPositionType, (SELF, SELF_FRIEND, FRIEND_SELF))
ENGINE_ENUM(Kiv::Model::Dao::SmithStatus, (NONE, FORGING, READY))
ENGINE_ENUM(Kiv::Game::Enum::StageLevel, (NONE, EASY, NORMAL, HARD))
ENGINE_ENUM(Kiv::Model::Dao::TopicPlayingType, (NONE, DETAIL, GENERATE))
