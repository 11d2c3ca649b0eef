#pragma once
#include "assets/CommonEffectMgr.h"
#include "features/equipment/EquipmentBindings.h"
#include "net/records/Items.h"

// The cells of the smithy's tabs.

namespace Kiv::UI {

/// An attribute now and after the improvement.
class EquipUpBaseAttrItem : public UI::View::UIEquipUpBaseAttrItem {
 public:
  static constexpr const char* PrefabPath = "UI/Equipment/EquipUpBaseAttrItem";
  enum class CompareState { Add, Sub, Unit };  ///< Unit: only the value now

  using UIEquipUpBaseAttrItem::SetData;
  /// `valNew` is the whole new value, not what is added.
  void SetData(int attrIndex, const std::string& name, const std::string& valOld, const std::string& valNew,
               CompareState state);
  void ShowNewEquipAttr(bool show);

  // For scripts
  void PlayAddEffect() {}
};

enum class EquipUpCellType { First, Second, Third };

/// A piece of the player, or what an upgrade makes of it. Held for a while, it tells about itself.
class EquipUpCell : public UI::View::UIEquipUpCell {
 public:
  static constexpr const char* PrefabPath = "UI/Equipment/EquipUpCell";
  static inline int EnhanceLevel = 0;  ///< that all cells show: an upgrade keeps it

  Action<int, EquipUpCellType> OnSelect;
  EquipUpCellType type{};
  int equipId = 0;  ///< the shown row
  int index = 0;    ///< of the shown path

  void OnInitialize() override;
  void RefreshFirstCell(
      const Ref<ConfigEquipment>& row, const Ref<Node>& parent, const Ref<DAOEquipment>& record);
  void RefreshSecondCell(const Ref<ConfigEquipment>& row, int pathIndex, const Ref<Node>& parent);
  void SetStar(int star);
  void SetSelect(bool selected) { Active->node().setActive(selected); }
  void SetEffect(bool show);  ///< the glow of a set
  void OnClick() { OnSelect(equipId, type); }

  // For scripts
  void IsGray(bool gray) { Gray->setActive(gray); }

 private:
  void standIn(const Ref<Node>& parent);
  void show(const ConfigEquipment& row);
  void OnLongPress();

  EffectPlayHandle effect_;
};

}  // namespace Kiv::UI
