/*
 * Lists the attacks on the player's guards and offers revenge for those he lost. The panel filters
 * and sorts the entries before it fills the scroller, whose rows each draw one entry. A tap on a
 * row's button goes through the row's action to the panel's, which carries it to the owner.
 */
#include "features/arena/DefenseLogPanel.h"

#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "features/arena/ArenaRules.h"
#include "ui/widgets/ChosenName.h"

namespace Kiv::UI {
namespace {

enum Result { Fell = 0, Held = 1 };
enum Status { Closed = 0, CanBeAvenged = 1 };

}  // namespace

void DefenseLogPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
  TxtTop->setText(ToLang("TEXT_ARENA_DEFENSE_NULL_LOG"));
  BlankPanel->setActive(Data().none());
  // Without data the scroller is never set up; only the blank panel and its text are shown.
  if (Data().none()) return;
  defenseLogDatas = Data().as<List<Ref<DefenseLogData>>>();
  SortDefenseLogData();
  ItemScroller->ItemPrototype<DefenseLogItem>();
  ItemScroller->OnItemInit.set({this, &DefenseLogPanel::OnDefenseLogItemActive});
  InitScrollview();
}

void DefenseLogPanel::SortDefenseLogData() {
  using Entry = Ref<DefenseLogData>;
  // Null entries go too. An attack that was held stays whatever its status.
  defenseLogDatas.removeWhere([](const Entry& each) {
    return !each || (each->result == Fell && each->status == Closed);
  });
  // Sorting comes after the removal because the comparison reads both entries without a null
  // check.
  defenseLogDatas.sort([](const Entry& a, const Entry& b) { return a->timeAt > b->timeAt; });
}

void DefenseLogPanel::OnDefenseLogItemActive(IUIScrollItem& cell) {
  // The row calls the panel's action at the time of the tap, so the panel's handler may be set
  // after the rows exist.
  static_cast<DefenseLogItem&>(cell).OnRevebge = {
      this, [this](const std::string& attacker, const std::string& id) { OnRevebge(attacker, id); }};
  cell.Refresh();
}

void DefenseLogItem::OnInitialize() { OnTap(RevengeBtn, {this, &DefenseLogItem::OnRevengeBtn}); }

void DefenseLogItem::RefreshView() {
  auto entry = defenseLogData;
  if (!entry) return;
  ShowChosenName(TextName, entry->attackerName);
  SetLevel(*TextLevel, entry->attackerLvl);
  TextPoint->setText(format(ToLang("TEXT_ARENA_INFO_POINTS"), entry->attackerScore));
  InitArenaPlayer();
  // The result doubles as the clip index: 0 for Fell, 1 for Held.
  WinOrLose->ChangeClipByIndex(entry->result);
  ButtonExtentions::SetActive(RevengeBtn, entry->result == Fell && entry->status == CanBeAvenged);
  ImageWin->setActive(entry->result == Held);
  SetTime();
}

void DefenseLogItem::InitArenaPlayer() {
  arenaPlayers.Fill(*this, Ref<Node>(ArenaPlayerTemplate), HeroGrid, defenseLogData->heroes);
  for (int i = 0; i < arenaPlayers.size(); ++i) arenaPlayers[i]->Index = i;
}

void DefenseLogItem::SetTime() {
  // Both times are in milliseconds, as AgoText expects.
  TextDays->setText(ArenaRules::AgoText(GameContext::Instance()->ServerTimeMills() - defenseLogData->timeAt));
}

}  // namespace Kiv::UI
