#include "engine/net/url.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Url, ReadsWholeAddresses) {
  struct Case {
    const char *text, *host, *port, *target;
    bool secure, here;
  } cases[] = {
      {"http://Example.com", "example.com", "80", "/", false, false},
      {"https://example.com:8443/a/b?q=1#part", "example.com", "8443", "/a/b?q=1", true, false},
      {"wss://example.com?x", "example.com", "443", "/?x", true, false},
      {"ws://127.0.0.1:9/r", "127.0.0.1", "9", "/r", false, true},
      {"http://[::1]:80/", "::1", "80", "/", false, true},
      {"http://localhost/名 前", "localhost", "80", "/%E5%90%8D%20%E5%89%8D", false, true},
      {"http://127.0.0.1.example.com/", "127.0.0.1.example.com", "80", "/", false, false},
  };
  for (auto& [text, host, port, target, secure, here] : cases) {
    auto url = Url::parse(text);
    ASSERT_TRUE(url) << text;
    EXPECT_EQ(url->host, host) << text;
    EXPECT_EQ(url->port, port) << text;
    EXPECT_EQ(url->target, target) << text;
    EXPECT_EQ(url->secure(), secure) << text;
    EXPECT_EQ(url->thisMachine(), here) << text;
  }
}

TEST(Url, RefusesEverythingElse) {
  for (const char* text :
       {"", "example.com", "ftp://example.com", "http://", "http:///path", "http://a b/",
        "http://user:word@example.com/", "http://example.com:0/", "http://example.com:99999/",
        "http://example.com:8x/", "http://[::1/", "http://[nonsense]/", "http://[::1]x/",
        "http://example.com/\r\nHost: other"})
    EXPECT_FALSE(Url::parse(text)) << text;
}

TEST(Url, FollowsRedirectsFromWhereItIs) {
  auto from = *Url::parse("https://example.com:444/a/b?q=1");
  struct Case {
    const char *location, *origin, *target;
  } cases[] = {
      {"https://other.com/x", "https://other.com", "/x"},
      {"//other.com/x", "https://other.com", "/x"},
      {"/x", "https://example.com:444", "/x"},
      {"x?y", "https://example.com:444", "/a/x?y"},
      {"?z", "https://example.com:444", "/a/b?z"},
      {"/go?to=http://x.com", "https://example.com:444", "/go?to=http://x.com"},
  };
  for (auto& [location, origin, target] : cases) {
    auto to = from.follow(location);
    ASSERT_TRUE(to) << location;
    EXPECT_EQ(to->origin(), origin) << location;
    EXPECT_EQ(to->target, target) << location;
  }
  EXPECT_FALSE(from.follow(""));
}

}  // namespace
}  // namespace engine
