/*
 * Turns a card in two halves: the face in front goes to 90 degrees, where it is seen edge on, and
 * then the other goes from there to 0. Init() sets up the angles that the first turn expects.
 */
#include "features/shop/for_scripts/CardTurnOver.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"

ENGINE_ENUM(Kiv::UI::CardState, (Front, Back))
ENGINE_CLASS(Kiv::UI::CardTurnOver, (engine::Component), (mFront, mBack, mCardState, mTime, isActive))

namespace Kiv::UI {

constexpr Vec3 facing{0, 0, 0}, edgeOn{0, 90, 0};

void CardTurnOver::Init() {
  mFront->setLocalEuler(mCardState == CardState::Front ? facing : edgeOn);
  mBack->setLocalEuler(mCardState == CardState::Front ? edgeOn : facing);
}

void CardTurnOver::StartBack() {
  if (!isActive) start(ToBack(), EndWith{this});
}

void CardTurnOver::StartFront() {
  if (!isActive) start(ToFront(), EndWith{this});
}

Task<> CardTurnOver::turn(Ref<Node> from, Ref<Node> to, Action<> halfWay) {
  isActive = true;
  // halfWay runs when this first half ends, after mTime seconds.
  co_await rotateTo(from, edgeOn, mTime).onDone(halfWay);
  rotateTo(to, facing, mTime);
  isActive = false;
}

}  // namespace Kiv::UI
