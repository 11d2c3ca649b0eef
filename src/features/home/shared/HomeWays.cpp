/*
 * Leads from an entry of the building menu to its screen or scene. A table gives the target of
 * each entry; Go looks it up and either sends the screen's notice or changes the scene. Screens
 * without a receiver and scenes without an attribute count as not open, and the player is told
 * that they are coming soon.
 */
#include "features/home/shared/HomeWays.h"

#include "core/BattleRecords.h"
#include "engine/core/class_tables.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/Framework.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/scenes/SceneAttribute.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::UI {

using enum HomePopMenuId;
using namespace GameNotifyIds;

namespace {

// An entry leads to a scene if scene is filled, otherwise to the screen. The arguments are used
// for screens only, immediate for scenes only.
struct Way {
  HomePopMenuId entry;
  NotifyId screen{""};
  std::vector<int> arguments{};
  std::string_view scene{};
  bool immediate = false;
};

const Way ways[] = {
    {MENUID_CREATE_HERO, {""}, {}, "SceneCreate"},
    {MENUID_COMBINE, SHOW_COMBINE},
    {MENUID_CLANMAIN, SHOW_CLANMAINPANEL},
    {MENUID_BLACKMARKET, SHOW_SHOP_PANEL, {1, 0}},
    {MENUID_ARENA, {""}, {}, "SceneArena", true},
    {MENUID_ACHIEVEMENT, SHOW_ACHIEVEMENT},
    {MENUID_BAG, SHOW_INVENTORY},
    {MENUID_MAIL, SHOW_MAIL},
    {MENUID_BLACKSMITH, SHOW_EQUIP},
    {MENUID_Hero, SHOW_HEROLIST},
    {MENUID_WISH, SHOW_WISHING_LOTTERY_PANEL, {2, 0}},
    {MENUID_RESOLVE, SHOW_RESOLVE},
    {MENUID_SWITCH_JOB, SHOW_HEROJOBCHOICE},
    {MENUID_SWITCH_TREE, SHOW_HEROSKILL},
    {MENUID_DUNGEON, {""}, {}, "SceneDungeon"},
    {MENUID_CLIMBINGTOWER, {""}, {}, "ScenePagoda"},
    {MENUID_NPC, SHOW_NPCPANEL},
    {MENUID_FAMILYINFO, SHOW_CLANINFO},
};

const Way* find(HomePopMenuId entry) {
  auto found = std::ranges::find(ways, entry, &Way::entry);
  return found == std::end(ways) ? nullptr : found;
}

/// Who comes from home finds the map at his newest stage.
void goToMap() {
  auto coming = make<BattleInfo>();
  coming->battleType = BattleType::PVE;
  coming->battleFrom = Framework::Instance()->mvc->SceneType();
  NotifyHelper::ChangeScene(classOf<Scene::SceneQuest>(), coming, {}, true);
}

}  // namespace

bool HomeWays::IsOpen(NotifyId screen) { return NotifyCenter::Instance()->HasReceiver(screen); }

bool HomeWays::IsOpen(HomePopMenuId entry) {
  const Way* way = find(entry);
  // An entry outside the table counts as open, though Go returns false for it; MENUID_QUEST is the
  // exception, as Go handles it before the lookup.
  if (!way) return true;
  return way->scene.empty() ? IsOpen(way->screen) : LumoSDK::Mvc::findSceneAttribute(way->scene) != nullptr;
}

bool HomeWays::Go(HomePopMenuId entry) {
  if (entry == MENUID_QUEST) {
    goToMap();
    return true;
  }
  const Way* way = find(entry);
  if (!way) return false;
  // The black market sends its notice with the list 1, 0, while mail has no arguments and sends
  // the bare notice. The arena changes at once and without data; the other scenes pass false as
  // data.
  if (way->scene.empty())
    Go(way->screen, way->arguments.empty() ? Value() : Value(List<int>(way->arguments)));
  else
    GoToScene(way->scene, way->immediate ? Value() : Value(false), way->immediate);
  return true;
}

void HomeWays::Go(NotifyId screen, Value arguments) {
  if (!IsOpen(screen)) return Ask::Tell(comingSoon);
  if (arguments.none())
    NotifyHelper::Send(screen);
  else
    NotifyHelper::Send(screen, arguments);
}

void HomeWays::GoToScene(std::string_view name, Value data, bool immediate) {
  // Scenes are found by name at the time of the call, so a name in the table needs a registered
  // scene.
  auto* scene = LumoSDK::Mvc::findSceneAttribute(name);
  if (!scene) return Ask::Tell(comingSoon);
  NotifyHelper::ChangeScene(scene->Scene(), data, {}, immediate);
}

}  // namespace Kiv::UI
