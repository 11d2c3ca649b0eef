/*
 * Shows a share from 0 to 1 as the width of a fill and as a percentage. The setters for value and
 * label end in UpdateView, which copes with a missing bar or label.
 */
#include "ui/widgets/ProgressBar.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Cmps::ProgressBar, (engine::Component), (bar, txt, value, correctedValue, textFormat))

namespace Kiv::Cmps {

void ProgressBar::Value(float share) {
  value = share;
  UpdateView();
}

void ProgressBar::Txt(Ref<Text> label) {
  txt = std::move(label);
  UpdateView();
}

void ProgressBar::UpdateView() {
  if (bar) {
    // A share of 0.25 on a node 480 wide makes the fill 120 wide.
    bar->setWidth(Rect::of(node()).width() * value);
    bar->node().setActive(value > correctedValue);
  }
  if (txt) txt->setText(format("{0:" + textFormat + "}%", value * 100));
}

void ProgressBar::furnish(const std::string&) {
  const Theme& theme = engine::theme();
  constexpr float height = 22;
  addBox(node(), theme.field, height / 2);
  Ref<Node> fill = filling(node(), "Bar");
  Rect& rect = Rect::of(*fill);
  // Anchors and pivot hold the fill at the left edge, so a new width moves only its right end.
  rect.setAnchors({0, 0, 0, 1});
  rect.setPivot({0, 0.5f});
  rect.setAnchoredPosition({0, 0});
  addBox(*fill, theme.accent, height / 2);
  bar = &rect;
  auto element = node().componentOrAdd<LayoutElement>();
  element->preferred = {480, height};
  // The size must be set before UpdateView, which derives the fill from the node's width.
  Rect::of(node()).setSize(element->preferred);
  UpdateView();
}

}  // namespace Kiv::Cmps
