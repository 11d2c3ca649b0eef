// What players own, and what the demo server does with it when a request succeeds.
#include "demo/server/features/clans.h"
#include "demo/server/features/equipment.h"
#include "demo/server/tables.h"

#include <gtest/gtest.h>

namespace demo {
namespace {

// In seconds, which is what world.pass takes. World.now() and the stored times are in
// milliseconds, hence the factors of 1000 below.
constexpr int64_t minute = 60, hour = 60 * minute, dayLong = 24 * hour;  // as time passes in tests

struct PossessionsTest : testing::Test {
  World world;
  Account& player = world.accountBy("uuid", "one");
  json::array told;  // of the last request, what the client hears beside the reply

  PossessionsTest() {
    // The clock is fixed, so real time has no part in the results, and 14 hours from here end
    // exactly at midnight UTC.
    world.clock = [] { return int64_t(1'715'767'200'000); };  // 10:00 UTC
    logIn();
  }
  // Answers one request as this player. A Refusal passes through to the test and leaves told as
  // the request before it had set it.
  json::value ask(int protocol, json::object fields = {}) {
    Call call(world, &player, std::move(fields));
    json::value reply = call.answer(protocol);
    told = call.chunks();
    return reply;
  }
  void logIn() { ask(ProtocolIds::ACCOUNT_LOGIN, {{"authType", 1}, {"uuid", player.id()}}); }

  // The reference points into the player's array, which may move when it grows, so take what is
  // needed from it before calling own again.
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
  // Two rubies, an empty socket and an item that the tables don't know. Only the rubies may come
  // back, so the bag ends with three stacks: two kinds of whetstone and the rubies.
  for (int jewel : {int(Ruby), 0, int(Ruby), int(LostSinceThen)})
    piece["sockets"].as_array().push_back({{"shape", 1}, {"item", jewel}, {"itemLevel", 3}});
  const json::object sale{{"id", piece["id"]}, {"amount", 1}};

  // Either mark alone must stop the sale and leave the player's data untouched. The mark is set on
  // the stored copy, so piece itself stays clean for the next round and for the sale that
  // succeeds.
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

// Another weapon

struct ChangedWeaponTest : PossessionsTest {
  enum Weapon { Sword = 1, Shield = 4, Orb = 8 };
  enum Job { Warrior = 1, Berserker = 2, Lancer = 10, Priest = 22, Archon = 24 };

  /// One of the first heroes.
  json::object& heroWith(Weapon weapon, int practised = 2) {
    json::object& hero = *findBy(player.list("heros"), "mainWeapon", weapon);
    player.data["level"] = hero["level"] = 5;
    hero["weaponProficiencies"].at(0).at("occLevel") = practised;
    return hero;
  }
  void take(json::object& hero, Job job) {
    // The jobs of a weapon are numbered in threes, so the category comes out as the weapon's own
    // number: Lancer gives (10 - 1) / 3 + 1 = 4, the shield, and both Priest and Archon give 8,
    // the orb.
    ask(ProtocolIds::HERO_JOB_TRANSFER,
        {{"heroId", hero["id"]}, {"jobId", int(job)}, {"jobCategory", (job - 1) / 3 + 1}});
  }
  // Looked up anew on each call, because a change of job replaces the id in the hero's first place
  // and may add a piece to the list.
  json::object& weaponOf(json::object& hero) {
    return *player.find("equipments", hero["equipmentIds"].at(0).as_string());
  }
  /// By their slots.
  std::map<int64_t, int64_t> carried(json::object& hero, const char* set = "skills") {
    std::map<int64_t, int64_t> skills;
    for (const json::value& each : hero[set].as_array())
      skills[each.at("equipPos").as_int64()] = each.at("id").as_int64();
    return skills;
  }
  using Skills = std::map<int64_t, int64_t>;
};

TEST_F(ChangedWeaponTest, WhoComesBackToItFindsHisOwn) {
  json::object& hero = heroWith(Sword);
  const json::value sword = weaponOf(hero)["id"];
  own(newPiece(world, 1051));  // a much stronger one, which he has left in the bag
  size_t pieces = player.list("equipments").size();
  // The first round has to create a shield, the second has to find that same one again, so the
  // count is pieces + 1 both times. On the way back the old sword must win over the stronger one
  // in the bag.
  for (int round = 0; round < 2; ++round) {
    take(hero, Lancer);
    EXPECT_EQ(weaponOf(hero)["configId"], 4011);
    EXPECT_EQ(weaponOf(hero)["ownerHero"], hero["id"]);
    EXPECT_EQ(player.list("equipments").size(), pieces + 1) << "one new shield is enough";
    take(hero, Warrior);
    EXPECT_EQ(weaponOf(hero)["id"], sword);
    EXPECT_EQ(weaponOf(hero)["forEquip"], true);
  }
}

TEST_F(ChangedWeaponTest, OfThoseThatNobodyWearsHeTakesTheStrongest) {
  json::object& hero = heroWith(Shield);
  own(newPiece(world, 1041));
  json::object& enhanced = own(newPiece(world, 1031));
  enhanced["enhanceLevel"] = 10;
  // Copied now, because the next call of own may move the array and leave enhanced dangling.
  const json::value strongest = enhanced["id"];
  json::object& taken = own(newPiece(world, 1051));
  taken["forEquip"] = true;
  taken["ownerHero"] = "somebody";
  // Three swords could be taken: 1041 as it is, 1031 enhanced to 10, and 1051, which another hero
  // wears. The second must win, so enhancement counts towards strength and a worn piece is no
  // candidate.
  take(hero, Warrior);
  EXPECT_EQ(weaponOf(hero)["id"], strongest);
}

TEST_F(ChangedWeaponTest, ChosenSkillsStayWithinAWeaponAndWaitForIt) {
  json::object& hero = heroWith(Sword);
  auto carry = [&](int skill, int slot, int team) {
    ask(ProtocolIds::HERO_SKILL_CHANGE,
        {{"heroId", hero["id"]}, {"skillId", skill}, {"position", slot}, {"type", 1}, {"posType", team}});
  };
  // Puts 2012 into slot 4 of the guards' set only. It has to be there again after a turn with the
  // shield and a change between two sword jobs.
  carry(2012, 4, 3);
  for (Job other : {Lancer, Warrior, Berserker}) take(hero, other);
  EXPECT_EQ(carried(hero, "pvpGuardSkills"), (Skills{{1, 1001}, {2, 2011}, {3, 2021}, {4, 2012}}));
  take(hero, Lancer);
  EXPECT_EQ(carried(hero), (Skills{{1, 1004}, {2, 2101}})) << "nothing that needs a sword";
}

TEST_F(ChangedWeaponTest, FreeSlotsGetWhatTheNewJobOffersAndHisTalentsInIt) {
  json::object& hero = heroWith(Orb, 3);
  // The hero goes through both jobs first, so that 2241 is among his unlocked skills when its
  // talent is set below.
  take(hero, Archon);
  take(hero, Priest);
  findBy(hero["unlockSkills"].as_array(), "id", 2241)->at("enhanceLevelList") = json::array{1};
  // Slot 2 is left free between two skills that he keeps. Becoming an Archon must fill it with
  // 2241 and bring along the talent list [1] from unlockSkills, without moving the others.
  for (const char* set : {"skills", "pvpAttackSkills", "pvpGuardSkills"})
    hero[set] = {{{"id", 1008}, {"equipPos", 1}}, {{"id", 2222}, {"equipPos", 3}}};
  take(hero, Archon);
  EXPECT_EQ(carried(hero), (Skills{{1, 1008}, {2, 2241}, {3, 2222}})) << "not a second great one";
  EXPECT_EQ(findBy(hero["skills"].as_array(), "id", 2241)->at("enhanceLevelList"), (json::array{1}));
}

// What waits for the player

TEST_F(PossessionsTest, ChestsOfADayThatNobodyOpenedComeByMail) {
  enum { ForAll = 5, ForVips = 6 };  // each holds 100 gems
  // Times are in seconds from 10:00. The VIP's hour is long over when he returns after five days,
  // yet he gets both chests, 200 gems, because he was a VIP on the day he earned them. The chest
  // already claimed adds nothing to any sum.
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
    // Letters of the case before would otherwise be added to this one's gems.
    player.hidden["mails"] = player.hidden["mailsOnTheirWay"] = json::array();
    player.flags()["vipTime"] = vipFor ? world.now() + vipFor * 1000 : 0;
    player.dayFlags()["dayMissionScoreRewards"] = {
        {{"id", 1}, {"isClaim", true}},
        {{"id", int(ForAll)}, {"isClaim", false}},
        {{"id", int(ForVips)}, {"isClaim", false}}};
    world.pass(away);
    // The second time must not send the same chests again.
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
    // After 14 hours this passes 10 more, after five whole days another 24 hours. The login lets
    // the server see the new day before the next case writes its flags.
    world.pass(dayLong - (away % dayLong));  // 10:00 again
    logIn();
  }
}

TEST_F(PossessionsTest, TimeInWhichNoEnergyWasMissingBringsNone) {
  constexpr int firstStage = 10101, period = 300;
  const int64_t full = player.number("maxEnergy");
  struct {
    const char* who;
    int64_t energy, heardOf;  // by the server, so many seconds ago
  } cases[] = {
      {"has just logged in", full, 0},
      {"wakes his device after days", full, 3 * dayLong},
      {"was given more than he can hold", full + 3, period - 1}};
  // Recovery has to count from the moment the stage took its energy, not from the older time
  // stored here. Counted from three days ago, 864 points would come at once; from 299 seconds ago,
  // one would come a second later.
  for (auto& [who, energy, heardOf] : cases) {
    player.data["curEnergy"] = energy;
    player.data["energySelfRecoveryTime"] = world.now() - heardOf * 1000;
    ask(ProtocolIds::BATTLE_PVE_ASK, {{"configId", firstStage}});
    int64_t left = player.number("curEnergy");
    // The stage has to cost more than the 3 points of surplus, or nothing would be missing and
    // nothing could recover.
    ASSERT_LT(left, full) << who;
    // The steps add up: nothing at 0 and at 299 seconds, one point at 300.
    for (auto [passed, more] : {std::pair(0, 0), {period - 1, 0}, {1, 1}}) {
      world.pass(passed);
      EXPECT_EQ(ask(ProtocolIds::ENERGY_SELF_RECOVERY).at("curEnergy"), left + more) << who;
    }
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
  // One unit takes 30 minutes, so most visits find none. The fourth, at 36 minutes, takes one and
  // must leave 6 minutes towards the next. In all, 180 minutes bring 6; if each visit dropped the
  // rest, they would bring none.
  for (int i = 0; i < 20; ++i) energy += collect(9 * minute);
  EXPECT_EQ(energy, 6);
  // A day would bring 48, but the building stops at 15. The time beyond that is lost, so the next
  // unit needs a full 30 minutes from this visit.
  EXPECT_EQ(collect(dayLong), 15);
  EXPECT_EQ(collect(29 * minute), 0) << "a full one has stood still";
  EXPECT_EQ(collect(minute), 1);
}

// What the player has chosen

TEST_F(PossessionsTest, ATeamThatWasChosenForTheArenaStaysThere) {
  enum Team { Stages = 1, Attackers = 2, Guards = 3 };
  // Sends the first so many heroes as two lists joined by commas, for three heroes with the places
  // "1,2,3". The player must own at least that many, or at() throws.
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
  // The guards were saved as a team of their own and keep their 3, even though the stages had the
  // same team for a while. The attackers were never set apart from the stages, so they follow them
  // down to 1.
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
  // The hunt began while he was a member, so its reward is still due after his dismissal.
  json::value won = ask(ProtocolIds::CLAN_PRIVATE_HUNTING_RESULT, {{"result", 1}});
  EXPECT_FALSE(won.at("awardList").as_array().empty());

  clan.admit(player);
  ask(ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, {{"huntingId", 1}, {"level", 1}});
  clan.dismiss(player);
  std::string hunters = clan.id();
  // With a new clan of his own there is a wrong place for the damage to go. It must still be
  // credited to the clan in which the hunt was started, which is why that id is kept above.
  Clan::found(world, player, "Leavers", 1, 1);
  ask(ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, {{"damageData", 100}});
  const json::value& boss = Clan::withId(world, hunters)->record.at("latestClanBossData");
  EXPECT_EQ(boss.at("hurtData").at(player.id()), 100);
}

}  // namespace
}  // namespace demo
