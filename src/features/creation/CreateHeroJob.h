#pragma once
#include "assets/HeroConstructer.h"
#include "config/Heroes.h"
#include "config/Skills.h"
#include "features/creation/shared/CreationBindings.h"

namespace Kiv::UI {

/// The first step of a new hero: his weapon, one of its jobs, and his gender. It shows what the builder's
/// hero is, and relies on its opener to have changed him when a callback returns.
class CreateHeroJob : public Shows<Ref<HeroConstructer>, UI::View::UICreateHeroJob> {
 public:
  static constexpr int CREATE_STEP_JOB = 0;

  Action<int> OnGotoCreateSetp;
  Action<CharacterGender> ChangeSex;
  Action<HeroJobCategory> ChangeJobCategory;
  Action<HeroJob> ChangeJob;
  Action<> JobLockAb;  ///< the player wants to go on with a weapon that is locked
  Ref<HeroConstructer> heroMaker;

  void OnInitialize() override;
  void RefreshView() override;

  bool isFirst() const;
  void SetLockState();
  bool IsJobLocked(HeroJobCategory category) const;

  void UpdateGenderUI();
  void UpdateInfoPanel() { UpdateHeroJobCategory(heroMaker->hero->jobCategory); }
  void UpdateHeroJobCategory(HeroJobCategory category);
  void UpdateHeroJob(const Ref<ConfigJobInit>& row);
  void UpdateAttrValuePanel(const Ref<ConfigJobInit>& row);
  void UpdateAttrSkillPanel(const Ref<ConfigJobInit>& row);
  void UpdateAttrJobDescPanel(const Ref<ConfigJobInit>& row);

  void PhotoOnClick(int index, bool animation);
  void SkillOnclick(int index);
  void OnJobActive(const Ref<UIToggle>& toggle, int index);
  void OnSexActive(const Ref<UIToggle>& toggle, int index);
  void OnStepToggleActive(const Ref<UIToggle>& toggle, int index);

  // For scripts
  const List<Ref<ConfigJobInit>>& configHeroJobs() const;

 private:
  void markWeapon(int index);
  std::string describe(int condition) const;

  Ref<ToggleMgr> jobToggle, sexToggle, stepToggle;
  Ref<Node> jobSelectEffect;
  List<Ref<Image>> skillImages;
  // The first job stands in the middle.
  List<Ref<UIImageClip>> jobClips;
  List<Ref<Text>> jobNames;
  List<Ref<Node>> jobLocks;

  List<Ref<ConfigJobInit>> currentJobs;
  List<Ref<ConfSkillLevel>> currentSkills;
};

}  // namespace Kiv::UI
