#pragma once
#include "engine/scene.h"
#include "framework/mvc/MVCContext.h"
#include "framework/mvc/MVCNotifier.h"
#include "framework/Prelude.h"
#include "framework/Singlton.h"

namespace LumoSDK::Core {

/// The component on the object that stays when scenes change. Tells the messages of the application itself.
class FrameworkDemon : public Component {
 public:
  Action<> OnStartComplete;
  Action<float> OnUpdateHandler;  ///< in every frame, with its seconds

  TaskHandle StartNestedTask(Task<> task) { return start(std::move(task), EndWith{this}); }

 protected:
  void onStart() override;
  void onFrame() override { OnUpdateHandler(clock().delta); }
  void onPause() override;
  void onResume() override;
  void onDestroy() override;
};

/// The root of the program: starts the messages, the application context and the timers once.
class Framework : public Utils::Singlton<Framework> {
 public:
  Ref<Mvc::MVCContext> mvc;  ///< the one application context

  /// `complete` runs in the next frame. A second call does nothing. The flag changes nothing.
  void Startup(Action<> complete = {}, bool = false);
  bool IsStarted() const { return bool(mvc); }
  void Update(float delta);

  /// Stops and resumes scaled time.
  void Pause() { setTimeScale(0); }

  /// For a task that belongs to nobody. Both throw before the start.
  TaskHandle StartTask(Task<> task);

  /// Adds a component to the object that stays when scenes change; none before the start.
  template <class T>
  Ref<T> AddComponentScript() {
    return demon_ ? demon_->node().add<T>() : Ref<T>();
  }
  Ref<Component> AddComponentScript(const ClassInfo& kind) {
    return demon_ ? demon_->node().add(kind.name) : Ref<Component>();
  }

  // For scripts
  void StopTask(TaskHandle task);
  void Resume() { setTimeScale(1); }

 private:
  void needStart() const;

  Ref<FrameworkDemon> demon_;
};

/// Tells the application's pause, return and end to all controllers that are an IAppEvent.
class AppEventComponent : public Component {
 protected:
  void onCreate() override;
  void onPause() override;
  void onResume() override;
  void onQuit() override;
};

}  // namespace LumoSDK::Core

namespace LumoSDK::Utils {

/// A component with one instance, on the object that stays when scenes change. None before the start.
template <class T>
class PersistentSinglton : public Component {
 public:
  static Ref<T> Instance() {
    if (!instance_) instance_ = Core::Framework::Instance()->AddComponentScript<T>();
    return instance_;
  }
  static void Instance(const Ref<T>& instance) { instance_ = instance; }

  /// For its maker, right after it was made.
  virtual void Startup() {}

  void AddNotify(NotifyId id, NotifyHandler handler) {
    NotifyCenter::Instance()->Receive(id, std::move(handler));
  }
  /// `param` may be an argument made by the caller.
  void SendNotify(NotifyId id, Value param = {}) {
    auto given = param.to<Ref<NotifyArg>>();
    NotifyCenter::Instance()->Send(id, given || param.none() ? given : make<NotifyArg>(std::move(param)));
  }

  // For scripts
  void RemoveNotify(NotifyId id, const NotifyHandler& handler) {
    NotifyCenter::Instance()->Delete(id, handler);
  }

 protected:
  /// Before its first frame.
  virtual void Initializer() {}
  void onStart() override { Initializer(); }

 private:
  static inline Weak<T> instance_;
};

/// A component with one instance, which a scene may bring along; else it gets an object below "Boot".
template <class T>
class PersistentSingleton : public Component {
 public:
  static Ref<T> Instance() {
    if (instance_) return instance_;
    for (const auto& placed : all<T>())
      if (!instance_ && !placed->doomed()) instance_ = placed;
    if (instance_) return instance_;
    auto boot = findNode("Boot");
    if (!boot) boot = Node::create("Boot");
    boot->keep();
    return Node::create(shortClassName(typeid(T)), boot.get())->template add<T>();
  }
  /// For whoever wants it early: asking for the instance has made it.
  void Startup() {}

  // For scripts
  void DestroySelf() {
    Dispose();
    instance_ = nullptr;
    destroy(Ref<Object>(&node()));
  }

 protected:
  virtual void Init() {}
  virtual void Dispose() {}
  void onCreate() override {
    if (!instance_) instance_ = static_cast<T*>(this);
    if (!node().parentOrNull()) node().keep();
    Init();
  }

 private:
  static inline Weak<T> instance_;
};

}  // namespace LumoSDK::Utils
