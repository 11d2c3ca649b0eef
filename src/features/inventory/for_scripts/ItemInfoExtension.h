#pragma once
#include "config/Items.h"

namespace Kiv::UI {

struct ItemInfoExtension {
  /// What a jewel adds: "Attack:12", "Speed:12.5%".
  static std::string GetAttrValue(const Ref<ConfigItem>& item);
};

}  // namespace Kiv::UI
