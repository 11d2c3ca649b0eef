/*
 * Checks how long objects live and what misused containers do. Ref keeps an object's memory and
 * Weak does not, yet both count as empty once the object is gone, and using them then throws
 * Failure. Lists and maps throw on a bad index, a missing key or a change during a loop, while a
 * search that finds nothing returns an empty result.
 */
#include <gtest/gtest.h>
#include "engine/core.h"

using namespace engine;

namespace {

struct Thing : Object {
  int number = 0;
  bool closed = false;
  // The other constructor delegates to this one, so askWhetherGone runs for both.
  Thing() { askWhetherGone(); }
  explicit Thing(int number) : Thing() { this->number = number; }
  void end() { markGone(); }

 protected:
  bool gone() const override { return closed; }
};

struct Speaks {
  virtual ~Speaks() = default;
  virtual int speak() = 0;
};
struct Parrot : Object, Speaks {
  int speak() override { return 7; }
};

struct SelfReferring : Object {
  // This is set while the object is still being built, and must not keep it alive.
  Weak<SelfReferring> weak = this;
  ~SelfReferring() override {
    Ref<SelfReferring> again = this;  // must neither destroy it twice nor count as alive
    EXPECT_FALSE(again);
  }
};

}  // namespace

TEST(ObjectTest, GoneObjectsCountAsNone) {
  Ref<Thing> thing = make<Thing>(3);
  Weak<Thing> weak = thing;
  Ref<Object> other = thing;
  EXPECT_EQ(weak->number, 3);
  thing->closed = true;
  EXPECT_FALSE(thing);
  EXPECT_TRUE(other == nullptr);
  EXPECT_EQ(other, Ref<Thing>());
  EXPECT_FALSE(weak.lock());
  EXPECT_THROW(thing->number = 1, Failure);
  // raw() skips the check that makes -> throw, so the flag can be taken back and weak holds again.
  // After end() the object is gone although closed is false.
  thing.raw()->closed = false;
  EXPECT_TRUE(weak);
  thing->end();
  EXPECT_FALSE(weak);
}

TEST(ObjectTest, MemoryEndsWithTheLastReference) {
  // Other objects may be alive in the process, so the count is compared with its start and not
  // with 0.
  int before = Object::alive();
  {
    auto self = make<SelfReferring>();
    Weak<SelfReferring> weak = self;
    self = nullptr;
    EXPECT_FALSE(weak);
    EXPECT_EQ(weak.lock(), nullptr);
  }
  EXPECT_EQ(Object::alive(), before);
}

TEST(ObjectTest, InterfacesAreReferredToLikeClasses) {
  Ref<Parrot> parrot = make<Parrot>();
  // Speaks does not derive from Object, yet this Ref alone keeps the whole Parrot alive once
  // parrot lets go.
  Ref<Speaks> speaks = parrot;
  Weak<Speaks> weak = speaks;
  parrot = nullptr;
  EXPECT_EQ(weak->speak(), 7);
  EXPECT_TRUE(speaks.is<Parrot>());
  speaks = nullptr;
  EXPECT_THROW(weak->speak(), Failure);
}

TEST(ContainerTest, MisuseThrowsAndFindingNothingDoesNot) {
  List<int> numbers{3, 1, 2};
  EXPECT_THROW(numbers[3], Failure);
  EXPECT_THROW(numbers[-1], Failure);
  EXPECT_THROW(List<int>().first(), Failure);
  EXPECT_FALSE(numbers.find([](int n) { return n == 9; }));
  // Adding may move the elements the loop is standing on, so it must throw instead of going on.
  EXPECT_THROW(
      {
        for (int n : numbers) numbers.add(n);
      },
      Failure);

  Map<std::string, int> ages{{"Ann", 3}};
  EXPECT_THROW(ages["Bob"], Failure);
  EXPECT_FALSE(ages.find("Bob"));
  EXPECT_THROW(*ages.find("Bob"), Failure);
  EXPECT_EQ(ages["Ann"], 3);
}

TEST(ContainerTest, SortingIsStableAndBearsContradictions) {
  List<std::pair<int, int>> pairs;
  for (int i = 0; i < 100; ++i) pairs.add({i % 3, i});
  pairs.sortBy([](const auto& pair) { return pair.first; });
  // Comparing whole pairs proves stability: (0, 0) must stay before (0, 3), though the sort looks
  // at the first number only.
  for (int i = 1; i < 100; ++i) EXPECT_LT(pairs[i - 1], pairs[i]);

  List<int> numbers = List<int>::filled(500, 1);
  int calls = 0;
  // Equal numbers are called smaller at every second question, which breaks the order std::sort
  // demands. The sort must still end and keep all 500.
  numbers.sort([&](int, int) { return ++calls % 2 == 0; });
  EXPECT_EQ(numbers.size(), 500);
}

TEST(ContainerTest, MapsKeepTheirOrderThroughGrowthAndRemoval) {
  Map<int, int> squares;
  for (int i = 0; i < 1000; ++i) squares.set(i * 7919, i);
  EXPECT_EQ(squares.removeWhere([](int, int i) { return i % 2 == 1; }), 500);
  EXPECT_TRUE(squares.remove(0));
  // The odd values went with removeWhere and 0 with its key, so the loop starts at 2. Looking up
  // each key as well shows that the map still finds entries after the removals.
  int expected = 2;
  for (auto& [key, value] : squares) {
    EXPECT_EQ(value, expected);
    EXPECT_EQ(squares[key], expected);
    expected += 2;
  }
  EXPECT_FALSE(squares.has(7919));

  List<bool> flags{true, false};
  // A bool& needs real bools in memory, which std::vector<bool> does not offer.
  for (bool& flag : flags) flag = !flag;
  EXPECT_EQ(flags, (List<bool>{false, true}));
}
