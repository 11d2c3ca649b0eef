/*
 * Creates the service wrappers, starts them one after another and finds them again by id or class.
 * Setup registers them first, so they can be looked up as soon as it returns, while setUpAll
 * spreads their start over several frames. Their registration order is also the order of start and
 * of lookup.
 */
#include "features/services/shared/ThirdSDK.h"

#include "engine/core/class_tables.h"
#include "features/services/shared/AppsFlyerSDK.h"
#include "features/services/shared/FacebookSDK.h"
#include "features/services/shared/FirebaseSDK.h"
#include "features/tracking/shared/TableStoreSDK.h"

ENGINE_CLASS(ThirdSDK, (), ())
ENGINE_CLASS(NSThirdSDK::SDKException, (), (errorCode, errorMessage))
ENGINE_CLASS(NSThirdSDK::SocialFriend, (), (id, name))

using namespace NSThirdSDK;

void ThirdSDK::Setup(SDKActionCallback callback) {
  RegisterSDK<TableStoreSDK>();
  RegisterSDK<FirebaseSDK>();
  RegisterSDK<FacebookSDK>();
  RegisterSDK<AppsFlyerSDK>();
  start(setUpAll(), EndWith{this});
  callback(SDKActionStatus::Succeed, {});
}

Task<> ThirdSDK::setUpAll() {
  // Counted by index, because a wrapper may be registered while the coroutine waits; it is then
  // set up too.
  for (int index = 0; index < sdks.size(); ++index) {
    Ref<IThirdSDK> sdk = sdks[index];
    guard(sdk.object(), "Setup", [&] { sdk->Setup({this, &ThirdSDK::SetUpCallBack}); });
    co_await frameEnd();
  }
  // This says nothing about success: a wrapper may have failed or still be waiting for its
  // library.
  isReady_ = true;
}

void ThirdSDK::RegisterSDK(const ClassInfo& kind) {
  auto service = create(kind).to<IThirdSDK>();
  // Thrown before the list is touched, so no empty entry gets in.
  if (!service) throw Failure(kind.name + " is no outside service");
  sdks.add(service);
}

List<Ref<IThirdSDK>> ThirdSDK::GetAllSDK(const ClassInfo& kind) const {
  return sdks.where([&](const Ref<IThirdSDK>& sdk) { return kind.fromObject(sdk.object()); });
}

Ref<IThirdSDK> ThirdSDK::GetSDK(SDKID id) const {
  // Compared for equality, not by bits: a mask such as 3, Facebook and Firebase together, has to
  // be split first.
  return sdks.find([id](const Ref<IThirdSDK>& sdk) { return sdk->sdkId() == id; });
}
