/*
 * Raises the sorting order of a branch at the start, either through one canvas or by adding the
 * same number to each drawn component, which keeps their order among themselves.
 */
#include "ui/widgets/UIDepth.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(Kiv::UI::UIDepth, (engine::Component), (order, isUI))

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
  // Matched by position in the list; min copes with a branch that has grown or shrunk.
  for (int i = 0; i < std::min(below.size(), orders_.size()); ++i) below[i]->sortingOrder = orders_[i];
}

}  // namespace Kiv::UI
