#pragma once
#include "features/heroes/npc/NpcBindings.h"
#include "features/heroes/npc/NPCModel.h"

namespace Kiv::UI {

/// The card of an NPC hero, a ConfigNPCInfo.
class NPCUnlockItem : public Shows<Ref<ConfigNPCInfo>, UI::View::UINPCUnlockItem> {
 public:
  Ref<ConfigNPCInfo> Info() const { return shown(); }
  void OnInitialize() override;
  void RefreshView() override;
  void OnShowNPCClick();
  void OnReceiveClick();
  void OnConditionClick();

 private:
  void showUnlocked(const ConfigNPCInfo& row);
  void showLocked(const ConfigNPCInfo& row);

  int accessTypeIndex = 0;  // the route that the condition button stands for
};

/// The NPC heroes that the player has or could get next.
class NPCPanel : public UI::View::UINPCPanel {
 public:
  /// Who can be claimed soon, then who is locked, then who has joined.
  List<Ref<ConfigNPCInfo>> sortNPCInfo;

  void OnInitialize() override;
  void OnShown() override;
  void RefreshView() override;
  void OnCloseView() { viewManager()->CloseView(*this); }

  // For scripts
  void OnItemInit(IUIScrollItem&) {}
  /// Swaps two entries of `sortNPCInfo`, whatever list is given.
  void ExchangeData(const List<Ref<ConfigNPCInfo>>& list, int i, int j);
};

}  // namespace Kiv::UI
