/*
 * Dresses a node in the engine's theme as it is created: `as` chooses a box, a text or the
 * furnishing of a widget, and the component then removes itself. For widgets, the placement is
 * read before they furnish themselves and put back afterwards.
 */
#include "tests/support/engine/themed.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(engine::test::Themed::As, (Widget, Screen, Panel, Part, Field, Title, Text, SoftText))
ENGINE_CLASS(engine::test::Themed, (engine::Component), (as, text, accent))

namespace engine::test {

namespace {

void accentuate(Node& button) {
  // The image is looked for on the button itself, the text also below it; a button may lack
  // either.
  if (auto ground = button.component<Image>()) ground->setColor(theme().accent);
  if (auto text = button.componentBelow<Text>()) text->setColor(theme().onAccent);
}

}  // namespace

void Themed::onCreate() {
  const Theme& theme = engine::theme();
  switch (as) {
    case As::Widget:
      furnish();
      break;
    case As::Screen:
      addBox(node(), theme.screen).setSprite({});
      break;
    case As::Panel:
      addBox(node(), theme.panel);
      break;
    case As::Part:
      addBox(node(), theme.part);
      break;
    case As::Field:
      addBox(node(), theme.field);
      break;
    case As::Title:
      addText(node(), text).setFontSize(theme.titleSize);
      break;
    case As::Text:
      addText(node(), text);
      break;
    case As::SoftText:
      addText(node(), text).setColor(theme.softText);
      break;
  }
  destroy(this);  // a copy of the node has the look already
}

/// Widgets size themselves as they like; what the file says about that comes last.
void Themed::furnish() {
  Rect& rect = Rect::of(node());
  Vec4 anchors = rect.anchors(), edges = rect.edges();
  // A size of 100 by 100 with both anchors equal counts as not placed; 100 by 40 is placed.
  bool placed = rect.sizeDelta() != Vec2(100) || rect.anchorMin() != rect.anchorMax();
  auto element = node().component<LayoutElement>();
  Vec2 preferred = element ? element->preferred : Vec2(-1), flexible = element ? element->flexible : Vec2(-1);
  auto components = node().components();
  for (const Ref<Component>& component : components)
    if (auto* widget = dynamic_cast<Furnished*>(component.raw())) widget->furnish(text);
  if (accent) accentuate(node());
  // Only an element that was there before gets its numbers back; one added while furnishing keeps
  // its own.
  if (element) {
    element->preferred = preferred;
    element->flexible = flexible;
  }
  if (!placed) return;
  rect.setAnchors(anchors);
  rect.setEdges(edges);
}

}  // namespace engine::test
