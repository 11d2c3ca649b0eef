#include "features/inventory/LackRules.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"

namespace Kiv::UI {

LackKind KindOf(const CombineNeedItemData& lack) {
  if (lack.itemId >= 1) return LackKind::Item;
  if (lack.levelLimit != LevelLimit::None) return LackKind::Level;
  return lack.resource != Currency::NONE ? LackKind::Currency : LackKind::Unknown;
}

std::string LevelName(LevelLimit limit) {
  return ToLang(limit == LevelLimit::AccountLevel ? "Account level" : "Hero's level");
}

Ref<ObtainInfo> OfferFor(const CombineNeedItemData& lack, int count) {
  bool isItem = KindOf(lack) == LackKind::Item;
  return GameConfigMgr::Instance()->FindBuyObtainItem(
      isItem ? lack.itemId : int(lack.resource), std::max(count, 1),
      isItem ? RewardCategory::ITEM : RewardCategory::CURRENCY);
}

}  // namespace Kiv::UI
