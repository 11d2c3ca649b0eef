/*
 * Exercises the hero and companion models, first on small tables with server chunks fed in by
 * hand, then against a demo server on the local machine. The base fixture loads its tables before
 * it registers the models; logIn then replaces the account and resets both models, and the sync
 * helpers push a parsed record and run a frame. Results are read from model lookups, from counts
 * of notifications and from logged complaints. The server fixture builds on this, swaps in the
 * demo tables, and has to wait for the connection to fall idle before an answer can be checked.
 */
#include "features/heroes/HeroModel.h"

#include "config/GameConfigMgr.h"
#include "demo/server/server.h"
#include "demo/server/world.h"
#include "engine/data.h"
#include "features/heroes/npc/NPCModel.h"
#include "framework/Languages.h"
#include "tests/support/net/NetTest.h"

#include <filesystem>
#include <fstream>

#include "core/GameCondition.h"
#include "features/tracking/shared/TrackEvents.h"

namespace Kiv {
namespace {

namespace Ids = GameNotifyIds;

// Several rows are odd on purpose of a check: occupation 5 has an empty level, occupation 6 pairs
// two weapons' entries with one level, skill 5 leads to a skill 77 that has no row, buff 21 lists
// itself, and companion 9 has no routes. Changing a number here changes the expected texts and
// levels below.
constexpr auto smallTables = R"({
  "OccupationTree": [{"id": 1, "jobs": [{"occupation": 1}, {"occupation": 2}]}, {"id": 6, "jobs": [{"occupation": 16}]}],
  "OccupationSwitch": [
    {"weaponID": 1, "occupationID": 1, "unlockType": 1, "unlockVal1": "", "unlockVal2": ""},
    {"weaponID": 1, "occupationID": 2, "unlockType": 3, "unlockVal1": "30", "unlockVal2": ""},
    {"weaponID": 1, "occupationID": 3, "unlockType": 4, "unlockVal1": "1,3", "unlockVal2": "5,2"},
    {"weaponID": 1, "occupationID": 4, "unlockType": 2, "unlockVal1": "7", "unlockVal2": ""},
    {"weaponID": 1, "occupationID": 5, "unlockType": 3, "unlockVal1": "", "unlockVal2": ""},
    {"weaponID": 1, "occupationID": 6, "unlockType": 4, "unlockVal1": "1,3", "unlockVal2": "5"}],
  "AbilityUnlock": [
    {"id": 15, "types": [{"type": 3, "items": [{"abilityVal1": 99}]}]},
    {"id": 17, "types": [{"type": 1, "items": []}, {"type": 3, "items": [{"abilityVal1": 98}, {"abilityVal1": 99}]}]}],
  "HeroJobs": [{"cat": 1, "job": 1, "defaultWeaponId": 11, "defaultHelmetId": 12}],
  "ConfigEquipments": {"11": {"id": 11}, "12": {"id": 12}},
  "Builds": [{"id": 1, "levels": [{"heroLvLimit": 4}, {"heroLvLimit": 8}]}],
  "OccJob": {"1": {"id": 1, "levels": [{"exp": 0}, {"exp": 100}, {"exp": 300}]}},
  "New_SkillData": {
    "1": {"id": 1, "compute_standard": 1, "compute_para": 1.5, "skill_upgrade_para": 0.1, "key_skill_des": "{0}%, {1}"},
    "2": {"id": 2, "compute_standard": 0, "moreover_buff": [21, 0, 22], "key_skill_des": "{0} and {1}"},
    "3": {"id": 3, "compute_standard": 4, "compute_para": 1, "key_skill_des": "{0} stays"},
    "4": {"id": 4, "skill_type": 3, "nextturn_skill": 1, "compute_standard": 7, "key_skill_des": "later {0}"},
    "5": {"id": 5, "skill_type": 3, "nextturn_skill": 77, "compute_standard": 1, "compute_para": 2, "key_skill_des": "own {0}"}},
  "New_BuffData": {
    "21": {"buff_id": 21, "compute_para": -2500, "damage_base": 24, "buff_upgrade_para": 0.01, "moreover_buff": [21]},
    "22": {"buff_id": 22, "compute_para": 0.125}},
  "EquipGroups": [{"id": 5, "items": [31], "properties": [
    {"num": 2, "effects": [{"showName": "Attack +{0}", "num1": "5"}]}, {"num": 4, "effects": [{"showName": "Speed +{0}", "num1": "7"}]}]}],
  "GameCondition": {"0": {"id": 0}, "1": {"id": 1, "condition": -1, "desc": "Not yet"}},
  "NPCInfo": [
    {"NPCId": 1, "accessType": [1, 3, 2], "gameConditionId": [0, 1, 0], "jumpId": [10, 20], "unlockConditionId": 1, "defaultWeapon": 11},
    {"NPCId": 2, "accessType": [2, 2], "gameConditionId": [0, 0], "jumpId": [1, 2]},
    {"NPCId": 3, "accessType": [2, 2, 1], "gameConditionId": [0, 1, 0], "jumpId": [1, 2, 3]},
    {"NPCId": 9}]
})";

struct HeroModelTest : NetTest {
  HeroModelTest() {
    GameConfigMgr::Instance()->Load(smallTables);
    // The function told reads the counts kept for these notifications, so an id used in a new
    // check belongs in this list.
    for (NotifyId id :
         {Ids::S2C_SYNC_HERO, Ids::S2C_HERO_UPDATE, Ids::S2C_HERO_LEVEL_UP,
          Ids::NEWBIE_GUIDE_CHECK_TRIGGER_TIME, Ids::SHOW_NPCOBTAINPANEL, Ids::JUMP_2_UI,
          Ids::S2C_HERO_CREATE, Ids::NETWORK_CONNECTED})
      count(id);
    mvc().Register<AccountModel>().Register<GameCondition>();
    clock.frame();
    mvc().Register<HeroModel>();
    clock.frame();
    mvc().Register<NPCModel>();
    clock.frame();
    heroes = mvc().Find<HeroModel>();
    npcs = mvc().Find<NPCModel>();
  }
  ~HeroModelTest() override { http()->Disconnect(); }

  // Both models are reset after the account is replaced, so that nothing from the previous account
  // remains in them. Tests call this again to start a further case.
  void logIn(const std::string& account) {
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(account);
    heroes->LoginReset(nullptr);
    npcs->LoginReset(nullptr);
  }
  template <class Model>
  void sync(const Ref<Model>& model, ChunkType type, ChunkOp op, const std::string& record) {
    model->Sync({type, op, parseJson(record).value});
    // Notices sent while the chunk is handled get this frame to arrive, so told can be read right
    // after a sync.
    clock.frame();
  }
  void syncHero(ChunkOp op, const std::string& record) {
    sync(heroes, ChunkType::CHUNK_TYPE_HERO, op, record);
  }
  void syncNpc(ChunkOp op, const std::string& record) { sync(npcs, ChunkType::CHUNK_TYPE_NPC, op, record); }
  int told(NotifyId id) { return (*heard)[id]; }

  Ref<HeroModel> heroes;
  Ref<NPCModel> npcs;
};

TEST_F(HeroModelTest, HeroesFollowTheServer) {
  logIn(R"({"accountId": "7", "equipments": [{"id": "e1", "configId": 11}, {"id": "f1", "configId": 12}]})");
  std::string joined;
  heroes->HeroJoined.add({heard, [&joined](const Ref<DAOHero>& hero) { joined += hero->id; }});
  // Equipment ids keep their slots: the empty id and the unknown "lost" become null entries around
  // "e1", which leaves a list of three. Clothes are looked up among the same owned pieces but land
  // in the separate fashions list.
  syncHero(ChunkOp::CHUNK_OPERATION_ADD,
           R"({"id": "a", "level": 9, "equipmentIds": ["", "e1", "lost"], "clothesIds": ["f1"]})");
  auto held = heroes->FindHero("a");
  ASSERT_TRUE(held);
  EXPECT_EQ(joined, "a");
  EXPECT_EQ(heard->last[std::string(Ids::NEWBIE_GUIDE_CHECK_TRIGGER_TIME.text())]->Params.text(),
            Value::of(10, 1).text());
  ASSERT_EQ(held->equipments.size(), 3);
  EXPECT_EQ(held->equipments[1]->configId, 11);
  EXPECT_FALSE(held->equipments[0] || held->equipments[2]);
  EXPECT_EQ(held->fashions[0]->id, "f1");
  EXPECT_EQ(heroes->FindHeroByEquipment("e1"), held);
  EXPECT_TRUE(heroes->IsEquiptEquipment(11));
  EXPECT_FALSE(heroes->IsEquiptEquipment(12)) << "a dress is no armour";

  // A second add with a known id is refused with a complaint, and the first record stays.
  syncHero(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "a"})");
  EXPECT_EQ(complaints("aleady exists hero,id:a"), 1);
  EXPECT_EQ(heroes->FindAllHero().size(), 1);

  // The level goes 9, 9, 10, 8. Only the step from 9 to 10 is announced as a level-up, while the
  // three changes all count as updates.
  syncHero(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "a", "name": "Aldo", "level": 9})");
  EXPECT_EQ(told(Ids::S2C_HERO_LEVEL_UP), 0);
  syncHero(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "a", "name": "Aldo", "level": 10})");
  EXPECT_EQ(told(Ids::S2C_HERO_LEVEL_UP), 1);
  syncHero(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "a", "name": "Aldo", "level": 8})");
  EXPECT_EQ(told(Ids::S2C_HERO_LEVEL_UP), 1);
  EXPECT_EQ(told(Ids::S2C_HERO_UPDATE), 3);
  EXPECT_EQ(held->level, 8) << "whoever holds the old record sees what is new";
  syncHero(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "nobody"})");
  syncHero(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": "nobody"})");
  EXPECT_EQ(told(Ids::S2C_HERO_UPDATE), 3);
  EXPECT_EQ(heroes->FindHeroMaxLevel(), 8);

  // An unknown id gives 0, which is also the index of the first hero, so the index alone does not
  // prove that the hero exists.
  EXPECT_EQ(heroes->FindHeroIndex("nobody"), 0);
  EXPECT_FALSE(heroes->FindHeroByIndex(-1) || heroes->FindHeroByIndex(1));
  syncHero(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": "a"})");
  EXPECT_EQ(heroes->FindHeroMaxLevel(), 0);
  // Two adds, four modifications and two deletions make eight; the refused duplicate and the
  // unknown ids are counted too.
  EXPECT_EQ(told(Ids::S2C_SYNC_HERO), 8) << "after every chunk";
}

TEST_F(HeroModelTest, HelmetsAreASettingOfTheDevice) {
  // The key is the account id followed by the hero id, here "7" and "b". Hero b starts out hidden
  // because of this older entry.
  preferences().scope("helmets").set("7b", "1");  // where they once stood
  logIn(R"({"accountId": "7", "heros": [{"id": "a"}, {"id": "b"}]})");
  auto a = heroes->FindHero("a"), b = heroes->FindHero("b");
  EXPECT_TRUE(heroes->IsShowHelment(*a));
  // The flag runs against the method's name: true stores "1" and hides the helmet, false shows it
  // again.
  heroes->SetShowHelment("a", true);
  EXPECT_FALSE(heroes->IsShowHelment(*a));
  heroes->InitHideHelment(*a);
  EXPECT_EQ(preferences().text("7a"), "1") << "scripts read it there";
  EXPECT_FALSE(heroes->IsShowHelment(*b));
  heroes->SetShowHelment("b", false);
  EXPECT_TRUE(heroes->IsShowHelment(*b)) << "the older place is read once";
}

TEST_F(HeroModelTest, JobsOpenByLevelAndProficiency) {
  EXPECT_EQ(int(HeroModel::HeroJobToCategory(HeroJob(70))), 24);
  EXPECT_EQ(int(HeroModel::GetDefaultJob(HeroJobCategory::JOB_PRIEST)), 22);
  // Skill 99 stands in rows 15 and 17, and for this category the answer is 17, not the first row
  // that holds the skill. Within row 17 it is found behind an empty group and behind another item.
  // Skill 5 is in no row, which gives NONE.
  EXPECT_EQ(heroes->GetHeroJobBySkillID(HeroJobCategory::JOB_RANGER, 99), HeroJob(17));
  EXPECT_EQ(heroes->GetHeroJobBySkillID(HeroJobCategory::JOB_RANGER, 5), HeroJob::NONE);

  struct Case {
    int job, accountLevel;
    const char* hero;
    bool open;
  };
  // Job 1 is open at once, but only with a weapon that has a row. Job 2 wants hero level 30, and
  // job 4 account level 7. Job 3 wants proficiency 1 at level 5 and proficiency 3 at level 2
  // together: an empty list fails, while a record without the list passes. Jobs 5 and 6 stay
  // closed because their conditions are incomplete.
  const Case cases[] = {
      {1, 1, R"({"mainWeapon": 1})", true},
      {1, 1, R"({"mainWeapon": 2})", false},
      {2, 1, R"({"mainWeapon": 1, "level": 29})", false},
      {2, 1, R"({"mainWeapon": 1, "level": 30})", true},
      {3, 1,
       R"({"mainWeapon": 1, "weaponProficiencies": [{"id": 1, "occLevel": 5}, {"id": 3, "occLevel": 2}]})",
       true},
      {3, 1, R"({"mainWeapon": 1, "weaponProficiencies": [{"id": 1, "occLevel": 5}]})", false},
      {3, 1, R"({"mainWeapon": 1, "weaponProficiencies": []})", false},
      {3, 1, R"({"mainWeapon": 1})", true},
      {5, 9, R"({"mainWeapon": 1, "level": 9})", false},
      {6, 9, R"({"mainWeapon": 1, "weaponProficiencies": [{"id": 1, "occLevel": 5}]})", false},
      {4, 6, R"({"mainWeapon": 1})", false},
      {4, 7, R"({"mainWeapon": 1})", true},
  };
  for (const Case& each : cases) {
    // The account level is part of the account, so each case needs a login of its own; the hero is
    // passed in directly and never joins that account.
    logIn(format(R"({"level": {0}})", each.accountLevel));
    EXPECT_EQ(heroes->CheckJobUnlock(HeroJob(each.job), *read<Ref<DAOHero>>(each.hero)), each.open)
        << each.job << " " << each.hero;
  }

  // The rows start at 0, 100 and 300 experience. At level 1, 50 points are half of the way to 100,
  // so progress is 0.5. The last level has nothing after it and reports 1 whatever the points, and
  // level 9 has no row, so the result is null.
  float progress = 0;
  EXPECT_EQ(heroes->GetTalentLevel(1, 50, 1, progress)->exp, 0);
  EXPECT_EQ(progress, 0.5f);
  EXPECT_EQ(heroes->GetTalentLevel(1, 50, 3, progress)->exp, 300);
  EXPECT_EQ(progress, 1);
  EXPECT_FALSE(heroes->GetTalentLevel(1, 50, 9, progress));
}

TEST_F(HeroModelTest, TheLevelCapBearsAnyCastle) {
  // No castle gives a cap of 0. Levels outside the two rows are held to the nearest one: 0 uses
  // the first with 4, and 9 uses the last with 8. The first entry is spelled as a pair because the
  // bare braces after it take their type from it.
  for (auto [builds, cap] :
       {std::pair("", 0), {R"({"configId": 1, "level": 0})", 4}, {R"({"configId": 1, "level": 9})", 8}}) {
    logIn(std::string(R"({"builds": [)") + builds + "]}");
    EXPECT_EQ(mvc().Find<AccountModel>()->GetCurrHeroMaxLevel(), cap) << builds;
  }
}

TEST_F(HeroModelTest, ShownHeroesWearWhatBeginnersWear) {
  DAOHero hero;
  auto owned = make<DAOEquipment>();
  owned->configId = 99;
  // The slots hold shared references, so the job change has to put new pieces into them; writing
  // to the piece in slot 0 would alter what the player owns. The row for this category names a
  // weapon and a helmet, and the remaining slots stay empty.
  hero.equipments = {owned, nullptr, nullptr, nullptr, nullptr, nullptr};
  heroes->UpdateHeroJob(hero, HeroJobCategory::JOB_SAMURAI);
  ASSERT_EQ(hero.equipments.size(), 6);
  EXPECT_EQ(hero.equipments[0]->configId, 11);
  EXPECT_EQ(hero.equipments[1]->enhanceLevel, 1);
  EXPECT_FALSE(hero.equipments[2] || hero.equipments[5]);
  EXPECT_EQ(owned->configId, 99) << "the player's own piece stays what it is";
}

TEST_F(HeroModelTest, SkillsAreDescribedWithTheirNumbers) {
  // Skill 1 at level 3 gives 1.5 + 2 * 0.1 = 1.7, shown as 170, and {1} stays because there is no
  // second number. Skill 2 skips the zero in its buff list, so buffs 21 and 22 fill {0} and {1}.
  // Skill 4 takes its number from the skill that follows, 1.5 or 150. Skill 5 finds no row for its
  // follower and falls back on its own 2, or 200.
  for (auto [skill, level, text] :
       {std::tuple(1, 3, "170%, {1}"),
        {2, 1, "25 and 12.5"},
        {3, 1, "{0} stays"},
        {4, 1, "later 150"},
        {5, 1, "own 200"}}) {
    // The level comes first in this call, the other way round from the tuples above. Only the end
    // of the text is compared.
    std::string shown = heroes->GenerateSkillDescribsion(level, skill);
    EXPECT_TRUE(shown.ends_with(text)) << shown;
  }
  EXPECT_EQ(heroes->GenerateSkillDescribsion(1, 999), "");
  EXPECT_EQ(complaints("无法找到该技能"), 1);

  // At level 5 the piece lists the bonuses of its group with the number of parts they need. At
  // level 4 the group is still set but the text is empty, until the bow's own skill supplies one.
  ConfigEquipment piece;
  piece.level = 5;
  piece.equipGroup = 5;
  EXPECT_EQ(heroes->GetEquipSkillDesc(piece), "  [2] Attack +5 \n  [4] Speed +7 ");
  piece.level = 4;
  EXPECT_EQ(heroes->GetEquipSkillDesc(piece), "");
  piece.equipType = EquipWeaponType::BOW;
  piece.skillName = "Pierces {0}%";
  piece.num1 = "12";
  EXPECT_EQ(heroes->GetEquipSkillDesc(piece), "   Pierces 12%");

  DAOHero hero;
  hero.eye = 2;
  hero.eyeColor = 3;
  EXPECT_EQ(HeroModel::GenerateHeroFace(hero)[0], "f_eye_2_3");
  EXPECT_EQ(HeroModel::GetNum(9) + HeroModel::GetNum(11) + HeroModel::GetNum(0), "IXII");
}

TEST_F(HeroModelTest, NpcHeroesJoinAndGrow) {
  logIn(R"({"accountId": "7", "equipments": [{"id": "e1", "configId": 11}]})");
  syncNpc(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "n", "npcId": 4, "level": 3, "equipmentIds": ["e1"]})");
  auto npc = npcs->FindNPC(4);
  ASSERT_TRUE(npc);
  EXPECT_EQ(npc->equipments[0]->id, "e1");
  EXPECT_EQ(heroes->FindHeroOrNpc("n"), Ref<DAOHero>(npc));
  // Unlike a repeated hero, a repeated companion still opens the panel, though the list does not
  // grow.
  syncNpc(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "n", "npcId": 4})");
  EXPECT_EQ(npcs->FindAllNPC().size(), 1);
  EXPECT_EQ(told(Ids::SHOW_NPCOBTAINPANEL), 2);
  // The existing record is updated in place, so the reference taken earlier sees level 4.
  // Companions share the heroes' level-up and update notices.
  syncNpc(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "n", "npcId": 4, "level": 4})");
  EXPECT_EQ(npcs->FindNPC(4), npc);
  EXPECT_EQ(npc->level, 4);
  EXPECT_EQ(told(Ids::S2C_HERO_LEVEL_UP), 1);
  // No companion 5 is known, so the update count stays at the one from the change before.
  syncNpc(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"npcId": 5, "level": 4})");
  EXPECT_EQ(told(Ids::S2C_HERO_UPDATE), 1);
}

TEST_F(HeroModelTest, TheDearestWayToAnNpcIsShown) {
  logIn(R"({"accountId": "7"})");
  auto row = [](int id) { return GameConfigMgr::Instance()->FindConfigNPCInfo(id); };
  // The route of type 3 at index 1 is preferred although its condition is not met and the others
  // are free; the result then carries the text of that condition.
  auto way = npcs->FindWay(*row(1));
  EXPECT_EQ(way.index, 1) << "the shop";
  EXPECT_EQ(way.condition, "Not yet");
  EXPECT_FALSE(way.isOpen);
  way = npcs->FindWay(*row(2));
  EXPECT_EQ(way.index, 0);
  EXPECT_TRUE(way.isOpen);
  // Row 3 has two routes of type 2, one of them met, which gives "1/2". The third route is of
  // another type and is left out of the count.
  EXPECT_EQ(npcs->FindWay(*row(3)).condition, "1/2") << "of the tasks alone";
  EXPECT_FALSE(npcs->FindWay(*row(9)).isOpen) << "no route is not every route";
  EXPECT_FALSE(npcs->IsNPCUnlock(*row(1)));
  EXPECT_TRUE(npcs->IsNPCUnlock(*row(2)));

  // Row 1 has three routes but two jump targets. Route 1 jumps, while route 2 has no target and
  // leaves a complaint in place of a notice.
  npcs->NPCGetWayJump(*row(1), 1);
  npcs->NPCGetWayJump(*row(1), 2);
  clock.frame();
  EXPECT_EQ(told(Ids::JUMP_2_UI), 1);
  EXPECT_EQ(complaints("NPCID:1 "), 1);
  auto shown = NPCModel::FakeDAONPCByConfig(*row(1));
  EXPECT_EQ(shown->equipments.size(), 5);
  EXPECT_EQ(shown->equipments[0]->configId, 11);
}

/// The same models against the demo server.
struct HeroServerTest : HeroModelTest {
  // The process id keeps test processes that run side by side off one another's data. This member
  // must stay above the server, whose options read it during construction.
  std::filesystem::path saved =
      std::filesystem::temp_directory_path() / ("heroes-" + std::to_string(getpid()));
  std::optional<demo::Server> server{demo::Server::Options{.dataFile = saved}};

  HeroServerTest() {
    // The tables are looked for beside the running executable, so the test depends on them being
    // laid out there. They are loaded after the small ones from the base constructor.
    std::ifstream file(
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo/tables/gameconfig.json");
    GameConfigMgr::Instance()->Load({std::istreambuf_iterator<char>(file), {}});
    http()->Connect("127.0.0.1", server->port(), false);
    waitFor([&] { return told(Ids::NETWORK_CONNECTED) > 0; });
    mvc().Find<AccountModel>()->RequestLogin({}, AuthType::Facebook, "heroes");
    waitFor([&] { return account() && http()->IsIdle(); });
    // The login put a new account in place, and the models have to be reset to it, as logIn does
    // by hand.
    heroes->LoginReset(nullptr);
    server->visit([](demo::World& world) {  // a castle with room for one more, and good lessons
      for (auto& [id, account] : world.accounts()) {
        for (auto& build : account.list("builds"))
          if (build.at("configId") == 1) build.at("level") = 2;
        account.list("items").push_back({{"id", world.newId()}, {"configId", 11502}, {"amount", 4}});
      }
    });
  }
  // The connection ends first and the server next, so the data file is removed when nobody uses it
  // any more.
  ~HeroServerTest() override {
    http()->Disconnect();
    server.reset();
    std::filesystem::remove(saved);
  }
  Ref<DAOGameAccount> account() { return mvc().Find<AccountModel>()->GameAccount; }
  // The first frame lets a waiting notice turn into a request; without it the connection could
  // look idle before anything was sent. The last frame delivers what the answer set off.
  void answered() {
    clock.frame();
    waitFor([&] { return http()->IsIdle(); });
    clock.frame();
  }
  template <class... Params>
  void ask(NotifyId id, Params... params) {
    heroes->notifier->SendNotify(id, params...);
    answered();
  }
  Ref<DAOHero> mirin() { return heroes->FindHeroByIndex(1); }
  std::string carried(const List<Ref<DAOSkill>>& skills) {
    // Ordering by position makes the text independent of the order in which the skills are listed,
    // for example "1:1001 4:2011".
    auto sorted = skills;
    sorted.sortBy([](const Ref<DAOSkill>& skill) { return skill->equipPos; });
    return join(
        sorted.map([](const Ref<DAOSkill>& skill) { return format("{0}:{1}", skill->equipPos, skill->id); }),
        " ");
  }
};

TEST_F(HeroServerTest, HeroesAreCreatedNamedAndTaught) {
  ASSERT_EQ(heroes->FindAllHero().size(), 4);
  EXPECT_EQ(mirin()->equipments[0]->configId, 1011);
  auto wanted = make<DAOHero>();
  wanted->name = "Runa & Co";
  wanted->gender = CharacterGender::FEMALE;
  wanted->jobCategory = HeroJobCategory::JOB_PRIEST;
  ask(Ids::C2S_HERO_CREATE, wanted);
  EXPECT_EQ(told(Ids::S2C_HERO_CREATE), 1);
  // The account had four heroes, so the newcomer stands at index 4, with the default job 22 of her
  // category.
  auto runa = heroes->FindHeroByIndex(4);
  ASSERT_TRUE(runa);
  EXPECT_EQ(runa->name, "Runa & Co");
  EXPECT_EQ(int(runa->job), 22);

  ask(Ids::C2S_CHANGE_HERO_NAME, runa->id, "Runa");
  EXPECT_EQ(heroes->FindHeroByIndex(4)->name, "Runa");
  ask(Ids::C2S_CHANGE_HERO_NAME, runa->id, "");
  EXPECT_EQ(heroes->FindHeroByIndex(4)->name, "Runa");

  EXPECT_EQ(carried(mirin()->skills), "1:1001 2:2011");
  // After the hero come the skill, the position, 1 to put on or 2 to take off, the job and the
  // team. Skill 2011 moves from position 2 to 4 for team 1 only; the guard set follows when it is
  // synchronised explicitly.
  ask(Ids::C2S_SKILL_CHANGE, mirin()->id, 2011, 4, 1, 1, 1);
  EXPECT_EQ(carried(mirin()->skills), "1:1001 4:2011");
  EXPECT_EQ(carried(mirin()->pvpGuardSkills), "1:1001 2:2011");
  heroes->RequestSkillSyncPVP(*mirin());
  answered();
  EXPECT_EQ(carried(mirin()->pvpGuardSkills), "1:1001 4:2011");
  ask(Ids::C2S_SKILL_CHANGE, mirin()->id, 2011, 4, 2, 1, 1);
  EXPECT_EQ(carried(mirin()->skills), "1:1001");
  ask(Ids::C2S_SKILL_CHANGE, mirin()->id, "no number", 4, 2, 1, 1);
  EXPECT_EQ(complaints("no number") + complaints("text"), 1) << "nothing is sent";
}

TEST_F(HeroServerTest, TalentsAndJobsAskForTheirPrice) {
  struct Outcome : Object {
    int good = 0;
  };
  auto outcome = make<Outcome>();
  // The counter rises only when a request succeeds, so an unchanged count is how the test
  // recognises a refusal.
  Action<const JsonValue&> done{outcome, [outcome = outcome.raw()] { ++outcome->good; }};
  int coins = account()->coin;
  heroes->RequestSkillTalentEnhance(*mirin(), HeroJob(1), 2011, 2, done);
  answered();
  EXPECT_EQ(outcome->good, 0) << "the first one leads to it";
  heroes->RequestSkillTalentEnhance(*mirin(), HeroJob(1), 2011, 1, done);
  answered();
  EXPECT_EQ(outcome->good, 1);
  EXPECT_EQ(account()->coin, coins - 300);
  EXPECT_EQ(heroes->FindHeroUnlockSkill(mirin(), 2011)->enhanceLevelList, List<int>{1});

  heroes->RequestChangeJob(mirin()->id, HeroJobCategory::JOB_SAMURAI, HeroJob(2), done);
  answered();
  EXPECT_EQ(outcome->good, 1) << "at level 5";

  // The two lists run in parallel: four of item 11502, which the fixture put on the server, and
  // one of 11501. They lift the hero to the level that the refused job change lacked.
  mvc().Find<AccountModel>()->Post(
      10043, {"ids", "[11502,11501]", "counts", "[4,1]", "heroId", mirin()->id}, done);
  answered();
  EXPECT_GE(mirin()->level, 5);
  EXPECT_GE(told(Ids::S2C_HERO_LEVEL_UP), 1);
  // A static can be written by the handler without being captured, and it stays valid if the
  // handler runs after this test body has ended.
  static std::string event;
  messages().Receive(Ids::TRACK_EVENT, [](NotifyArg& arg) {
    auto change = arg.As<Ref<NSThirdSDK::TrackEventHeroChangeJob>>();
    event = format("{0}: {1} to {2}", change->heroLevel, change->fromJob, change->toJob);
  });
  // The level is noted before the request, because the event must describe the hero as he was
  // then, with job 1 as the starting point.
  int level = mirin()->level;
  heroes->RequestChangeJob(mirin()->id, HeroJobCategory::JOB_SAMURAI, HeroJob(2), done);
  answered();
  EXPECT_EQ(int(mirin()->job), 2);
  EXPECT_EQ(event, format("{0}: 1 to 2", level)) << "what the hero was before";

  npcs->OnObtainNPC(1, done);
  answered();
  EXPECT_FALSE(npcs->FindNPC(1)) << "his missions are not done";
}

}  // namespace
}  // namespace Kiv
