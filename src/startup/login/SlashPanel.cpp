#include "startup/login/SlashPanel.h"

#include "core/AppConfig.h"

namespace Kiv::UI {

std::string SlashPanel::VersionText() const { return AppConfig::Instance()->VersionLine(); }

void UpdatePanel::progress(float share) {
  constexpr float nothing = 0.00001f, leastShown = 0.008f;
  if (share >= nothing && share < progress_) return;
  progress_ = share < nothing ? 0 : clamp01(share);
  Progressbar->setValue(progress_ < leastShown ? 0 : progress_);
  TextProgress->setText(format("{0:P1}", progress_));
}

}  // namespace Kiv::UI
