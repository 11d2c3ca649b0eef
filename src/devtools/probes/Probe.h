// Probes are small components that each try one mechanism by itself. The game makes none of them: a developer
// puts one into a scene file by its class name, {"is": "TimeTest"}.
#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

/// A probe that brings its own widgets, in a column over everything else.
class ProbeWithWidgets : public engine::Component {
 protected:
  /// A button, text or field in the look of the theme.
  template <class Widget>
  engine::Ref<Widget> addWidget(const std::string& label) {
    auto widget = addPlace(label)->add<Widget>();
    widget->furnish(label);
    return widget;
  }
  engine::Ref<engine::Button> addButton(const std::string& label, engine::Action<> run);
  engine::Ref<engine::Node> addPlace(const std::string& name, engine::Vec2 size = {420, 56});

 private:
  engine::Ref<engine::Node> canvas_;
  float top_ = 0;
};
