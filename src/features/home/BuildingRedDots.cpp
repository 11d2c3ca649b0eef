// The red dots on the names of the buildings.
#include "config/Heroes.h"
#include "engine/data.h"
#include "features/arena/ArenaModel.h"
#include "features/equipment/EquipmentModel.h"
#include "features/home/BuildingController.h"
#include "features/mail/MailModel.h"
#include "features/missions/AchievementModel.h"
#include "features/wishing/WishingLotteryModel.h"

namespace Kiv::Controllers {

using enum BUILD_CATEGORY;

namespace {

// The wait stands in for a signal: showRedDot skips a building without a name label, so a pass
// that ran too early would leave no dot.
constexpr float dotsAfter = 4;  // seconds, when all names are there

struct RedDot {
  BUILD_CATEGORY building;
  void (BuildingController::*update)();
};
// Serves both the first pass over all rows and the refresh of one category. A building whose dot
// should react to RefreshBuildRedDot needs a row here.
constexpr RedDot redDots[] = {
    {CASTLE, &BuildingController::UpdateCastleBuildRedDot},
    {ALTAR, &BuildingController::UpdateAltarBuildRedDot},
    {ACHIEVEMENT, &BuildingController::UpDateAcheievementRedDot},
    {MAIL, &BuildingController::UpdateMailRedDot},
    {BLACKSMITH, &BuildingController::UpdateBlackSmith},
    {IRON, &BuildingController::UpdateWorkerNum},
    {ARENA, &BuildingController::UpdateArenaRedDot}};

}  // namespace

Task<> BuildingController::RedDotNumInit() {
  co_await seconds(dotsAfter);
  for (const RedDot& dot : redDots) (this->*dot.update)();
}

// The notification carries the category. One without a row in the table changes nothing.
void BuildingController::RefreshBuildRedDot(NotifyArg& arg) {
  auto building = arg.As<BUILD_CATEGORY>();
  for (const RedDot& dot : redDots)
    if (dot.building == building) (this->*dot.update)();
}

/// A building at rest shows what waits in it. `always` also tells of one that is being built.
void BuildingController::showRedDot(BUILD_CATEGORY category, int count, bool always) {
  auto build = FindBuildScript(int(category));
  auto bubble = build ? build->buildState : nullptr;
  // A count that comes while the building is not NORMAL is dropped, not kept for later, so the dot
  // needs another update once the work is over.
  if (bubble && bubble->buildingUIName && (always || bubble->Status() == BUILD_STATUS::NORMAL))
    bubble->buildingUIName->SetRedHotState(count);
}

// What waits where

void BuildingController::UpdateCastleBuildRedDot() {
  // Room for a hero counts as one more: with 3 from the equipment and a free place the castle gets
  // 4.
  showRedDot(CASTLE, int(buildingModel->HasRoomForHero()) + mvc->Find<EquipmentModel>()->RedDotCount());
}

void BuildingController::UpdateAltarBuildRedDot() {
  showRedDot(ALTAR, mvc->Find<WishingLotteryModel>()->RedDotCount());
}

void BuildingController::UpDateAcheievementRedDot() {
  showRedDot(ACHIEVEMENT, mvc->Find<AchievementModel>()->redDotCount());
}

void BuildingController::UpdateMailRedDot() { showRedDot(MAIL, mvc->Find<MailModel>()->redDotCount()); }

void BuildingController::UpdateBlackSmith() {
  showRedDot(BLACKSMITH, mvc->Find<EquipmentModel>()->RedDotCount());
}

// The comparison turns into 1 or 0, so five idle workers still give a count of 1.
void BuildingController::UpdateWorkerNum() { showRedDot(IRON, buildingModel->IdleWorkers() > 0); }

void BuildingController::UpdateArenaRedDot() { showRedDot(ARENA, mvc->Find<ArenaModel>()->RedDotCount()); }

// Takes the count from the notification and does not ask the model, unlike
// UpDateAcheievementRedDot.
void BuildingController::AcheievementAddNewFunction(NotifyArg& arg) {
  showRedDot(ACHIEVEMENT, arg.As<int>());
}

void BuildingController::MailAddNewFunction(NotifyArg& arg) { showRedDot(MAIL, arg.As<int>()); }

void BuildingController::EquipAddNewFunction(NotifyArg& arg) { showRedDot(BLACKSMITH, arg.As<int>(), true); }

// For scripts

bool BuildingController::FindNoEquipSKill(
    const Ref<DAOHero>& dAOHero, const Ref<ConfigTalentTreeItem>& configTalentTreeItem) const {
  const ConfigTalentTreeItem& talent = *configTalentTreeItem;
  // Type 0 measures the hero's own level, any other type the level of that weapon proficiency.
  int level =
      talent.unlockType == 0 ? dAOHero->level : dAOHero->GetWeaponProficiency(talent.unlockType)->occLevel;
  // True for a skill that is within reach, not yet among the hero's skills and not noted in the
  // preferences.
  return level >= talent.unlockValue && !FindSameSKill(talent.attr, dAOHero->skills) &&
         !FindSkillOldInCache(dAOHero, talent.attr);
}

bool BuildingController::FindSameSKill(int skillId, const List<Ref<DAOSkill>>& skills) const {
  return skills.any([&](const Ref<DAOSkill>& skill) { return skill && skill->id == skillId; });
}

bool BuildingController::FindSkillOldInCache(const Ref<DAOHero>& dAOHero, int id) const {
  std::string known = preferences().text(dAOHero->id + "_OldSKills");
  // Whole parts are compared, so 12 is not found in "112_5". A part that is no number reads as 0,
  // which is why id 0 is ruled out first.
  return id != 0 && split(known, "_").any([&](std::string_view part) {
    return parseNumber<int>(part).orElse(0) == id;
  });
}

bool BuildingController::FindHaveNewEquipment() const {
  const DAOGameAccount& account = *accountModel->GameAccount;
  return account.equipments.any([&](const Ref<DAOEquipment>& piece) {
    if (!piece->IsNew || piece->forEquip) return false;
    auto row = piece->Config();
    return account.heros.any([&](const Ref<DAOHero>& hero) {
      // A weapon needs a hero of the matching job. Other pieces suit any hero, but without heroes
      // the answer is false.
      return row->type != GlobalCategory::WEAPON || int(row->equipType) == int(hero->jobCategory);
    });
  });
}

}  // namespace Kiv::Controllers
