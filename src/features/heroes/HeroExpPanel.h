#pragma once
#include "features/heroes/shared/AttributeViews.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

class HeroExpPanelAttrItem : public UI::View::UIHeroExpPanelAttrItem {};

/// Picks experience items of the bag for a hero, the data, and shows beforehand how far they take him.
class HeroExpPanel : public UI::View::UIHeroExpPanel {
 public:
  Action<const std::string&> OnShowPopupMsg = tellPlayer;
  Action<const List<int>&, const List<int>&> OnUseExpItems;  ///< items and how many of each

  Ref<DAOHero> Hero() const { return hero; }
  void OnInitialize() override;
  void OnUpdate() override;
  void RefreshView() override;
  void AddUseItem(CommonSimpleBox& cell);
  void SubUseItem(CommonSimpleBox& cell);
  void ResetExpItem();
  void ShowPicked();  ///< bar and values as they were before it was used
  void UseExpItem();

 private:
  /// Whether one more may be picked; the player is told why not.
  bool CheckUseFakeExpItem(int have, int alreadyUse);
  void RefreshUseCount(CommonSimpleBox& cell, int owned);
  void RefreshUseCount(CommonSimpleBox& cell) { RefreshUseCount(cell, cell.count); }
  void SwitchBtnShow();

  void AddFakeExp(int exp);
  void SubFakeExp(int exp) { AddFakeExp(-exp); }
  void ResetFakeData();
  void ReCalculateFakeLevel();
  void RefreshExpBar();
  void RefreshAttrInfo();
  Ref<ConfigHeroLevel> levelRow(int level) const;
  void showAttributes(float progress);

  void StartShowEffect();
  void StopShowEffect();
  void UseExpItemEffectOver();

  Ref<DAOHero> hero;
  List<Ref<CommonSimpleBox>> expItems;
  List<Ref<HeroAttrItemFacade>> attrItems;
  Map<int, int> useDic;                    // items and how many of each
  int addTotalExp = 0;                     // with all that is picked, counted from the hero's real level
  int capExp = 0;                          // what his next level takes; 0 when there is none
  int fakeLevel = 0;                       // where the picks take him
  Ref<ConfigHeroLevel> fakeNextHeroLevel;  // none at the end of the table
  Ref<HeroInfo> heroInfoNow, heroInfoNext;
  bool bShowEffect = false;
  float timeAccumulation = 0;
};

}  // namespace Kiv::UI
