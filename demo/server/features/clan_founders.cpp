// The clans of the townsfolk, so that one player alone finds every screen filled.
#include "demo/server/features/clans.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// The plan of one clan. Both ends of the range belong to it, and the one before the last becomes
// deputy. The ranges run from 6 to 29, so at least thirty townsfolk are needed, and the first six
// stay without a clan.
struct TownClan {
  const char* name;
  int icon, border, level;
  Clan::Admission admission;
  Clan::Condition condition;
  int required;
  size_t first, last;  // of the townsfolk; the last one presides
  const char* declaration;
};

// clang-format off
constexpr TownClan townClans[] = {
  {"Lantern Watch", 3, 1, 2, Clan::Manual,    Clan::Anybody,      0,  6, 13, "We hunt every evening, and nobody walks home alone."},
  {"Mossy Hollow",  2, 1, 1, Clan::Automatic, Clan::Anybody,      0, 14, 17, "The door is open. Wipe your boots."},
  {"Stone & Ember", 5, 2, 3, Clan::Automatic, Clan::CastleLevel,  3, 18, 21, "Builders wanted: bring your own hammer."},
  {"Night Owls",    1, 2, 3, Clan::Manual,    Clan::Anybody,      0, 22, 25, "Quiet by day, loud by night."},
  {"Crown Guard",   6, 3, 5, Clan::Manual,    Clan::PlayerLevel, 25, 26, 29, "Only the best. You know who you are."},
};
// clang-format on

/// The first three of the townsfolk ask the veterans' clan to take them, and its boss is half beaten.
void enliven(Clan& clan, const std::vector<Account*>& folk) {
  // These three are in no clan's range, so they are free to apply.
  for (size_t i = 0; i < 3; ++i) clan.takeApplication(*folk[i]);
  openHunt(clan, *findRow("ClanHunting", 1));
  // The hunt must be open before anyone strikes. The blows are 120, 200, 240, 280 and 320, and all
  // five hunters are members of the first clan.
  for (size_t i : {8, 10, 11, 12, 13}) strikeBoss(clan, *folk[i], 40 * int64_t(i) - 200);
}

Clan raise(World& world, const TownClan& plan, const std::vector<Account*>& folk) {
  Clan clan = Clan::found(world, *folk[plan.last], plan.name, plan.icon, plan.border);
  clan.record["notice"] = "Welcome, all of you! Feed the boss before a hunt, and give what you can spare.";
  clan.record["recruitNotice"] = plan.declaration;
  clan.record["recruitSetUp"] = int(plan.admission);
  clan.record["recruitCondition"] = {{"type", int(plan.condition)}, {"condition", plan.required}};
  // The other two buildings stay one level behind the hall, between 1 and 3: a hall of 5 gives 3,
  // a hall of 1 gives 1.
  for (auto building : {Clan::Hall, Clan::HuntingGround, Clan::Storehouse})
    clan.setLevel(building, building == Clan::Hall ? plan.level : std::clamp(plan.level - 1, 1, 3));
  for (const char* stock : {"wealth", "wood", "stone", "iron"}) clan.store(stock, 800 * plan.level);

  for (size_t i = plan.first; i <= plan.last; ++i) {
    // The last one is a member already, as the founder.
    if (i != plan.last) clan.admit(*folk[i]);
    // Later members have more credit. In the first clan, at level 2, number 6 gets 3 and number 13
    // gets 48.
    clan.credit(*folk[i], int64_t(3 + (i - plan.first) * i / 2) * plan.level / 2);
  }
  clan.appoint(*folk[plan.last - 1], Clan::Deputy);
  return clan;
}

/// The first veteran takes over the first clan; later ones join him there.
const Veteran inAClan{[](Call& call) {
  // This must come first, since the next line relies on the entry it makes.
  foundTownClans(call.world);
  auto clan = Clan::withId(call.world, call.world.shared.at("veteransClan").as_string());
  // If the clan is gone or full, the veteran simply stays without one.
  if (!clan || std::ssize(clan->members()) >= clan->seats()) return;
  clan->admit(call.account());
  clan->credit(call.account(), 25);
  if (!isTownsfolk(clan->president())) return;
  // The old president is looked up and given his new post before the office passes to the caller.
  clan->appoint(clan->president(), Clan::Deputy);
  clan->appoint(call.account(), Clan::President);
}};

}  // namespace

void foundTownClans(World& world) {
  // The entry also marks that the clans exist, so further calls do nothing.
  if (world.shared.contains("veteransClan")) return;
  std::vector<Account*> folk = townsfolk(world);
  for (const TownClan& plan : townClans) {
    Clan clan = raise(world, plan, folk);
    if (&plan != townClans) continue;
    enliven(clan, folk);
    world.shared["veteransClan"] = clan.id();
  }
}

}  // namespace demo
