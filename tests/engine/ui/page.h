// A canvas to put widgets on and a finger to tap them with.
#pragma once
#include <gtest/gtest.h>
#include "engine/loop/test_clock.h"
#include "engine/scene/world.h"
#include "engine/ui.h"

namespace engine::test {

/// On the null renderer, whose screen is 1334 x 750: a pixel is a unit.
class Page : public ::testing::Test {
 protected:
  Page() {
    gpu::use(gpu::nullBackend(1334, 750));
    input().reset();
    canvas = Node::create("Canvas")->add<Canvas>();
  }
  ~Page() override {
    input().reset();
    clearWorld();
    gpu::use(gpu::nullBackend());
  }

  /// A node whose lower left corner lies there, counted from that of its parent.
  Ref<Node> box(std::string name, Vec4 place, Node* parent = nullptr) {
    auto node = Node::create(std::move(name), parent ? parent : &canvas->node());
    Rect& rect = Rect::of(*node);
    rect.inset(Edge::Left, place.x, place.z);
    rect.inset(Edge::Bottom, place.y, place.w);
    return node;
  }
  template <class T>
  Ref<T> put(std::string name, Vec4 place, Node* parent = nullptr) {
    auto node = box(std::move(name), place, parent);
    node->add<Image>();
    return node->add<T>();
  }

  void send(InputEvent::Kind kind, Vec2 at, int finger = 0) {
    input().feed({.kind = kind, .finger = finger, .position = at});
    time.frame();
  }
  void tap(Vec2 at) {
    send(InputEvent::Kind::Down, at);
    send(InputEvent::Kind::Up, at);
  }
  void drag(Vec2 from, Vec2 to, int steps = 4) {
    send(InputEvent::Kind::Down, from);
    for (int i = 1; i <= steps; ++i)
      send(InputEvent::Kind::Move, from + (to - from) * (float(i) / float(steps)));
    send(InputEvent::Kind::Up, to);
  }
  static Vec2 middle(const Rect& rect) {
    return Canvas::toScreen(rect.node().toWorld(Vec3(rect.center(), 0)), rect);
  }
  static Vec2 middle(const Component& widget) { return middle(Rect::of(widget.node())); }

  TestClock time;
  Ref<Canvas> canvas;
};

}  // namespace engine::test
