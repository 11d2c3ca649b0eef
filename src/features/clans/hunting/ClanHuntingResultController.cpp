/*
 * Turns the message that ends a hunt into one of four screens, for a public or private hunt, won
 * or lost. OnSuccess chooses by battle type, the show methods choose by outcome, and showResult is
 * given the callback that wires the new view's buttons. Continuing and fighting again are sent out
 * as notifies, while going home returns to the previous scene. The hunt itself is read from the
 * current battle's display info, which therefore has to last as long as the buttons do.
 */
#include "features/clans/hunting/ClanHuntingResultController.h"

#include "features/stages/QuestModel.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using Battle3::ActorAttributeKey;
using Battle3::BattleClanHuntingDisplayInfo;
using Battle3::BattlePrivateClanHuntingDisplayInfo;
using ::UI::Battle::ClanHuntingDefeatView;
using ::UI::Battle::ClanPrivateHuntingDefeatView;
using Self = ClanHuntingResultController;

void ClanHuntingResultController::OnRegister() {
  BattleResultController::OnRegister();
  notifier->AddNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_SUCCESS, {this, &Self::OnSuccess})
      .AddNotify(GameNotifyIds::S2C_PVE_BATTLE_RESULT_FAILURE, {this, &Self::OnError});
}

// The screens

void ClanHuntingResultController::OnSuccess(NotifyArg& arg) {
  // Success here means that a result has arrived, not that the hunt was won. Battles of other
  // types pass through without a screen.
  BattleType type = fightModel->dataProvider->battleType();
  if (type == BattleType::CLAN_HUNTING) showPublicResult(arg.As<bool>(0), arg.As<int64_t>(1));
  if (type == BattleType::CLAN_HUNTING_PRIVATE) showPrivateResult(arg.Params);
}

// A victory screen gets the row of the hunt; a defeat screen gets the damage of this battle alone,
// so what earlier fights did is subtracted.
void ClanHuntingResultController::showPublicResult(bool isSlain, int64_t damage) {
  if (isSlain)
    showResult<ClanHuntingVictoryView>(
        battle<BattleClanHuntingDisplayInfo>()->cfgClanHunting, {this, &Self::OnPublicVictoryViewCreated});
  else
    showResult<ClanHuntingDefeatView>(damage - earlierDamage(), {this, &Self::OnPublicDefeatViewCreated});
}

/// The message counts from the boss's full health.
int64_t ClanHuntingResultController::earlierDamage() const {
  // The difference between the boss's full health in attrs and its starting health in initAttrs is
  // what earlier battles took. With 1000 and 700 that is 300, so a reported 450 shows as 150.
  auto hunt = battle<BattleClanHuntingDisplayInfo>();
  std::string id = std::to_string(hunt->cfgClanHunting->mainMonster);
  // The actors carry their config id as text, hence the conversion above.
  auto boss = hunt->FindInitMsg<Battle3::R2LMsgWaveInfo>()->actors.find([&](auto& actor) {
    return actor->configId == id;
  });
  // Without separate starting values there is no earlier damage to subtract.
  if (!boss->initAttrs) return 0;
  return int64_t((*boss->attrs)[ActorAttributeKey::HP] - (*boss->initAttrs)[ActorAttributeKey::HP]);
}

void ClanHuntingResultController::showPrivateResult(const Value& result) {
  // Decoded here to learn the outcome; the screen is given the undecoded result.
  pveBattleResult = result.to<Ref<PveLevelResult>>();
  if (pveBattleResult->result == BattleResultType::WIN)
    showResult<ClanPrivateHuntingVictoryView>(result, {this, &Self::OnPrivateVictoryViewCreated});
  else
    showResult<ClanPrivateHuntingDefeatView>(result, {this, &Self::OnPrivateDefeatViewCreated});
}

// A template, so that any screen with these three members can be wired the same way, whatever its
// type.
template <class Screen>
void ClanHuntingResultController::wire(Screen& view, Action<> onContinue, Action<> onAgain) {
  view.OnContinue = onContinue;
  view.OnFightAgain = onAgain;
  view.OnBackHome = {this, &Self::OnBackHome};
}

void ClanHuntingResultController::OnPublicVictoryViewCreated(ClanHuntingVictoryView& view) {
  wire(view, {this, &Self::OnPublicContinue}, {this, &Self::OnPublicFightAgain});
}

void ClanHuntingResultController::OnPublicDefeatViewCreated(ClanHuntingDefeatView& view) {
  wire(view, {this, &Self::OnPublicContinue}, {this, &Self::OnPublicFightAgain});
  // Defeat screens also offer jumps to other places, which the victory screens are not given.
  view.JumpTo = {this, &Self::JumpTo};
}

void ClanHuntingResultController::OnPrivateVictoryViewCreated(ClanPrivateHuntingVictoryView& view) {
  wire(view, {this, &Self::OnPrivateContinue}, {this, &Self::OnPrivateFightAgain});
}

void ClanHuntingResultController::OnPrivateDefeatViewCreated(ClanPrivateHuntingDefeatView& view) {
  wire(view, {this, &Self::OnPrivateContinue}, {this, &Self::OnPrivateFightAgain});
  view.JumpTo = {this, &Self::JumpTo};
}

// Their buttons

void ClanHuntingResultController::OnPublicContinue() {
  notifier->SendNotify(GameNotifyIds::JUMP_2_UI, HUNTING_PANEL_JUMP_POINT);
}

void ClanHuntingResultController::OnPrivateContinue() {
  notifier->SendNotify(GameNotifyIds::JUMP_2_UI, PRIVATE_HUNTING_PANEL_JUMP_POINT);
}

// Asks for the same hunt again, by the id of the row that this battle was started with.
void ClanHuntingResultController::OnPublicFightAgain() {
  notifier->SendNotify(
      GameNotifyIds::REQUEST_BATTLE_START, BattleType::CLAN_HUNTING,
      battle<BattleClanHuntingDisplayInfo>()->cfgClanHunting->id);
}

void ClanHuntingResultController::OnPrivateFightAgain() {
  notifier->SendNotify(
      GameNotifyIds::REQUEST_BATTLE_START, BattleType::CLAN_HUNTING_PRIVATE,
      battle<BattlePrivateClanHuntingDisplayInfo>()->cfgPrivateClanHunting->id);
}

// Checks the lock first, then energy, then the number of tries, and reports the first that fails.
// A stage that can't be found counts as locked.
Self::FightCheckResult ClanHuntingResultController::FightCondsCheck() const {
  auto wave = battle<Battle3::BattlePveDisplayInfo>()->cfgWaveInfo;
  auto quests = mvc->Find<QuestModel>();
  auto stage = quests->FindStage(StageLevel(wave->level), wave->islandId, wave->stageId);
  if (!stage || !stage->Unlock) return FightCheckResult::StageIsLocked;
  // Energy equal to the cost is enough.
  if (accountModel->GameAccount->curEnergy < stage->configStage->entryCostAmount)
    return FightCheckResult::NotEnoughEnergy;
  int today = 0, most = 0;
  quests->GetChallengeCount(StageLevel(wave->level), wave->islandId, wave->stageId, today, most);
  // A limit of zero or less means no limit. With a limit of 3, two tries today still pass and
  // three don't.
  return most <= 0 || today < most ? FightCheckResult::Success : FightCheckResult::NotEnoughChallengeTime;
}

}  // namespace Kiv::Controllers
