#pragma once
#include "engine/core.h"
#include "framework/messages/NotifyArg.h"
#include "framework/messages/NotifyId.h"

namespace LumoSDK::Utils {

/// Drops all single instances, the last made first. For the end of the program and of a test.
void ForgetSingletons();

class SingltonBase : public engine::Object {
 public:
  /// The instance of a class by its full name, for scripts; none before its first use.
  static engine::Ref<engine::Object> Find(const std::string& className);

 protected:
  virtual void Initializer() {}

  void SendNotify(Notification::NotifyId id);
  void SendNotify(
      Notification::NotifyId id, engine::Ref<Notification::NotifyArg> arg, bool immediate = false);

  static void keep(engine::Ref<SingltonBase> instance, void (*forget)());
};

/// A class with one instance, made at its first use.
template <class T, class Base = SingltonBase>
class Singlton : public Base {
 public:
  static engine::Ref<T> Instance() {
    if (!instance_) {
      auto made = engine::make<T>();
      instance_ = made.raw();
      Base::keep(made, [] { instance_ = nullptr; });
      static_cast<Singlton&>(*made).Initializer();
    }
    return instance_;
  }

 private:
  static inline T* instance_ = nullptr;
};

}  // namespace LumoSDK::Utils
