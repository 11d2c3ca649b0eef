#include "features/arena/ArenaPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/FuncPanelType.h"
#include "core/GameConstants.h"
#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "engine/render.h"
#include "features/arena/ArenaRules.h"
#include "features/arena/TeamFigures.h"
#include "framework/Languages.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {
namespace {

constexpr Vec2 designSize{1334, 750};

int constant(int row) { return GameConfigMgr::Instance()->GlobalParam(row); }

/// The field of view that sees so many times as much.
float widened(float degrees, float times) {
  return glm::degrees(2 * std::atan(std::tan(glm::radians(degrees) / 2) * times));
}

}  // namespace

void ArenaPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  heroModel = mvc->Find<HeroModel>();
  arenaModel = mvc->Find<ArenaModel>();
  deployModel = mvc->Find<DeployModel>();
  cdTime = constant(ConfigConstants::PVP_DEFENSE_CD);
  int recovery = std::max(constant(ConfigConstants::PVP_ENERGY_RECOVERY_TIME), 1);
  LumoTimer::SetInterval(float(recovery), {this, &ArenaPanel::RefreshEnergy});
  LumoTimer::SetInterval(1, {this, &ArenaPanel::UpdateTimeText});
  InitTeamPos();
}

void ArenaPanel::RefreshView() {
  OnToggleChange();
  UpdateBase();
  UpdateTimeText();
}

void ArenaPanel::OnShown() {
  OnTap(BtnBack, OnBack);
  OnTap(MenuShop, OnShowShopPanel);
  OnTap(MenuRule, OnShowRulePanel);
  OnTap(MenuDefenseLog, OnShowDefenseLogPanel);
  OnTap(MenuRank, OnShowRankPanel);
  OnTap(MenuTierReward, OnShowTierRewardPanel);
  OnTap(BtnEnergyAdd, AddEnergy);
  OnTap(BtnAttackDeploy, OnAttackDeploy);
  OnTap(BtnDefenseDeploy, OnDefenseDeploy);
  OnTap(BtnMatch, OnMatch);
  OnTap(FormationToggle, {this, &ArenaPanel::OnFormationToggleClick});
  RefreshEnergy();
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, int(FuncPanelType::ARENA_PANEL));
}

void ArenaPanel::OnDestroy() {
  for (const auto& [id, character] : std::exchange(cache, {}))
    if (character) character->Destroy();
  UIArenaPanel::OnDestroy();
}

// The standing

void ArenaPanel::UpdateBase() {
  auto record = arenaModel->DetailData();
  LabelCoin->setText(std::to_string(record->arenaMedal));
  LabelEnergy->setText(std::to_string(accountModel->GameAccount->arenaEnergy));
  TxtScore->setText(format(ToLang("TEXT_ARENA_INFO_POINTS"), record->arenaPanelScore));
  TxtRank->setText(format(ToLang("TEXT_ARENA_INFO_RANK"), record->arenaPanelRanking));
  TxtChallengeCount->setText(format(ToLang("TEXT_ARENA_INFO_BATTLE_COUNT"), record->arenaChallengeCount));
  TxtWinCount->setText(format(ToLang("TEXT_ARENA_INFO_WIN_COUNT"), record->arenaWinCount));
  MatchPay->setText(PriceText(Currency::PVP_ENERGY, constant(ConfigConstants::PVP_ENERGY_COST)));
  TierImg->ChangeClipByIndex(arenaModel->GetTier(record->arenaPanelScore) - 1);
}

void ArenaPanel::UpdateTimeText() {
  int64_t end = arenaModel->DetailData()->arenaCdTimestamp + int64_t(cdTime) * 1000;
  int64_t left = end - GameContext::Instance()->ServerTimeMills();
  TextExtentions::SetActive(TxtDefenseTime, left > 0);
  if (left > 0) TxtDefenseTime->setText(ArenaRules::RestText(left / 1000));
}

// Attack or guard

void ArenaPanel::OnFormationToggleClick() {
  isAttack = !isAttack;
  OnToggleChange();
}

void ArenaPanel::OnToggleChange() {
  Ref<Image> chosen = isAttack ? AttackIcon : DefenseIcon, other = isAttack ? DefenseIcon : AttackIcon;
  other->node().moveToBack();
  other->setColor(InActiveColor);
  chosen->setColor(Color(1));
  AttackIconActive->setActive(isAttack);
  DefenseIconActive->setActive(!isAttack);
  TxtDeployType->setText(isAttack ? "TEXT_ARENA_ATTACK" : "TEXT_ARENA_DEFENSE");
  SendTriggerTimeMsg(int(shownTeam()));

  bool attackLacks = deployModel->CheckTeamNotFull(DeployType::PVP_POS_TYPE_ATTACK);
  bool guardLacks = deployModel->CheckTeamNotFull(DeployType::PVP_POS_TYPE_GUARD);
  ButtonExtentions::ShowRed(BtnAttackDeploy, attackLacks);
  ButtonExtentions::ShowRed(BtnDefenseDeploy, guardLacks);
  ImageExtentions::SetActive(TeamRed, isAttack ? guardLacks : attackLacks);
  AttackInfo->setActive(isAttack);
  DefenceInfo->setActive(!isAttack);

  building_.stop();
  building_ = StartTask(ChangeTeam());
}

void ArenaPanel::SendTriggerTimeMsg(int type) {
  constexpr int inPanel = 8;
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, inPanel, int(FuncPanelType::ARENA_PANEL), type);
}

// The stands

void ArenaPanel::InitTeamPos() {
  for (int i = 0; i < SetSkillGroup.size(); ++i) {
    OnTap(SetSkillGroup[i], {this, [this, i] { OnChangeSkillClick(i); }});
    ButtonExtentions::Hide(SetSkillGroup[i]);
  }
  showcaseSpace = findNode("ArenaShowTeamPos");
  if (!showcaseSpace) showcaseSpace = GetDependency<Template>("UI/Arena/ArenaShowTeamPos")->instantiate();
  showcaseSpace->setPosition({2000, 0, 0});
  positions = showcaseSpace->child("poses")->children();
  gameHeroes = positions.map([](const Ref<Node>&) { return Ref<GameCharacter>(); });

  camera_ = showcaseSpace->componentBelow<Camera>();
  if (!camera_) return;
  designedView_ = camera_->fieldOfView;
  EnableUpdateHook();
}

/// On a screen of any shape the heroes stand above their buttons.
void ArenaPanel::OnUpdate() {
  camera_->fieldOfView = widened(designedView_, Rect::of(node()).height() / designSize.y);
}

void ArenaPanel::RefreshCameraResolution(const Ref<Camera>& camera) {
  constexpr float designed = designSize.x / designSize.y;
  if (camera && designed - camera->aspect() > 0.1f)
    camera->fieldOfView = widened(camera->fieldOfView, designed / camera->aspect());
}

Task<> ArenaPanel::ChangeTeam() {
  ResetTeam();
  Team team = deployModel->GetTeam(shownTeam());
  int stand = 0;
  for (const std::string& id : team) {
    auto member = id.empty() ? nullptr : heroModel->FindHeroOrNpc(id);
    if (!member || stand >= std::min(positions.size(), SetSkillGroup.size())) continue;
    if (heroModel->FindHero(id)) ButtonExtentions::Show(SetSkillGroup[stand]);  // companions keep theirs
    co_await putOnStand(member, stand);
    ++stand;
  }
}

void ArenaPanel::ResetTeam() {
  for (const auto& [id, character] : cache) character->node().setActive(false);
  for (int i = 0; i < gameHeroes.size(); ++i) gameHeroes[i] = nullptr;
  for (int i = 0; i < SetSkillGroup.size(); ++i) ButtonExtentions::Hide(SetSkillGroup[i]);
}

/// One whose build was broken off by a newer team waits in the cache, and is finished at his next turn.
Task<> ArenaPanel::putOnStand(Ref<DAOHero> member, int stand) {
  if (!cache.has(member->id)) cache.set(member->id, NewFigure(member, *positions[stand]));
  Ref<GameCharacter> character = cache[member->id];
  character->node().setParent(positions[stand].get(), Place::Local);
  character->node().setActive(true);
  if (!character->Skeleton) co_await character->ConstructAsync();
  character->node().setLocal({.scale = character->node().localScale()});
  character->PlayAnimation("idle");
  character->SetLayer(GameConstants::LAYER_AVATAR());
  gameHeroes[stand] = character;
}

void ArenaPanel::OnChangeSkillClick(int index) {
  if (gameHeroes.hasIndex(index) && gameHeroes[index])
    OnChangeSkill(MemberIdOf(gameHeroes[index]), shownTeam());
}

}  // namespace Kiv::UI
