/*
 * Plays a scripted visit to the player's home: it feeds finger events, watches views and records
 * for their effect, and stops at the first step that fails. Play fixes the order, and steps rely
 * on what earlier ones left behind: the goldmine has to be upgrading before speedUp, and the
 * rotisserie has to stand before lookAround tears it down. The tap helpers and choose act, wait
 * confirms the outcome, and picture takes a screenshot on the way.
 */
#include "startup/HomeVisit.h"

#include <chrono>
#include <fstream>

#include "engine/input.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomePopMenu.h"
#include "framework/Framework.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/mvc/MVCViewManager.h"
#include "startup/login/LoginController.h"
#include "startup/scenes/Scenes.h"

namespace Kiv::Startup {

using enum BUILD_CATEGORY;
using enum BUILD_STATUS;

namespace {

constexpr double patience = 15;  // real seconds for each thing that shall happen
// Seconds of rest before each picture, and after the mine's panel is closed.
constexpr float settling = 0.6f;

MVCContext& mvc() { return *LumoSDK::Core::Framework::Instance()->mvc; }

template <class T>
Ref<T> the() {
  return mvc().Find<T>();
}

// Callers use the result at once, so the model must hold a record for the building.
Ref<DAOBuild> record(BUILD_CATEGORY kind) { return the<BuildingModel>()->FindBuildByConfigId(int(kind)); }

// None as long as the home's controller is not there, which lets tapBubble ask again in each
// frame.
Ref<HomeBuild> building(BUILD_CATEGORY kind) {
  auto home = the<BuildingController>();
  return home ? home->FindBuildScript(int(kind)) : nullptr;
}

Ref<MVCViewBase> view(const std::string& name) {
  return the<MVCViewManager>()->FindView([&](const MVCViewBase& each) { return className(each) == name; });
}

// A steady clock, so that neither the speed of the game nor a change of the system time shifts the
// deadline in wait.
double realNow() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Only for nodes of the user interface: the cast takes it for granted that the node's rect is a
// Rect. Buildings go through the camera in tapBuilding instead.
Vec2 middleOf(const Node& widget) {
  auto& rect = *static_cast<Rect*>(widget.rect);
  return Canvas::toScreen(widget.toWorld(Vec3(rect.center(), 0)), rect);
}

}  // namespace

// comeHome runs twice, at the start and again after the logout, so it must be callable more than
// once.
Task<bool> HomeVisit::Play(std::function<Task<bool>()> comeHome) {
  if (!co_await comeHome()) co_return false;
  co_await picture("arrival");
  if (!co_await collect()) co_return false;
  if (!co_await buildAndWait()) co_return false;
  if (!co_await upgrade()) co_return false;
  if (!co_await speedUp()) co_return false;
  if (!co_await lookAround()) co_return false;
  if (!co_await leave()) co_return false;
  if (!co_await comeHome()) co_return false;
  co_await picture("return");
  // Read after the second arrival, so the upgrade and the teardown must have outlasted the logout.
  co_return record(GOLDMINE)->level == 2 && record(ROTISSERIE)->status == CAN_BUILD;
}

Task<bool> HomeVisit::collect() {
  // Noted before the tap, since a later reading could already include the payment.
  int coins = the<AccountModel>()->GameAccount->coin;
  if (!co_await tapBubble(GOLDMINE)) co_return false;
  bool paid = co_await wait([=] { return the<AccountModel>()->GameAccount->coin > coins; }, "the coins come");
  co_await picture("collect");
  co_return paid;
}

Task<bool> HomeVisit::buildAndWait() {
  if (!co_await tapBubble(ROTISSERIE)) co_return false;
  if (!co_await wait([] { return record(ROTISSERIE)->status == BUILDING; }, "the site opens"))
    co_return false;
  co_await picture("site");
  // Nothing speeds this site up, so its building time must fit into the patience of a single wait.
  if (!co_await wait([] { return record(ROTISSERIE)->status == NORMAL; }, "the building is done"))
    co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.HomeBuildingTips")); }, "somebody congratulates"))
    co_return false;
  co_await picture("built");
  co_return co_await tapWidget("Kiv.UI.HomeBuildingTips", "mask");
}

Task<bool> HomeVisit::upgrade() {
  if (!co_await tapBuilding(GOLDMINE)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.HomePopMenu")); }, "the menu opens")) co_return false;
  co_await picture("menu");
  if (!co_await choose(HomePopMenuId::MENUID_UPGRADE)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.BuildingPopUp")); }, "the building tells of itself"))
    co_return false;
  co_await picture("building");
  if (!co_await tapWidget("Kiv.UI.BuildingPopUp", "ButtonUpgrade")) co_return false;
  // The record alone is not enough: the popup must be gone too, because speedUp taps at a place on
  // the screen.
  co_return co_await wait(
      [] { return record(GOLDMINE)->status == BUILDING && !view("Kiv.UI.BuildingPopUp"); },
      "the upgrade begins");
}

Task<bool> HomeVisit::speedUp() {
  co_await seconds(1);
  if (!co_await tapBubble(GOLDMINE)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.SpeedBuildingPopUp")); }, "the builders make an offer"))
    co_return false;
  co_await picture("speedup");
  // Uses the first row whose button is visible. If there is none, nothing is tapped, and the wait
  // for level 2 below ends the step.
  for (const Ref<Node>& row :
       view("Kiv.UI.SpeedBuildingPopUp")->node().child("ItemScroller/Scroller")->children())
    if (auto use = row->child("ButtonUse"); use && use->activeInTree()) {
      co_await tap(middleOf(*use));
      break;
    }
  if (!co_await wait([] { return record(GOLDMINE)->level == 2; }, "the mine grows")) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.HomeBuildingTips")); }, "somebody congratulates"))
    co_return false;
  co_await picture("levelup");
  co_return co_await tapWidget("Kiv.UI.HomeBuildingTips", "mask");
}

Task<bool> HomeVisit::lookAround() {
  co_await seconds(1);
  if (!co_await tapBubble(IRON)) co_return false;  // a building with something to collect opens no menu
  co_await seconds(1);
  if (!co_await tapBuilding(IRON)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.HomePopMenu")); }, "the menu opens")) co_return false;
  if (!co_await choose(HomePopMenuId::MENUID_IRON)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.BuildMinePanel")); }, "the mine opens")) co_return false;
  if (!co_await tapWidget("Kiv.UI.BuildMinePanel", "AutoAssignBtn")) co_return false;
  co_await picture("mine");
  if (!co_await tapWidget("Kiv.UI.BuildMinePanel", "SaveBtn")) co_return false;
  // Asks the model and not the panel, so the step goes on only when the assignment has reached the
  // records.
  if (!co_await wait([] { return the<BuildingModel>()->IdleWorkers() == 0; }, "all workers work"))
    co_return false;
  if (!co_await tapWidget("Kiv.UI.BuildMinePanel", "ButtonClose")) co_return false;
  co_await seconds(settling);
  // The menu that led to the mine is still open and has to be closed before the next building is
  // tapped.
  if (!co_await tapWidget("Kiv.UI.HomePopMenu", "MaskControl")) co_return false;
  co_await seconds(1);
  // Takes down what buildAndWait put up, which brings back the CAN_BUILD that Play checks at its
  // end.
  if (!co_await tapBuilding(ROTISSERIE)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.HomePopMenu")); }, "the menu opens")) co_return false;
  if (!co_await choose(HomePopMenuId::MENUID_DESTROY)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.BuildingDestroyDialog")); }, "somebody asks again"))
    co_return false;
  co_await picture("teardown");
  if (!co_await tapWidget("Kiv.UI.BuildingDestroyDialog", "yesButton")) co_return false;
  if (!co_await wait([] { return record(ROTISSERIE)->status == CAN_BUILD; }, "the place is free"))
    co_return false;
  co_await seconds(1);
  // The castle's upgrade is only looked at. Its popup stays open, and leave follows with a change
  // of scene.
  if (!co_await tapBuilding(CASTLE)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.HomePopMenu")); }, "the menu opens")) co_return false;
  co_await picture("castle");
  if (!co_await choose(HomePopMenuId::MENUID_UPGRADE)) co_return false;
  if (!co_await wait([] { return bool(view("Kiv.UI.BuildingPopUp")); }, "the castle tells of itself"))
    co_return false;
  co_await picture("castle_upgrade");
  co_return true;
}

Task<bool> HomeVisit::leave() {
  the<AccountModel>()->RequestLogout();
  NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::Logout);
  co_return co_await wait(
      [] { return bool(the<MVCViewManager>()->FindView<LoginPanel>()); },
      "the player stands at the door again");
}

// A finger

Task<> HomeVisit::tap(Vec2 at) {
  // Down and Up fall into separate frames, so the press lasts for a frame, and the last wait gives
  // the Up a frame before the caller goes on.
  input().feed({.kind = InputEvent::Kind::Down, .position = at});
  co_await nextFrame();
  input().feed({.kind = InputEvent::Kind::Up, .position = at});
  co_await nextFrame();
}

// The strings are taken by value because the coroutine is suspended while it waits, and a
// reference could outlive its text.
Task<bool> HomeVisit::tapWidget(std::string viewClass, std::string path) {
  // Looked up anew at each check, since the view may open only during the wait.
  auto target = [=]() -> Ref<Node> {
    auto open = view(viewClass);
    return open ? open->node().child(path) : nullptr;
  };
  if (!co_await wait([=] { return target() && target()->activeInTree(); }, viewClass + " shows " + path))
    co_return false;
  co_await tap(middleOf(*target()));
  co_return true;
}

Task<bool> HomeVisit::tapBubble(BUILD_CATEGORY kind) {
  auto part = [=]() -> Ref<Node> {
    auto build = building(kind);
    auto bubble = build ? build->buildState : nullptr;
    if (!bubble) return {};
    // The progress part goes first; the background is tapped only when the progress is hidden.
    for (const Ref<Node>& each : {Ref<Node>(bubble->Progress), Ref<Node>(bubble->Bg)})
      if (each->activeInTree()) return each;
    return {};
  };
  if (!co_await wait([=] { return bool(part()); }, "a bubble shows")) co_return false;
  co_await tap(middleOf(*part()));
  co_return true;
}

// Does not wait: without the building or its collider it fails at once.
Task<bool> HomeVisit::tapBuilding(BUILD_CATEGORY kind) {
  auto build = building(kind);
  auto box = build ? build->node().component<BoxCollider>() : nullptr;
  if (!box) co_return false;
  // The point lies at 70 percent of the way from the building's origin to the middle of its box.
  co_await tap(Vec2(mainCamera()->toScreen(build->node().toWorld(box->center * 0.7f))));
  co_return true;
}

// The menu must be open already, so callers wait for HomePopMenu first. An entry that the menu
// does not offer gives false.
Task<bool> HomeVisit::choose(HomePopMenuId entry) {
  for (const auto& button : the<MVCViewManager>()->FindView<HomePopMenu>()->Buttons())
    if (button->ID() == entry) {
      co_await tap(middleOf(button->Bg->node()));
      co_return true;
    }
  co_return false;
}

// Checks before it sleeps, so a condition that already holds costs no frame. After that it asks
// once per frame, and on a timeout it logs `what` and takes a picture named failure.
Task<bool> HomeVisit::wait(std::function<bool()> condition, std::string what) {
  double end = realNow() + patience;
  while (!condition()) {
    if (realNow() > end) {
      logError("it did not happen that " + what);
      co_await picture("failure");
      co_return false;
    }
    co_await nextFrame();
  }
  co_return true;
}

Task<> HomeVisit::picture(std::string name) {
  // The rest comes before the check for a file name, so a visit keeps the same pace with and
  // without pictures.
  co_await seconds(settling);
  if (pictures_.empty()) co_return;
  // The name goes before the ending: visit.png and menu give visit_menu.png. Without a dot the
  // whole text is kept, so visit gives the same.
  std::string file = pictures_.substr(0, pictures_.rfind('.')) + "_" + name + ".png";
  std::ofstream(file, std::ios::binary) << writePng(screenshot());
}

}  // namespace Kiv::Startup
