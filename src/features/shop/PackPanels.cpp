/*
 * Fills the two shop pages that sell a single pack, an activity pack or a wishing pack. Refresh
 * looks up the pack's row by the id in shown(), and goods() and the steps after it read that row,
 * so the lookup comes first. Both pages share showOffer for title, prices and limit; the activity
 * page also lays out the rewards, the first as the main one and the others in boxes kept between
 * refreshes. A tap on the buy button builds the goods anew and orders one.
 */
#include "features/shop/PackPanels.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"

namespace Kiv::UI {

namespace {

/// Title, prices and limit. What was sold out says so, and its page stays: a player who taps on would buy the
/// next pack.
void showOffer(UI::View::UIShopPackPanel& page, const ShopGoods& goods, const std::string& bonus,
               const AccountModel& account) {
  PurchaseLimit limit = goods.limit(account);
  page.TextTitleName->setText(goods.name);
  page.TextDesc1->setText(bonus + "%");
  ShownPrice{page.TextBuy, page.ImagePice}.show(*page.mvc.lock(), goods);
  ShownPrice{page.TextCostOffPice, page.ImgCostOffPice}.showSign(goods);
  page.TextCostOffPice->setText(numberText(goods.cost));
  // A cutOff of 1 hides this second price. Its currency sign sits under the same text node in the
  // layout and goes with it.
  page.TextCostOffPice->node().setActive(goods.cutOff != 1 && !limit.isSoldOut());
  page.TextLimit->setText(goods.limitText(account));
  page.LimitTimes->setActive(limit.isLimited() && !limit.isSoldOut());
  page.BuyButton->setInteractable(!limit.isSoldOut());
  page.ImagePice->node().setActive(!limit.isSoldOut());
  // Has to come after ShownPrice, which is given the same text and would write the price over
  // these words.
  if (limit.isSoldOut()) page.TextBuy->setText(ToLang("SHOP_SOLD_OUT"));
}

}  // namespace

// An activity pack

void ShopActivityPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  OnTap(BuyButton, {this, [this] { goods().orderOne(OnBuy); }});
  OnTap(ImgEquip, {this, &ShopActivityPanel::ShowMainImageDesc});
}

void ShopActivityPanel::Refresh() {
  configShopActivity = GameConfigMgr::Instance()->FindConfigShopActivity(shown());
  // label() skips a reward without a face, so texts left from the pack shown before are wiped
  // first.
  for (const Ref<Text>& each : ItemLables) each->setText("");
  InitMainGift();
  InitGetItem();
  InitUI();
  ShowPicture(Bg, "Background/superValue");
}

void ShopActivityPanel::InitMainGift() {
  constexpr int packIcon = 100000, litStars = 2;
  rewardItem = goods().items.first();
  ItemFace face = ItemFace::Of(rewardItem);
  bool isEquipment = face.kind == ItemFace::Kind::Equipment;
  bool hasQuality = isEquipment || face.kind == ItemFace::Kind::Item;
  // Stands before the early return so that the stars also go out when the reward has no face.
  for (int i = 0; i < Star.size(); ++i) Star[i]->node().setActive(hasQuality && i < litStars);
  if (face.kind == ItemFace::Kind::Nothing) return;

  ShowPicture(ImgEquip, IconAddress(packIcon));
  TextNum->setText(std::to_string(rewardItem->rewardAmount));
  TextNum->node().setActive(!isEquipment && rewardItem->rewardAmount > 1);
  label(0, rewardItem);
  if (!hasQuality) return;
  ImageItemBg->ChangeClipByIndex(face.background);
  MainBox->ChangeClipByIndex(face.frame);
}

void ShopActivityPanel::InitGetItem() {
  auto entries = goods().items;
  for (int place = 1; place < entries.size(); ++place) {
    // Boxes are made once and reused. Four entries make three boxes, under Pos1 to Pos3; a later
    // pack of three entries fills two, and the last loop turns the third off because 2 + 1 < 3
    // fails.
    if (rewards.size() < place)
      rewards.add(InstantiateViewComponent<CommonRewardItemBox>(
          GetDependency("UI/Common/CommonRewardItemBox"), Items->child(format("Pos{0}", place))));
    auto cell = rewards[place - 1];
    cell->SetData(entries[place]);
    cell->Refresh();
    cell->TxtItemName->node().setActive(false);
    label(place, entries[place]);
  }
  for (int i = 0; i < rewards.size(); ++i) rewards[i]->SetActive(i + 1 < entries.size());
}

// Place 0 is the main reward, 1 and up are the others; a place beyond the labels of the layout is
// skipped.
void ShopActivityPanel::label(int place, const Ref<RewardItem>& reward) {
  ItemFace face = ItemFace::Of(reward);
  if (face.kind != ItemFace::Kind::Nothing && place < ItemLables.size())
    ItemLables[place]->setText(format("{0} +{1}", face.name, reward->rewardAmount));
}

void ShopActivityPanel::InitUI() { showOffer(*this, goods(), configShopActivity->bonus, *accountModel); }

void ShopActivityPanel::ShowMainImageDesc() {
  ShowTipsData::For(ShowTipType::Item, rewardItem, ImgEquip)->Post();
}

// A wishing pack

void ShopWishingGiftPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  OnTap(BuyButton, {this, [this] { goods().orderOne(OnBuy); }});
  ShowPicture(Bg, "Background/shop_drawpackage");
}

void ShopWishingGiftPanel::Refresh() {
  configShopWishing = GameConfigMgr::Instance()->FindConfigShopWishing(shown());
  InitUI();
}

void ShopWishingGiftPanel::InitUI() {
  showOffer(*this, goods(), configShopWishing->bonus, *accountModel);
  TextNum->setText(format("x{0}", configShopWishing->items.first()->itemNum));
}

}  // namespace Kiv::UI
