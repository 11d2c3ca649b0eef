/*
 * Feeds RecordOrder with answers that arrive out of the order of their requests and checks what is
 * left of their data. Each answer of a case carries one change, the turn of its request and the
 * text that should remain. TakeOutdated edits the list in place: what a later request has already
 * brought is taken out, and the rest stays to be applied.
 */
#include "net/RecordOrder.h"

#include <gtest/gtest.h>

#include <boost/json.hpp>

namespace Kiv {
namespace {

using enum ChunkType;
using Model::Domain::ChunkNode;

ChunkNode change(ChunkType type, const std::string& data) {
  return {type, ChunkOp::CHUNK_OPERATION_MODIFY, parseJson(data).value};
}

struct Answer {
  int64_t turn;  // of its request
  ChunkNode change;
  std::string taken;  // of its data; empty: nothing
};

TEST(RecordOrderTest, WhatCameFromALaterRequestIsNotReplaced) {
  const auto &basic = CHUNK_TYPE_BASIC, &hero = CHUNK_TYPE_HERO, &chapter = CHUNK_TYPE_CHAPTER;
  struct Case {
    const char* name;
    std::vector<Answer> answers;  // in the order in which they are heard
  } cases[] = {
      {"one after another", {{1, change(basic, "1"), "1"}, {2, change(basic, "2"), "2"}}},
      {"a purchase has passed a heartbeat",
       {{2, change(basic, "2"), "2"}, {1, change(basic, "1"), ""}, {3, change(basic, "3"), "3"}}},
      {"a battle is counted late: who was trained meanwhile keeps it, the others learn from the battle",
       {{5, change(hero, R"({"id":"a","level":9})"), R"({"id":"a","level":9})"},
        {1, change(hero, R"({"id":"a","level":8})"), ""},
        {1, change(hero, R"({"id":"b","level":8})"), R"({"id":"b","level":8})"}}},
      {"an answer comes twice",
       {{1, change(CHUNK_TYPE_ITEM, R"({"id":"i"})"), R"({"id":"i"})"},
        {1, change(CHUNK_TYPE_ITEM, R"({"id":"i"})"), ""}}},
      {"another type", {{2, change(basic, "2"), "2"}, {1, change(CHUNK_TYPE_DAY_FLAGS, "{}"), "{}"}}},
      {"all shops bring the same purchases",
       {{2, change(CHUNK_TYPE_SHOP_GIFT, "[2]"), "[2]"}, {1, change(CHUNK_TYPE_SHOP_ARENA, "[1]"), ""}}},
      {"stages of the map",
       {{2, change(chapter, R"([{"configId":7}])"), R"([{"configId":7}])"},
        {1, change(chapter, R"([{"configId":6},{"configId":7}])"), R"([{"configId":6}])"}}},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.name);
    // The order remembers turns from one answer to the next, so it must outlive the inner loop; a
    // new one for each case keeps their turns apart.
    Networking::Impl::RecordOrder order;
    for (const Answer& answer : test.answers) {
      Networking::Impl::RecordOrder::Changes changes{answer.change};
      auto outdated = order.TakeOutdated(changes, answer.turn);
      EXPECT_EQ(changes.empty() ? "" : writeJson(changes[0].data), answer.taken);
      // One change goes in, so it must come out in exactly one of the two lists. A map change that
      // is outdated in part stays, trimmed: after turn 2 brought stage 7, turn 1 with stages 6 and
      // 7 keeps only 6.
      EXPECT_EQ(changes.size() + outdated.size(), 1);
    }
  }
}

}  // namespace
}  // namespace Kiv
