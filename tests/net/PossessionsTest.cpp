// What players own, and what the demo server does with it when a request succeeds.
#include "demo/server/feature.h"
#include "demo/server/tables.h"

#include <gtest/gtest.h>

namespace demo {
namespace {

constexpr int64_t minute = 60, hour = 60 * minute, dayLong = 24 * hour;  // as time passes in tests

struct PossessionsTest : testing::Test {
  World world;
  Account& player = world.accountBy("uuid", "one");

  PossessionsTest() {
    world.clock = [] { return int64_t(1'715'767'200'000); };  // 10:00 UTC
    logIn();
  }
  json::value ask(int protocol, json::object fields = {}) {
    Call call(world, &player, std::move(fields));
    return call.answer(protocol);
  }
  void logIn() { ask(ProtocolIds::ACCOUNT_LOGIN, {{"authType", 1}, {"uuid", player.id()}}); }
};

TEST_F(PossessionsTest, AnUnfinishedPieceOfWorkGoesOnAfterACollection) {
  constexpr int rotisserie = int(BUILD_CATEGORY::ROTISSERIE);
  json::object& build = *findBy(player.list("builds"), "configId", rotisserie);
  build["level"] = 1;  // brings two an hour, and holds 15
  build["status"] = 0;
  build["timeAt"] = world.now();
  auto collect = [&](int64_t after) {
    world.pass(after);
    return whole(ask(ProtocolIds::COLLECT_RESOURCE, {{"id", rotisserie}}).as_object(), "count");
  };
  int64_t energy = 0;
  for (int i = 0; i < 20; ++i) energy += collect(9 * minute);
  EXPECT_EQ(energy, 6);
  EXPECT_EQ(collect(dayLong), 15);
  EXPECT_EQ(collect(29 * minute), 0) << "a full one has stood still";
  EXPECT_EQ(collect(minute), 1);
}

// What the player has chosen

TEST_F(PossessionsTest, ATeamThatWasChosenForTheArenaStaysThere) {
  enum Team { Stages = 1, Attackers = 2, Guards = 3 };
  auto save = [&](Team team, int members) {
    std::string ids, places;
    for (int i = 0; i < members; ++i) {
      ids += std::string(i ? "," : "") + player.list("heros").at(size_t(i)).at("id").as_string().c_str();
      places += std::string(i ? "," : "") + std::to_string(i + 1);
    }
    ask(ProtocolIds::BATTLE_DEPLOY, {{"posType", int(team)}, {"heroIds", ids}, {"heroPoses", places}});
  };
  save(Attackers, 4);  // as each match begins: the same that he has for the stages
  save(Guards, 3);
  save(Stages, 3);  // happens to be that of the guards
  save(Stages, 1);
  EXPECT_EQ(player.list("pvpGuardPos").size(), 3);
  EXPECT_EQ(player.list("pvpAttackPos").size(), 1);
}

}  // namespace
}  // namespace demo
