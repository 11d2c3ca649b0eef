/*
 * Runs the screen on which a team is arranged, with a stage above and a paged bench of heroes
 * below. util must be set before AfterOnStart, which builds the stage first and then the bench,
 * because model loading is tied to the stage node. Both sides share util: the bench writes its
 * heroes and storage slots there, and the stage shows its team. Later refreshes rebuild the bench
 * only when the offered heroes differ. The battle and back buttons pause the guide and hand over
 * to callbacks.
 */
#include "features/teams/DeployPanel.h"

#include "core/UtilTools.h"
#include "features/heroes/HeroModel.h"
#include "features/teams/DeployHeroPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 3;  // of this panel
constexpr int guideStep = 10;   // that ends when the panel is left

}  // namespace

void DeployPanel::OnInitialize() {
  OnTap(LeftArrow, {this, &DeployPanel::LeftArrowOnClick});
  OnTap(RightArrow, {this, &DeployPanel::RightArrowOnClick});
  OnTap(BtnBack, {this, &DeployPanel::OnBackClick});
  OnTap(BtnBattle, {this, &DeployPanel::OnBattleClick});
}

// Either may be missing: space is there only after AfterOnStart, and util only once somebody has
// set it.
void DeployPanel::OnDestroy() {
  UIDeployPanel::OnDestroy();
  if (space) destroy(space);
  if (util) util->Clear();
}

// The currency follows _type as it is now, so type() has to be called before this; type() does not
// rewrite the price.
void DeployPanel::EntryCost(int value) {
  cost = value;
  bool isMatch = _type == DeployType::PVP_POS_TYPE_ATTACK;
  EntryPay->setText(PriceText(isMatch ? Currency::PVP_ENERGY : Currency::ENERGY, value));
}

// Types other than the three named here get the PVE title, but the match caption and the second
// pay icon. A guard team has no battle button, as it is only arranged.
void DeployPanel::type(DeployType value) {
  _type = value;
  bool isAttack = value == DeployType::PVP_POS_TYPE_ATTACK, isGuard = value == DeployType::PVP_POS_TYPE_GUARD;
  bool isStage = value == DeployType::PVE_POS;
  FormationTypeText->setText(
      isAttack  ? "TEXT_DEPLOY_TYPE_PVP_ATTACK"
      : isGuard ? "TEXT_DEPLOY_TYPE_PVP_DEFENSE"
                : "TEXT_DEPLOY_TYPE_PVE");
  BtnBattleText->setText(isStage ? "TEXT_GO" : "TEXT_MATCH");
  BtnBattle->node().setActive(!isGuard);
  ImgPay->ChangeClipByIndex(isStage ? 0 : 1);
}

// The stage

void DeployPanel::AfterOnStart() {
  InitHeroSlot();
  fillBench();
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber);
}

void DeployPanel::InitHeroSlot() { space = util->BuildStage(*this, *Bg, Heads, OverUI); }

/// The panel is kept between its uses: heroes may have come meanwhile.
void DeployPanel::RefreshView() {
  if (!space) return;
  if (shown() != util->heros) fillBench();
  // Needed even when the bench is unchanged, since the team in util may differ from the one last
  // shown.
  util->ShowTeam();
}

void DeployPanel::ShowDeployCamera(bool flag) {
  if (space) space->setActive(flag);
}

void DeployPanel::CheckCameraAspect() { DeployUtil::SpreadPlaces(*Bg, Rect::of(node()).size()); }

void DeployPanel::RefreshCameraResolution(const Ref<Camera>& camera) {
  if (camera) DeployUtil::Widen(*camera);
}

void DeployPanel::AttachDragEvent(const Ref<GameCharacter>& hero) {
  hero->node().setPosition(util->Slots.first()->point->position());
}

// The bench

void DeployPanel::fillBench() {
  util->heros = shown();
  // Emptied first, because the page count below is taken from StorageCount and must not include
  // slots of the former bench.
  util->Storages.clear();
  bench_.Fill(*this, GetDependency("UI/Quest/DeployHeroItem"), Content, util->heros);
  for (int i = 0; i < bench_.size(); ++i) {
    bench_[i]->OnClick = {this, &DeployPanel::OnHeroItemLongPress};
    // A cell that is used again may already carry its slot, so one is added only where it is
    // lacking.
    auto slot = bench_[i]->DragObj->componentOrAdd<DeployStorageSlot>();
    slot->util = util;
    slot->UIControl = bench_[i];
    util->AddStorage(slot);
    if (!util->CheckHeroJoin(util->heros[i]->id))
      start(CreateHeroAvatarAsync(util->heros[i]), EndWith{space});
  }
  // Rounds up: 9 storages at 4 a page give (9 + 3) / 4 = 3 pages, and none give 0.
  MaxPages = (util->StorageCount() + PAGE_HERO_COUNT - 1) / PAGE_HERO_COUNT;
  // Turns to the same page again; turnTo clamps it in case the new bench has fewer pages.
  turnTo(CurrentPageIndex);
}

/// It waits hidden, so that a drag shows it at once.
Task<> DeployPanel::CreateHeroAvatarAsync(Ref<DAOHero> dao) {
  if (dao) co_await util->BuildModel(dao);
}

/// A tap is enough.
void DeployPanel::OnHeroItemLongPress(IDeployStorageItem& obj) {
  auto item = dynamic_cast<DeployStorageItem*>(&obj);
  if (!item) return;
  // Taken now and captured by value, because the details are placed only when their panel starts.
  Vec2 face = Canvas::toScreen(item->IconFace->node().position(), item->IconFace->rect());
  viewManager()->CloseView<DeployHeroPanel>();  // the last one has only hidden itself
  auto request = viewManager()->ShowView<DeployHeroPanel>();
  request->data = mvc->Find<HeroModel>()->FindHeroOrNpc(item->hero()->id);
  request->parent = node().parent();
  request->onStart = {this, [this, face](DeployHeroPanel& details) { placeDetails(details, face); }};
}

void DeployPanel::placeDetails(DeployHeroPanel& details, Vec2 face) {
  // Decides which of the hero's skill lists the details show, so an arena team is explained with
  // its arena skills.
  details.type = _type;
  details.SetPosition(face);
}

// Takes any page number, so the arrows may pass one below or above the range. With 9 heroes, page
// 1 puts the content at -4 * 160 = -640. Page 2 is the last and scrolls to the very end rather
// than to -1280, where the ninth hero would begin the page alone. With a single page the position
// stays 0.
void DeployPanel::turnTo(int page) {
  int last = std::max(MaxPages - 1, 0);
  CurrentPageIndex = std::clamp(page, 0, last);
  // Otherwise a scroll still in motion could carry the content away from the page set below.
  Scroll->stop();
  if (CurrentPageIndex == last) {  // shows the end, whole
    Scroll->setPosition({last > 0 ? 1 : 0, 0});
  } else {
    constexpr float cellWidth = 160;
    Rect& content = Rect::of(*Content);
    content.setAnchoredPosition(
        {-float(CurrentPageIndex * PAGE_HERO_COUNT) * cellWidth, content.anchoredPosition().y});
  }
  RefreshScrollArrow();
}

// With no pages at all both conditions fail and both arrows are hidden.
void DeployPanel::RefreshScrollArrow() {
  LeftArrow->node().setActive(CurrentPageIndex > 0);
  RightArrow->node().setActive(CurrentPageIndex + 1 < MaxPages);
}

// Leaving

void DeployPanel::OnBattleClick() {
  // Sent before the callback, which may take the player away from this panel.
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, guideStep);
  OnBattle();
}

void DeployPanel::OnBackClick() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_PAUSE, guideStep);
  OnBack();
}

}  // namespace Kiv::UI
