#include "battle/requests/BattleRequestController.h"

#include "battle/BattleScene.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/messages/SceneNotifyArg.h"
#include "framework/scenes/MVCSceneMgr.h"

namespace Kiv::Battle3 {
namespace {

constexpr float toReadTheReason = 2;  // seconds

[[noreturn]] void unknown(BattleType type) {
  throw Failure(format("[Battle]开始战斗，未知的战斗类型！{0}", nameOf(type)));
}

}  // namespace

void BattleRequestController::OnRegister() {
  notifier
      ->AddNotify(GameNotifyIds::REQUEST_BATTLE_START, {this, &BattleRequestController::OnRequestBattleStart})
      .AddNotify(
          GameNotifyIds::REQUEST_BATTLE_FINISH, {this, &BattleRequestController::OnRequestBattleFinish})
      .AddNotify(GameNotifyIds::ENTER_BATTLE_SCENE, {this, &BattleRequestController::OnEnterBattleScene});
}

void BattleRequestController::OnRequestBattleStart(NotifyArg& arg) {
  auto type = arg.As<BattleType>(0);
  int id = arg.As<int>(1);
  switch (type) {
    case BattleType::PVE:
    case BattleType::PVE_RETRY:
      return requests()->OnRequestPveStart(id);
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY:
      return requests()->OnRequestDungeonStart(id);
    case BattleType::HIDELEVEL:
      return requests()->OnRequestHiddenLevelStart(id);
    case BattleType::PAGODA:
      return requests()->OnRequestClimbTowerStart(id);
    case BattleType::CLAN_HUNTING:
      return requests()->OnRequestClanHunting(id);
    case BattleType::CLAN_HUNTING_PRIVATE:
      return requests()->OnRequestClanPrivateHunting(id);
    case BattleType::PVP_REVENGE:
    case BattleType::PVP_SPAR:
      throw Failure(format("[Battle]开始战斗，未实现的战斗类型！{0}", nameOf(type)));
    default:
      unknown(type);
  }
}

void BattleRequestController::OnEnterBattleScene(NotifyArg& arg) {
  auto request = make<SceneNotifyArg>();
  request->Scene = &classOf<BattleScene>();
  request->fromScene = mvc->SceneType();
  request->Params = arg.Params;
  notifier->SendNotifyImmediately(NotifyIds::SCENE_CHANGE, request);
}

void BattleRequestController::OnRequestBattleFinish() {
  auto battle = GetBattleModel()->dataProvider;
  Action<> cleanUp{this, &BattleRequestController::CleanupBattle};
  Action<> onRefused{this, &BattleRequestController::leaveBattle};
  BattleRequestModel::PveCallback onResult{
      this, [this](const Ref<PveLevelResult>& result) {
        CleanupBattle();
        notifier->SendNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, result);
      }};
  switch (battle->battleType()) {
    case BattleType::PVE:
    case BattleType::PVE_RETRY:
      return requests()->OnRequestPveFinish(*battle, onResult, onRefused);
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY:
      return requests()->OnRequestDungeonFinish(*battle, onResult, onRefused);
    case BattleType::HIDELEVEL:
      return requests()->OnRequestHiddenLevelFinish(*battle, onResult, onRefused);
    case BattleType::CLAN_HUNTING_PRIVATE:
      return requests()->OnRequestClanPrivateHuntingFinish(*battle, onResult, onRefused);
    case BattleType::PAGODA:
      return requests()->OnRequestClimbTowerFinish(
          *battle,
          {this,
           [this](const Ref<PagodaLevelResult>& result) {
             CleanupBattle();
             notifier->SendNotify(GameNotifyIds::S2C_PAGODA_BATTLE_RESULT_SUCCESS, result);
           }},
          onRefused);
    case BattleType::CLAN_HUNTING:
      return requests()->OnRequestClanHuntingFinish(
          *battle,
          {this,
           [this](bool won, int64_t damage) {
             CleanupBattle();
             notifier->SendNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, won, damage);
           }},
          onRefused);
    case BattleType::PVP:
      return requests()->OnRequestPvpMatchFinish(*battle, cleanUp, onRefused);
    case BattleType::PVP_REVENGE:
      return requests()->OnRequestPvpRevengeFinish(*battle, cleanUp, onRefused);
    case BattleType::PVP_SPAR:
      return requests()->OnRequestPvpSparFinish(*battle, cleanUp);
    default:
      unknown(battle->battleType());
  }
}

/// The battle stays readable for the result screens until its scene is left.
void BattleRequestController::CleanupBattle() {
  auto battle = GetBattleModel()->dataProvider;
  requests()->ClearBattleRequestRecord();
  battle->CleanUp();
  notifier->SendNotify(GameNotifyIds::BATTLE_FINISH, battle);
}

/// The server does not accept the outcome, and says why. There is nothing left to do in the battle.
void BattleRequestController::leaveBattle() {
  auto refused = GetBattleModel();
  if (!refused) return;
  requests()->ClearBattleRequestRecord();
  refused->dataProvider->CleanUp();
  mvc->runner->Delay(
      {this,
       [this, refused] {
         if (GetBattleModel() == refused) goBack(refused->dataProvider->battleType());
       }},
      toReadTheReason);
}

/// Battles of the arena lead back to where they were begun, all others home.
void BattleRequestController::goBack(BattleType type) {
  const ClassInfo* origin = LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->FromSceneType;
  if (origin && BattleTypeExtension::IsPVP(type)) return ChangeScene(*origin);
  BackToPrevScene();
}

}  // namespace Kiv::Battle3
