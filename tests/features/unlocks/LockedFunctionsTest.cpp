/*
 * Checks how the lock model decides which game functions are open, using small JSON tables in
 * place of real configuration. The fixture loads the tables, registers the account and lock models
 * and runs a frame to make them live. A test then logs in with a remembered string and may change
 * the account, send a refresh or mark functions as seen. Results are read back as statuses, as a
 * count of unlock messages and as the text kept in the account preferences.
 */
#include "features/unlocks/LockedFunctionsModel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountPrefs.h"
#include "core/UtilTools.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/framework/FrameworkTest.h"

#include <filesystem>

namespace Kiv {
namespace {

using enum NewFunctionStatus;
// The value under this key is a flat list of id and status pairs split by semicolons: "9;2;40;2"
// says that 9 and 40 are both New.
constexpr const char* stored = "new_unlocked_functions";

// 9 opens at account level 5, 35 with a won stage, 30 and 31 are open, 40 has a condition that nobody wrote.
constexpr auto tables = R"({
  "GameCondition": {"0": {"id": 0}, "1": {"id": 1, "condition": 10010, "p4": 5}, "2": {"id": 2, "condition": 1010, "p1": 1, "p2": 2}},
  "QuestStage": {"1": {"id": 1, "island": 1, "stage": 1}, "2": {"id": 2, "island": 1, "stage": 2, "preconditionId": 1}},
  "ConditionFunctions": {"9": {"id": 9, "condition": 1}, "35": {"id": 35, "condition": 2, "uperId": 9},
                         "30": {"id": 30, "uperId": 10}, "31": {"id": 31, "uperId": 10}, "40": {"id": 40, "condition": 77}}
})";

struct LockedFunctionsTest : FrameworkTest {
  LockedFunctionsTest() {
    std::filesystem::create_directories(folder);
    setFolders(folder.string(), {});
    GameConfigMgr::Instance()->Load(tables);
    mvc().Register<AccountModel>().Register<LockedFunctionsModel>();
    // Registered components become live at the end of a frame, so Find would give nothing before
    // this one.
    clock.frame();
    model = mvc().Find<LockedFunctionsModel>();
    messages().Receive(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED, {model, [this] { ++told; }});
    // Below the 5 that condition 1 asks for, so that 9 starts out locked.
    account().level = 1;
    clock.frame();
  }
  ~LockedFunctionsTest() override {
    setFolders({}, {});
    std::filesystem::remove_all(folder);
  }

  DAOGameAccount& account() {
    auto holder = mvc().Find<AccountModel>();
    if (!holder->GameAccount) holder->GameAccount = make<DAOGameAccount>();
    return *holder->GameAccount;
  }
  // The text has to be stored first, because the model takes up what was remembered during
  // LoginResetComplete.
  void logIn(const std::string& remembered = {}) {
    AccountPrefs::SetString(stored, remembered);
    model->LoginResetComplete();
  }
  void refresh(TaskModulesType module) {
    messages().Send(GameNotifyIds::Refresh_Tasks, make<NotifyArg>(Value(module)));
    clock.frames(2);
  }
  NewFunctionStatus status(int function) { return NewFunctionStatus(model->GetFunctionStatus(function)); }

  // The process id keeps test runs that go on at the same time out of each other's folder.
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("unlocks-" + std::to_string(getpid()));
  Ref<LockedFunctionsModel> model;
  int told = 0;
};

TEST_F(LockedFunctionsTest, AFunctionOpensWhenItsPartOfTheGameChanges) {
  logIn();
  EXPECT_EQ(status(9), Locked);
  EXPECT_EQ(status(30), Unlocked);
  EXPECT_EQ(status(40), Locked);
  EXPECT_EQ(status(1234), Unlocked) << "the tables don't know it";
  EXPECT_TRUE(mvc().Find<IFunctionLocks>()->IsFunctionLocked(FunctionID(9)));

  account().level = 5;
  refresh(TaskModulesType::Building);
  EXPECT_EQ(status(9), Locked) << "its condition does not hang on buildings";
  // Condition 77 is missing from GameCondition. That leaves 40 locked at login, but the first
  // refresh opens it, whatever module it names.
  EXPECT_EQ(status(40), New) << "nothing holds it back";
  refresh(TaskModulesType::ACCOUNT);
  EXPECT_EQ(status(9), New);
  // One message came for 40 and one for 9. The refresh below changes nothing and so must not add a
  // third.
  EXPECT_EQ(told, 2);
  EXPECT_EQ(AccountPrefs::GetString(stored), "9;2;40;2");
  refresh(TaskModulesType::ACCOUNT);
  EXPECT_EQ(told, 2);

  model->MarkFunctionPrompted({FunctionID(9), FunctionID(30), FunctionID(1234)});
  EXPECT_EQ(status(9), Prompted);
  // Prompting moves on what was New, like 9; a function that was already open keeps its status.
  EXPECT_EQ(status(30), Unlocked);
  model->MarkFunctionUnLocked({FunctionID(9), FunctionID(40)});
  // Once 9 and 40 are unlocked there is nothing left to remember, so the text becomes empty.
  EXPECT_EQ(AccountPrefs::GetString(stored), "");
}

TEST_F(LockedFunctionsTest, RemembersWhatThePlayerHasNotSeen) {
  struct Case {
    const char* remembered;
    NewFunctionStatus mission, mainMissions;
  };
  // A remembered 2 makes 9 New even at level 1. Bad pairs are dropped one by one: an id without a
  // status, a status that is no number, or the unknown 7, after which the later "9;2" still
  // counts.
  for (auto [remembered, mission, mainMissions] :
       {Case{"9;2;35;3", New, Locked},
        {"9;2;35", New, Locked},
        {"9;x;35;2", Locked, New},
        {";;;", Locked, Locked},
        {"9;7;9;2", New, Locked},
        {"", Locked, Locked}}) {
    // All cases log in on the same model, so a login must also wipe the statuses left by the case
    // before.
    logIn(remembered);
    EXPECT_EQ(status(9), mission) << remembered;
    EXPECT_EQ(status(35), mainMissions) << remembered;
    EXPECT_EQ(status(30), Unlocked) << "the rest of the login goes on after " << remembered;
  }
}

TEST_F(LockedFunctionsTest, TheFirstNewOneBehindAnEntryLeads) {
  // Both sit behind entry 10. The remembered text names 31 first, yet 30 leads, so the order of
  // the text does not decide.
  logIn("31;2;30;2");
  EXPECT_TRUE(model->IsFunctionNewAndVeryFirst(30));
  EXPECT_FALSE(model->IsFunctionNewAndVeryFirst(31));
  model->MarkFunctionUnLocked({FunctionID(30)});
  EXPECT_TRUE(model->IsFunctionNewAndVeryFirst(31));
  EXPECT_FALSE(model->IsFunctionNewAndVeryFirst(1234));
}

}  // namespace
}  // namespace Kiv
