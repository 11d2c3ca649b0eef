/*
 * Leads into a battle and out of it again. A requested start is handed to the model by battle
 * type; when the model announces a prepared battle, the change to the battle scene is made here.
 * At the end the report is chosen by type as well, and its answer clears the stored record and
 * cleans up the battle before the result goes out. If the report cannot be made or is refused, or
 * the battle stalls, the player is led out without a result. The battle in question is looked up
 * in the BattleModel each time, so these steps need one in the context.
 */
#include "battle/requests/BattleRequestController.h"

#include "battle/BattleScene.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/messages/SceneNotifyArg.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "net/ProtocolErrorController.h"

namespace Kiv::Battle3 {
namespace {

constexpr float toReadTheReason = 2;  // seconds

// Ends the start or the report by an exception. In a report guard catches it, and the player is
// offered to leave.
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

// A retry is a new start: PVE_RETRY with id 12 asks for stage 12 just as PVE does, and the battle
// that comes of it has the type PVE.
void BattleRequestController::OnRequestBattleStart(NotifyArg& arg) {
  auto type = arg.As<BattleType>(0);
  int id = arg.As<int>(1);
  switch (type) {
    case BattleType::PVE:
    case BattleType::PVE_RETRY:
      return battleRequestModel()->OnRequestPveStart(id);
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY:
      return battleRequestModel()->OnRequestDungeonStart(id);
    case BattleType::HIDELEVEL:
      return battleRequestModel()->OnRequestHiddenLevelStart(id);
    case BattleType::PAGODA:
      return battleRequestModel()->OnRequestClimbTowerStart(id);
    case BattleType::CLAN_HUNTING:
      return battleRequestModel()->OnRequestClanHunting(id);
    case BattleType::CLAN_HUNTING_PRIVATE:
      return battleRequestModel()->OnRequestClanPrivateHunting(id);
    // These need more than the id of a row, namely two ids or a ranking card. They begin with
    // notifications of their own, to which the model listens.
    case BattleType::PVP_REVENGE:
    case BattleType::PVP_SPAR:
      throw Failure(format("[Battle]开始战斗，未实现的战斗类型！{0}", nameOf(type)));
    default:
      unknown(type);
  }
}

void BattleRequestController::OnEnterBattleScene(NotifyArg& arg) {
  auto battle = arg.As<Ref<BattleDataProvider>>();
  // Set before the scene changes, so that a battle that stalls early already has its way out.
  battle->OnStalled = {this, &BattleRequestController::offerToLeave};
  auto request = make<SceneNotifyArg>();
  request->Scene = &classOf<BattleScene>();
  request->fromScene = mvc->SceneType();
  // The parameters are passed on as they came, and with them the battle.
  request->Params = arg.Params;
  notifier->SendNotifyImmediately(NotifyIds::SCENE_CHANGE, request);
}

// The end

/// A logic may have ended without the log that the report is made of.
void BattleRequestController::OnRequestBattleFinish(NotifyArg& /*arg*/) {
  auto battle = GetBattleModel()->dataProvider;
  // Has to listen before the report is sent, since the request raises FinishFailed when it is
  // refused or dropped.
  battleRequestModel()->FinishFailed.add({this, &BattleRequestController::onFinishFailed});
  // If the report throws, no reply will ever lead out of the battle, so the player is offered the
  // way himself.
  if (!guard(this, "the report of a battle", [&] { report(*battle); })) offerToLeave();
}

// The type decides the shape of the result: a PveLevelResult for stages, dungeons, hidden levels
// and private hunts, a record of its own for the tower, two values for a clan hunt. Arena battles
// only need the cleaning up, because the model announces their results itself.
void BattleRequestController::report(const BattleDataProvider& battle) {
  using Self = BattleRequestController;
  auto requests = battleRequestModel();
  switch (battle.battleType()) {
    case BattleType::PVE:
    case BattleType::PVE_RETRY:
      return requests->OnRequestPveFinish(battle, {this, &Self::onPveResult});
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY:
      return requests->OnRequestDungeonFinish(battle, {this, &Self::onPveResult});
    case BattleType::HIDELEVEL:
      return requests->OnRequestHiddenLevelFinish(battle, {this, &Self::onPveResult});
    case BattleType::CLAN_HUNTING_PRIVATE:
      return requests->OnRequestClanPrivateHuntingFinish(battle, {this, &Self::onPveResult});
    case BattleType::PAGODA:
      return requests->OnRequestClimbTowerFinish(battle, {this, &Self::onTowerResult});
    case BattleType::CLAN_HUNTING:
      return requests->OnRequestClanHuntingFinish(battle, {this, &Self::onHuntResult});
    case BattleType::PVP:
      return requests->OnRequestPvpMatchFinish(battle, {this, &Self::CleanupBattle});
    case BattleType::PVP_REVENGE:
      return requests->OnRequestPvpRevengeFinish(battle, {this, &Self::CleanupBattle});
    case BattleType::PVP_SPAR:
      return requests->OnRequestPvpSparFinish(battle, {this, &Self::CleanupBattle});
    default:
      unknown(battle.battleType());
  }
}

// Cleaning up comes first, so BATTLE_FINISH goes out before the result, and listeners to the
// result find no old record.
void BattleRequestController::onPveResult(const Ref<PveLevelResult>& result) {
  CleanupBattle();
  notifier->SendNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, result);
}

void BattleRequestController::onTowerResult(const Ref<PagodaLevelResult>& result) {
  CleanupBattle();
  notifier->SendNotify(GameNotifyIds::S2C_PAGODA_BATTLE_RESULT_SUCCESS, result);
}

// The same notification as in onPveResult, but with two plain values in place of a record. Its
// listeners have to be ready for both.
void BattleRequestController::onHuntResult(bool won, int64_t damage) {
  CleanupBattle();
  notifier->SendNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, won, damage);
}

/// The battle stays readable for the result screens until its scene is left.
void BattleRequestController::CleanupBattle() {
  // The record goes first: the outcome is settled, and if the program ended during the rest, the
  // next start must not find this battle to recover.
  auto battle = GetBattleModel()->dataProvider;
  battleRequestModel()->ClearBattleRequestRecord();
  battle->CleanUp();
  notifier->SendNotify(GameNotifyIds::BATTLE_FINISH, battle);
}

// Battles that end without a result

/// The server has said why. There is nothing left to do in the battle, but its record stays: after the next
/// login the server may give it back.
void BattleRequestController::onFinishFailed() {
  auto refused = GetBattleModel();
  if (!refused) return;
  // Within the two seconds the player may have left, or even entered another battle, which must
  // not be closed. `refused` also keeps the old model alive, so a new one cannot pass for it by
  // standing at the same address.
  auto leaveIfStillThere = [this, refused] {
    if (GetBattleModel() == refused) leave();
  };
  mvc->runner->Delay({this, leaveIfStillThere}, toReadTheReason);
}

void BattleRequestController::offerToLeave() {
  auto notice = make<ConfirmMessage>();
  notice->type = ShowDialogType::CONFIRM;
  notice->msg = "net_error_200";
  notice->yes = "TEXT_CONFIRM";
  // There is nothing to choose: confirming and cancelling both abandon the battle.
  notice->onYes = notice->onCancel = {this, &BattleRequestController::abandon};
  // Comes before the notice, so that a loading screen does not stay in its way.
  notifier->SendNotify(GameNotifyIds::HIDE_SCREEN_LOADING);
  notifier->SendNotify(GameNotifyIds::SHOW_NET_ERROR_QUIT, notice);
}

/// It would come to the same end once more.
void BattleRequestController::abandon() {
  battleRequestModel()->ClearBattleRequestRecord();
  leave();
}

/// Battles of the arena lead back to where they were begun, all others home. After a session has ended, the
/// player is being asked to log in again.
void BattleRequestController::leave() {
  if (mvc->Find<Controllers::ProtocolErrorController>()->IsSessionOver()) return;
  // May be null when no origin is known. An arena battle then goes back the same way as all
  // others.
  const ClassInfo* origin = LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->FromSceneType;
  if (origin && BattleTypeExtension::IsPVP(GetBattleModel()->dataProvider->battleType()))
    return ChangeScene(*origin);
  BackToPrevScene();
}

}  // namespace Kiv::Battle3
