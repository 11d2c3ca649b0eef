/*
 * Names the rows under which tunable numbers are looked up, so that callers need not write bare
 * row numbers. A constant is the key of a row and not the setting itself, which has to be read
 * through the lookup. Within each section the rows ascend, but across sections they overlap: eight
 * rows between 341 and 358 have two names. Before a row is given a new meaning, search the whole
 * list for its number, since the compiler accepts two constants with the same value.
 */
#pragma once

/// The tunable numbers of the game by their rows: GlobalParam(ConfigConstants::EQUIP_SLOT_COUNT). Some rows
/// have two names from different times; both read the same number.
namespace Kiv::Game::ConfigConstants {

// clang-format off

// Equipment and items
inline constexpr int INIT_ATTR_OPENSLOT_NEEDITEM              =  29;
// Rows 29 to 32 form two pairs, each with the amount in the row after the thing needed: 29 with
// 30, and 31 with 32.
inline constexpr int INIT_ATTR_OPENSLOT_NEEDITEM_AMOUNT       =  30;
inline constexpr int INIT_ATTR_OPENSLOT_NEEDCURRENCY          =  31;
inline constexpr int INIT_ATTR_OPENSLOT_NEEDCURRENCY_AMOUNT   =  32;
inline constexpr int INIT_EQUIP_RECALIBRATE_CURRENCY_TYPE     =  35;
// For the endings 2 to 5 the row is 34 plus the ending: 2 gives 36 and 5 gives 39. This does not
// hold for 1, as 34 + 1 = 35 is the row of the currency type.
inline constexpr int INIT_EQUIP_RECALIBRATE_CURRENCY_AMOUNT2  =  36;
inline constexpr int INIT_EQUIP_RECALIBRATE_CURRENCY_AMOUNT3  =  37;
inline constexpr int INIT_EQUIP_RECALIBRATE_CURRENCY_AMOUNT4  =  38;
inline constexpr int INIT_EQUIP_RECALIBRATE_CURRENCY_AMOUNT5  =  39;
inline constexpr int ITEM_DEFINE_JEWEL_UPGRADE                = 210;
inline constexpr int EQUIP_SLOT_COUNT                         = 216;
inline constexpr int EQUIP_STAR_PARAM                         = 222;
inline constexpr int RUNE_MAX_CHANGE_COUNT                    = 224;
inline constexpr int EQUIP_RECALIBRATE_ITEM                   = 230;
inline constexpr int EQUIP_RECALIBRATE_LOCK_ITEM              = 231;

// Shops
inline constexpr int INIT_SHOP_RESETPRICE                     =  54;
inline constexpr int INIT_SHOP_RESETTIME                      =  55;
inline constexpr int BLACK_MARKET_DELAY                       = 260;
inline constexpr int PVP_SHOP_REFRESH_TIME                    = 305;
inline constexpr int PVP_SHOP_OPEN_TIME                       = 310;
inline constexpr int SHOP_BLACK_HIGH_LEVEL                    = 335;
inline constexpr int SHOP_BLACK_HIGH_CHAPTER                  = 336;
inline constexpr int SHOP_BLACK_HIGH_STAGE                    = 337;
// Row 341 is also `WISHING_LOTTERY_COINS_COMMON`, so a change to the row reaches both the shop and
// wishing.
inline constexpr int SHOP_PUCHASE_REWARDS                     = 341;
// Shares row 342 with `WISHING_LOTTERY_COINS_UNIQUE`.
inline constexpr int SHOP_DAILY_REWARDS                       = 342;
// Shares row 343 with `WISHING_LOTTERY_COINS_CARE`.
inline constexpr int SHOP_TOTAL_REWARDS                       = 343;

// Battle
inline constexpr int INIT_CONFIG_FIGHTRATIO_NONE              = 200;
// The rows of this group run without a gap from NONE at 200 to ELEMENT at 208, so another one
// cannot follow in sequence: 209 is free in this list, but 210 is taken by
// `ITEM_DEFINE_JEWEL_UPGRADE`.
inline constexpr int INIT_CONFIG_FIGHTRATIO_SWORD             = 201;
inline constexpr int INIT_CONFIG_FIGHTRATIO_DAGGER            = 202;
inline constexpr int INIT_CONFIG_FIGHTRATIO_STAFF             = 203;
inline constexpr int INIT_CONFIG_FIGHTRATIO_LANCE             = 204;
inline constexpr int INIT_CONFIG_FIGHTRATIO_FIST              = 205;
inline constexpr int INIT_CONFIG_FIGHTRATIO_BOW               = 206;
inline constexpr int INIT_CONFIG_FIGHTRATIO_GUN               = 207;
inline constexpr int INIT_CONFIG_FIGHTRATIO_ELEMENT           = 208;
inline constexpr int FocusForward                             = 217;
inline constexpr int FocusHeight                              = 218;
inline constexpr int MaxBuffCount                             = 219;
inline constexpr int BATTLE_READY_TIME                        = 256;

// Missions
inline constexpr int INIT_CONFIG_DAYMISSION_MAXNUM            = 261;
inline constexpr int CONFIG_INIT_MISSIONREF_FREE              = 262;
inline constexpr int CONFIG_INIT_MISSIONREF_PRICE             = 263;
inline constexpr int CONFIG_INIT_MISSIONREF_MAXCOMPLISH       = 264;

// Clan hunting and the world boss
inline constexpr int WORLDBOSS_MAX_FREE_COUNT                 = 220;
inline constexpr int WORLDBOSS_BUY_GEM                        = 221;

// Arena
inline constexpr int ARENA_OPEN_TIME_1                        = 270;
// Opening and closing rows alternate. Pair n opens at row 268 + 2n and closes at the next: pair 2
// has 272 and 273.
inline constexpr int ARENA_CLOSE_TIME_1                       = 271;
inline constexpr int ARENA_OPEN_TIME_2                        = 272;
inline constexpr int ARENA_CLOSE_TIME_2                       = 273;
inline constexpr int PVP_DEFENSE_CD                           = 303;
inline constexpr int PVP_ENERGY_MAX                           = 311;
inline constexpr int PVP_ENERGY_RECOVERY_TIME                 = 312;
inline constexpr int PVP_ENERGY_COST                          = 313;

// Account and home
inline constexpr int AVATAR_AMOUNT                            = 281;
inline constexpr int GOLD_MINE_CYCLE                          = 282;
inline constexpr int ENERGY_SELF_RECOVERY_TIME                = 284;
inline constexpr int ROTISSERIE_CYCLE                         = 288;
inline constexpr int MINE_PRODUCE_TIME                        = 292;
inline constexpr int SPPED_UP_GEM_SECOND                      = 297;
inline constexpr int ACCOUNT_RENAME_PAY                       = 299;
inline constexpr int COMMUNITY_GEM_ICON                       = 314;

// Wishing
inline constexpr int WISH_CRYSTAL_COST_ONE                    = 293;
// The cost for ten has a row of its own, right after that for one, so the two can be tuned apart.
inline constexpr int WISH_CRYSTAL_COST_TEN                    = 294;
inline constexpr int WISH_GEM_COST_ONE                        = 295;
inline constexpr int WISH_GEM_COST_TEN                        = 296;
inline constexpr int WISH_COST_COIN_ONCE                      = 319;
inline constexpr int WISH_COST_COIN_TEN                       = 320;
inline constexpr int WISH_COST_GEM_TICKET                     = 321;
inline constexpr int WISH_COST_TICKET                         = 322;
inline constexpr int WISH_COST_EXCHANGE                       = 323;
// The lottery rows run from 341 to 348, first three for coins and then five for gems. The first
// five of them are shared with shops and friends.
inline constexpr int WISHING_LOTTERY_COINS_COMMON             = 341;
inline constexpr int WISHING_LOTTERY_COINS_UNIQUE             = 342;
inline constexpr int WISHING_LOTTERY_COINS_CARE               = 343;
// Row 344 is also `FRIEND_BIND_MAIL`.
inline constexpr int WISHING_LOTTERY_GEM_COMMON               = 344;
// Row 345 is also `FRIEND_BIND_REWARD_DAILY_MAX`.
inline constexpr int WISHING_LOTTERY_GEM_UNIQUE               = 345;
inline constexpr int WISHING_LOTTERY_GEM_RARE                 = 346;
inline constexpr int WISHING_LOTTERY_GEM_EPIC                 = 347;
inline constexpr int WISHING_LOTTERY_GEM_LEGENDARY            = 348;
// Blue tickets take rows 349 to 353 and purple ones 354 to 358, both in the order weapon, head,
// body, arms, legs. The purple row is thus the blue one plus 5: head has 350 and 355. Keep both
// orders alike if anything is computed from this distance.
inline constexpr int WISHING_BLUE_TICKET_WEAPON               = 349;
// Row 350 is also `FRIEND_INVITE_TIME`.
inline constexpr int WISHING_BLUE_TICKET_HEAD                 = 350;
inline constexpr int WISHING_BLUE_TICKET_BODY                 = 351;
inline constexpr int WISHING_BLUE_TICKET_ARMS                 = 352;
inline constexpr int WISHING_BLUE_TICKET_LEGS                 = 353;
// Row 354 is also `PAGODA_HERO_TOP_UP_HP`.
inline constexpr int WISHING_PURPLE_TICKET_WEAPON             = 354;
inline constexpr int WISHING_PURPLE_TICKET_HEAD               = 355;
inline constexpr int WISHING_PURPLE_TICKET_BODY               = 356;
inline constexpr int WISHING_PURPLE_TICKET_ARMS               = 357;
// Row 358 is also `PAGODA_OPEN_TIME`.
inline constexpr int WISHING_PURPLE_TICKET_LEGS               = 358;

// VIP
inline constexpr int VIP_ENERGY_INC                           = 328;
inline constexpr int VIP_ARENA_ENERGY_INC                     = 329;
inline constexpr int VIP_ADD_DUNGEON_COUNT                    = 330;

// Friends
inline constexpr int FRIEND_LIST_MAX                          = 339;
inline constexpr int FRIEND_APPLY_LIST_MAX                    = 340;
// From here on three of the friends' rows, 344, 345 and 350, fall into the range of wishing. The
// two before them, 339 and 340, end just below it.
inline constexpr int FRIEND_BIND_MAIL                         = 344;
inline constexpr int FRIEND_BIND_REWARD_DAILY_MAX             = 345;
inline constexpr int FRIEND_INVITE_TIME                       = 350;

// Climbing tower
inline constexpr int PAGODA_HERO_TOP_UP_HP                    = 354;
// Read by the purple leg ticket as well. The next two rows, 359 and 360, lie beyond the range of
// wishing and have one name each.
inline constexpr int PAGODA_OPEN_TIME                         = 358;
inline constexpr int PAGODA_REFRESH_TIME                      = 359;
inline constexpr int PAGODA_MAX_LEVEL                         = 360;

// Clans
inline constexpr int CLAN_CREATE_GEM                          = 361;
// The three donation rows follow each other from 371 to 373, apart from the clan row at 361.
inline constexpr int CLAN_ACTIVITY_DONATE_WOOD                = 371;
inline constexpr int CLAN_ACTIVITY_DONATE_STONE               = 372;
inline constexpr int CLAN_ACTIVITY_DONATE_IRON                = 373;

// clang-format on

}  // namespace Kiv::Game::ConfigConstants
