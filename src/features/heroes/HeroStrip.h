#pragma once
#include "features/heroes/shared/HeroCards.h"
#include "ui/cells/Cells.h"

namespace Kiv::UI {

/// The faces of the player's heroes, of which one is selected and named in the head of the screen.
class HeroStrip {
 public:
  void Fill(MVCViewBase& view, const Ref<Node>& place, const Action<int>& onIconClick);
  /// Moves the marker to his face, the face into sight, and fills the head. None when there is no such hero.
  Ref<DAOHero> Select(int index, const UI::View::UIHeroHead& head, const Ref<Node>& marker);

 private:
  void bringIntoSight(Node& face) const;

  Cells<HeroIconItem> heroIconList;
};

}  // namespace Kiv::UI
