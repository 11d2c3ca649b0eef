/*
 * Declares the controller between the bag's panel, the models and the dialogs that its actions
 * open. Panel actions and server replies arrive as private handlers, and nearly all of them work
 * on the same few members: the open panel, the chosen tab and the cached lists. load is the one
 * place that refills those lists, and it must run after a change for the panel to show it.
 */
#pragma once
#include "core/AccountModel.h"
#include "features/inventory/InventoryPanel.h"
#include "features/inventory/shared/IBagCells.h"
#include "framework/IAppEvent.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class EquipmentModel;
class HeroModel;
class InventoryModel;
}  // namespace Kiv::Models

namespace Kiv::UI {
class SelectBundleDlg;
class SelectHeroExpPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the bag (SHOW_INVENTORY) and does what the player wants with the things in it.
class InventoryController : public MVCController, public IAppEvent, public IBagCells {
 public:
  // Searches the open bag only, and gives null while it is closed.
  Ref<InventoryItem> FindInventoryItem(int configId) const override;
  /// The hero who is to wear the chosen piece.
  void OnHeroSelect(const Ref<DAOHero>& hero);

  // Saved here as well as on quitting, because a mobile system may end an app in the background
  // without a further call.
  void OnAppGoBackGround() override { saveMarks(); }
  void OnAppGoForeground() override {}
  void OnAppQuit() override { saveMarks(); }

 protected:
  void OnRegister() override;
  void OnRemove() override { saveMarks(); }

 private:
  // The bag
  void OnShowInventory() { ShowView(); }
  void ShowView();
  void OnBagStart(InventoryPanel& panel);
  void CloseView();
  void OnInventoryTabChange(InventoryTab tab) { OnInventoryCategoryChange(tab); }
  void OnInventoryCategoryChange(InventoryTab tab);
  void load(bool keepPosition);
  void reload() { load(true); }
  void InitAllEquip();
  void InitAllItem();
  List<Ref<DAOItemBase>> FindInventoryItems(InventoryTab tab) const;
  void OnCoinChange();
  void OnShowMsg(const std::string& text);
  void Go2Shop(Currency currency);
  void saveMarks();

  // Using
  void OnItemUse(const Ref<DAOItem>& item, int count);
  void useExperience(const Ref<DAOItem>& item, int count);
  void OnAccountExpItemUseResponse(const JsonValue& data);
  void showExpPanel(const Ref<DAOItem>& item, int count);
  void OnExpPanelStart(SelectHeroExpPanel& panel, int count);
  void OnUseExpItem(const std::string& heroId, const std::string& itemId, int count);
  void OnHeroExpItemUseResponse();
  void CloseExpPanel();
  void openBundle(const Ref<DAOItem>& item);
  void OnBundlePanelStart(SelectBundleDlg& dialog, const std::string& itemId);
  void OpenCustomBundle(const std::string& itemId, const List<std::string>& chosen);
  void OnItemUseResponse(const JsonValue& data);
  void OnRecipeLearned(const Ref<ConfigItem>& recipe);
  void OnSocketRune();
  void OnCombineEquip(const Ref<DAOItem>& item, bool useCommon);

  // Selling and salvaging
  bool refusesLocked(const Ref<DAOEquipment>& equip);
  void OnSaleItem(const Ref<DAOItemBase>& item, int amount, int price);
  void OnSellDone();
  void OnEquipSolve(const Ref<DAOEquipment>& equip);
  void DOEquipSolve(const Ref<DAOEquipment>& equip);
  void OnEquipSolved(const JsonValue& data);

  // Wearing
  void OnEquipUpgrade(const Ref<DAOEquipment>& equip);
  void showAgain(InventoryTab tab, const Ref<DAOEquipment>& equip);
  void OnPutOn(const Ref<DAOEquipment>& equip);
  void HeroEquipChange(const Ref<DAOHero>& hero, const Ref<DAOEquipment>& equip);
  void OnEquipChanged(const Ref<DAOHero>& oldHero, const std::string& oldEquipId);
  void EquipChangeSuccess(
      const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero, const Ref<DAOEquipment>& oldEquip);
  void OnEquipEffectEnd(const Ref<DAOEquipment>& oldEquip);

  Ref<AccountModel> accountModel;
  Ref<EquipmentModel> equipModel;
  Ref<InventoryModel> inventoryModel;
  Ref<HeroModel> heroModel;
  // Empty while the bag is closed, and replies can arrive then, so test it before use.
  Ref<InventoryPanel> inventoryContent_;  // the open bag
  // OnBagStart sets it back to ITEM, so it does not outlast the panel.
  InventoryTab selectInventoryType_ = InventoryTab::ITEM;
  // Taken from the models by load; FindInventoryItems reads these lists and not the models, so
  // they are only as fresh as the last load.
  List<Ref<DAOItem>> allItems_;
  List<Ref<DAOEquipment>> allEquips_, allFashions_;  // that nobody wears
  // Set by OnPutOn and cleared once the change succeeds. A refused hero leaves it set, so another
  // can be chosen for the same piece.
  Ref<DAOEquipment> currentEquip_;                   // on its way to a hero
};

}  // namespace Kiv::Controllers
