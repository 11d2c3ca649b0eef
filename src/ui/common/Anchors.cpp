#include "ui/common/Anchors.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(UI::SceneObjectUIAnchor, (engine::Component), (SceneCanvas, FollowSceneObject, Offset))
ENGINE_CLASS(UI::UIAnchor, (engine::Component), (sceneCanvas, target))

namespace UI {

Opt<Vec2> PlaceOnCanvas(Vec3 world, const Ref<Canvas>& canvas) {
  auto camera = mainCamera();
  if (!camera || !canvas) return {};
  return Canvas::toLocal(Vec2(camera->toScreen(world)), Rect::of(canvas->node()));
}

void SceneObjectUIAnchor::UpdatePos() {
  if (!FollowSceneObject) return;
  Vec3 position = FollowSceneObject->position();
  auto place = PlaceOnCanvas(position, SceneCanvas);
  if (!place) return;
  lastPos = position;
  auto camera = mainCamera();
  float closeness = camera->orthographic ? 2 - camera->orthographicSize / ReferenceSize : 1;
  Rect::of(node()).setAnchoredPosition(*place + Offset * closeness);
}

void UIAnchor::onLateFrame() {
  Vec3 position = target ? target->position() : GetTargetPostion ? GetTargetPostion() : Vec3(0);
  auto place = PlaceOnCanvas(position, sceneCanvas);
  if (!place) return;
  lastPos = position;
  Rect::of(node()).setAnchoredPosition(*place);
}

}  // namespace UI
