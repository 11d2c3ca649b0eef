// Clans are kept in `World::shared`. clans.cpp answers for their members, clan_hunts.cpp for their hunts, and
// clan_founders.cpp makes those that are there from the start.
#pragma once
#include <optional>

#include "demo/server/feature.h"

namespace demo {

/// The codes of refusals; the client's language has a text for each.
enum ClanRefusal {
  noClan = 19001,
  inClanAlready,
  notPermitted,
  badClanName,
  clanNameTaken,
  clanIsFull,
  requirementNotMet,
  noSuchClan,
  noSuchApplicant,
  tooManyDeputies,
  storeIsFull,
  clanLacksMeans,
  clanNotReady,
  huntIsOn,
  huntIsOver,
  bossIsFed,
  noHuntsLeft,
  upgradedByOther,
};

/// A handle to a clan's record. The record is what members get as "clanHall", but for what follows from their
/// accounts: names, faces and titles. It names players by their ids, which no reply may tell: see `idFor`.
class Clan {
 public:
  enum Position { Member, Deputy, President };
  enum Building { Hall = 1, HuntingGround = 4, Storehouse = 5 };
  enum Admission { Automatic, Manual };
  enum Condition { Anybody, PlayerLevel, CastleLevel };

  Clan(World& world, json::object& record) : world(world), record(record) {}

  static Clan found(
      World& world, const Account& president, const std::string& name, int64_t icon, int64_t border);
  static std::vector<Clan> all(World& world);
  static std::optional<Clan> withId(World& world, std::string_view id);
  static std::optional<Clan> of(World& world, const Account& account);
  /// The caller's clan. Refuses who has none, or a position below this one.
  static Clan ofCaller(Call& call, Position least = Member);

  /// A row of the game's constants.
  static int64_t constant(int id);

  World& world;
  json::object& record;

  std::string id() const { return std::string(record.at("id").as_string()); }
  int64_t number(std::string_view member) const;
  void add(std::string_view member, int64_t amount) { record[member] = number(member) + amount; }
  /// Adds to a stock as far as the storehouse has room: "wealth", "wood", "stone" or "iron".
  void store(std::string_view stock, int64_t amount) { add(stock, std::min(amount, roomFor(stock))); }
  int64_t roomFor(std::string_view stock) const;

  int64_t level(int64_t building) const;
  void setLevel(int64_t building, int64_t level);
  /// The row of a building's level in the table of upgrades, or null.
  static const json::object* levelRow(int64_t building, int64_t level);
  /// Whether a building has the level of which this member was told last, if he was.
  bool isAsTold(const Account& reader, int64_t building) const;

  json::array& members() const { return record.at("clanMembers").as_array(); }
  json::object* member(const Account& account) const;
  Position position(const Account& account) const;
  Account& president() const;
  int64_t seats() const;
  void admit(const Account& account);
  void appoint(const Account& account, Position position);
  /// The next in rank follows a president. The clan ends with its last member, and this handle with it.
  void dismiss(const Account& account);
  void dissolve();
  /// Activity counts for the member's title and for the clan's honour. That of others does not.
  void credit(const Account& account, int64_t activity);

  json::array& applications() const { return record.at("applications").as_array(); }
  void takeApplication(const Account& account);

  /// The members as the client of one of them knows them, the most active first.
  json::array rankingFor(const Account& reader) const;
  /// The reply {"clanHall": ...} for one of the members.
  json::object hallFor(Account& reader) const;
  /// The record of a boss as a member may know it.
  json::object bossFor(const Account& reader, json::object boss) const;

 private:
  json::array ranking() const;
  /// What a building gives at its level, or at the last one that the table still has.
  const json::object& standing(int64_t building) const;
};

/// Makes the townsfolk's clans, unless they are there.
void foundTownClans(World& world);

/// On an application. A made-up president needs a minute, and takes who has at least half his level.
void letTownsfolkDecide(World& world, Account& applicant);

/// Opens the boss of a row of "ClanHunting", without asking who may or pays.
void openHunt(Clan& clan, const json::object& hunt);
/// Before a member looks: all kinds of bosses are listed, and a made-up president has one of them hunted.
void prepareHunts(Clan& clan);
/// Takes health from the opened boss. Answers whether this slew him.
bool strikeBoss(Clan& clan, const Account& hunter, int64_t damage);
/// Remembers the health that a member's next battle will give the boss.
void noteBossHealth(const Clan& clan, Account& reader);

}  // namespace demo
