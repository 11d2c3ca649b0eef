/*
 * Counts down from the last touch and lets smoke and clouds live on what is left. Each frame a
 * held input refills the time; the rest of the frame derives the smoke, the clouds' alpha and
 * their drift from it.
 */
#include "features/home/IslandLife.h"

#include "engine/core/class_tables.h"
#include "engine/input.h"

ENGINE_CLASS(Kiv::UI::IslandLife, (engine::Component), (seconds, wind, reach, shade))

namespace Kiv::UI {

void IslandLife::onStart() {
  left_ = seconds;
  puffs_ = node().componentsBelow<SpriteRenderer>();
  for (int i = 0; i < node().childCount(); ++i)
    if (Ref<Node> child = node().child(i); child->name == "Cloud") clouds_.add(child);
}

void IslandLife::onFrame() {
  constexpr float calm = 5;  // seconds in which the last smoke goes and the clouds fade
  float time = float(clock().delta);
  left_ = input().held() ? seconds : std::max(left_ - time, 0.f);
  bool lives = left_ > calm;
  letSmoke(lives);
  // Once all has faded, frames end here. The frame in which breath_ reaches 0 still passes, so
  // that drift can switch the clouds off.
  if (!lives && breath_ <= 0) return;
  breath_ = clamp01(breath_ + (lives ? time : -time) / calm);
  for (const Ref<SpriteRenderer>& puff : puffs_) puff->color.a = shade * breath_;
  for (const Ref<Node>& cloud : clouds_) drift(*cloud, time);
}

void IslandLife::letSmoke(bool rises) {
  if (std::exchange(isSmoking_, rises) == rises) return;
  for (const Ref<Particles>& smoke : node().componentsBelow<Particles>()) {
    if (rises)
      smoke->play();
    else
      smoke->stop();
  }
}

void IslandLife::drift(Node& cloud, float time) const {
  cloud.setActive(breath_ > 0);
  Vec3 place = cloud.localPosition() + wind * time, way = normalized(wind);
  // With a reach of 10, a cloud at 10.5 along the wind comes back at -9.5.
  if (dot(place, way) > reach) place -= way * (2 * reach);
  cloud.setLocalPosition(place);
}

}  // namespace Kiv::UI
