#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Lifts a branch over its neighbours: widgets by a canvas of their own, others by their sorting orders.
class UIDepth : public Component {
 public:
  int order = 0;
  bool isUI = true;

 protected:
  void onStart() override;
  void onDisable() override;

 private:
  List<int> orders_;  // of the drawn components below, as they were
};

}  // namespace Kiv::UI
