#pragma once
#include "engine/anim.h"
#include "engine/render.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

// Searches below a node, picking, and things that fly along a parabola.

namespace LumoSDK::Extentions {

/// Flies under gravity, pitched by `Angle` (downwards above 0), until `Duration` is over; 0: until it is
/// removed.
class MoveParabolaOnAngle : public Component {
 public:
  float Angle = 0;
  float Gravity = -10;
  bool LookAt = false;
  float Duration = 0;
  float StartPower = 10;
  Action<> Complete, Progress;

 protected:
  void onStart() override;
  void onFixedStep() override;

 private:
  Vec3 launch_;
  float time_ = 0;
};

/// Flies to a target over a point that lies `Height` above the middle of the way.
class MoveParabolaOnHeight : public Component {
 public:
  Vec3 Target;
  float Height = 0;
  float Duration = 0;
  Action<> Complete, Progress;

 protected:
  void onStart() override;
  void onFixedStep() override;

 private:
  Vec3 start_, middle_;
  float time_ = 0;
};

struct TransformExtentions {
  /// The first of this name below the node, depth first.
  static Ref<Node> FindChildren(const Ref<Node>& node, std::string_view name) {
    return node->descendant(name);
  }
  /// The first component of this kind in every branch below the node: what lies below one is not searched.
  static List<Ref<Component>> FindComponentsByLoop(const Ref<Node>& node, const ClassInfo& kind);
  /// Of the node itself or the first below, depth first.
  static Ref<Component> FindComponentByLoop(const Ref<Node>& node, const ClassInfo& kind);
  /// The frame's scaled time in whole milliseconds, whoever asks.
  static int DeltaTime(const Ref<Component>& component = {}) { return int(clock().delta * 1000); }
  /// Fades everything below the node; at once, and without a tween, when it takes no time.
  static Tween DoFade(const Ref<Node>& node, float alpha, float seconds);
  static void SetLayer(const Ref<Node>& node, std::string_view layer) { node->setLayer(layerNumber(layer)); }

  static Ref<MoveParabolaOnHeight> TranslateParabola(
      const Ref<Node>& node, Vec3 target, float height, float time);
  static Ref<MoveParabolaOnAngle> TranslateParabola(
      const Ref<Node>& node, float angle, float gravity, float duration, bool lookAt = true);
  /// The same without an end.
  static Ref<MoveParabolaOnAngle> TranslateParabola(
      const Ref<Node>& node, float angle, float gravity, bool lookAt = true) {
    return TranslateParabola(node, angle, gravity, 0.0f, lookAt);
  }
};

/// Waits by whole milliseconds of each frame: `co_await DelayWait(300)`.
class DelayWait : public TaskWait {
 public:
  explicit DelayWait(int milliseconds) : left_(milliseconds) {}
  bool over() override { return (left_ -= TransformExtentions::DeltaTime()) <= 0; }
  void await_resume() const {}

 private:
  int left_;
};

}  // namespace LumoSDK::Extentions

namespace LumoSDK::Utils {

struct VectorMathTools {
  /// In degrees; 90 when one of them has no length.
  static float CalVectorAngle(Vec3 from, Vec3 to);
  static Vec3 CalVectorTarget(Quat startRotation, Quat targetRotation, Vec3 distance) {
    return targetRotation * startRotation * distance;
  }
  /// Where a ray through a point of the screen meets a collider within 100 units, else the origin.
  static Vec3 ScreenPointToWorldPointByRaycast(Vec2 screen, const Ref<Camera>& camera, LayerMask layers);
};

}  // namespace LumoSDK::Utils
