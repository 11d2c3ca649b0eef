#include "ui/cells/CommProfileText.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::CommProfileText, (engine::View), (Title, Value))

namespace Kiv::UI {

void CommProfileText::RefreshView() {
  LabelTitle->setText(Title);
  LabelValue->setText(Value);
}

}  // namespace Kiv::UI
