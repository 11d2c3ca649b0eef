/*
 * Moves the hands that show a player a gesture. GuideHand swings along `way` and back without end;
 * GuideDragHand glides from one control to another and looks both up anew in each late frame, so
 * that it follows them. Both run on real time.
 */
#include "features/guide/panels/GuideHand.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "engine/ui.h"
#include "features/guide/GuideTargets.h"
#include "framework/Framework.h"

ENGINE_CLASS(Kiv::UI::GuideHand, (engine::Component), (way, seconds))
ENGINE_CLASS(Kiv::UI::GuideDragHand, (engine::Component), (from, to, toChild, begin, end, hand))

namespace Kiv::UI {
namespace {

constexpr float restSeconds = 0.4f, dragSeconds = 1.1f;

void putOn(Node& mark, const GuideTarget& target) {
  // A control that is not found leaves the mark where it was.
  if (auto control = target.Find(*Framework::Instance()->mvc))
    mark.setPosition(control->toWorld(Vec3(Rect::of(*control).center(), 0)));
}

}  // namespace

void GuideHand::onStart() {
  auto rect = node().component<Rect>();  // whose anchors may move when the window turns
  tween(rect, &Rect::anchoredPosition, &Rect::setAnchoredPosition, rect->anchoredPosition() + way, seconds)
      .ease(Ease::InOutSine)
      .loops(-1, Looping::BackAndForth)
      .realTime();
}

void GuideDragHand::onLateFrame() {
  putOn(*begin, {from, 0, {}});
  putOn(*end, {to, toChild > 0, {toChild}});
  // One round lasts 1.1 + 2 * 0.4 = 1.9 s: at rest until 0.4, halfway at 0.95, and at the goal
  // from 1.5 until the round starts over.
  time_ = std::fmod(time_ + clock().realDelta, dragSeconds + 2 * restSeconds);
  float share = glm::smoothstep(restSeconds, restSeconds + dragSeconds, time_);
  hand->setPosition(glm::mix(begin->position(), end->position(), share));
}

}  // namespace Kiv::UI
