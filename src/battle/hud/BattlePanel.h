#pragma once
#include "battle/hud/BattleFinger.h"
#include "battle/hud/BattlePlayerIcon.h"
#include "battle/hud/BattleSkillItem.h"
#include "battle/hud/Huds.h"
#include "battle/hud/StarDetails.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// The screen over the battle field. It shows what it is told and reports taps; the battle UI controller
/// decides.
class BattlePanel : public UI::View::UIBattlePanel {
 public:
  static constexpr const char* speedLevelNames[] = {"0.5x", "1x", "2x", "3x"};

  Action<> OnPause, OnSpeed, OnAuto, OnViewBuff;
  Action<Direction> OnTargetSwap;
  Action<const Ref<AvatarSkill>&> OnSkill;
  Action<const ActorPosition&> OnPlace;  ///< a tap on who stands there, or on his health bar

  /// Which buttons there are, once the banner of the wave is gone.
  bool BtnPauseActive = true, BtnSpeedActive = true, BtnAutoActive = true, BtnViewBuffActive = true;
  bool isAuto = false;
  bool isPaused = false;  ///< for scripts: no battle waits for it
  Ref<StageStarDetailPanel> starDetail;

  // For scripts: the panel puts nothing here
  List<Ref<BattlePlayerIcon>> inactivePlayerIcons;  ///< new actors get these first
  Map<int, float> txtQueue;

  void OnRegister() override;
  void OnInitialize() override;

  // Buttons
  int SpeedIndex() const { return speedIndex; }
  void SpeedIndex(int level);
  void RefreshSpeed();
  bool IsAuto() const { return isAuto; }
  void IsAuto(bool on);
  void RefreshAuto();
  bool fingerEnabled() const { return finger->enabled(); }
  void fingerEnabled(bool on) { finger->setEnabled(on); }

  // About the battle
  void RefreshStar();
  void RefreshStageInfo(int chapter, int stage);
  void OnOffWinDesc();
  void RefreshDungeonInfo(int island, int level);
  void RefreshWaveInfo(int currentWave, int totalWave);
  void RefreshArenaPlayerName(const std::string& selfName, const std::string& enemyName);
  void RefreshArenaCount(int count);
  void RefreshAreanRoundCount(int count);
  void PlayWaveAnimation(int waveIndex);

  // The player's move
  void RefreshSkills(AvatarInfo& actor);
  void HideSkills();
  void RefreshSelectSkill(const Ref<AvatarSkill>& skill);
  void RefreshSelectTarget(const ActorPosition& slot);
  void RefreshSelectCaster(const AvatarInfo& actor);
  void HideHalos();

  // The order of turns
  void RefreshActorIcon(List<Ref<AvatarInfo>> actors);
  void RefreshCast(const AvatarInfo& actor, const AvatarSkill& skill);

  // Over the actors
  void RefreshHud(const List<Ref<AvatarInfo>>& actors);
  void RefreshHud(const Ref<AvatarInfo>& actor);
  void RefreshBuff(const AvatarInfo& actor);
  void AddHudBuff(int actorId, const AvatarBuff& buff);
  void UpdateHudBuff(int actorId, const AvatarBuff& buff);
  void RemoveHudBuff(int actorId, const AvatarBuff& buff);
  void RemoveHud(int actorId);
  void ClearHudTargetMark();
  void TargetMarkStatus(int actorId, bool isTarget);
  void RefreshHudBattleText(const SyncMsgHit& message);
  /// `type` is made of HitAction bits.
  void RefreshHudBattleText(int type, int actorId, const std::string& text, bool isHurt, bool isCrit);

  Ref<UI::Battle::IHud> FindHud(int actorId) const { return hudDict.orElse(actorId, nullptr); }
  Ref<BattlePlayerIcon> FindIcon(int actorId) const { return playerIconDict.orElse(actorId, nullptr); }
  const List<Ref<BattleSkillItem>>& skillViews() const { return skillViews_; }

  // For scripts
  void ShowSkillSingText(const Ref<AvatarSkill>& skill);  ///< shows nothing, unless a script replaces it
  void ClearDeathActorIcons() {}                          ///< icons of the dead only hide: they may come back
  void ShowHuds();
  void HideHuds();

 private:
  static constexpr int SHOWN_ICONS = 5, ICON_HEIGHT = 60;

  void InitSkillPanel();
  void SetFirstBattle();
  void onAutoClick();
  void onSpeedClick();
  void endBanner(const Ref<Node>& banner, int waveIndex);
  void AfterPlayAnimation(int waveIndex);
  void showArena();

  void showPassive(const Ref<Node>& place, const Ref<AvatarSkill>& skill);
  void OnSkillLongPressHandler(const Ref<AvatarSkill>& skill);
  void OnSkillPressOverHandler(const Ref<AvatarSkill>& skill);
  void OnSkillClickHandler(const Ref<AvatarSkill>& skill);

  // Each is made when it is first needed.
  Ref<Node> skillHalo();
  Ref<Node> targetHalo();
  Ref<Node> casterHalo();
  Ref<Node> newFieldHalo(const std::string& address) const;

  Ref<BattlePlayerIcon> iconOf(const Ref<AvatarInfo>& actor);
  Ref<BattlePlayerIcon> freeIcon();
  Ref<UI::Battle::IHud> makeHud(const Ref<AvatarInfo>& actor);
  void follow(const Ref<Node>& hud, const Ref<AvatarInfo>& actor);

  Ref<BattleModel> battleModel;
  int speedIndex = 1;
  Ref<BattleFinger> finger;

  List<Ref<Node>> skillSlots, passiveSkills;
  List<Ref<BattleSkillItem>> skillViews_;
  bool isLongPressState = false;  // a tip is open: the end of that press chooses nothing
  Ref<Node> m_SkillHalo, m_TargetHalo, m_CasterHalo;

  // By actor
  Map<int, Ref<BattlePlayerIcon>> playerIconDict;
  Map<int, Ref<UI::Battle::IHud>> hudDict;
};

}  // namespace Kiv::Battle3
