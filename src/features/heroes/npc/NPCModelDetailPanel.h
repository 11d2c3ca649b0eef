#pragma once
#include "features/heroes/npc/NpcBindings.h"
#include "features/heroes/npc/NPCModel.h"

namespace Kiv::UI {

class InventoryItem;

/// All about one NPC hero, a ConfigNPCInfo.
class NPCModelDetailPanel : public Shows<Ref<ConfigNPCInfo>, UI::View::UINPCModelDetailPanel> {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void ShowGetWay();  ///< how he joins, as long as he has not
  void OnSkillImgClick(int number);
  void OnReceiveClick();
  void OnConditionClick();
  void OnCloseView() { viewManager()->CloseView(*this); }
  /// A piece that is only shown.
  static Ref<DAOEquipment> FakeEquipmentData(int weaponId);

 private:
  void showWeapon(int weaponId);
  void OnWeaponClick(InventoryItem& cell);
  void NPCBasicAttributeUI(const Ref<ConfigJobInit>& job);
  void trackVisit();
  Task<> InitNPCShowCase();
  Task<> CreateNPC();

  Ref<ConfigNPCInfo> configNPC;
  int accessTypeIndex = 0;  // the route that the condition button stands for
};

}  // namespace Kiv::UI
