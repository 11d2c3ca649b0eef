/*
 * Ties the parts of shop screens to typed members and holds no logic of its own. Child members are
 * built from their owner and a path, so the path, not the member's name, decides which part of the
 * layout is meant. A part that is moved or renamed in the layout needs its path changed here too.
 * Some cells derive from IUIScrollItem, while the other types are plain GameViews.
 */
#pragma once
#include "ui/common.h"

// Bindings that only scripts use: older shops, and those of mysteries, treasures and special offers.

namespace UI::View {

struct UIQuickShopItem : GameView {
  Child<Image> Bg{this, "*/Bg"};
  Child<UIImageClip> IconCurrency{this, "*/IconCurrency"};
  Child<Text> LabelPrice{this, "*/LabelPrice"};
  Child<Text> LabelName{this, "*/LabelName"};
  Child<Node> Anchor{this, "*/Anchor"};
  Child<Image> ImageActive{this, "*/ImageActive"};
};

struct UIQuickShopPopUp : GameView {
  Child<Button> BtnGiveUp{this, "*/BtnGiveUp"};
  Child<Button> BtnBuy{this, "*/BtnBuy"};
  Child<Node> Content{this, "*/Content"};
};

// TextAvaliability is looked up beneath the Avaliability image, so the two have to stay parent and
// child in the layout.
struct UIBlackShopItem : IUIScrollItem {
  Child<Node> Anchor{this, "*/Anchor"};
  Child<Text> LabelName{this, "*/LabelName"};
  Child<Image> Avaliability{this, "*/Avaliability"};
  Child<Text> TextAvaliability{this, "*/Avaliability/TextAvaliability"};
  Child<UIImageClip> SaleIcon{this, "*/SaleIcon"};
  Child<Text> OriPrice{this, "*/OriPrice"};
  Child<Text> Price{this, "*/Price"};
};

struct UIBlackShopPanel : GameView {
  Child<Image> Bg{this, "*/Bg"};
  Child<Button> BtnBack{this, "*/BtnBack"};
  Child<Image> title{this, "*/title"};
  Child<LumoSDK::UI::UIScroller> UIScroller{this, "*/UIScroller"};
};

// Bundle, Refresh and Leave are only steps in the paths here. No member holds these groups, so
// each of their parts is reached by itself.
struct UIBlackShopPopup : GameView {
  Child<Button> BtnBack{this, "*/BtnBack"};
  Child<LumoSDK::UI::UIScroller> UIScroller{this, "*/UIScroller"};
  Child<Text> BundleName{this, "*/Bundle/BundleName"};
  Child<Node> BundleAnchor{this, "*/Bundle/BundleAnchor"};
  Child<Text> BundleAvaliability{this, "*/Bundle/BundleAvaliability"};
  Child<UIImageClip> BundleSaleIcon{this, "*/Bundle/BundleSaleIcon"};
  Child<Text> BundleOriPrice{this, "*/Bundle/BundleOriPrice"};
  Child<Text> BundlePrice{this, "*/Bundle/BundlePrice"};
  Child<Text> TextTime{this, "*/Refresh/TextTime"};
  Child<Button> ButtonRefresh{this, "*/Refresh/ButtonRefresh"};
  Child<Text> TextGem{this, "*/Refresh/TextGem"};
  Child<Text> LeaveTime{this, "*/Leave/LeaveTime"};
};

// The four stores are bound as images; only BtnBack is a button. GuildLock lies beneath
// GuildStore, the only store with a part of its own here.
struct UIMall : GameView {
  Child<Image> Bg{this, "*/Bg"};
  Child<Image> ItemStore{this, "*/ItemStore"};
  Child<Image> ArenaStore{this, "*/ArenaStore"};
  Child<Image> RechargeStore{this, "*/RechargeStore"};
  Child<Image> GuildStore{this, "*/GuildStore"};
  Child<Image> GuildLock{this, "*/GuildStore/GuildLock"};
  Child<Button> BtnBack{this, "*/BtnBack"};
};

struct UIMysterShopPanel : GameView {
  Child<Text> TimeText{this, "TimeText"};
  Child<Button> RefreshBtn{this, "RefreshBtn"};
  Child<Text> RefreshPrice{this, "RefreshPrice"};
  Child<UIImageClip> RefreshType{this, "RefreshType"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

// GetGemNum lies beneath the currency picture, while priceText and priceIcon share priceBg, which
// has no member.
struct UITreasureShopItem : IUIScrollItem {
  Child<UIImageClip> bg{this, "bg"};
  Child<Text> Name{this, "Name"};
  Child<Text> FlagText{this, "flag/FlagText"};
  Child<UIImageClip> GetCurrentyType{this, "GetCurrentyType"};
  Child<Text> GetGemNum{this, "GetCurrentyType/GetGemNum"};
  Child<Image> Icon{this, "Icon"};
  Child<Text> priceText{this, "priceBg/priceText"};
  Child<UIImageClip> priceIcon{this, "priceBg/priceIcon"};
  Child<Button> BuyBtn{this, "BuyBtn"};
};

// There is no Viewport step in this path, unlike that of UIMysterShopPanel, so the two can't be
// swapped.
struct UITreasureShopPanel : GameView {
  Child<Node> Content{this, "Scroll View/Content"};
};

// A card with two sides: parts beneath Negative carry an n where the front has a part of the same
// name, as nName and Name. nBg is a button, but bg is a picture clip.
struct UISpecialOfferShopItem : IUIScrollItem {
  Child<Button> nBg{this, "Negative/nBg"};
  Child<Text> descText{this, "Negative/descText"};
  Child<Text> nName{this, "Negative/nName"};
  Child<Node> Front{this, "Front"};
  Child<UIImageClip> bg{this, "Front/bg"};
  Child<Text> Name{this, "Front/Name"};
  Child<Node> TimeBg{this, "Front/TimeBg"};
  Child<Text> TimeText{this, "Front/TimeBg/TimeText"};
  Child<Text> priceText{this, "Front/priceBg/priceText"};
  Child<UIImageClip> priceIcon{this, "Front/priceBg/priceIcon"};
  Child<Node> sellOut{this, "Front/sellOut"};
  Child<Button> BuyBtn{this, "Front/BuyBtn"};
  Child<Button> DescBtn{this, "Front/DescBtn"};
  Child<Node> flag{this, "Front/flag"};
  Child<Text> FlagText{this, "Front/flag/FlagText"};
  // Places for the contents are fixed at four, each with its own member; a fifth needs a node in
  // the layout and a member here.
  Child<Node> Num1Item{this, "Front/Items/Num1Item"};
  Child<Node> Num2Item{this, "Front/Items/Num2Item"};
  Child<Node> Num3Item{this, "Front/Items/Num3Item"};
  Child<Node> Num4Item{this, "Front/Items/Num4Item"};
};

// ScrollView is written without a space here, while the mystery and treasure panels have "Scroll
// View".
struct UISpecialOfferShopPanel : GameView {
  Child<UIScroller> ScrollView{this, "ScrollView"};
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
};

struct UIAmazingShop : GameView {};

struct UIShopItem : IUIScrollItem {
  Child<UIImageClip> IconCurrency{this, "IconCurrency"};
  Child<Text> LabelCount{this, "LabelCount"};
  Child<Text> LabelPrice{this, "LabelPrice"};
  Child<Node> Anchor{this, "Anchor"};
  Child<Text> LabelName{this, "LabelName"};
  Child<Image> BuyCountPanel{this, "BuyCountPanel"};
  Child<Text> BuyCount{this, "BuyCountPanel/BuyCount"};
  Child<Image> SellOut{this, "SellOut"};
};

struct UIShopObtainPopUp : GameView {
  Child<Node> Anchor{this, "Anchor"};
};

// The three contents lie side by side in one viewport. ResetZone, CurrencyZone and MedalZone are
// bound as nodes besides their parts, so a zone can be handled as a whole.
struct UIShopPopUp : GameView {
  Child<Node> Scroller{this, "Scroller"};
  Child<Node> ItemContent{this, "Scroller/Viewport/ItemContent"};
  Child<Node> RechargeContent{this, "Scroller/Viewport/RechargeContent"};
  Child<Node> ArenaContent{this, "Scroller/Viewport/ArenaContent"};
  Child<Node> ResetZone{this, "ResetZone"};
  Child<Button> BtnReset{this, "ResetZone/BtnReset"};
  Child<Text> LabelResetTime{this, "ResetZone/LabelResetTime"};
  Child<Text> LabelResetPrice{this, "ResetZone/LabelResetPrice"};
  Child<Node> CurrencyZone{this, "CurrencyZone"};
  Child<Text> LabelCoin{this, "CurrencyZone/LabelCoin"};
  Child<Text> LabelGem{this, "CurrencyZone/LabelGem"};
  Child<Node> MedalZone{this, "MedalZone"};
  Child<Text> LabelMedal{this, "MedalZone/LabelMedal"};
  Child<Button> BtnClose{this, "BtnClose"};
};

}  // namespace UI::View
