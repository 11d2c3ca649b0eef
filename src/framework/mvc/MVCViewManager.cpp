#include "framework/mvc/MVCViewManager.h"

#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/NotifyIds.h"

ENGINE_CLASS(Kiv::Utils::MVCViewManager, (), (sceneLayer, panelLayer, popupLayer, tutorLayer, blockLayer))

namespace Kiv::Utils {

namespace {

/// A request is done however its task ends.
struct Finish {
  Ref<ViewRequestBase> request;
  ~Finish() {
    if (request) request->isDone = true;
  }
};

bool isWithin(const Ref<Node>& part, const Ref<Node>& whole) {
  const Node* node = part.get();
  while (node && node != whole.get()) node = node->parentOrNull();
  return node != nullptr;
}

std::string shortName(const Ref<MVCViewBase>& view) {
  const MVCViewBase& held = *view.raw();
  return shortClassName(typeid(held));
}
std::string failedShow(const Ref<MVCViewBase>& view, const char* callback) {
  return "Show" + shortName(view) + "窗口 handle." + callback + " 执行错误";
}
std::string failedClose(const Ref<MVCViewBase>& view, const char* callback) {
  return "关闭窗口" + shortName(view) + " handle." + callback + " 执行错误";
}

/// An animation that fails is skipped: the view must still come or go.
template <class Plugin>
Task<> play(Ref<MVCViewBase> view, Ref<Plugin> (MVCViewBase::*makeAnimation)()) {
  Ref<Plugin> animation;
  guard(view.object(), "PlayAnim", [&] {
    animation = ((*view).*makeAnimation)();
    animation->PlayAnim();
  });
  while (animation && animation->keepWaiting()) co_await nextFrame();
}

}  // namespace

void MVCViewManager::MVCViewRef::release() {
  if (!addresses.empty()) ResourceManager::ReleaseAssets(std::exchange(addresses, {}));
}

bool MVCViewManager::MVCViewRef::isOf(const std::type_info& type) const {
  const MVCViewBase& held = *view.raw();
  return typeid(held) == type;
}

void MVCViewManager::Register() {
  auto messages = NotifyCenter::Instance();
  messages->Receive(NotifyIds::PRE_SWITCH_SCENE, {this, &MVCViewManager::OnSceneClear});
  messages->Receive(NotifyIds::SCENE_CLOSE, {this, &MVCViewManager::clearLatecomers});
  messages->Receive(Notify::GameNotifyIds::LOGOUT_SUCCESS, {this, &MVCViewManager::clearLatecomers});
}

/// Views hold models, and those hold the manager.
void MVCViewManager::onDestroy() {
  activeViews_.clear();
  inactiveViews_.clear();
  loading_.clear();
}

void MVCViewManager::LockScreen() { lock_ = gate().close(this); }
void MVCViewManager::UnlockScreen() { lock_.open(); }

Ref<Node> MVCViewManager::GetLayer(UILayerName layer) const {
  switch (layer) {
    case UILayerName::SceneLayer:
      return sceneLayer;
    case UILayerName::PanelLayer:
      return panelLayer;
    case UILayerName::PopupLayer:
      return popupLayer;
    case UILayerName::TutorLayer:
      return tutorLayer;
    case UILayerName::BlockLayer:
      return blockLayer;
  }
  throw Failure(format("there is no layer {0} for views", int(layer)));
}

Ref<MVCViewBase> MVCViewManager::FindView(const std::function<bool(const MVCViewBase&)>& match) const {
  for (const auto& record : activeViews_)
    if (record->view && match(*record->view)) return record->view;
  return {};
}

Ref<ViewRequestBase> MVCViewManager::FindLoading(const std::type_info& type) const {
  for (const Loading& each : loading_)
    if (*each.type == type && !each.request->isDone) return each.request;
  return {};
}

void MVCViewManager::TakeBack(const std::type_info& type) {
  std::erase_if(loading_, [&](const Loading& each) { return *each.type == type; });
}

Ref<MVCViewManager::MVCViewRef> MVCViewManager::recordOf(
    const Ref<MVCViewBase>& view, const List<Ref<MVCViewRef>>& records) const {
  return records.find([&](const Ref<MVCViewRef>& record) { return record->view.object() == view.object(); });
}

bool MVCViewManager::holds(const MVCViewBase& view) const {
  auto isIt = [&](const Ref<MVCViewRef>& record) { return record->view.raw() == &view; };
  return activeViews_.any(isIt) || inactiveViews_.any(isIt);
}

Ref<MVCViewBase> MVCViewManager::Bind(const ViewClass& type, const Ref<Node>& place) {
  if (!place) fail("there is no node to bind", className(*type.type));
  auto view = type.make();
  view->SetRoot(place);
  return view;
}

// Opening

namespace {

/// Lets a view that nobody has drawn yet do its work.
Ref<Node> sketch(const MVCViewBase& view, const Ref<Node>& parent, const ViewAttribute& declared) {
  logWarning("nobody has drawn " + declared.address() + " yet");
  return placeholder(view.bindings(), shortClassName(typeid(view)), parent.get());
}

}  // namespace

void MVCViewManager::Open(Ref<ViewRequestBase> request, ViewClass viewClass, bool show) {
  loading_.push_back({viewClass.type, request});
  start(open(request, viewClass, show), EndWith{this});
}

Task<> MVCViewManager::open(Ref<ViewRequestBase> request, ViewClass viewClass, bool show) {
  Finish finish{request};
  co_await nextFrame();  // the caller still sets its callbacks
  if (!isWanted(request)) co_return;
  GateHold closed;
  if (show) closed = gate().close(this);

  auto record = show ? takeCached(*viewClass.type) : nullptr;
  if (!record) record = co_await create(request, viewClass, show);
  std::erase_if(loading_, [&](const Loading& each) { return each.request == request; });
  bool isOpen = activeViews_.contains(record);  // its first hooks may have closed it
  if (isOpen && show) co_await this->show(request, record->view, record);
}

bool MVCViewManager::isWanted(const Ref<ViewRequestBase>& request) const {
  return std::ranges::find(loading_, request, &Loading::request) != loading_.end();
}

Ref<MVCViewManager::MVCViewRef> MVCViewManager::takeCached(const std::type_info& type) {
  auto record = inactiveViews_.find([&](const Ref<MVCViewRef>& cached) { return cached->isOf(type); });
  if (!record) return {};
  inactiveViews_.remove(record);
  if (record->view) return activeViews_.add(record);
  logError("UI实例[" + className(type) + "]在别处非法删除。导致cache失效");
  DestroyView(record);
  return {};
}

Task<Ref<MVCViewManager::MVCViewRef>> MVCViewManager::create(
    Ref<ViewRequestBase> request, ViewClass viewClass, bool show) {
  auto record = make<MVCViewRef>();
  record->declared = findViewDeclaration(*viewClass.type);
  if (!record->declared) fail("the view has no declaration", className(*viewClass.type));

  auto held = [&](const std::string& address) { return record->addresses.add(address); };
  std::string address = record->declared->address();
  bool isDrawn = catalogue().has(address);
  auto layout =
      isDrawn ? ResourceManager::LoadAsset<Template>(held(address))
              : Operation<Ref<Template>>::failed("there is no such layout");
  Map<std::string, Ref<Object>> assets;
  for (std::string_view depend : record->declared->Depend) assets.set(std::string(depend), nullptr);
  List<Operation<Ref<Object>>> loading;
  for (const auto& [address, _] : assets) loading.add(ResourceManager::LoadAsset<Object>(held(address)));
  for (int i = 0; i < loading.size(); ++i) assets.at(i).value = co_await loading[i];
  if (!co_await layout && isDrawn) co_return nullptr;

  bool masked = show && record->declared->IsPop;
  bool placeIsGone = request->parent.object() && !request->parent;
  if (placeIsGone || !isWanted(request)) co_return nullptr;  // the player has left meanwhile
  Ref<Node> parent = request->parent && !masked ? request->parent : GetLayer(record->declared->Layer);
  record->view = viewClass.make();
  if (masked) {
    record->popup = CreatePopupMask(shortClassName(*viewClass.type) + "_popup", parent);
    parent = &record->popup->node();
  }
  record->view->SetRoot(
      isDrawn ? MVCViewBase::copyLayout(layout.result(), parent, *viewClass.type)
              : sketch(*record->view, parent, *record->declared));
  if (masked) record->popup->View(record->view);
  for (const auto& [address, asset] : assets) record->view->AddDependency(address, asset);
  activeViews_.add(record);
  if (!request->data.none())
    guard(record->view.object(), "SetData", [&] { record->view->SetData(request->data); });
  guard(record->view.object(), "Initializer", [&] { record->view->Initializer(); });

  request->take(record->view);
  if (!show && record->view)
    guard(record->view.object(), "CreateView onComplete Error " + shortName(record->view), [&] {
      request->completed();
    });
  co_return record;
}

Ref<MVCPopUpMask> MVCViewManager::CreatePopupMask(const std::string& name, const Ref<Node>& layer) {
  auto place = Node::create(name, layer.get());
  Rect::of(*place).stretch();
  return place->add<MVCPopUpMask>();
}

void MVCViewManager::ShowAgain(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) {
  start(
      [this, request, view]() -> Task<> {
        Finish finish{request};
        co_await nextFrame();
        auto closed = gate().close(this);
        if (auto cached = recordOf(view, inactiveViews_); cached && inactiveViews_.remove(cached))
          activeViews_.add(cached);
        if (view) co_await show(request, view, recordOf(view, activeViews_));
      },
      EndWith{this});
}

Task<> MVCViewManager::show(Ref<ViewRequestBase> request, Ref<MVCViewBase> view, Ref<MVCViewRef> record) {
  Object* owner = view.object();
  request->take(view);
  guard(owner, failedShow(view, "onStart"), [&] { request->started(); });
  if (!view) co_return;
  if (!request->data.none()) guard(owner, "SetData", [&] { view->SetData(request->data); });
  if (record && record->popup) {
    record->popup->node().setActive(true);
    record->popup->node().moveToFront();
    record->popup->OnMaskClick = {this, [this](MVCViewBase& clicked) { CloseView(clicked); }};
  }
  if (request->parent) view->node().setParent(request->parent.get(), Place::Local);
  view->node().moveToFront();
  view->SetActive(true);
  guard(owner, "Refresh", [&] {
    view->Refresh();
    view->OnActive();
  });
  // Its hooks, and a change of the scene during the tween, may have ended the view.
  if (view && record && record->declared->IsPopTween) co_await play(view, &MVCViewBase::ShowPopUpAnimation);
  if (view) guard(owner, "OnShown", [&] { view->OnShown(); });
  if (view) guard(owner, failedShow(view, "onComplete"), [&] { request->completed(); });
}

// Closing

void MVCViewManager::Close(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) {
  request->take(view);
  auto record = view ? recordOf(view, activeViews_) : nullptr;
  if (record && !record->closing) {
    record->closing = true;
    start(close(request, record), EndWith{this});
    return;
  }
  request->isDone = true;
  if (!view || record || recordOf(view, inactiveViews_)) return;  // on its way, or closed already
  guard(view.object(), "OnDestroy", [&] { view->OnDestroy(); });
  destroy(view->root());
}

Task<> MVCViewManager::close(Ref<ViewRequestBase> request, Ref<MVCViewRef> record) {
  Finish finish{request};
  auto closed = gate().close(this);
  auto view = record->view;
  Object* owner = view.object();
  guard(owner, failedClose(view, "onStart"), [&] { request->started(); });
  guard(owner, "OnClose", [&] { view->OnClose(); });
  if (view && record->declared->IsPopDownTween) co_await play(view, &MVCViewBase::ShowPopDownAnimation);
  if (activeViews_.contains(record)) {  // else a change of the scene has ended it meanwhile
    if (record->popup) record->popup->node().setActive(false);
    view.raw()->SetActive(false);
    guard(owner, "OnDeactivate", [&] {
      view->OnDeactivate();
      view->OnHiden();
    });
    ReturnView(record);
    if (view) guard(owner, failedClose(view, "onComplete"), [&] { request->completed(); });
  }
}

void MVCViewManager::ReturnView(const Ref<MVCViewRef>& record) {
  activeViews_.remove(record);
  record->closing = false;
  const MVCViewBase& view = *record->view.raw();
  bool keeps =
      record->declared->IsCache && record->view &&
      !inactiveViews_.any([&](const Ref<MVCViewRef>& cached) { return cached->isOf(typeid(view)); });
  if (keeps)
    inactiveViews_.add(record);
  else
    DestroyView(record);
}

void MVCViewManager::DestroyView(const Ref<MVCViewRef>& record) {
  auto view = record->view;
  if (!view) logWarning(className(*view.raw()) + " 再别处销毁");
  guard(view.object(), "OnDestroy", [&] { view.raw()->OnDestroy(); });
  if (auto root = view.raw()->root()) {
    auto isInside = [&](const Ref<MVCViewRef>& other) {
      return other->view && isWithin(other->view->root(), root);
    };
    for (const auto& inner : activeViews_.where(isInside))
      if (!inner->closing && activeViews_.remove(inner)) DestroyView(inner);
    destroy(root);
  }
  if (record->popup) destroy(Ref<Object>(&record->popup->node()));
  record->release();
}

void MVCViewManager::OnSceneClear() {
  loading_.clear();
  UnlockScreen();
  auto records = inactiveViews_;
  records.addAll(std::exchange(activeViews_, {}));
  inactiveViews_.clear();
  records.reverse();
  for (const auto& record : records) DestroyView(record);
}

/// What the old scene has asked for since the switch began, and what a logout leaves without its controllers.
/// The loading picture and questions stay: the logout may come after the switch to the login has begun.
void MVCViewManager::clearLatecomers() {
  std::erase_if(loading_, [&](const Loading& each) {
    auto* declared = findViewDeclaration(*each.type);
    return !isWithin(each.request->parent, blockLayer) &&
           !(declared && declared->Layer == UILayerName::BlockLayer);
  });
  auto late = activeViews_.where([&](const Ref<MVCViewRef>& record) {
    return !isWithin(record->view.raw()->root(), blockLayer);
  });
  for (const auto& record : late)
    if (activeViews_.remove(record)) DestroyView(record);
}

}  // namespace Kiv::Utils
