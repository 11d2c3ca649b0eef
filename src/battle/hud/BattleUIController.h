#pragma once
#include "battle/hud/BattlePanel.h"
#include "battle/logic/Neighbours.h"
#include "core/AccountModel.h"
#include "framework/mvc/IMVCStartup.h"

namespace UI::Battle {
class BattleOptionPopup;
}

namespace Kiv::UI {
class SpecialBuffViewPopup;
}

namespace Kiv::Battle3 {

class BattleActorDetailPopup;

/// What the player sees of a battle and does in it. The battle loop tells it how far the battle is; it leads
/// the panel, hears taps on actors and places, and hands the player's moves to the battle model.
class BattleUIController : public MVCController, public IMVCStartup {
 public:
  static constexpr const char *SPEED_KEY = "kiv.game.battle.speed", *AUTO_KEY = "kiv.game.battle.auto";
  static constexpr float speedLevels[] = {1, 1.3f, 2, 3};

  Ref<BattlePanel> battlePanel;  ///< none before the scene is ready, and after the battle
  bool IsInputComplete = true;   ///< the player has chosen his move, gave up, or is not asked

  Task<> Startup() override;

  // How far the battle is
  void OnGameStart();
  void OnBattleStart();
  void OnBattleStartAnimation();
  void OnRoundStart();
  void OnRoundInput();
  void OnRoundCast();
  void OnRoundOver();
  void OnBattleOver();
  void OnGameOver();

  // The player's move
  Ref<AvatarSkill> castSkill;     ///< what he has chosen, also after his turn
  Ref<ActorPosition> targetSlot;  ///< whom he aims at, while he is asked
  void OnSelectSkill(const Ref<AvatarSkill>& skill);
  void PosClickCallback(const ActorPosition& selectSlot);
  void OnTargetSwap(Direction direction);
  void InputComplete();

  // The battle as a whole
  void TimeScaleHandler() { SetTimeSceleByLevel(battlePanel->SpeedIndex()); }
  void SetTimeSceleByLevel(int level);
  static int GetBattleSpeed();
  static void SetBattleSpeed(int level);
  void AutoHandler();
  static void SetAutoMode(bool mode);
  void ShowQuitBattleConfirm();
  void QuitHandler();

  /// Tells who an actor is.
  void Release(const Ref<AvatarInfo>& actor);
  void ShowEnvironmentBuffPanel();
  /// The special rules of the battle's place, and those that the player has collected; none where a battle
  /// has no such thing.
  void GetEnvionmentBuffInfo(
      const BattleDataProvider& battle, Opt<List<int>>& sceneBuffs, Opt<List<int>>& playerBuffs) const;

  // For scripts
  static bool GetAutoMode();
  void ShowActorDetail() {}

 protected:
  void OnRegister() override;

 private:
  static constexpr int ENV_PVP_SKILL_ID = 1;  // with it matches become deadly
  static constexpr Vec3 SLOT_COLLIDER_SIZE{1};
  static constexpr int selectSlotPriority[] = {
      1, 0, 2, 4, 5, 3};  // the places that a skill rather hits, from 0

  BattleType battleType() const { return battleModel->dataProvider->battleType(); }

  // What a kind of battle offers
  void setUpStage();
  void setUpDungeon();
  void setUpMatch();
  void setUpHiddenStage();
  void offerAuto(bool offered);

  void runAt(float speed);
  void onOptionsShown(::UI::Battle::BattleOptionPopup& popup);
  void onDetailsShown(BattleActorDetailPopup& popup);
  void onBuffsShown(UI::SpecialBuffViewPopup& popup);

  // Messages
  void OnDamgaeDisplay(NotifyArg& arg);
  void OnActorDie(NotifyArg& arg);
  void OnActorTransform(NotifyArg& arg);
  void OnActorShow(NotifyArg& arg);
  void OnActorCast(NotifyArg& arg);
  void OnBuffChanged(NotifyArg& arg);
  void OnActorAttrChange(NotifyArg& arg);
  void OnHideActorHud(NotifyArg& arg);
  void OnEnvironmentSkillCasted(NotifyArg& arg);

  // Taps on the field
  void listenToPlaces();
  void listenTo(const Ref<AvatarInfo>& actor);
  Ref<AvatarInfo> meantBy(const Ref<AvatarInfo>& touched) const;
  void UpdateSkillSelectMode(bool hitSlot);

  // The player's move
  bool SelectDefaultSkill();
  bool SelectDefaultTarget();
  void SelectSkill(const Ref<AvatarSkill>& skill);
  void UpdateSelectSkill(const Ref<AvatarSkill>& skill);
  /// None for a skill that cannot be cast now.
  Ref<ActorPosition> SelectTargetByPriority(const AvatarSkill& skill) const;
  void SelectTarget(const Ref<ActorPosition>& slot);
  void markTargets(const AvatarSkill& skill);
  void aimAt(const Ref<ActorPosition>& target);
  bool canChoose() const { return !IsInputComplete && castSkill && castSkill->Avaiable(); }
  /// Hides all that belongs to the choice.
  void endChoice();

  Ref<BattleModel> battleModel;
  Ref<IQuestModel> questModel;
  Ref<AccountModel> accountModel;
  Ref<AvatarInfo> touched_;  // whom the finger on the field means
};

}  // namespace Kiv::Battle3
