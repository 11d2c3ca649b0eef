#pragma once
#include "core/AccountModel.h"
#include "features/inventory/InventoryPanel.h"
#include "features/inventory/shared/IBagCells.h"
#include "framework/IAppEvent.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class EquipmentModel;
class HeroModel;
class InventoryModel;
}  // namespace Kiv::Models

namespace Kiv::Controllers {

/// Opens the bag (SHOW_INVENTORY) and does what the player wants with the things in it.
class InventoryController : public MVCController, public IAppEvent, public IBagCells {
 public:
  Ref<InventoryItem> FindInventoryItem(int configId) const override;
  /// The hero who is to wear the chosen piece.
  void OnHeroSelect(const Ref<DAOHero>& hero);

  void OnAppGoBackGround() override;
  void OnAppGoForeground() override {}
  void OnAppQuit() override { OnAppGoBackGround(); }

 protected:
  void OnRegister() override;

 private:
  // The bag
  void OnShowInventory();
  void wire(InventoryPanel& panel);
  void CloseView();
  Ref<InventoryPanel> bag() const { return viewManager->FindView<InventoryPanel>(); }
  void showTab(InventoryTab tab);
  void reload() { showTab(selectInventoryType_); }
  List<Ref<DAOItemBase>> FindInventoryItems(InventoryTab tab) const;

  // Using
  void OnItemUse(const Ref<DAOItem>& item, int count);
  void useExperience(const Ref<DAOItem>& item, int count);
  void teachHero(const Ref<DAOItem>& item, int count);
  void openBundle(const Ref<DAOItem>& item);
  void OpenCustomBundle(const std::string& id, const List<std::string>& chosen);
  void OnItemUseResponse(const JsonValue& reply);
  void learnRecipe(const Ref<DAOItem>& item);

  // Selling and salvaging
  void OnSaleItem(const Ref<DAOItemBase>& item, int amount);
  void OnEquipSolve(const Ref<DAOEquipment>& equip);
  void DOEquipSolve(const Ref<DAOEquipment>& equip);
  bool refuseLocked(const Ref<DAOEquipment>& equip);

  // Wearing
  void OnEquipUpgrade(const Ref<DAOEquipment>& equip);
  void OnPutOn(const Ref<DAOEquipment>& equip);
  static bool CanCarry(const DAOHero& hero, const ConfigEquipment& row);
  void HeroEquipChange(const Ref<DAOHero>& hero, const Ref<DAOEquipment>& equip);
  void EquipChangeSuccess(
      const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero, const Ref<DAOEquipment>& oldEquip);

  Ref<AccountModel> accountModel;
  Ref<EquipmentModel> equipModel;
  Ref<InventoryModel> inventoryModel;
  Ref<HeroModel> heroModel;
  InventoryTab selectInventoryType_ = InventoryTab::ITEM;
  Ref<DAOEquipment> currentEquip_;
};

}  // namespace Kiv::Controllers
