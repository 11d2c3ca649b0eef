/*
 * Moves scroll content to chosen places. ScrollRectPage leaves the view alone during a drag, then
 * picks the nearest page and glides there frame by frame; ListPageValueInit has to tell it the
 * number of entries first. ScrollMapCenter needs Init, which stores a content position for each
 * place, before PlayCenter can enlarge the map and move it there; PlayBack undoes both. Its
 * onFrame is a separate way to a target, active only while _isCentering is set.
 */
#include "ui/widgets/ScrollPages.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(ScrollRectPage, (engine::Component), (smooting, pageCount, srect))
ENGINE_CLASS(ScrollMapCenter, (engine::Component), (TWEEN_TIME, dScale, scroll, stageParent))

using namespace engine;

// Pages

void ScrollRectPage::onStart() {
  if (!srect) srect = node().component<ScrollView>();
}

void ScrollRectPage::ListPageValueInit(int count) {
  // The number of the last page, counted from 0: 9 entries at 3 a page give 2. The bounds cover a
  // pageCount of 0 and an empty list.
  pageIndex = std::max(count / std::max(pageCount, 1) - 1, 0);
  nowindex = std::min(nowindex, pageIndex);
}

void ScrollRectPage::go(int page) { nowindex = Range(page, 0, pageIndex); }

void ScrollRectPage::onFrame() {
  if (!srect) return;
  if (srect->dragged()) {
    isDrag = true;
    return;
  }
  Vec2 position = srect->position();
  // True only in the first frame after a drag, so the page is chosen and the callback runs once
  // for each drag.
  if (std::exchange(isDrag, false)) {
    srect->stop();
    int nearest = 0;
    // With pageIndex 2 the pages lie at 0, 0.5 and 1, so a release at 0.7 picks page 1. On a tie
    // the lower page stays.
    for (int page = 1; page <= pageIndex; ++page)
      if (std::abs(place(page) - position.x) < std::abs(place(nearest) - position.x)) nearest = page;
    nowindex = nearest;
    OnDragEndCB();
  }
  position.x = lerp(position.x, place(nowindex), engine::clock().delta * smooting);
  srect->setPosition(position);
}

// The map

void ScrollMapCenter::Init() {
  childrenStage.clear();
  _childrenPos.clear();
  Vec2 window = Rect::of(scroll->node()).size(), map = Rect::of(node()).size() * dScale;
  for (const Ref<Node>& place : stageParent->children()) {
    // Scaled beforehand, because the stored positions are meant for the enlarged map. In a window
    // 1000 wide with an enlarged map of 1430, a place at 600 asks for -100 and is held at 285,
    // where the map's right edge meets the window's.
    Vec2 at = Vec2(place->localPosition()) * dScale;
    // The map's middle, counted from the window's upper left corner; the map never leaves the window.
    Vec2 center(std::max(std::min(window.x / 2 - at.x, map.x / 2), window.x - map.x / 2),
                std::max(std::min(-window.y / 2 - at.y, map.y / 2 - window.y), -map.y / 2));
    childrenStage.add(place);
    _childrenPos.add(center);
  }
}

void ScrollMapCenter::moveContent(Vec2 position) {
  moveTo(&node(), Vec3(position, 0), TWEEN_TIME, Place::Local);
}

void ScrollMapCenter::PlayCenter(int index) {
  if (!_childrenPos.hasIndex(index)) return;
  // Only the step from small to big stores the position, so going from place to place keeps the
  // one that PlayBack returns to.
  if (!std::exchange(isBig, true)) {
    oldPos = Vec2(node().localPosition());
    scaleTo(&node(), dScale, TWEEN_TIME);
  }
  const Rect& window = Rect::of(*node().parent());
  const Rect& map = Rect::of(node());
  Vec2 corner(window.min().x, window.max().y);
  // The stored position is for the middle of the map, but the node is placed by its pivot, so the
  // scaled distance between them is taken off.
  moveContent(corner + _childrenPos[index] - map.center() * dScale);
}

void ScrollMapCenter::PlayCenter(const Ref<Node>& place) {
  // A place that isn't in the list leads to the first one.
  PlayCenter(std::max(childrenStage.indexOf(place), 0));
}

Ref<Node> ScrollMapCenter::CurCenterChildItem() const {
  bool known = _curCenterChildIndex >= 0 && _curCenterChildIndex < node().childCount();
  return known ? node().child(_curCenterChildIndex) : nullptr;
}

void ScrollMapCenter::onFrame() {
  if (!_isCentering) return;
  constexpr float closeEnough = 0.5f;
  float time = engine::clock().delta, scale = node().localScale().x;
  Vec2 at(node().localPosition());
  at.x = lerp(at.x, _targetPos.x, time * XMoveToCenterSpeed);
  at.y = lerp(at.y, _targetPos.y, time * YMoveToCenterSpeed);
  scale = lerp(scale, dScale, time * ScaleSpeed);
  // Each lerp covers just a share of the remaining way and would hardly ever arrive, so the last
  // bit is a jump.
  if (glm::distance(at, _targetPos) < closeEnough && std::abs(scale - dScale) < 0.01f) {
    _isCentering = false;
    at = _targetPos;
    scale = dScale;
  }
  node().setLocalPosition({at, 0});
  node().setLocalScale(Vec3(scale));
}

void ScrollMapCenter::CheckAreaOut() const {
  logDebug(format("hor:{0},ver:{1}", scroll->position().x, scroll->position().y));
}

void ScrollMapCenter::PlayBack() {
  isBig = false;
  moveContent(oldPos);
  scaleTo(&node(), 1, TWEEN_TIME);
}
