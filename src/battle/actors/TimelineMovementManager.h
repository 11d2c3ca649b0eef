#pragma once
#include "assets/TimelineConfig.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Battle3 {

/// Moves actors and bullets along their curved ways.
class TimelineMovementManager : public MVCController {
 public:
  /// From where the object stands. Its newest movement counts.
  void AddMovement(const Ref<Node>& go, const Ref<TimelineMovement>& move, Vec3 endPos,
                   Action<const Ref<Node>&> onComplete = {});
  void Tick(float seconds);

 protected:
  void OnRegister() override;

 private:
  struct Movement {
    Weak<Node> go;
    Ref<TimelineMovement> moveParam;
    Action<const Ref<Node>&> onComplete;
    Vec3 startPos, endPos;
    float distance = 0, time = 0;
    Quat direction{1, 0, 0, 0};

    bool isMoving() const { return time < moveParam->curveZ.duration(); }
    Vec3 at(float time) const;
    void UpdateTransform(float seconds);
  };

  std::vector<Movement> movements;
};

}  // namespace Kiv::Battle3
