/*
 * Turns a SHOW_BUY_DIALOG message into an open dialog and checks the balance when the player
 * confirms. The message stays captured in the dialog's OnBuy, and its own OnBuy runs only after
 * the check has passed, so the sender does the actual purchase.
 */
#include "features/shop/CommonDialogContentBuyController.h"

#include "engine/core/class_tables.h"
#include "features/shop/ShopRules.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::Controllers::BuyMessage, (), (msg, item, amountLimit, amountBought))
ENGINE_CLASS(Kiv::Controllers::QuickBuyMessage, (), (type, msg, level))

namespace Kiv::Controllers {

using Self = CommonDialogContentBuyController;

void CommonDialogContentBuyController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SHOW_BUY_DIALOG, {this, &Self::ShowBuyDialog})
      .AddNotify(GameNotifyIds::SHOW_QUICK_BUY_DIALOG, {this, &Self::ShowQuickBuy});
}

void CommonDialogContentBuyController::ShowBuyDialog(NotifyArg& arg) {
  auto message = arg.As<Ref<BuyMessage>>();
  // The goods must be present, since wire reads currency and price from them.
  if (!message || !message->item) throw Failure("the buy dialog needs a BuyMessage with goods");
  auto request = viewManager->ShowOnce<CommonDialogContentBuy>();
  // Capturing the Ref keeps the message alive until the dialog starts, after this call has
  // returned.
  request->onStart = {this, [this, message](CommonDialogContentBuy& dialog) { wire(dialog, message); }};
}

void CommonDialogContentBuyController::ShowQuickBuy(NotifyArg&) {
  throw Failure("此功能废弃。?快速购买是否有新的实现");
}

void CommonDialogContentBuyController::wire(CommonDialogContentBuy& dialog, const Ref<BuyMessage>& message) {
  dialog.config = message->item;
  dialog.content = message->msg;
  dialog.currency = message->item->saleType;
  dialog.price = message->item->salePrice;
  dialog.AmountBought = message->amountBought;
  dialog.AmountLimit = message->amountLimit;
  dialog.OnBuy = {this, [this, message](int count) { buy(*message, count); }};
  dialog.OnCancel = {this, [this] { viewManager->CloseView<CommonDialogContentBuy>(); }};
}

void CommonDialogContentBuyController::buy(const BuyMessage& message, int count) {
  const char* shortage = ShortageText(message.item->saleType);
  // A currency without a shortage text ends here, with nothing bought and the dialog still open.
  if (!shortage) return;
  // 64 bits, since 50 pieces at 50,000,000 make 2,500,000,000, more than an int holds. A balance
  // equal to the total is enough.
  int64_t total = int64_t(count) * message.item->salePrice;
  if (*ShopRules::Balance(*mvc.lock(), int(message.item->saleType)) < total) return Ask::Tell(shortage);
  viewManager->CloseView<CommonDialogContentBuy>();
  message.OnBuy(count);
}

}  // namespace Kiv::Controllers
