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

  /// Which buttons there are, once the banner of the wave is gone.
  bool BtnPauseActive = true, BtnSpeedActive = true, BtnAutoActive = true, BtnViewBuffActive = true;

  void OnRegister() override;
  void OnInitialize() override;

  // Buttons
  int SpeedIndex() const { return speedIndex_; }
  void SpeedIndex(int level);
  bool IsAuto() const { return isAuto_; }
  void IsAuto(bool on);
  bool fingerEnabled() const { return finger_->enabled(); }
  void fingerEnabled(bool on) { finger_->setEnabled(on); }

  // About the battle
  void RefreshStar();
  void RefreshStageInfo();
  void RefreshDungeonInfo(int island, int level);
  void RefreshWaveInfo(int currentWave, int totalWave);
  void RefreshArenaPlayerName(const std::string& self, const std::string& enemy);
  void RefreshAreanRoundCount(int count);
  void PlayWaveAnimation(int waveIndex);

  // The player's move
  void RefreshSkills(AvatarInfo& actor);
  void HideSkills() { ZoneSkills->setActive(false); }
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
  void AddHudBuff(int actorId, const AvatarBuff& buff);
  void UpdateHudBuff(int actorId, const AvatarBuff& buff);
  void RemoveHudBuff(int actorId, const AvatarBuff& buff);
  void RemoveHud(int actorId);
  void ClearHudTargetMark();
  void TargetMarkStatus(int actorId, bool isTarget);
  void RefreshHudBattleText(const SyncMsgHit& message);

  Ref<UI::Battle::IHud> FindHud(int actorId) const { return huds_.orElse(actorId, nullptr); }
  const List<Ref<BattleSkillItem>>& skillViews() const { return skillViews_; }

 private:
  static constexpr int SHOWN_ICONS = 5, ICON_HEIGHT = 60;

  void InitSkillPanel();
  void SetFirstBattle();
  void AfterPlayAnimation(int waveIndex);
  void showArena();

  void showPassive(const Ref<Node>& place, const Ref<AvatarSkill>& skill);
  void showTip(const Ref<AvatarSkill>& skill);
  void hideTip();

  Ref<Node> halo(Ref<Node>& kept, const char* address);
  Ref<BattlePlayerIcon> iconOf(const Ref<AvatarInfo>& actor);
  Ref<UI::Battle::IHud> makeHud(const Ref<AvatarInfo>& actor);
  void follow(const Ref<Node>& hud, const Ref<AvatarInfo>& actor);
  void popText(const AvatarInfo& actor, const std::string& text, const SyncMsgHit& message);

  Ref<BattleModel> battleModel_;
  int speedIndex_ = 1;
  bool isAuto_ = false;
  Ref<BattleFinger> finger_;
  Ref<StageStarDetailPanel> starDetail_;

  List<Ref<BattleSkillItem>> skillViews_;
  bool isTipShown_ = false;
  Ref<Node> skillHalo_, targetHalo_, casterHalo_;

  Map<int, Ref<BattlePlayerIcon>> icons_;  // by actor, as the HUDs
  Map<int, Ref<UI::Battle::IHud>> huds_;
};

}  // namespace Kiv::Battle3
