#pragma once
#include "config/Missions.h"
#include "features/activities/ActivityBindings.h"

namespace Kiv::UI {

/// The seven days of the running cycle with their rewards.
class WeekCheckInPanel : public UI::View::UIWeekCheckInPanel {
 public:
  struct CheckInItemView : Object {
    explicit CheckInItemView(const Ref<Node>& slot);

    Ref<Node> slot;
    Ref<Button> ImageClip;
    Ref<Node> DoneCheckIn, ImageEffect;
    Ref<Text> TextDay, TextNum;
    Ref<Image> ImageItem;
    int checkInDay = 0;  ///< counted through all cycles
  };

  Action<int> OnCheckIn;
  Action<const std::string&> OnDescOnclick;
  List<Ref<CheckInItemView>> checkInItemViews;
  bool IsCheckIn = true;  ///< as of the last refresh

  /// Whether a day can be checked in now.
  bool isCheckIn() const;

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;

  void ImageOnclick(const Ref<CheckInItemView>& item, const Ref<ConfigCheckIn>& row);
  void ShowTips(ShowTipType type, const Ref<Node>& icon, Value data);
  static std::string unitformat(int field);

 private:
  void showDay(const Ref<CheckInItemView>& item, const Ref<ConfigCheckIn>& row, bool isDone, bool isOpen);

  DateTime nextPresent_;  // as of the last refresh
};

}  // namespace Kiv::UI
