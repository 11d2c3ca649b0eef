/*
 * Checks how raw input becomes events on nodes, and what input() itself reports from frame to
 * frame. Most tests feed one raw event, let a frame pass and compare the text that the listening
 * nodes wrote down. Which node is hit depends on the x coordinate alone, in columns of 100 pixels.
 * The text is shared by all listeners, so the order of events across nodes is checked too, and it
 * is cleared before each event that is sent. The last two tests write their own text from a
 * listener in the Frame stage.
 */
#include "engine/input.h"

#include <gtest/gtest.h>

#include "engine/loop/test_clock.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

/// Writes down what it hears: "a.Down a.Up ".
struct Ear : Component, PointerHandler {
  static inline std::string heard;
  static inline bool tapped;  // by the last up
  std::vector<Pointer> kinds;
  Action<> then;  // after a click or up

  // A kind that is not listed is refused, and the event may climb on to a parent.
  bool wantsPointer(const PointerEvent& event) const override {
    return std::ranges::find(kinds, event.kind) != kinds.end();
  }
  void onPointer(const PointerEvent& event) override {
    // Indexed by the value of the event's kind, so the order must follow the Pointer enumeration.
    // BeginDrag is written as "Begin".
    static constexpr const char* names[] = {
        "Down",  "Up",   "Click",   "Enter", "Exit",   "DragPossible",
        "Begin", "Drag", "EndDrag", "Drop",  "Scroll", "Submit"};
    heard += node().name + "." + names[int(event.kind)] + " ";
    if (event.kind == Pointer::Up) tapped = !event.dragging;
    // Runs after every event heard, whatever its kind. It may destroy this very node, so nothing
    // may follow it here.
    then();
  }
};

/// Widgets as squares of 100 pixels: the column says which one lies at a point.
struct Squares : HitSource {
  std::vector<Ref<Node>> nodes;
  // A point at x = 150 falls into column 1. Past the last column, or where a node is gone, there
  // is no hit.
  void collectHits(Vec2 at, std::vector<Hit>& hits) override {
    size_t column = size_t(at.x / 100);
    if (column < nodes.size() && nodes[column]) hits.push_back({.node = nodes[column], .widget = true});
  }
  // Two pixels a unit shows that the distance which starts a drag is measured in units and not in
  // pixels.
  float pixelsPerUnit() const override { return 2; }
};

class PointerTest : public testing::Test {
 protected:
  PointerTest() {
    setWidgetHits(&squares);
    Ear::heard.clear();
    input().reset();
  }
  // The hit source is a member of this fixture, so it has to be taken out before the fixture goes.
  ~PointerTest() override {
    setWidgetHits(nullptr);
    input().reset();
    clearWorld();
  }
  Ref<Ear> ear(const char* name, std::vector<Pointer> kinds, Node* parent = nullptr) {
    auto made = Node::create(name, parent)->add<Ear>();
    made->kinds = std::move(kinds);
    return made;
  }
  // Returns only what was heard in the frame of this event. An event whose effect comes later
  // shows up in the result of a later call.
  std::string send(Kind kind, float x, int finger = 0) {
    Ear::heard.clear();
    input().feed({.kind = kind, .finger = finger, .position = {x, 10}});
    time.frame();
    return Ear::heard;
  }

  TestClock time;
  Squares squares;
};

// Every kind in the table of names but Submit.
const std::vector<Pointer> all = {
    Pointer::Down,    Pointer::Up,           Pointer::Click,     Pointer::Enter,
    Pointer::Exit,    Pointer::DragPossible, Pointer::BeginDrag, Pointer::Drag,
    Pointer::EndDrag, Pointer::Drop,         Pointer::Scroll};

TEST_F(PointerTest, ClicksWhatWasPressed) {
  auto a = ear("a", {Pointer::Down, Pointer::Up, Pointer::Click, Pointer::Enter, Pointer::Exit});
  auto b = ear("b", {Pointer::Click, Pointer::Enter, Pointer::Exit});
  squares.nodes = {&a->node(), &b->node()};
  EXPECT_EQ(send(Kind::Move, 50), "a.Enter ");
  EXPECT_EQ(send(Kind::Down, 50), "a.Down ");
  // Ten pixels from the press, half the distance that starts a drag, so it is still a click.
  EXPECT_EQ(send(Kind::Up, 60), "a.Up a.Click ");
  EXPECT_TRUE(Ear::tapped);
  EXPECT_EQ(send(Kind::Down, 60), "a.Down ");
  // Nobody here wants drags, so even a move of 90 pixels leaves the press with a.
  EXPECT_EQ(send(Kind::Move, 150), "a.Exit b.Enter ");
  EXPECT_EQ(send(Kind::Up, 150), "a.Up ");  // wherever the pointer is, but no click
  EXPECT_EQ(send(Kind::Down, 50, 1), "a.Enter a.Down ");
  EXPECT_EQ(send(Kind::Up, 50, 1), "a.Up a.Click a.Exit ");  // a finger leaves with its release
}

// An event goes to the nearest node upwards that wants it, while Enter and Exit go to each one on
// the way that does, the inner one first.
TEST_F(PointerTest, EventsClimbToWhoWantsThem) {
  auto list = ear("list", {Pointer::Enter, Pointer::Exit, Pointer::Click, Pointer::Scroll});
  auto row = ear("row", {Pointer::Enter, Pointer::Exit}, &list->node());
  auto icon = ear("icon", {Pointer::Click}, &list->node());
  squares.nodes = {&row->node(), &icon->node(), &list->node()};
  EXPECT_EQ(send(Kind::Move, 50), "row.Enter list.Enter ");
  EXPECT_EQ(send(Kind::Move, 150), "row.Exit ");  // onto another child is no exit for the list
  EXPECT_EQ(send(Kind::Down, 50) + send(Kind::Up, 50), "row.Enter list.Click ");
  // A disabled listener is passed over as if it did not want the event.
  icon->setEnabled(false);
  EXPECT_EQ(send(Kind::Down, 150) + send(Kind::Up, 150), "row.Exit list.Click ");
  EXPECT_EQ(send(Kind::Wheel, 50), "list.Scroll ");
  destroy(&list->node());
  Ear::heard.clear();
  // The reference still holds the row, but it was destroyed along with its parent, so nobody takes
  // the event.
  EXPECT_EQ(deliver({.kind = Pointer::Click}, &row->node()), nullptr);
}

// The press belongs to the row and the drag to the list above it. When the drag begins, the row
// gets its Up first, marked as dragging, and no Click afterwards.
TEST_F(PointerTest, ADragCancelsTheClick) {
  auto list = ear("list", {Pointer::DragPossible, Pointer::BeginDrag, Pointer::Drag, Pointer::EndDrag});
  auto row = ear("row", {Pointer::Down, Pointer::Up, Pointer::Click}, &list->node());
  auto bin = ear("bin", {Pointer::Drop, Pointer::Click});
  squares.nodes = {&row->node(), &bin->node()};
  EXPECT_EQ(send(Kind::Down, 50), "row.Down list.DragPossible ");
  // From 50 to 69 is 19 pixels; the next one makes the full 20.
  EXPECT_EQ(send(Kind::Move, 69), "");  // ten units are twenty pixels here
  EXPECT_EQ(send(Kind::Move, 70), "row.Up list.Begin list.Drag ");
  EXPECT_FALSE(Ear::tapped);
  // No square lies at 900, yet the drag stays with the list that began it.
  EXPECT_EQ(send(Kind::Move, 900), "list.Drag ");
  EXPECT_EQ(send(Kind::Move, 150), "list.Drag ");
  // What lies under the pointer hears the drop before the drag ends. The bin wants clicks too but
  // gets none.
  EXPECT_EQ(send(Kind::Up, 150), "bin.Drop list.EndDrag ");
}

TEST_F(PointerTest, ASwipeMayBeginWhereASecondTapIsLeftOut) {
  auto first = ear("first", {Pointer::Click});
  auto slot = ear("slot", {Pointer::Down, Pointer::Up, Pointer::Click, Pointer::Drag});
  squares.nodes = {&first->node()};
  send(Kind::Down, 50);
  send(Kind::Up, 50);
  squares.nodes = {&slot->node()};
  EXPECT_EQ(send(Kind::Down, 50) + send(Kind::Up, 50), "") << "the second half of a double tap";
  send(Kind::Down, 50);
  // The result of the Down before is thrown away and the text is cleared, so "slot.Down" was heard
  // only now. The press was held back until its movement of 30 pixels showed that it was no tap.
  EXPECT_EQ(send(Kind::Move, 80) + send(Kind::Up, 80), "slot.Down slot.Drag slot.Up ");
  EXPECT_FALSE(Ear::tapped);
}

TEST_F(PointerTest, TheGateEndsPressesWithoutAClick) {
  auto a = ear("a", all);
  squares.nodes = {&a->node()};
  send(Kind::Down, 50);
  send(Kind::Move, 90);
  Ear::heard.clear();
  // Closing ends the press within the call, without waiting for a frame.
  GateHold hold = gate().close(a);
  EXPECT_EQ(Ear::heard, "a.Up a.EndDrag a.Exit ");
  EXPECT_FALSE(Ear::tapped);
  EXPECT_EQ(send(Kind::Up, 50) + send(Kind::Down, 50), "");
  EXPECT_TRUE(input().held());  // raw state is not gated
  hold.open();
  EXPECT_EQ(send(Kind::Up, 50), "a.Enter ");  // the press began behind the closed gate
  EXPECT_EQ(send(Kind::Down, 50), "a.Down a.DragPossible ");

  a->then = {a, [&] { hold = gate().close(a); }};
  EXPECT_EQ(send(Kind::Up, 50), "a.Up a.Exit ");  // closed by the up: no click follows
  EXPECT_TRUE(gate().closed());
  // The hold was never opened by hand: the gate opens because the owner of the hold is gone.
  destroyNow(&a->node());
  EXPECT_FALSE(gate().closed());
}

TEST_F(PointerTest, HandlersMayDestroyWhatIsPressed) {
  auto a = ear("a", all);
  squares.nodes = {&a->node()};
  send(Kind::Down, 50);
  // Destroys the pressed node in the middle of its release. The Click, EndDrag or Exit that might
  // follow must not reach it.
  a->then = {a, [&] {
               destroyNow(&a->node());
               squares.nodes = {};
             }};
  EXPECT_EQ(send(Kind::Up, 50), "a.Up ");
}

// The camera with the higher order comes first, even though its box is the farthest at 30. Then
// come the widgets, and then the boxes of the first camera by distance, 10 before 20.
TEST_F(PointerTest, HitsComeFrontToBack) {
  auto camera = Node::create("camera")->add<Camera>();
  auto later = Node::create("later")->add<Camera>();
  later->order = 5;
  later->pickMask = layerMask(3);
  auto box = [](const char* name, float z, int layer) {
    auto node = Node::create(name);
    node->setPosition({0, 0, z});
    node->layer = layer;
    node->add<BoxCollider>();
    return node;
  };
  auto far = box("far", 20, 0), near = box("near", 10, 0), model = box("model", 30, 3);
  camera->pickMask = layerMask(0);
  Vec2 middle = camera->pixelSize() / 2.0f;
  // Fills every column up to the one in the middle with the same widget, so the test holds for any
  // screen width.
  squares.nodes.assign(size_t(middle.x / 100) + 1, Node::create("widget"));
  std::string order;
  for (const Hit& hit : hitsAt(middle)) order += hit.node->name + " ";
  EXPECT_EQ(order, "model widget near far ");
}

// Without the split, code that looks once a frame could miss that the finger was ever down. The
// release waits for the second frame, and the Back key fed after it waits too, so the order of
// input is kept.
TEST_F(PointerTest, ATapWithinOneFrameIsSeenInTwo) {
  input().feed({.kind = Kind::Down, .finger = 1, .position = {5, 6}});
  input().feed({.kind = Kind::Up, .finger = 1, .position = {5, 8}});
  input().feed({.kind = Kind::Key, .key = Key::Back});
  std::string seen;
  Ref<Ear> watcher = ear("w", {});
  Link link =
      stage(Stage::Frame).add({watcher, [&] {
                                 seen += input().pressed() ? "p" : "-";
                                 seen += input().held() ? "h" : "-";
                                 seen += input().released() ? "r" : "-";
                                 seen += input().backPressed() ? "b " : "- ";
                               }});
  time.frames(3);
  link.cut();
  EXPECT_EQ(seen, "ph-- --rb ---- ");
  EXPECT_TRUE(input().touches().empty());
}

// Writes id, phase and movement for each touch. The two moves of finger 2 in one frame add up: 5
// and 2 make 7. A cancel for finger -1 ends all touches, which are listed for one more frame and
// then gone.
TEST_F(PointerTest, FingersMoveByFrame) {
  std::string seen;
  Ref<Ear> watcher = ear("w", {});
  Link link =
      stage(Stage::Frame).add({watcher, [&] {
                                 for (const Touch& touch : input().touches())
                                   seen += std::to_string(touch.id) + ":" + std::to_string(int(touch.phase)) +
                                           ":" + numberText(touch.delta.x) + " ";
                                 seen += "| ";
                               }});
  auto feed = [](Kind kind, int finger, float x) {
    input().feed({.kind = kind, .finger = finger, .position = {x, 0}});
  };
  feed(Kind::Down, 1, 10);
  feed(Kind::Down, 2, 20);
  time.frame();
  feed(Kind::Move, 2, 25);
  feed(Kind::Move, 2, 27);
  time.frame();
  feed(Kind::Cancel, -1, 0);
  time.frame();
  time.frame();
  link.cut();
  EXPECT_EQ(seen, "1:0:0 2:0:0 | 1:2:0 2:1:7 | 1:4:0 2:4:0 | | ");
}

}  // namespace
}  // namespace engine
