#pragma once
#include "features/activities/shared/IActivityCentre.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "ui/widgets/TabPanels.h"

namespace Kiv::UI {
class CheckInPopup;
class CommunityPanel;
class LateCheckInAskPopup;
class MysteryChestPanel;
class WishIntegralPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Runs the activity panel: shows the view of the chosen tab, passes taps on to the model, and celebrates
/// what the server grants.
class CheckInController : public MVCController, public IActivityCentre {
 public:
  CheckInController();
  ~CheckInController() override;

  // The panel
  void CheckCheckInPanel() override;
  Ref<ActivityPanel> GetActivityPanel() const override { return activityPanel; }
  void OnShowCheckIn(NotifyArg& arg);
  /// `kind` is the tab to begin with; 0 the first one.
  void ShowActivityPanel(int kind = 0);
  void OnCloseActivity() { CloseView(); }
  void CloseView();
  void RefreshActiviPanel();
  void RefreshActiviPanelRedNum();

  // Its tabs
  void OnChangTab(ACTIVITY_TYPE kind);
  void OnLock();
  void ShowCheckInPopup(const Ref<Node>& parent);
  void ShowChestPanel(const Ref<Node>& parent, const Ref<DAOActivity>& record);
  void ShowWishIntegralPanel(const Ref<Node>& parent, const Ref<DAOActivity>& record);
  void ShowCommunityPanel(const Ref<Node>& parent, const Ref<DAOActivity>& record);

  // Check-ins
  void OnShowDesc(const std::string& key);
  void OnWeekCheckIn(int day);
  void OnWeekInSuccess(NotifyArg& arg);
  void OnMonthCheckIn(int day);
  void OnMonthCheckInAsk(int day);
  void OnLateMonthCheckInYes(int day, const Ref<ConfigCheckIn>& row, const Ref<ConfigCheckInCost>& cost);
  void OnMothCheckGiftPackageDetail(const Ref<ConfigCheckIn>& row);
  void OnMonthCheckInSuccess(NotifyArg& arg);

  // Chests, the wish track, communities
  void SendUnlockChest(const std::string& configId);
  void UnlockMysteryChest(NotifyArg& arg);
  void RequestRewordChest(const std::string& configId);
  void OnReceiveWishRewards(const std::string& id, int index);
  void ClaimCommunityRewards(const std::string& id, COMMUNITY_TYPE kind);
  /// A claim of any of the three was granted.
  void ShowGetMysteryChest(NotifyArg& arg);
  void RelyReceiveWishRewards(const Ref<DAOActivity>& record);
  void RelyClaimCommunity(const Ref<DAOActivity>& record);
  void RefreshWishItegral();

 protected:
  void OnRegister() override;

 private:
  void openPanel(int kind);
  Task<> openWhenListed(int kind);
  Task<> showWhenListed();
  bool isAsked() const;
  void wirePanel(ActivityPanel& panel);
  template <class View>
  void showTab(ACTIVITY_TYPE kind, const Ref<Node>& parent, Value data, Action<View&> wire);
  Ref<DAOActivity> recordOf(ACTIVITY_TYPE kind) const;
  void wireCheckIn(CheckInPopup& view);
  void wireChests(MysteryChestPanel& view);
  void wireWishes(WishIntegralPanel& view);
  void wireCommunity(CommunityPanel& view);
  void wireQuestion(LateCheckInAskPopup& question, int day, const Ref<ConfigCheckInCost>& cost);
  template <class Popup>
  void showDay(const Ref<ConfigCheckIn>& row);
  Task<> openChest(Ref<DAOActivity> record);
  void tell(const std::string& text);
  void tellNotYet(int day);
  void tellRedDots();

  Ref<CheckInModel> weekCheckInModel;
  Ref<LockedFunctionsModel> functionsModel;
  Ref<ActivityPanel> activityPanel;
  Ref<TabPanels> tabs_;
  TaskHandle opening_;       // waits for the list
  Ref<MVCViewBase> crtView;  // of the tab that was shown last
  Weak<CheckInPopup> checkInPopup;
  Weak<MysteryChestPanel> ChestPanel;
  Weak<WishIntegralPanel> wishIntegralPanel;
  Weak<CommunityPanel> communityPanel;
};

// Nothing registers these two: they are places for scripts.
class WeekCheckinController : public MVCController {};
class MonthCheckinController : public MVCController {};

}  // namespace Kiv::Controllers
