/*
 * Puts the tower's team together on a separate stage and sends it into battle. A notification
 * opens the panel; once the view has started, the controller wires its actions and shares one
 * DeployUtil with it, so the team arranged there is the one OnBattle reads. From there the model
 * saves the team and asks for the fight. The windows put to sleep for the stage stay listed in
 * sleepWindows until leave() wakes them.
 */
#include "features/tower/ClimbingTowerDeployController.h"

#include "battle/hud/SpecialBuffViewPopup.h"
#include "features/tower/ClimbingTowerDeployPanel.h"
#include "features/tower/shared/TowerHealing.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

constexpr int cells = 6;

void ClimbingTowerDeployController::OnRegister() {
  model = mvc->Find<ClimbingTowerModel>();
  accountModel = mvc->Find<AccountModel>();
  heroModel = mvc->Find<HeroModel>();
  notifier->AddNotify(SHOW_CLIMING_TOWER_DEPLOY, {this, &ClimbingTowerDeployController::OnClimbingCreated})
      .AddNotify(S2C_CLIMBING_TOWER_HP_HEAL, {this, &ClimbingTowerDeployController::OnHealSuccess});
}

// The panel

void ClimbingTowerDeployController::OnClimbingCreated(NotifyArg&) {
  auto request = viewManager->ShowOnce<ClimbingTowerDeployPanel>(AddNpcTeam(heroModel));
  request->onStart = {this, &ClimbingTowerDeployController::OnViewCreated};
}

List<Ref<DAOHero>> ClimbingTowerDeployController::AddNpcTeam(const Ref<HeroModel>& heroes) const {
  return DeployUtil::WithCompanions(heroes->FindAllHero(), accountModel->GameAccount->npcs);
}

void ClimbingTowerDeployController::OnViewCreated(ClimbingTowerDeployPanel& view) {
  view.CallFindHero = [heroes = Weak<HeroModel>(heroModel)](const std::string& id) {
    return heroes ? heroes->FindHero(id) : nullptr;
  };
  view.OnBack = {this, &ClimbingTowerDeployController::leave};
  view.OnBattle = {this, &ClimbingTowerDeployController::OnBattle};
  view.OnHeal = {this, &ClimbingTowerDeployController::OnHeal};
  view.OnViewBuff = {this, &ClimbingTowerDeployController::OnViewBuff};
  CloseOtherWindows(view.root());

  view.util = util = make<DeployUtil>();
  util->Team = List<std::string>::filled(cells);
  auto tower = model->ClimbingTowerData();
  // Slots count from 1 and the team from 0: a living hero with slotIndex 3 goes to Team[2]. A
  // slotIndex of 0 gives -1, which hasIndex turns away, and the fallen stay out of the team.
  for (const Ref<DAOPagodaHero>& hero : tower->heroList)
    if (hero->hp > 0 && util->Team.hasIndex(hero->slotIndex - 1)) util->Team[hero->slotIndex - 1] = hero->id;
  // Stage and bench are built through util, so this call has to wait until util is set.
  view.AfterOnStart();
}

void ClimbingTowerDeployController::leave() {
  viewManager->CloseView<ClimbingTowerDeployPanel>();
  AwakeWindows();
}

/// The stage lies behind all panels: nothing may stand in front of it.
void ClimbingTowerDeployController::CloseOtherWindows(const Ref<Node>& own) {
  // Windows already hidden are left out of the list, so that AwakeWindows does not open what was
  // closed before.
  for (UILayerName layer : {UILayerName::SceneLayer, UILayerName::PanelLayer})
    for (const Ref<Node>& other : viewManager->GetLayer(layer)->children())
      if (other != own && other->active()) sleepWindows.add(other)->setActive(false);
}

void ClimbingTowerDeployController::AwakeWindows() {
  // The list is emptied before the first window wakes, so a second call finds nothing to do.
  for (const Ref<Node>& other : std::exchange(sleepWindows, {}))
    if (other) other->setActive(true);
}

// Into the battle

void ClimbingTowerDeployController::OnBattle() {
  if (util->GetTeamCount() == 0) return ShowPopupMsg("TEXT_PAGODA_TEAM_EMPTY");
  // True means refusal: a hero who can still stand is left out while the team has none of the
  // player's heroes.
  if (HaveOneHpHero()) return ShowPopupMsg("TEXT_QUEST_NULL_TEAM");
  List<Ref<DAOPagodaHero>> team;
  for (const std::string& id : util->Team) {
    auto member = team.add(make<DAOPagodaHero>());
    member->id = id;
    // The new member is already counted, so the first cell gets slot 1 and the sixth slot 6. Empty
    // cells go along with an empty id, which keeps the later ones in their place.
    member->slotIndex = team.size();
  }
  model->RequestTeamChange(team);
}

/// Companions fight alone only when no hero can stand any more.
bool ClimbingTowerDeployController::HaveOneHpHero() const {
  if (util->Team.any([this](const std::string& id) { return bool(heroModel->FindHero(id)); })) return false;
  return model->ClimbingTowerData()->heroList.any([](const Ref<DAOPagodaHero>& hero) {
    return hero->hp > 0 && hero->roleType == ActorType::Hero;
  });
}

void ClimbingTowerDeployController::OnTeamChanged(NotifyArg&) { model->RequestFight(); }

// Health and buffs

void ClimbingTowerDeployController::OnHeal() { OfferHealing(*this); }

/// The formation controller, which stands beside this one in every scene, tells the player.
void ClimbingTowerDeployController::OnHealSuccess(NotifyArg&) {
  if (auto panel = viewManager->FindView<ClimbingTowerDeployPanel>()) panel->UpdateOnHeal();
}

void ClimbingTowerDeployController::OnViewBuff() {
  viewManager->ShowOnce<SpecialBuffViewPopup>()->onStart = {this, &ClimbingTowerDeployController::showBuffs};
}

void ClimbingTowerDeployController::showBuffs(SpecialBuffViewPopup& popup) {
  // Without a map item the popup gets no buffs from here, not even the player's own.
  auto place = model->GetClimbingTowerMapInfoItem();
  if (!place) return;
  popup.sceneBuffs = place->buffId;
  popup.playerBuffs = model->ClimbingTowerData()->buffs;
}

}  // namespace Kiv::Controllers
