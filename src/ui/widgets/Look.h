#pragma once
#include "engine/ui.h"
#include "engine/ui/closed_look.h"
#include "framework/Prelude.h"

// The one look of the game. Colours, corners, spacing and text sizes stand in one file, "UI/Theme", which
// also says in which colours the boxes are drawn. Layouts name a part of it instead of repeating numbers:
//
//   {"is": "Rect"}, {"is": "Image"}, {"is": "Kiv.UI.Look", "as": "Panel"}
//
// and a single colour by its name in that file: {"is": "Text", "color": "softText"}, <color=good>.

namespace Kiv::UI {

/// The theme with what only this game has.
class Palette : public Theme {
 public:
  Color good, bad;  ///< texts: enough and better, too little and worse
  Color badOnAccent{0.76f, 0.15f, 0.1f, 1};
  Color closedText;  ///< on a button that can't be pressed now
  Color rare, epic;  ///< the names of blue and of purple things
};

/// Dresses the image or the text beside it. Toggles also get the feedback that buttons have.
class Look : public Component, public ClosedLook {
 public:
  enum class As {
    Screen,
    Panel,
    Part,
    Field,
    Button,
    Accent,
    Alert,
    Tab,
    ChosenTab,
    Shade,  // images: boxes
    Title,
    Body,
    Soft,
    OnAccent,
    Warning,  // texts
  };
  As as = As::Part;
  float radius = -1;  ///< of the corners of a flat box; below 0 the box is as the theme has it

  static constexpr const char* THEME = "UI/Theme";
  // What code writes in colour: enough and better, too little and worse.
  static Color Good();
  static Color Bad();
  /// Loads the theme with its boxes and puts it in place, before the first view opens.
  static Task<> LoadTheme();

  /// A closed button is gray, whatever colour it has else.
  bool showClosed(bool closed) override;
  /// For a `Tab` that a toggle switches.
  void showChosen(bool chosen);

 protected:
  void onCreate() override;

 private:
  void dress(Image& image) const;

  bool closed_ = false;
  List<std::pair<Ref<Text>, Color>> openTexts_;  // with the colours that a closed button takes from them
};

}  // namespace Kiv::UI
