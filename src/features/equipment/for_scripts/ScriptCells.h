#pragma once
#include "config/Crafting.h"
#include "features/equipment/for_scripts/ScriptBindings.h"

// Cells and dialogs for the screens that scripts drive.

namespace Kiv::Model::Dao {
struct DAOEquipment;
}

namespace Kiv::UI {

/// What enhancing adds to an attribute.
class EquipEnhanceAttrItem : public UI::View::UIEquipEnhanceAttrItem {
 public:
  static constexpr const char* PrefabPath = "UI/Equipment/EquipEnhanceAttrItem";

  using UIEquipEnhanceAttrItem::SetData;
  void SetData(int imgIndex, const std::string& name, const std::string& val);
};

/// An attribute that recalibration draws anew, unless it is locked.
class RejustMuliItem : public UI::View::UIRejustMuliItem {
 public:
  /// The states 0 and 1 show a lock. Without a name the row is empty.
  void UpdateView(
      int attrIndex, const std::string& attrName, const std::string& attrVal, bool isMax, int state);
};

/// A socket, its data; none when it is not open yet.
class ArmorySocketItem : public Shows<Ref<DAOEquipSlot>, UI::View::UIArmorySocketItem> {
 public:
  Action<> OnAdd;

  void OnInitialize() override;
  void SetData(Value socket) override;
  void RefreshView() override;
};

/// A line of a recipe, a CombineNeedItemData, and what the player has of it.
class CombineNeedItem : public Shows<Ref<CombineNeedItemData>, UI::View::UICombineNeedItem> {
 public:
  void SetData(Value need) override;
  void RefreshView() override;
  void SetNum(int createNum);
};

/// A recipe as an icon that can be chosen and locked.
class ItemCombineSubItem : public Shows<Ref<ConfigSubCombine>, UI::View::UIItemCombineSubItem> {
 public:
  Action<ItemCombineSubItem&> OnClick;

  Ref<ConfigSubCombine> Config() const { return shown(); }
  void OnInitialize() override;
  void SetData(Value recipe) override;
  void RefreshView() override;
  bool IsSame(const Value& other) const;
  void SetSelected(bool selected) { Selected->node().setActive(selected); }
  void SetLock(bool locked);
};

/// A message in a box of its size.
class ArmoryPopMsg : public UI::View::UIArmoryPopMsg {
 public:
  void Text(const std::string& text);
};

}  // namespace Kiv::UI

/// Asks before a piece is taken from the hero who wears it. Its opener sets the name first.
// no patch points
class HeroExchangeEquipView : public UI::View::UIHeroExchangeEquipView {
 public:
  std::string HeroName;
  engine::Action<> OnReplace;

  void OnInitialize() override;
  void SetDAOEquipment(const engine::Ref<Kiv::Model::Dao::DAOEquipment>& piece);

 private:
  void replace();
  void close();
};
