// What the game asks of outside services, and where it finds them.
#pragma once
#include "framework/Framework.h"
#include "framework/Prelude.h"
#include "net/records/Friends.h"

namespace NSThirdSDK {

using namespace Kiv;
using engine::clock;

class TrackEvent;

/// Single bits: a tracking event names its services as a mask. OTS is our own tracking server.
enum class SDKID : int { Facebook = 1, Firebase = 2, AppsFlyer = 4, OTS = 8 };
enum class SDKActionStatus : int { Succeed = 0, Canceled = 1, Failed = 2 };
enum class ErrorCode : int { None = 0, SDK_NOT_INITIALIZED = 1, SDK_NOT_SIGNED_IN = 2, UNKNOWN_ERROR = -1 };

/// Why something failed. It is handed to callbacks, never thrown.
struct SDKException : Object {
  ErrorCode errorCode = ErrorCode::None;
  std::string errorMessage;

  SDKException() = default;
  SDKException(ErrorCode code, std::string message) : errorCode(code), errorMessage(std::move(message)) {}
};

using SDKActionCallback = Action<SDKActionStatus, const Ref<SDKException>&>;

struct SocialFriend : Object {
  std::string id, name;
};

class IThirdSDK {
 public:
  virtual ~IThirdSDK() = default;
  virtual bool isReady() const = 0;
  virtual SDKID sdkId() const = 0;
  virtual void Setup(SDKActionCallback callback) = 0;
};

class IAnalytics : public virtual IThirdSDK {
 public:
  virtual void LogEvent(const Ref<TrackEvent>& evt) = 0;
};

/// Signs players in with their account at a social network.
class IAuth : public virtual IThirdSDK {
 public:
  virtual AuthType authType() const = 0;
  virtual bool hasLogin() const = 0;
  virtual std::string userID() const = 0;
  virtual std::string token() const = 0;
  virtual void Login(SDKActionCallback callback) = 0;
  virtual void Logout() = 0;
};

class ISocial : public virtual IThirdSDK {
 public:
  int64_t getFriendListDuration = 2 * 60 * 60 * 1000;  ///< milliseconds for which a fetched list is good

  /// What `GetFriendList` has brought.
  virtual const List<Ref<SocialFriend>>& friendList() const = 0;
  virtual void GetFriendList(SDKActionCallback callback, bool force) = 0;
  virtual void ShearLink(SDKActionCallback callback) = 0;
};

class IPushMessage : public virtual IThirdSDK {
 public:
  virtual std::string pushToken() const = 0;
};

}  // namespace NSThirdSDK

/// The wrappers of all outside services. They are there for the whole run; each says itself whether it can
/// be used.
class ThirdSDK : public LumoSDK::Utils::PersistentSinglton<ThirdSDK> {
 public:
  /// Registers the wrappers and sets them up, one in each frame. The callback does not wait for that.
  void Setup(NSThirdSDK::SDKActionCallback callback = {});
  /// Every wrapper was asked to set itself up.
  bool isReady() const { return isReady_; }

  template <class T>
  void RegisterSDK() {
    sdks.add(engine::make<T>());
  }
  /// Throws for a class that is no service.
  void RegisterSDK(const engine::ClassInfo& kind);
  engine::Ref<NSThirdSDK::IThirdSDK> GetSDK(NSThirdSDK::SDKID id) const;
  /// The first one that is a T, or none.
  template <class T>
  engine::Ref<T> GetSDK() const {
    for (const auto& sdk : sdks)
      if (auto found = sdk.template to<T>()) return found;
    return {};
  }
  template <class T>
  engine::Ref<T> GetReadySDK() const {
    auto sdk = GetSDK<T>();
    return sdk && sdk->isReady() ? sdk : nullptr;
  }
  template <class T>
  engine::List<engine::Ref<T>> GetAllSDK() const {
    engine::List<engine::Ref<T>> all;
    for (const auto& sdk : sdks)
      if (auto found = sdk.template to<T>()) all.add(found);
    return all;
  }
  engine::List<engine::Ref<NSThirdSDK::IThirdSDK>> GetAllSDK(const engine::ClassInfo& kind) const;

 private:
  engine::Task<> setUpAll();
  void SetUpCallBack(NSThirdSDK::SDKActionStatus, const engine::Ref<NSThirdSDK::SDKException>&) {}

  engine::List<engine::Ref<NSThirdSDK::IThirdSDK>> sdks;
  bool isReady_ = false;
};

namespace NSThirdSDK {
using ::ThirdSDK;
}
