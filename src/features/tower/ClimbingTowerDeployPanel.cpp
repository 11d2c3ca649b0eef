/*
 * Shows the bench of heroes with their health in the tower, and the stage they are dragged onto.
 * The controller sets util and then calls AfterOnStart, which builds the stage, a card for each
 * hero and the pages of the bench. Storage slots and stage work on that same util, which holds the
 * team. Buttons hand over to the controller through actions, and OnDestroy takes the stage down
 * again.
 */
#include "features/tower/ClimbingTowerDeployPanel.h"

#include "engine/core/class_tables.h"
#include "features/tower/ClimbingTowerModel.h"
#include "ui/cells/HeroFace.h"
#include "ui/common.h"

ENGINE_CLASS(Kiv::UI::ClimbingDeployStorageSlot, (Kiv::UI::DeployStorageSlot), ())

namespace Kiv::UI {

// A card

void ClimbingTowerDeployHeroItem::OnRegister() {
  OnTap(DragObj, {this, [this] { OnClick(*this); }});
}

void ClimbingTowerDeployHeroItem::RefreshView() {
  auto shown = hero();
  ShowFace(*shown, IconEye, IconFace, IconHair);
  ShowNameAndJob(*shown, Name, Job);
  ShowBenchLevel(*shown, Lv);
  showHealth();
}

void ClimbingTowerDeployHeroItem::UpdateOnHeal() {
  hpPercent = 1;
  showHealth();
}

// Health is a fraction, with 1 for full. At 0 the face turns gray and DragObj is switched off,
// which takes tap and drag with it, since both hang on that node.
void ClimbingTowerDeployHeroItem::showHealth() {
  HpBar->setFillAmount(hpPercent);
  for (auto* layer : {&IconEye, &IconFace, &IconHair}) UIComponentExtensions::DOGray(*layer, hpPercent <= 0);
  DragObj->setActive(hpPercent > 0);
}

// The panel

void ClimbingTowerDeployPanel::OnInitialize() {
  OnTap(BtnBack, {this, &ClimbingTowerDeployPanel::OnBackClick});
  OnTap(BtnBattle, {this, &ClimbingTowerDeployPanel::OnBattleClick});
  OnTap(BtnHeal, {this, &ClimbingTowerDeployPanel::OnHealClick});
  OnTap(BtnBuffCheck, {this, &ClimbingTowerDeployPanel::OnBuffCheckClick});
  OnTap(LeftArrow, {this, &ClimbingTowerDeployPanel::LeftArrowOnClick});
  OnTap(RightArrow, {this, &ClimbingTowerDeployPanel::RightArrowOnClick});
}

void ClimbingTowerDeployPanel::AfterOnStart() {
  constexpr float benchHeight = 180;
  util->heros = shown();
  // The stage comes before the cards, because addCard ties the building of each model to space.
  InitHeroSlot();
  for (const Ref<DAOHero>& hero : util->heros) addCard(hero);
  // Rounds up to whole pages: 9 heroes give (9 + 3) / 4 = 3 pages, 8 give 2. The content is as
  // wide as full pages, so a last page with one hero scrolls as far as the others.
  totalPageCount = (util->heros.size() + PAGE_HERO_COUNT - 1) / PAGE_HERO_COUNT;
  Rect::of(*Content).setSize({itemSize * float(totalPageCount * PAGE_HERO_COUNT), benchHeight});
  RefreshScrollArrow();
}

void ClimbingTowerDeployPanel::InitHeroSlot() { space = util->BuildStage(*this, Bg->node(), Heads, OverUI); }

/// One who has not been in the tower yet is well.
void ClimbingTowerDeployPanel::addCard(const Ref<DAOHero>& hero) {
  auto state = mvc->Find<ClimbingTowerModel>()->ClimbingTowerData()->heroList.find(
      [&](const Ref<DAOPagodaHero>& each) { return each->id == hero->id; });
  auto card = heroListItems.add(InstantiateViewComponent<ClimbingTowerDeployHeroItem>(
      GetDependency("UI/ClimbingTower/ClimbingTowerDeployHeroItem"), Content));
  card->hpPercent = state ? float(state->hp) : 1;
  card->SetData(hero);
  card->Refresh();
  itemSize = Rect::of(card->node()).width();

  auto slot = card->DragObj->add<ClimbingDeployStorageSlot>();
  slot->util = util;
  slot->UIControl = card;
  util->AddStorage(slot);
  start(CreateHeroAvatarAsync(hero), EndWith{space});
}

/// It waits hidden, so that a drag shows it at once.
Task<> ClimbingTowerDeployPanel::CreateHeroAvatarAsync(Ref<DAOHero> hero) { return util->BuildModel(hero); }

void ClimbingTowerDeployPanel::RefreshView() {
  if (util) util->ShowTeam();
}

// Healing restores the fallen too, so their cards can be dragged again.
void ClimbingTowerDeployPanel::UpdateOnHeal() {
  for (const auto& card : heroListItems) card->UpdateOnHeal();
}

void ClimbingTowerDeployPanel::OnBackClick() {
  // The models go back before OnBack, whose handler closes this view.
  for (const Ref<DeployHeroSlot>& slot : util->Slots) slot->RecyleModel();
  OnBack();
}

void ClimbingTowerDeployPanel::OnDestroy() {
  UIClimbingTowerDeployPanel::OnDestroy();
  if (space) destroy(space);
  if (util) util->Clear();
}

// Pages of the bench

void ClimbingTowerDeployPanel::turnTo(int page) {
  if (page >= 0 && page < totalPageCount) {
    currentPageIndex = page;
    // Moves the content left by whole pages: with cards 150 wide, page 2 lies at -150 * 4 * 2 =
    // -1200. A page out of range leaves the bench where it is.
    Rect::of(*Content).setAnchoredPosition({-itemSize * float(PAGE_HERO_COUNT * page), 0});
  }
  RefreshScrollArrow();
}

void ClimbingTowerDeployPanel::RefreshScrollArrow() {
  // With no heroes there are 0 pages, and 0 < -1 is false, so both arrows are hidden.
  LeftArrow->node().setActive(currentPageIndex > 0);
  RightArrow->node().setActive(currentPageIndex < totalPageCount - 1);
}

// Other screens

void ClimbingTowerDeployPanel::ShowDeployCamera(bool flag) {
  if (space) space->setActive(flag);
}

void ClimbingTowerDeployPanel::CheckCameraAspect() {
  DeployUtil::SpreadPlaces(Bg->node(), Rect::of(node()).size());
}

void ClimbingTowerDeployPanel::RefreshCameraResolution(const Ref<Camera>& camera) {
  DeployUtil::Widen(*camera);
}

}  // namespace Kiv::UI
