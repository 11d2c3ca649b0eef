/*
 * Sets up and updates the battle screen's buttons, skill slots, wave and star display and the
 * halos that mark a choice. OnInitialize hides the buttons; they appear when PlayWaveAnimation is
 * through with its banner and AfterPlayAnimation applies the four Active flags, so those flags
 * must be set before then. A tap on speed or automatic play changes the panel's own state first
 * and then fires an action without arguments, so that listeners can read the new value.
 * RefreshSkills deals an actor's skills out to the slots, where a long press opens a tip and keeps
 * the click from choosing the skill.
 */
#include "battle/hud/BattlePanel.h"

#include "assets/Effect.h"
#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/ChosenName.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::Battle3 {

namespace {

/// The text may have a place for the numbers. Else they follow it.
std::string waveText(const std::string& numbers) {
  std::string text = ToLang("BATTLE_WAVE");
  // The text "Wave {0}" with the numbers "2/5" gives "Wave 2/5", and so does plain "Wave".
  return text.find("{0}") == std::string::npos ? text + " " + numbers : format(text, numbers);
}

}  // namespace

void BattlePanel::OnRegister() {
  OnTap(BtnAuto->node().component<Image>(), {this, &BattlePanel::onAutoClick});
  OnTap(BtnSpeed, {this, &BattlePanel::onSpeedClick});
  OnTap(BtnPause, {this, [this] { OnPause(); }});
  OnTap(BtnViewBuff, {this, [this] { OnViewBuff(); }});
}

void BattlePanel::OnInitialize() {
  battleModel = mvc->Find<BattleModel>();
  starDetail = BindViewComponent<StageStarDetailPanel>(StarDetail);
  for (auto* hidden : {&ZoneAction, &ArenaPlayerInfo, &WinDetailPanel, &ZoneTips})
    (*hidden)->setActive(false);
  for (auto* button : {&BtnPause, &BtnSpeed, &BtnViewBuff}) (*button)->node().setActive(false);
  BtnAuto->node().setActive(false);

  finger = node().componentOrAdd<BattleFinger>();
  // The finger notices swipes over the whole screen, so it stays off until fingerEnabled(true) is
  // called.
  finger->setEnabled(false);
  finger->onSwap = {this, [this](Direction direction) { OnTargetSwap(direction); }};

  InitSkillPanel();
  SetFirstBattle();
  // RefreshStar changes just the clips of the stars, so whether they are visible at all is settled
  // here.
  bool hasStars = bool(StarsOf(*battleModel));
  for (auto* star : {&Star0, &Star1, &Star2}) (*star)->node().setActive(hasStars);
}

void BattlePanel::InitSkillPanel() {
  // The order counts: the view made for slot i later shows the i-th active skill.
  skillSlots = {SkillSlot0, SkillSlot1, SkillSlot2, SkillSlot3};
  passiveSkills = {PassiveSkill1, PassiveSkill2, PassiveSkill3};
  auto layout = GetDependency("UI/Battle/BattleSkillItem");
  for (const Ref<Node>& slot : skillSlots) {
    auto item = skillViews_.add(InstantiateViewComponent<BattleSkillItem>(layout, slot));
    item->OnSkillLongPress = {this, &BattlePanel::OnSkillLongPressHandler};
    item->OnPressOver = {this, &BattlePanel::OnSkillPressOverHandler};
    item->OnSkillClick = {this, &BattlePanel::OnSkillClickHandler};
  }
  HideSkills();
}

/// Nobody leaves his first battles by accident.
void BattlePanel::SetFirstBattle() {
  bool isNew = !mvc->Find<IQuestModel>()->CheckStageComplete(StageLevel::EASY, 1, 3);
  // Changing the flag is enough: the button is still hidden, and AfterPlayAnimation reads the flag
  // before showing it.
  if (isNew && mvc->Find<INewbieGuideModel>()->NewbieGuideEnable()) BtnPauseActive = false;
}

// Buttons

void BattlePanel::onSpeedClick() {
  SpeedIndex(speedIndex + 1);
  OnSpeed();
}

void BattlePanel::SpeedIndex(int level) {
  // A level outside the names becomes 0, which keeps the index in RefreshSpeed valid and makes the
  // button go round: after 3 a tap asks for 4, and the label returns to "0.5x".
  speedIndex = level >= 0 && level < int(std::size(speedLevelNames)) ? level : 0;
  RefreshSpeed();
}

void BattlePanel::RefreshSpeed() { ButtonExtentions::SetButtonLabel(BtnSpeed, speedLevelNames[speedIndex]); }

void BattlePanel::onAutoClick() {
  isAuto = !isAuto;
  // The action comes before the picture, so if a listener sets IsAuto back, the picture still
  // shows the final state.
  OnAuto();
  RefreshAuto();
}

void BattlePanel::IsAuto(bool on) {
  isAuto = on;
  RefreshAuto();
}

void BattlePanel::RefreshAuto() { BtnAuto->ChangeClipByIndex(isAuto ? 1 : 0); }

// About the battle

void BattlePanel::RefreshStar() {
  // Counts the position of the star. With two stars earned, 2 > 0 and 2 > 1 give clip 1, and 2 > 2
  // gives clip 0.
  int count = 0;
  for (auto* star : {&Star0, &Star1, &Star2})
    (*star)->ChangeClipByIndex(battleModel->currentStars() > count++ ? 1 : 0);
  starDetail->UpdateStar(battleModel->starStatus);
}

void BattlePanel::RefreshStageInfo(int /*chapter*/, int /*stage*/) {
  starDetail->SetActive(true);
  // Call this just for battles whose display info is a BattlePveDisplayInfo with its cfgWaveInfo
  // set, as both are used straight away.
  auto display = battleModel->dataProvider->displayInfo.as<BattlePveDisplayInfo>();
  const std::string& winDesc = display->cfgWaveInfo->winDesc;
  WinDetailPanel->setActive(!winDesc.empty());
  if (winDesc.empty()) return;
  WinDetailText->setText(ToLang(winDesc));
  // The box stays shut until the banner of the first wave is over or the player taps WinDetailBtn.
  WinDetailTextBox->setActive(false);
  OnTap(WinDetailBtn, {this, &BattlePanel::OnOffWinDesc});
}

void BattlePanel::OnOffWinDesc() { WinDetailTextBox->setActive(!WinDetailTextBox->active()); }

void BattlePanel::RefreshDungeonInfo(int island, int level) {
  TxtWave->setText(waveText(format("{0}-{1}", island, level)));
}

void BattlePanel::RefreshWaveInfo(int currentWave, int totalWave) {
  // Wave 0 is shown as 1, so 0 of 3 reads "1/3".
  TxtWave->setText(waveText(format("{0}/{1}", std::max(currentWave, 1), totalWave)));
}

void BattlePanel::RefreshArenaPlayerName(const std::string& selfName, const std::string& enemyName) {
  showArena();
  UI::ShowChosenName(SelfAccountName, selfName);
  UI::ShowChosenName(EnemyAccountName, enemyName);
}

void BattlePanel::RefreshAreanRoundCount(int count) {
  showArena();
  RefreshArenaCount(count);
}

void BattlePanel::RefreshArenaCount(int count) { TotoalRoundCount->setText(std::to_string(count)); }

void BattlePanel::showArena() {
  ZoneWave->setActive(false);
  ZoneStar->setActive(false);
  ArenaPlayerInfo->setActive(true);
}

void BattlePanel::PlayWaveAnimation(int waveIndex) {
  auto banner = GetDependency<Template>(format("Effect/ui-battle-010_{0}", waveIndex));
  // A wave without a banner goes straight on to the buttons, which would otherwise stay hidden.
  if (!banner) return AfterPlayAnimation(waveIndex);
  auto shown = banner->instantiate(&node());
  shown->setLocal({});
  auto effect = shown->component<Effect>();
  constexpr float usual = 1.5f;
  // The wait lasts as long as the effect says, or 1.5 seconds if the banner has no Effect. It runs
  // on the real clock, so slowed or stopped game time does not hold the buttons back.
  timer(this, effect ? effect->Time : usual,
        {this, [this, shown, waveIndex] { endBanner(shown, waveIndex); }}, {.clock = TimeKind::Real});
}

void BattlePanel::endBanner(const Ref<Node>& banner, int waveIndex) {
  if (banner) destroy(banner);
  AfterPlayAnimation(waveIndex);
}

void BattlePanel::AfterPlayAnimation(int waveIndex) {
  BtnPause->node().setActive(BtnPauseActive);
  BtnSpeed->node().setActive(BtnSpeedActive);
  BtnAuto->node().setActive(BtnAutoActive);
  BtnViewBuff->node().setActive(BtnViewBuffActive);
  // The win detail opens by itself for the first wave alone; later waves leave the box as the
  // player left it.
  if (waveIndex <= 1) WinDetailTextBox->setActive(WinDetailPanel->active());
}

// The player's move

void BattlePanel::RefreshSkills(AvatarInfo& actor) {
  ZoneSkills->setActive(true);
  // Sorts the actor's own list in place, which is why the actor is not const.
  actor.skills.sortBy([](const Ref<AvatarSkill>& skill) { return skill->slot; });
  List<Ref<AvatarSkill>> active, passive;
  for (const Ref<AvatarSkill>& skill : actor.skills) {
    int facade = skill->config() ? skill->config()->skill_ui_facade : 0;
    // Facades 1, 3 and 5 are active skills, 2, 4 and 6 passive ones. Other values, and skills
    // without a config, which count as 0, are not shown.
    if (facade >= 1 && facade <= 6) (facade % 2 ? active : passive).add(skill);
  }
  // Goes by the views, not the skills: places left over are drawn empty, and skills beyond the
  // last place are dropped.
  for (int i = 0; i < skillViews_.size(); ++i) {
    if (active.hasIndex(i))
      skillViews_[i]->SetSkill(active[i]);
    else
      skillViews_[i]->DrawEmptySkill();
  }
  for (int i = 0; i < passiveSkills.size(); ++i) {
    passiveSkills[i]->setActive(passive.hasIndex(i));
    if (passive.hasIndex(i)) showPassive(passiveSkills[i], passive[i]);
  }
}

void BattlePanel::showPassive(const Ref<Node>& place, const Ref<AvatarSkill>& skill) {
  auto touch = place->componentBelow<TouchPointer>();
  touch->OnLongPressBegin = {this, [this, skill] { OnSkillLongPressHandler(skill); }};
  touch->OnLongPressEnd = {this, [this, skill] { OnSkillPressOverHandler(skill); }};
  // The config needs no check here, since a skill without one has facade 0 and RefreshSkills never
  // passes it on.
  UI::ShowPicture(touch->node().component<Image>(), "Icon/" + skill->config()->skill_icon);
}

void BattlePanel::OnSkillLongPressHandler(const Ref<AvatarSkill>& skill) {
  isLongPressState = true;
  ZoneTips->setActive(true);
  SkillName->setText(ToLang(skill->config()->key_skill_name));
  SkillDesc->setText(mvc->Find<IHeroModel>()->GenerateSkillDescribsion(skill->level, skill->id));
}

void BattlePanel::OnSkillPressOverHandler(const Ref<AvatarSkill>&) {
  isLongPressState = false;
  ZoneTips->setActive(false);
}

void BattlePanel::OnSkillClickHandler(const Ref<AvatarSkill>& skill) {
  if (!isLongPressState) OnSkill(skill);
}

/// A finger may still hold a skill: no release reaches a hidden button.
void BattlePanel::HideSkills() {
  ZoneSkills->setActive(false);
  // Closes the tip and clears the long press state, which would otherwise swallow the next click.
  // The handler ignores its argument, so null will do.
  OnSkillPressOverHandler(nullptr);
}

void BattlePanel::ShowSkillSingText(const Ref<AvatarSkill>&) { logError("TODO"); }

// Halos

Ref<Node> BattlePanel::skillHalo() {
  // Stays on its own layer, unlike the two field halos: it is shown on a skill button, not among
  // the actors.
  if (!m_SkillHalo) m_SkillHalo = GetDependency<Template>("Effect/ui-battle-016")->instantiate();
  return m_SkillHalo;
}

Ref<Node> BattlePanel::targetHalo() {
  if (!m_TargetHalo) m_TargetHalo = newFieldHalo("Effect/ui-battle-002");
  return m_TargetHalo;
}

Ref<Node> BattlePanel::casterHalo() {
  if (!m_CasterHalo) m_CasterHalo = newFieldHalo("Effect/ui-battle-003");
  return m_CasterHalo;
}

Ref<Node> BattlePanel::newFieldHalo(const std::string& address) const {
  auto halo = GetDependency<Template>(address)->instantiate();
  halo->setLayer(GameConstants::LAYER_AVATAR());  // which the field's camera sees
  return halo;
}

namespace {

void showAt(const Ref<Node>& halo, Node& place) {
  // The parent comes first, as the zero position after it is meant relative to the new place.
  halo->setParent(&place, Place::Local);
  halo->setLocalPosition(Vec3(0));
  halo->setActive(true);
}

}  // namespace

void BattlePanel::RefreshSelectSkill(const Ref<AvatarSkill>& skill) {
  auto item = skillViews_.find([&](const Ref<BattleSkillItem>& each) { return each->skill() == skill; });
  // A null skill could match a slot that is drawn empty, so it is ruled out separately.
  if (!skill || !item) return;
  showAt(skillHalo(), item->node());
  skillHalo()->setLocal({});
}

/// The logic may name a place that the field does not have.
void BattlePanel::RefreshSelectTarget(const ActorPosition& slot) {
  auto field = battleModel->avatarMgr->scene.lock();
  if (!field || !slot.IsValid()) return;
  bool isHosts = slot.camp == battleModel->dataProvider->hostCampId;
  auto& places = isHosts ? field->playerPositions : field->enemyPositions;
  // Slots count from 1, so slot 1 is index 0. When there is no such place, the field is asked and
  // not targetHalo(), which would create a halo merely to hide it.
  if (places.hasIndex(slot.slot - 1))
    showAt(targetHalo(), *places[slot.slot - 1]);
  else if (m_TargetHalo)
    m_TargetHalo->setActive(false);
}

void BattlePanel::RefreshSelectCaster(const AvatarInfo& actor) {
  if (auto view = actor.avatarView.lock()) showAt(casterHalo(), view->node());
}

void BattlePanel::HideHalos() {
  // Reads the fields directly, so halos that were never needed are not created here.
  for (const Ref<Node>& shown : {m_CasterHalo, m_SkillHalo, m_TargetHalo})
    if (shown) shown->setActive(false);
  // They must not go with the actor that they are shown at.
  for (const Ref<Node>& shown : {m_TargetHalo, m_CasterHalo})
    if (shown) shown->setParent(nullptr);
}

}  // namespace Kiv::Battle3
