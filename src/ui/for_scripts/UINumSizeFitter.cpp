/*
 * Fits a label and the node around it to the label's preferred width; the vertical pass changes
 * nothing. SetDirty ties both to the side given by the mode before it asks for a new layout, so
 * that side stays put when SetSize changes the widths.
 */
#include "ui/for_scripts/UINumSizeFitter.h"

#include "engine/core/class_tables.h"

ENGINE_ENUM(LumoSDK::UI::UINumSizeFitter::FitMode, (Left, Right))
ENGINE_CLASS(LumoSDK::UI::UINumSizeFitter, (engine::Component), (mode, paddingLeft, paddingRight))

namespace LumoSDK::UI {

void UINumSizeFitter::arrange(int axis) {
  if (axis == 0)
    SetLayoutHorizontal();
  else
    SetLayoutVertical();
}

void UINumSizeFitter::SetSize(int axis) {
  auto label = content();
  if (!label) return;
  float length = axis == 0 ? label->preferredWidth() : label->preferredHeight();
  auto resize = axis == 0 ? &Rect::setWidth : &Rect::setHeight;
  Rect& text = label->rect();
  // With paddings 5 and 8, a label 40 wide makes the node 53 wide; in Right mode it ends 8 before
  // the right edge.
  text.setAnchoredPosition({mode == FitMode::Right ? -paddingRight : paddingLeft, text.anchoredPosition().y});
  (text.*resize)(length);
  (Rect::of(node()).*resize)(length + paddingLeft + paddingRight);
}

void UINumSizeFitter::InitAnchor() {
  auto label = content();
  if (!label) return;
  float side = mode == FitMode::Right ? 1 : 0;
  label->rect().setPivot({side, 0.5f});
  label->rect().setAnchors({side, 0.5f, side, 0.5f});
  Rect& ground = Rect::of(node());
  ground.setPivot({side, 0.5f});
  ground.setAnchors({side, ground.anchorMin().y, side, ground.anchorMax().y});
}

void UINumSizeFitter::SetDirty() {
  if (!running()) return;
  InitAnchor();
  mark();
}

}  // namespace LumoSDK::UI
