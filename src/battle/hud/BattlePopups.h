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
};

/// A sign over a target: one look for enemies, one for friends.
class BattleTargetArrow : public View::UIBattleTargetArrow {
 public:
  void SetEnemy(bool isEnemy) { node().component<UIImageClip>()->ChangeClipByIndex(isEnemy ? 0 : 1); }
};

}  // namespace UI::Battle

namespace Kiv::Battle3 {

/// Who an actor is, and the buffs that lie on him. Names and levels of rivals stay unknown.
class BattleActorDetailPopup : public UI::View::UIBattleActorDetailPopup {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 private:
  void showHero(const DAOHero& hero);
  void showNpc(const DAONPC& npc);
  void showMonster(const ConfigMonsterShape& monster);
  void showJob(const DAOHero& hero);
  void showBuffs(const AvatarInfo& actor);
};

/// Tells that a match has become deadly. It goes by itself.
class PVPDeathModeTips : public UI::View::UIPVPDeathModeTips {
 public:
  void OnShown() override;
};

/// Names a boss, whose monster shape is the view's data.
class BattleBossShowPanel : public UI::View::UIBattleBossShowPanel {
 public:
  void OnInitialize() override;
};

/// Names the boss of the running battle in two texts below its node.
class BattleBossPanel : public Component {
 protected:
  void onStart() override;
};

}  // namespace Kiv::Battle3

namespace Kiv::UI {

/// The special rules of a fight: those of its place, and those that the player has collected in the tower.
class SpecialBuffViewPopup : public UI::View::UISpecialBuffViewPopup {
 public:
  Opt<List<int>> sceneBuffs, playerBuffs;  ///< MonsterHidden rows
  Opt<List<int>> activeBuffs;              ///< the others are shown in gray

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void showSection(const Ref<Node>& title, const Opt<List<int>>& buffs, const Ref<Node>& nothing);
  void addRow(const ConfigMonsterHidden& buff);
};

}  // namespace Kiv::UI

/// A summoned god to be chosen, covered while he cannot be summoned.
class BattleItem : public UI::View::UIBattleItem {
 public:
  engine::Action<const engine::Ref<DAOGod>&> OnSelect;
  void RefreshView() override;
};
