/*
 * Covers a scene switch from the last picture of the old scene to the first of the new one. A
 * screenshot is kept when the old scene is left; once the switch begins it fades, while a bare
 * copy of the layout stands in until the real view starts. That view then asks the controller for
 * the progress at short intervals. The end of the switch hides it, or HIDE_SCREEN_LOADING for a
 * battle, and a copy of it fades away. Layout and story picture are loaded ahead, since they are
 * needed at once.
 */
#include "startup/scenes/CommLoadingController.h"

#include "battle/BattleScene.h"
#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/scenes/MVCSceneMgr.h"

namespace Kiv::Controllers {
namespace {

// Clearing to a colour keeps the old scene from showing behind the loading screen; clearing only
// the depth lets the scene below show through again.
void setClear(Camera::Clear clear) {
  if (auto camera = findNode("CameraUI")) camera->component<Camera>()->clear = clear;
}

bool isNewPlayer() {
  auto account = GameContext::Instance()->Account();
  // Without an account, as before the login, nobody counts as new.
  return account && account->GameAccount && account->GameAccount->level == 1 && account->GameAccount->exp < 1;
}

void fadeAway(const Ref<Node>& node) {
  auto group = node->componentOrAdd<Group>();
  // Taps pass through from the start, so a picture that is already fading does not block the new
  // scene.
  group->takesInput = false;
  constexpr float duration = 0.25f;
  tween(group, &Group::alpha, &Group::setAlpha, 0, duration);
  destroy(node, duration);
}

/// The view closes at once; a copy of what it showed fades before the new scene.
void fadeCopyAway(const Node& shown) {
  Ref<Node> rest = copyNode(shown, shown.parent().get());
  if (auto ground = rest->component<Image>()) ground->setEnabled(false);  // would show through the picture
  fadeAway(rest);
}

}  // namespace

float CommLoadingController::PercentComplete() const {
  return LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->LoadingProgress;
}

void CommLoadingController::OnRegister() {
  // Taken on leaving, while the old scene still fills the screen; PRE_SWITCH_SCENE would be later.
  LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->OnLeaving = {this, &CommLoadingController::keepLastScreen};
  notifier->AddNotify(NotifyIds::PRE_SWITCH_SCENE, {this, &CommLoadingController::OnPreSwitch})
      .AddNotify(NotifyIds::POST_SWITCH_SCENE, {this, &CommLoadingController::OnPostSwitch})
      .AddNotify(GameNotifyIds::HIDE_SCREEN_LOADING, {this, &CommLoadingController::hide});
  StartTask([this]() -> Task<> {
    // Until this is loaded layout_ is null, and cover leaves the screen as it is.
    layout_ = co_await catalogue().load<Template>(findViewDeclaration(typeid(CommLoading))->address());
  });
  keepStory();
}

/// From the login on, also after a logout.
void CommLoadingController::keepStory() {
  // Called again at every switch: the picture is dropped once the player is no longer new, and one
  // already there is not loaded twice.
  if (!isNewPlayer())
    story_ = nullptr;
  else if (!story_)
    StartTask([this]() -> Task<> { story_ = co_await catalogue().load<Sprite>(CommLoading::FIRST_BG); });
}

void CommLoadingController::keepLastScreen() { lastScreen_ = make<Texture>(screenshot()); }

void CommLoadingController::OnPreSwitch(NotifyArg& arg) {
  setClear(Camera::Clear::Color);
  keepStory();
  auto request = viewManager->ShowView<CommLoading>();
  request->onStart = {this, &CommLoadingController::uncover};
  bool isFirstBattle = arg.to<SceneNotifyArg>()->Scene->is(classOf<BattleScene>()) && isNewPlayer();
  // The view reads this in isFirstBattle to choose between the story and the usual picture.
  request->data = isFirstBattle;
  cover(isFirstBattle);
  fadeLastScreen();
}

void CommLoadingController::OnPostSwitch() {
  // A battle keeps the loading screen beyond the switch, until HIDE_SCREEN_LOADING comes.
  if (!mvc->scene().is<BattleScene>()) hide();
}

/// The view comes some frames later. Until then its bare picture stands where the old scene's screens were.
void CommLoadingController::cover(bool isFirstBattle) {
  // Removes a cover left from an earlier switch, so there is at most one.
  uncover();
  if (!layout_) return;
  cover_ = layout_->instantiate(viewManager->GetLayer(UILayerName::BlockLayer).get());
  // The bare template has no view code to run RefreshView, so its parts are set by hand to match
  // it.
  cover_->child("Progress")->setActive(false);
  if (!isFirstBattle) return;
  cover_->child("ImageLogo")->setActive(false);
  if (story_) cover_->child("ImgFirstBg")->component<Image>()->setSprite(story_);
}

void CommLoadingController::uncover() {
  // The member is cleared in the same step, so the call from hide finds nothing left after the one
  // from onStart.
  if (cover_) destroy(std::exchange(cover_, nullptr));
}

/// So the picture comes as softly as it goes.
void CommLoadingController::fadeLastScreen() {
  if (!lastScreen_) return;
  auto shown = Node::create("LastScreen", viewManager->GetLayer(UILayerName::BlockLayer)->parent().get());
  auto picture = shown->add<RawImage>();
  // Handed over rather than kept, so a later switch cannot show an outdated screenshot.
  picture->setPicture(std::exchange(lastScreen_, nullptr));
  picture->rect().setAnchors({0, 0, 1, 1});
  picture->rect().setEdges(Vec4(0));
  fadeAway(shown);
}

void CommLoadingController::hide() {
  setClear(Camera::Clear::DepthOnly);
  // A switch may end before the view has started, and then the cover is still there.
  uncover();
  // Copied before the view closes, while its node still shows the picture.
  if (auto view = viewManager->FindView<CommLoading>()) fadeCopyAway(view->node());
  viewManager->CloseView<CommLoading>();
}

}  // namespace Kiv::Controllers

namespace Kiv::UI {

void CommLoading::RefreshView() {
  bool first = isFirstBattle();
  // Hidden until ShowProgress gets a share above 0, so no empty bar appears.
  Progress->setActive(false);
  ImgDefaultBg->node().setActive(!first);
  ImgFirstBg->node().setActive(first);
  ImageLogo->node().setActive(!first);
  Tips->node().setActive(!first);
  FirstBattleLoadingText->node().setActive(first);
  FirstBattleLoadingProgressText->node().setActive(first);

  auto picture = ImgFirstBg->node().componentOrAdd<ImageLoader>();
  if (first) {
    picture->Load(FIRST_BG);
    FirstBattleLoadingText->setText(ToLang("TEXT_LODING_DESC_100"));
  } else {
    picture->Unload();
    showTip();
  }
  // Runs until OnDeactivate stops it.
  timer_ = LumoTimer::SetInterval(0.1f, {this, &CommLoading::onTick});
}

void CommLoading::onTick() { ShowProgress(mvc->Find<CommLoadingController>()->PercentComplete()); }

void CommLoading::showTip() {
  auto tables = GameConfigMgr::Instance();
  auto account = GameContext::Instance()->Account();
  // Level 0 stands for a missing account, and its tips also serve levels that have none of their
  // own.
  int level = account && account->GameAccount ? account->GameAccount->level : 0;
  auto tips = tables->GetConfigLoadingTipsOfLevel(level);
  if (tips.empty()) tips = tables->GetConfigLoadingTipsOfLevel(0);
  if (!tips.empty()) Tips->setText(ToLang(tips[randomInt(0, tips.size())]->desc));
}

void CommLoading::ShowProgress(float share) {
  // Cut off, not rounded: 0.996 still shows 99%, and 100% has to wait for a share of 1.
  std::string percent = std::to_string(int(share * 100)) + "%";
  if (isFirstBattle()) {
    FirstBattleLoadingProgressText->setText(percent);
  } else if (share > 0) {
    Progress->setActive(true);
    Bar->Value(share);
    Text->setText(percent);
  }
}

void CommLoading::OnDeactivate() {
  if (timer_) timer_->Stop();
}

}  // namespace Kiv::UI
