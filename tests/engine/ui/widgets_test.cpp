/*
 * Drives sliders, scroll views, buttons, input fields, dropdowns and lifted nodes with fed input
 * and checks what they tell and where they end up. The handlers append to one string, and taken()
 * returns and empties it, so an expectation sees just what happened since the last look. Input
 * takes effect when a frame runs; tap(), drag(), type() and press() run theirs, while a bare
 * feed() waits, which lets several events share a frame. Expected positions follow from the places
 * given to the widgets.
 */
#include "page.h"

#include "engine/core/text.h"
#include "engine/input/gate.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

struct Widgets : test::Page {
  ~Widgets() override { clearWorld(); }  // while what the handlers write to still exists
  std::string heard;
  std::string taken() { return std::exchange(heard, ""); }
  template <class T>
  Ref<T> widget(Vec4 place, Node* parent = nullptr) {
    auto made = box("Widget", place, parent)->add<T>();
    made->furnish("Widget");
    // Placed once more after furnish(), so that the widget has the wanted place whatever size it
    // was furnished with. The frame then lays it out before a finger comes.
    Rect& rect = Rect::of(made->node());
    rect.inset(Edge::Left, place.x, place.z);
    rect.inset(Edge::Bottom, place.y, place.w);
    time.frame();
    return made;
  }
};

// ---- sliders

TEST_F(Widgets, SliderTellsOnlyChanges) {
  auto slider = widget<Slider>({100, 100, 230, 40});
  slider->changed.set({slider, [this](float value) { heard += numberText(value) + " "; }});
  struct Case {
    const char* what;
    std::function<void()> run;
    const char* wanted;
  };
  // The order matters, as each case starts from the value the last one left. A larger maximum
  // leaves 1 as it is and tells nothing; 4.6 is set silently, so rounding to 5 is the next thing
  // told; a maximum of 3 pulls the value down, and a minimum of 4 pushes it up again.
  const Case cases[] = {
      {"value", [&] { slider->setValue(0.5f); }, "0.5 "},
      {"same value", [&] { slider->setValue(0.5f); }, ""},
      {"beyond the end", [&] { slider->setValue(7); }, "1 "},
      {"still beyond", [&] { slider->setValue(8); }, ""},
      {"more room", [&] { slider->setMax(10); }, ""},
      {"silent", [&] { slider->setSilent(4.6f); }, ""},
      {"whole", [&] { slider->setWhole(true); }, "5 "},
      {"less room", [&] { slider->setMax(3); }, "3 "},
      {"from below", [&] { slider->setMin(4); }, "4 "},
  };
  for (const Case& c : cases) {
    c.run();
    EXPECT_EQ(taken(), c.wanted) << c.what;
  }
}

TEST_F(Widgets, SliderFollowsTheFinger) {
  auto slider = widget<Slider>({100, 100, 230, 40});  // the handle moves along 200 units from 115
  slider->setMax(100);
  // 50 of 200 units are a quarter of the way.
  tap({115 + 50, 120});
  EXPECT_NEAR(slider->value(), 25, 0.6f);
  // The handle keeps its distance to the finger: 100 units add 50 to the 25. If its middle jumped
  // to the finger, the drag would end at 79.
  drag({115 + 50 + 8, 120}, {115 + 150 + 8, 120});  // taken beside its middle
  EXPECT_NEAR(slider->value(), 75, 0.6f);
  drag({115 + 150, 120}, {900, 120});
  EXPECT_EQ(slider->value(), 100);
}

// ---- scroll views

struct Scrolling : Widgets {
  /// A list of 300 x 200 over a content of 300 x 1000 that is full of buttons.
  Ref<ScrollView> list(Node* parent = nullptr, Vec2 content = {300, 1000}, Vec4 place = {0, 0, 300, 200}) {
    auto view = box("View", place, parent)->add<ScrollView>();
    view->node().add<Image>();
    auto inner = box("Content", {0, 0, 10, 10}, &view->node());
    view->content = &Rect::of(*inner);
    // With the pivot in the upper left corner the anchored y says how far the list is scrolled
    // down: 0 at the top, 800 at the end of 1000 units seen through 200.
    view->content->setPivot({0, 1});
    view->content->inset(Edge::Left, 0, content.x);
    view->content->inset(Edge::Top, 0, content.y);
    view->moved.set(
        {view, [this, v = view.raw()](Vec2 at) { heard += format("{0:F2},{1:F2} ", at.x, at.y); }});
    // Lets the first layout pass and drops what it told, so that a test starts with an empty
    // string.
    time.frame();
    taken();
    return view;
  }
};

TEST_F(Scrolling, TellsOnceAFrameWhoeverMovesIt) {
  auto view = list();
  view->horizontal = false;
  EXPECT_EQ(view->position(), Vec2(0, 1));
  time.frames(3);
  EXPECT_EQ(taken(), "");
  // Two moves in one frame give a single report, with the last position.
  view->setPosition({0, 0.25f});
  view->setPosition({0, 0.5f});
  EXPECT_EQ(taken(), "") << "not before the late hooks";
  time.frame();
  EXPECT_EQ(taken(), "0.00,0.50 ");
  // Moving the content past the view is noticed as well; y is 1 at the top and 0 at the bottom.
  view->content->setAnchoredPosition({0, 0});
  time.frame();
  EXPECT_EQ(taken(), "0.00,1.00 ");
  input().feed({.kind = Kind::Wheel, .position = {50, 50}, .wheel = {0, -1}});
  time.frame();
  EXPECT_NEAR(view->content->anchoredPosition().y, 60, 0.1f);
  // Five notches back would be 300 units where only 60 are left, so it has to stop at the top.
  input().feed({.kind = Kind::Wheel, .position = {50, 50}, .wheel = {0, 5}});
  time.frame();
  EXPECT_NEAR(view->content->anchoredPosition().y, 0, 0.1f);
}

TEST_F(Scrolling, DragsGlidesAndComesBack) {
  auto view = list();
  view->horizontal = false;
  drag({50, 20}, {90, 120});
  float released = view->content->anchoredPosition().y;
  // The content goes along with the 100 units of the finger; the 40 sideways are ignored, as that
  // axis is off.
  EXPECT_NEAR(released, 100, 25);
  EXPECT_EQ(view->content->anchoredPosition().x, 0);
  time.frames(5);
  EXPECT_GT(view->content->anchoredPosition().y, released + 5) << "inertia";
  // Time for the glide to die out, or it would disturb the next measurement.
  time.frames(200);
  view->setPosition({0, 1});
  send(Kind::Down, {50, 150});
  // Pulls 100 units beyond the top. An elastic view gives way by only a part of that, and returns
  // once it is let go.
  send(Kind::Move, {50, 50});
  float pulled = view->content->anchoredPosition().y;
  EXPECT_LT(pulled, -10);
  EXPECT_GT(pulled, -60) << "ever less";
  send(Kind::Up, {50, 50});
  time.frames(60);
  EXPECT_NEAR(view->content->anchoredPosition().y, 0, 0.01f);
  view->movement = ScrollView::Movement::Clamped;
  send(Kind::Down, {50, 150});
  send(Kind::Move, {50, 50});
  EXPECT_EQ(view->content->anchoredPosition().y, 0);
  send(Kind::Up, {50, 50});
}

TEST_F(Scrolling, PassesDragsOfTheOtherAxisOn) {
  auto outer = list();
  outer->horizontal = false;
  // Stands 50 to 150 high on the screen, because the outer view shows the upper 200 of its 1000
  // units, which begin at 800.
  auto inner = list(&outer->content->node(), {900, 100}, {0, 850, 300, 100});
  inner->vertical = false;
  // Without gliding the contents stop where the finger does, and the distances can be compared
  // with its path.
  inner->inertia = outer->inertia = false;
  bool clicked = false;
  auto cell = put<Button>("Cell", {0, 0, 100, 100}, &inner->content->node());
  cell->clicked.set({cell, [&] { clicked = true; }});
  drag({90, 100}, {30, 105});
  EXPECT_NEAR(inner->content->anchoredPosition().x, -60, 1);
  EXPECT_EQ(outer->content->anchoredPosition().y, 0);
  inner->setPosition({0, 1});
  // The 80 units upwards go to the outer list, although the finger went down on a cell of the
  // inner one. Neither drag may count as a click on the cell.
  drag({50, 60}, {55, 140});
  EXPECT_NEAR(inner->content->anchoredPosition().x, 0, 1);
  EXPECT_NEAR(outer->content->anchoredPosition().y, 80, 1);
  EXPECT_FALSE(clicked);
}

TEST_F(Widgets, ButtonThatShrinksUnderTheFingerIsClicked) {
  auto button = widget<Button>({100, 100, 200, 60});
  button->down.set({button, [&] { button->node().setLocalScale(Vec3(0.9f)); }});
  button->clicked.set({button, [this] { heard += "clicked"; }});
  // At 0.9 of its size the button reaches from 110 to 290, so the finger at 103 is outside it when
  // it goes up. It has not moved, and the click counts.
  tap({103, 130});
  EXPECT_EQ(taken(), "clicked");
  send(Kind::Down, {150, 130});
  send(Kind::Up, {500, 400});
  EXPECT_EQ(taken(), "") << "the finger has left it";
  button->down.set({button, [&] { button->node().component<Image>()->takesHits = false; }});
  tap({150, 130});
  EXPECT_EQ(taken(), "") << "it has become deaf under the finger";
}

// ---- typing

struct Typing : Widgets {
  Typing() {
    field = widget<InputField>({100, 100, 300, 50});
    // Square brackets mark an edit and angle brackets the end of typing, so one string shows both
    // and their order.
    field->edited.set({field, [this](const std::string& text) { heard += "[" + text + "]"; }});
    field->ended.set({field, [this](const std::string& text) { heard += "<" + text + ">"; }});
  }
  std::string type(std::string text) {
    input().feed({.kind = Kind::Text, .text = std::move(text)});
    time.frame();
    return taken();
  }
  std::string press(Key key, bool shift = false) {
    input().feed({.kind = Kind::Key, .key = key, .shift = shift});
    time.frame();
    return taken();
  }
  Ref<InputField> field;
};

TEST_F(Typing, EditsWithCursorSelectionAndClipboard) {
  EXPECT_EQ(type("x"), "") << "nobody is typing here yet";
  tap({250, 125});
  EXPECT_EQ(InputField::focused(), field);
  EXPECT_TRUE(input().textArea);
  EXPECT_EQ(type("héllo"), "[héllo]");
  // Three steps back from the end of five letters put the cursor behind the é, which Backspace
  // removes as one letter although it has two bytes.
  press(Key::Left);
  press(Key::Left);
  press(Key::Left);
  EXPECT_EQ(press(Key::Backspace), "[hllo]");
  press(Key::End, true);
  // From behind the h to the end of "hllo". Cut takes "llo" to the clipboard, and Paste puts it
  // back at the cursor.
  EXPECT_EQ(field->selection(), std::pair(1, 4));
  EXPECT_EQ(press(Key::Cut), "[h]");
  EXPECT_EQ(press(Key::Paste), "[hllo]");
  press(Key::Home);
  EXPECT_EQ(press(Key::Delete), "[llo]");
  press(Key::SelectAll);
  EXPECT_EQ(type("名字"), "[名字]");
  EXPECT_EQ(press(Key::Enter), "<名字>");
  EXPECT_FALSE(input().textArea);
  field->setText("by code");
  EXPECT_EQ(taken(), "");
  EXPECT_EQ(field->label()->text(), "by code");
}

TEST_F(Typing, LettersOfTheFrameThatEndsThemCount) {
  // Added beside the handler of the fixture, which still writes down what was sent.
  field->ended.add(
      {field, [chat = field.raw()] {
         chat->setText({});  // as it does, to go on after each message
         chat->focus();
       }});
  field->focus();
  type("se");
  // Fed without a frame, so that these letters and Enter arrive together. The edit is told in that
  // frame and the end, with the whole word, after one more.
  input().feed({.kind = Kind::Text, .text = "nt"});
  EXPECT_EQ(press(Key::Enter), "[sent]");
  time.frame();
  EXPECT_EQ(taken(), "<sent>");
  EXPECT_EQ(field->text(), "");
}

TEST_F(Typing, KeysAndLettersOfASlowFrameKeepTheirOrder) {
  field->focus();
  // Becomes "ab", "a", "ac" and "a" in turn; if the keys ran before the letters, "abc" would be
  // left.
  for (const char* text : {"ab", "c"}) {
    input().feed({.kind = Kind::Text, .text = text});
    input().feed({.kind = Kind::Key, .key = Key::Backspace});
  }
  time.frames(3);
  EXPECT_EQ(field->text(), "a");
}

TEST_F(Typing, FilterAndLimitSeeTypedAndPastedText) {
  field->focus();
  field->limit = 4;
  // Returning zero drops the character.
  field->filter = [](const std::string&, int, char32_t c) { return c >= '0' && c <= '9' ? c : U'\0'; };
  EXPECT_EQ(type("a1b2"), "[12]");
  EXPECT_EQ(type("x"), "");
  clipboard().write("3-4-5-6");
  // The four pasted digits meet two that are there already, so the limit of 4 lets in just 3 and
  // 4. Text set by code passes both the filter and the limit.
  EXPECT_EQ(press(Key::Paste), "[1234]");
  field->setText("free text by code");
  EXPECT_EQ(field->text(), "free text by code");
  field->readOnly = true;
  EXPECT_EQ(type("7") + press(Key::Backspace), "");
}

TEST_F(Typing, EndsWhenSomethingElseIsTapped) {
  EXPECT_TRUE(field->hint()->enabled());
  field->focus();
  type("<b>");
  EXPECT_FALSE(field->hint()->enabled());
  auto other = widget<InputField>({500, 100, 300, 50});
  tap({600, 125});
  EXPECT_EQ(taken(), "<<b>>");
  EXPECT_EQ(InputField::focused(), other);
  other->node().setActive(false);
  EXPECT_FALSE(InputField::focused());
}

TEST_F(Typing, EndsBeforeTheTappedWidgetActsAndLeavesItTheClick) {
  GateHold sending;
  // Closes the gate in the midst of the tap that ends the typing; the tapped widget must get its
  // click all the same.
  field->ended.add({field, [&] { sending = gate().close(field); }});
  auto button = widget<Button>({500, 100, 300, 50});
  button->clicked.set({button, [this] { heard += "clicked"; }});
  auto toggle = widget<Toggle>({500, 200, 300, 50});
  toggle->changed.set({toggle, [this](bool) { heard += "changed"; }});
  for (auto [place, wanted] :
       {std::pair(middle(*button), "<x>clicked"), std::pair(middle(*toggle), "<xx>changed")}) {
    // The text stays from round to round, so the second one ends with two letters. type() has
    // already taken the report of the edit.
    field->focus();
    type("x");
    tap(place);
    EXPECT_EQ(taken(), wanted);
    // Opened again before the next round needs input.
    sending.open();
  }
}

TEST_F(Typing, UnfinishedWordsShowWhereTheyWillStand) {
  field->setText("ab");
  field->focus();
  press(Key::Left);
  // A composition is shown at the cursor, between a and b, but does not belong to the text until
  // the finished word arrives and takes its place.
  input().feed({.kind = Kind::Composition, .text = "ni"});
  time.frame();
  EXPECT_EQ(field->label()->text(), "anib");
  EXPECT_EQ(field->text(), "ab");
  input().feed({.kind = Kind::Text, .text = "你"});
  time.frame();
  EXPECT_EQ(field->label()->text(), "a你b");
}

// ---- choosing

TEST_F(Widgets, DropdownTellsChoicesOnly) {
  auto menu = widget<Dropdown>({100, 400, 300, 50});
  menu->chosen.set({menu, [this](int index) { heard += std::to_string(index) + " "; }});
  menu->setOptions({{"Red", 10}, {"Green", 20}, {"Blue", 30}});
  menu->setIndex(1);
  EXPECT_EQ(taken(), "");
  EXPECT_EQ(menu->value().as<int>(), 20);
  EXPECT_EQ(menu->label()->text(), "Green");
  // The first tap opens the list and the second hits the entry, whose node is found by its label.
  auto choose = [&](const char* label) {
    tap(middle(*menu));
    tap(middle(*findNode(label)->component<Button>()));
    time.frame();
    return taken();
  };
  EXPECT_EQ(choose("Blue"), "2 ");
  EXPECT_EQ(menu->label()->text(), "Blue");
  // Choosing what is chosen already closes the list without a word.
  EXPECT_EQ(choose("Blue"), "");
  EXPECT_FALSE(menu->isOpen());
  tap(middle(*menu));
  tap({1000, 700});
  EXPECT_FALSE(menu->isOpen()) << "a tap beside it closes the list";
  EXPECT_EQ(taken(), "");
}

// ---- lifting

TEST_F(Widgets, LiftKeepsPlacePathAndOrder) {
  auto panel = box("Panel", {100, 100, 400, 300});
  // The scale makes the lift prove itself: under a parent of another scale the button must still
  // be seen in the same place.
  panel->setLocalScale(Vec3(0.5f));
  auto row = panel->add<HorizontalGroup>();
  row->spacing = 10;
  auto first = put<Button>("First", {0, 0, 100, 50}, panel.get());
  auto second = put<Button>("Second", {0, 0, 100, 50}, panel.get());
  auto third = put<Button>("Third", {0, 0, 100, 50}, panel.get());
  // The row has to be laid out before the places are remembered.
  time.frame();
  auto over = Node::create("Guide")->add<Canvas>();
  over->node().layer = 7;
  Vec2 place = middle(*second), neighbour = middle(*third);
  {
    Lift lift(&second->node(), over->node());
    time.frame();
    EXPECT_LT(glm::distance(middle(*second), place), 0.1f);
    EXPECT_LT(glm::distance(middle(*third), neighbour), 0.1f) << "the gap stays";
    EXPECT_EQ(second->node().parent(), &over->node());
    EXPECT_EQ(second->node().layer, 7);
    // The old path still leads to the button, though its parent is another one now.
    EXPECT_EQ(findNode("Canvas/Panel/Second"), &second->node());
  }
  // The lift ended with its scope. The button is back between its neighbours with its old layer,
  // and three children mean that nothing is left in the gap.
  time.frame();
  EXPECT_EQ(second->node().parent(), panel);
  EXPECT_EQ(second->node().index(), 1);
  EXPECT_EQ(second->node().layer, 0);
  EXPECT_EQ(panel->childCount(), 3);
  EXPECT_LT(glm::distance(middle(*second), place), 0.1f);

  Lift lift(&second->node(), over->node());
  // The button itself hangs on the other canvas and outlives its panel. It goes when the lift ends
  // and finds no place to return to.
  destroyNow(panel);
  lift.end();
  time.frame();
  EXPECT_FALSE(second) << "its place is gone";
}

}  // namespace
}  // namespace engine
