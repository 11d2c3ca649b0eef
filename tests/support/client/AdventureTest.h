#pragma once
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "battle/results/DefeatViews.h"
#include "features/stages/shared/VictoryView.h"
#include "tests/support/client/DrawnClientTest.h"

/// For tests that set out from the harbour and fight.
class AdventureTest : public BothScreensTest {
 protected:
  void sail(Kiv::UI::HomePopMenuId to) {
    tapBuilding(Kiv::BUILD_CATEGORY::QUEST);
    choose(to);
  }

  /// Changes the veteran as the server knows him, and logs him in again.
  void playAsVeteranWho(const std::function<void(demo::Account&)>& change) {
    playAsVeteran();
    change(onServer());
    quit();
    launch();
    ASSERT_TRUE(playToHome());
    wait();
  }

  /// Lets the heroes choose their own moves, in a hurry, until the condition holds.
  bool playsUntil(const std::function<bool()>& condition) {
    auto step = [&] {
      auto hud = mvc()->Find<Kiv::Battle3::BattleUIController>();
      if (hud && hud->battlePanel && !hud->IsInputComplete) hud->InputComplete();
      engine::setTimeScale(8);
      return condition();
    };
    bool holds = until(step, 200);
    engine::setTimeScale(1);
    return holds;
  }

  void fightItOut() {
    ASSERT_TRUE(reaches<Kiv::Scenes::BattleScene>());
    ASSERT_TRUE(playsUntil([this] {
      return view<Kiv::UI::VictoryView>() || view<UI::Battle::DefeatView>();
    }));
  }
};
