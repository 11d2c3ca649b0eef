// The altar in the whole client, against the demo server. Pictures go to build/pictures.
#include "config/GameConfigMgr.h"
#include "demo/server/feature.h"
#include "features/home/BuildingController.h"
#include "features/home/HomePopMenu.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/shop/GoodsPanels.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/wishing/DrawTabs.h"
#include "features/wishing/SceneWishing.h"
#include "features/wishing/shared/EquipExtractPanel.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "features/wishing/shared/WishIntegralPanel.h"
#include "features/wishing/VoucherPanels.h"
#include "features/wishing/WishingDetailsPanel.h"
#include "features/wishing/WishingLotteryController.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolErrorController.h"
#include "startup/scenes/JumpController.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/HeardMusic.h"

namespace Kiv {
namespace {

constexpr int draw = ProtocolIds::EQUIP_EXTRACT;

template <class Fixture>
struct Wishing : Fixture {
  void SetUp() override {
    this->playAsVeteran();
    this->tapBuilding(BUILD_CATEGORY::ALTAR);
    this->choose(HomePopMenuId::MENUID_WISH);
    ASSERT_TRUE(this->template waitFor<GemTicketLotteryPanel>());
  }

  Ref<WishingLotteryPanel> altar() { return this->template view<WishingLotteryPanel>(); }
  Ref<GemTicketLotteryPanel> tickets() { return this->template view<GemTicketLotteryPanel>(); }
  Ref<AccountModel> account() { return this->mvc()->template Find<AccountModel>(); }
  int pieces() { return account()->GameAccount->equipments.size(); }
  bool isAtRest() {
    return this->until([this] {
      return this->mvc()->template Find<WishingLotteryController>()->isCanLottery && !SceneWishing::Stage();
    });
  }
  template <class Tab>
  Ref<Tab> turnTo(const char* name) {
    this->tapText(name);
    return this->template waitFor<Tab>();
  }
  void leave() {
    this->tap(altar()->CloseButton);
    this->tap(this->template view<HomePopMenu>()->MaskControl);
  }
  void skip() { this->tap(this->template waitFor<WishingLotterySkipPanel>()->ButtonSkip); }
  Ref<WishingLotteryResultPanel> allCards() {
    auto result = this->template waitFor<WishingLotteryResultPanel>();
    this->until([&] { return result->ButtonConfirm->running(); });
    return result;
  }
  void takeCards() {
    this->tap(allCards()->ButtonConfirm);
    ASSERT_TRUE(isAtRest());
  }
};

struct WishingScreensTest : Wishing<BothScreensTest> {};
ON_BOTH_SCREENS(WishingScreensTest);

TEST_P(WishingScreensTest, DrawsOfEveryKind) {
  int before = pieces();
  EXPECT_EQ(tickets()->TextOneCostNum->text(), "Free");
  EXPECT_EQ(mvc()->Find<WishingLotteryModel>()->RedDotCount(), 2);
  tap(tickets()->ButtonOneSummon);
  waitFor<WishingLotterySkipPanel>();
  picture("wishing, the star falls", 0.8);
  picture("wishing, it bursts", 0.7);
  allCards();
  picture("wishing, one card");
  takeCards();
  EXPECT_EQ(mvc()->SceneType(), &classOf<HomeScene>());
  EXPECT_EQ(mvc()->Find<WishingLotteryModel>()->RedDotCount(), 1);
  EXPECT_EQ(tickets()->TextTime->text(), "1d 23h");
  EXPECT_EQ(altar()->TextGemTicket->text(), "23") << "it was free";
  picture("wishing, tickets");

  tap(tickets()->ButtonTenSummon);
  skip();
  allCards();
  picture("wishing, ten cards");
  takeCards();
  EXPECT_EQ(altar()->TextGemTicket->text(), "13");

  auto cardTab = turnTo<CardTicketLotteryPanel>("Cards");
  picture("wishing, cards");
  tap(altar()->ButtonDetail);
  auto chances = waitFor<WishingDetailsPanel>();
  picture("wishing, chances");
  tap(chances->ButtonClose);
  tap(cardTab->ButtonBlueTenTicket);
  skip();
  auto result = waitFor<WishingLotteryResultPanel>();
  EXPECT_FALSE(result->ButtonConfirm->running()) << "rare cards take their time";
  picture("wishing, a rare card", 1.4);
  for (const Ref<AwardInfo>& award : result->awardItems)
    EXPECT_EQ(GameConfigMgr::Instance()->FindEquipment(award->Id)->bgColor, 3);
  takeCards();
  EXPECT_EQ(pieces(), before + 16);

  tap(cardTab->ButtonPurpleTenTicket);
  tapText(ToLang("TEXT_GET_WAY_GO"));
  EXPECT_TRUE(waitFor<ShopExchangePanel>()) << "he has only two";
}

TEST_P(WishingScreensTest, VouchersAreOpenedOrChosenFrom) {
  int before = pieces();
  auto vouchers = turnTo<ExchangeTicketLotteryPanel>("Vouchers");
  picture("wishing, vouchers");
  tap(vouchers->voucherList[0]->ButtonOpen);
  skip();
  tap(waitFor<CommRewardShowcase>()->BtnClose);
  ASSERT_TRUE(isAtRest());
  EXPECT_EQ(pieces(), before + 2);

  tap(vouchers->voucherList[0]->ButtonOpen);
  auto choice = waitFor<ExchangTicketSelectItemPopup>();
  tap(choice->ButtonConfirm);
  EXPECT_TRUE(sees("Choose 1 more."));
  wait(3);
  tapText("Moonlit dagger");
  tapText("Moonlit wand");
  EXPECT_TRUE(sees("one too many"));
  picture("wishing, a choice", 3);
  tap(choice->ButtonConfirm);
  ASSERT_TRUE(isAtRest());
  EXPECT_TRUE(until([&] { return tickets()->node().active(); })) << "it was the last voucher";
  EXPECT_EQ(account()->GameAccount->equipments.last()->configId, 2041);
}

TEST_P(WishingScreensTest, WishesClimbTheTrackAmongTheActivities) {
  tap(tickets()->ButtonTenSummon);
  skip();
  takeCards();
  leave();
  tapText("Activities");
  wait();
  tapText("Wish points");
  auto track = waitFor<WishIntegralPanel>();
  auto steps = track->wishIntegralItems;
  tap(steps.first()->BtnReceive);
  ASSERT_TRUE(until([&] { return steps.last()->ReceiveDone->active(); }));
  EXPECT_EQ(steps.last()->itemIndex, 0);
  picture("wishing, the track", 3);
  tap(steps[steps.size() - 2]->BtnReceive);
  ASSERT_TRUE(waitFor<GemTicketLotteryPanel>()) << "what is out of reach leads to the altar";
  tap(tickets()->ButtonTenSummon);
  skip();
  takeCards();
  tap(altar()->CloseButton);
  std::string score = std::to_string(account()->GameAccount->score);
  EXPECT_TRUE(steps.first()->TextIntegral->text().starts_with(score + "/"))
      << "the track counts the new wishes";
}

struct WishingTest : Wishing<DrawnClientTest> {};

TEST_F(WishingTest, OnASlowMachineTenCardsLieInTheirPlacesToo) {
  for (float frame : {0.13f, 0.3f}) {
    tap(tickets()->ButtonTenSummon);
    skip();
    auto result = waitFor<WishingLotteryResultPanel>();
    while (!result->ButtonConfirm->running()) app->time.frame(frame);
    app->time.frame(frame);
    List<Ref<Node>> cards;
    for (const Ref<Node>& child : result->node().children())
      if (auto card = child->child("WishingLotteryRewardItem")) cards.add(card);
    ASSERT_EQ(cards.size(), 10);
    for (int i = 0; i < cards.size(); ++i) {
      auto slot = result->chouka03->child(format("{0:D2}", i + 1));
      EXPECT_LT(glm::distance(cards[i]->position(), slot->position()), 1) << i << " at " << frame;
      EXPECT_NEAR(cards[i]->scale().x / slot->scale().x, 1, 0.01) << i << " at " << frame;
      EXPECT_NEAR(cards[i]->forward().z, slot->forward().z, 0.01) << i << " shows its edge at " << frame;
    }
    takeCards();
  }
}

TEST_F(WishingTest, WhoLeavesTheCardsByTwoTapsMakesNoOtherWish) {
  tap(tickets()->ButtonOneSummon);
  skip();
  Vec2 confirm = reach(allCards()->ButtonConfirm->node());
  tap(confirm);
  wait(0.4);
  tap(confirm);
  wait(1);
  EXPECT_TRUE(isAtRest());
  EXPECT_EQ(altar()->TextGemTicket->text(), "23") << "only the first was free";
}

TEST_F(WishingTest, AFailedDrawLeavesTheAltarOpen) {
  refuse(draw);
  tap(tickets()->ButtonTenSummon);
  EXPECT_TRUE(sees("That is not possible."));
  EXPECT_TRUE(isAtRest());
  wait(3);

  leaveUnanswered(draw);
  tap(tickets()->ButtonTenSummon);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  skip();
  takeCards();
  EXPECT_EQ(account()->FindItemAmountByConfig(GameConstants::ITEM_GEM_TICKET), 13);
}

TEST_F(WishingTest, ADrawThatBringsNothingIsTold) {
  constexpr int success = 0;
  expectComplaint("awardItemList");
  refuse(draw, success);
  tap(tickets()->ButtonTenSummon);
  EXPECT_TRUE(sees("Something went wrong."));
  EXPECT_TRUE(isAtRest());
}

TEST_F(WishingTest, ADrawThatComesDuringAnothersShowIsToldPlainly) {
  tap(tickets()->ButtonOneSummon);
  ASSERT_TRUE(waitFor<WishingLotterySkipPanel>());
  NotifyHelper::Send(
      GameNotifyIds::RELY_WISHING_LOTTERY,
      make<Box<JsonValue>>(parseJson(R"({"awardItemList": [{"type": 1, "rewardId": 1011}]})").value));
  tap(waitFor<CommRewardShowcase>()->BtnClose);
  takeCards();
}

TEST_F(WishingTest, AFailedVoucherEndsItsScene) {
  auto open = turnTo<ExchangeTicketLotteryPanel>("Vouchers")->voucherList[0]->ButtonOpen.get();
  refuse(ProtocolIds::USE_ITEM);
  tap(*open);
  EXPECT_TRUE(sees("That is not possible.", 10));
  EXPECT_TRUE(isAtRest());
  wait(3);

  leaveUnanswered(ProtocolIds::USE_ITEM);
  tap(*open);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  tap(waitFor<CommRewardShowcase>()->BtnClose);
  EXPECT_TRUE(isAtRest());
}

TEST_F(WishingTest, OddRewardsAndAClosedPanelDoNotStopTheCards) {
  leave();
  std::string awards = R"({"type": 1, "rewardId": 77}, {"type": 2, "rewardId": 11101})";
  for (int i = 0; i < 10; ++i) awards += R"(, {"type": 1, "rewardId": 1011})";
  NotifyHelper::Send(
      GameNotifyIds::RELY_WISHING_LOTTERY,
      make<Box<JsonValue>>(parseJson(R"({"awardItemList": [)" + awards + "]}").value));
  takeCards();
  tapText("Shop");
}

TEST_F(WishingTest, WithoutItsSceneTheRewardsAreShownPlainly) {
  expectComplaint("SceneWishing");
  catalogue().entry(SceneWishing::address)->kind = "damaged";
  tap(tickets()->ButtonTenSummon);
  tap(waitFor<CommRewardShowcase>()->BtnClose);
  EXPECT_TRUE(isAtRest());
}

TEST_F(WishingTest, ALoginThatEndsDuringTheShowLeavesNothingHidden) {
  tap(tickets()->ButtonOneSummon);
  ASSERT_TRUE(waitFor<WishingLotterySkipPanel>());
  mvc()->Find<ProtocolErrorController>()->ForceLogout();
  ASSERT_TRUE(reaches<SlashScene>());
  ASSERT_TRUE(playToHome());
  tapText("Shop");
}

TEST_F(WishingTest, WhatIsLackingIsBoughtWithoutLeavingTheTab) {
  auto coins = turnTo<CoinLotteryPanel>("Coins");
  onServer().data["coin"] = account()->GameAccount->coin = 0;
  tap(coins->ButtonTenSummon);
  auto lack = waitFor<ShowLackPopup>();
  EXPECT_EQ(timesAsked(draw), 0);
  tap(lack->BtnBuy);
  tap(waitFor<CommRewardShowcase>()->BtnClose);
  EXPECT_NE(altar()->TextCoin->text(), "0");
  EXPECT_EQ(altar()->currentButtonType, WishingLotteryButtonType::COIN);
}

TEST_F(WishingTest, OnlyTheTicketsThatAreMissingAreSold) {
  account()->FindItemByConfigId(GameConstants::ITEM_GEM_TICKET)->amount = 8;
  tap(tickets()->ButtonTenSummon);
  EXPECT_EQ(waitFor<ShowLackPopup>()->LabelPay->text(), "200");
  EXPECT_TRUE(sees("You need 2 more of this:"));
}

TEST_F(WishingTest, ARefreshStaysWithTheVouchersAndLetsAShowPlayItsMusic) {
  auto vouchers = turnTo<ExchangeTicketLotteryPanel>("Vouchers");
  tap(vouchers->voucherList[0]->ButtonOpen);
  ASSERT_TRUE(waitFor<WishingLotterySkipPanel>());
  HeardMusic music;
  NotifyHelper::Send(GameNotifyIds::REFRESH_PANEL);
  wait(0.5);
  EXPECT_EQ(altar()->currentButtonType, WishingLotteryButtonType::VOUCHER);
  EXPECT_TRUE(music.pieces.empty()) << music.pieces.first();
  tap(waitFor<CommRewardShowcase>()->BtnClose);
  EXPECT_TRUE(isAtRest());
  EXPECT_FALSE(music.pieces.empty());
}

TEST_F(WishingTest, AltarAndShopShareTheirMusicWhicheverClosesFirst) {
  HeardMusic music;
  auto hearsOnly = [&](const char* piece) {
    wait(0.5);
    auto pieces = std::exchange(music.pieces, {});
    return !pieces.empty() && pieces.all([&](const std::string& other) { return other == piece; });
  };
  tap(altar()->ButtonShop);
  tap(waitFor<ShopPanel>()->CloseButton);
  EXPECT_TRUE(hearsOnly("Audio/BGM07"));
  tap(altar()->ButtonShop);
  auto shop = waitFor<ShopPanel>();
  NotifyHelper::Send(GameNotifyIds::SHOW_WISHING_LOTTERY_PANEL);
  wait(0.5);
  tap(altar()->CloseButton);
  EXPECT_TRUE(hearsOnly("Audio/BGM07"));
  tap(shop->CloseButton);
  EXPECT_TRUE(hearsOnly("Audio/BGM02"));
}

TEST_F(WishingTest, ATabThatCouldNotBeLoadedIsMadeWhenItIsChosenAgain) {
  expectComplaint("CoinLotteryPanel");
  auto layout = catalogue().entry("UI/Wishing/CoinLotteryPanel");
  std::string kind = std::exchange(layout->kind, "damaged");
  EXPECT_FALSE(turnTo<CoinLotteryPanel>("Coins"));
  layout->kind = kind;
  turnTo<GemTicketLotteryPanel>("Gem tickets");
  EXPECT_TRUE(turnTo<CoinLotteryPanel>("Coins"));
}

TEST_F(WishingTest, AKindOfDrawThatTheTablesLackHasNoPage) {
  auto tables = GameConfigMgr::Instance();
  auto rowOfCoins = tables->FindConfigWishingLotteryForVoucherIdAndType(0, int(WishingLotteryType::COIN));
  tables->config()->WishingLottery.remove(rowOfCoins->id);
  tables->Prepare();
  EXPECT_FALSE(turnTo<CoinLotteryPanel>("Coins"));
  EXPECT_TRUE(turnTo<CardTicketLotteryPanel>("Cards"));
}

TEST_F(WishingTest, TheWayBackFromTheShopEndsAtTheSameTab) {
  turnTo<CardTicketLotteryPanel>("Cards");
  tap(altar()->ButtonShop);
  ASSERT_TRUE(waitFor<ShopExchangePanel>());
  tap(view<ShopPanel>()->CloseButton);
  ASSERT_TRUE(closes<ShopPanel>());
  wait();
  EXPECT_EQ(altar()->currentButtonType, WishingLotteryButtonType::CARDTICKET);
  EXPECT_TRUE(view<CardTicketLotteryPanel>()->root()->activeInTree());
}

TEST_F(WishingTest, JumpPointsLeadToTheirTabs) {
  constexpr int blackMarket = 4, wishes = 5;
  leave();
  auto jump = [this](int id) {
    mvc()->Find<JumpController>()->Jump(GameConfigMgr::Instance()->config()->JumpPoint[id]);
  };
  jump(wishes);
  EXPECT_TRUE(waitFor<GemTicketLotteryPanel>());
  jump(blackMarket);
  EXPECT_TRUE(waitFor<ShopBlackmarketPanel>());
}

TEST_F(WishingTest, TheServerDrawsByTheChancesThatAreShownAndIsKindToBeginners) {
  constexpr int draws = 3000, epic = 4;
  auto tables = GameConfigMgr::Instance();
  demo::Call call(world, &onServer(), {{"lotteryType", 2}, {"times", 10}});
  call.earnItem(GameConstants::ITEM_GEM_TICKET, draws);
  std::map<int, int> byQuality;
  for (int i = 0; i < draws / 10; ++i) {
    for (const auto& award :
         read<List<Ref<AwardItem>>>(demo::registry().answers[draw](call).at("awardItemList")))
      ++byQuality[tables->FindEquipment(award->rewardId)->bgColor];
    if (i == 0) EXPECT_GE(byQuality.rbegin()->first, epic) << "one good piece is among the first ten";
  }
  int quality = 0;
  for (const auto& line : tables->FindConfigWishingLotteryDetails(2)->items) {
    double expected = draws * std::stod(line->probability) / 100;
    EXPECT_NEAR(byQuality[++quality], expected, 5 * std::sqrt(expected));
  }
}

TEST_F(WishingTest, ScriptsShowPiecesOneAfterTheOther) {
  auto piece = [](int id) { return make<AwardInfo>(RewardCategory::EQUIPMENT, id, 1); };
  mvc()->Find<IMVCViewManager>()->ShowView<WishingLotteryGetItemPanel>()->data =
      List{piece(1011), ItemFace::Money(Currency::COIN), piece(1051)};
  waitFor<WishingLotteryGetItemPanel>()->RefreshWindow();
  EXPECT_TRUE(sees("Common", 1));
  EXPECT_FALSE(sees("Legendary", 1.5));
  EXPECT_TRUE(sees("Legendary", 1));
}

TEST_F(WishingTest, ScriptsDrawWithTheOlderPanel) {
  mvc()->Find<IMVCViewManager>()->ShowView<EquipExtractPanel>();
  auto panel = mvc()->Find<BuildingController>()->extractPanel = waitFor<EquipExtractPanel>();
  panel->OnExtract = [](int type, int times) {
    NotifyHelper::Send(GameNotifyIds::EQUIP_EXTRACT, type, times);
  };
  picture("wishing, older panel");
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(panel->TenPrayText->text(), "x10");
    tap(panel->TenPrayBtn);
    wait();
  }
  EXPECT_EQ(panel->TenPrayText->text(), "900") << "three tickets are left";
  EXPECT_TRUE(panel->Mask->active());
  mvc()->Find<BuildingController>()->CloseEquipExtractPanel();
  EXPECT_TRUE(closes<EquipExtractPanel>());
}

}  // namespace
}  // namespace Kiv
