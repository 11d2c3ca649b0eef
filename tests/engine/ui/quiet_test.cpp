// A screen on which nothing changes costs next to nothing: no memory is taken in such a frame.
#include "page.h"

#if !defined(__SANITIZE_ADDRESS__) && !__has_feature(address_sanitizer)

static int taken = 0;

void* operator new(size_t size) {
  ++taken;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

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
  auto view = make<Everything>();
  view->bind(placeholder(view->bindings(), "Everything", &canvas->node()));
  Node::create("Camera")->add<Camera>();
  time.frames(5);
  int before = taken;
  time.frames(10);
  EXPECT_EQ(taken - before, 0);
}

}  // namespace
}  // namespace engine

#endif
