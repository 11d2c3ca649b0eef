#pragma once
#include "features/heroes/HeroBindings.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

/// A card of the hero list: a hero, an NPC hero, or an empty place.
class HeroListItem : public UI::View::UIHeroListItem {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void OnHeroItenClick();
};

}  // namespace Kiv::UI
