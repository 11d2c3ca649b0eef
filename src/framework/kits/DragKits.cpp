/*
 * Turns pointer events into dragging, for models before a camera and for pictures on a canvas. The
 * model cursor fixes depth and offset at the first move and reuses them until the finger lifts. A
 * picture's drag runs from `begin` through `drag` to `drop`, sharing `hoverIndex_` and `offset_`.
 * Each drop or cancel ends in an animation whose last step is `settle`.
 */
#include "framework/kits/DragKits.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::CommDrag, (engine::Component), ())
ENGINE_CLASS(Kiv::UI::ImageDragAndDrop, (engine::Component),
             (floatingImage, dropTarget, useMyImage, cancelGoBack))

namespace Kiv::UI {

void CommDrag::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Drag) OnDragHandle(event);
  if (event.kind == Pointer::Down) OnPointerDownHandle(event);
  if (event.kind == Pointer::Up) OnPointerUpHandle(event);
}

// A pointer has no depth, so the one measured in `InitDrag` keeps the model equally far from the
// camera.
Vec3 CommCursor::below(Vec2 pointer) const { return panel_.DeployCamera()->toWorld({pointer, depth_}); }

void CommCursor::InitDrag(Vec2 pointer) {
  std::string hero = panel_.DragHeroId();
  model_ = panel_.ShowHeroModel(hero);
  // Without a model the state still leaves `Idle`, or `OnDrag` would start the drag again at every
  // move.
  state_ = model_ ? UIDragState::Model : UIDragState::UI;
  if (!model_) return;
  depth_ = panel_.DeployCamera()->toScreen(model_->position()).z;
  // A member of the team is held where it was touched; one from the bench jumps to the finger.
  offset_ = panel_.CheckHeroJoin(hero) ? model_->position() - below(pointer) : Vec3(0);
  model_->setPosition(below(pointer) + offset_);
}

void CommCursor::OnDrag(Vec2 pointer) {
  if (state_ == UIDragState::Idle) return InitDrag(pointer);
  if (state_ == UIDragState::Model && model_) model_->setPosition(below(pointer) + offset_);
}

void CommCursor::OnPointerUp(Vec2) {
  state_ = UIDragState::Idle;
  model_ = nullptr;
}

void ImageDragAndDrop::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::BeginDrag) begin(event);
  if (event.kind == Pointer::Drag) drag(event);
  if (event.kind == Pointer::EndDrag) drop();
}

void ImageDragAndDrop::begin(const PointerEvent& event) {
  hoverIndex_ = -1;
  floatingImage->node().setLocalScale(Vec3(1));
  floatingImage->node().setActive(true);
  auto own = node().component<Image>();
  if (useMyImage && own) {
    floatingImage->setSprite(own->sprite());
    floatingImage->rect().setSize(own->rect().size());
  }
  onDragStart();
  // Measured from where the finger went down, not where the drag was noticed, so the picture does
  // not jump by the distance between.
  auto finger = Canvas::toWorld(event.pressPosition, Rect::of(node()));
  offset_ = finger ? node().position() - *finger : Vec3(0);
}

void ImageDragAndDrop::drag(const PointerEvent& event) {
  auto finger = Canvas::toWorld(event.position, Rect::of(node()));
  if (!finger) return;
  floatingImage->node().setPosition(*finger + offset_);
  if (!onHoverEnter && !onHoverLeave) return;
  // The new index is stored before the calls. Going from target 0 to 2 leaves 0, then enters 2;
  // going from 0 to a gap gives -1 and only leaves.
  int index = GetHoverIndex(), before = std::exchange(hoverIndex_, index);
  if (index == before) return;
  if (before >= 0) onHoverLeave(dropTarget[before], before);
  if (index >= 0) onHoverEnter(dropTarget[index], index);
}

int ImageDragAndDrop::GetHoverIndex() const {
  if (hoverIndex_ >= 0 && IsHoveringOn(*dropTarget[hoverIndex_])) return hoverIndex_;
  return dropTarget.indexWhere([&](const Ref<Rect>& target) { return target && IsHoveringOn(*target); });
}

bool ImageDragAndDrop::IsHoveringOn(const Rect& target) const {
  const Rect& floating = floatingImage->rect();
  auto middle = [](const Rect& rect) { return Vec2(rect.node().toWorld(Vec3(rect.center(), 0))) * 100.0f; };
  // Boxes overlap when their middles are nearer than half the summed sizes on both axes: widths
  // 100 and 60 reach 80, so 79 apart hits and 80 does not.
  Vec2 apart = glm::abs(middle(floating) - middle(target)), reach = (floating.size() + target.size()) / 2.0f;
  return apart.x < reach.x && apart.y < reach.y;
}

void ImageDragAndDrop::drop() {
  // Without hover handlers `drag` never looks for a target, so it is found at release.
  if (!onHoverEnter && !onHoverLeave) hoverIndex_ = GetHoverIndex();
  if (hoverIndex_ >= 0 && (!onRequestDrop || onRequestDrop(dropTarget[hoverIndex_], hoverIndex_)))
    DropAnimation();
  else
    DragCancelAnimation();
}

void ImageDragAndDrop::DropAnimation() {
  // A copy, because a new drag during the flight resets `hoverIndex_` to -1.
  int index = hoverIndex_;
  AnimateMoveTo(*dropTarget[index], {this, [this, index] { onDrop(dropTarget[index], index); }});
}

void ImageDragAndDrop::DragCancelAnimation() {
  if (cancelGoBack) return AnimateMoveTo(Rect::of(node()), onDragCancel);
  scaleTo(&floatingImage->node(), 0, 0.2f)
      .ease(Ease::InBack)
      .onDone({this, [this] { settle(onDragCancel); }});
}

void ImageDragAndDrop::AnimateMoveTo(const Rect& target, Action<> then) {
  Node& floating = floatingImage->node();
  Vec3 place = target.node().position();
  // One unit of distance takes a second, within limits: 0.3 takes 0.3 s, 0.02 takes 0.1 s and 3
  // takes 0.5 s.
  float seconds = std::clamp(glm::distance(floating.position(), place), 0.1f, 0.5f);
  moveTo(&floating, place, seconds).onDone({this, [this, then] { settle(then); }});
}

void ImageDragAndDrop::settle(const Action<>& then) {
  // The handler runs while the picture is still shown; the scale is restored afterwards because a
  // cancel may have shrunk it to 0.
  then();
  floatingImage->node().setActive(false);
  floatingImage->node().setLocalScale(Vec3(1));
}

}  // namespace Kiv::UI
