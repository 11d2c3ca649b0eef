/*
 * Watches the pointer for a swipe, opens the GM console and keeps the chosen game speed across
 * scenes. The listener collects points between press and release, and a fitting path raises
 * OnGmCall, which leads to ShowNewGMPanel. While gmIsShowing is set the listener rests, until a
 * task sees the view closed and clears it. The panel knows no services itself: OnPanelShown hands
 * it its callbacks.
 */
#include "devtools/GMController.h"

#include "devtools/NewGMPanel.h"
#include "engine/render.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"

namespace Kiv::Controllers {

Ref<GMController::InputListener> GMController::InputListener::Create() {
  return Node::create("GMInputListener")->add<InputListener>();
}

bool GMController::InputListener::IsSwipe(const List<Vec2>& points, Vec2 screen) {
  // Also keeps an empty path away from last() and points[0].
  if (points.size() < 16) return false;
  Vec2 way = points.last() - points[0];
  // On a screen of 1000 by 500 the path must end more than 700 to the right and less than 100
  // higher or lower.
  return std::abs(way.y) < 0.2f * screen.y && way.x > 0.7f * screen.x;
}

void GMController::InputListener::onFrame() {
  if (gmIsShowing) return;
  if (input().pressed()) {
    isPressdown = true;
    trackPoints.clear();
  } else if (input().released()) {
    isPressdown = false;
    gmIsShowing = IsSwipe(std::exchange(trackPoints, {}), gpu::backend().screenSize());
    if (gmIsShowing) OnGmCall();
  } else if (isPressdown) {
    trackPoints.add(input().position());
  }
}

void GMController::OnRegister() {
  listener = InputListener::Create();
  listener->OnGmCall = {this, &GMController::ShowNewGMPanel};
  notifier->AddNotify(NotifyIds::POST_SWITCH_SCENE, {this, &GMController::OnSceneChanged});
}

void GMController::IsFast(bool on) {
  isFast_ = on;
  setTimeScale(on ? 4 : 1);
}

void GMController::OnSceneChanged() {
  // Asks the stored wish, because IsFast() would read the clock, which the scene may have reset.
  if (isFast_) IsFast(true);
}

void GMController::OnRemove() {
  if (listener) destroy(Ref<Object>(&listener->node()));
}

void GMController::ShowNewGMPanel() {
  // The swipe has set this already, but a direct call has not.
  listener->gmIsShowing = true;
  viewManager->ShowOnce<NewGMPanel>()->onStart = {this, &GMController::OnPanelShown};
  start(watchAgainWhenClosed(), EndWith{this});
}

/// However it goes: also with its scene.
Task<> GMController::watchAgainWhenClosed() {
  co_await until([this] { return !viewManager->IsOpen<NewGMPanel>(); });
  // The listener may be gone before the panel is.
  if (listener) listener->gmIsShowing = false;
}

void GMController::OnPanelShown(NewGMPanel& panel) {
  panel.showMsg = {this, &GMController::ShowMessage};
  panel.sendGMCmd = {mvc->Find<GMModel>(), &GMModel::SendGMNew};
  panel.notifiyer = notifier;
  panel.oldInterface = {
      this, [this](NotifyId id, const Ref<GMDataArg>& arg) { notifier->SendNotify(id, arg); }};
  panel.onClose = {this, &GMController::ClosePanel};
}

void GMController::ClosePanel() { viewManager->CloseView<NewGMPanel>(); }

void GMController::ShowMessage(const std::string& text) {
  notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, text);
}

void GMController::OnErrorParameter() { ShowMessage(" Request parameter exception! "); }

}  // namespace Kiv::Controllers
