#include <gtest/gtest.h>
#include "engine/loop/test_clock.h"
#include "engine/script.h"
#include "weave/samples/Bag.h"

using namespace engine;
using Game::Models::Bag;

namespace {

struct LuaPatches : testing::Test {
  Value run(std::string_view text) { return lua->run(text, "test"); }
  Ref<Lua> lua = make<Lua>();
  Ref<Bag> bag = make<Bag>(10);
};

TEST_F(LuaPatches, AScriptReplacesAMethodAndCallsItsOriginal) {
  run(R"(
    local original
    original = patch("Game.Models.Bag", "Add", function(self, count, ...)
      if type(count) == "string" then return #count * 100 end
      return original(self, count + 1, ...) + self:Secret(5)
    end)
  )");
  EXPECT_EQ(bag->Add(2, 1), 10 + 3 + 6);
  EXPECT_EQ(bag->Add("abc"), 300);
  run("unpatch('Game.Models.Bag', 'Add')");
  EXPECT_EQ(bag->Add(2, 1), 15);
}

TEST_F(LuaPatches, StaticsConstructorsAndTasksAreReplacedToo) {
  TestClock time;
  run(R"(
    local count
    count = patch("Game.Models.Bag", "Count", function(start) return count(start) * 10 end)
    made = 0
    patch("Game.Models.Bag", "Bag", function(self, size) made = made + self:SizeNow() end)
    local wait
    wait = patch("Game.Models.Bag", "Wait", function(self, frames) return wait(self, frames + 1) end)
  )");
  EXPECT_EQ(Bag::Count(1), 20);
  make<Bag>(7);
  EXPECT_EQ(lua->get("made"), Value(7));

  int result = 0;
  start([&result, bag = bag]() -> Task<> { result = co_await bag->Wait(1); }, Keep{bag});
  time.frame();
  EXPECT_EQ(result, 0);
  time.frames(2);
  EXPECT_EQ(result, 10);
}

TEST_F(LuaPatches, ArgumentsThatMayBeChangedArriveByReference) {
  run(R"(
    patch("Game.Models.Bag", "Fill", function(self, out, sum)
      out.value = {4, 5}
      sum.value = sum.value + 9
      kept = sum
    end)
    patch("Game.Models.Bag", "Each", function(self, action) action(6) end)
  )");
  List<int> sizes;
  int sum = 1, seen = 0;
  bag->Fill(sizes, sum);
  EXPECT_EQ(sizes, (List<int>{4, 5}));
  EXPECT_EQ(sum, 10);
  EXPECT_THROW(run("return kept.value"), Failure);
  bag->Each({bag, [&seen](int value) { seen = value; }});
  EXPECT_EQ(seen, 6);
}

TEST_F(LuaPatches, AFailingScriptFailsOnlyTheReplacedCall) {
  run("patch('Game.Models.Bag', 'Add', function(self) error('broken') end)");
  try {
    bag->Add(1, 1);
    FAIL();
  } catch (const Failure& failure) {
    EXPECT_TRUE(std::string(failure.what()).starts_with("test:1: broken\nstack traceback:"))
        << failure.what();
  }
  run("patch('Game.Models.Bag', 'Add', function(self) while true do end end)");
  EXPECT_THROW(bag->Add(1, 1), Failure);
}

TEST_F(LuaPatches, ClosingGivesEveryMethodBack) {
  run("patch('Game.Models.Bag', 'Add', function() return 0 end)");
  EXPECT_EQ(bag->Add(1, 1), 0);
  lua->close();
  EXPECT_EQ(bag->Add(1, 1), 11);
  EXPECT_THROW(run("return 1"), Failure);

  auto closing = make<Lua>();
  closing->set("closeAll", detail::toValue(Action<>{closing, [&] { closing->close(); }}));
  closing->run("patch('Game.Models.Bag', 'Add', function() closeAll() return 3 end)", "test");
  EXPECT_EQ(bag->Add(1, 1), 3);  // its own environment ends below it
  EXPECT_EQ(bag->Add(1, 1), 12);
}

TEST_F(LuaPatches, ScriptsUseObjectsListsAndCallbacks) {
  run(R"(
    function use(bag)
      local item = bag:Item(3)
      local heard = 0
      bag:Each(function(size) heard = size end)
      local sizes = bag:Sizes()
      return item:Name(), heard, #sizes, bag == bag:Itself(), class("Game.Models.Bag").Join("a", "b")
    end
  )");
  auto use = lua->function("use");
  EXPECT_EQ(use->call({bag}), Value(Values{"item 3", 10, 2, true, "ab"}));
  EXPECT_THROW(run("class('Game.Models.Bag').Missing()"), Failure);
  EXPECT_EQ(lua->function("missing"), nullptr);
}

}  // namespace
