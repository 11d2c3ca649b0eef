#include "features/heroes/shared/NpcObtainTips.h"

#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::NpcObtainTips, (engine::View), ())

namespace Kiv::UI {

void NpcObtainTips::OnInitialize() {
  ButtonExtentions::AddClick(BtnClose, {this, [this] { onClose(); }});
  ButtonExtentions::AddClick(BtnCheckOut, {this, [this] { onConfirm(Data().to<Ref<ConfigNPCInfo>>()); }});
}

void NpcObtainTips::RefreshView() {
  auto row = Data().to<Ref<ConfigNPCInfo>>();
  if (!row) return;
  ShowNpcCard(NpcIcon, row->NPCId);
  TxtName->setText(row->name);
}

}  // namespace Kiv::UI
