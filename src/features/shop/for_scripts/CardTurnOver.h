#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

enum class CardState { Front = 0, Back = 1 };

/// Turns a card from one of its faces to the other.
class CardTurnOver : public Component {
 public:
  Ref<Node> mFront, mBack;
  CardState mCardState = CardState::Front;  ///< at the start
  float mTime = 0.3f;                       ///< of half a turn
  bool isActive = false;                    ///< during the first half
  Action<> OnFrontComplete;

  void Init();
  void StartBack();
  void StartFront();
  Task<> ToBack() { return turn(mFront, mBack, {}); }
  Task<> ToFront() { return turn(mBack, mFront, OnFrontComplete); }

 protected:
  void onStart() override { Init(); }

 private:
  Task<> turn(Ref<Node> from, Ref<Node> to, Action<> halfWay);
};

}  // namespace Kiv::UI
