// What the game says of skills, weapons, places of battle and buildings, against the rules that are played.
#include "battle/logic/Messages.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/data/records.h"
#include "features/heroes/HeroModel.h"
#include "features/home/BuildingRules.h"
#include "features/stages/shared/StageCells.h"
#include "framework/LuaScriptManager.h"
#include "tests/support/client/ClientTest.h"

namespace Kiv {
namespace {

/// "Hits one enemy for 150% attack and burns it for 40% a round." says 150; 0 for no percentage.
double percentIn(const std::string& sentence) {
  size_t end = sentence.find('%');
  if (end == sentence.npos) return 0;
  // Goes back over digits and points to the start of the number. If the sentence begins with it,
  // nothing is found and npos + 1 gives 0. A sign without a number before it makes stod throw.
  size_t begin = sentence.find_last_not_of("0123456789.", end - 1) + 1;
  return std::stod(sentence.substr(begin, end - begin));
}

/// The first change of anybody's health, in percent of the attack of a hero who has this skill beside a plain
/// one. He is wounded, and a friend has fallen.
double firstChange(int skill, int level) {
  // $0 and $1 stand for the skill and its level. The hero has 9000 of 90000 health and the friend
  // 0, so that skills that heal or revive find somebody to work on.
  constexpr const char* setup = R"([{"type": 201, "actors": [
    {"camp": 1, "slot": 1, "wave": 1, "actorType": 1, "inputType": 1, "configId": "a",
     "attrs": {"11": 9000, "12": 1000, "14": 10000, "15": 99}, "initAttrs": {"11": 90000},
     "skills": [{"id": 3001, "cd": 0, "slot": 1, "level": 1}, {"id": $0, "cd": 0, "slot": 2, "level": $1}]},
    {"camp": 1, "slot": 2, "wave": 1, "actorType": 1, "inputType": 1, "configId": "b",
     "attrs": {"11": 0, "12": 0, "15": 98}, "initAttrs": {"11": 90000}},
    {"camp": 2, "slot": 1, "wave": 1, "actorType": 2, "inputType": 2, "configId": "5001",
     "attrs": {"11": 90000, "12": 0, "15": 90}}]}])";
  auto scripts = Utils::LuaScriptManager::Instance();
  std::string said = scripts->SendJsonData(
      replaced(replaced(setup, "$0", std::to_string(skill)), "$1", std::to_string(level)));
  // Each answer names a serial that the next request must give back. Six batches are enough for
  // the skill to have its turn.
  for (int turn = 0; turn < 6; ++turn) {
    JsonValue batch = parseJson(said).value;
    for (const JsonValue& message : member(batch, "msgs").as_array())
      if (read<Battle3::SyncMsgType>(member(message, "type")) == Battle3::SyncMsgType::L2C_SyncHit)
        return std::abs(read<double>(member(message, "val"))) / 10;
    said = scripts->SendJsonData(R"([{"type": 102, "serial": ")" + textOf(member(batch, "serial")) + "\"}]");
  }
  // Nobody's health changed. The caller asks only about skills that promise a percentage, so 0
  // fails there.
  return 0;
}

/// What a line about an upgrade tells of.
double valueOf(const ConfigBuildLevel& level, const std::string& line) {
  if (line == "An hour") return level.produceResource;
  if (line == "Holds") return level.resourceCapacity;
  if (line == "Heroes") return level.heroSlots;
  if (line == "Highest level") return level.heroLvLimit;
  // An unknown line gives -1, so that a new kind of line fails the comparison and has to be added
  // here.
  return line.empty() ? level.rewardExp : -1;
}

struct SentencesTest : ClientTest {};

TEST_F(SentencesTest, TellTheNumbersThatTheBattleUses) {
  launch();
  ASSERT_TRUE(playToHome());
  auto heroes = mvc()->Find<HeroModel>();
  for (const auto& [id, skill] : tables().New_SkillData)
    for (int level : {1, 3}) {
      // The level comes first here, but second in firstChange().
      std::string sentence = heroes->GenerateSkillDescribsion(level, id);
      double told = percentIn(sentence);
      if (told == 0) continue;
      // "50% harder" tells only what is added to a plain hit, so the battle must show 150.
      if (sentence.find("harder") != sentence.npos) told += 100;
      // One point of health is 0.1 percent here, so the tolerance leaves room for rounding by two
      // points.
      EXPECT_NEAR(firstChange(id, level), told, 0.2) << sentence << " Level " << level;
    }
  for (const auto& [id, piece] : tables().ConfigEquipments)
    if (piece->skill != 0) {
      // A weapon tells of its skill as on level 1.
      EXPECT_EQ(percentIn(heroes->GetEquipSkillDesc(*piece)),
                percentIn(heroes->GenerateSkillDescribsion(1, piece->skill)))
          << piece->name;
    }

  // compute_para is a share, and negative where the buff weakens: -0.4 becomes 40, as sentences
  // name no sign.
  auto percentOf = [](const ConfigNewBuffData& buff) { return std::abs(buff.compute_para) * 100; };
  for (const auto& [id, buff] : tables().New_BuffData)
    EXPECT_NEAR(percentIn(format(ToLang(buff->des), buff->desParam)), percentOf(*buff), 0.01) << buff->name;
  for (const auto& place : tables().MonsterHidden) {
    // From the place to its skill and on to the first buff of that skill. The rows are used
    // unchecked, so a place that names a missing one would crash the test.
    int buff = GameConfigMgr::Instance()->FindNewSkillData(place->skillId)->moreover_buff.first();
    EXPECT_NEAR(percentIn(BuffText::Effect(*place)),
                percentOf(*GameConfigMgr::Instance()->FindNewBuffData(buff)), 0.01)
        << place->title;
  }
}

TEST_F(SentencesTest, PromiseWhatTheNextLevelOfABuildingBrings) {
  launch();
  ASSERT_TRUE(playToHome());
  int workers = mvc()->Find<AccountModel>()->GameAccount->workersCount;
  for (const auto& kind : tables().Builds)
    for (const auto& now : kind->levels) {
      std::string place = format("{0} {1}", kind->name, now->level);
      // No level may ask for more workers than the account has at the start.
      EXPECT_LE(now->maxWorkerNum, workers) << place;
      auto next = BuildingRules::NextRow(kind, now->level);
      auto promise = GameConfigMgr::Instance()->FindBuildingUpgradeTextLevel(int(kind->id), now->level);
      // The last level has neither a next row nor a promise; all others need both.
      ASSERT_EQ(bool(promise), bool(next)) << place;
      if (!next) continue;
      for (const auto& line : promise->descs) {
        // An empty current value marks something that only the next level brings, so it counts as
        // 0. That also keeps stod below from an empty text, which would make it throw.
        double had = line->currentParam.empty() ? 0 : valueOf(*now, line->descName);
        if (had != 0) EXPECT_EQ(std::stod(line->currentParam), had) << place << line->descName;
        // nextParam is what is added, not the new total: with 100 now and 20 promised, the next
        // row must hold 120.
        EXPECT_EQ(had + std::stod(line->nextParam), valueOf(*next, line->descName))
            << place << line->descName;
      }
    }
}

TEST_F(SentencesTest, ClearCrystalsUpgradeAllMoonlitEquipment) {
  constexpr int clearCrystal = 11105;
  launch();
  ASSERT_TRUE(playToHome());
  for (const auto& [id, piece] : tables().ConfigEquipments) {
    // Chosen by name, so a new piece called Moonlit is checked without a change here.
    if (!piece->name.starts_with("Moonlit")) continue;
    auto row = GameConfigMgr::Instance()->FindEquipUpgrade(id);
    ASSERT_TRUE(row) << piece->name;
    EXPECT_EQ(row->parents.first()->item2Id, clearCrystal) << piece->name;
    // second is the id of the piece that the upgrade makes. It must be of the same type and
    // equipType with exactly one star more.
    auto better = GameConfigMgr::Instance()->FindEquipment(row->parents.first()->second);
    EXPECT_EQ(std::tuple(better->type, better->equipType, better->star),
              std::tuple(piece->type, piece->equipType, piece->star + 1))
        << piece->name;
  }
}

}  // namespace
}  // namespace Kiv
