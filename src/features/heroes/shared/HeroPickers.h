#pragma once
#include "features/heroes/HeroBindings.h"
#include "net/records/Heroes.h"

// Lists of heroes for what the bag gives them.

namespace Kiv::UI {

/// A hero, the data, with how far he is.
class SelectHeroExpItem : public UI::View::UISelectHeroExpItem {
 public:
  Action<SelectHeroExpItem&> OnClick;

  void OnInitialize() override;
  void RefreshView() override;
  void SetExp(const Ref<DAOHero>& hero);
  bool CheckMaxLevel() const;
  void HideFenge() { Fenge->setActive(false); }
  Ref<DAOHero> Hero() const { return hero_; }

 private:
  Ref<DAOHero> hero_;
};

/// Gives lessons of the bag, the data, to any hero. More than he can use are not taken.
class SelectHeroExpPanel : public UI::View::UISelectHeroExpPanel {
 public:
  Action<const std::string&, const std::string&, int> OnUpgrade;  ///< the hero, the item, how many
  Action<> OnCloseCall;
  int TotalCount = 0;

  void OnInitialize() override;
  void OnUpgradeLevelOnce(SelectHeroExpItem& row);
  /// When the server has given them.
  void OnUseExpCallback();

 private:
  int usable(const DAOHero& hero, int expOfOne) const;
  void RefreshAmountLabel();

  Ref<DAOItem> expItem_;
  List<Ref<SelectHeroExpItem>> heroItems_;
  Ref<SelectHeroExpItem> currentHeroItem_;
};

class SelectHeroItem : public UI::View::UISelectHeroItem {
 public:
  int index = 0;
  Action<const Ref<DAOHero>&, int> OnSelect;

  void OnInitialize() override;
  void RefreshView() override;
  void SetSpliterVisible(bool visible) { Spliter->setActive(visible); }
  void SetNull();
};

/// Chooses a hero of a list, the data, or of all that the player has.
class SelectHeroPanel : public UI::View::UISelectHeroPanel {
 public:
  Action<const Ref<DAOHero>&> OnHeroSelect;

  void OnInitialize() override;
  void UpdateHero(const Ref<DAOHero>& hero);  ///< of the chosen row
  Vec3 GetEffectPos() const;

 private:
  List<Ref<SelectHeroItem>> items_;
  int index_ = -1;
};

}  // namespace Kiv::UI
