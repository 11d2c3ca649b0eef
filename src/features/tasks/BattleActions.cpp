// The actions that add what has happened in the battle that has just ended. Only the client sees that.
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "core/TaskService.h"
#include "engine/core/class_tables.h"

namespace Kiv::Game {
namespace {

using Battle3::BattleDataProvider;
using Actor = Ref<Battle3::BattleLogActorEntry>;

constexpr int stageBattle = int(BattleType::PVE);  // a second try is none

List<Actor> actorsOf(const BattleDataProvider& battle, int camp) {
  return battle.battleLog->actors.where([camp](const Actor& actor) { return actor->camp == camp; });
}
List<Actor> team(const BattleDataProvider& battle) { return actorsOf(battle, battle.hostCampId); }
List<Actor> fallenRivals(const BattleDataProvider& battle) {
  return actorsOf(battle, battle.rivalCampId).where([](const Actor& actor) { return actor->isDead; });
}

bool isPerson(const Actor& actor) { return actor->type == ActorType::Hero || actor->type == ActorType::NPC; }
int numberOf(const Actor& actor) { return parseNumber<int>(actor->configId).orElse(0); }
Ref<ConfigMonsterShape> shape(int id) { return GameConfigMgr::Instance()->FindMonsterShapeById(id); }

/// None for a monster.
Ref<DAOHero> recordOf(const BattleDataProvider& battle, const Actor& actor) {
  return FindFighter(actor->type, actor->configId, battle.displayInfo->heroInfo, battle.displayInfo->npcInfo);
}

/// The heroes and companions of the team.
List<Ref<DAOHero>> recordsOf(const BattleDataProvider& battle) {
  List<Ref<DAOHero>> records;
  for (const Actor& actor : team(battle))
    if (auto record = recordOf(battle, actor)) records.add(record);
  return records;
}
auto hasJob(int jobs) {
  return [jobs](const Ref<DAOHero>& hero) { return TaskService::Instance()->IsJobMatch(hero->job, jobs); };
}

/// A monster has none, and goes by the number of its shape.
int categoryOf(const BattleDataProvider& battle, const Actor& actor) {
  if (!isPerson(actor)) return numberOf(actor);
  auto record = recordOf(battle, actor);
  return record ? int(record->jobCategory) : 0;
}

enum class Likeness { Any, Model, ModelAndSkin, Template, Shape };

bool isLike(const Actor& monster, int id, Likeness likeness) {
  if (likeness == Likeness::Any) return true;
  auto wanted = shape(id), own = shape(numberOf(monster));
  if (!wanted || !own) return false;
  switch (likeness) {
    case Likeness::Model:
      return own->model == wanted->model;
    case Likeness::ModelAndSkin:
      return own->model == wanted->model && own->skin == wanted->skin;
    case Likeness::Template:
      return own->templateId == id;
    case Likeness::Shape:
      return own->id == id;
    default:
      return false;
  }
}

}  // namespace

bool TaskService::IsBattleMatch(const BattleDataProvider& dataProvider, int battleType, int lis) const {
  using namespace Battle3;
  if (battleType != 0 && battleType != int(dataProvider.battleType())) return false;
  if (lis == 0) return true;
  const auto& shown = dataProvider.displayInfo;
  auto isPlace = [lis](const auto& row) { return row && row->id == lis; };
  if (auto hidden = shown.to<BattleHiddenLevelDisplayInfo>()) return isPlace(hidden->cfgHiddenLevel);
  if (auto dungeon = shown.to<BattleDungeonDisplayInfo>()) return isPlace(dungeon->cfgDungeon);
  if (auto tower = shown.to<BattleClimbTowerDisplayInfo>()) return isPlace(tower->cfgClimbTower);

  auto onMap = shown.to<BattleStageDisplayInfo>();
  auto row = onMap ? onMap->cfgStageInfo : nullptr;
  int level = digits(lis, 2), island = digits(lis, 1), stage = digits(lis, 0);
  return row && row->level == level && (island == 0 || row->island == island) &&
         (stage == 0 || row->stage == stage);
}

struct BattleAction : ITaskAction {
 protected:
  /// None outside of a battle, and before its log has come.
  static Ref<BattleDataProvider> fought() {
    auto model = live<Battle3::BattleModel>();
    return model && model->dataProvider && model->dataProvider->battleLog ? model->dataProvider : nullptr;
  }
  /// The same, if it was a victory of this kind at this place.
  static Ref<BattleDataProvider> won(int battleType, int place) {
    auto battle = fought();
    bool isWon = battle && battle->battleLog->battleResult == battle->hostCampId;
    return isWon && TaskService::Instance()->IsBattleMatch(*battle, battleType, place) ? battle : nullptr;
  }
  static bool added(int& count, const TaskArgs& args, int more) { return reached(count, args, count + more); }
};

// p3 is the place of the victory. p2 is the kind of battle, unless only stages count.

/// Casts of skill p1.
struct TaskAction20031 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    int casts = 0;
    if (auto battle = won(args[1], args[2]))
      for (const Actor& actor : team(*battle))
        if (auto skill = actor->skills.find([&](const auto& each) { return each->skillId == args[0]; }))
          casts += skill->castCount;
    return added(count, args, casts);
  }
};

/// Victories with nothing but the jobs p1.
struct TaskAction20032 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = won(args[1], args[2]);
    return added(count, args, battle && recordsOf(*battle).all(hasJob(args[0])));
  }
};

/// Victories with one of the jobs p1.
struct TaskAction20044 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = won(args[1], args[2]);
    return added(count, args, battle && recordsOf(*battle).any(hasJob(args[0])));
  }
};

/// Victories with at most p1 heroes, and any number of companions.
struct TaskAction20033 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = won(args[1], args[2]);
    auto isHero = [](const Actor& actor) { return actor->type == ActorType::Hero; };
    return added(count, args, battle && team(*battle).count(isHero) <= args[0]);
  }
};

/// Victories that only one has lived through, with less than p1 ten-thousandths of his health.
struct TaskAction20034 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = won(args[1], args[2]);
    if (!battle) return added(count, args, 0);
    auto alive = battle->battleLog->actors.where([](const Actor& actor) {
      return isPerson(actor) && !actor->isDead;
    });
    return added(count, args, alive.size() == 1 && alive.first()->hpPersent * 10000 < float(args[0]));
  }
};

/// Monsters slain in stages and dungeons, also in a defeat. p2 says how they must be like shape p1.
struct TaskAction20035 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = fought();
    bool counts =
        battle && (battle->battleType() == BattleType::PVE || battle->battleType() == BattleType::DUNGEON);
    if (!counts) return added(count, args, 0);
    auto isWanted = [&](const Actor& actor) {
      bool isMonster = actor->type == ActorType::Monster || actor->type == ActorType::Boss;
      return isMonster && isLike(actor, args[0], Likeness(args[1]));
    };
    return added(count, args, fallenRivals(*battle).count(isWanted));
  }
};

/// Stages won with all fighters of category p1 standing, none of them revived more than p2 times.
struct TaskAction20036 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = won(stageBattle, args[2]);
    if (!battle) return added(count, args, 0);
    auto meant = team(*battle).where([&](const Actor& actor) {
      return args[0] == 0 || categoryOf(*battle, actor) == args[0];
    });
    auto stood = [&](const Actor& actor) { return !actor->isDead && actor->revialCount <= args[1]; };
    return added(count, args, !meant.empty() && meant.all(stood));
  }
};

/// Stages won in at most p1 rounds.
struct TaskAction20045 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    auto battle = won(stageBattle, args[2]);
    return added(count, args, battle && battle->battleLog->totalRound <= args[0]);
  }
};

/// Stages won in which a monster of template p1 fell first (p2 is 1) or last (2).
struct TaskAction20046 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override {
    constexpr int first = 1, last = 2;
    auto battle = won(stageBattle, args[2]);
    if (!battle || (args[1] != first && args[1] != last)) return added(count, args, 0);
    auto fallen = fallenRivals(*battle);
    fallen.sort([&](const Actor& a, const Actor& b) {
      return args[1] == first ? a->dieRound < b->dieRound : a->dieRound > b->dieRound;
    });
    auto monster = fallen.empty() ? nullptr : shape(numberOf(fallen.first()));
    return added(count, args, monster && monster->templateId == args[0]);
  }
};

/// Targets hit by a skill. The log does not tell them, so nothing is added.
struct TaskAction20047 : BattleAction {
  bool Meet(int& count, const TaskArgs& args) override { return added(count, args, 0); }
};

}  // namespace Kiv::Game

ENGINE_CLASS(Kiv::Game::TaskAction20031, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20032, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20044, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20033, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20034, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20035, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20036, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20045, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20046, (), ())
ENGINE_CLASS(Kiv::Game::TaskAction20047, (), ())
