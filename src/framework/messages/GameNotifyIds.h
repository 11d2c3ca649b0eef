#pragma once
#include "framework/messages/NotifyId.h"

/// The messages of the game; those that only scripts use stand in ScriptNotifyIds.h. The name says what code
/// calls one, the text is what scripts and logs know. C2S_ asks for a request to the server, S2C_ tells its
/// result, SHOW_ opens a view, REFRESH_ and RED* ask views to look again.
///
/// Behind each stands what it carries, in this order. What is in [brackets] may be missing, and -> is what
/// its callback gets. The jump point that posts a message comes along as ConfigJumpPoint.
namespace Kiv::Notify::GameNotifyIds {

using LumoSDK::Notification::NotifyId;

// clang-format off
inline constexpr NotifyId SCENE_LOCK                                  {"SCENE_LOCK"};                           // [who waits; the lock ends with it]
inline constexpr NotifyId SCENE_UNLOCK                                {"SCENE_UNLOCK"};                         // [whom the lock named]
inline constexpr NotifyId SCENE_LOCK_IMME                             {"SCENE_LOCK_IMME"};                      // [who waits; the lock ends with it]
inline constexpr NotifyId SCENE_SHOWPOPMSG                            {"SCENE_POPMSG"};                         // text or language key
inline constexpr NotifyId SCENE_SHOWTIPS                              {"SCENE_SHOWTIPS"};                       // ShowTipsData
inline constexpr NotifyId SCENE_SHOW_EQUIP_DETAIL_INFO                {"SCENE_SHOW_EQUIP_DETAIL_INFO"};         // ShowTipsData
inline constexpr NotifyId SCENE_HIDETIPS                              {"SCENE_HIDETIPS"};
inline constexpr NotifyId SCENE_PLAYSFX                               {"SCENE_SFX"};                            // SoundNotifyArg, or a sound's name
inline constexpr NotifyId HIDE_SCREEN_LOADING                         {"HIDE_SCREEN_LOADING"};
inline constexpr NotifyId SHOW_CHECK_IN                               {"SHOW_CHECK_IN"};                        // [ConfigJumpPoint with the tab]
inline constexpr NotifyId SHOW_MAIL                                   {"SHOW_MAIL"};
inline constexpr NotifyId SHOW_INVENTORY                              {"SHOW_INVENTORY"};
inline constexpr NotifyId SHOW_SETTING                                {"SHOW_SETTING"};
inline constexpr NotifyId SHOW_MISSION                                {"SHOW_MISSION"};                         // [ConfigJumpPoint with the tab]
inline constexpr NotifyId SHOW_CONFIRM_DIALOG                         {"SHOW_CONFIRM_DIALOG"};                  // ConfirmMessage
inline constexpr NotifyId SHOW_BUY_DIALOG                             {"SHOW_BUY_DIALOG"};                      // BuyMessage
inline constexpr NotifyId SHOW_QUICK_BUY_DIALOG                       {"SHOW_QUICK_BUY_DIALOG"};                // QuickBuyMessage; always refused
inline constexpr NotifyId SHOW_GOLD_CONFIRM_DIALOG                    {"SHOW_GOLD_CONFIRM_DIALOG"};             // GoldConfirmMessage
inline constexpr NotifyId SHOW_POPUP_MSG                              {"SHOW_POPUP_MSG"};                       // text or language key
inline constexpr NotifyId SHOW_POPUP_OKCANCEL_MSG                     {"SHOW_POPUP_OKCANCEL_MSG"};              // PopupOkCancelNotifyArg
inline constexpr NotifyId SHOW_NET_ERROR_POPUP_MSG                    {"SHOW_NET_ERROR_POPUP_MSG"};             // ConfirmMessage
inline constexpr NotifyId SHOW_NET_ERROR_QUIT                         {"SHOW_NET_ERROR_QUIT"};                  // ConfirmMessage, or a text
inline constexpr NotifyId SHOW_MISSION_SIDE_PANEL                     {"SHOW_MISSION_SIDE_PANEL"};
inline constexpr NotifyId SHOW_EQUIP_EXTRACT                          {"SHOW_EQUIP_EXTRACT"};
inline constexpr NotifyId BUILDING_FOCOUS                             {"BUILDING_FOCOUS"};                      // whether the camera is at a building
inline constexpr NotifyId PLAY_DRAMA                                  {"PLAY_DRAMA"};                           // dramaId, or DramaMessage
inline constexpr NotifyId STOP_DRAMA                                  {"STOP_DRAMA"};
inline constexpr NotifyId PLAY_DRAMA_COMPLETE                         {"PLAY_DRAMA_COMPLETE"};                  // dramaId
inline constexpr NotifyId SHOW_JEWEL_PANEL                            {"SHOW_JEWEL_PANEL"};                     // HomePopMenuId
inline constexpr NotifyId SHOW_HEROLIST                               {"SHOW_HEROLIST"};
inline constexpr NotifyId SHOW_ARMORY                                 {"SHOW_ARMORY"};                          // ConfigJumpPoint: which hero, which tab
inline constexpr NotifyId SHOW_NPCPANEL                               {"SHOW_NPCPANEL"};
inline constexpr NotifyId SHOW_NPCOBTAINPANEL                         {"SHOW_NPCOBTAINPANEL"};                  // the new DAONPC
inline constexpr NotifyId SHOW_NPCMODELDETAILPANEL                    {"SHOW_NPCMODELDETAILPANEL"};             // ConfigNPCInfo
inline constexpr NotifyId SHOW_HEROJOBCHOICE                          {"SHOW_HERO_JOB_CHOICE"};                 // [DAOHero]
inline constexpr NotifyId SHOW_HEROSUBJOBCHOICE                       {"SHOW_HERO_SUBJOB_CHOICE"};              // DAOHero
inline constexpr NotifyId SHOW_HEROSKILL                              {"SHOW_HEROSKILL"};                       // [DAOHero]
inline constexpr NotifyId SHOW_COMBINE                                {"SHOW_COMBINE"};                         // [HomePopMenuId]
inline constexpr NotifyId SHOW_RESOLVE                                {"SHOW_RESOLVE"};
inline constexpr NotifyId REFRESH_HOME_BUTTONS                        {"REFRESH_HOME_BUTTONS"};
inline constexpr NotifyId REDDOT_SHOP                                 {"SET_SHOP_REDDOT"};                      // FunctionID
inline constexpr NotifyId SHOW_EXIT_GAME_DIALOG                       {"SHOW_EXIT_GAME_DIALOG"};
inline constexpr NotifyId CLOSE_ACTIVITY_PANEL                        {"CLOSE_ACTIVITY_PANEL"};
inline constexpr NotifyId SHOW_DEPLOY                                 {"SHOW_DEPLOY"};                          // BattleNotifyArg
inline constexpr NotifyId SHOW_FORMATION                              {"SHOW_FORMATION"};                       // ShowFormationArg
inline constexpr NotifyId SHOW_CLIMING_TOWER_DEPLOY                   {"SHOW_CLIMING_TOWER_DEPLOY"};
inline constexpr NotifyId SHOW_QUEST                                  {"SHOW_QUEST"};                           // [ConfigJumpPoint with the stage]
inline constexpr NotifyId SHOW_DUNGEON                                {"SHOW_DUNGEON"};
inline constexpr NotifyId SHOW_ARENA                                  {"SHOW_ARENA"};
inline constexpr NotifyId SHOW_EQUIP                                  {"SHOW_EQUIP"};                           // [EquipPanelNotifyArg, DAOEquipment or ConfigJumpPoint]
inline constexpr NotifyId SHOW_GETWAY                                 {"SHOW_GETWAY"};                          // CombineNeedItemData; -> when he is back
inline constexpr NotifyId SHOW_LACK_ITEM                              {"SHOW_LACK_ITEM"};                       // list of CombineNeedItemData
inline constexpr NotifyId SHOW_GOD                                    {"SHOW_GOD"};
inline constexpr NotifyId SHOW_HOME                                   {"SHOW_HOME_MAIN"};
inline constexpr NotifyId REFRESH_PANEL                               {"REFRESH_PANEL"};                        // [FuncPanelType: only this one]
inline constexpr NotifyId REDDOT_MISSION                              {"REFRESH_MISSION_NEW"};
inline constexpr NotifyId SHOW_ACHIEVEMENT                            {"SHOW_ACHIEVEMENT"};
inline constexpr NotifyId SHOW_FRIEND                                 {"SHOW_FRIEND"};
inline constexpr NotifyId RED_FRIEND                                  {"RED_FRIEND"};                           // count of requests for friendship
inline constexpr NotifyId SHOW_FIND_INVITE_CODE                       {"SHOW_FIND_INVITE_CODE"};
inline constexpr NotifyId SHOW_CLANINFO                               {"SHOW_CLANINFO"};
inline constexpr NotifyId SHOW_CLANMAINPANEL                          {"SHOW_FAMILYMAINPANEL"};
inline constexpr NotifyId SHOW_CLANMEMBERMANPANEL                     {"SHOW_CLANMEMBERMANPANEL"};
inline constexpr NotifyId SHOW_CLANINHERITANCETEMPLE                  {"SHOW_CLANINHERITANCETEMPLE"};
inline constexpr NotifyId SHOW_CLANMISSION                            {"SHOW_CLANMISSION"};
inline constexpr NotifyId SHOW_CLANHOLLOWHUNT                         {"SHOW_CLANHOLLOWHUNT"};                  // [ConfigJumpPoint with the tab]
inline constexpr NotifyId SHOW_CLANSECRETWAREHOUSE                    {"SHOW_CLANSECRETWAREHOUSE"};
inline constexpr NotifyId SHOW_CLANUPGRADE                            {"SHOW_CLANUPGRADE"};                     // [ConfigJumpPoint: ClanMainBuildId, ClanHuntingType]
inline constexpr NotifyId SHOW_CLANRULE                               {"SHOW_CLANRULE"};                        // text or language key
inline constexpr NotifyId UPDATE_CLANDATA                             {"UPDATE_CLANDATA"};
inline constexpr NotifyId UPDATE_RES_START                            {"UPDATE_RES_START"};
inline constexpr NotifyId UPDATE_RES_COMPLETE                         {"UPDATE_RES_COMPLETE"};
inline constexpr NotifyId SHOW_SLASH_DIALOG                           {"SHOW_SLASH_DIALOG"};                    // SlashDialogMsg
inline constexpr NotifyId LOGIN                                       {"SHOW_LOGIN"};
inline constexpr NotifyId SHOW_ANNOUNCEMENT                           {"SHOW_ANNOUNCEMENT"};
inline constexpr NotifyId ANNOUNCEMENT_ACQUIRED                       {"ANNOUNCEMENT_ACQUIRED"};
inline constexpr NotifyId NETWORK_ERR                                 {"NET_ERROR"};                            // HttpResponse
inline constexpr NotifyId NETWORK_PROTOCOL_ERR                        {"PROTOCOL_ERROR"};                       // HttpResponse
inline constexpr NotifyId NETWORK_ERR_RETRY                           {"NET_RETRY"};
inline constexpr NotifyId NETWORK_DISCONNECT                          {"NET_DISCONNECT"};                       // HttpResponse
inline constexpr NotifyId NETWORK_CONNECTED                           {"NET_CONNECTED"};
inline constexpr NotifyId NETWORK_TIMEOUT                             {"NET_TIMEOUT"};                          // HttpResponse
inline constexpr NotifyId NETWORK_RETRY_MAX                           {"NET_RETRYMAX"};
inline constexpr NotifyId REQUEST_SUCCEEDED                           {"REQUEST_SUCCEEDED"};                    // protocol
inline constexpr NotifyId SEND_UNHEARD                                {"SEND_UNHEARD"};                         // before a new battle
inline constexpr NotifyId FORGET_RESULTS                              {"FORGET_RESULTS"};                       // the server has taken a new battle in their place
inline constexpr NotifyId LOGOUT_SUCCESS                              {"LOGOUT_SUCCESS"};
inline constexpr NotifyId C2S_GAME_SPEEDUP                            {"C2S_Game_Speedup"};                     // scheduleId, SpeedBuildType, itemId -> reply
inline constexpr NotifyId S2C_ACCOUNT_LOGIN                           {"S2C_Account_Login"};
inline constexpr NotifyId S2C_ACCOUNT_DAYFLAG                         {"S2C_ACCOUNT_DAYFLAG"};
inline constexpr NotifyId C2S_HERO_CREATE                             {"C2S_Hero_Create"};                      // DAOHero
inline constexpr NotifyId S2C_HERO_CREATE                             {"S2C_Hero_Create"};                      // true
inline constexpr NotifyId S2C_HERO_LEVEL_UP                           {"S2C_HERO_LEVEL_UP"};                    // DAOHero
inline constexpr NotifyId C2S_HERO_MODIFY                             {"C2S_Hero_Modify"};
inline constexpr NotifyId S2C_HERO_MODIFY                             {"S2C_Hero_Modify"};                      // true
inline constexpr NotifyId C2S_SYNC_ACCOUNT_BASIC                      {"C2S_SYNC_ACCOUNT_BASIC"};               // -> reply
inline constexpr NotifyId S2C_HERO_CHANGEJOB                          {"S2C_HERO_CHANGEJOB"};
inline constexpr NotifyId S2C_FRIEND_CHANGED                          {"S2C_FRIEND_CHANGED"};
inline constexpr NotifyId NEWBIE_GUIDE_CHECK_TRIGGER_TIME             {"NEWBIE_GUIDE_CHECK_TRIGGER_TIME"};      // NewbieGuideTriggerTimeType, up to 4 numbers
inline constexpr NotifyId NEWBIE_GUIDE_TRIGGER                        {"NEWBIE_GUIDE_TRIGGER"};                 // lessonId, its first step from 1
inline constexpr NotifyId NEWBIE_GUIDE_COMPLETE_INNER                 {"NEWBIE_GUIDE_COMPLETE_INNER"};          // lessonId
inline constexpr NotifyId NEWBIE_GUIDE_COMPLETE                       {"NEWBIE_GUIDE_COMPLOETE"};               // lessonId
inline constexpr NotifyId NEWBIE_GUIDE_SPECIAL_COMPLETE               {"NEWBIE_GUIDE_SPECIAL_COMPLETE"};        // NewbieGuideCompCondType, 2 numbers
inline constexpr NotifyId C2S_NEWBIE_GUIDE_SAVE_POINT                 {"C2S_NEWBIE_GUIDE_SAVE_POINT"};          // lessonId, what the player chose -> reply
inline constexpr NotifyId PANEL_LOADING_COMPLETE                      {"PANEL_LOADING_COMPLETE"};               // FuncPanelType
inline constexpr NotifyId NEWBIE_GUIDE_PAUSE                          {"NEWBIE_GUIDE_PAUSE"};                   // NewbieGuideScriptType of the step
inline constexpr NotifyId NEWBIE_GUIDE_SHOW_MASK                      {"NEWBIE_GUIDE_SHOW_MASK"};
inline constexpr NotifyId BATTLE_EFFECT_COMPLETE                      {"BATTLE_EFFECT_COMPLETE"};
inline constexpr NotifyId NEWBIE_GUIDE_WEAK_TRIGGER                   {"NEWBIE_GUIDE_WEAK_TRIGGER"};            // hintId
inline constexpr NotifyId NEWBIE_GUIDE_WEAK_COMPLETE                  {"NEWBIE_GUIDE_WEAK_COMPLETE"};           // NewbieGuideWeakCompCondType, 2 numbers
inline constexpr NotifyId NEWBIE_GUIDE_WEAK_BREAK                     {"NEWBIE_GUIDE_WEAK_BREAK"};              // hintId
inline constexpr NotifyId NEWBIE_GUIDE_WEAK_EFFECT_DESTROY            {"NEWBIE_GUIDE_WEAK_EFFECT_DESTROY"};     // hintId
inline constexpr NotifyId C2S_EQUIP_CHANGE                            {"C2S_Equip_Change"};                     // heroId, pieceIds by EquipSlotEnum, DressType -> reply
inline constexpr NotifyId S2C_ITEM_SELL                               {"S2C_Item_Sell"};
inline constexpr NotifyId C2S_SKILL_CHANGE                            {"C2S_SKILL_CHANGE"};                     // heroId, skillId, position, type, HeroJob, DeployType -> reply
inline constexpr NotifyId C2S_OBTAIN_NPC                              {"C2S_OBTAIN_NPC"};                       // NPCId
inline constexpr NotifyId S2C_HERO_UPDATE                             {"S2C_Hero_Update"};                      // DAOHero
inline constexpr NotifyId S2C_EQUIP_UPDATE                            {"S2C_EQUIP_UPDATE"};                     // DAOEquipment
inline constexpr NotifyId S2C_EQUIP_UPDATE_UPGRADE                    {"S2C_EQUIP_UPDATE_UPGRADE"};             // DAOEquipment
inline constexpr NotifyId S2C_EQUIP_UPDATE_ENHANCE                    {"S2C_EQUIP_UPDATE_ENHANCE"};             // DAOEquipment
inline constexpr NotifyId S2C_SKILL_TALENT_ENHANCE                    {"S2C_SKILL_TALENT_ENHANCE"};             // SkillTalentEnhanceArg
inline constexpr NotifyId TEAM_CHANGE                                 {"TEAM_CHANGE"};
inline constexpr NotifyId TEAM_CHANGE2NEWBIE                          {"TEAM_CHANGE2NEWBIE"};
inline constexpr NotifyId C2S_BATTLE_FIGHT                            {"C2S_Battle_Fight"};                     // BattleNotifyArg -> reply
inline constexpr NotifyId S2C_BATTLE_FIGHT                            {"S2C_Battle_Fight"};                     // BattleNotifyArg
inline constexpr NotifyId C2S_PVE_BATTLE_FIGHT                        {"C2S_PVE_BATTLE_FIGHT"};                 // stageId -> reply
inline constexpr NotifyId C2S_DUNGENON_BATTLE_FIGHT                   {"C2S_DUNGENON_BATTLE_FIGHT"};            // dungeonId -> reply
inline constexpr NotifyId C2S_HIDDEN_BATTLE_FIGHT                     {"C2S_HIDDEN_BATTLE_FIGHT"};              // stageId -> reply
inline constexpr NotifyId C2S_BATTLE_QUIT                             {"C2S_Battle_Quit"};                      // BattleType -> reply
inline constexpr NotifyId S2C_BATTLE_QUIT                             {"S2C_Battle_Quit"};
inline constexpr NotifyId C2S_BATTLE_FIGHT_RETRY                      {"C2S_Battle_Fight_Retry"};               // stageId
inline constexpr NotifyId S2C_BATTLE_FIGHT_RETRY                      {"S2C_Battle_Fight_Retry"};
inline constexpr NotifyId C2S_BATTLE_CALL_SUMMONGOD                   {"C2S_CallSummonGod"};                    // godId, BattleType -> reply
inline constexpr NotifyId S2C_BATTLE_CALL_SUMMONGOD                   {"S2C_CallSummonGod"};
inline constexpr NotifyId C2S_ACCOUNT_RENAME                          {"C2S_Account_Rename"};                   // the new name
inline constexpr NotifyId S2C_ACCOUNT_RENAME                          {"S2C_Account_Rename"};
inline constexpr NotifyId C2S_ACCOUNT_CHANGEICON                      {"C2S_Account_ChangeIcon"};               // list of two: icon, border
inline constexpr NotifyId S2C_ACCOUNT_CHANGEICON                      {"S2C_Account_ChangeIcon"};
inline constexpr NotifyId S2C_ACCOUNT_BUYINVENTORY                    {"S2C_Account_BuyInventory"};
inline constexpr NotifyId C2S_GM                                      {"C2S_GM"};                               // GMDataArg
inline constexpr NotifyId GM_PVP_MATCH_UUID                           {"GM_PVP_MATCH_UUID"};                    // number of the command, uuid of the rival
inline constexpr NotifyId C2S_CHANGE_HERO_NAME                        {"C2S_CHANGE_HERO_NAME"};                 // heroId, the new name -> reply
inline constexpr NotifyId C2S_RECALIBRATE                             {"C2S_Recalibrate"};                      // pieceId, the locked attributes -> reply
inline constexpr NotifyId S2C_RECALIBRATE                             {"S2C_Recalibrate"};
inline constexpr NotifyId C2S_RECALIBRATE_CONFIRM                     {"C2S_Recalibrate_Confirm"};              // pieceId, its new attributes -> reply
inline constexpr NotifyId S2C_RECALIBRATE_CONFIRM                     {"S2C_Recalibrate_Confirm"};
inline constexpr NotifyId C2S_EQUIP_ENHANCE                           {"C2S_Equip_Enhance"};                    // pieceId, charmId or 0 -> reply
inline constexpr NotifyId S2C_EQUIP_ENHANCE                           {"S2C_Equip_Enhance"};                    // the reply
inline constexpr NotifyId C2S_EQUIP_UPGRADE                           {"C2S_EQUIP_UPGRADE"};                    // pieceId, id of its next row -> reply
inline constexpr NotifyId C2S_ADDSLOT                                 {"C2S_AddSlot"};                          // pieceId -> reply
inline constexpr NotifyId S2C_ADDSLOT                                 {"S2C_AddSlot"};
inline constexpr NotifyId C2S_ADDRUNE                                 {"C2S_AddRune"};                          // pieceId, runeId, position -> reply
inline constexpr NotifyId S2C_ADDRUNE                                 {"S2C_AddRune"};
inline constexpr NotifyId C2S_RESETSLOT                               {"C2S_ResetSlot"};                        // pieceId, position -> reply
inline constexpr NotifyId S2C_RESETSLOT                               {"S2C_ResetSlot"};
inline constexpr NotifyId C2S_RUNE_EXCHANGE                           {"C2S_rune_exchange"};                    // ids of the runes -> reply
inline constexpr NotifyId S2C_SYNC_BUILD                              {"C2S_Sync_Build"};
inline constexpr NotifyId S2C_SYNC_EQUIP                              {"C2S_Sync_Equip"};
inline constexpr NotifyId S2C_SYNC_ITEM                               {"C2S_Sync_Item"};
inline constexpr NotifyId S2C_SYNC_BASIC                              {"C2S_Sync_Basic"};
inline constexpr NotifyId S2C_SYNC_HERO                               {"C2S_Sync_Hero"};
inline constexpr NotifyId S2C_SYNC_STAGE                              {"C2S_Sync_Stage"};
inline constexpr NotifyId S2C_SYNC_STAGE_START_REWARD                 {"S2C_SYNC_STAGE_START_REWARD"};
inline constexpr NotifyId S2C_SYNC_MAIL                               {"C2S_Sync_FMail"};                       // [DAOMail: only this one]
inline constexpr NotifyId S2C_SYNC_MISSION                            {"S2C_SYNC_MISSION"};                     // ChunkOp, DAOMissionInfo
inline constexpr NotifyId C2S_BUILD_BUILDING                          {"C2S_build_building"};                   // BUILD_CATEGORY, position -> reply
inline constexpr NotifyId C2S_UPGRADE_BUILDING                        {"C2S_upgrade_building"};                 // buildingId
inline constexpr NotifyId C2S_REMOVE_BUILDING                         {"C2S_remove_building"};                  // position
inline constexpr NotifyId C2S_UPDATE_BUILDING                         {"C2S_UPDATE_BUIDING"};                   // buildingId as a number
inline constexpr NotifyId S2C_UPDATE_BUILDING                         {"S2C_UPDATE_BUIDING"};
inline constexpr NotifyId C2S_COLLECT_RESOURCE                        {"C2S_collect_resource"};                 // buildingId
inline constexpr NotifyId S2C_COLLECT_RESOURCE                        {"S2C_collect_resource"};                 // buildingId, how much
inline constexpr NotifyId C2S_SPEED_COMPLETE                          {"C2S_speed_complete"};                   // buildingId, SpeedBuildType, itemId -> reply
inline constexpr NotifyId S2C_SYNC_BUILD_ADD                          {"S2C_Sync_Build_Add"};                   // DAOBuild
inline constexpr NotifyId S2C_SYNC_BUILD_UPDATE                       {"S2C_Sync_Build_Upate"};                 // DAOBuild
inline constexpr NotifyId S2C_SYNC_BUILD_DELETE                       {"S2C_Sync_Build_Delete"};                // DAOBuild
inline constexpr NotifyId C2S_FORGE_START                             {"C2S_Forge_Start"};                      // recipeId -> reply
inline constexpr NotifyId C2S_FORGE_CLAIM                             {"C2S_Forge_Claim"};                      // workId -> reply
inline constexpr NotifyId C2S_FORGE_CANCEL                            {"C2S_Forge_Cancel"};                     // workId
inline constexpr NotifyId C2S_BUY_ITEM                                {"C2S_Buy_Item"};                         // goodsId, count -> reply
inline constexpr NotifyId S2C_BUY_ITEM                                {"S2C_Buy_Item"};                         // DAOItem
inline constexpr NotifyId S2C_DELETE_ITEM                             {"S2C_delete_item"};                      // itemId
inline constexpr NotifyId S2C_COIN_MODIFY                             {"S2C_COIN_MODIFY"};
inline constexpr NotifyId S2C_LEVEL_MODIFY                            {"S2C_LEVEL_MODIFY"};
inline constexpr NotifyId C2S_ARENA_TEAM_SAVE                         {"C2S_ARENA_TEAM_SAVE"};                  // ids of the heroes -> reply
inline constexpr NotifyId S2C_ARENA_TEAM_SAVE                         {"S2C_ARENA_TEAM_SAVE"};
inline constexpr NotifyId C2S_ARENA_TEAM_GET                          {"C2S_ARENA_TEAM_GET"};                   // [playerId] -> reply
inline constexpr NotifyId C2S_ARENA_RANK                              {"C2S_ARENA_RANK"};
inline constexpr NotifyId S2C_ARENA_RANK                              {"S2C_ARENA_RANK"};                       // list of DAORankInfo
inline constexpr NotifyId C2S_ARENE_RANK_INFOS                        {"C2S_ARENE_RANK_INFOS"};
inline constexpr NotifyId S2C_ARENE_RANK_INFOS                        {"S2C_ARENE_RANK_INFOS"};                 // the reply, in a Box
inline constexpr NotifyId C2S_ARENE_CHECK_RANK_INFO                   {"C2S_ARENE_CHECK_RANK_INFO"};            // uuid of the player
inline constexpr NotifyId S2C_ARENE_CHECK_RANK_INFO                   {"S2C_ARENE_CHECK_RANK_INFO"};            // the reply, in a Box
inline constexpr NotifyId C2S_ARENA_DEFENSE_LOG                       {"C2S_ARENA_DEFENSE_LOG"};                // uuid of the player
inline constexpr NotifyId S2C_ARENA_DEFENSE_LOG                       {"S2C_ARENA_DEFENSE_LOG"};                // the reply, in a Box
inline constexpr NotifyId S2C_AREAN_INFO_UPDATE                       {"S2C_AREAN_INFO_UPDATE"};
inline constexpr NotifyId C2S_STARREWARD_CLAIM                        {"C2S_Claim_StarReward"};                 // bundleId -> reply
inline constexpr NotifyId S2C_STARREWARD_CLAIM                        {"S2C_Claim_StarReward"};
inline constexpr NotifyId CLIENT_BATTLE_PAUSE                         {"CLIENT_BATTLE_PAUSE"};                  // whether the battle stands still
inline constexpr NotifyId CLIENT_BATTLE_FINISHED                      {"Client_Battle_Finished"};
inline constexpr NotifyId C2S_ARENA_MATCH                             {"C2S_ARENA_MATCH"};
inline constexpr NotifyId C2S_ARENA_BATTLE_READY                      {"C2S_ARENA_BATTLE_READY"};
inline constexpr NotifyId S2C_ARENA_BATTLE_READY                      {"S2C_ARENA_BATTLE_READY"};               // ArenaBattleInfo, the reply in a Box
inline constexpr NotifyId CMD_ARENA_BATTLE_START                      {"CMD_ARENA_BATTLE_START"};               // the reply to the match, in a Box
inline constexpr NotifyId C2S_ARENA_BATTLE_COMMIT                     {"C2S_ARENA_BATTLE_COMMIT"};              // 1 when it was won
inline constexpr NotifyId S2C_ARENA_BATTLE_COMMIT                     {"S2C_ARENA_BATTLE_COMMIT"};              // ArenaBattleResult
inline constexpr NotifyId C2S_ARENA_BATTLE_SPAR_COMMIT                {"C2S_ARENA_BATTLE_SPAR_COMMIT"};         // 1 when it was won
inline constexpr NotifyId S2C_ARENA_BATTLE_SPAR_COMMIT                {"S2C_ARENA_BATTLE_SPAR_COMMIT"};         // ArenaBattleResult
inline constexpr NotifyId C2S_ARENA_BATTLE_SPAR                       {"C2S_ARENA_BATTLE_SPAR"};                // CheckRankingData
inline constexpr NotifyId S2C_ARENA_BATTLE_SPAR                       {"S2C_ARENA_BATTLE_SPAR"};
inline constexpr NotifyId C2S_ARENA_BATTLE_REVENGE                    {"C2S_ARENA_BATTLE_REVENGE"};             // uuid of the attacker, logId
inline constexpr NotifyId S2C_ARENA_BATTLE_REVENGE                    {"S2C_ARENA_BATTLE_REVENGE"};
inline constexpr NotifyId C2S_ARENA_BATTLE_REVENGE_COMMIT             {"C2S_ARENA_BATTLE_REVENGE_COMMIT"};      // 1 when it was won
inline constexpr NotifyId S2C_ARENA_BATTLE_REVENGE_COMMIT             {"S2C_ARENA_BATTLE_REVENGE_COMMIT"};      // ArenaBattleResult
inline constexpr NotifyId C2S_OBTAIN_BUY                              {"C2S_OBTAIN_BUY"};                       // JSON texts of ids, of orders, of counts -> reply
inline constexpr NotifyId SHOW_SHOP_PANEL                             {"SHOW_SHOP_PANEL"};                      // [ShopTypeNew, activityId or 0; or ConfigJumpPoint]
inline constexpr NotifyId REFRESH_SHOP_SUB_PANEL                      {"REFRESH_SHOP_SUB_PANEL"};               // ShopTypeNew
inline constexpr NotifyId SHOW_MAllPANEL_CURRENRY                     {"SHOW_MAllPANEL_CURRENRY"};              // Currency that is missing
inline constexpr NotifyId C2S_ITEM_COMBINE_QUICK                      {"C2S_ITEM_COMBINE_QUICK"};               // groupId, order, times -> reply
inline constexpr NotifyId C2S_ITEM_COMBINE                            {"C2S_item_combine"};                     // groupId, order, times -> reply
inline constexpr NotifyId C2S_SPEED_COMBINE                           {"C2S_speed_combine"};                    // workId, order, SpeedBuildType, itemId -> reply
inline constexpr NotifyId C2S_CLAIM_COMBINE                           {"C2S_claim_combine"};                    // -> reply
inline constexpr NotifyId C2S_BATTLE_NPCKILL                          {"C2S_BATTLE_NPCKILL"};                   // monsterId
inline constexpr NotifyId C2C_FUNCTIONS_UNLOCKED                      {"C2C_FUNCTIONS_UNLOCKED"};
inline constexpr NotifyId JUMP_2_UI                                   {"JUMP_2_UI"};                            // jumpPointId
inline constexpr NotifyId ACCOUNT_CLEARED                             {"ACCOUNT_CLEARED"};
inline constexpr NotifyId APP_CONFIG_LOAD_FAILED                      {"APP_CONFIG_LOAD_FAILED"};
inline constexpr NotifyId APP_CONFIG_LOAD_SUCCESS                     {"APP_CONFIG_LOAD_SUCCESS"};
inline constexpr NotifyId APP_SERVER_SELECTED                         {"APP_SERVER_SELECTED"};
inline constexpr NotifyId ACCOUNT_AUTH_TYPE_CHANGED                   {"ACCOUNT_AUTH_TYPE_CHANGED"};
inline constexpr NotifyId S2C_WEEK_CHECK_IN                           {"S2C_WEEK_CHECK_IN"};                    // the reply
inline constexpr NotifyId S2C_MONTH_CHECK_IN                          {"S2C_MONTH_CHECK_IN"};                   // the day of the month
inline constexpr NotifyId ACHIEVEMENT_CHANGED                         {"ACHIEVEMENT_CHANGED"};                  // achievementId
inline constexpr NotifyId ACHIEVEMENT_SCORE_CHANGED                   {"ACHIEVEMENT_SCORE_CHANGED"};
inline constexpr NotifyId ENERGY_AUTO_RELY_PANEL_OPENL                {"ENERGY_AUTO_RELY_PANEL_OPENL"};
inline constexpr NotifyId FOCUSOUTBUILD                               {"FOCUSOUTBUILD"};
inline constexpr NotifyId REDDOT_MAIL                                 {"REDDOT_MAIL"};                          // count of letters that wait
inline constexpr NotifyId REDDOT_ACHEIEVEMENT                         {"REDDOT_ACHEIEVEMENT"};                  // count of rewards that wait
inline constexpr NotifyId REDDOT_ACTIVITY                             {"REDDOT_ACTIVITY"};                      // count of rewards that wait
inline constexpr NotifyId REDDOT_HEROSLOTS                            {"REDDOT_HEROSLOTS"};
inline constexpr NotifyId REDDOT_CASTLE                               {"REDDOT_CASTLE"};
inline constexpr NotifyId REDDOT_BLACKSMITH                           {"REDDOT_BLACKSMITH"};                    // count of news
inline constexpr NotifyId REFRESH_REDDOT                              {"REFRESH_REDDOT"};                       // BUILD_CATEGORY
inline constexpr NotifyId REDDOT_SEVEN_DAY_MISSION                    {"REDDOT_SEVEN_DAY_MISSION"};             // count of rewards that wait
inline constexpr NotifyId TRACEK_EVENT_BATTLE_CLICK                   {"TRACEK_EVENT_BATTLE_CLICK"};            // BattleClickNotify
inline constexpr NotifyId TRACK_EVENT_BATTLE_START                    {"TRACK_EVENT_BATTLE_START"};             // BattleInfo
inline constexpr NotifyId TRACK_EVENT_BATTLE_COMPLETE                 {"TRACK_EVENT_BATTLE_COMPLETE"};
inline constexpr NotifyId TRACK_EVENT_PVP_BATTLE_START                {"TRACK_EVENT_PVP_BATTLE_START"};         // BattleInfo
inline constexpr NotifyId TRACK_EVENT_HERO_CHANGE_JOB                 {"TRACK_EVENT_HERO_CHANGE_JOB"};          // level, HeroJobCategory and HeroJob before and after
inline constexpr NotifyId SAVE_WORKER_NUM                             {"SAVE_WORKER_NUM"};                      // buildingId, workers for iron, stone, wood
inline constexpr NotifyId REFRESH_MINEPANEL                           {"REFRESH_MINEPANEL"};                    // [the reply]
inline constexpr NotifyId EQUIP_EXTRACT                               {"EQUIP_EXTRACT"};                        // type of the draw, times
inline constexpr NotifyId SHOW_REWARD_EXRACT_ITEM                     {"SHOW_REWARD_EXRACT_ITEM"};              // list of AwardItem
inline constexpr NotifyId TRACK_EVENT_EQUIPMENT_RESOLVE               {"TRACK_EVENT_EQUIPMENT_RESOLVE"};        // list of ConfigEquipment, one for each piece
inline constexpr NotifyId TRACK_EVENT_ACTIVITY                        {"TRACK_EVENT_ACTIVITY"};                 // ActivityType, TrackEventConstants::ACTION_, progress
inline constexpr NotifyId TRACK_EVENT_MISSION                         {"TRACK_EVENT_MISSION"};                  // DAOMissionInfo
inline constexpr NotifyId TRACK_EVENT_EDIT_FORMATION                  {"TRACK_EVENT_EDIT_FORMATION"};           // DeployType
inline constexpr NotifyId TRACK_EVENT_UI_CLOSED                       {"TRACK_EVENT_UI_CLOSED"};                // name of the view, how long it was open
inline constexpr NotifyId TRACK_EVENT_UI_CLICK                        {"TRACEK_EVENT_UI_CLECK"};                // name of the button, TrackEventUiClick
inline constexpr NotifyId TRACK_EVENT                                 {"TRACK_EVENT"};                          // TrackEvent
inline constexpr NotifyId REQUEST_ACTIVITY_LIST                       {"REQUEST_ACTIVITY_LIST"};
inline constexpr NotifyId REQUEST_ACTIVITY_REWORD                     {"REQUEST_ACTIVITY_REWORD"};              // activityId
inline constexpr NotifyId RELY_ACTIVITY_REWORD                        {"RELY_ACTIVITY_REWORD"};                 // the reply
inline constexpr NotifyId ACTIVITY_UNLOCK_CHEST                       {"ACTIVITY_UNLOCK_CHEST"};                // activityId
inline constexpr NotifyId RELY_UNLOCK_CHEST                           {"RELY_UNLOCK_CHEST"};                    // the reply
inline constexpr NotifyId REQUEST_COMPLETE_ACTIVITY_LIST              {"REQUEST_COMPLETE_ACTIVITY_LIST"};
inline constexpr NotifyId REQUEST_CLAIM_WISH_SCORE                    {"REQUEST_CLAIM_WISH_SCORE"};             // activityId, index of the reward
inline constexpr NotifyId REQUEST_CLAIM_REDEMPTION_CODE               {"REQUEST_CLAIM_REDEMPTION_CODE"};        // the code, activityId
inline constexpr NotifyId RELY_CLAIM_REDEMPTION_CODE                  {"RELY_CLAIM_REDEMPTION_CODE"};           // the reply
inline constexpr NotifyId REQUEST_CLAIM_COMMLUMO_REWARDS              {"REQUEST_CLAIM_COMMLUMO_REWARDS"};       // activityId, index of the reward
inline constexpr NotifyId UPDATE_REDEMPTION_CODE                      {"UPDATE_REDEMPTION_CODE"};
inline constexpr NotifyId SEVEN_DAYMISSIN_UPDATED                     {"SEVEN_DAYMISSIN_UPDATED"};              // ChunkOp, DAO7DayMission
inline constexpr NotifyId SHOW_7DAY_MISSION                           {"SHOW_7DAY_MISSION"};
inline constexpr NotifyId HIDE_7DAY_MISSION                           {"HIDE_7DAY_MISSION"};                    // whether it closes for good
inline constexpr NotifyId REFRESH_WISH_PANEL                          {"REFRESH_WISH_PANEL"};
inline constexpr NotifyId REFRESH_MINE_RED_COUNT                      {"REFRESH_MINE_RED_COUNT"};
inline constexpr NotifyId REQUEST_REFRESH_BLACK_MARKET_SHOP           {"REQUEST_REFRESH_BLACK_MARKET_SHOP"};
inline constexpr NotifyId REQURST_SHOP_CREATE_ORDER                   {"REQURST_SHOP_CREATE_ORDER"};            // ShopTypeNew, goodsId, count, platform
inline constexpr NotifyId REQUEST_SHOP_FULFILLED_ORDER                {"REQUEST_SHOP_FULFILLED_ORDER"};         // orderId, the receipt
inline constexpr NotifyId REQUEST_ARENA_SHOP                          {"REQUEST_ARENA_SHOP"};
inline constexpr NotifyId RELY_SHOP_CREATE_ORDER                      {"RELY_SHOP_CREATE_ORDER"};               // the reply, in a Box
inline constexpr NotifyId RELY_SHOP_FULFILLED_ORDER                   {"RELY_SHOP_FULFILLED_ORDER"};            // the reply, in a Box
inline constexpr NotifyId REQUEST_WISHING_LOTTERY                     {"REQUEST_WISHING_LOTTERY"};              // WishingLotteryType, times
inline constexpr NotifyId RELY_WISHING_LOTTERY                        {"RELY_WISHING_LOTTERY"};                 // the reply, in a Box
inline constexpr NotifyId REQUEST_WISHING_USE_ITEM                    {"REQUEST_WISHING_USE_ITEM"};             // itemId, amount, JSON text of the choice
inline constexpr NotifyId RELY_WISHING_USE_ITEM                       {"RELY_WISHING_USE_ITEM"};                // the reply, in a Box
inline constexpr NotifyId SHOW_WISHING_LOTTERY_PANEL                  {"SHOW_WISHING_LOTTERY_PANEL"};           // [list: tab, row; or ConfigJumpPoint]
inline constexpr NotifyId REQUEST_SHOP_VIP_CLAIM                      {"REQUEST_SHOP_VIP_CLAIM"};
inline constexpr NotifyId RELY_SHOP_VIP_CLAIM                         {"RELY_SHOP_VIP_CLAIM"};                  // the reply, in a Box
inline constexpr NotifyId LOGIN_ERROR                                 {"LOGIN_ERROR"};                          // ProtocolValue
inline constexpr NotifyId REQUEST_PVE_BATTLE_START                    {"REQUEST_PVE_BATTLE_START"};
inline constexpr NotifyId REQUEST_BATTLE_START                        {"REQUEST_BATTLE_START"};                 // BattleType, rowId of the stage
inline constexpr NotifyId REQUEST_BATTLE_FINISH                       {"REQUEST_BATTLE_FINISH"};
inline constexpr NotifyId BATTLE_FINISH                               {"BATTLE_FINISH"};                        // BattleDataProvider
inline constexpr NotifyId ENTER_BATTLE_SCENE                          {"ENTER_BATTLE_SCENE"};                   // BattleDataProvider
inline constexpr NotifyId SHOW_DUNGEON_PANEL                          {"SHOW_DUNGEON_PANEL"};
inline constexpr NotifyId CONTINUE_SHOW_DUNGEON_PANDEL                {"CONTINUE_SHOW_DUNGEON_PANDEL"};         // [ConfigDungeon whose page opens]
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_DATA                 {"REQUEST_CLIMBING_TOWER_DATA"};          // [0: without opening the tower]
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_BATTLE_FIGHT         {"REQUEST_CLIMBING_TOWER_BATTLE_FIGHT"};  // floorId
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_RANKING              {"REQUEST_CLIMBING_TOWER_RANKING"};
inline constexpr NotifyId RELY_CLIMBING_TOWER_RANKING                 {"RELY_CLIMBING_TOWER_RANKING"};          // list of DAOPagodaRankDetail
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_BUFF                 {"REQUEST_CLIMBING_TOWER_BUFF"};          // floorId, buffId
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_REWARD               {"REQUEST_CLIMBING_TOWER_REWARD"};        // floorId
inline constexpr NotifyId RELY_CLIMBING_TOWER_REWARD                  {"RELY_CLIMBING_TOWER_REWARD"};           // list of RewardItem
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_SHOP_REFRESH         {"REQUEST_CLIMBING_TOWER_SHOP_REFRESH"};
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_TEAM_CHANGE          {"REQUEST_CLIMBING_TOWER_TEAM_CHANGE"};   // list of DAOPagodaHero
inline constexpr NotifyId SHOW_DUNGEON_SHOWINFOPANEL                  {"SHOW_DUNGEON_SHOWINFOPANEL"};           // dungeonId
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_HP_HEAL              {"REQUEST_CLIMBING_TOWER_HP_HEAL"};
inline constexpr NotifyId S2C_CLIMBING_TOWER_HP_HEAL                  {"S2C_CLIMBING_TOWER_HP_HEAL"};
inline constexpr NotifyId S2C_PAGODA_BATTLE_RESULT_SUCCESS            {"S2C_PAGODA_BATTLE_RESULT_SUCCESS"};     // PagodaLevelResult
inline constexpr NotifyId S2C_TOWER_CHECK_RANK_INFO                   {"S2C_TOWER_CHECK_RANK_INFO"};            // the reply, in a Box
inline constexpr NotifyId REQUEST_CLIMBING_TOWER_CHECK_RANK           {"REQUEST_CLIMBING_TOWER_CHECK_RANK"};    // uuid of the player
inline constexpr NotifyId GAME_ACCOUNT_FLAGS_CHANGED                  {"GAME_ACCOUNT_FLAGS_CHANGED"};
inline constexpr NotifyId GAME_ACCOUNT_DAYFLAGS_CHANGED               {"GAME_ACCOUNT_DAYFLAGS_CHANGED"};
inline constexpr NotifyId SHOW_WISHING_RESULT_PANEL                   {"SHOW_WISHING_RESULT_PANEL"};            // Node of the stage
inline constexpr NotifyId SHOW_WISHING_EXCHANGE_RESULT_PANEL          {"SHOW_WISHING_EXCHANG_RESULT_PANEL"};    // [Node of the stage]
inline constexpr NotifyId SHOW_WISHING_SKIP_PANEL                     {"SHOW_WISHING_SKIP_PANEL"};              // TimelinePlayer
inline constexpr NotifyId SOCIAL_ACCOUNT_CHANGED                      {"SOCIAL_ACCOUNT_CHANGED"};               // AuthType
inline constexpr NotifyId LOGIN_SHOWUP                                {"LOGIN_SHOWUP"};
inline constexpr NotifyId Refresh_Tasks                               {"Refresh_Tasks"};                        // TaskModulesType
inline constexpr NotifyId S2C_CLAN_MONSTER_CHANGED                    {"S2C_CLAN_MONSTER_CHANGED"};
inline constexpr NotifyId GAME_OVER                                   {"GAME_OVER"};
inline constexpr NotifyId C2S_PVE_BATTLE_RESULT                       {"C2S_PVE_BATTLE_RESULT"};                // BattlePveRequestData
inline constexpr NotifyId S2C_PVE_BATTLE_RESULT_SUCCESS               {"S2C_PVE_BATTLE_RESULT_SUCCESS"};        // PveLevelResult; of hunts: whether won, damage
inline constexpr NotifyId S2C_PVE_BATTLE_RESULT_FAILURE               {"S2C_PVE_BATTLE_RESULT_FAILURE"};        // ProtocolValue
inline constexpr NotifyId S2C_PVE_BATTLE_RESULT_ERROR                 {"S2C_PVE_BATTLE_RESULT_ERROR"};          // ProtocolValue
inline constexpr NotifyId C2S_DUNGEON_BATTLE_RESULT                   {"C2S_DUNGEON_BATTLE_RESULT"};            // BattleDungeonRequestData
inline constexpr NotifyId C2S_PAGODA_BATTLE_RESULT                    {"C2S_PAGODA_BATTLE_RESULT"};             // BattlePagodaRequstData
inline constexpr NotifyId C2S_HIDEEN_BATTLE_RESULT                    {"C2S_HIDEEN_BATTLE_RESULT"};             // BattlePveRequestData
// clang-format on

/// These only ask for another look. Of several that wait without an argument, the last one counts.
inline constexpr NotifyId AsksForAnotherLook[] = {
    REDDOT_MISSION,           REDDOT_MAIL,   REDDOT_ACHEIEVEMENT, REDDOT_ACTIVITY,
    REDDOT_HEROSLOTS,         REDDOT_CASTLE, REDDOT_BLACKSMITH,   REFRESH_REDDOT,
    REDDOT_SEVEN_DAY_MISSION, REDDOT_SHOP,   REFRESH_MINEPANEL,   REFRESH_HOME_BUTTONS,
    REFRESH_MINE_RED_COUNT};

}  // namespace Kiv::Notify::GameNotifyIds
