/*
 * Runs the step in which the player picks a weapon category, one of its jobs and a gender. Choices
 * are reported through callbacks such as ChangeJobCategory, and category and gender are then
 * redrawn from heroMaker->hero, so the hero and not the toggles holds the state. Drawing goes from
 * the category to its jobs and on to the chosen one, with its ratings and either its skills or its
 * unlock text. RefreshView has to set heroMaker before any of this is drawn.
 */
#include "features/creation/CreateHeroJob.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/GameCondition.h"
#include "core/HeroJobExtention.h"
#include "features/creation/CreationRules.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/HeroLook.h"
#include "ui/common.h"

namespace Kiv::UI {
namespace {

/// The jobs in the order of their pictures.
const List<int> photoIndex{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 16, 17, 18, 22, 23, 24};

Ref<ToggleMgr> groupOf(const List<Ref<UIToggle>>& toggles, Action<const Ref<UIToggle>&, int> onActive) {
  auto group = make<ToggleMgr>(toggles);
  group->OnActive = std::move(onActive);
  // Toggle 0 is the start of each group, which here means the first weapon, male and the job step.
  group->Active(0);
  return group;
}

}  // namespace

void CreateHeroJob::OnInitialize() {
  OnTap(BtnBack, {this, [this] { OnGotoCreateSetp(CreateStep::Leave); }});
  OnTap(BtnNext, {this, [this] { OnGotoCreateSetp(CreateStep::Face); }});
  skillImages = {Skill1, Skill2, Skill3, Skill4};
  // One index serves these three lists and currentJobs, so they must keep the same order: job 0 is
  // drawn in Avatar2, AvatarName2 and AvatarLock2.
  jobClips = {Avatar2, Avatar1, Avatar3};
  jobNames = {AvatarName2, AvatarName1, AvatarName3};
  jobLocks = {AvatarLock2, AvatarLock1, AvatarLock3};
  jobToggle = groupOf(Job, {this, &CreateHeroJob::OnJobActive});
  sexToggle = groupOf(Sex, {this, &CreateHeroJob::OnSexActive});
  stepToggle = groupOf(OccToggle, {this, &CreateHeroJob::OnStepToggleActive});
  for (int i = 0; i < skillImages.size(); ++i) OnTap(skillImages[i], {this, [this, i] { SkillOnclick(i); }});
  for (int i = 0; i < jobClips.size(); ++i) OnTap(jobClips[i], {this, [this, i] { PhotoOnClick(i, true); }});

  jobSelectEffect = GetDependency<Template>("Effect/ui_create_job")->instantiate();
  markWeapon(0);
  SetLockState();
}

void CreateHeroJob::RefreshView() {
  if (!heroMaker) heroMaker = shown();
  UpdateGenderUI();
  UpdateInfoPanel();
  ButtonExtentions::SetActive(BtnBack, !isFirst());
}

const List<Ref<ConfigJobInit>>& CreateHeroJob::configHeroJobs() const { return tables().HeroJobs; }

bool CreateHeroJob::isFirst() const { return mvc->Find<AccountModel>()->GameAccount->heros.empty(); }

// Locks

void CreateHeroJob::SetLockState() {
  // Pairs with Job by position, Job[0] with Lock1 up to Job[5] with Lock6, so a seventh toggle
  // would need a seventh lock.
  const List<Ref<Node>> Locks{Lock1, Lock2, Lock3, Lock4, Lock5, Lock6};
  for (int i = 0; i < Job.size(); ++i)
    Locks[i]->setActive(IsJobLocked(HeroJobCategory(*parseNumber(Job[i]->Data))));
}

bool CreateHeroJob::IsJobLocked(HeroJobCategory category) const { return !IsCategoryOpen(category); }

std::string CreateHeroJob::describe(int condition) const {
  return mvc->Find<GameCondition>()->GetConditionDesc(condition).orElse("");
}

// What it shows

void CreateHeroJob::UpdateGenderUI() {
  bool isMale = heroMaker->hero->gender == CharacterGender::MALE;
  MaleEffect->setActive(isMale);
  FemaleEffect->setActive(!isMale);
  sexToggle->Active(isMale ? 0 : 1);
}

void CreateHeroJob::UpdateHeroJobCategory(HeroJobCategory category) {
  bool isLocked = IsJobLocked(category);
  auto lock = FindJobUnlock(category);
  ImageExtentions::SetActive(UnLockBg, isLocked);
  Btns->setActive(!isLocked);
  // A category without an unlock row counts as locked but has no condition to describe, so the
  // text is empty.
  UnLockText->setText(isLocked && lock ? describe(lock->unlock) : "");
  TxtCategory->setText(format("HERO_JOB_NAME_{0}", int(category)));

  currentJobs.clear();
  // Jobs without a config row are left out and later ones move up: if the second of three has
  // none, the third takes index 1.
  for (const auto& job : HeroJobExtention::GetJobs(category).slice(0, jobClips.size()))
    if (auto row = GameConfigMgr::Instance()->FindHeroJobInit(job->occupation)) currentJobs.add(row);
  // When the hero's job isn't in this category the first one is chosen, and PhotoOnClick reports
  // it through ChangeJob.
  int chosen = 0;
  for (int i = 0; i < currentJobs.size(); ++i) {
    HeroJob job = currentJobs[i]->job;
    // Job numbers have gaps, so the clip is the number's position in photoIndex: job 12 gives 11
    // and job 16 gives 12.
    jobClips[i]->ChangeClipByIndex(photoIndex.indexOf(int(job)));
    jobNames[i]->setText(format("UI_OCCUPATION_NAME_{0}", int(job)));
    jobLocks[i]->setActive(!IsJobOpen(job));
    if (job == heroMaker->hero->job) chosen = i;
  }
  PhotoOnClick(chosen, false);
}

void CreateHeroJob::UpdateHeroJob(const Ref<ConfigJobInit>& row) {
  if (IsJobOpen(row->job))
    UpdateAttrSkillPanel(row);
  else
    UpdateAttrJobDescPanel(row);
  UpdateAttrValuePanel(row);
}

void CreateHeroJob::UpdateAttrValuePanel(const Ref<ConfigJobInit>& row) { ShowRatings(*this, *row); }

void CreateHeroJob::UpdateAttrSkillPanel(const Ref<ConfigJobInit>& row) {
  JobSkills->setActive(true);
  JobDesc->setActive(false);
  auto config = GameConfigMgr::Instance();
  currentSkills.clear();
  if (auto taught = config->FindOccupationType(int(row->job), int(AbilitySkillType::AbilitySkill)))
    for (const Ref<ConfigAbilityItem>& item : taught->items)
      if (auto skill = config->FindSkillLevel(item->abilityVal1, 1)) currentSkills.add(skill);
  for (int i = 0; i < skillImages.size(); ++i) {
    ImageExtentions::SetActive(skillImages[i], currentSkills.hasIndex(i));
    if (currentSkills.hasIndex(i)) ShowPicture(skillImages[i], "Icon/" + currentSkills[i]->icon);
  }
  // Cleared first because SkillOnclick returns at once for a job without skills and would leave
  // the last job's text.
  SKillTreeDesc->setText({});
  SkillOnclick(0);
}

void CreateHeroJob::UpdateAttrJobDescPanel(const Ref<ConfigJobInit>& row) {
  JobSkills->setActive(false);
  JobDesc->setActive(true);
  TxtJobLockTip->setText(describe(row->unlock));
  TxtJobDesc->setText(format("UI_OCCUPATION_DESC_{0}", int(row->job)));
}

void CreateHeroJob::markWeapon(int index) {
  jobSelectEffect->setParent(&Job[index]->node(), Place::Local);
  jobSelectEffect->setLocal({});
}

// What the player does

void CreateHeroJob::PhotoOnClick(int index, bool animation) {
  if (!currentJobs.hasIndex(index)) return;
  UpdateHeroJob(currentJobs[index]);
  Ref<Node> mark = &ImgJobBg->node();
  // The clips lie under other parents than the mark, so their position is converted to the mark's
  // parent before x is used.
  float x = mark->parent()->toLocal(jobClips[index]->node().position()).x;
  // A slide still under way would go on pulling the mark to the former job.
  tweensOf(mark).kill();
  if (animation)
    moveTo(mark, Axis::X, x, 0.4f, Place::Local).ease(Ease::InOutQuint);
  else
    mark->setLocalPosition({x, mark->localPosition().y, 0});
  ChangeJob(currentJobs[index]->job);
}

void CreateHeroJob::SkillOnclick(int index) {
  if (!currentSkills.hasIndex(index)) return;
  SKillTreeDesc->setText(mvc->Find<HeroModel>()->GenerateSkillDescribsion(1, currentSkills[index]->id));
  SelectEffect->setParent(&skillImages[index]->node(), Place::Local);
  SelectEffect->setLocalPosition({0.7f, -1, 0});
}

void CreateHeroJob::OnJobActive(const Ref<UIToggle>& toggle, int index) {
  auto category = parseNumber(toggle->Data);
  if (!category) return;
  // UpdateInfoPanel reads the category back from the hero, so the callback has to come first.
  ChangeJobCategory(HeroJobCategory(*category));
  markWeapon(index);
  UpdateInfoPanel();
}

void CreateHeroJob::OnSexActive(const Ref<UIToggle>&, int index) {
  ChangeSex(index == 0 ? CharacterGender::MALE : CharacterGender::FEMALE);
  UpdateGenderUI();
}

void CreateHeroJob::OnStepToggleActive(const Ref<UIToggle>&, int index) {
  if (index == CREATE_STEP_JOB) return;
  if (IsJobLocked(heroMaker->hero->jobCategory))
    JobLockAb();
  else
    OnGotoCreateSetp(index);
  // This panel stays the job step, so its toggle is set back after either branch.
  stepToggle->Active(CREATE_STEP_JOB);
}

}  // namespace Kiv::UI
