#include "core/TaskActions.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"

#include <set>

namespace Kiv::Game {
namespace {

using enum MissionTarget;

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

/// Most targets: the count is what the game shows now.
bool reached(int& count, const TaskArgs& args, int measured) {
  count = measured;
  return count >= args[3];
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

TaskAction TaskActions::Find(MissionTarget target) {
  static const Map<MissionTarget, TaskAction> actions{
      {MISSION_TARGET_Def, [](int& count, const TaskArgs& args) { return count >= args[3]; }},
      {MISSION_TARGET_FALSE, [](int&, const TaskArgs&) { return false; }},
      {MISSION_TARGET_TRUE, [](int&, const TaskArgs&) { return true; }},
      {MISSION_TARGET_ACCOUNT_LV, AccountLevel},
      {MISSION_TARGET_LOGIN_DAYS, LoginDays},
      {MISSION_TARGET_HERO_COUNT, HeroCount},
      {MISSION_TARGET_HERO_LEVEL, HeroLevel},
      {MISSION_TARGET_HERO_LEVEL_AMOUNT, HeroLevelAmount},
      {MISSION_TARGET_HERO_JOB_AMOUNT, HeroJobAmount},
      {MISSION_TARGET_NPC_COUNT, NpcCount},
      {MISSION_TARGET_HERO_OCC_EXP, WeaponProficiency},
      {MISSION_TARGET_NEW_HERO_ACCOUNT, FreeHeroPlaces},
      {MISSION_TARGET_HERO_NPC_COUNT, HeroAndNpcCount},
      {MISSION_TARGET_HERO_GENDER_COUNT, HeroGenderCount},
      {MISSION_TARGET_PVE_STAGE_UNLOCK, StageUnlocked},
      {MISSION_TARGET_DUNGEON_TOTAL_COUNT, DungeonWins},
      {MISSION_TARGET_DAILY_DUNGEON_COUNT, DungeonsToday},
      {MISSION_TARGET_PEV_STAGE_COUNT, StageWins},
      {MISSION_TARGET_DAILY_PEV_STAGE_COUNT, StagesToday},
      {MISSION_TARGET_PVE_HIDE_STAGE, HiddenStageWon},
      {MissionTarget(1080), [](int&, const TaskArgs&) { return false; }},
      {MISSION_TARGET_PVE_CLAIM_CAHEST, StarChestClaimed},
      {MISSION_TARGET_EQUIP_ENHANCE_LEVEL, EnhanceLevel},
      {MISSIONG_TARGET_GET_EQUIPMENT, EquipmentOwned},
      {MISSION_TARGET_EQUIP_ON_HEROS, EquipmentWorn},
      {MISSION_TARGET_HAS_ITEM, ItemAmount},
      {MISSION_TARGET_AMOUNT_ACHIEVEMENT, AchievementCount},
      {MISSION_TARGET_FINISH_ACHIEVEMENT, AchievementLevel},
      {MISSION_TARGET_BUILD_UNLOCK, BuildingUnlocked},
      {MISSION_TARGET_BUILD_CREATE, BuildingsCreated},
      {MISSION_TARGET_BUILD_UPGRADE, BuildingLevel},
      {MISSION_TARGET_OPEN_BLACK_MARKET,
       [](int& count, const TaskArgs& args) { return reached(count, args, count + 1); }}};
  return actions.orElse(target, nullptr);
}

bool TaskActions::AccountLevel(int& count, const TaskArgs& args) {
  return reached(count, args, account().level);
}

bool TaskActions::LoginDays(int& count, const TaskArgs& args) {
  return reached(count, args, account().flags ? flags().loginDays : today().loginDays);
}

bool TaskActions::HeroCount(int& count, const TaskArgs& args) {
  return reached(count, args, account().heros.count([&](const Ref<DAOHero>& hero) {
    return anyOr(args[0], hero->jobCategory);
  }));
}

bool TaskActions::HeroLevel(int& count, const TaskArgs& args) {
  return reached(
      count, args, highest(account().heros, [&](const DAOHero& hero) {
        return anyOr(args[0], hero.jobCategory) ? hero.level : 0;
      }));
}

bool TaskActions::HeroLevelAmount(int& count, const TaskArgs& args) {
  return reached(count, args, account().heros.count([&](const Ref<DAOHero>& hero) {
    return hero->level >= args[0];
  }));
}

bool TaskActions::HeroJobAmount(int& count, const TaskArgs& args) {
  std::set<HeroJobCategory> categories;
  for (auto& hero : account().heros) categories.insert(hero->jobCategory);
  return reached(count, args, int(categories.size()));
}

bool TaskActions::NpcCount(int& count, const TaskArgs& args) {
  return reached(count, args, account().npcs.count([&](const Ref<DAONPC>& npc) {
    return anyOr(args[0], npc->npcId);
  }));
}

bool TaskActions::WeaponProficiency(int& count, const TaskArgs& args) {
  return reached(
      count, args, highest(account().heros, [&](const DAOHero& hero) {
        return highest(hero.weaponProficiencies.orElse({}), [&](const DAOWeaponProficiency& weapon) {
          return anyOr(args[0], weapon.id) ? weapon.occLevel : 0;
        });
      }));
}

bool TaskActions::FreeHeroPlaces(int& count, const TaskArgs& args) {
  constexpr int castleId = int(BUILD_CATEGORY::CASTLE);
  auto castle = building(castleId);
  auto rows = GameConfigMgr::Instance()->FindBuild(castleId);
  bool known = castle && rows && rows->levels.hasIndex(castle->level - 1);
  int places = known ? rows->levels[castle->level - 1]->heroSlots : 0;
  return reached(count, args, std::max(places - account().heros.size(), 0));
}

bool TaskActions::HeroAndNpcCount(int& count, const TaskArgs& args) {
  return reached(count, args, account().heros.size() + account().npcs.size());
}

bool TaskActions::HeroGenderCount(int& count, const TaskArgs& args) {
  return reached(count, args, account().heros.count([&](const Ref<DAOHero>& hero) {
    return hero->bIsHero && int(hero->gender) == args[0];
  }));
}

/// p1 island, p2 stage, p3 difficulty. The amount plays no part.
bool TaskActions::StageUnlocked(int& count, const TaskArgs& args) {
  auto stage = GameConfigMgr::Instance()->FindConfigStage(args[0], args[2], args[1]);
  bool open =
      stage && (stage->preconditionId == 0 || account().stageList.any([&](const Ref<DAOStage>& won) {
        return won->configId == stage->preconditionId && won->star > 0;
      }));
  count = open;
  return open;
}

/// p1 the dungeon, p2 the position of its difficulty.
bool TaskActions::DungeonWins(int& count, const TaskArgs& args) {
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

bool TaskActions::DungeonsToday(int& count, const TaskArgs& args) {
  return reached(
      count, args, sum(today().dungeonCountList, [&](const DungeonDayCount& each) {
        return anyOr(args[0], each.configId) ? each.count : 0;
      }));
}

/// The count stops at the amount to reach.
bool TaskActions::StageWins(int& count, const TaskArgs& args) {
  int wins = sum(flags().pveStageFlags, [&](const DAOStageFlag& each) {
    return isStage(each.configId, args) ? each.winCount : 0;
  });
  return reached(count, args, std::min(wins, args[3]));
}

bool TaskActions::StagesToday(int& count, const TaskArgs& args) {
  return reached(
      count, args, sum(today().pveDayCountList, [&](const BattleDayCount& each) {
        return isStage(each.configId, args) ? each.count : 0;
      }));
}

bool TaskActions::HiddenStageWon(int& count, const TaskArgs& args) {
  auto flag = flags().hiddenStageFlags.find([&](const Ref<DAOStageFlag>& each) {
    return each->configId == args[0];
  });
  count = flag && flag->winCount > 0;
  return count > 0;
}

bool TaskActions::StarChestClaimed(int& count, const TaskArgs& args) {
  return reached(count, args, account().rewardBundle.contains(args[0]));
}

/// p1 the kind of piece.
bool TaskActions::EnhanceLevel(int& count, const TaskArgs& args) {
  return reached(
      count, args, highest(account().equipments, [&](DAOEquipment& piece) {
        return anyOr(args[0], piece.Category()) ? piece.enhanceLevel : 0;
      }));
}

/// p1 the piece, p2 its quality, p3 its stars.
bool TaskActions::EquipmentOwned(int& count, const TaskArgs& args) {
  return reached(count, args, account().equipments.count([&](const Ref<DAOEquipment>& piece) {
    auto row = piece->Config();
    return row && anyOr(args[0], row->id) && anyOr(args[1], row->bgColor) && anyOr(args[2], row->star);
  }));
}

/// p1 the heroes: 0 is any one of them, -1 every one, else every one of a category. p2 the kind of piece.
bool TaskActions::EquipmentWorn(int& count, const TaskArgs& args) {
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

/// p1 the category, p2 the kind, p3 the item.
bool TaskActions::ItemAmount(int& count, const TaskArgs& args) {
  return reached(
      count, args, sum(account().items, [&](DAOItem& item) {
        auto row = item.Config();
        bool fits =
            row && anyOr(args[0], row->type) && anyOr(args[1], row->subType) && anyOr(args[2], row->id);
        return fits ? item.amount : 0;
      }));
}

bool TaskActions::AchievementCount(int& count, const TaskArgs& args) {
  return reached(count, args, account().achievements.count([](const Ref<DAOAchievement>& each) {
    return each->claimedLevel >= 0;
  }));
}

bool TaskActions::AchievementLevel(int& count, const TaskArgs& args) {
  auto achievement = account().achievements.find([&](const Ref<DAOAchievement>& each) {
    return each->id == args[0];
  });
  return reached(count, args, achievement ? achievement->claimedLevel + 1 : 0);
}

/// The count plays no part.
bool TaskActions::BuildingUnlocked(int&, const TaskArgs& args) {
  auto build = building(args[0]);
  return build && build->status != BUILD_STATUS::LOCK && build->status != BUILD_STATUS::LOCK_ACTIVE;
}

bool TaskActions::BuildingsCreated(int& count, const TaskArgs& args) {
  return reached(count, args, account().builds.count([&](const Ref<DAOBuild>& build) {
    return build->configId == args[0] &&
           (build->status == BUILD_STATUS::NORMAL || build->status == BUILD_STATUS::BUILDING);
  }));
}

bool TaskActions::BuildingLevel(int& count, const TaskArgs& args) {
  auto build = building(args[0]);
  return reached(count, args, build && build->status != BUILD_STATUS::LOCK ? build->level : 0);
}

}  // namespace Kiv::Game
