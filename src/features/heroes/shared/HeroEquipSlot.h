#pragma once
#include "assets/CommonEffectMgr.h"
#include "features/heroes/HeroBindings.h"
#include "features/heroes/shared/HeroLook.h"

namespace Kiv::UI {

/// One of the five slots around a hero's model.
class HeroEquipSlot : public UI::View::UIArmoryEquipSlot {
 public:
  static constexpr const char* LayoutPath = "UI/Common/ArmoryEquipSlot";

  Action<HeroEquipSlot&> OnSelect;
  int Position = 0;           ///< an EquipSlotEnum
  FuncPanelType panelType{};  ///< the screen that it stands on

  Ref<DAOEquipment> Equipment() const { return equipment_; }
  void Equipment(Ref<DAOEquipment> piece);
  void Selected(bool selected) { ImgActive->node().setActive(selected); }
  void SetHasEquiped(bool worn) { hasEquiped->node().setActive(worn); }
  void SetSlotTypeIndex(int index);  ///< the sign of an empty slot; below 0: none
  void SetEffect(bool show);         ///< of a complete set
  /// Marks a piece that can be improved on this screen.
  void RefreshEquipRise(FuncPanelType screen);
  void RefreshUI();

  void OnInitialize() override;

 private:
  void OnClick() { OnSelect(*this); }
  bool hasEmptyLook() const { return bool(node().child("Null")); }

  Ref<DAOEquipment> equipment_;
  EffectPlayHandle effect_;
};

/// Makes the five slots of a layout, in the order of their positions.
template <class View>
List<Ref<HeroEquipSlot>> MakeSlots(View& view, const Ref<Object>& layout) {
  List<Ref<HeroEquipSlot>> slots;
  for (const Child<Node>* place :
       {&view.Slot_Weapon, &view.Slot_Head, &view.Slot_Body, &view.Slot_Hand, &view.Slot_Feet}) {
    auto slot = view.template InstantiateViewComponent<HeroEquipSlot>(layout, *place);
    slot->Position = slots.size();
    slot->Selected(false);
    slot->RefreshUI();
    slots.add(slot);
  }
  return slots;
}

}  // namespace Kiv::UI
