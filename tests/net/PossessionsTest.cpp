// What players own, and what the demo server does with it when a request succeeds.
#include "demo/server/features/clans.h"
#include "demo/server/features/equipment.h"
#include "demo/server/tables.h"

#include <gtest/gtest.h>

namespace demo {
namespace {

constexpr int64_t minute = 60, hour = 60 * minute, dayLong = 24 * hour;  // as time passes in tests

struct PossessionsTest : testing::Test {
  World world;
  Account& player = world.accountBy("uuid", "one");
  json::array told;  // of the last request, what the client hears beside the reply

  PossessionsTest() {
    world.clock = [] { return int64_t(1'715'767'200'000); };  // 10:00 UTC
    logIn();
  }
  json::value ask(int protocol, json::object fields = {}) {
    Call call(world, &player, std::move(fields));
    json::value reply = call.answer(protocol);
    told = call.chunks();
    return reply;
  }
  void logIn() { ask(ProtocolIds::ACCOUNT_LOGIN, {{"authType", 1}, {"uuid", player.id()}}); }

  json::object& own(json::object piece) {
    return player.list("equipments").emplace_back(std::move(piece)).as_object();
  }
  int64_t inBag(int64_t item) {
    auto* stack = findBy(player.list("items"), "configId", item);
    return stack ? whole(*stack, "amount") : 0;
  }
};

// Selling

TEST_F(PossessionsTest, WhoSellsAPieceKeepsWhatWasInIt) {
  enum Item { Whetstone = 11101, FineWhetstone = 11102, Ruby = 11303, LostSinceThen = 99999 };
  player.list("items").clear();
  json::object piece = newPiece(world, 1021);
  piece["enhanceLevel"] = 11;
  for (int jewel : {int(Ruby), 0, int(Ruby), int(LostSinceThen)})
    piece["sockets"].as_array().push_back({{"shape", 1}, {"item", jewel}, {"itemLevel", 3}});
  const json::object sale{{"id", piece["id"]}, {"amount", 1}};

  for (const char* reason : {"forLock", "forEquip"}) {
    own(piece)[reason] = true;
    json::object before = player.data;
    EXPECT_THROW(ask(ProtocolIds::SELL_ITEM, sale), Refusal) << reason;
    EXPECT_EQ(player.data, before) << reason;
    player.list("equipments").pop_back();
  }
  own(piece);
  int64_t coins = player.number("coin");
  ask(ProtocolIds::SELL_ITEM, sale);
  EXPECT_EQ(player.number("coin"), coins + 180);
  EXPECT_EQ(inBag(Whetstone), 20);
  EXPECT_EQ(inBag(FineWhetstone), 3);
  EXPECT_EQ(inBag(Ruby), 2);
  EXPECT_EQ(player.list("items").size(), 3);
  EXPECT_TRUE(std::ranges::any_of(told, [](const json::value& change) {
    return change.at("chunk") == int(ChunkType::CHUNK_TYPE_ITEM) &&
           change.at("data").at("configId") == int(Ruby);
  }));
}

// What waits for the player

TEST_F(PossessionsTest, ChestsOfADayThatNobodyOpenedComeByMail) {
  enum { ForAll = 5, ForVips = 6 };  // each holds 100 gems
  struct {
    const char* who;
    int64_t vipFor, away;
    bool staysOnline;
    int64_t gems;
  } cases[] = {
      {"comes back the next day", 0, 14 * hour, false, 100},
      {"plays on over midnight", 0, 14 * hour, true, 100},
      {"was a VIP then", hour, 5 * dayLong, false, 200},
      {"is still there", 0, hour, true, 0}};
  for (auto& [who, vipFor, away, staysOnline, gems] : cases) {
    player.hidden["mails"] = player.hidden["mailsOnTheirWay"] = json::array();
    player.flags()["vipTime"] = vipFor ? world.now() + vipFor * 1000 : 0;
    player.dayFlags()["dayMissionScoreRewards"] = {
        {{"id", 1}, {"isClaim", true}},
        {{"id", int(ForAll)}, {"isClaim", false}},
        {{"id", int(ForVips)}, {"isClaim", false}}};
    world.pass(away);
    for (int twice = 0; twice < 2; ++twice)
      if (staysOnline)
        ask(ProtocolIds::HEARTBEAT_SYNC);
      else
        logIn();
    int64_t waiting = 0;
    json::value letters = ask(ProtocolIds::MAIL_GETLIST);
    for (const json::value& letter : letters.as_array())
      for (const json::value& gift : letter.at("extra").as_array())
        if (gift.at("id") == int(Currency::GEM)) waiting += gift.at("amount").as_int64();
    EXPECT_EQ(waiting, gems) << who;
    world.pass(dayLong - (away % dayLong));  // 10:00 again
    logIn();
  }
}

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

TEST_F(PossessionsTest, WhoLosesHisClanDuringAHuntHasHuntedForAllThat) {
  Clan clan = Clan::found(world, world.accountBy("uuid", "president"), "Hunters", 1, 1);
  clan.setLevel(Clan::HuntingGround, 1);
  openHunt(clan, *findRow("ClanHunting", 1));

  clan.admit(player);
  ask(ProtocolIds::CLAN_PRIVATE_HUNTING_REQUEST, {{"configId", 1}});
  clan.dismiss(player);
  json::value won = ask(ProtocolIds::CLAN_PRIVATE_HUNTING_RESULT, {{"result", 1}});
  EXPECT_FALSE(won.at("awardList").as_array().empty());

  clan.admit(player);
  ask(ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, {{"huntingId", 1}, {"level", 1}});
  clan.dismiss(player);
  std::string hunters = clan.id();
  Clan::found(world, player, "Leavers", 1, 1);
  ask(ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, {{"damageData", 100}});
  const json::value& boss = Clan::withId(world, hunters)->record.at("latestClanBossData");
  EXPECT_EQ(boss.at("hurtData").at(player.id()), 100);
}

}  // namespace
}  // namespace demo
