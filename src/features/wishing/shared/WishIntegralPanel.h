#pragma once
#include "features/activities/CheckInModel.h"
#include "features/wishing/WishingBindings.h"

namespace Kiv::UI {

/// A step of the wish track.
class WishIntegralItem : public Shows<Ref<ConfigActivityReward>, UI::View::UIWishIntegralItem> {
 public:
  Action<const std::string&, int> OnRecevie;
  Action<> OnGoTo;
  Ref<DAOActivity> dAOActivity;
  Ref<ConfigActivityReward> config;
  int itemIndex = 0;        ///< the step's place in the activity
  int wishIntegralNum = 0;  ///< the score at the last refresh

  void OnInitialize() override;
  void RefreshView() override;
  void InitUI();
  void SetRecevieStatus(bool isClaimed);
  void OnClickReceive();

 private:
  bool isReached() const { return wishIntegralNum >= config->rewardCondValue; }

  Cells<CommonRewardItemBox> itemBoxes;
};

/// What the player's wishes earn him: a tab of the activities.
class WishIntegralPanel : public Shows<Ref<DAOActivity>, UI::View::UIWishIntegralPanel> {
 public:
  Action<const std::string&, int> OnRecevie;  ///< the activity's id and the step's place, from 0
  Action<> OnGoTo;                            ///< to the altar
  Ref<ConfigActivity> config;
  Ref<DAOActivity> dAOActivity;
  List<int> receviedList;
  List<Ref<WishIntegralItem>> wishIntegralItems;

  void OnInitialize() override;
  void IntiItem();
  /// Steps that are claimed stand last.
  void Refresh() override;
  void InitRecevieRewards();

 private:
  Ref<CheckInModel> checkInModel;
};

}  // namespace Kiv::UI
