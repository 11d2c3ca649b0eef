#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/hud/BattleBindings.h"

// The small windows and signs of a running battle.

namespace UI::Battle {

/// Asks whether to give up.
class BattleOptionPopup : public View::UIBattleOptionPopup {
 public:
  Action<> OnQuit;
  void OnInitialize() override;
  void OnQuitClick();
};

}  // namespace UI::Battle

namespace Kiv::Battle3 {

/// Who an actor is, and the buffs that lie on him. Names and levels of rivals stay unknown.
class BattleActorDetailPopup : public Shows<Ref<AvatarInfo>, UI::View::UIBattleActorDetailPopup> {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void RefreshView(const AvatarInfoMonster& actor);
  void RefreshView(const AvatarInfoNpc& actor);
  void RefreshView(const AvatarInfoHero& actor);

 private:
  bool isRival(const AvatarInfo& actor) const;
  void ShowHero(const DAOHero& hero, bool inRivalTeam);
  void ShowNpc(const DAONPC& npc, bool inRivalTeam);
  void ShowMonster(const ConfigMonsterShape& monster, bool inRivalTeam);
  void showJob(const DAOHero& hero);
  void ShowBuff(const AvatarInfo& actor);
  /// Below 0 when `a` comes first: by kind, and of one kind the longer one.
  static int BuffSort(const AvatarBuff& a, const AvatarBuff& b);
};

/// Tells that a match has become deadly. It goes by itself.
class PVPDeathModeTips : public UI::View::UIPVPDeathModeTips {
 public:
  void OnShown() override;
};

/// Names a boss, whose monster shape is the view's data.
class BattleBossShowPanel : public Shows<int, UI::View::UIBattleBossShowPanel> {
 public:
  void OnInitialize() override;
};

/// Names the boss of the running battle in two texts below its node.
class BattleBossPanel : public Component {
 protected:
  void onStart() override;
};

}  // namespace Kiv::Battle3
