/*
 * Runs the websocket client against a real local server and checks what it announces, sends and
 * gives up on. The server's handler runs on a thread of its own and in real time, while the
 * client's timeouts and heartbeats follow the test clock. Tests therefore wait for announcements
 * with waitFor, move the clock by advance, and sleep only where the other side needs real time.
 * The announcements are counted by the fixture, and most checks compare these counters.
 */
#include "engine/script.h"
#include "net/WebsocketManager.h"
#include "net/WebsocketMsgIds.h"
#include "net/WebsocketRequest.h"
#include "tests/support/net/NetTest.h"

#include <boost/json.hpp>

namespace Kiv {
namespace {

using namespace Networking;
using namespace Networking::WebsocketMsgIds;
using Socket = ServerLine::Socket;

// Counts the six announcements of the client from the start, so that a test can also prove that
// one of them did not come.
struct WebsocketTest : NetTest {
  WebsocketTest() {
    for (NotifyId id :
         {WEBSOCKET_ONPUSH, WEBSOCKET_ONCLOSE, WEBSOCKET_ONHEARTBEATERROR, WEBSOCKET_ONCONNECTSUCCESS,
          WEBSOCKET_ONCONNECTTIMEOUT, WEBSOCKET_ONERROR})
      count(id);
  }
  // Gives the text of the latest push, so a push must have been counted before.
  std::string pushed() { return heard->last[std::string(WEBSOCKET_ONPUSH.text())]->As<std::string>(); }
  // Waits for exactly one success, not for at least one. A test that connects repeatedly has to
  // clear the counters before each Connect.
  bool connected() {
    return waitFor([&] { return (*heard)[WEBSOCKET_ONCONNECTSUCCESS] == 1; });
  }
  // Sends each message back as text. The loop has no exit of its own; it ends when read or send
  // throws.
  static void echo(ServerLine& line) {
    line.asWebSocket([](Socket& socket) {
      for (;;) socket.send(socket.read(), true);
    });
  }
};

TEST_F(WebsocketTest, FramesCarryTheRoomMessageAsText) {
  LocalServer server(&echo);
  WebsocketRequest::Connect(server.url("", "ws"), true);
  // Requested before the line is open. It must not come back: the first push below has to be the
  // message with n = 0.
  WebsocketRequest::Request(1002, JsonValue{{"lost", true}});
  ASSERT_TRUE(connected());
  int64_t serials[2];
  for (int i = 0; i < 2; ++i) {
    WebsocketRequest::Request(1002, JsonValue{{"say", "\"hi\""}, {"n", i}});
    ASSERT_TRUE(waitFor([&] { return (*heard)[WEBSOCKET_ONPUSH] == i + 1; }));
    // The answer is parsed twice, because the body holds the message as a JSON string inside the
    // JSON frame. The quotes within "say" show that both layers are escaped properly.
    auto frame = boost::json::parse(pushed());
    auto& header = frame.at("header").as_object();
    EXPECT_EQ(header.at("routeId"), 1001);
    EXPECT_EQ(header.at("service"), "/api");
    EXPECT_EQ(header.at("sign"), "");
    serials[i] = std::stoll(std::string(header.at("serial").as_string()));
    auto message = boost::json::parse(frame.at("body").at("data").as_string());
    EXPECT_EQ(message, (JsonValue{{"say", "\"hi\""}, {"n", i}}));
  }
  // Serials advance by two from one request to the next, not by one.
  EXPECT_EQ(serials[1], serials[0] + 2);
}

TEST_F(WebsocketTest, DeliversAndSendsOneMessageAFrame) {
  LocalServer server([](ServerLine& line) {
    line.asWebSocket([](Socket& socket) {
      for (int i = 0; i < 5; ++i) socket.send(std::to_string(i), i != 2);  // bytes are nobody's business
      socket.read();
    });
  });
  WebsocketRequest::Connect(server.url("", "ws"), false);
  ASSERT_TRUE(connected());
  // Gives all five messages real time to arrive before the first frame, so that the loop below
  // measures the pace of delivery and not that of the network.
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  clock.frame();
  for (int i = 1, most = (*heard)[WEBSOCKET_ONPUSH]; i <= 4; ++i) {
    clock.frame();
    // At most one more push a frame: if the first frame delivered one, there may be two after the
    // next and three after that. The total is 4 and not 5, since message 2 is sent as bytes.
    EXPECT_LE((*heard)[WEBSOCKET_ONPUSH], most + i);
  }
  EXPECT_TRUE(waitFor([&] { return (*heard)[WEBSOCKET_ONPUSH] == 4; }));
  EXPECT_EQ(WebsocketRequest::HearbeatCount(), 0);
}

TEST_F(WebsocketTest, ARoomThatSaysFarTooMuchIsGivenUp) {
  // Two ways of being too much: 3000 messages of 10 bytes are many but only 30,000 bytes in all,
  // while 6 messages of 1 MiB are few but large.
  for (auto [count, size] : {std::pair(3000, 10), std::pair(6, 1 << 20)}) {
    SCOPED_TRACE(size);
    heard->counts.clear();
    // Declared before the server, whose handler refers to them, so they are destroyed after it.
    // The server holds its tongue until the client has announced the connection; otherwise the
    // flood could come before that.
    std::atomic<bool> mayTalk = false, hasTalked = false;
    LocalServer server([&, count, size](ServerLine& line) {
      line.asWebSocket([&](Socket& socket) {
        while (!mayTalk) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        for (int i = 0; i < count; ++i) socket.send(std::string(size_t(size), 'x'), true);
        hasTalked = true;
        socket.read();
      });
    });
    WebsocketRequest::Connect(server.url("", "ws"), false);
    EXPECT_TRUE(connected());
    mayTalk = true;
    while (!hasTalked) std::this_thread::sleep_for(std::chrono::milliseconds(1));  // and no frame runs
    std::this_thread::sleep_for(std::chrono::seconds(1));  // also a busy machine has received it all by then
    EXPECT_TRUE(waitFor([&] { return (*heard)[WEBSOCKET_ONERROR] == 1; }));
    EXPECT_FALSE(WebsocketRequest::IsConnect());
    // Ends this round before the next case connects to a server of its own.
    WebsocketRequest::Stop();
  }
}

TEST_F(WebsocketTest, AScriptCanTakeTheBytesThatNobodyReads) {
  LocalServer server([](ServerLine& line) {
    line.asWebSocket([](Socket& socket) {
      // Echoes as bytes, which cause no push by themselves; only the patched OnBinary below turns
      // them into one.
      for (;;) socket.send(socket.read(), false);
    });
  });
  auto lua = make<Lua>();
  lua->run(R"(
    patch("Kiv.Networking.WebsocketManager", "OnBinary", function(self, bytes)
      class("Kiv.Networking.WebsocketResponse").OnPush("unpacked " .. bytes)
    end)
  )",
           "test");
  WebsocketRequest::Connect(server.url("", "ws"), false);
  ASSERT_TRUE(connected());
  WebsocketManager::Instance()->Request({WebsocketFrame::Bytes, "bytes"});
  EXPECT_TRUE(waitFor([&] { return (*heard)[WEBSOCKET_ONPUSH] == 1; }));
  EXPECT_EQ(pushed(), "unpacked bytes");
  lua->close();
}

TEST_F(WebsocketTest, GivesUpAfterThreeAttempts) {
  std::string address;
  {
    // The server is gone at the end of this block, so the address is well formed but nobody
    // listens there.
    LocalServer closed([](ServerLine&) {});
    address = closed.url("", "ws");
  }
  WebsocketRequest::Connect(address, true);
  // The timeout is announced once, somewhere between 14.5 and 19.5 seconds. Attempts that fail on
  // the way are not reported as errors.
  clock.advance(14.5);
  EXPECT_EQ((*heard)[WEBSOCKET_ONCONNECTTIMEOUT], 0);
  clock.advance(5);
  EXPECT_EQ((*heard)[WEBSOCKET_ONCONNECTTIMEOUT], 1);
  EXPECT_EQ((*heard)[WEBSOCKET_ONCONNECTSUCCESS], 0);
  EXPECT_EQ((*heard)[WEBSOCKET_ONERROR], 0);
}

TEST_F(WebsocketTest, ALateServerIsAnnouncedOnceAndKept) {
  std::atomic<int> lines = 0;
  std::atomic<bool> firstMayOpen = false;
  LocalServer server([&](ServerLine& line) {
    // The increment is atomic, so only one line can be the first, even if two arrive together.
    // That one is held back before its handshake, which makes the client try again.
    bool first = ++lines == 1;
    while (first && !firstMayOpen) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    echo(line);
  });
  WebsocketRequest::Connect(server.url("", "ws"), true);
  ASSERT_TRUE(waitFor([&] { return lines == 1; }));
  clock.advance(5.2);
  ASSERT_TRUE(connected());
  // Now the first line may open as well, though the second has already been announced. The client
  // must neither announce it nor lose the line in use.
  firstMayOpen = true;
  for (int i = 0; i < 30; ++i) {  // far longer than unanswered pings are borne
    clock.advance(1);
    // The clock jumps by seconds, but pongs need real time to travel; without this pause the line
    // would seem silent.
    std::this_thread::sleep_for(std::chrono::milliseconds(3));
  }
  EXPECT_EQ((*heard)[WEBSOCKET_ONCONNECTSUCCESS], 1);
  EXPECT_EQ((*heard)[WEBSOCKET_ONCLOSE], 0);
  EXPECT_TRUE(WebsocketRequest::IsConnect());
  EXPECT_LE(WebsocketRequest::HearbeatCount(), 1);
}

TEST_F(WebsocketTest, EndsALineThatFellSilent) {
  LocalServer server([](ServerLine& line) {
    line.upgrade();
    std::this_thread::sleep_for(std::chrono::seconds(1));  // reads nothing, so no pongs
  });
  WebsocketRequest::Connect(server.url("", "ws"), true);
  ASSERT_TRUE(connected());
  // After 16 seconds three heartbeats are unanswered and still borne; at 21 seconds the line is
  // ended, with one heartbeat error and one close. All this has to pass within the one real second
  // for which the server keeps the line.
  clock.advance(16);
  EXPECT_EQ((*heard)[WEBSOCKET_ONHEARTBEATERROR], 0);
  EXPECT_EQ(WebsocketRequest::HearbeatCount(), 3);
  clock.advance(5);
  EXPECT_EQ((*heard)[WEBSOCKET_ONHEARTBEATERROR], 1);
  EXPECT_EQ((*heard)[WEBSOCKET_ONCLOSE], 1);
  EXPECT_FALSE(WebsocketRequest::IsConnect());
}

TEST_F(WebsocketTest, TellsHowALineEnded) {
  struct Case {
    const char* name;
    LocalServer::Behaviour server;
    int errors;
  } cases[] = {
      {"closed by the server",
       [](ServerLine& line) {
         line.asWebSocket([](Socket& socket) {
           socket.read();
           socket.close(1001, "going");
         });
       },
       0},
      {"cut",
       [](ServerLine& line) {
         line.asWebSocket([](Socket& socket) { socket.read(); });
         line.reset();
       },
       1}};
  for (auto& test : cases) {
    SCOPED_TRACE(test.name);
    heard->counts.clear();
    LocalServer server(test.server);
    WebsocketRequest::Connect(server.url("", "ws"), true);
    ASSERT_TRUE(connected());
    clock.advance(6);  // the attempts are over
    // This message is what the server's read is waiting for, so the line ends only after the
    // connection has been announced. Both endings count as one close, but only the cut is also an
    // error.
    WebsocketRequest::Request(1003, "end");
    EXPECT_TRUE(waitFor([&] { return (*heard)[WEBSOCKET_ONCLOSE] == 1; }));
    EXPECT_EQ((*heard)[WEBSOCKET_ONERROR], test.errors);
    EXPECT_FALSE(WebsocketRequest::IsConnect());
  }
}

TEST_F(WebsocketTest, MessagesWaitForAReconnectionButNotForTheNextMatch) {
  LocalServer server(&echo);
  for (bool matchEnds : {false, true}) {
    SCOPED_TRACE(matchEnds);
    heard->counts.clear();
    WebsocketRequest::Connect(server.url("", "ws"), false);
    ASSERT_TRUE(connected());
    // No frame is run between this request and the next Connect, so the message is still waiting
    // when the line is replaced. Stop discards it; a mere reconnection has to deliver it.
    WebsocketManager::Instance()->Request("waits");
    if (matchEnds) WebsocketRequest::Stop();
    heard->counts.clear();
    WebsocketRequest::Connect(server.url("", "ws"), false);
    ASSERT_TRUE(connected());
    // The echo proves delivery. Where none is expected, a short wait of 0.05 seconds is enough, as
    // waitFor then has to run out.
    EXPECT_EQ(waitFor([&] { return (*heard)[WEBSOCKET_ONPUSH] == 1; }, matchEnds ? 0.05 : 10), !matchEnds);
  }
}

}  // namespace
}  // namespace Kiv
