/*
 * Lets the player choose face, hair and eyes for the hero in heroMaker. A tap goes out through a
 * callback, and the marks are then drawn from the hero's record, so they show what was accepted
 * and not what was tapped. Changes of step and gender are likewise asked of the opener first.
 * Every redraw of a step passes through showStep, which needs the toggle managers that
 * OnInitialize makes.
 */
#include "features/creation/CreateHeroBody.h"

#include "features/creation/CreationRules.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {
namespace {

void showList(const CreateHeroBody::Options& list, bool show) {
  // Switches the parent that the options share, found through the first of them.
  list.first()->node().parent()->setActive(show);
}

/// The marks lie in the order of the layout, whatever the options are called.
void mark(const CreateHeroBody::Options& marks, const CreateHeroBody::Options& list, int index) {
  // Index 2 of the sorted options may be child 4 of its parent; then mark 4 lights up. An index
  // outside the list gives -1, which fits no mark, so all go out.
  int place = list.hasIndex(index) ? list[index]->node().index() : -1;
  for (int i = 0; i < marks.size(); ++i) ImageExtentions::SetActive(marks[i], i == place);
}

}  // namespace

void CreateHeroBody::OnInitialize() {
  OnTap(BtnBack, {this, &CreateHeroBody::BackOnClick});
  // From the eyes this asks for step 4, which has no list here and is left to the opener.
  OnTap(BtnConfirm, {this, [this] { OnGotoCreateSetp(crtStep + 1); }});
  stepToggleMgr = make<ToggleMgr>(OccToggle.all());
  stepToggleMgr->OnActive = {this, &CreateHeroBody::OnStepToggleActive};
  sexToggle = make<ToggleMgr>(Sex.all());
  sexToggle->OnActive = {this, &CreateHeroBody::OnSexActive};
  SelectIcon->setActive(false);

  offer(MaleFace, &CreateHeroBody::OnClickFaceStyle);
  offer(FemaleFace, &CreateHeroBody::OnClickFaceStyle);
  offer(FaceColor, &CreateHeroBody::OnClickFaceColor);
  offer(FemaleFaceColor, &CreateHeroBody::OnClickFaceColor);
  offer(MaleHair, &CreateHeroBody::OnClickHairStyle);
  offer(FemaleHair, &CreateHeroBody::OnClickHairStyle);
  offer(HairColor, &CreateHeroBody::OnClickHairColor);
  offer(Eyes, &CreateHeroBody::OnClickEyeStyle);
  offer(EyesColor, &CreateHeroBody::OnClickEyeColor);
  InputName->filter = [this](const std::string&, int, char32_t typed) { return MyValidate(typed); };
}

void CreateHeroBody::offer(const Options& list, void (CreateHeroBody::*choose)(int)) {
  // Sorted just as for the marks, so a tap and the number in the record mean the same option.
  Options options = sorted(list);
  for (int i = 0; i < options.size(); ++i)
    OnTap(options[i], {this, [this, choose, i] { (this->*choose)(i); }});
}

CreateHeroBody::Options CreateHeroBody::sorted(Options list) const {
  list.sort([this](const Ref<Image>& a, const Ref<Image>& b) { return ImageSortAction(a, b) < 0; });
  return list;
}

/// The same on every device, as the numbers go to the server.
int CreateHeroBody::ImageSortAction(const Ref<Image>& a, const Ref<Image>& b) const {
  return compareNames(a->node().name, b->node().name);
}

char32_t CreateHeroBody::MyValidate(char32_t typed) const { return NameCharacter(typed); }

// The steps

void CreateHeroBody::RefreshView() {
  // A builder that the opener has already set is kept.
  if (!heroMaker) heroMaker = shown();
  RefreshPanel(crtStep);
}

// Steps outside 1 to 3 change nothing.
void CreateHeroBody::RefreshPanel(int step) {
  if (step == CREATE_STEP_FACE) ShowFacePanel();
  if (step == CREATE_STEP_HAIR) ShowHairPanel();
  if (step == CREATE_SETP_EYE) ShowEyePanel();
}

void CreateHeroBody::showStep(int step, const char* title) {
  // Drawing the same step again, as after a change of gender, skips the call. crtStep is set first
  // because UpdateCreateStepUI reads it.
  if (std::exchange(crtStep, step) != step) tapsMeanOther(node());
  TextTitle->setText(title);
  FaceSetActive(step == CREATE_STEP_FACE);
  HairSetActive(step == CREATE_STEP_HAIR);
  EyesSetActive(step == CREATE_SETP_EYE);
  UpdateGenderUI();
  UpdateCreateStepUI();
}

void CreateHeroBody::FaceSetActive(bool active) {
  showList(MaleFace, active && isMale());
  showList(FaceColor, active && isMale());
  showList(FemaleFace, active && !isMale());
  showList(FemaleFaceColor, active && !isMale());
  // The steps share one set of marks. Without this return the hidden steps would draw over those
  // of the visible one, and the eyes, handled last, would win.
  if (!active) return;
  UpdateFaceStyleUI();
  UpdateSkinColorUI();
}

void CreateHeroBody::HairSetActive(bool active) {
  showList(MaleHair, active && isMale());
  showList(FemaleHair, active && !isMale());
  showList(HairColor, active);
  if (!active) return;
  UpdateHairColorUI();
  UpdateHairStyleUI();
}

void CreateHeroBody::EyesSetActive(bool active) {
  showList(Eyes, active);
  showList(EyesColor, active);
  if (!active) return;
  UpdateEyeStyleUI();
  UpdateEyeColorUI();
}

void CreateHeroBody::UpdateGenderUI() {
  sexToggle->Active(isMale() ? 0 : 1);
  MaleEffect->setActive(isMale());
  FemaleEffect->setActive(!isMale());
}

// What is chosen

void CreateHeroBody::UpdateSkinColorUI() {
  ActiveColorToggle(Hero()->skin - 1, sorted(isMale() ? FaceColor : FemaleFaceColor));
}

void CreateHeroBody::ActiveStyleToggle(int index, const Options& list) { mark(GroupShapActive, list, index); }

void CreateHeroBody::ActiveColorToggle(int index, const Options& list) {
  mark(GroupColorActive, list, index);
}

// What the player does

void CreateHeroBody::OnClickFaceStyle(int index) {
  // Index 2 goes out as option 3. The callback has to come first, as the update reads the face
  // back from the hero and marks index 2 for a 3.
  OnChangeFaceStyle(index + 1);
  UpdateFaceStyleUI();
}

void CreateHeroBody::OnClickFaceColor(int index) {
  OnChangeSkinColor(index + 1);
  UpdateSkinColorUI();
}

void CreateHeroBody::OnClickHairStyle(int index) {
  OnChangeHairStyle(index + 1);
  UpdateHairStyleUI();
}

void CreateHeroBody::OnClickHairColor(int index) {
  OnChangeHairColor(index + 1);
  UpdateHairColorUI();
}

void CreateHeroBody::OnClickEyeStyle(int index) {
  OnChangeEyeStyle(index + 1);
  UpdateEyeStyleUI();
}

void CreateHeroBody::OnClickEyeColor(int index) {
  OnChangeEyeColor(index + 1);
  UpdateEyeColorUI();
}

void CreateHeroBody::OnSexActive(const Ref<UIToggle>&, int index) {
  // Toggle 0 stands for gender 1 and toggle 1 for gender 2, matching the order in UpdateGenderUI.
  auto wanted = CharacterGender(index + 1);
  if (wanted == Gender()) return;
  OnChangeGender(wanted);
  // Faces, skin colours and hair have a list for each gender, so the whole step is drawn again.
  RefreshPanel(crtStep);
}

void CreateHeroBody::OnStepToggleActive(const Ref<UIToggle>&, int index) {
  // The step already on show is not asked for again.
  if (index == crtStep) return;
  OnGotoCreateSetp(index);
  UpdateCreateStepUI();  // it may have been refused
}

}  // namespace Kiv::UI
