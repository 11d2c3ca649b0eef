/*
 * Shows what the player lacks in one of three layouts, and offers to buy it when every entry is
 * money that has an offer. CheckUIType picks the layout, RefreshView switches the nodes to match
 * and fills one of the three cell lists, and showPrices adds up the offers for the bought layout.
 * Offers are worked out from the missing amounts each time, once for the prices and again for the
 * purchase. Taps leave the pop-up through its actions.
 */
#include "features/inventory/ShowLackPopup.h"

#include "core/AccountModel.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "features/inventory/LackRules.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

/// Gem tickets are bought like a currency.
bool isMoney(const Ref<CombineNeedItemData>& lack) {
  return lack->itemId == GameConstants::ITEM_GEM_TICKET || KindOf(*lack) == LackKind::Currency;
}

Ref<ObtainInfo> offerFor(const Ref<CombineNeedItemData>& lack) { return OfferFor(*lack, lack->missing()); }

std::string itemName(int itemId) { return ItemFace::Of(RewardCategory::ITEM, itemId, 0).name; }

std::string currencyName(Currency currency) { return ToLang(format("CURRENCY_{0}", int(currency))); }

}  // namespace

// One thing

void ShowLackItem::OnInitialize() {
  itemBox_ = FindCustom<Kiv::UI::CommonSimpleBox>("ItemAnchor/CommonSimpleBox");
  OnTap(BtnGo, {this, [this] { OnGo(shown()); }});
}

void ShowLackItem::RefreshView() {
  auto lack = shown();
  if (!lack) return;
  itemBox_->RefreshFirstCell(lack);
  // A level limit has no amount to show, so its box is left as RefreshFirstCell drew it.
  if (lack->levelLimit == LevelLimit::None) SetAmount(lack->missing());
  LabelName->setText(GetName(*lack));
}

std::string ShowLackItem::GetName(const CombineNeedItemData& lack) {
  // The item id goes first, so a record with both an item and a currency is named after the item.
  if (lack.itemId > 0) return itemName(lack.itemId);
  if (lack.resource != Currency::NONE) return currencyName(lack.resource);
  return lack.levelLimit != LevelLimit::None ? LevelName(lack.levelLimit) : "";
}

// All of them

void ShowLackPopup::OnInitialize() {
  for (auto* way : {&BtnClose, &BtnCancel}) OnTap(*way, {this, [this] { OnBack(); }});
  OnTap(BtnBuy, {this, &ShowLackPopup::OnBuyClick});
  OnTap(BtnObtain, {this, [this] { OnObtain(lacks().first()); }});
}

/// Money that is not for sale has ways of its own, as items do.
ShowLackPopup::UIType ShowLackPopup::CheckUIType(const List<Ref<CombineNeedItemData>>& lacks) {
  // One money entry without an offer fails this test and passes the next, so two currencies of
  // which one is not for sale give MultiItemAndRes.
  if (lacks.all([](auto& lack) { return isMoney(lack) && offerFor(lack); })) return UIType::MultiResource;
  if (lacks.any(isMoney)) return UIType::MultiItemAndRes;
  // A single entry without an item id, such as a level limit, still goes to the list.
  return lacks.size() == 1 && lacks[0]->itemId >= 1 ? UIType::SimpleItem : UIType::MultiItem;
}

void ShowLackPopup::RefreshView() {
  UIType type = CheckUIType(lacks());
  bool isBought = type == UIType::MultiResource, isSingle = type == UIType::SimpleItem;
  bool isList = !isBought && !isSingle;
  MultiItemLack->setActive(isList);
  MultiResourceLack->setActive(isBought);
  BtnBuy->node().setActive(isBought);
  SimpleItemLack->setActive(isSingle);
  BtnObtain->node().setActive(isSingle);
  BtnCancel->node().setActive(!isList);
  LabelTip->setText(tip(type));
  // Only rows of the list get a button of their own; a single item uses BtnObtain, and currencies
  // use BtnBuy.
  if (isList) return showRows(items_, MultiItemGroup, true);
  if (isSingle) return showRows(single_, SimpleItemAnchor, false);
  showRows(resources_, MultiResourceGroup, false);
  showPrices();
}

std::string ShowLackPopup::tip(UIType type) const {
  if (type == UIType::MultiItemAndRes) return ToLang("TEXT_SHOW_OBTAIN_RESOURCES_2");
  if (type == UIType::MultiItem) return ToLang("TEXT_SHOW_OBTAIN_ITEMS_2");
  const CombineNeedItemData& lack = *lacks().first();
  return lack.itemId > 0 ? format(ToLang("TEXT_SHOW_OBTAIN_ITEMS_1"), itemName(lack.itemId), lack.missing())
                         : ToLang("TEXT_SHOW_OBTAIN_RESOURCES_1");
}

void ShowLackPopup::showRows(Cells<ShowLackItem>& cells, const Ref<Node>& place, bool withWay) {
  cells.Fill(*this, GetDependency("UI/Common/ShowLackItem"), place, lacks());
  for (auto& row : cells.all()) {
    row->OnGo = OnObtain;
    row->ShowBtn(withWay);
  }
}

// Buying

/// One total stands beside the sign of its currency; several are written out. What the player cannot pay is
/// red.
void ShowLackPopup::showPrices() {
  // Needs the rows of resources_ to be filled already, in the order of the offers. Each offer is
  // used unchecked, as CheckUIType chose this layout only after finding one for every entry.
  auto offers = lacks().map(offerFor);
  Map<Currency, int64_t> totals;
  for (int i = 0; i < offers.size(); ++i) {
    const ObtainInfo& offer = *offers[i];
    // The row shows what the purchase brings, not what is missing: 3 times an offer of 100 shows
    // 300.
    resources_[i]->SetAmount(saturated<int>(double(offer.repeat) * offer.itemNum));
    // The price is widened first so that the product is made in 64 bits. Offers of 100 and 50 in
    // one currency end as a single total of 150.
    totals.set(
        offer.saleType, totals.find(offer.saleType).orElse(0) + int64_t(offer.salePrice) * offer.repeat);
  }
  bool isOne = totals.size() == 1;
  auto account = mvc->Find<AccountModel>();
  List<std::string> parts;
  for (auto& [currency, total] : totals) {
    std::string price = std::to_string(total) + (isOne ? "" : " " + currencyName(currency));
    parts.add(RedUnless(account->FindCurrencyAmount(currency) >= total, price));
  }
  LabelPay->setText(join(parts, " + "));
  ImgCurrency->node().setActive(isOne);
  // Clips count from 0, so the currency numbered 3 takes clip 2.
  ImgCurrency->ChangeClipByIndex(int(offers.first()->saleType) - 1);
}

void ShowLackPopup::OnBuyClick() {
  // The three lists run side by side: entry i of each belongs to the same offer.
  auto offers = lacks().map(offerFor);
  OnBuy(
      offers.map([](auto& offer) { return offer->id; }), offers.map([](auto& offer) { return offer->order; }),
      offers.map([](auto& offer) { return offer->repeat; }));
}

}  // namespace Kiv::UI
