#pragma once
#include "features/activities/CheckInModel.h"
#include "ui/common.h"

namespace UI::View {

struct UIActivityPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Image> ImageTitle{this, "ImageTitle"};
  Child<Text> TextCoin{this, "Image/TextCoin"};
  Child<Text> TextGem{this, "Image (1)/TextGem"};
  Child<Node> UnlockTab{this, "UnlockTab"};
  Child<Node> SubPanels{this, "SubPanels"};
  Child<Button> CloseBtn{this, "CloseBtn"};
};

struct UIActivityButton : IUIScrollItem {
  Child<Button> ImageActivity{this, "ImageActivity"};
  Child<Button> LockBtn{this, "ImageActivity/LockBtn"};
  Child<Text> TextTime{this, "ImageActivity/TextTime"};
  Child<Text> TextTimeName{this, "ImageActivity/TextTime/TextTimeName"};
  Child<Text> TextName{this, "ImageActivity/TextName"};
  Child<Node> Red{this, "ImageActivity/Red"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// The tab of one activity; its data is the activity's id.
class ActivityButton : public UI::View::UIActivityButton {
 public:
  Action<int> OnChange;  ///< with the kind
  std::string configId;
  Ref<ConfigActivity> configActivity;

  ACTIVITY_TYPE Kind() const;

  void OnInitialize() override;
  void Refresh() override;
  void OnUpdate() override;
  void SetCheckState(bool isChosen) { ButtonExtentions::SetGray(ImageActivity, isChosen); }
  void ShowRedNum(bool show) { Red->setActive(show); }
  void Onchange() { OnChange(int(Kind())); }

  // For scripts
  void SetLockState();

 private:
  Ref<CheckInModel> checkInModel;
  Ref<SevenDayMissionModel> sevenDayMissionModel;
};

/// The window of the activities: a tab for each, and room for the view of the chosen one. Its data is the
/// kind to begin with; 0 is the first tab.
class ActivityPanel : public UI::View::UIActivityPanel {
 public:
  static constexpr const char* ACTIVITY_RED_COUNT_TIME = CheckInModel::ACTIVITY_RED_COUNT_TIME;
  static constexpr const char* ACTIVITY_BUTTON_RED_POINT = CheckInModel::ACTIVITY_BUTTON_RED_POINT;

  Action<> OnCloseView;
  Action<ACTIVITY_TYPE> OnChangTab;
  Action<> OnLock, ShowDailyCheckIn;  ///< for scripts
  ACTIVITY_TYPE CurrentTabIndex = ACTIVITY_TYPE::DAILY;
  List<Ref<ActivityButton>> activityButtons;

  void OnInitialize() override;
  void Refresh() override;
  void OnShown() override;

  void TabChange(int kind);
  /// To the first one, where the activity has none.
  void JumpToTab(int kind) { TabChange(int(tabOf(kind))); }
  /// Puts a dot on the tabs that have something to collect.
  void CheckCanReceive();

  // For scripts
  /// Puts one on those that were not looked at today.
  void ShowButtonsRedNum();
  void CreateSevenDayButton() {}

 private:
  void InitActivityButton();
  void SortConfigActivity();
  bool hasTab(const ConfigActivity& activity) const;
  ACTIVITY_TYPE tabOf(int kind) const;

  Ref<AccountModel> accountModel;
  Ref<CheckInModel> checkInModel;
  Ref<SevenDayMissionModel> sevenDayMissionModel;
  int64_t sevenDayMissionTime = 0;  // milliseconds left when the panel opened
};

}  // namespace Kiv::UI
