#pragma once
#include "startup/login/LoginBindings.h"

namespace Kiv::UI {

/// What stands behind the whole login.
class SlashPanel : public UI::View::UISlashPanel {
 public:
  void OnInitialize() override { SetVersions(); }
  void SetVersions() { TextVersion->setText(VersionText()); }
  std::string VersionText() const;
};

/// How far a download is.
class UpdatePanel : public UI::View::UIUpdatePanel {
 public:
  /// From 0 to 1. It never goes back, except to 0.
  void progress(float share);
  float progress() const { return progress_; }
  void tips(const std::string& text) { TextDesc->setText(text); }

 private:
  float progress_ = 0;
};

}  // namespace Kiv::UI
