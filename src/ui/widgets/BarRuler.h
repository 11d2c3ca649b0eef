#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

/// Shows a small number as a row of ticks. Its first child is the tick that is copied.
class BarRuler : public engine::Component {
 public:
  int value() const { return value_; }
  void SetValue(int value);

 private:
  int value_ = 0;
};
