#include "battle/hud/BattleUIController.h"

#include "battle/hud/BattlePopups.h"
#include "battle/hud/SpecialBuffViewPopup.h"
#include "battle/playback/BattleMsgID.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Battle3 {

void BattleUIController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  questModel = mvc->Find<IQuestModel>();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(BattleMsgID::DISPLAY_ATTR, {this, &BattleUIController::OnDamgaeDisplay})
      .AddNotify(BattleMsgID::AVATAR_DIE, {this, &BattleUIController::OnActorDie})
      .AddNotify(BattleMsgID::AVATAR_REMOVE, {this, &BattleUIController::OnActorDie})
      .AddNotify(BattleMsgID::AVATAR_TRANSFORME_COMPLETE, {this, &BattleUIController::OnActorTransform})
      .AddNotify(BattleMsgID::APPEND_BUFF, {this, &BattleUIController::OnBuffChanged})
      .AddNotify(BattleMsgID::AVATAR_SHOWUP, {this, &BattleUIController::OnActorShow})
      .AddNotify(BattleMsgID::AVATAR_CAST, {this, &BattleUIController::OnActorCast})
      .AddNotify(BattleMsgID::PLAY_CAMERA_ANIMATION, {this, &BattleUIController::OnHideActorHud})
      .AddNotify(
          BattleMsgID::ENVIRONMENT_SKILL_CASTED, {this, &BattleUIController::OnEnvironmentSkillCasted});
  AddStartup(*mvc.lock(), this);
}

Task<> BattleUIController::Startup() {
  auto request = viewManager->ShowView<BattlePanel>();
  co_await request->Done();
  battlePanel = request->view;
  battlePanel->OnAuto = {this, &BattleUIController::AutoHandler};
  battlePanel->OnPause = {this, &BattleUIController::ShowQuitBattleConfirm};
  battlePanel->OnSpeed = {this, &BattleUIController::TimeScaleHandler};
  battlePanel->OnViewBuff = {this, &BattleUIController::ShowEnvironmentBuffPanel};
  battlePanel->OnTargetSwap = {this, &BattleUIController::OnTargetSwap};
  battlePanel->OnSkill = {this, &BattleUIController::OnSelectSkill};
  battlePanel->OnPlace = {this, &BattleUIController::PosClickCallback};
  SetTimeSceleByLevel(GetBattleSpeed());
  battleModel->isAutoInput = false;
  battlePanel->IsAuto(false);
  battlePanel->SetActive(false);
}

// How far the battle is

void BattleUIController::OnGameStart() {
  BattleType type = battleType();
  if (BattleTypeExtension::IsPVE(type)) setUpStage();
  if (BattleTypeExtension::IsDungeon(type)) setUpDungeon();
  if (BattleTypeExtension::IsPVP(type)) setUpMatch();
  if (type == BattleType::HIDELEVEL) setUpHiddenStage();
  listenToPlaces();
}

/// A stage plays itself only once it was won with a star, and new players do not hurry.
void BattleUIController::setUpStage() {
  auto display = battleModel->dataProvider->displayInfo.as<BattleStageDisplayInfo>();
  battlePanel->RefreshStageInfo(display->cfgWaveInfo->islandId, display->cfgWaveInfo->stageId);
  battlePanel->RefreshWaveInfo(battleModel->enemyWaveIndex, battleModel->enemyWaveCount);
  auto won = accountModel->GameAccount->stageList.find([&](const Ref<DAOStage>& stage) {
    return stage->configId == display->cfgStageInfo->id;
  });
  offerAuto(won && won->star > 0);
  battlePanel->BtnSpeedActive = questModel->CheckStageComplete(StageLevel::EASY, 1, 3);
}

void BattleUIController::setUpDungeon() {
  auto wave = battleModel->dataProvider->displayInfo.as<BattlePveDisplayInfo>()->cfgWaveInfo;
  battlePanel->RefreshDungeonInfo(wave->islandId, wave->level);
  battlePanel->RefreshWaveInfo(battleModel->enemyWaveIndex, battleModel->enemyWaveCount);
}

void BattleUIController::setUpMatch() {
  battlePanel->pvpFire->setActive(false);
  battlePanel->RefreshArenaPlayerName(
      accountModel->GameAccount->name, battleModel->dataProvider->displayInfo->rivalName);
  battlePanel->RefreshAreanRoundCount(0);
}

void BattleUIController::setUpHiddenStage() {
  battlePanel->starDetail->SetActive(false);
  offerAuto(false);
}

void BattleUIController::offerAuto(bool offered) {
  battlePanel->BtnAutoActive = offered;
  battleModel->isAutoInput = offered && battlePanel->IsAuto();
}

void BattleUIController::OnBattleStart() {
  battlePanel->SetActive(true);
  battlePanel->RefreshStar();
  battlePanel->RefreshWaveInfo(battleModel->enemyWaveIndex, battleModel->enemyWaveCount);
  battlePanel->RefreshHud(battleModel->allAvatars());
  Opt<List<int>> sceneBuffs, playerBuffs;
  GetEnvionmentBuffInfo(*battleModel->dataProvider, sceneBuffs, playerBuffs);
  auto hasSome = [](const Opt<List<int>>& buffs) { return buffs && !buffs->empty(); };
  battlePanel->BtnViewBuffActive = hasSome(sceneBuffs) || hasSome(playerBuffs);
  for (const Ref<AvatarInfo>& actor : battleModel->allAvatars()) listenTo(actor);
  notifier->AddNotify(BattleMsgID::APPEND_ATTR, {this, &BattleUIController::OnActorAttrChange});
}

void BattleUIController::OnBattleStartAnimation() {
  battlePanel->PlayWaveAnimation(battleModel->enemyWaveIndex);
}

void BattleUIController::OnRoundStart() {
  battlePanel->RefreshStar();
  battlePanel->RefreshActorIcon(battleModel->allAvatars());
  if (BattleTypeExtension::IsPVP(battleType()))
    battlePanel->RefreshAreanRoundCount(battleModel->totalRoundCount());
}

void BattleUIController::OnRoundCast() {
  if (battleModel->caster && battleModel->castSkill)
    battlePanel->RefreshCast(*battleModel->caster, *battleModel->castSkill);
}

void BattleUIController::OnRoundOver() {
  battlePanel->Huds->setActive(true);
  battlePanel->RefreshStar();
  battlePanel->RefreshActorIcon(battleModel->allAvatars());
}

void BattleUIController::OnBattleOver() {
  battlePanel->SetActive(false);
  notifier->Remove(BattleMsgID::APPEND_ATTR);
}

void BattleUIController::OnGameOver() {
  battlePanel->RefreshStar();
  viewManager->CloseView(battlePanel);
  battlePanel = nullptr;
  // What was open asks about a battle that is over.
  viewManager->CloseView<::UI::Battle::BattleOptionPopup>();
  viewManager->CloseView<BattleActorDetailPopup>();
  viewManager->CloseView<UI::SpecialBuffViewPopup>();
  runAt(1);
}

// Messages. They also come while there is no panel.

void BattleUIController::OnDamgaeDisplay(NotifyArg& arg) {
  auto message = arg.Params.to<Ref<SyncMsgHit>>();
  if (battlePanel && message) battlePanel->RefreshHudBattleText(*message);
}

void BattleUIController::OnActorDie(NotifyArg& arg) {
  int id = arg.As<int>();
  if (battlePanel) battlePanel->RemoveHud(id);
  auto actor = battleModel->FindAvatarInfo(id);
  auto view = actor ? actor->avatarView.lock() : nullptr;
  if (view && battleModel->IsActorInRivalTeam(*actor)) view->modelPointer->Active(false);
}

void BattleUIController::OnActorTransform(NotifyArg& arg) {
  auto actor = arg.As<Ref<AvatarInfo>>();
  if (battlePanel) battlePanel->RefreshHud(actor);
  listenTo(actor);
}

void BattleUIController::OnActorShow(NotifyArg& arg) {
  if (auto actor = battleModel->FindAvatarInfo(arg.As<int>())) listenTo(actor);
}

/// The turn's choice is forgotten by now, and others than the player cast too.
void BattleUIController::OnActorCast(NotifyArg& arg) {
  if (battlePanel) battlePanel->RefreshCast(*arg.As<Ref<AvatarInfo>>(0), *arg.As<Ref<AvatarSkill>>(1));
}

void BattleUIController::OnBuffChanged(NotifyArg& arg) {
  int actor = arg.As<int>(0), action = arg.As<int>(1);
  auto buff = arg.As<Ref<AvatarBuff>>(2);
  if (!buff || !battlePanel) return;
  if (action & BuffAction::Remove)
    battlePanel->RemoveHudBuff(actor, *buff);
  else if (action & BuffAction::Add)
    battlePanel->AddHudBuff(actor, *buff);
  else
    battlePanel->UpdateHudBuff(actor, *buff);
}

void BattleUIController::OnActorAttrChange(NotifyArg& arg) {
  auto actor = battleModel->FindAvatarInfo(arg.As<int>());
  if (battlePanel && actor && actor->isAvatarViewReady()) battlePanel->RefreshHud(actor);
}

/// Until the end of the turn.
void BattleUIController::OnHideActorHud(NotifyArg&) {
  if (battlePanel) battlePanel->Huds->setActive(false);
}

void BattleUIController::OnEnvironmentSkillCasted(NotifyArg& arg) {
  if (arg.As<int>() != ENV_PVP_SKILL_ID || battleType() != BattleType::PVP || !battlePanel) return;
  battlePanel->pvpFire->setActive(true);
  viewManager->ShowView<PVPDeathModeTips>();
}

// What explains the battle

void BattleUIController::Release(const Ref<AvatarInfo>& actor) {
  if (!battlePanel) return;  // he still has his finger on a fighter when the battle is over
  auto request = viewManager->ShowOnce<BattleActorDetailPopup>(actor);
  request->onStart = {this, &BattleUIController::onDetailsShown};
}

void BattleUIController::onDetailsShown(BattleActorDetailPopup& popup) {
  popup.OnCloseClickHandler = {this, &BattleUIController::OnPopUpClose};
}

void BattleUIController::ShowEnvironmentBuffPanel() {
  viewManager->ShowOnce<UI::SpecialBuffViewPopup>()->onStart = {this, &BattleUIController::onBuffsShown};
}

void BattleUIController::onBuffsShown(UI::SpecialBuffViewPopup& popup) {
  auto battle = battleModel->dataProvider;
  GetEnvionmentBuffInfo(*battle, popup.sceneBuffs, popup.playerBuffs);
  if (auto active = battle->displayInfo->FindInitMsg<R2LMsgXmBuff>()) popup.activeBuffs = active->xmId;
}

void BattleUIController::GetEnvionmentBuffInfo(
    const BattleDataProvider& battle, Opt<List<int>>& sceneBuffs, Opt<List<int>>& playerBuffs) const {
  if (BattleTypeExtension::IsPVP(battle.battleType())) return;
  if (battle.battleType() == BattleType::PAGODA) {
    auto tower = mvc->Find<IClimbingTowerModel>();
    if (auto floor = tower->GetClimbingTowerMapInfoItem()) sceneBuffs = floor->buffId;
    playerBuffs = tower->ClimbingTowerData()->buffs;
    return;
  }
  int wave = battle.displayInfo.as<BattlePveDisplayInfo>()->cfgWaveInfo->id;
  sceneBuffs =
      GameConfigMgr::Instance()
          ->MonsterHiddens()
          .where([&](const Ref<ConfigMonsterHidden>& row) { return row->stageId == wave; })
          .map([](const Ref<ConfigMonsterHidden>& row) { return row->id; });
}

}  // namespace Kiv::Battle3
