/*
 * Shows one skill with its description, requirement, film and talent tree, and sends the request
 * to buy a talent. ResetSkillInfo has to come first: it stores the hero, the job and the skill's
 * row that the other methods read. Each change of the chosen talent goes through
 * SkillUpgradeItemClick, which moves the frame, decides about the buy button and rebuilds the
 * costs. Buying only sends a notice; the tree changes when ResetSkillTalentTree is called
 * afterwards.
 */
#include "features/heroes/skills/HeroSkillInfoPanel.h"

#include <cmath>

#include "config/GameConfigMgr.h"
#include "core/AppConfig.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

enum CostType { Item = 2, Gold = 3 };
constexpr float columnDistance = 105, lineThickness = 20;

List<Ref<ConfigSkillUpgrade>> talentsOf(const ConfSkillLevel& skill) {
  return GameConfigMgr::Instance()->FindSkillUpgradeBySkillID(skill.id);
}

// Without a learned skill no talent counts as bought, so the whole tree is grey.
bool isBought(const ConfigSkillUpgrade& talent, const Ref<DAOSkill>& skill) {
  return skill && skill->enhanceLevelList.contains(talent.skillEnhanceLevel);
}

}  // namespace

void HeroSkillInfoPanel::OnInitialize() {
  OnTap(BtnClose, {this, &HeroSkillInfoPanel::OnCloseBtnClick});
  OnTap(EquipButton, {this, &HeroSkillInfoPanel::OnEquipButtonClick});
  OnTap(ApplyButton, {this, &HeroSkillInfoPanel::OnApllyButtonClick});
  OnTap(ButtonPlay, {this, &HeroSkillInfoPanel::StartPlayVideo});
  videoPlayer = VideoContent->componentOrAdd<VideoPlayerCom>();
  // Both are templates: they stay hidden, and each copy made from them is switched on by itself.
  scrollItemParent->setActive(false);
  skillLineNode->setActive(false);
}

void HeroSkillInfoPanel::OnCloseBtnClick() {
  // A copy, so that the call after CloseView no longer depends on the panel's own member.
  auto closed = skillInfoPanelClose;
  viewManager()->CloseView(*this);
  closed();
}

// The skill

void HeroSkillInfoPanel::ResetSkillInfo(
    int skillId, const Ref<DAOHero>& heroData, bool bShowEquip, HeroJob selectJob, bool bEquipEnable) {
  // The id needs a row in both tables, as both are dereferenced below. The members are set before
  // the show methods, which read them.
  auto row = GameConfigMgr::Instance()->FindNewSkillData(skillId);
  configData = GameConfigMgr::Instance()->FindSkillLevel(skillId);
  currHeroData = heroData;
  currSelectJob = selectJob;
  EquipButton->node().setActive(bShowEquip);
  EquipButton->setInteractable(bEquipEnable);
  ShowSkillBasicInfo(*row);
  showRequirement();
  ShowSkill(row);
  cooldownText->setText(std::to_string(configData->cd));
  ImageCd->setActive(!configData->IsPassive());
  showVideo();
  BuildSkillTalentTree(*configData, unlockedSkill());
  FindAndSelectNextTalent(*configData, unlockedSkill());
}

void HeroSkillInfoPanel::ResetSkillTalentTree() {
  // The stored hero may be an older object; by its id the model gives the current one, whose
  // bought talents colour the tree.
  currHeroData = mvc->Find<HeroModel>()->FindHero(currHeroData->id);
  BuildSkillTalentTree(*configData, unlockedSkill());
  ShowSkillBasicInfo(*GameConfigMgr::Instance()->FindNewSkillData(configData->id));
  CancelSkillUpgradeItemSelect();
}

/// None before the hero has learned it.
Ref<DAOSkill> HeroSkillInfoPanel::unlockedSkill() const {
  return mvc->Find<HeroModel>()->FindHeroUnlockSkill(currHeroData, configData->id);
}

void HeroSkillInfoPanel::ShowSkillBasicInfo(const ConfigNewSkillData& newConfig) {
  auto heroes = mvc->Find<HeroModel>();
  auto skill = heroes->FindHeroUnlockSkill(currHeroData, newConfig.id);
  // An unlearned skill is described as level 1. Level 1 shows the bare name, level 3 the name with
  // "+ 2".
  int level = skill ? skill->level : 1;
  std::string name = ToLang(newConfig.key_skill_name);
  TextName->setText(level > 1 ? format("{0} + {1}", name, level - 1) : name);
  TextDesc->setText(heroes->GenerateSkillDescribsion(level, newConfig.id));
}

void HeroSkillInfoPanel::showRequirement() {
  destroyChildren(*RequireObj);
  RequireObj->setActive(currSelectJob != HeroJob::NONE);
  if (currSelectJob == HeroJob::NONE) return;
  Ref<ConfigAbilityItem> wanted;
  if (auto abilities = GameConfigMgr::Instance()->FindOccupation(int(currSelectJob)))
    for (auto& type : abilities->types)
      for (auto& item : type->items)
        if (item->abilityVal1 == configData->id) wanted = item;
  if (!wanted) return logError("无法获取到技能的解锁信息!");
  InstantiateViewComponent<HeroOccRequireLevel>(GetDependency(HeroOccRequireLevel::LayoutPath), RequireObj)
      ->InitWithAbilityUnlockData(*currHeroData, currSelectJob, *wanted);
}

/// Only where there is a film, and a store that has it.
void HeroSkillInfoPanel::showVideo() {
  StopPlayVideo();
  bool hasFilm = !configData->IsPassive() && !configData->movie.empty();
  std::string url =
      hasFilm ? GameConstants::SkillVideoUrl(AppConfig::Instance()->videoHost, configData->movie) : "";
  VideoContent->setActive(!url.empty());
  if (url.empty()) return;
  // The cover and the play button stay up until LoadComplete, and PlayComplete brings them back.
  showVideoCover(true);
  videoPlayer->Init(
      url, {this, &HeroSkillInfoPanel::LoadComplete}, {this, &HeroSkillInfoPanel::PlayComplete});
}

void HeroSkillInfoPanel::showVideoCover(bool show) {
  VideoBg->node().setActive(show);
  ButtonPlay->node().setActive(show);
}

// The tree of talents

void HeroSkillInfoPanel::BuildSkillTalentTree(const ConfSkillLevel& config, const Ref<DAOSkill>& daoSkill) {
  // The stored cells belong to the nodes destroyed next. Lines and frames find their cells in this
  // map, so it has to start empty.
  upgradeItemStorage.clear();
  destroyChildren(*Content);
  auto talents = talentsOf(config);
  Map<int, Ref<Node>> rows;
  for (auto& talent : talents) {
    int column = talent->coordinate[0], row = talent->coordinate[1];
    // coordinate[1] names the row; its node is copied for the first talent there and shared by the
    // others.
    if (!rows.has(row)) rows.set(row, copyNode(*scrollItemParent, Content.get()));
    rows[row]->setActive(true);
    auto cell = InstantiateViewComponent<HeroSkillUpgradeItem>(GetDependency(TalentLayout), rows[row]);
    cell->clickCallBack = {this, &HeroSkillInfoPanel::SkillUpgradeItemClick};
    cell->SetData(talent);
    cell->SetItemGrey(!isBought(*talent, daoSkill));
    // Column 1 lies 105 to the left, column 3 lies 105 to the right, anything else in the middle.
    float side = column == 1 ? -1 : column == 3 ? 1 : 0;
    Rect::of(cell->node()).setAnchoredPosition({side * columnDistance, 0});
    if (!upgradeItemStorage.has(talent->skillEnhanceLevel))
      upgradeItemStorage.set(talent->skillEnhanceLevel, cell);
  }
  BuildLine(talents, daoSkill);
}

/// To each talent from all that it asks for.
void HeroSkillInfoPanel::BuildLine(
    const List<Ref<ConfigSkillUpgrade>>& talents, const Ref<DAOSkill>& daoSkill) {
  // The rows were only just added; without a layout pass now, the positions that drawLine measures
  // would not be settled.
  rebuildNow(Rect::of(*Content));
  for (auto& talent : talents)
    for (int needed : talent->unlockCondition) {
      auto from = upgradeItemStorage.find(needed), to = upgradeItemStorage.find(talent->skillEnhanceLevel);
      if (from && to) drawLine(from->node(), to->node(), !isBought(*talent, daoSkill));
    }
}

void HeroSkillInfoPanel::drawLine(const Node& from, const Node& to, bool isGrey) {
  // The line becomes a sibling of the cell it starts from and goes to the back, so that the cells
  // are drawn over it.
  auto line = copyNode(*skillLineNode, from.parentOrNull());
  line->moveToBack();
  line->setActive(true);
  line->setLocalPosition(from.localPosition());
  // The target's place in the line's own space, as the two cells may sit in different rows.
  Vec2 end = line->toLocal(to.position());
  auto bar = line->child("skillLine");
  bar->setLocalEuler({0, 0, GetAngle(Vec2(0), end)});
  Rect::of(*bar).setSize({glm::length(end), lineThickness});
  showGray(*bar, isGrey);
}

// atan2 of the height without its sign gives 0 to 180, and the sign comes back at the end: (105,
// -105) gives 45, then -45; (-105, 0) gives 180, then -180.
float HeroSkillInfoPanel::GetAngle(Vec2 startPos, Vec2 endPos) {
  Vec2 way = endPos - startPos;
  float degrees = glm::degrees(std::atan2(std::abs(way.y), way.x));
  return way.y > 0 ? degrees : -degrees;
}

/// The player is offered the row behind that of the highest talent that he has.
void HeroSkillInfoPanel::FindAndSelectNextTalent(
    const ConfSkillLevel& config, const Ref<DAOSkill>& daoSkill) {
  auto talents = talentsOf(config);
  // An index in the list, not a talent's number. If the highest is the second of three, next is 2
  // and the third is offered; if it is the last, the index is out of range and nothing is chosen.
  // With no talent bought the first is offered.
  int next = 0;
  if (daoSkill && !daoSkill->enhanceLevelList.empty()) {
    int highest = std::ranges::max(daoSkill->enhanceLevelList);
    for (int i = 0; i < talents.size(); ++i)
      if (talents[i]->skillEnhanceLevel == highest) next = i + 1;
  }
  SkillUpgradeItemClick(talents.hasIndex(next) ? talents[next] : nullptr);
}

// Buying one

void HeroSkillInfoPanel::SkillUpgradeItemClick(const Ref<ConfigSkillUpgrade>& conf) {
  currTalentEnhanceConf = conf;
  for (auto& [level, cell] : upgradeItemStorage)
    cell->ShowClickFrame(conf && level == conf->skillEnhanceLevel);
  // An unlearned skill does not rule out a sale here: isBought answers false for it, and only the
  // job has to be open.
  bool isForSale =
      conf && sellsTalents_ && !isBought(*conf, unlockedSkill()) &&
      mvc->Find<HeroModel>()->CheckJobUnlock(currSelectJob, *currHeroData);
  ApplyButton->node().setActive(isForSale);
  if (isForSale)
    ApplyButton->setInteractable(GenerateTalentUpgradeCost());
  else
    HideAllTalentCostItem();
}

void HeroSkillInfoPanel::HideApplyButton() {
  // Nothing in this class sets it back to true. Choosing the same talent again takes the button
  // and the costs away at once.
  sellsTalents_ = false;
  SkillUpgradeItemClick(currTalentEnhanceConf);
}

/// Answers whether the player has the items. Gold only turns red: a tap then offers some.
bool HeroSkillInfoPanel::GenerateTalentUpgradeCost() {
  // Clears the previous talent's costs, goldNeed_ included, which OnApllyButtonClick would
  // otherwise still check.
  HideAllTalentCostItem();
  if (!currTalentEnhanceConf) return true;
  bool hasAll = true;
  int items = 0;
  for (auto& cost : GameConfigMgr::Instance()->FindSkillUpgradeCostList(currTalentEnhanceConf->id)) {
    // &= calls showItemCost each time, so later items are shown even after one is lacking. Other
    // cost types are passed over.
    if (cost->costType == Item) hasAll &= showItemCost(*cost, items++);
    if (cost->costType == Gold) showGoldCost(cost->costNum);
  }
  return hasAll;
}

bool HeroSkillInfoPanel::showItemCost(const ConfigSkillUpgradeCost& cost, int index) {
  // Cells are hidden and reused: a new one is made only when a talent needs more items than any
  // before it.
  if (index == skillTalentCostItem.size())
    skillTalentCostItem.add(InstantiateViewComponent<CommonJudgeNumItem>(
        GetDependency(CommonJudgeNumItem::LayoutPath), talentEhanceItemGroup));
  auto& cell = skillTalentCostItem[index];
  int have = mvc->Find<AccountModel>()->FindItemAmountByConfig(cost.costId);
  cell->SetActive(true);
  cell->bShowBtnFind = false;
  cell->SetData(GameConfigMgr::Instance()->FindItem(cost.costId));
  cell->Refresh();
  cell->SetAmount(have, cost.costNum);
  return have >= cost.costNum;
}

void HeroSkillInfoPanel::showGoldCost(int price) {
  goldNeed_ = make<CombineNeedItemData>();
  goldNeed_->resource = Currency::COIN;
  goldNeed_->num = price;
  goldNeed_->ownedNum = mvc->Find<AccountModel>()->GameAccount->coin;
  goldGroup->setActive(true);
  goldText->setText(format(
      "<color={0}>{1}/{2}</color>", goldNeed_->met() ? "#6AFF62" : "#FF0000", ToMNumber(goldNeed_->ownedNum),
      ToMNumber(price)));
}

void HeroSkillInfoPanel::HideAllTalentCostItem() {
  goldNeed_ = nullptr;
  for (auto& cell : skillTalentCostItem) cell->SetActive(false);
  goldGroup->setActive(false);
}

void HeroSkillInfoPanel::OnApllyButtonClick() {
  if (!currTalentEnhanceConf) return logInfo("当前没有选择天赋!");
  // Lacking gold ends here with SHOW_LACK_ITEM, and no request goes out. goldNeed_ is null for a
  // talent without a gold cost.
  if (goldNeed_ && !goldNeed_->met())
    return NotifyHelper::Send(GameNotifyIds::SHOW_LACK_ITEM, List{goldNeed_});
  auto wish = make<SkillTalentEnhanceArg>();
  wish->heroId = currHeroData->id;
  wish->selectJob = currSelectJob;
  wish->skillId = configData->id;
  wish->enhanceId = currTalentEnhanceConf->skillEnhanceLevel;
  NotifyHelper::Send(GameNotifyIds::S2C_SKILL_TALENT_ENHANCE, wish);
}

}  // namespace Kiv::UI
