#include "features/shop/CommonDialogContentBuy.h"

#include "assets/Addresses.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "features/shop/ShopRules.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::UI::CommonDialogContentBuy, (engine::View),
             (config, content, currency, price, buyCount, AmountBought, AmountLimit))
ENGINE_CLASS(Kiv::Controllers::BuyMessage, (), (msg, item, amountLimit, amountBought))
ENGINE_CLASS(Kiv::Controllers::QuickBuyMessage, (), (type, msg, level))

namespace Kiv::UI {

void CommonDialogContentBuy::OnInitialize() {
  ButtonExtentions::AddClick(ButtonClose, {this, [this] { OnCancel(); }});
  ButtonExtentions::AddClick(ButtonBuy, {this, [this] { OnBuy(buyCount); }});
  ButtonExtentions::AddClick(ButtonAdd, {this, &CommonDialogContentBuy::OnAddCount});
  ButtonExtentions::AddClick(ButtonRemove, {this, &CommonDialogContentBuy::OnRemoveCount});
  item = InstantiateViewComponent<CommonItemBox>(GetDependency(Addresses::CommonItemBox), ItemAnchor);
  Rect::of(item->node()).setSize({128, 128});
}

void CommonDialogContentBuy::OnAddCount() {
  if (AmountLimit > 0 && buyCount >= AmountLimit - AmountBought) return;
  ++buyCount;
  Refresh();
}

void CommonDialogContentBuy::OnRemoveCount() {
  if (buyCount <= 1) return;
  --buyCount;
  Refresh();
}

void CommonDialogContentBuy::RefreshView() {
  if (!config) return;
  showGoods();
  LabelAmount->setText(std::to_string(buyCount));
  LabelMsg->setText(content);
  LabelPrice->setText(format("{0:N0}", int64_t(buyCount) * price));
  ImageCurrency->ChangeClipByIndex(int(currency) - 1);
  LabelLimit->setText(AmountLimit > 0 ? format("Buy limit:{0}/{1}", AmountBought, AmountLimit) : "");
}

void CommonDialogContentBuy::showGoods() {
  ItemFace face = ItemFace::Of(config->itemType, config->itemId, 0);
  if (face.kind == ItemFace::Kind::Nothing) return;
  LabelName->setText(
      face.kind == ItemFace::Kind::Currency ? ToLang(format("NAME_CURRENCY_{0}", face.id)) : face.name);
  item->SetData(make<AwardInfo>(config->itemType, config->itemId, 0));
  item->Refresh();
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

using Self = CommonDialogContentBuyController;

namespace {

/// Null for what the dialog does not take.
const char* shortageText(Currency currency) {
  switch (currency) {
    case Currency::GEM:
      return "TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH";
    case Currency::COIN:
      return "TEXT_COIN_NOT_ENOUGH";
    case Currency::MEDAL:
      return "TEXT_MEDAL_NOT_ENOUGH";
    default:
      return nullptr;
  }
}

}  // namespace

void CommonDialogContentBuyController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SHOW_BUY_DIALOG, {this, &Self::ShowBuyDialog})
      .AddNotify(GameNotifyIds::SHOW_QUICK_BUY_DIALOG, {this, &Self::ShowQuickBuy});
}

void CommonDialogContentBuyController::ShowBuyDialog(NotifyArg& arg) {
  auto message = arg.As<Ref<BuyMessage>>();
  if (!message || !message->item) throw Failure("the buy dialog needs a BuyMessage with goods");
  viewManager->ShowOnce<CommonDialogContentBuy>()->onStart = {
      this, [this, message](CommonDialogContentBuy& dialog) { wire(dialog, message); }};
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
  const char* shortage = shortageText(message.item->saleType);
  if (!shortage) return;
  int64_t total = int64_t(count) * message.item->salePrice;
  if (*ShopRules::Balance(*mvc.lock(), int(message.item->saleType)) < total) return Ask::Tell(shortage);
  viewManager->CloseView<CommonDialogContentBuy>();
  message.OnBuy(count);
}

}  // namespace Kiv::Controllers
