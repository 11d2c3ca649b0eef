#include "features/home/HomePopMenu.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "core/TaskService.h"
#include "engine/core/class_tables.h"
#include "features/arena/ArenaModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuildState.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::HomePopMenuButton, (engine::View), (homeBuild))
ENGINE_CLASS(Kiv::UI::HomePopMenu, (engine::View), (Build))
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

constexpr int mostButtons = 5;
constexpr int menuPanel = 19;  // its number for the guide
constexpr int inPanel = 8;     // triggers of the guide
constexpr int closedOutside = 13;

static bool isInClan(const MVCContext& mvc) {
  auto clans = mvc.Find<IClanModel>();
  return clans && clans->GetMyClanData();
}

// One button

void HomePopMenuButton::OnInitialize() {
  buildingModel = mvc->Find<BuildingModel>();
  ButtonExtentions::AddClick(Bg, {this, &HomePopMenuButton::tap});
  ButtonExtentions::AddClick(LockBtn, {this, [this] { Ask::Tell(reason_); }});
}

void HomePopMenuButton::ID(HomePopMenuId value) {
  id = value;
  RefreshView();
}

void HomePopMenuButton::Disabled(bool value, const std::string& reason) {
  reason_ = reason;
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
  IconClip->ChangeClipByIndex(int(id));
}

/// Entries that collect show what lies ready. The mine has three kinds of it.
bool HomePopMenuButton::showsAmount() const {
  auto kind = homeBuild->Config;
  return kind && kind->type == BUILD_TYPE::RESOURCE && kind->id != IRON && id != MENUID_UPGRADE &&
         id != MENUID_SPEEDUP;
}

int HomePopMenuButton::amount() const {
  auto record = homeBuild->Data();
  auto row = record ? BuildingRules::LevelRow(homeBuild->Config, record->level) : nullptr;
  return row ? BuildingRules::Produced(*row, BuildingRules::SecondsSince(record->timeAt)) : 0;
}

bool HomePopMenuButton::ShowRed() const {
  switch (id) {
    case MENUID_UPGRADE:
      return homeBuild->buildState && homeBuild->buildState->CanUpgrade();
    case MENUID_CREATE_HERO: {
      auto row = buildingModel->CastleRow();
      auto account = GameContext::Instance()->Account();
      return row && account && account->GameAccount->heros.size() < row->heroSlots;
    }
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
  if (homeBuild && homeBuild->CanGet()) GetNum->setText("0");
  OnClick(id);
}

// The menu

void HomePopMenu::OnInitialize() {
  ids.clear();
  buttons.clear();
  auto layout = GetDependency("UI/Home/PopMenuButton");
  for (int i = 0; i < mostButtons; ++i) {
    auto button = InstantiateViewComponent<HomePopMenuButton>(layout, BtnGroup);
    button->OnClick = {this, [this](HomePopMenuId entry) { OnClick(entry); }};
    buttons.add(button);
  }
  SceneObjectUIExtentions::AddClick(MaskControl, {this, &HomePopMenu::OnClosePanel});
}

void HomePopMenu::OnClosePanel() {
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, closedOutside);
  OnCloseClick();
}

void HomePopMenu::RefreshView() {
  Build = Data().to<Ref<HomeBuild>>();
  if (!Build) return;
  fillEntries();
  for (int i = 0; i < buttons.size(); ++i) {
    buttons[i]->SetActive(i < ids.size());
    if (i < ids.size()) showEntry(*buttons[i], ids[i]);
  }
  Rect::of(bg->node()).setSize({float(ids.size()) * 116 + 152, 129});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, menuPanel);
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, inPanel, menuPanel, int(Build->Category()));
}

void HomePopMenu::showEntry(HomePopMenuButton& button, HomePopMenuId entry) {
  auto row = GameConfigMgr::Instance()->FindConfigHomePopMenuDefine(int(entry));
  bool unlocked = !row || TaskService::Instance()->IsConditonMeet(row->id);
  button.homeBuild = Build;
  button.ID(entry);
  if (!unlocked && row->lockType == 0) return button.SetActive(false);
  if (!unlocked) return button.Disabled(true, row->desc);
  button.Disabled(!HomeWays::IsOpen(entry), HomeWays::comingSoon);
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
      if (entry != MENUID_CLANMAIN || isInClan(*mvc.lock())) ids.add(entry);
  if (Build->Config->levels.size() > 1 && record->level >= 1)
    ids.add(record->status == BUILDING ? MENUID_SPEEDUP : MENUID_UPGRADE);
  // A game whose tables know the entry lets players clear the free places.
  bool canGo = Build->Config->positionType == BUILD_POSITION_TYPE::ANYWHERE && record->status == NORMAL;
  if (canGo && GameConfigMgr::Instance()->FindConfigHomePopMenuDefine(int(MENUID_DESTROY)))
    ids.add(MENUID_DESTROY);
}

// A finger on the menu

Opt<Vec3> HomePopMenuDrag::worldPoint(const PointerEvent& event) const {
  return Canvas::toWorld({event.position.x, -event.position.y}, Rect::of(node()));
}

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
