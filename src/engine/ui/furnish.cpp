// What widgets bring along where nobody has drawn a layout for them.
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/theme.h"
#include "engine/ui/toggle.h"

namespace engine {
namespace {

// Writes the size twice, into the layout element and onto the rect itself. Of `flexible` only x is
// set; y stays as it was.
void prefer(Node& node, Vec2 size, float flexibleWidth = -1) {
  auto element = node.componentOrAdd<LayoutElement>();
  element->preferred = size;
  element->flexible.x = flexibleWidth;
  Rect::of(node).setSize(size);
}

/// As wide as its label, within limits.
void preferAround(Node& node, const Text& label, Vec2 least, float margin) {
  // `least.x` must not exceed 420, or std::clamp has no defined result. With a least width of 150
  // and a margin of 40, a label 80 wide gives 120 and is raised to 150, and one 500 wide is cut to
  // 420.
  prefer(node, {std::clamp(label.preferredWidth() + margin, least.x, 420.0f), least.y});
}

}  // namespace

// A label that is there already is used again, and its own text wins over `name`.
void Button::furnish(const std::string& name) {
  const Theme& theme = engine::theme();
  addBox(node(), theme.button);
  Ref<Text> text = label();
  if (!text)
    text = &addText(*filling(node(), "Label", Vec4(theme.spacing, 4, theme.spacing, 4)), name);
  else
    addText(text->node(), text->text().empty() ? name : "");
  text->setAlign(Align::Center);
  text->setShrinks(true);
  // Measures the label, so its text has to be set by now. The label's insets take two of the four
  // spacings; the rest is air.
  preferAround(node(), *text, {150, 54}, theme.spacing * 4);
}

void Toggle::furnish(const std::string& name) {
  const Theme& theme = engine::theme();
  addBox(node(), theme.part);
  constexpr float side = 28;
  auto at = [&](const char* name, Node& parent, float left, float size) {
    // A child of that name is taken over, so furnishing again places it anew and adds no second
    // one.
    Ref<Node> node = parent.child(name);
    if (!node) node = Node::create(name, &parent);
    Rect& rect = Rect::of(*node);
    rect.setAnchors({0, 0.5f, 0, 0.5f});
    rect.setSize(Vec2(size));
    // The anchor is the middle of the parent's left edge and the position is that of the centre,
    // hence half the size on top. The mark is 16 wide and starts at 6, so its centre is at 14, the
    // middle of the 28 wide box.
    rect.setAnchoredPosition({left + size / 2, 0});
    return node;
  };
  Ref<Node> box = at("Box", node(), theme.spacing, side);
  addBox(*box, theme.field, 7).takesHits = false;
  Image& mark = addBox(*at("Mark", *box, 6, side - 12), theme.accent, 5);
  mark.takesHits = false;
  setMark(&mark);
  // The gap before the box, the box and the gap after it.
  float left = side + 2 * theme.spacing;
  Text& text = addText(*filling(node(), "Label", {left, 4, theme.spacing, 4}), name);
  text.setShrinks(true);
  preferAround(node(), text, {120, 48}, left + theme.spacing * 2);
}

void Slider::furnish(const std::string& name) {
  const Theme& theme = engine::theme();
  addBox(node(), Color(0));  // a finger needs more room than the eye
  constexpr float track = 10, knob = 30, height = 66;
  if (!name.empty()) {
    Text& text = addText(*filling(node(), "Label", {2, 34, 2, 0}), name);
    text.setFontSize(theme.textSize * 0.8f);
    text.setColor(theme.softText);
  }
  // Half a knob is left free at both ends, so that the knob stays within the widget when its
  // centre is at an end of the track.
  Ref<Node> line = filling(node(), "Track", {knob / 2, 0, knob / 2, 0});
  // The track lies from 10 to 20 above the bottom and the knob from 0 to 30, both around 15. The
  // label begins at 34, just above the knob.
  Rect::of(*line).inset(Edge::Bottom, knob / 2 - track / 2, track);
  addBox(*line, theme.field, track / 2).takesHits = false;
  Ref<Node> bar = filling(*line, "Bar");
  addBox(*bar, theme.accent, track / 2).takesHits = false;
  setBar(&Rect::of(*bar));
  Ref<Node> handle = filling(*line, "Handle");
  Rect::of(*handle).setAnchors({0, 0.5f, 0, 0.5f});
  Rect::of(*handle).setSize(Vec2(knob));
  addBox(*handle, theme.text, knob / 2).takesHits = false;
  setHandle(&Rect::of(*handle));
  prefer(node(), {280, height});
}

void InputField::furnish(const std::string& name) {
  const Theme& theme = engine::theme();
  addBox(node(), theme.field);
  // A line that is too long is shifted under the field's edges by `scrollToCursor`, and this cuts
  // off what sticks out.
  node().componentOrAdd<Clip>();
  Vec4 edges(theme.spacing, 4, theme.spacing, 4);
  // The name becomes the hint, while the label shows the field's own text. Both have the same
  // edges, so typed text begins where the hint stood.
  Text& hint = addText(*filling(node(), "Placeholder", edges), name);
  hint.setColor(theme.softText);
  setHint(&hint);
  setLabel(&addText(*filling(node(), "Text", edges), text()));
  prefer(node(), {340, 54});
}

void Dropdown::furnish(const std::string& name) {
  const Theme& theme = engine::theme();
  addBox(node(), theme.field);
  // The 40 on the right keep the label clear of the arrow.
  Text& text = addText(*filling(node(), "Label", {theme.spacing, 4, 40, 4}), name);
  text.setShrinks(true);
  setLabel(&text);
  Text& arrow = addText(*filling(node(), "Arrow", {0, 0, theme.spacing, 0}), "▼");
  arrow.setFontSize(15);
  arrow.setColor(theme.softText);
  arrow.setAlign(Align::Right);
  prefer(node(), {280, 54});
}

void ScrollView::furnish(const std::string&) {
  const Theme& theme = engine::theme();
  addBox(node(), theme.part);
  Ref<Node> window = filling(node(), "Viewport", Vec4(theme.spacing / 2));
  window->componentOrAdd<Clip>();
  viewport = &Rect::of(*window);
  Ref<Node> inner = filling(*window, "Content");
  content = &Rect::of(*inner);
  // The content hangs on the edge where reading begins: the top when vertical, else the left.
  // Across the scrolling it is stretched to the viewport.
  if (vertical) {
    content->setPivot({0.5f, 1});
    content->setAnchors({0, 1, 1, 1});
  } else {
    content->setPivot({0, 0.5f});
    content->setAnchors({0, 0, 0, 1});
  }
  // Relative to the anchors: as wide as the viewport and 0 high when vertical, the other way round
  // when not.
  content->setSizeDelta({0, 0});
  content->setAnchoredPosition({0, 0});
  prefer(node(), {520, 260}, 1);
}

}  // namespace engine
