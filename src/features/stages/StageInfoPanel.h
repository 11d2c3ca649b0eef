#pragma once
#include "core/AccountModel.h"
#include "core/BattleRecords.h"
#include "features/stages/QuestBindings.h"
#include "features/stages/shared/StageCells.h"

namespace Kiv::UI {

/// What a star is given for.
class StarCondItem : public Shows<Ref<ConfigQuestStarCond>, UI::View::UIStarCondItem> {
 public:
  Ref<ConfigQuestStarCond> config;
  void RefreshView() override;
};

/// Tells of a stage, its data, beside the map. It only shows whether the player may enter: every tap on Go
/// reaches its opener.
class StageInfoPanel : public Shows<Ref<StageInfo>, UI::View::UIStageInfoPanel> {
 public:
  Action<> OnPanelHide;
  Action<const Ref<StageInfo>&> OnBattle, OnTeam;

  void OnInitialize() override;
  void RefreshView() override;
  Ref<PopUpAnimPlugin> ShowPopUpAnimation() override;
  Ref<PopDownAnimPlugin> ShowPopDownAnimation() override;

 private:
  Ref<StageInfo> stage() const { return shown(); }
  void _OnBattle() { OnBattle(stage()); }
  void ShowBuffInfoPopup();
  void CheckOpenTeam();

  void RefreshViewNormal();
  void showWonStars();
  List<std::string> GetMonsterIds() const { return MonsterIds(stage()->configStage->showMonster); }
  void showHeads(const List<std::string>& ids, const Ref<Node>& parent);
  void CheckGoAmount();
  void RefreshTimeLabel();

  void RefreshViewHide();
  void showHidden(const ConfigQuestHidden& row);
  void RefreshIsland3(const ConfigQuestHidden& row);
  void RefreshIsland7(const ConfigQuestHidden& row);
  bool owns(int item) const { return accountModel->FindItemAmountByConfig(item) >= 1; }

  Ref<AccountModel> accountModel;
  Cells<StarCondItem> condItems;
  Cells<MonsterHeadItem> heads;  // of both kinds of stages
  RewardCells boxes, hideBoxes;
  bool have = true;          // an attempt is left today
  float pictureHeight_ = 0;  // in the layout
};

/// Slides the panel in from the right.
class StageInfoOpenAnimation : public PopUpAnimPlugin {
 public:
  float TWEEN_TIME = 0.5f;

  explicit StageInfoOpenAnimation(MVCViewBase& view);
  void PlayAnim() override;
};

/// And out again.
class StageInfoCloseAnimation : public PopDownAnimPlugin {
 public:
  float TWEEN_TIME = 0.5f;

  using PopDownAnimPlugin::PopDownAnimPlugin;
  void PlayAnim() override;
};

}  // namespace Kiv::UI
