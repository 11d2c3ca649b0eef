/*
 * Small components that each try one thing from a frame, a physics step, a click or a button, and
 * show the outcome by logging it, moving nodes or changing a widget. They share no state with each
 * other. Two keep some between calls: the box probe holds the boxes met in the last step, and the
 * movement probe holds the start, end and matrix that Move records and onFrame then follows.
 */
#include "devtools/probes/SceneProbes.h"

#include "engine/app/device.h"

ENGINE_CLASS(CameraTest, (engine::Component), (Stren, SmoothTime))
ENGINE_CLASS(ColliderTest, (engine::Component), (isTrigger))
ENGINE_CLASS(CopyButtonPath, (engine::Component), ())
ENGINE_CLASS(EffTEST, (engine::Component), (ps))
ENGINE_CLASS(Fly, (engine::Component), ())
ENGINE_CLASS(RadarTest, (engine::Component), (radar, Pos))
ENGINE_CLASS(TestFontColor, (engine::Component), (label, clr, str))
ENGINE_CLASS(TimelineMovementTest, (engine::Component),
             (startPoint, endPoint, go, moveParam, btnMove, time, duration, isPlaying))
ENGINE_CLASS(AudioTest, (engine::Component), (Audio))

using namespace engine;

namespace {

// Reach is half of a box's extent along the world's axes: a 2 by 2 by 2 box reaches 1, and about
// 1.41 in x and y once turned by 45 degrees about z. Boxes that just touch do not overlap.
bool overlap(const BoxCollider& a, const BoxCollider& b) {
  auto reach = [](const BoxCollider& box) {
    glm::mat3 axes(box.node().matrix());
    return (glm::abs(axes[0]) * box.size.x + glm::abs(axes[1]) * box.size.y +
            glm::abs(axes[2]) * box.size.z) /
           2.f;
  };
  Vec3 apart = glm::abs(a.node().toWorld(a.center) - b.node().toWorld(b.center));
  return glm::all(glm::lessThan(apart, reach(a) + reach(b)));
}

}  // namespace

void CameraTest::onFrame() {
  auto camera = input().pressed() ? mainCamera() : nullptr;
  if (camera) shake(&camera->node(), 0.5f, {.strength = Vec3(Stren)});
}

void ColliderTest::onFixedStep() {
  auto own = node().component<BoxCollider>();
  if (!own) return;
  // The new list takes the place of the old one, which tells an entering box from a staying one. A
  // box that has left is dropped silently and counts as entering when it returns.
  auto before = std::exchange(touched_, all<BoxCollider>().where([&](const Ref<BoxCollider>& other) {
    return other != own && overlap(*own, *other);
  }));
  for (const Ref<BoxCollider>& other : touched_) {
    if (!before.contains(other))
      logInfo(format(isTrigger ? "[{0}] Trigger enter" : "[{0}] Collision enter", node().name));
    else if (isTrigger)
      logInfo(format("[{0}] Trigger stay", node().name));
  }
}

std::string CopyButtonPath::GetTransPath(const Ref<Node>& t) {
  if (!t) return {};
  Ref<Node> parent = t->parent();
  // Climbs to the root or to just below the canvas: Ok in Panel in Canvas gives "Panel/Ok".
  return !parent || parent->name == "Canvas" ? t->name : GetTransPath(parent) + "/" + t->name;
}

void CopyButtonPath::GetSelectObj() {
  auto place = findNode("CameraUI");
  auto camera = place ? place->component<Camera>() : nullptr;
  if (!camera) return;
  List<RayHit> hits = castRay(camera->ray(input().position()), 2000);
  if (!hits.empty()) logError("_rayhit.collider.name:" + hits[0].collider->node().name);
}

void CopyButtonPath::onPointer(const PointerEvent& event) { logError("当前点击的UI是：" + event.node->name); }

void CopyButtonPath::onFrame() {
  if (!input().pressed(MouseButton::Right)) return;
  std::vector<Hit> hits = hitsAt(input().position());
  auto widget = std::ranges::find_if(hits, &Hit::widget);
  if (widget == hits.end()) return logInfo("选择对象为null");
  std::string path = GetTransPath(widget->node);
  logInfo(path);
  device().setClipboard(path);
}

void EffTEST::onStart() {
  if (ps) logInfo(numberText(ps->duration));
}

void RadarTest::onStart() { radar = node().component<LumoSDK::UI::Radar::UIRadarChart6>(); }

void RadarTest::onFrame() {
  if (radar) radar->UpdateValues(Pos);
}

void TestFontColor::onFrame() {
  // Clamping keeps each channel at two digits, so six and the closing zero fill the buffer: 0.2
  // becomes 51, written 33.
  glm::ivec4 bytes(glm::round(glm::clamp(clr, 0.f, 1.f) * 255.f));
  char digits[7];
  std::snprintf(digits, sizeof digits, "%02X%02X%02X", bytes.r, bytes.g, bytes.b);
  if (label) label->setText(format(str, std::string(digits)));
}

void TimelineMovementTest::onStart() {
  if (btnMove) btnMove->clicked.set({this, &TimelineMovementTest::Move});
  onComplete = [](Node& moved) { logInfo(moved.name + " move complete!"); };
}

void TimelineMovementTest::Move() {
  if (!startPoint || !endPoint || !go || !moveParam) return;
  startPos = startPoint->position();
  endPos = endPoint->position();
  Quat along = lookRotation(endPos - startPos);
  mtx = glm::mat4_cast(along);
  mtx[3] = Vec4(startPos, 1);
  time = 0;
  duration = moveParam->curveZ.duration();
  go->setPosition(startPos);
  go->setRotation(along * euler(moveParam->rotation));
  isPlaying = true;
}

void TimelineMovementTest::onFrame() {
  if (!isPlaying) return;
  time += engine::clock().delta;
  isPlaying = time <= duration;
  if (!isPlaying) {
    // The end point is read anew, so `go` arrives exactly there, wherever the curves lead or the
    // point has moved since Move.
    go->setPosition(endPoint->position());
    return onComplete(*go);
  }
  // With 10 between the points and a deltaEnd of -2, a curveZ of 0.5 leads 4 along the way.
  float length = glm::distance(startPos, endPos) + moveParam->deltaEnd;
  Vec4 onWay(moveParam->curveX.at(time), moveParam->curveY.at(time), moveParam->curveZ.at(time) * length, 1);
  go->setPosition(Vec3(mtx * onWay));
}
