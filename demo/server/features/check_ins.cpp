// A reward for every day: by the cycle of seven days, and by the calendar of the month. Days begin at 00:00
// UTC.
#include <chrono>

#include "demo/server/features/gm.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int notToday = 430;
constexpr int64_t daysOfCycle = 7, secondsOfDay = 86'400;

int64_t seconds(const World& world) { return world.now() / 1000; }

bool isOfToday(const json::object& record, const World& world) {
  return whole(record, "updateAt") / secondsOfDay >= seconds(world) / secondsOfDay;
}

std::chrono::year_month_day dateOf(int64_t time) {
  return std::chrono::sys_days(std::chrono::days(time / secondsOfDay));
}

const json::object& rowOf(std::string_view name, std::string_view group, int64_t which, int64_t day) {
  for (const json::value& row : table(name).as_array())
    if (whole(row.as_object(), group) == which && whole(row.as_object(), "day") == day)
      return row.as_object();
  throw Refusal{notToday};
}

/// A day names a bundle by the item that holds it.
json::array giveDay(Call& call, const json::object& row) {
  auto category = RewardCategory(whole(row, "rewardType"));
  int64_t id = whole(row, "rewardId");
  if (category == RewardCategory::BUNDLE) id = whole(*findRow("Items", id), "attrValue");
  return give(call, category, id, whole(row, "rewardNum"));
}

// The cycle

/// The day of his arrival is the player's first; its reward lies in the welcome mail.
const NewAccount arrival{[](Account& account, World& world) {
  account.data["cycleCheckInFlag"] = {{"day", 1}, {"updateAt", seconds(world)}};
}};

/// He is in his second week, in which the panel no longer opens by itself.
const Veteran regular{[](Call& call) {
  call.account().data["cycleCheckInFlag"] = {{"day", 9}, {"updateAt", seconds(call.world) - secondsOfDay}};
}};

const Answer cycle{
    ProtocolIds::CYCLE_CHECK_IN, [](Call& call) {
      json::value& kept = call.account().data["cycleCheckInFlag"];
      json::object record = kept.is_object() ? kept.as_object() : json::object();
      int64_t done = whole(record, "day");
      if (isOfToday(record, call.world) || call.number("day") != done + 1) throw Refusal{notToday};
      const json::object& row =
          rowOf("CycleCheckIn", "pool", done < daysOfCycle ? 1 : 2, done % daysOfCycle + 1);
      kept = {{"day", done + 1}, {"updateAt", seconds(call.world)}};
      call.sync(ChunkType::CHUNK_CYCLE_CHECK_IN, ChunkOp::CHUNK_OPERATION_MODIFY, kept);
      return json::value{{"awardList", giveDay(call, row)}};
    }};

/// So many are done, the last one yesterday.
const GmCommand setDays{
    GmCommand::SetCheckInDays, [](Call& call) {
      if (call.number("p1") < 0) throw Refusal{badRequest};
      json::value& kept = call.account().data["cycleCheckInFlag"];
      kept = {{"day", call.number("p1")}, {"updateAt", seconds(call.world) - secondsOfDay}};
      call.sync(ChunkType::CHUNK_CYCLE_CHECK_IN, ChunkOp::CHUNK_OPERATION_MODIFY, kept);
      return json::value();
    }};

// The month

json::object& monthRecord(Account& account, const World& world) {
  auto today = dateOf(seconds(world));
  json::value& record = account.data["monthCheckInFlag"];
  auto last = dateOf(record.is_object() ? whole(record.as_object(), "updateAt") : 0);
  if (last.year() != today.year() || last.month() != today.month())
    record = {{"month", int(unsigned(today.month()))}, {"day", 0}, {"lateCheckInCount", 0}, {"updateAt", 0}};
  return record.as_object();
}

int64_t priceOfLateCheckIn(int64_t count) {
  const json::array& costs = table("CheckInCost").as_array();
  for (const json::value& cost : costs)
    if (whole(cost.as_object(), "count") == count) return whole(cost.as_object(), "gem");
  return whole(costs.back().as_object(), "gem");
}

const NewDay calendar{[](Account& account, World& world) { monthRecord(account, world); }};

/// Days are checked in in their order, up to today's. One a day is free.
const Answer month{
    ProtocolIds::MONTH_CHECK_IN, [](Call& call) {
      json::object record = monthRecord(call.account(), call.world);
      int64_t day = whole(record, "day") + 1, late = whole(record, "lateCheckInCount");
      bool hasCome = day <= int64_t(unsigned(dateOf(seconds(call.world)).day()));
      if (!hasCome || call.number("day") != day || call.number("month") != whole(record, "month"))
        throw Refusal{notToday};
      const json::object& row = rowOf("MonthCheckIn", "month", whole(record, "month"), day);
      if (isOfToday(record, call.world)) call.pay("gem", priceOfLateCheckIn(++late));
      record["day"] = day;
      record["lateCheckInCount"] = late;
      record["updateAt"] = seconds(call.world);
      call.account().data["monthCheckInFlag"] = record;
      call.sync(ChunkType::CHUNK_TYPE_MONTH_CHECK_IN, ChunkOp::CHUNK_OPERATION_MODIFY, record);
      return json::value{{"awardList", giveDay(call, row)}};
    }};

}  // namespace
}  // namespace demo
