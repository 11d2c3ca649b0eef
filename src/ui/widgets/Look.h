#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

// The one look of the game. Colours, corners, spacing and text sizes stand in one file, "UI/Theme"; layouts
// name a part of it instead of repeating numbers:
//
//   {"is": "Rect"}, {"is": "Image"}, {"is": "Kiv.UI.Look", "as": "Panel"}

namespace Kiv::UI {

/// Dresses the image or the text beside it.
class Look : public Component {
 public:
  enum class As {
    Screen,
    Panel,
    Part,
    Field,
    Button,
    Accent,
    Alert,
    Shade,  // images: round boxes in these colours
    Title,
    Body,
    Soft,
    OnAccent,
    Warning,  // texts
  };
  As as = As::Part;
  float radius = -1;  ///< of the corners; below 0: the theme's

  static constexpr const char* THEME = "UI/Theme";
  /// Loads the theme and puts it in place, before the first view opens.
  static Task<> LoadTheme();

 protected:
  void onCreate() override;
};

}  // namespace Kiv::UI
