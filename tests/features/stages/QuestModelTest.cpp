/*
 * Checks how won stages open further stages and chapters, add up stars and count as news, and
 * which text explains a closed chapter. A small stage table is loaded, the account and quest
 * models are registered, and an empty account is logged in before each test. From there a test
 * either logs in another account, whose stages count as known, or plays wins as the server reports
 * them, and then reads the chapters. Both ways lead into the same model, so the stars and locks
 * seen are those left by all steps so far.
 */
#include "features/stages/QuestModel.h"

#include "config/GameConfigMgr.h"
#include "core/TaskService.h"
#include "engine/data.h"
#include "framework/Languages.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

// Two islands of two stages each, the first of which also stand at the next difficulty.
constexpr auto tables = R"({
  "QuestStage": {
    "11": {"id": 11, "island": 1, "stage": 1, "level": 0, "islandName": "Meadow", "unlockType": 1},
    "12": {"id": 12, "island": 1, "stage": 2, "level": 0, "preconditionId": 11, "stageType": 1, "challengeTimes": 3},
    "21": {"id": 21, "island": 2, "stage": 1, "level": 0, "preconditionId": 12, "unlockType": 4, "unlockValue": 0},
    "22": {"id": 22, "island": 2, "stage": 2, "level": 0, "preconditionId": 21, "stageType": 1},
    "111": {"id": 111, "island": 1, "stage": 1, "level": 1, "preconditionId": 12, "unlockType": 2, "unlockValue": 4},
    "211": {"id": 211, "island": 2, "stage": 1, "level": 1, "preconditionId": 111, "unlockType": 2, "unlockValue": 4}},
  "GameCondition": {"1": {"id": 1, "condition": 1011, "p1": 1, "p2": 2, "p4": 2}, "2": {"id": 2, "condition": 1030, "p1": 2},
                    "3": {"id": 3, "condition": 1031, "p4": 5}}
})";

struct QuestModelTest : FrameworkTest {
  QuestModelTest() {
    GameConfigMgr::Instance()->Load(tables);
    // The account model goes first, with a frame of its own, because the login puts the account
    // there for the quest model to read.
    mvc().Register<AccountModel>();
    clock.frame();
    mvc().Register<QuestModel>();
    clock.frame();
    model = mvc().Find<QuestModel>();
    logIn("{}");
  }
  void logIn(const std::string& account) {
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(account);
    // The account is not passed along: the model takes it from AccountModel, so it must stand
    // there before the reset.
    model->LoginReset(nullptr);
  }
  // Takes a JSON list, so several stages can arrive in one message. The same operation also
  // replaces the stars of a stage won before.
  void win(const std::string& stages) {
    model->Sync({ChunkType::CHUNK_TYPE_CHAPTER, ChunkOp::CHUNK_OPERATION_ADD, parseJson(stages).value});
  }
  bool meets(int condition) { return TaskService::Instance()->IsConditonMeet(condition); }

  Ref<QuestModel> model;
};

TEST_F(QuestModelTest, StagesOpenOneAfterTheOther) {
  auto first = model->FindChapter(StageLevel::EASY, 1);
  ASSERT_EQ(model->ChapterInfos.size(), 4);
  EXPECT_TRUE(first->Unlock);
  EXPECT_FALSE(model->CheckStageOpen(StageLevel::EASY, 1, 2));
  EXPECT_EQ(model->FindLastNewUnlockChapter(StageLevel::NORMAL), first) << "nothing is open there";

  // A record with no stars opens the next stage, yet the stage does not count as passed, and the
  // condition on it stays unmet.
  win(R"([{"configId": 11, "star": 0}])");
  EXPECT_TRUE(model->CheckStageOpen(StageLevel::EASY, 1, 2)) << "won without a star is won";
  EXPECT_FALSE(model->CheckStagePass(11));
  EXPECT_FALSE(meets(2));

  // The later stage comes first in the list, so the result must not depend on the order. Its 2 + 3
  // = 5 stars exceed the 4 that stage 111 asks for, and stage 12 before it is won.
  win(R"([{"configId": 12, "star": 2}, {"configId": 11, "star": 3}])");
  EXPECT_EQ(model->FindChapter(StageLevel::EASY, 1), first) << "views keep their chapter";
  EXPECT_TRUE(first->IsComplete);
  EXPECT_EQ(first->TotalStar, 5);
  EXPECT_TRUE(model->FindChapter(StageLevel::EASY, 2)->Unlock);
  EXPECT_TRUE(model->FindChapter(StageLevel::NORMAL, 1)->Unlock) << "by all stars";
  EXPECT_TRUE(meets(1) && meets(2) && meets(3));

  // Replaces the 3 stars of stage 11 by 1, leaving 1 + 2 = 3, too few for the 5 of condition 3.
  win(R"([{"configId": 11, "star": 1}])");
  EXPECT_EQ(model->TotalStar, 3) << "the server may take stars away";
  EXPECT_FALSE(meets(3));
}

TEST_F(QuestModelTest, WhatWasWonIsNewUntilItWasSeen) {
  auto news = [this](int stage) {
    auto info = model->FindStage(StageLevel::EASY, 1, stage);
    return std::pair(info->NewStars, info->IsNewlyOpen);
  };
  logIn(R"({"stageList": [{"configId": 11, "star": 1}]})");
  EXPECT_EQ(news(1), std::pair(0, false)) << "not what an earlier visit has brought";
  EXPECT_EQ(news(2), std::pair(0, false));
  // New stars add up over several wins: from 1 at login to 2 and then 3 makes 2 new ones. Stage 12
  // was open since the login and so is not newly open, while stage 21 opens through this win.
  win(R"([{"configId": 11, "star": 2}])");
  win(R"([{"configId": 11, "star": 3}, {"configId": 12, "star": 0}])");
  EXPECT_EQ(news(1), std::pair(2, false));
  EXPECT_EQ(news(2), std::pair(0, false));
  EXPECT_TRUE(model->FindStage(StageLevel::EASY, 2, 1)->IsNewlyOpen);
}

TEST_F(QuestModelTest, UnknownStagesAndMissingCastlesStopNoLogin) {
  logIn(R"({"stageList": [{"configId": 999, "star": 3}, {"configId": 11, "star": 2}]})");
  // The unknown stage still counts in the overall sum, 3 + 2, but belongs to no difficulty, so the
  // first one has 2.
  EXPECT_EQ(model->TotalStar, 5);
  EXPECT_EQ(model->levelStar[0], 2);
  EXPECT_TRUE(model->CheckStagePass(11));
}

TEST_F(QuestModelTest, FindsNeighboursOfStages) {
  auto number = [](const Ref<StageInfo>& stage) { return stage ? stage->configStage->id : 0; };
  // The very first stage has none before it and gets itself back; the first of an island gets the
  // last of the island before.
  EXPECT_EQ(number(model->FindPrevStage(StageLevel::EASY, 1, 1)), 11);
  EXPECT_EQ(number(model->FindPrevStage(StageLevel::EASY, 1, 2)), 11);
  EXPECT_EQ(number(model->FindPrevStage(StageLevel::EASY, 2, 1)), 12);
  EXPECT_EQ(model->FindNextConfigStage(12)->id, 21);
  EXPECT_EQ(model->FindNextConfigStage(22)->id, 11) << "after the last one the story begins anew";
}

TEST_F(QuestModelTest, TellsWhyAChapterIsLocked) {
  LanguageMgr::Instance()->SetupLanguage(
      SystemLanguage::English,
      {{"TEXT_QUEST_UNCOMPLETE_PREV_LEVEL", "First finish {0}"},
       {"TEXT_QUEST_EASY", "EASY"},
       {"TEXT_QUEST_UNLOCK_ISLAND2", "{0} stars"},
       {"TEXT_QUEST_UNLOCK_ISLAND1", "hero level {0}"}});
  EXPECT_EQ(model->GetChapterLockString(StageLevel::EASY, 2), "TEXT_QUEST_UNCOMPLETE_PREV_ISLAND");
  EXPECT_EQ(model->GetChapterLockString(StageLevel::NORMAL, 1), "First finish easy");
  // Stage 11 gives no unlockValue, so the text is filled with 0.
  EXPECT_EQ(model->GetChapterLockString(StageLevel::EASY, 1), "hero level 0");
  // With stage 12 won, the chapter's first hurdle is gone and the missing stars are named instead.
  win(R"([{"configId": 12, "star": 1}])");
  EXPECT_EQ(model->GetChapterLockString(StageLevel::NORMAL, 1), "4 stars");
  // Now 1 + 3 = 4 stars are enough for stage 211, but stage 111 before it is not won.
  win(R"([{"configId": 22, "star": 3}])");
  EXPECT_EQ(model->GetChapterLockString(StageLevel::NORMAL, 2), "TEXT_QUEST_UNCOMPLETE_PREV_ISLAND")
      << "stars alone do not open it";
}

TEST_F(QuestModelTest, CountsTodaysBattles) {
  logIn(R"({"dayFlags": {"pveDayCountList": [{"level": 0, "chapter": 1, "stage": 2, "count": 2},
                                             {"level": 0, "chapter": 1, "stage": 1, "count": 9}]}})");
  int fought = 0, allowed = 0;
  model->GetChallengeCount(StageLevel::EASY, 1, 2, fought, allowed);
  EXPECT_EQ(std::pair(fought, allowed), std::pair(2, 3));
  // A stage without challengeTimes has no limit, given as the largest int. One without a record
  // today counts as 0 battles.
  model->GetChallengeCount(StageLevel::EASY, 1, 1, fought, allowed);
  EXPECT_EQ(std::pair(fought, allowed), std::pair(9, INT32_MAX));
  model->GetChallengeCount(StageLevel::EASY, 2, 1, fought, allowed);
  EXPECT_EQ(std::pair(fought, allowed), std::pair(0, INT32_MAX));
}

}  // namespace
}  // namespace Kiv
