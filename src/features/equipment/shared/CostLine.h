#pragma once
#include "core/AccountModel.h"
#include "core/Rewards.h"
#include "ui/widgets/UIImageClip.h"

namespace Kiv::UI {

/// What the player has now of the item or the currency that a line of a cost names.
int OwnedAmount(const AccountModel& account, const CombineNeedItemData& need);

/// Shows the sign of a line's item or currency, and hides the other one.
void ShowCostSign(const CombineNeedItemData& need, const Ref<Image>& item, const Ref<UIImageClip>& currency);

}  // namespace Kiv::UI
