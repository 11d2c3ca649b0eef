/*
 * Shows the account's heroes as a row of cells that scrolls and comes to rest at whole cells.
 * makeCells builds as many cells as the last castle level has slots, and RefreshList tells those
 * in sight to draw themselves. A cell builds its hero on first need, keeps him and has him filmed
 * into its picture. Camera and stand are shared by index modulo five, so no more than five
 * neighbouring cells may be active at a time. Swipes, wheel and arrows meet in moveTo, which needs
 * the cellWidth measured by makeCells.
 */
#include "features/creation/shared/CreateHeroShow.h"

#include "assets/CommonEffectMgr.h"
#include "assets/ModelShowcase.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/FuncPanelType.h"
#include "core/GameConstants.h"
#include "engine/render/surroundings.h"
#include "features/heroes/shared/HeroListClick.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {
namespace {

constexpr float slideSeconds = 0.1f;

// Expected in rising order: the last row is taken for the most slots, and the first fitting one
// for the lowest level.
const List<Ref<ConfigBuildLevel>>& castleLevels() {
  return GameConfigMgr::Instance()->FindBuild(int(BUILD_CATEGORY::CASTLE))->levels;
}

/// Without a castle as with a new one.
Ref<ConfigBuildLevel> castleRow(const MVCContext& mvc) {
  auto row = mvc.Find<AccountModel>()->CastleRow();
  return row ? row : castleLevels().first();
}

}  // namespace

// A place

void CreateHeroItem::OnInitialize() {
  for (auto* part : {&ImageHero, &HeroInfo, &Unclock}) (*part)->setActive(false);
  ImageExtentions::Show(ImageAdd);
  OnTap(ImageAdd, {this, [this] { OnAdd(); }});
  OnTap(ChangeButton, {this, [this] { OnChangeJob(Index); }});
  OnTap(SelectBtn, {this, &CreateHeroItem::OnSelect});
  TextName->setPlain(true);
}

void CreateHeroItem::OnViewActive(bool force) {
  // A cell that stays in sight while the row scrolls isn't redrawn unless forced.
  if (std::exchange(IsActive, true) && !force) return;
  RefreshUI();
  UpdateHeroData();
}

void CreateHeroItem::HideAddAndChangJob() {
  IsHideAdd = true;
  ImageExtentions::Hide(ImageAdd);
}

int CreateHeroItem::FindNeedLevel() const {
  auto row = castleLevels().find([this](const Ref<ConfigBuildLevel>& each) {
    // Index counts from 0, hence the strict comparison: with 1, 2 and 4 slots at levels 1 to 3,
    // Index 2 needs level 3.
    return each->heroSlots > Index;
  });
  return row ? row->level : 1;
}

void CreateHeroItem::RefreshUI() {
  auto heroes = mvc->Find<AccountModel>()->GameAccount->heros;
  bool isLocked = castleRow(*mvc.lock())->level < FindNeedLevel();
  daoHero = !isLocked && heroes.hasIndex(Index) ? heroes[Index] : nullptr;
  Unclock->setActive(isLocked);
  HeroInfo->setActive(bool(daoHero));
  ImageExtentions::SetActive(ImageAdd, !isLocked && !daoHero && !IsHideAdd);
  // Stays off until film has run for this hero, so the picture of an earlier one isn't seen.
  ImageHero->setActive(false);
  if (isLocked) TextUnclock->setText(format(ToLang("TEXTL_CREATE_CASTLE_LIMIT"), FindNeedLevel()));
  if (!daoHero) return;
  ImgJob->ChangeClipByIndex(int(daoHero->jobCategory) - 1);
  TextName->setText(daoHero->name);
  TextLevel->setText(format(ToLang("Lv.{0}"), daoHero->level));
}

void CreateHeroItem::UpdateHeroData() {
  if (!daoHero) return;
  if (heroMaker)
    film(*HeroShowCamera, *HeroShowCase);
  else
    StartTask(CreateHero(HeroShowCamera, HeroShowCase));
}

Task<> CreateHeroItem::CreateHero(Ref<Node> camera, Ref<Node> showHeroCase) {
  // Set before the wait, so a second UpdateHeroData finds it and doesn't build him twice.
  heroMaker = HeroConstructer::NewHeroConstructer(daoHero, showHeroCase.get());
  heroMaker->node().setActive(false);  // another may be filmed there meanwhile
  co_await heroMaker->ConstructAsync();
  // During the wait the cell may have scrolled away and its stand gone to another; OnViewActive
  // has him filmed when he returns.
  if (!heroMaker || !IsActive) co_return;
  film(*camera, *showHeroCase);
  if (IsFirst) co_await PlayBornEffectAndShow();
}

/// Takes the stand over from the cells that share it.
void CreateHeroItem::film(Node& camera, Node& stand) {
  // Cells 2 and 7 share a stand, for example, so the other's model is switched off there.
  for (const Ref<Node>& model : stand.children()) model->setActive(model.get() == &heroMaker->node());
  heroMaker->SetLayer(GameConstants::LAYER_AVATAR());
  heroMaker->PlayAnimation("idle");
  auto render = stand.componentOrAdd<UI3DRenderer>();
  render->ModelCamera = camera.component<Camera>();
  render->Image = ImageHero->component<RawImage>();
  render->Refresh();
  ImageHero->setActive(true);
}

Task<> CreateHeroItem::PlayBornEffectAndShow() {
  CommonEffectMgr::Instance()->Play("Effect/Skill/ui-battle-012", &heroMaker->Skeleton->node(), Vec3(0));
  co_await seconds(0.1f);
  if (heroMaker) heroMaker->Skeleton->PlayStart();
}

/// Where there is nothing to choose, he shows what he can do.
void CreateHeroItem::OnSelect() {
  if (IsHideAdd) return OnSelectHero(Index);
  if (ImageHero->active()) heroMaker->Skeleton->PlayStart();
}

// The row

void CreateHeroShow::OnInitialize() {
  OnTap(BtnBack, {this, [this] { OnBack(); }});
  OnTap(BtnNext, {this, &CreateHeroShow::OnNext});
  OnTap(BtnPre, {this, &CreateHeroShow::OnPre});
  OnTap(infoBtn, {this, &CreateHeroShow::MaxLevelShowInfo});
  auto list = ScrollRect->add<HeroListClick>();
  list->OnComplete = {this, &CreateHeroShow::RefreshLocate};
  list->OnWheel = {this, &CreateHeroShow::OnWheel};
  ScrollRect->component<ScrollView>()->moved.add({this, &CreateHeroShow::OnListChange});
  InitHeroSpace();
}

void CreateHeroShow::InitHeroSpace() {
  // Stage and cells are made once; a further call just refreshes the list from cell 0.
  if (!showHeroSpace) {
    showHeroSpace = GetDependency<Template>("Hero/Character/avatar_showcase_createItem")->instantiate();
    if (auto light = showHeroSpace->componentBelow<Light>(); light && findNode("lighting_charater"))
      light->setEnabled(false);
    makeCells(castleLevels().last()->heroSlots);
    NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::CREATE_HERO_LIST);
  }
  RefreshList(0, true);
}

void CreateHeroShow::makeCells(int count) {
  for (const Ref<CreateHeroItem>& old : std::exchange(items, {})) destroy(old->root());
  for (int i = 0; i < count; ++i) {
    auto cell = items.add(
        InstantiateViewComponent<CreateHeroItem>(GetDependency("UI/Common/CreateHeroItem"), Content));
    cell->Index = i;
    cell->HeroShowCamera = showHeroSpace->child(format("Camera{0}", i % SHOW_ITEM_NUM));
    cell->HeroShowCase = showHeroSpace->child(format("Showcase{0}", i % SHOW_ITEM_NUM));
    cell->OnAdd = {this, [this] { OnAdd(); }};
    cell->OnChangeJob = {this, [this](int hero) { OnChangeJob(hero); }};
    cell->OnSelectHero = OnSelectHero;
  }
  // Positions of the row are multiples of this whole number, and at least one cell is needed to
  // measure it.
  cellWidth = truncate(Rect::of(items.first()->node()).width());
  Rect::of(*Content).setSizeDelta({cellWidth * count, 0});
  RefreshPreNextState();
}

void CreateHeroShow::RefreshView() {
  if (showHeroSpace) showHeroSpace->setActive(true);
  auto allowed = castleRow(*mvc.lock());
  TextOwn->setText(format("{0}/{1}", heroCount(), allowed->heroSlots));
  MaxPlayerLevel->setText(std::to_string(allowed->heroLvLimit));
  RefreshList(ShowIndex, true);
}

// Nobody looks: nothing needs to be filmed.
void CreateHeroShow::OnHiden() {
  if (showHeroSpace) showHeroSpace->setActive(false);
}

void CreateHeroShow::OnDestroy() {
  DestroyShowHeroSpace();
  UICreateHeroShow::OnDestroy();
}

void CreateHeroShow::DestroyShowHeroSpace() {
  if (showHeroSpace) destroy(std::exchange(showHeroSpace, nullptr));
}

int CreateHeroShow::heroCount() const { return mvc->Find<AccountModel>()->GameAccount->heros.size(); }

int CreateHeroShow::wholeCells() const { return truncate(Rect::of(*ScrollRect).width() / float(cellWidth)); }

// Moving it

void CreateHeroShow::RefreshList(int first, bool force) {
  if (std::exchange(ShowIndex, first) == first && !force) return;
  for (int i = 0; i < items.size(); ++i) {
    // Five neighbours never meet on a stand: from cell 3 on they use stands 3, 4, 0, 1 and 2.
    if (i >= first && i < first + SHOW_ITEM_NUM)
      items[i]->OnViewActive(force);
    else
      items[i]->OnViewDeactive(force);
  }
}

void CreateHeroShow::OnListChange() {
  // The row moves left as it advances, so x is negated: -650 with cells 300 wide gives 2. Clamping
  // covers pulls past either end.
  RefreshList(std::clamp(truncate(-Rect::of(*Content).anchoredPosition().x / cellWidth), 0, MaxIndex), false);
}

/// A swipe carries it on, a finger that trembles doesn't. The arrows go on from there.
void CreateHeroShow::RefreshLocate() {
  constexpr float glideSeconds = 0.5f, tremble = 0.1f;
  auto list = ScrollRect->component<ScrollView>();
  float end = Rect::of(*Content).anchoredPosition().x + list->velocity().x * glideSeconds;
  list->stop();
  // The added tenth lets a row just short of a cell reach it: at rest at -290 with cells 300 wide,
  // 0.97 + 0.1 gives cell 1, not 0.
  index = std::clamp(truncate(-end / float(cellWidth) + tremble), 0, MaxIndex);
  moveTo(index);
}

/// Goes on to the next cell, however little it turns.
void CreateHeroShow::OnWheel(float notches) {
  float passed = -Rect::of(*Content).anchoredPosition().x / float(cellWidth);
  // From 1.5 cells passed this gives 2 or 1, from exactly 1 it gives 2 or 0.
  float next = notches < 0 ? std::floor(passed) + 1 : std::ceil(passed) - 1;
  index = std::clamp(int(next), 0, MaxIndex);
  moveTo(index);
}

void CreateHeroShow::OnPre() {
  index = std::max(index - 1, 0);
  moveTo(index);
}

void CreateHeroShow::OnNext() {
  index = std::min(index + 1, MaxIndex);
  Red->setActive(false);
  moveTo(index);
}

void CreateHeroShow::moveTo(int cell) {
  Ref<Rect> row = &Rect::of(*Content);
  // Callers set index before this, as RefreshPreNextState reads it for the arrows.
  Vec2 place(-cellWidth * cell, row->anchoredPosition().y);
  tween(row, &Rect::anchoredPosition, &Rect::setAnchoredPosition, place, slideSeconds);
  RefreshPreNextState();
}

/// An upright screen has room for fewer cells.
void CreateHeroShow::RefreshPreNextState() {
  // Twelve cells with room for four make 8 the last starting cell; with room for all of them it is
  // 0.
  MaxIndex = std::max(items.size() - wholeCells(), 0);
  ImageExtentions::SetActive(BtnPre, index >= 1);
  ImageExtentions::SetActive(BtnNext, index < MaxIndex);
}

/// As long as it takes to read.
void CreateHeroShow::MaxLevelShowInfo() {
  ZoneTips->setActive(true);
  maxLevelDesc->setText(ToLang("TEXT_DESC_HERO_MAX_LEVEL"));
  // Whole steps of 50 characters add a second each, up to two: 49 characters stay for 2 seconds,
  // 60 for 3 and 100 or more for 4.
  int seconds = 2 + std::min(countCharacters(maxLevelDesc->Text::text()) / 50, 2);
  // An earlier timer would otherwise hide the renewed tip too soon.
  tipsTimer_.stop();
  tipsTimer_ = timer(this, float(seconds), {this, [this] { ZoneTips->setActive(false); }});
}

// For scripts

void CreateHeroShow::CreateConfirm() {
  // Brings the last hero to the far end of the view: six heroes with room for four give cell 2. At
  // least one hero must exist.
  index = std::max(heroCount() - wholeCells(), 0);
  moveTo(index);
  items[heroCount() - 1]->IsFirst = true;
}

void CreateHeroShow::HideButton() {
  isHideBtn = true;
  for (const Ref<CreateHeroItem>& cell : items) cell->HideAddAndChangJob();
}

void CreateHeroShow::ShowRed() {
  // Hints at a free place beyond the cells that fit: with room for four and six slots, it shows at
  // 4 and 5 heroes.
  Red->setActive(heroCount() >= wholeCells() && heroCount() < castleRow(*mvc.lock())->heroSlots);
}

}  // namespace Kiv::UI
