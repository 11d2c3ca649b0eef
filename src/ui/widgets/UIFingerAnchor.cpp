/*
 * Keeps a node beside the pointer, on the side away from the favoured hand. UpdatePosition does
 * nothing until the pointer moves, then converts it to canvas coordinates and lets
 * RecaculatePosition choose the place.
 */
#include "ui/widgets/UIFingerAnchor.h"

#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "engine/input/state.h"

ENGINE_CLASS(UI::UIFingerAnchor, (engine::Component), (SceneCanvas))

namespace UI {

void UIFingerAnchor::UpdatePosition() {
  Vec2 pointer = input().position();
  if (!SceneCanvas || !SceneCanvas->camera || pointer == lastFingerPos) return;
  Vec2 finger = Canvas::toLocal(pointer, Rect::of(SceneCanvas->node())).orElse({});
  Rect::of(node()).setAnchoredPosition(RecaculatePosition(finger));
  lastFingerPos = pointer;
}

Vec2 UIFingerAnchor::RecaculatePosition(Vec2 finger) const {
  float side = Kiv::GameContext::Instance()->PlayerHandFavorite == PlayerHandFav::RIGHT ? -1 : 1;
  Vec2 size = Rect::of(node()).size();
  // On a canvas 1000 wide, a node 100 wide gets limit.x 400: right-handed, finger.x -380 gives
  // 430, capped and mirrored to -400.
  Vec2 limit = glm::floor(SceneCanvas->size() / 2.f) - size;
  float outwards = std::min(side * finger.x + size.x / 2, limit.x);
  float above = finger.y + size.y / 2;
  return {side * outwards, above > limit.y ? above - size.y : above};
}

}  // namespace UI
