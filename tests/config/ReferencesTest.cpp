/*
 * Loads small JSON tables through the config fixture and compares everything that two checkers
 * report about them. FindBrokenReferences looks for ids, list lengths and number lists that do not
 * fit together, FindUnplayable for rows that read well but break the rules of the game. The lists
 * are compared whole, so the order and wording of the messages count, and one finding too many
 * fails a test like one too few.
 */
#include "config/References.h"
#include "ConfigTest.h"

namespace Kiv::Config {
namespace {

class References : public ConfigTest {};

TEST_F(References, NameTableKeyAndMember) {
  config->Load(R"({
    "Items": {"1": {"id": 1, "type": 50, "attrValue": 9}, "2": {"id": 3}},
    "ConfigDrop": {"1": {"id": 1, "showReward": [1, 5], "dropItems": [{"type": 2, "dropItems": [{"dropId": 1}, {"dropId": 4}]}]}},
    "QuestStage": {"1": {"id": 1, "showMonster": "1,x"}},
    "JumpPoint": {"1": {"id": 1}},
    "NPCInfo": [{"NPCId": 1, "accessType": [1], "gameConditionId": [], "jumpId": [1]}]
  })");
  // The findings do not follow the order of the JSON: NPCInfo stands last there but comes before
  // QuestStage here. The drop offers items 1 and 4, so the shown reward 1 passes and 5 does not.
  EXPECT_EQ(
      FindBrokenReferences(*config->config()),
      (List<std::string>{
          "Items[1].attrValue: 9 names no row of ConfigBundle",
          "Items[2].id: 3 stands under another key",
          "ConfigDrop[1].dropItems.dropId: 4 names no row of Items",
          "ConfigDrop[1].showReward: 5 is not in the drop",
          "NPCInfo[0].accessType, gameConditionId: 1 entries beside 0",
          "NPCInfo[0].unlockConditionId: 0 names no row of GameCondition",
          "QuestStage[1].showMonster: \"1,x\" is no list of numbers",
          "JumpPoint[1].conditionId: 0 names no row of GameCondition",
      }));
}

TEST_F(References, NameWhatCannotBePlayed) {
  config->Load(R"({
    "QuestStage": {"1": {"id": 1, "level": 0, "island": 1, "stage": 1, "unlockType": 1},
                   "2": {"id": 2, "level": 0, "island": 3, "stage": 1, "unlockType": 2},
                   "3": {"id": 3, "level": 1, "island": 1, "stage": 1},
                   "4": {"id": 4, "level": 0, "island": 8, "stage": 2}},
    "GameCondition": {"1": {"id": 1, "condition": 10010}, "2": {"id": 2, "condition": 7}},
    "ClanHunting": [{"id": 1}],
    "ClanPrivateHunting": {"1": {"id": 1}},
    "Pagoda": {"1": {"id": 1, "showMonster": [1, 1, 1, 1, 1, 1]}, "2": {"id": 2, "showMonster": [1, 1, 1, 1, 1, 1, 0]},
               "3": {"id": 3}}
  })");
  // Row 3 has level 1 and no part in the chain of level 0, so island 8 is measured against the 3
  // of row 2, although that 3 was itself reported.
  EXPECT_EQ(
      FindUnplayable(*config->config()),
      (List<std::string>{
          "QuestStage[2].island: 3 follows island 1",
          "QuestStage[3].unlockType: 0 opens no island",
          "QuestStage[4].island: 8 follows island 3",
          "QuestStage[4].island: the map ends with island 7",
          "GameCondition[2].condition: 7 is no condition",
          "Pagoda[2].showMonster: 7 monsters, but a floor shows 6",
          "ArenaMap: 0 rows, but the game needs 1",
          "Pagoda: 3 rows, but the game needs 4",
      }));
}

}  // namespace
}  // namespace Kiv::Config
