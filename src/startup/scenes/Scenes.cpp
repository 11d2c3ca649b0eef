// Every scene of the game with all that belongs to it, and the components of the whole game. A feature adds
// its components here, and nowhere else.
#include "startup/scenes/Scenes.h"

#include "assets/SoundController.h"
#include "battle/actors/AvatarController.h"
#include "battle/actors/BattleCameraController.h"
#include "battle/actors/BattleEffectController.h"
#include "battle/autoplay/CastBtController.h"
#include "battle/BattleScene.h"
#include "battle/cutscenes/TimeLineCutsceneController.h"
#include "battle/hud/BattleStarController.h"
#include "battle/hud/BattleUIController.h"
#include "battle/logic/BattleDataModel.h"
#include "battle/logic/LocalDataController.h"
#include "battle/logic/RemoteDataController.h"
#include "battle/playback/DirectorController.h"
#include "battle/requests/BattleRequestController.h"
#include "core/AccountModel.h"
#include "core/GameCondition.h"
#include "core/HeartbeatModel.h"
#include "core/OnlineTimeModel.h"
#include "engine/core/class_tables.h"
#include "features/activities/CheckInController.h"
#include "features/arena/ArenaController.h"
#include "features/arena/PvpResultController.h"
#include "features/arena/shared/SceneArena.h"
#include "features/clans/ClanController.h"
#include "features/clans/ClanInheritanceTemple.h"
#include "features/clans/hunting/ClanHuntingController.h"
#include "features/clans/hunting/ClanHuntingResultController.h"
#include "features/creation/CreateController.h"
#include "features/dungeons/DungeonController.h"
#include "features/dungeons/DungeonResultController.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/equipment/ArmoryModel.h"
#include "features/equipment/CombineController.h"
#include "features/equipment/CombineModel.h"
#include "features/equipment/EquipController.h"
#include "features/equipment/EquipmentModel.h"
#include "features/friends/FriendController.h"
#include "features/guide/battle/BattleBubbleTalkController.h"
#include "features/guide/battle/BattleNewbieGuideController.h"
#include "features/guide/NewbieGuideController.h"
#include "features/guide/steps/DramaSteps.h"
#include "features/guide/weak/NewbieGuideWeakController.h"
#include "features/heroes/HeroController.h"
#include "features/heroes/npc/NPCController.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeMainButtonController.h"
#include "features/home/HomePanelController.h"
#include "features/inventory/GetWayController.h"
#include "features/inventory/InventoryController.h"
#include "features/inventory/InventoryModel.h"
#include "features/mail/MailController.h"
#include "features/missions/AchievementController.h"
#include "features/missions/MissionController.h"
#include "features/missions/SevenDayMissionController.h"
#include "features/services/PushTokenService.h"
#include "features/settings/GameSettingContronller.h"
#include "features/shop/CommonDialogContentBuyController.h"
#include "features/shop/NewMallController.h"
#include "features/stages/BattleModel.h"
#include "features/stages/PveResultController.h"
#include "features/stages/QuestController.h"
#include "features/stages/QuestModel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/teams/DeployController.h"
#include "features/teams/FormationController.h"
#include "features/teams/TeamModel.h"
#include "features/tower/ClimbingTowerController.h"
#include "features/tower/ClimbingTowerDeployController.h"
#include "features/tower/PagodaResultController.h"
#include "features/tower/shared/ScenePagoda.h"
#include "features/unlocks/LockedFunctionsController.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "features/wishing/WishingLotteryController.h"
#include "framework/assets/ResourceManager.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "net/ProtocolErrorController.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/login/ServerListController.h"
#include "startup/login/SlashController.h"
#include "startup/login/SlashDialogController.h"
#include "startup/login/SlashModel.h"
#include "startup/scenes/CommLoadingController.h"
#include "startup/scenes/DeveloperRows.h"
#include "startup/scenes/JumpController.h"
#include "startup/scenes/ResController.h"
#include "startup/scenes/SceneBattleDependProvider.h"
#include "startup/scenes/SceneCreateDependProvider.h"
#include "startup/scenes/SceneHomeDependProvider.h"
#include "startup/scenes/SceneQuestDependProvider.h"
#include "ui/dialogs/CommonConfirmDialogController.h"
#include "ui/dialogs/CommTips.h"
#include "ui/dialogs/PopupMsgController.h"
#include "ui/dialogs/ScreenLockerController.h"

// The login and home scenes get their class entries here, with MVCScene as the base. The macro
// stands outside the namespace and takes full names. The scene table below refers to these classes
// through classOf, and a scene is recognised by the address of its ClassInfo: JumpPointConfig
// stores that address under the scene's name, and JumpController compares it with the type of the
// scene that is shown to decide whether a change of scene is needed at all.
ENGINE_CLASS(Kiv::Scenes::SlashScene, (LumoSDK::Mvc::MVCScene), ())
ENGINE_CLASS(Kiv::Scenes::HomeScene, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Scenes {

using namespace Battle3;

namespace {

/// Of the battle that the scene is about to show.
BattleType comingBattle() {
  // The battle is found through the scene manager and not through the MVCContext that a row is
  // given. So the manager must already hold the battle scene as its CurrentScene when the rows of
  // resultsOf are registered; with the previous scene still in that place, the question would go
  // to the wrong parameters.
  auto scene = LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->CurrentScene;
  // The parameters have to hold a BattleDataProvider, the same type that the constructor of
  // SceneBattleDependProvider demands of its data. The result is used at once, so this may be
  // asked only for a scene that was opened with a battle. That is why the rows of resultsOf stand
  // in the battle scene's list and in no other.
  return scene->SceneParams().as<Ref<BattleDataProvider>>()->battleType();
}

/// The controller that shows how battles of these kinds end. In other battles it is not there.
template <class Controller, BattleType... kinds>
ComponentRow resultsOf() {
  // The battle is looked up inside the lambda, when the row is registered, and not when the table
  // is built at program start, where there is no battle yet. The fold compares its type with each
  // of the kinds and stops at the first match: for the clan hunting row, CLAN_HUNTING_PRIVATE
  // fails the first comparison, passes the second and registers the controller, while PVP fails
  // both and registers nothing. The lists in the battle scene share no kind, so at most one of
  // these controllers is registered. A new BattleType must be added to one of them to get one.
  return {&typeid(Controller), [](MVCContext& mvc) {
            if (((comingBattle() == kinds) || ...)) mvc.Register<Controller>();
          }};
}

// clang-format off
const SceneAttribute scenes[] = {
  {.Scene      = &classOf<SlashScene>,
   .Role       = SceneRole::Login,
   .SceneName  = "SceneSlash",
   .Address    = "Scene/SceneSlash",
   .BgmAddress = "Audio/BGM01",
   .Depend     = {"language", "ui/slash"},
   .Components = {untilLogout<SoundController>(),
                  untilLogout<AccountModel>(),
                  untilLogout<PushTokenService>(),
                  with<SlashModel>(),
                  with<SlashController>(),
                  with<LoginController>(),
                  untilLogout<PopupMsgController>(),
                  untilLogout<CommonConfirmDialogController>(),
                  untilLogout<ProtocolErrorController>(),
#ifdef SELECT_SERVER
                  with<ServerListController>(),
#endif
                  with<SlashDialogController>(),
                  with<AnnouncementController>(),
                  untilLogout<ScreenLockerController>()}},

  {.Scene          = &classOf<SceneCreate>,
   .SceneName      = "SceneCreate",
   .Address        = "Scene/SceneCreate",
   .BgmAddress     = "Audio/BGM09",
   .Depend         = {"ui/create", "background/create-hero-bg", "background/creat-bg", "background/bg-creat-2",
                      "background/creat-bg-first", "Effect/UI/ui-battle-012", "Effect/UI/ui_create_sex01",
                      "Effect/UI/ui_create_sex02"},
   .DependProvider = provider<SceneCreateDependProvider>,
   .Components     = {with<CreateController>()}},

  {.Scene          = &classOf<HomeScene>,
   .Role           = SceneRole::Home,
   .SceneName      = "SceneHome",
   .Address        = "Scene/SceneHome",
   .BgmAddress     = "Audio/BGM02",
   .LayoutAddress  = "SceneLayout/home",
   .Depend         = {"UI/Common/CommonItemBox", "UI/Hero/HeroSkillItem", "UI/Hero/HeroOccRequireLevel",
                      "UI/Hero/HeroSkillUpgradeItem", "UI/Common/CommonJudgeNumItem",
                      "Background/wishing_1", "Background/wishing_2", "Background/wishing_3",
                      "Background/exchange_Bg", "Background/vipBg", "Background/superValue",
                      "Background/shop_drawpackage", "Background/bg-heroList"},
   .DependProvider = provider<SceneHomeDependProvider>,
   .Components     = {untilLogout<SevenDayMissionModel>(),
                      untilLogout<SevenDayMissionController>(),
                      with<CheckInModel>(),
                      with<BuildingController>(),
                      with<WishingLotteryModel>(),
                      with<CheckInController>(),
                      with<WishingLotteryController>(),
                      with<HomeMainButtonController>(),
                      with<HomePanelController>(),
                      with<MailController>(),
                      with<MissionController>(),
                      with<InventoryController>(),
                      with<GameSettingContronller>(),
                      with<EquipController>(),
                      with<HeroController>(),
                      with<NPCController>(),
                      with<DeployController>(),
                      with<FormationController>(),
                      with<CombineController>(),
                      with<FriendController>(),
                      with<GetWayController>(),
                      with<AchievementController>(),
                      with<ClimbingTowerDeployController>(),
                      with<ClanController>(),
                      with<ClanHuntingController>(),
                      with<ClanInheritanceTempleController>()}},

  {.Scene          = &classOf<Scene::SceneQuest>,
   .Role           = SceneRole::StageMap,
   .SceneName      = "SceneQuest",
   .Address        = "Scene/SceneQuest",
   .BgmAddress     = "Audio/BGM02",
   .Depend         = {"UI/Quest/QuestPanel", "UI/Quest/IslandItem", "UI/Quest/BundleRewardView", "UI/Quest/StageBar",
                      "UI/Boss", "mapdata", "Background/ocean1", "Background/ocean2", "Background/ocean3",
                      "effect/boxactive", "UI/Common/CommonItemBox", "Background/bg-heroList"},
   .DependProvider = provider<SceneQuestDependProvider>,
   .Components     = {with<DeployController>(),
                      with<GetWayController>(),
                      with<QuestController>(),
                      with<MissionController>(),
                      with<FormationController>()}},

  {.Scene      = &classOf<Scene::View::SceneDungeon>,
   .SceneName  = "SceneDungeon",
   .Address    = "Scene/SceneDungeon",
   .BgmAddress = "Audio/BGM02",
   .Depend     = {"UI/Dungeon/DungeonPanel", "Background/bg-heroList"},
   .Components = {with<DungeonController>(),
                  with<DeployController>(),
                  with<FormationController>()}},

  {.Scene      = &classOf<Scene::View::ScenePagoda>,
   .SceneName  = "ScenePagoda",
   .Address    = "Scene/ScenePagoda",
   .BgmAddress = "Audio/BGM02",
   .Depend     = {"UI/ClimbingTower/ClimbingTowerPanel", "Background/bg-heroList"},
   .Components = {with<ClimbingTowerController>(),
                  with<ClimbingTowerDeployController>(),
                  with<FormationController>()}},

  {.Scene          = &classOf<Scene::View::SceneArena>,
   .SceneName      = "SceneArena",
   .Address        = "Scene/SceneArena",
   .BgmAddress     = "Audio/BGM02",
   .Depend         = {"UI/Arena/ArenaPanel", "UI/Arena/ArenaShowTeamPos", "UI/Hero/HeroSkillItem",
                      "UI/Hero/HeroOccRequireLevel", "UI/Hero/HeroSkillUpgradeItem", "Background/bg-heroList",
                      "UI/Common/CommonJudgeNumItem"},
   .DependProvider = provider<SceneArenaDependProvider>,
   .Components     = {with<ArenaController>(),
                      with<DeployController>(),
                      with<FormationController>()}},

  {.Scene          = &classOf<BattleScene>,
   .Role           = SceneRole::Battle,
   .SceneName      = "SceneBattle",
   .Address        = "Scene/SceneBattle",
   .Depend         = {"UI/Battle/BattleStarPanel", "UI/Battle/BattleSkillItem", "UI/Battle/BattlePlayerIcon",
                      "UI/Battle/BattleBuffIcon", "UI/Battle/BattleBossHud", "UI/Battle/BattleHud",
                      "UI/Battle/BattlePopText", "UI/Battle/BattleBossBuff", "Effect/ui-battle-002",
                      "Effect/ui-battle-003", "Effect/ui-battle-016", "Effect/ui-battle-010_1",
                      "Effect/ui-battle-010_2", "Effect/ui-battle-010_3"},
   .DependProvider = provider<Scene::Depends::SceneBattleDependProvider>,
   .Components     = {with<Battle3::BattleModel>(),
                      with<DirectorModel>(),
                      with<BattleBubbleTalkController>(),
                      with<BattleUIController>(),
                      with<AvatarController>(),
                      with<BattleEffectController>(),
                      with<BattleCameraController>(),
                      with<CastBtController>(),
                      with<DirectorController>(),
#ifdef DEVELOPER_BUILD
                      DeveloperRows::BattleDebugger(),
#endif
                      with<BattleStarController>(),
                      with<TimeLineCutsceneController>(),
                      with<BattleNewbieGuideController>(),
                      resultsOf<PveResultController, BattleType::PVE, BattleType::PVE_RETRY, BattleType::HIDELEVEL>(),
                      resultsOf<ClanHuntingResultController, BattleType::CLAN_HUNTING, BattleType::CLAN_HUNTING_PRIVATE>(),
                      resultsOf<DungeonResultController, BattleType::DUNGEON, BattleType::DUNGEON_RETRY>(),
                      resultsOf<PagodaResultController, BattleType::PAGODA>(),
                      resultsOf<PvpResultController, BattleType::PVP, BattleType::PVP_REVENGE, BattleType::PVP_SPAR>(),
                     }},
};

/// In this order the models get the account and every sync chunk.
const ComponentRow loggedIn[] = {
  untilLogout<QuestModel>(),
#ifdef DEVELOPER_BUILD
  DeveloperRows::GmRequests(),
#endif
  untilLogout<InventoryModel>(),
  untilLogout<BuildingModel>(),
  untilLogout<MailModel>(),
  untilLogout<DeployModel>(),
  untilLogout<FormationModel>(),
  untilLogout<Models::BattleModel>(),
  untilLogout<EquipmentModel>(),
  untilLogout<HeroModel>(),
  untilLogout<NPCModel>(),
  untilLogout<ArenaModel>(),
  untilLogout<FriendModel>(),
  untilLogout<MissionModel>(),
  untilLogout<AchievementModel>(),
  untilLogout<ArmoryModel>(),
  untilLogout<CombineModel>(),
  untilLogout<ClimbingTowerModel>(),
  untilLogout<MallModel>(),
  untilLogout<LockedFunctionsModel>(),
  untilLogout<NewbieGuideModel>(),
  untilLogout<NewbieGuideWeakModel>(),
  untilLogout<HeartbeatModel>(),
  untilLogout<BattleRequestModel>(),
  untilLogout<OnlineTimeModel>(),
  untilLogout<ClanModel>(),
  untilLogout<BattleDataModel>(),

  untilLogout<CommLoadingController>(),
  untilLogout<NewMallController>(),
  untilLogout<CommonDialogContentBuyController>(),
  untilLogout<TipsController>(),
  untilLogout<EquipDetailController>(),
  untilLogout<BattleRequestController>(),
  untilLogout<RemoteDataController>(),
  untilLogout<LocalDataController>(),
  untilLogout<LockedFunctionsController>(),
  untilLogout<JumpController>(),
  untilLogout<ResController>(),
  untilLogout<NewbieGuideController>(),
  untilLogout<NewbieGuideNormalDramaScriptPoint>(),
  untilLogout<NewbieGuideWeakController>(),
  untilLogout<GameCondition>(),
#ifdef DEVELOPER_BUILD
  DeveloperRows::GmConsole(),
#endif
};
// clang-format on

[[maybe_unused]] const bool declared = [] {
  // Runs while the program's static objects are being set up, as the initialiser of a variable
  // that nothing reads. It has to stay below the table: within one source file such objects are
  // initialised from top to bottom, so here the scenes are complete, and further up they would not
  // be. JumpPointConfig::Initlize depends on this step, since it looks up the attributes of six of
  // these scenes by class. The table holds the classOf functions themselves and not their results,
  // so filling it in does not call them.
  declareScenes(scenes);
  return true;
}();

}  // namespace

// Loads the panels of the login scene by their addresses. The scene's Depend list names only
// "language" and "ui/slash", so these panels are asked for separately and each one is checked,
// which turns a missing panel into a failure with a name while the scene is still being prepared.
Task<> SlashScene::OnScenePrepare() {
  // The same list serves the loading and the check, so a panel added here is covered by both.
  List<std::string> views{
      "UI/Slash/SlashPanel", "UI/Slash/LoginPanel", "UI/Slash/SlashDialog", "UI/Slash/AnnouncementPanel"};
  // The load has to be awaited before the check, or panels still on their way would count as
  // missing. It fills the scene's own Dependencies(), which is where FindDependency is expected to
  // find them. A finished load is not taken as proof that every panel came: if LoginPanel cannot
  // be found, the Failure reads "UI/Slash/LoginPanel is missing or damaged", and the panels after
  // it are no longer looked at.
  co_await ResourceManager::LoadAssets(views, Dependencies());
  for (const std::string& address : views)
    if (!FindDependency(address)) throw Failure(address + " is missing or damaged");
}

// Registers the components that serve the whole game and not one scene. The order of the table is
// part of its behaviour, so a model that relies on what another has taken from the same sync chunk
// must stand below it. The controllers come after the models. JumpController stands above
// GameCondition although it needs it, which works because it looks GameCondition up at each jump
// and not in OnRegister. Its OnRegister does need the scenes to be declared, and that has happened
// by then, at program start.
void RegisterLoggedIn(MVCContext& mvc) {
  for (const ComponentRow& row : loggedIn) row.registerIn(mvc);
}

}  // namespace Kiv::Scenes
