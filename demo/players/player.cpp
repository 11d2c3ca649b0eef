/*
 * Plays one account by sending requests to a server world in the same process. Actions go through
 * ask, which turns a refusal into none, so much of the code simply tries things in order of
 * preference and lets the server decide. The first login sets account_; the methods read it
 * directly but change it through requests. A battle takes three steps: permission from the server,
 * the fight itself and the report of its result.
 */
#include "demo/players/player.h"

#include "demo/server/features/heroes.h"
#include "demo/server/features/progress.h"
#include "demo/server/tables.h"

#include <algorithm>

namespace demo {
namespace {

// hour is in seconds but firstEvening in milliseconds, so comeBack has to convert.
constexpr int64_t hour = 3600, firstEvening = 1'767'294'000'000;  // 19:00

/// Of the story, on the easy islands.
std::vector<const json::object*> stages() {
  // The order is that of the table, and nextStage depends on it to find the first stage not yet
  // won.
  std::vector<const json::object*> all;
  for (const auto& [key, row] : table("QuestStage").as_object())
    if (row.at("level") == 0) all.push_back(&row.as_object());
  return all;
}

std::string textOf(const json::value& value) { return std::string(value.as_string()); }

/// How much a piece is worth to whoever wears it.
int64_t worth(const json::object& piece) {
  const json::object& row = *findRow("ConfigEquipments", whole(piece, "configId"));
  // For example, attack 20, maxHp 150, armor 5 and enhanceLevel 2 give 200 + 150 + 50 + 60 = 460.
  // One enhancement counts as much as 3 points of attack.
  return 10 * whole(row, "attack") + whole(row, "maxHp") + 10 * whole(row, "armor") +
         30 * whole(piece, "enhanceLevel");
}

}  // namespace

Player::Player(Job first) : first_(first) {
  world_.makesNewcomers = true;
  world_.clock = [] { return firstEvening; };
  comeBack();
  leadHeroes();
}

std::optional<json::value> Player::ask(int protocol, json::object pairs) {
  Call call(world_, account_, std::move(pairs));
  try {
    json::value reply = call.answer(protocol);
    // Set once, by the login that gives the call its account; later calls start with it.
    if (!account_) account_ = &call.account();
    return reply;
  } catch (const Refusal&) {
    return {};
  }
}

void Player::comeBack() {
  // Goes on to 19:00 of the next day, however long he has played: after 9000 seconds, 86400 - 9000
  // = 77400 are left. The remainder drops the whole days that have passed since the first evening.
  if (account_) pass(24 * hour - (world_.now() - firstEvening) / 1000 % (24 * hour));
  ask(ProtocolIds::ACCOUNT_LOGIN, {{"authType", 8}, {"deviceId", "device"}});
}

// The campaign

int64_t Player::nextStage() const {
  for (const json::object* row : stages())
    if (!passedStage(*account_, whole(*row, "id"))) return whole(*row, "id");
  return 0;
}

int64_t Player::energyFor(int64_t stage) const {
  return whole(*findRow("QuestStage", stage), "entryCostAmount");
}

std::optional<Outcome> Player::fight(int64_t stage) {
  // A refusal ends it here, before anything is fought. Lessons come after the result is reported,
  // because some wait for a stage to be won.
  if (!ask(ProtocolIds::BATTLE_PVE_ASK, {{"configId", stage}})) return {};
  Outcome outcome = fightForStage(*account_, int(stage));
  ask(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT, {{"result", int(outcome.won)}, {"stars", outcome.stars}});
  takeLessons();
  return outcome;
}

/// From the black market, as much as the next stage costs.
void Player::buyEnergy() {
  constexpr int64_t blackMarket = 1, energy = 7;
  ask(ProtocolIds::ENERGY_SELF_RECOVERY);
  ask(ProtocolIds::SHOP_BLACK_MARKET_REFRESH);
  // Orders and pays for one at a time, until the energy suffices or the server refuses either
  // step.
  while (number("curEnergy") < energyFor(nextStage())) {
    auto order = ask(
        ProtocolIds::SHOP_CREATE_ORDER, {{"shopType", blackMarket}, {"productId", energy}, {"number", 1}});
    if (!order || !ask(ProtocolIds::SHOP_FULFILLED_ORDER, {{"orderId", order->at("orderId")}})) return;
  }
}

/// The hardest one that is open today.
std::optional<Outcome> Player::enterDungeon() {
  // A refused dungeon changes nothing, so the next one is tried. The first that lets him in ends
  // the search, won or lost.
  for (int64_t dungeon : {3, 6, 2, 5, 1, 4}) {
    if (!ask(ProtocolIds::BATTLE_DUNGEON_ASK, {{"configId", dungeon}})) continue;
    Outcome outcome = fightInDungeon(*account_, int(dungeon));
    ask(ProtocolIds::BATTLE_DUNGEON_RESULT_SUBMIT, {{"result", int(outcome.won)}});
    return outcome;
  }
  return {};
}

/// Pip gives them in the order of their table, each behind its stages.
void Player::takeLessons() {
  constexpr int64_t puttingOn = 123;
  // hasHad reads the account afresh, so a lesson taken in this pass can open one further down the
  // table. One further up waits for the next call.
  for (const json::value& row : table("NewbieGuideMainLine").as_array()) {
    int64_t id = row.at("id").as_int64();
    if (hasHad(id) || !isDue(row.as_object())) continue;
    ask(ProtocolIds::NEWBIE_GUIDE_COMPLETE, {{"id", id}, {"select", 1}, {"clientCache", "[]"}});
    if (id == puttingOn) dress(account_->list("heros").front().as_object());
  }
}

bool Player::hasHad(int64_t lesson) {
  return std::ranges::count(account_->list("newbieGuideMainLine"), json::value(lesson)) > 0;
}

bool Player::isDue(const json::object& lesson) {
  enum { LessonHad = 4, StageWon = 8 };
  auto* conditions = lesson.if_contains("triggerConds");
  // Without conditions a lesson is due at once; otherwise all must hold, and kinds not listed
  // below count as met.
  return !conditions || std::ranges::all_of(conditions->as_array(), [&](const json::value& each) {
    const json::object& condition = each.as_object();
    switch (whole(condition, "triggerCondType")) {
      case LessonHad:
        return hasHad(whole(condition, "triggerCondParam1"));
      case StageWon:
        return passedStage(
            *account_,
            10'000 + 100 * whole(condition, "triggerCondParam3") + whole(condition, "triggerCondParam4"));
      default:
        return true;
    }
  });
}

// Heroes

json::array Player::team() {
  // Returns copies of the ids, so that callers can send requests while they go through them.
  json::array heroes;
  for (json::value& place : account_->list("pvePos")) heroes.push_back(place.at("heroId"));
  return heroes;
}

void Player::leadHeroes() {
  constexpr int64_t priestsCome = 3, mostMembers = 4;
  json::array& heroes = account_->list("heros");
  for (int64_t category : {first_, Samurai, Knight, Witch, Priest}) {
    bool isThere = std::ranges::any_of(heroes, [&](auto& hero) {
      return hero.at("jobCategory") == category;
    });
    // At first only the category he began with is open. Winning 10102 opens the others, but the
    // priest not before level 3.
    bool isOpen =
        category == first_ ||
        (passedStage(*account_, 10102) && (category != Priest || number("level") >= priestsCome));
    if (isThere || !isOpen) continue;
    ask(ProtocolIds::HERO_CREATE,
        {{"name", "Hero"},
         {"jobCategory", category},
         {"job", category * 3 - 2},
         {"gender", 1},
         {"faceShapeId", 1},
         {"skinColorId", 1},
         {"hairId", 1},
         {"hairColorId", 1},
         {"eyeId", 1},
         {"eyeColorId", 1}});
  }
  // Two lists that belong together item by item: heroes a, b and c give "a,b,c" and "1,2,3".
  // Heroes behind the fourth are left out.
  std::string ids, places;
  for (int64_t i = 0; i < std::min(int64_t(heroes.size()), mostMembers); ++i) {
    ids += (i ? "," : "") + textOf(heroes[size_t(i)].at("id"));
    places += (i ? "," : "") + std::to_string(i + 1);
  }
  ask(ProtocolIds::BATTLE_DEPLOY, {{"heroIds", ids}, {"heroPoses", places}, {"posType", 1}});
}

double Player::heroLevel() const {
  double sum = 0;
  json::array& places = account_->list("pvePos");
  for (json::value& place : places)
    sum += double(whole(*account_->find("heros", place.at("heroId").as_string()), "level"));
  return sum / double(std::max<size_t>(places.size(), 1));
}

/// Lessons go to whoever knows least; talents and new skills are for all.
void Player::learn() {
  constexpr int64_t lessons[] = {11503, 11502, 11501};
  for (const json::value& id : team()) {
    // A copy, because the requests below change the hero whose skills are being gone through.
    json::object hero = *account_->find("heros", id.as_string());
    int64_t slot = 1;
    for (const json::value& skill : hero.at("unlockSkills").as_array()) {
      ask(ProtocolIds::HERO_SKILL_CHANGE,
          {{"heroId", id}, {"skillId", skill.at("id")}, {"position", slot++}, {"type", 1}, {"posType", 1}});
      for (int level : {1, 2, 3})
        ask(ProtocolIds::HERO_SKILL_ENHANCE,
            {{"heroId", id}, {"skillId", skill.at("id")}, {"enhanceLevel", level}});
    }
  }
  int64_t limit = whole(castleRow(*account_), "heroLvLimit");
  // Each round gives one lesson to the lowest of the team, on a tie the first of them, and then
  // compares again. With levels 5, 3 and 4 the second learns until he has passed 4, and then it is
  // the third's turn. It ends when the lowest is at the castle's limit or no lesson is accepted.
  for (;;) {
    json::object* pupil = nullptr;
    for (const json::value& id : team())
      if (auto* hero = account_->find("heros", id.as_string());
          !pupil || whole(*hero, "level") < whole(*pupil, "level"))
        pupil = hero;
    if (!pupil || whole(*pupil, "level") >= limit) return;
    json::value id = pupil->at("id");
    if (std::ranges::none_of(lessons, [&](int64_t lesson) {
          return ask(ProtocolIds::ITEM_USE_EXP,
                     {{"heroId", id}, {"ids", json::serialize(json::array{lesson})}, {"counts", "[1]"}})
              .has_value();
        }))
      return;
  }
}

// Equipment

/// In the best pieces that nobody else wears.
void Player::dress(json::object& hero) {
  constexpr const char* places[] = {"weaponId", "headId", "bodyId", "handId", "feetId"};
  constexpr int64_t weapon = 11;
  json::object wanted{{"id", hero.at("id")}, {"dressType", 0}};
  for (int64_t place = 0; place < 5; ++place) {
    json::value& worn = hero.at("equipmentIds").at(size_t(place));
    // Begins with what he wears, so that only a piece of greater worth replaces it and an equal
    // one changes nothing. In an empty place the first fitting piece is taken as a start.
    json::object* best = account_->find("equipments", worn.as_string());
    for (json::value& each : account_->list("equipments")) {
      json::object& piece = each.as_object();
      const json::object& row = *findRow("ConfigEquipments", whole(piece, "configId"));
      // Types 11 to 15 stand for the five places in the order of the array above, and only weapons
      // are bound to a job.
      bool fits =
          whole(row, "type") == weapon + place &&
          (place > 0 || row.at("equipType") == hero.at("jobCategory"));
      if (fits && !piece.at("forEquip").as_bool() && (!best || worth(piece) > worth(*best))) best = &piece;
    }
    wanted[places[place]] = best ? best->at("id") : json::value("");
  }
  ask(ProtocolIds::HERO_EQUIP, wanted);
}

/// Better things first, then sharper ones: weapons before the rest, and evenly.
void Player::forge() {
  for (const json::value& id : team()) dress(*account_->find("heros", id.as_string()));
  for (size_t place = 0; place < 5; ++place)
    for (const json::value& id : team()) {
      json::value piece = account_->find("heros", id.as_string())->at("equipmentIds").at(place);
      const json::object* worn = account_->find("equipments", piece.as_string());
      auto* row = worn ? findRow("ConfigEquipUpgrade", whole(*worn, "configId")) : nullptr;
      if (row)
        ask(ProtocolIds::EQUIP_UPGRADE, {{"id", piece}, {"parentId", row->at("parents").at(0).at("second")}});
    }
  // Each round starts again at the weapons and moves to the next place only if nobody's piece was
  // accepted. |= does not stop at a success, so the whole team gets one try at a place. If all
  // weapons are refused but something for the head succeeds, weapons are tried again; a round of
  // nothing but refusals ends it.
  for (bool goesOn = true; goesOn;) {
    goesOn = false;
    for (size_t place = 0; place < 5 && !goesOn; ++place)
      for (const json::value& id : team())
        goesOn |=
            ask(ProtocolIds::EQUIP_ENHANCE,
                {{"id", account_->find("heros", id.as_string())->at("equipmentIds").at(place)}})
                .has_value();
  }
}

void Player::wish() {
  enum { Coins = 1, GemTickets, BlueCards, PurpleCards };
  if (whole(account_->flags(), "lotteryCoinFreeTime") <= world_.now())
    ask(ProtocolIds::EQUIP_EXTRACT, {{"lotteryType", Coins}, {"times", 1}});
  while (ask(ProtocolIds::EQUIP_EXTRACT, {{"lotteryType", GemTickets}, {"times", 1}}))
    ;
}

// At home

void Player::collect() {
  // Goes over a copy, since the requests change the account that holds the list; build and
  // claimMissions do the same.
  for (const json::value& build : json::array(account_->list("builds")))
    ask(ProtocolIds::COLLECT_RESOURCE, {{"id", build.at("id")}});
}

/// The castle comes first, then whatever he can pay for.
bool Player::build() {
  for (const json::value& build : json::array(account_->list("builds"))) {
    ask(ProtocolIds::UPDATE_BUILDING, {{"id", build.at("id")}});
    ask(ProtocolIds::BUILD_BUILDING, {{"id", build.at("configId")}});
  }
  // Stops before any upgrade, which would eat into the coins for the castle, and tells the caller
  // to hold back as well.
  if (savesForCastle()) return false;
  for (const json::value& build : json::array(account_->list("builds")))
    if (ask(ProtocolIds::UPGRADE_BUILDING, {{"id", build.at("id")}})) break;
  return true;
}

bool Player::savesForCastle() {
  const json::array& levels = findRow("Builds", 1)->at("levels").as_array();
  auto level = size_t(whole(castleRow(*account_), "level"));
  // Levels count from 1 but the array from 0, so levels[level] is the next one: at level 3 it is
  // the fourth entry. At the highest level there is none.
  if (level >= levels.size()) return false;
  const json::object& next = levels[level].as_object();
  // Saving helps only when coins are all that is missing; while level or stage falls short, he
  // spends them elsewhere.
  return number("level") >= whole(next, "charLvlReq") && passedStage(*account_, whole(next, "stageReq")) &&
         number("coin") < whole(next, "gold");
}

void Player::openStarChests() {
  for (const json::value& island : table("ConfigQuestStarReward").as_array())
    for (const json::value& mode : island.at("questModeRewards").as_array())
      for (const json::value& chest : mode.at("RewardStarItems").as_array())
        ask(ProtocolIds::CLAIM_STARREWARD, {{"id", chest.at("itemId")}});
}

// Missions

bool Player::isDone(const json::object& mission) {
  enum { IslandOpen = 1030, StageWon = 1060, HeroesOfLevel = 2025, BuildingLevel = 4030 };
  int64_t wanted = whole(mission, "tp4"), first = whole(mission, "tp1");
  switch (whole(mission, "target")) {
    case IslandOpen:
      return nextStage() / 100 % 100 >= first;
    case StageWon:
      return passedStage(*account_, 10'000 + 100 * first + whole(mission, "tp2"));
    case HeroesOfLevel:
      return std::ranges::count_if(account_->list("heros"), [&](const json::value& hero) {
               return hero.at("level").as_int64() >= first;
             }) >= wanted;
    case BuildingLevel:
      return std::ranges::any_of(account_->list("builds"), [&](const json::value& build) {
        return build.at("configId") == first && build.at("level").as_int64() >= wanted;
      });
    default:
      return true;  // he does it as soon as he hears of it
  }
}

void Player::claimMissions() {
  for (const json::value& mission : json::array(account_->list("missions"))) {
    auto* row =
        mission.at("claimed") == false ? findRow("Mission", mission.at("configId").as_int64()) : nullptr;
    // A kind of goal that is new to him is only noted here and its mission claimed in a later call
    // at the earliest: target 2025 adds 2 to goals_ and waits. Kind 1 is there from the start, so
    // its missions can be claimed at once.
    if (!row || goals_.insert(whole(*row, "target") / 1000).second) continue;
    if (isDone(*row))
      ask(ProtocolIds::MISSION_MAIN_REWARD, {{"id", row->at("id")}, {"type", row->at("type")}});
  }
  for (const json::value& companion : table("NPCInfo").as_array())
    ask(ProtocolIds::REQUEST_OBTAIN_NPC, {{"npcId", companion.at("NPCId")}});
}

int Player::stars(int64_t place) const {
  int64_t sum = 0;
  for (const json::value& won : account_->list("stageList")) {
    // Stage 10204 becomes 204, which counts for place 204 as well as for island 204 / 100 = 2.
    int64_t stage = won.at("configId").as_int64() % 10'000;
    if (stage == place || stage / 100 == place) sum += won.at("star").as_int64();
  }
  return int(sum);
}

}  // namespace demo
