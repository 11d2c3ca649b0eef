#pragma once
#include "config/Missions.h"
#include "features/activities/ActivityBindings.h"

namespace Kiv::UI {

/// The calendar of the running month with each day's reward.
class MonthCheckInPanel : public UI::View::UIMonthCheckInPanel {
 public:
  struct CheckInItemView : Object {
    explicit CheckInItemView(const Ref<Node>& cell);

    Ref<Node> cell;
    Ref<UIImageClip> ImageClip;  ///< its second picture is for a day that was missed
    Ref<Node> DoneCheckIn, ItemEffect, IsFreeDay;
    Ref<Image> Item;
    Ref<Text> Num;
  };

  Action<int> OnCheckIn;  ///< with any day that is tapped
  List<Ref<CheckInItemView>> checkInItemViews;

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;

 private:
  int shownDay_ = 0;
};

}  // namespace Kiv::UI
