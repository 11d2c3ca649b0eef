// The activities: mystery chests, the wish track, communities and codes. All but the codes' rewards go by
// mail.
#include <algorithm>

#include "demo/server/features/mail.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Offers a fixed table of activities and hands out their rewards. A claim picks the activity by
// id, lets its kind decide which reward is due, and has `markClaimed` write it into the player's
// record before anything is given. Records live by activity id in the account's hidden data and
// are made by `begin`, on a listing, an unlocking or the claim itself. The mornings erase old
// ones, which makes their rewards available again.
enum Kind { Daily = 1, Chests = 2, Wishes = 3, Community = 4, Codes = 5, FirstDays = 99 };
constexpr int notYet = 431, alreadyClaimed = 432, unknownCode = 433;
constexpr int64_t season = 28 * day;

struct Reward {
  int bundle;
  int needs = 0;  // seconds of waiting, or wish score
};

struct Activity {
  std::string_view id;
  Kind kind;
  bool isSeasonal;  // its tab counts down, and stays when all is claimed
  const char* subject = "";
  std::vector<Reward> rewards = {};
};

// Records hold the positions of claimed rewards, so changing the order of a list changes what
// existing records mean. The order of the activities is sent as "sort".
const Activity activities[] = {
    {"daily", Daily, false},
    {"first-days", FirstDays, false},
    {"chests",
     Chests,
     true,
     "From a mystery chest",
     {{2601, 360}, {2602, 1800}, {2603, 7200}, {2604, 14400}}},
    {"wishes",
     Wishes,
     true,
     "For your wishes",
     {{2611, 10}, {2612, 50}, {2613, 100}, {2614, 200}, {2615, 400}}},
    {"community", Community, true, "Thanks for your visit", {{2621}, {2621}, {2621}, {2621}}},
    {"codes", Codes, false, "", {{2631}}},
};
constexpr std::string_view knownCode = "MEADOW";

const Activity& activityOf(const Call& call) {
  auto found = std::ranges::find(activities, call.text("configId"), &Activity::id);
  if (found == std::end(activities)) throw Refusal{badRequest};
  return *found;
}

json::object describe(const Activity& activity, const World& world) {
  json::array rewards;
  for (const Reward& reward : activity.rewards)
    rewards.push_back({{"rewardId", reward.bundle}, {"rewardCondValue", reward.needs}});
  // Seasons are counted from time 0, alike for all players. On day 30 the season is 30 / 28 = 1,
  // so a seasonal activity ends on day (1 + 1) * 28 = 56; the others end 100 seasons after the
  // current one began.
  int64_t seasonsLeft = activity.isSeasonal ? 1 : 100;
  return {
      {"id", activity.id},
      {"tag", std::to_string(activity.kind)},
      {"endTime", std::to_string((world.now() / season + seasonsLeft) * season)},
      {"sort", &activity - activities},
      {"hideType", activity.isSeasonal ? 0 : 1},
      {"rewards", std::move(rewards)}};
}

// The player's records

json::object& records(Account& account) {
  json::value& all = account.hidden["activities"];
  return all.is_object() ? all.as_object() : all.emplace_object();
}

// Makes the record if there is none and otherwise leaves it alone, so a second call does not
// restart the wait that counts from "lastRewardTime".
json::object& begin(Account& account, std::string_view id, const World& world) {
  json::value& record = records(account)[id];
  if (record.is_null())
    record = {
        {"activityId", id}, {"process", 0}, {"lastRewardTime", world.now()}, {"rewardList", json::array()}};
  return record.as_object();
}

bool isComplete(const json::value& record) { return record.as_object().contains("completeTime"); }

/// Only the chests wait for the player to begin.
json::array listRecords(Call& call, bool complete) {
  // Done before the loop below, because inserting records while it runs could invalidate its
  // iterators.
  for (const char* id : {"wishes", "community"}) begin(call.account(), id, call.world);
  json::array listed;
  for (const auto& [id, record] : records(call.account()))
    if (isComplete(record) == complete) listed.push_back(record);
  return listed;
}

/// Answers the record that says so.
json::value markClaimed(Call& call, const Activity& activity, int64_t index) {
  if (index < 0 || index >= std::ssize(activity.rewards)) throw Refusal{badRequest};
  json::object& record = begin(call.account(), activity.id, call.world);
  json::array& claimed = record.at("rewardList").as_array();
  if (std::ranges::count(claimed, json::value(index)) > 0) throw Refusal{alreadyClaimed};
  claimed.push_back(index);
  int64_t count = std::ssize(claimed);
  // The count doubles as the position of the next chest in `nextChest`, as chests are claimed in
  // order.
  record["process"] = count;
  record["lastRewardTime"] = call.world.now();
  if (count == std::ssize(activity.rewards)) record["completeTime"] = call.world.now();
  return record;
}

json::value grant(Call& call, const Activity& activity, int64_t index) {
  // Comes first: it refuses an index out of range, which is used on `rewards` below, and a reward
  // already claimed, for which no mail may go out.
  json::value reply = markClaimed(call, activity, index);
  sendMail(
      call,
      {.subject = activity.subject,
       .text = "MAIL_TEXT_ACTIVITY",
       .gifts = giftsOf(activity.rewards[size_t(index)].bundle),
       .joins = true});
  return reply;
}

// What each kind asks for a reward

int64_t nextChest(Call& call, const Activity& chests) {
  const json::value* record = records(call.account()).if_contains(chests.id);
  if (!record) throw Refusal{notYet};
  if (isComplete(*record)) throw Refusal{alreadyClaimed};
  int64_t next = whole(record->as_object(), "process");
  // Seconds since the last claim, or since the unlocking for the first chest: 360 for the first,
  // then 1800 more for the second. Both times are cut to whole seconds before subtracting, so from
  // 1,900 ms to 361,000 ms counts as 361 - 1 = 360.
  int64_t waited = call.world.now() / 1000 - whole(record->as_object(), "lastRewardTime") / 1000;
  if (waited < chests.rewards[size_t(next)].needs) throw Refusal{notYet};
  return next;
}

int64_t reachedStep(Call& call, const Activity& track) {
  // The client counts from 1. An index of 0 wraps to a huge step, skips the score test and goes
  // back as -1, which `markClaimed` refuses. With a score of 60, index 2 (needs 50) passes and
  // index 3 (needs 100) does not.
  auto step = size_t(call.number("index") - 1);
  if (step < track.rewards.size() && call.account().number("score") < track.rewards[step].needs)
    throw Refusal{notYet};
  return int64_t(step);
}

/// The client shows such a reward as received.
json::value redeem(Call& call, const Activity& codes) {
  // Just the typed side is raised, so `knownCode` has to be in capitals; "meadow" matches. The
  // cast is needed because `toupper` is undefined for most negative values.
  auto same = [](char typed, char known) { return std::toupper(uint8_t(typed)) == known; };
  if (!std::ranges::equal(call.text("code"), knownCode, same)) throw Refusal{unknownCode};
  // A second try ends here with `alreadyClaimed`, before anything is given.
  json::value reply = markClaimed(call, codes, 0);
  for (const Gift& gift : giftsOf(codes.rewards[0].bundle)) give(call, gift.category, gift.id, gift.amount);
  return reply;
}

// Answers

/// Tracks and communities have new rewards in every season, and wishes count from the beginning.
const NewDay newSeason{[](Account& account, World& world) {
  json::value now = world.now() / season, before = std::exchange(account.hidden["activitySeason"], now);
  // Null means no season was recorded yet, so there is nothing to end. Day 55 is in season 1 and
  // day 56 in season 2; that change clears claims and score.
  if (before.is_null() || before == now) return;
  for (const char* id : {"wishes", "community"}) records(account).erase(id);
  account.data["score"] = 0;
}};

const NewDay newChests{[](Account& account, World&) {
  const json::value* chests = records(account).if_contains("chests");
  // A set that is partly opened stays overnight. After the erasure `nextChest` refuses until the
  // player unlocks the chests again.
  if (chests && isComplete(*chests)) records(account).erase("chests");
}};

const Answer list{
    ProtocolIds::ACTIVITY_LIST, [](Call& call) {
      json::array configs;
      for (const Activity& activity : activities) configs.push_back(describe(activity, call.world));
      return json::value{{"activities", listRecords(call, false)}, {"configs", std::move(configs)}};
    }};

const Answer completed{
    ProtocolIds::REQUEST_COMPLETE_ACTIVITY_LIST,
    [](Call& call) { return json::value(listRecords(call, true)); }};

const Answer unlock{
    ProtocolIds::ACTIVITY_UNLOCK_CHEST, [](Call& call) {
      const Activity& activity = activityOf(call);
      if (activity.kind != Chests) throw Refusal{badRequest};
      return json::value(begin(call.account(), activity.id, call.world));
    }};

const Answer claim{
    ProtocolIds::ACTIVITY_REWORD, [](Call& call) {
      const Activity& activity = activityOf(call);
      switch (activity.kind) {
        case Chests:
          return grant(call, activity, nextChest(call, activity));
        case Wishes:
          return grant(call, activity, reachedStep(call, activity));
        case Community:
          return grant(call, activity, call.number("index") - 1);
        case Codes:
          return redeem(call, activity);
        default:
          throw Refusal{badRequest};
      }
    }};

const Answer afterCode{
    ProtocolIds::UPDATE_REDEMPTION_CODE, [](Call& call) {
      deliverMail(call);
      return json::value();
    }};

}  // namespace
}  // namespace demo
