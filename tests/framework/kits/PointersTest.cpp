/*
 * Tests how raw pointer events and passing time turn into clicks, long presses and double clicks,
 * for widgets and for models. The handlers get their events straight from the test, with frames in
 * between to let time run. Each callback adds a word to one shared string, and many checks take
 * that string and empty it, so that the next one sees just what is new.
 */
#include "framework/kits/Pointers.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

struct PointersTest : FrameworkTest {
  Ref<Node> node = Node::create("Thing");
  std::string heard;
  // Runs while heard is still there, because the callbacks write to it through this.
  ~PointersTest() override { clearWorld(); }
  Action<> hear(const char* what) {
    return {node, [this, what] { heard += what; }};
  }
  /// Presses for a while, then lets go.
  template <class T>
  std::string press(const Ref<T>& pointer, float seconds) {
    pointer->onPointer({.kind = Pointer::Down});
    // The 0.01 absorbs rounding: 0.2 seconds give two frames of 0.1, and 0 gives none.
    for (float t = 0; t < seconds - 0.01f; t += 0.1f) clock.frame(0.1f);
    for (Pointer kind : {Pointer::Up, Pointer::Click}) {
      PointerEvent event{.kind = kind};
      if (pointer->wantsPointer(event)) pointer->onPointer(event);
    }
    return std::exchange(heard, {});
  }
};

TEST_F(PointersTest, ClicksAndLongPressesOfAWidget) {
  auto pointer = node->add<TouchPointer>();
  pointer->OnClick = hear("click ");
  pointer->OnLongPressSuccess = {node, [this] { heard += "long "; }};
  pointer->OnLongPressEnd = hear("end ");
  EXPECT_EQ(press(pointer, 0.2f), "click end ");
  // Half a second is too long for a click and too short for a long press, so just the end is told.
  EXPECT_EQ(press(pointer, 0.5f), "end ");
  EXPECT_EQ(press(pointer, 2), "long end ");
  pointer->onPointer({.kind = Pointer::Down});
  clock.frame(0.4f);
  pointer->onPointer({.kind = Pointer::Up});
  EXPECT_EQ(std::exchange(heard, {}), "click end ") << "a short tap on a slow device";
  pointer->onPointer({.kind = Pointer::Down});
  pointer->onPointer({.kind = Pointer::Exit});
  EXPECT_EQ(std::exchange(heard, {}), "end ");
  pointer->onPointer({.kind = Pointer::Down});
  pointer->onPointer({.kind = Pointer::Up, .dragging = true});
  EXPECT_EQ(heard, "end ") << "a swipe, or a press that the system took away";

  auto many = node->add<TouchPointer2>();
  auto once = hear("once ");
  // Adding the same action again replaces its time: a press of 1 second is past 0.3 but not past
  // 5, and once is heard one time.
  many->AddLongPress(once, 5).AddLongPress(once, 0.3f);
  // The last check above read heard without emptying it.
  heard.clear();
  EXPECT_EQ(press(many, 1), "once ");
  EXPECT_EQ(press(many, 1), "once ");
  many->RemoveLongPress(once);
  EXPECT_EQ(press(many, 1), "");
  auto down = hear("down ");
  many->AddPressDown(down).AddPressUp(hear("up ")).AddClick(hear("click "));
  EXPECT_EQ(press(many, 0), "down up click ");
  many->RemovePressDown(down);
  EXPECT_EQ(press(many, 0), "up click ");
}

TEST_F(PointersTest, APressEndsWithTheSightOfItsWidget) {
  auto widget = node->add<TouchPointer>();
  widget->OnClick = hear("click ");
  widget->OnLongPressSuccess = {node, [this] { heard += "long "; }};
  auto many = node->add<TouchPointer2>();
  many->AddLongPress(hear("long "), 1);
  auto model = node->add<ModelPointer>();
  model->OnClick = hear("click ");
  model->OnLongPress = hear("long ");
  clock.frame();
  for (PointerHandler* pointer :
       std::initializer_list<PointerHandler*>{widget.get(), many.get(), model.get()})
    pointer->onPointer({.kind = Pointer::Down});
  // The node is off for a frame and then back on, which has to end the presses: neither time nor a
  // late Up or Click may finish them.
  node->setActive(false);
  clock.frame();
  node->setActive(true);
  clock.advance(3);
  EXPECT_EQ(heard, "") << "no finger is there any more";
  widget->onPointer({.kind = Pointer::Up});
  model->onPointer({.kind = Pointer::Click});
  EXPECT_EQ(heard, "");
}

TEST_F(PointersTest, ClicksAndLongPressesOfAModel) {
  auto pointer = node->add<ModelPointer>();
  clock.frame();
  pointer->OnClick = hear("click ");
  pointer->OnDoubleClick = hear("double ");
  pointer->DoubleClickTimeDelay = 0.5f;
  EXPECT_EQ(press(pointer, 1.5f), "click ");
  EXPECT_EQ(press(pointer, 0), "click double ");
  // The second tap completed a pair, so the third starts afresh and is a plain click.
  EXPECT_EQ(press(pointer, 0), "click ");
  clock.advance(1);
  pointer->OnLongPress = hear("long ");
  EXPECT_EQ(press(pointer, 1.5f), "long ");
  // The long press before does not count as a first tap, or this would be a double click.
  EXPECT_EQ(press(pointer, 0), "click ");
  clock.advance(1);
  pointer->onPointer({.kind = Pointer::Down});
  clock.frame(1.5f);
  pointer->onPointer({.kind = Pointer::Click});
  EXPECT_EQ(std::exchange(heard, {}), "click ")
      << "a short tap on a slow device, or while a battle runs faster";
  pointer->Active(false);
  EXPECT_EQ(press(pointer, 0), "");
}

}  // namespace
}  // namespace Kiv
