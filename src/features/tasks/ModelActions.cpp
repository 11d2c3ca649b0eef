// The actions that ask the model of a feature. Without that model there is nothing to count.
#include "core/AccountModel.h"
#include "core/ITaskAction.h"
#include "engine/core/class_tables.h"
#include "features/arena/ArenaModel.h"
#include "features/friends/FriendModel.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/missions/MissionModel.h"
#include "features/stages/QuestModel.h"

namespace Kiv::Game {

// The chapter map

/// Stars of stage p2 of island p1 at difficulty p3.
struct TaskAction1011 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto quests = live<QuestModel>();
    auto stage = quests ? quests->FindStage(StageLevel(args[2]), args[0], args[1]) : nullptr;
    return reached(count, args, stage ? std::max(stage->Star, 0) : 0);
  }
};

/// Whether island p1 is open at difficulty p3.
struct TaskAction1030 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto quests = live<QuestModel>();
    auto chapter = quests ? quests->FindChapter(StageLevel(std::max(args[2], 0)), args[0]) : nullptr;
    return holds(count, chapter && chapter->Unlock);
  }
};

/// Stars of island p1, or of all islands, at difficulty p3.
struct TaskAction1031 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    int stars = 0;
    if (auto quests = live<QuestModel>())
      for (const Ref<ChapterInfo>& chapter : quests->GetChapterOfLevel(StageLevel(args[2])))
        if (args[0] < 1 || chapter->Island == args[0]) stars += std::max(chapter->TotalStar, 0);
    return reached(count, args, stars);
  }
};

// Missions and the guide

/// Whether the story has come as far as mission p1.
struct TaskAction10011 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto missions = live<MissionModel>();
    auto isIt = [&](const Ref<DAOMissionInfo>& each) { return each->configId == args[0]; };
    return holds(
        count, missions && (missions->IsMainMissionObtained(args[0]) || missions->mainMissions().any(isIt)));
  }
};

/// Whether mission p1 is done, claimed or not. It counts all or nothing.
struct TaskAction14010 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto missions = live<MissionModel>();
    auto isIt = [&](const Ref<DAOMissionInfo>& each) { return each->configId == args[0]; };
    auto mission = missions ? missions->allMissions().find(isIt) : nullptr;
    bool isDone = mission && (mission->complete || missions->IsMainMissionObtained(args[0]));
    count = isDone ? args[3] : 0;
    return isDone;
  }
};

/// Whether mission p1 is claimed. It counts all or nothing.
struct TaskAction14020 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto missions = live<MissionModel>();
    bool isClaimed = missions && missions->IsMainMissionObtained(args[0]);
    count = isClaimed ? args[3] : 0;
    return isClaimed;
  }
};

/// Whether the player has had lesson p1.
struct TaskAction10013 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto account = live<AccountModel>();
    if (!account || !account->GameAccount) return holds(count, false);
    if (auto guide = live<NewbieGuideModel>()) return holds(count, guide->CheckNewbieGuideComplete(args[0]));
    return holds(count, account->GameAccount->newbieGuideMainLine.contains(args[0]));
  }
};

// Friends and the arena. Until their figures have been asked for, the count stays what it was.

/// Friends in the game.
struct TaskAction20042 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    if (auto friends = live<FriendModel>(); friends && friends->IsDataReady)
      count = friends->Friends.count([](const Ref<DAOFriend>& each) { return each->isGameFrind; });
    return count >= args[3];
  }
};

struct ArenaAction : ITaskAction {
 protected:
  using Record = DAOArenaDetailData;

  static bool measured(int& count, const TaskArgs& args, int Record::*figure) {
    if (auto arena = live<ArenaModel>(); arena && arena->IsDataReady) count = (*arena->DetailData()).*figure;
    return count >= args[3];
  }
};

/// Matches of all time (p1 is 0) or of this season.
struct TaskAction20037 : ArenaAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return measured(
        count, args, args[0] == 0 ? &Record::arenaChallengeCount : &Record::arenaSeasonChallengeCount);
  }
};

/// Wins of all time (p1 is 0) or of this season.
struct TaskAction20038 : ArenaAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return measured(count, args, args[0] == 0 ? &Record::arenaWinCount : &Record::arenaSeasonWinCount);
  }
};

/// The longest row of wins in this season.
struct TaskAction20039 : ArenaAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return measured(count, args, &Record::arenaSeasonMaxWinningStreak);
  }
};

/// Attacks that the guards have beaten off.
struct TaskAction20040 : ArenaAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return measured(count, args, &Record::arenaDefendWinCount);
  }
};

/// The best score of this season.
struct TaskAction20041 : ArenaAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return measured(count, args, &Record::arenaSeasonMaxPanelScore);
  }
};

/// Today's wins.
struct TaskAction20043 : ArenaAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return measured(count, args, &Record::dailyWinCount);
  }
};

}  // namespace Kiv::Game

ENGINE_CLASS(Kiv::Game::TaskAction1011, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1030, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1031, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction10011, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction14010, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction14020, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction10013, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20042, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20037, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20038, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20039, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20040, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20041, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20043, (), ())
