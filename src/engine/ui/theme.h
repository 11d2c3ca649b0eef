#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/font.h"

namespace engine {

class Image;
class Text;

/// One calm look for everything that nobody has drawn: placeholder layouts and the lists of dropdowns.
/// Colours are for dark grounds. A game loads its own from a file and sets it.
class Theme : public Asset {
 public:
  Color screen;  // behind a whole screen
  Color panel;   // of a dialog
  Color part;    // laid over either, around what belongs together
  Color field;   // where something can be typed or chosen
  Color button;
  Color accent;    // of the one button that goes on, and of what is switched on
  Color onAccent;  // texts there
  Color text;
  Color softText;
  Color alert;
  float spacing = 12;
  float radius = 12;  // of corners
  float textSize = 24;
  float titleSize = 32;
  Ref<Font> font;

  Theme();
};

const Theme& theme();
void setTheme(Ref<Theme> theme);

/// A white rectangle with round corners, to be stretched and coloured.
Ref<Sprite> roundedBox(float radius);

// What widgets without a layout and dropdowns are made of; all in the colours of the theme.
Image& addBox(Node& node, Color color, float radius = -1);
Text& addText(Node& node, std::string text);
/// A child with this name that fills its parent but for these distances; found again when it exists.
Ref<Node> filling(Node& parent, const std::string& name, Vec4 edges = Vec4(0));

/// Implemented by widgets that need more than one node to work: brings the rest along when there is no
/// layout. `label` is what the widget should show.
class Furnished {
 public:
  virtual ~Furnished() = default;
  virtual void furnish(const std::string& label) = 0;
};

}  // namespace engine
