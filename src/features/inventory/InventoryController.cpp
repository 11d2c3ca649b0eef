#include "features/inventory/InventoryController.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "core/Rewards.h"
#include "engine/data.h"
#include "features/equipment/EquipmentModel.h"
#include "features/heroes/HeroModel.h"
#include "features/inventory/BundleDialogs.h"
#include "features/inventory/InventoryModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"

namespace Kiv::Controllers {

namespace {

constexpr int socketScreen = 1002;  // a jump point
constexpr int plainQuality = 2;     // from here on the player is asked before a piece is taken apart

/// The things of one tab. Dresses stand with materials.
bool belongs(GlobalCategory type, InventoryTab tab) {
  switch (type) {
    case GlobalCategory::CLOTHS_FASHION:
    case GlobalCategory::BUNDLE:
    case GlobalCategory::GOODS_EXP:
      return tab == InventoryTab::ITEM;
    case GlobalCategory::EQUIP_FRAGMENT:
      return tab == InventoryTab::FRAGMENT;
    case GlobalCategory::RUNE_ATTR:
      return tab == InventoryTab::RUNE;
    default:
      return tab == InventoryTab::MATERIAL;
  }
}

}  // namespace

void InventoryController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  equipModel = mvc->Find<EquipmentModel>();
  inventoryModel = mvc->Find<InventoryModel>();
  heroModel = mvc->Find<HeroModel>();
  notifier->AddNotify(GameNotifyIds::SHOW_INVENTORY, {this, &InventoryController::OnShowInventory});
  notifier->AddNotify(GameNotifyIds::S2C_ITEM_SELL, {this, &InventoryController::reload});
  notifier->AddNotify(GameNotifyIds::S2C_ACCOUNT_BUYINVENTORY, {this, &InventoryController::reload});
  notifier->AddNotify(
      GameNotifyIds::S2C_SYNC_BASIC,
      {this, [this] {
         if (auto panel = bag()) panel->RefreshTopResourcesBar();
       }});
}

void InventoryController::OnAppGoBackGround() {
  if (inventoryModel) inventoryModel->SaveItemNewTag();
}

// The bag

void InventoryController::OnShowInventory() {
  viewManager->ShowOnce<InventoryPanel>()->onStart = {this, &InventoryController::wire};
}

void InventoryController::wire(InventoryPanel& panel) {
  panel.OnSaleItem = {this, [this](const Ref<DAOItemBase>& item, int amount) { OnSaleItem(item, amount); }};
  panel.OnSocketRune = {this, [this] { notifier->SendNotify(GameNotifyIds::JUMP_2_UI, socketScreen); }};
  panel.OnItemUse = {this, &InventoryController::OnItemUse};
  panel.OnEquipPutOn = {this, &InventoryController::OnPutOn};
  panel.OnEquipUpgrade = {this, &InventoryController::OnEquipUpgrade};
  panel.OnEquipResolve = {this, &InventoryController::OnEquipSolve};
  panel.OnCombineEquip = {
      this, [] {  // the workshop has no recipe for them yet
        logInfo("碎片合成功能未实现");
        Ask::Tell("UI_TEXT_COMINGSOON");
      }};
  panel.OnChangeTab = {this, &InventoryController::showTab};
  panel.OnShowInfo = {this, &Ask::Tell};
  panel.onAddResource = {
      this,
      [this](Currency currency) { notifier->SendNotify(GameNotifyIds::SHOW_MAllPANEL_CURRENRY, currency); }};
  panel.onClose = {this, &InventoryController::CloseView};
  panel.ActiveFirst();
  showTab(InventoryTab::ITEM);
}

void InventoryController::CloseView() { viewManager->CloseView<InventoryPanel>(); }

void InventoryController::showTab(InventoryTab tab) {
  selectInventoryType_ = tab;
  if (auto panel = bag()) panel->UpdateItems(FindInventoryItems(tab), false);
}

List<Ref<DAOItemBase>> InventoryController::FindInventoryItems(InventoryTab tab) const {
  List<Ref<DAOItemBase>> found;
  auto addEquipment = [&](DressType dress) {
    for (auto& equip : equipModel->FindInventoryEquipments(EquipSlotEnum::NONE, dress)) found.add(equip);
  };
  bool isAll = tab == InventoryTab::ALL;
  if (isAll || tab == InventoryTab::MATERIAL) addEquipment(DressType::fashion);
  if (isAll || tab == InventoryTab::EQUIP) addEquipment(DressType::equip);
  for (auto& item : inventoryModel->inventory())
    if (isAll || belongs(item->Category(), tab)) found.add(item);
  found.sort([](const Ref<DAOItemBase>& a, const Ref<DAOItemBase>& b) {
    return InventoryModel::SortItemBase(a, b) < 0;
  });
  return found;
}

Ref<InventoryItem> InventoryController::FindInventoryItem(int configId) const {
  auto panel = bag();
  return panel ? panel->FindInventoryItem(configId) : nullptr;
}

// Using

void InventoryController::OnItemUse(const Ref<DAOItem>& item, int count) {
  if (!item) return;
  switch (item->Category()) {
    case GlobalCategory::GOODS_EXP:
      return useExperience(item, count);
    case GlobalCategory::BUNDLE:
      return openBundle(item);
    case GlobalCategory::ITEM_RECIPE:
      return learnRecipe(item);
    default:
      return Ask::Tell("INVENTORY_UI_TIPS_INVALID_ITEM_TYPE");
  }
}

void InventoryController::useExperience(const Ref<DAOItem>& item, int count) {
  enum { OfAccount = 1, OfHeroes = 2 };
  int kind = item->Config()->subType;
  if (kind == OfHeroes) return teachHero(item, count);
  if (kind != OfAccount) return;
  if (accountModel->GameAccount->level >= GameConstants::ACCOUNT_MAX_LEVEL)
    return Ask::Tell("INVENTORY_UI_TIPS_MAX_ACCOUNT_LEVEL");
  inventoryModel->UseItem(
      item->id, count,
      {this, [this](const JsonValue& reply) {
         Ask::Tell(ToLang("INVENTORY_UI_TIPS_INVALID_EXP_ADD") + textOf(member(reply, "exp")));
         reload();
       }});
}

void InventoryController::openBundle(const Ref<DAOItem>& item) {
  constexpr int one = 1;
  auto bundle = GameConfigMgr::Instance()->FindConfigBundle(item->Config()->attrValue);
  if (!bundle || bundle->rewardType != BundleType::CUSTOM_N)
    return inventoryModel->UseItem(item->id, one, {this, &InventoryController::OnItemUseResponse});
  auto request = viewManager->ShowView<SelectBundleDlg>();
  request->data = bundle;
  request->onStart = {
      this, [this, id = item->id](SelectBundleDlg& dialog) {
        dialog.ItemID = id;
        dialog.OnReceive = {this, &InventoryController::OpenCustomBundle};
        dialog.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
      }};
}

void InventoryController::OpenCustomBundle(const std::string& id, const List<std::string>& chosen) {
  constexpr int one = 1;
  inventoryModel->UserBundleItem(id, one, chosen, {this, &InventoryController::OnItemUseResponse});
  viewManager->CloseView<SelectBundleDlg>();
}

void InventoryController::OnItemUseResponse(const JsonValue& reply) {
  if (auto rewards = find(reply, "rewards")) {
    auto request = viewManager->ShowView<BundlePopUp>();
    request->data = AwardInfo::Read(textOf(*rewards));
  }
  reload();
}

void InventoryController::learnRecipe(const Ref<DAOItem>& item) {
  constexpr int one = 1;
  inventoryModel->UseItem(
      item->id, one,
      {this, [this, desc = item->Config()->desc()] {
         Ask::Tell(format(ToLang("UI_LABS_GETRECIPE"), desc));
         reload();
       }});
}

// Selling and salvaging

bool InventoryController::refuseLocked(const Ref<DAOEquipment>& equip) {
  if (equip && equip->forLock) ShowPopupMsg("This Equipment is Lock.");
  return equip && equip->forLock;
}

void InventoryController::OnSaleItem(const Ref<DAOItemBase>& item, int amount) {
  if (amount < 1) return Ask::Tell("INVENTORY_UI_TIPS_INVALID_AMOUNT");
  auto equip = item.to<DAOEquipment>();
  if (refuseLocked(equip)) return;
  std::string id = equip ? equip->id : item.to<DAOItem>()->id;
  std::string name = ItemFace::Of(Value(item)).name;
  Ask::Confirm(format(ToLang("TEXTD_SELL_ITEM"), amount, name),
               {this, [this, id, amount] { inventoryModel->SellItem(id, amount); }});
}

void InventoryController::OnEquipSolve(const Ref<DAOEquipment>& equip) {
  if (refuseLocked(equip)) return;
  if (equip->Config()->bgColor < plainQuality) return DOEquipSolve(equip);
  Ask::Confirm("INVENTORY_UI_TIPS_BREAKING", {this, [this, equip] { DOEquipSolve(equip); }});
}

void InventoryController::DOEquipSolve(const Ref<DAOEquipment>& equip) {
  inventoryModel->EquipResolve(
      equip, {this, [this](const JsonValue& reply) {
                CommRewardShowcase::Show(read<List<Ref<AwardItem>>>(member(reply, "awardItemList")));
                reload();
              }});
}

// Wearing

void InventoryController::OnEquipUpgrade(const Ref<DAOEquipment>& equip) {
  notifier->SendNotify(GameNotifyIds::SHOW_EQUIP, equip);
  CloseView();
}

bool InventoryController::CanCarry(const DAOHero& hero, const ConfigEquipment& row) {
  return row.type != GlobalCategory::WEAPON || GameConstants::JobWeapon(hero.jobCategory) == row.equipType;
}

/// Leads to the hero who can wear the piece, on the tab where it is listed.
void InventoryController::OnPutOn(const Ref<DAOEquipment>& equip) {
  auto row = equip->Config();
  auto heroes = heroModel->FindAllHero().where([&](const Ref<DAOHero>& hero) {
    return CanCarry(*hero, *row);
  });
  if (heroes.empty()) return Ask::Tell("HERO_SETUP_EQUIP_JOB_LIMIT");
  auto target = make<ConfigJumpPoint>();
  target->name = equip->id;
  target->level1 = 1;
  target->level2 = row->type == GlobalCategory::WEAPON ? heroModel->FindHeroIndex(heroes.last()->id) : 0;
  target->level3 = equip->dressType;
  notifier->SendNotify(GameNotifyIds::SHOW_ARMORY, target);
  currentEquip_ = equip;
}

}  // namespace Kiv::Controllers
