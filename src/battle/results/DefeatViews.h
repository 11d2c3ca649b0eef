#pragma once
#include "battle/logic/BattleDisplayInfo.h"
#include "battle/results/ResultBindings.h"
#include "config/Missions.h"

// What follows a lost battle, for each mode.

namespace UI::Battle {

/// Lets the player go on, go home or try again, and names places where his heroes become stronger. Its opener
/// says what the buttons do; each of them leaves the scene, and the view with it.
class DefeatView : public View::UIBattleFailure {
 public:
  Action<> OnContinue, OnBackHome, OnFightAgain;
  Action<const Ref<ConfigJumpPoint>&> JumpTo;

  void OnInitialize() override;
  void RefreshView() override;

 protected:
  /// What a mode offers.
  struct Choice {
    bool again = true;
    Opt<int> cost;  ///< energy for another try
    bool home = true;
  };
  virtual Choice choice() = 0;

  Ref<Kiv::Battle3::BattleDisplayInfo> displayInfo() const;
  /// For the guide, and for those who waited for the end of the battle. `mode` is the guide's number.
  static void tellDefeat(int mode, int level, int island, int stage);
  static void tellDefeat(int mode, const ConfigShowWaveInfo& wave);
  /// New players do not know their home yet.
  static bool knowsHome();

 private:
  struct Improvement;
  void ShowImprove();
};

/// Stages and hidden stages.
class PveDefeatView : public DefeatView {
 protected:
  Choice choice() override;
};

class DungeonDefeatView : public DefeatView {
 protected:
  Choice choice() override;
};

/// The climbing tower, which nobody climbs twice.
class PagodaDefeatView : public DefeatView {
 protected:
  Choice choice() override;
};

class ClanPrivateHuntingDefeatView : public DefeatView {
 protected:
  Choice choice() override;
};

/// Its data is the damage that the boss has taken.
class ClanHuntingDefeatView : public DefeatView {
 public:
  void RefreshView() override;

 protected:
  Choice choice() override;
};

}  // namespace UI::Battle

namespace Kiv::Game::Enum {

enum class ImproveType : int { CRAFTING = 0, ZODIAC = 1, CHURCH = 2, GEMHOUSE = 3 };

}

namespace UI::Battle {

/// One way to become stronger, gray until the player may go there. Its data is an ImproveType.
class ImproveItem : public View::UIImproveItem {
 public:
  Action<ImproveType> OnImproveEnter;
  void OnInitialize() override;

 private:
  bool isOpen(ImproveType type) const;
};

}  // namespace UI::Battle
