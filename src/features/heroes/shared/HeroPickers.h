#pragma once
#include "features/heroes/HeroBindings.h"
#include "net/records/Heroes.h"

// Lists of heroes for what the bag gives them.

namespace Kiv::UI {

/// A hero, the data, with how far he is.
class SelectHeroExpItem : public Shows<Ref<DAOHero>, UI::View::UISelectHeroExpItem> {
 public:
  Action<SelectHeroExpItem&> OnClick;

  void OnInitialize() override;
  void RefreshView() override;
  void SetExp(const Ref<DAOHero>& value);
  bool CheckMaxLevel() const { return level >= maxLevel; }
  void HideFenge() { Fenge->setActive(false); }
  void OnIconClick() { OnClick(*this); }
  Ref<DAOHero> Hero() const { return hero; }

  // For scripts
  /// Only in its bar, as far as the table of levels goes.
  void AddExp(int addExp);

 private:
  void showBar();

  Ref<DAOHero> hero;
  int level = 0, exp = 0;  // as shown
  int maxLevel = 0;
};

/// Gives experience items of the bag, the data, to any hero. More than he can use are not taken.
class SelectHeroExpPanel : public Shows<Ref<DAOItem>, UI::View::UISelectHeroExpPanel> {
 public:
  Action<const std::string&> OnShowPopup = tellPlayer;
  Action<const std::string&, const std::string&, int> OnUpgrade;  ///< the hero, the item, how many
  Action<> OnCloseCall;
  int TotalCount = 0;

  void OnInitialize() override;
  void OnUpgradeLevelOnce(SelectHeroExpItem& row);
  /// When the server has given them.
  void OnUseExpCallback();

  // For scripts
  // While a hero is fed and his row is held
  void OnUpgradeLevelBegin(SelectHeroExpItem&) {}
  void OnUpgradeLevelUpdate(SelectHeroExpItem&, float /*time*/) {}
  void OnUpgradeLevelEnd(SelectHeroExpItem&) {}

 private:
  int usable(const DAOHero& hero, int expOfOne) const;
  void RefreshAmountLabel(int amount);

  Ref<DAOItem> expItem;
  List<Ref<SelectHeroExpItem>> heroItems;
  Ref<SelectHeroExpItem> currentHeroItem;
};

class SelectHeroItem : public Shows<Ref<DAOHero>, UI::View::UISelectHeroItem> {
 public:
  int index = 0;
  Action<const Ref<DAOHero>&, int> OnSelect;

  void OnInitialize() override;
  void RefreshView() override;
  void Select() { OnSelect(shown(), index); }
  void SetSpliterVisible(bool visible) { Spliter->setActive(visible); }

  // For scripts
  void SetNull();
};

/// Chooses a hero of a list, the data, or of all that the player has.
class SelectHeroPanel : public UI::View::UISelectHeroPanel {
 public:
  Action<const Ref<DAOHero>&> OnHeroSelect;

  void OnInitialize() override;
  void UpdateHero(const Ref<DAOHero>& hero);  ///< of the chosen row
  Vec3 GetEffectPos() const;                  ///< at the chosen row; without one, in the middle

 private:
  void HeroSelect(const Ref<DAOHero>& hero, int index);

  List<Ref<SelectHeroItem>> items_;
  int index_ = -1;
};

}  // namespace Kiv::UI
