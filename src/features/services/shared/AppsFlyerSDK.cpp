/*
 * Brings up the attribution library once the application config is there, and logs what the
 * library reports back. Setup hands its callback to the coroutine startService, which answers it
 * with Failed or Succeed after the wait. The four report methods change no state.
 */
#include "features/services/shared/AppsFlyerSDK.h"

#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(AppsFlyerSDK, (), ())

using namespace NSThirdSDK;

void AppsFlyerSDK::Setup(SDKActionCallback callback) {
  start(startService(std::move(callback)), EndWith{this});
}

Task<> AppsFlyerSDK::startService(SDKActionCallback callback) {
  // Setup may come before the config is loaded. Without this wait the next line would go through a
  // null instance.
  co_await until([] { return bool(AppConfig::Instance()); });
  AppsFlyerKey = AppConfig::Instance()->attributionKey;
  AttributionLibrary& library = *Libraries::Current().attribution;
  if (!library.IsInstalled() || AppsFlyerKey.empty()) {
    callback(
        SDKActionStatus::Failed, make<SDKException>(ErrorCode::SDK_NOT_INITIALIZED, "attribution is off"));
    co_return;
  }
  library.SetKey(AppsFlyerKey);
  library.SetAppId(device().packageId());
  library.RequestConversionData("AppsFlyerTest");
  // The receiver is passed as text, so that name and the methods' names must stay as the library
  // expects them.
  library.Start(AppsFlyerKey, CallbackReceiver);
  // Set without waiting for an answer from the library.
  isReady_ = true;
  callback(SDKActionStatus::Succeed, {});
}

void AppsFlyerSDK::didReceiveConversionData(const std::string& data) {
  logInfo("AppsFlyerTrackerCallbacks:: got conversion data = " + data);
}

void AppsFlyerSDK::didReceiveConversionDataWithError(const std::string& error) {
  logInfo("AppsFlyerTrackerCallbacks:: got conversion data error = " + error);
}

void AppsFlyerSDK::onAppOpenAttribution(const std::string& result) {
  logInfo("AppsFlyerTrackerCallbacks:: got onAppOpenAttribution  = " + result);
}

void AppsFlyerSDK::onAppOpenAttributionFailure(const std::string& error) {
  logInfo("AppsFlyerTrackerCallbacks:: got onAppOpenAttributionFailure error = " + error);
}
