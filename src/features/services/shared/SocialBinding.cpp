/*
 * Signs the player in through the first IAuth wrapper, then sends its token to the server to bind
 * the account.
 */
#include "features/services/shared/SocialBinding.h"

#include "features/services/shared/ThirdSDK.h"

namespace Kiv::Models {

using namespace NSThirdSDK;

bool SocialBinding::IsOffered() { return bool(ThirdSDK::Instance()->GetReadySDK<IAuth>()); }

void SocialBinding::Bind(const Ref<AccountModel>& account, Action<> onBound) {
  if (!account->GameAccount->facebookId.empty()) return;
  if (!IsOffered()) return logError("Facebook SDK isn't ready");
  auto tellServer = [model = account.raw(), onBound](SDKActionStatus status) {
    if (status != SDKActionStatus::Succeed) return;
    // The token is read only here, after a successful login, since before that it may be empty or
    // old.
    model->RequestBindFB(ThirdSDK::Instance()->GetSDK<IAuth>()->token(), {model, [onBound] { onBound(); }});
  };
  ThirdSDK::Instance()->GetSDK<IAuth>()->Login({account, tellServer});
}

}  // namespace Kiv::Models
