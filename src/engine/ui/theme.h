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

// What placeholders and dropdowns are made of; all in the colours of the theme.
Image& addBox(Node& node, Color color, float radius = -1);
Text& addText(Node& node, std::string text);
/// Marks the one button of a screen that goes on.
void accentuate(Node& button);
/// A child with this name that fills its parent but for these distances; found again when it exists.
Ref<Node> filling(Node& parent, const std::string& name, Vec4 edges = Vec4(0));

/// Implemented by widgets that need more than one node to work: brings the rest along when there is no
/// layout. `label` is what the widget should show.
class Furnished {
 public:
  virtual ~Furnished() = default;
  virtual void furnish(const std::string& label) = 0;
};

/// Gives a node of a hand-made layout the look of the theme, so that the file only says what is where:
///   { "name": "BtnOk",
///     "components": [{ "is": "Button" }, { "is": "Themed", "text": "OK", "accent": true }] }
/// Sizes that the file sets stay. It acts once, when the layout is built.
class Themed : public Component {
 public:
  enum class As : uint8_t { Widget, Screen, Panel, Part, Field, Title, Text, SoftText };
  As as = As::Widget;  // a widget brings everything that it needs
  std::string text;
  bool accent = false;

 protected:
  void onCreate() override;

 private:
  void furnish();
};

}  // namespace engine
