#include "engine/net/http.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "tests/support/engine/local_server.h"
#include "tests/support/engine/run_until.h"

namespace engine {
namespace {

Ref<WebResponse> fetch(WebRequest request) {
  auto operation = send(std::move(request));
  EXPECT_TRUE(runUntil([&] { return operation.done(); }));
  return operation.result();
}

std::string repeated(std::string_view text, int times) {
  std::string all;
  for (int i = 0; i < times; ++i) all += text;
  return all;
}

TEST(Http, EveryServerGivesOneResponse) {
  struct Case {
    const char* name;
    LocalServer::Behaviour server;
    int status;
    std::string body;
  } cases[] = {
      {"a sized body", [](auto& line) { line.write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi"); }, 200,
       "hi"},
      {"a body in chunks",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n2\r\nhi\r\n");
         line.write("3\r\n ho\r\n0\r\n\r\n");
       },
       200, "hi ho"},
      {"a body that ends with the line", [](auto& line) { line.write("HTTP/1.0 200 OK\r\n\r\nhi"); }, 200,
       "hi"},
      {"a hint before the answer",
       [](auto& line) {
         line.write("HTTP/1.1 103 Early Hints\r\n\r\n" + ServerLine::answer("200 OK", "hi"));
       },
       200, "hi"},
      {"an error with a body", [](auto& line) { line.write(ServerLine::answer("404 Not Found", "no")); }, 404,
       "no"},
      {"no answer", [](auto&) {}, 0, ""},
      {"a reset line", [](auto& line) { line.reset(); }, 0, ""},
      {"a body cut short", [](auto& line) { line.write("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhi"); },
       0, ""},
      {"garbage", [](auto& line) { line.write(repeated("\x01\xff garbage\n", 100)); }, 0, ""},
      {"endless headers",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\n");
         for (int i = 0; i < 10000; ++i) line.write("X-More: " + std::to_string(i) + "\r\n");
       },
       0, ""},
      {"a body beyond the limit",
       [](auto& line) { line.write(ServerLine::answer("200 OK", repeated("x", 100'000))); }, 0, ""},
      {"chunks beyond the limit",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n");
         for (int i = 0; i < 1000; ++i) line.write("64\r\n" + repeated("x", 100) + "\r\n");
       },
       0, ""},
      {"silence", [](auto& line) { line.waitUntilGone(); }, 0, ""},
      {"a slow body",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\nContent-Length: 60000\r\n\r\n");
         for (int i = 0; i < 12; ++i) {
           std::this_thread::sleep_for(std::chrono::milliseconds(50));
           line.write(repeated("x", 5000));
         }
       },
       200, repeated("x", 60'000)},
      {"a trickle",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\nContent-Length: 12\r\n\r\n");
         for (int i = 0; i < 12; ++i) {
           std::this_thread::sleep_for(std::chrono::milliseconds(50));
           line.write("x");
         }
       },
       0, ""},
      {"silence in the middle of a body",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\nhi");
         line.waitUntilGone();
       },
       0, ""},
      {"a body that never comes to its end",
       [](auto& line) {
         line.write("HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n");
         for (int i = 0; i < 20; ++i) {
           line.write("x");
           std::this_thread::sleep_for(std::chrono::milliseconds(50));
         }
       },
       0, ""},
  };
  for (auto& test : cases) {
    LocalServer server([&](ServerLine& line) {
      line.readRequest();
      test.server(line);
    });
    auto response = fetch({.url = server.url(), .silenceLimit = 0.4, .sizeLimit = 64'000});
    EXPECT_EQ(response->status, test.status) << test.name << ": " << response->error;
    EXPECT_EQ(response->body, test.body) << test.name;
    EXPECT_EQ(response->error.empty(), test.status != 0) << test.name;
  }
}

TEST(Http, ServersThatAreNotThere) {
  int port;
  {
    LocalServer closed([](ServerLine&) {});
    port = closed.port();
  }
  for (const std::string& url :
       {"http://localhost:" + std::to_string(port), std::string("https://no-such-host.invalid/"),
        std::string("nonsense"), std::string("ws://localhost/"), std::string("http://example.com/")}) {
    auto response = fetch({.url = url});
    EXPECT_EQ(response->status, 0) << url;
    EXPECT_NE(response->error, "") << url;
  }
}

TEST(Http, SendsWhatItWasGiven) {
  std::string seen;
  LocalServer server([&](ServerLine& line) {
    seen = line.readRequest();
    line.write(ServerLine::answer("200 OK", "", "X-Mark: first\r\n"));
  });
  auto response = fetch(
      {.method = "POST",
       .url = server.url("/api?x=1"),
       .headers = {{"b", "1"}, {"empty", ""}, {"a", "2"}},
       .body = "name=value",
       .contentType = "text/plain"});
  EXPECT_EQ(response->header("x-MARK"), "first");
  EXPECT_EQ(response->header("absent"), "");
  EXPECT_TRUE(seen.starts_with(
      "POST /api?x=1 HTTP/1.1\r\nHost: localhost:" + std::to_string(server.port()) +
      "\r\nb: 1\r\na: 2\r\nContent-Type: text/plain\r\n"))
      << seen;
  EXPECT_TRUE(seen.ends_with("\r\n\r\nname=value"));

  auto refused = fetch({.url = server.url(), .headers = {{"a", "1\r\nb: 2"}}});
  EXPECT_EQ(refused->status, 0);
}

TEST(Http, FollowsRedirectsOnlyWhereItIsSafe) {
  std::string location;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();)
      line.write(
          request.find(" /end ") != request.npos
              ? ServerLine::answer("200 OK", "end")
              : ServerLine::answer("302 Found", "", "Location: " + location + "\r\n"));
  });
  struct Case {
    std::string method, location;
    int status;
  } cases[] = {
      {"GET", "/end", 200},
      {"GET", server.url("/end"), 200},
      {"POST", "/end", 302},
      {"GET", "http://127.0.0.1:" + std::to_string(server.port()) + "/end", 302},
      {"GET", "/again", 0}};
  for (auto& test : cases) {
    location = test.location;
    EXPECT_EQ(fetch({.method = test.method, .url = server.url("/start")})->status, test.status)
        << test.method << " " << test.location;
  }
}

TEST(Http, AsksAgainWhenTheLineEndsAfterARedirect) {
  LocalServer server([](ServerLine& line) {
    bool leads = line.readRequest().find(" /start ") != std::string::npos;
    line.write(leads ? ServerLine::answer("302 Found", "", "Location: /end\r\n")
                     : ServerLine::answer("200 OK", "end"));
    line.readRequest();  // and hangs up
  });
  EXPECT_EQ(fetch({.url = server.url("/start")})->body, "end");
}

TEST(Http, ChecksCertificateAndHost) {
  auto good = TestCertificate::make("localhost"), stranger = TestCertificate::make("localhost"),
       other = TestCertificate::make("example.com"), old = TestCertificate::make("localhost", -1);
  for (auto* certificate : {&good, &other, &old}) trustCertificate(certificate->certificate);
  struct Case {
    const char* name;
    const TestCertificate* certificate;
    int status;
  } cases[] = {
      {"right", &good, 200}, {"unknown", &stranger, 0}, {"of another host", &other, 0}, {"too old", &old, 0}};
  for (auto& test : cases) {
    LocalServer server(
        [](ServerLine& line) {
          if (!line.readRequest().empty()) line.write(ServerLine::answer("200 OK", "safe"));
        },
        *test.certificate);
    auto response = fetch({.url = server.url("/", "https")});
    EXPECT_EQ(response->status, test.status) << test.name << ": " << response->error;
  }

  LocalServer plain([](ServerLine& line) { line.write(ServerLine::answer("200 OK", "not safe")); });
  EXPECT_EQ(fetch({.url = plain.url("/", "https")})->status, 0);
}

TEST(Http, LeavesSafeLinesNeverForPlainOnes) {
  LocalServer plain([](ServerLine& line) {
    line.readRequest();
    line.write(ServerLine::answer("200 OK", "not safe"));
  });
  auto certificate = TestCertificate::make("localhost");
  trustCertificate(certificate.certificate);
  LocalServer safe(
      [&](ServerLine& line) {
        line.readRequest();
        line.write(ServerLine::answer("302 Found", "", "Location: " + plain.url() + "\r\n"));
      },
      certificate);
  EXPECT_EQ(fetch({.url = safe.url("/", "https")})->status, 302);
}

TEST(Http, KeepsLinesAndNoticesTheirEnd) {
  LocalServer server([](ServerLine& line) {
    for (int i = 0; i < 3 && !line.readRequest().empty(); ++i) line.write(ServerLine::answer("200 OK", "hi"));
  });
  for (int i = 0; i < 7; ++i) {
    EXPECT_EQ(fetch({.method = "POST", .url = server.url()})->status, 200);
    if (i % 3 == 2) std::this_thread::sleep_for(std::chrono::milliseconds(20));  // the server hangs up
  }
  EXPECT_EQ(server.connections(), 3);
}

TEST(Http, DownloadsWholeFilesOrNone) {
  auto folder = std::filesystem::temp_directory_path() / ("download_" + std::to_string(getpid()));
  auto target = folder / "deep" / "file";
  auto content = [&] {
    std::ifstream in(target);
    return std::string(std::istreambuf_iterator<char>(in), {});
  };
  std::string big = repeated("0123456789abcdef", 1 << 18), answer = ServerLine::answer("200 OK", big);
  LocalServer server([&](ServerLine& line) {
    line.readRequest();
    line.write(answer);
  });
  auto response = fetch({.url = server.url(), .targetFile = target});
  EXPECT_EQ(response->status, 200);
  EXPECT_EQ(response->body, "");
  EXPECT_EQ(content(), big);

  answer.resize(answer.size() / 2);
  EXPECT_EQ(fetch({.url = server.url(), .targetFile = target})->status, 0);
  answer = ServerLine::answer("500 Broken", "sorry");
  EXPECT_EQ(fetch({.url = server.url(), .targetFile = target})->body, "sorry");
  EXPECT_EQ(content(), big);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(target.parent_path()), {}), 1);
  std::filesystem::remove_all(folder);
}

TEST(Http, QuittingLeavesNoHalfDownloads) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  auto own = std::filesystem::temp_directory_path() / ("download_" + std::to_string(getpid()));
  setenv("HALF_DOWNLOADS", own.c_str(), false);  // the program that quits inherits it
  std::filesystem::path folder = getenv("HALF_DOWNLOADS");
  std::filesystem::create_directories(folder);
  auto downloadHalf = [&] {
    LocalServer server([](ServerLine& line) {
      line.readRequest();
      line.write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf");
      line.waitUntilGone();
    });
    auto download = send({.url = server.url(), .targetFile = folder / "film"});
    bool begun = runUntil([&] { return !std::filesystem::is_empty(folder); });
    std::exit(begun ? 0 : 1);
  };
  EXPECT_EXIT(downloadHalf(), testing::ExitedWithCode(0), "");
  EXPECT_TRUE(std::filesystem::is_empty(folder));
  std::filesystem::remove_all(folder);
}

TEST(Http, PreparesAnswersElsewhere) {
  LocalServer server([](ServerLine& line) {
    line.readRequest();
    line.write(ServerLine::answer("200 OK", "packed"));
  });
  auto here = std::this_thread::get_id();
  auto prepared = fetch(
      {.url = server.url(), .prepare = [here](WebAnswer& answer) {
         EXPECT_NE(std::this_thread::get_id(), here);
         answer.body = "un" + answer.body;
       }});
  EXPECT_EQ(prepared->body, "unpacked");
  auto failed =
      fetch({.url = server.url(), .prepare = [](WebAnswer&) { throw std::runtime_error("damaged"); }});
  EXPECT_EQ(failed->status, 0);
  EXPECT_EQ(failed->error, "damaged");
}

TEST(Http, AnswersFromAFunction) {
  answerRequests([](const WebRequest& request) { return WebAnswer{.status = 200, .body = request.url}; });
  auto operation = send({.url = "https://example.com/"});
  EXPECT_FALSE(operation.done());
  runFrame(0.01);
  ASSERT_TRUE(operation.done());
  EXPECT_EQ(operation.result()->body, "https://example.com/");
  answerRequests(nullptr);
}

}  // namespace
}  // namespace engine
