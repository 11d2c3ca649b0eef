#pragma once
#include "features/services/shared/Libraries.h"
#include "features/services/shared/ThirdSDK.h"

namespace NSThirdSDK {

/// Starts the attribution service. Events report to its library themselves.
class AppsFlyerSDK : public Object, public virtual IThirdSDK {
 public:
  static constexpr const char* CallbackReceiver = "AppsFlyerTrackerCallbacks";
  /// Taken from the application config. Without one the service stays off.
  std::string AppsFlyerKey;

  bool isReady() const override { return isReady_; }
  SDKID sdkId() const override { return SDKID::AppsFlyer; }
  void Setup(SDKActionCallback callback) override;

  // The library calls these by name.
  void didReceiveConversionData(const std::string& data);
  void didReceiveConversionDataWithError(const std::string& error);
  void onAppOpenAttribution(const std::string& result);
  void onAppOpenAttributionFailure(const std::string& error);

 private:
  Task<> startService(SDKActionCallback callback);

  bool isReady_ = false;
};

}  // namespace NSThirdSDK
