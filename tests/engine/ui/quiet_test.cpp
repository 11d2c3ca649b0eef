// A screen on which nothing changes costs next to nothing: no memory is taken in such a frame.
#include "page.h"
#include "tests/support/engine/allocations.h"

namespace engine {
namespace {

struct Everything : View {
  Child<Button> button{this, "Button"};
  Child<Toggle> toggle{this, "Toggle"};
  Child<Slider> slider{this, "Slider"};
  Child<InputField> field{this, "Field"};
  Child<Dropdown> menu{this, "Menu"};
  Child<ScrollView> list{this, "List"};
};

struct Quiet : test::Page {};

TEST_F(Quiet, NothingIsAllocatedWhileNothingChanges) {
  if (!test::countsAllocations) GTEST_SKIP();
  auto view = make<Everything>();
  view->bind(placeholder(view->bindings(), "Everything", &canvas->node()));
  Node::create("Camera")->add<Camera>();
  time.frames(5);
  long before = test::allocations();
  time.frames(10);
  EXPECT_EQ(test::allocations() - before, 0);
}

}  // namespace
}  // namespace engine
