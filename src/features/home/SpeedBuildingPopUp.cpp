/*
 * Shows the time left for a building or a schedule, with a list of ways to shorten it. A subject
 * set through Value gives the end time and the total; the update hook then derives the countdown,
 * the gem price and the bar from them. The rows only report finish, use or buy, and the pop-up
 * adds its subject before it passes the report on. At the end time it closes itself and calls
 * OnBuildFinish.
 */
#include "features/home/SpeedBuildingPopUp.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ConfigConstants.h"
#include "core/FuncPanelType.h"
#include "core/UtilTools.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

constexpr float barTime = 0.3f;

// One way

void SpeedBuildingItem::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  // Keeps at least one second for a gem, so that a setting of zero or less never reaches the price
  // calculation.
  PARSE = std::max(GameConfigMgr::Instance()->GlobalParam(ConfigConstants::SPPED_UP_GEM_SECOND), 1);
}

void SpeedBuildingItem::OnInitialize() {
  OnTap(ButtonFinish, {this, &SpeedBuildingItem::finish});
  OnTap(ButtonUse, {this, &SpeedBuildingItem::use});
  OnTap(ButtonBuy, {this, &SpeedBuildingItem::buy});
  OnTap(root(), {this, &SpeedBuildingItem::Click});
}

void SpeedBuildingItem::finish() {
  Click();
  OnFinish(finishPrice);
}

void SpeedBuildingItem::use() {
  Click();
  OnUse(data->item);
}

void SpeedBuildingItem::buy() {
  Click();
  OnBuy(data->item);
}

void SpeedBuildingItem::SetData(engine::Value value) {
  // Read before the next line, which moves the value away.
  data = value.to<Ref<SpeedBuildItemData>>();
  IUIScrollItem::SetData(std::move(value));
}

void SpeedBuildingItem::RefreshView() {
  if (!data) return;
  bool isGem = data->type == SpeedBuildType::USE_GEM;
  // A gem row carries no item, so each use of data->item in this method first has to ask for the
  // type.
  int amount = isGem ? 0 : accountModel->FindItemAmountByConfig(data->item->id);
  PanelPrice->setActive(isGem);
  AmountBg->setActive(!isGem);
  ButtonFinish->node().setActive(isGem);
  ButtonUse->node().setActive(amount > 0);
  ButtonBuy->node().setActive(!isGem);
  ShowIcon(ImgIcon, isGem ? int(Currency::GEM) : data->item->icon);
  TextName->setText(isGem ? "TEXT_INSTANTLY_SPEED_NAME" : data->item->nameKey);
  TextDetail->setText(isGem ? "TEXT_INSTANTLY_SPEED_DESC" : data->item->descKey);
  LabelCount->setText(format("<color={0}>{1}</color>", amount > 0 ? "#ffffff" : "#ff0000", amount));
  RefreshGem();
}

void SpeedBuildingItem::RefreshGem() {
  if (!data || data->type != SpeedBuildType::USE_GEM) return;
  // The price is kept as well as shown, because finish() reports this very number.
  finishPrice = BuildingRules::GemPrice(data->lastTime, PARSE);
  TextPrice->setText(PriceText(Currency::GEM, finishPrice));
}

// The pop-up

void SpeedBuildingPopUp::OnInitialize() {
  OnTap(ButtonClose, {this, &SpeedBuildingPopUp::OnCloseClick});
  ItemScroller->ItemPrototype<SpeedBuildingItem>();
  // Has to be attached before InitScrollview fills the list, so that the cells made for it get
  // their handlers.
  ItemScroller->OnItemInit.add({this, &SpeedBuildingPopUp::OnSpeedBuildItemActive});
  ImgProgress->setFillAmount(0);
  data = Data().to<Ref<Object>>();
  InitScrollview();
  EnableUpdateHook();
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::SPEED_BUILD_PANEL);
}

void SpeedBuildingPopUp::OnOpen() { ItemScroller->Scroller()->movement = ScrollView::Movement::Free; }

void SpeedBuildingPopUp::OnShown() { ItemScroller->Scroller()->movement = ScrollView::Movement::Elastic; }

void SpeedBuildingPopUp::Value(const Ref<Object>& subject) {
  data = subject;
  RefreshView();
}

int SpeedBuildingPopUp::Subject() const {
  auto build = data.to<DAOBuild>();
  return build ? build->id : 0;
}

void SpeedBuildingPopUp::InitScrollview() {
  // The gem row is the member gems_ itself, so UpdateUITime can change its seconds without
  // searching the list.
  Rows rows{gems_};
  for (const Ref<ConfigItem>& item :
       GameConfigMgr::Instance()->FindItems(GlobalCategory::GOODS_SPEEDUP, 0, {}, 0)) {
    auto row = rows.add(make<SpeedBuildItemData>());
    row->type = SpeedBuildType::USE_ITEM;
    row->item = item;
  }
  SortSpeedBuildItemDataById(rows);
  ItemScroller->Fill(rows);
}

/// Gems first, then the items that the player has, then the others as they are.
void SpeedBuildingPopUp::SortSpeedBuildItemDataById(Rows& rows) const {
  auto account = mvc->Find<AccountModel>();
  // If the player has items 12 and 7 but not 5, the order is gems, 7, 12, 5.
  rows.sortBy([&](const Ref<SpeedBuildItemData>& row) {
    if (row->type == SpeedBuildType::USE_GEM) return INT_MIN;
    return account->FindItemAmountByConfig(row->item->id) > 0 ? row->item->id : INT_MAX;
  });
}

void SpeedBuildingPopUp::OnSpeedBuildItemActive(LumoSDK::UI::IUIScrollItem& cell) {
  auto& row = static_cast<SpeedBuildingItem&>(cell);
  // The handlers read data when they are called, so a subject set later through Value counts for
  // existing cells too. For a schedule, OnBuy gets a null building.
  row.OnFinish = {this, [this](int price) { OnFinish(data, price); }};
  row.OnUse = {this, [this](const Ref<ConfigItem>& used) { OnUse(data, used); }};
  row.OnBuy = {this, [this](const Ref<ConfigItem>& wanted) { OnBuy(wanted, data.to<DAOBuild>()); }};
}

void SpeedBuildingPopUp::RefreshView() {
  if (auto build = data.to<DAOBuild>()) {
    auto kind = GameConfigMgr::Instance()->FindBuild(build->configId);
    BuildLevel->setText(format(ToLang("{0} Lv.{1}"), ToLang(kind->name), build->level + 1));
    if (auto next = BuildingRules::NextRow(kind, build->level)) totalSec = next->time;
    timeAt = build->timeAt;
  } else if (auto schedule = data.to<DAOSchedule>()) {
    BuildLevel->setText("");
    timeAt = schedule->timeAt;
    // A schedule brings no total here, so the longest remainder seen stands for it: opened at 600
    // seconds and refreshed at 400, the total stays 600.
    totalSec = std::max(totalSec, int(BuildingRules::SecondsUntil(timeAt)));
  }
  // Forgets the last count, so that UpdateUITime writes the text, price and bar anew even if the
  // same second is left.
  shownSeconds_ = -1;
  for (const auto& row : ItemScroller->GetItems()) row->Refresh();
  UpdateUITime();
}

void SpeedBuildingPopUp::OnUpdate() {
  if (data) UpdateUITime();
}

// Runs at each update, but the text, the price and the bar's target change only with the second.
// The new seconds must be in gems_ before RefreshGem reads them. The end is tested against the
// server's clock in milliseconds, not against the rounded count.
void SpeedBuildingPopUp::UpdateUITime() {
  if (ended_) return;
  int64_t left = BuildingRules::SecondsUntil(timeAt);
  if (std::exchange(shownSeconds_, left) != left) {
    LeaveTime->setText(UITools::formatUITimeHHMMSS(left));
    gems_->lastTime = saturated(double(left));
    if (auto first = ItemScroller->GetItemByIndex(0)) static_cast<SpeedBuildingItem&>(*first).RefreshGem();
    fillAmount = BuildingRules::Progress(left, totalSec);
  }
  if (fillAmount != ImgProgress->fillAmount()) ShowProgressAnim();
  if (ServerTimeMills() >= timeAt) end();
}

void SpeedBuildingPopUp::ShowProgressAnim() {
  // One movement runs at a time. If the target changes meanwhile, the bar still differs from it
  // when OnFillComplete clears the flag, and the next update starts another.
  if (std::exchange(shown, true)) return;
  tween(Ref<Image>(ImgProgress), &Image::fillAmount, &Image::setFillAmount, fillAmount, barTime)
      .onDone({this, &SpeedBuildingPopUp::OnFillComplete});
}

void SpeedBuildingPopUp::end() {
  // Set first, so that an update during the closing can't end it twice. The handler is copied
  // because it is called after the close, when the members should no longer be relied on.
  ended_ = true;
  auto finished = OnBuildFinish;
  OnCloseClick();
  finished();
}

}  // namespace Kiv::UI
