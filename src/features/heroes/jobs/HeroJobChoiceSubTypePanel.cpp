/*
 * Lets the player compare the three jobs of one category and move the hero into one of them.
 * RefreshView keeps the hero copy it is given, starts the model preview, fills the three columns
 * and frames the first. From then on the copy supplies the id, category and weapon, while the
 * record found in HeroModel supplies the job he has at present. The framed job in jobIndex decides
 * both whether the confirm button shows and what it requests.
 */
#include "features/heroes/jobs/HeroJobChoiceSubTypePanel.h"

#include "assets/ModelShowcase.h"
#include "config/GameConfigMgr.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroCards.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr int jobsOfCategory = 3;
constexpr Color outOfReach(95 / 255.f, 95 / 255.f, 95 / 255.f, 1);

}  // namespace

void HeroJobChoiceSubTypePanel::OnInitialize() {
  OnTap(closeBtn, {this, &HeroJobChoiceSubTypePanel::OnCloseBtnClick});
  OnTap(ComfirmBtn, {this, &HeroJobChoiceSubTypePanel::OnConfirmClick});
  // Captures i by value, so each frame keeps its own index after the loop has ended.
  for (int i = 0; i < jobsOfCategory; ++i) OnTap(frameAt(i), {this, [this, i] { OnFrameClick(i); }});
}

void HeroJobChoiceSubTypePanel::RefreshView() {
  fakeHeroData = shown();
  if (!fakeHeroData) return logError("英雄职业切换界面初始化失败");
  auto showcase = ModelShowcase::On(Avatar);
  showcase->stageAddress = "Hero/Character/avatar_showcase_create";
  showcase->animation = "start";
  preview_ = StartTask(showcase->ShowHero(fakeHeroData));
  heroNickName->setText(format("UI_OCCUPATION_NAME_{0}", int(fakeHeroData->job)));
  int rank = fakeHeroData->GetWeaponProficiency(int(fakeHeroData->jobCategory))->occLevel;
  occLevelNumText->ChangeClipByIndex(rank);
  for (int i = 0; i < jobsOfCategory; ++i) showJob(i);
  SetHightLight();
  OnFrameClick(0);
}

// Looked up by the copy's id at each call, so a change that has reached HeroModel is seen here
// while the copy stays as it was.
Ref<DAOHero> HeroJobChoiceSubTypePanel::liveHero() const {
  return mvc->Find<HeroModel>()->FindHero(fakeHeroData->id);
}

// Counts up from the category's default job and so relies on its jobs having consecutive values: a
// default of 4 gives 4, 5 and 6.
HeroJob HeroJobChoiceSubTypePanel::jobAt(int index) const {
  return HeroJob(int(HeroModel::GetDefaultJob(fakeHeroData->jobCategory)) + index);
}

Ref<Node> HeroJobChoiceSubTypePanel::frameAt(int index) const {
  return node().child(format("RightPanel/selectFrame{0}", index + 1));
}

/// A job that the hero's main weapon never leads to keeps what the layout has in place of its requirement.
void HeroJobChoiceSubTypePanel::showJob(int index) {
  // Both placeholders of a path take the same number, counted from 1: index 1 leads to
  // RightPanel/Tile2/jobTitle2.
  auto part = [&](const char* path) { return node().child(format(path, index + 1)); };
  auto title = part("RightPanel/Tile{0}/jobTitle{0}")->component<Text>();
  auto text = part("RightPanel/jobdesc{0}")->component<Text>();
  int job = int(jobAt(index));
  title->setText(format("UI_OCCUPATION_NAME_{0}", job));
  text->setText(format("UI_OCCUPATION_DESC_{0}", job));
  auto row = GameConfigMgr::Instance()->FindOccuSwitch(int(fakeHeroData->mainWeapon), job);
  if (!row) {
    title->setColor(outOfReach);
    text->setColor(outOfReach);
    return;
  }
  auto place = part("RightPanel/requireObj{0}");
  // Without this, another refresh would add a second requirement beside the first.
  destroyChildren(*place);
  InstantiateViewComponent<HeroOccRequireLevel>(GetDependency(HeroOccRequireLevel::LayoutPath), place)
      ->InitWithOccupationSwitchData(*fakeHeroData, *row);
}

void HeroJobChoiceSubTypePanel::SetHightLight() {
  for (int i = 0; i < jobsOfCategory; ++i)
    frameAt(i)->component<UIImageClip>()->ChangeClipByIndex(jobAt(i) == liveHero()->job ? 1 : 0);
}

// Choosing

void HeroJobChoiceSubTypePanel::OnFrameClick(int index) {
  SetFrameSelect(index);
  SwitchConfirmBtnEnable();
}

void HeroJobChoiceSubTypePanel::SetFrameSelect(int index) {
  jobIndex = jobAt(index);
  frameSelectImg->setPosition(frameAt(index)->position());
}

// Reads jobIndex, so SetFrameSelect has to run first.
void HeroJobChoiceSubTypePanel::SwitchConfirmBtnEnable() {
  auto hero = liveHero();
  bool isOwn = hero->job == jobIndex;
  if (isOwn) logDebug("不能转到相同职业!");
  ComfirmBtn->node().setActive(!isOwn && mvc->Find<HeroModel>()->CheckJobUnlock(jobIndex, *hero));
}

void HeroJobChoiceSubTypePanel::OnConfirmClick() {
  mvc->Find<HeroModel>()->RequestChangeJob(
      fakeHeroData->id, HeroModel::HeroJobToCategory(jobIndex), jobIndex,
      {this, &HeroJobChoiceSubTypePanel::ChangeJobCallBack});
}

void HeroJobChoiceSubTypePanel::ChangeJobCallBack(const JsonValue&) {
  Ask::Tell("TEXT_SWITCH_JOB_SUCCESS_SHOW");
  // Copied before closing, as the callback is a member of the panel that is about to go. The close
  // callback runs before this one.
  auto changed = onChangeJobSuccessCall;
  OnCloseBtnClick();
  changed();
}

void HeroJobChoiceSubTypePanel::OnCloseBtnClick() {
  auto closed = onJobSubTypeClose;
  viewManager()->CloseView(*this);
  closed();
}

}  // namespace Kiv::UI
