/*
 * Adds to a client fixture the moves of a player who handles his things: opening the bag, waiting
 * for views, taking rewards. These go through the fixture's taps and waits, while account(),
 * amount() and spare() read the client's models directly. The fixture is a template parameter, so
 * its members are found only through `this->`.
 */
#pragma once
#include "core/Rewards.h"
#include "features/equipment/EquipmentModel.h"
#include "features/inventory/InventoryModel.h"
#include "features/inventory/InventoryPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/DrawnClientTest.h"
#include "ui/dialogs/CommRewardShowcase.h"

namespace Kiv {

/// A player of the whole client who sees to his things: in the bag, the smithy and the workshop.
template <class Fixture>
struct OwnerPlay : Fixture {
  static constexpr int whetstone = 11101, fineWhetstone = 11102, fittings = 11103, silverFittings = 11104;

  void visit(BUILD_CATEGORY building, HomePopMenuId entry) {
    this->tapBuilding(building);
    this->choose(entry);
  }
  Ref<InventoryPanel> openBag(InventoryTab tab) {
    visit(BUILD_CATEGORY::BAG, HomePopMenuId::MENUID_BAG);
    auto bag = this->template waitFor<InventoryPanel>();
    // A toggle carries the number of its tab as text: the tab with the value 2 is the one whose
    // Data is "2".
    this->tap(bag->ToggleGroup.all().find([&](auto& each) {
      return each->Data == std::to_string(int(tab));
    }));
    this->wait();
    return bag;
  }
  /// The views of a class that show, also those inside of others.
  template <class View>
  List<Ref<View>> shown() {
    auto all = this->mvc()->FindAll([](IMVCComponent& each) {
      return dynamic_cast<View*>(&each) != nullptr;
    });
    return all.map([](auto& each) { return each.template to<View>(); }).where([](auto& each) {
      return each && each->node().activeInTree();
    });
  }
  template <class View>
  Ref<View> part() {
    // The views are looked up again after the wait, as they may have changed in the meantime.
    this->until([this] { return !shown<View>().empty(); });
    this->wait();
    return shown<View>().first();
  }
  void takeRewards() {
    // A failed ASSERT leaves only this function; the calling test runs on.
    ASSERT_TRUE(this->template waitFor<CommRewardShowcase>());
    this->tapText("OK");
    ASSERT_TRUE(this->template closes<CommRewardShowcase>());
  }

  DAOGameAccount& account() { return *this->mvc()->template Find<AccountModel>()->GameAccount; }
  int amount(int item) { return this->mvc()->template Find<InventoryModel>()->FindItemAmountByConfig(item); }
  /// One that nobody wears.
  Ref<DAOEquipment> spare(int row) {
    return account().equipments.find([&](auto& each) { return each->configId == row && !each->forEquip; });
  }
  /// Into the bag, on both sides.
  void give(int item, int count) {
    // Server and client are filled from one JSON value, so they agree without a request:
    // give(11101, 5) puts a stack "gift11101" of 5 on both.
    JsonValue stack{{"id", format("gift{0}", item)}, {"configId", item}, {"amount", count}};
    this->onServer().list("items").push_back(stack);
    account().items.add(read<Ref<DAOItem>>(stack));
  }
};

using OwnerTest = OwnerPlay<BothScreensTest>;

}  // namespace Kiv
