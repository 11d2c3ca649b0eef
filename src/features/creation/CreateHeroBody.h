#pragma once
#include "assets/HeroConstructer.h"
#include "features/creation/shared/CreationBindings.h"

namespace Kiv::UI {

/// The looks of a new hero in three steps, each with a shape and a colour. Options count from 1, in the order
/// of their names. It shows what the builder's hero is, and relies on its opener to have changed him when a
/// callback returns.
class CreateHeroBody : public Shows<Ref<HeroConstructer>, UI::View::UICreateHeroBody> {
 public:
  using Options = List<Ref<Image>>;
  static constexpr int CREATE_STEP_FACE = 1, CREATE_STEP_HAIR = 2, CREATE_SETP_EYE = 3;

  Action<int> OnChangeFaceStyle, OnChangeSkinColor, OnChangeHairStyle, OnChangeHairColor;
  Action<int> OnChangeEyeStyle, OnChangeEyeColor;
  Action<int> OnGotoCreateSetp;
  Action<CharacterGender> OnChangeGender;
  Ref<HeroConstructer> heroMaker;
  int crtStep = CREATE_STEP_FACE;

  Ref<DAOHero> Hero() const { return heroMaker->hero; }
  CharacterGender Gender() const { return Hero()->gender; }

  void OnInitialize() override;
  void RefreshView() override;
  int ImageSortAction(const Ref<Image>& a, const Ref<Image>& b) const;
  char32_t MyValidate(char32_t typed) const;

  // The steps
  void RefreshPanel(int step);
  void ShowFacePanel() { showStep(CREATE_STEP_FACE, "TEXTL_FACE"); }
  void ShowHairPanel() { showStep(CREATE_STEP_HAIR, "TEXTL_HAIR"); }
  void ShowEyePanel() { showStep(CREATE_SETP_EYE, "TEXTL_EYES"); }
  void FaceSetActive(bool active);
  void HairSetActive(bool active);
  void EyesSetActive(bool active);
  void UpdateGenderUI();
  void UpdateCreateStepUI() { stepToggleMgr->Active(crtStep); }

  // What is chosen
  void UpdateFaceStyleUI() { ActiveStyleToggle(Hero()->face - 1, sorted(isMale() ? MaleFace : FemaleFace)); }
  void UpdateSkinColorUI();
  void UpdateHairStyleUI() { ActiveStyleToggle(Hero()->hair - 1, sorted(isMale() ? MaleHair : FemaleHair)); }
  void UpdateHairColorUI() { ActiveColorToggle(Hero()->hairColor - 1, sorted(HairColor)); }
  void UpdateEyeStyleUI() { ActiveStyleToggle(Hero()->eye - 1, sorted(Eyes)); }
  void UpdateEyeColorUI() { ActiveColorToggle(Hero()->eyeColor - 1, sorted(EyesColor)); }
  void ActiveStyleToggle(int index, const Options& list);
  void ActiveColorToggle(int index, const Options& list);

  // What the player does
  void OnClickFaceStyle(int index);
  void OnClickFaceColor(int index);
  void OnClickHairStyle(int index);
  void OnClickHairColor(int index);
  void OnClickEyeStyle(int index);
  void OnClickEyeColor(int index);
  void OnSexActive(const Ref<UIToggle>& toggle, int index);
  void OnStepToggleActive(const Ref<UIToggle>& toggle, int index);
  void BackOnClick() { OnGotoCreateSetp(crtStep - 1); }

  // For scripts
  void UpdateJobCategUI() {}

 private:
  bool isMale() const { return Gender() == CharacterGender::MALE; }
  Options sorted(Options list) const;
  void offer(const Options& list, void (CreateHeroBody::*choose)(int));
  void showStep(int step, const char* title);

  Ref<ToggleMgr> stepToggleMgr, sexToggle;
};

}  // namespace Kiv::UI
