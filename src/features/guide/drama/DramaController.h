#pragma once
#include "features/guide/drama/CommDrama.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Of PLAY_DRAMA, in place of the bare id.
struct DramaMessage : Object {
  int dramaId = 0;
  Action<> onComplete;
};

/// Plays dialogues for those who want to be called back. Only scripts register it; a bare id is left to the
/// guide's player of dramas.
class DramaController : public MVCController {
 public:
  bool isPlaying = false;  ///< from the moment that a drama is accepted
  Ref<CommDrama> view;

  void OnPlayDrama(NotifyArg& arg);
  Task<> PlayDrama(int id, Action<> callback);
  /// Nobody hears of the end, and the next drama may begin at once.
  void OnStopDrama();

 protected:
  void OnRegister() override;

 private:
  void close();

  int run_ = 0;  // counts stops, so that a stopped drama knows it
};

}  // namespace Kiv::Controllers
