/*
 * Runs the player's bag: it collects what the models hold, files it under tabs, and turns the
 * player's actions into requests. OnBagStart hooks the panel's actions to handlers here; a handler
 * checks the wish, asks or opens a dialog where needed, then calls inventoryModel or sends a
 * notification. Replies lead back to reload, which reads the models again and fills the open
 * panel. Wearing a piece spans several calls: OnPutOn keeps it in currentEquip_ until OnHeroSelect
 * brings the hero.
 */
#include "features/inventory/InventoryController.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "core/Rewards.h"
#include "engine/data.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/SalvageRules.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/AttributeViews.h"
#include "features/heroes/shared/HeroPickers.h"
#include "features/inventory/BundleDialogs.h"
#include "features/inventory/InventoryModel.h"
#include "framework/Languages.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/widgets/LockedToggle.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = InventoryController;

namespace {

constexpr int socketScreen = 1002;  // a jump point
constexpr int goodQuality = 2;      // from here on the player is asked before a piece is taken apart
constexpr int oneAtATime = 1;       // chests and recipes

// Whatever has no case falls to MATERIAL: an ITEM_RECIPE, say, is listed there although OnItemUse
// can use it. Equipment and fashion pieces do not come through here.
InventoryTab tabOf(GlobalCategory type) {
  switch (type) {
    case GlobalCategory::CLOTHS_FASHION:
    case GlobalCategory::BUNDLE:
    case GlobalCategory::GOODS_EXP:
      return InventoryTab::ITEM;
    case GlobalCategory::EQUIP_FRAGMENT:
      return InventoryTab::FRAGMENT;
    case GlobalCategory::RUNE_ATTR:
      return InventoryTab::RUNE;
    default:
      return InventoryTab::MATERIAL;
  }
}

// Only a weapon is tied to a job: its equipType must equal what JobWeapon gives for the hero's
// job. Other pieces pass for any hero.
bool canCarry(const DAOHero& hero, const ConfigEquipment& row) {
  return row.type != GlobalCategory::WEAPON || GameConstants::JobWeapon(hero.jobCategory) == row.equipType;
}

}  // namespace

// The models are fetched before the first AddNotify, since handlers such as reload use them
// without a check.
void InventoryController::OnRegister() {
  accountModel = mvc->Find<AccountModel>();
  equipModel = mvc->Find<EquipmentModel>();
  inventoryModel = mvc->Find<InventoryModel>();
  heroModel = mvc->Find<HeroModel>();
  notifier->AddNotify(SHOW_INVENTORY, {this, &Self::OnShowInventory});
  notifier->AddNotify(S2C_ITEM_SELL, {this, &Self::OnSellDone});
  notifier->AddNotify(S2C_ACCOUNT_BUYINVENTORY, {this, &Self::OnSellDone});
  notifier->AddNotify(S2C_SYNC_BASIC, {this, &Self::OnCoinChange});
  // The bag stays open below the shop, the smithy and the heroes.
  notifier->AddNotify(S2C_SYNC_ITEM, {this, &Self::reload});
  notifier->AddNotify(S2C_SYNC_EQUIP, {this, &Self::reload});
}

// The bag

void InventoryController::ShowView() {
  viewManager->ShowOnce<InventoryPanel>()->onStart = {this, &Self::OnBagStart};
}

// Stores the panel first, because load fills nothing while inventoryContent_ is empty. The last
// call loads the ITEM tab whether or not ActiveFirst has raised OnChangeTab, so a reopened bag
// starts there and not on the tab last used.
void InventoryController::OnBagStart(InventoryPanel& panel) {
  inventoryContent_ = &panel;
  panel.OnSaleItem = {this, &Self::OnSaleItem};
  panel.OnSocketRune = {this, &Self::OnSocketRune};
  panel.OnItemUse = {this, &Self::OnItemUse};
  panel.OnEquipPutOn = {this, &Self::OnPutOn};
  panel.OnEquipUpgrade = {this, &Self::OnEquipUpgrade};
  panel.OnEquipResolve = {this, &Self::OnEquipSolve};
  panel.OnCombineEquip = {this, &Self::OnCombineEquip};
  panel.OnChangeTab = {this, &Self::OnInventoryTabChange};
  panel.onAddResource = {this, &Self::Go2Shop};
  panel.onClose = {this, &Self::CloseView};
  panel.ActiveFirst();
  OnInventoryCategoryChange(InventoryTab::ITEM);
}

// The member is emptied before the view closes, so code that runs during the closing already finds
// no open bag.
void InventoryController::CloseView() { viewManager->CloseView(std::exchange(inventoryContent_, {})); }

void InventoryController::OnInventoryCategoryChange(InventoryTab tab) {
  selectInventoryType_ = tab;
  load(false);
}

// Refills the cached lists even with no bag open; only the push to the panel needs one. A tab
// change passes false, since the old position means nothing in another list.
void InventoryController::load(bool keepPosition) {
  InitAllEquip();
  InitAllItem();
  if (inventoryContent_)
    inventoryContent_->UpdateItems(FindInventoryItems(selectInventoryType_), keepPosition);
}

void InventoryController::InitAllEquip() {
  allEquips_ = equipModel->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::equip);
  allFashions_ = equipModel->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::fashion);
}

void InventoryController::InitAllItem() { allItems_ = inventoryModel->inventory(); }

/// Fashion stands with the materials.
List<Ref<DAOItemBase>> InventoryController::FindInventoryItems(InventoryTab tab) const {
  List<Ref<DAOItemBase>> found;
  auto add = [&](const Ref<DAOItemBase>& entry, InventoryTab home) {
    if (tab == InventoryTab::ALL || tab == home) found.add(entry);
  };
  for (auto& piece : allFashions_) add(piece, InventoryTab::MATERIAL);
  for (auto& piece : allEquips_) add(piece, InventoryTab::EQUIP);
  for (auto& item : allItems_) add(item, tabOf(item->Category()));
  // Only a negative result puts a first; a tie gives false, as a sort's comparison must.
  found.sort([](auto& a, auto& b) { return InventoryModel::SortItemBase(a, b) < 0; });
  return found;
}

Ref<InventoryItem> InventoryController::FindInventoryItem(int configId) const {
  return inventoryContent_ ? inventoryContent_->FindInventoryItem(configId) : nullptr;
}

void InventoryController::OnCoinChange() {
  if (inventoryContent_) inventoryContent_->RefreshTopResourcesBar();
}

void InventoryController::OnShowMsg(const std::string& text) { Ask::Tell(text); }

void InventoryController::Go2Shop(Currency currency) {
  notifier->SendNotify(SHOW_MAllPANEL_CURRENRY, currency);
}

void InventoryController::saveMarks() {
  if (inventoryModel) inventoryModel->SaveItemNewTag();
}

// Using

void InventoryController::OnItemUse(const Ref<DAOItem>& item, int count) {
  if (!item) return;
  // Only experience items use count; chests and recipes go one at a time, so a count of 5 on a
  // recipe still asks for 1.
  switch (item->Category()) {
    case GlobalCategory::GOODS_EXP:
      return useExperience(item, count);
    case GlobalCategory::BUNDLE:
      return openBundle(item);
    case GlobalCategory::ITEM_RECIPE:
      return inventoryModel->UseItem(
          item->id, oneAtATime, {this, [this, item] { OnRecipeLearned(item->Config()); }});
    default:
      return OnShowMsg("INVENTORY_UI_TIPS_INVALID_ITEM_TYPE");
  }
}

void InventoryController::OnRecipeLearned(const Ref<ConfigItem>& recipe) {
  OnShowMsg(format(ToLang("UI_LABS_GETRECIPE"), recipe->desc()));
  reload();
}

void InventoryController::OnSocketRune() { notifier->SendNotify(JUMP_2_UI, socketScreen); }

/// The server has no request for it; scripts may bring one.
void InventoryController::OnCombineEquip(const Ref<DAOItem>& /*item*/, bool /*useCommon*/) {
  logError("碎片合成功能未实现");
}

// Experience

void InventoryController::useExperience(const Ref<DAOItem>& item, int count) {
  enum { OfAccount = 1, OfHeroes = 2 };
  // subType decides who gains the experience; a value other than these two is passed over without
  // a message.
  int kind = item->Config()->subType;
  if (kind == OfHeroes) return showExpPanel(item, count);
  if (kind != OfAccount) return;
  if (accountModel->GameAccount->level >= GameConstants::ACCOUNT_MAX_LEVEL)
    return OnShowMsg("INVENTORY_UI_TIPS_MAX_ACCOUNT_LEVEL");
  inventoryModel->UseItem(item->id, count, {this, &Self::OnAccountExpItemUseResponse});
}

void InventoryController::OnAccountExpItemUseResponse(const JsonValue& data) {
  if (auto exp = find(data, "exp")) OnShowMsg(ToLang("INVENTORY_UI_TIPS_INVALID_EXP_ADD") + textOf(*exp));
  reload();
}

// The count becomes TotalCount in OnExpPanelStart; the amount to spend comes back through
// OnUpgrade to OnUseExpItem, along with the hero and the item.
void InventoryController::showExpPanel(const Ref<DAOItem>& item, int count) {
  auto request = viewManager->ShowOnce<SelectHeroExpPanel>(item);
  request->onStart = {this, [this, count](SelectHeroExpPanel& panel) { OnExpPanelStart(panel, count); }};
}

void InventoryController::OnExpPanelStart(SelectHeroExpPanel& panel, int count) {
  panel.TotalCount = count;
  panel.OnUpgrade = {this, &Self::OnUseExpItem};
  panel.OnCloseCall = {this, &Self::CloseExpPanel};
}

void InventoryController::OnUseExpItem(const std::string& heroId, const std::string& itemId, int count) {
  inventoryModel->UseHeroItem(itemId, count, heroId, {this, &Self::OnHeroExpItemUseResponse});
}

void InventoryController::OnHeroExpItemUseResponse() {
  OnShowMsg("INVENTORY_UI_TIPS_USE_EXP_ITEM_SUCCESS");
  reload();
  // Looked up again, since the player may have closed the panel before the reply came.
  if (auto panel = viewManager->FindView<SelectHeroExpPanel>()) panel->OnUseExpCallback();
}

void InventoryController::CloseExpPanel() {
  viewManager->CloseView<SelectHeroExpPanel>();
  reload();
}

// Chests

void InventoryController::openBundle(const Ref<DAOItem>& item) {
  // The chest's attrValue is the key of its bundle. Only a CUSTOM_N bundle lets the player choose,
  // so one of another type or without a config row is used at once.
  auto bundle = GameConfigMgr::Instance()->FindConfigBundle(item->Config()->attrValue);
  if (!bundle || bundle->rewardType != BundleType::CUSTOM_N)
    return inventoryModel->UseItem(item->id, oneAtATime, {this, &Self::OnItemUseResponse});
  auto request = viewManager->ShowOnce<SelectBundleDlg>(bundle);
  request->onStart = {this, [this, item](SelectBundleDlg& dialog) { OnBundlePanelStart(dialog, item->id); }};
}

void InventoryController::OnBundlePanelStart(SelectBundleDlg& dialog, const std::string& itemId) {
  dialog.ItemID = itemId;
  dialog.OnReceive = {this, &Self::OpenCustomBundle};
  dialog.OnClose = {this, [this] { viewManager->CloseView<SelectBundleDlg>(); }};
}

void InventoryController::OpenCustomBundle(const std::string& itemId, const List<std::string>& chosen) {
  inventoryModel->UserBundleItem(itemId, oneAtATime, chosen, {this, &Self::OnItemUseResponse});
  viewManager->CloseView<SelectBundleDlg>();
}

void InventoryController::OnItemUseResponse(const JsonValue& data) {
  reload();
  auto rewards = find(data, "rewards");
  // A reply without rewards gives an empty list, so the bag is reloaded but no popup appears.
  auto awards = rewards ? AwardInfo::Read(textOf(*rewards)) : List<Ref<AwardInfo>>();
  if (!awards.empty()) viewManager->ShowView<BundlePopUp>(awards);
}

// Selling and salvaging

bool InventoryController::refusesLocked(const Ref<DAOEquipment>& equip) {
  // A null piece is not refused, because OnSaleItem passes null for whatever is no equipment. On
  // true the player has been told and the caller must stop.
  if (!equip || !equip->forLock) return false;
  ShowPopupMsg("This Equipment is Lock.");
  return true;
}

void InventoryController::OnSaleItem(const Ref<DAOItemBase>& item, int amount, int /*price*/) {
  if (amount < 1) return OnShowMsg("INVENTORY_UI_TIPS_INVALID_AMOUNT");
  // Null when the thing is no piece of equipment; it must then be a DAOItem, whose id is read
  // below.
  auto equip = item.to<DAOEquipment>();
  if (refusesLocked(equip)) return;
  std::string id = equip ? equip->id : item.to<DAOItem>()->id;
  std::string question = format(ToLang("TEXTD_SELL_ITEM"), amount, ItemFace::Of(Value(item)).name);
  // A sale is answered by the same handler as a salvage, so awards in the reply are shown the same
  // way.
  Action<const JsonValue&> onSold{this, &Self::OnEquipSolved};
  Ask::Confirm(question, {this, [=, this] { inventoryModel->SellItem(id, amount, onSold); }});
}

void InventoryController::OnSellDone() {
  if (!inventoryContent_) return;
  inventoryContent_->Refresh();
  reload();
}

void InventoryController::OnEquipSolve(const Ref<DAOEquipment>& equip) {
  if (refusesLocked(equip)) return;
  // With goodQuality at 2, a piece of bgColor 1 is taken apart at once, and one of bgColor 2 waits
  // for the player's yes.
  if (equip->Config()->bgColor < goodQuality) return DOEquipSolve(equip);
  Ask::Confirm("INVENTORY_UI_TIPS_BREAKING", {this, [this, equip] { DOEquipSolve(equip); }});
}

void InventoryController::DOEquipSolve(const Ref<DAOEquipment>& equip) {
  inventoryModel->EquipResolve(equip, {this, &Self::OnEquipSolved});
}

void InventoryController::OnEquipSolved(const JsonValue& data) {
  reload();
  if (auto awards = SalvageAwards(data); !awards.empty()) CommRewardShowcase::Show(awards);
}

// Wearing

void InventoryController::OnEquipUpgrade(const Ref<DAOEquipment>& equip) {
  using enum FunctionID;
  // One open function is enough: with upgrading open the second test is skipped, and the method
  // stops only when both are locked.
  bool canUpgrade = !mvc->Find<IFunctionLocks>()->IsFunctionLocked(FUNCTION_ID_CRAFTING_UPGRADE);
  if (!canUpgrade && LockedToggle::TellIfLocked(FUNCTION_ID_CRAFTING_ENHANCE)) return;
  // The tab is copied now, because reopening the bag sets selectInventoryType_ back to ITEM before
  // TurnTo runs.
  NotifyCallback onBack{this, [this, equip, tab = selectInventoryType_] { showAgain(tab, equip); }};
  notifier->SendNotify(SHOW_EQUIP, onBack, equip);
  if (inventoryContent_) inventoryContent_->CloseView();
}

void InventoryController::showAgain(InventoryTab tab, const Ref<DAOEquipment>& equip) {
  viewManager->ShowOnce<InventoryPanel>()->onStart = {
      this, [=, this](InventoryPanel& panel) {
        // Has to come before TurnTo: it wires the panel and loads the ITEM tab, which would
        // otherwise undo the turn.
        OnBagStart(panel);
        panel.TurnTo(tab, equip);
      }};
}

/// Leads to the hero who can wear the piece, on the tab where it is listed.
void InventoryController::OnPutOn(const Ref<DAOEquipment>& equip) {
  auto row = equip->Config();
  auto heroes = heroModel->FindAllHero().where([&](auto& hero) { return canCarry(*hero, *row); });
  if (heroes.empty()) return OnShowMsg("HERO_SETUP_EQUIP_JOB_LIMIT");
  auto target = make<ConfigJumpPoint>();
  target->name = equip->id;
  target->level1 = 1;
  // A weapon leads to the last hero who fits: if A and C out of A, B and C can carry it, C is
  // taken. Other pieces suit anyone and use 0.
  target->level2 = row->type == GlobalCategory::WEAPON ? heroModel->FindHeroIndex(heroes.last()->id) : 0;
  target->level3 = equip->dressType;
  notifier->SendNotify(SHOW_ARMORY, target);
  // Kept for OnHeroSelect, which is told the hero but not the piece.
  currentEquip_ = equip;
}

void InventoryController::OnHeroSelect(const Ref<DAOHero>& hero) { HeroEquipChange(hero, currentEquip_); }

void InventoryController::HeroEquipChange(const Ref<DAOHero>& hero, const Ref<DAOEquipment>& equip) {
  if (!hero || !equip) return;
  auto ids = equip->isFashion() ? hero->clothesIds : hero->equipmentIds;
  // The list may be shorter than the slot number needs, so it gets its full length before the slot
  // is looked up.
  ids.resize(GameConstants::EQUIP_SLOT_MAX_COUNT);
  int slot = equip->Config()->GetEquipPosition();
  if (!ids.hasIndex(slot) || !canCarry(*hero, *equip->Config()))
    return OnShowMsg("HERO_SETUP_EQUIP_JOB_LIMIT");
  // Swaps one id and keeps the replaced one: with "a" in the slot and "b" coming, the request
  // carries "b" and oldId is "a". The other slots are sent as they were.
  std::string oldId = std::exchange(ids[slot], equip->id);
  // The copy is made before the request, so the old attributes are still there to compare with
  // when the reply comes.
  NotifyCallback onReply{this, [this, before = hero->Copy(), oldId] { OnEquipChanged(before, oldId); }};
  notifier->SendNotify(C2S_EQUIP_CHANGE, onReply, hero->id, ids, equip->dressType);
}

void InventoryController::OnEquipChanged(const Ref<DAOHero>& oldHero, const std::string& oldEquipId) {
  EquipChangeSuccess(heroModel->FindHero(oldHero->id), oldHero, equipModel->FindEquipment(oldEquipId));
}

/// The changes of the hero's attributes rise from his row in the picker.
void InventoryController::EquipChangeSuccess(
    const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero, const Ref<DAOEquipment>& oldEquip) {
  currentEquip_ = nullptr;
  // Started before the picker is looked for, so the cleanup in OnEquipEffectEnd also runs when no
  // picker is open.
  LumoTimer::SetTimeout(1, {this, [this, oldEquip] { OnEquipEffectEnd(oldEquip); }});
  auto picker = viewManager->FindView<SelectHeroPanel>();
  if (!picker) return;
  auto setUp = [newHero, oldHero, place = picker->GetEffectPos()](ArmorySuccessEffect& effect) {
    effect.node().setPosition(place + Vec3(0, 1, 0));
    effect.NewHero = make<HeroInfo>(newHero);
    effect.OldHero = make<HeroInfo>(oldHero);
  };
  picker->UpdateHero(newHero);
  viewManager->ShowView<ArmorySuccessEffect>()->onStart = {this, setUp};
}

void InventoryController::OnEquipEffectEnd(const Ref<DAOEquipment>& oldEquip) {
  // The piece just taken off is marked before the reload, so the new list already shows it so; it
  // may be null if nothing was replaced.
  if (oldEquip) oldEquip->IsNew = true;
  reload();
  viewManager->CloseView<ArmorySuccessEffect>();
  viewManager->CloseView<SelectHeroPanel>();
}

}  // namespace Kiv::Controllers
