// Wearing and improving equipment, as a new player of the demo world does.
#include "config/GameConfigMgr.h"
#include "features/equipment/EquipController.h"
#include "features/equipment/EquipTreePanels.h"
#include "features/equipment/shared/EquipInfoCards.h"
#include "features/heroes/HeroController.h"
#include "features/heroes/HeroPanel.h"
#include "features/heroes/shared/HeroEquipPanel.h"
#include "features/inventory/GetWayController.h"
#include "tests/support/features/PlayerTest.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/LockedToggle.h"

namespace Kiv::UI {
namespace {

namespace Ids = GameNotifyIds;

constexpr int whetstone = 11101, silverFittings = 11104;

struct SmithyTest : PlayerTest {
  SmithyTest() {
    setLayerNames({{"UI", 5}, {"Model", 12}});
    add<EquipController>();
    add<EquipDetailController>();
    add<GetWayController>();
    add<HeroController>();
  }
  Ref<DAOEquipment> piece(int configId) {
    return account().equipments.find([&](const Ref<DAOEquipment>& each) {
      return each->configId == configId;
    });
  }
  Ref<EquipPanel> openSmithy(const Ref<DAOEquipment>& piece) {
    post(Ids::SHOW_EQUIP, piece);
    return open<EquipPanel>();
  }
  int shownLocks() {
    auto isShown = [](IMVCComponent& each) {
      auto* lock = dynamic_cast<LockedToggle*>(&each);
      return lock && lock->root()->active();
    };
    return mvc().FindAll(isShown).size();
  }
  void give(int item, int amount) {
    server->visit([=](demo::World& world) {
      for (auto& [id, account] : world.accounts())
        for (auto& stack : account.list("items"))
          if (stack.at("configId") == item) stack.at("amount") = amount;
    });
    for (auto& stack : account().items)
      if (stack->configId == item) stack->amount = amount;
  }
};

TEST_F(SmithyTest, EnhancesLevelByLevel) {
  auto sword = piece(1021);
  ASSERT_TRUE(openSmithy(sword));
  auto panel = open<EquipEnhancePanel>();
  ASSERT_TRUE(panel);
  EXPECT_EQ(shownLocks(), 1) << "upgrades open later";
  picture("smithy enhance");
  press(*panel->BtnEnhance);
  answered();
  EXPECT_EQ(sword->enhanceLevel, 1);
  EXPECT_TRUE(panel->SuccessPanel->active());
  EXPECT_EQ(mvc().Find<InventoryModel>()->FindItemAmountByConfig(whetstone), 19);
  picture("smithy enhanced");
  clock.advance(2.2);
  EXPECT_FALSE(panel->SuccessPanel->active());

  give(whetstone, 0);
  press(*panel->BtnEnhance);
  settle();
  ASSERT_TRUE(open<ShowLackPopup>());
  EXPECT_EQ(sword->enhanceLevel, 1);
}

TEST_F(SmithyTest, UpgradesWhatThePlayerCanPay) {
  auto daggers = piece(2011);
  auto smithy = openSmithy(daggers);
  smithy->ToggleGroup[1]->clicked({});
  settle();
  auto panel = open<EquipUpgradePanel>();
  ASSERT_TRUE(panel);
  auto cell = [this](EquipUpCellType type) {
    auto isWanted = [type](IMVCComponent& view) {
      auto* cell = dynamic_cast<EquipUpCell*>(&view);
      return cell && cell->root()->active() && cell->type == type;
    };
    return mvc().FindAll(isWanted).first().to<EquipUpCell>();
  };
  cell(EquipUpCellType::First)->OnClick();
  press(*panel->BtnUpgrade);
  settle();
  EXPECT_FALSE(open<ShowLackPopup>()) << "the player only looks at the piece as it is";
  cell(EquipUpCellType::Second)->OnClick();
  picture("smithy upgrade");
  press(*panel->BtnUpgrade);
  settle();
  auto lacks = open<ShowLackPopup>();
  ASSERT_TRUE(lacks);
  EXPECT_EQ(lacks->Data().items().size(), 1u) << "silver fittings";
  lacks->OnBack();

  server->visit([](demo::World& world) {
    for (auto& [id, account] : world.accounts())
      account.list("items").push_back({{"id", "silver"}, {"configId", silverFittings}, {"amount", 5}});
  });
  auto silver = make<DAOItem>();
  silver->id = "silver";
  silver->configId = silverFittings;
  silver->amount = 5;
  account().items.add(silver);
  auto further = copyOf(GameConfigMgr::Instance()->FindEquipUpgrade(2011));
  further->id = 2021;
  GameConfigMgr::Instance()->config()->ConfigEquipUpgrade.set(further->id, further);
  GameConfigMgr::Instance()->Prepare();
  press(*panel->BtnUpgrade);
  press(*panel->BtnUpgrade);
  clock.advance(1.2);
  answered();
  EXPECT_EQ(daggers->configId, 2021);
  EXPECT_FALSE(cell(EquipUpCellType::Second)->Active->node().active())
      << "nobody has chosen a second upgrade";
  EXPECT_TRUE(cell(EquipUpCellType::Second)->node().componentsBelow<EffectLoader>().empty())
      << "the sparks were for the first";
  EXPECT_EQ(silver->amount, 3) << "once";
  picture("smithy top");
}

TEST_F(SmithyTest, ALackNamesAllThatIsMissing) {
  give(11103, 1);
  account().coin = 0;
  openSmithy(piece(2011))
      ->OnUpgrade(GameConfigMgr::Instance()->FindEquipUpgrade(2011)->parents[0], piece(2011)->id);
  settle();
  auto lacks = open<ShowLackPopup>()->Data().as<List<Ref<CombineNeedItemData>>>();
  EXPECT_EQ(lacks.map([](auto& lack) { return lack->itemId; }), (List<int>{11103, silverFittings, 0}));
  EXPECT_EQ(lacks.last()->resource, Currency::COIN);
}

TEST_F(SmithyTest, ScriptsTakeAnOfferOfNewAttributesThroughTheSmithy) {
  auto sword = piece(1021);
  auto smithy = openSmithy(sword);
  post(Ids::C2S_RECALIBRATE, sword->id, "");
  answered();
  EXPECT_TRUE(sword->affixAttrs.empty()) << "it is only an offer";
  smithy->OnReplace(sword->id, "all");
  answered();
  EXPECT_EQ(sword->affixAttrs.size(), 2);
}

TEST_F(SmithyTest, ScriptsAskWhoWearsAPiece) {
  mvc().Find<LockedFunctionsModel>()->MarkFunctionUnLocked({FunctionID::FUNCTION_ID_CRAFTING_UPGRADE});
  openSmithy(piece(2011))->ShowTab(EquipPanelTabType::Upgrade);
  settle();
  auto panel = open<EquipUpgradePanel>();
  auto aldo = mvc().Find<HeroModel>()->FindHeroByIndex(0);
  EXPECT_EQ(panel->CheckEquipPutOn(aldo->equipmentIds[0]).orElse(""), "Worn by " + aldo->name);
  EXPECT_FALSE(panel->CheckEquipPutOn(piece(2011)->id));
}

TEST_F(SmithyTest, PiecesThatTheTablesLackAreNotListed) {
  auto stranger = account().equipments.add(make<DAOEquipment>());
  openSmithy(piece(1021));
  EXPECT_FALSE(open<HeroEquipPanel>()->ItemScroller->GetDatas().contains(stranger));
}

TEST_F(SmithyTest, TreesAndCardsTellAboutPieces) {
  post(Ids::SCENE_SHOW_EQUIP_DETAIL_INFO,
       make<ShowTipsData>(ShowTipType::Equipment, Value(piece(4022)), Vec2(900, 400)));
  auto card = open<CommonEquipInfo>();
  ASSERT_TRUE(card);
  EXPECT_TRUE(card->SetSrollerView->active());
  picture("card armour");
  tap(Vec2(20, 20));
  settle();
  EXPECT_FALSE(open<CommonEquipInfo>());

  auto smithy = openSmithy(piece(4022));
  smithy->OnShowEquipTree(EquipTreeType::Weapon, EquipWeaponType::SWORD);
  settle();
  ASSERT_TRUE(open<WeaponTreePanel>());
  auto cell = mvc().Find<EquipTreeCell>();
  EXPECT_EQ(cell->Name->text(), "Fine sword");
  picture("tree");
}

TEST_F(SmithyTest, HeroesChangeTheirClothes) {
  auto target = make<ConfigJumpPoint>();
  auto helmet = piece(4022);
  target->name = helmet->id;
  target->level1 = 1;
  post(Ids::SHOW_ARMORY, target);
  clock.advance(0.6);
  settle();
  ASSERT_TRUE(open<HeroEquipPanel>());
  auto card = open<HeroEquipInfoPanel>();
  ASSERT_TRUE(card) << "the wanted piece is chosen";
  picture("hero equipment");
  auto aldo = mvc().Find<HeroModel>()->FindHeroByIndex(0);
  std::string old = aldo->equipmentIds[1];
  press(card->ReplaceButton->node().active() ? *card->ReplaceButton : *card->EuipButton);
  answered();
  aldo = mvc().Find<HeroModel>()->FindHeroByIndex(0);
  EXPECT_EQ(aldo->equipmentIds[1], helmet->id);
  EXPECT_TRUE(helmet->forEquip);
  EXPECT_FALSE(mvc().Find<EquipmentModel>()->FindEquipment(old)->forEquip);
  picture("hero dressed");
}

}  // namespace
}  // namespace Kiv::UI
