// Heroes: those of a new player, new ones, names, and NPC heroes who join. What they learn stands in
// training.cpp.
#include "demo/server/features/heroes.h"

#include <algorithm>

#include "demo/server/features/gm.h"
#include "demo/server/features/progress.h"
#include "demo/server/features/teams.h"
#include "demo/server/features/training.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Builds heroes and companions as JSON records inside the account and tells the player's client
// about them. Starting heroes, HERO_CREATE and enlist share recruit, while giveNpc fills a
// companion's record by itself and keeps it in "npcs" instead of "heros". Making and telling are
// separate steps: recruit and newWear just change the account, then tellNew sends the equipment
// and after it the hero. heroOf searches both lists, so later changes treat both kinds alike, and
// tellOfHero picks the chunk type from the record.
constexpr int firstOfCompanions = int(HeroJobCategory::JOB_NPC_LANCE);  // of the job categories
constexpr int nameless = 701;                                           // as refusals are told
constexpr int womansFace = 2;  // the first of the players' faces for them

// Records

json::object& recruit(Account& account, World& world, const Recruit& one) {
  // The id is drawn before the record exists, because each piece of equipment stores it as its
  // ownerHero.
  std::string id = world.newId();
  json::array worn;  // weapon, helmet, body, gloves and shoes of the first grade
  // Config ids follow from the category: category 4 wears 4011 to 4015, one id for each position.
  // The order of this loop is also the order inside equipmentIds.
  for (int position = 0; position < 5; ++position)
    worn.push_back(newWear(account, world, one.category * 1000 + 11 + position, id));
  json::object hero{
      {"id", id},
      {"accountId", account.data["accountId"]},
      {"name", one.name},
      {"mainWeapon", one.category},
      {"jobCategory", one.category},
      {"job", one.job},
      {"level", 1},
      {"exp", 0},
      {"gender", one.gender},
      {"str", 10},
      {"dex", 10},
      {"intelligence", 10},
      {"face", one.face},
      {"skin", one.skin},
      {"hair", one.hair},
      {"hairColor", one.hairColor},
      {"eye", one.eye},
      {"eyeColor", one.eyeColor},
      {"equipmentIds", worn},
      {"clothesIds", json::array{"", "", "", "", ""}},
      {"weaponProficiencies", json::array()}};
  // Training is set up while the hero is still a local object; the move below leaves that object
  // empty, so nothing may use it afterwards.
  beginTraining(account, hero);
  json::array& heroes = account.list("heros");
  heroes.push_back(std::move(hero));
  // The reference points into the "heros" array and can dangle once another hero is added. Callers
  // copy what they need beyond that.
  return heroes.back().as_object();
}

/// Pieces first: whoever joins finds what he wears.
void tellNew(Call& call, const json::object& hero) {
  // Equipment is found by its owner and not through equipmentIds, so whatever carries this hero's
  // id is sent.
  for (const json::value& piece : call.account().list("equipments"))
    if (piece.at("ownerHero") == hero.at("id"))
      call.sync(ChunkType::CHUNK_TYPE_EQUIP, ChunkOp::CHUNK_OPERATION_ADD, piece);
  tellOfHero(call, hero, ChunkOp::CHUNK_OPERATION_ADD);
}

// Used for new heroes and for renaming. Trimming comes first, so a name made of nothing but spaces
// counts as empty and is refused as nameless.
std::string nameFrom(Call& call) {
  std::string name(engine::trimmed(call.text("name")));  // phones end a word with a space
  if (name.empty()) throw Refusal{nameless};
  // The limit counts bytes, so a name with multi-byte characters reaches it with fewer than 64
  // letters.
  if (name.size() > 64) throw Refusal{badRequest};
  return name;
}

// A new player's heroes, in all his teams

const NewAccount firstHeroes{[](Account& account, World& world) {
  // Name, category, job and gender; the looks keep their defaults until the loop changes some. The
  // jobs obey the same rule that HERO_CREATE checks, category * 3 - 2: category 6 has job 16.
  const Recruit recruits[] = {{"Aldo", 4, 10, 1}, {"Mirin", 1, 1, 2}, {"Fenn", 6, 16, 1}, {"Sela", 8, 22, 2}};
  int slot = 0;
  for (Recruit one : recruits) {
    // Slots start at 1 because of the prefix increment. The same number picks hair and colours, so
    // the four heroes look different.
    one.hair = one.hairColor = one.eyeColor = ++slot;
    // The id is copied out of the record, so it stays usable when the next recruit makes the list
    // grow.
    json::value id = recruit(account, world, one).at("id");
    for (const char* team : {"pvePos", "pvpAttackPos", "pvpGuardPos", "clanPos"})
      account.list(team).push_back({{"slotIndex", slot}, {"heroId", id}, {"roleType", 1}});
  }
}};

// Requests

const Answer create{
    ProtocolIds::HERO_CREATE, [](Call& call) {
      Account& account = call.account();
      // Companions live in "npcs" and take up none of the castle's hero slots.
      if (int64_t(account.list("heros").size()) >= whole(castleRow(account), "heroSlots"))
        throw Refusal{notEnough};
      Recruit one{nameFrom(call), call.number("jobCategory"), call.number("job"), call.number("gender")};
      // A new hero starts in the first job of his category: for category 4 that is 10, and 11 or
      // 12 are refused. Companion categories are kept for giveNpc, and the category needs a row in
      // HeroLevels.
      if (one.category >= firstOfCompanions || one.job != one.category * 3 - 2 ||
          !findRow("HeroLevels", one.category))
        throw Refusal{badRequest};
      one.face = call.number("faceShapeId");
      one.skin = call.number("skinColorId");
      one.hair = call.number("hairId");
      one.hairColor = call.number("hairColorId");
      one.eye = call.number("eyeId");
      one.eyeColor = call.number("eyeColorId");
      // This has to come before recruit, which puts the hero into the list and so would make this
      // test fail for the first one too.
      if (account.list("heros").empty()) {  // the player goes by his name until he chooses one
        account.data["name"] = one.name;
        if (CharacterGender(one.gender) == CharacterGender::FEMALE) account.data["icon"] = womansFace;
        call.syncBasic();
      }
      // A copy, so the steps below don't depend on a reference into the list.
      json::object hero = recruit(account, call.world, one);
      tellNew(call, hero);
      if (account.list("pvePos").empty()) {  // he goes straight into battle
        json::object place{{"slotIndex", 1}, {"heroId", hero.at("id")}, {"roleType", 1}};
        keepStageTeam(call, {place});
      }
      return json::value();
    }};

const Answer rename{
    ProtocolIds::HERO_CHANGE_NAME, [](Call& call) {
      // heroOf finds companions too, so they can be renamed in the same way.
      json::object& hero = heroOf(call, call.text("id"));
      hero["name"] = nameFrom(call);
      tellOfHero(call, hero);
      return json::value();
    }};

bool hasNpc(Account& account, int64_t npc) {
  return std::ranges::any_of(account.list("npcs"), [&](auto& one) { return one.at("npcId") == npc; });
}

// Scans the table for its NPCId column. An unknown id ends in a refusal, so callers get a valid
// row without a null check.
const json::object& npcRow(int64_t npc) {
  for (const json::value& each : table("NPCInfo").as_array())
    if (each.at("NPCId") == npc) return each.as_object();
  throw Refusal{badRequest};
}

/// Of the kinds that the routes to NPC heroes have.
bool meets(Account& account, int64_t conditionId) {
  using enum MissionTarget;
  const json::object& row = *findRow("GameCondition", conditionId);
  switch (MissionTarget(whole(row, "condition"))) {
    case MISSION_TARGET_PVE_STAGE_STARS:
      // Stage ids are put together from chapter-like parts: p1 = 3 and p2 = 7 give 10000 + 300 + 7
      // = 10307.
      return passedStage(account, 10'000 + whole(row, "p1") * 100 + whole(row, "p2"));
    case MISSION_TARGET_ACCOUNT_LV:
      return account.number("level") >= whole(row, "p4");
    case MISSION_TARGET_CLIAM_MISSION:
      return std::ranges::any_of(account.list("missions"), [&](const json::value& mission) {
        return mission.at("configId") == row.at("p1") && mission.at("claimed") == true;
      });
    // A kind that isn't handled above counts as unmet, so a route that needs it stays closed.
    default:
      return false;
  }
}

const Answer obtainNpc{
    ProtocolIds::REQUEST_OBTAIN_NPC, [](Call& call) {
      // All conditions of the companion must hold, and an empty list lets him join at once.
      // Whether he has joined already is left to giveNpc.
      for (const json::value& condition : npcRow(call.number("npcId")).at("gameConditionId").as_array())
        if (!meets(call.account(), condition.as_int64())) throw Refusal{badRequest};
      giveNpc(call, call.number("npcId"));
      return json::value();
    }};

// For developers

/// 0 stands for all.
json::value giveNpcs(Call& call) {
  if (call.number("p1") != 0) {
    giveNpc(call, call.number("p1"));
    return {};
  }
  // Those who have joined are skipped here, because giveNpc would refuse them and so end the loop
  // before the rest had joined.
  for (const json::value& row : table("NPCInfo").as_array())
    if (int64_t npc = row.at("NPCId").as_int64(); !hasNpc(call.account(), npc)) giveNpc(call, npc);
  return {};
}

const GmCommand npcCommand{GmCommand::GiveNpc, giveNpcs};

}  // namespace

json::object& enlist(Account& account, World& world, const Recruit& one, int64_t level) {
  json::object& hero = recruit(account, world, one);
  // The level is set before expToNext gets the record, so that totalExp is worked out for this
  // level and not for level 1.
  hero["level"] = level;
  hero["totalExp"] = expToNext(hero);
  return hero;
}

void giveNpc(Call& call, int64_t npc) {
  Account& account = call.account();
  // Unknown and repeated companions are refused before an id is drawn or a weapon is made.
  const json::object& row = npcRow(npc);
  if (hasNpc(account, npc)) throw Refusal{badRequest};
  std::string id = call.world.newId();
  // Three jobs in a row belong to one category, and the integer division finds it: jobs 10, 11 and
  // 12 all give 4.
  int64_t job = whole(row, "jobId"), category = (job - 1) / 3 + 1;
  json::array skills;
  // The second argument is the place of the skill, counted from 1, taken from the size before the
  // push.
  for (const json::value& each : row.at("skillId").as_array())
    skills.push_back(skill(each.as_int64(), int64_t(skills.size()) + 1));
  // The weapon is made first because the record below needs its id. It is his one piece of
  // equipment; the other four places stay empty.
  json::value weapon = newWear(account, call.world, whole(row, "defaultWeapon"), id);
  constexpr int companionLooks = 100;  // his face is a whole portrait, eyes and hair are blank
  json::array& joined = account.list("npcs");
  joined.push_back(
      {{"id", id},
       {"npcId", npc},
       {"name", row.at("name")},
       {"mainWeapon", category},
       {"jobCategory", category},
       {"job", job},
       {"level", levelOfTeam(account)},
       {"exp", 0},
       {"gender", row.at("gender")},
       {"face", companionLooks + npc},
       {"eye", companionLooks},
       {"hair", companionLooks},
       {"equipmentIds", json::array{weapon, "", "", "", ""}},
       {"clothesIds", json::array{"", "", "", "", ""}},
       {"unlockSkills", skills},
       {"skills", skills},
       {"pvpAttackSkills", skills},
       {"pvpGuardSkills", skills},
       {"weaponProficiencies", json::array()}});
  json::object& hero = joined.back().as_object();
  hero["totalExp"] = expToNext(hero);
  tellNew(call, hero);
}

json::object& heroOf(Call& call, std::string_view id) {
  // Heroes are searched first, then companions. The result is a reference into the account, so
  // changes to it are kept at once.
  auto* hero = call.account().find("heros", id);
  if (!hero) hero = call.account().find("npcs", id);
  if (!hero) throw Refusal{badRequest};
  return *hero;
}

const json::object& castleRow(Account& account) {
  constexpr int castle = int(BUILD_CATEGORY::CASTLE);
  // Without a castle, or with one still at level 0, the limits of level 1 apply.
  int64_t level = 1;
  for (const json::value& build : account.list("builds"))
    if (build.at("configId") == castle) level = std::max<int64_t>(1, build.at("level").as_int64());
  return entryOfLevel(findRow("Builds", castle)->at("levels"), level);
}

// Adds to "equipments" and links the piece to its wearer by ownerHero alone. The caller must put
// the returned id into the hero's equipmentIds himself.
json::value newWear(Account& account, World& world, int64_t configId, const std::string& hero) {
  std::string id = world.newId();
  account.list("equipments")
      .push_back(
          {{"id", id},
           {"configId", configId},
           {"enhanceLevel", 0},
           {"affixAttrs", json::array()},
           {"sockets", json::array()},
           {"forEquip", true},
           {"ownerHero", hero}});
  return json::value(id);
}

void tellOfHero(Call& call, const json::object& hero, ChunkOp op) {
  // Companion records carry an npcId and those of recruit don't, so the presence of that key
  // decides the chunk type.
  call.sync(hero.contains("npcId") ? ChunkType::CHUNK_TYPE_NPC : ChunkType::CHUNK_TYPE_HERO, op, hero);
}

}  // namespace demo
