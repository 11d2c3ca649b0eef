#pragma once
#include "engine/input.h"
#include "framework/mvc/MVCViewBase.h"

namespace LumoSDK::Mvc {

/// A view on its way to the screen or off it. Nothing opens inside the call that asks for it, so what the
/// caller sets on the request right afterwards always counts.
class ViewRequestBase : public Object {
 public:
  Value data;        ///< for the view, before it is initialised
  Ref<Node> parent;  ///< instead of the layer that the view declares
  bool isDone = false;

  /// `co_await request->Done()`.
  auto Done() {
    return until([self = Ref(this)] { return self->isDone; });
  }

  /// The view, whatever its class.
  virtual Ref<MVCViewBase> shown() const = 0;
  virtual void take(const Ref<MVCViewBase>& made) = 0;
  virtual void started() {}
  virtual void completed() = 0;
};

/// A view that is only made.
template <class T = MVCViewBase>
class MVCViewCreateRequest : public ViewRequestBase {
 public:
  Action<T&> onComplete;  ///< when the view is made; of a display request: when it is shown, or closed
  Ref<T> view;            ///< none when its layout could not be loaded

  Ref<MVCViewBase> shown() const override { return view; }
  void take(const Ref<MVCViewBase>& made) override { view = made.template to<T>(); }
  void completed() override { onComplete(*view); }
};

/// A view that is shown or closed.
template <class T = MVCViewBase>
class MVCViewDisplayRequest : public MVCViewCreateRequest<T> {
 public:
  Action<T&> onStart;  ///< before the first refresh: here the opener wires the view's callbacks

  void started() override { onStart(*this->view); }
};

/// For a view whose class is known only by its table, as scripts know it.
class AnyViewRequest : public MVCViewDisplayRequest<> {};

/// A view class that is known by its type or, for scripts and lower rooms, by its table.
struct ViewClass {
  const std::type_info* type;
  std::function<Ref<MVCViewBase>()> make;

  template <class T>
  static ViewClass of() {
    return {&typeid(T), [] { return Ref<MVCViewBase>(engine::make<T>()); }};
  }
  static ViewClass of(const ClassInfo& info) {
    return {info.type, [&info] { return create(info).as<MVCViewBase>(); }};
  }
};

/// Opens, finds and closes views.
class IMVCViewManager : public IMVCService {
 public:
  /// Makes a view and shows it in front of its layer. A class that declares a cache gets its last closed view
  /// again; every other show makes a new one.
  template <class T>
  Ref<MVCViewDisplayRequest<T>> ShowView() {
    auto request = make<MVCViewDisplayRequest<T>>();
    Open(request, ViewClass::of<T>(), true);
    return request;
  }
  Ref<AnyViewRequest> ShowView(
      const ClassInfo& type, Action<MVCViewBase&> onShowDone = {}, Action<MVCViewBase&> onShowBefore = {},
      const Ref<Node>& parent = {}, Value data = {});
  /// The same, unless a view of this class is open or on its way. Then the request is done at once, what is
  /// set on it never runs, and the log says so.
  template <class T>
  Ref<MVCViewDisplayRequest<T>> ShowOnce() {
    if (!IsOpen<T>()) return ShowView<T>();
    logDebug(className(typeid(T)) + " is open already, and shows nothing new");
    auto request = make<MVCViewDisplayRequest<T>>();
    request->isDone = true;
    request->take(FindView(typeid(T)));
    return request;
  }
  /// Both with what the view is to show.
  template <class T>
  Ref<MVCViewDisplayRequest<T>> ShowView(const typename T::Shown& shown) {
    auto request = ShowView<T>();
    request->data = shown;
    return request;
  }
  template <class T>
  Ref<MVCViewDisplayRequest<T>> ShowOnce(const typename T::Shown& shown) {
    auto request = ShowOnce<T>();
    request->data = shown;
    return request;
  }
  /// Shows an open view again, in front of the others.
  template <class T>
  Ref<MVCViewDisplayRequest<T>> ShowView(const Ref<T>& view) {
    auto request = make<MVCViewDisplayRequest<T>>();
    ShowAgain(request, view);
    return request;
  }
  void ShowView(const Ref<MVCViewBase>& view, const Ref<Node>& parent, Action<MVCViewBase&> complete);
  /// Only makes it: its layout stays as active or hidden as it was saved.
  template <class T>
  Ref<MVCViewCreateRequest<T>> CreateView() {
    auto request = make<MVCViewCreateRequest<T>>();
    Open(request, ViewClass::of<T>(), false);
    return request;
  }
  Ref<AnyViewRequest> CreateView(
      const ClassInfo& type, Action<MVCViewBase&> callback = {}, const Ref<Node>& parent = {},
      Value data = {});

  /// A new view for a node that is there. The caller initialises and ends it: it is never among the open
  /// ones.
  template <class T>
  Ref<T> Bind(const Ref<Node>& place) {
    return Bind(ViewClass::of<T>(), place).template as<T>();
  }
  Ref<MVCViewBase> Bind(const ClassInfo& type, const Ref<Node>& place) {
    return Bind(ViewClass::of(type), place);
  }
  virtual Ref<MVCViewBase> Bind(const ViewClass& type, const Ref<Node>& place) = 0;
  /// The same for a copy of `layout`, which is a template or a live node.
  template <class T>
  Ref<T> Instantiate(const Ref<Object>& layout, const Ref<Node>& parent) {
    return Bind<T>(MVCViewBase::copyLayout(layout, parent, typeid(T)));
  }
  Ref<MVCViewBase> Instantiate(const ClassInfo& type, const Ref<Object>& layout, const Ref<Node>& parent) {
    return Bind(type, MVCViewBase::copyLayout(layout, parent, *type.type));
  }

  /// Closes the first open view of exactly this class, and takes back what is still on its way; done at once
  /// when there is none.
  template <class T>
  Ref<MVCViewDisplayRequest<T>> CloseView() {
    TakeBack(typeid(T));
    return CloseView(FindView(typeid(T)).template to<T>());
  }
  /// Without a tween the view is closed when this returns. Closing twice does no harm.
  template <class T>
  Ref<MVCViewDisplayRequest<T>> CloseView(const Ref<T>& view) {
    auto request = make<MVCViewDisplayRequest<T>>();
    Close(request, view);
    return request;
  }
  /// For handlers that get the view.
  void CloseView(MVCViewBase& view) { CloseView(Ref<MVCViewBase>(&view)); }
  /// `func` runs only for a view that the manager has not made, before its end.
  void CloseView(MVCViewBase& view, Action<MVCViewBase&> func);

  /// The first open view that is a T, or none.
  template <class T>
  Ref<T> FindView() const {
    return FindView([](const MVCViewBase& view) { return dynamic_cast<const T*>(&view) != nullptr; })
        .template to<T>();
  }
  Ref<MVCViewBase> FindView(const std::type_info& type) const {
    return FindView([&](const MVCViewBase& view) { return typeid(view) == type; });
  }
  virtual Ref<MVCViewBase> FindView(const std::function<bool(const MVCViewBase&)>& match) const = 0;

  /// The request of a view of exactly this class that is still loading, or none.
  virtual Ref<ViewRequestBase> FindLoading(const std::type_info& type) const = 0;
  /// Views of exactly this class that are still loading do not open.
  virtual void TakeBack(const std::type_info& type) = 0;
  /// Open, or on its way.
  template <class T>
  bool IsOpen() const {
    return FindView(typeid(T)) || FindLoading(typeid(T));
  }

  /// Closes all widgets for input until `UnlockScreen`.
  virtual void LockScreen() = 0;
  virtual void UnlockScreen() = 0;
  virtual Ref<Node> GetLayer(UILayerName layer) const = 0;

  virtual void Open(Ref<ViewRequestBase> request, ViewClass viewClass, bool show) = 0;
  virtual void ShowAgain(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) = 0;
  virtual void Close(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) = 0;

  // For scripts
  /// Leaves a view alone that is not among the open ones.
  void CloseAndDestroyView(MVCViewBase& view);

 private:
  /// Open, or closed and kept for the next show.
  virtual bool holds(const MVCViewBase& view) const = 0;
};

}  // namespace LumoSDK::Mvc
