#include "ui/widgets/ProgressBar.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(Kiv::Cmps::ProgressBar, (engine::Component), (bar, txt, value, correctedValue, textFormat))
ENGINE_CLASS(BarRuler, (engine::Component), ())
ENGINE_CLASS(Kiv::UI::UIDepth, (engine::Component), (order, isUI))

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
  rect.setAnchors({0, 0, 0, 1});
  rect.setPivot({0, 0.5f});
  rect.setAnchoredPosition({0, 0});
  addBox(*fill, theme.accent, height / 2);
  bar = &rect;
  auto element = node().componentOrAdd<LayoutElement>();
  element->preferred = {480, height};
  Rect::of(node()).setSize(element->preferred);
  UpdateView();
}

}  // namespace Kiv::Cmps

void BarRuler::SetValue(int value) {
  using namespace engine;
  value_ = value;
  int known = node().childCount();
  for (int i = 1; i < value; ++i) {
    Ref<Node> tick = i < known ? node().child(i) : copyNode(*node().child(0), &node());
    if (i >= known) {
      tick->setLocalScale(Vec3(1));
      tick->setLocalPosition(Vec3(0));
    }
    tick->setActive(true);
  }
  for (int i = std::max(value, 0); i < known; ++i) node().child(i)->setActive(false);
}

namespace Kiv::UI {

void UIDepth::onStart() {
  auto below = node().componentsBelow<Drawn>();
  for (const auto& drawn : below) orders_.add(drawn->sortingOrder);
  if (isUI) {
    node().componentOrAdd<Canvas>()->sortingOrder = order;
    return;
  }
  for (int i = 0; i < below.size(); ++i) below[i]->sortingOrder = order + orders_[i];
}

void UIDepth::onDisable() {
  auto below = node().componentsBelow<Drawn>();
  for (int i = 0; i < std::min(below.size(), orders_.size()); ++i) below[i]->sortingOrder = orders_[i];
}

}  // namespace Kiv::UI
