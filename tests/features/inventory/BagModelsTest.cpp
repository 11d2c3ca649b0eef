/*
 * Checks how the bag and the equipment of one account follow the chunks a server sends, and how
 * their contents are searched, sorted and marked as new. A test logs in with a JSON record,
 * applies chunks, and compares the models' lists with the notifications heard. Reading the heard
 * lines empties them, so a comparison covers just what came since the last reading. The marks for
 * new items pass through the stored preferences, which the fixture clears at the end.
 */
#include "features/inventory/InventoryModel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "engine/data.h"
#include "features/equipment/EquipmentModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/net/NetTest.h"

namespace Kiv {
namespace {

namespace Ids = GameNotifyIds;

// Items 1 and 2 differ only in level, while item 3 has another subType and attr. Pieces 11 to 13
// are weapons, of which 13 has another equipType, and 21 belongs on the head.
constexpr auto smallTables = R"({
  "Items": {
    "1": {"id": 1, "type": 36, "subType": 1, "attr": 11, "level": 1}, "2": {"id": 2, "type": 36, "subType": 1, "attr": 11, "level": 4},
    "3": {"id": 3, "type": 36, "subType": 2, "attr": 12, "level": 9}, "4": {"id": 4, "type": 50},
    "5": {"id": 5, "type": 53, "subType": 1}, "6": {"id": 6, "type": 55, "subType": 1}, "7": {"id": 7, "type": 55, "subType": 2},
    "8": {"id": 8, "type": 47}, "9": {"id": 9, "type": 50}},
  "ConfigEquipments": {
    "11": {"id": 11, "type": 11, "equipType": 1, "bgColor": 2, "star": 1, "level": 5},
    "12": {"id": 12, "type": 11, "equipType": 1, "bgColor": 3, "star": 1, "level": 5},
    "13": {"id": 13, "type": 11, "equipType": 2, "bgColor": 2, "star": 3, "level": 5},
    "21": {"id": 21, "type": 12, "bgColor": 2, "star": 3, "level": 5}},
  "EquipSocketRelatives": {"11": {"id": 11, "attrs": [1, 2]}}
})";

/// The bag and the equipment of one account, changed the way the server does it.
struct BagModelsTest : NetTest {
  /// What is heard, in its order.
  struct Story : Object {
    List<std::string> lines;
  };

  BagModelsTest() {
    GameConfigMgr::Instance()->Load(smallTables);
    mvc().Register<AccountModel>();
    clock.frame();
    mvc().Register<InventoryModel>().Register<EquipmentModel>();
    clock.frame();
    bag = mvc().Find<InventoryModel>();
    armoury = mvc().Find<EquipmentModel>();
    for (NotifyId id :
         {Ids::S2C_SYNC_ITEM, Ids::S2C_BUY_ITEM, Ids::S2C_DELETE_ITEM, Ids::S2C_SYNC_EQUIP,
          Ids::S2C_EQUIP_UPDATE, Ids::S2C_EQUIP_UPDATE_UPGRADE, Ids::S2C_EQUIP_UPDATE_ENHANCE})
      messages().Receive(id, {story, [told = story.raw(), id] { told->lines.add(std::string(id.text())); }});
    clock.frame();
  }
  // Preferences outlast the fixture, so ids left there could mark items as new in the next test.
  ~BagModelsTest() override { preferences().remove("wex.inventory.new.ids"); }

  void logIn(const std::string& record) {
    account = read<Ref<DAOGameAccount>>(record);
    bag->LoginReset(account);
    armoury->LoginReset(account);
  }
  void item(ChunkOp op, const std::string& record) {
    bag->Sync({ChunkType::CHUNK_TYPE_ITEM, op, parseJson(record).value});
    clock.frame();
  }
  void equipment(ChunkOp op, const std::string& record) {
    armoury->Sync({ChunkType::CHUNK_TYPE_EQUIP, op, parseJson(record).value});
    clock.frame();
  }
  std::string told() { return join(std::exchange(story->lines, {}), " "); }
  // Builds the expected text in the form told() returns, so the order counts as well as the
  // content.
  static std::string line(std::initializer_list<NotifyId> ids) {
    List<std::string> lines;
    for (NotifyId id : ids) lines.add(std::string(id.text()));
    return join(lines, " ");
  }
  template <class Record>
  static std::string ids(const List<Ref<Record>>& records) {
    return join(records.map([](const Ref<Record>& each) { return each->id; }), " ");
  }

  Ref<Story> story = make<Story>();
  Ref<InventoryModel> bag;
  Ref<EquipmentModel> armoury;
  Ref<DAOGameAccount> account;
};

TEST_F(BagModelsTest, ItemsFollowTheServer) {
  // Without an account the chunk is dropped, and not even a notification goes out.
  item(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "a", "configId": 5})");
  EXPECT_EQ(told(), "") << "nobody is logged in";

  logIn(R"({"accountId": "7", "items": [{"id": "a", "configId": 5, "amount": 3}]})");
  item(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "b", "configId": 5, "amount": 4})");
  EXPECT_EQ(told(), line({Ids::S2C_BUY_ITEM, Ids::S2C_SYNC_ITEM}));
  EXPECT_EQ(bag->FindItemAmountByConfig(5), 7);
  EXPECT_TRUE(bag->inventory()[1]->IsNew);

  auto held = bag->inventory()[0];
  item(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "a", "configId": 5, "amount": 1})");
  EXPECT_EQ(held->amount, 1) << "whoever holds the old record sees what is new";
  // A modification of an unknown id adds the item, but without the mark that ADD gives.
  item(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "c", "configId": 6, "amount": 1})");
  EXPECT_EQ(ids(bag->inventory()), "a b c");
  EXPECT_FALSE(bag->inventory()[2]->IsNew);

  told();
  item(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": "a"})");
  EXPECT_EQ(told(), line({Ids::S2C_DELETE_ITEM, Ids::S2C_SYNC_ITEM}));
  // The second deletion finds nothing, so only the general sync is told.
  item(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": "a"})");
  EXPECT_EQ(told(), line({Ids::S2C_SYNC_ITEM}));
  EXPECT_EQ(ids(bag->inventory()), "b c");
}

TEST_F(BagModelsTest, GroupsAndTheBestRune) {
  logIn(R"({"items": [{"id": "a", "configId": 1, "amount": 3}, {"id": "b", "configId": 2, "amount": 2},
                      {"id": "c", "configId": 3, "amount": 5}, {"id": "lost", "configId": 99, "amount": 50}]})");
  // A 0 leaves that filter open. All of type 36 make 3 + 2 + 5 = 10; the 50 of config 99 do not
  // count, as the tables have no such item. Subtype 1 leaves 3 + 2 = 5, and attr 11 at level 4
  // only the 2 of b.
  EXPECT_EQ(bag->GetItemGroupAmount(36, 0, 0, 0), 10);
  EXPECT_EQ(bag->GetItemGroupAmount(36, 1, 0, 0), 5);
  EXPECT_EQ(bag->GetItemGroupAmount(36, 1, 11, 4), 2);
  // Level 4 beats level 1 among items of the same attr. Item 4 is of type 50 and has no rune to
  // find.
  EXPECT_EQ(bag->FindBestRuneInBag(*GameConfigMgr::Instance()->FindItem(1))->id, "b");
  EXPECT_FALSE(bag->FindBestRuneInBag(*GameConfigMgr::Instance()->FindItem(4)));
}

TEST_F(BagModelsTest, TheOrderOfTheBag) {
  logIn(R"({"items": [
    {"id": "voucher", "configId": 8}, {"id": "key1", "configId": 6}, {"id": "key2", "configId": 7},
    {"id": "potion", "configId": 5}, {"id": "chest", "configId": 4}, {"id": "oldChest", "configId": 9, "expireType": 2, "expireTime": 1}],
    "equipments": [{"id": "plain", "configId": 11}, {"id": "fine", "configId": 12}, {"id": "starred", "configId": 13},
      {"id": "helmet", "configId": 21}]})");
  List<Ref<DAOItemBase>> all;
  for (auto& each : account->items) all.add(each);
  for (auto& each : account->equipments) all.add(each);
  auto order = [&] {
    all.sort([](const Ref<DAOItemBase>& a, const Ref<DAOItemBase>& b) {
      return InventoryModel::SortItemBase(a, b) < 0;
    });
    return join(all.map([](const Ref<DAOItemBase>& each) {
      return each->IsEquipment() ? each.to<DAOEquipment>()->id : each.to<DAOItem>()->id;
    }),
                " ");
  };
  // The chest with an expiry leads, then come the other chest, equipment, potion, keys and
  // voucher. Pieces go by bgColor first, so fine with 3 precedes starred with 2, and then by star,
  // which puts plain last. Of the keys the higher subType leads.
  EXPECT_EQ(order(), "oldChest chest fine starred helmet plain potion key2 key1 voucher");
  // The list holds the same objects as the account, so the mark is seen in the next sort and lifts
  // the last item to the front.
  account->items[0]->IsNew = true;
  EXPECT_EQ(order(), "voucher oldChest chest fine starred helmet plain potion key2 key1");
}

TEST_F(BagModelsTest, WhatIsNewOutlivesTheProgram) {
  constexpr auto saved = R"({"items": [{"id": "a", "configId": 5}, {"id": "b", "configId": 5}]})";
  logIn(saved);
  bag->inventory()[1]->IsNew = true;
  bag->SaveItemNewTag();
  // The JSON carries no marks, so what is new after this login comes from the preferences.
  logIn(saved);
  EXPECT_FALSE(bag->inventory()[0]->IsNew);
  EXPECT_TRUE(bag->inventory()[1]->IsNew);
  // Saving must also drop an id, or b would be new again after the next login.
  bag->inventory()[1]->IsNew = false;
  bag->SaveItemNewTag();
  logIn(saved);
  EXPECT_FALSE(bag->inventory()[1]->IsNew);
}

TEST_F(BagModelsTest, EquipmentFollowsTheServer) {
  logIn(R"({"equipments": [{"id": "a", "configId": 11}]})");
  auto held = armoury->FindEquipment("a");
  // Config and enhancement both change, and each has its own notification ahead of the general
  // ones. The next chunk changes only forLock, so neither of the two is told.
  equipment(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "a", "configId": 12, "enhanceLevel": 2})");
  EXPECT_EQ(told(), line({Ids::S2C_EQUIP_UPDATE_UPGRADE, Ids::S2C_EQUIP_UPDATE_ENHANCE, Ids::S2C_EQUIP_UPDATE,
                          Ids::S2C_SYNC_EQUIP}));
  EXPECT_EQ(held->configId, 12);
  equipment(
      ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "a", "configId": 12, "enhanceLevel": 2, "forLock": true})");
  EXPECT_EQ(told(), line({Ids::S2C_EQUIP_UPDATE, Ids::S2C_SYNC_EQUIP}));
  // Unlike an item, an unknown piece is not added by a modification.
  equipment(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": "lost", "configId": 12})");
  EXPECT_EQ(armoury->bagEquipments().size(), 1);

  equipment(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "b", "configId": 11})");
  // REVERT brings a piece in without marking it. The ADD that follows is refused as a repeat and
  // leaves the mark as it was.
  equipment(ChunkOp::CHUNK_OPERATION_REVERT, R"({"id": "c", "configId": 11})");
  equipment(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": "c", "configId": 11})");
  EXPECT_EQ(complaints("add repeat equipId:c"), 1);
  EXPECT_EQ(ids(armoury->bagEquipments()), "a b c");
  EXPECT_TRUE(armoury->FindEquipment("b")->IsNew);
  EXPECT_FALSE(armoury->FindEquipment("c")->IsNew) << "it was there before";
  equipment(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": "b"})");
  EXPECT_EQ(ids(armoury->bagEquipments()), "a c");
}

TEST_F(BagModelsTest, EquipmentBySlotAndHero) {
  logIn(R"({"equipments": [
    {"id": "sword", "configId": 11}, {"id": "worn", "configId": 12, "forEquip": true, "ownerHero": "h"},
    {"id": "dagger", "configId": 13}, {"id": "helmet", "configId": 21}, {"id": "dress", "configId": 21, "dressType": 1},
    {"id": "better", "configId": 11, "enhanceLevel": 3}]})");
  EXPECT_EQ(ids(armoury->FindEquipment(EquipSlotEnum::WEAPON, DressType::equip)), "sword worn dagger better");
  EXPECT_EQ(ids(armoury->FindEquipment(EquipSlotEnum::WEAPON, EquipWeaponType::SWORD, DressType::equip)),
            "sword worn better");
  EXPECT_EQ(ids(armoury->FindEquipment(EquipSlotEnum::HEAD, DressType::fashion)), "dress");
  // The inventory searches leave out what a hero wears, and NONE stands for any slot.
  EXPECT_EQ(ids(armoury->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::equip)),
            "sword dagger helmet better");
  EXPECT_EQ(
      ids(armoury->FindInventoryEquipments(EquipSlotEnum::WEAPON, EquipWeaponType::SWORD)), "sword better");
  // Sorted by bgColor, then star: worn has 3, dagger 2 with three stars, and the two of config 11
  // follow. The enhancement of better does not lift it here, though it decides the idle weapon
  // below.
  EXPECT_EQ(ids(armoury->FindEquipment(EquipSlotEnum::WEAPON, &InventoryModel::SortEquipment)),
            "worn dagger sword better");
  EXPECT_EQ(armoury->FindEquipmentAmount(12), 1);
  EXPECT_EQ(armoury->FindEquipmentAmountWithoutHero(12), 0);
  EXPECT_EQ(armoury->GetIdleWeapon(HeroJobCategory::JOB_SAMURAI, 1)->id, "better") << "the other one is worn";
  EXPECT_EQ(armoury->GetIdleWeapon(HeroJobCategory::JOB_ASSASIN, 1)->id, "dagger");
  EXPECT_FALSE(armoury->GetIdleWeapon(HeroJobCategory::JOB_RANGER, 1));
}

TEST_F(BagModelsTest, JewelsOfAPiece) {
  // The account is empty, so the jewels come from the tables and not from the bag. Of subType 1,
  // item 2 at level 4 beats item 1, and item 3 is the only one of subType 2.
  logIn("{}");
  auto jewels = armoury->GetEquipmentJewelTypes(GameConfigMgr::Instance()->FindEquipment(11));
  EXPECT_EQ(
      join(jewels.map([](const Ref<ConfigItem>& jewel) { return std::to_string(jewel->id); }), " "), "2 3")
      << "only the strongest of each kind";
}

}  // namespace
}  // namespace Kiv
