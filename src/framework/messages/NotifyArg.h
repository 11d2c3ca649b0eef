#pragma once
#include <boost/json/fwd.hpp>
#include "framework/IPoolable.h"

namespace LumoSDK::Notification {

/// The way back from a handler to the sender of a message.
using NotifyCallback = engine::Action<const boost::json::value&>;

/// What a message carries. Messages with more to say have an argument class of their own.
class NotifyArg : public Pool::IPoolable {
 public:
  NotifyArg() = default;
  explicit NotifyArg(engine::Value params, NotifyCallback callback = {})
      : Params(std::move(params)), Callback(std::move(callback)) {}

  engine::Value Params;  ///< one value, or a list when the sender gave several
  NotifyCallback Callback;

  /// An argument from the pool. It goes back once it has been posted and delivered, so no handler may keep
  /// it.
  static engine::Ref<NotifyArg> Instance();
  /// The same for an argument class of its own.
  static engine::Ref<NotifyArg> Instance(const engine::ClassInfo& type);
  template <class T>
  static engine::Ref<T> Instance() {
    return Instance(engine::classOf<T>()).template as<T>();
  }
  /// Does nothing to one that was not lent by the pool.
  void Recycle();
  void ResetAndClear() override { *this = {}; }

  /// The payload as a T, or one of several by its position; a wrong type throws.
  template <class T>
  T As() const {
    return Params.as<T>();
  }
  template <class T>
  T As(size_t position) const {
    if (position >= Params.items().size())
      engine::fail("the message has no such parameter", engine::typeName<T>());
    return Params.items()[position].as<T>();
  }

  /// This argument as the class that its sender used, or none.
  template <class T>
  engine::Ref<T> to() {
    return dynamic_cast<T*>(this);
  }
};

}  // namespace LumoSDK::Notification
