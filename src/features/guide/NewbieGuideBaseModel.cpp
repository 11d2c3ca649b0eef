/*
 * Decides whether a guide row applies at this moment. A message is decoded into a kind and its
 * numbers, anyMatches looks for a row of that kind whose parameters agree, and allHold asks the
 * game's models whether the row's conditions are met. Moments are judged by the announced numbers
 * alone, conditions by the current state of the account, buildings, stages and so on. findModels
 * must run before conditions are checked, since several of them use the models it stores. The id
 * lists at the end convert between numbers and the text kept on the device.
 */
#include "features/guide/NewbieGuideBaseModel.h"

#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "core/GameContext.h"
#include "features/equipment/EquipmentModel.h"
#include "features/home/BuildingModel.h"
#include "features/inventory/InventoryModel.h"
#include "features/missions/MissionModel.h"
#include "features/stages/QuestModel.h"
#include "features/unlocks/LockedFunctionsModel.h"

namespace Kiv::Models {
namespace {

constexpr int atLeast = 1, below = 2;  // how conditions on levels and counts compare

/// What was not announced counts as 0, which no row asks for.
bool fits(int wanted, const List<int>& param, int index) {
  // A wanted 0 accepts any number, even a missing one. Any other value needs a number at that
  // index that equals it.
  return wanted == 0 || (param.hasIndex(index) && param[index] == wanted);
}

bool pairFits(const ConfigNewbieGuideTriggerTimeItem& time, const List<int>& param) {
  // A 0 in the first parameter accepts everything and leaves the second unread. A row of 3 and 0
  // takes any pair that begins with 3; a row of 3 and 5 takes just that pair.
  if (time.triggerTimeParam1 == 0) return true;
  return fits(time.triggerTimeParam1, param, 0) && fits(time.triggerTimeParam2, param, 1);
}

/// These screens announce themselves once more, with what they show. Only that counts.
bool tellsMore(int panel) {
  using enum FuncPanelType;
  return List<FuncPanelType>{QUEST_PANEL, HOME_POP_MENU, HERO_PANEL_SKILL, ARENA_PANEL}.contains(
      FuncPanelType(panel));
}

bool compare(int measured, int how, int wanted) {
  switch (NewbieGuidTriggerCompareType(how)) {
    case NewbieGuidTriggerCompareType::Equal:
      return measured == wanted;
    case NewbieGuidTriggerCompareType::LESS:
      return measured < wanted;
    case NewbieGuidTriggerCompareType::GREATER:
      return measured > wanted;
    case NewbieGuidTriggerCompareType::LE:
      return measured <= wanted;
    case NewbieGuidTriggerCompareType::GE:
      return measured >= wanted;
  }
  // A way of comparing that is not in the enum never holds.
  return false;
}

bool reaches(int measured, const ConfigNewbieGuideTriggerCondItem& condition) {
  bool reached = measured >= condition.triggerCondParam1;
  // Anything but 2 in the second parameter, 0 included, means "at least". With a threshold of 5, a
  // measured 5 holds for "at least" and fails for "below".
  return condition.triggerCondParam2 == below ? !reached : reached;
}

bool isOfStory(const ConfigNewbieGuideTriggerCondItem& condition) {
  return condition.triggerCondParam1 == int(NewbieGuideStageType::PVE);
}

bool isWon(const QuestModel& story, const ConfigNewbieGuideTriggerCondItem& stage) {
  // The first parameter is the kind of stage, so the stage itself begins at the second.
  return story.CheckStageComplete(
      StageLevel(stage.triggerCondParam2), stage.triggerCondParam3, stage.triggerCondParam4);
}

}  // namespace

NewbieGuideBaseModel::NewbieGuideBaseModel() = default;
NewbieGuideBaseModel::~NewbieGuideBaseModel() = default;

// The checks use these three without testing them for null. The other models are looked up at each
// use.
void NewbieGuideBaseModel::findModels() {
  questModel = mvc->Find<QuestModel>();
  buildModel = mvc->Find<BuildingModel>();
  accountModel = mvc->Find<AccountModel>();
}

bool NewbieGuideBaseModel::CheckNewbieGuideComplete(int id) const {
  // The lesson finished last counts at once, even while the account's own list does not contain
  // it.
  return id == prevNewbieGuideId || mvc->Find<AccountModel>()->GameAccount->newbieGuideMainLine.contains(id);
}

// Moments

Opt<NewbieGuideBaseModel::Announcement> NewbieGuideBaseModel::decode(const NotifyArg& arg, int longest) {
  if (!arg.Params.isList()) return Announcement{*parseNumber(arg.Params.text()), {}};
  auto numbers = arg.As<List<int>>();
  // The limit includes the kind. With a longest of 3, the list 7, 1, 2 gives type 7 with the
  // numbers 1 and 2, while 7, 1, 2, 3 gives nothing.
  if (numbers.empty() || numbers.size() > longest) return {};
  return Announcement{numbers.first(), numbers.slice(1)};
}

bool NewbieGuideBaseModel::anyMatches(const List<Ref<Time>>& times, int type, const List<int>& param) const {
  return times.any([&](const Ref<Time>& time) {
    // The type is compared here because CheckTriggerTime looks at the row's type but is never told
    // the announced one. Null rows are skipped.
    return time && int(time->triggerTimeType) == type && CheckTriggerTime(*time, param);
  });
}

bool NewbieGuideBaseModel::CheckTriggerTime(const Time& time, const List<int>& param) const {
  using enum NewbieGuideTriggerTimeType;
  switch (time.triggerTimeType) {
    case NONE:
      return false;
    case ENTER_CITY:
    case ENTER_CITY_2:
      // Entering the city carries no parameters to compare, so the type alone decides.
      return true;
    case ENTER_BATTLE:
    case BATTLE_VICTORY:
    case BATTLE_FAILED:
    case BEFORE_BATTLE_RESULT_VIC:
      return CheckEnterBattleTime(time, param);
    case PRE_NEWBIE_GUIDE_COMPLETE:
      return CheckPreNewbieGuideCompleteTime(time, param);
    case ACCOUNT_LEVEL_UP:
      return CheckAccountLevelUp(time, param);
    case HERO_LEVEL_UP:
      return CheckHeroLevelUp(time, param);
    case IN_PANEL:
      return CheckInPanel(time, param);
    case HERO_CAN_ATTACK:
      return CheckHeroCanAttack(time, param);
    case HERO_COUNT:
      return CheckHeroCount(time, param);
    case BUILDING_COMPLETE:
      return CheckBuildingComplete(time, param);
    default:
      // Other types compare a single announced number with the first parameter. With no number or
      // several, the row passes on its type alone.
      return param.size() != 1 || fits(time.triggerTimeParam1, param, 0);
  }
}

/// The kind of battle, then difficulty, island and stage.
bool NewbieGuideBaseModel::CheckEnterBattleTime(const Time& time, const List<int>& param) const {
  // A row of 1, 0, 2, 0 takes the announced 1, 3, 2, 5, as its zeros leave difficulty and stage
  // open. If fewer numbers are announced, the row must have 0 for those missing.
  return fits(time.triggerTimeParam1, param, 0) && fits(time.triggerTimeParam2, param, 1) &&
         fits(time.triggerTimeParam3, param, 2) && fits(time.triggerTimeParam4, param, 3);
}

bool NewbieGuideBaseModel::CheckPreNewbieGuideCompleteTime(const Time& time, const List<int>& param) const {
  if (param.size() == 1) return time.triggerTimeParam1 == param.first();
  logError("CheckPreNewbieGuideCompleteTime参数错误");
  return false;
}

bool NewbieGuideBaseModel::CheckAccountLevelUp(const Time& time, const List<int>& param) const {
  return fits(time.triggerTimeParam1, param, 0);
}

bool NewbieGuideBaseModel::CheckHeroLevelUp(const Time& time, const List<int>& param) const {
  return pairFits(time, param);
}

bool NewbieGuideBaseModel::CheckInPanel(const Time& time, const List<int>& param) const {
  int panel = time.triggerTimeParam1, first = time.triggerTimeParam2, second = time.triggerTimeParam3;
  switch (param.size()) {
    case 1:
      // The row's other two parameters play no part when the panel announces just itself.
      return panel == param.first() && !tellsMore(panel);
    case 2:
      // Both numbers must be equal, so a 0 in the row matches only an announced 0. The row's third
      // parameter is not looked at.
      return param == List<int>{panel, first};
    case 3:
      // A row with just the panel also takes any announcement of three numbers from it: 7, 0, 0
      // takes 7, 4, 2. A row of 7, 4, 0 takes only exactly that.
      return param == List<int>{panel, first, second} || (panel == param.first() && !first && !second);
    default:
      return false;
  }
}

/// Behind four zeros stand the hero's place and a bit for each skill that he can use.
bool NewbieGuideBaseModel::CheckHeroCanAttack(const Time& time, const List<int>& param) const {
  int place = time.triggerTimeParam5, skill = time.triggerTimeParam6;
  // Shorter announcements are turned down before the fifth and sixth numbers are read. A place of
  // 0 in the row accepts any hero.
  if (param.size() < 6 || (place > 0 && place != param[4])) return false;
  // Without a skill in the row, it does not matter which skills are usable.
  return skill < 1 || BitTools::Tool_BitTest(param[5], skill);
}

bool NewbieGuideBaseModel::CheckHeroCount(const Time& time, const List<int>& param) const {
  // The row gives a minimum: 3 is met by 3 and 5 heroes, not by 2.
  return param.size() == 1 && param.first() >= time.triggerTimeParam1;
}

bool NewbieGuideBaseModel::CheckBuildingComplete(const Time& time, const List<int>& param) const {
  return pairFits(time, param);
}

// Conditions

bool NewbieGuideBaseModel::allHold(const List<Ref<Condition>>& conditions) const {
  // Null entries count as met, and a row without conditions holds.
  return conditions.all([&](const Ref<Condition>& each) { return !each || CheckTriggerCondition(*each); });
}

bool NewbieGuideBaseModel::CheckTriggerCondition(const Condition& condition) const {
  using enum NewbieGuideTriggerCondType;
  // clang-format off
  switch (condition.triggerCondType) {
    // A condition of type NONE holds, whereas a type without a case here fails, which keeps the
    // row from applying.
    case NONE:             return true;
    case TASK_DOING:       return CheckDoingTask(condition);
    case BUILDING_ACTIVED: return CheckBuildingActived(condition);
    case BUILDING_UNLOCK:  return CheckBuildingUnlock(condition);
    case COMPLETE_GUIDE:   return CheckNewbieGuideComplete(condition);
    case ACCOUNT_LEVEL:    return CheckAccountLevelUpCond(condition);
    case HAVE_ITEM:        return CheckHaveItem(condition);
    case HAVE_EQUIPMENT:   return CheckHaveEquipment(condition);
    case COMPLETE_STAGE:   return CheckCompleteNormalStage(condition);
    case FUNCTION_UNLOCK:  return CheckFunctionUnlock(condition);
    case BUILDING_LEVEL:   return CheckBuildingLevel(condition);
    case BUILDING_DOING:   return CheckBuildingDoing(condition);
    case HERO_COUNT:       return CheckHeroCount(condition);
    case HERO_LEVEL:       return CheckHeroLevel(condition);
    case UNCOMPLETE_STAGE: return CheckUNCompleteNormalStage(condition);
    case LOGIN_DAYS:       return CheckAccountLevelUp(condition);
  }
  // clang-format on
  return false;
}

bool NewbieGuideBaseModel::CheckDoingTask(const Condition& condition) const {
  return mvc->Find<MissionModel>()->IsMissionGoingOn(condition.triggerCondParam1);
}

bool NewbieGuideBaseModel::CheckBuildingActived(const Condition& condition) const {
  return buildModel->CheckBuildLockActive(condition.triggerCondParam1);
}

bool NewbieGuideBaseModel::CheckBuildingUnlock(const Condition& condition) const {
  return buildModel->CheckBuildUnlock(condition.triggerCondParam1);
}

bool NewbieGuideBaseModel::CheckNewbieGuideComplete(const Condition& condition) const {
  return CheckNewbieGuideComplete(condition.triggerCondParam1);
}

bool NewbieGuideBaseModel::CheckAccountLevelUpCond(const Condition& condition) const {
  // The first parameter is the level and the second the way of comparing. CheckAccountLevelUp for
  // conditions has them the other way round.
  return compare(accountModel->GameAccount->level, condition.triggerCondParam2, condition.triggerCondParam1);
}

bool NewbieGuideBaseModel::CheckHaveItem(const Condition& condition) const {
  int owned = mvc->Find<InventoryModel>()->FindItemAmountByConfig(condition.triggerCondParam1);
  // The second parameter is the amount needed; with 0 the condition holds even if the player owns
  // none.
  return owned >= condition.triggerCondParam2;
}

bool NewbieGuideBaseModel::CheckHaveEquipment(const Condition& condition) const {
  int spare = mvc->Find<EquipmentModel>()->FindEquipmentAmountWithoutHero(condition.triggerCondParam1);
  return spare >= condition.triggerCondParam2;
}

bool NewbieGuideBaseModel::CheckCompleteNormalStage(const Condition& condition) const {
  // Stages of other kinds are not judged and pass. The opposite check below passes them too, so
  // for those both conditions hold at once.
  return !isOfStory(condition) || isWon(*questModel, condition);
}

bool NewbieGuideBaseModel::CheckUNCompleteNormalStage(const Condition& condition) const {
  return !isOfStory(condition) || !isWon(*questModel, condition);
}

bool NewbieGuideBaseModel::CheckFunctionUnlock(const Condition& condition) const {
  int status = mvc->Find<LockedFunctionsModel>()->GetFunctionStatus(condition.triggerCondParam1);
  // The status must be exactly the one in the row; a later one does not count as reached.
  return status == condition.triggerCondParam2;
}

bool NewbieGuideBaseModel::CheckBuildingLevel(const Condition& condition) const {
  auto building = buildModel->FindBuildByConfigId(condition.triggerCondParam1);
  // A building that is not found fails even when the row asks for a level below some value.
  if (!building) return false;
  bool reached = building->level >= condition.triggerCondParam3;
  // With 5 as the third parameter, a building of level 5 meets a row with 1 and one of level 4 a
  // row with 2. Unlike in reaches, any other value, 0 included, never holds.
  return condition.triggerCondParam2 == (reached ? atLeast : below);
}

/// Without a building: that none is under construction.
bool NewbieGuideBaseModel::CheckBuildingDoing(const Condition& condition) const {
  if (condition.triggerCondParam1 == 0) return !buildModel->Buiding;
  auto building = buildModel->FindBuildByConfigId(condition.triggerCondParam1);
  // A building that is not found counts as not under construction.
  return building && building->status == BUILD_STATUS::BUILDING;
}

bool NewbieGuideBaseModel::CheckHeroCount(const Condition& condition) const {
  return reaches(accountModel->GameAccount->heros.size(), condition);
}

bool NewbieGuideBaseModel::CheckHeroLevel(const Condition& condition) const {
  // Without heroes the highest level is 0, so a row that asks for less than 10 holds.
  int highest = 0;
  for (const Ref<DAOHero>& hero : accountModel->GameAccount->heros) highest = std::max(highest, hero->level);
  return reaches(highest, condition);
}

bool NewbieGuideBaseModel::CheckAccountLevelUp(const Condition& condition) const {
  int64_t age = GameContext::Instance()->ServerTimeMills() - accountModel->GameAccount->registerTime;
  // A day that has begun counts in full: 36 hours after registration are 129,600,000 ms, or 1.5
  // days, which becomes day 2.
  int day = int(std::ceil(float(double(age) / DAY)));
  // Here the first parameter is the way of comparing and the second the number of days.
  return compare(day, condition.triggerCondParam1, condition.triggerCondParam2);
}

// What the device keeps

List<int> NewbieGuideBaseModel::readIds(std::string_view text) {
  List<int> ids;
  for (const std::string& piece : split(text, ","))
    if (auto id = parseNumber(piece)) ids.add(*id);
  return ids;
}

std::string NewbieGuideBaseModel::writeIds(const List<int>& ids) {
  // Writes the form that readIds reads, so the two have to change together.
  return join(ids.map([](int id) { return std::to_string(id); }), ",");
}

}  // namespace Kiv::Models
