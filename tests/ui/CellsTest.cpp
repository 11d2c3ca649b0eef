#include "core/ClassExtentions.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/ui/UiTest.h"
#include "ui/cells/CommonSelectBox.h"
#include "ui/cells/CommonSimpleBox.h"
#include "ui/dialogs/CommRewardShowcase.h"
#include "ui/dialogs/CommTips.h"

namespace Kiv::UI {
namespace {

constexpr int ticket = 11112;  // of the demo's tables

struct CellsTest : UiTest {
  CellsTest() {
    openTables();
    messages().Receive(
        GameNotifyIds::SCENE_SHOWTIPS, {owner, [this](NotifyArg& arg) { tell("item ", arg); }});
    messages().Receive(
        GameNotifyIds::SCENE_SHOW_EQUIP_DETAIL_INFO,
        {owner, [this](NotifyArg& arg) { tell("equipment ", arg); }});
    messages().Receive(GameNotifyIds::SHOW_GETWAY, {owner, [this] { asked += "way "; }});
    host->SetRoot(filling(*manager->panelLayer, "Host"));
    clock.frame();
  }
  void tell(const char* what, NotifyArg& arg) {
    auto tips = arg.As<Ref<ShowTipsData>>();
    asked += what + std::string(tips->data.to<Ref<ConfigEquipment>>() ? "row " : "");
  }
  template <class Cell>
  Ref<Cell> cell(const std::string& address) {
    auto layout = catalogue().load<Template>(address);
    settle([&] { return layout.done(); });
    auto made = host->InstantiateViewComponent<Cell>(layout.result(), host->root());
    clock.frame();
    return made;
  }
  template <class Cell>
  void show(const Ref<Cell>& cell, Value value) {
    cell->SetData(std::move(value));
    cell->Refresh();
    settle();
  }
  template <class Record>
  static Ref<Record> record(RewardCategory type, int id, int amount) {
    auto made = make<Record>();
    if constexpr (std::is_same_v<Record, ConfigDropItem>)
      made->dropType = type, made->dropId = id, made->dropNum = amount;
    else if constexpr (std::is_same_v<Record, ConfigBundleItem>)
      made->itemType = type, made->itemId = id, made->itemNum = amount;
    else if constexpr (std::is_same_v<Record, ConfigReward>)
      made->rewardType = type, made->rewardId = id, made->rewardAmount = amount;
    else
      made->type = type, made->rewardId = id, made->rewardAmount = amount;
    return made;
  }
  static Ref<DAOEquipment> equipment(int id, int enhanced = 0) {
    auto equip = make<DAOEquipment>();
    equip->configId = id;
    equip->enhanceLevel = enhanced;
    return equip;
  }
  static std::string pictureOf(const Image& image) {
    return image.sprite() ? image.sprite()->texture->address : "";
  }
  static int anyEquipment() { return GameConfigMgr::Instance()->GetEquipments().at(0).value->id; }

  Ref<MVCViewBase> host = make<MVCViewBase>();
  std::string asked;
};

TEST_F(CellsTest, EveryRecordHasItsFace) {
  int equip = anyEquipment();
  auto award = make<AwardItem>();
  award->type = GlobalCategory::HELMET_ACC;
  award->rewardId = equip;
  struct Case {
    Value value;
    ItemFace::Kind kind;
    int id, amount;
  };
  using enum ItemFace::Kind;
  using enum RewardCategory;
  for (const Case& c :
       {Case{record<ConfigReward>(ITEM, ticket, 3), Item, ticket, 3},
        {record<RewardItem>(CURRENCY, 2, 50), ItemFace::Kind::Currency, 2, 50},
        {record<ConfigDropItem>(EQUIPMENT, equip, 1), Equipment, equip, 0},
        {record<ConfigBundleItem>(ITEM, ticket, 9), Item, ticket, 9},
        {record<ConfigReward>(BUNDLE, 1, 1), Nothing, 0, 0},
        {make<AwardInfo>(BUNDLE, ticket, 2), Item, ticket, 2},
        {make<AwardInfo>(CONSTELLATION_PIECE, 987654, 1), Nothing, 0, 0},
        {award, Equipment, equip, 0},
        {ItemFace::Money(Game::Enum::Currency::GEM, 7), ItemFace::Kind::Currency, 1, 7},
        {1, ItemFace::Kind::Currency, 2, 500},
        {equipment(equip, 3), Equipment, equip, 0},
        {987654, Unknown, 987654, 0},
        {equipment(987654), Unknown, 987654, 0},
        {record<ConfigReward>(ITEM, 987654, 2), Unknown, 987654, 2},
        {make<Object>(), Nothing, 0, 0},
        {Value(), Nothing, 0, 0}}) {
    ItemFace face = ItemFace::Of(c.value);
    EXPECT_EQ(std::tuple(face.kind, face.id, face.amount), std::tuple(c.kind, c.id, c.amount))
        << c.value.text();
    EXPECT_EQ(face.icon.empty(), c.kind == Nothing);
  }
  EXPECT_EQ(complaints("987654"), 3);
}

TEST_F(CellsTest, ACurrencyHasItsNameWhereContentGivesOnlyOne) {
  LanguageMgr::Instance()->SetupLanguage(
      SystemLanguage::English,
      {{"TEXT_CURRENCY_NAME_1", "Gem"},
       {"NAME_CURRENCY_1", "Bright gems"},
       {"TEXT_CURRENCY_NAME_2", "Coin"},
       {"NAME_CURRENCY_3", "Medals"}});
  std::string names;
  for (int currency : {1, 2, 3}) {
    auto face = ItemFace::Of(Game::Enum::Currency(currency));
    names += face.name + "/" + face.title() + " ";
  }
  EXPECT_EQ(names, "Gem/Bright gems Coin/Coin Medals/Medals ");
}

TEST_F(CellsTest, AmountsAreWrittenAsEachCellWritesThem) {
  auto box = cell<CommonItemBox>("UI/Common/CommonItemBox");
  auto reward = cell<CommonRewardItemBox>("UI/Common/CommonRewardItemBox");
  show(box, record<ConfigReward>(RewardCategory::ITEM, ticket, 12000));
  show(reward, record<ConfigReward>(RewardCategory::ITEM, ticket, 12000));
  EXPECT_EQ(box->LabelCount->text() + " " + reward->LabelCount->text(), "12K 12000");
  EXPECT_EQ(reward->TxtItemName->text(), "Gem ticket");
  struct Case {
    int amount;
    bool shown;
    const char* text;
  };
  for (const Case& c :
       {Case{1, false, "<color=red>0</color>"}, {0, true, "<color=red>0</color>"}, {2, true, "2"}}) {
    box->SetAmount(c.amount);
    EXPECT_EQ(box->AmountBg->active(), c.shown);
    EXPECT_EQ(box->LabelCount->text(), c.text);
  }
  box->SetNeedAmount(3, 5);
  EXPECT_EQ(box->LabelNeedCount->text(), "<color=#FF0000FF>3</color>/5");
  box->Refresh();
  EXPECT_EQ(box->LabelNeedCount->text(), "");

  auto simple = cell<CommonSimpleBox>(CommonSimpleBox::LayoutPath);
  simple->SetAmount(3, 10);
  EXPECT_EQ(simple->LabelCount->text(), "<color=red>10</color>/3");
  simple->SetAmount(0);
  EXPECT_EQ(simple->LabelCount->text(), "<color=red>0</color>");
}

TEST_F(CellsTest, TapsTellTheOwnerAndAskForATip) {
  auto box = cell<CommonItemBox>("UI/Common/CommonItemBox");
  show(box, record<ConfigDropItem>(RewardCategory::EQUIPMENT, anyEquipment(), 1));
  int taps = 0;
  box->OnClick = {owner, [&](CommonItemBox&) { ++taps; }};
  tap(box->ImgIcon);
  clock.frame();
  EXPECT_EQ(asked, "equipment row ");
  show(box, record<ConfigBundleItem>(RewardCategory::EQUIPMENT, anyEquipment(), 1));
  tap(box->ImgIcon);
  clock.frame();
  EXPECT_EQ(asked, "equipment row item ");
  box->AllowTips = false;
  tap(box->ImgIcon);
  clock.frame();
  EXPECT_EQ(asked, "equipment row item ");
  EXPECT_EQ(taps, 3);
}

TEST_F(CellsTest, MissingThingsAndPicturesShowAQuestionMark) {
  auto box = cell<CommonItemBox>("UI/Common/CommonItemBox");
  show(box, record<ConfigReward>(RewardCategory::ITEM, 987654, 2));
  EXPECT_EQ(pictureOf(*box->ImgIcon), "Icon/unknown");
  box->SetData(Game::Enum::Currency::GEM);  // not the reward of that number
  box->Refresh();
  settle();
  EXPECT_NE(pictureOf(*box->ImgIcon), "Icon/unknown");
  auto item = make<ConfigItem>();
  item->icon = 424242;
  show(box, item);
  EXPECT_EQ(pictureOf(*box->ImgIcon), "Icon/unknown");
}

TEST_F(CellsTest, APictureGoesBeforeTheNextOneComes) {
  auto image = filling(*manager->panelLayer, "Picture")->add<Image>();
  ShowPicture(image, "Icon/unknown");
  settle();
  EXPECT_TRUE(image->enabled());
  ShowPicture(image, "Icon/nowhere");
  settle();
  EXPECT_FALSE(image->enabled()) << "it would be that of something else";
}

TEST_F(CellsTest, WhatIsLackingLeadsToWhereItComesFrom) {
  auto need = cell<CommonJudgeNumItem>(CommonJudgeNumItem::LayoutPath);
  show(need, GameConfigMgr::Instance()->FindItem(ticket));
  need->SetAmount(5, 5);
  EXPECT_FALSE(need->BtnFind->active());
  need->SetAmount(4, 5);
  ASSERT_TRUE(need->BtnFind->active());
  clock.frame();
  tap(need->BtnFind);
  clock.frame();
  EXPECT_EQ(asked, "way ");
  EXPECT_EQ(std::tuple(need->lack->itemId, need->lack->ownedNum, need->lack->num), std::tuple(ticket, 4, 5));
}

TEST_F(CellsTest, PickedEquipmentIsTickedAndRecipesAreFramed) {
  auto box = cell<CommonSelectBox>("UI/Combine/CommonSelectBox");
  box->SetData({});
  EXPECT_TRUE(box->BlankImg->active());
  box->SetData(equipment(anyEquipment(), 2));
  box->SetActive(true);
  EXPECT_TRUE(box->Checked->active());
  EXPECT_FALSE(box->BlankImg->active());
  EXPECT_EQ(box->LabelEnhanceLevel->text(), "+2");
  auto recipe = make<ConfigSubCombine>();
  recipe->itemId = ticket;
  box->SetData(recipe);
  box->SetActive(true);
  EXPECT_FALSE(box->Checked->active());
  EXPECT_TRUE(box->ImgActive->node().active());
}

TEST_F(CellsTest, TipsOpenBesideTheFingerAndCloseAtATap) {
  auto tips = add<TipsController>();
  auto ask = [&](ShowTipType type, Value what) {
    messages().Send(
        GameNotifyIds::SCENE_SHOWTIPS, make<NotifyArg>(make<ShowTipsData>(type, what, Vec2(900, 400))));
    settle();
  };
  ask(ShowTipType::Equipment, equipment(anyEquipment()));
  EXPECT_FALSE(open<CommTips>());
  ask(ShowTipType::Item, ItemFace::Money(Game::Enum::Currency::GEM));
  auto view = open<CommTips>();
  ASSERT_TRUE(view);
  EXPECT_EQ(view->LabelName->text(), "Gems");
  EXPECT_LT(middle(*view->Box).x, 900 - 60) << "on the left of a right hand";
  tap({5, 5});
  settle();
  EXPECT_FALSE(open<CommTips>());

  auto monster = make<ConfigMonsterShape>();
  monster->id = 5002;
  monster->name = "Moss furball";
  monster->icon = "furball_moss";
  GameConfigMgr::Instance()->config()->ConfigMonsterShape.set(monster->id, monster);
  ask(ShowTipType::MonsterHead, monster);
  EXPECT_EQ(open<CommTips>()->LabelName->text(), "Moss furball");
  auto face = open<CommTips>()->node().descendant("MonsterHeadItem/Icon")->component<Image>();
  EXPECT_EQ(pictureOf(*face), "Icon/furball_moss");
}

TEST_F(CellsTest, RewardsFindRoomAndThenTheNextStepFollows) {
  struct Case {
    int count;
    const char* place;
    float closeY;
  };
  for (const Case& c : {Case{3, "LessRewards", -28}, {4, "MoreRewards", -131}, {7, "Content", -131}}) {
    List<Value> rewards;
    for (int i = 0; i < c.count; ++i) rewards.add(1 + i % 3);
    int next = 0;
    CommRewardShowcase::Show(rewards, {owner, [&] { ++next; }});
    settle();
    auto view = open<CommRewardShowcase>();
    ASSERT_TRUE(view);
    EXPECT_EQ(view->node().descendant(c.place)->childCount(), c.count);
    EXPECT_EQ(view->BtnClose->node().localPosition().y, c.closeY);
    clock.advance(1);  // until the place of the last tap counts again
    if (c.count == 3)
      tap(view->BtnClose);
    else
      tap({5, 5});  // beside it
    settle();
    EXPECT_FALSE(open<CommRewardShowcase>());
    EXPECT_EQ(next, 1);
  }
  CommRewardShowcase::Show(List<Value>{1});
  settle();
  open<CommRewardShowcase>()->DelayClose();
  tap({5, 5});
  clock.advance(1);
  EXPECT_TRUE(open<CommRewardShowcase>());
  clock.advance(1.2);
  EXPECT_FALSE(open<CommRewardShowcase>());
}

}  // namespace
}  // namespace Kiv::UI
