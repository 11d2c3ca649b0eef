// The shop in the whole client, against the demo server. Pictures go to build/pictures.
#include "config/GameConfigMgr.h"
#include "core/AccountPrefs.h"
#include "core/GameConstants.h"
#include "features/home/HomeMainButtonsPanel.h"
#include "features/home/HomePanel.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/mail/MailModel.h"
#include "features/shop/CommonDialogContentBuyController.h"
#include "features/shop/for_scripts/HomeBlackMarket.h"
#include "features/shop/for_scripts/MallPanel.h"
#include "features/shop/for_scripts/OfferCells.h"
#include "features/shop/GoodsPanels.h"
#include "features/shop/NewMallController.h"
#include "features/shop/OpenOrders.h"
#include "features/shop/PackPanels.h"
#include "features/shop/shared/ShopPanel.h"
#include "features/shop/ShopBuyItemConfirmMsg.h"
#include "features/shop/ShopGemPanel.h"
#include "features/shop/ShopGiftPanel.h"
#include "features/shop/ShopVipPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/Reach.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv {
namespace {

using enum ShopTypeNew;

template <class Fixture>
struct Shopping : Fixture {
  Ref<ShopPanel> shop() { return this->template view<ShopPanel>(); }
  Ref<DAOGameAccount> account() { return this->mvc()->template Find<AccountModel>()->GameAccount; }
  int gemsOnServer() { return int(this->onServer().number("gem")); }

  void enter() {
    this->tapText("Shop");
    ASSERT_TRUE(this->template waitFor<ShopPanel>());
  }
  void leave() {
    this->tap(shop()->CloseButton);
    ASSERT_TRUE(this->template closes<ShopPanel>());
  }
  Ref<ShopButtonView> tab(ShopTypeNew type, int id = 0) {
    return shop()->shopButtons.find([&](const Ref<ShopButtonView>& each) {
      return each->shopType == type && each->activityId == id;
    });
  }
  template <class Page>
  Ref<Page> turnTo(ShopTypeNew type, int id = 0) {
    this->tap(tab(type, id)->tabButton);
    return this->template waitFor<Page>();
  }
  void takeRewards() {
    this->tap(this->template waitFor<CommRewardShowcase>()->BtnClose);
    ASSERT_TRUE(this->template closes<CommRewardShowcase>());
  }
  Ref<ShopGiftItem> gift(int place) {
    return this->template view<ShopGiftPanel>()
        ->ItemsSrollView->GetItemByIndex(place)
        .template as<ShopGiftItem>();
  }
};

struct ShopScreensTest : Shopping<BothScreensTest> {};
ON_BOTH_SCREENS(ShopScreensTest);

TEST_P(ShopScreensTest, EveryPageSells) {
  playAsVeteran();
  enter();
  auto pack = waitFor<ShopActivityPanel>();
  picture("shop, activity pack");
  int gems = account()->gem, mails = mvc()->Find<MailModel>()->mails.size();
  tap(pack->BuyButton);
  ASSERT_TRUE(until([&] { return pack->TextBuy->text() == "Sold out"; })) << "it was the only one";
  EXPECT_EQ(account()->gem, gems - 150);
  EXPECT_TRUE(sees("Your reward is waiting at the post office."));
  EXPECT_TRUE(until([&] { return mvc()->Find<MailModel>()->mails.size() == mails + 1; }));
  wait(3);
  picture("shop, sold out");

  auto wishes = turnTo<ShopWishingGiftPanel>(SHOP_WISHING, 1);
  picture("shop, wishing pack");
  tap(wishes->BuyButton);
  EXPECT_TRUE(until([&] { return account()->gem == gems - 150 - 900; }));
  EXPECT_TRUE(sees("2 left this month"));
  wait(3);

  auto vip = turnTo<ShopVipPanel>(SHOP_VIP);
  int energy = account()->maxEnergy;
  tap(vip->ButtonBuy);
  EXPECT_TRUE(sees("Welcome, VIP!"));
  EXPECT_EQ(account()->maxEnergy, energy + 20);
  picture("shop, vip", 3);
  EXPECT_TRUE(tab(SHOP_VIP)->redDot->running());
  tap(vip->ButtonClaim);
  takeRewards();
  EXPECT_TRUE(vip->TextTime->text().starts_with("13:5")) << "until midnight";
  EXPECT_FALSE(tab(SHOP_VIP)->redDot->running());

  turnTo<ShopGiftPanel>(SHOP_GIFT);
  picture("shop, gifts");
  tap(gift(0)->ButtonBuy);
  EXPECT_TRUE(until([&] { return !tab(SHOP_GIFT)->redDot->running(); }));
  EXPECT_FALSE(gift(0)->ButtonBuy->running());
  EXPECT_EQ(gift(1)->configShopGift->id, 2) << "no other card slides under the finger";
  wait(3);

  tap(shop()->GemAddBtn);
  auto bag = waitFor<ShopGemPanel>()->shopGemItems[2];
  picture("shop, gems");
  gems = account()->gem;
  tap(bag->ButtonBuy);
  takeRewards();
  EXPECT_EQ(account()->gem, gems + 2 * 330);
  EXPECT_FALSE(bag->TextAddGem->running()) << "only the first one is doubled";

  EXPECT_TRUE(tab(SHOP_BLACK_MARKET)->redDot->running());
  tap(shop()->CoinAddBtn);
  auto goods = waitFor<ShopBlackmarketPanel>()->shopCommonItems[0];
  tap(goods->ButtonBuy);
  auto dialog = waitFor<ShopBuyItemConfirmMsg>();
  dialog->SliderObj->setValue(1);
  picture("shop, how many");
  tap(dialog->BuyBtn);
  takeRewards();
  EXPECT_TRUE(goods->SellOut->active());
  EXPECT_EQ(mvc()->Find<MallModel>()->RedDotCount(), 0) << "his own purchase is no news";
  picture("shop, black market");

  auto exchange = turnTo<ShopExchangePanel>(SHOP_EXCHANGE);
  auto purpleCard = exchange->shopCommonItems[1];
  tap(purpleCard->ButtonBuy);
  tap(waitFor<ShopBuyItemConfirmMsg>()->BuyBtn);
  takeRewards();
  EXPECT_EQ(shop()->TextTicket->text(), "170");
  EXPECT_EQ(purpleCard->id, 2) << "no other card slides under the finger";
  EXPECT_TRUE(purpleCard->SellOut->active());
  picture("shop, exchange");
  leave();
  enter();
  EXPECT_EQ(turnTo<ShopExchangePanel>(SHOP_EXCHANGE)->shopCommonItems[1]->id, 3);
}

struct ShopTest : Shopping<DrawnClientTest> {
  void SetUp() override { playAsVeteran(); }

  void logOut() {
    mvc()->Find<AccountModel>()->ClearPlayerStorage();
    mvc()->Find<AccountModel>()->RequestLogout();
    NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::Logout);
    ASSERT_TRUE(waitFor<LoginPanel>());
  }

  /// It costs 300 gems, and may be bought twice a week.
  Ref<Button> smithsPack() { return turnTo<ShopActivityPanel>(SHOP_ACTIVITY, 2)->BuyButton; }
};

TEST_F(ShopTest, AnOrderThatFailsIsNeitherLostNorPaidTwice) {
  enter();
  int gems = gemsOnServer();
  refuse(ProtocolIds::SHOP_CREATE_ORDER);
  tap(smithsPack());
  EXPECT_TRUE(sees("That is not possible."));
  EXPECT_EQ(timesAsked(ProtocolIds::SHOP_FULFILLED_ORDER), 0);
  wait(3);

  refuse(ProtocolIds::SHOP_FULFILLED_ORDER);
  tap(smithsPack());
  wait(3);
  mend();
  tap(smithsPack());
  wait(3);
  leave();
  enter();
  EXPECT_EQ(gemsOnServer(), gems - 300) << "the second try was the same order";

  leaveUnanswered(ProtocolIds::SHOP_FULFILLED_ORDER);
  tap(smithsPack());
  EXPECT_TRUE(sees("Try again", 60));
  quit();
  mend();
  playAsVeteran();
  EXPECT_EQ(gemsOnServer(), gems - 300);
  enter();
  EXPECT_EQ(gemsOnServer(), gems - 600) << "the device remembered it";
  EXPECT_TRUE(OpenOrders::All().empty());
}

TEST_F(ShopTest, AnOrderOutlivesASignInPage) {
  expectComplaint("cannot be read");
  int gems = gemsOnServer();
  enter();
  breakAt("p=10140", {.status = 302, .body = "<html>Sign in"});
  tap(smithsPack());
  tapText("Try again");
  tapText("Not now");
  leave();
  enter();
  EXPECT_FALSE(sees("Try again", 3)) << "it is sent again by itself";
  mend();
  EXPECT_TRUE(until([&] { return gemsOnServer() == gems - 300; }, 35));
  EXPECT_TRUE(until([] { return OpenOrders::All().empty(); }));
}

TEST_F(ShopTest, WhatIsDeliveredLateIsNotTakenForOld) {
  enter();
  breakAt("p=10140", {.status = 502});
  tap(turnTo<ShopVipPanel>(SHOP_VIP)->ButtonBuy);
  tapText("Try again");
  tapText("Not now");
  EXPECT_TRUE(sees("Nothing is lost"));
  NotifyHelper::Send(GameNotifyIds::C2S_ACCOUNT_RENAME, "Later");
  mvc()->Find<MallModel>()->RequestRefreshBlackMarketShop();
  wait(1);
  EXPECT_FALSE(mvc()->Find<AccountModel>()->IsVip());
  mend();
  EXPECT_TRUE(until([] { return OpenOrders::All().empty(); }, 35));
  EXPECT_TRUE(mvc()->Find<AccountModel>()->IsVip());
  EXPECT_EQ(account()->purchaseHistoryList.size(), 1);

  leaveUnanswered(ProtocolIds::SHOP_FULFILLED_ORDER);  // nobody knows whether the server has heard it
  tap(smithsPack());
  tapText("Not now");
  mvc()->Find<MallModel>()->RequestRefreshBlackMarketShop();
  wait(1);
  mend();
  EXPECT_TRUE(until([&] { return account()->purchaseHistoryList.size() == 2; }, 35));
}

TEST_F(ShopTest, AnOrderOutlivesALogoutAndAnotherPlayer) {
  int gems = gemsOnServer();
  std::string buyer = account()->uuid;
  enter();
  leaveUnanswered(ProtocolIds::SHOP_FULFILLED_ORDER);
  tap(smithsPack());
  tapText("Try again");
  tapText("Not now");
  EXPECT_TRUE(sees("Nothing is lost"));
  onServer().hidden["deviceId"] = "another device";  // so that a new player begins here
  logOut();
  mend();
  asked.clear();
  ASSERT_TRUE(playToHome());
  ASSERT_NE(account()->uuid, buyer);
  enter();
  EXPECT_EQ(timesAsked(ProtocolIds::SHOP_FULFILLED_ORDER), 0) << "it is not his";

  logOut();
  quit();
  preferences().set("wex.guest.account.id", buyer);
  playAsVeteran();
  ASSERT_EQ(account()->uuid, buyer);
  enter();
  EXPECT_TRUE(until([&] { return gemsOnServer() == gems - 300; }));
}

TEST_F(ShopTest, AnOrderThatTheDeviceCannotStoreIsStoredAsSoonAsThereIsRoom) {
  expectComplaint("cannot write");
  enter();
  leaveUnanswered(ProtocolIds::SHOP_FULFILLED_ORDER);
  std::filesystem::remove_all(saved_);
  std::ofstream(saved_) << "in the folder's place, since rights do not bind every user";
  tap(smithsPack());
  ASSERT_TRUE(sees("Try again", 60));
  std::filesystem::remove(saved_);
  wait(11);
  std::string file = saved().read("preferences.json").orElse("");
  EXPECT_NE(file.find(mvc()->Find<NewMallController>()->CurrentOrderId), file.npos);
}

TEST_F(ShopTest, ARefusedOrderIsForgotten) {
  int gems = gemsOnServer();
  enter();
  refuse(ProtocolIds::SHOP_FULFILLED_ORDER);
  tap(smithsPack());
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  wait(3);
  leave();
  enter();
  EXPECT_EQ(gemsOnServer(), gems) << "he has only looked";
}

TEST_F(ShopTest, AnOrderThatBringsNothingIsTold) {
  constexpr int success = 0;
  enter();
  for (auto [protocol, missing] :
       {std::pair{ProtocolIds::SHOP_CREATE_ORDER, "orderId"},
        {ProtocolIds::SHOP_FULFILLED_ORDER, "shopType"}}) {
    expectComplaint(missing);
    refuse(protocol, success);
    tap(smithsPack());
    EXPECT_TRUE(sees("Something went wrong.")) << missing;
    wait(3);
  }
}

TEST_F(ShopTest, ADamagedMemoryOfOrdersStopsNoPurchase) {
  expectComplaint("open orders");
  AccountPrefs::SetString("shop.open.orders", "[\"17");
  int gems = gemsOnServer();
  enter();
  tap(smithsPack());
  EXPECT_TRUE(until([&] { return gemsOnServer() == gems - 300; }));
}

TEST_F(ShopTest, WhatThePlayerCannotHaveIsNotOrdered) {
  enter();
  turnTo<ShopGiftPanel>(SHOP_GIFT);
  tap(gift(2)->ButtonBuy);
  EXPECT_TRUE(sees("This gift is for VIPs."));
  wait(3);

  tap(turnTo<ShopExchangePanel>(SHOP_EXCHANGE)->shopCommonItems[4]->ButtonBuy);
  auto dialog = waitFor<ShopBuyItemConfirmMsg>();
  for (int count = 1; count <= dialog->MaxNum; ++count) {
    dialog->SliderChangeValue(float(count) / float(dialog->MaxNum));
    ASSERT_EQ(dialog->buyNum, count);
  }
  mvc()->Find<AccountModel>()->FindItemByConfigId(GameConstants::ITEM_EXCHANGE_TOKEN)->amount = 197;
  tap(dialog->BuyBtn);
  EXPECT_TRUE(sees("You need more exchange tokens. Every wish earns some."))
      << "enough for one, but not for 99";
  wait(3);

  account()->gem = 299;
  tap(smithsPack());
  tapText(ToLang("TEXT_GET_WAY_GO"));
  EXPECT_TRUE(waitFor<ShopGemPanel>()->node().active());
  EXPECT_EQ(shop()->currentFirstButton, tab(SHOP_RECHARGE));
  EXPECT_EQ(timesAsked(ProtocolIds::SHOP_CREATE_ORDER), 0);
}

TEST_F(ShopTest, PacksThatShareAPageAreToldApart) {
  auto tables = GameConfigMgr::Instance();
  auto second = copyOf(tables->FindConfigShopWishing(1));
  second->id = 2;
  second->cost = 2000;
  tables->config()->ShopWishing.set(2, second);
  tables->Prepare();
  enter();
  turnTo<ShopWishingGiftPanel>(SHOP_WISHING, 1);
  auto page = turnTo<ShopWishingGiftPanel>(SHOP_WISHING, 2);
  EXPECT_EQ(page->configShopWishing, second);
  EXPECT_EQ(page->TextBuy->text(), "1800");
}

TEST_F(ShopTest, APageThatCouldNotBeLoadedIsMadeWhenItsTabIsChosenAgain) {
  expectComplaint("ShopGiftPanel");
  enter();
  auto layout = catalogue().entry("UI/Shop/ShopGiftPanel");
  std::string kind = std::exchange(layout->kind, "damaged");
  EXPECT_FALSE(turnTo<ShopGiftPanel>(SHOP_GIFT));
  layout->kind = kind;
  EXPECT_TRUE(turnTo<ShopGiftPanel>(SHOP_GIFT));
}

TEST_F(ShopTest, AJumpPointChoosesOnlyATabThatIsThere) {
  auto jump = make<ConfigJumpPoint>();
  for (auto [shopType, pack, chosen] :
       {std::tuple{SHOP_GIFT, 0, SHOP_GIFT},
        {SHOP_GUILD, 0, SHOP_ACTIVITY},
        {SHOP_WISHING, 99, SHOP_ACTIVITY}}) {
    jump->level1 = int(shopType);
    jump->level2 = pack;
    NotifyHelper::Send(GameNotifyIds::SHOW_SHOP_PANEL, jump);
    ASSERT_TRUE(waitFor<ShopPanel>());
    EXPECT_EQ(shop()->currentFirstButton->shopType, chosen);
    leave();
  }
}

TEST_F(ShopTest, ARefreshKeepsTheTabOnWhichTheShopWasOpened) {
  tap(view<HomePanel>()->BtnGemAdd);
  ASSERT_TRUE(waitFor<ShopGemPanel>());
  mvc()->Find<MallModel>()->Sync(
      {.chunk = ChunkType::CHUNK_TYPE_SHOP_ACTIVITY, .data = parseJson("[]").value});
  wait();
  EXPECT_EQ(shop()->currentFirstButton, tab(SHOP_RECHARGE));

  tap(smithsPack());
  wait(3);
  EXPECT_EQ(shop()->currentFirstButton, tab(SHOP_ACTIVITY, 2)) << "one is left";
  tap(smithsPack());
  wait(3);
  EXPECT_EQ(shop()->currentFirstButton, tab(SHOP_ACTIVITY, 2)) << "he sees that it is sold out";
}

TEST_F(ShopTest, TheSecondOfTwoQuickTapsBuysNothing) {
  enter();
  int gems = gemsOnServer();
  Vec2 buy = reach(smithsPack()->node());
  tap(buy);
  ASSERT_TRUE(until([&] { return gemsOnServer() == gems - 300; }));
  wait(0.2);
  tap(buy);
  wait(2);
  EXPECT_EQ(gemsOnServer(), gems - 300);
}

TEST_F(ShopTest, RewardsAreSeenByWhoeverTapsTwiceAndTakenAtOnceByWhoeverIsQuick) {
  enter();
  Vec2 beside = reach(shop()->currentFirstButton->tabButton->node());
  tap(beside);
  CommRewardShowcase::Show(List{ItemFace::Money(Currency::COIN, 5)});
  auto rewards = waitFor<CommRewardShowcase>();
  tap(beside);
  EXPECT_TRUE(until([&] { return bool(placeToTouch(rewards->BtnClose->node())); }, 0.4));
  wait(1);
  EXPECT_TRUE(view<CommRewardShowcase>());
  tap(beside);
  EXPECT_TRUE(closes<CommRewardShowcase>());
}

TEST_F(ShopTest, WhoTapsOnAfterAPackBuysNoOther) {
  int gems = gemsOnServer();
  NotifyHelper::Send(GameNotifyIds::SHOW_SHOP_PANEL, int(SHOP_ACTIVITY), 1);
  Vec2 buy = reach(waitFor<ShopActivityPanel>()->BuyButton->node());
  for (int i = 0; i < 6; ++i) {
    app->tap(buy);
    wait(1);
  }
  EXPECT_EQ(gemsOnServer(), gems - 150);
  EXPECT_EQ(view<ShopActivityPanel>()->configShopActivity->id, 1);

  smithsPack();
  EXPECT_TRUE(view<ShopActivityPanel>()->BuyButton->interactable());
  leave();
  enter();
  EXPECT_FALSE(tab(SHOP_ACTIVITY, 1)->node().active());
  EXPECT_EQ(shop()->currentFirstButton, tab(SHOP_ACTIVITY, 2));
}

TEST_F(ShopTest, PricesSayWhatIsChargedInWhichCurrencyAndWhetherItIsThere) {
  auto row = GameConfigMgr::Instance()->FindConfigShopExchange(2);
  row->cost = 100;
  row->cutOff = 0.5f;
  account()->gem = 120;
  enter();
  auto page = turnTo<ShopExchangePanel>(SHOP_EXCHANGE);
  auto cell = page->shopCommonItems.find([](const Ref<ShopCommonItem>& each) { return each->id == 2; });
  for (auto [costId, sign, price, ofThree] :
       {std::tuple{int(Currency::GEM), "Icon/1", "50", "<color=red>150</color>"},
        {int(Currency::FRIEND_SCORE), "Icon/5", "50", "150"},
        {GameConstants::ITEM_EXCHANGE_TOKEN, "Icon/11111", "50", "150"},
        {int(Currency::DOLLAR), "Icon/money", "50", "150"}}) {
    row->costId = costId;
    page->Refresh();
    tap(cell->ButtonBuy);
    auto dialog = waitFor<ShopBuyItemConfirmMsg>();
    dialog->MaxNum = 10;
    dialog->SliderChangeValue(0.3f);
    wait();
    auto icon = catalogue().load<Sprite>(sign).result()->texture;
    for (const Ref<UIImageClip>& shown :
         {Ref<UIImageClip>(cell->ImageBuyType), Ref<UIImageClip>(dialog->AllPriceType)})
      EXPECT_EQ(shown->node().component<Image>()->sprite()->texture, icon) << sign;
    EXPECT_EQ(cell->TextPice->text(), price) << sign;
    EXPECT_EQ(dialog->OnePriceText->text(), price) << sign;
    EXPECT_EQ(dialog->AllPriceText->text(), ofThree) << sign;
    if (Currency(costId) == Currency::GEM) picture("shop, too dear");
    dialog->CloseThisView();
    wait();
  }
}

TEST_F(ShopTest, PricesLoseNoCent) {
  auto row = GameConfigMgr::Instance()->FindConfigShopActivity(1);
  enter();
  auto page = waitFor<ShopActivityPanel>();
  for (auto [cost, cutOff, shown] :
       {std::tuple{4.99f, 1.0f, "4.99"},
        {9.99f, 0.5f, "4.99"},
        {19.99f, 1.0f, "19.99"},
        {1000.0f, 0.9f, "900"}}) {
    row->cost = cost;
    row->cutOff = cutOff;
    page->Refresh();
    EXPECT_EQ(page->TextBuy->text(), shown);
  }
  for (auto [shop, shown] :
       {std::pair{SHOP_GIFT, "3.99"}, {SHOP_RECHARGE, "3.99"}, {SHOP_VIP, "3.99"}, {SHOP_WISHING, "3.992"}})
    EXPECT_EQ((ShopGoods{.shop = shop, .cost = 4.99f, .cutOff = 0.8f}.priceText(1)), shown);
}

TEST_F(ShopTest, APriceIsRedOnlyUntilEnoughHasCome) {
  auto tables = GameConfigMgr::Instance();
  auto costGems = [](auto& row) {
    row.costId = int(Currency::GEM);
    row.cost = 400;
    row.cutOff = 1;
  };
  costGems(*tables->GetConfigShopVip());
  costGems(*tables->config()->ShopRecharge.values().first());
  enter();
  auto follows = [&](const Ref<Text>& price) {
    account()->gem = 399;
    NotifyHelper::Send(GameNotifyIds::REFRESH_PANEL);
    wait();
    EXPECT_EQ(price->text(), "<color=red>400</color>");
    account()->gem = 400;
    NotifyHelper::Send(GameNotifyIds::REFRESH_PANEL);
    wait();
    EXPECT_EQ(price->text(), "400");
  };
  follows(turnTo<ShopVipPanel>(SHOP_VIP)->TextBuyPice);
  follows(turnTo<ShopGemPanel>(SHOP_RECHARGE)->shopGemItems[0]->TextPice);
}

TEST_F(ShopTest, AGiftThatWasBoughtForGoodCountsNoTime) {
  enter();
  turnTo<ShopGiftPanel>(SHOP_GIFT);
  auto bought = [&](ShopLimitType period) {
    int place = view<ShopGiftPanel>()->ItemsSrollView->GetDatas().indexWhere([&](const Value& row) {
      auto pack = row.as<Ref<ConfigShopGift>>();
      return ShopLimitType(pack->buyCountLimitType) == period && pack->vip != 1;
    });
    tap(gift(place)->ButtonBuy);
    until([&] { return gift(place)->TimeLimitObj->active(); });
    wait(3);
    return gift(place);
  };
  EXPECT_TRUE(bought(ShopLimitType::DAILY)->TextTime->running());
  EXPECT_FALSE(bought(ShopLimitType::LIFELONG)->TextTime->running());
  picture("shop, sold out for good");
}

TEST_F(ShopTest, AVipWhoseTimeRunsOutIsPromisedNothing) {
  enter();
  auto vip = turnTo<ShopVipPanel>(SHOP_VIP);
  account()->flags->vipTime = ServerTimeMills() + 2000;
  account()->dayFlags->vipDailyReward = true;
  vip->Refresh();
  EXPECT_TRUE(vip->ButtonClaim->running());
  EXPECT_TRUE(until([&] { return !vip->ButtonClaim->running(); }));
  EXPECT_FALSE(vip->TextTimeLeft->running());
  shop()->RefreshShopRedDot();
  EXPECT_FALSE(tab(SHOP_VIP)->redDot->running());
}

TEST_F(ShopTest, AtMidnightTheNextPresentForVipsWaits) {
  enter();
  auto vip = turnTo<ShopVipPanel>(SHOP_VIP);
  tap(vip->ButtonBuy);
  wait(3);
  tap(vip->ButtonClaim);
  takeRewards();
  EXPECT_TRUE(vip->Timer->active());
  account()->dayFlags->vipDailyReward = true;  // as the server says at midnight
  EXPECT_TRUE(until([&] { return vip->ButtonClaim->running(); }, 1));
  EXPECT_FALSE(vip->Timer->active());
}

TEST_F(ShopTest, WithoutAnOfferForVipsThereIsNoPageForIt) {
  auto tables = GameConfigMgr::Instance();
  tables->config()->ShopVIP.clear();
  tables->Prepare();
  enter();
  EXPECT_FALSE(tab(SHOP_VIP)->node().active());
  NotifyHelper::Send(GameNotifyIds::SHOW_SHOP_PANEL, int(SHOP_VIP), 0);
  wait();
  EXPECT_FALSE(view<ShopVipPanel>());
}

TEST_F(ShopTest, TheCardOfTheMonthBringsGemsEveryDayUntilItEnds) {
  auto card = [this] {
    tap(view<HomePanel>()->BtnGemAdd);
    return waitFor<ShopGemPanel>()->shopGemItems[0];
  };
  auto comeBackAfter = [this](int days) {
    quit();
    sleepFor(days * 86'400);
    playAsVeteran();
  };
  int gems = account()->gem;
  auto bought = card();
  EXPECT_EQ(bought->TextDays->text(), "Not active");
  tap(bought->ButtonDesc);
  EXPECT_TRUE(sees("Another card adds 30 days."));
  tap(waitFor<ArenaHelpPanel>()->BtnBack);
  tap(bought->ButtonBuy);
  takeRewards();
  EXPECT_EQ(account()->gem, gems + 300);
  EXPECT_EQ(bought->TextDays->text(), "Days left: 30");

  comeBackAfter(2);
  EXPECT_EQ(account()->gem, gems + 300 + 30) << "nothing for the day without a visit";
  EXPECT_EQ(card()->TextDays->text(), "Days left: 28");
  comeBackAfter(28);
  EXPECT_EQ(account()->gem, gems + 300 + 30);
  EXPECT_EQ(card()->TextDays->text(), "Not active");
}

TEST_F(ShopTest, MissingCoinsAreOfferedOverTheShop) {
  tap(*middleOf(view<HomePanel>()->LabelCoin->node()));  // a finger needs more room than the plus has
  auto goods = waitFor<ShopBlackmarketPanel>()->shopCommonItems.find([](const Ref<ShopCommonItem>& each) {
    return each->costId == int(Currency::COIN);
  });
  account()->coin = int(goods->cost) - 1;
  tap(goods->ButtonBuy);
  tap(waitFor<ShopBuyItemConfirmMsg>()->BuyBtn);
  EXPECT_TRUE(sees("Buy what is missing?"));
  EXPECT_EQ(view<ShowLackPopup>()->LabelPay->text(), "10") << "a thousand is the smallest bag";
  picture("shop, missing coins");
  tapText("Cancel");
  EXPECT_TRUE(view<ShopPanel>());
  EXPECT_EQ(timesAsked(ProtocolIds::SHOP_CREATE_ORDER), 0);
}

TEST_F(ShopTest, LimitsBeginAnewWithTheirPeriod) {
  enum { Daily = 1, Weekly = 2, Monthly = 4, Once = 5 };
  for (int row : {Daily, Weekly, Monthly, Once, Once}) {
    NotifyHelper::Send(GameNotifyIds::REQURST_SHOP_CREATE_ORDER, int(SHOP_GIFT), row, 1, 0);
    wait();
  }
  EXPECT_TRUE(sees("That is sold out."));
  for (auto [days, stillBought] :
       {std::pair{1, List<int>{Weekly, Monthly, Once}}, {4, {Monthly, Once}}, {12, {Once}}}) {
    quit();
    sleepFor(days * 86'400);
    playAsVeteran();
    EXPECT_EQ(account()->purchaseHistoryList.map([](const auto& row) { return row->configId; }), stillBought);
  }
}

TEST_F(ShopTest, TheBlackMarketChangesItsGoodsBeforeThePlayersEyes) {
  tap(view<HomePanel>()->BtnCoinAdd);
  auto market = waitFor<ShopBlackmarketPanel>();
  EXPECT_TRUE(market->TextTime->text().starts_with("01:59"));
  for (int hours : {2, 6}) {
    int asked = timesAsked(ProtocolIds::SHOP_BLACK_MARKET_REFRESH);
    sleepFor(hours * 3600);
    EXPECT_TRUE(sees("05:59"));
    EXPECT_EQ(timesAsked(ProtocolIds::SHOP_BLACK_MARKET_REFRESH), asked + 1);
  }
  refuse(ProtocolIds::SHOP_BLACK_MARKET_REFRESH);
  int asked = timesAsked(ProtocolIds::SHOP_BLACK_MARKET_REFRESH);
  sleepFor(6 * 3600);
  EXPECT_FALSE(sees("That is not possible.")) << "he has not asked";
  EXPECT_EQ(timesAsked(ProtocolIds::SHOP_BLACK_MARKET_REFRESH), asked + 1);
}

TEST_F(ShopTest, WhoBoughtMoreUnderAnOlderLimitHasNothingLeft) {
  constexpr int ticket = 8;
  NotifyHelper::Send(GameNotifyIds::REQURST_SHOP_CREATE_ORDER, int(SHOP_BLACK_MARKET), ticket, 2, 0);
  takeRewards();
  GameConfigMgr::Instance()->FindConfigShopBlackMarket(ticket)->buyCountLimit = 1;
  tap(view<HomePanel>()->BtnCoinAdd);
  auto offer = waitFor<ShopBlackmarketPanel>()->shopCommonItems.find([](const Ref<ShopCommonItem>& each) {
    return each->id == ticket;
  });
  EXPECT_TRUE(offer->SellOut->active());
  EXPECT_EQ(offer->TextLimit->text(), "0/1");
}

TEST_F(ShopTest, NewGoodsWhoseAnswerWasLostAreNotSoldOut) {
  constexpr int energy = 7;
  int limit = GameConfigMgr::Instance()->FindConfigShopBlackMarket(energy)->buyCountLimit;
  NotifyHelper::Send(GameNotifyIds::REQURST_SHOP_CREATE_ORDER, int(SHOP_BLACK_MARKET), energy, limit, 0);
  takeRewards();
  auto goods = account()->blackMarketShopGoods;
  auto history = account()->purchaseHistoryList;
  tap(view<HomePanel>()->BtnCoinAdd);
  auto market = waitFor<ShopBlackmarketPanel>();
  auto offer = [&] {
    return market->shopCommonItems.find([](const Ref<ShopCommonItem>& each) { return each->id == energy; });
  };
  EXPECT_TRUE(offer()->SellOut->active());
  sleepFor(6 * 3600);
  EXPECT_TRUE(until([&] { return !offer()->SellOut->active(); }));

  account()->blackMarketShopGoods = goods;
  account()->purchaseHistoryList = history;
  EXPECT_TRUE(until([&] { return offer()->SellOut->active(); }));
  EXPECT_TRUE(until([&] { return !offer()->SellOut->active(); }));
}

TEST_F(ShopTest, ScriptsAskByMessage) {
  using namespace GameNotifyIds;
  for (auto [message, protocol] :
       {std::pair{REQUEST_SHOP_FULFILLED_ORDER, ProtocolIds::SHOP_FULFILLED_ORDER},
        {REQUEST_SHOP_VIP_CLAIM, ProtocolIds::VIP_DAILY_REWARD},
        {REQUEST_REFRESH_BLACK_MARKET_SHOP, ProtocolIds::SHOP_BLACK_MARKET_REFRESH},
        {REQUEST_ARENA_SHOP, ProtocolIds::SHOP_ARENA_REFRESH}}) {
    int asked = timesAsked(protocol);
    NotifyHelper::Send(message, "an order", "its receipt");
    wait();
    EXPECT_EQ(timesAsked(protocol), asked + 1);
  }
}

TEST_F(ShopTest, ScriptsSellWithTheirOwnDialog) {
  auto message = make<BuyMessage>();
  message->item = make<ConfigShopItem>();
  readInto(*message->item,
           parseJson(R"({"itemType": 2, "itemId": 11101, "saleType": 2, "salePrice": 2000000000})").value);
  message->msg = "The last ones";
  message->amountLimit = 5;
  message->amountBought = 3;
  auto bought = make<Box<int>>(0);
  message->OnBuy = {bought, [count = bought.raw()](int chosen) { count->value = chosen; }};
  NotifyHelper::Send(GameNotifyIds::SHOW_BUY_DIALOG, message);
  auto dialog = waitFor<CommonDialogContentBuy>();
  for (int i = 0; i < 3; ++i) dialog->OnAddCount();
  EXPECT_EQ(dialog->LabelPrice->text(), "4,000,000,000");
  picture("shop, dialog of scripts");
  tap(dialog->ButtonBuy);
  EXPECT_TRUE(sees(ToLang("TEXT_COIN_NOT_ENOUGH")));
  wait(3);

  message->item->salePrice = account()->coin / 2;
  tap(dialog->ButtonBuy);
  EXPECT_TRUE(closes<CommonDialogContentBuy>());
  EXPECT_EQ(bought->value, 2);
}

TEST_F(ShopTest, TheViewsOfScriptsWork) {
  auto views = mvc()->Find<IMVCViewManager>();
  views->ShowView<MallPanel>()->data = 2;
  auto mall = waitFor<MallPanel>();
  EXPECT_EQ(mall->GemIcon->node().localPosition().y, MallPanel::UpYPos);
  tap(mall->Pages[0]);
  EXPECT_EQ(mall->crtIndex, 0);
  picture("shop, older frame");
  views->CloseView(mall);

  views->ShowView<MysterShopItem>()->data = GameConfigMgr::Instance()->FindConfigShopMystery(1);
  auto card = waitFor<MysterShopItem>();
  EXPECT_EQ(card->FlagText->text(), "50%");
  tap(card->descBtn);
  wait(1);
  EXPECT_NEAR(card->Front->localEuler().y, 90, 0.1);
  tap(card->nBg);
  wait(1);
  EXPECT_NEAR(card->Front->localEuler().y, 0, 0.1);
  picture("shop, mystery card");

  views->ShowView<SpecialOfferNumItem>();
  waitFor<SpecialOfferNumItem>()->SetInitUI(3, 11105, 12345);
  EXPECT_TRUE(sees("12.34K"));

  auto stay = account()->schedules.add(make<DAOSchedule>());
  stay->type = ScheduleTypes::SCHEDULE_TYPE_BLACK_SHOP;
  stay->timeAt = ServerTimeMills() + 30 * ShopRules::dayMs;
  views->ShowView<HomeBlackMarket>();
  EXPECT_TRUE(sees("719:59"));
}

}  // namespace
}  // namespace Kiv
