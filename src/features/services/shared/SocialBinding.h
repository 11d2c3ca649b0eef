#pragma once
#include "core/AccountModel.h"

namespace Kiv::Models {

/// Ties an account to the player's social login, by which he finds it again on any device.
struct SocialBinding {
  /// The social service is ready.
  static bool IsOffered();
  /// Has him sign in and tells the server. `onBound` does not run when he breaks off or was bound before.
  static void Bind(const Ref<AccountModel>& account, Action<> onBound = {});
};

}  // namespace Kiv::Models
