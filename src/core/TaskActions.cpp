// The actions that ask only the account and the tables. 0 as a parameter means any.
#include <set>

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"
#include "core/ITaskAction.h"
#include "core/OnlineTimeModel.h"
#include "engine/core/class_tables.h"

namespace Kiv::Game {
namespace {

const DAOGameAccount& account() {
  static const DAOGameAccount nobody;
  auto model = GameContext::Instance()->Account();
  return model && model->GameAccount ? *model->GameAccount.raw() : nobody;
}
const GameAccountFlags& flags() {
  static const GameAccountFlags none;
  return account().flags ? *account().flags.raw() : none;
}
const GameAccountDayFlags& today() {
  static const GameAccountDayFlags none;
  return account().dayFlags ? *account().dayFlags.raw() : none;
}

bool anyOr(int wanted, int value) { return wanted == 0 || wanted == value; }
template <class Enum>
  requires std::is_enum_v<Enum>
bool anyOr(int wanted, Enum value) {
  return anyOr(wanted, int(value));
}

template <class T, class Value>
int highest(const List<Ref<T>>& records, Value value) {
  int best = 0;
  for (auto& record : records) best = std::max(best, value(*record));
  return best;
}
template <class T, class Value>
int sum(const List<Ref<T>>& records, Value value) {
  int all = 0;
  for (auto& record : records) all += value(*record);
  return all;
}

Ref<DAOBuild> building(int configId) {
  return account().builds.find([&](const Ref<DAOBuild>& build) { return build->configId == configId; });
}

/// p1 island, p2 stage, p3 difficulty.
bool isStage(int configId, const TaskArgs& args) {
  auto stage = GameConfigMgr::Instance()->FindConfigStage(configId);
  return stage && anyOr(args[0], stage->island) && anyOr(args[1], stage->stage) && stage->level == args[2];
}

}  // namespace

/// Always met.
struct TaskActionTrue : ITaskAction {
  bool Meet(int&, const TaskArgs&) override { return true; }
};

/// Never met.
struct TaskActionFalse : ITaskAction {
  bool Meet(int&, const TaskArgs&) override { return false; }
};

/// Somebody else counts.
struct TaskActionDef : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override { return count >= args[3]; }
};

// The account and its heroes

/// The account's level.
struct TaskAction10010 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override { return reached(count, args, account().level); }
};

/// Days with a login.
struct TaskAction10020 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto online = live<OnlineTimeModel>();
    return reached(count, args, online ? online->onlineDay() : today().loginDays);
  }
};

/// Heroes of category p1.
struct TaskAction2010 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().heros.count([&](const Ref<DAOHero>& hero) {
      return anyOr(args[0], hero->jobCategory);
    }));
  }
};

/// The highest level of a hero of category p1.
struct TaskAction2020 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(
        count, args, highest(account().heros, [&](const DAOHero& hero) {
          return anyOr(args[0], hero.jobCategory) ? hero.level : 0;
        }));
  }
};

/// Heroes of level p1 or more.
struct TaskAction2025 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().heros.count([&](const Ref<DAOHero>& hero) {
      return hero->level >= args[0];
    }));
  }
};

/// Different categories among the heroes.
struct TaskAction2030 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    std::set<HeroJobCategory> categories;
    for (auto& hero : account().heros) categories.insert(hero->jobCategory);
    return reached(count, args, int(categories.size()));
  }
};

/// Companions with the number p1.
struct TaskAction2050 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().npcs.count([&](const Ref<DAONPC>& npc) {
      return anyOr(args[0], npc->npcId);
    }));
  }
};

/// The best practice of any hero with weapon p1.
struct TaskAction2060 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(
        count, args, highest(account().heros, [&](const DAOHero& hero) {
          return highest(hero.weaponProficiencies.orElse({}), [&](const DAOWeaponProficiency& weapon) {
            return anyOr(args[0], weapon.id) ? weapon.occLevel : 0;
          });
        }));
  }
};

/// Free places for heroes in the castle.
struct TaskAction2070 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto model = GameContext::Instance()->Account();
    auto allowed = model ? model->CastleRow() : nullptr;
    int places = allowed ? allowed->heroSlots : 0;
    return reached(count, args, std::max(places - account().heros.size(), 0));
  }
};

/// Heroes and companions.
struct TaskAction2080 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().heros.size() + account().npcs.size());
  }
};

/// Heroes of gender p1.
struct TaskAction2090 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().heros.count([&](const Ref<DAOHero>& hero) {
      return hero->bIsHero && int(hero->gender) == args[0];
    }));
  }
};

// Stages and dungeons

/// Whether stage p2 of island p1 is open at difficulty p3.
struct TaskAction1010 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto stage = GameConfigMgr::Instance()->FindConfigStage(args[0], args[2], args[1]);
    bool open =
        stage && (stage->preconditionId == 0 || account().stageList.any([&](const Ref<DAOStage>& won) {
          return won->configId == stage->preconditionId && won->star > 0;
        }));
    return holds(count, open);
  }
};

/// Wins in dungeon p1, at its p2-th difficulty.
struct TaskAction1050 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    int wins = 0, sort = 0, position = 0;
    if (auto tables = GameConfigMgr::Instance()->config())
      for (auto& [id, dungeon] : tables->Dungeons) {
        position = dungeon->sort == sort ? position + 1 : 1;
        sort = dungeon->sort;
        if (!anyOr(args[0], sort) || !anyOr(args[1], position)) continue;
        auto flag = flags().dungeonStageFlags.find([&](const Ref<DAOStageFlag>& each) {
          return each->configId == dungeon->id;
        });
        if (flag) wins += flag->winCount;
      }
    return reached(count, args, wins);
  }
};

/// Today's visits to dungeon p1.
struct TaskAction1051 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(
        count, args, sum(today().dungeonCountList, [&](const DungeonDayCount& each) {
          return anyOr(args[0], each.configId) ? each.count : 0;
        }));
  }
};

/// Wins of stage p2 of island p1 at difficulty p3. The count stops at the amount to reach.
struct TaskAction1060 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    int wins = sum(flags().pveStageFlags, [&](const DAOStageFlag& each) {
      return isStage(each.configId, args) ? each.winCount : 0;
    });
    return reached(count, args, std::min(wins, args[3]));
  }
};

/// Today's battles there.
struct TaskAction1061 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(
        count, args, sum(today().pveDayCountList, [&](const BattleDayCount& each) {
          return isStage(each.configId, args) ? each.count : 0;
        }));
  }
};

/// Whether hidden stage p1 is won.
struct TaskAction1070 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto flag = flags().hiddenStageFlags.find([&](const Ref<DAOStageFlag>& each) {
      return each->configId == args[0];
    });
    return holds(count, flag && flag->winCount > 0);
  }
};

/// Never met, whatever the count.
struct TaskAction1080 : ITaskAction {
  bool Meet(int&, const TaskArgs&) override { return false; }
};

/// Whether star chest p1 is claimed.
struct TaskAction10030 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().rewardBundle.contains(args[0]));
  }
};

// Equipment, items, achievements, buildings

/// The highest enhancement of a piece of kind p1.
struct TaskAction3025 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(
        count, args, highest(account().equipments, [&](DAOEquipment& piece) {
          return anyOr(args[0], piece.Category()) ? piece.enhanceLevel : 0;
        }));
  }
};

/// Pieces of row p1, quality p2 and p3 stars.
struct TaskAction3035 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().equipments.count([&](const Ref<DAOEquipment>& piece) {
      auto row = piece->Config();
      return row && anyOr(args[0], row->id) && anyOr(args[1], row->bgColor) && anyOr(args[2], row->star);
    }));
  }
};

/// Worn pieces of kind p2. p1 says by whom: 0 is any one hero, -1 every one, else every one of a category.
struct TaskAction3050 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    int heroes = args[0], kind = args[1], wanted = args[3];
    int best = 0;
    for (auto& hero : account().heros) {
      if (heroes > 0 && int(hero->jobCategory) != heroes) continue;
      int worn = hero->equipments.count([&](const Ref<DAOEquipment>& piece) {
        return piece && anyOr(kind, piece->Category());
      });
      best = std::max(best, worn);
      bool decided = heroes == 0 ? worn >= wanted : worn < wanted;
      if (!decided) continue;
      count = worn;
      return heroes == 0;
    }
    count = heroes == 0 ? best : wanted;
    return heroes != 0;
  }
};

/// Items of category p1, kind p2 and row p3.
struct TaskAction5015 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(
        count, args, sum(account().items, [&](DAOItem& item) {
          auto row = item.Config();
          bool fits =
              row && anyOr(args[0], row->type) && anyOr(args[1], row->subType) && anyOr(args[2], row->id);
          return fits ? item.amount : 0;
        }));
  }
};

/// Achievements of which a level is claimed.
struct TaskAction5030 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().achievements.count([](const Ref<DAOAchievement>& each) {
      return each->claimedLevel >= 0;
    }));
  }
};

/// Claimed levels of achievement p1.
struct TaskAction5031 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto achievement = account().achievements.find([&](const Ref<DAOAchievement>& each) {
      return each->id == args[0];
    });
    return reached(count, args, achievement ? achievement->claimedLevel + 1 : 0);
  }
};

/// Whether building p1 is unlocked. The count plays no part.
struct TaskAction4010 : ITaskAction {
  bool Meet(int&, const TaskArgs& args) override {
    auto build = building(args[0]);
    return build && build->status != BUILD_STATUS::LOCK && build->status != BUILD_STATUS::LOCK_ACTIVE;
  }
};

/// Buildings of kind p1 that stand or are being built.
struct TaskAction4020 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    return reached(count, args, account().builds.count([&](const Ref<DAOBuild>& build) {
      return build->configId == args[0] &&
             (build->status == BUILD_STATUS::NORMAL || build->status == BUILD_STATUS::BUILDING);
    }));
  }
};

/// The level of building p1.
struct TaskAction4030 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto build = building(args[0]);
    return reached(count, args, build && build->status != BUILD_STATUS::LOCK ? build->level : 0);
  }
};

/// Visits to the black market: each update is one.
struct TaskAction20001 : ITaskAction {
  bool Meet(int& count, const TaskArgs& args) override { return reached(count, args, count + 1); }
};

}  // namespace Kiv::Game

ENGINE_CLASS(Kiv::Game::TaskActionTrue, (), ())
ENGINE_CLASS(Kiv::Game::TaskActionFalse, (), ())
ENGINE_CLASS(Kiv::Game::TaskActionDef, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction10010, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction10020, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2010, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2020, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2025, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2030, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2050, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2060, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2070, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2080, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction2090, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1010, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1050, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1051, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1060, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1061, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1070, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction1080, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction10030, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction3025, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction3035, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction3050, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction5015, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction5030, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction5031, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction4010, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction4020, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction4030, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20001, (), ())
