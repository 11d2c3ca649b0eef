#include <gtest/gtest.h>
#include <thread>
#include "engine/loop/test_clock.h"
#include "engine/script.h"
#include "engine/script/variable.h"
#include "weave/samples/Bag.h"
#include "weave/samples/Camp.h"

using namespace engine;
using namespace Game::Camps;

namespace {

const bool modelsLast = addLastingType(typeName<Tent>());

struct Reach : testing::Test {
  Reach() { lua->set("camp", camp); }
  ~Reach() override {
    clearWorld();
    setLogEcho(true);
  }
  Value run(std::string_view text) { return lua->run(text, "test"); }
  std::string said(std::string_view text) {
    try {
      return run(text).text();
    } catch (const Failure& failure) {
      return failure.what();
    }
  }
  Ref<Lua> lua = make<Lua>();
  Ref<Camp> camp = make<Camp>();
};

TEST_F(Reach, EveryKindOfMemberAnswers) {
  const std::pair<const char*, const char*> lines[] = {
      {"camp.stone = camp.wood + camp.number return camp.stone, camp.secret_, camp.secret", "12, 42, 42"},
      {"local c = class('Game.Camps.Camp') return c.founded, class('Game.Camps').MostTents", "3, 12"},
      {"camp.season = 'Winter' return camp.season == class('Game.Camps.Season').Winter", "True"},
      {"camp.main.beds = 9 camp.tents[2].owner = 'Cid' return camp:Beds(camp.main), camp.tents[2].owner",
       "9, Cid"},
      {"return camp.spare == nil, camp.seen, camp:Beds{beds = 11}", "True, 4, 9, 11"},
      {"camp.names[30] = 'thirty' camp.names[10] = nil return camp.names[20], #camp.names", "twenty, 2"},
      {"local all = '' for key, name in pairs(camp.names) do all = all .. key .. name end return all",
       "20twenty30thirty"},
      {"camp.routes = {north = {1, 2}} camp.routes.south = {3} camp.routes.north = nil return "
       "camp.routes.south",
       "3"},
      {"return camp.bySeason.Winter.owner, camp:Names()[30], camp:Count{[5] = 'a', [7] = 'b'}",
       "Eve, thirty, 2"},
      {"camp.neighbour = camp return camp.neighbour == camp", "True"},
      {"camp.OnBell = function(n) rang = n end camp.OnBell(4) return rang", "4"},
      {"local n = 0 local function hear(text) n = n + #text end camp.called:add(hear) camp.called:add(hear) "
       "camp.called('abc') camp.called:remove(hear) camp.called('abc') return n",
       "3"},
      {"return camp:Guards(), camp:Guards(1), camp:Guards(nil), class('Game.Camps.Camp').Motto('get')",
       "6, 3, 6, get ready"},
      {"local usual = camp.Price camp.Price = function(n) return usual(n) + 1 end return camp.Price(2)",
       "21"},
      {"return camp:CountTents(function(tent) return tent.beds > 3 end), camp.model.beds", "1, 6"},
      {"return camp:Find(30)", "True, thirty, 1"},
      {"pitched = camp:Pitch() return camp:Size('ab\\0cd')", "5"},
      {"return camp:Size('ab', 7, nil)", "2"},
      {"camp.main.owner = nil return camp:Size(nil), camp.main.owner, camp:Flag() == nil", "0, , True"},
      {"return class('Game.Camps.Camp').Motto(nil, nil), class('Game.Camps.Camp').Motto('get', nil)",
       "be ready, get ready"},
      {"local from, to = camp:Booked(4) return from, to", "3, 7"},
      {"return pitched[1].beds, #pitched[1].owner", "5, 51"},
      {"return camp:Beds({}), camp:Beds({beds = 4})", "2, 4"},
      {"return camp:Weather('Storm'), camp:Weather('Season.Spring')", "wind, season"},
      {"local one = class('Game.Camps.Camp').Instance() one:Visits() return one.visits", "1"},
      {"return class('Game.Camps.IceCamp'){wood = 1}.wood, class('Game.Camps.Tent')().beds", "1, 2"},
      {"local count, sounds = camp:Hear{'dog', 'cat', 'dog'} camp.seen = {5, 5} return count, #sounds, "
       "camp.seen",
       "3, 3, 5"},
      {"camp.lamps = {7, 8, 9} return camp.lamps", "7, 8, 9"},
      {"camp.songs.Winter = function() sung = 1 end camp.songs.Winter() return sung", "1"},
      {"local node = class('engine.Node').create('a') node:setActive(false) return node:active(), node.name",
       "False, a"},
  };
  for (auto [line, answer] : lines) EXPECT_EQ(said(line), answer) << line;
}

TEST_F(Reach, OnlyTheOriginalAnswersANullPointer) {
  run("original = patch('Game.Camps.Camp', 'FindTent', function(self, beds) "
      "  if beds > 0 then return original(self, beds) end "
      "end)");
  EXPECT_EQ(camp->FindTent(2), &camp->main);
  EXPECT_EQ(camp->FindTent(5), nullptr);
  EXPECT_THROW(camp->FindTent(0), Failure);
}

TEST_F(Reach, SeveralResultsPassThroughAReplacement) {
  run("original = patch('Game.Camps.Camp', 'Booked', function(self, days) "
      "  local from, to = original(self, days) return from, to * 10 end)");
  EXPECT_EQ(camp->Booked(4).from, 3);
  EXPECT_EQ(camp->Booked(4).to, 70);
  run("patch('Game.Camps.Camp', 'Booked', function() return 1 end)");
  EXPECT_THROW(camp->Booked(4), Failure);
}

TEST_F(Reach, AScriptHandsOnATaskThatItHasStarted) {
  TestClock time;
  run("camp:Host(camp:Sleep())");
  time.frames(3);
  EXPECT_EQ(camp->nights, 1);
}

TEST_F(Reach, AReplacementThatOnlyCallsTheOriginalChangesNothing) {
  TestClock time;
  run(R"(
    for _, name in ipairs{"Beds", "Burn", "Cost", "Find", "Hear", "Host", "Lacks", "Names", "Pitch", "Seat"} do
      local original
      original = patch("Game.Camps.Camp", name, function(...) return original(...) end)
    end
    for _, name in ipairs{"Instance", "Visits"} do
      local original
      original = patch("Game.Camps.Single", name, function(...) return original(...) end)
    end
  )");
  EXPECT_EQ(camp->Beds<char>(), 1);
  EXPECT_EQ(camp->Burn(std::make_unique<int>(2)), 3);
  EXPECT_EQ(camp->Cost(Season::Winter), 41);
  EXPECT_EQ(camp->Cost(4), 40);
  EXPECT_TRUE(camp->Lacks(nullptr));
  EXPECT_EQ(&camp->Names(), &camp->names);
  EXPECT_EQ(camp->Pitch()[0].owner.size(), 51);
  EXPECT_EQ(camp->Seat({{"Ann", 3}, {"Bob", 8}}), 8);
  EXPECT_EQ(Camp::Instance()->Visits(), 1);
  Set<std::string> sounds{"dog"};
  EXPECT_EQ(camp->Hear(sounds), 2);
  EXPECT_TRUE(sounds.has("owl"));
  camp->Host(camp->Sleep());
  time.frames(3);
  EXPECT_EQ(camp->nights, 1);
}

TEST_F(Reach, AnOriginalServesOtherObjectsAndLaterCalls) {
  auto other = make<Camp>();
  lua->set("other", other);
  run("visits = patch('Game.Camps.Single', 'Visits', function(self) "
      "  later = function() return visits(self) end "
      "  return visits(other) end)");
  EXPECT_EQ(camp->Visits(), 1);
  EXPECT_EQ(other->visits, 1);
  EXPECT_EQ(said("return later()"), "1");
  EXPECT_EQ(camp->visits, 1);
}

TEST_F(Reach, AnAnswerByReferenceOutlivesTheLoopThatWalksThroughIt) {
  run("patch('Game.Camps.Camp', 'Names', function(self) return {[1] = 'a', [2] = 'b'} end)");
  int found = 0;
  for (const auto& name : camp->Names()) found += camp->Names().has(name.key);
  EXPECT_EQ(found, 2);
}

TEST_F(Reach, AnObjectThatNobodySharesIsLentForTheCall) {
  run("patch('Game.Camps.Camp', 'WoodOf', function(self, other) "
      "  kept, keeper, part = other, self, other.main "
      "  stored = pcall(function() home.neighbour = other end) "
      "  return other.wood + self.wood end)");
  lua->set("home", camp);
  {
    Camp passing;
    std::vector<Camp> camps(2);
    EXPECT_EQ(camps[0].WoodOf(&passing), 10);
  }
  EXPECT_EQ(
      said("return stored, alive(kept), alive(keeper), pcall(function() return part.beds end)").substr(0, 26),
      "False, False, False, False");
  collectGarbage();
}

TEST_F(Reach, ScriptsMayKnowAnObjectBeforeItIsMade) {
  run("enter = patch('Game.Camps.Ranger', 'Enter', function(self) kept = self enter(self) end) "
      "leave = patch('Game.Camps.Ranger', 'Leave', function(self) leave(self) end)");
  make<Ranger>(*camp);
  EXPECT_EQ(camp->wood, 6) << "the script keeps it";
  run("kept = nil");
  collectGarbage();
  EXPECT_EQ(camp->wood, 5) << "its destructor calls the method as written";
  { Ranger passing(*camp); }
  EXPECT_EQ(camp->wood, 5);

  run("patch('Game.Camps.Ranger', 'Enter', function(self) kept = self error('x') end)");
  EXPECT_THROW(make<Ranger>(*camp), Failure);
  EXPECT_EQ(said("return alive(kept)"), "False");
  collectGarbage();
}

TEST_F(Reach, AQueryEndsWithWhatHeldIt) {
  run("patch('Game.Camps.Camp', 'CountTents', function(self, match) kept = match return match(self.main) and "
      "1 or 0 end)");
  EXPECT_EQ(camp->CountTents([](const Tent& tent) { return tent.beds == 2; }), 1);
  EXPECT_TRUE(said("kept(camp.main)").find("after its call has ended") != std::string::npos);
}

TEST_F(Reach, BadInputIsAnErrorThatSaysWhere) {
  run("tent = camp.tents[2] camp.names = {}");
  camp->tents.clear();
  const std::pair<const char*, const char*> lines[] = {
      {"camp:Size()", "Game.Camps.Camp.Size: it takes 1 arguments, not 0"},
      {"camp:Size({})", "Game.Camps.Camp.Size: value is list"},
      {"camp:Host(nil)", "Game.Camps.Camp.Host: value is none, wanted a task"},
      {"camp:Beds(camp)", "Game.Camps.Camp.Beds: value is Game.Camps.Camp, wanted Game.Camps.Tent"},
      {"camp:WoodOf(nil)", "Game.Camps.Camp.WoodOf: value is none"},
      {"camp:Find(1)", "Game.Camps.Camp.Find: "},
      {"camp.Size(1, 'a')", "calling Size of integer"},
      {"camp.number = 1", "Game.Camps.Camp.number: it can only be read"},
      {"camp.wood = {}", "Game.Camps.Camp.wood: value is list"},
      {"camp.season = 'Monsoon'", "has no Monsoon"},
      {"camp.OnBell = 3", "wanted a function"},
      {"camp.Price = nil", "wanted a function"},
      {"camp.Price = function() return 'dear' end camp.Price(1)", "value is text"},
      {"camp:CountTents(nil)", "Game.Camps.Camp.CountTents: value is none, wanted a function"},
      {"camp.awkward = {}", "cannot set"},
      {"camp.lamps = {1}", "wanted a list of 3"},
      {"camp.names.x = 'y'", "value is text"},
      {"camp.called(1)", "value is integer"},
      {"return camp.raw", "no value for scripts"},
      {"return tent.beds", "has left its list"},
      {"class('Game.Camps.Nowhere')", "there is no class"},
      {"class('Game.Camps.Lantern')()", "a node adds it"},
      {"local n = class('engine.Node').create('a') class('engine').destroyNow(n) "
       "class('engine.Node').create('b', n)",
       "engine.Node.create: argument 2 is a gone engine.Node"},
  };
  for (auto [line, part] : lines)
    EXPECT_NE(said(line).find(part), std::string::npos) << line << ": " << said(line);
}

TEST_F(Reach, AnInheritedMethodIsReplacedForTheSubclassAlone) {
  run(R"(
    local base, winter
    winter = patch("Game.Camps.WinterCamp", "Guards", function(self, shifts) return winter(self, shifts) + 100 end)
    function patchBase() base = patch("Game.Camps.Camp", "Guards", function(self) return base(self) + 10 end) end
    patch("Game.Camps.IceCamp", "Visits", function() return -1 end)
  )");
  auto ice = make<IceCamp>();
  EXPECT_EQ(camp->Guards(), 6);
  EXPECT_EQ(ice->Guards(), 106);
  EXPECT_EQ(ice->Visits() + camp->Visits(), 0);
  run("patchBase()");
  EXPECT_EQ(ice->Guards(), 116);
  run("unpatch('Game.Camps.WinterCamp', 'Guards')");
  EXPECT_EQ(ice->Guards(), 16);
}

TEST_F(Reach, AComponentGetsAHookThatItLacks) {
  TestClock time;
  Node::create("lantern")->add<Lantern>();
  time.frames(2);
  run("frames = 0 local f f = patch('Game.Camps.Lantern', 'onFrame', function(self) f(self) frames = frames "
      "+ 1 end)");
  time.frames(3);
  EXPECT_EQ(lua->get("frames"), Value(3));
}

TEST_F(Reach, AnOriginalRefusesAScriptsNilForAPointer) {
  run("original = patch('Game.Camps.Camp', 'WoodOf', function(self) return original(self, nil) end)");
  for (const char* line : {"original(camp, nil)", "camp:WoodOf(camp)"})
    EXPECT_NE(said(line).find("Game.Camps.Camp.WoodOf: "), std::string::npos) << line << ": " << said(line);
}

TEST_F(Reach, OtherThreadsRunTheOriginal) {
  run("patch('Game.Camps.Camp', 'Motto', function() return 'replaced' end)");
  std::string motto;
  std::thread([&] { motto = Camp::Motto(); }).join();
  EXPECT_EQ(motto, "be ready");
  EXPECT_EQ(Camp::Motto(), "replaced");
}

TEST_F(Reach, AFailureBehindAConstructorLeavesTheObjectWhole) {
  setLogEcho(false);
  run("patch('Game.Models.Item', 'Item', function(self) kept = self error('x') end)");
  make<Game::Models::Item>(8);
  EXPECT_EQ(said("return kept.id"), "8");
}

}  // namespace
