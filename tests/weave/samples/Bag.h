/*
 * Declares a reference-counted bag that keeps a list of numbers, a running size and a name, along
 * with the small types it hands out. The constructors set the size, Add by count raises it, and
 * Cost, Weight, Each and the comparison read it. Other methods merely compute from their
 * arguments, in many different signatures. HeavyBag builds its weight on that of the bag.
 */
#pragma once
#include <memory>
#include <string>
#include "engine/core.h"
#include "engine/loop.h"

namespace Game::Models {

using namespace engine;

class Hidden;  // never defined where it is only passed on

enum class Job { Knight, Mage };

struct Price {
  int gold = 0;
  int total(int count) const { return gold * count; }
};

class Item : public Object {
 public:
  explicit Item(int id = 0) : id(id) {}
  int id;
  std::string Name() const { return "item " + std::to_string(id); }
};

/// Every kind of method that a class of the game may have.
class Bag : public Object {
 public:
  Bag() = default;
  Bag(int size, std::string name = "bag");
  // The size starts at more and grows by each list entry: {1, 2} with 4 gives 7, while a negative
  // more stays as it is.
  Bag(List<int> sizes, int more) : sizes_{std::move(sizes)}, size_(more), name_{"made"} {
    if (more < 0) return;
    for (int size : sizes_) size_ += size;
  }
  ~Bag() override {}

  int Add(int count, int factor = 2);
  int Add(const std::string& text);
  // Unlike the count overload, this leaves the size alone: 1.5 gives 2.0.
  double Add(float part) { return double(part) + 0.5; }
  int Unnamed(int, const char*, Job = Job::Mage) { return 1; }
  static int Count(int start);
  static std::string Join(std::string a, std::string b) { return a + b; }
  auto Trailing(int a) const -> int;
  auto Deduced() { return 3; }
  const std::string& Label() const { return name_; }
  List<int>& Sizes() { return sizes_; }
  int Quiet(int value) noexcept { return value; }
  Ref<Item> Find(int id);
  Ref<Hidden> Pass(Ref<Hidden> hidden) { return hidden; }
  const Hidden* Peek(const Hidden& hidden) const { return &hidden; }
  Price Cost() const { return {size_}; }
  // This method's name hides the class Item inside Bag, so the class must be written as "class
  // Item" here.
  Ref<Item> Item(int id) { return make<class Item>(id); }
  void Fill(List<int>& out, int& sum) const;
  void Each(Action<int> action, std::unique_ptr<int> = nullptr) { action(size_); }
  int Array(int values[3], int (&row)[2], void (*call)(int)) { return values[0] + row[1]; }
  [[nodiscard]] virtual int Weight() const { return size_; }
  template <class T>
    requires(std::is_arithmetic_v<T> && sizeof(T) >= 4)
  T Twice(T value) {
    return value + value;
  }
  template <class... Args>
  int Sum(Args... args) {
    // Each argument is cut to an int before adding, and the leading 0 makes an empty call valid,
    // with 0 as its answer.
    return (0 + ... + int(args));
  }
  int operator()(int value) const { return value; }
  // Bags of equal size are equal, whatever their names and lists.
  bool operator==(const Bag& other) const { return size_ == other.size_; }
  explicit operator bool() const { return size_; }
  constexpr int Constant() const { return 7; }
  friend int helper(const Bag& bag) { return bag.size_; }

  Task<int> Wait(int frames);
  Task<> Fail();
  Task<int> Forward(int frames) { return Wait(frames); }

  /// Stands in its class under a name of its own.
  struct Slot : Object {
    int Index() const { return index; }
    int index = 4;
  };

  int SizeNow() const { return size_; }
  Ref<Bag> Itself() { return this; }
  // Works one way: other now refers to this bag, and its former reference is dropped.
  void Swap(Ref<Bag>& other) { other = this; }
  int Recurse(int depth, const Ref<Bag>& other);

 private:
  int Secret(int value) { return value + 1; }
  List<int> sizes_;
  int size_ = 0;
  std::string name_;
};

class HeavyBag : public Bag {
 public:
  using Bag::Bag;
  // The qualified call skips virtual dispatch, which would otherwise come back here without end. A
  // size of 3 weighs 30.
  int Weight() const final { return Bag::Weight() * 10; }
};

// no patch points
class Untouched : public Object {
 public:
  int Value() const { return 5; }
};

}  // namespace Game::Models
