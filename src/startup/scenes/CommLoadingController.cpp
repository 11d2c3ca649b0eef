#include "startup/scenes/CommLoadingController.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/scenes/MVCSceneMgr.h"

namespace Kiv::Controllers {
namespace {

constexpr std::string_view battleScene = "Kiv.Scenes.BattleScene";

void setClear(Camera::Clear clear) {
  if (auto camera = findNode("CameraUI")) camera->component<Camera>()->clear = clear;
}

bool isNewPlayer() {
  auto account = GameContext::Instance()->Account();
  return account && account->GameAccount && account->GameAccount->level == 1 && account->GameAccount->exp < 1;
}

}  // namespace

void CommLoadingController::OnRegister() {
  notifier->AddNotify(NotifyIds::PRE_SWITCH_SCENE, {this, &CommLoadingController::OnPreSwitch})
      .AddNotify(NotifyIds::POST_SWITCH_SCENE, {this, &CommLoadingController::OnPostSwitch})
      .AddNotify(GameNotifyIds::HIDE_SCREEN_LOADING, {this, &CommLoadingController::hide});
}

void CommLoadingController::OnPreSwitch(NotifyArg& arg) {
  setClear(Camera::Clear::Color);
  request_ = viewManager->ShowView<CommLoading>();
  request_->data = arg.to<SceneNotifyArg>()->Scene->name == battleScene && isNewPlayer();
}

void CommLoadingController::OnPostSwitch() {
  const ClassInfo* scene = mvc->SceneType();
  if (!scene || scene->name != battleScene) hide();
}

void CommLoadingController::hide() {
  setClear(Camera::Clear::DepthOnly);
  if (request_ && !request_->isDone)  // the switch was faster than the view
    request_->onComplete = {this, [this](CommLoading& view) { viewManager->CloseView(view); }};
  else
    viewManager->CloseView<CommLoading>();
}

}  // namespace Kiv::Controllers

namespace Kiv::UI {

using LumoSDK::Mvc::Mgr::MVCSceneMgr;

void CommLoading::RefreshView() {
  bool first = isFirstBattle();
  Progress->setActive(false);
  ImgDefaultBg->node().setActive(!first);
  ImgFirstBg->node().setActive(first);
  ImageLogo->node().setActive(!first);
  Tips->node().setActive(!first);
  FirstBattleLoadingText->node().setActive(first);
  FirstBattleLoadingProgressText->node().setActive(first);

  auto picture = ImgFirstBg->node().componentOrAdd<ImageLoader>();
  if (first) {
    picture->Load("DramaImg/100");
    FirstBattleLoadingText->setText(ToLang("TEXT_LODING_DESC_100"));
  } else {
    picture->Unload();
    showTip();
  }
  timer_ = LumoTimer::SetInterval(
      0.1f, {this, [this] { ShowProgress(MVCSceneMgr::Instance()->LoadingProgress); }});
}

void CommLoading::showTip() {
  auto tables = GameConfigMgr::Instance();
  auto account = GameContext::Instance()->Account();
  int level = account && account->GameAccount ? account->GameAccount->level : 0;
  auto tips = tables->GetConfigLoadingTipsOfLevel(level);
  if (tips.empty()) tips = tables->GetConfigLoadingTipsOfLevel(0);
  if (!tips.empty()) Tips->setText(ToLang(tips[randomInt(0, tips.size())]->desc));
}

void CommLoading::ShowProgress(float share) {
  if (isFirstBattle()) {
    FirstBattleLoadingProgressText->setText(std::to_string(int(share * 100)) + "%");
  } else if (share > 0) {
    Progress->setActive(true);
    Bar->Value(share);
  }
}

void CommLoading::OnDeactivate() {
  if (timer_) timer_->Stop();
}

}  // namespace Kiv::UI
