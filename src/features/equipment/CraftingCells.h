#pragma once
#include "features/equipment/EquipmentBindings.h"
#include "net/records/Items.h"

namespace Kiv::UI {

/// An attribute now and after the improvement.
class EquipUpBaseAttrItem : public UI::View::UIEquipUpBaseAttrItem {
 public:
  static constexpr const char* LayoutPath = "UI/Equipment/EquipUpBaseAttrItem";
  enum class CompareState { Add, Sub, Unit };  ///< Unit: only the value now

  using UIEquipUpBaseAttrItem::SetData;
  void SetData(int picture, const std::string& name, const std::string& now, const std::string& then,
               CompareState state);
  void ShowNewEquipAttr(bool show);
};

enum class EquipUpCellType { First, Second, Third };

/// A piece in the tree of its upgrades. Held for a while, it tells about itself.
class EquipUpCell : public UI::View::UIEquipUpCell {
 public:
  static constexpr const char* LayoutPath = "UI/Equipment/EquipUpCell";

  Action<EquipUpCell&> OnSelect;
  int index = 0;  ///< of the shown way

  void OnInitialize() override;
  /// A piece of the player, or what becomes of it.
  void Show(const Ref<ConfigEquipment>& row, int enhanceLevel, Value piece);
  void SetSelect(bool selected) { Active->node().setActive(selected); }
  /// Stands in the middle of a place.
  void PutInto(const Ref<Node>& place);

 private:
  void tell();
  int enhanceLevel_ = 0;
};

/// For scripts: what enhancing adds to an attribute.
class EquipEnhanceAttrItem : public UI::View::UIEquipEnhanceAttrItem {
 public:
  using UIEquipEnhanceAttrItem::SetData;
  void SetData(int picture, const std::string& name, const std::string& added);
};

/// For scripts: a socket, its data; none when it is not open yet.
class ArmorySocketItem : public UI::View::UIArmorySocketItem {
 public:
  Action<> OnAdd;
  void OnInitialize() override;
  void SetData(Value socket) override;
  void RefreshView() override;
};

/// For scripts: an attribute that is drawn anew, unless it is locked.
class RejustMuliItem : public UI::View::UIRejustMuliItem {
 public:
  /// The states 0 and 1 show a lock.
  void UpdateView(int picture, const std::string& name, const std::string& value, bool isMax, int state);
};

}  // namespace Kiv::UI
