/*
 * Carries shop requests to the server and writes what comes back into the account. Chunks arrive
 * through Sync, which replaces the black market goods or the purchase history and then notifies
 * the shop's views. An order takes two requests: creating it yields an id, and fulfilling it
 * delivers the goods. Ids being fulfilled are held both in OpenOrders and in underWay_, so that a
 * lost answer can be followed up without sending the same order twice at once.
 */
#include "features/shop/MallModel.h"

#include "config/GameConfigMgr.h"
#include "features/shop/OpenOrders.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/Demand.h"

namespace Kiv::Models {

using namespace GameNotifyIds;
using enum ChunkType;

namespace {

// The goods on offer. What was bought there comes in CHUNK_TYPE_SHOP_BLACK_MARKET, which is listed
// below with the other histories.
constexpr ChunkType blackMarketGoods = CHUNK_TYPE_SHOP_SPECIALITEMS;

// Syncable and Sync both go by this table: a history chunk without a row here is neither accepted
// nor read.
constexpr std::pair<ChunkType, ShopTypeNew> histories[] = {
    {CHUNK_TYPE_SHOP_BLACK_MARKET, ShopTypeNew::SHOP_BLACK_MARKET},
    {CHUNK_TYPE_SHOP_ARENA, ShopTypeNew::SHOP_ARENA},
    {CHUNK_TYPE_SHOP_GUILD, ShopTypeNew::SHOP_GUILD},
    {CHUNK_TYPE_SHOP_EXCHANGE, ShopTypeNew::SHOP_EXCHANGE},
    {CHUNK_TYPE_SHOP_RECHARGE, ShopTypeNew::SHOP_RECHARGE},
    {CHUNK_TYPE_SHOP_GIFT, ShopTypeNew::SHOP_GIFT},
    {CHUNK_TYPE_SHOP_ACTIVITY, ShopTypeNew::SHOP_ACTIVITY},
    {CHUNK_TYPE_SHOP_VIP, ShopTypeNew::SHOP_VIP},
    {CHUNK_TYPE_SHOP_PAGODA, ShopTypeNew::SHOP_PAGODA},
    {CHUNK_TYPE_SHOP_WISHING, ShopTypeNew::SHOP_WISHING}};

ShopTypeNew shopOf(ChunkType type) {
  for (auto [chunk, shop] : histories)
    if (chunk == type) return shop;
  return ShopTypeNew::NONE;
}

}  // namespace

void MallModel::OnRegistered() {
  NetworkModel::OnRegistered();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(REQUEST_REFRESH_BLACK_MARKET_SHOP, {this, &MallModel::RequestRefreshBlackMarketShop})
      .AddNotify(REQUEST_ARENA_SHOP, {this, &MallModel::RequestArenaShop})
      .AddNotify(REQURST_SHOP_CREATE_ORDER, {this, &MallModel::RequestCreateOrder})
      .AddNotify(REQUEST_SHOP_FULFILLED_ORDER, {this, &MallModel::RequestFulfilledOrder})
      .AddNotify(REQUEST_SHOP_VIP_CLAIM, {this, &MallModel::RequestVipClaim})
      .AddNotify(C2S_OBTAIN_BUY, {this, &MallModel::RequestObtainBuy});
  // The player has not asked for these, so he does not hear when they fail.
  RegisterErrorHandler(ProtocolIds::SHOP_BLACK_MARKET_REFRESH, {this, &MallModel::OnBlackMarketError});
  RegisterErrorHandler(ProtocolIds::SHOP_ARENA_REFRESH, {this, &MallModel::OnArenaShopError});
  RegisterErrorHandler(
      ProtocolIds::REQUEST_CLIMBING_TOWER_SHOP_REFRESH, {this, &MallModel::OnPagodaShopError});
}

void MallModel::OnRemoved() {
  // Id and method must match those given in OnRegistered.
  RemoveErrorHandler(ProtocolIds::SHOP_BLACK_MARKET_REFRESH, {this, &MallModel::OnBlackMarketError});
  RemoveErrorHandler(ProtocolIds::SHOP_ARENA_REFRESH, {this, &MallModel::OnArenaShopError});
  RemoveErrorHandler(ProtocolIds::REQUEST_CLIMBING_TOWER_SHOP_REFRESH, {this, &MallModel::OnPagodaShopError});
  NetworkModel::OnRemoved();
}

// Keeping up with the server

bool MallModel::Syncable(ChunkType type) {
  return type == blackMarketGoods || shopOf(type) != ShopTypeNew::NONE;
}

/// The chunk of any shop carries the history of all of them.
void MallModel::Sync(const ChunkNode& chunk) {
  // This chunk has no row in histories, so the method returns at the NONE check without a message.
  // The black market page notices the new goods by their changed refreshTime.
  if (chunk.chunk == blackMarketGoods)
    accountModel->GameAccount->blackMarketShopGoods = read<List<Ref<BlackMarketShopGood>>>(chunk.data);
  ShopTypeNew shop = shopOf(chunk.chunk);
  if (shop == ShopTypeNew::NONE) return;
  // The counter is set before the message goes out, so that a listener who asks for RedDotCount
  // already gets the new sum.
  if (SetNews(shop, 1)) notifier->SendNotify(REDDOT_SHOP, FunctionID::FUNCTION_ID_SHOP);
  // The history has to be replaced before REFRESH_SHOP_SUB_PANEL, because the pages work out what
  // is sold out from it while they redraw.
  accountModel->GameAccount->purchaseHistoryList = read<List<Ref<PurchaseHistory>>>(chunk.data);
  notifier->SendNotify(REFRESH_SHOP_SUB_PANEL, shop);
}

// Red dots

bool MallModel::SetNews(ShopTypeNew shop, int count) {
  if (shop == ShopTypeNew::SHOP_BLACK_MARKET) BlackMarketRedDotCount = count;
  if (shop == ShopTypeNew::SHOP_ARENA) ArenaRedDotCount = count;
  return shop == ShopTypeNew::SHOP_BLACK_MARKET || shop == ShopTypeNew::SHOP_ARENA;
}

int MallModel::RedDotCount() {
  // Counted afresh on each call, as gifts and the VIP reward change without touching the counters.
  GetRedDotCount();
  return redDotCount;
}

void MallModel::GetRedDotCount() {
  // Each part adds at most 1 as long as the counters hold 0 or 1: three free gifts, a waiting VIP
  // reward and arena news give 1 + 1 + 0 + 1 = 3.
  redDotCount = int(IshaveFreeGiftItem()) + int(VipRewardWaits()) + BlackMarketRedDotCount + ArenaRedDotCount;
}

bool MallModel::VipRewardWaits() const {
  auto today = accountModel->GameAccount->dayFlags;
  // The day's flags may be absent, which counts as no reward.
  return accountModel->IsVip() && today && today->vipDailyReward;
}

bool MallModel::IshaveFreeGiftItem() const {
  return GameConfigMgr::Instance()->config()->ShopGift.values().any([this](const Ref<ConfigShopGift>& gift) {
    // A free gift counts as taken once the history has an entry for it, so the dot goes out when
    // the history is renewed.
    return gift->cost == 0 && !accountModel->FindPurchaseHistoryItem(gift->id, int(ShopTypeNew::SHOP_GIFT));
  });
}

// Orders

void MallModel::CreateOrder(ShopTypeNew shop, int productId, int count) {
  constexpr int noStore = 0;
  Post(ProtocolIds::SHOP_CREATE_ORDER,
       {"shopType", int(shop), "productId", productId, "number", count, "platform", noStore},
       {this, &MallModel::RelyCreateOrder});
}

void MallModel::RequestCreateOrder(NotifyArg& arg) {
  Relay(arg, ProtocolIds::SHOP_CREATE_ORDER, {"shopType", "productId", "number", "platform"},
        {this, &MallModel::RelyCreateOrder});
}

void MallModel::RelyCreateOrder(const JsonValue& reply) {
  Demand(reply, "orderId");
  // Boxed to travel as a message argument. NewMallController unpacks the same type in replyOf.
  notifier->SendNotify(RELY_SHOP_CREATE_ORDER, make<Box<JsonValue>>(reply));
}

void MallModel::FulfilOrder(const std::string& orderId, const std::string& purchase) {
  // Noted before the request leaves, so the order is already on record if the answer gets lost.
  // The entry in underWay_ keeps FulfilOpenOrders from sending it a second time meanwhile.
  OpenOrders::Add(orderId);
  underWay_.add(orderId);
  Post(ProtocolIds::SHOP_FULFILLED_ORDER, {"orderId", orderId, "purchaseData", purchase},
       {this, &MallModel::RelyFulfilledOrder},
       {this, [this, orderId](RequestEnd end) { onFulfilmentEnded(orderId, end); }});
}

/// Without an answer the network sends it again.
void MallModel::onFulfilmentEnded(const std::string& orderId, RequestEnd end) {
  // The order then stays in both lists, and FulfilOpenOrders passes it over. Any other end frees
  // the id here and hands the outcome to OpenOrders.
  if (end == RequestEnd::NoAnswer) return;
  underWay_.remove(orderId);
  OpenOrders::End(orderId, end);
}

void MallModel::RequestFulfilledOrder(NotifyArg& arg) {
  FulfilOrder(arg.As<std::string>(0), arg.As<std::string>(1));
}

void MallModel::RelyFulfilledOrder(const JsonValue& reply) {
  // The shop controller picks its feedback by this field.
  Demand(reply, "shopType");
  notifier->SendNotify(RELY_SHOP_FULFILLED_ORDER, make<Box<JsonValue>>(reply));
}

void MallModel::FulfilOpenOrders() {
  // With A and B open and A under way, only B is sent. No purchase data goes along.
  for (const std::string& orderId : OpenOrders::All())
    if (!underWay_.contains(orderId)) FulfilOrder(orderId);
}

// Other requests

void MallModel::RequestVipClaim() {
  Post(ProtocolIds::VIP_DAILY_REWARD, {}, {this, &MallModel::RelyVipClaim});
}

void MallModel::RelyVipClaim(const JsonValue& reply) {
  notifier->SendNotify(RELY_SHOP_VIP_CLAIM, make<Box<JsonValue>>(reply));
}

void MallModel::RequestObtainBuy(NotifyArg& arg) {
  Relay(arg, ProtocolIds::OBTAIN_BUY, {"ids", "orders", "counts"});
}

}  // namespace Kiv::Models
