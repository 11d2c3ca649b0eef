#pragma once
#include "features/clans/hunting/ClanHuntingVictoryViews.h"
#include "features/stages/shared/BattleResultController.h"

namespace Kiv::Controllers {

/// Shows how a public or a private hunt ended, and leads back to the hunting screen.
class ClanHuntingResultController : public BattleResultController {
 public:
  static constexpr int HUNTING_PANEL_JUMP_POINT = 2007, PRIVATE_HUNTING_PANEL_JUMP_POINT = 2008;

  void OnSuccess(NotifyArg& arg);
  void OnError(NotifyArg&) { BackToPrevScene(); }

  void OnPublicVictoryViewCreated(UI::ClanHuntingVictoryView& view);
  void OnPublicDefeatViewCreated(::UI::Battle::ClanHuntingDefeatView& view);
  void OnPrivateVictoryViewCreated(UI::ClanPrivateHuntingVictoryView& view);
  void OnPrivateDefeatViewCreated(::UI::Battle::ClanPrivateHuntingDefeatView& view);

  void OnBackHome() { BackToPrevScene(); }
  void OnPublicContinue();
  void OnPrivateContinue();
  void OnPublicFightAgain();
  void OnPrivateFightAgain();
  void JumpTo(const Ref<ConfigJumpPoint>& jumpPoint) { jump(jumpPoint); }

  // For scripts
  /// Whether the stage that the hunt's waves name could be entered.
  FightCheckResult FightCondsCheck() const;

 protected:
  void OnRegister() override;

 private:
  void showPublicResult(bool isSlain, int64_t damage);
  int64_t earlierDamage() const;
  void showPrivateResult(const Value& result);
  template <class Screen>
  void wire(Screen& view, Action<> onContinue, Action<> onAgain);

  Ref<PveLevelResult> pveBattleResult;
};

}  // namespace Kiv::Controllers
