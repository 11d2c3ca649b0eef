#include "features/heroes/jobs/HeroJobChoicePanel.h"

#include "config/GameConfigMgr.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/kits/Pointers.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr HeroJobCategory wheelOrder[] = {
    HeroJobCategory::JOB_RANGER,  HeroJobCategory::JOB_WITCH,   HeroJobCategory::JOB_KNIGHT,
    HeroJobCategory::JOB_SAMURAI, HeroJobCategory::JOB_ASSASIN, HeroJobCategory::JOB_PRIEST};

constexpr Color behind(0.5f, 0.5f, 0.5f, 1);  // the wheel's front

}  // namespace

void HeroJobChoicePanel::OnInitialize() {
  using enum CircleListUI::AUTODIRECTION;
  OnTap(closeBtn, {this, [this] { viewManager()->CloseView(*this); }});
  OnTap(applyBtn, {this, &HeroJobChoicePanel::OnApplyChangeJob});
  OnTap(rightBtn, {this, [this] { CircleListInstance->MoveAGrid(CircleListDirection_Right); }});
  OnTap(leftBtn, {this, [this] { CircleListInstance->MoveAGrid(CircleListDirection_Left); }});
  for (auto& icon : jobIcons()) {
    auto press = icon->node().componentOrAdd<TouchPointer>();
    press->OnLongPressSuccess = {this, &HeroJobChoicePanel::OnJobIconLongPress};
    press->OnLongPressEnd = {this, &HeroJobChoicePanel::HideSubJobInfoPanel};
  }
  makeWheel();
  HideSubJobInfoPanel();
  SkillsImgGroup->setActive(false);
}

void HeroJobChoicePanel::makeWheel() {
  CircleListInstance = circleList->component<CircleListUI::CircleList>();
  for (HeroJobCategory category : wheelOrder) {
    auto item = CircleListItemGroup->child(format("CircleListItem{0}", int(category)));
    if (!item) {
      logError("这个职业对应的Item不存在, 请前往预制中添加!");
      continue;
    }
    item->child("index")->component<Text>()->setText(std::to_string(typeList.size()));
    item->child("describe")->component<Text>()->setText(format("TEXT_WEAPON_TYPENAME_{0}", int(category)));
    typeList.add(category);
    heroJobItemList.add(item);
    CircleListInstance->AddItem(&Rect::of(*item));
  }
  CircleListInstance->OnSelectObjChange = {this, &HeroJobChoicePanel::ResetHeroInfo};
}

// The hero

void HeroJobChoicePanel::RefreshView() {
  heroes_.Fill(*this, Content, {this, &HeroJobChoicePanel::SelectHeroCall});
  auto wanted = shown();
  SelectHeroCall(wanted ? mvc->Find<HeroModel>()->FindHeroIndex(wanted->id) : 0);
}

void HeroJobChoicePanel::SelectHeroCall(int index) {
  auto hero = heroes_.Select(index, *this, heroIconSelectEffect);
  if (!hero) return;
  currSelectHeroIndex = index;
  showWheel(*hero);
}

/// Categories that the hero's main weapon forbids are gray. They can be looked at all the same.
void HeroJobChoicePanel::showWheel(const DAOHero& hero) {
  auto relation = GameConfigMgr::Instance()->FindConfigWeaponRelation(int(hero.mainWeapon));
  for (int i = 0; i < typeList.size(); ++i) {
    HeroJobCategory category = typeList[i];
    bool isAllowed =
        relation && (category == relation->weaponID || relation->iSwitchLimitId().contains(int(category)));
    heroJobItemList[i]->child("select")->setActive(category == hero.jobCategory);
    UIComponentExtensions::DOGray(heroJobItemList[i]->component<Image>(), !isAllowed);
    auto rank = heroJobItemList[i]->child("ImgOccLevel");
    rank->setActive(isAllowed);
    rank->component<UIImageClip>()->ChangeClipByIndex(hero.GetWeaponProficiency(int(category))->occLevel);
  }
  int own = std::max(typeList.indexOf(hero.jobCategory), 0);
  CircleListInstance->ScrollToItem(&Rect::of(*heroJobItemList[own]));
}

// The category in front

void HeroJobChoicePanel::ResetHeroInfo(int newIndex) {
  for (int i = 0; i < heroJobItemList.size(); ++i) {
    if (auto button = heroJobItemList[i]->component<Button>()) button->setInteractable(i == newIndex);
    for (const char* sign : {"describe", "ImgOccLevel"})
      heroJobItemList[i]->child(sign)->component<Graphic>()->setColor(i == newIndex ? Color(1) : behind);
  }
  HeroJobCategory category = typeList[newIndex];
  heroInfoDescribe->setText(format("TEXT_BATTLE_DESC_{0}", int(category)));
  if (auto row = GameConfigMgr::Instance()->FindHeroJobInit(category)) ShowRatings(*this, *row);
  SkillsImgGroup->setActive(true);
  int job = int(HeroModel::GetDefaultJob(category));
  for (auto& icon : jobIcons()) ShowPicture(icon, format("Icon/jobCategoryIcon_{0}", job++));
}

void HeroJobChoicePanel::OnJobIconLongPress(const Ref<Node>& icon) {
  int index = jobIcons().indexOf(icon->component<Image>());
  if (index >= 0) ShowSubJobInfoPanel(HeroJob(int(HeroModel::GetDefaultJob(frontCategory())) + index));
}

void HeroJobChoicePanel::ShowSubJobInfoPanel(HeroJob job) {
  jobInfoPanel->setActive(true);
  jobInfoDesc->setText(format("UI_OCCUPATION_DESC_{0}", int(job)));
}

void HeroJobChoicePanel::OnApplyChangeJob() {
  auto heroes = mvc->Find<HeroModel>();
  auto copy = heroes->FindHeroByIndex(currSelectHeroIndex)->Copy();
  heroes->UpdateHeroJob(*copy, frontCategory());
  onApplyShowJobSubType(copy);
}

}  // namespace Kiv::UI
