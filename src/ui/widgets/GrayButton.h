#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

/// A button with a second picture for the state in which it cannot be used.
class GrayButton : public engine::Component {
 public:
  engine::List<engine::Ref<engine::Sprite>> sprites;  ///< normal, gray
  bool Gray = false;                                  ///< for its owner; `SetGray` does not touch it

  void SetGray(bool gray);
};
