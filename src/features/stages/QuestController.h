#pragma once
#include "config/Items.h"
#include "config/Missions.h"
#include "features/stages/QuestModel.h"
#include "features/stages/shared/IHiddenStageCheck.h"

namespace Kiv::UI {
class QuestPanel;
class ShowBundlePopUp;
class StageBuffDialog;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the chapter map, lets the player into its stages, and gives him the chests for his stars.
class QuestController : public MVCController, public IHiddenStageCheck {
 public:
  void ShowPanel();
  /// False while the map or its island is still on its way.
  bool IsMapLaid() const;
  /// Where the map opens, by what the scene was entered with. None: where the player last was.
  Ref<ConfigJumpPoint> GetJump() const;

  // Into a battle
  void GoWar(const Ref<StageInfo>& stage);
  void GoHideLevelWar(const Ref<StageInfo>& info);
  bool CheckHideLevelWar(const Ref<ConfigQuestHidden>& config) override;
  void OnGotoDeploy(const Ref<StageInfo>& info);

  // Star chests
  void ShowBundle(const Ref<ConfigRewardStarItem>& reward, int index);
  void ClaimBundle(int index, int bundleId);

  // For scripts
  void RefreshMissionRed(NotifyArg& arg);
  void WarCallBack(const JsonValue& json);
  void OnCloseView(MVCViewBase& view) { viewManager->CloseView(view); }

 protected:
  void OnRegister() override;

 private:
  void ShowQuestPanel(NotifyArg& arg);
  void wirePanel(UI::QuestPanel& panel);
  void RefreshPanel(NotifyArg& arg);
  void OnStagesChanged();
  void refreshStage();
  void ShowMissionPanel();
  void AddEnergy();
  void gotoDungeons();

  void OnBossStage();
  void wireBuffDialog(UI::StageBuffDialog& dialog);
  void GoBattleC2S();
  void GoObtain();

  void wireBundle(UI::ShowBundlePopUp& popup, int index);
  void OnClaimStarRewardSuccess(const JsonValue& json);
  Task<> ShowRewardView(Ref<ConfigBundle> config);
  void showRewards(const Ref<ConfigBundle>& config);

  Ref<UI::QuestPanel> questPanel;
  Ref<QuestModel> questModel;
  Ref<AccountModel> accountModel;
  StageLevel level = StageLevel::EASY;
  int index = -1;  // of the chest that is claimed
  Ref<StageInfo> selectStage;
};

}  // namespace Kiv::Controllers
