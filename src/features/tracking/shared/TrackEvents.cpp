/*
 * Builds the events that features report, from their arguments or from the account that is logged
 * in. Making an event runs its constructor, which takes the shared snapshot; New then fills the
 * event's own members. Where New cannot do without an account or a table entry, it returns none
 * before it makes anything. Some events also go to the attribution library, under names and values
 * built in ToSendAppsFlyerData. Mission events made by New depend on earlier calls too:
 * AccountPrefs keeps the statuses already reported.
 */
#include "features/tracking/shared/TrackEvents.h"

#include "config/GameConfigMgr.h"
#include "core/AccountPrefs.h"
#include "engine/core/class_tables.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/services/shared/Libraries.h"

// A member added to an event has to be named in its row here as well, or the services don't get
// it.
ENGINE_CLASS(NSThirdSDK::TrackEventActivity, (NSThirdSDK::TrackEventBase), (activityId, action, progress))
ENGINE_CLASS(NSThirdSDK::TrackEventAddFrient, (NSThirdSDK::TrackEventBase), (amount))
ENGINE_CLASS(NSThirdSDK::TrackEventBuildingLevelUp, (NSThirdSDK::TrackEventBase), (buildId, buildLevel))
ENGINE_CLASS(NSThirdSDK::TrackEventChangeScene, (NSThirdSDK::TrackEventBase),
             (from, to, loadingTime, isStart, duration))
ENGINE_CLASS(NSThirdSDK::TrackEventClaimPveChest, (NSThirdSDK::TrackEventBase),
             (bundleId, island, level, index))
ENGINE_CLASS(NSThirdSDK::TrackEventDialogStep, (NSThirdSDK::TrackEventBase), (stepId))
ENGINE_CLASS(NSThirdSDK::TrackEventFormationEdit, (NSThirdSDK::TrackEventBase), (type))
ENGINE_CLASS(NSThirdSDK::TrackEventHeroChangeJob, (NSThirdSDK::TrackEventBase),
             (heroLevel, fromJob, toJob, fromJobCategory, toJobCategory))
ENGINE_CLASS(NSThirdSDK::TrackEventInvite, (NSThirdSDK::TrackEventBase), (type, inviter, action))
ENGINE_CLASS(NSThirdSDK::TrackEventResoureceSpend, (NSThirdSDK::TrackEventBase), (res, count, to))
ENGINE_CLASS(NSThirdSDK::TrackEventToturialNode, (NSThirdSDK::TrackEventBase), (version, node, type))
ENGINE_CLASS(NSThirdSDK::TrackEventToturialStep, (NSThirdSDK::TrackEventBase), (version, node, step, type))
ENGINE_CLASS(NSThirdSDK::TrackEventUiClick, (NSThirdSDK::TrackEventBase), (ui, type))
ENGINE_CLASS(NSThirdSDK::TrackEventUiStay, (NSThirdSDK::TrackEventBase), (ui, duration))
ENGINE_CLASS(NSThirdSDK::TrackLumoErrorLogEvent, (NSThirdSDK::TrackEventBase),
             (type, content, version, buildNumber))
ENGINE_CLASS(NSThirdSDK::TrackEventLottery, (NSThirdSDK::TrackEventBase), (action, item, count))
ENGINE_CLASS(NSThirdSDK::TrackEventShopBuy, (NSThirdSDK::TrackEventBase), (shopItemName, cost))
ENGINE_CLASS(NSThirdSDK::TrackEventTouchScreen, (NSThirdSDK::TrackEvent), (ui, x, y))
ENGINE_CLASS(NSThirdSDK::TrackEventLoading, (NSThirdSDK::TrackEvent), (stage, time))
ENGINE_CLASS(NSThirdSDK::TrackEventLogin, (NSThirdSDK::TrackEventBase), (type, duration, index))
ENGINE_CLASS(NSThirdSDK::TrackEventHeartBeat, (NSThirdSDK::TrackEvent), (loginCount, time, registerTime))
ENGINE_CLASS(NSThirdSDK::TrackEventBindFacebook, (NSThirdSDK::TrackEventBase), (authType))
ENGINE_CLASS(NSThirdSDK::TrackEventLevelUp::HeroData, (), (job, level, equips))
ENGINE_CLASS(NSThirdSDK::TrackEventLevelUp, (NSThirdSDK::TrackEventBase), (heros, mainMissionCount))
ENGINE_CLASS(NSThirdSDK::TrackEventCreateHero, (NSThirdSDK::TrackEventBase),
             (job, gender, eye, skin, hair, face, hairColor, eyeColor, index))
ENGINE_CLASS(NSThirdSDK::TrackEventCreateNpc, (NSThirdSDK::TrackEventBase), (job, npcId, gender, index))
ENGINE_CLASS(NSThirdSDK::TrackEventHeroLevelUp, (NSThirdSDK::TrackEventBase), (index, level, heros))
ENGINE_CLASS(NSThirdSDK::TrackEventEquipment, (NSThirdSDK::TrackEventBase),
             (action, configId, count, star, quality, part, uiSource))
ENGINE_CLASS(NSThirdSDK::TrackEventMission, (NSThirdSDK::TrackEventBase),
             (type, configId, action, level, duration))

namespace NSThirdSDK {
namespace {

// Goes straight to the attribution library, past the member tables above, so the name and the
// values must be complete here.
void attribute(const std::string& name, const AttributionLibrary::Values& values) {
  Libraries::Current().attribution->trackRichEvent(name, values);
}

// Sets only what the caller knows. Star, quality and part are still 0, and describe, which is
// private to the event, has to be called by the member functions that use this.
Ref<TrackEventEquipment> equipmentEvent(int action, int configId, int count, int uiSource) {
  auto event = make<TrackEventEquipment>();
  event->action = action;
  event->configId = configId;
  event->count = count;
  event->uiSource = uiSource;
  return event;
}

}  // namespace

Ref<TrackEventActivity> TrackEventActivity::New(int activityId, int action, int progress) {
  auto event = make<TrackEventActivity>();
  event->activityId = activityId;
  // The same number means different things by event: 0 is ACTION_HELP here, but
  // ACTION_UPGRADE_STAR in an equipment event.
  event->action = action;
  event->progress = progress;
  return event;
}

Ref<TrackEventAddFrient> TrackEventAddFrient::New(int amount) {
  auto event = make<TrackEventAddFrient>();
  event->amount = amount;
  return event;
}

Ref<TrackEventBuildingLevelUp> TrackEventBuildingLevelUp::New(int buildId, int buildLevel) {
  auto event = make<TrackEventBuildingLevelUp>();
  event->buildId = buildId;
  // The building's level; the account's own level is in lv.
  event->buildLevel = buildLevel;
  return event;
}

// The order of the parameters is not that of the members: isStart comes before loadingTime. Both
// are integers, so swapped arguments would still compile.
Ref<TrackEventChangeScene> TrackEventChangeScene::New(
    std::string from, std::string to, int isStart, int64_t loadingTime, int64_t duration) {
  auto event = make<TrackEventChangeScene>();
  event->from = std::move(from);
  event->to = std::move(to);
  event->isStart = isStart;
  event->loadingTime = loadingTime;
  event->duration = duration;
  return event;
}

Ref<TrackEventClaimPveChest> TrackEventClaimPveChest::New(int bundleId, int island, int level, int index) {
  auto event = make<TrackEventClaimPveChest>();
  event->bundleId = bundleId;
  event->island = island;
  event->level = level;
  event->index = index;
  return event;
}

// The caller's id is taken as it is; nothing here checks whether the step was reported before.
Ref<TrackEventDialogStep> TrackEventDialogStep::New(int stepId) {
  auto event = make<TrackEventDialogStep>();
  event->stepId = stepId;
  return event;
}

Ref<TrackEventFormationEdit> TrackEventFormationEdit::New(int type) {
  auto event = make<TrackEventFormationEdit>();
  event->type = type;
  return event;
}

Ref<TrackEventHeroChangeJob> TrackEventHeroChangeJob::New(
    int heroLevel, HeroJob fromJob, HeroJob toJob, HeroJobCategory fromJobCategory,
    HeroJobCategory toJobCategory) {
  auto event = make<TrackEventHeroChangeJob>();
  event->heroLevel = heroLevel;
  // Jobs and categories go out as the numbers of their enums, so renumbering an enum would change
  // the meaning of what is reported.
  event->fromJob = int(fromJob);
  event->toJob = int(toJob);
  event->fromJobCategory = int(fromJobCategory);
  event->toJobCategory = int(toJobCategory);
  return event;
}

// The event goes out as "friend", not under the name of its class.
Ref<TrackEventInvite> TrackEventInvite::New(int type, std::string inviter, int action) {
  auto event = make<TrackEventInvite>();
  event->type = type;
  event->inviter = std::move(inviter);
  event->action = action;
  return event;
}

// Only the shared members are filled. The caller sets res, count and to before posting, else they
// go out as 0.
Ref<TrackEventResoureceSpend> TrackEventResoureceSpend::New() { return make<TrackEventResoureceSpend>(); }

Ref<TrackEventToturialNode> TrackEventToturialNode::New(int version, int node, int type) {
  auto event = make<TrackEventToturialNode>();
  event->version = version;
  event->node = node;
  event->type = type;
  return event;
}

// The same as a node event with the step added, but under its own event name, so the two are
// counted apart.
Ref<TrackEventToturialStep> TrackEventToturialStep::New(int version, int node, int step, int type) {
  auto event = make<TrackEventToturialStep>();
  event->version = version;
  event->node = node;
  event->step = step;
  event->type = type;
  return event;
}

Ref<TrackEventUiClick> TrackEventUiClick::New(std::string ui, int type) {
  auto event = make<TrackEventUiClick>();
  event->ui = std::move(ui);
  // A label only: ONCE_PER_DEVICE does not hold back a second event here, so the caller has to see
  // to that.
  event->type = type;
  return event;
}

Ref<TrackEventUiStay> TrackEventUiStay::New(std::string ui, int64_t duration) {
  auto event = make<TrackEventUiStay>();
  event->ui = std::move(ui);
  // Measured by the caller, in milliseconds; no clock is read for it here.
  event->duration = duration;
  return event;
}

Ref<TrackLumoErrorLogEvent> TrackLumoErrorLogEvent::New(
    int type, std::string content, std::string version, std::string buildNumber) {
  auto event = make<TrackLumoErrorLogEvent>();
  event->type = type;
  event->content = std::move(content);
  event->version = std::move(version);
  event->buildNumber = std::move(buildNumber);
  return event;
}

Ref<TrackEventLottery> TrackEventLottery::New(int item, int count, int draws) {
  auto event = make<TrackEventLottery>();
  // The last argument lands in action, while count keeps the second one. All three are plain
  // integers, so mind the order.
  event->action = draws;
  event->item = item;
  event->count = count;
  return event;
}

void TrackEventLottery::ToSendAppsFlyerData() {
  // Draws paid with any other item are not attributed.
  if (item != ITEMID_GEM) return;
  // Ten draws give the name "Wishing-times-1-10" with num "10"; the draw type is fixed at 1.
  attribute(format("Wishing-times-{0}-{1}", 1, action), {{"drawtype", "1"}, {"num", std::to_string(action)}});
}

Ref<TrackEventShopBuy> TrackEventShopBuy::New(std::string shopItemName, float cost) {
  auto event = make<TrackEventShopBuy>();
  event->shopItemName = std::move(shopItemName);
  event->cost = cost;
  return event;
}

void TrackEventShopBuy::ToSendAppsFlyerData() {
  // One text serves as both cost and revenue, so the two can't differ by rounding. The currency is
  // fixed and nothing is converted, so the cost has to come in US dollars, for one piece.
  std::string price = numberText(cost);
  attribute(
      shopItemName, {{"cost", price}, {"af_currency", "USD"}, {"af_revenue", price}, {"af_quantity", "1"}});
}

// The start and the account

Ref<TrackEventLoading> TrackEventLoading::New(int stage) {
  auto event = make<TrackEventLoading>();
  event->stage = stage;
  // The device's clock, as this event can be made before there is any login; the account id is
  // then empty.
  event->time = utcNow();
  return event;
}

Ref<TrackEventLogin> TrackEventLogin::New() {
  auto model = accountModel();
  // Checked before the event is made, so that its snapshot is that of a real account.
  if (!model) return {};
  auto event = make<TrackEventLogin>();
  // Every way of logging in other than Facebook is reported as guest.
  event->type = model->authType == AuthType::Facebook ? TYPE_FACEBOOK : TYPE_GUEST;
  // Without flags both members stay 0 and the event still goes out.
  if (auto flags = model->GameAccount->flags) {
    event->duration = flags->lastLoginDuration;
    event->index = flags->loginCount;
  }
  return event;
}

Ref<TrackEventHeartBeat> TrackEventHeartBeat::New() {
  auto model = accountModel();
  if (!model) return {};
  auto event = make<TrackEventHeartBeat>();
  // This event has no TrackEventBase below it, so the time and the register time must be set here.
  event->time = GetServerTime();
  if (auto flags = model->GameAccount->flags) {
    event->loginCount = flags->loginCount;
    event->registerTime = flags->registerTime;
  }
  return event;
}

Ref<TrackEventBindFacebook> TrackEventBindFacebook::New() {
  auto event = make<TrackEventBindFacebook>();
  // The raw number of AuthType, not the two types of a login event. With nobody logged in it stays
  // 0 and the event is still made.
  if (auto model = accountModel()) event->authType = int(model->authType);
  return event;
}

Ref<TrackEventLevelUp> TrackEventLevelUp::New() {
  auto model = accountModel();
  if (!model) return {};
  auto event = make<TrackEventLevelUp>();
  // Counts main missions whose reward was taken; one that is complete but unclaimed is left out.
  event->mainMissionCount = model->GameAccount->missions.count([](const Ref<DAOMissionInfo>& mission) {
    return mission->claimed && mission->type == MissionType::MAIN;
  });
  for (const Ref<DAOHero>& hero : model->GameAccount->heros) {
    auto& data = event->heros.add(make<HeroData>());
    data->job = int(hero->jobCategory);
    data->level = hero->level;
    // Leaves equips at none, which differs from a list of zeros: slots holding nothing, then piece
    // 501, then nothing give 0, 501, 0.
    if (hero->equipments.empty()) continue;
    data->equips = hero->equipments.map([](const Ref<DAOEquipment>& worn) {
      return worn ? worn->configId : 0;
    });
  }
  return event;
}

void TrackEventLevelUp::ToSendAppsFlyerData() {
  constexpr int lastAttributed = 20;
  // Level 20 is sent as "accountlevel-20"; from level 21 on nothing is attributed.
  if (lv <= lastAttributed) attribute(format("accountlevel-{0}", lv), {{"accountlevel", std::to_string(lv)}});
}

// Heroes and what they wear

Ref<TrackEventCreateHero> TrackEventCreateHero::New(const Ref<DAOHero>& hero, int index) {
  auto event = make<TrackEventCreateHero>();
  event->describe(*hero, index);
  return event;
}

void TrackEventCreateHero::SetupWithNotifyArg(const Ref<NotifyArg>&) {
  // The constructor has taken a snapshot already, but a script may fill the event later, so time
  // and level are taken anew.
  SetupBase();
  auto model = accountModel();
  if (!model) return;
  const auto& heroes = model->GameAccount->heros;
  // The number counts from 1: with three heroes the last one, at position 2, gets index 3. An
  // account without heroes leaves the members at 0.
  if (!heroes.empty()) describe(*heroes[heroes.size() - 1], heroes.size());
}

void TrackEventCreateHero::describe(const DAOHero& hero, int number) {
  job = int(hero.jobCategory);
  gender = int(hero.gender);
  eye = hero.eye;
  skin = hero.skin;
  hair = hero.hair;
  face = hero.face;
  hairColor = hero.hairColor;
  eyeColor = hero.eyeColor;
  index = number;
}

void TrackEventCreateHero::ToSendAppsFlyerData() {
  // The number is part of the name, so the third hero is sent as "hero-3". New must therefore be
  // given the same count from 1.
  attribute(format("hero-{0}", index), {{"heroamount", std::to_string(index)}});
}

Ref<TrackEventCreateNpc> TrackEventCreateNpc::New(const Ref<DAONPC>& npc, int index) {
  auto event = make<TrackEventCreateNpc>();
  event->job = int(npc->jobCategory);
  event->npcId = npc->npcId;
  event->gender = int(npc->gender);
  event->index = index;
  return event;
}

Ref<TrackEventHeroLevelUp> TrackEventHeroLevelUp::New(const Ref<DAOHero>& hero) {
  auto model = accountModel();
  if (!model) return {};
  const auto& heroes = model->GameAccount->heros;
  auto event = make<TrackEventHeroLevelUp>();
  event->index =
      hero->bIsHero ? heroes.indexWhere([&](const Ref<DAOHero>& each) { return each->id == hero->id; }) : -1;
  event->level = hero->level;
  // Lists all heroes of the account, including the one that rose.
  for (const Ref<DAOHero>& each : heroes) {
    auto& info = event->heros.add(make<HeroInfo>());
    info->job = int(each->jobCategory);
    info->level = each->level;
  }
  return event;
}

Ref<TrackEventEquipment> TrackEventEquipment::New(int action, int configId, int count, int uiSource) {
  bool isItem = action == TrackEventConstants::ACTION_STONE_COMPOUND;
  auto config = isItem ? nullptr : GameConfigMgr::Instance()->FindEquipment(configId);
  // Drops an unknown piece, but lets compounded stones through without a config; describe then
  // gives them star, quality and part 0.
  if (!isItem && !config) return {};
  auto event = equipmentEvent(action, configId, count, uiSource);
  event->describe(config);
  return event;
}

Ref<TrackEventEquipment> TrackEventEquipment::ResolveEvent(
    const Ref<ConfigEquipment>& config, int count, int uiSource) {
  // The caller brings the config, so there is no lookup and no answer of none. It must not be
  // null, as its id is read at once.
  auto event = equipmentEvent(TrackEventConstants::ACTION_BREAKDOWN, config->id, count, uiSource);
  event->describe(config);
  return event;
}

int TrackEventEquipment::CurrentUiSource() { return FindModel<HeroEquipInfoPanel>() ? 2 : 1; }

void TrackEventEquipment::SetupWithNotifyArg(const Ref<NotifyArg>& arg) {
  SetupBase();
  // Read by position, in the same order as the parameters of New.
  action = arg->As<int>(0);
  configId = arg->As<int>(1);
  count = arg->As<int>(2);
  uiSource = arg->As<int>(3);
  // An id without a config does not cancel the event as it does in New; star, quality and part
  // become 0.
  describe(GameConfigMgr::Instance()->FindEquipment(configId));
}

void TrackEventEquipment::describe(const Ref<ConfigEquipment>& config) {
  star = config ? config->star : 0;
  quality = config ? config->bgColor : 0;
  part = config ? int(config->type) : 0;
}

// Missions

namespace {

constexpr const char* dailyRecords = "daily.mission.status";
constexpr const char* otherRecords = "mission_tracking_status";
constexpr int achievementType = 0, sevenDayType = 5;

/// The last reported status by mission, stored as "31,0,32,2". A damaged text is an empty record.
Map<int, int> loadRecords(const std::string& key) {
  List<int> numbers = parseNumbers(AccountPrefs::GetString(key)).orElse({});
  Map<int, int> records;
  // Takes the numbers in pairs. A last one without a partner is ignored: "31,0,32" gives only
  // mission 31 with status 0.
  for (int at = 0; at + 1 < numbers.size(); at += 2) records.set(numbers[at], numbers[at + 1]);
  return records;
}

/// Written in the next frame, once for all of a login: after a crash the events would go out again.
void storeRecords(const std::string& key, const Map<int, int>& records) {
  List<std::string> pairs;
  for (const auto& [mission, status] : records) pairs.add(format("{0},{1}", mission, status));
  AccountPrefs::SetString(key, join(pairs, ","));
  Framework::Instance()->mvc->runner->Next([] { AccountPrefs::Save(); });
}

/// False when this status, or a later one, was reported before.
bool recordRise(const DAOMissionInfo& mission, int status) {
  bool isDaily = mission.type == MissionType::DAILY;
  std::string key = isDaily ? dailyRecords : otherRecords;
  Map<int, int> records = loadRecords(key);
  int before = records.orElse(mission.configId, TrackEventMission::STATUS_UNKNOWN);
  // Statuses only count upwards. A mission without a record stands at -1, so even STATUS_DESPATCH,
  // 0, is a rise; with 1 on record, 0 and 1 are refused and 2 passes.
  if (before >= status) return false;
  // Dropping the entry puts the daily mission back to -1, so its next dispatch is reported again.
  // A 2 left on record would refuse it.
  if (isDaily && status == TrackEventMission::STATUS_CLAIM && records.has(mission.configId))
    records.remove(mission.configId);
  else
    records.set(mission.configId, status);
  // Stored before the event exists, so a caller that gets true has to report it: the same rise is
  // not offered twice while its record stands.
  storeRecords(key, records);
  return true;
}

Ref<TrackEventMission> missionEvent(int type, int configId, int status, int level) {
  auto event = make<TrackEventMission>();
  event->type = type;
  event->configId = configId;
  event->action = status;
  event->level = level;
  return event;
}

}  // namespace

Ref<TrackEventMission> TrackEventMission::New(const Ref<DAOMissionInfo>& mission) {
  // Claimed is tested first, as it outranks complete. A mission first seen when claimed reports 2
  // at once, and its earlier steps are not made up for.
  int status = mission->claimed ? STATUS_CLAIM : mission->complete ? STATUS_COMPLETE : STATUS_DESPATCH;
  if (!recordRise(*mission, status)) return {};
  auto event = missionEvent(int(mission->type), mission->configId, status, 1);
  // Both times must be in milliseconds of the server: 90000 now and a start at 60000 give 30000. A
  // start that lies ahead gives 0, not a negative duration.
  if (mission->startTime > 0)  // not every server says it
    event->duration = std::max<int64_t>(event->time - mission->startTime, 0);
  return event;
}

Ref<TrackEventMission> TrackEventMission::AchievementEvent(int id, int level) {
  // Skips the record, so each call makes an event; the caller must call once per claim.
  return missionEvent(achievementType, id, STATUS_CLAIM, level);
}

Ref<TrackEventMission> TrackEventMission::SevenDayMissionEvent(int id, int level) {
  return missionEvent(sevenDayType, id, STATUS_CLAIM, level);
}

void TrackEventMission::ClearDailyMissionStatusRecord() {
  // Only the daily record goes; other missions keep theirs. Afterwards each daily mission counts
  // as never reported. Saved at once, not in the next frame.
  AccountPrefs::DeleteKey(dailyRecords);
  AccountPrefs::Save();
}

}  // namespace NSThirdSDK
