#pragma once
#include "engine/scene/node.h"

namespace engine {

/// Shows a control elsewhere, such as above a dimmed screen, at the same place of the screen and on the layer
/// of its new parent. Its old path still finds it. The end of the lift puts it back, or destroys it when its
/// old place is gone.
class Lift {
 public:
  Lift() = default;
  Lift(const Ref<Node>& node, Node& parent);
  Lift(Lift&& other) noexcept = default;
  Lift& operator=(Lift&& other) noexcept;
  ~Lift() { end(); }

  void end();
  Ref<Node> node() const { return node_; }

 private:
  Ref<Node> node_;
  Ref<Node> standIn_;  // keeps the place
  int layer_ = 0;
  Placement local_;
  Vec4 anchors_, edges_;
};

}  // namespace engine
