#include "engine/net/websocket.h"

#include <gtest/gtest.h>

#include <random>

#include "tests/support/engine/local_server.h"
#include "tests/support/engine/run_until.h"

namespace engine {
namespace {

/// Writes down all that a socket tells.
struct Diary : Object {
  List<std::string> lines;
  bool ended = false;

  void keep(const Ref<WebSocket>& socket) {
    socket->opened.add({this, [this] { lines.add("opened"); }});
    socket->text.add({this, [this](const std::string& text) { lines.add("text " + text); }});
    socket->binary.add({this, [this](const std::string& bytes) { lines.add("binary " + bytes); }});
    socket->pong.add({this, [this] { lines.add("pong"); }});
    socket->closed.add(
        {this, [this](int code, const std::string& reason) {
           lines.add("closed " + std::to_string(code) + " " + reason);
           ended = true;
         }});
    socket->failed.add(
        {this, [this](const std::string&, int status) {
           lines.add("failed " + std::to_string(status));
           ended = true;
         }});
  }
};

TEST(WebSocket, TellsTheWholeStoryOnce) {
  using Socket = ServerLine::Socket;
  auto talk = [](std::function<void(Socket&)> run) {
    return [run](ServerLine& line) { line.asWebSocket(run); };
  };
  struct Case {
    const char* name;
    LocalServer::Behaviour server;
    List<std::string> story;
  } cases[] = {
      {"messages, then a close",
       talk([](Socket& socket) {
         socket.send("one", true);
         socket.send("two", false);
         socket.close(4001, "over");
       }),
       {"opened", "text one", "binary two", "closed 4001 over"}},
      {"a close without a word",
       talk([](Socket& socket) { socket.close(0, ""); }),
       {"opened", "closed 1005 "}},
      {"a cut line",
       [](ServerLine& line) {
         line.asWebSocket([](Socket& socket) { socket.send("one", true); });
         line.reset();
       },
       {"opened", "text one", "failed 101"}},
      {"a text that isn't one",
       talk([](Socket& socket) { socket.send("\xff\xfe", true), socket.read(); }),
       {"opened", "failed 101"}},
      {"a refused upgrade",
       [](ServerLine& line) {
         line.readRequest();
         line.write(ServerLine::answer("403 Forbidden", "no"));
       },
       {"failed 403"}},
      {"garbage", [](ServerLine& line) { line.write("\x01\x02\x03\r\n\r\n"); }, {"failed 0"}},
      {"no answer", [](ServerLine&) {}, {"failed 0"}},
  };
  for (auto& test : cases) {
    LocalServer server(test.server);
    auto diary = make<Diary>();
    auto socket = connect(server.url("/room", "ws"));
    diary->keep(socket);
    EXPECT_TRUE(runUntil([&] { return diary->ended; })) << test.name;
    runUntil([] { return false; }, 0.02);
    EXPECT_EQ(diary->lines, test.story) << test.name;
    EXPECT_FALSE(socket->isOpen()) << test.name;
  }
}

TEST(WebSocket, TalksBothWays) {
  LocalServer server([](ServerLine& line) {
    line.asWebSocket([](ServerLine::Socket& socket) {
      for (;;) socket.send("heard " + socket.read(), true);
    });
  });
  auto diary = make<Diary>();
  auto socket = connect(server.url("/", "ws"));
  diary->keep(socket);
  socket->sendText("too early");
  ASSERT_TRUE(runUntil([&] { return socket->isOpen(); }));
  socket->sendText("a");
  ASSERT_TRUE(runUntil([&] { return diary->lines.size() == 2; }));
  socket->ping();
  ASSERT_TRUE(runUntil([&] { return diary->lines.size() == 3; }));
  std::string large(1 << 20, 'x');
  socket->sendBytes(large);
  ASSERT_TRUE(runUntil([&] { return diary->lines.size() == 4; }));
  EXPECT_EQ(diary->lines, (List<std::string>{"opened", "text heard a", "pong", "text heard " + large}));
}

TEST(WebSocket, SaysGoodbyeAndHearsNothingMore) {
  std::atomic<int> goodbyes = 0;
  LocalServer server([&](ServerLine& line) {
    line.asWebSocket([&](ServerLine::Socket& socket) {
      try {
        for (;;) socket.send("heard " + socket.read(), true);
      } catch (const std::exception&) {
        ++goodbyes;
      }
    });
  });
  auto diary = make<Diary>();
  for (bool dropped : {false, true}) {
    auto socket = connect(server.url("/", "ws"));
    diary->keep(socket);
    ASSERT_TRUE(runUntil([&] { return socket->isOpen(); }));
    socket->sendText("last");
    if (dropped)
      socket = nullptr;
    else
      socket->close();
    EXPECT_TRUE(runUntil([&] { return goodbyes == (dropped ? 2 : 1); }));
  }
  runUntil([] { return false; }, 0.02);
  EXPECT_EQ(diary->lines, (List<std::string>{"opened", "opened"}));
}

TEST(WebSocket, ClosesWhileTheServerIsSilent) {
  std::atomic<bool> gone = false;
  LocalServer server([&](ServerLine& line) {
    line.waitUntilGone();
    gone = true;
  });
  auto diary = make<Diary>();
  auto socket = connect(server.url("/", "ws"));
  diary->keep(socket);
  runUntil([&] { return server.connections() == 1; });
  socket->close();
  EXPECT_TRUE(runUntil([&] { return gone.load(); }));
  EXPECT_TRUE(diary->lines.empty());
}

TEST(WebSocket, ClosedBeforeItsAddressIsKnownLeavesNoLine) {
  std::atomic<int> gone = 0;
  LocalServer server([&](ServerLine& line) {
    line.waitUntilGone();
    ++gone;
  });
  for (int i = 0; i < 20; ++i) connect(server.url("/", "ws"))->close();
  runUntil([] { return false; }, 0.1);
  EXPECT_TRUE(runUntil([&] { return gone == server.connections(); }));
}

TEST(WebSocket, SurvivesDamagedFrames) {
  // text, binary, ping, a text in two parts, close
  std::string frames("\x81\5hello\x82\3\1\2\3\x89\1p\1\2ab\x80\2cd\x88\4\3\350ok", 29);
  std::mt19937 random(1);
  LocalServer server([&](ServerLine& line) {
    std::string bytes = frames;
    for (int i = 0; i < 3; ++i) bytes[random() % bytes.size()] = char(random());
    line.upgrade();
    line.write(bytes);
  });
  for (int i = 0; i < 300; ++i) {
    auto diary = make<Diary>();
    auto socket = connect(server.url("/", "ws"));
    diary->keep(socket);
    ASSERT_TRUE(runUntil([&] { return diary->ended; })) << i;
  }
}

TEST(WebSocket, GivesUpALineThatTalksFasterThanAnybodyListens) {
  std::atomic<bool> mayTalk = false, isOver = false;
  LocalServer server([&](ServerLine& line) {
    line.asWebSocket([&](ServerLine::Socket& socket) {
      while (!mayTalk) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      try {
        for (int i = 0; i < 100; ++i) socket.send(std::string(1 << 20, 'x'), true);
      } catch (const std::exception&) {
      }
      isOver = true;
    });
  });
  auto diary = make<Diary>();
  auto socket = connect(server.url("/", "ws"));
  diary->keep(socket);
  EXPECT_TRUE(runUntil([&] { return socket->isOpen(); }));
  mayTalk = true;
  while (!isOver) std::this_thread::sleep_for(std::chrono::milliseconds(1));  // and no frame runs
  EXPECT_TRUE(runUntil([&] { return diary->ended; }));
  EXPECT_EQ(diary->lines.last(), "failed 101");
  EXPECT_LT(diary->lines.size(), 40);
}

TEST(WebSocket, RefusesWhatItMayNotUse) {
  for (const char* url : {"ws://example.com/", "http://localhost/", "nonsense"}) {
    auto diary = make<Diary>();
    auto socket = connect(url);
    diary->keep(socket);
    EXPECT_TRUE(runUntil([&] { return diary->ended; })) << url;
    EXPECT_EQ(diary->lines, (List<std::string>{"failed 0"})) << url;
  }
}

}  // namespace
}  // namespace engine
