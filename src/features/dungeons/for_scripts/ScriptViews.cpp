/*
 * Gives the script-opened dungeon views their behaviour: taps go out through the actions that the
 * opener has set, and SetData fills the entrance from the config. Both GetDrop methods take the
 * drop row by the weekday of the server's clock, not the device's.
 */
#include "features/dungeons/for_scripts/ScriptViews.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "core/GameContext.h"
#include "features/dungeons/DungeonRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/common.h"

namespace Kiv::UI {

namespace {

int dropOfToday(const ConfigDungeon& dungeon) {
  return DropOn(dungeon, GameContext::Instance()->ServerTime().weekday());
}

}  // namespace

void DungeonIslandEnter::OnInitialize() {
  OnTap(BtnClose, {this, [this] { OnClose(*this); }});
  OnTap(BtnGo, {this, &DungeonIslandEnter::_OnEnter});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::DUNGEON_PANEL);
}

void DungeonIslandEnter::SetData(int id, StageLevel level) {
  this->level = level;
  config = GameConfigMgr::Instance()->FindDungeon(id);
  ShowPicture(BossPic, format("Background/dungeon_{0}", config->id));
  // The node's name doubles as the key of the title text: a config name "X" at EASY gives
  // "X_EASY". The name has to be set before the next line reads it back.
  node().name = config->name + GetSuffix(level);
  Name->setText(ToLang(node().name));
  Desc->setText(ToLang(config->desc + GetSuffix(level)));
  items.Show(*this, GetDependency(ItemBoxLayout), Rewards, GetDrop(config));
}

std::string DungeonIslandEnter::GetSuffix(StageLevel level) {
  if (level == StageLevel::EASY) return "_EASY";
  return level == StageLevel::NORMAL ? "_NORMAL" : "_HARD";
}

int DungeonIslandEnter::GetDrop(const Ref<ConfigDungeon>& lvl) { return dropOfToday(*lvl); }

void DungeonIslandItem::OnInitialize() { OnTap(BtnGo, {this, &DungeonIslandItem::OnGo}); }

void DungeonIslandItem::OnGo() {
  // Progress is checked before the opening day, so a player who fails both is told only about
  // progress.
  if (!isActive) return Ask::Tell("TEXT_QUEST_DUNGEON_UI_NOT_ACTIVE");
  if (!isOpen) return Ask::Tell("TEXT_QUEST_DUNGEON_UI_OPEN");
  OnOpen(cfg->id);
}

void DungeonIslandItem::RefreshTime() {
  // While the dungeon is closed, the label keeps the text it had.
  if (isOpen) LblTips->setText(RefreshTimeText());
}

void DungeonLevelItem::OnInitialize() {
  OnTap(BtnGo, {this, &DungeonLevelItem::_OnFight});
  OnTap(BtnFormation, {this, [this] { OnFormation(config->id, level); }});
  items.add(BindViewComponent<UI::CommonSimpleBox>(CommonSimpleBox));
}

int DungeonLevelItem::GetDrop(const Ref<ConfigDungeon>& lvl) { return dropOfToday(*lvl); }

}  // namespace Kiv::UI
