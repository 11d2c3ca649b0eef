/*
 * Stacks a probe's widgets in one column below a canvas that the first of them brings into being.
 */
#include "devtools/probes/Probe.h"

using namespace engine;

Ref<Button> ProbeWithWidgets::addButton(const std::string& label, Action<> run) {
  auto button = addWidget<Button>(label);
  button->clicked.set({this, [run] { run(); }});
  return button;
}

Ref<Node> ProbeWithWidgets::addPlace(const std::string& name, Vec2 size) {
  constexpr float gap = 12;
  if (!canvas_) {
    canvas_ = Node::create("Widgets", &node());
    canvas_->add<Canvas>()->sortingOrder = 1000;
  }
  auto place = Node::create(name, canvas_.get());
  auto rect = place->add<Rect>();
  rect->setAnchors({0, 1, 0, 1});
  rect->setPivot({0, 1});
  rect->setSizeDelta(size);
  rect->setAnchoredPosition({gap, -gap - top_});
  // With the default height of 56, places start 12, 80 and 148 below the top.
  top_ += size.y + gap;
  return place;
}
