#include "features/heroes/skills/HeroSkillInfoPanel.h"

#include <cmath>

#include "assets/VideoPlayerCom.h"
#include "config/GameConfigMgr.h"
#include "core/AppConfig.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroCards.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroSkillInfoPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

enum CostType { Item = 2, Coins = 3 };

}  // namespace

void HeroSkillInfoPanel::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, &HeroSkillInfoPanel::closePanel});
  ButtonExtentions::AddClick(EquipButton, {this, [this] { OnEquip(skillId_); }});
  ButtonExtentions::AddClick(ApplyButton, {this, &HeroSkillInfoPanel::enhance});
  scrollItemParent->setActive(false);
  skillLineNode->setActive(false);
}

void HeroSkillInfoPanel::ResetSkillInfo(
    int skillId, const Ref<DAOHero>& hero, HeroJob job, bool mayEquip, bool mayEnhance) {
  skillId_ = skillId;
  hero_ = hero;
  job_ = job;
  mayEnhance_ = mayEnhance;
  skill_ = mvc->Find<HeroModel>()->FindHeroUnlockSkill(hero, skillId);
  EquipButton->setInteractable(mayEquip);
  if (auto row = GameConfigMgr::Instance()->FindNewSkillData(skillId)) SkillFrame::Of(*this).Show(*row);
  showTexts();
  showRequirement();
  if (auto skill = GameConfigMgr::Instance()->FindSkillLevel(skillId)) {
    cooldownText->setText(std::to_string(skill->cd));
    ImageCd->setActive(!skill->IsPassive());
    showVideo(*skill);
  }
  buildTree();
  chooseNext();
}

void HeroSkillInfoPanel::showTexts() {
  int level = skill_ ? skill_->level : 1;
  auto row = GameConfigMgr::Instance()->FindNewSkillData(skillId_);
  std::string name = row ? ToLang(row->key_skill_name) : "";
  TextName->setText(level > 1 ? format("{0} + {1}", name, level - 1) : name);
  TextDesc->setText(mvc->Find<HeroModel>()->GenerateSkillDescribsion(level, skillId_));
}

void HeroSkillInfoPanel::showRequirement() {
  destroyChildren(*RequireObj);
  RequireObj->setActive(job_ != HeroJob::NONE);
  if (job_ == HeroJob::NONE) return;
  Ref<ConfigAbilityItem> wanted;
  if (auto abilities = GameConfigMgr::Instance()->FindOccupation(int(job_)))
    for (auto& type : abilities->types)
      for (auto& item : type->items)
        if (item->abilityVal1 == skillId_) wanted = item;
  if (!wanted) return logError("无法获取到技能的解锁信息!");
  InstantiateViewComponent<HeroOccRequireLevel>(GetDependency(HeroOccRequireLevel::LayoutPath), RequireObj)
      ->InitWithAbilityUnlockData(*hero_, *wanted);
}

void HeroSkillInfoPanel::showVideo(const ConfSkillLevel& skill) {
  std::string url =
      skill.movie.empty() ? "" : GameConstants::SkillVideoUrl(AppConfig::Instance()->videoHost, skill.movie);
  VideoContent->setActive(!url.empty() && !skill.IsPassive());
  if (!VideoContent->active()) return;
  auto player = VideoContent->component<VideoPlayerCom>();
  auto showCover = [this](bool show) {
    VideoBg->node().setActive(show);
    ButtonPlay->node().setActive(show);
  };
  showCover(true);
  player->Init(url, {this, [showCover] { showCover(false); }}, {this, [showCover] { showCover(true); }});
  ButtonExtentions::AddClick(ButtonPlay, {this, [player = player.raw()] { player->Play(); }});
}

// The tree of talents

bool HeroSkillInfoPanel::isBought(int level) const {
  return skill_ && skill_->enhanceLevelList.contains(level);
}

void HeroSkillInfoPanel::buildTree() {
  cells_.clear();
  destroyChildren(*Content);
  talents_ = GameConfigMgr::Instance()->FindSkillUpgradeBySkillID(skillId_);
  Map<int, Ref<Node>> lines;
  for (auto& talent : talents_) {
    int column = talent->coordinate[0], line = talent->coordinate[1];
    if (!lines.has(line)) {
      auto made = copyNode(*scrollItemParent, Content.get());
      made->setActive(true);
      lines.set(line, made);
    }
    auto cell = InstantiateViewComponent<HeroSkillUpgradeItem>(
        GetDependency("UI/Hero/HeroSkillUpgradeItem"), lines[line]);
    cell->clickCallBack = {this, &HeroSkillInfoPanel::choose};
    cell->Show(talent);
    cell->SetItemGrey(!isBought(talent->skillEnhanceLevel));
    constexpr float side = 105;
    Rect::of(cell->node()).setAnchoredPosition({column == 1 ? -side : column == 3 ? side : 0, 0});
    if (!cells_.has(talent->skillEnhanceLevel)) cells_.set(talent->skillEnhanceLevel, cell);
  }
  rebuildNow(Rect::of(*Content));
  for (auto& talent : talents_) drawLines(*talent);
}

/// From every talent that this one asks for, beneath the cells.
void HeroSkillInfoPanel::drawLines(const ConfigSkillUpgrade& talent) {
  auto to = cells_.find(talent.skillEnhanceLevel);
  for (int needed : talent.unlockCondition) {
    auto from = cells_.find(needed);
    if (!from || !to) continue;
    auto line = copyNode(*skillLineNode, from->node().parentOrNull());
    line->moveToBack();
    line->setActive(true);
    line->setLocalPosition(from->node().localPosition());
    Vec3 way = line->toLocal(to->node().position());
    auto bar = line->child("skillLine");
    bar->setLocalEuler({0, 0, glm::degrees(std::atan2(way.y, way.x))});
    Rect::of(*bar).setSize({glm::length(way), 20});
    showGray(*bar, !isBought(talent.skillEnhanceLevel));
  }
}

// The player is offered what follows the highest talent that he has.
void HeroSkillInfoPanel::chooseNext() {
  int next = 0;
  for (int i = 0; i < talents_.size(); ++i)
    if (isBought(talents_[i]->skillEnhanceLevel)) next = i + 1;
  choose(talents_.hasIndex(next) ? talents_[next] : nullptr);
}

void HeroSkillInfoPanel::choose(const Ref<ConfigSkillUpgrade>& talent) {
  chosen_ = talent;
  for (auto& [level, cell] : cells_) cell->ShowClickFrame(talent && level == talent->skillEnhanceLevel);
  hideCosts();
  bool isForSale =
      talent && mayEnhance_ && !isBought(talent->skillEnhanceLevel) &&
      mvc->Find<HeroModel>()->CheckJobUnlock(job_, *hero_);
  ApplyButton->node().setActive(isForSale);
  if (isForSale) ApplyButton->setInteractable(showCosts(*talent));
}

void HeroSkillInfoPanel::hideCosts() {
  for (auto& cost : costs_) cost->SetActive(false);
  goldGroup->setActive(false);
}

/// Answers whether the player has the items. Coins only change their colour: the server refuses by itself.
bool HeroSkillInfoPanel::showCosts(const ConfigSkillUpgrade& talent) {
  auto account = mvc->Find<AccountModel>();
  bool hasAll = true;
  int shown = 0;
  for (auto& cost : GameConfigMgr::Instance()->FindSkillUpgradeCostList(talent.id)) {
    if (cost->costType == Coins) {
      int coins = account->GameAccount->coin;
      goldGroup->setActive(true);
      goldText->setText(format(
          "<color={0}>{1}/{2}</color>", coins < cost->costNum ? "#FF0000" : "#6AFF62",
          ToMNumber(cost->costNum), ToMNumber(coins)));
    }
    if (cost->costType != Item) continue;
    if (shown == costs_.size())
      costs_.add(InstantiateViewComponent<CommonJudgeNumItem>(
          GetDependency(CommonJudgeNumItem::LayoutPath), talentEhanceItemGroup));
    auto& cell = costs_[shown++];
    int have = account->FindItemAmountByConfig(cost->costId);
    cell->SetActive(true);
    cell->bShowBtnFind = false;
    cell->SetData(GameConfigMgr::Instance()->FindItem(cost->costId));
    cell->Refresh();
    cell->SetAmount(have, cost->costNum);
    hasAll &= have >= cost->costNum;
  }
  return hasAll;
}

void HeroSkillInfoPanel::enhance() {
  if (!chosen_) return logInfo("当前没有选择天赋!");
  auto wish = make<SkillTalentEnhanceArg>();
  wish->heroId = hero_->id;
  wish->selectJob = job_;
  wish->skillId = skillId_;
  wish->enhanceId = chosen_->skillEnhanceLevel;
  NotifyHelper::Send(GameNotifyIds::S2C_SKILL_TALENT_ENHANCE, wish);
}

void HeroSkillInfoPanel::ResetSkillTalentTree() {
  auto heroes = mvc->Find<HeroModel>();
  hero_ = heroes->FindHero(hero_->id);
  skill_ = heroes->FindHeroUnlockSkill(hero_, skillId_);
  showTexts();
  buildTree();
  choose(nullptr);
}

void HeroSkillInfoPanel::closePanel() {
  auto closed = OnClosed;
  viewManager()->CloseView(Ref<HeroSkillInfoPanel>(this));
  closed();
}

}  // namespace Kiv::UI
