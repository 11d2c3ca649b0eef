#pragma once
#include "battle/requests/ArenaSides.h"
#include "battle/results/ResultHeroes.h"
#include "features/arena/ArenaBindings.h"

namespace Kiv::Battle3 {

/// The end of a match, a revenge or a spar.
class BattleArenaResultView : public Shows<Ref<ArenaBattleResult>, UI::View::UIBattleArenaResultPopup> {
 public:
  Action<> OnContinue;
  List<Ref<Node>> HeroInfoPositions;  ///< for scripts

  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<ArenaBattleResult> result() const { return shown(); }
  bool isWon() const;
  void OnContinueClick() { OnContinue(); }

  Task<> PlayStep();
  Task<> showOutcome();
  void darkenField();
  Ref<BattleResultCameraView> buildStand();
  Task<> ShowVictoryAnimation(int count);
  Task<> ShowLoseAnimation();
  Task<Ref<Node>> showBanner(std::string address);
  Task<> UpdateRewards(int medalNum, int point, int pointExt);
  Task<> UpdateButtons();
};

/// A match has moved the player into another tier. It shows the tier before and the tier now.
class ArenaTierChangePopup : public Shows<List<int>, UI::View::UIArenaTierChangePopup> {
 public:
  void OnInitialize() override;
  void Refresh() override;
};

}  // namespace Kiv::Battle3
