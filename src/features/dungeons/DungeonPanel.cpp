/*
 * Builds the dungeon list and the page of one kind, and keeps their figures current. Each creates
 * its cells once in OnInitialize; later refreshes rewrite texts and states without building cells
 * again. On the page, createLevels also sets currentSelectItem, on which the entry count, the
 * price and both buttons depend, so it has to run before a refresh or a tap. The page's update
 * hook counts down to the next opening or closing and starts a full refresh when the time is up.
 */
#include "features/dungeons/DungeonPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "core/FuncPanelType.h"
#include "core/GameConstants.h"
#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "features/dungeons/DungeonRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/common.h"

namespace Kiv::UI {

namespace {

constexpr const char* background = "Background/bg-heroList";

void showPurse(const UI::View::UIDungeonScreen& screen, const AccountModel& account) {
  // Energy is a field of the account, whereas keys are an item whose amount is looked up by its
  // config id.
  screen.LabelEnergy->setText(std::to_string(account.GameAccount->curEnergy));
  screen.LabelKey->setText(std::to_string(account.FindItemAmountByConfig(GameConstants::ITEM_DUNGEON_KEY)));
}

}  // namespace

// The list

void DungeonPanel::OnInitialize() {
  // The lambda reads GotoHome at the time of the tap, so the controller may assign the action
  // after this line has run.
  OnTap(CloseBtn, {this, [this] { GotoHome(); }});
  OnTap(BtnEnergyAdd, {this, [this] { OnAddEnergy(); }});
  accountModel = mvc->Find<AccountModel>();
  ShowPicture(Bg, background);

  currentWeek = GameContext::Instance()->ServerTime().weekday();
  // The order is settled here with the server's weekday. Refresh touches just energy and keys and
  // does not sort again.
  for (const Ref<ConfigDungeon>& kind : ByCalendar(GameConfigMgr::Instance()->FindDungeons(), currentWeek)) {
    auto cell = InstantiateViewComponent<DungeonItem>(GetDependency("UI/Dungeon/DungeonItem"), Content);
    cell->OnShowInfo = {this, &DungeonPanel::OnShowInfoOnclik};
    // The data must be set before RefreshWindow, which reads it through shown().
    cell->SetData(kind);
    cell->RefreshWindow();
  }
}

List<Ref<ConfigDungeon>> DungeonPanel::ByCalendar(List<Ref<ConfigDungeon>> kinds, Weekday today) {
  auto place = [today](const Ref<ConfigDungeon>& kind) {
    bool isOpen = IsOpenOn(*kind, today);
    // Pairs compare by their first part, and false sorts before true. A dungeon that closes in 3
    // days gives (false, 3) and comes before one that opens tomorrow with (true, 1).
    return std::pair(!isOpen, isOpen ? GetCloseTime(today, kind) : GetOpenTime(today, kind));
  };
  kinds.sort([&](const auto& a, const auto& b) { return place(a) < place(b); });
  return kinds;
}

int DungeonPanel::GetOpenTime(Weekday today, const Ref<ConfigDungeon>& row) {
  return DaysUntil(true, *row, today);
}

int DungeonPanel::GetCloseTime(Weekday today, const Ref<ConfigDungeon>& row) {
  return DaysUntil(false, *row, today);
}

void DungeonPanel::Refresh() {
  RefreshRes();
  // Sent from here and not from RefreshRes, so a change of coins or items does not report the
  // panel as loaded again.
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::DUNGEON_PANEL);
}

void DungeonPanel::RefreshRes() { showPurse(*this, *accountModel); }

// One kind

void DungeonShowInfoPanel::OnInitialize() {
  // Passes the page itself, because the controller closes the view that it is handed.
  OnTap(CloseBtn, {this, [this] { OnCloseView(*this); }});
  OnTap(BtnGo, {this, &DungeonShowInfoPanel::OnGoWar});
  OnTap(BtnFormation, {this, &DungeonShowInfoPanel::OnGoFormation});
  OnTap(BtnEnergyAdd, {this, [this] { OnAddEnergy(); }});
  accountModel = mvc->Find<AccountModel>();
  // Any level of the kind may arrive here; its sort finds the others. This config stays the same
  // when the player picks another level, which goes into currentSelectItem.
  config = shown();
  EnableUpdateHook();
  ShowPicture(Bg, background);
  // Comes after the model and config are set: it reads the sort from one and the entries left from
  // the other.
  createLevels();
}

/// The hardest level that is unlocked is chosen.
void DungeonShowInfoPanel::createLevels() {
  // Stays 0 when no level is unlocked. Each unlocked level replaces the one before, so the last
  // wins; that is the hardest as long as the levels arrive in rising order.
  int chosen = 0;
  for (const Ref<ConfigDungeon>& level : GameConfigMgr::Instance()->FindDungeons(config->sort)) {
    auto cell = InstantiateViewComponent<DungeonLevelInfoItem>(
        GetDependency("UI/Dungeon/DungeonLevelInfoItem"), Content);
    cell->OnSelect = {this, &DungeonShowInfoPanel::OnSelectClick};
    cell->SetData(level);
    cell->RefreshWindow();
    // Read before the cell is added, so the size equals the index that the cell is about to get.
    if (cell->isOPen) chosen = items.size();
    items.add(cell);
  }
  // Needs at least one level of this sort, since the item is read without a test.
  OnSelectClick(items[chosen]->config);
  scrollTo(chosen);
}

void DungeonShowInfoPanel::scrollTo(int level) {
  constexpr int cellHeight = 151, inSight = 4, cutOff = 42;
  // Number of levels that do not fit in sight; negative for a short list.
  int beyond = items.size() - inSight;
  // With 6 levels beyond is 2: level 1 scrolls to 151, level 2 to 302, and levels 3 to 5 stop at
  // 42 + 302 = 344, the end of the list. With 3 levels the result is negative, and the next line
  // makes it 0.
  int top = level <= beyond ? level * cellHeight : cutOff + beyond * cellHeight;
  Rect::of(*Content).setAnchoredPosition({0, std::max(top, 0)});
}

void DungeonShowInfoPanel::OnSelectClick(const Ref<ConfigDungeon>& row) {
  showEntries(*row);
  TextCostEnergy->setText(PriceText(Currency::ENERGY, row->energyPay));
  for (const Ref<DungeonLevelInfoItem>& cell : items) {
    // Set on all cells, so that the one chosen before loses its box.
    cell->SetSelect(cell->config->id == row->id);
    if (cell->config->id == row->id) currentSelectItem = cell;
  }
}

void DungeonShowInfoPanel::showEntries(const ConfigDungeon& row) {
  // Entries are counted by sort, so the levels of one kind share them.
  int left = accountModel->GetDungeonTimes(row.sort);
  // With 2 of 3 entries left and a bonus of 1, a VIP reads 2/3+1 and others read 2/3.
  std::string count = format("{0}/{1}", left, row.dailyFrequency);
  TextVip->setActive(accountModel->IsVip());
  if (accountModel->IsVip())
    count += format("+{0}", GameConfigMgr::Instance()->GlobalParam(ConfigConstants::VIP_ADD_DUNGEON_COUNT));
  else
    TextTimes->node().setLocalPosition({377, -334.9f, 0});
  TextTimes->setText(
      format(ToLang(left < 1 ? "TEXT_QUEST_DUNGEON_UI_TIMES_2" : "TEXT_QUEST_DUNGEON_UI_TIMES_1"), count));
}

void DungeonShowInfoPanel::Refresh() {
  RefreshRes();
  showCalendar();
}

/// Entries come back with a new day, and a VIP has more of them.
void DungeonShowInfoPanel::RefreshRes() {
  showPurse(*this, *accountModel);
  showEntries(*currentSelectItem->config);
  TextCostEnergy->setText(PriceText(Currency::ENERGY, currentSelectItem->config->energyPay));
}

void DungeonShowInfoPanel::showCalendar() {
  Weekday today = GameContext::Instance()->ServerTime().weekday();
  // Kept for mayEnter, which goes by this value and not by the clock.
  isOpen = IsOpenOn(*config, today);
  NextCloseDay = GetCloseTime(today, config);
  NextOpenDay = GetOpenTime(today, config);
  // Shares the list cell's calculation, so both countdowns end at the same midnight.
  change_ = UI::DungeonItem::GetNextRefreshTime(isOpen ? NextCloseDay : NextOpenDay);

  effectParent->setActive(isOpen);
  LevelBg->ChangeClipByIndex(isOpen ? 1 : 0);
  ObtainItemClip->ChangeClipByIndex(config->sort - 1);
  TextName->setText(config->name);
  TextCloseOrOpen->setText(
      ToLang(isOpen ? "TEXT_QUEST_DUNGEON_UI_CLOSETIME" : "TEXT_QUEST_DUNGEON_UI_OPENTIME"));
  ShowOpenDays(*Open, *config);
}

int DungeonShowInfoPanel::GetOpenTime(Weekday today, const Ref<ConfigDungeon>& row) {
  return DaysUntil(true, *row, today);
}

int DungeonShowInfoPanel::GetCloseTime(Weekday today, const Ref<ConfigDungeon>& row) {
  return DaysUntil(false, *row, today);
}

void DungeonShowInfoPanel::OnUpdate() {
  // A full refresh, because the new day changes the calendar as well as the entries.
  if (config && !ShowTimeUntil(*TextTime, change_)) Refresh();
}

void DungeonShowInfoPanel::OnGoWar() {
  // Covers just the lock and the calendar; the controller tests the costs after this.
  if (mayEnter()) OnGo(currentSelectItem->config);
}

void DungeonShowInfoPanel::OnGoFormation() {
  if (mayEnter()) OnFormation(currentSelectItem->config);
}

/// Tells why not. The dungeon may have closed while this page was open.
bool DungeonShowInfoPanel::mayEnter() const {
  // The lock is named before the calendar, so a locked level on a closed day brings one message.
  if (!currentSelectItem->isOPen)
    Ask::Tell(LevelLockText(*currentSelectItem->config));
  else if (!isOpen)
    Ask::Tell("TEXT_QUEST_DUNGEON_UI_OPEN");
  return currentSelectItem->isOPen && isOpen;
}

}  // namespace Kiv::UI
