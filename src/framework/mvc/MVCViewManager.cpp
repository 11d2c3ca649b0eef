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

}  // namespace

void MVCViewManager::Record::release() {
  if (!holds.empty()) ResourceManager::ReleaseAssets(std::exchange(holds, {}));
}

bool MVCViewManager::Record::isOf(const std::type_info& type) const {
  const MVCViewBase& held = *view.raw();
  return typeid(held) == type;
}

void MVCViewManager::Register() {
  auto messages = NotifyCenter::Instance();
  messages->Receive(NotifyIds::PRE_SWITCH_SCENE, {this, &MVCViewManager::clearScene});
  messages->Receive(NotifyIds::SCENE_CLOSE, {this, &MVCViewManager::clearLatecomers});
  messages->Receive(Notify::GameNotifyIds::LOGOUT_SUCCESS, {this, &MVCViewManager::clearScene});
}

/// Views hold models, and those hold the manager.
void MVCViewManager::onDestroy() {
  active_.clear();
  inactive_.clear();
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
  throw Failure("there is no such layer");
}

Ref<MVCViewBase> MVCViewManager::FindView(const std::function<bool(const MVCViewBase&)>& match) const {
  for (const auto& record : active_)
    if (record->view && match(*record->view)) return record->view;
  return {};
}

Ref<ViewRequestBase> MVCViewManager::FindLoading(const std::type_info& type) const {
  for (const Loading& each : loading_)
    if (*each.type == type && !each.request->isDone) return each.request;
  return {};
}

Ref<MVCViewManager::Record> MVCViewManager::recordOf(
    const Ref<MVCViewBase>& view, const List<Ref<Record>>& records) const {
  return records.find([&](const Ref<Record>& record) { return record->view.object() == view.object(); });
}

// Opening

namespace {

/// Lets a view that nobody has drawn yet do its work.
Ref<Node> sketch(const MVCViewBase& view, const Ref<Node>& parent, const ViewAttribute& declared) {
  logWarning("nobody has drawn " + declared.address() + " yet");
  Sketch::Frame frame =
      declared.IsPop || declared.Layer == UILayerName::PopupLayer ? Sketch::Frame::Dialog
      : declared.Layer == UILayerName::SceneLayer
          ? Sketch::Frame::Overlay
          : Sketch::Frame::Screen;
  std::string name = className(view);
  return placeholder(view.bindings(), name.substr(name.rfind('.') + 1), parent.get(), frame);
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
  bool isOpen = active_.contains(record);  // its first hooks may have closed it
  if (isOpen && show) co_await this->show(request, record->view, record);
}

bool MVCViewManager::isWanted(const Ref<ViewRequestBase>& request) const {
  return std::ranges::find(loading_, request, &Loading::request) != loading_.end();
}

Ref<MVCViewManager::Record> MVCViewManager::takeCached(const std::type_info& type) {
  auto record = inactive_.find([&](const Ref<Record>& cached) { return cached->isOf(type); });
  if (!record) return {};
  inactive_.remove(record);
  if (record->view) return active_.add(record);
  logError("UI实例[" + className(type) + "]在别处非法删除。导致cache失效");
  destroyView(record);
  return {};
}

Task<Ref<MVCViewManager::Record>> MVCViewManager::create(
    Ref<ViewRequestBase> request, ViewClass viewClass, bool show) {
  auto record = make<Record>();
  record->declared = findViewDeclaration(*viewClass.type);
  if (!record->declared) fail("the view has no declaration", className(*viewClass.type));

  auto held = [&](const std::string& address) { return record->holds.add(address); };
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
    std::string name = className(*viewClass.type);
    record->popup = MVCPopUpMask::create(parent, name.substr(name.rfind('.') + 1), *record->declared);
    record->popup->SetView(record->view);
    parent = &record->popup->node();
  }
  record->view->SetRoot(
      isDrawn ? MVCViewBase::copyLayout(layout.result(), parent, *viewClass.type)
              : sketch(*record->view, parent, *record->declared),
      *mvc_.lock());
  for (const auto& [address, asset] : assets) record->view->AddDependency(address, asset);
  active_.add(record);
  if (!request->data.none())
    guard(record->view.object(), "SetData", [&] { record->view->SetData(request->data); });
  guard(record->view.object(), "Initializer", [&] { record->view->Initializer(); });

  request->result = record->view;
  if (!show && record->view)
    guard(record->view.object(), "CreateView onComplete", [&] { request->completed(); });
  co_return record;
}

void MVCViewManager::ShowAgain(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) {
  start(
      [this, request, view]() -> Task<> {
        Finish finish{request};
        co_await nextFrame();
        auto closed = gate().close(this);
        if (auto cached = recordOf(view, inactive_); cached && inactive_.remove(cached)) active_.add(cached);
        if (view) co_await show(request, view, recordOf(view, active_));
      },
      EndWith{this});
}

Task<> MVCViewManager::show(Ref<ViewRequestBase> request, Ref<MVCViewBase> view, Ref<Record> record) {
  Object* owner = view.object();
  request->result = view;
  guard(owner, "onStart", [&] { request->started(); });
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
  if (view && record && record->declared->IsPopTween) co_await view->ShowPopUpAnimation();
  if (view) guard(owner, "OnShown", [&] { view->OnShown(); });
  if (view) guard(owner, "onComplete", [&] { request->completed(); });
}

// Closing

void MVCViewManager::Close(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) {
  request->result = view;
  auto record = view ? recordOf(view, active_) : nullptr;
  if (record && !record->closing) {
    record->closing = true;
    start(close(request, record), EndWith{this});
    return;
  }
  request->isDone = true;
  if (!view || record || recordOf(view, inactive_)) return;  // on its way, or closed already
  guard(view.object(), "OnDestroy", [&] { view->OnDestroy(); });
  destroy(view->root());
}

Task<> MVCViewManager::close(Ref<ViewRequestBase> request, Ref<Record> record) {
  Finish finish{request};
  auto closed = gate().close(this);
  auto view = record->view;
  Object* owner = view.object();
  guard(owner, "onStart", [&] { request->started(); });
  guard(owner, "OnClose", [&] { view->OnClose(); });
  if (view && record->declared->IsPopDownTween) co_await view->ShowPopDownAnimation();
  if (active_.contains(record)) {  // else a change of the scene has ended it meanwhile
    if (record->popup) record->popup->node().setActive(false);
    view.raw()->SetActive(false);
    guard(owner, "OnDeactivate", [&] {
      view->OnDeactivate();
      view->OnHiden();
    });
    putAway(record);
    if (view) guard(owner, "onComplete", [&] { request->completed(); });
  }
}

void MVCViewManager::putAway(const Ref<Record>& record) {
  active_.remove(record);
  record->closing = false;
  const MVCViewBase& view = *record->view.raw();
  bool keeps = record->declared->IsCache && record->view && !inactive_.any([&](const Ref<Record>& cached) {
    return cached->isOf(typeid(view));
  });
  if (keeps)
    inactive_.add(record);
  else
    destroyView(record);
}

void MVCViewManager::destroyView(const Ref<Record>& record) {
  auto view = record->view;
  if (!view) logWarning(className(*view.raw()) + " 再别处销毁");
  guard(view.object(), "OnDestroy", [&] { view.raw()->OnDestroy(); });
  if (auto root = view.raw()->root()) {
    auto isInside = [&](const Ref<Record>& other) {
      return other->view && isWithin(other->view->root(), root);
    };
    for (const auto& inner : active_.where(isInside))
      if (!inner->closing && active_.remove(inner)) destroyView(inner);
    destroy(root);
  }
  if (record->popup) destroy(Ref<Object>(&record->popup->node()));
  record->release();
}

void MVCViewManager::clearScene() {
  loading_.clear();
  UnlockScreen();
  auto records = inactive_;
  records.addAll(std::exchange(active_, {}));
  inactive_.clear();
  records.reverse();
  for (const auto& record : records) destroyView(record);
}

/// What the old scene has asked for since the switch began. The loading picture and questions stay.
void MVCViewManager::clearLatecomers() {
  std::erase_if(loading_, [&](const Loading& each) {
    auto* declared = findViewDeclaration(*each.type);
    return !isWithin(each.request->parent, blockLayer) &&
           !(declared && declared->Layer == UILayerName::BlockLayer);
  });
  auto late = active_.where([&](const Ref<Record>& record) {
    return !isWithin(record->view.raw()->root(), blockLayer);
  });
  for (const auto& record : late)
    if (active_.remove(record)) destroyView(record);
}

}  // namespace Kiv::Utils
