// The way of events to our own tracking server.
#pragma once
#include <deque>

#include "engine/net.h"
#include "features/services/shared/ThirdSDK.h"

namespace NSThirdSDK {

class ITrackingSDKComponent {
 public:
  static constexpr int MAX_QUEUED = 1000;   ///< further events are dropped
  static constexpr double TIME_LIMIT = 10;  ///< seconds of silence that end an attempt

  std::string UploadUrl;  ///< taken from the application config while it is empty

  virtual ~ITrackingSDKComponent() = default;
  virtual void EnqueueEvent(const Ref<TrackEvent>& evt) = 0;

 protected:
  /// Takes the address as soon as the application config is loaded; what comes before waits for that.
  void configure(bool isDeveloper, const char* complaint);
  /// None when the event has arrived.
  static Opt<std::string> errorOf(const WebResponse& reply);

  bool isConfiged = true;  ///< false for good when the config names no address
};

/// Uploads events as JSON, in their order and one at a time. Nobody waits for it and nobody learns how it
/// went; what is still queued at the end of the run is lost.
class TrackEventSDKComponent : public Component, public ITrackingSDKComponent {
 public:
  static constexpr int MAX_RETRY_COUNT = 5;  ///< attempts for one event

  void EnqueueEvent(const Ref<TrackEvent>& evt) override;
  int queued() const { return int(queue.size()); }

 protected:
  void onFrame() override;

 private:
  struct EventContent {
    std::string evtName, content;
  };

  void findUploadUrl();
  Task<> uploadHead();

  std::deque<EventContent> queue;
  bool isSending = false;
  int retryCount = 0;
};

class TableStoreSDK : public Object, public IAnalytics {
 public:
  Ref<ITrackingSDKComponent> component;

  bool isReady() const override { return bool(component); }
  SDKID sdkId() const override { return SDKID::OTS; }
  void Setup(SDKActionCallback callback) override;
  void LogEvent(const Ref<TrackEvent>& evt) override;
};

}  // namespace NSThirdSDK
