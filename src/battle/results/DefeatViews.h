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
  /// A place to become stronger, behind its button.
  struct ImprovData : Object {
    Ref<Button> button;
    int pirority = 0;  ///< the higher, the sooner it is named
    Ref<ConfigJumpPoint> jumpPoint;
    bool isAvailable = false;
  };
  static constexpr int MAX_IMPROVEMENT_COUNT = 4, MAX_IMPROV_BUTTONS = 2;

  Action<> OnContinue, OnBackHome, OnFightAgain;
  Action<const Ref<ConfigJumpPoint>&> JumpTo;

  void OnInitialize() override;
  void OnAgainClick() { OnFightAgain(); }
  void OnBackClick() { OnContinue(); }
  void OnHomeClick() { OnBackHome(); }
  void OnImprevJumpTo(const Ref<ImprovData>& improv);
  void OnImprevJumpTo(const Ref<ConfigJumpPoint>& jumpPoint) { JumpTo(jumpPoint); }

 protected:
  /// The guide's numbers for the kinds of battle.
  enum class GuideMode { Stage = 1, Dungeon = 2, Tower = 5 };

  Ref<ConfigShowWaveInfo> wave() const;
  /// With the energy that it costs, where it costs any.
  void offerAgain(bool offered, Opt<int> cost = {});
  /// New players do not know their home yet.
  bool knowsHome() const;
  /// For the guide, and for those who waited for the end of the battle.
  void tellDefeat(GuideMode mode, int level, int island, int stage);
  void tellDefeat(GuideMode mode);
  /// All that a dungeon shows, and whatever is fought like one.
  void showDungeon();
  /// The best ones that the player may go to.
  void ShowImprove();

  Ref<Kiv::Battle3::BattleDisplayInfo> displayInfo;

 private:
  static Task<> SendMsg();
  void SetupImprovData();
  void AddJumpPointImprov(int jumpId, int pirority, const Ref<Button>& button);
  /// None while the player may not go there.
  static Ref<ConfigJumpPoint> GetJumpPoint(int id);

  List<Ref<ImprovData>> improvs;
};

/// Stages and hidden stages.
class PveDefeatView : public DefeatView {
 public:
  void RefreshView() override;

 private:
  void RefreshViewPveStage();
  void RefreshViewHiddenLevel();
  void RefreshViewBackButton();
};

class DungeonDefeatView : public DefeatView {
 public:
  void RefreshView() override { showDungeon(); }
};

/// The climbing tower, which nobody climbs twice.
class PagodaDefeatView : public DefeatView {
 public:
  void RefreshView() override;
};

class ClanPrivateHuntingDefeatView : public DefeatView {
 public:
  void RefreshView() override { showDungeon(); }
};

/// Its data is the damage that the boss has taken.
class ClanHuntingDefeatView : public DefeatView {
 public:
  void RefreshView() override;
};

}  // namespace UI::Battle
