/*
 * Runs the demo server inside the test and talks to it with the client's own network code. The
 * fixture runs its tests twice, with and without encryption: it starts a server and connects, and
 * ask() then posts a request and blocks until it ends. Through visit() a test reaches the world
 * behind the server, to set up a situation or to check what a request changed. The tests without
 * the fixture work on servers, worlds and data files directly, and the last one checks how
 * versions are compared.
 */
#include "demo/server/server.h"

#include "config/GameConfigMgr.h"
#include "demo/server/features/clans.h"
#include "demo/server/features/equipment.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"
#include "demo/server/world.h"
#include "engine/net.h"
#include "net/GameServer.h"
#include "net/NetworkModel.h"
#include "net/ProtocolIds.h"
#include "net/records/Account.h"
#include "tests/support/net/NetTest.h"

#include <sys/stat.h>
#include <unistd.h>

#include <boost/json.hpp>
#include <fstream>

namespace Kiv {
namespace {

namespace Ids = Game::ProtocolIds;

// Keeps the data of the last good reply and the way the last request ended. A refused request
// leaves the old data in place, so look at end before trusting data.
struct Player : NetworkModel {
  JsonValue data;
  int ends = 0;
  RequestEnd end{};

  void Ask(int protocol, KivForm form) {
    Post(protocol, std::move(form), {this, [this](const JsonValue& reply) { data = reply; }},
         {this, [this](RequestEnd how) {
            end = how;
            ++ends;
          }});
  }
};

struct DemoServerTest : NetTest, testing::WithParamInterface<bool> {
  // Without keys, server and client talk in the clear. Declared before the server, which takes the
  // keys as it is built.
  std::optional<demo::Keys> keys = GetParam() ? std::optional(demo::Keys::generate()) : std::nullopt;
  demo::Server server{{.keys = keys}};
  Ref<Player> player = make<Player>();

  DemoServerTest() {
    // The counting must start before Connect, or the message could be missed and the wait below
    // would run out.
    count(GameNotifyIds::NETWORK_CONNECTED);
    if (keys) http()->Setup({keys->publicKey, keys->privateKey, keys->signatureSalt, "1.0", "EU"});
    http()->Connect("127.0.0.1", server.port(), false);
    waitFor([&] { return (*heard)[GameNotifyIds::NETWORK_CONNECTED] == 1; });
  }
  RequestEnd ask(int protocol, KivForm form = {}) {
    int before = player->ends;
    player->Ask(protocol, std::move(form));
    EXPECT_TRUE(waitFor([&] { return player->ends > before; }));
    return player->end;
  }
  // The uuid is empty and the device stands as proof: the first call makes a new player, and a
  // later call from the same device finds him again.
  RequestEnd logIn() {
    return ask(
        Ids::ACCOUNT_LOGIN, {"uuid", "", "deviceId", "dev", "authType", 8, "authId", "dev", "authToken", ""});
  }
};

INSTANTIATE_TEST_SUITE_P(Encrypted, DemoServerTest, testing::Bool());

TEST_P(DemoServerTest, APlayerLogsInAndTakesAName) {
  EXPECT_EQ(http()->Encrypt, GetParam());
  EXPECT_EQ(ask(Ids::RENAME, {"newname", "early"}), RequestEnd::Refused);
  ASSERT_EQ(logIn(), RequestEnd::Success);
  std::string id = textOf(member(player->data, "uuid"));
  EXPECT_NE(http()->Token(), "");

  // These hold what could break on the way: separators and escapes of a form, characters beyond
  // ASCII, quotes, a backslash, a line break, and a lone percent sign.
  for (std::string name : {"a&b=c+d%20 e", "Ünï 名前 🙂", "\"quoted\"\\\n", "100%"}) {
    EXPECT_EQ(ask(Ids::RENAME, {"newname", name}), RequestEnd::Success);
    server.visit([&](demo::World& world) {
      EXPECT_EQ(std::string(world.accounts().at(id).data.at("name").as_string()), name);
      // Leaves the counters as empty objects; the login below must cope with that and find the
      // same player.
      for (const char* counters : {"flags", "dayFlags"})
        world.accounts().at(id).data[counters].emplace_object();
    });
  }
  ASSERT_EQ(logIn(), RequestEnd::Success);
  EXPECT_EQ(textOf(member(player->data, "uuid")), id);
}

TEST_P(DemoServerTest, ARequestSentTwiceCountsOnce) {
  ASSERT_EQ(logIn(), RequestEnd::Success);
  Ref<Networking::HttpRequest> sent;
  struct Keep : Object {
    Ref<Networking::HttpRequest> request;
  };
  auto keep = make<Keep>();
  http()->Send(
      Ids::RENAME, {"newname", "once"},
      {keep, [k = keep.raw()](Networking::HttpResponse& response) { k->request = response.Request; }});
  ASSERT_TRUE(waitFor([&] { return bool(keep->request); }));
  // Changes the name without a request. Were the repeated request carried out again, it would put
  // "once" back and the check would see it.
  auto rename = [&](const char* name) {
    server.visit([&](demo::World& world) { world.accounts().begin()->second.data["name"] = name; });
  };
  // Seventy requests lie in between, so a server that remembered just a handful would fail here.
  for (int i = 0; i < 70; ++i) ask(Ids::HEARTBEAT_SYNC);  // he thought about "Try again" for half an hour
  rename("changed since");
  http()->Send(keep->request);
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  server.visit([](demo::World& world) {
    EXPECT_EQ(world.accounts().begin()->second.data.at("name").as_string(), "changed since");
  });
}

TEST_P(DemoServerTest, WhoAsksForMoreThanHeCanPayGetsNothing) {
  ASSERT_EQ(logIn(), RequestEnd::Success);
  demo::json::object before;
  std::string chest;
  server.visit([&](demo::World& world) {
    demo::Account& account = world.accounts().begin()->second;
    before = account.data;
    chest = demo::findBy(account.list("items"), "configId", 11601)->at("id").as_string();
  });
  // 800 is 25 times 32, and 2^59 times 32 is 2^64, which leaves 0 in 64 bits: a price computed
  // without a look at overflow would come out as nothing.
  std::string wrapping = std::to_string(int64_t(1) << 59);  // times 800 it is 0
  EXPECT_EQ(ask(Ids::USE_ITEM, {"id", chest, "amount", 100'000}), RequestEnd::Refused);
  EXPECT_EQ(ask(Ids::OBTAIN_BUY, {"ids", "[1]", "orders", "[2]", "counts", "[" + wrapping + "]"}),
            RequestEnd::Refused);
  server.visit([&](demo::World& world) { EXPECT_EQ(world.accounts().begin()->second.data, before); });
}

TEST_P(DemoServerTest, WhoIsRefusedARequestKeepsWhatHeHas) {
  ASSERT_EQ(logIn(), RequestEnd::Success);
  std::string id = textOf(member(player->data, "uuid")), hero, sword, daggers, outfit, companionsWeapon;
  server.visit([&](demo::World& world) {
    demo::Account& account = world.accounts().at(id);
    account.data["coin"] = 0;
    account.data["gem"] = 10;
    hero = account.list("heros")[0].at("id").as_string();
    // Fifty of each, so that the cases about coins fail for the coins and not for these.
    for (int item : {11101, 11103, 11104, 11501})
      account.list("items").push_back({{"id", world.newId()}, {"configId", item}, {"amount", 50}});
    for (auto [place, row] :
         {std::pair(&sword, 1011), {&daggers, 2011}, {&outfit, 7012}, {&companionsWeapon, 9001}})
      *place = account.list("equipments").emplace_back(demo::newPiece(world, row)).at("id").as_string();
    account.list("newbieGuideMainLine").clear();
    account.hidden["battle"] = {{"kind", "hidden"}, {"configId", 1}};
  });
  // Some cases ask for two things of which the first alone would be possible: lesson 11501 is
  // there but 11502 is not, and the daggers are followed by a piece that yields no material. The
  // server has to look at the whole request before it touches anything, or the first half would be
  // gone in spite of the refusal.
  struct {
    const char* lacks;
    int protocol;
    KivForm form;
  } cases[] = {
      {"coins for silver fittings", Ids::COMBINE_QUICK, {"id", 1, "order", 1, "num", 1}},
      {"coins for them in time", Ids::COMBINE_START, {"id", 1, "order", 1, "num", 1}},
      {"coins for a talent", Ids::HERO_SKILL_ENHANCE, {"heroId", hero, "skillId", 2101, "enhanceLevel", 1}},
      {"coins for a level", Ids::EQUIP_ENHANCE, {"id", sword}},
      {"coins for an upgrade", Ids::EQUIP_UPGRADE, {"id", sword, "parentId", 1021}},
      {"the second lesson", Ids::ITEM_USE_EXP, {"heroId", hero, "ids", "[11501,11502]", "counts", "[1,1]"}},
      {"gems for both", Ids::OBTAIN_BUY, {"ids", "[1,1]", "orders", "[0,0]", "counts", "[1,1]"}},
      {"the key of the cave", Ids::BATTLE_HIDDEN_RESULT_SUBMIT, {"result", 1}},
      {"what the device knows", Ids::NEWBIE_GUIDE_COMPLETE, {"id", 122, "select", 1}},
      {"material in an outfit", Ids::EQUIP_RESOLVE, {"equipId", outfit}},
      {"material in the second piece", Ids::RESOLVE_EQUIP_BATCH, {"id", List{daggers, companionsWeapon}}}};
  for (auto& [lacks, protocol, form] : cases) {
    demo::Account before;
    server.visit([&](demo::World& world) { before = world.accounts().at(id); });
    EXPECT_EQ(ask(protocol, form), RequestEnd::Refused) << lacks;
    server.visit([&](demo::World& world) {
      EXPECT_EQ(world.accounts().at(id).data, before.data) << lacks;
      EXPECT_EQ(world.accounts().at(id).hidden, before.hidden) << lacks;
    });
  }
}

TEST_P(DemoServerTest, NobodyPlaysAsSomebodyWhoseIdHeKnows) {
  std::string townsman;
  server.visit([&](demo::World& world) { townsman = demo::townsfolk(world)[0]->id(); });
  auto logInAs = [this](int type, const std::string& id, const char* token) {
    return ask(Ids::ACCOUNT_LOGIN,
               {"uuid", id, "deviceId", "dev", "authType", type, "authId", id, "authToken", token});
  };
  constexpr int guest = 1, social = 2;
  EXPECT_EQ(logInAs(guest, townsman, ""), RequestEnd::Refused);
  // The first login of ann settles her token. Another token is refused later, and that refusal
  // does not lock her out.
  EXPECT_EQ(logInAs(social, "ann", "ann:her-secret"), RequestEnd::Success);
  EXPECT_EQ(logInAs(social, "ann", "ann:a guess"), RequestEnd::Refused);
  EXPECT_EQ(logInAs(social, "ann", "ann:her-secret"), RequestEnd::Success);
}

TEST_P(DemoServerTest, EverySeasonHasItsOwnRewards) {
  // 28 days are 2,419,200 seconds: passing that many lands in the next season, wherever in the
  // season the test began.
  constexpr int64_t season = 28 * 86'400;
  ASSERT_EQ(logIn(), RequestEnd::Success);
  auto claim = [this] { return ask(Ids::ACTIVITY_REWORD, {"configId", "community", "index", 1}); };
  EXPECT_EQ(claim(), RequestEnd::Success);
  EXPECT_EQ(claim(), RequestEnd::Refused);
  server.visit([](demo::World& world) { world.pass(season); });
  ASSERT_EQ(logIn(), RequestEnd::Success);
  EXPECT_EQ(claim(), RequestEnd::Success);
}

TEST_P(DemoServerTest, OfLettersWithoutAnEndThoseStayThatHoldSomething) {
  ASSERT_EQ(logIn(), RequestEnd::Success);
  server.visit([](demo::World& world) {
    demo::Account& account = world.accounts().begin()->second;
    // Empties the box and what is still to arrive, so that just the two letters sent here are
    // listed.
    account.hidden["mails"] = account.hidden["mailsOnTheirWay"] = demo::json::array();
    for (const char* name : {"opened", "kept"})
      demo::sendMail(world, account, {name, "", {{RewardCategory::CURRENCY, 2, 1}}, 0});
  });
  auto letters = [this] {
    EXPECT_EQ(ask(Ids::MAIL_GETLIST), RequestEnd::Success);
    std::vector<std::string> subjects;
    for (auto& letter : player->data.as_array()) subjects.push_back(textOf(member(letter, "subject")));
    return subjects;
  };
  ASSERT_EQ(letters(), (std::vector<std::string>{"opened", "kept"}));
  // Performs the first letter. It stays in the list for now and is gone after 31 days, while the
  // untouched one remains.
  ask(Ids::MAIL_PERFORM, {"id", textOf(member(player->data.as_array()[0], "mailId"))});
  EXPECT_EQ(letters().size(), 2);
  server.visit([](demo::World& world) { world.pass(31 * 86'400); });
  EXPECT_EQ(letters(), std::vector<std::string>{"kept"});
}

TEST_P(DemoServerTest, ThePlayersFileCanAlwaysBeReadOrIsSetAside) {
  auto file = std::filesystem::temp_directory_path() / ("players_" + std::to_string(getpid()));
  ASSERT_EQ(logIn(), RequestEnd::Success);
  // These two bytes occur in no UTF-8 text. How the request ends does not matter here, but the
  // file saved afterwards has to load.
  ask(Ids::RENAME, {"newname", "\xff\xfe"});
  server.visit([&](demo::World& world) { world.save(file); });
  demo::World again, afterDamage;
  again.load(file);
  EXPECT_FALSE(again.accounts().empty());

  std::filesystem::resize_file(file, 100);
  afterDamage.load(file);
  EXPECT_TRUE(afterDamage.accounts().empty());
  // remove() tells whether there was a file, so this also shows that the damaged one was renamed
  // and not deleted.
  EXPECT_TRUE(std::filesystem::remove(file.string() + ".damaged"));
}

TEST_P(DemoServerTest, WhoHasComeFurtherThanTheTablesGoPlaysOn) {
  ASSERT_EQ(logIn(), RequestEnd::Success);
  constexpr int beyond = 1000;
  std::string id = textOf(member(player->data, "uuid"));
  // Writes the battle into the account as if it had been started, then reports three stars for it.
  auto winAt = [&](int64_t stage) {
    server.visit([&](demo::World& world) {
      world.accounts().at(id).hidden["battle"] = {{"kind", "stage"}, {"configId", stage}};
    });
    return ask(Ids::BATTLE_PVE_RESULT_SUBMIT, {"result", 1, "stars", 3});
  };
  server.visit([&](demo::World& world) {
    demo::Account& account = world.accounts().at(id);
    account.data["level"] = beyond;
    demo::findBy(account.list("builds"), "configId", int(BUILD_CATEGORY::CASTLE))->at("level") = beyond;
    auto clan = demo::Clan::found(world, account, "Old", 1, 1);
    for (auto building : {demo::Clan::Hall, demo::Clan::Storehouse}) clan.setLevel(building, beyond);
    EXPECT_GT(clan.seats(), 0);
    EXPECT_GT(clan.roomFor("wood"), 0);
  });
  EXPECT_EQ(logIn(), RequestEnd::Success);
  EXPECT_GT(read<Ref<DAOGameAccount>>(player->data)->maxEnergy, 0);
  EXPECT_EQ(winAt(std::stoi(demo::table("QuestStage").as_object().begin()->key())), RequestEnd::Success);
  EXPECT_EQ(winAt(beyond), RequestEnd::Refused);
}

TEST_P(DemoServerTest, NewPlayersOwnThingsThatTheTablesKnow) {
  auto file = std::filesystem::temp_directory_path() / ("tables_" + std::to_string(getpid()));
  // The paths are relative, so the test has to run from the directory that holds tools and demo.
  ASSERT_EQ(std::system(("tools/join_tables demo/tables " + file.string()).c_str()), 0);
  std::ifstream tables(file);
  // The client looks things up in these tables, so each config found below shows that the server
  // gave out an id which both sides know.
  GameConfigMgr::Instance()->Load({std::istreambuf_iterator<char>(tables), {}});
  std::filesystem::remove(file);

  ASSERT_EQ(logIn(), RequestEnd::Success);
  auto account = read<Ref<DAOGameAccount>>(player->data);
  EXPECT_EQ(account->heros.size(), 4);
  EXPECT_EQ(account->pvePos.size(), 4);
  for (auto& hero : account->heros)
    for (auto& skill : hero->skills) EXPECT_TRUE(skill->config()) << skill->id;
  for (auto& piece : account->equipments) EXPECT_TRUE(piece->Config()) << piece->configId;
  for (auto& item : account->items) EXPECT_TRUE(item->Config()) << item->configId;
  for (auto& build : account->builds)
    EXPECT_TRUE(GameConfigMgr::Instance()->FindBuild(build->configId)) << build->configId;
}

TEST_P(DemoServerTest, TellsWhereItIs) {
  auto page = send({.url = server.url("config/project/pelun/android?version=1.0.0")});
  ASSERT_TRUE(waitFor([&] { return page.done(); }));
  auto entry = read<Ref<App::GameServer>>(member(parseJson(page.result()->body).value, "data"));
  EXPECT_EQ(entry->props->gameServer->port, server.port());
  EXPECT_EQ(entry->props->gameServer->url(), "http://127.0.0.1");
  EXPECT_EQ(entry->props->battleServer->protocal(), App::ServerConnectInfo::Protocal::TCP);
  EXPECT_EQ(entry->props->minAppVersion().ToString(), "1.0.0");
}

TEST(DemoServer, KeepsAccountsInAFile) {
  auto file = std::filesystem::temp_directory_path() / ("accounts_" + std::to_string(getpid()));
  // Each round ends with the server destroyed, and by then the data must be in the file: the first
  // round finds 0 accounts and adds one, the second finds 1.
  for (int round = 0; round < 2; ++round) {
    demo::Server server({.dataFile = file});
    server.visit([&](demo::World& world) {
      EXPECT_EQ(world.accounts().size(), size_t(round));
      world.accountBy("uuid", "one").data["level"] = 7;
    });
  }
  EXPECT_EQ(std::filesystem::status(file).permissions(),
            std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  std::filesystem::remove(file);
}

TEST(DemoServer, AVeteranFindsHisClanAlsoAfterARestart) {
  auto file = std::filesystem::temp_directory_path() / ("clans_" + std::to_string(getpid()));
  // The first round starts without a file. The second reads what the first saved, and its newcomer
  // must get a clan as well.
  for (const char* name : {"first", "second"}) {
    demo::World world;
    world.load(file);
    world.makesVeterans = true;
    EXPECT_TRUE(demo::Clan::of(world, world.accountBy("uuid", name))) << name;
    world.save(file);
  }
  std::filesystem::remove(file);
}

TEST(DemoServer, PlayersThatCannotBeReadAreNotTakenForNone) {
  auto file = std::filesystem::temp_directory_path() / ("closed_" + std::to_string(getpid()));
  // Opening a socket file fails. A server that took this for an empty file would start without
  // players and could later save over them.
  ASSERT_EQ(mknod(file.c_str(), S_IFSOCK | 0600, 0), 0);  // which not even root can open
  EXPECT_THROW(demo::Server({.dataFile = file}), std::runtime_error);
  std::filesystem::remove(file);
}

TEST(DemoServer, AMemberStaysInItsPlaceWhileOthersAreAdded) {
  demo::World world;
  demo::json::object& hidden = world.accountBy("uuid", "one").hidden;
  // Boost.JSON objects move their members when they outgrow their room, which would leave such a
  // pointer dangling; hidden has to keep its members in place through a hundred additions.
  demo::json::value* first = &hidden["first"];
  for (int i = 0; i < 100; ++i) hidden[std::to_string(i)] = i;
  EXPECT_EQ(hidden.if_contains("first"), first);
}

TEST(Version, ComparesPartByPart) {
  using App::Version;
  struct Case {
    const char *a, *b;
    int all, withoutBuild;
  } cases[] = {{"1.2", "1.2", 0, 0},     {"1.10", "1.9", 1, 1},         {"1.2", "1.2.0", -1, -1},
               {"2.0.0", "1.9.9", 1, 1}, {"1.2.3.4", "1.2.3.5", -1, 0}, {"1.2.3", "1.2.3.0", -1, 0}};
  for (auto& [a, b, all, withoutBuild] : cases) {
    EXPECT_EQ(Version(a).CompareTo(Version(b)), all) << a << " " << b;
    EXPECT_EQ(Version(a).CompareTo(Version(b), true), withoutBuild) << a << " " << b;
    EXPECT_EQ(Version(a).ToString(), a);
  }
  // A version has two to four parts, each a number; these have too few, too many, a letter or a
  // gap.
  for (const char* text : {"", "1", "1.2.3.4.5", "1.x", "1..2"}) EXPECT_THROW(Version{text}, Failure) << text;
}

}  // namespace
}  // namespace Kiv
