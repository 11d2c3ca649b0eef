#include "engine/loop/test_clock.h"
#include "net/RecordOrder.h"

#include <boost/json.hpp>

namespace Kiv {
namespace {

using enum ChunkType;
using Model::Domain::ChunkNode;

ChunkNode change(ChunkType type, const std::string& data) {
  return {type, ChunkOp::CHUNK_OPERATION_MODIFY, parseJson(data).value};
}

struct Answer {
  double askedAt, heardAt;
  ChunkNode change;
  std::string taken;  // of its data; empty: nothing
};

TEST(RecordOrderTest, WhatCameMeanwhileIsNotReplaced) {
  const auto &basic = CHUNK_TYPE_BASIC, &hero = CHUNK_TYPE_HERO, &chapter = CHUNK_TYPE_CHAPTER;
  struct Case {
    const char* name;
    std::vector<Answer> answers;  // in the order in which they are heard
  } cases[] = {
      {"one after another", {{0, 1, change(basic, "1"), "1"}, {1, 2, change(basic, "2"), "2"}}},
      {"a purchase has passed a heartbeat",
       {{3, 4, change(basic, "2"), "2"}, {0, 5, change(basic, "1"), ""}, {5, 6, change(basic, "3"), "3"}}},
      {"of what was outdated nothing stays in mind",
       {{3, 4, change(basic, "2"), "2"}, {0, 9, change(basic, "1"), ""}, {5, 10, change(basic, "3"), "3"}}},
      {"a battle is counted late: who was trained meanwhile keeps it, the others learn from the battle",
       {{50, 51, change(hero, R"({"id":"a","level":9})"), R"({"id":"a","level":9})"},
        {0, 90, change(hero, R"({"id":"a","level":8})"), ""},
        {0, 90, change(hero, R"({"id":"b","level":8})"), R"({"id":"b","level":8})"}}},
      {"an answer comes twice",
       {{0, 30, change(CHUNK_TYPE_ITEM, R"({"id":"i"})"), R"({"id":"i"})"},
        {0, 31, change(CHUNK_TYPE_ITEM, R"({"id":"i"})"), ""}}},
      {"another type", {{3, 4, change(basic, "2"), "2"}, {0, 5, change(CHUNK_TYPE_DAY_FLAGS, "{}"), "{}"}}},
      {"all shops bring the same purchases",
       {{3, 4, change(CHUNK_TYPE_SHOP_GIFT, "[2]"), "[2]"},
        {0, 5, change(CHUNK_TYPE_SHOP_ARENA, "[1]"), ""}}},
      {"stages of the map",
       {{3, 4, change(chapter, R"([{"configId":7}])"), R"([{"configId":7}])"},
        {0, 5, change(chapter, R"([{"configId":6},{"configId":7}])"), R"([{"configId":6}])"}}},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.name);
    TestClock clock;
    double begin = steadyNow(), now = 0;
    Networking::Impl::RecordOrder order;
    for (const Answer& answer : test.answers) {
      clock.sleep(answer.heardAt - std::exchange(now, answer.heardAt));
      Networking::Impl::RecordOrder::Changes changes{answer.change};
      auto outdated = order.TakeOutdated(changes, begin + answer.askedAt);
      EXPECT_EQ(changes.empty() ? "" : writeJson(changes[0].data), answer.taken);
      EXPECT_EQ(changes.size() + outdated.size(), 1);
    }
  }
}

}  // namespace
}  // namespace Kiv
