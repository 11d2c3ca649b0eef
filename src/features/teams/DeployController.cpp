/*
 * Runs the deploy screen from the request to show it until the player goes to battle or back.
 * SHOW_DEPLOY brings the battle, which is kept in stageInfo; the panel then gets the saved team,
 * the heroes and the price. Panel and controller share one DeployUtil, whose Team is what gets
 * saved. Both ways out go through SaveTeam and continue in its callback, either to BattleEntry or
 * to the screen the player came from.
 */
#include "features/teams/DeployController.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "features/heroes/HeroModel.h"
#include "features/teams/BattleEntry.h"
#include "features/teams/TeamModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Controllers {

void DeployController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  model = mvc->Find<DeployModel>();
  heroModel = mvc->Find<HeroModel>();
  util = make<DeployUtil>();
  // Comes last, so that the models and util are there when the first message arrives.
  notifier->AddNotify(GameNotifyIds::SHOW_DEPLOY, {this, &DeployController::ShowDeployPanel});
}

void DeployController::ClearScene() {
  // The field is emptied before Clear runs, so a second call finds nothing to clear.
  if (util) std::exchange(util, nullptr)->Clear();
}

// The panel

void DeployController::ShowDeployPanel(NotifyArg& arg) {
  // While the panel is still loading, view is not set yet, and another request would load a second
  // one.
  if (viewManager->FindLoading(typeid(DeployPanel))) return;
  auto wish = arg.to<BattleNotifyArg>();
  if (!wish) fail("SHOW_DEPLOY does not tell the battle", "DeployController");
  stageInfo = make<BattleNotifyArg>(*wish);  // the message's own goes back to its pool
  auto request = view ? viewManager->ShowView(view) : viewManager->ShowView<DeployPanel>();
  // A new panel is wired up first; one that is already there only gets the new team and price.
  request->onStart = {this, view ? &DeployController::showTeam : &DeployController::onPanelStart};
  request->onComplete = {this, [this](DeployPanel&) { CloseOther(); }};
}

// The callbacks and util are in place before showTeam hands the panel its data, and AfterOnStart
// follows when that is done.
void DeployController::onPanelStart(DeployPanel& panel) {
  view = &panel;
  panel.OnBack = {this, &DeployController::OnDeployBack};
  panel.OnBattle = {this, &DeployController::OnBattle};
  panel.CallFindHero = [heroes = heroModel](const std::string& id) { return heroes->FindHero(id); };
  panel.util = util;
  showTeam(panel);
  panel.AfterOnStart();
}

void DeployController::showTeam(DeployPanel& panel) {
  util->Team = model->GetTeam(stageInfo->deployType);
  panel.SetData(AddNpcTeam());
  panel.type(stageInfo->deployType);
  panel.EntryCost(GetPayEnergy());
  panel.ShowDeployCamera(true);
}

List<Ref<DAOHero>> DeployController::AddNpcTeam() const {
  return DeployUtil::WithCompanions(heroModel->FindAllHero(), accountModel->GameAccount->npcs);
}

int DeployController::GetPayEnergy() const {
  auto tables = GameConfigMgr::Instance();
  int id = int(stageInfo->id);
  switch (stageInfo->type) {
    case BattleType::PVE:
      return tables->FindConfigStage(id)->entryCostAmount;
    // Hidden levels are looked up by chapter and level, not by id; GoWar finds its row in the same
    // way.
    case BattleType::HIDELEVEL:
      logDebug(format("GetPayEnergy    chapter:{0}   level{1}", stageInfo->chapter, int(stageInfo->level)));
      return tables->FindConfigQuestHiddenOfIslandIdAndLevel(stageInfo->chapter, int(stageInfo->level))
          ->energyPay;
    case BattleType::DUNGEON:
      return tables->FindDungeon(id)->energyPay;
    case BattleType::PVP:
      return tables->GlobalParam(ConfigConstants::PVP_ENERGY_COST);
    default:
      return BattleEntry::USUAL_PRICE;
  }
}

/// The stage lies behind all panels: nothing may stand in front of it.
void DeployController::CloseOther() {
  if (!view) return;
  for (const Ref<Node>& layer : {viewManager->GetLayer(UILayerName::SceneLayer), view->node().parent()})
    for (const Ref<Node>& other : layer->children()) {
      // What is hidden already is not noted, so RevertOther will not show it by mistake. This also
      // keeps a node from being noted twice if both layers are the same.
      if (other == view->root() || !other->active()) continue;
      if (panels.contains(other)) return logError("repeat open panel????");
      other->setActive(false);
      panels.add(other);
    }
}

void DeployController::RevertOther() {
  // The list is emptied before anything is shown, so the next CloseOther starts afresh.
  for (auto& other : std::exchange(panels, {}))
    if (other) other->setActive(true);
}

// Into the battle

bool DeployController::hasHero() const {
  // One id that the hero model finds is enough. An empty team, or one with only ids it does not
  // find, counts as having no hero.
  return util->Team.any([&](const std::string& id) { return bool(heroModel->FindHero(id)); });
}

/// Without a hero nothing is saved, and the callback runs at once.
void DeployController::SaveTeam(Action<> callback) {
  if (!hasHero()) {
    Ask::Tell("TEXT_QUEST_NULL_TEAM");
    return callback();
  }
  for (auto& id : util->Team) {
    auto hero = heroModel->FindHero(id);
    // Heroes without guard skills have them requested whatever kind of battle the team is for.
    if (hero && hero->pvpGuardSkills.empty()) heroModel->RequestSkillSyncPVP(*hero);
  }
  model->SetTeam(stageInfo->deployType, util->Team, {this, [callback] { callback(); }});
}

void DeployController::OnBattle() { SaveTeam({this, &DeployController::onSavedForBattle}); }

void DeployController::onSavedForBattle() {
  // SaveTeam also calls back when there is no hero, so that the player can still leave; a battle
  // has to ask again.
  if (hasHero()) GoWar(*stageInfo);
}

void DeployController::GoWar(const BattleNotifyArg& stage) {
  BattleEntry entry(mvc.lock());
  // The price is the one showTeam gave the panel, so the player is checked against what he was
  // shown.
  int id = int(stage.id), energy = view->EntryCost();
  switch (stage.type) {
    case BattleType::PVP:
    case BattleType::PVP_REVENGE:
    case BattleType::PVP_SPAR:
      return entry.Arena(energy);
    case BattleType::HIDELEVEL:
      // HiddenStage does not look at the energy itself, while the other entries compare the price
      // on their own.
      if (!entry.hasEnergy(energy)) return;
      return entry.HiddenStage(GameConfigMgr::Instance()->FindConfigQuestHiddenOfIslandIdAndLevel(
          stage.chapter, int(stage.level)));
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY:
      return entry.Dungeon(id, energy);
    case BattleType::PVE:
    case BattleType::PVE_RETRY:
      return entry.Stage(id, energy);
    default:
      return;
  }
}

// Back to where the player came from. While the team cannot be saved he stays here.

void DeployController::OnDeployBack() { SaveTeam({this, &DeployController::leave}); }

void DeployController::leave() {
  RevertOther();
  view->ShowDeployCamera(false);
  view->SetActive(false);
  // Any team other than the one for stages leads back to the arena.
  if (stageInfo->deployType != DeployType::PVE_POS) return notifier->SendNotify(GameNotifyIds::SHOW_ARENA);
  constexpr int selectsStage = 1;
  auto target = make<ConfigJumpPoint>();
  // The map is told where to open: level 2, chapter 3 and stage 4 become 2, 3, 4, followed by the
  // 1 of selectsStage.
  target->level1 = int(stageInfo->level);
  target->level2 = stageInfo->chapter;
  target->level3 = stageInfo->stage;
  target->level4 = selectsStage;
  notifier->SendNotify(GameNotifyIds::SHOW_QUEST, target);
}

}  // namespace Kiv::Controllers
