/*
 * Scales the splash effect to the screen and shows download progress that moves only forward,
 * unless it starts again at zero.
 */
#include "startup/login/SlashPanel.h"

#include "core/AppConfig.h"
#include "core/GameConstants.h"

namespace Kiv::UI {

std::string SlashPanel::VersionText() const { return AppConfig::Instance()->VersionLine(); }

void SlashPanel::SetEffectPos() {
  Vec2 screen = Rect::of(node()).size();
  float scale = ratio(screen.x, screen.y) / GameConstants::DEFAULT_ASPECT;
  Effect->setLocalScale({scale, scale, 1});
}

void UpdatePanel::OnUpdate() {
  constexpr float interval = 0.8f;
  delay += clock().delta;
  if (delay < interval) return;
  delay = 0;
  onRefreshProgress();
}

void UpdatePanel::progress(float share) {
  constexpr float nothing = 0.00001f, leastShown = 0.008f;
  // After 0.5 a late 0.4 is dropped, while 0 passes and resets the bar.
  if (share >= nothing && share < progress_) return;
  progress_ = share < nothing ? 0 : clamp01(share);
  // At 0.005 the bar still stands at 0, but the text already shows the share.
  Progressbar->setValue(progress_ < leastShown ? 0 : progress_);
  TextProgress->setText(format("{0:P1}", progress_));
}

}  // namespace Kiv::UI
