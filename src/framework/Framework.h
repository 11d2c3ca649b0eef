#pragma once
#include "engine/scene.h"
#include "framework/mvc/MVCContext.h"
#include "framework/Singlton.h"

namespace LumoSDK::Core {

/// The root of the program: starts the messages, the application context and the timers once.
class Framework : public Utils::Singlton<Framework> {
 public:
  Ref<Mvc::MVCContext> mvc;  ///< the one application context

  /// `complete` runs in the next frame. A second call does nothing.
  void Startup(Action<> complete = {});
  bool IsStarted() const { return bool(mvc); }

  /// Stops and resumes scaled time.
  void Pause() { setTimeScale(0); }
  void Resume() { setTimeScale(1); }

  /// Adds a component to the object that stays when scenes change; none before the start.
  template <class T>
  Ref<T> AddComponentScript() {
    return demon_ ? demon_->add<T>() : Ref<T>();
  }

 private:
  Ref<Node> demon_;
};

/// Tells the application's pause, return and end to all controllers that are an IAppEvent.
class AppEventComponent : public Component {
 protected:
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
      if (!placed->doomed()) return instance_ = placed, placed;
    auto boot = findNode("Boot");
    if (!boot) boot = Node::create("Boot");
    boot->keep();
    std::string name = className(typeid(T));
    return Node::create(name.substr(name.rfind('.') + 1), boot.get())->template add<T>();
  }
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
