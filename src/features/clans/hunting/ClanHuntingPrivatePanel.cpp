/*
 * Lets the player browse the private hunts. Arrows and level choices ask a HuntBrowser, placed at
 * the current row, for another row; show then makes it current, remembers it in the clan model and
 * redraws both the shared frame and this tab.
 */
#include "features/clans/hunting/ClanHuntingPrivatePanel.h"

namespace Kiv::UI {

void ClanHuntingPrivatePanel::OnInitialize() {
  clanModel = mvc->Find<ClanModel>();
  huntingConfigs = clanModel->PrivateHuntingConfigs();
  OnTap(ButtonChallenge, {this, &ClanHuntingPrivatePanel::OnChallenageClick});
  // The hunt remembered in the model comes first; if its id has no row, the first hunt is taken.
  CurrentConfigID(clanModel->ChosenPrivateHunt);
  if (!CurrentHuntingConfig) CurrentHuntingConfig = huntingConfigs.first();
}

void ClanHuntingPrivatePanel::CurrentConfigID(int id) {
  auto row = huntingConfigs.find([&](const Ref<ConfigClanPrivateHunting>& each) { return each->id == id; });
  if (row) CurrentHuntingConfig = row;
}

Ref<ConfigMonsterShape> ClanHuntingPrivatePanel::GetCurrentMonsterConfig() const {
  if (!CurrentHuntingConfig) return {};
  return GameConfigMgr::Instance()->FindMonsterShapeById(CurrentHuntingConfig->showMonster);
}

HuntBrowser<ConfigClanPrivateHunting> ClanHuntingPrivatePanel::hunts() const {
  return {huntingConfigs, HuntPlace::Of(*CurrentHuntingConfig)};
}

void ClanHuntingPrivatePanel::show(const Ref<ConfigClanPrivateHunting>& row) {
  // The browser may have no row to offer, and then the current hunt stays as it is.
  if (!row) return;
  CurrentHuntingConfig = row;
  // Kept in the model, which outlives this panel, so the next opening starts at the same hunt.
  clanModel->ChosenPrivateHunt = row->id;
  RefreshMonsterView();
}

void ClanHuntingPrivatePanel::RefreshMonsterView() {
  tellPanel(hunts(), GetCurrentMonsterConfig(), CurrentHuntingConfig->dropId);
  SetupActions();
}

void ClanHuntingPrivatePanel::SetupActions() {
  TextMonsterName->setText(GetCurrentMonsterConfig()->name);
  // Reaching the required level is enough: a hunt that asks for 3 hides the button at 2 and shows
  // it at 3.
  ButtonChallenge->node().setActive(
      clanModel->HuntingGroundLevel() >= CurrentHuntingConfig->huntingGroundLevel);
  TextChallengeTimes->setText(
      format("{0}/{1}", clanModel->PrivateBossChallenageCount(), clanModel->PrivateBossChallenageCountMax()));
}

}  // namespace Kiv::UI
