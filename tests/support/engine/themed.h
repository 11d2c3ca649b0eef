#pragma once
#include "engine/ui.h"

namespace engine::test {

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

}  // namespace engine::test
