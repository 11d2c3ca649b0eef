/*
 * Checks how heroes, monsters and summoned gods turn a record and the config tables into final
 * attributes and skills. The fixture loads the small tables below and reads a new hero for each
 * test. An info computes its numbers when it is made and again at Refresh, so a test that changes
 * the record has to refresh before it looks. A god also draws on the HeroInfo of its summoner.
 */
#include "config/GameConfigMgr.h"
#include "core/Actors.h"
#include "engine/data.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

// Kinds of attributes: 1 primary, 2 flat, 3 percent, 10 bound, 11 state.
constexpr auto smallTables = R"({
  "ConfigAttrNames": {
    "1": {"id": 1, "type": 1}, "11": {"id": 11, "type": 2}, "12": {"id": 12, "type": 2},
    "13": {"id": 13, "type": 2}, "14": {"id": 14, "type": 2}, "15": {"id": 15, "type": 2},
    "16": {"id": 16, "type": 2}, "17": {"id": 17, "type": 2}, "18": {"id": 18, "type": 2},
    "20": {"id": 20, "type": 2}, "101": {"id": 101, "type": 10, "bind": 11}, "300": {"id": 300, "type": 11},
    "1011": {"id": 1011, "type": 3}, "1012": {"id": 1012, "type": 3}, "1013": {"id": 1013, "type": 3},
    "1015": {"id": 1015, "type": 3}, "2": {"id": 2, "type": 1}, "3": {"id": 3, "type": 1}},
  "HeroLevels": {"1": {"id": 1, "levels": [
    {"maxHp": 900, "attack": 150}, {"maxHp": 1000, "attack": 200, "armor": 30, "crit": 100}]}},
  "ConfigEquipments": {
    "100": {"id": 100, "type": 11, "attack": 90, "attackPercent": 1500}, "101": {"id": 101, "type": 12, "maxHp": 50},
    "102": {"id": 102, "type": 13}, "103": {"id": 103, "type": 14}},
  "EquipGroups": [{"id": 1, "items": [100, 101, 102, 103], "properties": [
    {"num": 2, "effects": [{"effectId": 13, "type": 1, "attrValue": 7}, {"effectId": 11, "type": 3, "attrValue": 999}]},
    {"num": 4, "effects": [{"effectId": 13, "type": 1, "attrValue": 1000}]}]}],
  "Enhances": [{"equip": 100, "maxEnhanceLevel": 5, "attrs": [{"minLevel": 1, "maxLevel": 5, "attack": 5}]}],
  "Items": {"7": {"id": 7, "type": 36, "attr": 15, "attrValue": 4}, "8": {"id": 8, "type": 37, "attr": 15, "attrValue": 99}},
  "SkillUpgrade": {"a": {"id": "a", "abilityId": 5, "skillEnhanceLevel": 1, "type": 1, "val1": 11, "val2": 25},
                   "b": {"id": "b", "abilityId": 5, "skillEnhanceLevel": 2, "type": 2, "val1": 11, "val2": 500}},
  "ConfigMonsterShape": {"30": {"id": 30, "name": "Imp", "maxHp": 800, "attack": 12, "equipType": 3, "element": 500,
                                "skills": [{"skill": 91, "skillLv": 2}, {"skill": 92, "skillLv": 3}]},
                         "31": {"id": 31, "maxHp": 10}},
  "SummonGods": {"30": {"id": 30, "levels": [{"maxHp": 40, "crit": 5, "speed": 9, "attrPer": 3000}]}}
})";

// Level 2 selects the second entry of HeroLevels. Skill 5 has learned upgrades 1, 2 and 9: the
// first adds 25 to attribute 11, health, the second is of another type and adds nothing to it, and
// 9 has no row.
constexpr auto samurai = R"({
  "id": "h1", "name": "Aldo", "jobCategory": 1, "level": 2,
  "skills": [{"id": 1, "canUse": true, "equipPos": 1}, {"id": 2, "canUse": true, "equipPos": 3},
             {"id": 3, "canUse": true, "equipPos": 2}, {"id": 4, "equipPos": 5}],
  "unlockSkills": [{"id": 5, "enhanceLevelList": [1, 2, 9]}, {"id": 6}]})";

struct ActorsTest : FrameworkTest {
  ActorsTest() { GameConfigMgr::Instance()->Load(smallTables); }

  Ref<DAOHero> hero = read<Ref<DAOHero>>(samurai);

  // Makes five slots and fills them from the front. More than five pieces would run past the end
  // of the list.
  void wear(std::initializer_list<const char*> pieces) {
    hero->equipments = List<Ref<DAOEquipment>>::filled(5);
    int slot = 0;
    for (const char* piece : pieces) hero->equipments[slot++] = read<Ref<DAOEquipment>>(piece);
  }
};

TEST_F(ActorsTest, AHeroIsAsStrongAsHisLevelAndGear) {
  auto info = make<HeroInfo>(hero);
  EXPECT_EQ(info->Hp(), 1000 + 25) << "the level and a learned upgrade";
  EXPECT_EQ(info->Attack(), 200);
  EXPECT_EQ(info->CurrentHp(), 1025) << "bound to the full health";
  EXPECT_EQ(info->WeaponAction(), EquipWeaponType::NONE);

  // Five slots without a piece already give the hero his sword, while a record with no equipment
  // at all gave NONE.
  wear({});
  info->Refresh();
  EXPECT_EQ(info->WeaponAction(), EquipWeaponType::SWORD);
  EXPECT_TRUE(info->IsShortAttack());

  // The sword gives 90 and twice 5; its 15% raise the 200 of the level alone. An affix adds 3, a rune speed.
  wear({R"({"id": "e1", "configId": 100, "enhanceLevel": 2, "affixAttrs": [{"id": 12, "value": 3}],
            "sockets": [{"item": 7}, {"item": 8}, {"item": 0}]})",
        R"({"id": "e2", "configId": 101})"});
  info->Refresh();
  // Percentages are in ten-thousandths, so 1500 is 15%. Taken from the whole 303 instead of the
  // level's 200, it would give 45.
  EXPECT_EQ(info->Attack(), 200 + 100 + 3 + 30);
  EXPECT_EQ(info->Hp(), 1000 + 50 + 25);
  // Of the three sockets just item 7 counts: item 8 is of another type, so its 99 is left out, and
  // 0 is an empty socket.
  EXPECT_EQ(info->Speed(), 4);
  // Pieces 100 and 101 reach the step for two. Its effect of type 3 does not add 999 to the
  // health, and the 1000 of the second step needs four pieces.
  EXPECT_EQ(info->Armor(), 30 + 7) << "two pieces of the set";
  EXPECT_EQ(info->EquipGroupProperties().size(), 1);

  DAOEquipment better;
  better.configId = 100;
  better.enhanceLevel = 9;
  // Copy replaces the whole content, so the affix and the rune go too. Enhance level 9 is cut to
  // 5, which gives 5 times 5.
  hero->equipments[0]->Copy(better);
  info->Refresh();
  EXPECT_EQ(info->Attack(), 200 + 90 + 25 + 30) << "at most five steps count";
  int attack = info->Attack();
  // A refresh has to start from nothing, or the gear would be added a second time.
  info->Refresh();
  EXPECT_EQ(info->Attack(), attack);
}

TEST_F(ActorsTest, PiecesGoWithTheirComputedAttributes) {
  wear({R"({"configId": 100})"});
  Weak<DAOEquipment> sword = hero->equipments[0];
  EXPECT_EQ(make<HeroInfo>(hero)->Equipments()[0]->Equipment(), hero->equipments[0]);
  // The hero held the last reference to the sword. If the computed attributes and their piece kept
  // each other alive, the weak reference would still find it.
  hero = nullptr;
  EXPECT_FALSE(sword);
}

TEST_F(ActorsTest, AnotherHeroBringsHisOwnSkillsAndLevel) {
  auto info = make<HeroInfo>(hero);
  std::vector<int> ids;
  for (auto& skill : info->GetSkills(true)) ids.push_back(skill->SkillId);
  // The skills come by falling equipPos, 3, 2 and 1. Skill 4 has a place but not canUse, so it is
  // left out.
  EXPECT_EQ(ids, (std::vector{2, 3, 1}));
  info->Refresh(read<Ref<DAOHero>>(R"({"jobCategory": 1, "level": 1})"));
  EXPECT_TRUE(info->GetSkills(true).empty());
  EXPECT_EQ(info->Attack(), 150);
  info->Refresh(read<Ref<DAOHero>>(R"({"jobCategory": 1, "level": 77})"));
  // A level without a row gives 0 and one complaint, and nothing of the former 150 stays behind.
  EXPECT_EQ(info->Attack(), 0);
  EXPECT_EQ(complaints("no level 77"), 1);
}

TEST_F(ActorsTest, MonstersAndGods) {
  auto config = GameConfigMgr::Instance();
  auto imp = make<MonsterInfo>(config->FindMonsterShapeById(30), "m1");
  EXPECT_EQ(imp->Hp(), 800);
  EXPECT_EQ(imp->WeaponAction(), EquipWeaponType::WAND);
  EXPECT_EQ(imp->Element, ElementName::FIRE);
  EXPECT_EQ(imp->GetSkills()[1]->Slot, 1);
  EXPECT_EQ(make<MonsterInfo>(config->FindMonsterShapeById(31), "m2")->Job, HeroJobCategory::NONE);

  auto record = make<DAOGod>();
  record->configId = 30;
  record->level = 1;
  // The god's skills are bare ids. Their levels come from the monster shape with the god's
  // configId, 30, where skill 92 has level 3.
  record->skills = {92, 50, 91};
  auto god = make<SummonGodInfo>(record, make<HeroInfo>(hero));
  EXPECT_EQ(god->Hp(), 1025 + 40) << "the whole health of its summoner";
  // An attrPer of 3000 passes on 30% of the hero's 100, added to the god's own 5.
  EXPECT_EQ(god->Crit(), 5 + 30) << "but a share of the rest";
  EXPECT_EQ(god->Speed(), 9);
  EXPECT_EQ(god->GetId(), "h1");
  EXPECT_EQ(god->GetSkills()[0]->SkillLevel, 3);
  record->level = 2;
  god->Refresh();
  // Without a row for its level the god gets nothing from its summoner either, not even the 1025
  // health.
  EXPECT_EQ(god->Hp(), 0);
  EXPECT_EQ(complaints("god 30 has no level 2"), 1);
}

TEST_F(ActorsTest, HealthStaysBetweenNothingAndFull) {
  auto imp = make<MonsterInfo>(GameConfigMgr::Instance()->FindMonsterShapeById(30), "m1");
  // 700 + 500 is cut to the full 800, and 800 - 900 to 0.
  imp->SetFinalAttrValue(AttributeName::CurrentHp, 700);
  imp->AppendFinalAttribute(AttributeName::CurrentHp, 500);
  EXPECT_EQ(imp->CurrentHp(), 800);
  imp->AppendFinalAttribute(AttributeName::CurrentHp, -900);
  EXPECT_EQ(imp->CurrentHp(), 0);

  // A status is noted as present and not summed, so its value stays 0 even after two calls.
  imp->Append(AttributeName::STATUS_CONFUSION, 1);
  imp->Append(AttributeName::STATUS_CONFUSION, 1);
  EXPECT_TRUE(imp->IsExistStatus(AttributeName::STATUS_CONFUSION));
  EXPECT_EQ(imp->GetAttrValue(AttributeName::STATUS_CONFUSION), 0);
  imp->Append(AttributeName::Puzzle, 3);
  EXPECT_EQ(complaints("206 3"), 1) << "the table does not know it";

  // From 101, 102 and 109 it is 90 down to the original, but 200 leads to 20. Numbers outside,
  // such as 99 and 1000, have no original and give 0.
  for (auto [current, original] : {std::pair{101, 11}, {102, 12}, {200, 20}, {109, 19}, {99, 0}, {1000, 0}})
    EXPECT_EQ(int(ActorInfo::GetOriginalAttribute(AttributeName(current))), original);
}

}  // namespace
}  // namespace Kiv
