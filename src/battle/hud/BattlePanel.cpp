#include "battle/hud/BattlePanel.h"

#include "assets/Effect.h"
#include "battle/hud/StageProgress.h"
#include "battle/logic/Neighbours.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::Battle3::BattlePanel, (engine::View), ())

namespace Kiv::Battle3 {

void BattlePanel::OnRegister() {
  BtnAuto->node().component<Image>()->takesHits = true;
  ImageExtentions::SetClick(
      BtnAuto->node().component<Image>(),
      {this, [this] {
         isAuto_ = !isAuto_;
         OnAuto();
         IsAuto(isAuto_);
       }});
  ButtonExtentions::AddClick(
      BtnSpeed,
      {this, [this] {
         SpeedIndex(speedIndex_ + 1);
         OnSpeed();
       }});
  ButtonExtentions::AddClick(BtnPause, {this, [this] { OnPause(); }});
  ButtonExtentions::AddClick(BtnViewBuff, {this, [this] { OnViewBuff(); }});
}

void BattlePanel::OnInitialize() {
  battleModel_ = mvc->Find<BattleModel>();
  starDetail_ = BindViewComponent<StageStarDetailPanel>(StarDetail);
  for (auto* hidden : {&ZoneAction, &ArenaPlayerInfo, &WinDetailPanel, &ZoneTips})
    (*hidden)->setActive(false);
  for (auto* button : {&BtnPause, &BtnSpeed, &BtnViewBuff}) (*button)->node().setActive(false);
  BtnAuto->node().setActive(false);

  finger_ = node().componentOrAdd<BattleFinger>();
  finger_->setEnabled(false);
  finger_->onSwap = {this, [this](Direction direction) { OnTargetSwap(direction); }};

  InitSkillPanel();
  SetFirstBattle();
  if (BattleTypeExtension::IsDungeon(battleModel_->dataProvider->battleType()))
    for (auto* star : {&Star0, &Star1, &Star2}) (*star)->node().setActive(false);
}

void BattlePanel::InitSkillPanel() {
  auto layout = GetDependency("UI/Battle/BattleSkillItem");
  for (auto* slot : {&SkillSlot0, &SkillSlot1, &SkillSlot2, &SkillSlot3}) {
    auto item = skillViews_.add(InstantiateViewComponent<BattleSkillItem>(layout, *slot));
    item->OnSkillLongPress = {this, &BattlePanel::showTip};
    item->OnPressOver = {this, &BattlePanel::hideTip};
    item->OnSkillClick = {
        this, [this](const Ref<AvatarSkill>& skill) {
          if (!isTipShown_) OnSkill(skill);
        }};
  }
  HideSkills();
}

/// Nobody leaves his first battles by accident.
void BattlePanel::SetFirstBattle() {
  auto guide = mvc->Find<INewbieGuideModel>();
  if (guide && guide->NewbieGuideEnable() && !WasStagePlayed(1, 3)) BtnPauseActive = false;
}

// Buttons

void BattlePanel::SpeedIndex(int level) {
  speedIndex_ = level >= int(std::size(speedLevelNames)) ? 0 : level;
  ButtonExtentions::SetButtonLabel(BtnSpeed, speedLevelNames[speedIndex_]);
}

void BattlePanel::IsAuto(bool on) {
  isAuto_ = on;
  BtnAuto->ChangeClipByIndex(on ? 1 : 0);
}

// About the battle

void BattlePanel::RefreshStar() {
  int count = 0;
  for (auto* star : {&Star0, &Star1, &Star2})
    (*star)->ChangeClipByIndex(battleModel_->currentStars() > count++ ? 1 : 0);
  starDetail_->UpdateStar(battleModel_->starStatus);
}

void BattlePanel::RefreshStageInfo() {
  starDetail_->SetActive(true);
  auto display = battleModel_->dataProvider->displayInfo.as<BattlePveDisplayInfo>();
  const std::string& winDesc = display->cfgWaveInfo->winDesc;
  WinDetailPanel->setActive(!winDesc.empty());
  if (winDesc.empty()) return;
  WinDetailText->setText(ToLang(winDesc));
  WinDetailTextBox->setActive(false);
  ButtonExtentions::AddClick(
      WinDetailBtn, {this, [this] { WinDetailTextBox->setActive(!WinDetailTextBox->active()); }});
}

void BattlePanel::RefreshDungeonInfo(int island, int level) {
  TxtWave->setText(ToLang("BATTLE_WAVE") + format(" {0}-{1}", island, level));
}

void BattlePanel::RefreshWaveInfo(int currentWave, int totalWave) {
  TxtWave->setText(ToLang("BATTLE_WAVE") + format(" {0}/{1}", std::max(currentWave, 1), totalWave));
}

void BattlePanel::RefreshArenaPlayerName(const std::string& self, const std::string& enemy) {
  showArena();
  SelfAccountName->setPlain(true);
  SelfAccountName->setText(self);
  EnemyAccountName->setPlain(true);
  EnemyAccountName->setText(enemy);
}

void BattlePanel::RefreshAreanRoundCount(int count) {
  showArena();
  TotoalRoundCount->setText(std::to_string(count));
}

void BattlePanel::showArena() {
  ZoneWave->setActive(false);
  ZoneStar->setActive(false);
  ArenaPlayerInfo->setActive(true);
}

void BattlePanel::PlayWaveAnimation(int waveIndex) {
  auto banner = GetDependency<Template>(format("Effect/ui-battle-010_{0}", waveIndex));
  if (!banner) return AfterPlayAnimation(waveIndex);
  auto shown = banner->instantiate(&node());
  shown->setLocal({});
  auto effect = shown->component<Effect>();
  constexpr float usual = 1.5f;
  timer(this, effect ? effect->Time : usual,
        {this,
         [this, shown, waveIndex] {
           destroy(shown);
           AfterPlayAnimation(waveIndex);
         }},
        {.clock = TimeKind::Real});
}

void BattlePanel::AfterPlayAnimation(int waveIndex) {
  BtnPause->node().setActive(BtnPauseActive);
  BtnSpeed->node().setActive(BtnSpeedActive);
  BtnAuto->node().setActive(BtnAutoActive);
  BtnViewBuff->node().setActive(BtnViewBuffActive);
  if (waveIndex <= 1) WinDetailTextBox->setActive(WinDetailPanel->active());
}

// The player's move

void BattlePanel::RefreshSkills(AvatarInfo& actor) {
  ZoneSkills->setActive(true);
  actor.skills.sortBy([](const Ref<AvatarSkill>& skill) { return skill->slot; });
  List<Ref<AvatarSkill>> active, passive;
  for (const Ref<AvatarSkill>& skill : actor.skills) {
    int facade = skill->config() ? skill->config()->skill_ui_facade : 0;
    if (facade >= 1 && facade <= 6) (facade % 2 ? active : passive).add(skill);
  }
  for (int i = 0; i < skillViews_.size(); ++i)
    active.hasIndex(i) ? skillViews_[i]->SetSkill(active[i]) : skillViews_[i]->DrawEmptySkill();
  int place = 0;
  for (auto* node : {&PassiveSkill1, &PassiveSkill2, &PassiveSkill3}) {
    (*node)->setActive(passive.hasIndex(place));
    if (passive.hasIndex(place)) showPassive(*node, passive[place]);
    ++place;
  }
}

void BattlePanel::showPassive(const Ref<Node>& place, const Ref<AvatarSkill>& skill) {
  auto touch = place->componentBelow<TouchPointer>();
  touch->OnLongPressBegin = {this, [this, skill] { showTip(skill); }};
  touch->OnLongPressEnd = {this, &BattlePanel::hideTip};
  UI::ShowPicture(touch->node().component<Image>(), "Icon/" + skill->config()->skill_icon);
}

void BattlePanel::showTip(const Ref<AvatarSkill>& skill) {
  isTipShown_ = true;
  ZoneTips->setActive(true);
  SkillName->setText(ToLang(skill->config()->key_skill_name));
  auto heroes = mvc->Find<IHeroModel>();
  SkillDesc->setText(heroes ? heroes->GenerateSkillDescribsion(skill->level, skill->id) : "");
}

void BattlePanel::hideTip() {
  isTipShown_ = false;
  ZoneTips->setActive(false);
}

// Halos

Ref<Node> BattlePanel::halo(Ref<Node>& kept, const char* address) {
  if (kept) return kept;
  auto layout = GetDependency<Template>(address);
  kept = layout ? layout->instantiate() : Node::create(address);
  if (&kept != &skillHalo_) kept->setLayer(GameConstants::LAYER_AVATAR());  // which the field's camera sees
  return kept;
}

void BattlePanel::RefreshSelectSkill(const Ref<AvatarSkill>& skill) {
  auto item = skillViews_.find([&](const Ref<BattleSkillItem>& each) { return each->skill() == skill; });
  if (!skill || !item) return;
  auto shown = halo(skillHalo_, "Effect/ui-battle-016");
  shown->setParent(&item->node(), Place::Local);
  shown->setLocal({});
  shown->setActive(true);
}

void BattlePanel::RefreshSelectTarget(const ActorPosition& slot) {
  auto field = battleModel_->avatarMgr->scene.lock();
  if (!slot.IsValid() || !field) return;
  auto& places =
      slot.camp == battleModel_->dataProvider->hostCampId ? field->playerPositions : field->enemyPositions;
  auto shown = halo(targetHalo_, "Effect/ui-battle-002");
  shown->setParent(places[slot.slot - 1].get(), Place::Local);
  shown->setLocalPosition(Vec3(0));
  shown->setActive(true);
}

void BattlePanel::RefreshSelectCaster(const AvatarInfo& actor) {
  auto view = actor.avatarView.lock();
  if (!view) return;
  auto shown = halo(casterHalo_, "Effect/ui-battle-003");
  shown->setParent(&view->node(), Place::Local);
  shown->setLocalPosition(Vec3(0));
  shown->setActive(true);
}

void BattlePanel::HideHalos() {
  for (const Ref<Node>& shown : {casterHalo_, skillHalo_, targetHalo_})
    if (shown) shown->setActive(false);
  // They must not go with the actor that they are shown at.
  for (const Ref<Node>& shown : {targetHalo_, casterHalo_})
    if (shown) shown->setParent(nullptr);
}

}  // namespace Kiv::Battle3
