#pragma once
#include "core/Actors.h"
#include "features/heroes/HeroBindings.h"

namespace Kiv::UI {

/// Attack, health and armour of a hero, with a way to all the rest.
class HeroSimpleInfoView : public UI::View::UIHeroSimpleInfoView {
 public:
  Action<> OnInfoClick;

  Ref<DAOHero> Hero() const { return info_ ? info_->Hero() : nullptr; }
  void Hero(const Ref<DAOHero>& hero);
  void OnInitialize() override;
  void RefreshView() override;

 protected:
  Ref<HeroInfo> info_;
};

/// The same with icons and plain numbers.
class HeroSimpleInfo : public HeroSimpleInfoView {
 public:
  void RefreshView() override;
};

/// Up to two weapons with the practice that a job or a skill asks for. A row is made anew for each filling.
class HeroOccRequireLevel : public UI::View::UIHeroOccRequireLevel {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroOccRequireLevel";

  void InitWithAbilityUnlockData(const DAOHero& hero, const ConfigAbilityItem& item);
  void InitWithOccupationSwitchData(const DAOHero& hero, const ConfigOccupationSwitch& row);

 private:
  void fill(const DAOHero& hero, const List<int>& weapons, const List<int>& levels);
};

/// A hero's face to tap. Its data is the hero.
class HeroIconItem : public UI::View::UIHeroIconItem {
 public:
  Action<int> OnIconClick;
  int Index = 0;
  void OnInitialize() override;
  void RefreshView() override;
};

/// A small card of a hero, the data. Active ones lose their shade.
class BattleHeroHead : public UI::View::UIBattleHeroHead {
 public:
  Action<BattleHeroHead&> OnClick;
  Ref<DAOHero> hero;
  void OnInitialize() override;
  void SetActive(bool active) override { Normal->setActive(!active); }
  void RefreshView() override;
};

}  // namespace Kiv::UI
