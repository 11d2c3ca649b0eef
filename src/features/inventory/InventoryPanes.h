#pragma once
#include "features/inventory/InventoryBindings.h"
#include "net/records/Items.h"

// What the bag tells about the chosen entry. Each pane asks its owner to act.

namespace Kiv::UI {

/// A stack of items, with how many of them to sell or use.
class InventoryItemPanel : public Shows<Ref<DAOItem>, UI::View::UIInventoryItemPanel> {
 public:
  Action<const Ref<DAOItemBase>&, int, int> OnSale;  ///< how many, and what they bring
  Action<const Ref<DAOItem>&, int> OnUse;
  Action<> OnSocket;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void SetVisible(bool canSell);
  void SetCount(int count);
  int price() const { return currentCount_ * item_->Config()->coinSellValue; }

  Ref<DAOItem> item_;
  int currentCount_ = 1;
};

/// A piece of equipment: its attributes, its set, its price.
class InventoryEquipPanel : public Shows<Ref<DAOEquipment>, UI::View::UIInventoryEquipPanel> {
 public:
  Action<const Ref<DAOItemBase>&, int, int> OnSale;
  Action<const Ref<DAOEquipment>&> OnUpgrade, OnResolve, OnEquipPutOn;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void SetupBaseInfo();
  void SetupAttributes();
  void SetupRune();
  void SetupEquipmeSet();
  void SetupActionPanel();
  /// Empty when the piece does not have the attribute.
  std::string attributeText(AttributeName attribute);

  Ref<DAOEquipment> equip_;
};

/// A fragment of equipment, with the way to combine it.
class InventoryEquipFragmentPanel : public Shows<Ref<DAOItem>, UI::View::UIInventoryEquipFragmentPanel> {
 public:
  Action<const Ref<DAOItem>&, bool> OnCombine;  ///< and whether common fragments may be used

  void OnInitialize() override;
  void RefreshView() override;
  void CheckBoxClick();

 private:
  Ref<DAOItem> item_;
  bool useCommon_ = false;
};

}  // namespace Kiv::UI
