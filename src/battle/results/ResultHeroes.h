#pragma once
#include "assets/GameCharacter.h"
#include "battle/results/HeroLevels.h"
#include "battle/results/ResultBindings.h"
#include "config/Heroes.h"
#include "config/Skills.h"

// The heroes of a won battle, as the result screens of all modes show them.

namespace Kiv::Battle3 {

/// A small stage with the heroes of its data, a list of records. They appear with `ShowHeroes`.
class BattleResultCameraView : public Shows<List<Ref<DAOHero>>, UI::View::UIBattleResultCamera> {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void OnDestroy() override;
  void ShowHeroes();
  void Cheer();

 private:
  void clear();

  List<Ref<Node>> positions;
  List<float> places_;  ///< of a full row, from side to side
  List<Ref<GameCharacter>> actors_;
};

class BattleUnlockNewSkillPopup;

/// A skill that a hero may use from now on.
struct UnlockNewSkillData : Object {
  Ref<DAOHero> HeroData;
  Ref<ConfSkillLevel> ConfSkill;
};

/// What a hero has learned in a battle, with bars that fill. `HeroData` is his record after it.
class BattleResultHeroInfoPanel : public UI::View::UIHeroResultInfoPanel {
 public:
  Ref<DAOHero> HeroData;
  int ExpAdd = 0;
  int OccAdd = 0;        ///< practice in his job; companions have none
  int PrevOccLevel = 0;  ///< in his job, before the battle

  bool showOcc() const { return HeroData->bIsHero; }
  void RefreshView() override;

  /// What the castle allows; NO_LIMIT without one.
  static int GetHeroLevelLimit();
  /// By all the experience that a hero ever got. He stays at `maxLevel` whatever he gets.
  static LevelSpan GetHeroLevelInfo(HeroJobCategory job, int exp, int maxLevel);
  /// By all the practice in a job.
  static LevelSpan GetOccLevelInfo(HeroJob job, int exp);
  static List<Ref<ConfigHeroLevel>> GetHeroLevelConfig(HeroJobCategory job);
  static Ref<ConfigOccLevel> GetOccConfig(HeroJob job, int level);

  // For scripts
  Ref<DAONPC> NpcData() const { return HeroData.to<DAONPC>(); }

 private:
  static constexpr float ANIM_DURATION = 2, ANIM_DELAY_TIME = 0.5f;

  void ShowLevelInfo();
  void showLevel(const BarRun& bar, float progress);
  void endLevel(const BarRun& bar, bool isMaxHeroLevel);
  void ShowOccInfo();
  void showPractice(const BarRun& bar, float progress);
  void endPractice(const BarRun& bar);
  void HideOccInfo();
  /// Steps from 0 to 1.
  void run(Action<float> step, Action<> done);

  void offerSkills(const List<int>& skills);
  void showUnlocked();
  void showSkillsPopup();
  void onSkillsPopupShown(BattleUnlockNewSkillPopup& popup);

  List<Ref<UnlockNewSkillData>> unlockedSkills;
};

/// The skills that a hero has unlocked: a list of UnlockNewSkillData. Its opener closes it.
class BattleUnlockNewSkillPopup
    : public Shows<List<Ref<UnlockNewSkillData>>, UI::View::UIBattleUnlockNewSkillPopup> {
 public:
  void OnInitialize() override;
  void RefreshView() override;
};

class BattleSkillUnlockItemRender
    : public Shows<Ref<UnlockNewSkillData>, UI::View::UIBattleSkillUnlockItemRender> {
 public:
  void RefreshView() override;
};

}  // namespace Kiv::Battle3

namespace UI::Battle {

/// A hero after a battle as one line.
class BattleResultHero : public View::UIBattleResultHero {
 public:
  std::string HeroId;
  int OccAdd = 0;
  int ExpAdd = 0;  ///< 0: he may not become better yet

  void OnInitialize() override;
  void RefreshView() override;
  void OnClick();

 private:
  void showPractice(const DAOHero& hero);
};

}  // namespace UI::Battle
