/*
 * Builds the team screen for one deploy type and keeps its lists, tabs, pages and buttons in step.
 * OnInitialize makes the places, then the cards of the saved team, then the lists and tabs;
 * RefreshView later fills the lists from the account and sets the buttons. The cards of the team
 * and of the lists share goBattleItem, so after a change in the team the list cards have to be
 * refreshed to show it. The open tab and the current page decide together what is seen, and turnTo
 * keeps the page in range.
 */
#include "features/teams/FormationPanel.h"

#include "core/UtilTools.h"
#include "features/teams/TeamModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 38;  // of this panel
// The padding of the lists and the page numbers both rest on this.
constexpr int perPage = 9;
constexpr int arenaPicture = 1;

/// What the panel offers for a kind of battle.
struct Mode {
  DeployType type;
  const char* title;
  const char* go;
  // Picks the clip of ImgPay and, where it equals arenaPicture, the currency of the price as well.
  int payPicture;
  bool canGo, hasTowerGo, hasTowerHelp;
};
// clang-format off
constexpr Mode modes[] = {
  {DeployType::PVE_POS,             "TEXT_DEPLOY_TYPE_PVE",          "TEXT_GO",    0, true,  false, false},
  {DeployType::PVP_POS_TYPE_ATTACK, "TEXT_DEPLOY_TYPE_PVP_ATTACK",   "TEXT_MATCH", 1, true,  false, false},
  {DeployType::PVP_POS_TYPE_GUARD,  "TEXT_DEPLOY_TYPE_PVP_DEFENSE",  "TEXT_MATCH", 1, false, false, false},
  {DeployType::PVE_CLIMB_TOWER,     "TEXT_DEPLOY_TYPE_PVE",          "TEXT_MATCH", 0, false, true,  true},
  {DeployType::CLAN_HUNTING,        "TEXT_DEPLOY_TYPE_CLAN_HUNTING", "TEXT_MATCH", 0, true,  true,  false},
  {DeployType::DUNGEON,             "TEXT_DEPLOY_TYPE_PVE",          "TEXT_MATCH", 0, true,  false, false},
};
// clang-format on

const Mode& modeOf(DeployType type) {
  // A type without a row gets the last one, so the order of the table matters at its end.
  auto found = std::ranges::find(modes, type, &Mode::type);
  return found != std::end(modes) ? *found : std::end(modes)[-1];
}

}  // namespace

void FormationPanel::OnInitialize() {
  currentDeployType = shown();
  accountModel = mvc->Find<AccountModel>();
  // Needed before the team and the lists are set up, since both make their cards from it.
  itemTemplate = GetDependency("UI/Formation/FormationHeroItem");
  ShowPicture(Bg, "Background/bg-heroList");
  OnTap(BtnReturn, {this, &FormationPanel::OnReturnClick});
  OnTap(BtnGo, {this, &FormationPanel::OnGoBattleClick});
  OnTap(BtnTowerGo, {this, &FormationPanel::OnGoBattleClick});
  OnTap(BtnBuff, {this, &FormationPanel::OnViewBuffClick});
  OnTap(BtnAddHp, {this, &FormationPanel::OnAddHpClick});
  OnTap(RightPage, {this, &FormationPanel::OnRigthPageClick});
  OnTap(LeftPage, {this, &FormationPanel::OnLeftPageClick});
  // The order gives the places their numbers: Slot1 becomes Slots[0], which goes with cards[0] and
  // the first id of a saved team.
  for (const Child<Image>* slot : {&Slot1, &Slot2, &Slot3, &Slot4, &Slot5, &Slot6}) {
    Slots.add(&(*slot)->node());
    OnTap(Slots.last(), {this, &FormationPanel::tellHowToArrange});
  }

  goBattleItem->moveItem = BindViewComponent<FormationHeroItem>(FormationHeroMoveItem);
  FormationHeroMoveItem->setActive(false);
  SelectBg->setActive(false);
  HideSelectBox();
  // The team comes before the lists, whose cards ask it whether their unit is placed.
  InitGoBattleItem();
  InitUIScrollView();
  InitToggleMgr();
}

/// The answer to a tap on a hero or a free place.
void FormationPanel::tellHowToArrange() { Ask::Tell("Drag heroes to their places, or back to the list."); }

void FormationPanel::InitToggleMgr() {
  toggleMgr = make<ToggleMgr>(TabGroup.all());
  // Set before the first tab is activated, so that this one goes through OnTabChange, too.
  toggleMgr->OnActive = {this, &FormationPanel::OnTabChange};
  toggleMgr->Active(TabGroup[initTabIndex]);
}

void FormationPanel::InitUIScrollView() {
  for (auto* list : {&HeroScrollView, &NpcScrollView}) {
    (*list)->ItemPrototype<FormationHeroItem>();
    // A list that brings its own template keeps it.
    if (!(*list)->ItemTemplate) (*list)->ChangeItemTemplate(itemTemplate);
    OnTap(&(*list)->node(), {this, &FormationPanel::tellHowToArrange});
  }
  HeroScrollView->OnItemInit.set({this, &FormationPanel::OnHeroItemActive});
  NpcScrollView->OnItemInit.set({this, &FormationPanel::OnNpcItemActive});
}

void FormationPanel::initListCard(IUIScrollItem& cell) {
  auto& card = dynamic_cast<FormationHeroItem&>(cell);
  card.goBattleItem = goBattleItem;
  card.OnBeginDragHandle = {this, &FormationPanel::RightBeginDragHandle};
  card.OnDragHandle = {this, &FormationPanel::RightDragHandle};
  card.OnEndDragHandle = {this, &FormationPanel::RightEndDragHandle};
  card.MoveItem = FormationHeroMoveItem;
  card.SetDeployType(currentDeployType);
  // Comes last, because RefreshView reads the team and the deploy type set above.
  card.Refresh();
}

/// The saved team. Whoever is not with the player any more leaves a free place.
void FormationPanel::InitGoBattleItem() {
  // Entry 0 belongs to place 0 and so on; the loop needs an entry for each place.
  Team saved = mvc->Find<FormationModel>()->GetTeam(currentDeployType);
  List<Ref<DAOHero>> all = units(Heroes);
  all.addAll(units(Npcs));
  for (int slot = 0; slot < Slots.size(); ++slot) {
    auto unit = all.find([&](const Ref<DAOHero>& each) { return each->id == saved[slot]; });
    if (unit) CreateGoBattleItem(itemTemplate, unit, Slots[slot], slot);
  }
}

void FormationPanel::OnShown() { NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber); }

void FormationPanel::ShowWaysOut(bool show) {
  BtnReturn->node().setActive(show);
  // Showing the ways out again doesn't bring back a button that the mode doesn't have.
  BtnGo->node().setActive(show && modeOf(currentDeployType).canGo);
}

void FormationPanel::RefreshView() {
  InitHeroAndNpcData();
  InitFunctionButton();
  // Runs after the lists are filled, so a page that no longer exists is pulled back to the last
  // one.
  turnTo(currentPage);
}

void FormationPanel::InitHeroAndNpcData() {
  for (int tab : {Heroes, Npcs}) {
    auto rows = units(tab);
    // 10 units give (10 + 8) / 9 = 2 pages and 18 rows. No units still give one page of 9 empty
    // rows.
    rows.resize(std::max((rows.size() + perPage - 1) / perPage, 1) * perPage);  // whole pages
    (tab == Npcs ? NpcScrollView : HeroScrollView)->Fill(rows);
  }
  if (auto more = NpcScrollView->node().child("More")) more->setActive(units(Npcs).empty());
}

void FormationPanel::InitFunctionButton() {
  const Mode& mode = modeOf(currentDeployType);
  FormationTypeText->setText(mode.title);
  BtnBattleText->setText(mode.go);
  ImgPay->ChangeClipByIndex(mode.payPicture);
  BtnGo->node().setActive(mode.canGo);
  BtnTowerGo->node().setActive(mode.hasTowerGo);
  BtnBuff->node().setActive(mode.hasTowerHelp);
  BtnAddHp->node().setActive(mode.hasTowerHelp);
}

void FormationPanel::SetCostEnegy(int pay) {
  // The picture decides the currency, so a new arena mode needs arenaPicture in its row.
  bool isOfArena = modeOf(currentDeployType).payPicture == arenaPicture;
  std::string price = PriceText(isOfArena ? Currency::PVP_ENERGY : Currency::ENERGY, pay);
  TextEnergy->setText(price);
  if (auto ofTower = BtnTowerGo->node().child("TextEnergy"))
    ofTower->component<engine::Text>()->setText(price);
  TextEnergy->node().setActive(pay > 0);
  ImgPay->node().setActive(pay > 0);
}

void FormationPanel::RefreshRightItemSelectStatus() {
  // Both lists, since a drop can change a unit whose tab is hidden.
  for (auto& list : {Ref<UIScroller>(HeroScrollView), Ref<UIScroller>(NpcScrollView)})
    for (auto& card : list->GetAllItems()) card->Refresh();
}

void FormationPanel::RefreshLeftItemStatus() {
  for (auto& card : goBattleItem->cards)
    if (card) card->Refresh();
}

// Tabs and pages

List<Ref<DAOHero>> FormationPanel::units(int tab) const {
  DAOGameAccount& account = *accountModel->GameAccount;
  if (tab == Heroes) return account.heros;
  return account.npcs.map([](const Ref<DAONPC>& npc) { return Ref<DAOHero>(npc); });
}

void FormationPanel::OnTabChange(const Ref<UIToggle>&, int index) {
  // Set first, because the number of pages below is counted from the units of this tab.
  initTabIndex = index;
  HeroScrollView->node().setActive(index == Heroes);
  NpcScrollView->node().setActive(index == Npcs);
  currentPage = 0;
  RefreshPage();
}

void FormationPanel::RefreshPage() {
  for (auto* list : {&HeroScrollView, &NpcScrollView}) (*list)->SetNormalizedPosition(1, 1);
  RefreshPageButton();
}

// Counted from 0: 9 units give 8 / 9 = 0, 10 give 9 / 9 = 1, and none give 0.
int FormationPanel::lastPage() const { return std::max((units(initTabIndex).size() - 1) / perPage, 0); }

void FormationPanel::HeroItemInPage(int tabIndex, const std::string& id) {
  int index = units(tabIndex).indexWhere([&](const Ref<DAOHero>& unit) { return unit->id == id; });
  // The unit at index 20 is on page 20 / 9 = 2; an unknown id keeps the current page. It is the
  // list of the open tab that turns, so tabIndex has to be that tab.
  turnTo(index < 0 ? currentPage : index / perPage);
}

void FormationPanel::turnTo(int page) {
  int last = lastPage();
  // The page buttons pass currentPage plus or minus 1 unchecked and rely on this clamp.
  currentPage = std::clamp(page, 0, last);
  // The position runs from 1 at the first page to 0 at the last: with last = 2 the pages stand at
  // 1, 0.5 and 0. A single page stays at 1, which avoids dividing by zero.
  list()->SetNormalizedPosition(last > 0 ? 1 - float(currentPage) / float(last) : 1, 1);
  RefreshPageButton();
}

void FormationPanel::RefreshPageButton() {
  int last = lastPage();
  PageRoot->setActive(last > 0);
  ButtonExtentions::SetGray(LeftPage, currentPage == 0);
  ButtonExtentions::SetGray(RightPage, currentPage == last);
  TextPage->setText(format("{0}/{1}", currentPage + 1, last + 1));
}

}  // namespace Kiv::UI
