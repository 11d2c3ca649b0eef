#include "battle/results/DefeatViews.h"

#include "battle/logic/Neighbours.h"
#include "battle/playback/BattleModel.h"
#include "battle/results/KeyPrice.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/AccountModel.h"
#include "core/TaskService.h"
#include "core/UtilTools.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/widgets/OnTap.h"

namespace UI::Battle {

using namespace Kiv::Battle3;

void DefeatView::OnInitialize() {
  OnTap(ButtonAgain, {this, &DefeatView::OnAgainClick});
  OnTap(ButtonContinue, {this, &DefeatView::OnBackClick});
  OnTap(BtnHome, {this, &DefeatView::OnHomeClick});
  displayInfo = mvc->Find<BattleModel>()->dataProvider->displayInfo;
  if (auto animation = GetDependency<engine::Template>("UI/Battle/BattleLoserAnim"))
    animation->instantiate(&node());
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Audio/BGM06", SoundType::BGM));
}

Ref<ConfigShowWaveInfo> DefeatView::wave() const {
  return displayInfo.as<BattlePveDisplayInfo>()->cfgWaveInfo;
}

void DefeatView::offerAgain(bool offered, Opt<int> cost) {
  ButtonAgain->node().setActive(offered);
  EntryPayBox->setActive(bool(cost));
  if (cost) EntryPay->setText(PriceText(Kiv::Currency::ENERGY, *cost));
}

bool DefeatView::knowsHome() const {
  return mvc->Find<IQuestModel>()->CheckStageComplete(StageLevel::EASY, 1, 2);
}

void DefeatView::tellDefeat(GuideMode mode, int level, int island, int stage) {
  constexpr int battleFailed = 5;
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME,
      Value(List<int>{battleFailed, int(mode), level, island, stage}));
  start(SendMsg(), EndWith{mvc.lock()});  // also when the player has left by then
}

void DefeatView::tellDefeat(GuideMode mode) {
  tellDefeat(mode, wave()->level, wave()->islandId, wave()->stageId);
}

Task<> DefeatView::SendMsg() {
  co_await seconds(1);
  NotifyHelper::Send(GameNotifyIds::BATTLE_EFFECT_COMPLETE);
}

// Places to become stronger

void DefeatView::ShowImprove() {
  SetupImprovData();
  int shown = 0;
  for (const Ref<ImprovData>& improv : improvs) {
    bool isShown = improv->isAvailable && shown < MAX_IMPROV_BUTTONS;
    improv->button->node().setActive(isShown);
    if (isShown) improv->button->node().setIndex(shown++);
  }
}

void DefeatView::SetupImprovData() {
  if (improvs.size() >= MAX_IMPROVEMENT_COUNT) return;
  AddJumpPointImprov(1008, 0, ImprvHero);
  AddJumpPointImprov(1051, 1, ImprvAddHero);
  AddJumpPointImprov(1026, 2, ImprvAltar);
  AddJumpPointImprov(1005, 3, ImprvEquipment);
  improvs.sortBy([](const Ref<ImprovData>& improv) {
    return std::pair(!improv->isAvailable, -improv->pirority);
  });
}

void DefeatView::AddJumpPointImprov(int jumpId, int pirority, const Ref<Button>& button) {
  auto improv = improvs.add(make<ImprovData>());
  improv->button = button;
  improv->pirority = pirority;
  improv->jumpPoint = GetJumpPoint(jumpId);
  improv->isAvailable = bool(improv->jumpPoint);
  OnTap(button, {this, [this, kept = Weak<ImprovData>(improv)] { OnImprevJumpTo(kept.lock()); }});
}

Ref<ConfigJumpPoint> DefeatView::GetJumpPoint(int id) {
  auto target = tables().JumpPoint.orElse(id, nullptr);
  return target && TaskService::Instance()->IsConditonMeet(target->conditionId) ? target : nullptr;
}

void DefeatView::OnImprevJumpTo(const Ref<ImprovData>& improv) {
  if (improv && improv->jumpPoint) OnImprevJumpTo(improv->jumpPoint);
}

// The modes

void PveDefeatView::RefreshView() {
  if (displayInfo->battleType == BattleType::HIDELEVEL)
    RefreshViewHiddenLevel();
  else
    RefreshViewPveStage();
  RefreshViewBackButton();
}

void PveDefeatView::RefreshViewPveStage() {
  auto stage = displayInfo.as<BattleStageDisplayInfo>()->cfgStageInfo;
  offerAgain(true, stage->entryCostAmount);
  tellDefeat(GuideMode::Stage, stage->level, stage->island, stage->stage);
}

void PveDefeatView::RefreshViewHiddenLevel() {
  auto hidden = displayInfo.as<BattleHiddenLevelDisplayInfo>()->cfgHiddenLevel;
  offerAgain(false);
  tellDefeat(GuideMode::Stage, hidden->level, hidden->islandId, 0);
}

void PveDefeatView::RefreshViewBackButton() {
  BtnHome->node().setActive(knowsHome());
  ShowImprove();
}

void DefeatView::showDungeon() {
  auto dungeon = GameConfigMgr::Instance()->FindDungeonByWaveId(wave()->id);
  offerAgain(true, dungeon ? Opt<int>(dungeon->energyPay) : Opt<int>());
  if (dungeon) Kiv::UI::ShowKeyPrice(ButtonAgain->node(), *mvc->Find<AccountModel>(), dungeon->sort);
  tellDefeat(GuideMode::Dungeon);
  BtnHome->node().setActive(true);
  ShowImprove();
}

void PagodaDefeatView::RefreshView() {
  offerAgain(false);
  tellDefeat(GuideMode::Tower);
  BtnHome->node().setActive(knowsHome());
  ShowImprove();
}

void ClanHuntingDefeatView::RefreshView() {
  Desc->setText(format(ToLang("CLAN_HUNTING_BOSS_DAMAGE"), Data()));
  auto boss = mvc->Find<IClanModel>()->ActiveBOSS();
  offerAgain(boss && boss->hp > 0);
  BtnHome->node().setActive(true);
  ShowImprove();
}

}  // namespace UI::Battle
