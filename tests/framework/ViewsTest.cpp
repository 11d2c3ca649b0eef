/*
 * Drives the view manager through opening, caching, closing and scene changes, and checks which
 * hooks run, in what order, and what stays in memory afterwards. The fixture declares small view
 * classes, puts made-up layouts into the content store and opens a UI frame. The views append
 * their hook names to one shared string, which a test drains with heard() and compares. Opening is
 * not immediate: a request needs content.load() for its layout and clock time for its tween before
 * its view can be checked. Many tests end by counting held resources, so a view that is closed but
 * not released shows up.
 */
#include "framework/assets/ResourceManager.h"
#include "framework/messages/NotifyIds.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/mvc/MVCViewManager.h"
#include "framework/ServerClock.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"
#include "tests/support/framework/UiFrame.h"

namespace Kiv::UI {
namespace {

// Global because the manager makes the views itself, so they have no way to reach the fixture. The
// fixture's constructor clears it, which keeps the words of one test out of the next.
std::string told;

/// Tells its hooks: "Plain.init Plain.refresh ".
class Telling : public UI::GameView {
 public:
  void OnInitialize() override { tell("init"); }
  void RefreshView() override { tell("refresh"); }
  void OnShown() override { tell("shown"); }
  void OnClose() override { tell("close"); }
  void OnHiden() override { tell("hidden"); }
  // Tells first and calls the base second, so whatever the base's own cleanup tells comes after
  // this word.
  void OnDestroy() override {
    tell("destroy");
    MVCViewBase::OnDestroy();
  }

 private:
  // typeid(*this) gives the class of the actual object, so the hooks inherited by Plain tell
  // "Plain.init", not "Telling.init".
  void tell(const char* what) { told += shortClassName(typeid(*this)) + "." + what + " "; }
};

class Plain : public Telling {};
class Kept : public Telling {};
class Popup : public Telling {
 public:
  // Closes nothing itself. The "Popup.close" that is expected right after "beside " has to come
  // from whoever calls this hook.
  void OnPopupMaskClick() override { told += "beside "; }
};
class Lost : public Telling {};
class Failing : public Telling {
 public:
  // Tells nothing before it throws, so an opened Failing view leaves "Failing.init Failing.shown "
  // with no word for the refresh.
  void RefreshView() override { throw Failure("no data"); }
};
class Cell : public Telling {};

// One address twice and one that has no content: neither may keep the popup from opening or leave
// a hold behind after it closes.
constexpr std::string_view popupNeeds[] = {"Icon", "Icon", "Missing"};

struct ViewsTest : FrameworkTest {
  TestContent content{clock};
  Ref<MVCViewManager> manager;
  Ref<Object> owner = make<Object>();

  ViewsTest() {
    told.clear();
    auto declare = [](const std::type_info& type, ViewAttribute attribute) {
      // A fixture is built for each test, so the same names are declared again and again. The
      // static set keeps one string per class at a fixed address until the program ends, so a
      // declaration may refer to it after the fixture is gone.
      static std::set<std::string> names;
      declareView(*names.insert(className(type)).first, attribute);
    };
    declare(typeid(Plain), {.Bundle = "UI", .LayoutName = "Plain"});
    // Shares its layout with Plain and Failing, so counts of holds on "UI/Plain" cover all three
    // classes. The Id is what the closing event reports.
    declare(typeid(Kept),
            {.Id = "kept", .Bundle = "UI", .LayoutName = "Plain", .IsCache = true, .logTime = true});
    // With both tweens on, opening and closing take time, and tests must advance the clock before
    // they see the end state.
    declare(
        typeid(Popup),
        {.Layer = UILayerName::PopupLayer,
         .IsPop = true,
         .IsPopTween = true,
         .IsPopDownTween = true,
         .Bundle = "UI",
         .LayoutName = "Popup",
         .Depend = popupNeeds,
         .MaskClose = true});
    declare(typeid(Lost), {.Bundle = "UI", .LayoutName = "Lost"});
    declare(typeid(Failing), {.Bundle = "UI", .LayoutName = "Plain"});
    for (const char* layout : {"UI/Plain", "UI/Popup"}) content.addLayout(layout);
    // The address exists but its body is no usable template, so the request fails in the layout
    // and not in the lookup.
    content.add("UI/Lost", "template", "damaged");
    content.add("Icon", "text", "icon");

    manager = openUiFrame(mvc());
    clock.frames(2);
  }

  // Hands over the words and empties the string, so an expectation sees just what happened since
  // the last call.
  std::string heard() { return std::exchange(told, {}); }
  template <class T>
  Ref<T> open() {
    // Load first, then half a second for an opening tween, after which the request has to be done.
    // A failed expectation does not stop the test, so the view returned may be empty.
    auto request = manager->ShowView<T>();
    content.load();
    clock.advance(0.5);
    EXPECT_TRUE(request->isDone);
    return request->view;
  }
  void switchScene() {
    messages().Send(NotifyIds::PRE_SWITCH_SCENE, true);
    clock.frame();
  }
};

TEST_F(ViewsTest, WhatTheCallerSetsComesBeforeTheFirstRefresh) {
  // ShowView returns before anything opens, which leaves the caller time to set data and
  // callbacks. The log shows where they fit in: onStart runs between init and the first refresh
  // and can already read the 7, onComplete runs after shown.
  auto request = manager->ShowView<Plain>();
  request->data = 7;
  request->onStart = {owner, [](Plain& view) { told += "start" + view.Data().text() + " "; }};
  request->onComplete = {owner, [] { told += "complete "; }};
  // Input is still open right after the request. It closes with the next frame and opens again
  // once the view is there.
  EXPECT_FALSE(gate().closed());
  clock.frame();
  EXPECT_TRUE(gate().closed());
  content.load();
  EXPECT_EQ(heard(), "Plain.init start7 Plain.refresh Plain.shown complete ");
  EXPECT_FALSE(gate().closed());
  EXPECT_EQ(request->view->node().path(), "UIFrame/Panel/Plain");

  manager->CloseView(request->view);
  EXPECT_EQ(heard(), "Plain.close Plain.hidden Plain.destroy ");
  // The hooks have run during CloseView, but the reference held by the request is checked for
  // being empty only after a frame.
  clock.frame();
  EXPECT_FALSE(request->view);
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
}

TEST_F(ViewsTest, WhatIsStillLoadingEndsWithItsScene) {
  // The first request is already loading when the scene ends; the second asks for the same layout
  // afterwards. One load then answers both: the late one finishes without a view, the next one
  // opens, and a single hold remains.
  auto late = manager->ShowView<Plain>();
  clock.frame();
  switchScene();
  auto next = manager->ShowView<Plain>();
  content.load();
  clock.frames(2);
  EXPECT_TRUE(late->isDone && !late->view);
  EXPECT_TRUE(next->view);
  EXPECT_EQ(ResourceManager::HeldAddresses(), 1);
}

TEST_F(ViewsTest, CachedViewsComeBack) {
  // A cached class can still be open twice. The second request gets a new view because the first
  // is in use, and FindView answers with the first.
  auto first = open<Kept>(), second = open<Kept>();
  EXPECT_NE(first, second);
  EXPECT_EQ(manager->FindView<Kept>(), first);
  heard();
  // Closes the view that FindView would give, here the first. It goes into the cache, so there is
  // no destroy word and its layout stays held.
  manager->CloseView<Kept>();
  EXPECT_EQ(heard(), "Kept.close Kept.hidden ");
  manager->CloseView(first);  // once more does no harm
  EXPECT_EQ(heard(), "");
  manager->CloseView<Kept>();  // the cache holds one of a class
  EXPECT_EQ(heard(), "Kept.close Kept.hidden Kept.destroy ");
  EXPECT_EQ(ResourceManager::HoldsOf("UI/Plain"), 1);
  EXPECT_FALSE(manager->FindView<Kept>());
  // With no open view of the class there is nothing to wait for, so the request comes back done.
  EXPECT_TRUE(manager->CloseView<Kept>()->isDone);

  // The cached object itself returns: it is refreshed and shown but not initialised again.
  EXPECT_EQ(open<Kept>(), first);
  EXPECT_EQ(heard(), "Kept.refresh Kept.shown ");
  manager->CloseView(first);
  // Destroys the cached view behind the manager's back. The next request must notice the dead
  // entry, complain once and build a new view.
  destroyNow(first->root());  // somebody else's mistake
  EXPECT_NE(open<Kept>(), nullptr);
  EXPECT_EQ(complaints("cache失效"), 1);
  switchScene();
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
}

TEST_F(ViewsTest, APopUpStandsInItsMask) {
  auto popup = open<Popup>();
  EXPECT_EQ(popup->GetDependency<TextAsset>("Icon")->text, "icon");
  // A popup does not sit directly in its layer. A node named after it with "_popup" stands between
  // them and also holds the "mask" child that takes clicks beside the popup.
  EXPECT_EQ(popup->node().path(), "UIFrame/Popup/Popup_popup/Popup");
  EXPECT_EQ(popup->node().localScale(), Vec3(1));
  heard();

  auto mask = popup->node().parent();
  clicks(mask->child("mask")).clicked({});
  EXPECT_EQ(heard(), "beside Popup.close ");
  // Input stays closed while the popup shrinks, and hidden and destroy are told only after the
  // tween. The second CloseView in between must not add another "Popup.close".
  EXPECT_TRUE(gate().closed());
  manager->CloseView(popup);  // while it shrinks
  clock.advance(0.5);
  EXPECT_EQ(heard(), "Popup.hidden Popup.destroy ");
  EXPECT_FALSE(mask);
  EXPECT_FALSE(gate().closed());
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
}

TEST_F(ViewsTest, AViewInsideAnotherEndsWithIt) {
  auto outer = open<Plain>();
  // The parent is set on the request before its layout loads, so the view opens inside the outer
  // one. It then dies with the outer view although its class is cached, and the scene change must
  // not complain about a view destroyed elsewhere.
  manager->ShowView<Kept>()->parent = outer->root();
  content.load();
  clock.advance(0.5);
  manager->CloseView(outer);
  clock.advance(0.5);
  EXPECT_NE(heard().find("Kept.destroy"), std::string::npos);
  switchScene();
  EXPECT_EQ(complaints("再别处销毁"), 0);
}

TEST_F(ViewsTest, ACachedViewThatIsShownAgainCanBeClosedAgain) {
  auto kept = open<Kept>();
  manager->CloseView(kept);
  // Shows an existing object instead of asking for a class. The manager has to count it as open
  // again, or the second close would leave its node active.
  manager->ShowView(kept);
  clock.advance(0.5);
  ASSERT_EQ(manager->FindView<Kept>(), kept);
  manager->CloseView(kept);
  clock.advance(0.5);
  EXPECT_FALSE(kept->node().active());
}

TEST_F(ViewsTest, SceneChangesEndAllViewsAndTheirTweens) {
  open<Plain>();
  manager->CloseView(open<Kept>());
  auto growing = manager->ShowView<Popup>();
  while (!manager->FindView<Popup>()) content.load();
  auto early = manager->ShowView<Plain>();  // asked for just before the switch: it never opens
  manager->LockScreen();
  heard();
  switchScene();
  // A scene change ends the views without their close hook.
  EXPECT_EQ(heard().find("close"), std::string::npos);
  content.load();
  EXPECT_TRUE(growing->isDone);
  // The switch also lifts the lock set by LockScreen.
  EXPECT_FALSE(gate().closed());
  EXPECT_TRUE(early->isDone);
  EXPECT_FALSE(manager->FindView<Plain>());
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
  EXPECT_EQ(
      mvc().FindAll([](auto& component) { return dynamic_cast<IMVCView*>(&component) != nullptr; }).size(),
      0);
}

// Its layout is never added to the content, yet the view must open and its bound button must exist
// and run.
struct Undrawn : UI::GameView {
  Child<Button> BtnClose{this, "Box/BtnClose"};
};

TEST_F(ViewsTest, AViewThatNobodyHasDrawnWorksAllTheSame) {
  static const std::string name = className(typeid(Undrawn));
  declareView(name, {.Bundle = "UI", .LayoutName = "Undrawn"});
  auto request = manager->ShowView<Undrawn>();
  content.load();
  ASSERT_TRUE(request->view);
  EXPECT_TRUE(request->view->BtnClose->running());
}

TEST_F(ViewsTest, NothingLeavesTheInputClosed) {
  auto lost = manager->ShowView<Lost>();
  // Cell has no declaration, Lost a damaged layout, and Failing throws from both its callback and
  // its refresh. Each request must still finish and give the input back. The two failures are
  // reported once each, and Failing goes on to shown.
  auto undeclared = manager->ShowView<Cell>();
  auto failing = manager->ShowView<Failing>();
  failing->onStart = {owner, [] { throw Failure("wired badly"); }};
  content.load();
  EXPECT_TRUE(lost->isDone);
  EXPECT_TRUE(undeclared->isDone);
  EXPECT_FALSE(lost->view);
  EXPECT_TRUE(failing->isDone);
  EXPECT_EQ(complaints("no data"), 1);
  EXPECT_EQ(complaints("wired badly"), 1);
  EXPECT_FALSE(gate().closed());
  EXPECT_EQ(heard(), "Failing.init Failing.shown ");
}

TEST_F(ViewsTest, PartsEndWithTheirView) {
  auto panel = open<Plain>();
  auto cell = panel->InstantiateViewComponent<Cell>(catalogue().loaded<Template>("UI/Plain"), panel->root());
  clock.frame();
  EXPECT_EQ(mvc().Find<Cell>(), cell);
  int updates = 0;
  cell->AddClick({owner, [&] { ++updates; }});
  clicks(cell->node()).clicked({});
  EXPECT_EQ(updates, 1);
  heard();
  manager->CloseView(panel);
  // Closing the panel ends the cell too, after the panel's own words. The cell tells destroy
  // alone, without close or hidden.
  EXPECT_EQ(heard(), "Plain.close Plain.hidden Plain.destroy Cell.destroy ");
  clock.frame();
  EXPECT_FALSE(mvc().Find<Cell>());
  EXPECT_FALSE(cell);
}

TEST_F(ViewsTest, CellsOfAnEarlierRefreshEndOnce) {
  auto panel = open<Plain>();
  auto addCell = [&] { return panel->BindViewComponent<Cell>(Node::create("Cell", &panel->node())); };
  auto first = addCell();
  clock.frame();
  destroy(first->root());
  clock.frame();
  heard();
  auto second = addCell();
  // The first cell's node is long gone, but its destroy word comes only now, when the next cell is
  // bound. The second cell's word waits for the panel to close.
  EXPECT_EQ(heard(), "Cell.destroy Cell.init ");
  destroy(second->root());
  clock.frame();
  manager->CloseView(panel);
  EXPECT_EQ(heard(), "Plain.close Plain.hidden Plain.destroy Cell.destroy ");
}

TEST_F(ViewsTest, AKeptViewThatIsShownAgainCanBeClosedAgain) {
  auto view = open<Kept>();
  manager->CloseView(view);
  manager->ShowView(view, manager->popupLayer, {owner, [] { told += "again "; }});
  clock.frames(2);
  // Only the end is compared, because the words of the first opening and closing are still in the
  // log.
  EXPECT_TRUE(heard().ends_with("Kept.shown again "));
  EXPECT_EQ(view->node().parent(), manager->popupLayer);
  // Tells no destroy for this cached class, but FindView no longer gives the view.
  manager->CloseAndDestroyView(*view);
  EXPECT_EQ(heard(), "Kept.close Kept.hidden ");
  EXPECT_FALSE(manager->FindView<Kept>());
}

TEST_F(ViewsTest, ABoundViewIsItsMakersBusiness) {
  // Bind makes a component that the registry knows but the manager does not list as open.
  // CloseAndDestroyView therefore leaves it alone, while CloseView runs the callback and ends it
  // without close or hidden.
  auto cell = manager->Bind<Cell>(Node::create("Cell", manager->panelLayer.get()));
  clock.frame();
  EXPECT_EQ(mvc().Find<Cell>(), cell);
  EXPECT_FALSE(manager->FindView<Cell>());
  manager->CloseAndDestroyView(*cell);
  EXPECT_EQ(heard(), "");
  manager->CloseView(*cell, {owner, [] { told += "last word "; }});
  clock.frame();
  EXPECT_EQ(heard(), "last word Cell.destroy ");
  EXPECT_FALSE(cell);
}

TEST_F(ViewsTest, TellsHowLongItWasOpen) {
  messages().Receive(
      "TRACK_EVENT_UI_CLOSED",
      {owner, [](NotifyArg& arg) { told += format("{0} {1}", arg.As<Value>(0), arg.As<Value>(1)); }});
  auto view = open<Kept>();
  SyncServerTime(1'000'000);
  // Has to follow the clock sync, since the reported time is a difference on that clock: 2 seconds
  // asleep give 2000.
  view->MarkOpenTime();
  clock.sleep(2);
  heard();
  view->OnCloseClickHandler = {owner, [] { told += "closing "; }};
  view->OnCloseClick();
  // The handler runs for both clicks, but the event may be sent once only. No "Kept.close" is
  // expected, so with a handler set the click does not close the view by itself.
  view->OnCloseClick();
  clock.frame();
  EXPECT_EQ(heard(), "closing closing kept 2000");
}

TEST(ViewDeclarations, AreInheritedByClass) {
  EXPECT_EQ(findViewDeclaration("Kiv.UI.PveVictoryView")->address(), "UI/Battle/BattleVictoryNew");
  EXPECT_EQ(findViewDeclaration("Kiv.Battle3.BattlePanel")->Depend.size(), 11);
  EXPECT_FALSE(findViewDeclaration("Kiv.UI.Nothing"));
  // Has no declaration of its own, so the lookup must climb to its base and return the very same
  // entry.
  struct Special : Popup {};
  EXPECT_EQ(findViewDeclaration(typeid(Special)), findViewDeclaration(typeid(Popup)));
}

}  // namespace
}  // namespace Kiv::UI
