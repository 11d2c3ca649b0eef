// What holds for a clan's record, whoever changes it.
#include <algorithm>
#include <cctype>

#include "demo/server/features/clans.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Keeps clans as records in the world's shared data and reaches them through Clan handles, which
// refer to a record and copy nothing. A change through a handle goes straight into `shared`, so a
// handle must not be used once its clan is dissolved. Who belongs to a clan is read from these
// records, which name players by their real ids. Replies are therefore built on copies: ranking
// adds names and titles, rankingFor and bossFor swap the ids, and hallFor joins all this and notes
// what the reader was told.
constexpr int64_t week = 7 * day;

/// Whoever only looks moves nothing in `shared`, where the id that he looks for may stand.
json::object& records(World& world) {
  json::value* clans = world.shared.if_contains("clans");
  return clans ? clans->as_object() : world.shared["clans"].emplace_object();
}

Account& accountOf(World& world, const json::value& entry) {
  return world.accounts().at(std::string(entry.at("uuid").as_string()));
}

std::string knownAs(World& world, std::string_view id, const Account& reader) {
  return id.empty() ? "" : idFor(reader, world.accounts().at(std::string(id)));
}

void removeEntries(json::array& entries, const Account& account) {
  auto isHis = [&](const json::value& each) { return each.at("uuid").as_string() == account.id(); };
  entries.erase(std::remove_if(entries.begin(), entries.end(), isHis), entries.end());
}

int64_t levelIn(const json::value& builds, int64_t building) {
  for (const json::value& build : builds.as_array())
    if (build.at("id") == building) return build.at("level").as_int64();
  // A building that is not listed counts as level 0, so upgrade asks for its row of level 1.
  return 0;
}

void sortDown(json::array& entries, const char* member) {
  // Stable, so that a second sort by another member keeps the first one's order among equals.
  std::ranges::stable_sort(entries, std::greater(), [&](const json::value& each) {
    return each.at(member).as_int64();
  });
}

/// From the top, each gets the best title that his activity earns and that the hall still has a seat for.
void bestowTitles(json::array& ranking, int64_t hallLevel) {
  // The largest titleId stands first, so the search below meets the best title first.
  std::map<int64_t, int64_t, std::greater<>> seats;
  for (const json::value& row : table("ClanMemberTitle").as_array())
    if (row.at("level") == hallLevel) seats[row.at("titleId").as_int64()] = row.at("maxCount").as_int64();
  for (json::value& member : ranking) {
    // A title without a free seat is passed over: with one seat for title 5 and two for title 4,
    // the second member who has earned 5 gets 4, stored as 3. The ranking must already be sorted
    // by score, or the less active would take the seats.
    auto seat = std::ranges::find_if(seats, [&](const auto& each) {
      return each.second > 0 &&
             member.at("score").as_int64() >= whole(*findRow("ClanTitleActivity", each.first), "score");
    });
    member.as_object()["title"] = seat == seats.end() ? 0 : seat->first - 1;  // the rows count from 1
    if (seat != seats.end()) --seat->second;
  }
}

}  // namespace

Clan Clan::found(
    World& world, const Account& president, const std::string& name, int64_t icon, int64_t border) {
  std::string id = world.newId();
  Clan clan(world, records(world)[id].emplace_object());
  clan.record = {{"id", id}, {"name", name}, {"icon", icon}, {"border", border}, {"createTime", world.now()}};
  for (const char* text : {"notice", "recruitNotice"}) clan.record[text] = "";
  clan.record["recruitSetUp"] = int(Manual);
  clan.record["recruitCondition"] = {{"type", int(Anybody)}, {"condition", 0}};
  for (const char* list : {"clanMembers", "clanBuilds", "clanBossDataList", "applications"})
    clan.record[list] = json::array();
  // The order matters: admit counts the seats that the hall's level gives, and appoint changes the
  // entry that admit has made.
  clan.setLevel(Hall, 1);
  clan.admit(president);
  clan.appoint(president, President);
  return clan;
}

std::vector<Clan> Clan::all(World& world) {
  std::vector<Clan> clans;
  for (auto& each : records(world)) clans.emplace_back(world, each.value().as_object());
  return clans;
}

std::optional<Clan> Clan::withId(World& world, std::string_view id) {
  auto* record = records(world).if_contains(id);
  if (!record) return {};
  return Clan(world, record->as_object());
}

std::optional<Clan> Clan::of(World& world, const Account& account) {
  for (const Clan& clan : all(world))
    if (clan.member(account)) return clan;
  return {};
}

Clan Clan::ofCaller(Call& call, Position least) {
  auto clan = of(call.world, call.account());
  // A request that names another clan than the caller's own is refused as if he had none.
  if (!clan || (call.has("clanId") && call.text("clanId") != clan->id())) throw Refusal{noClan};
  if (clan->position(call.account()) < least) throw Refusal{notPermitted};
  return *clan;
}

int64_t Clan::constant(int id) { return whole(*findRow("ConfigInitArgs", id), "value"); }

// Stocks and buildings

int64_t Clan::number(std::string_view member) const {
  auto* value = record.if_contains(member);
  return value ? value->as_int64() : 0;
}

int64_t Clan::roomFor(std::string_view stock) const {
  std::string limit = "max" + std::string(stock);
  // Makes the column's name from the stock's: "wood" gives "maxwood", then "maxWood".
  limit[3] = char(std::toupper(limit[3]));
  // With 1200 in stock and a limit of 1000 the room is 0, not -200, so store then adds nothing
  // instead of taking away.
  return std::max<int64_t>(whole(standing(Storehouse), limit) - number(stock), 0);
}

int64_t Clan::level(int64_t building) const { return levelIn(record.at("clanBuilds"), building); }

bool Clan::isAsTold(const Account& reader, int64_t building) const {
  auto* told = reader.hidden.if_contains("clanBuilds");
  // Whoever was told nothing, or of another clan, is not held up. If two deputies both saw level 3
  // and one has raised it to 4, the other's note still says 3 and the answer is false.
  if (!told || told->at("clan") != record.at("id")) return true;
  return levelIn(told->at("builds"), building) == level(building);
}

void Clan::setLevel(int64_t building, int64_t level) {
  // The hall's level is kept twice, because cardOf reads it from the record's own "level"; both
  // must change together.
  if (building == Hall) record["level"] = level;
  json::array& builds = record.at("clanBuilds").as_array();
  auto build = std::ranges::find_if(builds, [&](const json::value& each) {
    return each.at("id") == building;
  });
  if (build == builds.end())
    builds.push_back({{"id", building}, {"level", level}});
  else
    build->at("level") = level;
}

const json::object* Clan::levelRow(int64_t building, int64_t level) {
  for (const json::value& row : table("ClanBuildsUpgrade").as_array())
    if (row.at("id") == building && row.at("level") == level) return &row.as_object();
  return nullptr;
}

const json::object& Clan::standing(int64_t building) const {
  // Steps down to the last level that has a row: level 12 in a table that ends at 10 gives row 10.
  // Level 1 is taken without a check, so its row must exist, as must one of level 0 for a building
  // that is not listed.
  int64_t last = level(building);
  while (last > 1 && !levelRow(building, last)) --last;
  return *levelRow(building, last);
}

// Members

json::object* Clan::member(const Account& account) const {
  // The pointer leads into the list itself, so changes reach the record, but it may dangle once
  // somebody is admitted or removed.
  for (json::value& each : members())
    if (each.at("uuid").as_string() == account.id()) return &each.as_object();
  return nullptr;
}

Clan::Position Clan::position(const Account& account) const {
  return Position(whole(*member(account), "position"));
}
Account& Clan::president() const {
  return world.accounts().at(std::string(record.at("bossUuid").as_string()));
}
int64_t Clan::seats() const { return whole(standing(Hall), "maxCount"); }

void Clan::admit(const Account& account) {
  // Refuses before anything changes, so whoever finds the clan full keeps his applications.
  if (std::ssize(members()) >= seats()) throw Refusal{clanIsFull};
  // His applications go in all clans, so that none is left that could bring him into a second one.
  for (const Clan& clan : all(world)) removeEntries(clan.applications(), account);
  members().push_back({{"uuid", account.id()}, {"position", int(Member)}, {"commander", 0}, {"score", 0}});
}

void Clan::appoint(const Account& account, Position position) {
  member(account)->at("position") = int(position);
  // A former president is not lowered here: dismiss has removed him before, and the request to
  // appoint goes no higher than Deputy.
  if (position != President) return;
  record["bossUuid"] = account.id();
  record["bossId"] = account.data.at("accountId");
}

void Clan::dismiss(const Account& account) {
  // Must be asked before his entry is removed, since position reads it.
  bool wasPresident = position(account) == President;
  removeEntries(members(), account);
  if (members().empty()) return dissolve();
  if (!wasPresident) return;
  // Ranked by score and then sorted by position: of two deputies with 50 and 80 and a member with
  // 300, the deputy with 80 follows.
  json::array heirs = ranking();
  sortDown(heirs, "position");
  appoint(accountOf(world, heirs.front()), President);
}

void Clan::dissolve() { records(world).erase(id()); }

void Clan::credit(const Account& account, int64_t activity) {
  json::object* known = member(account);
  if (!known) return;
  json::object& one = *known;
  // Counts whole weeks of the world's clock. A member with 40 who earns 10 has 50 in the same
  // week, but 10 in the next.
  int64_t thisWeek = world.now() / week;
  int64_t soFar = whole(one, "week") == thisWeek ? whole(one, "weekScore") : 0;
  one["week"] = thisWeek;
  one["weekScore"] = soFar + activity;
  one["score"] = whole(one, "score") + activity;
  add("honor", activity);
  add("totalScore", activity);
}

void Clan::takeApplication(const Account& account) {
  // A new application replaces his old one, even a refused one, so he has at most one here and its
  // waiting time starts anew.
  removeEntries(applications(), account);
  applications().push_back(
      {{"id", world.newId()}, {"uuid", account.id()}, {"status", 0}, {"createTime", world.now()}});
}

// As clients know it

json::array Clan::ranking() const {
  // A copy, so the names, the titles and the cleared week do not reach the record.
  json::array ranked = members();
  for (json::value& each : ranked) {
    const Account& account = accountOf(world, each);
    json::object& one = each.as_object();
    for (const char* member : {"accountId", "idCode", "name", "icon", "border"})
      one[member] = account.data.at(member);
    if (whole(one, "week") != world.now() / week) one["weekScore"] = 0;
  }
  sortDown(ranked, "score");
  bestowTitles(ranked, level(Hall));
  return ranked;
}

json::array Clan::rankingFor(const Account& reader) const {
  json::array ranked = ranking();
  for (json::value& each : ranked) each.at("uuid") = idFor(reader, accountOf(world, each));
  return ranked;
}

json::object Clan::hallFor(Account& reader) const {
  noteBossHealth(*this, reader);
  // isAsTold compares with these levels later, when this member asks for an upgrade.
  reader.hidden["clanBuilds"] = {{"clan", record.at("id")}, {"builds", record.at("clanBuilds")}};
  json::array listed = rankingFor(reader);
  sortDown(listed, "position");
  json::object hall = record;
  for (const char* own : {"applications", "slainBosses"}) hall.erase(own);
  hall["clanMembers"] = std::move(listed);
  hall["bossUuid"] = idFor(reader, president());
  for (json::value& kind : hall.at("clanBossDataList").as_array()) kind = bossFor(reader, kind.as_object());
  if (auto* boss = hall.if_contains("latestClanBossData")) *boss = bossFor(reader, boss->as_object());
  return {{"clanHall", std::move(hall)}};
}

json::object Clan::bossFor(const Account& reader, json::object boss) const {
  json::object feeders;
  for (const auto& [id, amount] : boss.at("feedData").as_object())
    feeders[knownAs(world, id, reader)] = amount;
  boss["feedData"] = std::move(feeders);
  for (const char* own : {"hurtData", "openTime"}) boss.erase(own);
  auto* end = boss.if_contains("challengeEndTime");
  if (end && world.now() >= end->as_int64()) boss["hp"] = 0;  // he has got away, and nobody can fight him
  if (auto* slayer = boss.if_contains("lastShotUuid")) *slayer = knownAs(world, slayer->as_string(), reader);
  return boss;
}

}  // namespace demo
