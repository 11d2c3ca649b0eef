#pragma once
#include "engine/anim.h"
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

class MVCViewBase;

/// One coming or going of a view. The view manager plays it and waits for it.
class ViewAnimPlugin : public Object {
 public:
  explicit ViewAnimPlugin(MVCViewBase& view);

  /// Starts `playing`.
  virtual void PlayAnim() = 0;
  bool keepWaiting() const { return playing.running(); }

 protected:
  Ref<MVCViewBase> view;
  Tween playing;  ///< the wait ends with it, also when it is cut short
};

/// Hides a view at once, and lets it grow to its size.
class PopUpAnimPlugin : public ViewAnimPlugin {
 public:
  static constexpr float POPUP_DURATION = 0.3f;
  static constexpr Ease POPUP_EASE_SHOW = Ease::OutBack, POPUP_EASE_HIDE = Ease::InBack;

  explicit PopUpAnimPlugin(MVCViewBase& view, float fullScale = 1);
  void PlayAnim() override;

 private:
  float fullScale_;
};

/// Lets a view shrink away.
class PopDownAnimPlugin : public ViewAnimPlugin {
 public:
  static constexpr float POPUP_DURATION = 0.3f;
  static constexpr Ease POPUP_EASE_HIDE = Ease::InBack;

  explicit PopDownAnimPlugin(MVCViewBase& view);
  void PlayAnim() override;
};

}  // namespace LumoSDK::Mvc
