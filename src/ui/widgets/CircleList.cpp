/*
 * Turns one shared angle, mRotateAngle, into the place, scale and drawing order of each item on an
 * ellipse. Drags change the angle directly; a release, MoveAGrid or ScrollToItem chooses an item,
 * and onLateFrame then turns the ring until that item is in front. The items follow a change of
 * the angle or the list only when SetPosiztionByDistance runs after it.
 */
#include "ui/widgets/CircleList.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(CircleListUI::CircleList, (engine::Component),
             (CenterX, CenterY, RadiusX, RadiusY, MinScale, MaxScale, AdjustArg, OriginalRotation, Speed))

namespace CircleListUI {

namespace {
constexpr float pi = glm::pi<float>();
// In radians. The turn slows down towards its goal and needs a margin at which to stop.
constexpr float closeEnough = 0.01f;
}  // namespace

// Items

void CircleList::BatchAddItem(const List<Ref<Rect>>& items) {
  for (const Ref<Rect>& item : items) {
    item->node().setParent(&node(), Place::Local);
    mItemTransformList.add(item);
  }
  SetPosiztionByDistance();
}

void CircleList::InsertItem(int index, const Ref<Rect>& item) {
  item->node().setParent(&node(), Place::Local);
  mItemTransformList.insert(index, item);
  SetPosiztionByDistance();
}

void CircleList::RemoveItem(const Ref<Rect>& item) {
  // The caller may pass a reference into the list itself, so the item is held until its node is
  // destroyed.
  Ref<Rect> held = item;
  if (!mItemTransformList.remove(held)) return;
  destroy(&held->node());
  moveToIndex = std::clamp(moveToIndex, 0, std::max(mItemTransformList.size() - 1, 0));
  SetPosiztionByDistance();
}

// Places

/// Those at the back stand close together, those in front apart.
float CircleList::CalcRealAngle(int index) const {
  float even = mRotateAngle + 2 * pi / float(mItemTransformList.size()) * float(index);
  if (even > 2 * pi) even -= 2 * pi;
  // Leaves 0 and pi as they are and pulls what lies between towards the back: with 0.2, pi / 2
  // becomes 0.3 pi. The other half is mirrored, so 1.5 pi becomes 1.7 pi.
  auto warped = [&](float a) { return a * (AdjustArg + (1 - AdjustArg) * a / pi); };
  return even < pi ? warped(even) : 2 * pi - warped(2 * pi - even);
}

void CircleList::SetPosiztionByDistance() {
  float cosine = std::cos(OriginalRotation), sine = std::sin(OriginalRotation);
  for (int i = 0; i < mItemTransformList.size(); ++i) {
    float angle = CalcRealAngle(i);
    Vec2 at(RadiusX * std::sin(angle), RadiusY * std::cos(angle));
    mItemTransformList[i]->setAnchoredPosition(
        Vec2(CenterX + at.x * cosine + at.y * sine, CenterY + at.y * cosine - at.x * sine));
    // With the default scales, an angle of 0.3 pi gives 0.2 + 0.3 * 0.8 = 0.44.
    float nearness = (angle < pi ? angle : 2 * pi - angle) / pi;
    mItemTransformList[i]->node().setLocalScale(Vec3(MinScale + nearness * (MaxScale - MinScale)));
  }
  auto order = mItemTransformList;
  order.sort([](const Ref<Rect>& a, const Ref<Rect>& b) {
    return a->node().localScale().x < b->node().localScale().x;
  });
  // The largest is moved last and so covers the others.
  for (const Ref<Rect>& item : order) item->node().moveToFront();
}

float CircleList::AddToRotateAngle(float angle) {
  mRotateAngle += angle;
  // Brings negative angles into one turn too, -0.5 to about 5.78. CalcRealAngle relies on this, as
  // it takes off a full turn at most once.
  mRotateAngle -= 2 * pi * std::floor(mRotateAngle / (2 * pi));
  return mRotateAngle;
}

int CircleList::GetCloseIndex() const {
  int closest = 0;
  float best = 2 * pi;
  for (int i = 0; i < mItemTransformList.size(); ++i) {
    float distance = std::abs(CalcRealAngle(i) - pi);
    if (distance >= best) continue;
    best = distance;
    closest = i;
  }
  return closest;
}

AUTODIRECTION CircleList::GetCloseDirection(int index) const {
  return CalcRealAngle(index) < pi
             ? AUTODIRECTION::CircleListDirection_Right
             : AUTODIRECTION::CircleListDirection_Left;
}

// Choices

void CircleList::choose(int index, AUTODIRECTION direction) {
  autoDirec = direction;
  IsAutoMove = true;
  moveToIndex = index;
  // Called last, so that the listener already finds the new index in GetCurrSelectIndex.
  OnSelectObjChange(index);
}

void CircleList::MoveAGrid(AUTODIRECTION direction) {
  if (mItemTransformList.empty()) return;
  bool left = direction == AUTODIRECTION::CircleListDirection_Left;
  // A turn to the left lowers the angles, so the next item, whose angle is larger, comes to the
  // front.
  choose(left ? getNextIndex(moveToIndex) : getPreIndex(moveToIndex), direction);
}

void CircleList::ScrollToItem(const Ref<Rect>& item) {
  if (int index = mItemTransformList.indexOf(item); index >= 0) choose(index, GetCloseDirection(index));
}

void CircleList::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Down || event.kind == Pointer::BeginDrag) {
    mIsDragging = true;
    return;
  }
  if (event.kind == Pointer::Drag) {
    auto at = Canvas::toLocal(event.position, Rect::of(node()));
    if (!at) return;
    IsAutoMove = false;
    Vec2 out = *at - Vec2(CenterX, CenterY);
    // The centre has no tangent, and a zero vector cannot be normalised.
    if (out == Vec2(0)) return;
    // Only movement along the clockwise tangent counts: 100 units along it at a Speed of 0.5 turn
    // the ring by 0.25 radians.
    AddToRotateAngle(glm::dot(event.delta, glm::normalize(Vec2(out.y, -out.x))) * Speed * SpeedArg);
    SetPosiztionByDistance();
    return;
  }
  // Up and EndDrag may both follow one drag; the flag lets only the first of them choose.
  if (!std::exchange(mIsDragging, false) || mItemTransformList.empty()) return;
  int front = GetCloseIndex();
  choose(front, GetCloseDirection(front));
}

void CircleList::onLateFrame() {
  if (!IsAutoMove || mIsDragging || !mItemTransformList.hasIndex(moveToIndex)) return;
  float distance = std::abs(CalcRealAngle(moveToIndex) - pi);
  if (distance <= closeEnough) {
    IsAutoMove = false;
    return;
  }
  // Farther away than Speed the turn is even; nearer, it slows with the distance: 0.1 radians
  // away, it makes 0.1 a second.
  float step = std::min(distance, Speed) * engine::clock().delta;
  AddToRotateAngle(autoDirec == AUTODIRECTION::CircleListDirection_Right ? step : -step);
  SetPosiztionByDistance();
}

}  // namespace CircleListUI
