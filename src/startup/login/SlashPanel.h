#pragma once
#include "startup/login/LoginBindings.h"

namespace Kiv::UI {

/// What stands behind the whole login.
class SlashPanel : public UI::View::UISlashPanel {
 public:
  void OnInitialize() override { SetVersions(); }
  void SetVersions() { TextVersion->setText(VersionText()); }
  std::string VersionText() const;

  // For scripts
  /// Lets the effect grow with the width of the screen.
  void SetEffectPos();
};

/// How far a download is.
class UpdatePanel : public UI::View::UIUpdatePanel {
 public:
  Action<> onRefreshProgress;  ///< every 0.8 seconds, for an owner who has to ask how far it is

  void OnInitialize() override { EnableUpdateHook(); }
  void OnUpdate() override;

  /// From 0 to 1. It never goes back, except to 0.
  void progress(float share);
  float progress() const { return progress_; }
  std::string tips() const { return TextDesc->text(); }
  void tips(const std::string& text) { TextDesc->setText(text); }

 private:
  float progress_ = 0;
  float delay = 0;  // since it last asked
};

}  // namespace Kiv::UI
