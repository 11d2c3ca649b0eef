#pragma once
#include "engine/ui.h"
#include "ui/widgets/ButtonEx.h"

// On tall screens everything on the canvas gets small. These two make up for it.

namespace Kiv::UI {

inline constexpr float tallFrom = 1.2f;  ///< height by width: from here on a TallForm stacks things

/// Enlarges a dialog, as far as there is room.
class TallScreen : public Component {
 public:
  float most = 1.8f;
  /// By how much things grow on the canvas of a widget.
  static float Growth(const Node& node, float most = 1.8f);

 protected:
  void onStart() override;
  void onLateFrame() override;

 private:
  Weak<LumoSDK::UI::ButtonEx> button_;  // beside it, if any
};

/// Stands on the root of a view that fills the screen: it enlarges all of it and keeps its edges in place.
class TallFrame : public Component {
 public:
  float most = 1.35f;
  float lift = 0;   ///< on tall screens, of the lower edge: buttons of the screen stay free
  float needs = 0;  ///< the height for what is stacked in it: on tablets, which lack it, all of it is smaller

 protected:
  void onEnable() override { onLateFrame(); }  // lists that are filled at once know their width
  void onLateFrame() override;
};

}  // namespace Kiv::UI
