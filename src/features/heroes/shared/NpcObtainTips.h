#pragma once
#include "config/Heroes.h"
#include "features/heroes/npc/NpcBindings.h"

namespace Kiv::UI {

/// Tells who waits at the end of a mission, a ConfigNPCInfo.
class NpcObtainTips : public Shows<Ref<ConfigNPCInfo>, UI::View::UINpcObtainTips> {
 public:
  Action<> onClose;
  Action<const Ref<ConfigNPCInfo>&> onConfirm;

  Ref<ConfigNPCInfo> npcConfig() const { return shown(); }
  void OnInitialize() override;
  void RefreshView() override;
  void OnConfirm() { onConfirm(npcConfig()); }
  /// The close button's. It is also the view's hook, so the opener hears of any closing, and only once.
  void OnClose() override;

 private:
  bool isClosing_ = false;
};

}  // namespace Kiv::UI
