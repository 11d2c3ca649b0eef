#pragma once
#include "framework/Prelude.h"

namespace Kiv::Startup {

/// Plays the first steps of a new player by itself, takes a picture at the end and quits: for checks without
/// a window.
class Walkthrough : public Object {
 public:
  enum class Goal {
    Login,
    Home,
    Battle,  // the first turn of the first stage
  };

  /// The picture is written where `screenshot` says, if it says anything. `finish` hears whether the goal was
  /// reached in time.
  Walkthrough(Goal goal, std::string screenshot, Action<bool> finish);

 private:
  Task<> walk();
  Task<bool> reachGoal();
  bool isThere() const;
  void step();
  void startBattle();

  Goal goal_;
  std::string screenshot_;
  Action<bool> finish_;
  int untilBattle_;  // frames at home, which opens its own panels first
};

}  // namespace Kiv::Startup
