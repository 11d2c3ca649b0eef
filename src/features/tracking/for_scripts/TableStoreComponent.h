#pragma once
#include "features/tracking/shared/TableStoreSDK.h"

namespace NSThirdSDK {

/// The older uploader, for scripts that talk to an older tracking server: each event goes as a web form, and
/// only once.
class TableStoreComponent : public Component, public ITrackingSDKComponent {
 public:
  void EnqueueEvent(const Ref<TrackEvent>& evt) override;

 protected:
  void onFrame() override;

 private:
  void findUploadUrl();
  Task<> drain();

  std::deque<std::string> queue;  // bodies
  bool isSending = false;
};

}  // namespace NSThirdSDK
