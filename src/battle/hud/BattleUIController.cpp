#include "battle/hud/BattleUIController.h"

#include "battle/hud/BattlePopups.h"
#include "battle/hud/StageProgress.h"
#include "battle/logic/Neighbours.h"
#include "battle/playback/BattleMsgID.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::BattleUIController, (), (IsInputComplete))

namespace Kiv::Battle3 {

void BattleUIController::OnRegister() {
  battleModel_ = mvc->Find<BattleModel>();
  IsInputComplete = true;  // nobody is asked yet
  notifier->AddNotify(BattleMsgID::DISPLAY_ATTR, {this, &BattleUIController::OnDamgaeDisplay})
      .AddNotify(BattleMsgID::AVATAR_DIE, {this, &BattleUIController::OnActorDie})
      .AddNotify(BattleMsgID::AVATAR_REMOVE, {this, &BattleUIController::OnActorDie})
      .AddNotify(BattleMsgID::AVATAR_TRANSFORME_COMPLETE, {this, &BattleUIController::OnActorTransform})
      .AddNotify(BattleMsgID::APPEND_BUFF, {this, &BattleUIController::OnBuffChanged})
      .AddNotify(BattleMsgID::AVATAR_SHOWUP, {this, &BattleUIController::OnActorShow})
      .AddNotify(
          BattleMsgID::PLAY_CAMERA_ANIMATION,
          {this,
           [this] {
             if (battlePanel) battlePanel->Huds->setActive(false);
           }})
      .AddNotify(
          BattleMsgID::ENVIRONMENT_SKILL_CASTED, {this, &BattleUIController::OnEnvironmentSkillCasted});
  AddStartup(*mvc.lock(), this);
}

Task<> BattleUIController::Startup() {
  auto request = viewManager->ShowView<BattlePanel>();
  co_await request->Done();
  battlePanel = request->view();
  battlePanel->OnAuto = {this, &BattleUIController::AutoHandler};
  battlePanel->OnPause = {this, &BattleUIController::ShowQuitBattleConfirm};
  battlePanel->OnSpeed = {this, &BattleUIController::TimeScaleHandler};
  battlePanel->OnViewBuff = {this, &BattleUIController::ShowEnvironmentBuffPanel};
  battlePanel->OnTargetSwap = {this, &BattleUIController::OnTargetSwap};
  battlePanel->OnSkill = {this, &BattleUIController::OnSelectSkill};
  SetTimeSceleByLevel(GetBattleSpeed());
  battleModel_->isAutoInput = false;
  battlePanel->IsAuto(false);
  battlePanel->SetActive(false);
}

// How far the battle is

void BattleUIController::OnGameStart() {
  BattlePanel& panel = *battlePanel;
  auto display = battleModel_->dataProvider->displayInfo;
  auto offerAuto = [&](bool offered) {
    panel.BtnAutoActive = offered;
    battleModel_->isAutoInput = offered && panel.IsAuto();
  };
  switch (battleType()) {
    case BattleType::PVE:
    case BattleType::PVE_RETRY: {
      auto stage = display.as<BattleStageDisplayInfo>()->cfgStageInfo;
      auto& known = mvc->Find<AccountModel>()->GameAccount->stageList;
      panel.RefreshStageInfo();
      offerAuto(known.any([&](const Ref<DAOStage>& won) {
        return won->configId == stage->id && won->star > 0;
      }));
      panel.BtnSpeedActive = WasStagePlayed(1, 3);
      break;
    }
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY: {
      auto wave = display.as<BattlePveDisplayInfo>()->cfgWaveInfo;
      panel.RefreshDungeonInfo(wave->islandId, wave->level);
      break;
    }
    case BattleType::PVP:
    case BattleType::PVP_REVENGE:
    case BattleType::PVP_SPAR:
      panel.pvpFire->setActive(false);
      panel.RefreshArenaPlayerName(mvc->Find<AccountModel>()->GameAccount->name, display->rivalName);
      panel.RefreshAreanRoundCount(0);
      break;
    case BattleType::HIDELEVEL:
      panel.StarDetail->setActive(false);
      offerAuto(false);
      break;
    default:
      break;
  }
  listenToPlaces();
}

void BattleUIController::OnBattleStart() {
  battlePanel->SetActive(true);
  battlePanel->RefreshStar();
  battlePanel->RefreshWaveInfo(battleModel_->enemyWaveIndex, battleModel_->enemyWaveCount);
  battlePanel->RefreshHud(battleModel_->allAvatars());
  Opt<List<int>> sceneBuffs, playerBuffs;
  GetEnvionmentBuffInfo(*battleModel_->dataProvider, sceneBuffs, playerBuffs);
  auto hasSome = [](const Opt<List<int>>& buffs) { return buffs && !buffs->empty(); };
  battlePanel->BtnViewBuffActive = hasSome(sceneBuffs) || hasSome(playerBuffs);
  for (const Ref<AvatarInfo>& actor : battleModel_->allAvatars()) listenTo(actor);
  notifier->AddNotify(BattleMsgID::APPEND_ATTR, {this, &BattleUIController::OnActorAttrChange});
}

void BattleUIController::OnBattleStartAnimation() {
  battlePanel->PlayWaveAnimation(battleModel_->enemyWaveIndex);
}

void BattleUIController::OnRoundStart() {
  battlePanel->RefreshStar();
  battlePanel->RefreshActorIcon(battleModel_->allAvatars());
  if (BattleTypeExtension::IsPVP(battleType()))
    battlePanel->RefreshAreanRoundCount(battleModel_->totalRoundCount());
}

void BattleUIController::OnRoundCast() {
  if (battleModel_->caster && battleModel_->castSkill)
    battlePanel->RefreshCast(*battleModel_->caster, *battleModel_->castSkill);
}

void BattleUIController::OnRoundOver() {
  battlePanel->Huds->setActive(true);
  battlePanel->RefreshStar();
  battlePanel->RefreshActorIcon(battleModel_->allAvatars());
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
  setTimeScale(1);
}

// Messages. They also come while there is no panel.

void BattleUIController::OnDamgaeDisplay(NotifyArg& arg) {
  auto message = arg.Params.to<Ref<SyncMsgHit>>();
  if (battlePanel && message) battlePanel->RefreshHudBattleText(*message);
}

void BattleUIController::OnActorDie(NotifyArg& arg) {
  int id = arg.As<int>();
  if (battlePanel) battlePanel->RemoveHud(id);
  auto actor = battleModel_->FindAvatarInfo(id);
  auto view = actor ? actor->avatarView.lock() : nullptr;
  if (view && battleModel_->IsActorInRivalTeam(*actor)) view->modelPointer->Active(false);
}

void BattleUIController::OnActorTransform(NotifyArg& arg) {
  auto actor = arg.As<Ref<AvatarInfo>>();
  if (battlePanel) battlePanel->RefreshHud(actor);
  listenTo(actor);
}

void BattleUIController::OnActorShow(NotifyArg& arg) {
  if (auto actor = battleModel_->FindAvatarInfo(arg.As<int>())) listenTo(actor);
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
  auto actor = battleModel_->FindAvatarInfo(arg.As<int>());
  if (battlePanel && actor && actor->isAvatarViewReady()) battlePanel->RefreshHud(actor);
}

void BattleUIController::OnEnvironmentSkillCasted(NotifyArg& arg) {
  if (arg.As<int>() != ENV_PVP_SKILL_ID || battleType() != BattleType::PVP || !battlePanel) return;
  battlePanel->pvpFire->setActive(true);
  viewManager->ShowView<PVPDeathModeTips>();
}

// What explains the battle

void BattleUIController::Release(const Ref<AvatarInfo>& actor) {
  auto request = viewManager->ShowView<BattleActorDetailPopup>();
  request->data = actor;
  request->onStart = {
      this, [this](BattleActorDetailPopup& popup) {
        popup.OnCloseClickHandler = {this, &BattleUIController::OnPopUpClose};
      }};
}

void BattleUIController::ShowEnvironmentBuffPanel() {
  viewManager->ShowView<UI::SpecialBuffViewPopup>()->onStart = {
      this, [this](UI::SpecialBuffViewPopup& popup) {
        auto battle = battleModel_->dataProvider;
        GetEnvionmentBuffInfo(*battle, popup.sceneBuffs, popup.playerBuffs);
        if (auto active = battle->displayInfo->FindInitMsg<R2LMsgXmBuff>()) popup.activeBuffs = active->xmId;
      }};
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
