/*
 * Keeps widgets at points of the scene, projected through the main camera onto a canvas. In each
 * late frame both anchors ask their KnownPlace, which projects anew only when something it
 * compares has changed since the last call. Without a spot the widget stays where it was.
 */
#include "ui/widgets/Anchors.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(UI::SceneObjectUIAnchor, (engine::Component), (SceneCanvas, FollowSceneObject, Offset))
ENGINE_CLASS(UI::UIAnchor, (engine::Component), (sceneCanvas, target))

namespace UI {

namespace {

/// What stays where it is needs no new layout and no new picture.
void place(Rect& widget, Vec2 position) {
  if (widget.anchoredPosition() != position) widget.setAnchoredPosition(position);
}

}  // namespace

Opt<Vec2> PlaceOnCanvas(Vec3 world, const Ref<Canvas>& canvas) {
  auto camera = mainCamera();
  if (!camera || !canvas) return {};
  return Canvas::toLocal(Vec2(camera->toScreen(world)), Rect::of(canvas->node()));
}

KnownPlace::Sight KnownPlace::sightOf(const Ref<Camera>& camera) {
  if (!camera) return {};
  // The sign keeps the two kinds apart: an orthographic size of 60 must not equal a field of view
  // of 60.
  float opening = camera->orthographic ? camera->orthographicSize : -camera->fieldOfView;
  return {camera->node().matrix(), camera->pixelSize(), camera->aspect(), opening};
}

Opt<Vec2> KnownPlace::of(Vec3 world, const Ref<Canvas>& canvas) {
  if (!canvas) return {};
  Scenery now{
      world, sightOf(mainCamera()), sightOf(canvas->root().camera), canvas->node().matrix(), canvas->size()};
  if (std::exchange(seen_, now) != now) place_ = PlaceOnCanvas(world, canvas);
  return place_;
}

void SceneObjectUIAnchor::UpdatePos() {
  if (!FollowSceneObject) return;
  Vec3 position = FollowSceneObject->position();
  auto spot = place_.of(position, SceneCanvas);
  // A spot exists only with a main camera and a canvas, so both are used below without a check.
  if (!spot) return;
  lastPos = position;
  auto camera = mainCamera();
  // A tall canvas makes the scene look closer; a widget that has grown with it keeps its place in the
  // picture.
  float scale = node().localScale().y;
  float size = camera->orthographicSize * scale * ratio(Canvas::designSize.y, SceneCanvas->size().y);
  // A size of 74 gives 1, 37 gives 1.5 and 111 gives 0.5.
  float closeness = camera->orthographic ? 2 - size / ReferenceSize : 1;
  place(Rect::of(node()), *spot + Offset * closeness * scale);
}

void UIAnchor::onLateFrame() {
  // The target comes before the function; with neither, the widget marks the world's origin.
  Vec3 position = target ? target->position() : GetTargetPostion ? GetTargetPostion() : Vec3(0);
  auto spot = place_.of(position, sceneCanvas);
  if (!spot) return;
  lastPos = position;
  place(Rect::of(node()), *spot);
}

}  // namespace UI
