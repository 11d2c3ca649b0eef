#pragma once
#include "core/Actors.h"
#include "features/heroes/HeroBindings.h"

namespace Kiv::UI {

/// Attack, health and armour of a hero, with a way to all the rest.
class HeroSimpleInfoView : public UI::View::UIHeroSimpleInfoView {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroSimpleInfoView";

  Action<> OnInfoClick;

  Ref<DAOHero> Hero() const { return info ? info->Hero() : nullptr; }
  void Hero(const Ref<DAOHero>& hero);
  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<HeroInfo> info;
};

/// The same with icons and plain numbers. Scripts open it.
class HeroSimpleInfo : public UI::View::UIHeroSimpleInfo {
 public:
  Action<const Ref<HeroInfo>&> OnInfoClick;

  Ref<DAOHero> Hero() const { return info ? info->Hero() : nullptr; }
  void Hero(const Ref<DAOHero>& hero);
  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<HeroInfo> info;
};

/// Up to two weapons with the proficiency that a job or a skill asks for. A row is made anew for each
/// filling.
class HeroOccRequireLevel : public UI::View::UIHeroOccRequireLevel {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroOccRequireLevel";
  static constexpr int maxRequireNum = 2;

  void InitWithAbilityUnlockData(const DAOHero& hero, HeroJob selectJob, const ConfigAbilityItem& item);
  void InitWithOccupationSwitchData(const DAOHero& hero, const ConfigOccupationSwitch& row);

 private:
  void fill(const DAOHero& hero, const List<int>& weapons, const List<int>& levels);
};

/// A hero's face to tap.
class HeroIconItem : public Shows<Ref<DAOHero>, UI::View::UIHeroIconItem> {
 public:
  static constexpr const char* LayoutPath = "UI/Hero/HeroIconItem";

  Action<int> OnIconClick;
  int Index = 0;
  void OnInitialize() override;
  void RefreshView() override;
};

/// A small card of a hero, the data. Active ones lose their shade.
class BattleHeroHead : public Shows<Ref<DAOHero>, UI::View::UIBattleHeroHead> {
 public:
  Action<BattleHeroHead&> OnClick;
  Ref<DAOHero> hero;
  void OnInitialize() override;
  void SetActive(bool active) override { Normal->setActive(!active); }
  void RefreshView() override;
  void _OnClick() { OnClick(*this); }
};

}  // namespace Kiv::UI
