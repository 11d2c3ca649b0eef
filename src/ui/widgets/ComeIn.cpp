#include "ui/widgets/ComeIn.h"

#include "engine/anim.h"

namespace UI {

void ComeIn(const Ref<Node>& node, float delay) {
  tweensOf(node).complete();  // who is still coming in has not reached his size yet
  Vec3 full = node->localScale();
  node->setLocalScale(Vec3(0.01f));
  scaleTo(node, full, 0.3f).ease(Ease::OutBack).delay(delay);
}

}  // namespace UI
