// Probes of cameras, colliders, effects, widgets and movements.
#pragma once
#include "assets/TimelineConfig.h"
#include "devtools/probes/Probe.h"
#include "engine/media.h"
#include "engine/render.h"
#include "ui/for_scripts/UIRadarChart6.h"

/// Shakes the camera at every press.
class CameraTest : public engine::Component {
 public:
  float Stren = 1;
  float SmoothTime = 0;  ///< scene files may give it; nothing reads it

 protected:
  void onFrame() override;
};

/// Logs when the box of its node meets another. Boxes count as their bounds along the world's axes.
class ColliderTest : public engine::Component {
 public:
  bool isTrigger = true;  ///< false: it reports collisions

 protected:
  void onFixedStep() override;

 private:
  engine::List<engine::Ref<engine::BoxCollider>> touched_;
};

/// Copies the path of the widget below a right click.
class CopyButtonPath : public engine::Component, public engine::Handles<engine::Pointer::Click> {
 public:
  /// From below the node named "Canvas".
  static std::string GetTransPath(const engine::Ref<engine::Node>& t);
  void GetSelectObj();
  void onPointer(const engine::PointerEvent& event) override;

 protected:
  void onFrame() override;
};

class EffTEST : public engine::Component {
 public:
  engine::Ref<engine::Particles> ps;

 protected:
  void onStart() override;
};

class Fly : public engine::Component {};

class RadarTest : public engine::Component {
 public:
  engine::Ref<LumoSDK::UI::Radar::UIRadarChart6> radar;
  engine::List<engine::Vec2> Pos{{1, 1}, {1, 1}, {1, 1}, {1, 1}, {1, 1}, {1, 1}};

 protected:
  void onStart() override;
  void onFrame() override;
};

class TestFontColor : public engine::Component {
 public:
  engine::Ref<engine::Text> label;
  engine::Color clr{1};
  std::string str = "You were a <color=#{0}>hero</color> of the great war! How cloud you have joined them?";

 protected:
  void onFrame() override;
};

/// Moves `go` along the curves of a skill's movement.
class TimelineMovementTest : public engine::Component {
 public:
  engine::Ref<engine::Node> startPoint, endPoint, go;
  engine::Ref<Kiv::Battle3::TimelineMovement> moveParam;
  engine::Ref<engine::Button> btnMove;
  engine::Action<engine::Node&> onComplete;
  float time = 0, duration = 0;
  bool isPlaying = false;

  void Move();

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  engine::Vec3 startPos, endPos;
  engine::Mat4 mtx{1};  // from the way's own space, in which z leads to the end
};

class AudioTest : public ProbeWithWidgets {
 public:
  engine::Ref<engine::SoundClip> Audio;

 protected:
  void onStart() override { addButton("TEST", {}); }
};
