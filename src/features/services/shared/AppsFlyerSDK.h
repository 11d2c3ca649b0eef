#pragma once
#include "features/services/shared/Libraries.h"
#include "features/services/shared/ThirdSDK.h"

/// Starts the attribution service. Events report to its library themselves.
class AppsFlyerSDK : public engine::Object, public virtual NSThirdSDK::IThirdSDK {
 public:
  static constexpr const char* CallbackReceiver = "AppsFlyerTrackerCallbacks";
  /// Taken from the application config. Without one the service stays off.
  std::string AppsFlyerKey;

  bool isReady() const override { return isReady_; }
  NSThirdSDK::SDKID sdkId() const override { return NSThirdSDK::SDKID::AppsFlyer; }
  void Setup(NSThirdSDK::SDKActionCallback callback) override;

  // The library calls these by name.
  void didReceiveConversionData(const std::string& data);
  void didReceiveConversionDataWithError(const std::string& error);
  void onAppOpenAttribution(const std::string& result);
  void onAppOpenAttributionFailure(const std::string& error);

 private:
  engine::Task<> startService(NSThirdSDK::SDKActionCallback callback);

  bool isReady_ = false;
};

namespace NSThirdSDK {
using ::AppsFlyerSDK;
}
