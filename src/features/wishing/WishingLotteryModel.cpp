#include "features/wishing/WishingLotteryModel.h"

#include "framework/messages/GameNotifyIds.h"
#include "framework/ServerClock.h"
#include "net/Demand.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using Self = WishingLotteryModel;

void WishingLotteryModel::OnRegistered() {
  NetworkModel::OnRegistered();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(GameNotifyIds::REQUEST_WISHING_LOTTERY, {this, &Self::RequestWishingLottery})
      .AddNotify(GameNotifyIds::REQUEST_WISHING_USE_ITEM, {this, &Self::RequestUseItem});
}

// Free draws

int64_t WishingLotteryModel::FreeTime(WishingLotteryType kind) const {
  auto flags = accountModel->GameAccount->flags;
  if (!flags) return 0;
  return kind == WishingLotteryType::COIN ? flags->lotteryCoinFreeTime : flags->lotteryGemFreeTime;
}

bool WishingLotteryModel::CoinLotteryIsFree() const {
  return ServerTimeMills() >= FreeTime(WishingLotteryType::COIN);
}

bool WishingLotteryModel::GemLotteryIsFree() const {
  return ServerTimeMills() >= FreeTime(WishingLotteryType::GEM_TICKET);
}

int WishingLotteryModel::RedDotCount() {
  UpdateRedDotCount();
  return redDotCount;
}

// Requests

void WishingLotteryModel::RequestWishingLottery(NotifyArg& arg) {
  Post(ProtocolIds::EQUIP_EXTRACT, {"lotteryType", arg.As<int>(0), "times", arg.As<int>(1)},
       {this, &Self::RelyWishingLottery}, {this, &Self::OnRequestEnded});
}

void WishingLotteryModel::RelyWishingLottery(const JsonValue& reply) {
  Demand(reply, "awardItemList");
  notifier->SendNotify(GameNotifyIds::RELY_WISHING_LOTTERY, make<Box<JsonValue>>(reply));
  notifier->SendNotify(GameNotifyIds::REFRESH_REDDOT, int(BUILD_CATEGORY::ALTAR));
}

void WishingLotteryModel::RequestUseItem(NotifyArg& arg) {
  Post(ProtocolIds::USE_ITEM,
       {"id", arg.As<std::string>(0), "amount", arg.As<int>(1), "index", arg.As<std::string>(2)},
       {this, &Self::RelyUseItem}, {this, &Self::OnRequestEnded});
}

void WishingLotteryModel::RelyUseItem(const JsonValue& reply) {
  notifier->SendNotify(GameNotifyIds::RELY_WISHING_USE_ITEM, make<Box<JsonValue>>(reply));
}

void WishingLotteryModel::OnRequestEnded(RequestEnd end) {
  if (end != RequestEnd::Success) notifier->SendNotify(WISHING_REQUEST_FAILED);
}

}  // namespace Kiv::Models
