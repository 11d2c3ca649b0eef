#pragma once
#include "config/Heroes.h"
#include "features/heroes/npc/NpcBindings.h"

namespace Kiv::UI {

/// Tells who waits at the end of a mission, a ConfigNPCInfo.
class NpcObtainTips : public UI::View::UINpcObtainTips {
 public:
  Action<> onClose;
  Action<const Ref<ConfigNPCInfo>&> onConfirm;
  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI
