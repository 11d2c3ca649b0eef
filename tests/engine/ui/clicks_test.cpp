#include "engine/input/gate.h"
#include "page.h"

namespace engine {
namespace {

struct Clicking : test::Page {
  std::string heard;
  auto says(const char* word) {
    return Action<const PointerEvent&>{&canvas->node(), [this, word] { heard += word; }};
  }
  std::string after(Vec2 at) {
    heard.clear();
    time.frame(0.5f);
    tap(at);
    return heard;
  }
};

TEST_F(Clicking, HandlersRunByRank) {
  auto button = put<Button>("Button", {100, 100, 100, 50});
  button->clicked.hook(says("guide "));
  button->clicked.content(says("layout "));
  button->clicked.add(says("a "));
  button->clicked.add(says("b "));
  EXPECT_EQ(after({150, 125}), "layout a b guide ");
  button->clicked.set(says("c "));
  EXPECT_EQ(after({150, 125}), "layout c guide ");
  EXPECT_EQ(after({99, 125}), "");
}

TEST_F(Clicking, ClosedSwallowsAndDisabledLetsPass) {
  auto panel = put<Button>("Panel", {0, 0, 400, 400});
  auto button = put<Button>("Button", {100, 100, 100, 100}, &panel->node());
  panel->clicked.set(says("panel "));
  button->clicked.set(says("button "));
  EXPECT_EQ(after({150, 150}), "button ");
  button->setInteractable(false);
  EXPECT_EQ(after({150, 150}), "");
  button->setInteractable(true);
  button->setEnabled(false);
  EXPECT_EQ(after({150, 150}), "panel ");
}

TEST_F(Clicking, TouchesAreToldOneByOne) {
  auto image = put<Image>("Image", {0, 0, 100, 100});
  Clicks& touch = clicks(image);
  EXPECT_EQ(&touch, &clicks(image->node()));
  touch.down.set(says("down "));
  touch.up.set(says("up "));
  touch.enter.set(says("enter "));
  touch.exit.set(says("exit "));
  touch.clicked.set(says("click "));
  EXPECT_EQ(after({50, 50}), "enter down up click ");
  touch.moved.set(says("moved "));
  heard.clear();
  drag({50, 50}, {50, 200}, 2);
  EXPECT_EQ(heard, "down exit moved moved up ");
}

TEST_F(Clicking, AnythingCanBeTapped) {
  auto text = box("Text", {0, 0, 100, 50})->add<Text>();
  text->takesHits = false;
  clicks(text).clicked.set(says("text "));
  EXPECT_EQ(after({50, 25}), "text ");
  auto group = box("Group", {200, 0, 100, 50});
  clicks(group).clicked.set(says("group "));
  EXPECT_EQ(after({250, 25}), "group ");
}

TEST_F(Clicking, TheSecondHalfOfADoubleTapDoesNotHitWhatLayBehind) {
  auto behind = put<Button>("Behind", {0, 0, 300, 300});
  auto close = put<Button>("Close", {50, 50, 100, 100});
  behind->clicked.set(says("behind "));
  close->clicked.set(
      {close, [this, close = close.raw()] {
         heard += "close ";
         close->node().setActive(false);
       }});
  tap({60, 60});
  time.frame(0.2f);
  tap({62, 60});
  EXPECT_EQ(heard, "close ");
  tap({200, 200});
  EXPECT_EQ(heard, "close behind ") << "elsewhere it is a tap of its own";
  time.frame(0.5f);
  tap({62, 60});
  EXPECT_EQ(heard, "close behind behind ");
}

TEST_F(Clicking, BehindAClosedGateThePlaceOfTheLastTapRests) {
  auto buy = put<Button>("Buy", {0, 0, 100, 100});
  auto leave = put<Button>("Leave", {200, 0, 100, 100});
  buy->clicked.set(says("buy "));
  leave->clicked.set(says("leave "));
  auto wait = [&] {
    GateHold hold = gate().close(buy);
    time.frame(0.5f);
  };
  tap({50, 50});
  wait();
  time.frame(0.2f);
  EXPECT_TRUE(tapsPauseAt({50, 50}));
  tap({50, 50});
  EXPECT_EQ(heard, "buy ");
  tap({250, 50});
  EXPECT_EQ(heard, "buy leave ") << "a quick player goes on at once";
  tap({50, 50});
  EXPECT_EQ(heard, "buy leave buy ") << "who comes back from elsewhere means it";
}

TEST_F(Clicking, WhatStandsForSomethingElseRestsUntilItCanBeRead) {
  auto cell = put<Button>("Cell", {0, 0, 300, 100}), other = put<Button>("Other", {0, 200, 300, 100});
  auto decline = put<Button>("Decline", {0, 0, 100, 100}, &cell->node());
  decline->clicked.set(says("decline "));
  struct Case {
    const char* name;
    const Node* changed;  // 0.1 s after the first tap
    float wait;           // from then on
    const char* heard;
  } cases[] = {
      {"nothing has changed", nullptr, 0, "decline decline "},
      {"another cell has another row", &other->node(), 0, "decline decline "},
      {"the same cell", &cell->node(), 0.2f, "decline "},
      {"it shows for a moment", &cell->node(), 0.7f, "decline "},
      {"it can be read", &cell->node(), 0.9f, "decline decline "},
      {"a button for the next step", &decline->node(), 0.7f, "decline "},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.name);
    time.frame(2);
    heard.clear();
    tap({50, 50});
    time.frame(0.1f);
    if (test.changed) tapsMeanOther(*test.changed);
    time.frame(test.wait);
    tap({50, 50});
    EXPECT_EQ(heard, test.heard);
  }
}

TEST_F(Clicking, OnlyWhatIsSeenIsHit) {
  auto below = put<Button>("Below", {0, 0, 300, 300});
  below->clicked.set(says("below "));
  auto window = box("Window", {0, 0, 100, 300});
  window->add<Clip>();
  auto button = put<Button>("Button", {50, 0, 200, 300}, window.get());
  button->clicked.set(says("front "));
  EXPECT_EQ(after({75, 150}), "front ");
  EXPECT_EQ(after({150, 150}), "below ") << "cut off by the clip";

  auto group = window->add<Group>();
  group->setAlpha(0);
  EXPECT_EQ(after({75, 150}), "front ") << "transparent widgets take hits";
  group->takesInput = false;
  EXPECT_EQ(after({75, 150}), "below ");
  group->takesInput = true;
  button->node().component<Image>()->takesHits = false;
  EXPECT_EQ(after({75, 150}), "below ");
  below->node().moveToFront();
  button->node().component<Image>()->takesHits = true;
  EXPECT_EQ(after({75, 150}), "below ") << "drawn over the other";
}

TEST_F(Clicking, CanvasesInFrontShieldThoseBehind) {
  auto button = put<Button>("Button", {0, 0, 100, 100});
  button->clicked.set(says("first "));
  auto other = Node::create("Dialogs")->add<Canvas>();
  other->sortingOrder = -1;
  auto second = put<Button>("Second", {0, 0, 100, 100}, &other->node());
  second->clicked.set(says("second "));
  EXPECT_EQ(after({50, 50}), "first ");
  other->sortingOrder = 1;
  EXPECT_EQ(after({50, 50}), "second ");
  other->takesInput = false;
  EXPECT_EQ(after({50, 50}), "first ");
}

TEST_F(Clicking, AButtonMayDestroyItselfAndItsScreen) {
  auto panel = put<Button>("Panel", {0, 0, 400, 400});
  auto button = put<Button>("Button", {100, 100, 100, 100}, &panel->node());
  Weak<Node> node = &button->node();
  button->clicked.set({button, [this] { destroyNow(canvas->node().child("Panel")); }});
  button = nullptr;
  tap({150, 150});
  EXPECT_FALSE(node);
  tap({150, 150});
}

struct Toggling : Clicking {
  Ref<Toggle> toggle(const char* name, float x) {
    auto made = put<Toggle>(name, {x, 0, 100, 100});
    made->changed.set({made, [this, name](bool on) { heard += std::string(name) + (on ? "+ " : "- "); }});
    return made;
  }
};

TEST_F(Toggling, FiresWhatTheTableSays) {
  auto a = toggle("a", 0);
  a->setMark(&*put<Image>("Mark", {0, 0, 10, 10}, &a->node()));
  EXPECT_FALSE(a->mark()->enabled());
  EXPECT_EQ(after({50, 50}), "a+ ");
  EXPECT_TRUE(a->mark()->enabled());
  EXPECT_EQ(after({50, 50}), "a- ");
  heard.clear();
  a->set(true, Notify::Silent);
  EXPECT_EQ(heard, "");
  a->set(true, Notify::Tell);
  EXPECT_EQ(heard, "a+ ") << "told although nothing changed";
}

TEST_F(Toggling, OneOfAGroupIsOn) {
  auto a = toggle("a", 0), b = toggle("b", 100), c = toggle("c", 200), stranger = toggle("x", 300);
  b->set(true, Notify::Silent);
  auto group = box("Tabs", {0, 0, 10, 10})->add<ToggleGroup>();
  group->setMembers({a, b, c});
  group->activated.set(
      {group, [this](const Ref<Toggle>& toggle, int index) {
         heard += toggle->node().name + std::to_string(index) + " ";
       }});
  EXPECT_EQ(group->active(), b);
  EXPECT_EQ(after({150, 50}), "") << "a tap on the active one is silent";
  EXPECT_EQ(after({250, 50}), "b- c+ c2 ");
  EXPECT_FALSE(b->on());
  heard.clear();
  group->activate(a, Notify::Silent);
  group->activate(stranger, Notify::Tell);
  group->activate(7, Notify::Tell);
  EXPECT_EQ(heard, "");
  EXPECT_EQ(group->active(), a);
  group->activate(a, Notify::Tell);
  EXPECT_EQ(heard, "a0 ");
  c->set(true, Notify::Silent);
  EXPECT_FALSE(a->on());
  EXPECT_EQ(group->activeIndex(), 2);
}

}  // namespace
}  // namespace engine
