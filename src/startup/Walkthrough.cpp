/*
 * Brings the client to a goal by looking once a frame at what is on screen and pressing what fits
 * it. The constructor starts walk(), which waits for reachGoal(), writes the picture and reports
 * through finish_. reachGoal() alternates step(), which acts, with isThere(), which only looks.
 * The battle goal also needs untilBattle_, a countdown that startBattle() lowers.
 */
#include "startup/Walkthrough.h"

#include <chrono>
#include <fstream>

#include "battle/BattleScene.h"
#include "battle/requests/BattleRequestModel.h"
#include "config/Lookup.h"
#include "engine/render/camera.h"
#include "features/creation/CreateController.h"
#include "features/creation/CreateHeroJob.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/mvc/MVCViewManager.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "startup/scenes/CommLoadingController.h"
#include "startup/scenes/Scenes.h"

namespace Kiv::Startup {

using LumoSDK::Core::Framework;
using LumoSDK::Mvc::Mgr::MVCSceneMgr;

constexpr double patience = 18;  // real seconds
constexpr int settled = 30;      // frames in which nothing more happens

namespace {

Ref<MVCViewManager> views() {
  auto mvc = Framework::Instance()->mvc;
  return mvc ? mvc->Find<MVCViewManager>() : nullptr;
}

// The steady clock keeps the deadline in place when the system time is changed.
double realNow() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

Walkthrough::Walkthrough(Goal goal, std::string screenshot, Action<bool> finish)
    : goal_(goal),
      screenshot_(std::move(screenshot)),
      finish_(std::move(finish)),
      untilBattle_(goal == Goal::Battle ? settled : 0) {
  start(walk(), Keep{this});
}

Task<> Walkthrough::walk() {
  bool arrived = co_await reachGoal();
  if (!arrived) logError("the client did not reach what --until names");
  // Runs after a miss too; the picture then shows where the walk stopped.
  if (!screenshot_.empty()) {
    std::string png = writePng(screenshot());
    std::ofstream(screenshot_, std::ios::binary) << png;
  }
  if (goal_ == Goal::Battle && arrived)  // or the next start would go on with it
    Framework::Instance()->mvc->Find<Battle3::BattleRequestModel>()->ClearBattleRequestRecord();
  finish_(arrived);
}

Task<bool> Walkthrough::reachGoal() {
  double end = realNow() + patience;
  // The goal must hold for 30 checks in a row. If a panel appears after 29, calm falls back to 0
  // and the count begins again, while step() goes on closing what turns up.
  for (int calm = 0; calm < settled; calm = isThere() ? calm + 1 : 0) {
    if (realNow() > end) co_return false;
    step();
    co_await nextFrame();
  }
  co_return true;
}

bool Walkthrough::isThere() const {
  auto all = views();
  if (!all || all->FindView<CommLoading>()) return false;
  auto scenes = MVCSceneMgr::Instance();
  if (!scenes->IsLoadingComplete || !scenes->CurrentScene || !scenes->CurrentScene->IsReady) return false;
  if (goal_ == Goal::Battle) {
    auto battle = scenes->CurrentScene.to<BattleScene>();
    // Later states count as well, so a battle that has moved past the input is not missed.
    return battle && battle->dataProvider->currentStateId >= Battle3::BattleStateId::RoundInput;
  }
  if (goal_ != Goal::Login) return scenes->CurrentScene.is<HomeScene>();
  return all->FindView<LoginPanel>() && !all->FindView<AnnouncementPanel>();
}

/// What a player does who wants to go on: closes the news, logs in as a guest, takes the first hero that he
/// is offered, and goes to battle. He needs no guide.
void Walkthrough::step() {
  GameSettingInstance::SkipNewbieGuide(true);
  auto all = views();
  if (!all) return;
  // A button that is not running is left alone, and the next frame tries again.
  auto press = [](const Button& button) {
    if (button.running()) button.clicked({});
  };
  if (auto news = all->FindView<AnnouncementPanel>()) return press(*news->BtnClose);
  if (all->FindView<CreateHeroJob>()) {
    all->CloseView<CreateHeroJob>();
    // The name goes straight to the controller, without the panel's own buttons.
    return Framework::Instance()->mvc->Find<CreateController>()->OnCreateConfirm("Wanderer");
  }
  if (untilBattle_ > 0) startBattle();
  auto login = goal_ != Goal::Login ? all->FindView<LoginPanel>() : nullptr;
  if (login) press(login->BtnGuestLogin->running() ? *login->BtnGuestLogin : *login->BtnContinue);
}

void Walkthrough::startBattle() {
  auto scenes = MVCSceneMgr::Instance();
  auto home = scenes->IsLoadingComplete ? scenes->CurrentScene.to<HomeScene>() : nullptr;
  // The countdown moves only in frames with a ready home scene. From 30, the first 29 such calls
  // return here and the 30th reaches 0 and sends the request; step() then no longer calls this, so
  // it is sent once.
  if (!home || !home->IsReady || --untilBattle_ > 0) return;
  int firstStage = Config::tables().QuestStage.at(0).value->id;
  NotifyCenter::Instance()->Send(
      GameNotifyIds::REQUEST_BATTLE_START, make<NotifyArg>(Value::of(BattleType::PVE, firstStage)));
}

}  // namespace Kiv::Startup
