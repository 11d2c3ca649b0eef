/*
 * Spends experience items on heroes and puts pieces of equipment on them. Both paths go through a
 * picker panel, send a request and finish in its reply, which reloads the bag. A change of
 * equipment also keeps a copy of the hero from before, so that the success effect can compare old
 * and new.
 */
#include "core/GameConstants.h"
#include "features/equipment/EquipmentModel.h"
#include "features/heroes/HeroModel.h"
#include "features/heroes/shared/AttributeViews.h"
#include "features/heroes/shared/HeroPickers.h"
#include "features/inventory/InventoryController.h"
#include "features/inventory/InventoryModel.h"
#include "framework/LumoTimer.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"

// What heroes get out of the bag.

namespace Kiv::Controllers {

// The item goes in as the request's data, while the count and the handlers have to wait for
// onStart, when the panel exists.
void InventoryController::teachHero(const Ref<DAOItem>& item, int count) {
  auto request = viewManager->ShowView<SelectHeroExpPanel>();
  request->data = item;
  request->onStart = {
      this, [this, count](SelectHeroExpPanel& panel) {
        panel.TotalCount = count;
        panel.OnUpgrade = {
            this, [this](const std::string& hero, const std::string& id, int amount) {
              inventoryModel->UseHeroItem(
                  id, amount, hero,
                  {this, [this] {
                     Ask::Tell("INVENTORY_UI_TIPS_USE_EXP_ITEM_SUCCESS");
                     reload();
                     // The reply may come after the panel was closed, so it is looked up anew
                     // instead of being captured.
                     if (auto open = viewManager->FindView<SelectHeroExpPanel>()) open->OnUseExpCallback();
                   }});
            }};
        panel.OnCloseCall = {
            this, [this] {
              viewManager->CloseView<SelectHeroExpPanel>();
              reload();
            }};
      }};
}

void InventoryController::OnHeroSelect(const Ref<DAOHero>& hero) { HeroEquipChange(hero, currentEquip_); }

void InventoryController::HeroEquipChange(const Ref<DAOHero>& hero, const Ref<DAOEquipment>& equip) {
  if (!hero || !equip) return;
  if (!CanCarry(*hero, *equip->Config())) return Ask::Tell("HERO_SETUP_EQUIP_JOB_LIMIT");
  auto ids = equip->isFashion() ? hero->clothesIds : hero->equipmentIds;
  ids.resize(GameConstants::EQUIP_SLOT_MAX_COUNT);
  // Leaves the new id in the slot and hands back the old one, by which the reply finds the piece
  // that was taken off.
  std::string oldId = std::exchange(ids[equip->Config()->GetEquipPosition()], equip->id);
  auto before = hero->Copy();
  notifier->SendNotify(
      GameNotifyIds::C2S_EQUIP_CHANGE,
      NotifyCallback{
          this,
          [this, before, oldId] {
            EquipChangeSuccess(heroModel->FindHero(before->id), before, equipModel->FindEquipment(oldId));
          }},
      hero->id, ids, equip->dressType);
}

void InventoryController::EquipChangeSuccess(
    const Ref<DAOHero>& newHero, const Ref<DAOHero>& oldHero, const Ref<DAOEquipment>& oldEquip) {
  // The piece has arrived, so a later OnHeroSelect without a new choice does nothing.
  currentEquip_ = nullptr;
  auto picker = viewManager->FindView<SelectHeroPanel>();
  if (picker) {
    picker->UpdateHero(newHero);
    auto request = viewManager->ShowView<ArmorySuccessEffect>();
    request->onStart = {
        this, [newHero, oldHero, place = picker->GetEffectPos()](ArmorySuccessEffect& effect) {
          effect.node().setPosition(place + Vec3(0, 1, 0));
          effect.NewHero = make<HeroInfo>(newHero);
          effect.OldHero = make<HeroInfo>(oldHero);
        }};
  }
  // Outside the picker's branch, so the bag is reloaded even when there is no picker and no effect
  // to show.
  LumoTimer::SetTimeout(
      1, {this, [this, oldEquip] {
            if (oldEquip) oldEquip->IsNew = true;
            reload();
            viewManager->CloseView<ArmorySuccessEffect>();
            viewManager->CloseView<SelectHeroPanel>();
          }});
}

}  // namespace Kiv::Controllers
