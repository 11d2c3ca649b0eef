#pragma once
#include "core/AccountModel.h"
#include "features/shop/shared/ShopTypes.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

/// The shop's side of the server: orders, the history of purchases and the goods of the black market, both of
/// which stand in the account, and the shop's red dots.
class MallModel : public NetworkModel, public ISyncModel {
 public:
  int BlackMarketRedDotCount = 0, ArenaRedDotCount = 0;  ///< 1 while the shop has news; its tab clears it

  /// Sets the counter of a shop; false for one that has none.
  bool SetNews(ShopTypeNew shop, int count);
  int RedDotCount();
  void RedDotCount(int value) { redDotCount = value; }
  void GetRedDotCount();
  bool IshaveFreeGiftItem() const;
  bool VipRewardWaits() const;  ///< today's

  // Each answer is posted to all who listen: RELY_SHOP_CREATE_ORDER, RELY_SHOP_FULFILLED_ORDER and
  // RELY_SHOP_VIP_CLAIM.
  void CreateOrder(ShopTypeNew shop, int productId, int count);
  void FulfilOrder(const std::string& orderId, const std::string& purchase = {});
  /// Sends those again whose answer was lost.
  void FulfilOpenOrders();
  void RequestVipClaim();
  void RequestRefreshBlackMarketShop() { Post(ProtocolIds::SHOP_BLACK_MARKET_REFRESH); }
  void RequestArenaShop() { Post(ProtocolIds::SHOP_ARENA_REFRESH); }

  // As messages ask for it
  void RequestCreateOrder(NotifyArg& arg);
  void RequestFulfilledOrder(NotifyArg& arg);
  void RequestObtainBuy(NotifyArg& arg);

  bool Syncable(ChunkType type) override;
  void Sync(const ChunkNode& chunk) override;
  void Renew(const ChunkNode&) override { RequestRefreshBlackMarketShop(); }  // brings all purchases, too

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  void RelyCreateOrder(const JsonValue& reply);
  void RelyFulfilledOrder(const JsonValue& reply);
  void onFulfilmentEnded(const std::string& orderId, RequestEnd end);
  void RelyVipClaim(const JsonValue& reply);

  void OnBlackMarketError() { logInfo("黑市商人商店刷新失败！"); }
  void OnArenaShopError() { logInfo("竞技场商店刷新失败！"); }
  void OnPagodaShopError() { logInfo("爬塔商店刷新失败！"); }

  Ref<AccountModel> accountModel;
  int redDotCount = 0;
  List<std::string> underWay_;  // orders whose fulfilment goes on by itself
};

}  // namespace Kiv::Models
