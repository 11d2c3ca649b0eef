/*
 * Moves a widget with the pointer: pixels become units of the canvas, and PlaceAbove finds the
 * spot from both sizes and the player's hand.
 */
#include "ui/for_scripts/UIFingerAnchor.h"

#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "engine/input/state.h"
#include "ui/dialogs/Ask.h"

ENGINE_CLASS(UI::UIFingerAnchor, (engine::Component), (SceneCanvas))

namespace UI {

void UIFingerAnchor::UpdatePosition() {
  Vec2 pointer = input().position();
  // While the pointer rests nothing is worked out, so a new widget size counts only from its next
  // move.
  if (!SceneCanvas || !SceneCanvas->camera || pointer == lastFingerPos) return;
  Vec2 finger = Canvas::toLocal(pointer, Rect::of(SceneCanvas->node())).orElse({});
  Rect::of(node()).setAnchoredPosition(RecaculatePosition(finger));
  lastFingerPos = pointer;
}

Vec2 UIFingerAnchor::RecaculatePosition(Vec2 finger) const {
  return PlaceAbove(
      finger, Rect::of(node()).size(), SceneCanvas->size(), GameContext::Instance()->PlayerHandFavorite);
}

}  // namespace UI
