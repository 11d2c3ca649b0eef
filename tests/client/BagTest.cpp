// Bag, smithy and workshop in the whole client, against the demo server. Pictures go to build/pictures.
#include "features/equipment/CombinePanels.h"
#include "features/equipment/EquipPanel.h"
#include "features/equipment/ResolvePanels.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroEquipPanel.h"
#include "features/heroes/HeroPanel.h"
#include "features/inventory/BundleDialogs.h"
#include "features/inventory/GetWayPanel.h"
#include "features/inventory/InventoryPanel.h"
#include "features/inventory/InventoryPanes.h"
#include "features/inventory/ShowLackPopup.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "tests/support/client/DrawnClientTest.h"
#include "ui/dialogs/CommonConfirmDialog.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

struct BagInClientTest : DrawnClientTest {
  template <class View>
  Ref<View> open(NotifyId id, Value data = {}) {
    NotifyHelper::Send(id, data);
    return waitFor<View>();
  }
  template <class View>
  Ref<View> part() {
    until([this] { return bool(mvc()->Find<View>()); });
    app->frame(20);
    return mvc()->Find<View>();
  }
  void tab(const InventoryPanel& bag, InventoryTab wanted) {
    for (auto& each : bag.ToggleGroup)
      if (each->Data == std::to_string(int(wanted))) tap(each);
    wait();
  }
  DAOGameAccount& account() { return *mvc()->Find<AccountModel>()->GameAccount; }
};

TEST_F(BagInClientTest, FromTheBagToTheSmithyAndBack) {
  launch();
  ASSERT_TRUE(playToHome());
  auto bag = open<InventoryPanel>(Ids::SHOW_INVENTORY);
  ASSERT_TRUE(bag);
  picture("bag");
  tap(part<InventoryItemPanel>()->BtnUse);
  auto rewards = waitFor<BundlePopUp>();
  ASSERT_TRUE(rewards);
  picture("bag, chest");
  tap(rewards->ButtonSure);

  tab(*bag, InventoryTab::EQUIP);
  picture("bag, equipment");
  tap(part<InventoryEquipPanel>()->BtnUpgrade);
  auto smithy = waitFor<EquipPanel>();
  ASSERT_TRUE(smithy);
  ASSERT_TRUE(part<EquipEnhancePanel>());
  ASSERT_TRUE(part<HeroEquipPanel>());
  app->frame(40);
  picture("smithy");
  int coins = account().coin;
  tap(part<EquipEnhancePanel>()->BtnEnhance);
  EXPECT_TRUE(until([&] { return account().coin < coins; }));
  picture("smithy, enhanced");
  tap(smithy->BtnClose);
  EXPECT_TRUE(until([&] { return !view<EquipPanel>(); }));

  bag = open<InventoryPanel>(Ids::SHOW_INVENTORY);
  ASSERT_TRUE(bag);
  tab(*bag, InventoryTab::EQUIP);
  tap(part<InventoryEquipPanel>()->BtnEquip);
  ASSERT_TRUE(waitFor<HeroPanel>());
  ASSERT_TRUE(part<HeroEquipInfoPanel>());
  picture("armoury");
  tap(part<HeroEquipInfoPanel>()->StrengthenButton);
  smithy = waitFor<EquipPanel>();
  ASSERT_TRUE(smithy);
  ASSERT_TRUE(part<EquipEnhancePanel>());
  picture("armoury, smithy");
  tap(part<EquipEnhancePanel>()->BtnEnhance);
  app->frame(60);
  tap(smithy->BtnClose);
  EXPECT_TRUE(until([&] { return !view<EquipPanel>(); }));
  picture("armoury, after the smithy");
}

TEST_F(BagInClientTest, TheWorkshopAndTheWaysToMissingThings) {
  launch();
  ASSERT_TRUE(playToHome());
  ASSERT_TRUE(open<CombinePanel>(Ids::SHOW_COMBINE));
  picture("workshop");
  tap(view<CombinePanel>()->ButtonBack);
  EXPECT_TRUE(until([&] { return !view<CombinePanel>(); }));

  auto lack = make<CombineNeedItemData>();
  lack->itemId = 11101;
  lack->num = 30;
  lack->ownedNum = 20;
  auto popup = open<ShowLackPopup>(Ids::SHOW_LACK_ITEM, List{lack});
  ASSERT_TRUE(popup);
  picture("lack");
  tap(popup->BtnObtain);
  ASSERT_TRUE(waitFor<GetWayPanel>());
  picture("ways");
  tap(view<GetWayPanel>()->BtnBack);
  EXPECT_TRUE(until([&] { return !view<GetWayPanel>(); }));
  ASSERT_TRUE(open<EquipPanel>(Ids::SHOW_EQUIP));
  ASSERT_TRUE(part<HeroEquipPanel>());
  picture("smithy, alone");
}

}  // namespace
}  // namespace Kiv::UI
