#include "engine/data/json.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

std::string roundTrip(const std::string& text) {
  ParsedJson parsed = parseJson(text);
  return parsed ? writeJson(parsed.value) : "error: " + parsed.error;
}

TEST(Json, ReadsWhatServersAndPeopleWrite) {
  const std::pair<std::string, std::string> cases[] = {
      {R"({"b":1,"a":[true,false,null]})", R"({"b":1,"a":[true,false,null]})"},
      {"\xEF\xBB\xBF {'a' : 'it\\'s \"x\"'} ", R"({"a":"it's \"x\""})"},
      {"// head\n[1, /* two */ 2 // tail\n] // end", "[1,2]"},
      {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
      {R"("\u00e9\ud83d\ude00\ud83d \/\b\u0001")", "\"\xC3\xA9\xF0\x9F\x98\x80\xEF\xBF\xBD /\\b\\u0001\""},
      {"[9223372036854775807,-9223372036854775808]", "[9223372036854775807,-9223372036854775808]"},
      {"[1.0,1e3,-0.5,0.1,1E-2,123456789012345678.5]", "[1.0,1000.0,-0.5,0.1,0.01,123456789012345680.0]"},
      {"{}", "{}"},
      {" [ ] ", "[]"},
      {"5", "5"},
      {std::string(100, '[') + std::string(100, ']'), std::string(100, '[') + std::string(100, ']')},
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(roundTrip(text), expected);
}

TEST(Json, DamageIsAnAnswerWithItsPlace) {
  const std::pair<std::string, std::string> cases[] = {
      {"", "line 1, character 1: the text ends too early"},
      {"{\"a\":1,\n  \"b\" 2}", "line 2, character 7: expected ':' instead of '2'"},
      {"[1,2", "line 1, character 5: the text ends too early"},
      {"[1,]", "line 1, character 4: not a value"},
      {"{\"a\":\"open", "line 1, character 11: the text ends too early"},
      {"[1] x", "line 1, character 5: more text after the end"},
      {"nul", "line 1, character 1: not a value"},
      {"[1.]", "line 1, character 2: not a value"},
      {"\"\\q\"", "line 1, character 3: unknown escape"},
      {"/* open", "line 1, character 1: unclosed comment"},
      {"[1e999]", "line 1, character 2: number out of range"},
      {std::string("\"a\0b\"", 5), "line 1, character 3: a NUL inside a text"},
  };
  for (auto& [text, error] : cases) EXPECT_EQ(parseJson(text).error, error) << text;
  EXPECT_FALSE(parseJson(std::string(1'000'000, '[')));
  EXPECT_FALSE(parseJson(std::string(1'000'000, '{')));
}

TEST(Json, MembersAreAskedOrDemanded) {
  JsonValue json = parseJson(R"({"a":1,"n":null})").value;
  EXPECT_EQ(member(json, "a").as_int64(), 1);
  EXPECT_THROW(member(json, "b"), Failure);
  EXPECT_THROW(member(member(json, "a"), "b"), Failure);
  EXPECT_TRUE(has(json, "n"));
  EXPECT_FALSE(has(json, "b"));
  EXPECT_FALSE(find(member(json, "a"), "b"));
}

TEST(Json, ScalarsAsText) {
  JsonValue json = parseJson(R"(["x",12,1.5,true,null,[1]])").value;
  std::string all;
  for (const JsonValue& item : json.get_array()) all += textOf(item) + "|";
  EXPECT_EQ(all, "x|12|1.5|true||[1]|");
}

TEST(Json, ValuesBothWays) {
  std::string text = R"([1,2.0,"t",true,null,[3],{"a":4}])";
  Value value = toValue(parseJson(text).value);
  ASSERT_EQ(value.items().size(), 7u);
  EXPECT_EQ(value.items()[0].as<int>(), 1);
  EXPECT_EQ(member(value.items()[6].as<JsonValue>(), "a").as_int64(), 4);
  EXPECT_EQ(writeJson(toJson(value)), text);
}

}  // namespace
}  // namespace engine
