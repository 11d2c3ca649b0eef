/*
 * Tests the client's HTTP layer against small local servers whose replies are written by the test.
 * Asker posts requests and writes what it is told into one string, while the fixture counts the
 * messages sent to the rest of the game, such as locking the screen or reporting an error. Script
 * hands out a list of replies in order; tests about timing write their own server loop and hold it
 * up with an atomic flag. The servers run on other threads, so a test waits with waitFor() for the
 * ends it expects before it reads what the server noted down.
 */
#include "engine/script.h"
#include "net/NetworkModel.h"
#include "net/ProtocolIds.h"
#include "tests/support/net/NetTest.h"

#include <boost/json.hpp>

namespace Kiv {
namespace {

using Networking::Impl::KivRsa;
using Networking::Impl::NetworkSettings;

// Making a key is slow, so one is made at the first call and shared by the later ones.
const NetworkSettings& settings() {
  static const NetworkSettings made = [] {
    auto key = RsaKey::generate(1024);
    return NetworkSettings{key.xml(false), key.xml(true), "salt", "1.2", "EU"};
  }();
  return made;
}

// Packs first and enciphers after; the client has to undo this in reverse.
std::string sealed(std::string_view reply) {
  return KivRsa(settings().publicKey, settings().privateKey).Encrypt(gzip(reply));
}

/// Posts, and writes down what it is told.
class Asker : public NetworkModel, public Models::ISyncModel {
 public:
  // Tests compare this word for word: data and a sync leave a blank behind them, an end does not,
  // hence "successsync" in an expected text.
  std::string told;
  int ends = 0;

  void Ask(int protocol = Game::ProtocolIds::USE_ITEM, KivForm form = {}) {
    Post(protocol, std::move(form),
         {this, [this](const JsonValue& data) { told += "data " + writeJson(data) + " "; }},
         {this, [this](RequestEnd end) {
            // Indexed by the value of RequestEnd, so the names have to follow its order.
            static constexpr const char* names[] = {"success", "refused", "no answer", "dropped"};
            told += names[int(end)];
            ++ends;
          }});
  }
  // Heroes are the one kind of change it takes, so others must not show up in told.
  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_HERO; }
  void Sync(const ChunkNode& chunk) override { told += "sync " + writeJson(chunk.data) + " "; }
};

struct GameHttpTest : NetTest {
  Ref<Asker> asker = make<Asker>();

  GameHttpTest() {
    http()->Setup(settings());
    for (NotifyId id :
         {GameNotifyIds::SCENE_LOCK, GameNotifyIds::SCENE_UNLOCK, GameNotifyIds::NETWORK_ERR,
          GameNotifyIds::NETWORK_PROTOCOL_ERR, GameNotifyIds::NETWORK_CONNECTED,
          GameNotifyIds::SHOW_POPUP_MSG})
      count(id);
    mvc().Register(asker);
    clock.frame();
  }

  void connect(const LocalServer& server) {
    http()->Connect("localhost", server.port(), false);
    // Waits for exactly one message, so whoever connects again in the same test has to clear the
    // counts before.
    ASSERT_TRUE(waitFor([&] { return (*heard)[GameNotifyIds::NETWORK_CONNECTED] == 1; }));
  }
};

/// A game server that says what the test wants.
class Script {
 public:
  explicit Script(std::string encryption, std::vector<std::string> replies = {})
      : encryption_(std::move(encryption)), replies_(std::move(replies)) {}

  void operator()(ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      // The client asks this while connecting. The answer says whether replies are enciphered, and
      // it does not use up a reply of the script.
      if (request.starts_with("GET /encrypt ")) {
        line.write(ServerLine::answer("200 OK", encryption_));
        continue;
      }
      seen += request + "\n";
      std::string reply = ++asked <= int(replies_.size()) ? replies_[size_t(asked - 1)] : "good";
      std::string good = R"({"code":0,"data":{"n":1}})";
      if (reply == "good") reply = ServerLine::answer("200 OK", encryption_ == "1" ? sealed(good) : good);
      // These two words stand for no reply at all: one leaves the client waiting until it hangs
      // up, the other breaks the line.
      if (reply == "silence") return line.waitUntilGone();
      if (reply == "cut") return line.reset();
      line.write(reply);
    }
  }

  std::atomic<int> asked = 0;
  // Written by the server's thread without a lock, so read it after the requests have ended.
  std::string seen;

 private:
  std::string encryption_;
  std::vector<std::string> replies_;
};

std::string ok(std::string_view json) { return ServerLine::answer("200 OK", json); }

TEST_F(GameHttpTest, EachOfSeveralTakersGetsTheData) {
  Script script("0");
  LocalServer server(std::ref(script));
  connect(server);
  // One taker that throws and one that is empty stand before the real one, which still gets its
  // data.
  Action<const JsonValue&> failing = [] { throw Failure("broken taker"); };
  Action<const JsonValue&> taking{asker, [&](const JsonValue& data) { asker->told += writeJson(data); }};
  asker->Post(Game::ProtocolIds::USE_ITEM, {}, List<Action<const JsonValue&>>{failing, {}, taking});
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  EXPECT_EQ(asker->told, R"({"n":1})");
  EXPECT_EQ(complaints("broken taker"), 1);
}

TEST_F(GameHttpTest, ScriptsPostInEveryForm) {
  Script script("0", {"good", "good", ok(R"({"code":17,"data":null})")});
  LocalServer server(std::ref(script));
  connect(server);
  auto lua = make<Lua>();
  lua->run(R"(
    told = ""
    function ask(asker)
      local function take(data) told = told .. "data" .. data.n .. " " end
      asker:Post(10042, { a = 1 }, take, false, false, "application/json")
      asker:Post(10042, { a = 2 }, true, true, { take, take })
      asker:Post(10042, function(reply) told = told .. "code" .. reply.Body.code end, "", { a = 3 })
    end
  )",
           "test");
  // One post to a single taker and one to a list of two give data1 three times. The third form
  // takes the whole reply, so it also sees a code that is an error, here 17.
  lua->function("ask")->call({asker});
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  lua->run("assert(told == 'data1 data1 data1 code17', told)", "test");
  EXPECT_NE(script.seen.find(R"("a":1})"), std::string::npos);
  EXPECT_NE(script.seen.find("&a=3"), std::string::npos);
  lua->close();
}

TEST_F(GameHttpTest, EveryRequestEndsOnceWhateverTheServerDoes) {
  std::string bad = ServerLine::answer("502 Bad Gateway", "<html>"),
              late = ServerLine::answer("504 Late", "");
  // attempts is the number of requests the server gets to see: a 504 and a cut line are tried up
  // to three times, while a 401, a 502 and silence are not tried again. Those end as no answer; a
  // reply with status 200 that cannot be used ends as refused, and so does the 201. Code 17 counts
  // as an error of the protocol, 95000 as one of the network. The 9 << 20 letters are 9,437,184
  // bytes once unpacked, though gzip makes them small on the way.
  struct Case {
    const char *name, *encryption;
    std::vector<std::string> replies;
    int attempts;
    const char* told;
    int networkErrors, protocolErrors;
  } cases[] = {
      {"code 0", "0", {"good"}, 1, "data {\"n\":1} success", 0, 0},
      {"a business error", "0", {ok(R"({"code":17,"data":null})")}, 1, "refused", 0, 1},
      {"a code of the network", "0", {ok(R"({"code":95000,"data":null})")}, 1, "refused", 1, 0},
      {"another good status",
       "0",
       {ServerLine::answer("201 Made", R"({"code":0,"data":1})")},
       1,
       "refused",
       1,
       0},
      {"401", "0", {ServerLine::answer("401 Who", "")}, 1, "no answer", 1, 0},
      {"502", "0", {bad}, 1, "no answer", 1, 0},
      {"504 twice, then an answer", "0", {late, late, "good"}, 3, "data {\"n\":1} success", 0, 0},
      {"504 for ever", "0", {late, late, late}, 3, "no answer", 1, 0},
      {"a cut line", "0", {"cut", "cut", "cut"}, 3, "no answer", 1, 0},
      {"silence", "0", {"silence"}, 1, "no answer", 1, 0},
      {"no JSON", "0", {ok("hello")}, 1, "refused", 1, 0},
      {"no data", "0", {ok(R"({"code":0})")}, 1, "refused", 1, 0},
      {"enciphered", "1", {"good"}, 1, "data {\"n\":1} success", 0, 0},
      {"enciphered error", "1", {ok(sealed(R"({"code":17,"data":null})"))}, 1, "refused", 0, 1},
      {"not enciphered though it should be", "1", {ok(R"({"code":0,"data":1})")}, 1, "refused", 1, 0},
      {"more than anybody has to say",
       "1",
       {ok(sealed(R"({"code":0,"data":")" + std::string(9 << 20, 'x') + "\"}"))},
       1,
       "refused",
       1,
       0},
      {"bad gzip",
       "1",
       {ok(KivRsa(settings().publicKey, settings().privateKey).Encrypt("no gzip"))},
       1,
       "refused",
       1,
       0},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    Script script(test.encryption, test.replies);
    LocalServer server(std::ref(script));
    heard->counts.clear();
    connect(server);
    // Short just for the case that needs it, so that a slow machine does not turn other answers
    // into silence.
    http()->SilenceLimit = test.replies[0] == "silence" ? 0.3 : 60;
    asker->told.clear();
    asker->ends = 0;

    asker->Ask();
    EXPECT_EQ((*heard)[GameNotifyIds::SCENE_LOCK], 1);
    ASSERT_TRUE(waitFor([&] { return asker->ends == 1; }));
    EXPECT_EQ(script.asked, test.attempts);
    EXPECT_EQ(asker->told, test.told);
    http()->SilenceLimit = 60;

    // The scripted replies are used up by now, so this request gets a good one. It shows that the
    // client recovers after each kind of failure.
    asker->Ask();
    ASSERT_TRUE(waitFor([&] { return asker->ends == 2; }));
    EXPECT_TRUE(asker->told.ends_with("data {\"n\":1} success"));
    clock.frames(3);
    EXPECT_EQ(asker->ends, 2);
    EXPECT_EQ((*heard)[GameNotifyIds::SCENE_LOCK], 2);
    EXPECT_EQ((*heard)[GameNotifyIds::SCENE_UNLOCK], 2);
    EXPECT_EQ((*heard)[GameNotifyIds::NETWORK_ERR], test.networkErrors);
    EXPECT_EQ((*heard)[GameNotifyIds::NETWORK_PROTOCOL_ERR], test.protocolErrors);
    EXPECT_TRUE(http()->IsIdle());
  }
}

TEST_F(GameHttpTest, ModelsTakeChangesBeforeAnyoneElseIsTold) {
  struct Handlers : Object {
    Asker* asker;
    void good(ProtocolValue&) { asker->told += "handler "; }
    void bad(ProtocolValue& reply) { asker->told += "error " + std::to_string(reply.code) + " "; }
    void broken(ProtocolValue&) { throw Failure("broken"); }
  };
  auto first = make<Handlers>(), second = make<Handlers>();
  first->asker = second->asker = asker.raw();
  int use = Game::ProtocolIds::USE_ITEM, sell = Game::ProtocolIds::SELL_ITEM,
      buy = Game::ProtocolIds::SHOP_BUY;
  http()->RegisterSuccessHandler(use, {first, &Handlers::good});
  http()->RegisterErrorHandler(sell, {first, &Handlers::bad});
  http()->RegisterErrorHandler(sell, {second, &Handlers::broken});  // the first stays
  // Removing a handler that was not taken must leave the one that was, as "error 10003" in told
  // shows.
  http()->RemoveErrorHandler(sell, {second, &Handlers::broken});
  http()->RegisterErrorHandler(buy, {second, &Handlers::broken});

  // Starts in the middle of an object; each reply puts its code in front. Of the four changes, the
  // first two are malformed, the third is for heroes, and the fourth is of a kind that the asker
  // does not take. Three replies with two malformed changes each make the 6 complaints below.
  std::string chunks =
      R"("data":null,"extend":[{"chunk":"?"},7,{"chunk":2,"op":3,"data":7},{"chunk":3,"op":3,"data":8}]})";
  Script script(
      "0", {ok(R"({"code":0,)" + chunks), ok(R"({"code":10003,)" + chunks), ok(R"({"code":5,)" + chunks)});
  LocalServer server(std::ref(script));
  connect(server);
  for (int protocol : {use, sell, buy}) asker->Ask(protocol);
  ASSERT_TRUE(waitFor([&] { return asker->ends == 3; }));
  clock.frame();
  // In each reply the change comes first, then the handler, then the taker if there is data to
  // take, then the end. The handler of the third throws, and its request still ends.
  EXPECT_EQ(asker->told, "sync 7 handler data null successsync 7 error 10003 refusedsync 7 refused");
  EXPECT_EQ((*heard)[GameNotifyIds::NETWORK_PROTOCOL_ERR], 0);
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 1);
  EXPECT_EQ(complaints("broken"), 1);
  EXPECT_EQ(complaints("a change in a reply"), 6);
}

TEST_F(GameHttpTest, SaysWhoAsksAndWhat) {
  Script script("0", {ServerLine::answer("200 OK", R"({"code":0,"data":1})", "kiv_token: abc\r\n")});
  LocalServer server(std::ref(script));
  connect(server);
  asker->Ask(Game::ProtocolIds::HEARTBEAT_SYNC);
  EXPECT_EQ((*heard)[GameNotifyIds::SCENE_LOCK], 0);
  // Ä is C3 84 in UTF-8 and & is 26 in ASCII, hence %C3%84%261 below; unescaped, the & would begin
  // a new field.
  asker->Ask(Game::ProtocolIds::FRIEND_FIND, {"idCode", "Ä&1"});
  ASSERT_TRUE(waitFor([&] { return asker->ends == 2; }));

  size_t next = script.seen.find("POST /friend/find ");
  ASSERT_NE(next, script.seen.npos);
  std::string first = script.seen.substr(0, next), second = script.seen.substr(next);
  EXPECT_TRUE(first.starts_with("POST /api HTTP/1.1\r\n"));
  for (const char* part :
       {"\r\np: 00001\r\n", "\r\nclient_version: 1.2\r\n", "\r\nRegion: EU\r\n", "\r\nPlatform: 2\r\n",
        "\r\n\r\np=00001&s="})
    EXPECT_NE(first.find(part), first.npos) << part;
  // The token arrives with the reply to this request, so the request itself cannot carry it yet.
  for (const char* absent : {"kiv_token", "kiv_id", "sign"})
    EXPECT_EQ(first.find(absent), first.npos) << absent;
  for (const char* part : {"\r\np: -10151\r\n", "&idCode=%C3%84%261"})
    EXPECT_NE(second.find(part), second.npos) << part;

  auto serial = [](const std::string& request) {
    return std::stoll(request.substr(request.find("&s=") + 3));
  };
  EXPECT_EQ(serial(second), serial(first) + 1);
  EXPECT_EQ(http()->Token(), "abc");
  http()->Disconnect();
  EXPECT_EQ(http()->Token(), "");
}

TEST_F(GameHttpTest, WhatComesByItselfLeavesTheScreenOpen) {
  using namespace Game::ProtocolIds;
  Script script("0");
  LocalServer server(std::ref(script));
  connect(server);
  for (int protocol : {HEARTBEAT_SYNC, SYNC_ACCOUNT_BASIC, ENERGY_SELF_RECOVERY}) asker->Ask(protocol);
  EXPECT_TRUE(waitFor([&] { return asker->ends == 3; }));
  EXPECT_EQ((*heard)[GameNotifyIds::SCENE_LOCK], 0);
}

TEST_F(GameHttpTest, ASilentPollHoldsUpNobody) {
  std::atomic<bool> answersPolls = false;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      // The two polls are held back here while the ordinary request gets its answer, so they must
      // not share its line.
      bool isPoll = request.find("p: 00001") != request.npos || request.find("p: -10157") != request.npos;
      while (isPoll && !answersPolls) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      line.write(ServerLine::answer("200 OK", request.starts_with("GET") ? "0" : R"({"code":0,"data":1})"));
    }
  });
  connect(server);
  for (int protocol : {Game::ProtocolIds::HEARTBEAT_SYNC, Game::ProtocolIds::FRIEND_CHAT_RECEIVE})
    asker->Ask(protocol);
  asker->Ask();
  ASSERT_TRUE(waitFor([&] { return asker->ends == 1; }));
  answersPolls = true;
  EXPECT_TRUE(waitFor([&] { return asker->ends == 3; })) << "a chat hands out its messages only once";
}

TEST_F(GameHttpTest, WhatWaitedBehindASlowAnswerGoesOutInItsOrder) {
  std::atomic<bool> isSlow = true;
  std::string order;  // one line at a time writes it
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      // Takes six characters, the blank and five digits such as 10042, which is where the blanks
      // in the expected text come from.
      if (size_t at = request.find("\r\np: "); at != request.npos) order += request.substr(at + 4, 6);
      while (isSlow && request.starts_with("POST")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      line.write(ServerLine::answer("200 OK", request.starts_with("GET") ? "0" : R"({"code":0,"data":1})"));
    }
  });
  connect(server);
  using namespace Game::ProtocolIds;
  for (int protocol : {USE_ITEM, MISSION_COUNT, ACHIEVE_COUNT, HEARTBEAT_SYNC, SELL_ITEM})
    asker->Ask(protocol);
  clock.frames(60 * 5);
  isSlow = false;
  ASSERT_TRUE(waitFor([&] { return asker->ends == 5; }));
  EXPECT_EQ(order, " 10042 10121 10122 00001 10010");
}

TEST_F(GameHttpTest, SilentCountsHoldThePlayerUpOnceForAll) {
  using namespace Game::ProtocolIds;
  std::atomic<bool> hangs = true;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      bool isAwaited = request.starts_with("GET") || request.find("p: 10042") != request.npos;
      while (hangs && !isAwaited) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      line.write(ServerLine::answer("200 OK", request.starts_with("GET") ? "0" : R"({"code":0,"data":1})"));
    }
  });
  connect(server);
  // The held requests must not end by themselves, or secondsFor() would see their ends instead of
  // the awaited one.
  http()->SilenceLimit = 1000;
  auto secondsFor = [&](const std::function<void()>& ask) {
    // While the rest hangs, the first new end is that of USE_ITEM. At most 30,000 steps of 0.001
    // seconds are taken, which is 30 seconds on the test's clock.
    int ends = asker->ends;
    double asked = steadyNow();
    ask();
    // In small steps, so that what the real server takes on a busy machine hardly counts.
    for (int i = 0; i < 30'000 && asker->ends == ends; ++i) {
      std::this_thread::sleep_for(std::chrono::microseconds(100));
      clock.frame(0.001f);
    }
    EXPECT_GT(asker->ends, ends);
    return steadyNow() - asked;
  };
  double first = secondsFor([&] {
    for (int i = 0; i < 7; ++i) asker->Ask(i % 2 ? MISSION_COUNT : ACHIEVE_COUNT);
    asker->Ask();
  });
  // Seven silent counts cost the player one wait of at least 3 seconds and not seven of them,
  // which would be 21.
  EXPECT_GE(first, 3);
  EXPECT_LT(first, 6);
  auto countAndUseItem = [&] {
    http()->SendUnasked([&] { asker->Ask(SHOP_FULFILLED_ORDER); });
    asker->Ask(ACHIEVE_COUNT);
    asker->Ask();
  };
  // The counts are known to be silent by now, so the player does not pay for them a second time.
  EXPECT_LT(secondsFor(countAndUseItem), 3);
  EXPECT_GE(
      secondsFor([&] {
        http()->SendUnasked([&] { asker->Ask(BATTLE_PVE_RESULT_SUBMIT); });
        asker->Ask();
      }),
      3)
      << "a new battle must not overtake the result of the last one";

  hangs = false;
  // 3 uses of an item, 7 counts, 2 more requests from countAndUseItem and 1 battle result make 13.
  ASSERT_TRUE(waitFor([&] { return http()->IsIdle() && asker->ends == 3 + 7 + 2 + 1; }));
  clock.frames(60 * 60);
  hangs = true;
  EXPECT_GE(secondsFor(countAndUseItem), 3) << "they had answered again";
  hangs = false;
  EXPECT_TRUE(waitFor([&] { return asker->ends == 13 + 3; }));
}

TEST_F(GameHttpTest, DisconnectEndsWhatWaitsAndForgetsLateReplies) {
  std::atomic<bool> answer = false;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      bool slow = request.find("slow") != request.npos;
      while (slow && !answer) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      line.write(ServerLine::answer(
          "200 OK", request.starts_with("GET") ? "0" : R"({"code":0,"data":1})",
          slow ? "kiv_token: old\r\n" : ""));
    }
  });
  connect(server);
  // The first hangs at the server and the second waits behind it, so Disconnect has to end both a
  // request on its way and one still in the queue.
  asker->Ask(Game::ProtocolIds::USE_ITEM, {"how", "slow"});
  asker->Ask();
  http()->Disconnect();
  EXPECT_EQ(asker->told, "droppeddropped");
  EXPECT_EQ((*heard)[GameNotifyIds::SCENE_UNLOCK], 2);

  asker->Ask();  // needs not wait for the old one
  ASSERT_TRUE(waitFor([&] { return asker->ends == 3; }));
  // Lets the reply from before the disconnect arrive. It is complained about, and neither its data
  // nor its token may be taken.
  answer = true;
  EXPECT_TRUE(waitFor([&] { return complaints("HTTP 请求过期") == 1; }));
  EXPECT_EQ(asker->told, "droppeddroppeddata 1 success");
  EXPECT_EQ(http()->Token(), "");
}

TEST_F(GameHttpTest, RequestsFromCallbacksWaitTheirTurn) {
  std::atomic<int> out = 0, most = 0;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      // out counts the requests inside the server at this moment, and most is its peak; the pause
      // below gives a second one the chance to overlap.
      most = std::max<int>(most, ++out);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      --out;
      line.write(ServerLine::answer("200 OK", request.starts_with("GET") ? "0" : R"({"code":0,"data":1})"));
    }
  });
  connect(server);
  struct Again : Asker {
    int left = 5;
    void Go() {
      // Each reply's data starts the next request from inside the callback, five in all: the sixth
      // call finds left at 0 and posts nothing.
      if (left-- > 0) Post(Game::ProtocolIds::USE_ITEM, {}, {this, &Again::Go}, {this, [this] { ++ends; }});
    }
  };
  auto again = make<Again>();
  again->Go();
  asker->Ask();
  asker->Ask();
  EXPECT_TRUE(waitFor([&] { return again->ends == 5 && asker->ends == 2; }));
  EXPECT_EQ(most, 1);
}

TEST_F(GameHttpTest, AServerThatIsNotThereIsAnError) {
  int port;
  {
    // Takes a port and gives it up again, so that most likely nobody listens there.
    LocalServer closed([](ServerLine&) {});
    port = closed.port();
  }
  http()->Connect("localhost", port, false);
  EXPECT_TRUE(waitFor([&] { return (*heard)[GameNotifyIds::NETWORK_ERR] == 1; }));
  EXPECT_EQ((*heard)[GameNotifyIds::NETWORK_CONNECTED], 0);
}

TEST_F(GameHttpTest, EveryRequestOfABurstEnds) {
  Script script("0");
  LocalServer server(std::ref(script));
  connect(server);
  for (int i = 0; i < 50; ++i) asker->Ask();
  EXPECT_TRUE(waitFor([&] { return asker->ends == 50; }));
}

}  // namespace
}  // namespace Kiv
