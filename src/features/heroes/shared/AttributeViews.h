#pragma once
#include "core/Actors.h"
#include "features/equipment/shared/SetViews.h"
#include "features/heroes/HeroBindings.h"
#include "features/heroes/shared/SkillCells.h"
#include "ui/cells/Cells.h"
#include "ui/widgets/TextAddEffect.h"

namespace Kiv::UI {

/// A row with an attribute, its value, and how far a second value differs: green above it, red below.
class HeroAttrRow : public UI::View::UIAttrItem {
 public:
  void Show(AttributeName attribute, float value, float other);
};
class HeroDetailInfoItem : public HeroAttrRow {};
class HeroExpPanelAttrItem : public HeroAttrRow {};

/// All attributes of a hero, the data, with what equipment and talents add to them.
class HeroDetailInfoView : public UI::View::UIHeroDetailInfoView {
 public:
  void RefreshView() override;

 private:
  List<Ref<HeroDetailInfoItem>> rows_;
};

/// The tab of the hero panel with the hero's skills and sets. Its data is the hero.
class HeroAttributePanel : public UI::View::UIHeroAttributePanel {
 public:
  Action<int> OnSkillSelect;
  Action<> OpenSkillPanel;

  void OnInitialize() override;
  void RefreshView() override;
  /// Whether the hero wears a part of any set.
  static bool CheckHasSet(const List<Ref<DAOEquipment>>& worn);

 private:
  Ref<HeroEquipmentSetView> sets();

  List<Ref<CommSkillItem>> skills_;
  Ref<HeroEquipmentSetView> setView_;
};

/// Lets rise what has changed between two states of a hero, one attribute after the other.
class ArmorySuccessEffect : public UI::View::UIArmorySuccessEffect {
 public:
  Ref<HeroInfo> NewHero, OldHero;
  Ref<Object> LineLayout;  ///< "UI/Common/TextEffect"; none: the view's own

  void RefreshView() override;

 protected:
  virtual bool shows(const ConfigAttrName& attribute) const;

 private:
  Task<> PlayEffect(int line);
  List<Ref<TextAddEffect>> lines_;
};

/// The same for the hero panel, which leaves percentages out.
class HeroAttrChangeEffect : public ArmorySuccessEffect {
 protected:
  bool shows(const ConfigAttrName& attribute) const override;
};

/// A label, the data, with a row of blocks.
class CreateAttrItem : public UI::View::UICreateAttrItem {
 public:
  int Val() const { return val_; }
  void Val(int value);
  void OnInitialize() override { Text->setText(Data().text()); }
  void RefreshView() override;

 private:
  int val_ = 0;
};

}  // namespace Kiv::UI
