#pragma once
#include "battle/requests/BattleResults.h"
#include "battle/results/ResultHeroes.h"
#include "config/Stages.h"

/// Stands on a victory screen. The layout's animation tells by it when the heroes come and when it is over; a
/// layout without one sets the times instead.
class BattleVictoryReciever : public engine::Component {
 public:
  float heroTime = 0, exitTime = 0;  ///< seconds
  engine::Action<> OnHeroShowCallback, OnAnimationExitCallback;

 protected:
  void onStart() override;
  void onAnimationEvent(const std::string& name, const engine::Value& value) override;
};

namespace Kiv::UI {

/// A won stage: stars, the heroes on a stage of their own with what they learned, and the rewards. Its data
/// is the PveLevelResult.
class PveVictoryView : public UI::View::UIBattleVictoryNew {
 public:
  Action<> OnContinue, OnBackHome, OnFightAgain;
  int starNum = 0;

  void OnInitialize() override;
  void RefreshView() override;

  /// Of equal rewards only one, with their sum.
  static List<Ref<AwardItem>> MergeAwardItems(const List<Ref<AwardItem>>& awards);

 private:
  static void darkenField();
  void buildStand();
  void UpdateButton();
  void ShowStar();
  void UpdateRewards();
  void OnHeroShow();
  void OnAnimationCompleted();
  Ref<PveLevelResult> result() const { return Data().as<Ref<PveLevelResult>>(); }
  Ref<DAOHero> fighter(const HeroBattleResult& entry) const;

  Ref<ConfigStage> cfgStage_;  // none after a hidden stage
  Ref<Battle3::BattleResultCameraView> stand_;
  GateHold closed_;  // while the animation runs
};

}  // namespace Kiv::UI
