/*
 * Plays dialogues, picture stories and gift choices as steps of a lesson, and waits for a time.
 * The drama step also serves PLAY_DRAMA messages, so isPlaying admits one drama at a time and
 * isNewbieGuide tells whether the current one belongs to a step. A drama's coroutine opens its
 * view and sleeps until that view is gone; closing the view is therefore how a skip, a break or a
 * change of scene ends it. PlayDramaComplete() then lifts the blur, resumes the battle where due
 * and completes the step.
 */
#include "features/guide/steps/DramaSteps.h"

#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "features/guide/drama/DramaController.h"
#include "features/guide/NewbieGuideController.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using DramaStep = NewbieGuideNormalDramaScriptPoint;

// Dialogues and pictures

void NewbieGuideNormalDramaScriptPoint::OnRegister() {
  notifier->AddNotify(PLAY_DRAMA, {this, &DramaStep::OnPlayDrama})
      .AddNotify(STOP_DRAMA, {this, &DramaStep::OnStopDrama});
}

void NewbieGuideNormalDramaScriptPoint::Action() {
  isActive = true;
  during(beginInTurn());
}

/// Behind a drama that somebody else has asked for.
Task<> NewbieGuideNormalDramaScriptPoint::beginInTurn() {
  // A step waits for its turn, whereas OnPlayDrama() refuses a second drama with a logged error.
  co_await until([this] { return !isPlaying; });
  begin(config->param1, true);
}

void NewbieGuideNormalDramaScriptPoint::OnPlayDrama(NotifyArg& arg) {
  // The same message can carry an object instead of an id, so this is sorted out before the
  // argument is read as a number.
  if (arg.Params.is<Ref<DramaMessage>>()) return;  // that is for a DramaController
  int id = arg.As<int>();
  if (isPlaying) return logError("剧情正在播放");
  uiParent = mvc->Find<NewbieGuideController>()->parent;
  begin(id, false);
}

void NewbieGuideNormalDramaScriptPoint::begin(int id, bool isStep) {
  // Set before the drama starts, because it decides whether the skip button shows and whether the
  // end completes a step.
  isNewbieGuide = isStep;
  SetCameraBlurEffect(true);
  start(PlayDrama(id, uiParent, {this, &DramaStep::PlayDramaComplete}), EndWith{this});
}

Task<> NewbieGuideNormalDramaScriptPoint::PlayDrama(int id, Ref<Node> parent, engine::Action<> callback) {
  if (isPlaying) throw Failure("剧情正在播放");
  isPlaying = true;
  // Forgets an earlier skip, which would otherwise close this drama as soon as it had loaded.
  isStopped_ = false;
  auto drama = GameConfigMgr::Instance()->FindDrama(id);
  if (!drama) {
    logError(format("drama config is null,id:{0}", id));
    co_await nextFrame();  // whoever began it is still in that call
    isPlaying = false;
    co_return callback();
  }
  if (drama->type == DramaType::PICTURE) co_return co_await PlayPictureDrama(drama, parent, callback);
  // An unknown type is logged but still played as text, so that whoever waits for the end hears of
  // it.
  if (drama->type != DramaType::TEXT)
    logError(format("对话框配置文件异常,config.type:{0}", nameOf(drama->type)));
  co_await PlayTextDrama(drama, parent, callback);
}

/// A change of the scene, which takes the view away, ends the drama too.
Task<> NewbieGuideNormalDramaScriptPoint::PlayTextDrama(
    Ref<ConfigDrama> drama, Ref<Node> parent, engine::Action<> callback) {
  auto request = viewManager->ShowView<CommDrama>(drama);
  request->parent = parent;
  request->onStart = {this, [this](CommDrama& shown) { shown.BtnSkip->node().setActive(!isNewbieGuide); }};
  co_await request->Done();
  view = request->view;
  // isStopped_ is true here if the drama was stopped while its view was loading; the view is then
  // closed without being played.
  if (view && !isStopped_) {
    view->OnSkip = {this, &DramaStep::OnStopDrama};
    view->Play();
    co_await until([this] { return !view; });
  }
  closeViews();
  // Cleared before the callback, which completes the step and may lead to the next drama;
  // PlayDrama() throws while this is set.
  isPlaying = false;
  callback();
}

Task<> NewbieGuideNormalDramaScriptPoint::PlayPictureDrama(
    Ref<ConfigDrama> drama, Ref<Node> parent, engine::Action<> callback) {
  auto request = viewManager->ShowView<PictureDrama>(drama);
  request->parent = parent;
  co_await request->Done();
  picView = request->view;
  if (picView && !isStopped_) {
    picView->OnSkip = {this, &DramaStep::OnStopDrama};
    picView->Play();
    // Reached only when the pictures really play, so a drama stopped during loading leaves the
    // music as it was.
    playMusic("Audio/BGM10");
    co_await until([this] { return !picView; });
    playMusic(musicOfScene());
  }
  closeViews();
  isPlaying = false;
  callback();
}

void NewbieGuideNormalDramaScriptPoint::playMusic(const std::string& address) {
  notifier->SendNotifyImmediately(SCENE_PLAYSFX, make<SoundNotifyArg>(address, SoundType::BGM, true));
}

std::string NewbieGuideNormalDramaScriptPoint::musicOfScene() const {
  auto battle = mvc->Find<Battle3::BattleModel>();
  // Gives null for a battle without PvE display info, which then gets the same default music as a
  // scene without a battle.
  auto stage = battle ? battle->dataProvider->displayInfo.to<Battle3::BattlePveDisplayInfo>() : nullptr;
  return stage ? stage->bgm : "Audio/BGM03";
}

void NewbieGuideNormalDramaScriptPoint::PlayDramaComplete() {
  SetCameraBlurEffect(false);
  // Taken and cleared before OnCompleteHandle(), so the flag cannot leak into the next drama.
  bool isStep = std::exchange(isNewbieGuide, false);
  // A drama from outside always resumes the battle; a step does so unless OnCheckDelayPause()
  // returns true.
  if (!isStep || !OnCheckDelayPause()) notifier->SendNotify(CLIENT_BATTLE_PAUSE, false);
  if (isStep) OnCompleteHandle(0);
}

void NewbieGuideNormalDramaScriptPoint::OnStopDrama() {
  // Closing alone is not enough while a view is still loading, as there is none to close yet; the
  // flag makes the coroutine drop it on arrival.
  isStopped_ = true;
  closeViews();
}

void NewbieGuideNormalDramaScriptPoint::closeViews() {
  viewManager->CloseView(std::exchange(view, nullptr));
  viewManager->CloseView(std::exchange(picView, nullptr));
}

void NewbieGuideNormalDramaScriptPoint::Break() {
  // Stops the drama only if a step began it; one that was requested from outside plays on. With
  // the flag cleared, the stopped drama still lifts the blur and resumes the battle, but completes
  // no step.
  if (std::exchange(isNewbieGuide, false)) OnStopDrama();
  NewbieGuideBaseScriptPoint::Break();
}

// A gift

void NewbieGuideRewardDramaScriptPoint::Action() {
  isActive = true;
  SetCameraBlurEffect(true);
  start(PlayDrama(config, uiParent), EndWith{this});
}

Task<> NewbieGuideRewardDramaScriptPoint::PlayDrama(Step step, Ref<Node> parent) {
  auto request = viewManager->ShowView<CommDramaReward>();
  request->parent = parent;
  request->data = step;
  co_await request->Done();
  Ref<CommDramaReward> shown = request->view;
  if (shown && config != step) co_return shown->Break();  // the lesson has ended meanwhile
  view = shown;
  if (view) {
    view->OnComplete = {this, &NewbieGuideRewardDramaScriptPoint::PlayComplete};
    view->PlayStep(step);
  }
  // Waits on its own reference, because PlayComplete() empties `view` while the window may still
  // be there. If no view came at all, the wait ends at once and the step fails below.
  co_await until([shown] { return !shown; });
  if (config == step) fail();  // it went without a choice
}

void NewbieGuideRewardDramaScriptPoint::PlayComplete(int selected) {
  // Let go before the step completes, so a later Break() does not reach a view whose choice is
  // already made.
  view = nullptr;
  SetCameraBlurEffect(false);
  notifier->SendNotify(CLIENT_BATTLE_PAUSE, false);
  OnCompleteHandle(selected);
}

void NewbieGuideRewardDramaScriptPoint::Break() {
  // The view may be missing, still loading or already chosen from; the blur is removed in each
  // case.
  if (auto shown = std::exchange(view, nullptr)) shown->Break();
  SetCameraBlurEffect(false);
  NewbieGuideBaseScriptPoint::Break();
}

// Time

void NewbieGuideWaitSeconds::Action() {
  isActive = true;
  during(WaitSomeTime());
}

Task<> NewbieGuideWaitSeconds::WaitSomeTime() {
  // param1 is in milliseconds: 1500 waits 1.5 seconds, and dividing by 1000.0 keeps the fraction.
  co_await seconds(config->param1 / 1000.0);
  OnCompleteHandle(0);
}

}  // namespace Kiv::Controllers
