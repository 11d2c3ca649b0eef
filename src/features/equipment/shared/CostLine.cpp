/*
 * Reads and draws one line of a cost: an itemId above 0 means an item, otherwise resource names
 * the currency.
 */
#include "features/equipment/shared/CostLine.h"

#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

int OwnedAmount(const AccountModel& account, const CombineNeedItemData& need) {
  return need.itemId > 0 ? account.FindItemAmountByConfig(need.itemId)
                         : account.FindCurrencyAmount(need.resource);
}

void ShowCostSign(const CombineNeedItemData& need, const Ref<Image>& item, const Ref<UIImageClip>& currency) {
  bool isItem = need.itemId > 0;
  item->node().setActive(isItem);
  currency->node().setActive(!isItem);
  if (isItem) return ShowPicture(item, ItemFace::Of(RewardCategory::ITEM, need.itemId, 0).icon);
  // Clips count from 0 and lag resource by one, so resource 3 shows clip 2.
  currency->ChangeClipByIndex(int(need.resource) - 1);
  currency->node().setLocalScale(Vec3(0.8f));
}

}  // namespace Kiv::UI
