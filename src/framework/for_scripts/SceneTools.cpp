/*
 * Moves nodes along curves, searches below them, fades them and does some vector arithmetic. The
 * TranslateParabola calls add a flight component and fill in its fields; its onStart derives the
 * fixed part of the curve and onFixedStep moves the node. A flight calls Progress and Complete on
 * the way and destroys itself at its end.
 */
#include "framework/for_scripts/SceneTools.h"

#include "engine/core/class_tables.h"
#include "engine/ui.h"

ENGINE_CLASS(LumoSDK::Extentions::MoveParabolaOnAngle, (), (Angle, Gravity, LookAt, Duration, StartPower))
ENGINE_CLASS(LumoSDK::Extentions::MoveParabolaOnHeight, (), (Target, Height, Duration))

namespace LumoSDK::Extentions {

void MoveParabolaOnAngle::onStart() {
  float pitch = glm::radians(Angle);
  // An angle of 30 with a power of 10 gives about (0, -5, 8.66): positive angles point down, along
  // z in world axes.
  launch_ = Vec3(0, -std::sin(pitch), std::cos(pitch)) * StartPower;
}

void MoveParabolaOnAngle::onFixedStep() {
  time_ += fixedStep;
  // Gravity is applied to the whole time flown, not added to a stored speed, so `launch_` never
  // changes.
  Vec3 speed = launch_ + Vec3(0, Gravity * time_, 0);
  node().setPosition(node().position() + speed * fixedStep);
  // Level flight at 10 that has gained -10 of fall gives atan(-1), so the node is pitched by 45
  // degrees, nose down.
  if (LookAt) node().setEuler({-glm::degrees(std::atan(speed.y / launch_.z)), 0, 0});
  Progress();
  if (Duration <= 0 || time_ < Duration) return;
  Complete();
  destroy(Ref<Object>(this));
}

void MoveParabolaOnHeight::onStart() {
  start_ = node().position();
  // From (0, 0, 0) to (10, 0, 0) with a height of 4 this is (5, 4, 0). It pulls the path upwards
  // but is not itself on it.
  middle_ = (start_ + Target) * 0.5f + Vec3(0, Height, 0);
}

void MoveParabolaOnHeight::onFixedStep() {
  time_ += fixedStep;
  float part = Duration > 0 ? time_ / Duration : 1;
  // With the numbers above, half way gives (7.5, 2, 0) here and a position of (3.75, 1, 0). At
  // part 0 the node is at the start, at part 1 at the target.
  Vec3 ahead = lerp(middle_, Target, part);
  node().setPosition(lerp(start_, ahead, part));
  node().lookAt(ahead);
  if (time_ < Duration) return Progress();
  Complete();
  destroy(Ref<Object>(this));
}

List<Ref<Component>> TransformExtentions::FindComponentsByLoop(const Ref<Node>& node, const ClassInfo& kind) {
  List<Ref<Component>> found;
  for (const Ref<Node>& child : node->children()) {
    if (auto component = child->component(kind))
      found.add(component);
    else
      found.addAll(FindComponentsByLoop(child, kind));
  }
  return found;
}

Ref<Component> TransformExtentions::FindComponentByLoop(const Ref<Node>& node, const ClassInfo& kind) {
  if (auto own = node->component(kind)) return own;
  // The list is in depth-first order, so its first entry is the nearest match in that order; the
  // node itself was tried above, because the list covers only what lies below.
  auto below = FindComponentsByLoop(node, kind);
  return below.empty() ? nullptr : below.first();
}

Tween TransformExtentions::DoFade(const Ref<Node>& node, float alpha, float seconds) {
  auto group = node->componentOrAdd<Group>();
  if (seconds > 0) return tween(group, &Group::alpha, &Group::setAlpha, alpha, seconds);
  group->setAlpha(alpha);
  return {};
}

Ref<MoveParabolaOnHeight> TransformExtentions::TranslateParabola(
    const Ref<Node>& node, Vec3 target, float height, float time) {
  auto flight = node->add<MoveParabolaOnHeight>();
  // These fields must be set before onStart runs, since it computes the middle point from them.
  flight->Target = target;
  flight->Height = height;
  flight->Duration = time;
  return flight;
}

Ref<MoveParabolaOnAngle> TransformExtentions::TranslateParabola(
    const Ref<Node>& node, float angle, float gravity, float duration, bool lookAt) {
  auto flight = node->add<MoveParabolaOnAngle>();
  flight->Angle = angle;
  flight->Gravity = gravity;
  flight->Duration = duration;
  flight->LookAt = lookAt;
  return flight;
}

}  // namespace LumoSDK::Extentions

namespace LumoSDK::Utils {

float VectorMathTools::CalVectorAngle(Vec3 from, Vec3 to) {
  float cosine = glm::dot(normalized(from), normalized(to));
  // Rounding can push the cosine of parallel vectors slightly past 1, where acos gives NaN.
  return glm::degrees(std::acos(std::clamp(cosine, -1.0f, 1.0f)));
}

Vec3 VectorMathTools::ScreenPointToWorldPointByRaycast(
    Vec2 screen, const Ref<Camera>& camera, LayerMask layers) {
  auto hits = castRay(camera->ray(screen), 100, layers);
  return hits.empty() ? Vec3(0) : hits.first().point;
}

}  // namespace LumoSDK::Utils
