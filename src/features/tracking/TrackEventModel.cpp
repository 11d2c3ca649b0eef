/*
 * Translates what happens in the game into tracking events for the analytics SDKs. OnRegistered
 * subscribes the handlers to the game's messages; they unpack a message, give up quietly when
 * something they need is missing, and build the events. LogEvent is the single way out: it ignores
 * null, so a handler may pass on a failed conversion, and it offers the rest to the SDKs that the
 * event supports. Login starts a repeating heartbeat for newcomers, which logout, the next login
 * or removal stops.
 */
#include "features/tracking/TrackEventModel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "engine/data.h"
#include "features/equipment/EquipmentModel.h"
#include "features/tracking/shared/BattleEvents.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "framework/TimerManager.h"

namespace Kiv::Controllers {

using namespace NSThirdSDK;
using LumoSDK::Mvc::Mgr::MVCSceneMgr;

namespace {

constexpr float heartBeatSeconds = 30;

/// One of a message's several values. What a tracked message carries is not our business: a misfit is none.
template <class T>
Opt<T> given(const NotifyArg& arg, size_t position) {
  // A message with fewer values than expected gives an empty answer; nothing is read past the end.
  const Values& all = arg.Params.items();
  return position < all.size() ? all[position].to<T>() : Opt<T>();
}

// Start and finish of a battle pass in their own five event types, so the choice by battle type
// stands here once. The result is null when there is nothing to track, which LogEvent accepts.
template <class Stage, class Dungeon, class Pvp, class Hidden, class Tower>
Ref<TrackEvent> battleEvent(const NotifyArg& arg) {
  auto provider = arg.Params.to<Ref<BattleDataProvider>>();
  if (!provider) return {};
  BattleType type = provider->battleType();
  if (BattleTypeExtension::IsPVE(type)) return Stage::New(provider);
  if (BattleTypeExtension::IsDungeon(type)) return Dungeon::New(provider);
  if (BattleTypeExtension::IsPVP(type)) return Pvp::New(provider);
  if (type == BattleType::HIDELEVEL) return Hidden::New(provider);
  if (type == BattleType::PAGODA) return Tower::New(provider);
  // Clan hunts are known but not tracked, so they pass without the error. The text starts with
  // [Analytics, which keeps LoggerConfiguration from turning it into an event.
  if (type != BattleType::CLAN_HUNTING && type != BattleType::CLAN_HUNTING_PRIVATE)
    logError("[Analytics] Unknown battle type!");
  return {};
}

/// What a wish is paid with, and the row of its price.
struct WishPrice {
  int item, row;
  bool isPerDraw;
};

// Coins have one row for a single draw and another for any other number, each the price of the
// whole. Tickets have a price per draw, which OnLottery multiplies. Other types give nothing, and
// then no event is logged.
Opt<WishPrice> priceOf(WishingLotteryType type, int draws) {
  using namespace ConfigConstants;
  switch (type) {
    case WishingLotteryType::COIN:
      return WishPrice{int(Currency::COIN), draws == 1 ? WISH_COST_COIN_ONCE : WISH_COST_COIN_TEN, false};
    case WishingLotteryType::GEM_TICKET:
      return WishPrice{TrackEventLottery::ITEMID_TICKET, WISH_COST_GEM_TICKET, true};
    case WishingLotteryType::BLUE_CAR_TICKET:
      return WishPrice{11113, WISH_COST_TICKET, true};
    case WishingLotteryType::PURPLE_CAR_TICKER:
      return WishPrice{11114, WISH_COST_TICKET, true};
    default:
      return {};
  }
}

}  // namespace

void TrackEventModel::OnRegistered() {
  using namespace GameNotifyIds;
  using Self = TrackEventModel;
  // Fetched once; LogEvent goes through this list, so an SDK that joins later gets nothing.
  sdks = ThirdSDK::Instance()->GetAllSDK<IAnalytics>();
  // The C2S and REQUEST messages are the game's own requests, so equipment, combining and wishes
  // are tracked when asked for, not when granted.
  notifier->AddNotify(S2C_LEVEL_MODIFY, {this, &Self::OnAccountLevelUp})
      .AddNotify(S2C_HERO_CREATE, {this, &Self::LogCreatehero})
      .AddNotify(S2C_HERO_LEVEL_UP, {this, &Self::OnHeroLevelUp})
      .AddNotify(ENTER_BATTLE_SCENE, {this, &Self::OnBattleStart})
      .AddNotify(BATTLE_FINISH, {this, &Self::OnBattleFinish})
      .AddNotify(S2C_SYNC_BUILD_UPDATE, {this, &Self::OnBuildingLevelUp})
      .AddNotify(S2C_SYNC_BUILD_ADD, {this, &Self::OnBuildingLevelUp})
      .AddNotify(NotifyIds::PRE_SWITCH_SCENE, {this, &Self::OnSceneChange})
      .AddNotify(NotifyIds::POST_SWITCH_SCENE, {this, &Self::OnSceneChanged})
      .AddNotify(C2S_EQUIP_UPGRADE, {this, &Self::OnEquipmentUpgradeStar})
      .AddNotify(TRACK_EVENT_EQUIPMENT_RESOLVE, {this, &Self::OnEquipmentResolve})
      .AddNotify(C2S_EQUIP_ENHANCE, {this, &Self::OnEquipmentEnhance})
      .AddNotify(C2S_ITEM_COMBINE_QUICK, {this, &Self::OnItemQuickCombine})
      .AddNotify(REQUEST_WISHING_USE_ITEM, {this, &Self::OnLotteryUseItem})
      .AddNotify(REQUEST_WISHING_LOTTERY, {this, &Self::OnLottery})
      .AddNotify(SOCIAL_ACCOUNT_CHANGED, {this, &Self::OnSocialAccountChanged})
      .AddNotify(TRACK_EVENT_ACTIVITY, {this, &Self::OnActivity})
      .AddNotify(SHOW_NPCOBTAINPANEL, {this, &Self::OnCreateNPC})
      .AddNotify(TRACK_EVENT_UI_CLICK, {this, &Self::OnUiClickEvent})
      .AddNotify(TRACK_EVENT_UI_CLOSED, {this, &Self::OnUiClosed})
      .AddNotify(LOGOUT_SUCCESS, {this, &Self::stopHeartBeat})
      .AddNotify(TRACK_EVENT, {this, &Self::OnTrackEvent});
}

void TrackEventModel::OnRemoved() { stopHeartBeat(); }

void TrackEventModel::OnTrackEvent(NotifyArg& arg) { LogEvent(arg.Params.to<Ref<TrackEvent>>()); }

void TrackEventModel::LogEvent(const Ref<TrackEvent>& evt) {
  if (!evt) return;
  for (const Ref<IAnalytics>& sdk : sdks) {
    // The ids are bits of a mask: a mask of 5 reaches the SDKs with ids 1 and 4, but not the one
    // with id 2.
    if (!(evt->GetSopportedSDK() & int(sdk->sdkId()))) continue;
    if (auto converted = evt->ConvertForSDK(sdk->sdkId())) sdk->LogEvent(converted);
  }
  // Runs once per event, outside the loop and whatever the mask says.
  evt->ToSendAppsFlyerData();
}

// The account

Ref<DAOGameAccount> TrackEventModel::account() const {
  // Null unless the player is logged in, so a handler that gets an account can rely on
  // accountMode() too.
  auto model = accountMode();
  return model && model->hasLogin ? model->GameAccount : nullptr;
}

void TrackEventModel::LoginReset(const Ref<DAOGameAccount>&) { stopHeartBeat(); }

/// Of a newcomer we want to know how long he stays.
void TrackEventModel::LoginResetComplete() {
  // Taken off first, so that a second login doesn't leave two timers running.
  stopHeartBeat();
  auto player = account();
  // At a login count of 0 or 1 the beat comes every 30 seconds, 20 times in ten minutes, and goes
  // on until stopHeartBeat.
  if (player && player->flags && player->flags->loginCount < 2)
    TimerManager::Instance()->AddTimer(heartBeatSeconds, {this, &TrackEventModel::TrackHeartBeat}, -1);
  LogEvent(TrackEventLogin::New());
}

void TrackEventModel::TrackHeartBeat() { LogEvent(TrackEventHeartBeat::New()); }

void TrackEventModel::stopHeartBeat() {
  // The timer is found by the same object and method that were given to AddTimer. This also runs
  // when no timer was started, as at a first login.
  TimerManager::Instance()->RemoveTimer({this, &TrackEventModel::TrackHeartBeat});
}

void TrackEventModel::OnAccountLevelUp() { LogEvent(TrackEventLevelUp::New()); }

void TrackEventModel::OnSocialAccountChanged(NotifyArg& arg) {
  if (arg.Params == Value(AuthType::Facebook)) LogEvent(TrackEventBindFacebook::New());
}

void TrackEventModel::OnActivity(NotifyArg& arg) {
  auto type = given<int>(arg, 0), action = given<int>(arg, 1), progress = given<int>(arg, 2);
  if (type && action && progress) LogEvent(TrackEventActivity::New(*type, *action, *progress));
}

void TrackEventModel::OnBuildingLevelUp(NotifyArg& arg) {
  // A newly added building comes here too, so its first level is reported as well.
  if (auto build = arg.Params.to<Ref<DAOBuild>>())
    LogEvent(TrackEventBuildingLevelUp::New(build->id, build->level));
}

// Screens

void TrackEventModel::OnUiClickEvent(NotifyArg& arg) {
  std::string name = given<std::string>(arg, 0).orElse({});
  auto type = given<int>(arg, 1);
  if (name.empty() || !type) return;
  if (*type == TrackEventUiClick::ONCE_PER_DEVICE) {
    // The click's name is itself the key in the preferences. The mark is saved before the event
    // goes out, so a second tap ends here even after a restart.
    if (preferences().integer(name) != 0) return;
    preferences().set(name, 1);
    preferences().save();
  }
  LogEvent(TrackEventUiClick::New(name, *type));
}

void TrackEventModel::OnUiClosed(NotifyArg& arg) {
  auto view = given<std::string>(arg, 0);
  auto duration = given<int64_t>(arg, 1);
  if (view && duration) LogEvent(TrackEventUiStay::New(*view, *duration));
}

std::string TrackEventModel::nameOfTarget(const SceneNotifyArg& change) {
  return change.SceneName.empty() ? GetSceneName(change.Scene) : change.SceneName;
}

std::string TrackEventModel::GetSceneName(const ClassInfo* scene) {
  const SceneAttribute* declared = scene ? findSceneAttribute(*scene) : nullptr;
  return declared ? std::string(declared->SceneName) : std::string();
}

void TrackEventModel::OnSceneChange(NotifyArg& arg) {
  auto change = arg.to<SceneNotifyArg>();
  // Before the switch CurrentScene is still the one being left, so its Duration() tells how long
  // the player stayed.
  auto left = MVCSceneMgr::Instance()->CurrentScene;
  if (!change || !left) return;
  std::string from = GetSceneName(change->fromScene), to = nameOfTarget(*change);
  // The 1 goes with leaving, which has a time of stay but no loading time; OnSceneChanged sends 0
  // and the loading time.
  if (!from.empty() && !to.empty()) LogEvent(TrackEventChangeScene::New(from, to, 1, 0, left->Duration()));
}

void TrackEventModel::OnSceneChanged(NotifyArg& arg) {
  auto change = arg.to<SceneNotifyArg>();
  if (!change) return;
  // Empty names are let through here, so a switch with no scene before it is reported too.
  int64_t loadingTime = MVCSceneMgr::Instance()->LoadingDuration;
  LogEvent(
      TrackEventChangeScene::New(GetSceneName(change->fromScene), nameOfTarget(*change), 0, loadingTime, 0));
}

// Heroes and battles

void TrackEventModel::LogCreatehero() {
  auto player = account();
  if (!player || player->heros.empty()) return;
  int count = player->heros.size();
  // The new hero is taken to be the last in the list, so the list must have grown before this
  // message is handled. With three heroes it is heros[2], and the count sent is 3.
  Ref<DAOHero> hero = player->heros[count - 1];
  LogEvent(TrackEventCreateHero::New(hero, count));
  // Reported as a level too, so that a hero's record begins with the one he was created at.
  LogEvent(TrackEventHeroLevelUp::New(hero));
}

void TrackEventModel::OnHeroLevelUp(NotifyArg& arg) {
  if (auto hero = arg.Params.to<Ref<DAOHero>>()) LogEvent(TrackEventHeroLevelUp::New(hero));
}

void TrackEventModel::OnCreateNPC(NotifyArg& arg) {
  auto npc = arg.Params.to<Ref<DAONPC>>();
  if (npc && account()) LogEvent(TrackEventCreateNpc::New(npc, account()->npcs.size()));
}

void TrackEventModel::OnBattleStart(NotifyArg& arg) {
  LogEvent(battleEvent<TrackEventBattleStart, TrackEventBattleStartDungeon, TrackEventBattleStartPVP,
                       TrackEventBattleStartHidden, TrackEventBattleStartPagoda>(arg));
}

void TrackEventModel::OnBattleFinish(NotifyArg& arg) {
  LogEvent(battleEvent<TrackEventBattleFinish, TrackEventBattleFinishDungeon, TrackEventBattleFinishPVP,
                       TrackEventBattleFinishHidden, TrackEventBattleFinishPagoda>(arg));
}

// Equipment and wishes

void TrackEventModel::OnEquipmentUpgradeStar(NotifyArg& arg) {
  logEquipment(TrackEventConstants::ACTION_UPGRADE_STAR, arg);
}

void TrackEventModel::OnEquipmentEnhance(NotifyArg& arg) {
  logEquipment(TrackEventConstants::ACTION_EQUIPMENT_ENHANCE, arg);
}

void TrackEventModel::logEquipment(int action, NotifyArg& arg) {
  auto id = given<std::string>(arg, 0);
  // The event names the config id while the message carries the id of the piece, hence the lookup;
  // a piece that isn't found is not tracked.
  auto equipment = mvc->Find<EquipmentModel>();
  auto piece = id && equipment ? equipment->FindEquipment(*id) : nullptr;
  if (piece)
    LogEvent(TrackEventEquipment::New(action, piece->configId, 1, TrackEventEquipment::CurrentUiSource()));
}

void TrackEventModel::OnEquipmentResolve(NotifyArg& arg) {
  auto rows = arg.Params.to<List<Ref<ConfigEquipment>>>().orElse({});
  // Takes the first row, removes all that are the same one and reports them together: A, B, A
  // gives A with 2, then B with 1. The first row goes in each round, so the loop ends. Null rows
  // are removed in one go and not reported.
  while (!rows.empty()) {
    // Holds its own reference, since the removal clears the place it came from.
    Ref<ConfigEquipment> row = rows[0];
    int count = rows.removeWhere([&](const Ref<ConfigEquipment>& each) { return each == row; });
    if (row) LogEvent(TrackEventEquipment::ResolveEvent(row, count, TrackEventEquipment::CurrentUiSource()));
  }
}

void TrackEventModel::OnItemQuickCombine(NotifyArg& arg) {
  auto group = given<int>(arg, 0), order = given<int>(arg, 1), times = given<int>(arg, 2);
  auto recipe = group && order && times ? GameConfigMgr::Instance()->FindSubCombine(*group, *order) : nullptr;
  if (!recipe) return;
  // Combining 3 times with a recipe count of 2 is sent as 6.
  LogEvent(TrackEventEquipment::New(
      TrackEventConstants::ACTION_STONE_COMPOUND, recipe->itemId, *times * recipe->count,
      TrackEventEquipment::CurrentUiSource()));
}

void TrackEventModel::OnLotteryUseItem(NotifyArg& arg) {
  auto id = given<std::string>(arg, 0);
  auto amount = given<int>(arg, 1);
  if (!id || !amount || !account()) return;
  // An item that isn't found is still tracked, with 0 as its id.
  auto voucher = accountMode()->FindItem(*id);
  LogEvent(TrackEventLottery::New(voucher ? voucher->configId : 0, *amount, 1));
}

void TrackEventModel::OnLottery(NotifyArg& arg) {
  auto type = given<WishingLotteryType>(arg, 0);
  auto draws = given<int>(arg, 1);
  auto price = type && draws ? priceOf(*type, *draws) : Opt<WishPrice>();
  auto row = price ? GameConfigMgr::Instance()->FindInitConfig(price->row) : nullptr;
  // A ticket row worth 2 makes ten draws cost 20, while ten draws for coins take their row's value
  // as it is.
  if (row)
    LogEvent(TrackEventLottery::New(price->item, row->value * (price->isPerDraw ? *draws : 1), *draws));
}

}  // namespace Kiv::Controllers
