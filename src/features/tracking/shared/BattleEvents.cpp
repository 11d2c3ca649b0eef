/*
 * Turns a battle's data provider, and for finishes also the running battle model, into tracking
 * events. Each New goes through started or finished, where setBattle picks the type and counts and
 * then the avatars are read from the wave message or the battle log. Only if both succeed does New
 * add its own fields, so it need not check the config row again. Account, arena and battle models
 * are read as they stand at the call, so the moment of the call matters. Clicks are filled from
 * their notify instead.
 */
#include "features/tracking/shared/BattleEvents.h"

#include "battle/playback/BattleModel.h"
#include "battle/requests/ArenaSides.h"
#include "battle/requests/BattleRequestModel.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"
#include "features/services/shared/Libraries.h"
#include "net/records/Arena.h"

// The last list of each entry names the fields that the class tables know. The form uploader and
// the developer dump walk these tables, so a new struct field must be listed here too before they
// show it.
ENGINE_CLASS(NSThirdSDK::BattleSkillInfo, (), (skillId, castCount))
ENGINE_CLASS(NSThirdSDK::BattleAvatarInfo, (), (type, job, level, skills))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleBase, (NSThirdSDK::TrackEventBase),
             (battleId, type, enterCount, winCount, heroCount, avatars))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleStart, (NSThirdSDK::TrackEventBattleBase), (island, stage, level))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleStartDungeon, (NSThirdSDK::TrackEventBattleBase), (stage, level))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleStartHidden, (NSThirdSDK::TrackEventBattleBase), (configId))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleStartPVP, (NSThirdSDK::TrackEventBattleBase), (score))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleStartPagoda, (NSThirdSDK::TrackEventBattleBase), (level))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleFinish, (NSThirdSDK::TrackEventBattleBase),
             (island, stage, level, result, stars, wave, duration, isAi, round, isFirstTime))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleFinishDungeon, (NSThirdSDK::TrackEventBattleBase),
             (stage, level, result, wave, duration, isAi, round))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleFinishHidden, (NSThirdSDK::TrackEventBattleBase),
             (configId, result, stars, wave, duration, isAi, round))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleFinishPagoda, (NSThirdSDK::TrackEventBattleBase),
             (level, result, wave, duration, isAi, round))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleFinishPVP, (NSThirdSDK::TrackEventBattleBase),
             (enemyType, score, result))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleCast, (NSThirdSDK::TrackEventBase),
             (caster, casterType, skill, round, delay, island, stage, level))
ENGINE_CLASS(NSThirdSDK::TrackEventBattleClick, (NSThirdSDK::TrackEventBase),
             (type, result, island, stage, level, button))
ENGINE_CLASS(NSThirdSDK::BattleClickNotify, (), (battleType, chapter, stage, level, button, result))

namespace NSThirdSDK {

using Battle3::ActorType;

namespace {

// The row that a battle is about, or none

Ref<ConfigStage> stageOf(const BattleDataProvider& provider) {
  // None when the display info is of another kind. setStage then refuses the battle, which is why
  // each New can use the row unchecked.
  auto display = provider.displayInfo.to<Battle3::BattleStageDisplayInfo>();
  return display ? display->cfgStageInfo : nullptr;
}

Ref<ConfigDungeon> dungeonOf(const BattleDataProvider& provider) {
  auto display = provider.displayInfo.to<Battle3::BattleDungeonDisplayInfo>();
  return display ? display->cfgDungeon : nullptr;
}

Ref<ConfigQuestHidden> hiddenStageOf(const BattleDataProvider& provider) {
  auto display = provider.displayInfo.to<Battle3::BattleHiddenLevelDisplayInfo>();
  return display ? display->cfgHiddenLevel : nullptr;
}

Ref<ConfigPagoda> floorOf(const BattleDataProvider& provider) {
  auto display = provider.displayInfo.to<Battle3::BattleClimbTowerDisplayInfo>();
  return display ? display->cfgClimbTower : nullptr;
}

// Carries a missing row on as an empty id, which setStage turns into a refusal.
template <class Row>
Opt<int> idOf(const Ref<Row>& row) {
  return row ? Opt<int>(row->id) : Opt<int>();
}

/// The dungeon's kind, and its place from 1 among the rows of that kind that stand together in the table.
std::pair<int, int> placeOf(const ConfigDungeon& dungeon) {
  // Counts along the table and starts again at 1 whenever the kind changes. With kinds 1, 1, 2, 2,
  // 2 in table order, the fifth row gives {2, 3}. The numbers therefore depend on row order, and
  // an id that is not in the table gives {0, 0}.
  int sort = 0, place = 0;
  for (const auto& [id, row] : tables().Dungeons) {
    place = row->sort == sort ? place + 1 : 1;
    sort = row->sort;
    if (row->id == dungeon.id) return {sort, place};
  }
  return {0, 0};
}

void addSkill(BattleAvatarInfo& avatar, int skillId, int castCount) {
  auto& skill = avatar.skills.add(make<BattleSkillInfo>());
  skill->skillId = skillId;
  skill->castCount = castCount;
}

// The caller chooses the code for a result that is none of these three.
int resultCode(BattleResultType result, int otherwise) {
  switch (result) {
    case BattleResultType::WIN:
      return 0;
    case BattleResultType::LOSE:
      return 1;
    case BattleResultType::RUN:
      return 2;
    default:
      return otherwise;
  }
}

Ref<Battle3::BattleModel> running() { return TrackEvent::FindModel<Battle3::BattleModel>(); }

Ref<DAOArenaDetailData> arenaRecord() { return TrackEvent::FindModel<IArenaModel>()->DetailData(); }

int enemyTypeOfMatch() {
  // A missing match or enemy is reported as type 0.
  auto match = TrackEvent::FindModel<Battle3::BattleRequestModel>()->arenaInfo;
  return match && match->enemy ? int(match->enemy->type) : 0;
}

/// How it went.
template <class Event>
void setCourse(Event& event) {
  // Needs a running battle, which finished has checked before any caller gets here. The duration
  // ends at the event's own time, so it agrees with the time that the event reports.
  auto battle = running();
  event.result = resultCode(battle->battleResult, 0);
  event.wave = battle->enemyWaveIndex;
  event.duration = event.time - battle->battleStartTime;
  event.isAi = battle->isAutoInput;
  event.round = battle->totalRoundCount();
}

}  // namespace

// What they share

template <class Event>
Ref<Event> TrackEventBattleBase::started(const BattleDataProvider& provider) {
  // The battle comes first, since avatars are of no use for a refused one. A half-filled event is
  // dropped here and never reaches the caller.
  auto event = make<Event>();
  return event->setBattle(provider) && event->SetBattleStartAvatars(provider) ? event : nullptr;
}

template <class Event>
Ref<Event> TrackEventBattleBase::finished(const BattleDataProvider& provider) {
  auto event = make<Event>();
  // The running model is checked up front because the finish events read their result, and some
  // their stars and course, from it afterwards.
  return running() && event->setBattle(provider) && event->SetBattleFinishAvatars(provider) ? event : nullptr;
}

bool TrackEventBattleBase::setBattle(const BattleDataProvider& provider) {
  auto model = accountModel();
  // Without account flags there is no event of any type, even for the arena types that do not read
  // them.
  if (!model || !model->GameAccount->flags) return false;
  const GameAccountFlags& flags = *model->GameAccount->flags;
  battleId = provider.battleId;
  // Retries are tracked as the plain type: a DUNGEON_RETRY on row 12 becomes TYPE_DUNGEON with the
  // counts of the dungeon flag whose configId is 12.
  switch (provider.battleType()) {
    case BattleType::PVE:
    case BattleType::PVE_RETRY:
      return setStage(TYPE_PVE, flags.pveStageFlags, idOf(stageOf(provider)));
    case BattleType::DUNGEON:
    case BattleType::DUNGEON_RETRY:
      return setStage(TYPE_DUNGEON, flags.dungeonStageFlags, idOf(dungeonOf(provider)));
    case BattleType::HIDELEVEL:
      return setStage(TYPE_HIDDEN, flags.hiddenStageFlags, idOf(hiddenStageOf(provider)));
    case BattleType::PAGODA:
      // No flags are passed for the tower, so both counts stay 0.
      return setStage(TYPE_CLIMB_TOWER, {}, idOf(floorOf(provider)));
    case BattleType::PVP:
      type = TYPE_PVP;
      // Only plain arena matches take their counts from the arena record; revenge and sparring
      // leave them at 0.
      enterCount = arenaRecord()->arenaChallengeCount;
      winCount = arenaRecord()->arenaWinCount;
      return true;
    case BattleType::PVP_REVENGE:
      type = TYPE_PVP_REVENGE;
      return true;
    case BattleType::PVP_SPAR:
      type = TYPE_PVP_SPAR;
      return true;
    case BattleType::CLAN_HUNTING:
      type = TYPE_WORLD_BOSS;
      return true;
    default:
      // Other types throw instead of answering none, so a new battle type needs a case here before
      // its events are made.
      throw Failure("[Analytics] Unknown Battle type!");
  }
}

bool TrackEventBattleBase::setStage(
    int trackedType, const List<Ref<DAOStageFlag>>& flags, Opt<int> configId) {
  if (!configId) return false;
  type = trackedType;
  // A stage without a flag is still tracked, with both counts at 0. If the flag for configId 5
  // holds 3 entries and 1 win, id 5 gives 3 and 1, while id 6 without a flag gives 0 and 0.
  if (auto flag = flags.find([&](const Ref<DAOStageFlag>& each) { return each->configId == *configId; })) {
    enterCount = flag->enterCount;
    winCount = flag->winCount;
  }
  return true;
}

bool TrackEventBattleBase::SetBattleStartAvatars(const BattleDataProvider& provider) {
  auto waves = provider.displayInfo->FindInitMsg<Battle3::R2LMsgWaveInfo>();
  if (!waves) return false;
  for (const auto& actor : waves->actors) {
    auto avatar = addAvatar(provider, actor->camp, actor->actorType, actor->configId);
    // A fighter without a skill list stays in the event with no skills; only those that addAvatar
    // refuses are left out.
    if (!avatar || !actor->skills) continue;
    // Nothing has been cast at the start, so each count is 0. The finish event takes the real
    // counts from the log.
    for (const auto& skill : *actor->skills) addSkill(*avatar, skill->id, 0);
  }
  return true;
}

bool TrackEventBattleBase::SetBattleFinishAvatars(const BattleDataProvider& provider) {
  if (!provider.battleLog) return false;
  for (const auto& actor : provider.battleLog->actors) {
    auto avatar = addAvatar(provider, actor->camp, actor->type, actor->configId);
    if (!avatar) continue;
    for (const auto& skill : actor->skills) addSkill(*avatar, skill->skillId, skill->castCount);
  }
  return true;
}

/// None for who is not one of the player's heroes or NPCs.
Ref<BattleAvatarInfo> TrackEventBattleBase::addAvatar(
    const BattleDataProvider& provider, int camp, ActorType actorType, const std::string& id) {
  // Enemies are sorted out by camp before the lookup, which searches only the hero and NPC lists
  // of the display info.
  if (camp != provider.hostCampId) return {};
  auto record = FindFighter(actorType, id, provider.displayInfo->heroInfo, provider.displayInfo->npcInfo);
  if (!record) return {};

  Ref<BattleAvatarInfo> avatar = avatars.add(make<BattleAvatarInfo>());
  avatar->type = int(actorType);
  avatar->job = int(record->jobCategory);
  avatar->level = record->level;
  // Counts every avatar added so far, NPCs included: two heroes and one NPC give 3.
  heroCount = avatars.size();
  return avatar;
}

// Starts

Ref<TrackEventBattleStart> TrackEventBattleStart::New(const Ref<BattleDataProvider>& provider) {
  auto event = started<TrackEventBattleStart>(*provider);
  if (!event) return {};
  // The caller must pick the event class that fits battleType(). setBattle has then found this
  // same row, so it is not null here; the other New methods rely on the same rule.
  auto row = stageOf(*provider);
  event->island = row->island;
  event->stage = row->stage;
  event->level = row->level;
  return event;
}

Ref<TrackEventBattleStartDungeon> TrackEventBattleStartDungeon::New(const Ref<BattleDataProvider>& provider) {
  auto event = started<TrackEventBattleStartDungeon>(*provider);
  if (event) std::tie(event->stage, event->level) = placeOf(*dungeonOf(*provider));
  return event;
}

Ref<TrackEventBattleStartHidden> TrackEventBattleStartHidden::New(const Ref<BattleDataProvider>& provider) {
  auto event = started<TrackEventBattleStartHidden>(*provider);
  if (event) event->configId = hiddenStageOf(*provider)->id;
  return event;
}

Ref<TrackEventBattleStartPVP> TrackEventBattleStartPVP::New(const Ref<BattleDataProvider>& provider) {
  auto event = started<TrackEventBattleStartPVP>(*provider);
  // The score that the arena record holds when the event is made.
  if (event) event->score = arenaRecord()->arenaPanelScore;
  return event;
}

Ref<TrackEventBattleStartPagoda> TrackEventBattleStartPagoda::New(const Ref<BattleDataProvider>& provider) {
  auto event = started<TrackEventBattleStartPagoda>(*provider);
  if (event) event->level = floorOf(*provider)->level;
  return event;
}

// Finishes

Ref<TrackEventBattleFinish> TrackEventBattleFinish::New(const Ref<BattleDataProvider>& provider) {
  auto event = finished<TrackEventBattleFinish>(*provider);
  if (!event) return {};
  auto row = stageOf(*provider);
  event->island = row->island;
  event->stage = row->stage;
  event->level = row->level;
  event->stars = running()->currentStars();
  // Set when the stage flag shows exactly one win, so the flag must already count this battle when
  // New is called. A winCount of 2 gives 0.
  event->isFirstTime = event->winCount == 1;
  setCourse(*event);
  return event;
}

void TrackEventBattleFinish::ToSendAppsFlyerData() {
  // Other difficulties are not sent to this service. The numbers are part of the event name, so
  // island 2, stage 5 gives a name that begins with Stage-2-5.
  if (level != int(StageLevel::EASY)) return;
  Libraries::Current().attribution->trackRichEvent(
      format("Stage-{0}-{1}-{2}", island, stage, level),
      {{"Island", std::to_string(island)},
       {"Stage", std::to_string(stage)},
       {"Level", std::to_string(level)}});
}

Ref<TrackEventBattleFinishDungeon> TrackEventBattleFinishDungeon::New(
    const Ref<BattleDataProvider>& provider) {
  auto event = finished<TrackEventBattleFinishDungeon>(*provider);
  if (!event) return {};
  // Found the same way as at the start, so both events of one battle carry the same stage and
  // level.
  std::tie(event->stage, event->level) = placeOf(*dungeonOf(*provider));
  setCourse(*event);
  return event;
}

Ref<TrackEventBattleFinishHidden> TrackEventBattleFinishHidden::New(const Ref<BattleDataProvider>& provider) {
  auto event = finished<TrackEventBattleFinishHidden>(*provider);
  if (!event) return {};
  event->configId = hiddenStageOf(*provider)->id;
  event->stars = running()->currentStars();
  setCourse(*event);
  return event;
}

Ref<TrackEventBattleFinishPagoda> TrackEventBattleFinishPagoda::New(const Ref<BattleDataProvider>& provider) {
  auto event = finished<TrackEventBattleFinishPagoda>(*provider);
  if (!event) return {};
  event->level = floorOf(*provider)->level;
  setCourse(*event);
  return event;
}

Ref<TrackEventBattleFinishPVP> TrackEventBattleFinishPVP::New(const Ref<BattleDataProvider>& provider) {
  auto event = finished<TrackEventBattleFinishPVP>(*provider);
  if (!event) return {};
  event->enemyType = enemyTypeOfMatch();
  event->score = arenaRecord()->arenaPanelScore;
  // The fallback 3 becomes -1 here, which none of the three known results can give.
  event->result = 2 - resultCode(running()->battleResult, 3);  // the others' codes, backwards
  return event;
}

void TrackEventBattleClick::SetupWithNotifyArg(const Ref<NotifyArg>& arg) {
  // The constructor leaves the base part unfilled, so it has to be filled here.
  SetupBase();
  auto click = arg->As<Ref<BattleClickNotify>>();
  if (BattleTypeExtension::IsPVE(click->battleType)) type = TrackEventBattleBase::TYPE_PVE;
  if (BattleTypeExtension::IsDungeon(click->battleType)) type = TrackEventBattleBase::TYPE_DUNGEON;
  if (click->battleType == BattleType::PVP) type = TrackEventBattleBase::TYPE_PVP;
  // A click that carries no result keeps NONE and is sent as 3, apart from win, defeat and
  // retreat.
  result = resultCode(click->result, 3);
  island = click->chapter;
  stage = click->stage;
  level = click->level;
  button = click->button;
}

}  // namespace NSThirdSDK
