#include "features/stages/PveVictoryView.h"

#include "assets/CommonEffectMgr.h"
#include "assets/SoundManager.h"
#include "battle/hud/StageProgress.h"
#include "battle/playback/BattleModel.h"
#include "core/AccountModel.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "engine/render.h"
#include "features/stages/QuestModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(BattleVictoryReciever, (engine::Component), (heroTime, exitTime))
ENGINE_CLASS(Kiv::UI::PveVictoryView, (engine::View), (starNum))

void BattleVictoryReciever::onStart() {
  using namespace engine;
  if (exitTime <= 0) return;
  timer(this, heroTime, {this, [this] { OnHeroShowCallback(); }});
  timer(this, exitTime, {this, [this] { OnAnimationExitCallback(); }});
}

void BattleVictoryReciever::onAnimationEvent(const std::string& name, const engine::Value&) {
  if (name == "OnHeroShow") OnHeroShowCallback();
  if (name == "OnAnimationExit") OnAnimationExitCallback();
}

namespace Kiv::UI {

using Battle3::WasStagePlayed;

void PveVictoryView::OnInitialize() {
  ButtonExtentions::AddClick(BtnAagin, {this, [this] { OnFightAgain(); }});
  ButtonExtentions::AddClick(BtnContinue, {this, [this] { OnContinue(); }});
  ButtonExtentions::AddClick(BtnHome, {this, [this] { OnBackHome(); }});
  for (auto* button : {&BtnAagin, &BtnContinue, &BtnHome}) (*button)->node().setActive(false);
  auto display = mvc->Find<Battle3::BattleModel>()->dataProvider->displayInfo;
  cfgStage_ = display.as<Battle3::BattleStageDisplayInfo>()->cfgStageInfo;
  SoundManager::Instance()->StopAll();
}

void PveVictoryView::RefreshView() {
  closed_ = gate().close(this);
  auto teller = node().componentOrAdd<BattleVictoryReciever>();
  teller->OnHeroShowCallback = {this, &PveVictoryView::OnHeroShow};
  teller->OnAnimationExitCallback = {this, &PveVictoryView::OnAnimationCompleted};
  if (cfgStage_) AgainEntryNum->setText(std::to_string(cfgStage_->entryCostAmount));
  darkenField();
  buildStand();
  UpdateButton();
  ShowStar();
  UpdateRewards();
}

/// Only the heroes are left to be seen.
void PveVictoryView::darkenField() {
  surroundings().fog = Surroundings::Fog::None;
  surroundings().sky = surroundings().equator = surroundings().ground = Color(1);
  for (const Ref<Light>& light : all<Light>())
    if (light->node().name != "lighting_drama") light->setEnabled(false);
  for (const Ref<Camera>& camera : all<Camera>()) {
    const std::string& name = camera->node().name;
    if (name != "CameraUI" && name != "CameraPointer") camera->setEnabled(false);
  }
}

void PveVictoryView::buildStand() {
  List<Ref<DAOHero>> heroes;
  for (const Ref<HeroBattleResult>& entry : result()->heroBattleResultList)
    if (auto hero = fighter(*entry)) heroes.add(hero);
  auto place = findNode("BattleResultPos");
  if (!place) place = Node::create("BattleResultPos");
  stand_ = InstantiateViewComponent<Battle3::BattleResultCameraView>(
      GetDependency("UI/Battle/BattleResultCamera"), place);
  stand_->node().setLayer(GameConstants::LAYER_AVATAR());
  stand_->SetData(heroes);
  stand_->Refresh();
  stand_->node().setLocalPosition(Vec3(0));
}

/// As he is after the battle.
Ref<DAOHero> PveVictoryView::fighter(const HeroBattleResult& entry) const {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  auto isHe = [&](const Ref<DAOHero>& hero) { return hero->id == entry.heroId; };
  if (entry.actorType == ActorType::Hero) return account->heros.find(isHe);
  return account->npcs.find(isHe);
}

void PveVictoryView::UpdateButton() {
  bool knowsMap = WasStagePlayed(1, 3);
  BtnContinue->node().setActive(true);
  if (!cfgStage_) return BtnHome->node().setActive(knowsMap);

  bool isFirst = cfgStage_->island == 1 && cfgStage_->stage < 3;
  bool isEasy = cfgStage_->level == int(StageLevel::EASY);
  bool isVeryFirst = cfgStage_->island == 1 && cfgStage_->stage == 1;
  BtnHome->node().setActive(knowsMap && (!isEasy || isFirst) && !isVeryFirst);
  int today = 0, most = 0;
  mvc->Find<QuestModel>()->GetChallengeCount(
      StageLevel(cfgStage_->level), cfgStage_->island, cfgStage_->stage, today, most);
  BtnAagin->node().setActive(WasStagePlayed(1, 2) && today < most);
}

void PveVictoryView::ShowStar() {
  int count = 0;
  for (const char* star : {"Stars_1_L", "Stars_2_I", "Stars_3_R"})
    if (auto shown = BattleWinAnim_03->child(star)) shown->setActive(count++ < starNum);
  auto sword = BattleWinAnim_03->child("sword");
  CommonEffectMgr::Instance()->Play("Effect/ui_battle_win_1", sword ? sword : root(), Vec3(0));
}

List<Ref<AwardItem>> PveVictoryView::MergeAwardItems(const List<Ref<AwardItem>>& awards) {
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

void PveVictoryView::UpdateRewards() {
  auto awards = MergeAwardItems(result()->awardList);
  int index = 0;
  for (auto* place : {&RewardPos0, &RewardPos1, &RewardPos2, &RewardPos3, &RewardPos4, &RewardPos5}) {
    bool isUsed = awards.hasIndex(index);
    (*place)->setActive(isUsed);
    if (!isUsed) continue;
    auto cell = InstantiateViewComponent<CommonItemBox>(GetDependency("UI/Common/CommonItemBox"), *place);
    cell->SetData(awards[index++]);
    cell->Refresh();
    cell->node().setLocal({});
  }
}

void PveVictoryView::OnHeroShow() {
  stand_->ShowHeroes();
  const List<Ref<Node>> places{HeroInfoPos0, HeroInfoPos1, HeroInfoPos2, HeroInfoPos3};
  int next = 0;
  for (const Ref<HeroBattleResult>& entry : result()->heroBattleResultList) {
    auto hero = fighter(*entry);
    if (!hero || !places.hasIndex(next)) continue;
    auto card = InstantiateViewComponent<Battle3::BattleResultHeroInfoPanel>(
        GetDependency("UI/Battle/HeroResultInfoPanel"), places[next++]);
    card->HeroData = hero;
    card->ExpAdd = entry->expUp;
    card->OccAdd = hero->bIsHero ? entry->occExpUp : 0;
    card->PrevOccLevel = hero->bIsHero ? hero->GetWeaponProficiency(int(hero->jobCategory))->occLevel : 0;
    card->Refresh();
  }
}

void PveVictoryView::OnAnimationCompleted() {
  closed_ = {};
  NotifyHelper::Send(GameNotifyIds::BATTLE_EFFECT_COMPLETE);
  constexpr int battleVictory = 4, stages = 1;
  if (cfgStage_)
    NotifyHelper::Send(
        GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME,
        Value(List<int>{battleVictory, stages, cfgStage_->level, cfgStage_->island, cfgStage_->stage}));
}

}  // namespace Kiv::UI
