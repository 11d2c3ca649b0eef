/*
 * Builds the row of buttons over a chosen building, and the drag that moves a camera node from the
 * menu. The menu makes its buttons once; at each refresh it works out the entries from the
 * building's category, status and level and hands them to the buttons in order. A button finds its
 * own label, amount and red dot, and reports a tap with its entry through the menu to whoever set
 * OnClick. What the entry then does is decided there, not here.
 */
#include "features/home/HomePopMenu.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/FuncPanelType.h"
#include "core/TaskService.h"
#include "engine/core/class_tables.h"
#include "features/arena/ArenaModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuildState.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(Kiv::UI::HomePopMenuDrag, (engine::Component), ())
ENGINE_ENUM(
    Kiv::UI::HomePopMenuId,
    (MENUID_UPGRADE, MENUID_DESTROY, MENUID_SPEEDUP, MENUID_CREATE_HERO, MENUID_GOD, MENUID_UPGRADE_COMBINE,
     MENUID_ENHANCE_COMBINE, MENUID_COMBINE, MENUID_CRYSTAL_CHANGE, MENUID_RUNE_SOCKET, MENUID_COIN,
     MENUID_ENERGY, MENUID_STONE, MENUID_IRON, MENUID_WOOD, MENUID_CLANMAIN, MENUID_BLACKMARKET, MENUID_ARENA,
     MENUID_ACHIEVEMENT, MENUID_FRIEND, MENUID_BAG, MENUID_MAIL, MENUID_BLACKSMITH, MENUID_ASTROLOGY,
     MENUID_ALTAR, MENUID_QUEST, MENUID_Hero, MENUID_WISH, MENUID_RESOLVE, MENUID_SWITCH_JOB,
     MENUID_SWITCH_TREE, MENUID_DUNGEON, MENUID_CLIMBINGTOWER, MENUID_NPC, MENUID_FAMILYINFO, MENUID_BACK))

namespace Kiv::UI {

using enum HomePopMenuId;
using enum BUILD_CATEGORY;
using enum BUILD_STATUS;

// The castle's four entries and the upgrade fill five buttons exactly. RefreshView shows no more
// entries than there are buttons, so a longer list needs a higher number here.
constexpr int mostButtons = 5;

// One button

void HomePopMenuButton::OnInitialize() {
  buildingModel = mvc->Find<BuildingModel>();
  OnTap(Bg, {this, &HomePopMenuButton::tap});
  OnTap(LockBtn, {this, &HomePopMenuButton::tellWhyLocked});
}

// Draws the button at once from homeBuild, so SetHomeBuild has to come first; without a building
// nothing is drawn.
void HomePopMenuButton::ID(HomePopMenuId value) {
  id = value;
  RefreshView();
}

void HomePopMenuButton::Disabled(bool value) {
  if (value) Red->setActive(false);
  Bg->setInteractable(!value);
  LockBtn->node().setActive(value);
}

void HomePopMenuButton::RefreshView() {
  if (!homeBuild) return;
  Red->setActive(ShowRed());
  LabelName->node().setActive(!showsAmount());
  GetNum->node().setActive(showsAmount());
  if (showsAmount())
    GetNum->setText(numberText(int64_t(amount())));
  else
    LabelName->setText(nameOf(id));
  // The entry's number is the index of its picture, so the enum and the clips must keep the same
  // order.
  IconClip->ChangeClipByIndex(int(id));
}

/// Entries that collect show what lies ready. The mine has three kinds of it.
bool HomePopMenuButton::showsAmount() const {
  return id == MENUID_COIN || id == MENUID_ENERGY || id == MENUID_STONE || id == MENUID_WOOD;
}

// Counts what the building has produced since the timeAt of its record. Without a record, or a
// config row for its level, the amount is 0.
int HomePopMenuButton::amount() const {
  auto record = homeBuild->Data();
  auto row = record ? BuildingRules::LevelRow(homeBuild->Config, record->level) : nullptr;
  return row ? BuildingRules::Produced(*row, BuildingRules::SecondsSince(record->timeAt)) : 0;
}

bool HomePopMenuButton::ShowRed() const {
  switch (id) {
    case MENUID_UPGRADE:
      return homeBuild->buildState && homeBuild->buildState->CanUpgrade();
    case MENUID_CREATE_HERO:
      return buildingModel->HasRoomForHero();
    case MENUID_IRON:
      return buildingModel->IdleWorkers() > 0;
    case MENUID_ARENA:
      return mvc->Find<ArenaModel>()->RedDotCount() > 0;
    case MENUID_BLACKSMITH:
    case MENUID_Hero:
      return mvc->Find<EquipmentModel>()->RedDotCount() > 0;
    default:
      return false;
  }
}

void HomePopMenuButton::tap() {
  Red->setActive(false);
  // The amount drops to 0 before the handler runs, without waiting for its result, but only if
  // CanGet agrees.
  if (showsAmount() && homeBuild->CanGet()) GetNum->setText("0");
  OnClick(id);
}

void HomePopMenuButton::tellWhyLocked() const {
  if (auto row = GameConfigMgr::Instance()->FindConfigHomePopMenuDefine(int(id))) Ask::Tell(row->desc);
}

// The menu

void HomePopMenu::OnInitialize() {
  ids.clear();
  buttons.clear();
  auto layout = GetDependency("UI/Home/PopMenuButton");
  for (int i = 0; i < mostButtons; ++i) {
    auto button = InstantiateViewComponent<HomePopMenuButton>(layout, BtnGroup);
    button->OnClick = {this, &HomePopMenu::OnChildButtonClick};
    buttons.add(button);
  }
  OnTap(MaskControl, {this, &HomePopMenu::OnClosePanel});
}

/// Whoever closes it: it is kept, and so would be a hint on it.
void HomePopMenu::OnClose() {
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, NewbieGuideTriggerTimeType::ENTER_CITY_2);
}

void HomePopMenu::RefreshView() {
  Build = shown();
  if (!Build) return;
  fillEntries();
  for (int i = 0; i < buttons.size(); ++i) {
    buttons[i]->SetActive(i < ids.size());
    if (i < ids.size()) showEntry(*buttons[i], ids[i]);
  }
  // Each entry adds 116 to a fixed 152, so three entries give a width of 500.
  Rect::of(bg->node()).setSize({float(ids.size()) * 116 + 152, 129});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::HOME_POP_MENU);
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, NewbieGuideTriggerTimeType::IN_PANEL,
      FuncPanelType::HOME_POP_MENU, int(Build->Category()));
}

void HomePopMenu::showEntry(HomePopMenuButton& button, HomePopMenuId entry) {
  auto row = GameConfigMgr::Instance()->FindConfigHomePopMenuDefine(int(entry));
  bool unlocked = !row || TaskService::Instance()->IsConditonMeet(row->id);
  // The order matters: ID draws from the building set here, and Disabled comes last because it
  // takes the red dot that ID may have lit off a locked entry.
  button.SetHomeBuild(Build);
  button.ID(entry);
  button.Disabled(!unlocked);
  // A locked entry stays visible with its lock, unless its lockType is 0, which hides it. An entry
  // without a row counts as unlocked, so row is not read for it.
  button.SetActive(unlocked || row->lockType != 0);
}

void HomePopMenu::fillEntries() {
  ids.clear();
  auto record = Build->Data();
  if (!record) return;
  struct Menu {
    BUILD_CATEGORY category;
    std::vector<HomePopMenuId> entries;
    bool onlyAtRest = false;
  };
  // Entries marked onlyAtRest are offered only while the status is NORMAL. ROTISSERIE has an empty
  // list so that it is not logged as an unknown category.
  static const Menu menus[] = {
      {CASTLE, {MENUID_Hero, MENUID_CREATE_HERO, MENUID_SWITCH_JOB, MENUID_SWITCH_TREE}},
      {GUILD, {MENUID_CLANMAIN, MENUID_FAMILYINFO}},
      {COMBINE, {MENUID_RESOLVE, MENUID_COMBINE}},
      {IRON, {MENUID_IRON}, true},
      {STONE, {MENUID_STONE}, true},
      {WOOD, {MENUID_WOOD}, true},
      {GOLDMINE, {MENUID_COIN}, true},
      {ROTISSERIE, {}},
      {JEWEL, {MENUID_QUEST}},
      {ALTAR, {MENUID_WISH}},
      {BLACKMARKET, {MENUID_BLACKMARKET}},
      {QUEST, {MENUID_QUEST, MENUID_CLIMBINGTOWER, MENUID_DUNGEON}},
      {ARENA, {MENUID_ARENA}},
      {ACHIEVEMENT, {MENUID_ACHIEVEMENT}},
      {FRIEND, {MENUID_NPC}},
      {BAG, {MENUID_BAG}},
      {MAIL, {MENUID_MAIL}},
      {BLACKSMITH, {MENUID_BLACKSMITH}},
      {ASTROLOGY, {MENUID_ASTROLOGY}}};
  auto menu = std::ranges::find(menus, Build->Category(), &Menu::category);
  if (menu == std::end(menus))
    logError("unknown BUILD_CATEGORY:" + nameOf(Build->Category()));
  else if (!menu->onlyAtRest || record->status == NORMAL)
    for (HomePopMenuId entry : menu->entries)
      if (entry != MENUID_CLANMAIN || mvc->Find<IClanModel>()->GetMyClanData()) ids.add(entry);
  // Speed-up takes the place of upgrade while the building is under construction. A building with
  // a single level in its config, or still at level 0, gets neither.
  if (Build->Config->levels.size() > 1 && record->level >= 1)
    ids.add(record->status == BUILDING ? MENUID_SPEEDUP : MENUID_UPGRADE);
  // Players may clear the free places in a game whose layout says so.
  bool canGo = Build->Config->positionType == BUILD_POSITION_TYPE::ANYWHERE && record->status == NORMAL;
  if (canGo && node().child("OffersRemoval")) ids.add(MENUID_DESTROY);
}

// A finger on the menu

Opt<Vec3> HomePopMenuDrag::worldPoint(const PointerEvent& event) const {
  return Canvas::toWorld({event.position.x, -event.position.y}, Rect::of(node()));
}

// A click closes the menu only if the finger moved less than one unit since Down: (0.6, 0.6) gives
// 0.72 and closes, (1, 0) gives 1 and does not. A drag needs a camera and a world point. With the
// camera's x at 50 and the point's at 10, BeginDrag keeps an offset of 40, and a point at 20 then
// sets the camera to 64.
void HomePopMenuDrag::onPointer(const PointerEvent& event) {
  Vec2 moved = event.position - startPos;
  auto point = worldPoint(event);
  if (event.kind == Pointer::Down) {
    startPos = event.position;
  } else if (event.kind == Pointer::Click) {
    if (glm::dot(moved, moved) < 1) OnClosePanel();
  } else if (point && controlCamera) {
    if (event.kind == Pointer::BeginDrag)
      offset = controlCamera->position() - *point;
    else
      controlCamera->setPosition(1.2f * *point + offset);
  }
}

}  // namespace Kiv::UI
