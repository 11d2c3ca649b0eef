#pragma once
#include "engine/media.h"
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Shows a video once, on the raw image beside it. At its end it waits at the first picture.
class VideoPlayerCom : public Component {
 public:
  /// `loadComplete` is called each time the video begins, `playComplete` when it has ended or was stopped.
  void Init(const std::string& url, Action<> loadComplete, Action<> playComplete);
  /// As soon as the video is ready.
  void Play();
  void Stop();
  void OnShown();

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void prepare();
  void PrepareComplete();
  void ReachEnd();

  Ref<RawImage> showVideo_;
  Ref<VideoPlayer> player_;
  std::string url_;
  bool isInit_ = false;  // the pictures of this address are not on the image yet
  bool isPlay_ = false;  // wanted, and not ended
  bool isPrepared_ = false;
  Action<> playComplete_, loadComplete_;
};

}  // namespace Kiv::UI
