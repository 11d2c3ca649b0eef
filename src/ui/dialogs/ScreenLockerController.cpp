/*
 * A lock closes the gate, puts up an invisible mask at once and starts a one-second timer; if
 * locks remain when it runs out, the mask darkens and a text types itself in a loop. The locks
 * live in locks_, and the mask goes when an unlock empties that list, when the waiting task finds
 * it empty, or when a scene switch forces everything open. The mask is built from a template that
 * Startup loads, so before that locks count but show nothing.
 */
#include "ui/dialogs/ScreenLockerController.h"

#include "core/ClassExtentions.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"

namespace Kiv::UI {

void CommonScreenLocker::OnInitialize() {
  Elves->setActive(false);
  if (Text.empty()) Text = "Loading";
}

void CommonScreenLocker::DrawMask() {
  SetActive(true);
  node().moveToFront();  // over dialogs that opened since the last time
  typing_.kill();
  Mask->node().setActive(true);
  Mask->setColor({0, 0, 0, 0});
  Txt->node().setActive(false);
  Elves->setActive(false);
}

void CommonScreenLocker::ShowLoadingAnimation() {
  Mask->setColor({0, 0, 0, 0.1f});
  Txt->node().setActive(true);
  Elves->setActive(true);
  typing_.kill();
  std::string text = ToLang("TEXT_LOADING");
  if (!text.ends_with("...")) text += "...";
  typing_ = typeText(
      Ref<engine::Text>(Txt), text, 1, {this, [this](const std::string& shown) { Txt->setText(shown); }});
  typing_.loops(-1).realTime();
}

void CommonScreenLocker::Clear() {
  typing_.kill();
  SetActive(false);
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

void ScreenLockerController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SCENE_LOCK, {this, &ScreenLockerController::LockScreen});
  notifier->AddNotify(GameNotifyIds::SCENE_LOCK_IMME, {this, &ScreenLockerController::LockScreenImme});
  notifier->AddNotify(GameNotifyIds::SCENE_UNLOCK, {this, &ScreenLockerController::UnlockScreen});
  notifier->AddNotify(NotifyIds::PRE_SWITCH_SCENE, {this, &ScreenLockerController::ForceUnlockScreen});
  AddStartup(*mvc.lock(), this);
}

void ScreenLockerController::OnRemove() {
  ForceUnlockScreen();
  if (view_) destroy(view_->root());
}

Task<> ScreenLockerController::Startup() { layout_ = co_await ResourceManager::LoadAsset<Template>(LAYOUT); }

void ScreenLockerController::LockScreen(NotifyArg& arg) {
  Object* owner = arg.Params.object();
  locks_.push_back({Weak<Object>(owner), gate().close(owner ? owner : this)});
  // Each new lock restarts the wait, so the text comes a second after the newest one; DrawMask
  // also hides a text already shown.
  if (timer_) timer_->Stop();
  timer_ = LumoTimer::SetTimeout(SCREEN_LOCK_READY_TIME, {this, &ScreenLockerController::OnShowLoading});
  DrawMask();
}

void ScreenLockerController::UnlockScreen(NotifyArg& arg) {
  lockerCount();  // drops those whose owner is gone
  Object* owner = arg.Params.object();
  auto found = std::ranges::find_if(locks_, [&](const Lock& lock) { return lock.owner.identity() == owner; });
  // Without a name, an unnamed lock goes first. If all have names, end() steps back to the newest:
  // of A and B, it is B that goes.
  if (found == locks_.end() && !owner && !locks_.empty()) --found;
  if (found != locks_.end()) locks_.erase(found);
  if (lockerCount() == 0) clear();
}

void ScreenLockerController::ForceUnlockScreen() {
  locks_.clear();
  clear();
}

int ScreenLockerController::lockerCount() {
  // wasSet tells a lock whose owner is gone from one that never had an owner; without it the
  // unnamed ones would be dropped here too.
  std::erase_if(locks_, [](const Lock& lock) { return lock.owner.wasSet() && !lock.owner; });
  return int(locks_.size());
}

void ScreenLockerController::DrawMask() {
  if (auto shown = view()) shown->DrawMask();
}

void ScreenLockerController::OnShowLoading() {
  timer_ = nullptr;
  auto shown = view();
  // Unlocking does not stop the timer, so it can fire with no lock left.
  if (lockerCount() == 0) return clear();
  if (viewManager->FindView<UI::ITellsToWait>()) {
    timer_ = LumoTimer::SetTimeout(SCREEN_LOCK_READY_TIME, {this, &ScreenLockerController::OnShowLoading});
    return;
  }
  if (!shown) return;
  shown->ShowLoadingAnimation();
  StartTask([this]() -> Task<> {  // an owner may go without a word
    co_await until([this] { return lockerCount() == 0; });
    clear();
  });
}

void ScreenLockerController::clear() {
  if (view_) view_->Clear();
}

/// Made at the first lock, and again when a change of the scene took it away.
Ref<CommonScreenLocker> ScreenLockerController::view() {
  // Stays null until Startup has loaded the layout, so callers check the result.
  if (view_ || !layout_) return view_;
  auto layer = viewManager->GetLayer(UILayerName::BlockLayer);
  view_ = viewManager->Instantiate<CommonScreenLocker>(layout_, layer);
  view_->Initializer();
  return view_;
}

}  // namespace Kiv::Controllers
