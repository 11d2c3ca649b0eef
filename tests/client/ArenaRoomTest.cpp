// Matches over a real socket, against a room that misbehaves.
#include <atomic>
#include <thread>

#include "demo/server/server.h"
#include "demo/server/tables.h"
#include "features/arena/ArenaMatchPopup.h"
#include "framework/LumoTimer.h"
#include "net/WebsocketRequest.h"
#include "tests/client/ArenaPlay.h"

namespace Kiv {
namespace {

enum class Mishap {
  None,
  CutsTheLine,
  LosesItsAnswer,
  LosesAnswersToMoves,  // while it answers who asks where the match is
  Closes,
  IsSilent,
  Repeats,
  SendsGarbage
};
constexpr int startOfRoom = 1002, move = 1003, resumption = 1004;

/// Keeps what a room says.
struct Recorder : demo::RoomLine {
  std::vector<std::string> said;
  void push(std::string text) override { said.push_back(std::move(text)); }
};

struct ArenaRoomTest : ArenaPlay<ClientTest> {
  ArenaRoomTest() {
    for (auto& [protocol, handler] : demo::registry().roomAnswers)
      handler = [this, protocol = protocol](demo::RoomCall& call) { hear(protocol, call); };
    server->visit([this](demo::World& served) { requests.emplace(served, std::nullopt); });
    for (const char* part : {"websocket", "服务器异常", "战斗消息未处理", "serial", "msgs"})
      expectComplaint(part);
  }

  ~ArenaRoomTest() override {
    quit();
    server.reset();
    demo::registry().roomAnswers = soundRoom;
    commit() = soundCommit;
  }

  static demo::Handler& commit() { return demo::registry().answers.at(ProtocolIds::ARENA_BATTLE_COMMIT); }

  /// Requests reach the server's world at once. Only the room is reached through the network.
  WebAnswer answer(const WebRequest& request) override {
    if (request.method == "GET") {
      WebAnswer page = ClientTest::answer(request);
      page.body =
          replaced(page.body, R"(127.0.0.1","port":80)", format(R"(127.0.0.1","port":{0})", roomPort));
      return page;
    }
    demo::Reply reply;
    auto headers = [&](std::string_view name) { return header(request, name); };
    server->visit([&](demo::World&) {
      reply = requests->answer({"api", request.contentType, request.body, headers});
    });
    return {.status = reply.status, .headers = {{"kiv_token", reply.token}}, .body = reply.body};
  }

  /// On the server's thread.
  void hear(int protocol, demo::RoomCall& call) {
    if (protocol == resumption) ++resumptions;
    bool goesOn = hasStruck && fault != Mishap::LosesAnswersToMoves;
    bool strikes = faultsLeft > 0 && (protocol == faultAt || goesOn);
    Mishap now = strikes ? fault.load() : Mishap::None;
    if (strikes) {
      hasStruck = true;
      --faultsLeft;
    }
    if (now == Mishap::Closes) throw std::runtime_error("closed for the test");
    if (now == Mishap::IsSilent) return;
    if (now == Mishap::CutsTheLine) return server->cutRooms();
    if (now == Mishap::SendsGarbage) {
      for (const char* text : {"<html>", "[1, 2]", R"({"serial": "x"})"}) call.line->push(text);
      return;
    }

    auto recorder = std::make_shared<Recorder>();
    demo::RoomCall recorded{call.world, call.account, call.message, recorder};
    soundRoom.at(protocol)(recorded);
    if (now == Mishap::LosesItsAnswer || now == Mishap::LosesAnswersToMoves) return server->cutRooms();
    for (int times = now == Mishap::Repeats ? 3 : 1; times > 0; --times)
      for (const std::string& text : recorder->said) call.line->push(text);
  }

  void beginMatch(Mishap how, int times, int at = move) {
    fault = how;
    faultsLeft = times;
    faultAt = at;
    auto arena = enterArena();
    server->visit(weakenTownsfolk);
    LumoTimer::SetInterval(0, {pacer, [this] { keepPace(); }});
    tap(arena->BtnMatch);
  }

  /// The game's clock runs as fast as it can. While the client waits, the network needs real time.
  void keepPace() {
    bool waits =
        battle() ? battle()->dataProvider->currentStateId == Battle3::BattleStateId::None
                 : bool(view<ArenaMatchPopup>());
    if (waits) std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }

  int64_t booked(const char* count) {
    int64_t number = 0;
    std::string uuid = mvc()->Find<AccountModel>()->GameAccount->uuid;
    server->visit([&](demo::World& served) {
      number = demo::whole(demo::arenaRecord(served.accounts().at(uuid)), count);
    });
    return number;
  }

  void expectTheWayOut() {
    ASSERT_TRUE(sees("The connection is lost.", 90));
    EXPECT_EQ(booked("arenaChallengeCount"), 0);
    tapText("OK");
    ASSERT_TRUE(reaches<SlashScene>());
    EXPECT_TRUE(playToHome());
  }

  std::map<int, demo::RoomHandler> soundRoom = demo::registry().roomAnswers;
  demo::Handler soundCommit = commit();
  std::optional<demo::Server> server{demo::Server::Options{.veterans = true}};
  std::optional<demo::Protocol> requests;
  int roomPort = server->port();
  Ref<Object> pacer = make<Object>();  // owns the timer

  std::atomic<Mishap> fault = Mishap::None;
  std::atomic<int> faultsLeft = 0, faultAt = move, resumptions = 0;
  bool hasStruck = false;
};

struct Case {
  const char* name;
  Mishap fault;
  int times = 1, at = move;
};
std::string nameOfCase(const testing::TestParamInfo<Case>& info) { return info.param.name; }

struct PassingFaultTest : ArenaRoomTest, testing::WithParamInterface<Case> {};
INSTANTIATE_TEST_SUITE_P(
    Arena, PassingFaultTest,
    testing::Values(
        Case{"MoveIsLost", Mishap::CutsTheLine}, Case{"AnswerIsLost", Mishap::LosesItsAnswer},
        Case{"OpeningIsLost", Mishap::LosesItsAnswer, 1, startOfRoom},
        Case{"FourAnswersInARowAreLost", Mishap::LosesAnswersToMoves, 4},
        Case{"RoomDropsLinesForAWhile", Mishap::CutsTheLine, 8}, Case{"RoomCloses", Mishap::Closes},
        Case{"RoomIsSilent", Mishap::IsSilent}, Case{"RoomRepeats", Mishap::Repeats, 3},
        Case{"Garbage", Mishap::SendsGarbage}),
    nameOfCase);

TEST_P(PassingFaultTest, TheMatchGoesOnAndCountsOnce) {
  beginMatch(GetParam().fault, GetParam().times, GetParam().at);
  playAutomatically();
  auto result = outcome();
  EXPECT_EQ(faultsLeft, 0);
  EXPECT_TRUE(resumptions > 0 || GetParam().fault == Mishap::Repeats);
  EXPECT_EQ(booked("arenaChallengeCount"), 1);
  EXPECT_EQ(booked("arenaWinCount"), 1);
  EXPECT_FALSE(Networking::WebsocketRequest::IsConnect());
  tap(result->BtnContinue);
  backInArena();
}

struct LastingFaultTest : ArenaRoomTest, testing::WithParamInterface<Case> {};
INSTANTIATE_TEST_SUITE_P(
    Arena, LastingFaultTest,
    testing::Values(Case{"RoomCloses", Mishap::Closes, 99}, Case{"LineIsCut", Mishap::CutsTheLine, 99},
                    Case{"Garbage", Mishap::SendsGarbage, 99},
                    Case{"SilentFromTheStart", Mishap::IsSilent, 99, startOfRoom}),
    nameOfCase);

TEST_P(LastingFaultTest, ThePlayerIsLedOut) {
  beginMatch(GetParam().fault, GetParam().times, GetParam().at);
  if (GetParam().at == move) playAutomatically();
  expectTheWayOut();
}

TEST_F(ArenaRoomTest, ARoomThatCannotBeReachedLeadsOut) {
  roomPort = 1;
  beginMatch(Mishap::None, 0);
  EXPECT_TRUE(sees("Loadi", 10)) << "it is typed over and over while he waits";
  expectTheWayOut();
}

TEST_F(ArenaRoomTest, WhoWaitsForTheRoomIsToldSo) {
  beginMatch(Mishap::IsSilent, 1);
  playAutomatically();
  EXPECT_TRUE(sees("Waiting for the server", 60));
  outcome();
}

TEST_F(ArenaRoomTest, ARefusedOutcomeClosesTheLineAndLeadsBack) {
  commit() = [](demo::Call&) -> demo::json::value { throw demo::Refusal{demo::badRequest}; };
  beginMatch(Mishap::None, 0);
  giveUp();
  EXPECT_TRUE(sees("That is not possible.", 20));
  backInArena();
  EXPECT_FALSE(Networking::WebsocketRequest::IsConnect());
  EXPECT_EQ(booked("arenaChallengeCount"), 1) << "the arena has asked for it";
}

TEST_F(ArenaRoomTest, WhoGivesUpHasLostOnce) {
  beginMatch(Mishap::None, 0);
  giveUp();
  tap(outcome()->BtnContinue);
  backInArena();
  EXPECT_EQ(booked("arenaChallengeCount"), 1);
  EXPECT_EQ(booked("dailyLoseCount"), 1);
}

}  // namespace
}  // namespace Kiv
