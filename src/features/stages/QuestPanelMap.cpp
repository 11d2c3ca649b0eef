// An island's map with its stages, and the close-up of one of them.
#include "config/GameConfigMgr.h"
#include "core/FuncPanelType.h"
#include "features/missions/MissionModel.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/stages/StageInfoPanel.h"
#include "features/stages/StageRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "ui/common.h"
#include "ui/widgets/ScrollPages.h"

namespace Kiv::UI {

using Scene::MapJump;

namespace {

/// A hidden stage is won only once.
bool wasHiddenStageWon(const DAOGameAccount& account, int island) {
  // An account without flags has won none, and on other islands the question is always answered
  // with no.
  if (!account.flags || (island != IslandOfFragments && island != IslandOfGuards)) return false;
  // The flags have their own numbers, which are not those of the islands.
  int id = island == IslandOfFragments ? 1 : 2;
  return account.flags->hiddenStageFlags.any([id](const Ref<DAOStageFlag>& flag) {
    return flag->configId == id && flag->winCount >= 1;
  });
}

// Anchored and pivoted at the top left corner, so layPieces can use the summed width of the
// earlier pieces as the position.
Ref<Image> newPiece(Node& parent) {
  auto piece = Node::create("Piece", &parent);
  Rect::of(*piece).setAnchors({0, 1, 0, 1});
  Rect::of(*piece).setPivot({0, 1});
  return piece->add<Image>();
}

}  // namespace

Task<> QuestPanel::LoadBg() {
  auto chapter = chapterInfo();
  // The map data differs by difficulty and island, as in Export/MapData/1_2, while the pictures
  // below depend on the island alone.
  auto map = co_await catalogue().load<MapPostionInfo>(
      format("Export/MapData/{0}_{1}", int(chapter->Level), chapter->Island));
  mapPostion = map;
  islandImgAddrs.clear();
  // Pieces count from 1: island 2 with an imgCount of 3 needs island_2_1 to island_2_3. Without
  // map data there are none.
  for (int piece = 1; map && piece <= map->imgCount; ++piece)
    islandImgAddrs.add(format("Background/island_{0}_{1}", chapter->Island, piece));
  co_await frameEnd();
  co_await AfterLoadBg(islandImgAddrs);
}

Task<> QuestPanel::AfterLoadBg(List<std::string> addresses) {
  List<Operation<Ref<Texture>>> loads;
  // All loads are requested before the first is awaited, and then awaited in order, so the pieces
  // stay in their order from left to right. One that fails is left out, and the next closes the
  // gap.
  for (const std::string& address : addresses) loads.add(catalogue().load<Texture>(address));
  List<Ref<Texture>> pieces;
  for (int i = 0; i < loads.size(); ++i)
    if (Ref<Texture> piece = co_await loads[i]) pieces.add(piece);

  // Gives the map its size, which UpdateStageBar needs for scrolling; followJump in turn needs the
  // bars that UpdateStageBar fills.
  layPieces(pieces);
  scroll->setPosition({0, 1});
  UpdateStageBar(chapterInfo()->Stages);
  followJump();
  StartTask(showNews());
}

/// Not behind the picture that covers a change of scene.
Task<> QuestPanel::showNews() {
  co_await until([] { return LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance()->IsLoadingComplete; });
  for (int i = 0; i < stageBars.size(); ++i) stageBars[i]->ShowNews();
}

void QuestPanel::layPieces(const List<Ref<Texture>>& pieces) {
  // Pieces of the last island are hidden and used again, so an island with fewer of them leaves
  // the rest unseen.
  for (const Ref<Node>& piece : Imgs->children()) piece->setActive(false);
  Vec2 whole{0};
  for (int i = 0; i < pieces.size(); ++i) {
    auto image = i < Imgs->childCount() ? Imgs->child(i)->component<Image>() : newPiece(*Imgs);
    // At a spread of 1, a picture 1000 wide takes 700, and the next one starts at 700.
    Vec2 size = Vec2(pieces[i]->width(), pieces[i]->height()) * smallScale * spread();
    logDebug(format("width:{0},height:{1}", pieces[i]->width(), pieces[i]->height()));
    image->node().setActive(true);
    ImageExtentions::SetTexture(image, pieces[i]);
    Rect::of(image->node()).setSize(size);
    Rect::of(image->node()).setAnchoredPosition({whole.x, 0});
    // The widths add up, but the height is that of the last piece.
    whole = {whole.x + size.x, size.y};
  }
  Rect::of(*Area).setSize(whole);
  // OnUpdate compares these two with the present values to notice a turned screen.
  spread_ = spread();
  window_ = Rect::of(*ScrollViewNormal).width();
}

/// On a turned screen the map takes its new size, and stays scrolled as far as the player has moved it.
void QuestPanel::OnUpdate() {
  float window = Rect::of(*ScrollViewNormal).width();
  // A spread_ of 0 means that no map has been laid yet.
  if (spread_ == 0 || (spread_ == spread() && window_ == window)) return;
  float growth = spread() / std::exchange(spread_, spread());
  Rect& map = Rect::of(*Area);
  // Taken before the map is resized, with the old width of map and window. A map 2000 wide in a
  // window of 1000 that was moved by 250 is scrolled to 0.25.
  float scrolled = clamp01(ratio(-map.anchoredPosition().x, map.width() - std::exchange(window_, window)));
  map.setSize(map.size() * growth);
  for (const Ref<Node>& piece : Imgs->children()) {
    Rect& rect = Rect::of(*piece);
    rect.setSize(rect.size() * growth);
    rect.setAnchoredPosition(rect.anchoredPosition() * growth);
  }
  // The places of the bars contain the spread as well, so they grow by the same factor.
  for (const Ref<Node>& bar : Stages->children()) bar->setLocalPosition(bar->localPosition() * growth);
  scrollMap->Init();
  if (scrollMap->IsBig())
    scrollMap->PlayCenter(selectEffect->parent());
  else if (std::abs(scrolled - broughtTo_) < 0.001f)
    bringIntoView(stageInView_);
  else
    scroll->setPosition({scrolled, 1});
}

/// On a screen that is narrower than the maps were made for, they grow to its height: on an upright one
/// only so far that two stages stay in sight.
float QuestPanel::spread() const {
  constexpr float madeFor = 1334 / 750.f, tolerance = 0.1f, most = 2.1f;
  Vec2 screen = Rect::of(node()).size();
  float aspect = ratio(screen.x, screen.y);
  // 1334 to 750 is about 1.78, so any screen from about 1.68 upwards keeps the maps as they are.
  if (aspect <= 0 || aspect - madeFor >= -tolerance) return 1;
  // At an aspect of 1.5 the maps grow by about 1.19. An upright 750 to 1334 would need about 3.16
  // and gets 2.1.
  return std::min(madeFor / aspect, most);
}

// Stages

void QuestPanel::UpdateStageBar(const List<Ref<StageInfo>>& stages) {
  ImgCrt->setActive(false);
  // The curve of the last island would stay on the new map.
  if (auto path = Area->componentBelow<DrawCurve::DrawCurve>()) path->Clear();
  stageBars.Fill(*this, GetDependency(StageBar::LAYOUT), Stages, stages);
  int current = 0;
  for (int i = 0; i < stages.size(); ++i) {
    auto bar = placeBar(i, GetStagePostion(stages[i], mapPostion));
    // Counted without the hidden stage, which is added only afterwards.
    if (i == stages.size() - 1) bar->CheckLastStage(true);
    if (bar->CheckCurrentStage(ImgCrt)) current = i;
  }
  if (mapPostion && offersHiddenStage(*mapPostion)) ShowHideStage(mapPostion, stages.size());
  scrollMap->Init();
  if (stages.empty()) return;
  // The mark is visible only if a bar claimed it in the loop; otherwise current is merely the
  // first stage.
  if (ImgCrt->active()) stageBars[current]->node().moveToFront();
  // Stages count from 1 and bars from 0. A jump without a fitting stage falls back to the current
  // one.
  int wanted = jump ? jump->level3 - 1 : -1;  // where he was beaten, for example
  bringIntoView(stages.hasIndex(wanted) ? wanted : current);
}

Ref<StageBar> QuestPanel::placeBar(int index, Vec3 position) {
  auto bar = stageBars[index];
  // The tap hands over the bar itself, because a hidden stage bears the number 1 like the first
  // stage.
  bar->OnSelecteStage = {this, [this](StageBar& tapped) { OnStageSelect(tapped); }};
  bar->node().setLocalPosition(position);
  return bar;
}

Vec3 QuestPanel::GetStagePostion(const Ref<StageInfo>& stage, const Ref<MapPostionInfo>& map) const {
  if (!map) return Vec3(0);
  // Looked up by the stage's number, so the order in the map data does not matter. A stage without
  // a place lies at the origin.
  auto place = map->stages.find([&](const Ref<StagePostionInfo>& each) {
    return each->stage == stage->configStage->stage;
  });
  return place ? place->postion * spread() : Vec3(0);
}

bool QuestPanel::HasCurvePosInfo(const List<DrawCurve::CurvePosInfo>& points) {
  // Points that are all zero count as no curve, just like an empty list.
  return points.any([](const DrawCurve::CurvePosInfo& point) { return point.vec != Vec3(0); });
}

bool QuestPanel::offersHiddenStage(const MapPostionInfo& map) const {
  enum { ByChapter = 1, ByMission };
  auto row = GameConfigMgr::Instance()->FindConfigQuestHiddenOfIslandIdAndLevel(map.chapterId, map.level);
  if (!row || wasHiddenStageWon(*accountModel->GameAccount, map.chapterId)) return false;
  if (row->unlockType == ByChapter)
    return questModel->FindChapter(StageLevel::EASY, map.chapterId)->IsComplete;
  return row->unlockType == ByMission && mvc->Find<MissionModel>()->IsMissionDone(row->unlockMissionId);
}

void QuestPanel::ShowHideStage(const Ref<MapPostionInfo>& map, int index) {
  if (!map->hasHideStge) return;
  // Made only for the map: it goes into a slice of the stages, and the chapter's own list stays
  // without it.
  auto hidden = make<StageInfo>();
  hidden->Unlock = hidden->IsHide = true;
  hidden->configStage = make<ConfigStage>();
  hidden->configStage->island = chapterInfo()->Island;
  hidden->configStage->level = int(crtLevel);
  hidden->configStage->stage = 1;

  auto stages = chapterInfo()->Stages.slice(0, index);
  stages.add(hidden);
  stageBars.Fill(*this, GetDependency(StageBar::LAYOUT), Stages, stages);
  // Only the added bar gets its place here; with 8 stages it is the one at index 8. The others
  // were placed in UpdateStageBar.
  placeBar(index, map->hidePos * spread());
}

/// Narrow screens show only a part of the island: the stage and the way to the next one.
void QuestPanel::bringIntoView(int stage) {
  float map = Rect::of(*Area).width(), window = Rect::of(*ScrollViewNormal).width();
  auto placeOf = [this](int index) { return stageBars[index]->node().localPosition().x; };
  // Places are measured from the middle of the map, and this is the point halfway between the
  // stage and the next, from the left edge. With a map of 2000 and stages at -200 and 0 it is 900.
  // The last bar is paired with itself.
  float fromLeft = (map + placeOf(stage) + placeOf(std::min(stage + 1, stageBars.size() - 1))) / 2;
  stageInView_ = stage;
  // A window of 1000 around 900 begins at 400 of the 1000 that can be scrolled, which gives 0.4.
  // Near an edge the value is held between 0 and 1.
  broughtTo_ = clamp01(ratio(fromLeft - window / 2, map - window));
  scroll->setPosition({broughtTo_, 1});
}

void QuestPanel::followJump() {
  // No jump is treated like one to an island: the map just opens.
  auto kind = jump ? MapJump(jump->level4) : MapJump::Island;
  // Here the jump is kept, and OnStageSelect drops it once it has found the bar.
  if (kind == MapJump::Stage) return OnStageSelect(jump->level3);
  // Dropped before anything else happens, so that the next refresh does not carry it out again.
  jump = nullptr;
  if (kind == MapJump::Dungeon) return GoDungeon(chapterInfo());

  constexpr int inPanel = 8, panel = int(FuncPanelType::QUEST_PANEL);
  StartTask(tellComplete());
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME,
      Value(List<int>{inPanel, panel, int(crtLevel), chapterInfo()->Island}));
}

/// Whoever waits for the map may point at the stage that has just opened.
Task<> QuestPanel::tellComplete() {
  // The stages must have been told to show their news first; only then does it mean anything that
  // none is still coming in.
  co_await showNews();
  co_await until([this] {
    return !stageBars.all().any([](const Ref<StageBar>& bar) { return bar->IsComingIn(); });
  });
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, int(FuncPanelType::QUEST_PANEL));
}

// A selected stage

void QuestPanel::OnStageSelect(int stage) {
  for (int i = 0; i < stageBars.size(); ++i) {
    if (!stageBars[i]->CheckStageSelect(stage)) continue;
    OnStageSelect(*stageBars[i]);
    jump = nullptr;
    return;
  }
}

void QuestPanel::OnStageSelect(StageBar& bar) {
  // Comes first, since it moves the map into the other window, where ScrollMapCenter then centres
  // the bar.
  showCloseUp(true);
  scrollMap->Init();  // only now the window beside the panel has its size
  scrollMap->PlayCenter(bar.root());
  ShowStagePanel(bar.stage());
  PlaySelectEffect(bar);
}

void QuestPanel::OnStageCancel() {
  // Both OnDiff and the stage's panel call this; without a close-up there is nothing to take back.
  if (!scrollMap->IsBig()) return;
  showCloseUp(false);
  scrollMap->PlayBack();
  HideStagePanel();
  if (selectEffect) selectEffect->setActive(false);
}

/// The bars slide out, and the map moves into the window beside the stage's panel. Or all of it back.
void QuestPanel::showCloseUp(bool isClose) {
  moveTo(Top, (isClose ? TopHideAnchor : TopShowAnchor)->position(), scrollMap->TWEEN_TIME);
  moveTo(
      ScrollViewIsland, (isClose ? BottomHideAnchor : BottomShowAnchor)->position(), scrollMap->TWEEN_TIME);
  // A scroll still running would carry the map on after it has changed windows.
  scroll->stop();
  ScrollViewNormal->setActive(!isClose);
  ScrollViewBig->setActive(isClose);
  // The same map with its pieces and bars moves between the two windows, of which only one is
  // active at a time.
  Area->setParent((isClose ? ScrollViewBig : ScrollViewNormal)->child(0).get());
}

void QuestPanel::ShowStagePanel(const Ref<StageInfo>& stage) {
  if (auto open = viewManager()->FindView<StageInfoPanel>()) {
    open->SetData(stage);
    return open->Refresh();
  }
  if (auto coming = viewManager()->FindLoading(typeid(StageInfoPanel))) {
    // The panel is still on its way: it gets the stage tapped last, and no second panel is
    // requested.
    coming->data = stage;
    return;
  }
  auto request = viewManager()->ShowView<StageInfoPanel>(stage);
  request->onStart = {this, &QuestPanel::wireStagePanel};
}

void QuestPanel::wireStagePanel(StageInfoPanel& panel) {
  panel.OnPanelHide = {this, &QuestPanel::OnStageCancel};
  panel.OnBattle = GotoBattle;
  panel.OnTeam = GotoDeploy;
}

void QuestPanel::HideStagePanel() { viewManager()->CloseView<StageInfoPanel>(); }

/// The player's face stands over the stage, and over its stars.
void QuestPanel::PlaySelectEffect(StageBar& bar) {
  // Over a stage with stars the face stands 21 higher.
  PhotoObj->setLocalPosition({0, bar.stage()->Star > 0 ? 104 : 83, 0});
  // Stays null until the first selection, which is why OnStageCancel tests it.
  if (!selectEffect) selectEffect = SelectStageEffect;
  selectEffect->setParent(&bar.node(), Place::Local);
  selectEffect->setLocalPosition(bar.ObjState->node().localPosition());
  selectEffect->setActive(true);
  // Otherwise a neighbouring bar could cover the face.
  bar.node().moveToFront();
}

}  // namespace Kiv::UI
