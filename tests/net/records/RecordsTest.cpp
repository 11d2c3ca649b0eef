/*
 * Checks how server records are read from JSON, how they are merged and copied, and what they
 * derive from the configuration tables. The fixture loads one small set of tables, and records
 * find their rows in it by configId. Tests either read a record from text or build it by hand,
 * then ask its methods. Several rows are left out or have gaps on purpose of the cases: equipment
 * 101 has no enhancement, 103 has nothing else, and 999 is nowhere.
 */
#include "config/GameConfigMgr.h"
#include "engine/data.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"
#include "net/records/Account.h"
#include "net/records/ArenaTopics.h"
#include "net/records/Clans.h"
#include "net/records/ClimbingTower.h"
#include "net/records/Mails.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

constexpr auto smallTables = R"({
  "Items": {"7": {"id": 7, "type": 36}},
  "ConfigEquipments": {
    "100": {"id": 100, "type": 11, "star": 3, "attack": 120, "crit": 5, "speed": -1, "coinSellValue": 5},
    "101": {"id": 101, "type": 12, "armor": 9, "coinSellValue": 3}},
  "EquipGroups": [{"id": 1, "items": [100, 102]}],
  "Enhances": [{"equip": 100, "maxEnhanceLevel": 8, "attrs": [
    {"minLevel": 1, "maxLevel": 5, "attack": 10}, {"minLevel": 6, "maxLevel": 10, "attack": 20}]},
    {"equip": 103, "maxEnhanceLevel": 8, "attrs": [
    {"minLevel": 3, "maxLevel": 4, "attack": 10}, {"minLevel": 7, "maxLevel": 9, "attack": 20}]}],
  "SummonGods": {"3": {"id": 3, "levels": [{"maxHp": 1}, {"maxHp": 50, "speed": 4}]}},
  "DayMission": [{"infos": [{"id": 11}]}],
  "Mission": {"11": {"id": 11}},
  "SevenDayMission": [{"id": 5, "levels": [{"p1": 1}, {"p1": 2}, {"p1": 3}]}],
  "PlayerAvatar": {"2": {"id": 2, "icon": "knight"}}
})";

struct RecordsTest : FrameworkTest {
  RecordsTest() { GameConfigMgr::Instance()->Load(smallTables); }

  // Makes equipment with an id derived from its row, so two pieces of the same row also share
  // their id, such as "e100".
  static Ref<DAOEquipment> piece(int configId, int enhanceLevel = 0) {
    auto made = make<DAOEquipment>();
    made->id = "e" + std::to_string(configId);
    made->configId = configId;
    made->enhanceLevel = enhanceLevel;
    return made;
  }
};

TEST_F(RecordsTest, EnumerationsComeByNumberOrByName) {
  auto hero = read<Ref<DAOHero>>(R"({"job": "WARRIOR", "gender": 2, "jobCategory": "JOB_WITCH"})");
  EXPECT_EQ(hero->job, HeroJob::WARRIOR);
  EXPECT_EQ(hero->gender, CharacterGender::FEMALE);
  EXPECT_EQ(read<Ref<DAOMail>>(R"({"status": "UNREAD"})")->status, MailStatus::UNREAD);

  auto isRecord = [](const ClassInfo* type) { return type->name.find(".Dao.") != std::string::npos; };
  // Goes through the enum members of all record classes, so a new record is covered without a
  // change here. A name of "1" for the value 1 means that the enumeration has no names registered,
  // and replies that use names could not be read.
  for (const ClassInfo* type : allClasses())
    for (const Member& member : type->members) {
      if (!isRecord(type) || !member.type->enumType) continue;
      EXPECT_NE(enumName(*member.type->enumType, 1), "1")
          << type->name << "." << member.name << " has no names";
    }
}

TEST_F(RecordsTest, ALoginReplyIsReadWhole) {
  // The reply mixes what a reader has to bear: a number written as text, a null, an unknown key,
  // lists with missing fields, and both spellings "ConfigId" and "configId".
  auto account = read<Ref<DAOGameAccount>>(R"({
    "uuid": "u-1", "level": "12", "coin": 34, "name": null, "somethingNew": {"a": 1},
    "heros": [{"id": "h1", "jobCategory": 3, "equipmentIds": ["e1", ""], "skills": [{"id": 9}]}],
    "npcs": [{"id": "n1", "npcId": 4, "bIsHero": true}],
    "equipments": [{"id": "e1", "ConfigId": 100, "affixAttrs": [{"id": 12, "value": 3}]}, {"configId": 101}],
    "smiths": [{"timeAt": "2023-11-15 06:13:20"}],
    "flags": {"loginDays": 3, "pveWin": [[[1, 2]], []], "pveStageFlags": [{"configId": 1, "winCount": 2}]},
    "dayFlags": {"vipDailyReward": true},
    "workers": [{"resuorceType": 9, "workersNum": 2}],
    "pvePos": [{"slotIndex": 1, "heroId": "h1", "roleType": 1}]})");
  EXPECT_EQ(account->uuid, "u-1");
  EXPECT_EQ(account->level, 12);
  // The reply gives no level for the skill, so this is the default of 1, not 0.
  EXPECT_EQ(account->heros[0]->skills[0]->level, 1);
  EXPECT_EQ(account->heros[0]->jobCategory, HeroJobCategory::JOB_WITCH);
  // The reply says true, yet the flag stays false: it is not taken from the server.
  EXPECT_FALSE(account->npcs[0]->bIsHero);
  EXPECT_EQ(account->equipments[0]->configId, 100);
  EXPECT_EQ(account->equipments[1]->configId, 101);
  EXPECT_EQ(account->equipments[0]->affixAttrs[0]->id, AttributeName::Atk);
  EXPECT_EQ(account->smiths[0]->timeAt, DateTime(2023, 11, 15, 6, 13, 20));
  EXPECT_EQ(account->flags->loginDays, 3);
  EXPECT_EQ(account->flags->pveWin[0][0][1], 2);
  EXPECT_TRUE(account->dayFlags->vipDailyReward);
  EXPECT_EQ(account->workers[0]->workersNum, 2);
  EXPECT_EQ(account->pvePos[0]->roleType, ActorType::Hero);
  EXPECT_TRUE(account->god.empty());

  account->energySelfRecoveryTime = 5;
  // Merges a chunk that has only the base part of an account. Level goes from 12 to 13 and coin
  // falls from 34 to 0, while uuid, the recovery time and the lists keep their values, even where
  // the chunk names another.
  account->Update(
      *read<Ref<DAOGameAccountBase>>(R"({"uuid": "other", "level": 13, "energySelfRecoveryTime": 9})"));
  EXPECT_EQ(account->level, 13);
  EXPECT_EQ(account->coin, 0);  // what a chunk leaves out is 0
  EXPECT_EQ(account->uuid, "u-1");
  EXPECT_EQ(account->energySelfRecoveryTime, 5);
  EXPECT_EQ(account->heros.size(), 1);
}

TEST_F(RecordsTest, OtherRecordsAreReadByTheirNames) {
  // Five thousand million does not fit into 32 bits, so hp has to be a 64-bit number.
  auto boss = read<Ref<DAOClanBossData>>(R"({"id": 3, "hp": 5000000000, "feedData": {"a": 1, "b": 2}})");
  EXPECT_EQ(boss->hp, 5'000'000'000);
  EXPECT_EQ(boss->feedData["b"], 2);
  auto clan = read<Ref<DAOClanHallVo>>(R"({"recruitCondition": {"type": 1, "condition": 30}})");
  EXPECT_EQ(clan->recruitCondition->type, ClanRecruitConditionType::LEVEL_CONDITION);
  auto tower = read<Ref<DAOClimbingTowerData>>(R"({"buffs": [1, 2], "heroList": [{"hp": 0.25}]})");
  EXPECT_EQ(tower->heroList[0]->hp, 0.25);
  EXPECT_FALSE(tower->notReceivedBuff);
  auto topic = read<Ref<DAOTopicTeam>>(R"({"topic": "t", "team": [{"id": "h"}], "god": {"configId": 3}})");
  EXPECT_EQ(topic->god->configId, 3);
}

TEST_F(RecordsTest, EquipmentKnowsItsRows) {
  auto sword = piece(100);
  EXPECT_EQ(sword->Category(), GlobalCategory::WEAPON);
  EXPECT_EQ(sword->Star(), 3);
  // Two attributes, attack and crit: the speed of -1 in the row is not listed, nor are columns
  // such as the price.
  ASSERT_EQ(sword->FixedAttrs().size(), 2);
  EXPECT_EQ(sword->FixedAttrs()[0]->value, 120);
  EXPECT_EQ(sword->FixedAttrs()[1]->id, AttributeName::Crit);

  // The rows were already looked up for 100, so Copy must not leave the old ones behind. After it,
  // category and attributes come from row 101.
  sword->Copy(*piece(101, 2));  // an update that makes another piece of it
  EXPECT_EQ(sword->Category(), GlobalCategory::HELMET);
  EXPECT_EQ(sword->FixedAttrs()[0]->id, AttributeName::Armor);
  // There is no enhancement row for 101; Enhance still returns an object, with a highest level of
  // 0, so callers can read it without a check.
  EXPECT_EQ(sword->Enhance()->maxEnhanceLevel, 0);
  // Equal although this piece was made with enhancement level 0 and the copied one with 2.
  EXPECT_TRUE(sword->Equals(*piece(101)));

  auto unknown = piece(999);
  EXPECT_EQ(unknown->Category(), GlobalCategory::NONE);
  EXPECT_EQ(unknown->SalePrice(), 0);
  EXPECT_TRUE(unknown->FixedAttrs().empty());

  auto item = make<DAOItem>();
  item->configId = 7;
  EXPECT_EQ(item->Category(), GlobalCategory::RUNE_ATTR);
  // Copying from a record of another kind leaves the item as it was: configId stays 7 and does not
  // become 101.
  item->Copy(*sword);
  EXPECT_EQ(item->configId, 7);
}

TEST_F(RecordsTest, AClosedSocketLeavesTheOthersTheirNumbers) {
  auto piece =
      read<Ref<DAOEquipment>>(R"({"sockets": [null, {"item": 7}], "affixAttrs": [null, {"id": 1}]})");
  // In sockets the position is the number of the socket, so a null has to keep its place; dropping
  // it would move item 7 from socket 1 to socket 0. In affixAttrs nulls are dropped.
  ASSERT_EQ(piece->sockets.size(), 2);
  EXPECT_FALSE(piece->sockets[0]);
  EXPECT_EQ(piece->sockets[1]->item, 7);
  EXPECT_EQ(piece->affixAttrs.size(), 1) << "they have no numbers";
}

TEST_F(RecordsTest, EnhancingAddsByBands) {
  struct Case {
    int configId, level, attack;
  };
  // Each level adds the attack of the band it lies in. For 100, level 7 is 5 x 10 + 2 x 20 = 90,
  // and level 50 is cut to the highest level 8, 50 + 3 x 20 = 110. For 103, level 6 counts only
  // levels 3 and 4, 2 x 10 = 20, because 5 and 6 lie in no band.
  for (auto [configId, level, attack] :
       {Case{100, 0, 0},
        {100, 1, 10},
        {100, 5, 50},
        {100, 7, 90},
        {100, 8, 110},
        {100, 50, 110},
        {101, 5, 0},
        {103, 2, 0},  // below its first band
        {103, 6, 20}})
    EXPECT_EQ(piece(configId)->GetAttrEnhanceAdd(level, AttributeName::Atk), attack)
        << configId << " " << level;
  // At level 1 the prices 5 and 3 become 7.5 and 4.5. Halves go to the even neighbour, so 8 and 4;
  // rounding halves up would give 5 for the second.
  EXPECT_EQ(piece(100, 1)->SalePrice(), 8);  // 7.5
  EXPECT_EQ(piece(101, 1)->SalePrice(), 4);  // 4.5
}

TEST_F(RecordsTest, ThingsExpireByTheServersClock) {
  SyncServerTime(1'000'000);
  struct Case {
    int type;
    int64_t at;
    bool expired;
    int64_t left;
  };
  // Type 0 does not expire, even with a time long past. Types 1 and 2 expire at the very
  // millisecond of their time, but only type 1 reports what is left, here 1000. Type 3 counts as
  // expired although its time is still to come.
  for (auto [type, at, expired, left] :
       {Case{0, 5, false, 0},
        {1, 1'000'000, true, 0},
        {1, 1'001'000, false, 1000},
        {2, 1'000'000, true, 0},
        {2, 1'001'000, false, 0},
        {3, 9'999'999, true, 0}}) {
    DAOItem item;
    item.expireType = type;
    item.expireTime = at;
    // Starts at -1, so a 0 afterwards proves that OutOfDate has written the value in every case.
    int64_t shown = -1;
    EXPECT_EQ(item.OutOfDate(shown), expired) << type << " " << at;
    EXPECT_EQ(shown, left) << type << " " << at;
  }
  clock.sleep(2.5);
  // The server's time goes on with the test clock: 2.5 seconds add 2500 to the million set above.
  EXPECT_EQ(ServerTimeMills(), 1'002'500);

  DAOGod god;
  EXPECT_FALSE(god.isCd());
  // One millisecond ahead of the server's time is enough to be on cooldown.
  god.time = 1'002'501;
  EXPECT_TRUE(god.isCd());
  god.configId = 3;
  // Levels count from 0, so level 1 is the second entry with 50 hit points. Level 2 is past the
  // end and gives 0.
  god.level = 1;
  EXPECT_EQ(god.GetAttrValue(AttributeName::Hp), 50);
  god.level = 2;
  EXPECT_EQ(god.GetAttrValue(AttributeName::Hp), 0);
}

TEST_F(RecordsTest, ACopiedHeroIsForPreviews) {
  auto hero = make<DAOHero>();
  hero->equipments = {piece(100), nullptr};
  hero->weaponProficiencies.emplace().add(make<DAOWeaponProficiency>())->id = 3;
  auto copy = hero->Copy();
  // The changes are made to the copy and looked for in the original: equipment and proficiencies
  // have to be copied themselves, not just the references to them.
  copy->equipments[0]->enhanceLevel = 5;
  copy->GetWeaponProficiency(3)->occLevel = 5;
  EXPECT_EQ(hero->equipments[0]->enhanceLevel, 0);
  EXPECT_EQ(hero->GetWeaponProficiency(3)->occLevel, 0);
  EXPECT_FALSE(copy->equipments[1]);
  // An unknown proficiency is answered with a new record that carries the id asked for. It is not
  // added to the hero, so the size below stays 1.
  EXPECT_EQ(hero->GetWeaponProficiency(4)->id, 4);
  EXPECT_EQ(hero->weaponProficiencies->size(), 1);
  // The number names a group through one of its members. 102 is in a group with 100, which the
  // hero wears, so the count is 1; 101 is in no group.
  EXPECT_EQ(hero->GetEquipCountByEquipGroup(102), 1);
  EXPECT_EQ(hero->GetEquipCountByEquipGroup(101), 0);
  // A hero without any list of proficiencies gets an empty one in its copy, so it can be used
  // there without asking whether it exists.
  EXPECT_TRUE(make<DAOHero>()->Copy()->weaponProficiencies->empty());

  auto npc = make<DAONPC>();
  npc->npcId = 8;
  EXPECT_EQ(npc->Copy()->npcId, 8);
  EXPECT_FALSE(npc->Copy()->bIsHero);
}

TEST_F(RecordsTest, Missions) {
  DAOMissionInfo daily, main;
  daily.type = MissionType::DAILY;
  // Both tables have an entry 11, so only the type decides which of them answers.
  daily.configId = main.configId = 11;
  main.type = MissionType::MAIN;
  EXPECT_TRUE(daily.DailyConfig());
  EXPECT_FALSE(daily.MainConfig());
  EXPECT_TRUE(main.MainConfig());

  DAO7DayMission week;
  week.id = 5;
  // claimedLevel is the index of the last claimed level, -1 for none, and the current level is the
  // one after it. With 0 claimed this is index 1, p1 = 2. After the last, index 2, it stays there
  // and the mission is finished.
  for (auto [claimed, level, finished] :
       {std::tuple(-1, 1, false), {0, 2, false}, {1, 3, false}, {2, 3, true}}) {
    week.claimedLevel = claimed;
    EXPECT_EQ(week.CurrentLevel()->p1, level) << claimed;
    EXPECT_EQ(week.IsFinish(), finished) << claimed;
  }

  DAOSchedule schedule;
  schedule.data = R"({"itemIndex": [3, 7], "itemCount": [1, 2], "forgeId": 4})";
  // The same text is read as a forge or as a shop depending on the type; any use of it has to ask
  // by the right method, and a type without forge gets nothing.
  schedule.type = ScheduleTypes::BUILD;
  EXPECT_FALSE(schedule.ForgeInfo());
  schedule.type = ScheduleTypes::FORGE;
  EXPECT_EQ(schedule.ForgeInfo()->forgeId, 4);
  schedule.type = ScheduleTypes::SCHEDULE_TYPE_ARENA_SHOP;
  // The two lists belong together by position: index 7 is second, so its count is the second
  // number, 2. Without daily counts in the text the other dictionary is empty, not an error.
  EXPECT_EQ(schedule.ShopInfo()->CountDic()[7], 2);
  EXPECT_TRUE(schedule.ShopInfo()->DayCountDic().empty());
}

TEST_F(RecordsTest, MailTexts) {
  // The doubled backslashes put the characters \r\n into the text as they stand, and the mail has
  // to turn them into one real line break. The arguments come in single quotes and replace every
  // occurrence of #n.
  LanguageMgr::Instance()->SetupLanguage(
      SystemLanguage::English, {{"MAIL", "Dear #n,\\r\\n#n won."}, {"TITLE", "To #n"}});
  auto mail = read<Ref<DAOMail>>(R"({"title": "TITLE", "content": "MAIL", "contentArg": "{'#n': 'Ann'}"})");
  EXPECT_EQ(mail->ContentString(), "Dear Ann,\nAnn won.");
  EXPECT_EQ(mail->TitleString(), "To Ann");
  auto languages = LanguageMgr::Instance();
  languages->supportedLanguage.add(SystemLanguage::German);
  languages->SetupLanguage(SystemLanguage::German, {{"MAIL", "Hallo #n"}});
  languages->currenLang(SystemLanguage::German);
  EXPECT_EQ(mail->ContentString(), "Hallo Ann") << "the player has changed the language";
  languages->currenLang(SystemLanguage::English);

  mail = read<Ref<DAOMail>>(R"({"title": "TITLE", "content": "MAIL"})");
  // Without arguments the title is taken literally, not as a key. With damaged ones it is still
  // looked up, but #n stays and one complaint is logged.
  EXPECT_EQ(mail->TitleString(), "TITLE");
  mail = read<Ref<DAOMail>>(R"({"title": "TITLE", "content": "MAIL", "contentArg": "broken"})");
  EXPECT_EQ(mail->TitleString(), "To #n");
  EXPECT_EQ(complaints("damaged arguments"), 1);

  // Unread mail is new in any case. Read mail is new only while it still has gifts, and claimed
  // mail is not, though its gifts are still listed.
  for (auto [status, gifts, isNew] :
       {std::tuple(MailStatus::UNREAD, false, true),
        {MailStatus::READED, true, true},
        {MailStatus::READED, false, false},
        {MailStatus::CLAIMED, true, false}}) {
    mail->status = status;
    mail->extra = gifts ? List{make<MailExtraInfo>()} : List<Ref<MailExtraInfo>>();
    EXPECT_EQ(mail->isNew(), isNew) << int(status) << gifts;
  }
}

TEST_F(RecordsTest, UnknownAvatarsShowTheFirstOne) {
  DAOFriend somebody;
  somebody.icon = 2;
  EXPECT_EQ(somebody.iconId(), "knight");
  somebody.icon = 3;
  // No avatar has the id 3, so the fallback "1" is shown and the unknown number is logged once.
  EXPECT_EQ(somebody.iconId(), "1");
  EXPECT_EQ(complaints("find icon failed,icon:3"), 1);
}

}  // namespace
}  // namespace Kiv
