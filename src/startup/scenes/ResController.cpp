/*
 * Ties two releases to notifications: PRE_SWITCH_SCENE lets go of the ActorAssetProvider cache,
 * and LOGOUT_SUCCESS drops the spares of the engine's catalogue.
 */
#include "startup/scenes/ResController.h"

#include "assets/ActorAssetProvider.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"

namespace Kiv::Controllers {

void ResController::OnRegister() {
  notifier
      ->AddNotify(NotifyIds::PRE_SWITCH_SCENE,
                  {this, [] { ResourceManager::ReleaseAssets(ActorAssetProvider::cache()); }})
      .AddNotify(GameNotifyIds::LOGOUT_SUCCESS, {this, [] { engine::catalogue().spares().drop(); }});
}

}  // namespace Kiv::Controllers
