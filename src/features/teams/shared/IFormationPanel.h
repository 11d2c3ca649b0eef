#pragma once

namespace Kiv::UI {

/// The team screen, for a guide that keeps the player there until he has moved a hero.
class IFormationPanel {
 public:
  virtual ~IFormationPanel() = default;
  /// The buttons that lead back and into battle.
  virtual void ShowWaysOut(bool show) = 0;
};

}  // namespace Kiv::UI
