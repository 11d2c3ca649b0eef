#pragma once
#include "engine/anim.h"
#include "engine/ui.h"
#include "framework/mvc/MVCContext.h"
#include "framework/mvc/PopAnimPlugins.h"
#include "framework/mvc/ViewAttribute.h"
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

class IMVCViewManager;

/// Calls an action in every frame in which its node is active.
class ComponentHook : public Component {
 public:
  Action<> OnUpdate;

 protected:
  void onFrame() override { OnUpdate(); }
};

/// Every screen, panel, pop-up and cell: an object with the widgets of one layout. The view manager makes,
/// shows and closes it; it is gone together with its root node.
///
/// The order of its hooks: OnRegister (twice, so it may only do what can be done twice), OnInitialize, then
/// at each show RefreshView, OnActive, OnShown, and at each close OnClose, OnDeactivate, OnHiden; last
/// OnDestroy.
class MVCViewBase : public engine::View, public IMVCComponent, public IMVCView {
 public:
  Action<MVCViewBase&> OnCloseClickHandler;  ///< the opener says what the view's close button does
  Signal<> OnDestroyCallback;
  std::string Id;
  Weak<MVCContext> mvc;

  /// What the view was opened with.
  const Value& Data() const { return data_; }
  virtual void SetData(Value data) { data_ = std::move(data); }

  /// The declaration of its class, or null.
  const ViewAttribute* UIAttr() const;
  Ref<IMVCViewManager> viewManager();

  /// Binds the view to its layout and registers it in the application context.
  void SetRoot(const Ref<Node>& root);
  /// That of its root node.
  const std::string& name() const { return node().name; }
  void name(std::string name) { node().name = std::move(name); }
  void SetMvc(MVCContext& context) override { mvc = &context; }
  void Register() override { OnRegister(); }
  void Remove() override { OnRemove(); }
  virtual void Initializer();
  virtual void Refresh() { RefreshView(); }
  virtual void SetActive(bool active);

  virtual void OnRegister() {}
  virtual void OnRemove() {}
  virtual void OnInitialize() {}
  virtual void RefreshView() {}
  virtual void OnActive() {}
  /// For whoever opens it as a page of his own; the manager does not call it.
  virtual void OnOpen() {}
  virtual void OnShown() {}
  virtual void OnClose() {}
  virtual void OnDeactivate() {}
  virtual void OnHiden() {}
  virtual void OnDestroy();
  virtual void OnUpdate() {}
  /// A tap beside a pop-up, whether or not it closes the view.
  virtual void OnPopupMaskClick() {}
  virtual Ref<PopUpAnimPlugin> ShowPopUpAnimation();
  virtual Ref<PopDownAnimPlugin> ShowPopDownAnimation();

  /// Shows a view again that was made before; `parent` may be none.
  void ShowView(
      const Ref<MVCViewBase>& view, const Ref<Node>& parent = {}, Action<MVCViewBase&> complete = {});
  /// `func` is accepted for the scripts that give one, and never runs.
  void CloseView(const Ref<MVCViewBase>& view, Action<MVCViewBase&> func = {});

  /// For the close button: reports how long the view was open and runs the opener's handler.
  void OnCloseClick();
  void MarkOpenTime();
  void LogOpenDuration();

  /// An asset that was loaded with the view; a view that declares none is served by the scene.
  Ref<Object> GetDependency(const std::string& address) const { return dependency(address); }
  template <class T>
  Ref<T> GetDependency(const std::string& address) const {
    return dependency(address).template to<T>();
  }
  void AddDependency(const std::string& address, Ref<Object> asset);

  /// The node at a path below the root ("Top/BtnBack"), or none.
  Ref<Node> FindTransfrom(std::string_view path) const { return node().child(path); }

  // Views inside of this one, bound to a part of its layout or to a copy of another. They end with it.
  template <class T>
  Ref<T> BindViewComponent(const Ref<Node>& place) {
    auto child = make<T>();
    adopt(*child, place);
    return child;
  }
  template <class T>
  Ref<T> FindCustom(std::string_view path) {
    return BindViewComponent<T>(FindTransfrom(path));
  }
  /// `layout` is a template, or a live node to copy.
  template <class T>
  Ref<T> InstantiateViewComponent(const Ref<Object>& layout, const Ref<Node>& parent) {
    return BindViewComponent<T>(copyLayout(layout, parent, typeid(T)));
  }
  /// The same for a class that is known only by its table, as scripts know it.
  Ref<MVCViewBase> BindViewComponent(const ClassInfo& type, const Ref<Node>& place);
  Ref<MVCViewBase> FindCustom(const ClassInfo& type, std::string_view path);
  Ref<MVCViewBase> InstantiateViewComponent(
      const ClassInfo& type, const Ref<Object>& layout, const Ref<Node>& parent);
  /// A copy of a layout, named after the class of its view.
  static Ref<Node> copyLayout(
      const Ref<Object>& layout, const Ref<Node>& parent, const std::type_info& viewClass);

  /// Calls OnUpdate in every frame while the view is active.
  void EnableUpdateHook();
  void DisableUpdateHook();
  /// Makes the whole view clickable. For scripts: each call adds one more, while `OnTap(root(), ...)`
  /// replaces.
  void AddClick(Action<> callback);
  /// The task ends with the view.
  TaskHandle StartTask(Task<> task) { return start(std::move(task), EndWith{this}); }
  template <class Run>
  TaskHandle StartTask(Run task) {
    return start(std::move(task), EndWith{this});
  }

  // For scripts
  /// None for a view that declares none.
  const Opt<Map<std::string, Ref<Object>>>& GetAllDependencies() const { return dependencies_; }
  /// The same under the name by which scripts bind widgets. The path alone counts, however `deep`.
  Ref<Node> FindByName(std::string_view path, bool deep = false) const { return FindTransfrom(path); }
  void StopTask(TaskHandle task) { task.stop(); }

 private:
  Ref<Object> dependency(const std::string& address) const;
  void adopt(MVCViewBase& child, const Ref<Node>& place);

  Value data_;
  List<Ref<MVCViewBase>> children_;
  bool isInitialized_ = false;
  int64_t openTimestamp_ = 0;  // 0: not marked
  Opt<Map<std::string, Ref<Object>>> dependencies_;
  Ref<ComponentHook> updateHook_;
  Weak<IMVCViewManager> viewManager_;
};

}  // namespace LumoSDK::Mvc

namespace UI {

/// Base of all layout bindings.
class GameView : public LumoSDK::Mvc::MVCViewBase {};

/// Base of a view that shows one kind of thing, over the binding of its layout. Whoever opens or fills it
/// with something else does not compile:
///
///   class ClanMainBtn : public Shows<Ref<ConfigClanMain>, UI::View::UIClanMainBtn> {
///     void RefreshView() override { Title->setText(shown()->name); }
///   };
///   viewManager->ShowOnce<StageInfoPanel>(stage);
template <class Row, class Binding>
class Shows : public Binding {
 public:
  using Shown = Row;
  /// What the view was opened or filled with; none before.
  Row shown() const { return this->Data().template as<Row>(); }
  void SetData(const Row& row) { static_cast<GameView&>(*this).SetData(engine::Value(row)); }

 private:
  using Binding::SetData;  // takes anything: for lists, for the view manager and for scripts
};

}  // namespace UI
