/*
 * Shows the goods, count and total price of one purchase and lets the player step the count before
 * buying. Buttons change buyCount and redraw, while buying and cancelling leave through the OnBuy
 * and OnCancel actions that the opener assigns, as it does config, price and limits.
 */
#include "features/shop/CommonDialogContentBuy.h"

#include "assets/Addresses.h"
#include "core/ClassExtentions.h"
#include "core/Rewards.h"

namespace Kiv::UI {

void CommonDialogContentBuy::OnInitialize() {
  // Close and buy go through lambdas, so OnCancel, OnBuy and buyCount are read at the tap and may
  // be set after this runs.
  OnTap(ButtonClose, {this, [this] { OnCancel(); }});
  OnTap(ButtonBuy, {this, [this] { OnBuy(buyCount); }});
  OnTap(ButtonAdd, {this, &CommonDialogContentBuy::OnAddCount});
  OnTap(ButtonRemove, {this, &CommonDialogContentBuy::OnRemoveCount});
  item = InstantiateViewComponent<CommonItemBox>(GetDependency(Addresses::CommonItemBox), ItemAnchor);
  Rect::of(item->node()).setSize({128, 128});
}

void CommonDialogContentBuy::OnAddCount() {
  // With a limit of 5 and 3 bought, the count stops at 2.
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
  // Widened before multiplying, so a large total does not overflow int.
  LabelPrice->setText(format("{0:N0}", int64_t(buyCount) * price));
  // Clips count from 0, currencies here from 1.
  ImageCurrency->ChangeClipByIndex(int(currency) - 1);
  LabelLimit->setText(AmountLimit > 0 ? format(ToLang("Buy limit:{0}/{1}"), AmountBought, AmountLimit) : "");
}

void CommonDialogContentBuy::showGoods() {
  ItemFace face = ItemFace::Of(config->itemType, config->itemId, 0);
  if (face.kind == ItemFace::Kind::Nothing) return;
  LabelName->setText(face.title());
  item->SetData(make<AwardInfo>(config->itemType, config->itemId, 0));
  item->Refresh();
}

}  // namespace Kiv::UI
