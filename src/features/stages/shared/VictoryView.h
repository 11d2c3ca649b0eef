#pragma once
#include "battle/logic/BattleDisplayInfo.h"
#include "battle/requests/BattleResults.h"
#include "battle/results/ResultHeroes.h"

/// Stands on a victory screen. The layout's animation tells by it when the heroes come and when it is over; a
/// layout without one sets the times instead.
class BattleVictoryReciever : public engine::Component {
 public:
  float heroTime = 0, exitTime = 0;  ///< seconds
  float cheerTime = 0;               ///< after the heroes have come
  engine::Action<> OnHeroShowCallback, OnAnimationExitCallback;

  void OnHeroShow() { OnHeroShowCallback(); }
  void OnAnimationExit() { OnAnimationExitCallback(); }

 protected:
  void onStart() override;
  void onAnimationEvent(const std::string& name, const engine::Value& value) override;
};

namespace Kiv::UI {

/// A won battle of any mode: stars, the heroes on a stand of their own with what they learned, and the
/// rewards. A mode says which buttons it offers. The data is a PveLevelResult, unless the mode reads it
/// itself.
class VictoryView : public UI::View::UIBattleVictoryNew {
 public:
  Action<> OnContinue, OnBackHome, OnFightAgain;
  int starNum = 0;

  void OnInitialize() override;
  void RefreshView() override;
  void OnDestroy() override;

  /// Of equal rewards only one, with their sum.
  static List<Ref<AwardItem>> MergeAwardItems(const List<Ref<AwardItem>>& awards);

 protected:
  /// Home and fight again are hidden until this shows them.
  virtual void UpdateButton() = 0;
  /// What the guide is told at the end, behind the number for victories. Empty: nothing.
  virtual List<int> guideTrigger() const { return {}; }
  virtual void ShowStar(int count);

  // What the data tells
  virtual List<Ref<DAOHero>> fighters() const;
  /// A list of rewards of any kind, or none where the result should have one.
  virtual Value awards() const { return merged(result()->awardList); }
  static Value merged(const Opt<List<Ref<AwardItem>>>& awards) {
    return awards ? Value(MergeAwardItems(*awards)) : Value();
  }
  virtual void showCards();

  Ref<Battle3::BattleDisplayInfo> battle() const;
  /// As he is after the battle; none for who is neither hero nor companion.
  Ref<DAOHero> fighter(ActorType type, const std::string& id) const;
  static int occupationLevel(const DAOHero& hero);
  /// Those who are new to the game are kept on the map.
  bool offersHome(int level, int island, int stage) const;
  /// A stage of the first island, at the first difficulty.
  bool hasWon(int stage) const;

  List<Ref<Node>> HeroInfoPositions, RewardLayout;

 private:
  static constexpr float LONGEST_ANIMATION = 10;  // real seconds
  static constexpr float PLANE_DISTANCE = 10;     // of the canvas from its camera

  void OnAgainClick() { OnFightAgain(); }
  void OnBackClick() { OnContinue(); }
  void OnHomeClick() { OnBackHome(); }
  void OnAnimationStart();
  void pullCanvasNear();
  static void darkenField();
  void buildStand();
  void UpdateRewards(const Value& rewards);
  void OnHeroShow();
  void cheer();
  void ShowHeroInfos(const List<Ref<HeroBattleResult>>& list);
  void OnAnimationCompleted();
  void cutAnimationShort();
  Ref<PveLevelResult> result() const { return Data().as<Ref<PveLevelResult>>(); }

  Ref<Battle3::BattleResultCameraView> battleResultCameraView;
  Ref<Canvas> canvas_;  // outlives the scene, so it gets its distance back
  float distanceBefore_ = 0;
  GateHold closed_;  // while the animation runs
  bool isBegun_ = false, areHeroesShown_ = false, isAnimationOver_ = false;
};

}  // namespace Kiv::UI
