// The events of accounts, progress and economy. Names and members are what the tracking server files them
// by; times and durations are milliseconds.
#pragma once
#include "config/Equipment.h"
#include "core/GameConstants.h"
#include "features/tracking/shared/TrackEvent.h"

namespace NSThirdSDK {

// Events that hold what they are given

struct TrackEventActivity : TrackEventBase {
  int activityId = 0, action = 0, progress = 0;

  TrackEventActivity() : TrackEventBase("activity") {}
  static Ref<TrackEventActivity> New(int activityId, int action, int progress);
};

struct TrackEventAddFrient : TrackEventBase {
  int amount = 0;

  TrackEventAddFrient() : TrackEventBase("add_friend") {}
  static Ref<TrackEventAddFrient> New(int amount);
};

struct TrackEventBuildingLevelUp : TrackEventBase {
  int buildId = 0, buildLevel = 0;

  TrackEventBuildingLevelUp() : TrackEventBase("building_level_up") {}
  static Ref<TrackEventBuildingLevelUp> New(int buildId, int buildLevel);
};

struct TrackEventChangeScene : TrackEventBase {
  std::string from, to;
  int64_t loadingTime = 0;
  int isStart = 0;
  int64_t duration = 0;

  TrackEventChangeScene() : TrackEventBase("change_scene") {}
  static Ref<TrackEventChangeScene> New(
      std::string from, std::string to, int isStart, int64_t loadingTime, int64_t duration);
};

struct TrackEventClaimPveChest : TrackEventBase {
  int bundleId = 0, island = 0, level = 0, index = 0;

  TrackEventClaimPveChest() : TrackEventBase("pve_chest") {}
  static Ref<TrackEventClaimPveChest> New(int bundleId, int island, int level, int index);
};

struct TrackEventDialogStep : TrackEventBase {
  int stepId = 0;

  TrackEventDialogStep() : TrackEventBase("dialog_step") {}
  static Ref<TrackEventDialogStep> New(int stepId);
};

struct TrackEventFormationEdit : TrackEventBase {
  int type = 0;

  TrackEventFormationEdit() : TrackEventBase("edit_formation") {}
  static Ref<TrackEventFormationEdit> New(int type);
};

struct TrackEventHeroChangeJob : TrackEventBase {
  int heroLevel = 0, fromJob = 0, toJob = 0, fromJobCategory = 0, toJobCategory = 0;

  TrackEventHeroChangeJob() : TrackEventBase("hero_change_job") {}
  static Ref<TrackEventHeroChangeJob> New(
      int heroLevel, HeroJob fromJob, HeroJob toJob, HeroJobCategory fromJobCategory,
      HeroJobCategory toJobCategory);
};

struct TrackEventInvite : TrackEventBase {
  int type = 0;
  std::string inviter;
  int action = 0;

  TrackEventInvite() : TrackEventBase("friend") {}
  static Ref<TrackEventInvite> New(int type, std::string inviter, int action);
};

struct TrackEventResoureceSpend : TrackEventBase {
  int res = 0, count = 0, to = 0;

  TrackEventResoureceSpend() : TrackEventBase("resources_spend") {}
  static Ref<TrackEventResoureceSpend> New();
};

struct TrackEventToturialNode : TrackEventBase {
  int version = 0, node = 0, type = 0;

  TrackEventToturialNode() : TrackEventBase(EventNames::EVENT_TOTURIAL_NODE) {}
  static Ref<TrackEventToturialNode> New(int version, int node, int type);
};

struct TrackEventToturialStep : TrackEventBase {
  int version = 0, node = 0, step = 0, type = 0;

  TrackEventToturialStep() : TrackEventBase(EventNames::EVENT_TOTURIAL_STEP) {}
  static Ref<TrackEventToturialStep> New(int version, int node, int step, int type);
};

struct TrackEventUiClick : TrackEventBase {
  static constexpr int EVERY_CLICK = 1, ONCE_PER_DEVICE = 2;  ///< types

  std::string ui;
  int type = 0;

  TrackEventUiClick() : TrackEventBase("ui_click") {}
  static Ref<TrackEventUiClick> New(std::string ui, int type);
};

struct TrackEventUiStay : TrackEventBase {
  std::string ui;
  int64_t duration = 0;

  TrackEventUiStay() : TrackEventBase("ui_stay") {}
  static Ref<TrackEventUiStay> New(std::string ui, int64_t duration);
};

struct TrackLumoErrorLogEvent : TrackEventBase {
  int type = 0;
  std::string content, version, buildNumber;

  TrackLumoErrorLogEvent() : TrackEventBase("lumo_error_log") {}
  static Ref<TrackLumoErrorLogEvent> New(
      int type, std::string content, std::string version, std::string buildNumber);
};

struct TrackEventLottery : TrackEventBase {
  static constexpr int ITEMID_GEM = 1, ITEMID_1 = Kiv::Game::GameConstants::ITEM_EXCHANGE_TOKEN,
                       ITEMID_TICKET = Kiv::Game::GameConstants::ITEM_GEM_TICKET;
  int action = 0;  ///< the number of draws
  int item = 0, count = 0;

  TrackEventLottery() : TrackEventBase("lottery") {}
  static Ref<TrackEventLottery> New(int item, int count, int draws);
  void ToSendAppsFlyerData() override;
};

/// A purchase for real money. It goes to the outside services only.
struct TrackEventShopBuy : TrackEventBase {
  std::string shopItemName;
  float cost = 0;

  TrackEventShopBuy() : TrackEventBase("Shop") {}
  static Ref<TrackEventShopBuy> New(std::string shopItemName, float cost);
  int GetSopportedSDK() const override { return int(SDKID::Firebase) | int(SDKID::AppsFlyer); }
  void ToSendAppsFlyerData() override;
};

struct TrackEventTouchScreen : TrackEvent {
  std::string ui;
  float x = 0, y = 0;

  TrackEventTouchScreen() : TrackEvent("battle_ui_touched") {}
};

// The start and the account

struct TrackEventLoading : TrackEvent {
  int stage = 0;
  int64_t time = 0;  ///< of the device

  TrackEventLoading() : TrackEvent("loading") { SetupAccount(); }
  static Ref<TrackEventLoading> New(int stage);
};

struct TrackEventLogin : TrackEventBase {
  static constexpr int TYPE_GUEST = 0, TYPE_FACEBOOK = 1;
  int type = 0;
  int64_t duration = 0;  ///< of the last visit
  int index = 0;         ///< how many logins there were

  TrackEventLogin() : TrackEventBase("login") {}
  /// None while nobody is logged in.
  static Ref<TrackEventLogin> New();
};

struct TrackEventHeartBeat : TrackEvent {
  int loginCount = 0;
  int64_t time = 0, registerTime = 0;

  TrackEventHeartBeat() : TrackEvent("heart_beat") { SetupAccount(); }
  /// None while nobody is logged in.
  static Ref<TrackEventHeartBeat> New();
};

struct TrackEventBindFacebook : TrackEventBase {
  int authType = 0;  ///< by which he has logged in

  TrackEventBindFacebook() : TrackEventBase("bind_facebook") {}
  static Ref<TrackEventBindFacebook> New();
};

struct TrackEventLevelUp : TrackEventBase {
  struct HeroData : Object {
    int job = 0, level = 0;
    Opt<List<int>> equips;  ///< by slot, 0 for an empty one
  };
  List<Ref<HeroData>> heros;
  int mainMissionCount = 0;

  TrackEventLevelUp() : TrackEventBase("level_up") {}
  static Ref<TrackEventLevelUp> New();
  void ToSendAppsFlyerData() override;
};

// Heroes and what they wear

struct TrackEventCreateHero : TrackEventBase {
  int job = 0, gender = 0, eye = 0, skin = 0, hair = 0, face = 0, hairColor = 0, eyeColor = 0, index = 0;

  TrackEventCreateHero() : TrackEventBase("create_hero") {}
  static Ref<TrackEventCreateHero> New(const Ref<DAOHero>& hero, int index);
  /// Takes the account's last hero.
  void SetupWithNotifyArg(const Ref<NotifyArg>& arg) override;
  void ToSendAppsFlyerData() override;

 private:
  void describe(const DAOHero& hero, int number);
};

struct TrackEventCreateNpc : TrackEventBase {
  int job = 0, npcId = 0, gender = 0, index = 0;

  TrackEventCreateNpc() : TrackEventBase("create_npc") {}
  static Ref<TrackEventCreateNpc> New(const Ref<DAONPC>& npc, int index);
};

struct TrackEventHeroLevelUp : TrackEventBase {
  int index = 0;  ///< among the account's heroes; -1 for an NPC
  int level = 0;
  List<Ref<HeroInfo>> heros;

  TrackEventHeroLevelUp() : TrackEventBase("hero_level_up") {}
  static Ref<TrackEventHeroLevelUp> New(const Ref<DAOHero>& hero);
};

struct TrackEventEquipment : TrackEventBase {
  int action = 0, configId = 0, count = 0, star = 0, quality = 0, part = 0, uiSource = 0;

  TrackEventEquipment() : TrackEventBase("equipment") {}
  /// None for a piece that the tables don't know. Compounded stones are items and are not looked up.
  static Ref<TrackEventEquipment> New(int action, int configId, int count, int uiSource);
  static Ref<TrackEventEquipment> ResolveEvent(const Ref<ConfigEquipment>& config, int count, int uiSource);
  /// 2 while the card of a hero's piece is there, else 1.
  static int CurrentUiSource();
  /// Takes [action, configId, count, uiSource].
  void SetupWithNotifyArg(const Ref<NotifyArg>& arg) override;

 private:
  void describe(const Ref<ConfigEquipment>& config);
};

/// A step of a mission, an achievement or a seven-day mission.
struct TrackEventMission : TrackEventBase {
  static constexpr int STATUS_UNKNOWN = -1, STATUS_DESPATCH = 0, STATUS_COMPLETE = 1, STATUS_CLAIM = 2;
  int type = 0, configId = 0, action = 0, level = 0;
  int64_t duration = 0;

  TrackEventMission() : TrackEventBase("mission_complete") {}
  /// Once for each status that the mission rises to, else none. The account's preferences remember it.
  static Ref<TrackEventMission> New(const Ref<DAOMissionInfo>& mission);
  static Ref<TrackEventMission> AchievementEvent(int id, int level);
  static Ref<TrackEventMission> SevenDayMissionEvent(int id, int level);
  static void ClearDailyMissionStatusRecord();
};

}  // namespace NSThirdSDK
