#pragma once
#include "features/heroes/HeroBindings.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

/// All heroes and NPC heroes of the player. A tap opens the hero panel.
class HeroListPanel : public UI::View::UIHeroListPanel {
 public:
  enum class HeroListTabType { None = -1, ALL, HERO, NPC };

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void OnTabChange(const Ref<UIToggle>& toggle, int index);
  void OnCloseView();
  void OnItemInit(IUIScrollItem&) {}  ///< for scripts

 private:
  List<Ref<DAOHero>> rows(HeroListTabType tab) const;

  Ref<ToggleMgr> toggleMgr;
  HeroListTabType toggleIndex = HeroListTabType::None;
};

}  // namespace Kiv::UI
