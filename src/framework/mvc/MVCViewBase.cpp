#include "framework/mvc/MVCViewBase.h"

#include "engine/core/class_tables.h"
#include "framework/Framework.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/ViewSelectable.h"
#include "framework/ServerClock.h"

ENGINE_CLASS(LumoSDK::Mvc::ComponentHook, (), ())

namespace LumoSDK::Mvc {

namespace {

/// Also those whose node has gone: they may hold more than that. No method, since a script that replaced it
/// would get none for these.
void destroyAll(const List<Ref<MVCViewBase>>& views) {
  for (const auto& view : views) guard(view.object(), "OnDestroy", [&] { view.raw()->OnDestroy(); });
}

}  // namespace

const ViewAttribute* MVCViewBase::UIAttr() const { return findViewDeclaration(typeid(*this)); }

Ref<IMVCViewManager> MVCViewBase::viewManager() {
  if (!viewManager_) viewManager_ = mvc->Find<IMVCViewManager>();
  return viewManager_;
}

void MVCViewBase::SetRoot(const Ref<Node>& root) {
  bind(root);
  Framework::Instance()->mvc->Register(Ref<IMVCComponent>(this));
}

void MVCViewBase::Initializer() {
  OnRegister();
  if (std::exchange(isInitialized_, true)) return;
  MarkOpenTime();
  OnInitialize();
}

void MVCViewBase::SetActive(bool active) {
  if (auto place = root()) place->setActive(active);
}

void MVCViewBase::OnDestroy() {
  if (auto context = mvc.lock()) context->Remove(Ref<IMVCComponent>(this));
  destroyAll(std::exchange(children_, {}));
  OnDestroyCallback();
  OnDestroyCallback.clear();
}

Ref<PopUpAnimPlugin> MVCViewBase::ShowPopUpAnimation() { return make<PopUpAnimPlugin>(*this); }
Ref<PopDownAnimPlugin> MVCViewBase::ShowPopDownAnimation() { return make<PopDownAnimPlugin>(*this); }

void MVCViewBase::ShowView(
    const Ref<MVCViewBase>& view, const Ref<Node>& parent, Action<MVCViewBase&> complete) {
  viewManager()->ShowView(view, parent, std::move(complete));
}

void MVCViewBase::CloseView(const Ref<MVCViewBase>& view, Action<MVCViewBase&>) {
  viewManager()->CloseView(view);
}

void MVCViewBase::OnCloseClick() {
  LogOpenDuration();
  OnCloseClickHandler(*this);
}

void MVCViewBase::MarkOpenTime() {
  auto* declared = UIAttr();
  if (declared && declared->logTime) openTimestamp_ = Kiv::Game::ServerTimeMills();
}

void MVCViewBase::LogOpenDuration() {
  auto* declared = UIAttr();
  if (!declared || declared->Id.empty() || !declared->logTime || openTimestamp_ == 0) return;
  int64_t duration = Kiv::Game::ServerTimeMills() - std::exchange(openTimestamp_, 0);
  Kiv::Notify::NotifyHelper::Send(Kiv::Notify::GameNotifyIds::TRACK_EVENT_UI_CLOSED, declared->Id, duration);
}

void MVCViewBase::AddDependency(const std::string& address, Ref<Object> asset) {
  auto& own = dependencies_ ? *dependencies_ : dependencies_.emplace();
  if (own.has(address)) fail("the view has this asset already: " + address, className(*this));
  own.set(address, std::move(asset));
}

Ref<Object> MVCViewBase::dependency(const std::string& address) const {
  if (dependencies_) return dependencies_->find(address);
  auto scene = mvc ? mvc->scene() : nullptr;
  return scene ? scene->FindDependency(address) : nullptr;
}

Ref<MVCViewBase> MVCViewBase::BindViewComponent(const ClassInfo& type, const Ref<Node>& place) {
  auto child = create(type).as<MVCViewBase>();
  adopt(*child, place);
  return child;
}

Ref<MVCViewBase> MVCViewBase::FindCustom(const ClassInfo& type, std::string_view path) {
  return BindViewComponent(type, FindTransfrom(path));
}

Ref<MVCViewBase> MVCViewBase::InstantiateViewComponent(
    const ClassInfo& type, const Ref<Object>& layout, const Ref<Node>& parent) {
  return BindViewComponent(type, copyLayout(layout, parent, *type.type));
}

Ref<Node> MVCViewBase::copyLayout(
    const Ref<Object>& layout, const Ref<Node>& parent, const std::type_info& viewClass) {
  Ref<Node> copy;
  if (auto made = layout.to<Template>())
    copy = made->instantiate(parent.get());
  else
    copy = copyNode(*layout.as<Node>(), parent.get());
  copy->name = shortClassName(viewClass);
  return copy;
}

void MVCViewBase::adopt(MVCViewBase& child, const Ref<Node>& place) {
  if (!place) fail("a part of the layout is missing for " + className(child), className(*this));
  auto isGone = [](const Ref<MVCViewBase>& view) { return !view; };
  auto gone = children_.where(isGone);  // the cells of an earlier refresh
  children_.removeWhere(isGone);
  destroyAll(gone);

  child.SetRoot(place);
  children_.add(&child);
  child.Initializer();
}

void MVCViewBase::AddClick(Action<> callback) {
  node().add<ViewSelectable>()->OnClick = {this, [callback] { callback(); }};
}

void MVCViewBase::EnableUpdateHook() {
  if (!updateHook_) {
    updateHook_ = node().add<ComponentHook>();
    updateHook_->OnUpdate = {this, &MVCViewBase::OnUpdate};
  }
  updateHook_->setEnabled(true);
}

void MVCViewBase::DisableUpdateHook() {
  if (updateHook_) updateHook_->setEnabled(false);
}

}  // namespace LumoSDK::Mvc
