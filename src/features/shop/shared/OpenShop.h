#pragma once
#include "features/shop/shared/ShopTypes.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

/// The shop at this tab. One that is open already comes to the front.
inline void OpenShop(ShopTypeNew tab) {
  constexpr int noPack = 0;
  Notify::NotifyHelper::Send(GameNotifyIds::SHOW_SHOP_PANEL, int(tab), noPack);
}

}  // namespace Kiv::UI
