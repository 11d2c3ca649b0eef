/*
 * Opens the formation panel on request, saves the team arranged there and starts the battle that
 * fits the deploy type. The request's argument is kept in showFormationArg and read again for the
 * price and for the battle, so it must not change while the panel is open. Usually the team goes
 * to FormationModel and GoWar runs as the callback of that save. A tower team is sent off in a
 * message of its own instead, and GoWar plays no part. Leaving with a changed team first asks
 * whether to keep it.
 */
#include "features/teams/FormationController.h"

#include "battle/hud/SpecialBuffViewPopup.h"
#include "battle/logic/BattleDataModel.h"
#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "engine/core/class_tables.h"
#include "features/heroes/HeroModel.h"
#include "features/teams/BattleEntry.h"
#include "features/teams/TeamModel.h"
#include "features/tower/ClimbingTowerModel.h"
#include "features/tower/shared/TowerHealing.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"

ENGINE_CLASS(Kiv::Controllers::ShowFormationArg, (), (deployType, ConfigId, IsHiddenStage, Level))

namespace Kiv::Controllers {

namespace {

// With a negative Level, ConfigId is the id of the hidden stage itself; otherwise it is an
// island's id. ConfigId 3 with Level 2 finds level 2 of island 3, and Level 0 counts as a level
// too.
Ref<ConfigQuestHidden> hiddenStageOf(const ShowFormationArg& arg) {
  auto tables = GameConfigMgr::Instance();
  return arg.Level < 0 ? tables->FindConfigQuestHidden(arg.ConfigId)
                       : tables->FindConfigQuestHiddenOfIslandIdAndLevel(arg.ConfigId, arg.Level);
}

}  // namespace

void FormationController::OnRegister() {
  heroModel = mvc->Find<HeroModel>();
  formationModel = mvc->Find<FormationModel>();
  notifier->AddNotify(GameNotifyIds::SHOW_FORMATION, {this, &FormationController::ShowFormationPanel});
  notifier->AddNotify(GameNotifyIds::S2C_CLIMBING_TOWER_HP_HEAL, {this, &FormationController::OnHealSuccess});
}

// The panel

void FormationController::ShowFormationPanel(NotifyArg& arg) {
  // Checked before the argument is stored, so a second request cannot swap the stage beneath an
  // open panel.
  if (viewManager->IsOpen<FormationPanel>()) return;
  showFormationArg = arg.As<Ref<ShowFormationArg>>();
  auto request = viewManager->ShowView<FormationPanel>(showFormationArg->deployType);
  // The callbacks and the price can be set only once the panel exists, hence in onStart.
  request->onStart = {this, &FormationController::wire};
}

void FormationController::wire(FormationPanel& panel) {
  formationPanel = &panel;
  panel.OnBattle = {this, &FormationController::OnBattle};
  panel.OnBack = {this, &FormationController::OnBack};
  panel.OnViewBuff = {this, &FormationController::OnViewBuff};
  panel.OnHeal = {this, &FormationController::OnHeal};
  panel.SetCostEnegy(GetPayEnergy(*showFormationArg));
}

// The panel shows this price and GoWar passes it on, so both agree as long as the argument is the
// same. ConfigId has to name a row of the table that belongs to the type.
int FormationController::GetPayEnergy(const ShowFormationArg& arg) {
  auto tables = GameConfigMgr::Instance();
  switch (arg.deployType) {
    case DeployType::PVE_POS:
      return arg.IsHiddenStage
                 ? hiddenStageOf(arg)->energyPay
                 : tables->FindConfigStage(arg.ConfigId)->entryCostAmount;
    case DeployType::DUNGEON:
      return tables->FindDungeon(arg.ConfigId)->energyPay;
    case DeployType::PVP_POS_TYPE_ATTACK:
    case DeployType::PVP_POS_TYPE_GUARD:
      return tables->GlobalParam(ConfigConstants::PVP_ENERGY_COST);
    default:
      return BattleEntry::USUAL_PRICE;
  }
}

// Into the battle

void FormationController::OnBattle(DeployType type) {
  if (type == DeployType::PVE_CLIMB_TOWER) return PagodaSaveTeam();
  BattleSaveTeam({this, &FormationController::GoWar}, type);
}

// Free slots stay in the list as null, so an index is still a slot. At least one unit must have
// bIsHero set: a team made up only of other units gets the message and an empty result.
Opt<List<Ref<DAOHero>>> FormationController::fighters() const {
  auto units = formationPanel->GetGoBattleItem().map([](const Ref<FormationHeroItem>& card) {
    return card ? card->GetItemData() : nullptr;
  });
  if (units.any([](const Ref<DAOHero>& unit) { return unit && unit->bIsHero; })) return units;
  Ask::Tell("TEXT_QUEST_NULL_TEAM");
  return {};
}

// False means that nobody can fight and the callback will not run. True means only that the save
// was requested; the callback follows from SetTeam.
bool FormationController::BattleSaveTeam(Action<> callback, DeployType type) {
  auto units = fighters();
  if (!units) return false;
  // Heroes without guard skills have them requested before the team is set, whatever the deploy
  // type.
  for (auto& unit : *units)
    if (unit && unit->pvpGuardSkills.empty()) heroModel->RequestSkillSyncPVP(*unit);
  // A free slot is saved as an empty id, which keeps the later heroes in their places. IsChangTeam
  // builds its list in the same form, so the two can be compared.
  formationModel->SetTeam(
      type, units->map([](const Ref<DAOHero>& unit) { return unit ? unit->id : ""; }),
      {this, [callback] { callback(); }});
  return true;
}

/// The tower saves its team itself, and begins the battle then.
void FormationController::PagodaSaveTeam() {
  auto units = fighters();
  if (!units) return;
  // Free slots are left out here, so each member carries its place, counted from 1: hero, none,
  // hero becomes slots 1 and 3.
  List<Ref<DAOPagodaHero>> team;
  for (int i = 0; i < units->size(); ++i) {
    if (!(*units)[i]) continue;
    auto& member = team.add(make<DAOPagodaHero>());
    member->id = (*units)[i]->id;
    member->slotIndex = i + 1;
  }
  notifier->SendNotify(GameNotifyIds::REQUEST_CLIMBING_TOWER_TEAM_CHANGE, team);
}

void FormationController::GoWar() {
  const ShowFormationArg& arg = *showFormationArg;
  BattleEntry entry(mvc.lock());
  switch (arg.deployType) {
    case DeployType::PVP_POS_TYPE_ATTACK:
    case DeployType::PVP_POS_TYPE_GUARD:
      return entry.Arena(GetPayEnergy(arg));
    case DeployType::DUNGEON:
      return entry.Dungeon(arg.ConfigId, GetPayEnergy(arg));
    case DeployType::PVE_POS:
      if (arg.IsHiddenStage) return entry.HiddenStage(hiddenStageOf(arg));
      return entry.Stage(arg.ConfigId, GetPayEnergy(arg));
    case DeployType::CLAN_HUNTING:
      // IsHiddenStage serves as a number here: 0 starts the common hunt, 1 the private one, and
      // other values start nothing.
      if (arg.IsHiddenStage != 0 && arg.IsHiddenStage != 1) return;
      return notifier->SendNotify(
          GameNotifyIds::REQUEST_BATTLE_START,
          arg.IsHiddenStage ? BattleType::CLAN_HUNTING_PRIVATE : BattleType::CLAN_HUNTING, arg.ConfigId);
    default:
      return;
  }
}

// Back

/// Changes that the server does not take stay on the panel.
void FormationController::OnBack(DeployType type) {
  // A tower team is neither compared nor saved on the way back; the panel just closes.
  if (type == DeployType::PVE_CLIMB_TOWER || !IsChangTeam(type)) return closePanel();
  Action<> close{this, &FormationController::closePanel};
  // Closing is the callback of the save, so the panel stays open until then. If nobody can fight,
  // BattleSaveTeam tells the player and the panel stays open as well.
  Action<> keep{this, [this, close, type] { BattleSaveTeam(close, type); }};
  Ask::Confirm("TEXT_FORMATION_KEEPS", keep, close, "TEXT_YES", "TEXT_NO");
}

void FormationController::closePanel() { viewManager->CloseView<FormationPanel>(); }

// Compares ids slot by slot, so two heroes who swapped places count as a change.
bool FormationController::IsChangTeam(DeployType type) const {
  Team shown = formationPanel->GetGoBattleItem().map([](const Ref<FormationHeroItem>& card) {
    return card ? card->GetItemData()->id : "";
  });
  return shown != formationModel->GetTeam(type);
}

// In the tower

void FormationController::OnViewBuff() {
  viewManager->ShowOnce<SpecialBuffViewPopup>()->onStart = {this, &FormationController::showBuffs};
}

void FormationController::showBuffs(SpecialBuffViewPopup& popup) {
  auto tower = mvc->Find<ClimbingTowerModel>();
  auto place = tower->GetClimbingTowerMapInfoItem();
  // Without a current place in the tower the popup is left as it opened.
  if (!place) return;
  List<int> all, active, collected = tower->ClimbingTowerData()->buffs;
  mvc->Find<BattleDataModel>()->GetWaveEnvironmentBuff(tower->GetCurrentConfigPagoda()->waveId, all, active);
  // What the wave makes active comes first, then the collected buffs, then those of the place:
  // {1}, {5} and {7} give {1, 5, 7}.
  active.addAll(collected);
  active.addAll(place->buffId);  // the battle gets them whatever its wave says
  popup.sceneBuffs = place->buffId;
  popup.playerBuffs = collected;
  popup.activeBuffs = active;
}

void FormationController::OnHeal() { OfferHealing(*this); }

void FormationController::OnHealSuccess() {
  Ask::Tell("TEXT_PAGODA_BUY_HP_SUCCESS");
  // Null until wire has run for the first time; the healing message can come before that, and then
  // only the notice is shown.
  if (!formationPanel) return;
  formationPanel->RefreshRightItemSelectStatus();
  formationPanel->RefreshLeftItemStatus();
}

}  // namespace Kiv::Controllers
