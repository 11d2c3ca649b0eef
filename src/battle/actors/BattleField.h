#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// The places of a battle, as its scene has them. Where there is none of them, nothing can be seen.
class BattleField {
 public:
  virtual ~BattleField() = default;

  List<Ref<Node>> playerPositions, enemyPositions;  ///< slot n stands at n - 1
  Ref<Node> centerPosition;
  Ref<Node> effectCenterPlayer, effectCenterEnemy;
  Ref<Node> sceneCamera;  ///< what a shake shakes
};

}  // namespace Kiv::Battle3
