#pragma once
#include "config/Missions.h"
#include "features/activities/ActivityBindings.h"

// Three pop-ups that show the reward of a day of the month. The day's row is their data.

namespace Kiv::UI {

/// Asks whether a missed day is worth its price.
class LateCheckInAskPopup : public UI::View::UILateCheckInAskPopup {
 public:
  Action<> OnYes;
  List<Ref<Node>> itemViews;

  void OnInitialize() override;
  using UILateCheckInAskPopup::RefreshView;
  void RefreshView(const Ref<ConfigCheckIn>& row, const Ref<ConfigCheckInCost>& cost);
};

/// What the bundle of a later day holds.
class MonthCheckInGiftPackagePopup
    : public Shows<Ref<ConfigCheckIn>, UI::View::UIMonthCheckInGiftPackagePopup> {
 public:
  List<Ref<Node>> items;

  void OnInitialize() override;
  void RefreshView() override;
};

/// What a check-in has brought.
class CheckInRewardPopup : public Shows<Ref<ConfigCheckIn>, UI::View::UICheckInRewardPopup> {
 public:
  List<Ref<Node>> itemViews;

  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI
