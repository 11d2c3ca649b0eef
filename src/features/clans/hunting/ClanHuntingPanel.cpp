/*
 * Runs the hunting screen's frame, which two tabs share: one for public hunts and one for private
 * ones. The open tab pushes its monster, levels, arrows and rewards up through the callbacks set
 * in makeTab, and the frame sends arrow taps and level choices back down to whichever tab
 * currentPanel returns. SwitchPanel changes the tab, hiding the old one before it opens the new
 * one. Both tabs are built in OnInitialize, so they exist by the time OnShown picks the first.
 */
#include "features/clans/hunting/ClanHuntingPanel.h"

#include "assets/Addresses.h"
#include "framework/kits/Pointers.h"
#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

using enum ClanHuntingType;

void ClanHuntingPanel::OnInitialize() {
  OnTap(ButtonClose, {this, &ClanHuntingPanel::OnClose});
  OnTap(TogPublicHunting, {this, [this] { SwitchPanel(Public); }});
  OnTap(TogPrivateHunting, {this, [this] { SwitchPanel(Private); }});
  OnTap(ButtonRules, {this, [this] { onRulesClick(currentPanelType); }});
  OnTap(ButtonContribution, {this, [this] { onPublicHuntingRankingClick(); }});
  OnTap(ButtonUpgrade, {this, [this] { onUpgradeHuntingGroundClick(currentPanelType); }});
  OnTap(PrevMonsterButton, {this, &ClanHuntingPanel::OnPreviousHunting});
  OnTap(NextMonsterButton, {this, &ClanHuntingPanel::OnNextHunting});
  OnTap(MonsterLevelButton, {this, &ClanHuntingPanel::OnMonsterLevelButtonClick});
  skillItems = {Skill1, Skill2, Skill3};

  // The showcase is ready before a tab opens, because an opening tab sends its monster on to
  // SetupMonster, which draws through film_.
  film_ = ModelShowcase::On(MonsterView->component<RawImage>());
  film_->stageAddress = Addresses::AvatarShowCaseClan;
  film_->animation = "idle";

  publicHuntingPanel = makeTab<ClanHuntingPublicPanel>(Addresses::ClanHuntingPublicPanelLayout);
  privateHuntingPanel = makeTab<ClanHuntingPrivatePanel>(Addresses::ClanHuntingPrivatePanelLayout);
}

/// A tab has the panel's data before it is initialised, and ends with the panel.
template <class Tab>
Ref<Tab> ClanHuntingPanel::makeTab(const std::string& layout) {
  auto tab = viewManager()->Instantiate<Tab>(GetDependency(layout), SafeArea);
  OnDestroyCallback.add({tab, &Tab::OnDestroy});
  // The public tab reads this data while it initialises, to find the boss that a jump point names,
  // so it has to be set before Initializer runs.
  tab->SetData(shown());
  tab->onSetMonsterLevel = {this, &ClanHuntingPanel::SetupMonsterLevelDropdown};
  tab->onSetHuntingSwith = {this, &ClanHuntingPanel::SetMonsterSwithButtons};
  tab->onSetMonsterView = {this, &ClanHuntingPanel::SetMonsterView};
  tab->onSetRewards = {this, &ClanHuntingPanel::SetupRewards};
  tab->Initializer();
  // Tabs start hidden; SwitchPanel activates the chosen one.
  tab->SetActive(false);
  return tab;
}

void ClanHuntingPanel::OnShown() {
  auto target = shown();
  // Without a jump point the public tab opens. A level1 that matches neither kind leaves both tabs
  // hidden and currentPanel null.
  SwitchPanel(target ? ClanHuntingType(target->level1) : Public);
}

void ClanHuntingPanel::OnClose() {
  // Closing runs once: a second call, whether from the button or from the closing hook, finds the
  // flag set and returns.
  if (std::exchange(isClosing_, true)) return;
  onClose();
  // Hiding the tab stops the public tab's polling before the view goes.
  if (auto* tab = currentPanel()) tab->OnHide();
  viewManager()->CloseView(*this);
}

// Tabs

IClanHuntingPanelPublicAction* ClanHuntingPanel::currentPanel() const {
  // The pointer is borrowed; publicHuntingPanel and privateHuntingPanel go on owning the tabs.
  if (currentPanelType == Public) return publicHuntingPanel.get();
  if (currentPanelType == Private) return privateHuntingPanel.get();
  return nullptr;
}

void ClanHuntingPanel::SwitchPanel(ClanHuntingType type) {
  // On the first call currentPanelType is still None, so there is nothing to hide. After that the
  // old tab must be told before the type changes, or currentPanel would already name the new one.
  if (auto* tab = currentPanel()) tab->OnHide();
  currentPanelType = type;
  SetToggleGroupActive(int(type));
  ButtonContribution->node().setActive(type == Public);
  publicHuntingPanel->SetActive(type == Public);
  privateHuntingPanel->SetActive(type == Private);
  // Opening comes last, when the tab is active and currentPanel returns it; its refresh then fills
  // the shared monster, level and reward parts.
  if (auto* tab = currentPanel()) tab->OnOpen();
}

// Children without an "ImgActive" mark are skipped and not counted, so other nodes may sit between
// the toggles. With toggle, divider, toggle and index 2, the third child lights up. The order of
// the toggles has to match the values of ClanHuntingType.
void ClanHuntingPanel::SetToggleGroupActive(int index) {
  int tab = 0;
  for (const Ref<Node>& toggle : HuntingTypeToggles->children()) {
    auto mark = toggle->child("ImgActive");
    if (!mark) continue;
    bool isActive = ++tab == index;
    // The chosen toggle takes no taps, so the open tab can't be opened again from here.
    toggle->component<Image>()->takesHits = !isActive;
    mark->setActive(isActive);
    toggle->child("ImgDisactive")->setActive(!isActive);
  }
}

// The monster

void ClanHuntingPanel::SetMonsterView(const Ref<ConfigMonsterShape>& shape) {
  StartTask(SetupMonster(shape));
}

// The shape is taken by value because it must stay alive across the co_await, after the caller's
// reference may be gone.
Task<> ClanHuntingPanel::SetupMonster(Ref<ConfigMonsterShape> shape) {
  MonsterPanel->setActive(bool(shape));
  if (!shape) co_return;
  SetupSkills(shape);
  // The name is stored before loading starts, so a second request for a model still on its way
  // doesn't load it twice. Skills are set above this check because two shapes can share a model
  // and still differ in skills.
  if (std::exchange(currentMonsterModel, shape->model) == shape->model) co_return;
  co_await film_->ShowMonster(shape);
  showCase = film_->stage();
  showCase->name = "ClanHuntingAvatarShowCase";
  currentMonsterConstructer = film_->character().to<MonsterConstructer>();
}

// Fills the slots from the left with the skills worth showing. Unknown ids and skills of type none
// or passive take no slot, and skills beyond the last slot are dropped. With five known ids of
// which the second is passive, the first, third and fourth fill the three slots.
void ClanHuntingPanel::SetupSkills(const Ref<ConfigMonsterShape>& shape) {
  constexpr int none = 0, passive = 2;
  int used = 0;
  for (int id : shape->skillIds) {
    auto skill = GameConfigMgr::Instance()->FindNewSkillData(id);
    bool isUsable = skill && skill->skill_type != none && skill->skill_type != passive;
    if (isUsable && used < skillItems.size()) showSkill(*skillItems[used++], skill);
  }
  // Slots left from a monster with more skills are hidden.
  for (int i = 0; i < skillItems.size(); ++i) skillItems[i]->setActive(i < used);
}

void ClanHuntingPanel::showSkill(Node& slot, const Ref<ConfigNewSkillData>& skill) {
  slot.setActive(true);
  auto icon = slot.componentBelow<ImageLoader>()->node().component<Image>();
  ShowPicture(icon, Addresses::GetIconAddress(skill->skill_icon));
  // Slots are reused for each monster, so the touch component is added once and its handlers are
  // overwritten. The begin handler holds its own reference to the skill row.
  auto finger = slot.componentOrAdd<TouchPointer>();
  finger->OnLongPressBegin = {this, [this, skill] { OnLongPressSkill(skill); }};
  finger->OnLongPressEnd = {this, &ClanHuntingPanel::OnLongPressSkillReleased};
}

/// The row's own text has gaps for the skill's numbers.
void ClanHuntingPanel::OnLongPressSkill(const Ref<ConfigNewSkillData>& skill) {
  SkillTipsName->setText(skill->key_skill_name);
  SkillTipsDesc->setText(mvc->Find<IHeroModel>()->GenerateSkillDescribsion(1, skill->id));
  SkillTips->setActive(true);
}

void ClanHuntingPanel::SetupRewards(int bundleId) {
  auto bundle = GameConfigMgr::Instance()->FindConfigBundle(bundleId);
  // An unknown bundle fills the boxes with an empty list instead of returning early, so the
  // previous monster's rewards don't stay on screen.
  publicItemBoxes.Fill(
      *this, GetDependency(Addresses::CommonItemBox), RewardsContent,
      bundle ? bundle->items : List<Ref<ConfigBundleItem>>());
}

// Other hunts, other levels

void ClanHuntingPanel::SetMonsterSwithButtons(bool previous, bool next) {
  PrevMonsterButton->node().setActive(previous);
  NextMonsterButton->node().setActive(next);
}

void ClanHuntingPanel::OnPreviousHunting() {
  if (auto* tab = currentPanel()) tab->OnPreviousMonsterHunting();
  // The open list belongs to the hunt being left, so it closes with the move.
  MonsterLevelDropdown->setActive(false);
}

void ClanHuntingPanel::OnNextHunting() {
  if (auto* tab = currentPanel()) tab->OnNextMonsterHunting();
  MonsterLevelDropdown->setActive(false);
}

// Lists the levels other than the current one. The first child serves as the template for copies,
// and entries are hidden rather than removed, so the list must start with at least one child. For
// level 20 out of 10, 20 and 30, two entries show 10 and 30, and a third one left from before is
// hidden.
void ClanHuntingPanel::SetupMonsterLevelDropdown(int currentLevel, const List<int>& levels) {
  auto others = levels.where([&](int level) { return level != currentLevel; });
  Node& list = *MonsterLevelDropdown;
  while (list.childCount() < others.size()) copyNode(*list.child(0), &list);
  for (int i = 0; i < list.childCount(); ++i) {
    list.child(i)->setActive(others.hasIndex(i));
    if (others.hasIndex(i)) showLevel(*list.child(i), others[i]);
  }
  ButtonExtentions::SetButtonLabel(MonsterLevelButton, format(LEVEL_STRING, currentLevel));
  MonsterLevelButton->setInteractable(!others.empty());
  // With no other level the button is disabled and could no longer close the list, so it is closed
  // here.
  if (others.empty()) list.setActive(false);
}

void ClanHuntingPanel::showLevel(Node& entry, int level) {
  auto button = entry.component<Button>();
  ButtonExtentions::SetButtonLabel(button, format(LEVEL_STRING, level));
  OnTap(button, {this, [this, level] { OnMosterHuntingLevelSelected(level); }});
}

void ClanHuntingPanel::OnMonsterLevelButtonClick() {
  MonsterLevelDropdown->setActive(!MonsterLevelDropdown->active());
}

void ClanHuntingPanel::OnMosterHuntingLevelSelected(int level) {
  // The list closes before the tab changes its row, since that change sends a new set of levels to
  // SetupMonsterLevelDropdown.
  MonsterLevelDropdown->setActive(false);
  if (auto* tab = currentPanel()) tab->OnMonsterLevelChanged(level);
}

}  // namespace Kiv::UI
