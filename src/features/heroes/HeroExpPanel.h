#pragma once
#include "features/heroes/shared/AttributeViews.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// Lets a hero, the data, learn from lessons of the bag, and shows beforehand how far they take him.
class HeroExpPanel : public UI::View::UIHeroExpPanel {
 public:
  Action<const List<int>&, const List<int>&> OnUseExpItems;  ///< items and how many of each

  Ref<DAOHero> Hero() const { return hero_; }
  void OnInitialize() override;
  void OnUpdate() override;
  void RefreshView() override;
  void AddUseItem(CommonSimpleBox& cell);
  void SubUseItem(CommonSimpleBox& cell);
  void ResetExpItem();
  void UseExpItem();

 private:
  int expOf(const CommonSimpleBox& cell) const;
  /// The key of the message that refuses another one, or null.
  const char* refusal(const CommonSimpleBox& cell) const;
  Ref<ConfigHeroLevel> levelRow(int level) const;
  void showPreview();
  void showExp();
  void showAttributes(float share);
  void showCount(CommonSimpleBox& cell);

  Ref<DAOHero> hero_;
  List<Ref<CommonSimpleBox>> cells_;
  List<Ref<HeroExpPanelAttrItem>> rows_;
  Map<int, int> used_;  // items and how many of each
  int exp_ = 0;         // with all that is chosen, within the hero's real level
  int level_ = 0;       // where it takes him
  Ref<HeroInfo> now_, next_;
  bool isFilling_ = false;
  float filled_ = 0;
};

}  // namespace Kiv::UI
