#pragma once
#include "engine/input.h"

/// Hands what fingers do to it on to others, such as to the list that it lies in.
class TransEvent : public engine::Component, public engine::PointerHandler {
 public:
  engine::Ref<engine::Node> TransObj;   ///< without it nothing is handed on
  engine::Ref<engine::Node> TransObj2;  ///< gets everything after the first

  bool wantsPointer(const engine::PointerEvent& event) const override;
  void onPointer(const engine::PointerEvent& event) override;
};
