#include <gtest/gtest.h>
#include "engine/core/class_tables.h"
#include "engine/loop/test_clock.h"
#include "engine/script.h"

using namespace engine;

namespace Tests::Script {

enum class Job { Knight, Mage };

struct Hero : Object {
  std::string name = "Ann";
  int level = 3;
  float speed = 0.5f;
  Job job = Job::Knight;
  Vec3 place{1, 2, 3};
  List<int> skills{7, 8};
  Ref<Hero> friend_;
  int fixed = 1;
  using Object::markGone;
};

}  // namespace Tests::Script

ENGINE_CLASS(Tests::Script::Hero, (engine::Object),
             (name, level, speed, job, place, skills, (friend_, "friend"), (fixed, Access::ReadOnly)))
ENGINE_ENUM(Tests::Script::Job, (Knight, Mage))

namespace {

using Tests::Script::Hero;
using Tests::Script::Job;

struct LuaTest : testing::Test {
  LuaTest() {
    LuaSettings settings;
    settings.instructions = 5'000'000;
    settings.memory = 8 << 20;
    settings.loader = [this](const std::string& name) {
      auto text = modules.find(name);
      return text ? Opt<std::string>(*text) : Opt<std::string>();
    };
    lua = make<Lua>(settings);
    lua->set("hero", hero);
  }
  Value run(std::string_view text) { return lua->run(text, "test"); }
  std::string error(std::string_view text) {
    try {
      return "answered " + run(text).text();
    } catch (const Failure& failure) {
      return failure.what();
    }
  }

  Map<std::string, std::string> modules;
  Ref<Hero> hero = make<Hero>();
  Ref<Lua> lua;
};

TEST_F(LuaTest, ValuesKeepTheirKindOnTheWayThrough) {
  run("function same(...) return ... end");
  auto same = lua->function("same");
  for (const Value& value :
       {Value(), Value(true), Value(INT64_MIN), Value(2.0), Value(std::string("a\0b", 3)), Value(Values{}),
        Value(Values{1, Values{"x", 2.5}, hero}), Value(hero)}) {
    Value answer = same->call({value});
    EXPECT_EQ(answer, value) << value.text();
    EXPECT_EQ(answer.kind(), value.kind());
  }
  EXPECT_EQ(same->call({1, 2}), Value(Values{1, 2}));
  EXPECT_EQ(same->call({}), Value());
}

TEST_F(LuaTest, ScriptsReadAndWriteListedMembers) {
  EXPECT_EQ(
      run("return hero.name, hero.level, hero.speed, hero.job, hero.place.z, #hero.skills, hero.missing"),
      Value(Values{"Ann", 3, 0.5, 0, 3.0, 2, Value()}));
  run(R"(
    hero.name, hero.level, hero.speed, hero.job = "Bob", 4.0, 2, "Mage"
    hero.place = {x = 4, y = 5, z = 6}
    hero.skills = {1, 2, 3}
    hero.friend = hero
  )");
  EXPECT_EQ(hero->name, "Bob");
  EXPECT_EQ(hero->level, 4);
  EXPECT_EQ(hero->job, Job::Mage);
  EXPECT_EQ(hero->place, Vec3(4, 5, 6));
  EXPECT_EQ(hero->skills, (List<int>{1, 2, 3}));
  EXPECT_EQ(run("return hero.friend == hero and hero.friend.friend.name"), Value("Bob"));
  hero->friend_ = nullptr;

  for (auto text :
       {"hero.level = 'high'", "hero.missing = 1", "hero.fixed = 2", "hero.level = 2^40", "hero.name = nil"})
    EXPECT_TRUE(error(text).starts_with("test:1:")) << error(text);
  EXPECT_EQ(hero->level, 4);
}

TEST_F(LuaTest, UsingAGoneObjectIsAnError) {
  run("kept = hero");
  EXPECT_EQ(run("return alive(kept)"), Value(true));
  hero->markGone();
  EXPECT_EQ(run("return alive(kept)"), Value(false));
  EXPECT_NE(error("return kept.name").find("gone"), std::string::npos);
  EXPECT_NE(error("return kept:Run()").find("gone"), std::string::npos);
}

TEST_F(LuaTest, AScriptDoesNotKeepTheMemoryOfAGoneObject) {
  TestClock time;
  Weak<Hero> known = hero;
  std::exchange(hero, {})->markGone();
  time.frames(70);
  EXPECT_EQ(known.identity(), nullptr);
  EXPECT_NE(error("return hero.name").find("a gone Tests.Script.Hero"), std::string::npos);
}

TEST_F(LuaTest, ObjectsThatOnlyScriptsHoldEndWithTheGarbage) {
  TestClock time;
  int before = Object::alive();
  run("kept = {} for i = 1, 100 do kept[i] = class('Tests.Script.Hero')() end");
  EXPECT_GE(Object::alive(), before + 100);
  run("kept = nil");
  time.frames(200);
  EXPECT_EQ(Object::alive(), before);
}

TEST_F(LuaTest, ModulesComeFromTheLoaderAndRunOnce) {
  modules = {
      {"a", "count = (count or 0) + 1; local b = require('b'); return { value = b.value + 1 }"},
      {"b", "require('a'); return { value = 1 }"},
      {"broken", "error('no way')"},
      {"empty", "return {}"}};
  EXPECT_EQ(run("return require('a').value + require('a').value + count"), Value(5));
  EXPECT_EQ(run("require('empty').x = 1; return require('empty').x"), Value(1));
  for (int i = 0; i < 2; ++i)
    EXPECT_TRUE(error("require('broken')").starts_with("broken:1: no way\nstack traceback:"));
  EXPECT_NE(error("require('../etc/passwd')").find("no module '../etc/passwd'"), std::string::npos);
}

TEST_F(LuaTest, HostileChunksAreStopped) {
  static const std::pair<const char*, const char*> chunks[] = {
      {"while true do end", "too many instructions"},
      {"while true do pcall(function() while true do end end) end", "too many instructions"},
      {"local function f() return f() end f()", "too many instructions"},
      {"local c = coroutine.wrap(function() while true do end end) c()", "too many instructions"},
      {"while true do coroutine.wrap(function() while true do end end)() end", "too many instructions"},
      {"xpcall(function() while true do end end, function() while true do end end) while true do end", ""},
      {"for a in next, {}, nil, setmetatable({}, { __close = function() while true do end end }) do end",
       "too many"},
      {"coroutine.wrap(function() for a in rawlen, 'x', 1, setmetatable({}, { __close = function() while "
       "true do end end "
       "}) do while true do end end end)()",
       "too many"},
      {"local t = {} while true do t[#t + 1] = ('x'):rep(1000) .. #t end", "not enough memory"},
      {"return ('x'):rep(1 << 40)", ""},
      {"local function f() return f() + 1 end f()", ""},
      {"setmetatable({}, { __gc = function() while true do end end })", "no finalisers"},
      {"local t = {} t[1] = t return t", "nested too deeply"},
      {"local t = {1} for i = 1, 40 do t = {t, t} end log(t)", "too large"},
      {"return coroutine.create(print)", "cannot leave"},
      {"load('\\27Lua')()", ""},
      {"load(string.dump(print))", ""},
      {"getmetatable(hero).__gc(hero)", ""},
      {"return io.open('/etc/passwd')", ""},
      {"os.execute('true')", ""},
      {"debug.getregistry()", ""},
      {"dofile('/etc/passwd')", ""},
      {"package.loadlib('/lib/libc.so.6', '*')", ""},
      {"hero()", "cannot be called"},
      {"hero.name.x.y = 1", ""},
      {"error({})", "table"},
      {"error(setmetatable({}, { __tostring = function() error('again') end }))", ""},
      {"patch('Nowhere', 'f', print)", "no method Nowhere.f"},
      {"patch('Nowhere', 'f', 1)", "patch needs"},
      {"this is no lua", "syntax error"},
      {"getmetatable('').__tostring = function() while true do end end while true do end", "too many"},
  };
  for (auto [chunk, expected] : chunks) {
    std::string said = error(chunk);
    EXPECT_FALSE(said.starts_with("answered")) << chunk << said;
    EXPECT_NE(said.find(expected), std::string::npos) << chunk << ": " << said;
    EXPECT_EQ(run("return 1 + 1"), Value(2)) << chunk;
  }
  EXPECT_THROW(lua->run("\x1bLua\x54\x00", "bytecode"), Failure);
}

TEST_F(LuaTest, FunctionsOutliveTheirEnvironmentSilently) {
  run("function answer() return 5 end");
  auto answer = lua->function("answer");
  EXPECT_EQ(answer->call({}), Value(5));
  lua->close();
  EXPECT_EQ(answer->call({}), Value());
  EXPECT_EQ(lua->get("answer"), Value());
  lua = nullptr;
  EXPECT_EQ(answer->call({}), Value());
}

TEST_F(LuaTest, FailuresOfTheGameAreErrorsThatScriptsCanCatch) {
  struct Failing : Function {
    Value call(const Values& arguments) override {
      std::string held(100, 'x');  // must be freed although Lua leaves by a jump
      throw Failure("refused " + arguments.at(0).text());
    }
  };
  lua->set("fail", make<Failing>());
  EXPECT_EQ(run("local well, said = pcall(fail, 7) return well, said"), Value(Values{false, "refused 7"}));
  EXPECT_TRUE(error("fail(8)").starts_with("test:1: refused 8\nstack traceback:"));
  EXPECT_FALSE(error("fail()").starts_with("answered"));
}

}  // namespace
