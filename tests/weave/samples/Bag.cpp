/*
 * Holds the bag methods that the header only declares, together with two free functions that hand
 * out a file-local object and a string constant. The constructor settles the starting size, Add by
 * count raises it, and Wait reports it once its frames have passed.
 */
#include "weave/samples/Bag.h"

#define GETTER(type, name) \
  type name() { return type(); }
#define QUIET

namespace Game {
namespace {

const char* raw = R"x(void Bag::Fake() { "quoted" )x";
const char brace = '{';

}  // namespace

// A size of 50 becomes 51, while 500 is cut to 100 and returns before that step. Even with an
// empty handler, a constructor's function-try-block rethrows what it caught.
Models::Bag::Bag(int size, std::string name) try : sizes_{1, 2}, size_(size), name_(std::move(name)) {
  if (size_ > 100) {
    size_ = 100;
    return;
  }
  auto grow = [this] { return ++size_; };
  if (size_ == 50) grow();
} catch (...) {
}

namespace Models {

int Bag::Add(int count, int factor) { return size_ += count * factor; }

int Bag::Add(const std::string& text) {
  auto length = [](const std::string& text) -> int { return int(text.size()); };
  return length(text);
}

int Bag::Count(int start) { return start + 1; }

auto Bag::Trailing(int a) const -> int { return a; }

Ref<Item> Bag::Find(int id) QUIET {  // the member Item hides the class in here
  if (id < 0) return nullptr;
  return make<class Item>(id);
}

#if defined(NEVER)
void Bag::Fill(List<int>& out, int& sum) const {}
#else
// Adds to what the caller already holds: with sizes 1 and 2, a sum of 101 becomes 104.
void Bag::Fill(List<int>& out, int& sum) const {
  for (int size : sizes_) {
    out.add(size);
    sum += size;
  }
}
#endif

// The size is read after the last frame, so changes made during the wait count.
Task<int> Bag::Wait(int frames) {
  for (int i = 0; i < frames; ++i) co_await nextFrame();
  co_return size_;
}

Task<> Bag::Fail() {
  co_await nextFrame();
  throw Failure("broken");
}

// The two bags trade places at each level, so depth 4 takes five calls and answers 4.
int Bag::Recurse(int depth, const Ref<Bag>& other) {
  return depth == 0 ? 0 : 1 + other->Recurse(depth - 1, this);
}

}  // namespace Models

namespace {

struct Local : engine::Object {
  GETTER(int, Made)
  int Twice(int value) { return 2 * value; }
};

}  // namespace

engine::Ref<engine::Object> makeLocal() { return engine::make<Local>(); }
const char* rawText() { return brace == '{' ? raw : nullptr; }

}  // namespace Game
