#pragma once
#include "features/dungeons/for_scripts/ScriptBindings.h"
#include "features/stages/shared/StageCells.h"
#include "ui/cells/CommonSimpleBox.h"

// Views of dungeons that only scripts open. What they leave empty is for their opener to fill.

namespace Kiv::UI {

/// The entrance of a dungeon at one difficulty, with what it drops today.
class DungeonIslandEnter : public UI::View::UIDungeonIslandEnter {
 public:
  Action<DungeonIslandEnter&> OnClose;
  Action<const Ref<ConfigDungeon>&, StageLevel> OnFight;
  Ref<ConfigDungeon> config;
  StageLevel level{};

  void OnInitialize() override;
  using GameView::SetData;
  void SetData(int id, StageLevel level);
  static std::string GetSuffix(StageLevel level);
  static int GetDrop(const Ref<ConfigDungeon>& lvl);

 private:
  void _OnEnter() { OnFight(config, level); }

  RewardCells items;
};

class DungeonIslandItem : public UI::View::UIDungeonIslandItem {
 public:
  Action<int> OnOpen;
  Ref<ConfigDungeon> cfg;
  bool isOpen = false;
  bool isActive = false;  ///< the player has come far enough

  void OnInitialize() override;
  void OnGo();
  void RefreshTime();
};

class DungeonLevelItem : public UI::View::UIDungeonLevelItem {
 public:
  Action<int, int> OnFight, OnFormation;  ///< the dungeon, the level
  Ref<ConfigDungeon> config;
  int level = 0;
  List<Ref<UI::CommonSimpleBox>> items;

  void OnInitialize() override;
  using GameView::SetData;
  /// A place for scripts.
  void SetData(int /*id*/, int /*level*/) {}
  static int GetDrop(const Ref<ConfigDungeon>& lvl);

 private:
  void _OnFight() { OnFight(config->id, level); }
};

class DungeonLevelPanel : public UI::View::UIDungeonLevelPanel {};

}  // namespace Kiv::UI
