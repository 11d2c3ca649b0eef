#include "ui/widgets/CircleList.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(CircleListUI::CircleList, (engine::Component),
             (CenterX, CenterY, RadiusX, RadiusY, MinScale, MaxScale, AdjustArg, OriginalRotation, Speed))

namespace CircleListUI {

namespace {
constexpr float pi = glm::pi<float>();
constexpr float closeEnough = 0.01f;
}  // namespace

// Items

void CircleList::BatchAddItem(const List<Ref<Rect>>& items) {
  for (const Ref<Rect>& item : items) {
    item->node().setParent(&node(), Place::Local);
    items_.add(item);
  }
  layOut();
}

void CircleList::InsertItem(int index, const Ref<Rect>& item) {
  item->node().setParent(&node(), Place::Local);
  items_.insert(index, item);
  layOut();
}

void CircleList::RemoveItem(const Ref<Rect>& item) {
  Ref<Rect> held = item;
  if (!items_.remove(held)) return;
  destroy(&held->node());
  chosen_ = std::clamp(chosen_, 0, std::max(items_.size() - 1, 0));
  layOut();
}

// Places

/// Those at the back stand close together, those in front apart.
float CircleList::CalcRealAngle(int index) const {
  float even = angle_ + 2 * pi / float(items_.size()) * float(index);
  if (even > 2 * pi) even -= 2 * pi;
  auto warped = [&](float a) { return a * (AdjustArg + (1 - AdjustArg) * a / pi); };
  return even < pi ? warped(even) : 2 * pi - warped(2 * pi - even);
}

void CircleList::layOut() {
  float cosine = std::cos(OriginalRotation), sine = std::sin(OriginalRotation);
  for (int i = 0; i < items_.size(); ++i) {
    float angle = CalcRealAngle(i);
    Vec2 at(RadiusX * std::sin(angle), RadiusY * std::cos(angle));
    items_[i]->setAnchoredPosition(
        Vec2(CenterX + at.x * cosine + at.y * sine, CenterY + at.y * cosine - at.x * sine));
    float nearness = (angle < pi ? angle : 2 * pi - angle) / pi;
    items_[i]->node().setLocalScale(Vec3(MinScale + nearness * (MaxScale - MinScale)));
  }
  auto order = items_;
  order.sort([](const Ref<Rect>& a, const Ref<Rect>& b) {
    return a->node().localScale().x < b->node().localScale().x;
  });
  for (const Ref<Rect>& item : order) item->node().moveToFront();
}

void CircleList::turn(float angle) {
  angle_ += angle;
  angle_ -= 2 * pi * std::floor(angle_ / (2 * pi));
  layOut();
}

int CircleList::GetCloseIndex() const {
  int closest = 0;
  float best = 2 * pi;
  for (int i = 0; i < items_.size(); ++i)
    if (float distance = std::abs(CalcRealAngle(i) - pi); distance < best) best = distance, closest = i;
  return closest;
}

AUTODIRECTION CircleList::GetCloseDirection(int index) const {
  return CalcRealAngle(index) < pi
             ? AUTODIRECTION::CircleListDirection_Right
             : AUTODIRECTION::CircleListDirection_Left;
}

// Choices

void CircleList::choose(int index, AUTODIRECTION direction) {
  direction_ = direction;
  turning_ = true;
  chosen_ = index;
  OnSelectObjChange(index);
}

void CircleList::MoveAGrid(AUTODIRECTION direction) {
  if (items_.empty()) return;
  bool left = direction == AUTODIRECTION::CircleListDirection_Left;
  choose(left ? getNextIndex(chosen_) : getPreIndex(chosen_), direction);
}

void CircleList::ScrollToItem(const Ref<Rect>& item) {
  if (int index = items_.indexOf(item); index >= 0) choose(index, GetCloseDirection(index));
}

void CircleList::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Down || event.kind == Pointer::BeginDrag) {
    dragged_ = true;
    return;
  }
  if (event.kind == Pointer::Drag) {
    auto at = Canvas::toLocal(event.position, Rect::of(node()));
    if (!at) return;
    turning_ = false;
    Vec2 out = *at - Vec2(CenterX, CenterY);
    if (out != Vec2(0)) turn(glm::dot(event.delta, glm::normalize(Vec2(out.y, -out.x))) * Speed * SpeedArg);
    return;
  }
  if (!std::exchange(dragged_, false) || items_.empty()) return;
  int front = GetCloseIndex();
  choose(front, GetCloseDirection(front));
}

void CircleList::onLateFrame() {
  if (!turning_ || dragged_ || !items_.hasIndex(chosen_)) return;
  float distance = std::abs(CalcRealAngle(chosen_) - pi);
  if (distance <= closeEnough) {
    turning_ = false;
    return;
  }
  float step = std::min(distance, Speed) * engine::clock().delta;
  turn(direction_ == AUTODIRECTION::CircleListDirection_Right ? step : -step);
}

}  // namespace CircleListUI
