/*
 * Fills the members that tracking events share, reading the account, the application config, the
 * device and the server clock at that moment. SetupBase runs SetupAccount first and adds the
 * player's progress. Whatever source is absent leaves zeros or an empty id, so an event can be
 * made before login.
 */
#include "features/tracking/shared/TrackEvent.h"

#include "core/AppConfig.h"
#include "core/OnlineTimeModel.h"
#include "engine/app/device.h"
#include "engine/core/class_tables.h"
#include "framework/ServerClock.h"

ENGINE_CLASS(NSThirdSDK::TrackEvent, (), ((evtName, engine::Access::ReadOnly), accountId, region, platform))
ENGINE_CLASS(NSThirdSDK::TrackEventBase, (NSThirdSDK::TrackEvent),
             (lv, time, onlineDays, onlineDuration, registerTime, vip, monthCard, isInvited))
ENGINE_CLASS(NSThirdSDK::HeroInfo, (), (job, level))
ENGINE_CLASS(NSThirdSDK::EventBase, (), (EventName, time, accountId, version))
ENGINE_CLASS(NSThirdSDK::EventToturialNodeActive, (NSThirdSDK::EventBase), (node, type))
ENGINE_CLASS(NSThirdSDK::EventToturialStepActive, (NSThirdSDK::EventBase), (node, step, type))

namespace NSThirdSDK {

Ref<AccountModel> TrackEvent::accountModel() {
  auto model = FindModel<AccountModel>();
  // A model that is there without a login counts as none, so callers need one check before they
  // read GameAccount.
  return model && model->hasLogin ? model : nullptr;
}

int64_t TrackEvent::GetServerTime() { return ServerTimeMills(); }

void TrackEvent::SetupAccount() {
  auto model = accountModel();
  accountId = model ? model->GameAccount->accountId : std::string();
  // Without a config the region keeps what it had.
  if (auto config = AppConfig::Instance()) region = config->region;
  Platform here = device().platform();
  platform = here == Platform::IOS ? 1 : here == Platform::Android ? 2 : 0;
}

void TrackEventBase::SetupBase() {
  SetupAccount();
  time = GetServerTime();
  auto model = accountModel();
  // The flags can be missing although the account is there, hence their own checks below.
  auto flags = model ? model->GameAccount->flags : nullptr;
  auto online = model ? FindModel<OnlineTimeModel>() : nullptr;
  lv = model ? model->GameAccount->level : 0;
  onlineDays = online ? online->onlineDay() : 0;
  onlineDuration = online ? online->onlineTime() : 0;
  registerTime = flags ? flags->registerTime : 0;
  vip = model && model->IsVip();
  monthCard = model && model->IsMonthCard();
  isInvited = flags ? flags->isInvited : 0;
}

}  // namespace NSThirdSDK
