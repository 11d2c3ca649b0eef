#pragma once
#include "framework/Framework.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// The parameters p1 to p4 of a condition. p4 is the amount to reach.
using TaskArgs = List<int>;

/// Measures one kind of progress. The action of a target is the class "TaskAction" with the target's number:
/// those that ask only the account stand in this room, the others in features/tasks.
class ITaskAction : public Object {
 public:
  int Id = 0;

  /// Brings the count up to date and answers whether the condition is met. Some count anew each time, others
  /// add to the caller's count what has just happened.
  virtual bool Meet(int& /*count*/, const TaskArgs& /*args*/) { return false; }
  /// At a logout, for what a script keeps. The client's own actions find their models anew at each call.
  void Clear() {}

  // For scripts
  virtual bool Filtrate() { return false; }

 protected:
  template <class Model>
  static Ref<Model> live() {
    auto mvc = Framework::Instance()->mvc;
    return mvc ? mvc->Find<Model>() : nullptr;
  }
  /// For most targets the count is what the game shows now.
  static bool reached(int& count, const TaskArgs& args, int measured) {
    count = measured;
    return count >= args[3];
  }
  /// For those that are met or not, whatever the amount.
  static bool holds(int& count, bool isMet) {
    count = isMet;
    return isMet;
  }
};

}  // namespace Kiv::Game
