#pragma once
#include "features/activities/ActivityBindings.h"
#include "features/activities/shared/ActivityRecords.h"

namespace Kiv::UI {

/// Four chests that open one after another, each after a longer wait. It shows the player's record; none
/// while the chests are locked.
class MysteryChestPanel : public Shows<Ref<DAOActivity>, UI::View::UIMysteryChestPanel> {
 public:
  Action<const std::string&> OnReceive, OnUnlock;  ///< with the activity's id
  Ref<DAOActivity> dAOActivity;
  Ref<ConfigActivity> config;
  int currentChestIndex = 0;  ///< the one that the player looks at
  int CurrenChestSpeed = 0;   ///< how many are open

  void OnInitialize() override;
  void Refresh() override;
  void OnUpdate() override;

  void RefreshChestInfo(int index);
  void OnReceiveRewordChest();
  void HideEffect() { chestBtnEffect->setActive(false); }
  void HideLockEffect() { UnlockEffect->setActive(false); }

  // For scripts
  void InitUnlockEffect() { UnlockEffect->setActive(true); }

 private:
  void InitConfig();
  void RefreshFinalRewardInfo();
  void RefershChestState();
  void RefreshTimeBar();
  void SetPointPos(int index);
  void SetEffect();
  void showRules();
  void showBundle(
      Cells<CommonRewardItemBox>& cells, const Ref<Node>& place, const List<Ref<ConfigBundleItem>>& entries);
  List<Ref<ConfigBundleItem>> contentOf(int chest) const;
  void countDown(int64_t elapsed);

  List<Ref<Button>> chestBtns;
  List<Ref<Image>> sliders;  // between the chests
  Cells<CommonRewardItemBox> rewards, finalReward_;
  int64_t receiveTime = 0;  // in seconds: when the running wait began
  bool isSliderRun = false;
  Ref<Image> currentCtrSlider;
  int sliderTimerHours = 0;  // seconds in which that bar fills
};

}  // namespace Kiv::UI
