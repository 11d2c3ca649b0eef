/*
 * Checks the small helpers of the core: numbers and times as text, bit flags, gestures, geometry,
 * scrolling, rewards, archives and the choice of language. The first tests call plain functions
 * and compare results. The language tests put texts into a TestContent, start the loading job and
 * look keys up with ToLang; the last fixture also runs the command line tools that join and check
 * text files. Folders and preferences outlive a test, so those who change them put them back.
 */
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/Rewards.h"
#include "core/StartupLanguageInit.h"
#include "core/UtilTools.h"
#include "engine/data.h"
#include "engine/scene.h"
#include "engine/ui.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

#include <filesystem>

namespace Kiv {
namespace {

struct HelpersTest : FrameworkTest {};

TEST_F(HelpersTest, NumbersInShort) {
  // Shortening begins at 10,000 and cuts after two decimals instead of rounding: 12,399 is 12.39K,
  // and 999,999 stays 999.99K rather than becoming 1000K. Zeros at the end are dropped, and a
  // negative number is written out in full.
  for (auto [number, text] : std::initializer_list<std::pair<int, const char*>>{
           {9999, "9999"},
           {10000, "10K"},
           {12345, "12.34K"},
           {12399, "12.39K"},
           {999'999, "999.99K"},
           {1'000'000, "1M"},
           {1'234'567, "1.23M"},
           {999'999'999, "999.99M"},
           {1'000'000'000, "1B"},
           {INT32_MAX, "2.14B"},
           {-50'000, "-50000"}})
    EXPECT_EQ(ToMNumber(number), text);
  EXPECT_EQ(ToMNumber(15000, true), "x15K");
  EXPECT_EQ(ToTNumber(1'234'567), "1,234,567");
  // Decimals are rounded away here, so 2.5 becomes 3.
  EXPECT_EQ(ToTNumber(2.5f), "3");
  // The amount needed comes first in the call but last in the text. What the player has is red
  // while it is too little and white once it is enough, and is shortened like 12K.
  EXPECT_EQ(UtilTools::GetNeedString(10, 3), "<color=#FF0000FF>3</color>/10");
  EXPECT_EQ(UtilTools::GetNeedString(500, 12000), "<color=#FFFFFFFF>12K</color>/500");
}

TEST_F(HelpersTest, FlagsCountFromOne) {
  // Flag 1 is the lowest bit and flag 32 the sign bit, which alone makes INT32_MIN. Numbers
  // outside 1 to 32 name no flag: setting 0 changes nothing, and 33 is not set even in -1, where
  // all bits are.
  EXPECT_EQ(BitTools::Tool_BitSet(0, 1), 1);
  EXPECT_EQ(BitTools::Tool_BitSet(0, 32), INT32_MIN);
  EXPECT_EQ(BitTools::Tool_BitSet(5, 0), 5);
  EXPECT_FALSE(BitTools::Tool_BitTest(-1, 33));
  EXPECT_TRUE(BitTools::Tool_BitTest(INT32_MIN, 32));
  // 7 is 111 in binary; without its second bit it is 101, which is 5.
  EXPECT_EQ(BitTools::Tool_BitClear(7, 2), 5);
}

TEST_F(HelpersTest, Countdowns) {
  // 90,061 seconds are 25 hours, a minute and a second. This format lets the hours run past 24,
  // while the next one turns them into days and then leaves out the seconds.
  EXPECT_EQ(UITools::formatUITimeHHMMSS(90061), "25:01:01");
  for (auto [seconds, text] : std::initializer_list<std::pair<int, const char*>>{
           {0, "00s"}, {59, "59s"}, {61, "01m01s"}, {3600, "01h00m00s"}, {90061, "01d01h01m"}})
    EXPECT_EQ(UITools::FormatUITimeDDHHMM(seconds), text);
  // The largest unit is shown with the one right below it, if that is not 0. One day and five
  // minutes is therefore just "1d".
  EXPECT_EQ(UITools::formatUITime(1, 0, 5, 0), "1d");
  EXPECT_EQ(UITools::formatUITime(1, 2, 5, 0), "1d 2h");
  EXPECT_EQ(UITools::formatUITime(0, 0, 3, 4), "3m 4s");
  EXPECT_EQ(UITools::formatUITime(0, 0, 0, 0), "0s");
}

TEST_F(HelpersTest, Gestures) {
  struct Case {
    Vec2 end;
    float time;
    GestureType plain, detailed;
  };
  using enum GestureType;
  // A move of 30 is still a tap and one of 80 a swipe, while 45 lies between them and is neither.
  // The time must stay below 600: 599 counts, 600 does not. The longer axis gives the direction,
  // and y grows upwards, so -80 is Down.
  for (const Case& each :
       {Case{{30, 0}, 100, Tap, Tap}, Case{{30, 0}, 600, None, None}, Case{{45, 0}, 100, None, None},
        Case{{0, -80}, 100, Vertical, Down}, Case{{80, 10}, 100, Horiontal, Right},
        Case{{-80, 10}, 599, Horiontal, Left}, Case{{0, 80}, 600, None, None}}) {
    EXPECT_EQ(UtilTools::CheckGesture({0, 0}, each.end, each.time, false), each.plain);
    EXPECT_EQ(UtilTools::CheckGesture({0, 0}, each.end, each.time, true), each.detailed);
  }
}

TEST_F(HelpersTest, LinesMeet) {
  Vec2 point{7, 7};
  // Parallel lines give -1 and leave the point as it was.
  EXPECT_EQ(UtilTools::LineXLine({0, 0}, {1, 0}, {0, 1}, {1, 1}, point), -1);
  EXPECT_EQ(point, Vec2(7, 7));
  EXPECT_EQ(UtilTools::LineXLine({0, 0}, {2, 2}, {0, 2}, {2, 0}, point), 3);
  EXPECT_EQ(point, Vec2(1, 1));
  // The result has a bit for each segment that holds the crossing. The lines meet at (2, 0), which
  // is on the first segment, but the second ends at y = 1, so the result is 1 and not 3. The point
  // is set all the same.
  EXPECT_EQ(UtilTools::LineXLine({0, 0}, {4, 0}, {2, 5}, {2, 1}, point), 1);
  EXPECT_EQ(point, Vec2(2, 0));
}

TEST_F(HelpersTest, ListsBeginAtTheirFirstItem) {
  for (bool horizontal : {true, false}) {
    auto node = Node::create("List");
    auto window = node->add<engine::Rect>();
    window->setSize({100, 100});
    auto scroll = node->add<ScrollView>();
    auto content = Node::create("Content", node.get())->add<engine::Rect>();
    content->setSize(horizontal ? Vec2(1000, 100) : Vec2(100, 1000));
    scroll->content = content;
    scroll->horizontal = horizontal;
    scroll->vertical = !horizontal;
    // The position is the item's share of the count, 5 / 10 = 0.5, whatever the size of the
    // window. Horizontal lists run from 0 to 1, vertical ones from 1 at the top down to 0.
    for (auto [item, left, top] : {std::tuple{0, 0.0f, 1.0f}, {5, 0.5f, 0.5f}, {10, 1.0f, 0.0f}}) {
      Scroll2Pos(*scroll, item, 10);
      EXPECT_NEAR(horizontal ? scroll->position().x : scroll->position().y, horizontal ? left : top, 1e-4);
    }
  }
}

TEST_F(HelpersTest, EquipmentThatCanBeImproved) {
  GameConfigMgr::Instance()->Load(R"({"HeroLevels": {"1": {"id": 1, "levels": [{"exp": 0}, {"exp": 80}]}}})");
  DAOHero hero;
  hero.jobCategory = HeroJobCategory::JOB_SAMURAI;
  hero.level = 1;
  hero.exp = 20;
  // The experience is measured against the next level: 20 of 80 is 0.25. Level 2 is the last one
  // in the table, so the bar is full there although `exp` is still 20.
  EXPECT_EQ(UtilTools::CaculateHeroExpFillAmount(hero), 0.25f);
  hero.level = 2;
  EXPECT_EQ(UtilTools::CaculateHeroExpFillAmount(hero), 1);
  EXPECT_EQ(UtilTools::ConvertEquipSlotTypeToGlobalCategory(EquipSlotEnum::FEET), GlobalCategory::FEET);
  EXPECT_EQ(UtilTools::ConvertEquipSlotTypeToGlobalCategory(EquipSlotEnum::NONE), GlobalCategory::NONE);
  EXPECT_FALSE(UtilTools::CheckEquipRise({}));
}

TEST_F(HelpersTest, RewardsAreShownAsWhatTheyAre) {
  struct Case {
    GlobalCategory type;
    RewardCategory shown;
  };
  for (const Case& each :
       {Case{GlobalCategory::RES_CURRENCY, RewardCategory::CURRENCY},
        Case{GlobalCategory::GLOVE, RewardCategory::EQUIPMENT},
        Case{GlobalCategory::MATERIAL, RewardCategory::ITEM}}) {
    AwardItem award;
    award.type = each.type;
    EXPECT_EQ(AwardInfo(award).Type, each.shown);
  }
  // Four numbers make an award, with the id third and the amount fourth: 2, 1, 11101, 3 is three
  // of 11101. The single 1 left at the end makes none.
  auto awards = AwardInfo::Read("[3, 0, 2, 500, 2, 1, 11101, 3, 1]");
  ASSERT_EQ(awards.size(), 2);
  EXPECT_EQ(awards[1]->Id, 11101);
  EXPECT_EQ(awards[1]->Amount, 3);
}

TEST_F(HelpersTest, ArchivesKeepToTheirFolder) {
  // The process id keeps test runs at the same time out of each other's folder.
  auto root = std::filesystem::temp_directory_path() / ("archives-" + std::to_string(getpid()));
  setFolders(root.string(), {});
  for (const char* name : {"from/a.txt", "from/a.txt.meta", "from/b.manifest", "from/v1.2/b.txt"})
    saved().write(name, name);
  EXPECT_TRUE(UtilTools::ZipArchive("from", "all.zip"));
  auto files = UtilTools::UnzipArchive(*saved().read("all.zip"));
  // Names in the archive are relative to the packed folder, and .meta files are left out.
  EXPECT_EQ(files.keys(), (List<std::string>{"a.txt", "b.manifest", "v1.2/b.txt"}));

  // Full paths that begin with the storage folder work like relative ones.
  std::string storage = saved().root() + "/";
  EXPECT_TRUE(UtilTools::ZipArchive(storage + "from", storage + "whole.zip"));
  UtilTools::UnzipArchive(*saved().read("whole.zip"), storage + "there");
  EXPECT_TRUE(saved().hasFile("there/v1.2/b.txt"));

  // An entry whose path leads out of the target folder is not written, while its neighbour is.
  UtilTools::UnzipArchive(packZip({{"good", "1"}, {"../evil", "2"}}).bytes, "to");
  EXPECT_TRUE(saved().hasFile("to/good"));
  EXPECT_FALSE(saved().hasFile("evil"));
  EXPECT_THROW(UtilTools::UnzipArchive("no archive"), Failure);
  EXPECT_THROW(UtilTools::GzipDecode("no archive"), Failure);
  EXPECT_EQ(UtilTools::GzipDecode(UtilTools::GzipEncode("")), "");
  setFolders({}, {});
  std::filesystem::remove_all(root);
}

struct LanguageTest : HelpersTest {
  TestContent content{clock};
  Ref<LanguageMgr> texts = LanguageMgr::Instance();

  LanguageTest() {
    // The preference is stored outside the fixture. A choice left by another test would decide
    // which language is loaded.
    preferences().remove("PLAYER_PREF_LANGUAGE");
    addLanguage("English", "yes");
    addLanguage("German", "ja");
  }
  ~LanguageTest() override { preferences().remove("PLAYER_PREF_LANGUAGE"); }

  // The records hold the awkward cases: TEXT_YES twice, where the later value has to win, an empty
  // key, and a blank value for B.
  void addLanguage(const std::string& name, const std::string& yes) {
    content.add(
        "Export/Language/language_" + name, "data",
        R"({"is": "LumoEngine.UI.Extensions.Language", "Records": [
                  {"Key": "TEXT_YES", "Value": "old"}, {"Key": "TEXT_YES", "Value": ")" +
            yes + R"("},
                  {"Key": "", "Value": "y"}, {"Key": "B", "Value": " "}]})");
  }
  // `own` is the application's own language. French is on the list of languages but has no texts
  // here. The job finishes only once the content has been loaded.
  void start(SystemLanguage own) {
    auto job = make<Startup::StartupLanguageInit>(
        List{SystemLanguage::English, SystemLanguage::German, SystemLanguage::French}, own);
    content.load();
    EXPECT_TRUE(job->isDone);
  }
};

TEST_F(LanguageTest, ThePlayerReadsTheLanguageOfHisChoice) {
  // Before any texts are there, a key stands for itself, and a blank key gives an empty text.
  EXPECT_EQ(ToLang("TEXT_YES"), "TEXT_YES");
  EXPECT_EQ(ToLang("  "), "");
  start(SystemLanguage::German);
  // Nothing has been chosen, and English comes up although `own` is German: `own` is not the first
  // pick.
  EXPECT_EQ(ToLang("TEXT_YES"), "yes");
  EXPECT_EQ(ToLang("B"), "B");
  EXPECT_EQ(complaints("two texts for TEXT_YES"), 1);

  Startup::LanguageLoader::Instance()->Choose(SystemLanguage::German);
  EXPECT_EQ(ToLang("TEXT_YES"), "yes") << "until the new texts are there";
  content.load();
  EXPECT_EQ(ToLang("TEXT_YES"), "ja");

  // There is no loading between the two choices, so both are under way at once. The texts and the
  // stored preference must both end up with the later one.
  Startup::LanguageLoader::Instance()->Choose(SystemLanguage::English);
  Startup::LanguageLoader::Instance()->Choose(SystemLanguage::German);
  content.load();
  EXPECT_EQ(ToLang("TEXT_YES"), "ja") << "the last wish counts";
  EXPECT_EQ(preferences().integer(GameConstants::PLAYER_PREF_LANGUAGE), int(SystemLanguage::German));
}

TEST_F(LanguageTest, TheDemoWorldSpeaksEnglish) {
  // The texts lie next to the running test program, so the working directory does not matter here.
  auto joined = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo/texts";
  catalogue().initialise({.packaged = {Folder(joined.string(), Folder::ReadOnly)}});
  start(SystemLanguage::English);
  for (const char* key : {GameConstants::LANG_TIPS_GOD_LOCKED, "TEXT_NETERR_TRY", "error_1120"})
    EXPECT_NE(ToLang(key), key);
  // The fixture's own English has TEXT_YES twice and would raise this complaint, so 0 also shows
  // that the packaged folder has taken its place.
  EXPECT_EQ(complaints("two texts for"), 0);
}

struct TextToolsTest : LanguageTest {
  // `at` has to stand before `files`, which is made from it.
  std::string at = (std::filesystem::temp_directory_path() / format("texts_{0}", getpid())).string();
  Folder files{at};

  TextToolsTest() {
    files.write("texts/English/all.json", R"({"TEXT_YES": "yes", "TEXT_NO": "no"})");
    files.write("texts/German/all.json", R"({"TEXT_YES": "ja"})");
  }
  ~TextToolsTest() override { std::filesystem::remove_all(at); }
};

TEST_F(TextToolsTest, WhatATranslationLacksIsEnglish) {
  // The tool is found relative to the working directory. Without its output the rest has no
  // meaning, hence the ASSERT.
  ASSERT_EQ(std::system(format("tools/join_texts {0}/texts {0}/joined", at).c_str()), 0);

  catalogue().initialise({.packaged = {Folder(at + "/joined", Folder::ReadOnly)}});
  preferences().set("PLAYER_PREF_LANGUAGE", int(SystemLanguage::German));
  start(SystemLanguage::English);
  // "ja" proves that German is being read, so the "no" after it is the English text filling the
  // gap.
  EXPECT_EQ(ToLang("TEXT_YES"), "ja");
  EXPECT_EQ(ToLang("TEXT_NO"), "no");
}

TEST_F(TextToolsTest, WhatSourcesSayMustBeInEachLanguage) {
  files.write("tables.json", "{}");
  // The page holds a key in a comment, both branches of a condition, a text split over two
  // literals, and keys put together at run time.
  files.write("client/Page.cpp", R"(
      // Ask::Tell("TEXT_EXAMPLE");
      label->setText(ToLang(isFree() ? "Free" : "TEXT_YES"));
      Ask::Confirm("Sure?", {this, &Page::go}, {}, "TEXT_GO");
      Ask::Tell("More than a line "
                "has room for.");
      Ask::Tell(format(ToLang("TEXT_" + id), ToLang(format("TEXT_{0}", id)))); )");
  EXPECT_NE(
      std::system(
          format("tools/check_texts {0}/texts {0}/tables.json {0}/client {0}/client {0}/client "
                 "2> {0}/faults",
                 at)
              .c_str()),
      0);
  // Keys in comments and those put together at run time are not reported. A plain text such as
  // "Free" is its own English, so just German lacks it, whereas TEXT_GO is missing from both. The
  // folder is passed three times, yet a lack is told once.
  EXPECT_EQ(
      *files.read("faults"),
      "English lacks: TEXT_GO\n"
      "German lacks: TEXT_NO\n"
      "German lacks: Free\n"
      "German lacks: More than a line has room for.\n"
      "German lacks: Sure?\n"
      "German lacks: TEXT_GO\n");
}

TEST_F(LanguageTest, WithoutItsTextsTheApplicationsOwnLanguageIsShown) {
  // French is on the application's list but has no texts, and Thai is not on the list. Both lead
  // to `own`.
  for (auto chosen : {SystemLanguage::French, SystemLanguage::Thai}) {
    preferences().set("PLAYER_PREF_LANGUAGE", int(chosen));
    start(SystemLanguage::German);
    EXPECT_EQ(ToLang("TEXT_YES"), "ja");
  }
}

}  // namespace
}  // namespace Kiv
