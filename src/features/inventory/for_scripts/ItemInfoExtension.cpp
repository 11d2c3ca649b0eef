/*
 * Writes a jewel's attribute as its nickname and value, some of them as percentages.
 */
#include "features/inventory/for_scripts/ItemInfoExtension.h"

namespace Kiv::UI {

std::string ItemInfoExtension::GetAttrValue(const Ref<ConfigItem>& item) {
  using enum AttributeName;
  bool isShare = (item->attr >= INC_HP && item->attr <= INC_CRITDMGMULT) || item->attr == INC_REDUCEDMG;
  // Shares are kept in hundredths of a percent: 1250 reads 12.5%.
  std::string value = isShare ? numberText(item->attrValue / 100.0) + "%" : std::to_string(item->attrValue);
  return item->AttrNickName() + ":" + value;
}

}  // namespace Kiv::UI
