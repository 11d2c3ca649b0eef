#pragma once
#include "framework/Prelude.h"

// What the game asks of outside services. Each is brought by whoever wraps it; until then there is none,
// which players notice only by its button staying away.
namespace NSThirdSDK {

using namespace engine;

enum class SDKActionStatus { Succeed, Canceled, Failed };

class IThirdSDK {
 public:
  virtual ~IThirdSDK() = default;
  virtual bool isReady() const = 0;
};

/// Logs players in with their account at a social network.
class IAuth : public IThirdSDK {
 public:
  virtual void Login(Action<SDKActionStatus> callback) = 0;
  // After a success:
  virtual std::string userID() const = 0;
  virtual std::string token() const = 0;
};

/// The services that this client has.
class ThirdSDK {
 public:
  static void Register(Ref<IThirdSDK> service) { services().add(std::move(service)); }
  /// The first one that is a T, or none.
  template <class T>
  static Ref<T> GetSDK() {
    for (const auto& service : services())
      if (auto found = service.template to<T>()) return found;
    return {};
  }
  template <class T>
  static Ref<T> GetReadySDK() {
    auto service = GetSDK<T>();
    return service && service->isReady() ? service : nullptr;
  }

 private:
  static List<Ref<IThirdSDK>>& services() {
    static List<Ref<IThirdSDK>> all;
    return all;
  }
};

}  // namespace NSThirdSDK
