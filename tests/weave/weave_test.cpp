/*
 * Checks that methods can be replaced and called by name at run time. A patch is set by class and
 * method name, and its callback gets the object, the arguments and a way to call the original. The
 * tests begin with plain replacement and go on to recursion, overrides, exceptions, constructors,
 * coroutines and arguments passed by reference. The last one calls methods by name without a
 * patch. Patches stay until they are removed, so the fixture clears them after each test.
 */
#include <gtest/gtest.h>
#include "engine/loop/test_clock.h"
#include "engine/script.h"
#include "engine/script/variable.h"
#include "weave/samples/Bag.h"
#include "weave/samples/Pair.h"

using namespace engine;
using Game::Models::Bag;
using Game::Models::HeavyBag;
using Game::Models::Item;

namespace Game {
// Both are defined in Bag.cpp and have no header, so these declarations must match the definitions
// there.
Ref<Object> makeLocal();
const char* rawText();
}  // namespace Game

namespace Game::Models {
// Bag.h merely declares this class. The definition here lets the test make one and pass it through
// the bag.
class Hidden : public Object {};
}  // namespace Game::Models

namespace {

struct Weave : testing::Test {
  // Patches are kept by name and not in the fixture, so without this they would carry over into
  // the next test.
  ~Weave() override { unpatchAll(); }
  Ref<Bag> bag = make<Bag>(10);
};

/// Every way in which a method is called here, with what it answers by itself and after a replacement.
struct Sample {
  const char* cls;
  const char* method;
  // A plain function pointer, so the lambdas in the table cannot capture and get their bag as an
  // argument.
  Value (*call)(Bag& bag);
  Value asWritten;
  // An empty Value means that the answer after the replacement is not compared.
  Value replaced;
};

// The expected answers assume a new bag of size 10: Add(1) uses the default factor 2 and gives 12,
// and Cost().total(2) gives 20. The three overloads of Add share one name, so a patch on it must
// catch whichever one is called.
const Sample samples[] = {
    {"Game.Models.Bag", "Add", [](Bag& bag) { return Value(bag.Add(1)); }, 12, 70},
    {"Game.Models.Bag", "Add", [](Bag& bag) { return Value(bag.Add("four")); }, 4, 71},
    {"Game.Models.Bag", "Add", [](Bag& bag) { return Value(bag.Add(1.5f)); }, 2.0, 0.25},
    {"Game.Models.Bag", "Unnamed", [](Bag& bag) { return Value(bag.Unnamed(1, "a")); }, 1, 72},
    {"Game.Models.Bag", "Count", [](Bag&) { return Value(Bag::Count(4)); }, 5, 73},
    {"Game.Models.Bag", "Join", [](Bag&) { return Value(Bag::Join("a", "b")); }, "ab", "c"},
    {"Game.Models.Bag", "Trailing", [](Bag& bag) { return Value(bag.Trailing(6)); }, 6, 74},
    {"Game.Models.Bag", "Label", [](Bag& bag) { return Value(bag.Label()); }, "bag", "other"},
    {"Game.Models.Bag", "Sizes", [](Bag& bag) { return Value(bag.Sizes()); }, Values{1, 2}, Values{3}},
    {"Game.Models.Bag", "Quiet", [](Bag& bag) { return Value(bag.Quiet(8)); }, 8, 75},
    {"Game.Models.Bag", "Weight", [](Bag& bag) { return Value(bag.Weight()); }, 10, 76},
    {"Game.Models.Bag", "Twice", [](Bag& bag) { return Value(bag.Twice(4.5)); }, 9.0, 1.0},
    {"Game.Models.Bag", "Sum", [](Bag& bag) { return Value(bag.Sum(1, 2.0, 3)); }, 6, 77},
    {"Game.Models.Bag", "Find", [](Bag& bag) { return Value(!bag.Find(3)); }, false, Value()},
    {"Game.Models.Price", "total", [](Bag& bag) { return Value(bag.Cost().total(2)); }, 20, 78},
    {"Game.Models.Bag.Slot", "Index", [](Bag&) { return Value(make<Bag::Slot>()->Index()); }, 4, 79},
    {"Game.Pair", "Sum", [](Bag&) { return Value(Game::Pair<int>(2, 3).Sum()); }, 5, 80},
    {"Game.Pair", "First", [](Bag&) { return Value(Game::Pair<int>(2, 3).First()); }, 2, 81},
};

TEST_F(Weave, MethodsRunAsWrittenUntilTheyAreReplaced) {
  for (const Sample& sample : samples) {
    SCOPED_TRACE(std::string(sample.cls) + "." + sample.method);
    // Each call gets a new bag, because Add changes the size and would spoil the next answer.
    EXPECT_EQ(sample.call(*make<Bag>(10)).text(), sample.asWritten.text());
    int runs = 0;
    patch(sample.cls, sample.method, [&](const PatchedCall&) { return ++runs, sample.replaced; });
    Value answer = sample.call(*make<Bag>(10));
    if (!sample.replaced.none()) EXPECT_EQ(answer.text(), sample.replaced.text());
    // Holds for the row without a comparable answer too: the replacement must have run exactly
    // once.
    EXPECT_EQ(runs, 1);
    unpatch(sample.cls, sample.method);
    EXPECT_EQ(sample.call(*make<Bag>(10)).text(), sample.asWritten.text());
  }
  EXPECT_THROW(patch("Game.Models.Bag", "Missing", nullptr), Failure);
  EXPECT_FALSE(hasPatchPoint("Game.Models.Untouched", "Value"));
  // The literal looks like the start of a method with an open brace, and it must come through
  // unchanged.
  EXPECT_EQ(Game::rawText(), std::string(R"x(void Bag::Fake() { "quoted" )x"));
}

TEST_F(Weave, AReplacementGetsObjectAndArgumentsAndMayCallTheOriginal) {
  std::string seen;
  patch("Game.Models.Bag", "Add", [&](const PatchedCall& call) {
    for (const Value& argument : call.arguments) seen += std::string(argument.kind()) + " ";
    EXPECT_EQ(call.self.object(), bag.object());
    // Without arguments of its own, original() passes on those of the call. Add(5, 1) makes 15 of
    // the bag's 10, and the callback adds 1000.
    return call.original().as<int>() + 1000;
  });
  EXPECT_EQ(bag->Add(5, 1), 1015);
  EXPECT_EQ(bag->Add("ab"), 1002);
  EXPECT_EQ(seen, "integer integer text ");
}

TEST_F(Weave, OnlyTheCalledOriginalPassesTheReplacement) {
  auto other = make<Bag>(1);
  int replaced = 0;
  // The original goes past the patch for this one call. The calls it makes in turn must meet the
  // replacement again, or the count would stop at 1.
  patch("Game.Models.Bag", "Recurse", [&](const PatchedCall& call) { return ++replaced, call.original(); });
  EXPECT_EQ(bag->Recurse(4, other), 4);
  EXPECT_EQ(replaced, 5);  // bag, other, bag, other, bag
}

TEST_F(Weave, TheOriginalOfABaseIsNotItsOverride) {
  auto heavy = make<HeavyBag>(3);
  int replaced = 0;
  patch("Game.Models.Bag", "Weight", [&](const PatchedCall& call) {
    return ++replaced, call.original().as<int>() + 1;
  });
  // The base answers 3, the replacement makes it 4, and the override multiplies by 10. If
  // original() used virtual dispatch, it would land in the override again.
  EXPECT_EQ(heavy->Weight(), 40);  // the override asks its base once
  EXPECT_EQ(replaced, 1);
  EXPECT_EQ(callMethod(heavy, "Weight"), Value(40));
  // Goes past both the patch and the override, so the plain size comes back.
  EXPECT_EQ(callOriginal("Game.Models.Bag", "Weight", heavy, {}), Value(3));
}

TEST_F(Weave, AFailingReplacementFailsTheCallAndLeavesThePointUsable) {
  patch("Game.Models.Bag", "Add", [](const PatchedCall& call) -> Value {
    if (call.arguments[0] == Value(1)) throw Failure("refused");
    return call.original();
  });
  EXPECT_THROW(bag->Add(1, 1), Failure);
  // The refused call never reached the original, so the size is still 10 and becomes 12.
  EXPECT_EQ(bag->Add(2, 1), 12);
  // Takes the place of the first patch. Its text cannot become the int that Add returns, so the
  // call has to fail.
  patch("Game.Models.Bag", "Add", [](const PatchedCall&) { return "no number"; });
  EXPECT_THROW(bag->Add(2, 1), Failure);
  patch("Game.Models.Bag", "Quiet", [](const PatchedCall&) -> Value { throw Failure("must not leave"); });
  // Quiet is noexcept, and an exception leaving it would end the program. The caller gets 0 and
  // not the 5 that it passed.
  EXPECT_EQ(bag->Quiet(5), 0);
}

TEST_F(Weave, AReplacementMayEndItself) {
  patch("Game.Models.Bag", "Add", [text = std::string(100, 'x')](const PatchedCall& call) {
    // Removes the callback while it is still running. The captured text is read afterwards, so it
    // has to stay alive until the callback returns.
    unpatch(call.cls, call.method);
    return int(text.size());
  });
  EXPECT_EQ(bag->Add(1, 1), 100);
  // The first call never ran the original, so the size is still 10 and gives 11.
  EXPECT_EQ(bag->Add(1, 1), 11);
}

TEST_F(Weave, ConstructorsRunTheirBodyFirst) {
  std::vector<int> sizes;
  patch("Game.Models.Bag", "Bag", [&](const PatchedCall& call) {
    // Sees the size that the body has left, also after an early return: 50 grew to 51, 500 was cut
    // to 100, and 4 + 1 + 2 makes 7.
    sizes.push_back(call.self.as<Ref<Bag>>()->SizeNow());
    return Value();
  });
  make<Bag>(50);
  make<Bag>(500);                  // leaves early
  make<Bag>(List<int>{1, 2}, -1);  // leaves early in one line
  make<Bag>(List<int>{1, 2}, 4);
  EXPECT_EQ(sizes, (std::vector<int>{51, 100, -1, 7}));
}

TEST_F(Weave, TasksCanBeReplacedAndCallTheirOriginal) {
  TestClock time;
  int result = 0;
  auto wait = [&](int frames) {
    start([&result, bag = bag, frames]() -> Task<> { result = co_await bag->Wait(frames); }, Keep{bag});
  };
  patch("Game.Models.Bag", "Wait", [](const PatchedCall&) { return 5; });
  wait(3);
  // A replacement that returns a plain value finishes the task at once, without a frame passing.
  EXPECT_EQ(result, 5);

  // The arguments given here replace those of the caller, so the wait takes two frames and not the
  // one asked for.
  patch("Game.Models.Bag", "Wait", [](const PatchedCall& call) { return call.original({2}); });
  wait(1);
  time.frame();
  // After one frame the old 5 must still be there. With the caller's own argument, the result
  // would have arrived by now.
  EXPECT_EQ(result, 5);
  time.frames(2);
  EXPECT_EQ(result, 10);

  bool failed = false;
  patch("Game.Models.Bag", "Fail", [](const PatchedCall& call) { return call.original(); });
  start(
      [&failed, bag = bag]() -> Task<> {
        try {
          // Fail throws after a frame, so the exception has to travel through the replaced task to
          // this co_await.
          co_await bag->Fail();
        } catch (const Failure&) {
          failed = true;
        }
      },
      Keep{bag});
  time.frames(3);
  EXPECT_TRUE(failed);
}

TEST_F(Weave, WhatAMethodMayChangeIsLentDuringItsCall) {
  Value kept;
  // Keeps the argument beyond the call on purpose, to see what becomes of it.
  patch("Game.Models.Bag", "Array", [&](const PatchedCall& call) { return kept = call.arguments[0], 1; });
  patch("Game.Models.Bag", "Each", [](const PatchedCall& call) {
    call.arguments[0].as<Ref<Function>>()->call({41});
    return call.original({call.arguments[0], nullptr});
  });
  int sum = 0;
  bag->Each({bag, [&sum](int value) { sum += value; }});
  // The replacement calls the action with 41, and the original calls it with the bag's size, 10.
  EXPECT_EQ(sum, 41 + 10);
  int values[3] = {}, row[2] = {};
  bag->Array(values, row, nullptr);
  // The array was lent for the length of the call, so reading it later must fail and not touch
  // memory of the caller.
  EXPECT_THROW(kept.as<Ref<Lent>>()->variable.read(), Failure);
}

TEST_F(Weave, AnOriginalChangesTheVariablesOfItsCaller) {
  patch("Game.Models.Bag", "Fill", [](const PatchedCall& call) {
    auto sum = call.arguments[1].as<Ref<Lent>>();
    // Writes through to the caller's sum before the original runs: 1 becomes 101, and the sizes 1
    // and 2 bring it to 104.
    sum->variable.write(sum->variable.read().as<int>() + 100);
    return call.original();
  });
  List<int> sizes;
  int sum = 1;
  bag->Fill(sizes, sum);
  EXPECT_EQ(sizes, (List<int>{1, 2}));
  EXPECT_EQ(sum, 104);

  patch("Game.Models.Bag", "Swap", [](const PatchedCall& call) { return call.original(); });
  Ref<Bag> other;
  bag->Swap(other);
  EXPECT_EQ(other, bag);
}

TEST_F(Weave, MethodsAreCalledByNameWhateverTheirAccess) {
  EXPECT_EQ(callMethod(bag, "Add", {2, 3}), Value(16));
  // The kind of the arguments chooses the overload: text gives its length, and the fraction below
  // goes to the float version.
  EXPECT_EQ(callMethod(bag, "Add", {"four"}), Value(4));
  EXPECT_EQ(callMethod(bag, "Add", {0.5}), Value(1.0));
  EXPECT_EQ(callMethod(bag, "Secret", {1}), Value(2));
  EXPECT_EQ(callMethod(bag, "Item", {7}).as<Ref<Item>>()->id, 7);
  EXPECT_EQ(callMethod(Game::makeLocal(), "Twice", {4}), Value(8));
  // Here the number of arguments decides between the two versions of Points.
  EXPECT_EQ(callMethod(make<Game::Score>(), "Points", {4}), Value(12));
  EXPECT_EQ(callMethod(make<Game::Score>(), "Points"), Value("none"));
  EXPECT_EQ(callStatic("Game.Models.Bag", "Count", {1}), Value(2));
  auto hidden = make<Game::Models::Hidden>();
  EXPECT_EQ(callMethod(bag, "Pass", {hidden}).object(), hidden.object());
  // An object of the wrong class must be refused, not passed on as if it were a Hidden.
  EXPECT_THROW(callMethod(bag, "Pass", {make<Item>()}), Failure);
  EXPECT_THROW(callMethod(bag, "Missing"), Failure);
  EXPECT_THROW(callMethod(bag, "Secret", {"text"}), Failure);
  EXPECT_EQ(callMethod(bag, "Secret", {1, 2}), Value(2)) << "the surplus is left out";
  EXPECT_THROW(callMethod(Value(), "Secret", {1}), Failure);
}

}  // namespace
