#pragma once
#include "core/Actors.h"
#include "features/heroes/HeroBindings.h"
#include "ui/widgets/TextAddEffect.h"

// Small views of a hero's attributes.

namespace Kiv::UI {

class HeroDetailInfoItem : public UI::View::UIHeroDetailInfoItem {};

/// All attributes of a hero, the data, with what equipment and talents add to them.
class HeroDetailInfoView : public Shows<Ref<DAOHero>, UI::View::UIHeroDetailInfoView> {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 private:
  List<Ref<HeroAttrItemFacade>> items;
};

/// Lets rise what has changed between two states of a hero, one attribute after the other.
class ArmorySuccessEffect : public UI::View::UIArmorySuccessEffect {
 public:
  Ref<HeroInfo> NewHero, OldHero;

  void OnInitialize() override;
  void RefreshView() override;
  Task<> PlayEffect(int index);

 protected:
  /// Makes a line for each attribute of these types, from a layout that `owner` has loaded.
  void watch(const List<AttributeType>& types, const MVCViewBase& owner);

 private:
  int changeOf(const Ref<ConfigAttrName>& attribute) const;

  List<Ref<ConfigAttrName>> attrs, listAttrs;  // those watched, and those changed
  List<Ref<TextAddEffect>> AttrItems;
  List<TaskHandle> rising_;
};

/// The same for the hero panel, which leaves percentages out.
class HeroAttrChangeEffect : public ArmorySuccessEffect {
 public:
  Weak<MVCViewBase> MainPanel;  ///< set before it is initialised
  void OnInitialize() override;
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
