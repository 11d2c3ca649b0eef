#include "features/stages/shared/VictoryView.h"

#include "assets/CommonEffectMgr.h"
#include "assets/SoundManager.h"
#include "battle/playback/BattleModel.h"
#include "core/AccountModel.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "engine/render.h"
#include "features/guide/shared/INewbieGuideController.h"
#include "features/stages/QuestModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/widgets/ComeIn.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(BattleVictoryReciever, (engine::Component), (heroTime, exitTime, cheerTime))

void BattleVictoryReciever::onStart() {
  if (exitTime <= 0) return;
  engine::timer(this, heroTime, {this, &BattleVictoryReciever::OnHeroShow});
  engine::timer(this, exitTime, {this, &BattleVictoryReciever::OnAnimationExit});
}

void BattleVictoryReciever::onAnimationEvent(const std::string& name, const engine::Value&) {
  if (name == "OnHeroShow") OnHeroShow();
  if (name == "OnAnimationExit") OnAnimationExit();
}

namespace Kiv::UI {

void VictoryView::OnInitialize() {
  OnTap(BtnAagin, {this, &VictoryView::OnAgainClick});
  OnTap(BtnContinue, {this, &VictoryView::OnBackClick});
  OnTap(BtnHome, {this, &VictoryView::OnHomeClick});
  for (auto* button : {&BtnAagin, &BtnContinue, &BtnHome}) (*button)->node().setActive(false);
  HeroInfoPositions = {HeroInfoPos0, HeroInfoPos1, HeroInfoPos2, HeroInfoPos3};
  RewardLayout = {RewardPos0, RewardPos1, RewardPos2, RewardPos3, RewardPos4, RewardPos5};
  SoundManager::Instance()->StopAll();
}

void VictoryView::RefreshView() {
  if (std::exchange(isBegun_, true)) return;
  closed_ = gate().close(this);
  timer(this, LONGEST_ANIMATION, {this, &VictoryView::cutAnimationShort}, {.clock = TimeKind::Real});
  auto teller = node().componentOrAdd<BattleVictoryReciever>();
  teller->OnHeroShowCallback = {this, &VictoryView::OnHeroShow};
  teller->OnAnimationExitCallback = {this, &VictoryView::OnAnimationCompleted};
  OnAnimationStart();
}

void VictoryView::OnDestroy() {
  if (canvas_) canvas_->planeDistance = distanceBefore_;
  UIBattleVictoryNew::OnDestroy();
}

/// The ways out come first: they are there whatever else fails.
void VictoryView::OnAnimationStart() {
  BtnContinue->node().setActive(true);
  UpdateButton();
  pullCanvasNear();
  darkenField();
  buildStand();
  ShowStar(starNum);
  UpdateRewards(awards());
}

void VictoryView::pullCanvasNear() {
  if (canvas_) return;
  canvas_ = &Rect::of(node()).canvas()->root();
  distanceBefore_ = std::exchange(canvas_->planeDistance, PLANE_DISTANCE);
}

/// The stand brings lights and a camera of its own.
void VictoryView::darkenField() {
  surroundings().fog = Surroundings::Fog::None;
  surroundings().sky = surroundings().equator = surroundings().ground = Color(1);
  for (const Ref<Light>& light : all<Light>())
    if (light->node().name != "lighting_drama") light->setEnabled(false);
  for (const Ref<Camera>& camera : all<Camera>()) {
    const std::string& name = camera->node().name;
    if (name != "CameraUI" && name != "CameraPointer") camera->setEnabled(false);
  }
}

void VictoryView::buildStand() {
  auto place = findNode("BattleResultPos");
  if (!place) place = Node::create("BattleResultPos");
  battleResultCameraView = InstantiateViewComponent<Battle3::BattleResultCameraView>(
      GetDependency("UI/Battle/BattleResultCamera"), place);
  battleResultCameraView->node().setLayer(GameConstants::LAYER_AVATAR());
  battleResultCameraView->SetData(fighters());
  battleResultCameraView->Refresh();
  battleResultCameraView->node().setLocalPosition(Vec3(0));
}

Ref<Battle3::BattleDisplayInfo> VictoryView::battle() const {
  return mvc->Find<Battle3::BattleModel>()->dataProvider->displayInfo;
}

List<Ref<DAOHero>> VictoryView::fighters() const {
  List<Ref<DAOHero>> heroes;
  for (const Ref<HeroBattleResult>& entry : result()->heroBattleResultList)
    if (auto hero = fighter(entry->actorType, entry->heroId)) heroes.add(hero);
  return heroes;
}

Ref<DAOHero> VictoryView::fighter(ActorType type, const std::string& id) const {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  return FindFighter(type, id, account->heros, account->npcs);
}

int VictoryView::occupationLevel(const DAOHero& hero) {
  return hero.bIsHero ? hero.GetWeaponProficiency(int(hero.jobCategory))->occLevel : 0;
}

bool VictoryView::offersHome(int level, int island, int stage) const {
  bool isFirst = island == 1 && stage < 3;
  return hasWon(3) && (level != int(StageLevel::EASY) || isFirst);
}

bool VictoryView::hasWon(int stage) const {
  return mvc->Find<QuestModel>()->CheckStageComplete(StageLevel::EASY, 1, stage);
}

void VictoryView::ShowStar(int count) {
  for (const char* part : {"Ribbon", "Title"})  // not the whole banner, which TallForm keeps in its place
    if (auto shown = BattleWinAnim_03->child(part)) ComeIn(shown, 0);
  int index = 0;
  for (const char* star : {"Stars_1_L", "Stars_2_I", "Stars_3_R"})
    if (auto shown = BattleWinAnim_03->child(star)) {
      shown->setActive(index < count);
      if (index < count) ComeIn(shown, 0.35f + 0.25f * float(index));
      ++index;
    }
  if (auto empty = BattleWinAnim_03->child("EmptyStars")) empty->setActive(count > 0);
  auto sword = BattleWinAnim_03->child("sword");
  CommonEffectMgr::Instance()->Play("Effect/ui_battle_win_1", sword ? sword : root(), Vec3(0));
}

List<Ref<AwardItem>> VictoryView::MergeAwardItems(const List<Ref<AwardItem>>& awards) {
  List<Ref<AwardItem>> merged;
  for (const Ref<AwardItem>& award : awards) {
    auto known = merged.find([&](const Ref<AwardItem>& each) {
      return each->type == award->type && each->rewardId == award->rewardId;
    });
    if (known)
      known->rewardAmount += award->rewardAmount;
    else
      merged.add(make<AwardItem>(*award));
  }
  return merged;
}

/// Behind those of the battle stands what a lesson of the guide has just given.
void VictoryView::UpdateRewards(const Value& rewards) {
  if (rewards.none()) return logError("?奖励为空");
  auto shown = rewards.as<List<Value>>();
  for (const Ref<AwardInfo>& gift : mvc->Find<INewbieGuideController>()->TakeAwards()) shown.add(gift);
  for (int i = 0; i < RewardLayout.size(); ++i) {
    RewardLayout[i]->setActive(shown.hasIndex(i));
    if (!shown.hasIndex(i)) continue;
    auto cell =
        InstantiateViewComponent<CommonItemBox>(GetDependency("UI/Common/CommonItemBox"), RewardLayout[i]);
    cell->SetData(shown[i]);
    cell->Refresh();
    cell->node().setLocal({});
    ComeIn(&cell->node(), 1.1f + 0.1f * float(i));
  }
}

void VictoryView::OnHeroShow() {
  if (std::exchange(areHeroesShown_, true)) return;
  if (battleResultCameraView) battleResultCameraView->ShowHeroes();
  auto teller = node().component<BattleVictoryReciever>();
  timer(this, teller ? teller->cheerTime : 0, {this, &VictoryView::cheer});
  showCards();
  auto fromLeft = HeroInfoPositions;
  fromLeft.sortBy([](const Ref<Node>& place) { return place->index(); });
  List<Ref<Node>> cards;
  for (const Ref<Node>& place : fromLeft) {
    place->setActive(place->childCount() > 0);
    if (place->active()) cards.add(place->child(0));
  }
  ComeInTurn(cards, 0);
}

void VictoryView::cheer() {
  if (battleResultCameraView) battleResultCameraView->Cheer();
}

void VictoryView::showCards() { ShowHeroInfos(result()->heroBattleResultList); }

void VictoryView::ShowHeroInfos(const List<Ref<HeroBattleResult>>& list) {
  int next = 0;
  for (const Ref<HeroBattleResult>& entry : list) {
    if (entry->actorType != ActorType::Hero && entry->actorType != ActorType::NPC)
      logError("[ERROR]逻辑未实现！！！！");
    auto hero = fighter(entry->actorType, entry->heroId);
    if (!hero || !HeroInfoPositions.hasIndex(next)) continue;
    auto card = InstantiateViewComponent<Battle3::BattleResultHeroInfoPanel>(
        GetDependency("UI/Battle/HeroResultInfoPanel"), HeroInfoPositions[next++]);
    card->HeroData = hero;
    card->ExpAdd = entry->expUp;
    card->OccAdd = hero->bIsHero ? entry->occExpUp : 0;
    card->PrevOccLevel = occupationLevel(*hero);
    card->Refresh();
  }
}

/// For a layout whose animation never tells that it is over.
void VictoryView::cutAnimationShort() {
  OnAnimationCompleted();
  OnHeroShow();
}

void VictoryView::OnAnimationCompleted() {
  if (std::exchange(isAnimationOver_, true)) return;
  closed_ = {};
  NotifyHelper::Send(GameNotifyIds::BATTLE_EFFECT_COMPLETE);
  List<int> mode = guideTrigger();
  if (mode.empty()) return;
  constexpr int battleVictory = 4;
  List<int> trigger{battleVictory};
  trigger.addAll(mode);
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, Value(trigger));
}

}  // namespace Kiv::UI
