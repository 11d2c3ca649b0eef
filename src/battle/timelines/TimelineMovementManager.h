#pragma once
#include "assets/TimelineConfig.h"
#include "framework/IPoolable.h"

namespace Kiv::Battle3 {

/// Moves actors and bullets along their curved ways.
class TimelineMovementManager : public Component {
 public:
  /// One object on its way.
  class Movement : public IPoolable {
   public:
    static constexpr float DELTA_TIME = 0.05f;  ///< how far it looks back for its direction

    Weak<Node> go;
    Ref<TimelineMovement> moveParam;
    Action<const Ref<Node>&> onComplete;
    Vec3 startPos, endPos;
    float time = 0, duration = 0, distance = 0;

    bool isMoving() const { return time < duration; }
    void ResetAndClear() override { *this = {}; }
    void Start();
    void UpdateTransform(float deltaTime);
    /// From the space of the way, whose z leads from its start to its end, to the world.
    glm::mat4 GetMovementMatrix() const;

   private:
    Vec3 at(float moment) const;

    glm::mat4 matrix{1};
  };

  /// That of the running battle.
  static Ref<TimelineMovementManager> Instance() { return instance_; }

  /// From where the object stands. Its newest movement counts.
  void AddMovement(const Ref<Node>& go, const Ref<TimelineMovement>& move, Vec3 endPos,
                   Action<const Ref<Node>&> onComplete = {});
  void Tick(float deltaTime);

 protected:
  void onCreate() override;
  void onDestroy() override;
  void onFrame() override { Tick(clock().delta); }

 private:
  /// Those that fit leave the list.
  template <class Test>
  List<Ref<Movement>> take(Test test);

  static inline Weak<TimelineMovementManager> instance_;

  List<Ref<Movement>> movements;
};

}  // namespace Kiv::Battle3
