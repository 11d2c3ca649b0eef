#include "features/heroes/shared/HeroAttrItemFacade.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::HeroAttrItemFacade, (), ())

namespace Kiv::UI {

void HeroAttrItemFacade::SetData(AttributeName attr, float val1, float val2) {
  auto row = GameConfigMgr::Instance()->FindAttrName(int(attr));
  SetAttrIcon(row->rank - 1);
  SetAttrName(row->name);
  SetAttrVal(ConfigExtentions::ToNumString(row, val1));
  float more = val2 - val1;
  if (more == 0) return SetAttrAddVal("");
  SetAttrAddVal((more > 0 ? "+" : "") + ConfigExtentions::ToNumString(row, more));
  SetAttrAddColor(more > 0 ? Color(0, 1, 0, 1) : Color(1, 0, 0, 1));
}

}  // namespace Kiv::UI
