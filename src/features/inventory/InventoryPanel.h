#pragma once
#include "features/inventory/InventoryPanes.h"
#include "ui/cells/InventoryItem.h"

namespace Kiv::UI {

/// The tabs of the bag, by the numbers in its layout.
enum class InventoryTab { ALL, ITEM, EQUIP, FRAGMENT, RUNE, MATERIAL, OTHER };

/// The bag: tabs, a grid of what the player owns, and all about the chosen entry.
class InventoryPanel : public UI::View::UIInventoryPanel {
 public:
  // Wishes of the player, for the controller
  Action<InventoryTab> OnChangeTab;
  Action<const Ref<DAOItem>&, int> OnItemUse;
  Action<> onClose;
  Action<Currency> onAddResource;
  Action<> OnSocketRune;
  Action<const Ref<DAOItemBase>&, int, int> OnSaleItem;  ///< how many, and what they bring
  Action<const Ref<DAOEquipment>&> OnEquipUpgrade, OnEquipPutOn, OnEquipResolve;
  Action<const Ref<DAOItem>&, bool> OnCombineEquip;
  Action<const std::string&> OnShowInfo = tellPlayer;
  InventoryTab currTab = InventoryTab::ITEM;  ///< that the player chose last

  void OnInitialize() override;
  /// Shows these and chooses the first one. With `keepPosition` the list stays where it is, and so does the
  /// choice; for an entry that is gone, the one that is now in its place is chosen.
  void UpdateItems(const List<Ref<DAOItemBase>>& items, bool keepPosition);
  void RefreshTopResourcesBar();
  /// The first cell that shows a thing of this kind; none when there is none.
  Ref<InventoryItem> FindInventoryItem(int configId) const;
  /// Puts the mark of the first tab, in silence.
  void ActiveFirst() { tabs_->Active(0); }
  /// Chooses a tab and an entry there.
  void TurnTo(InventoryTab tab, const Ref<DAOItemBase>& entry);
  void CloseView();

 private:
  void OnTabActive(const Ref<UIToggle>& toggle);
  void renewItems(const List<Ref<DAOItemBase>>& items);
  void OnItemActive(IUIScrollItem& cell, bool isActive);
  void showInfo(const Ref<DAOItemBase>& item);
  void ShowEquipInfo(const Ref<DAOEquipment>& equip);
  void ShowItemInfo(const Ref<DAOItem>& item);
  void ShowFragmentInfo(const Ref<DAOItem>& item);
  /// Hides the other panes.
  void showPane(const Ref<MVCViewBase>& pane, Value data);
  void SetItemAsOld();

  Ref<ToggleMgr> tabs_;
  Ref<InventoryEquipPanel> equipPanel_;
  Ref<InventoryEquipFragmentPanel> fragPanel_;
  Ref<InventoryItemPanel> itemPanel_;
  Ref<InventoryItem> lastSelecteItemView_;
  Ref<DAOItemBase> lastSelecteItem_;
};

}  // namespace Kiv::UI
