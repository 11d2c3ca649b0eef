// The hunts of a clan. Its boss is fed, opened by the president and hunted by all until he falls or the time
// is over; then he rests. Private hunts are counted by the day.
#include <algorithm>

#include "demo/server/features/battles.h"
#include "demo/server/features/clans.h"
#include "demo/server/features/energy.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Times are in milliseconds; a hunt lasts twelve hours.
constexpr int64_t minute = 60'000, huntLasts = 12 * 60 * minute;
constexpr int huntsADay = 366, feedingPrice = 370;  // rows of the game's constants
// What one feeding adds to the boss, and how much damage earns a hunter one point of credit.
constexpr int64_t mouthful = 10, damageOfAPoint = 100;
constexpr int won = 1;

int64_t wide(const json::object& record, std::string_view member) { return record.at(member).as_int64(); }

// A missing member starts at zero, so the first share of a hunter needs no preparation.
void addTo(json::object& record, std::string_view member, int64_t amount) {
  json::value& sum = record[member];
  sum = (sum.is_int64() ? sum.as_int64() : 0) + amount;
}

// The boss

const json::object& huntRow(int64_t huntingId, int64_t level) {
  // The result is the row in the table itself, not a copy; challengeBoss compares such rows by
  // their address.
  for (const json::value& row : table("ClanHunting").as_array())
    if (row.at("huntingId") == huntingId && row.at("level") == level) return row.as_object();
  throw Refusal{badRequest};
}

const json::object& huntRow(const json::object& boss) {
  return huntRow(wide(boss, "id"), wide(boss, "level"));
}
int64_t fullHealth(const json::object& hunt) {
  return whole(*findRow("ConfigMonsterShape", whole(hunt, "mainMonster")), "maxHp");
}

/// A made-up president opens the next hunt by himself, so players get the time to see how the last one ended.
/// A player decides when his clan goes on.
int64_t restOf(const Clan& clan) { return isTownsfolk(clan.president()) ? 2 * minute : 0; }

// Null until the clan's first hunt. After a hunt has ended, its boss stays here until the next one
// opens. The record can be changed even through a const clan.
json::object* lastBoss(const Clan& clan) {
  auto* boss = clan.record.if_contains("latestClanBossData");
  return boss ? &boss->as_object() : nullptr;
}

// strikeBoss notes the last hunter only when no health is left, so a boss who outlived his time
// doesn't count as fallen.
bool hasFallen(const json::object& boss) { return !boss.at("lastShotUuid").as_string().empty(); }

/// The boss of the hunt that was opened then, if he was slain. The next one may be on already.
json::object* slainBoss(const Clan& clan, int64_t openTime) {
  // The opening time tells one hunt from another. At least one hunt must have been opened. The
  // result points into the clan's record, so late damage added to it is kept.
  json::object* last = lastBoss(clan);
  if (whole(*last, "openTime") == openTime) return hasFallen(*last) ? last : nullptr;
  if (auto* earlier = clan.record.if_contains("slainBosses"))
    for (json::value& boss : earlier->as_array())
      if (whole(boss.as_object(), "openTime") == openTime) return &boss.as_object();
  return nullptr;
}

/// For hunters of whose last battle the server hears later.
void rememberSlain(const Clan& clan) {
  // The ten latest are kept; the eleventh pushes out the oldest.
  constexpr size_t most = 10;
  if (!lastBoss(clan) || !hasFallen(*lastBoss(clan))) return;
  // Copied before the list is looked up, because adding a new member to the record can move the
  // others.
  json::object last = *lastBoss(clan);
  json::value& slain = clan.record["slainBosses"];
  json::array& all = slain.is_array() ? slain.as_array() : slain.emplace_array();
  if (all.size() == most) all.erase(all.begin());
  all.push_back(std::move(last));
}

// The death of the boss moves challengeEndTime to that moment, so this one comparison covers both
// ways a hunt can end.
bool isHunted(const Clan& clan) {
  return lastBoss(clan) && clan.world.now() < wide(*lastBoss(clan), "challengeEndTime");
}

/// What the clan keeps of one kind of boss: above all, what it has fed him.
json::object& kindOf(const Clan& clan, int64_t huntingId) {
  // A kind that is asked for the first time is added with nothing fed. That can move the list, so
  // a reference to one kind must not be held while another is asked for.
  json::array& kinds = clan.record.at("clanBossDataList").as_array();
  for (json::value& kind : kinds)
    if (kind.at("id") == huntingId) return kind.as_object();
  return kinds.emplace_back(json::object{{"id", huntingId}, {"feedAmount", 0}, {"feedData", json::object()}})
      .as_object();
}

void checkGround(const Clan& clan, int64_t level) {
  if (clan.level(Clan::HuntingGround) < level) throw Refusal{clanNotReady};
}

/// All who fed or hurt a boss, the most helpful first.
json::array contributions(World& world, const json::object& boss) {
  // Food and damage weigh the same: 20 fed and 300 dealt make 320. Among equals the order of entry
  // stays, which puts those who fed him first. Ranks count from 0.
  json::object shares;
  for (auto [data, amount] : {std::pair{"feedData", "feedAmount"}, {"hurtData", "hurtAmount"}})
    for (const auto& [uuid, given] : boss.at(data).as_object()) {
      const Account& hunter = world.accounts().at(std::string(uuid));
      if (!shares.contains(uuid)) shares[uuid] = {{"uuid", uuid}, {"name", hunter.data.at("name")}};
      addTo(shares[uuid].as_object(), amount, given.as_int64());
      addTo(shares[uuid].as_object(), "totalContribution", given.as_int64());
    }
  json::array ranked;
  for (const auto& share : shares) ranked.push_back(share.value());
  std::ranges::stable_sort(ranked, std::greater(), [](const json::value& each) {
    return each.at("totalContribution").as_int64();
  });
  for (size_t rank = 0; rank < ranked.size(); ++rank) {
    json::object& share = ranked[rank].as_object();
    share["rank"] = rank;
    share["lastShot"] = int(share.at("uuid") == boss.at("lastShotUuid"));
  }
  return ranked;
}

Account& hunterOf(World& world, const json::value& share) {
  return world.accounts().at(std::string(share.at("uuid").as_string()));
}

/// The hunt's reward, increased by the feeding, and the chest of a rank.
Letter spoilsOf(const json::object& boss, size_t rank) {
  const json::object& hunt = huntRow(boss);
  // If 50 of 100 are fed and the addition is 5,000 ten-thousandths, the factor is 1.25 and a gift
  // of 10 becomes 12. Feeding beyond the maximum adds nothing.
  double fed = std::min(number(boss, "feedAmount") / number(hunt, "maxFeed"), 1.0);
  double factor = 1 + fed * number(hunt, "maxRewardAddition") / 10'000;
  const json::array& chests = hunt.at("rankingRewards").as_array();
  Letter letter{"Spoils of the hunt", "MAIL_TEXT_HUNT"};
  letter.gifts = giftsOf(whole(hunt, "publicReward"));
  for (Gift& gift : letter.gifts) gift.amount = int64_t(double(gift.amount) * factor);
  // The chest is not increased. Ranks beyond the end of the list get the last chest.
  for (const Gift& gift : giftsOf(chests[std::min(rank, chests.size() - 1)].as_int64()))
    letter.gifts.push_back(gift);
  return letter;
}

void shareSpoils(World& world, const json::object& boss) {
  size_t rank = 0;
  for (const json::value& share : contributions(world, boss)) {
    // The rank moves on for the townsfolk too. They get no letter, but they hold their places in
    // the ranking.
    Letter letter = spoilsOf(boss, rank++);
    Account& hunter = hunterOf(world, share);
    if (!isTownsfolk(hunter)) sendMail(world, hunter, letter);
  }
}

/// Another has struck the last blow before the server heard of his.
void shareLate(Call& call, json::object& boss, int64_t damage) {
  const std::string& id = call.account().id();
  json::object& hurt = boss.at("hurtData").as_object();
  // This has to be asked before the damage is added, which would make it true for everyone.
  // Whoever had fed or hurt the boss got his letter when the boss fell; only a newcomer still
  // needs one, by the rank he now reaches. Letters already sent stay as they are.
  bool hasHisShare = hurt.contains(id) || boss.at("feedData").as_object().contains(id);
  addTo(hurt, id, damage);
  if (hasHisShare) return;
  json::array ranked = contributions(call.world, boss);
  auto his = std::ranges::find_if(ranked, [&](const json::value& each) {
    return each.at("uuid") == id.c_str();
  });
  sendMail(call, spoilsOf(boss, size_t(his - ranked.begin())));
}

json::value open(Call& call) {
  Clan clan = Clan::ofCaller(call, Clan::President);
  const json::object& hunt = huntRow(call.number("huntingId"), call.number("level"));
  checkGround(clan, whole(hunt, "requireHuntingGroundLevel"));
  // The rest never ends before the hunt does, so this also refuses a second hunt during the first.
  // Everything is checked before the wealth is taken.
  if (lastBoss(clan) && call.world.now() < wide(*lastBoss(clan), "restEndTime")) throw Refusal{huntIsOn};
  if (clan.number("wealth") < whole(hunt, "requireResourece")) throw Refusal{clanLacksMeans};
  clan.add("wealth", -whole(hunt, "requireResourece"));
  openHunt(clan, hunt);
  return clan.hallFor(call.account());
}

/// He takes as much as his strongest level does that the hunting ground allows.
json::value feed(Call& call) {
  Clan clan = Clan::ofCaller(call);
  // An open hunt has its own copy of what was fed, so food given now would not reach it.
  if (isHunted(clan)) throw Refusal{huntIsOn};
  int64_t huntingId = call.number("huntingId"), most = 0;
  for (const json::value& row : table("ClanHunting").as_array())
    if (row.at("huntingId") == huntingId &&
        row.at("requireHuntingGroundLevel").as_int64() <= clan.level(Clan::HuntingGround))
      most = std::max(most, row.at("maxFeed").as_int64());
  // Either there is no such boss or the hunting ground is too low for even his weakest level.
  if (most == 0) throw Refusal{clanNotReady};

  json::object& kind = kindOf(clan, huntingId);
  // Checked before the energy is paid. The last mouthful may go beyond the limit, which spoilsOf
  // cuts off.
  if (wide(kind, "feedAmount") >= most) throw Refusal{bossIsFed};
  payEnergy(call, Clan::constant(feedingPrice));
  addTo(kind, "feedAmount", mouthful);
  addTo(kind.at("feedData").as_object(), call.account().id(), mouthful);
  clan.credit(call.account(), 1);
  return {{"clanBossData", clan.bossFor(call.account(), kind)}};
}

json::value feedAmount(Call& call) {
  // Looking for level 1 refuses an unknown boss; kindOf alone would add an entry for him to the
  // clan's record.
  int64_t huntingId = whole(huntRow(call.number("huntingId"), 1), "huntingId");
  return {{"feedAmount", kindOf(Clan::ofCaller(call), huntingId).at("feedAmount")}};
}

json::value health(Call& call) {
  Clan clan = Clan::ofCaller(call);
  // What the client is told here is what challengeBoss will take as the health before the battle.
  noteBossHealth(clan, call.account());
  return {{"bossCurrentHp", lastBoss(clan) ? wide(*lastBoss(clan), "hp") : 0}};
}

json::value ranks(Call& call) {
  Clan clan = Clan::ofCaller(call);
  json::array shares = lastBoss(clan) ? contributions(call.world, *lastBoss(clan)) : json::array();
  // The ids are replaced by those meant for this reader, in a copy of the shares. hunterOf still
  // needs the original, which is read before it is overwritten.
  for (json::value& share : shares) share.at("uuid") = idFor(call.account(), hunterOf(call.world, share));
  return {{"clanRankDetailList", shares}};
}

// Battles

json::value begin(Call& call, const Clan& clan, json::object hunt) {
  // A player who lacks the energy is refused before anything is noted. There is one note for each
  // account, so a new battle replaces that of an unfinished one.
  payEnergy(call, usualPrice);
  int64_t battle = std::stoll(call.world.newId());
  hunt["clan"] = clan.id();
  call.account().hidden["hunt"] = std::move(hunt);
  return {{"id", battle}};
}

/// What was noted when the battle began. Each battle ends once.
json::object end(Call& call, std::string_view noted) {
  // The note is gone as soon as it is read, so a second report of the same battle is refused. The
  // member asked for tells boss hunts from private ones, and a report of the wrong sort uses up
  // the note too.
  json::value hunt = std::exchange(call.account().hidden["hunt"], nullptr);
  if (!hunt.is_object() || !hunt.as_object().contains(noted)) throw Refusal{badRequest};
  return hunt.as_object();
}

/// For which the battle began. The hunter may have left it since, and it may have ended.
std::optional<Clan> clanOf(Call& call, const json::object& hunt) {
  return Clan::withId(call.world, hunt.at("clan").as_string());
}

json::value challengeBoss(Call& call) {
  Clan clan = Clan::ofCaller(call);
  const json::object& hunt = huntRow(call.number("huntingId"), call.number("level"));
  // Equal addresses mean the same boss at the same level, as both rows come from one table.
  if (!isHunted(clan) || &huntRow(*lastBoss(clan)) != &hunt) throw Refusal{huntIsOver};
  auto* known = call.account().hidden.if_contains("bossHealth");
  // What counts is the health this player was last told, since his client goes by it. If 700 of
  // 1,000 were shown and others have since brought it to 600, his wounds before are still 300.
  int64_t healthBefore = known ? known->as_int64() : wide(*lastBoss(clan), "hp");
  return begin(
      call, clan,
      {{"woundsBefore", fullHealth(hunt) - healthBefore},
       {"openTime", whole(*lastBoss(clan), "openTime")},
       {"row", whole(hunt, "id")}});
}

/// Clients count from the boss's full health, so what he lacked when their battle began is not theirs. By now
/// another one may be hunted, who does not suffer for it. Of two who fight him at the same time both may see
/// him fall, and then both have won.
json::value reportDamage(Call& call) {
  json::object hunt = end(call, "woundsBefore");
  auto hunters = clanOf(call, hunt);
  if (!hunters) throw Refusal{huntIsOver};
  Clan& clan = *hunters;
  const json::object& row = rowOf("ClanHunting", wide(hunt, "row"));
  int64_t reported = std::max<int64_t>(call.number("damageData"), 0);
  // With 300 wounds before, a report of 450 means 150 of his own. A report below the wounds counts
  // as no damage.
  int64_t damage = std::max<int64_t>(reported - wide(hunt, "woundsBefore"), 0);
  int64_t openTime = whole(hunt, "openTime");
  json::object* slain = slainBoss(clan, openTime);
  if (slain && damage > 0) shareLate(call, *slain, damage);
  bool isSame = openTime == whole(*lastBoss(clan), "openTime");
  // He is struck only if it is the same hunt and it is still open. Damage that arrives after the
  // time has run out changes nothing.
  bool isSlain = isSame && isHunted(clan) && strikeBoss(clan, call.account(), damage);
  if (isSlain) {
    // After the blow, so that the last hunter's damage counts in the ranking.
    shareSpoils(call.world, *lastBoss(clan));
    deliverMail(call);
  }
  // The client's sum includes the earlier wounds, so reaching full health means that it saw him
  // fall. Such a hunter gets the kill reward even if another's blow was counted first.
  bool hasWon = isSlain || reported >= fullHealth(row);
  if (hasWon) give(call, RewardCategory::BUNDLE, whole(row, "killReward"), 1);
  // His next battle will be measured from the health he is told now.
  noteBossHealth(clan, call.account());
  return {{"result", int(hasWon)}, {"clanBossData", clan.bossFor(call.account(), *lastBoss(clan))}};
}

// Creates the day's list when it is first needed. Its length is the number of hunts won, which
// challengeAlone compares with the limit.
json::array& huntsToday(Account& account) {
  json::value& hunts = account.dayFlags()["privateHuntingCountList"];
  return hunts.is_array() ? hunts.as_array() : hunts.emplace_array();
}

json::value challengeAlone(Call& call) {
  Clan clan = Clan::ofCaller(call);
  const json::object* hunt = findRow("ClanPrivateHunting", call.number("configId"));
  if (!hunt) throw Refusal{badRequest};
  checkGround(clan, whole(*hunt, "huntingGroundLevel"));
  if (std::ssize(huntsToday(call.account())) >= Clan::constant(huntsADay)) throw Refusal{noHuntsLeft};
  return begin(call, clan, {{"privateHunt", whole(*hunt, "id")}});
}

// Gives each award the type that a battle result uses, in a copy made for the answer.
json::array asBattleAwards(json::array given) {
  for (json::value& award : given)
    award.at("type") =
        categoryOf(RewardCategory(award.at("type").as_int64()), award.at("rewardId").as_int64());
  return given;
}

/// Only a won hunt counts against the day's.
json::value reportAlone(Call& call) {
  json::object hunt = end(call, "privateHunt");
  int64_t id = wide(hunt, "privateHunt"), result = call.number("result");
  json::object reply{{"result", result}, {"awardList", json::array()}};
  // A lost hunt ends here: its note and its energy are spent, but it earns nothing.
  if (result != won) return reply;
  // If the clan no longer exists, the hunter still gets his award, just no credit.
  if (auto clan = clanOf(call, hunt)) clan->credit(call.account(), 2);
  huntsToday(call.account()).push_back({{"configId", id}, {"freeCount", 1}, {"count", 0}});
  call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, call.account().dayFlags());
  reply["awardList"] =
      asBattleAwards(give(call, RewardCategory::BUNDLE, whole(rowOf("ClanPrivateHunting", id), "dropId"), 1));
  return reply;
}

const Answer answers[] = {
    {ProtocolIds::CLAN_OPEN_FAMILY_HUNTING, open},
    {ProtocolIds::CLAN_FAMILY_BOSS_FEED, feed},
    {ProtocolIds::CLAN_FAMILY_BOSS_FEED_AMOUNT, feedAmount},
    {ProtocolIds::CLAN_FAMILY_BOSS_HP, health},
    {ProtocolIds::CLAN_FAMILY_RANK_LIST, ranks},
    {ProtocolIds::CLAN_FAMILY_HUNTING_REQUEST, challengeBoss},
    {ProtocolIds::CLAN_FAMILY_HUNTING_RESULT, reportDamage},
    {ProtocolIds::CLAN_PRIVATE_HUNTING_REQUEST, challengeAlone},
    {ProtocolIds::CLAN_PRIVATE_HUNTING_RESULT, reportAlone}};

}  // namespace

// The fallen boss is put aside first, because the last line overwrites him. Food stays with the
// kind until he is slain, so what was given before a failed hunt counts again for the next.
void openHunt(Clan& clan, const json::object& hunt) {
  rememberSlain(clan);
  json::object& kind = kindOf(clan, whole(hunt, "huntingId"));
  kind["level"] = whole(hunt, "level");
  kind["hp"] = fullHealth(hunt);
  // From here on there are two records. The copy takes the food along for the spoils, and
  // strikeBoss has to keep the health of both in step.
  json::object boss = kind;
  boss["openTime"] = clan.world.now();
  boss["challengeEndTime"] = clan.world.now() + huntLasts;
  boss["restEndTime"] = clan.world.now() + huntLasts + restOf(clan);
  boss["hurtData"] = json::object();
  boss["lastShotUuid"] = "";
  clan.record["latestClanBossData"] = std::move(boss);
}

void prepareHunts(Clan& clan) {
  constexpr int64_t strength = 10;
  // Makes an entry for each boss in the table, so that those never fed or hunted are listed too.
  for (const json::value& hunt : table("ClanHunting").as_array())
    kindOf(clan, hunt.at("huntingId").as_int64());

  const json::object* boss = lastBoss(clan);
  bool isRested = !boss || clan.world.now() >= wide(*boss, "restEndTime");
  // In a clan led by a player nothing opens by itself.
  if (!isRested || !isTownsfolk(clan.president())) return;
  openHunt(clan, *findRow("ClanHunting", 1));
  // Walks through a copy, as each blow also books credit for a member. The townsfolk strike by
  // their level: level 12 deals 120. Players in the clan are left out.
  for (const json::value& member : json::array(clan.members())) {
    const Account& hunter = hunterOf(clan.world, member);
    if (isTownsfolk(hunter)) strikeBoss(clan, hunter, strength * hunter.number("level"));
  }
}

// Returns whether this blow killed him; a hunt must have been opened before. Damage beyond his
// health is cut: 500 against 300 left counts as 300 and earns 3 points. Parts of a point are
// dropped, so 299 earns 2.
bool strikeBoss(Clan& clan, const Account& hunter, int64_t damage) {
  int64_t taken = std::min(damage, wide(*lastBoss(clan), "hp"));
  clan.credit(hunter, taken / damageOfAPoint);
  json::object& boss = *lastBoss(clan);
  json::object& kind = kindOf(clan, wide(boss, "id"));
  addTo(boss.at("hurtData").as_object(), hunter.id(), taken);
  addTo(boss, "hp", -taken);
  kind["hp"] = boss.at("hp");
  if (wide(boss, "hp") > 0) return false;

  boss["lastShotUuid"] = hunter.id();
  boss["lastShotName"] = hunter.data.at("name");
  // Ends the hunt at once; only the rest of a clan led by townsfolk still runs.
  boss["challengeEndTime"] = clan.world.now();
  boss["restEndTime"] = clan.world.now() + restOf(clan);
  // The next boss of this kind starts hungry. The fallen one keeps his own figures, from which the
  // spoils are still to be worked out.
  kind["feedAmount"] = 0;
  kind["feedData"] = json::object();
  return true;
}

// Before the first hunt nothing is noted, and challengeBoss then falls back on the boss's present
// health.
void noteBossHealth(const Clan& clan, Account& reader) {
  if (const json::object* boss = lastBoss(clan)) reader.hidden["bossHealth"] = boss->at("hp");
}

}  // namespace demo
