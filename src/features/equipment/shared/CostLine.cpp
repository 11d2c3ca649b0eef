#include "features/equipment/shared/CostLine.h"

#include "core/ClassExtentions.h"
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
  currency->ChangeClipByIndex(int(need.resource) - 1);
  currency->node().setLocalScale(Vec3(0.8f));
}

std::string CostText(int have, int need, std::string_view colorOfEnough) {
  std::string color(have < need ? "#ff0000ff" : colorOfEnough);
  return format("<color={0}>{1}</color>/{2}", color, ToMNumber(have), ToMNumber(need));
}

}  // namespace Kiv::UI
