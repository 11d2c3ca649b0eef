/*
 * Keeps the chosen server and the announcements, and tells the login by notifications how to go
 * on. LoadConfig takes the server from the web config; setting it also sets the time zone and
 * decides whether content has to be updated. Announcements come by a request of their own and are
 * filtered and sorted before anyone hears of them.
 */
#include "startup/login/SlashModel.h"

#include "core/AppConfig.h"
#include "core/GameContext.h"
#include "engine/app/device.h"
#include "engine/data.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"
#include "startup/launch/WebConfig.h"

namespace Kiv::Models {

using NSThirdSDK::TrackEventConstants;
using NSThirdSDK::TrackEventLoading;

Ref<App::GameServer> SlashModel::server() const { return GameContext::Instance()->gameServer; }

void SlashModel::server(Ref<App::GameServer> chosen) {
  auto context = GameContext::Instance();
  context->gameServer = chosen;
  context->SetServerTimeZone(chosen->props->timeZone);
  // Server version 1.3.0 against our 1.2.0 compares to 1 and asks for an update; an equal or older
  // one clears the flag. Build numbers count here.
  assetUpdate = CompareVersion(chosen->props->verRes, AppConfig::Instance()->resVersion, false) > 0;
}

int SlashModel::CompareVersion(const std::string& a, const std::string& b, bool ignoreBuildNumber) {
  return App::Version(a).CompareTo(App::Version(b), ignoreBuildNumber);
}

void SlashModel::LoadConfig() {
  notifier->SendNotify(
      GameNotifyIds::TRACK_EVENT, TrackEventLoading::New(TrackEventConstants::GET_SERVER_LIST));
  auto config = App::WebConfig::Instance();
  // Missing data and an unreadable record end in the same notification, on which SlashController
  // asks the player.
  if (!config->ServerData) return notifier->SendNotify(GameNotifyIds::APP_CONFIG_LOAD_FAILED);
  try {
    server(config->ServerData);
  } catch (const Failure& failure) {  // such as a version that is none
    logFailure(className(*this), "the server's record", failure);
    return notifier->SendNotify(GameNotifyIds::APP_CONFIG_LOAD_FAILED);
  }
  // Where servers are chosen by hand, APP_SERVER_SELECTED is not sent here, so connecting waits
  // for the choice.
  if (GameSettingInstance::SelectServerManually)
    serverList = config->ServerListData;
  else
    notifier->SendNotify(GameNotifyIds::APP_SERVER_SELECTED);
  notifier->SendNotify(GameNotifyIds::APP_CONFIG_LOAD_SUCCESS);
}

void SlashModel::RequestAnnouncement() {
  Post(ProtocolIds::ANNOUNCEMENT_LIST, {}, {this, &SlashModel::HandleAnnouncementCallback});
}

void SlashModel::HandleAnnouncementCallback(const JsonValue& data) {
  announcements = data.is_null() ? List<Ref<DAOAnnouncement>>() : read<List<Ref<DAOAnnouncement>>>(data);
  // Every platform but iOS counts as Android. On iOS, entries for iOS and for all platforms stay.
  int here =
      device().platform() == Platform::IOS
          ? DAOAnnouncement::PLATFORM_IOS
          : DAOAnnouncement::PLATFORM_ANDROID;
  announcements.removeWhere([here](const Ref<DAOAnnouncement>& each) {
    return each->platform != DAOAnnouncement::PLATFORM_ALL && each->platform != here;
  });
  announcements.sort([](const auto& a, const auto& b) { return SrotAnnouncement(a, b) < 0; });
  notifier->SendNotify(GameNotifyIds::ANNOUNCEMENT_ACQUIRED);
}

int SlashModel::SrotAnnouncement(const Ref<DAOAnnouncement>& a, const Ref<DAOAnnouncement>& b) {
  auto weight = [](const DAOAnnouncement& one) {
    return std::tie(one.type, one.order, one.startTime, one.id);
  };
  // Greater values come first: type decides, then order, startTime and id. With equal types and
  // orders 5 and 3 this is 0 - 1 = -1, so a leads. Equal records give 0.
  return int(weight(*a) < weight(*b)) - int(weight(*b) < weight(*a));
}

}  // namespace Kiv::Models
