#pragma once
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// One of two ways to lay out a battle field: for tall screens, or for the others. The one that does not fit
/// hides itself. Who turns his phone finishes his battle on the field where it began.
class FieldForm : public Component {
 public:
  bool tall = false;

 protected:
  void onCreate() override;
};

}  // namespace Kiv::Battle3
