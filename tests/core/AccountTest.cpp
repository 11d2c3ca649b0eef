/*
 * Drives the account model through login, sync and logout, and the heartbeat beside it, against
 * servers on this machine: the demo server where real accounts are needed, a scripted LocalServer
 * where a certain answer is. The fixture counts notifications, and many checks compare a count
 * with the one before the step. Simulated time moves by the clock's frames, while answers from the
 * network have to be waited for. A logout takes the account model away, so a test has to call
 * comeIn before it logs in again.
 */
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/AccountPrefs.h"
#include "core/DeviceStorage.h"
#include "core/GameContext.h"
#include "core/HeartbeatModel.h"
#include "demo/server/server.h"
#include "demo/server/world.h"
#include "engine/app/device.h"
#include "engine/data.h"
#include "net/ProtocolIds.h"
#include "tests/support/engine/local_server.h"
#include "tests/support/engine/run_until.h"
#include "tests/support/net/NetTest.h"

#include <boost/json.hpp>
#include <filesystem>
#include <fstream>

namespace Kiv {
namespace {

/// A feature with something to forget.
struct Feature : MVCModel, ILoginReset {
  // Static, so that what was heard can be read without an instance and after the feature is gone.
  // It has to be cleared before a test compares it.
  static inline std::vector<std::string> heard;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override {
    heard.push_back("reset " + loginPack->name);
  }
  void LoginResetComplete() override { heard.push_back("complete"); }
};
// Throws in the middle of a reset, to show that one failing feature does not keep the others from
// theirs.
struct Broken : MVCModel, ILoginReset {
  void LoginReset(const Ref<DAOGameAccount>&) override { throw Failure("broken feature"); }
};
// Has nothing but the mark that lets it outlast a logout. Feature lacks the mark and goes.
struct Tracker : MVCModel, IStaysAtLogout {};

struct AccountTest : NetTest {
  AccountTest() {
    std::filesystem::create_directories(folder);
    setFolders(folder.string(), {});
    for (NotifyId id :
         {GameNotifyIds::S2C_SYNC_BASIC, GameNotifyIds::S2C_COIN_MODIFY, GameNotifyIds::S2C_LEVEL_MODIFY,
          GameNotifyIds::S2C_ACCOUNT_DAYFLAG, GameNotifyIds::LOGIN_ERROR, GameNotifyIds::S2C_ACCOUNT_RENAME,
          GameNotifyIds::ENERGY_AUTO_RELY_PANEL_OPENL, GameNotifyIds::NETWORK_CONNECTED})
      count(id);
    comeIn();
  }
  // The order matters: the connection ends first, then the storage is pointed away from the
  // folder, and the folder is deleted last.
  ~AccountTest() override {
    http()->Disconnect();
    setFolders({}, {});
    std::filesystem::remove_all(folder);
  }

  // Needed again after a logout, which removes the model that the constructor registered.
  void comeIn() {
    mvc().Register<AccountModel>();
    clock.frame();
  }
  Ref<AccountModel> account() { return mvc().Find<AccountModel>(); }
  // Waits for one notification more than before, so a test can connect repeatedly. A failed ASSERT
  // leaves just this function, and the test itself runs on.
  void connect(int port) {
    int before = (*heard)[GameNotifyIds::NETWORK_CONNECTED];
    http()->Connect("127.0.0.1", port, false);
    ASSERT_TRUE(waitFor([&] { return (*heard)[GameNotifyIds::NETWORK_CONNECTED] > before; }));
  }
  /// Whether the login went well, and how often its caller was told.
  std::pair<bool, int> logIn(AuthType type, const std::string& id = {}) {
    // The lambda holds a bare pointer to this record. The reference in this function keeps the
    // record alive while the answer is awaited.
    struct Told : Object {
      bool well = false;
      int times = 0;
    };
    auto told = make<Told>();
    account()->RequestLogin(
        {told,
         [told = told.raw()](bool well, const Ref<ProtocolValue>&) {
           told->well = well;
           ++told->times;
         }},
        type, id);
    // Waiting for the idle connection as well gives a second, unwanted call the time to show up in
    // times. If no answer comes, the result is {false, 0}, which a test can tell from a reported
    // failure, {false, 1}.
    waitFor([&] { return told->times > 0 && http()->IsIdle(); });
    return {told->well, told->times};
  }
  // Hands the model a chunk directly, with no server involved, and runs a frame before the caller
  // reads the counters.
  void sync(ChunkType type, const std::string& data) {
    account()->Sync({type, ChunkOp::CHUNK_OPERATION_MODIFY, parseJson(data).value});
    clock.frame();
  }

  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("account-" + std::to_string(getpid()));
};

TEST_F(AccountTest, HeartbeatsGoOnAfterAFailure) {
  // Both are atomic because the handler runs beside the test: it sleeps in a loop until the test
  // itself clears isSlow.
  std::atomic<int> asked = 0;
  std::atomic<bool> isSlow = true;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      bool probe = request.starts_with("GET");
      // A GET is a probe of the connection and no heartbeat, so it is answered but not counted.
      if (!probe) ++asked;
      while (asked == 4 && isSlow) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      // Beat 1 fails, beats 2 and 4 bring a time of 5000 without online times, and beat 3 brings
      // 9'000'000 with them. Beat 4 is held back above until isSlow is cleared.
      line.write(
          probe        ? ServerLine::answer("200 OK", "0")
          : asked == 1 ? ServerLine::answer("500 Broken", "")
          : asked % 2 == 0
              ? ServerLine::answer("200 OK", R"({"code":0,"data":{"st":5000}})")
              : ServerLine::answer(
                    "200 OK", R"({"code":0,"data":{"st":9000000,"onlineTime":7,"dayOnlineTime":3}})"));
    }
  });
  http()->Connect("localhost", server.port(), false);
  count(GameNotifyIds::SHOW_POPUP_MSG);
  mvc().Register<HeartbeatModel>();
  clock.advance(31);
  EXPECT_EQ(asked, 0);  // nobody is logged in

  auto player = read<Ref<DAOGameAccount>>(R"({"flags": {}, "dayFlags": {}})");
  account()->GameAccount = player;
  account()->hasLogin = true;
  for (int beat = 1; beat <= 3; ++beat) {
    clock.advance(30);
    EXPECT_TRUE(runUntil([&] { return asked == beat && http()->IsIdle(); }));
    // The failed first beat did not stop the second, whose 5000 has set the clock.
    if (beat == 2) EXPECT_LT(ServerTimeMills(), 60'000);
  }
  EXPECT_GE(ServerTimeMills(), 9'000'000);
  EXPECT_EQ(player->flags->onlineTime, 7);
  EXPECT_EQ(player->dayFlags->onlineTime, 3);

  // Beat 4 falls due after 30 of these seconds and its answer is held while the clock runs on from
  // 9'000'000. When its 5000 arrives at last, it has to lose against the later time.
  clock.advance(35);
  isSlow = false;
  EXPECT_TRUE(runUntil([&] { return asked == 4 && http()->IsIdle(); }));
  EXPECT_GE(ServerTimeMills(), 9'030'000) << "a late answer sets no clock back";

  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 0) << "a reply without the online times is no news";

  // A hundred seconds would be time for three more beats, so a timer that outlived its model would
  // show.
  mvc().UnRegister<HeartbeatModel>();
  clock.advance(100);
  EXPECT_EQ(asked, 4);
}

TEST_F(AccountTest, AGuestComesBackToTheSameAccount) {
  demo::Server server;
  connect(server.port());
  EXPECT_FALSE(account()->hasAccount());
  EXPECT_EQ(logIn(AuthType::DeviceID), std::pair(true, 1));
  EXPECT_TRUE(account()->isGuest());
  EXPECT_TRUE(account()->hasLogin);
  // The login sets the server's clock, so it may differ from the login time in the record by a few
  // seconds at most.
  EXPECT_NEAR(double(ServerTimeMills()), double(account()->GameAccount->lastLoginTime), 5000);
  std::string first = account()->uuid;
  // This stored id is what leads the guest back to the account at the end of the test.
  EXPECT_EQ(preferences().text("wex.guest.account.id"), first);

  // Broken is registered ahead of Feature. Its exception may cost one line in the log, but neither
  // of the two calls that Feature expects.
  mvc().Register<Broken>().Register<Feature>().Register<Tracker>();
  clock.frame();
  Feature::heard.clear();
  account()->LoginRest();
  EXPECT_EQ(Feature::heard, (std::vector<std::string>{"reset " + account()->GameAccount->name, "complete"}));
  EXPECT_EQ(complaints("broken feature"), 1);
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle(); }));

  // The logout is carried out in the frames that follow, so the models are looked up after two of
  // them.
  account()->RequestLogout();
  clock.frames(2);
  EXPECT_FALSE(mvc().Find<Feature>());
  EXPECT_FALSE(account());
  EXPECT_TRUE(mvc().Find<Tracker>()) << "it goes on tracking";

  comeIn();
  EXPECT_EQ(logIn(AuthType::Guest), std::pair(true, 1));
  EXPECT_EQ(account()->uuid, first);
}

TEST_F(AccountTest, AnotherPlayerFindsNothingOfTheFirst) {
  demo::Server server;
  connect(server.port());
  logIn(AuthType::Facebook, "one");
  EXPECT_EQ(account()->authType, AuthType::Facebook);
  std::string first = AccountPrefs::accountID();
  // The value is stored under the account's id, as "<id>#day", which keeps the players of one
  // device apart.
  AccountPrefs::SetInt("day", 3);
  GameContext::Instance()->SetDialogMoudleShow(ShowDialogMoudle::Mission, true);
  EXPECT_EQ(preferences().integer(first + "#day"), 3);
  account()->RequestLogout();
  clock.frames(2);
  // The prefs still point to the first account here, since a logout alone does not change the id
  // they use.
  EXPECT_EQ(AccountPrefs::GetInt("day"), 3) << "what leaves may still save";

  comeIn();
  EXPECT_FALSE(account()->GameAccount);
  logIn(AuthType::Facebook, "two");
  EXPECT_NE(AccountPrefs::accountID(), first);
  // GameContext outlives the models, so the open dialog of the first player has to be forgotten at
  // the login of the second.
  EXPECT_FALSE(GameContext::Instance()->GetDialogMoudleShow(ShowDialogMoudle::Mission));
  // The default of -1 shows that the second player has no such entry, rather than one of 0.
  EXPECT_EQ(AccountPrefs::GetInt("day", -1), -1);
}

TEST_F(AccountTest, TheCallerHearsOfEveryFailedLoginAndTheDeviceKeepsItsPlayer) {
  // Stands for a player already known to the device. No failed login below may replace or erase
  // it.
  preferences().set("wex.guest.account.id", "me");
  auto login = [](std::string data) {
    return ServerLine::answer("200 OK", R"({"code":0,"data":)" + data + "}");
  };
  auto reply = [](int code) {
    return ServerLine::answer("200 OK", R"({"code":)" + std::to_string(code) + R"(,"data":null})");
  };
  // The field refusals says how often LOGIN_ERROR is sent. The caller is told once in every case,
  // but just the code 1001 counts as a refusal by the server.
  struct Case {
    const char* what;
    std::string reply;
    int refusals;
  };
  // Several answers carry code 0 and still must fail, because their data name no usable player: an
  // id that is missing, a number, too long or holding a line break or NUL, or no accountId.
  for (const Case& each :
       {Case{"refused", reply(1001), 1}, Case{"a code of the network", reply(95000), 0},
        Case{"unreadable", ServerLine::answer("200 OK", "<html>"), 0},
        Case{"an http error", ServerLine::answer("500 Oh", ""), 0}, Case{"nobody", login("{}"), 0},
        Case{"no id", login(R"({"accountId": "7", "name": "Anna"})"), 0},
        Case{"0 as id", login(R"({"uuid": 0, "accountId": "7", "name": "Anna"})"), 0},
        Case{"an id that no header takes", login(R"({"uuid": "a\nb", "accountId": "7", "name": "Anna"})"), 0},
        Case{"a NUL", login(R"({"uuid": "a\u0000b", "accountId": "7", "name": "Anna"})"), 0},
        Case{"a long id",
             login(R"({"accountId": "7", "name": "Anna", "uuid": ")" + std::string(70'000, 'a') + "\"}"), 0},
        Case{"no account", login(R"({"uuid": "you", "name": "Anna"})"), 0}}) {
    // The counters run on through all cases, so the difference is what counts.
    int before = (*heard)[GameNotifyIds::LOGIN_ERROR];
    LocalServer server([&](ServerLine& line) {
      for (std::string request; !(request = line.readRequest()).empty();)
        line.write(request.starts_with("GET") ? ServerLine::answer("200 OK", "0") : each.reply);
    });
    connect(server.port());
    auto [well, times] = logIn(AuthType::DeviceID);
    clock.frame();
    EXPECT_FALSE(well) << each.what;
    EXPECT_EQ(times, 1) << each.what;
    EXPECT_EQ((*heard)[GameNotifyIds::LOGIN_ERROR] - before, each.refusals) << each.what;
    EXPECT_FALSE(account()->hasLogin);
    EXPECT_EQ(preferences().text("wex.guest.account.id"), "me") << each.what;
    // The handler loops until the line has no further request, so the connection is ended before
    // the server goes out of scope.
    http()->Disconnect();
  }
}

TEST_F(AccountTest, ADamagedIdDoesNotLockTheDeviceOut) {
  demo::Server server;
  connect(server.port());
  preferences().set("wex.guest.account.id", "a\nb");
  // The model of the fixture was there before the damaged id was written. Logging out and coming
  // in again makes a new one that has to cope with it.
  account()->RequestLogout();
  clock.frames(2);
  comeIn();
  // An id with a line break counts as none, and the login below then gets a new account instead of
  // failing on it.
  EXPECT_FALSE(account()->hasAccount());
  EXPECT_EQ(logIn(AuthType::DeviceID), std::pair(true, 1));
  EXPECT_EQ(logIn(AuthType::Guest), std::pair(true, 1));
}

TEST_F(AccountTest, WhatTheDeviceCannotStoreIsStoredLater) {
  demo::Server server;
  connect(server.port());
  // A plain file at this path makes every write below it fail. The login must succeed all the
  // same, with the new id kept in memory.
  std::filesystem::remove_all(folder);
  std::ofstream(folder) << "in the folder's place, since rights do not bind every user";
  EXPECT_EQ(logIn(AuthType::DeviceID), std::pair(true, 1));
  EXPECT_FALSE(DeviceStorage::Instance()->Save());

  std::filesystem::remove(folder);
  // Nobody calls Save between the removal and the read, so the storage has to try again by itself
  // within 11 seconds and create the folder anew.
  clock.advance(11);
  std::string file = saved().read("preferences.json").orElse("");
  EXPECT_NE(file.find(account()->uuid), file.npos);
  EXPECT_TRUE(DeviceStorage::Instance()->Save());
}

TEST_F(AccountTest, TheServerChangesTheAccount) {
  // Without a GameAccount there is nothing to change, and the chunks are dropped without a
  // notification.
  sync(ChunkType::CHUNK_TYPE_BASIC, R"({"level": 3})");
  sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, "{}");
  EXPECT_EQ((*heard)[GameNotifyIds::S2C_SYNC_BASIC], 0) << "nobody is logged in";

  account()->GameAccount = read<Ref<DAOGameAccount>>(R"({"level": 3, "wood": 5, "uuid": "me"})");
  struct Case {
    const char* data;
    int balance, level;
  };
  // Each row is compared with the record that the row before it left, so their order matters. The
  // last one leaves out wood, which falls from 6 to 0, and sets curEnergy, yet the two changes
  // make one S2C_COIN_MODIFY.
  for (const Case& each :
       {Case{R"({"level": 3, "wood": 5})", 0, 0}, Case{R"({"level": 3, "wood": 6})", 1, 0},
        Case{R"({"level": 4, "wood": 6})", 0, 1}, Case{R"({"level": 4, "curEnergy": 1})", 1, 0}}) {
    int basic = (*heard)[GameNotifyIds::S2C_SYNC_BASIC], balance = (*heard)[GameNotifyIds::S2C_COIN_MODIFY];
    int level = (*heard)[GameNotifyIds::S2C_LEVEL_MODIFY];
    sync(ChunkType::CHUNK_TYPE_BASIC, each.data);
    EXPECT_EQ((*heard)[GameNotifyIds::S2C_SYNC_BASIC] - basic, 1) << each.data;
    EXPECT_EQ((*heard)[GameNotifyIds::S2C_COIN_MODIFY] - balance, each.balance) << each.data;
    EXPECT_EQ((*heard)[GameNotifyIds::S2C_LEVEL_MODIFY] - level, each.level) << each.data;
  }
  // The uuid stays although no chunk names it, unlike wood, which is reset when left out.
  EXPECT_EQ(account()->GameAccount->uuid, "me");
  EXPECT_EQ(account()->GameAccount->wood, 0) << "what a chunk leaves out";
  sync(ChunkType::CHUNK_TYPE_BASIC, "null");
  EXPECT_EQ(account()->GameAccount->level, 4) << "no record at all";
  sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, R"({"firstIap": [7]})");
  // The list holds what was already bought, so 8 is still a first purchase and 7 is not. The null
  // chunk below leaves the list as it was.
  EXPECT_TRUE(account()->IsFirstIap(8));
  EXPECT_FALSE(account()->IsFirstIap(7));
  sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, "null");
  EXPECT_FALSE(account()->IsFirstIap(7));
  EXPECT_FALSE(account()->Syncable(ChunkType::CHUNK_TYPE_HERO));
}

TEST_F(AccountTest, EnergyRecoversAndNamesChange) {
  demo::Server server;
  connect(server.port());
  logIn(AuthType::DeviceID);
  // Refers to the record itself, so the checks below hold only if the answers are written into the
  // same object instead of a new one.
  auto& record = *account()->GameAccount.raw();
  record.curEnergy = record.maxEnergy;
  account()->IsOPenAutoRely(false);
  EXPECT_TRUE(http()->IsIdle()) << "there is nothing to recover";

  // Changes the account on the server behind the client's back. Ten minutes since the last
  // recovery are worth two points, so 10 becomes 12.
  server.visit([](demo::World& world) {
    auto& data = world.accounts().begin()->second.data;
    data["curEnergy"] = 10;
    data["energySelfRecoveryTime"] = world.now() - 600'000;
  });
  // The client's copy has to be lowered too, or the model would again see full energy and ask
  // nothing.
  record.curEnergy = 10;
  account()->IsOPenAutoRely(false);
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  clock.frame();
  EXPECT_EQ(record.curEnergy, 12);
  EXPECT_EQ((*heard)[GameNotifyIds::ENERGY_AUTO_RELY_PANEL_OPENL], 1);

  // The rename is asked for by message, not by a call to the model, and its answer comes back as a
  // message as well.
  messages().Send(GameNotifyIds::C2S_ACCOUNT_RENAME, make<NotifyArg>("Anna"));
  EXPECT_TRUE(waitFor([&] { return (*heard)[GameNotifyIds::S2C_ACCOUNT_RENAME] == 1; }));
  EXPECT_EQ(record.name, "Anna");
}

TEST_F(AccountTest, AnswersQuestions) {
  GameConfigMgr::Instance()->Load(R"({
    "Items": {"7": {"id": 7, "type": 37}, "8": {"id": 8, "type": 38}},
    "ConfigInitArgs": {"330": {"id": 330, "value": 1}},
    "Builds": [{"id": 1, "levels": [{"heroLvLimit": 10}, {"heroLvLimit": 20}]}],
    "Dungeons": {"1": {"id": 1, "sort": 4, "hard": 1, "dailyFrequency": 3, "energyPay": 6,
                       "openTime": [1, 0, 0, 0, 0, 0, 0]}}})");
  auto model = account();
  model->GameAccount = read<Ref<DAOGameAccount>>(R"({
    "curEnergy": 5, "heros": [{"id": "a"}, {"id": "b"}],
    "pvePos": [{"heroId": "b"}, {"heroId": "gone"}, {"heroId": "a"}], "builds": [{"configId": 1, "level": 2}],
    "items": [{"id": "x", "configId": 7, "amount": 2}, {"id": "y", "configId": 8, "amount": 1},
              {"id": "z", "configId": 7, "amount": 5}, {"id": "", "configId": 99}],
    "flags": {"vipTime": 1700000000000}, "dayFlags": {}})");
  auto places = model->GetPveHeroes();
  EXPECT_EQ(places[0]->id, "b");
  // A place whose hero is unknown stays empty, so the heroes behind it keep their positions.
  EXPECT_FALSE(places[1]);
  // The stacks of 2 and 5 are merged into one of 7. Asking twice shows that the sum is not written
  // into the player's own record, which would make it 7 + 5 = 12.
  for (int again = 0; again < 2; ++again) {
    auto material = model->FindItemByType(GlobalCategory::MATERIAL);
    ASSERT_EQ(material.size(), 1);
    EXPECT_EQ(material[0]->amount, 7);
  }
  EXPECT_EQ(model->FindItemAmountByConfig(7), 7);
  // One item above does have an empty id, but it cannot be found by it.
  EXPECT_FALSE(model->FindItem(""));
  model->GameAccount->equipments.add(make<DAOEquipment>())->IsNew = true;
  model->ResetNewEquip();
  EXPECT_FALSE(model->GameAccount->equipments[0]->IsNew);
  // The building is at level 2, so the second entry of its levels holds.
  EXPECT_EQ(model->GetCurrHeroMaxLevel(), 20);
  EXPECT_FALSE(model->isDungeonEnoughEnergy(1));

  auto context = GameContext::Instance();
  context->SyncTime(1'700'000'000'000);
  EXPECT_FALSE(model->IsVip()) << "it ended this very moment";
  EXPECT_EQ(model->GetDungeonTimes(4), 3);
  // One second earlier the player is still a VIP and has one run more, 3 + 1.
  context->SyncTime(1'699'999'999'000);
  EXPECT_EQ(model->GetDungeonTimes(4), 4);
  model->GameAccount->dayFlags = read<Ref<GameAccountDayFlags>>(
      R"({"dungeonCountList": [{"configId": 4, "freeCount": 2}, {"configId": 4, "freeCount": 3}]})");
  // Both entries for the same dungeon add up: 2 + 3 runs of 4 would leave -1, which is cut to 0.
  // The 4 matches the dungeon's sort, not its id.
  EXPECT_EQ(model->GetDungeonTimes(4), 0);

  context->SetServerTimeZone("GMT+8");
  context->SyncTime(1'699'804'800'000);  // Sunday 16:00 UTC, where Monday has just begun
  EXPECT_TRUE(model->IsDungeonOpen(1));
  // One second earlier it is still Sunday in GMT+8, the last entry of openTime, which is closed.
  // The list begins with Monday.
  context->SyncTime(1'699'804'799'000);
  EXPECT_FALSE(model->IsDungeonOpen(1));
}

}  // namespace
}  // namespace Kiv
