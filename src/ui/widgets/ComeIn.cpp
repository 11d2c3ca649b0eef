#include "ui/widgets/ComeIn.h"

#include "engine/anim.h"

namespace UI {

void ComeIn(const Ref<Node>& node, float delay) {
  tweensOf(node).complete();  // who is still coming in has not reached his size yet
  Vec3 full = node->localScale();
  node->setLocalScale(Vec3(0.01f));
  scaleTo(node, full, 0.3f).ease(Ease::OutBack).delay(delay);
}

void ComeInTurn(const List<Ref<Node>>& nodes, float delay) {
  float step = std::min(0.12f, 1.2f / float(std::max(nodes.size(), 1)));
  for (const Ref<Node>& node : nodes) ComeIn(node, delay += step);
}

}  // namespace UI
