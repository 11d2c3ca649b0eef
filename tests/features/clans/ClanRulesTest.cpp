#include "features/clans/ClanRules.h"

#include "engine/data.h"

#include <gtest/gtest.h>

namespace Kiv {
namespace {

TEST(ClanRulesTest, TheHuntOffersByStatePositionAndRow) {
  constexpr int64_t late = 5'000'000'000, challengeEnds = late + 100, restEnds = late + 200;
  constexpr int none = -1, full = 100;
  constexpr bool member = false, president = true;
  struct Case {
    const char* what;
    int ground;
    bool isPresident;
    int bossLevel;  // the row's is 2
    int64_t hp, now;
    int fed;
    const char* offered;
  };
  // clang-format off
  const Case cases[] = {
    {"no boss yet",              2, member,    none, 0,    late,              none, "feed"},
    {"no boss yet",              2, president, none, 0,    late,              0,    "feed open"},
    {"no boss, fed up",          2, president, none, 0,    late,              full, "open"},
    {"small ground",             1, president, none, 0,    late,              0,    ""},
    {"small ground, a boss",     1, president, 2,    9,    late,              0,    ""},
    {"hunted",                   2, member,    2,    late, challengeEnds - 1, 0,    "health fight ask-health"},
    {"hunted",                   3, president, 2,    9,    challengeEnds - 1, 0,    "health fight ask-health"},
    {"hunted and slain",         2, member,    2,    0,    challengeEnds - 1, 0,    "health ask-health"},
    {"another level is hunted",  2, president, 1,    9,    challengeEnds - 1, 0,    ""},
    {"the rest begins",          2, president, 2,    9,    challengeEnds,     0,    "fight feed ask-feed"},
    {"resting and slain",        2, president, 2,    0,    restEnds - 1,      full, "ask-feed"},
    {"another level rests",      2, member,    1,    9,    restEnds - 1,      none, "feed ask-feed"},
    {"the rest ends",            2, president, 2,    0,    restEnds,          0,    "feed open ask-feed"},
    {"the rest ends",            2, member,    2,    0,    restEnds,          0,    "feed ask-feed"},
  };
  // clang-format on
  auto row = read<Ref<ConfigClanHunting>>(
      R"({"huntingId": 7, "level": 2, "requireHuntingGroundLevel": 2, "maxFeed": 100})");
  for (const Case& one : cases) {
    HuntState state{.groundLevel = one.ground, .isPresident = one.isPresident, .now = one.now};
    if (one.fed != none) (state.entry = make<DAOClanBossData>())->feedAmount = one.fed;
    if (one.bossLevel != none) {
      state.boss = make<DAOClanBossData>();
      state.boss->id = row->huntingId;
      state.boss->level = one.bossLevel;
      state.boss->hp = one.hp;
      state.boss->challengeEndTime = challengeEnds;
      state.boss->restEndTime = restEnds;
    }
    HuntOffer offer = HuntOffer::For(*row, state);
    std::string offered;
    for (auto [isOn, word] :
         {std::pair{offer.health, "health"},
          {offer.challenge, "fight"},
          {offer.feed, "feed"},
          {offer.open, "open"},
          {offer.poll == HuntOffer::Poll::Health, "ask-health"},
          {offer.poll == HuntOffer::Poll::Feed, "ask-feed"}})
      if (isOn) offered += (offered.empty() ? "" : " ") + std::string(word);
    EXPECT_EQ(offered, one.offered) << one.what << (one.isPresident ? ", president" : ", member");
  }
}

TEST(ClanRulesTest, NeighbouringHuntsAreEnteredAtTheirLowestLevel) {
  auto rows = read<List<Ref<ConfigClanPrivateHunting>>>(R"([
    {"id": 1, "sort": 1, "preconditionId": 1}, {"id": 2, "sort": 3, "preconditionId": 2},
    {"id": 3, "sort": 3, "preconditionId": 4}, {"id": 4, "sort": 8, "preconditionId": 1},
    {"id": 5, "sort": 8, "preconditionId": 2}, {"id": 6, "sort": 8, "preconditionId": 3}])");
  auto from = [&](int id) {
    return HuntBrowser<ConfigClanPrivateHunting>{rows, HuntPlace::Of(*rows[id - 1])};
  };
  EXPECT_FALSE(from(1).previous());
  EXPECT_EQ(from(1).next()->id, 2);
  EXPECT_EQ(from(2).next()->id, 4);
  EXPECT_EQ(from(5).previous()->id, 2);
  EXPECT_FALSE(from(4).next());
  EXPECT_EQ(from(5).otherLevels(), (List<int>{1, 3}));
  EXPECT_EQ(from(5).atLevel(3)->id, 6);
  EXPECT_FALSE(from(2).atLevel(1));
}

}  // namespace
}  // namespace Kiv
