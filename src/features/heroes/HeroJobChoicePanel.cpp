/*
 * Lets the player pick a hero, turn a ring of categories and then settle on one of the three jobs
 * of the category in front. RefreshView of the first panel fills the hero icons and goes on to
 * SelectHeroCall, which sets the ring; turning the ring comes back through ResetHeroInfo. Applying
 * hands a re-dressed copy of the hero to onApplyShowJobSubType, and the second panel takes such a
 * copy as its data. No request is sent before OnConfirmClick there, so the account's record keeps
 * its old job while the copy is shown.
 */
#include "features/heroes/HeroJobChoicePanel.h"

#include "assets/ModelShowcase.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/kits/Pointers.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HeroJobChoicePanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroJobChoiceSubTypePanel, (engine::View), ())

namespace Kiv::UI {

namespace {

// The front index of the ring is looked up here, so a position on the ring must not be taken for
// the numeric value of a category.
constexpr HeroJobCategory ringOrder[] = {
    HeroJobCategory::JOB_RANGER,  HeroJobCategory::JOB_WITCH,   HeroJobCategory::JOB_KNIGHT,
    HeroJobCategory::JOB_SAMURAI, HeroJobCategory::JOB_ASSASIN, HeroJobCategory::JOB_PRIEST};
constexpr int jobsOfCategory = 3;

// Jobs run in threes from the default job of their category: category 2 starts at 2 * 3 - 2 = 4,
// so indices 0 to 2 give jobs 4, 5 and 6.
int jobOf(HeroJobCategory category, int index) { return int(HeroModel::GetDefaultJob(category)) + index; }

}  // namespace

// Hero and weapon

void HeroJobChoicePanel::OnInitialize() {
  using CircleListUI::AUTODIRECTION;
  ButtonExtentions::AddClick(
      closeBtn, {this, [this] { viewManager()->CloseView(Ref<HeroJobChoicePanel>(this)); }});
  ButtonExtentions::AddClick(applyBtn, {this, &HeroJobChoicePanel::OnApplyChangeJob});
  makeRing();
  ButtonExtentions::AddClick(
      rightBtn, {this, [this] { ring_->MoveAGrid(AUTODIRECTION::CircleListDirection_Right); }});
  ButtonExtentions::AddClick(
      leftBtn, {this, [this] { ring_->MoveAGrid(AUTODIRECTION::CircleListDirection_Left); }});

  const Ref<Image> jobs[] = {SkillImg1, SkillImg2, SkillImg3};
  for (int i = 0; i < jobsOfCategory; ++i) {
    auto press = jobs[i]->node().componentOrAdd<TouchPointer>();
    // The index is captured by value, but frontCategory() is asked at the moment of the press, so
    // one handler serves whichever category stands in front by then.
    press->OnLongPressSuccess = {this, [this, i] { showJobInfo(jobOf(frontCategory(), i)); }};
    press->OnLongPressEnd = {this, [this] { jobInfoPanel->setActive(false); }};
  }
  jobInfoPanel->setActive(false);
}

void HeroJobChoicePanel::makeRing() {
  ring_ = circleList->component<CircleListUI::CircleList>();
  for (HeroJobCategory category : ringOrder) {
    // The items stand ready in the layout and are found by the category number, for example
    // CircleListItem3 for category 3.
    auto item = CircleListItemGroup->child(format("CircleListItem{0}", int(category)));
    if (!item) {
      logError("这个职业对应的Item不存在, 请前往预制中添加!");
      continue;
    }
    // The size is read before the item is added, so the labels count from 0.
    item->child("index")->component<Text>()->setText(std::to_string(categories_.size()));
    item->child("describe")->component<Text>()->setText(format("TEXT_WEAPON_TYPENAME_{0}", int(category)));
    categories_.add(item);
    ring_->AddItem(&Rect::of(*item));
  }
  // Attached after the items are in, so adding them cannot call ResetHeroInfo while categories_ is
  // still being filled.
  ring_->OnSelectObjChange = {this, &HeroJobChoicePanel::ResetHeroInfo};
}

HeroJobCategory HeroJobChoicePanel::frontCategory() const { return ringOrder[ring_->GetCurrSelectIndex()]; }

void HeroJobChoicePanel::RefreshView() {
  auto& heroes = mvc->Find<HeroModel>()->FindAllHero();
  for (int i = 0; i < heroes.size(); ++i) {
    // Icons are kept between refreshes. One is made when a hero has none yet, and those past the
    // end are hidden, not destroyed: with 5 icons and 3 heroes, icons 3 and 4 are hidden.
    if (i == icons_.size()) {
      icons_.add(InstantiateViewComponent<HeroIconItem>(GetDependency("UI/Hero/HeroIconItem"), Content));
      icons_[i]->Index = i;
      icons_[i]->OnIconClick = {this, &HeroJobChoicePanel::SelectHeroCall};
    }
    icons_[i]->SetData(heroes[i]);
    icons_[i]->Refresh();
  }
  for (auto& gone : icons_.slice(heroes.size())) gone->SetActive(false);
  // A hero passed as data wins over the last choice; without one heroIndex_ keeps it. An index
  // beyond the list falls back to 0, and with no heroes at all SelectHeroCall returns at once.
  if (auto wanted = Data().to<Ref<DAOHero>>()) heroIndex_ = mvc->Find<HeroModel>()->FindHeroIndex(wanted->id);
  SelectHeroCall(heroes.hasIndex(heroIndex_) ? heroIndex_ : 0);
}

// Needs an icon at this index, which is why RefreshView fills icons_ before calling it. heroIndex_
// changes after the null check, so an unknown index leaves the earlier choice in force for
// OnApplyChangeJob.
void HeroJobChoicePanel::SelectHeroCall(int index) {
  auto hero = mvc->Find<HeroModel>()->FindHeroByIndex(index);
  if (!hero) return;
  heroIndex_ = index;
  heroIconSelectEffect->setParent(icons_[index]->SelectObj.get(), Place::Local);
  heroIconSelectEffect->setLocalPosition(Vec3(0));
  // Clips count from 0 and categories from 1, so category 1 shows clip 0.
  if (auto image = heroIconSelectEffect->child("image"))
    if (auto clip = image->component<UIImageClip>()) clip->ChangeClipByIndex(int(hero->jobCategory) - 1);
  showHead(*hero);
  showRing(*hero);
}

void HeroJobChoicePanel::showHead(const DAOHero& hero) {
  ShowWeaponSign(ImgJob, hero.jobCategory);
  HeroName->setText(hero.name);
  SetLevel(*LabelHeroLevel, hero.level);
  JobDesc->setText(hero.GetTag());
  ImgExp->setFillAmount(UtilTools::CaculateHeroExpFillAmount(hero));
}

/// Categories that the hero's first weapon forbids are gray. They can be looked at all the same.
void HeroJobChoicePanel::showRing(const DAOHero& hero) {
  // The row belongs to the hero's main weapon. A category stays coloured when it is the row's
  // weaponID or stands in iSwitchLimitId; without a row all are gray, the hero's own included.
  auto relation = GameConfigMgr::Instance()->FindConfigWeaponRelation(int(hero.mainWeapon));
  int own = 0;
  for (int i = 0; i < categories_.size(); ++i) {
    HeroJobCategory category = ringOrder[i];
    bool isOwn = category == hero.jobCategory;
    if (isOwn) own = i;
    bool isAllowed =
        relation && (category == relation->weaponID || relation->iSwitchLimitId().contains(int(category)));
    categories_[i]->child("select")->setActive(isOwn);
    UIComponentExtensions::DOGray(categories_[i]->component<Image>(), !isAllowed);
    auto rank = categories_[i]->child("ImgOccLevel");
    rank->setActive(isAllowed);
    rank->component<UIImageClip>()->ChangeClipByIndex(hero.GetWeaponProficiency(int(category))->occLevel);
  }
  // The ring is turned to the hero's own category, or to position 0 if none matched. The direct
  // call after it fills the details even if the ring already stands there and reports no change.
  ring_->ScrollToItem(&Rect::of(*categories_[own]));
  ResetHeroInfo(own);
}

// The argument is a position on the ring, not a category number. The ring calls this when another
// item comes to the front, and showRing calls it for a new hero. The item in front alone takes
// taps and has a white label.
void HeroJobChoicePanel::ResetHeroInfo(int front) {
  for (int i = 0; i < categories_.size(); ++i) {
    if (auto button = categories_[i]->component<Button>()) button->setInteractable(i == front);
    categories_[i]
        ->child("describe")
        ->component<Text>()
        ->setColor(i == front ? Color(1) : Color(0.5f, 0.5f, 0.5f, 1));
  }
  HeroJobCategory category = ringOrder[front];
  heroInfoDescribe->setText(format("TEXT_BATTLE_DESC_{0}", int(category)));
  // Without a row the lights keep what they showed before.
  if (auto row = GameConfigMgr::Instance()->FindHeroJobInit(category)) {
    ShowRating(AttackGroup, row->jobAtk);
    ShowRating(HpGroup, row->jobHp);
    ShowRating(DefenceGroup, row->jobArm);
    ShowRating(SpeedGroup, row->jobSpd);
  }
  const Ref<Image> jobs[] = {SkillImg1, SkillImg2, SkillImg3};
  for (int i = 0; i < jobsOfCategory; ++i)
    ShowPicture(jobs[i], format("Icon/jobCategoryIcon_{0}", jobOf(category, i)));
}

void HeroJobChoicePanel::showJobInfo(int job) {
  jobInfoPanel->setActive(true);
  jobInfoDesc->setText(format("UI_OCCUPATION_DESC_{0}", job));
}

void HeroJobChoicePanel::OnApplyChangeJob() {
  // Category and outfit go onto a copy, so the account's hero is unchanged if the player turns
  // back. UpdateHeroJob does not set the job, so the copy still carries the one that the hero has
  // now.
  auto heroes = mvc->Find<HeroModel>();
  auto copy = heroes->FindHeroByIndex(heroIndex_)->Copy();
  heroes->UpdateHeroJob(*copy, frontCategory());
  onApplyShowJobSubType(copy);
}

// The job

void HeroJobChoiceSubTypePanel::OnInitialize() {
  ButtonExtentions::AddClick(closeBtn, {this, &HeroJobChoiceSubTypePanel::OnCloseBtnClick});
  ButtonExtentions::AddClick(ComfirmBtn, {this, &HeroJobChoiceSubTypePanel::OnConfirmClick});
  const Child<Node>* frames[] = {&selectFrame1, &selectFrame2, &selectFrame3};
  for (int i = 0; i < jobsOfCategory; ++i)
    SceneObjectUIExtentions::AddClick(Ref<Node>(*frames[i]), {this, [this, i] { SetFrameSelect(i); }});
}

// The account's record under the id of the copy. It is looked up anew at each use, since the
// server may have changed the hero after the copy was made.
Ref<DAOHero> HeroJobChoiceSubTypePanel::liveHero() const {
  return mvc->Find<HeroModel>()->FindHero(shown_->id);
}

void HeroJobChoiceSubTypePanel::RefreshView() {
  shown_ = Data().to<Ref<DAOHero>>();
  if (!shown_) return logError("英雄职业切换界面初始化失败");
  auto showcase = ModelShowcase::On(Avatar);
  showcase->stageAddress = "Hero/Character/avatar_showcase_create";
  StartTask(showcase->ShowHero(shown_));
  heroNickName->setText(format("UI_OCCUPATION_NAME_{0}", int(shown_->job)));
  occLevelNumText->ChangeClipByIndex(shown_->GetWeaponProficiency(int(shown_->jobCategory))->occLevel);
  for (int i = 0; i < jobsOfCategory; ++i) showJob(i);
  // Sets job_ and the confirm button, so that a confirmation before any tap on a frame concerns
  // the first job.
  SetFrameSelect(0);
}

// Widgets are found by names that count from 1, so index 0 fills jobTitle1, jobdesc1 and
// selectFrame1. The requirements come from the row for main weapon and job; without one the texts
// are darkened and no requirement is shown.
void HeroJobChoiceSubTypePanel::showJob(int index) {
  int job = jobOf(shown_->jobCategory, index), number = index + 1;
  auto title = node().child(format("RightPanel/Tile{0}/jobTitle{0}", number))->component<Text>();
  auto text = node().child(format("RightPanel/jobdesc{0}", number))->component<Text>();
  title->setText(format("UI_OCCUPATION_NAME_{0}", job));
  text->setText(format("UI_OCCUPATION_DESC_{0}", job));
  auto frame = node().child(format("RightPanel/selectFrame{0}", number))->component<UIImageClip>();
  // Marks the job that the hero really has, which is why the live record is asked and not the
  // copy.
  frame->ChangeClipByIndex(int(liveHero()->job) == job ? 1 : 0);

  auto place = node().child(format("RightPanel/requireObj{0}", number));
  // Clears what an earlier refresh put here, or the requirement views would pile up.
  destroyChildren(*place);
  auto row = GameConfigMgr::Instance()->FindOccuSwitch(int(shown_->mainWeapon), job);
  constexpr float dark = 95 / 255.f;
  for (const Ref<Text>& label : {title, text}) label->setColor(row ? Color(1) : Color(dark, dark, dark, 1));
  if (row)
    InstantiateViewComponent<HeroOccRequireLevel>(GetDependency(HeroOccRequireLevel::LayoutPath), place)
        ->InitWithOccupationSwitchData(*shown_, *row);
}

void HeroJobChoiceSubTypePanel::SetFrameSelect(int index) {
  job_ = HeroJob(jobOf(shown_->jobCategory, index));
  frameSelectImg->setPosition(node().child(format("RightPanel/selectFrame{0}", index + 1))->position());
  auto hero = liveHero();
  // A hero cannot change to the job he has, nor to one that CheckJobUnlock refuses, so the button
  // is hidden in both cases.
  ComfirmBtn->node().setActive(hero->job != job_ && mvc->Find<HeroModel>()->CheckJobUnlock(job_, *hero));
}

void HeroJobChoiceSubTypePanel::OnConfirmClick() {
  // The category is worked out from the framed job, so the two cannot disagree in the request: job
  // 5 gives (5 - 1) / 3 + 1 = 2.
  mvc->Find<HeroModel>()->RequestChangeJob(
      shown_->id, HeroModel::HeroJobToCategory(job_), job_,
      {this, &HeroJobChoiceSubTypePanel::ChangeJobCallBack});
}

void HeroJobChoiceSubTypePanel::ChangeJobCallBack() {
  Ask::Tell("TEXT_SWITCH_JOB_SUCCESS_SHOW");
  // Closing may destroy the panel and its members, so the action is copied first.
  // onJobSubTypeClose runs before it, from within OnCloseBtnClick.
  auto changed = onChangeJobSuccessCall;
  OnCloseBtnClick();
  changed();
}

void HeroJobChoiceSubTypePanel::OnCloseBtnClick() {
  // Taken out before CloseView for the same reason; nothing after that call may touch a member.
  auto closed = onJobSubTypeClose;
  viewManager()->CloseView(Ref<HeroJobChoiceSubTypePanel>(this));
  closed();
}

}  // namespace Kiv::UI
