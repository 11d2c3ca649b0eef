/*
 * Fills the cells for a kind of dungeon and for a level, and supplies the day strip and countdown
 * that the page uses too. A dungeon cell derives from server time whether it is open and at which
 * midnight that changes; its update hook rewrites the countdown and refreshes the cell once the
 * time is up. A level cell draws its monsters and rewards and turns gray while locked. A tap on a
 * closed or locked cell brings a message, otherwise the config goes to the owner.
 */
#include "features/dungeons/DungeonItem.h"

#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "features/dungeons/DungeonRules.h"
#include "ui/common.h"

namespace Kiv::UI {

void ShowOpenDays(const Node& strip, const ConfigDungeon& dungeon) {
  for (int day = 0; day < 7; ++day) {
    auto mark = strip.child(format("Open{0}", day));
    // Days missing from a short schedule count as closed.
    mark->setActive(dungeon.openTime.hasIndex(day) && dungeon.openTime[day] == 1);
    // Nodes count from 0 but text keys from 1: Open0 reads TEXT_QUEST_UI_DAY_1.
    mark->child("Text")->component<Text>()->setText(format("TEXT_QUEST_UI_DAY_{0}", day + 1));
  }
}

bool ShowTimeUntil(Text& label, DateTime end) {
  // Whole seconds, and never below zero: 999 ms left gives 0, and so does a date in the past.
  int left = int(std::max<int64_t>(end.msSince(GameContext::Instance()->ServerTime()) / 1000, 0));
  auto two = &DungeonItem::unitformat;
  // Hours are not wrapped into days: 93784 seconds read 26:03:04.
  label.setText(format("{0}:{1}:{2}", two(left / 3600), two(left / 60 % 60), two(left % 60)));
  return left > 0;
}

// A kind of dungeon

void DungeonItem::OnInitialize() {
  EnableUpdateHook();
  OnTap(BtnOpen, {this, &DungeonItem::OnShowInfoOnclick});
}

void DungeonItem::RefreshWindow() {
  config = shown();
  if (!config) return;
  // Has to come first: the lines below read isOpen, and Timer counts towards the date set here.
  DungeonIsOpen();
  effectParent->setActive(isOpen);
  Lock->setActive(!isOpen);
  Bg->ChangeClipByIndex(isOpen ? 1 : 0);
  // Sorts count from 1, clips from 0.
  ObtainItemClip->ChangeClipByIndex(config->sort - 1);
  TextName->setText(config->name);
  TextCloseOrOpen->setText(
      ToLang(isOpen ? "TEXT_QUEST_DUNGEON_UI_CLOSETIME" : "TEXT_QUEST_DUNGEON_UI_OPENTIME"));
  ShowOpenWeek();
}

/// The date is kept: days that are counted from today would move on with every midnight.
void DungeonItem::DungeonIsOpen() {
  Weekday today = GameContext::Instance()->ServerTime().weekday();
  isOpen = IsOpenOn(*config, today);
  // Just the count for the coming change is renewed; the other keeps its old value.
  int& days = isOpen ? NextCloseDay : NextOpenDay;
  days = DaysUntil(!isOpen, *config, today);
  change_ = GetNextRefreshTime(days);
}

DateTime DungeonItem::GetNextRefreshTime(int day) {
  // The time of day is cut off after the days are added: 15:30 on the 10th plus 2 gives 00:00 on
  // the 12th.
  return GameContext::Instance()->ServerTime().plusDays(day).date();
}

void DungeonItem::Timer() {
  if (config && !ShowTimeUntil(*TextTime, change_)) RefreshWindow();
}

void DungeonItem::OnShowInfoOnclick() {
  if (!isOpen) return Ask::Tell("TEXT_QUEST_DUNGEON_UI_OPEN");
  OnShowInfo(config);
}

// One of its levels

void DungeonLevelInfoItem::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  OnTap(BtnBg, {this, &DungeonLevelInfoItem::OnSelectOnclick});
}

void DungeonLevelInfoItem::RefreshWindow() {
  config = shown();
  TextLevel->setText(format(ToLang("TEXT_DUNGEON_LEVEL"), config->hard));
  CreateMonsterHead();
  CreateCommonItemBox();
  SetLevelOpen();
}

void DungeonLevelInfoItem::CreateMonsterHead() {
  monsterHeadItems.Fill(*this, Ref<Node>(MonsterHeadItemTemplate), MonsterHeadGrid, GetMonsterIds());
}

void DungeonLevelInfoItem::CreateCommonItemBox() {
  commonItemBoxes.Show(*this, Ref<Node>(CommonItemBoxTemplate), ItemContent, config->dropId);
}

void DungeonLevelInfoItem::SetLevelOpen() {
  // The page reads this flag right after RefreshWindow to choose its first level.
  isOPen = IsLevelUnlocked(*accountModel->GameAccount, *config);
  SetGray(!isOPen);
}

void DungeonLevelInfoItem::SetGray(bool isGray) {
  // Not among the bound nodes, so it is looked up by name and may be missing.
  if (auto lock = node().child("Lock")) lock->setActive(isGray);
  UIComponentExtensions::DOGray(ImageTitle, isGray);
  Rect::of(*ItemContent).setGray(isGray);
  Rect::of(*MonsterHeadGrid).setGray(isGray);
}

void DungeonLevelInfoItem::OnSelectOnclick() {
  if (!isOPen) return Ask::Tell(LevelLockText(*config));
  OnSelect(config);
}

}  // namespace Kiv::UI
