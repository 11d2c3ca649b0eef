/*
 * Writes Title and Value into their labels at each refresh.
 */
#include "ui/for_scripts/CommProfileText.h"

namespace Kiv::UI {

void CommProfileText::RefreshView() {
  LabelTitle->setText(Title);
  LabelValue->setText(Value);
}

}  // namespace Kiv::UI
