#pragma once
#include "config/Enums.h"
#include "core/AccountModel.h"

namespace Kiv::Models {

/// A draw or the use of a voucher was refused, or got no answer.
inline constexpr NotifyId WISHING_REQUEST_FAILED{"WISHING_REQUEST_FAILED"};

/// Sends draws and vouchers to the server, and knows which draws are free.
class WishingLotteryModel : public NetworkModel, public ISyncModel {
 public:
  bool CoinLotteryIsFree() const;
  bool GemLotteryIsFree() const;
  /// From when a single draw with coins or gem tickets is free; milliseconds since 1970.
  int64_t FreeTime(WishingLotteryType kind) const;

  int RedDotCount();
  void RedDotCount(int value) { redDotCount = value; }
  void UpdateRedDotCount() { redDotCount = int(CoinLotteryIsFree()) + int(GemLotteryIsFree()); }

  void RequestWishingLottery(NotifyArg& arg);
  void RequestUseItem(NotifyArg& arg);

  // Places for scripts: the free times come with the account's flags.
  bool Syncable(ChunkType) override { return true; }
  void Sync(const ChunkNode&) override {}

 protected:
  void OnRegistered() override;

 private:
  void RelyWishingLottery(const JsonValue& reply);
  void RelyUseItem(const JsonValue& reply);
  void OnRequestEnded(RequestEnd end);

  Ref<AccountModel> accountModel;
  int redDotCount = 0;
};

}  // namespace Kiv::Models
