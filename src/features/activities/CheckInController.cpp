/*
 * Runs the activities panel: opens it once the list of activities is there, fills its tabs, sends
 * the player's wishes as requests and brings the replies into the model and the views.
 * `OnRegister` has to come first, since it fetches the models and makes the holder of the tabs.
 * Requests and replies are separate notifications, so a view may have closed before its reply
 * arrives; the reply handlers therefore test a view before they touch it.
 */
#include "features/activities/CheckInController.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "config/Guide.h"
#include "core/AppConfig.h"
#include "core/GameContext.h"
#include "engine/app/device.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/CheckInPopup.h"
#include "features/activities/CommunityPanel.h"
#include "features/activities/MonthCheckInPopups.h"
#include "features/activities/MysteryChestPanel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "features/wishing/shared/WishIntegralPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/ArenaHelpPanel.h"
#include "ui/dialogs/CommonConfirmDialog.h"
#include "ui/dialogs/InTurn.h"
#include "ui/dialogs/Popups.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using enum ACTIVITY_TYPE;
using NSThirdSDK::TrackEventConstants;
using NSThirdSDK::TrackEventUiClick;

namespace {

// Goes to the log only; the player gets a text of its own.
constexpr const char* noActivities = "活动数据拉取失败！";
constexpr const char* rewardSent = "TEXT_REWARDS_TIPS";
const List<int> ticketWishes{2, 0};  // the altar's tab

std::string pageOf(COMMUNITY_TYPE kind) {
  auto app = AppConfig::Instance();
  // The kind is used as the index, so the order here must follow the values of COMMUNITY_TYPE. A
  // kind outside the list gives an empty text, and then no page is opened.
  List<std::string> pages{app->facebookURL, app->DiscordURL, app->InstagramURL, app->RedditURL};
  return pages.hasIndex(int(kind)) ? pages[int(kind)] : "";
}

// Takes the detour through JSON to turn the parameters of a reply into a typed record.
Ref<DAOActivity> recordIn(const NotifyArg& reply) { return read<Ref<DAOActivity>>(toJson(reply.Params)); }

// The data has to be set before the refresh, or the view would draw its former record. Without a
// view nothing happens, so callers can pass one that may be closed.
void showRecord(const Ref<MVCViewBase>& view, const Value& record) {
  if (!view) return;
  view->SetData(record);
  view->Refresh();
}

}  // namespace

CheckInController::CheckInController() = default;
CheckInController::~CheckInController() = default;

void CheckInController::OnRegister() {
  notifier->AddNotify(S2C_WEEK_CHECK_IN, {this, &CheckInController::OnWeekInSuccess})
      .AddNotify(S2C_MONTH_CHECK_IN, {this, &CheckInController::OnMonthCheckInSuccess})
      .AddNotify(SHOW_CHECK_IN, {this, &CheckInController::OnShowCheckIn})
      .AddNotify(CLOSE_ACTIVITY_PANEL, {this, &CheckInController::OnCloseActivity})
      .AddNotify(RELY_ACTIVITY_REWORD, {this, &CheckInController::ShowGetMysteryChest})
      .AddNotify(RELY_UNLOCK_CHEST, {this, &CheckInController::UnlockMysteryChest})
      .AddNotify(REFRESH_WISH_PANEL, {this, &CheckInController::RefreshWishItegral})
      .AddNotify(RELY_WISHING_LOTTERY, {this, &CheckInController::RefreshWishItegral})
      .AddNotify(S2C_COIN_MODIFY, {this, &CheckInController::RefreshActiviPanel})
      .AddNotify(REDDOT_ACTIVITY, {this, &CheckInController::RefreshActiviPanelRedNum})
      .AddNotify(REDDOT_SEVEN_DAY_MISSION, {this, &CheckInController::RefreshActiviPanelRedNum});
  weekCheckInModel = mvc->Find<CheckInModel>();
  functionsModel = mvc->Find<LockedFunctionsModel>();
  tabs_ = make<TabPanels>(viewManager);
  // The answers come later. Until then `isListAwaited` is what the opening tasks below wait on.
  weekCheckInModel->RequestActivityList();
  weekCheckInModel->RequestCompleteActivityList();
}

// The panel

void CheckInController::CheckCheckInPanel() {
  // Must come before the test, which reads the day and the done flag that this brings up to date.
  weekCheckInModel->UpdateWeekCheckIn();
  bool waits =
      !weekCheckInModel->hasDoneWeekCheckIn && weekCheckInModel->weekDay < ActivityRules::daysOfCycle;
  if (!waits || !functionsModel->IsFunctionnUnlocked(FunctionID::FUNCTION_ID_ACTIVITY)) return;
  if (weekCheckInModel->HasActivities()) return openPanel(0);
  // Kept in `opening_` so that a tap by the player can stop this wait and start one of his own.
  opening_ = start(showWhenListed(), EndWith{this});
}

/// Nobody has asked for it. Without a list nothing is said, and the player may be at something else by then.
Task<> CheckInController::showWhenListed() {
  co_await until([this] { return !weekCheckInModel->isListAwaited; });
  // The end of the wait does not mean that there is a list, so it is tested again. The panel then
  // takes its turn as a greeting instead of opening at once.
  if (weekCheckInModel->HasActivities()) InTurn({this, [this] { openPanel(0); }}, Turn::Greeting);
}

// Without parameters the panel simply opens. With a jump point, `level1` is the tab: a closed
// panel opens there, an open one jumps there, and 0 leaves an open panel on its present tab.
// Parameters that hold no jump point are ignored.
void CheckInController::OnShowCheckIn(NotifyArg& arg) {
  if (arg.Params.none()) return ShowActivityPanel();
  auto jump = arg.Params.to<Ref<ConfigJumpPoint>>();
  if (!jump) return;
  if (!activityPanel) return ShowActivityPanel(jump->level1);
  if (jump->level1 != 0) activityPanel->JumpToTab(jump->level1);
}

void CheckInController::ShowActivityPanel(int kind) {
  if (weekCheckInModel->HasActivities()) return openPanel(kind);
  // Stopped first, so that only the wait for the latest wish can open the panel.
  opening_.stop();  // the player taps again
  opening_ = start(openWhenListed(kind), EndWith{this});
}

/// He may have only just come home, or the list has failed since. Until it is there the screen is closed and
/// says so, as for all that he asks for; but a question comes first, and ends his wish.
Task<> CheckInController::openWhenListed(int kind) {
  // A request that is still on its way is not sent a second time.
  if (!weekCheckInModel->isListAwaited) {
    weekCheckInModel->RequestActivityList();
    weekCheckInModel->RequestCompleteActivityList();
  }
  // Stands for this one wish. Lock and unlock must be given the same object, so a new one is made
  // for each call.
  auto wish = make<Object>();
  notifier->SendNotifyImmediately(SCENE_LOCK, wish);
  co_await until([this] { return !weekCheckInModel->isListAwaited || isAsked(); });
  // Sent whether the list has come or a dialog has appeared, since both end the wait and the lock
  // must not outlast it.
  notifier->SendNotifyImmediately(SCENE_UNLOCK, wish);
  // Still awaited here means that a dialog ended the wait: the wish is dropped without a message.
  if (weekCheckInModel->isListAwaited) co_return;
  if (weekCheckInModel->HasActivities()) co_return openPanel(kind);
  logError(noActivities);
  notifier->SendNotify(SHOW_POPUP_MSG, "The activities cannot be shown right now. Please try again later.");
}

bool CheckInController::isAsked() const {
  return viewManager->IsOpen<CommonConfirmDialog>() || viewManager->IsOpen<NetErrorPopupView>();
}

void CheckInController::openPanel(int kind) {
  auto request = viewManager->ShowOnce<ActivityPanel>();
  // The kind travels as the request's data; the handlers are attached in `wirePanel` when the
  // panel starts.
  request->data = kind;
  request->onStart = {this, &CheckInController::wirePanel};
}

void CheckInController::wirePanel(ActivityPanel& panel) {
  // Known from the panel's start on. Before that `activityPanel` is null, so the refreshing
  // methods do nothing.
  activityPanel = &panel;
  panel.OnLock = {this, &CheckInController::OnLock};
  panel.OnCloseView = {this, &CheckInController::CloseView};
  panel.OnChangTab = {this, &CheckInController::OnChangTab};
}

/// The tabs' views go before the panel that they stand in.
void CheckInController::CloseView() {
  notifier->SendNotifyImmediately(HIDE_7DAY_MISSION, true);
  tabs_->Close();
  // The member is emptied before the call begins, so a notification that arrives while the panel
  // closes finds no panel to refresh.
  viewManager->CloseView(std::exchange(activityPanel, nullptr));
  crtView = nullptr;
}

void CheckInController::RefreshActiviPanel() {
  if (activityPanel) activityPanel->Refresh();
}

void CheckInController::RefreshActiviPanelRedNum() {
  if (activityPanel) activityPanel->CheckCanReceive();
}

void CheckInController::tellRedDots() {
  // The controller listens to this notification too: it comes back to `RefreshActiviPanelRedNum`,
  // so an open panel brings its own marks up to date.
  notifier->SendNotify(REDDOT_ACTIVITY, weekCheckInModel->redDotCount());
}

void CheckInController::tell(const std::string& text) {
  notifier->SendNotify(SCENE_SHOWPOPMSG, text);
  logInfo(text);
}

// Its tabs

void CheckInController::OnChangTab(ACTIVITY_TYPE kind) {
  notifier->SendNotify(
      TRACK_EVENT_UI_CLICK, format("activity.tab.{0}", kind), TrackEventUiClick::ONCE_PER_DEVICE);
  // The seven-day mission is no view made by this controller. It is hidden at each change of tab
  // and, for its own tab alone, shown again below, so this must come before the switch.
  notifier->SendNotify(HIDE_7DAY_MISSION, false);
  Ref<Node> parent = activityPanel->SubPanels;
  switch (kind) {
    case DAILY:
      return ShowCheckInPopup(parent);
    case CHEST:
      return ShowChestPanel(parent, recordOf(kind));
    case WISH:
      return ShowWishIntegralPanel(parent, recordOf(kind));
    case COMMUNITY:
      return ShowCommunityPanel(parent, recordOf(kind));
    case SEVENDAYS:
      // There is no view to make here, but the holder must still learn that another tab has been
      // chosen.
      tabs_->Choose(int(kind));
      return notifier->SendNotify(SHOW_7DAY_MISSION);
    default:
      tabs_->Choose(int(kind));
      return OnLock();
  }
}

void CheckInController::OnLock() { notifier->SendNotify(SHOW_POPUP_MSG, "Comming soon!"); }

/// The running record, else the completed one of an activity that goes on showing.
Ref<DAOActivity> CheckInController::recordOf(ACTIVITY_TYPE kind) const {
  auto activity = weekCheckInModel->FindActivityOfTag(ActivityRules::TagOf(kind));
  if (!activity) return {};
  if (auto running = weekCheckInModel->FindDAOActivity(activity->id)) return running;
  // A completed community activity keeps its record whatever its `hideType`; others do so only
  // with 0. A completed chest activity with `hideType` 1 therefore gives none.
  bool goesOnShowing = kind == COMMUNITY || activity->hideType == 0;
  return goesOnShowing ? weekCheckInModel->FindCompleteDAOActivity(activity->id) : nullptr;
}

template <class View>
void CheckInController::showTab(ACTIVITY_TYPE kind, const Ref<Node>& parent, Value data, Action<View&> wire) {
  auto start = [this, wire](View& view) {
    view.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
    wire(view);
  };
  auto request = tabs_->Choose<View>(int(kind), {this, start}, {this, [this] { crtView = tabs_->Chosen(); }});
  if (!request) return showRecord(crtView, data);
  request->parent = parent;
  request->data = std::move(data);
}

void CheckInController::ShowCheckInPopup(const Ref<Node>& parent) {
  // Week and month are brought up to date before the tab is chosen, because the popup gets no data
  // and an existing one is redrawn at once.
  weekCheckInModel->UpdateWeekCheckIn();
  weekCheckInModel->UpdateMonthCheckIn();
  showTab<CheckInPopup>(DAILY, parent, {}, {this, &CheckInController::wireCheckIn});
}

void CheckInController::wireCheckIn(CheckInPopup& view) {
  // Kept so that the replies to a check-in can refresh the panels inside it.
  checkInPopup = &view;
  view.OnWeekCheckIn = {this, &CheckInController::OnWeekCheckIn};
  view.OnMonthCheckIn = {this, &CheckInController::OnMonthCheckIn};
  view.OnShowDesc = {this, &CheckInController::OnShowDesc};
}

void CheckInController::ShowChestPanel(const Ref<Node>& parent, const Ref<DAOActivity>& record) {
  showTab<MysteryChestPanel>(CHEST, parent, record, {this, &CheckInController::wireChests});
}

void CheckInController::wireChests(MysteryChestPanel& view) {
  // Both handlers only send a request. The answers arrive as notifications in
  // `ShowGetMysteryChest` and `UnlockMysteryChest`, which use this reference.
  ChestPanel = &view;
  view.OnReceive = {this, &CheckInController::RequestRewordChest};
  view.OnUnlock = {this, &CheckInController::SendUnlockChest};
}

void CheckInController::ShowWishIntegralPanel(const Ref<Node>& parent, const Ref<DAOActivity>& record) {
  showTab<WishIntegralPanel>(WISH, parent, record, {this, &CheckInController::wireWishes});
}

void CheckInController::wireWishes(WishIntegralPanel& view) {
  wishIntegralPanel = &view;
  view.OnRecevie = {this, &CheckInController::OnReceiveWishRewards};
  // Leads to another panel and leaves the score as it is; claiming goes through
  // `OnReceiveWishRewards`.
  view.OnGoTo = {this, [this] { notifier->SendNotify(SHOW_WISHING_LOTTERY_PANEL, ticketWishes); }};
}

void CheckInController::ShowCommunityPanel(const Ref<Node>& parent, const Ref<DAOActivity>& record) {
  showTab<CommunityPanel>(COMMUNITY, parent, record, {this, &CheckInController::wireCommunity});
}

void CheckInController::wireCommunity(CommunityPanel& view) {
  communityPanel = &view;
  view.OnClaim = {this, &CheckInController::ClaimCommunityRewards};
}

// The week

void CheckInController::OnShowDesc(const std::string& key) { ArenaHelpPanel::Show(key); }

void CheckInController::OnWeekCheckIn(int day) {
  int done = weekCheckInModel->weekDay;
  // Days count on through the cycles. One that is done only gets a message, the one now due is
  // checked in, and for later ones the reward and the day are told.
  if (day <= done) return tell(ToLang("TEXT_WEEK_CHECK_IN_DONE"));
  if (day == weekCheckInModel->newWeekCheckInDay) return weekCheckInModel->WeekCheckin();
  // Back to 1 to 7: day 7 stays 7, day 9 becomes 2 and day 14 becomes 7. Without taking 1 off
  // first, day 7 would become 0.
  int dayOfCycle = (day - 1) % ActivityRules::daysOfCycle + 1;
  auto row = GameConfigMgr::Instance()->FindWeekCheckIn(dayOfCycle, ActivityRules::PoolAfter(done));
  // If the row is missing, the message names just the day.
  std::string reward = row ? ItemFace::Of(row->rewardType, row->rewardId, row->rewardNum).title() + "\n" : "";
  tell(reward + format(ToLang("TEXT_WEEK_CHECK_IN_NOT_REACH"), day));
}

void CheckInController::OnWeekInSuccess(NotifyArg& arg) {
  JsonValue reply = toJson(arg.Params);
  auto awards = read<List<Ref<RewardItem>>>(member(reply, "awardList"));
  CommRewardShowcase::Show(awards.map([](const Ref<RewardItem>& award) {
    return make<AwardInfo>(award->type, award->rewardId, award->rewardAmount);
  }));
  // The popup can be open without its week panel, so both are tested.
  if (checkInPopup && checkInPopup->weekCheckPanel) checkInPopup->weekCheckPanel->Refresh();
  RefreshActiviPanel();
  tellRedDots();
}

// The month

void CheckInController::OnMonthCheckIn(int day) {
  if (weekCheckInModel->IsDoneMonthCheckIn(day)) return tell(ToLang("TEXT_MONTH_CHECK_IN_DONE"));
  // Only the day after the last one done can be next, and the server's date must have reached it.
  // With 3 days done on the 10th, day 4 qualifies; with 10 done, day 11 does not.
  bool isNext = day == weekCheckInModel->monthDay() + 1 && day <= GameContext::Instance()->ServerTime().day();
  if (isNext && weekCheckInModel->HasFreeMonthCheckIn()) return weekCheckInModel->MonthCheckIn(day);
  // The next day without a free check-in left has a price, so the player is asked first.
  if (isNext) return OnMonthCheckInAsk(day);
  auto row = GameConfigMgr::Instance()->FindMonthCheckIn(weekCheckInModel->month(), day);
  // For a day that is neither done nor next, a bundle shows what it contains; other rewards get
  // the message about the day to come.
  if (row->rewardType == RewardCategory::BUNDLE) return OnMothCheckGiftPackageDetail(row);
  tellNotYet(day);
}

void CheckInController::tellNotYet(int day) {
  tell(format(ToLang("TEXT_MONTH_CHECK_IN_NOT_REACH"), day, weekCheckInModel->monthDay() + 1));
}

void CheckInController::OnMonthCheckInAsk(int day) {
  // The price depends on how many late check-ins there have been: after two, the row for the third
  // is looked up. No row means that no further one is on offer, and the day is treated as not
  // reached.
  auto cost = GameConfigMgr::Instance()->FindMonthCheckInCost(weekCheckInModel->lateCheckInCount() + 1);
  if (!cost) return tellNotYet(day);
  auto request = viewManager->ShowOnce<LateCheckInAskPopup>();
  request->data = GameConfigMgr::Instance()->FindMonthCheckIn(weekCheckInModel->month(), day);
  // The request's data holds only the row, so day and price are captured for the answer.
  request->onStart = {this, [this, day, cost](LateCheckInAskPopup& view) { wireQuestion(view, day, cost); }};
}

void CheckInController::wireQuestion(
    LateCheckInAskPopup& question, int day, const Ref<ConfigCheckInCost>& cost) {
  auto row = question.Data().as<Ref<ConfigCheckIn>>();
  question.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
  question.OnYes = {
      this, [this, day, row, cost] {
        viewManager->CloseView<LateCheckInAskPopup>();
        OnLateMonthCheckInYes(day, row, cost);
      }};
  // Filled in by hand, because the view knows the row from its data but not the price.
  question.RefreshView(row, cost);
}

void CheckInController::OnLateMonthCheckInYes(
    int day, const Ref<ConfigCheckIn>&, const Ref<ConfigCheckInCost>& cost) {
  // Having exactly the price is enough. The gems are only compared here, not taken.
  if (mvc->Find<AccountModel>()->GameAccount->gem < cost->gem) return tell(ToLang("TEXT_GEM_NOT_ENOUGH"));
  weekCheckInModel->MonthCheckIn(day);
}

template <class Popup>
void CheckInController::showDay(const Ref<ConfigCheckIn>& row) {
  auto request = viewManager->ShowView<Popup>();
  request->data = row;
  request->onStart = {
      this, [this](MVCViewBase& view) {
        view.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
      }};
}

void CheckInController::OnMothCheckGiftPackageDetail(const Ref<ConfigCheckIn>& row) {
  showDay<MonthCheckInGiftPackagePopup>(row);
}

void CheckInController::OnMonthCheckInSuccess(NotifyArg& arg) {
  // The reply carries just the day; the reward is looked up in the configuration for the model's
  // month.
  showDay<CheckInRewardPopup>(
      GameConfigMgr::Instance()->FindMonthCheckIn(weekCheckInModel->month(), arg.As<int>()));
  if (checkInPopup && checkInPopup->monthCheckPanel) checkInPopup->monthCheckPanel->Refresh();
}

// Chests, the wish track, communities

void CheckInController::SendUnlockChest(const std::string& configId) {
  notifier->SendNotify(ACTIVITY_UNLOCK_CHEST, configId);
}

void CheckInController::UnlockMysteryChest(NotifyArg& arg) {
  auto record = recordIn(arg);
  notifier->SendNotify(TRACK_EVENT_ACTIVITY, CHEST, TrackEventConstants::ACTION_JOIN, 0);
  // The model is updated before the view and the red dots, since the dots are counted from it.
  weekCheckInModel->UpdateDAOActivity(record);
  showRecord(ChestPanel.lock(), record);
  if (ChestPanel) ChestPanel->HideLockEffect();
  tellRedDots();
}

void CheckInController::RequestRewordChest(const std::string& configId) {
  notifier->SendNotify(REQUEST_ACTIVITY_REWORD, configId);
}

void CheckInController::OnReceiveWishRewards(const std::string& id, int index) {
  notifier->SendNotify(REQUEST_CLAIM_WISH_SCORE, id, index);
  notifier->SendNotify(TRACK_EVENT_ACTIVITY, WISH, TrackEventConstants::ACTION_CLAIM, index);
}

void CheckInController::ClaimCommunityRewards(const std::string& id, COMMUNITY_TYPE kind) {
  // The page opens at each tap, also when the reward has been claimed; the completed record only
  // stops another claim.
  if (std::string page = pageOf(kind); !page.empty()) device().openAddress(page);
  if (weekCheckInModel->FindCompleteDAOActivity(id)) return;
  notifier->SendNotify(CheckInModel::REQUEST_CLAIM_COMMUNITY_REWARDS, id, kind);
  notifier->SendNotify(TRACK_EVENT_ACTIVITY, COMMUNITY, TrackEventConstants::ACTION_CLAIM, kind);
}

void CheckInController::ShowGetMysteryChest(NotifyArg& arg) {
  auto record = recordIn(arg);
  // One reply serves three kinds of activity. The record enters the model first, then the
  // definition found by its id decides who shows it. An id without a definition still updates the
  // model and the red dots.
  weekCheckInModel->UpdateDAOActivity(record);
  if (auto activity = weekCheckInModel->FindActivity(record->activityId)) {
    ACTIVITY_TYPE kind = ActivityRules::KindOf(*activity);
    if (kind == COMMUNITY) RelyClaimCommunity(record);
    if (kind == WISH) RelyReceiveWishRewards(record);
    // Runs on as a task, so the red dots are told without waiting for the effect to end.
    if (kind == CHEST) start(openChest(record), EndWith{this});
  }
  tellRedDots();
}

// The record is taken by value because the task outlives the call that starts it.
Task<> CheckInController::openChest(Ref<DAOActivity> record) {
  auto coverChest = [this](bool covered) {
    // Tested at each use, since the panel may close while the effect plays.
    if (!ChestPanel) return;
    ChestPanel->Mask->setActive(covered);
    ChestPanel->RewardChest->node().setActive(!covered);
  };
  showRecord(ChestPanel.lock(), record);
  if (ChestPanel) ChestPanel->HideEffect();
  coverChest(true);
  // The reply's `process` has already moved past the opened chest, hence the 1 taken off: a
  // `process` of 1 plays "ui-treasurechest00_all".
  std::string effect = format("Effect/ui-treasurechest0{0}_all", record->process - 1);
  // The effect plays in the popup layer and not inside the panel. What follows waits for its end,
  // so the chest reappears and the message comes only then.
  co_await CommonEffectMgr::Instance()->Play(effect, viewManager->GetLayer(UILayerName::PopupLayer), Vec3(0));
  coverChest(false);
  ShowPopupMsg(rewardSent);
}

void CheckInController::RelyReceiveWishRewards(const Ref<DAOActivity>& record) {
  weekCheckInModel->UpdateDAOActivity(record);
  // The panel may be closed by now; the red dots and the message below come all the same.
  showRecord(wishIntegralPanel.lock(), record);
  tellRedDots();
  ShowPopupMsg(rewardSent);
}

void CheckInController::RelyClaimCommunity(const Ref<DAOActivity>& record) {
  weekCheckInModel->UpdateDAOActivity(record);
  // Gives the panel the new record if it is still open, as for the wishes.
  showRecord(communityPanel.lock(), record);
  tellRedDots();
  ShowPopupMsg(rewardSent);
}

void CheckInController::RefreshWishItegral() {
  if (wishIntegralPanel) wishIntegralPanel->Refresh();
  // Told even without an open panel, since the count comes from the model and not from the view.
  tellRedDots();
}

}  // namespace Kiv::Controllers
