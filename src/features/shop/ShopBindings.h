/*
 * Ties the widgets of the shop's layouts to typed members, one struct for each page, item or
 * dialog. A member gives its owner and the path of its node, counted from the root of that owner's
 * layout, so a node that is renamed or moved in the layout needs the same change here, odd
 * spellings and spaces included. The structs hold no behaviour: the panels derive from them and
 * reach the widgets as their own members. Where a path runs through another bound node, turning
 * that outer node off takes the inner widget with it.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the shop sit in their layouts.

namespace UI::View {

// The frame around the shop's pages. Below view/Res each currency has a group of its own; for PVP
// and Pagoda the group node is bound as well, so that these two can be switched as a whole. Pagoda
// has no add button.
struct UIShopPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> SubPanel{this, "view/SubPanel"};
  Child<Button> CloseButton{this, "view/CloseButton"};
  Child<Button> CoinAddBtn{this, "view/Res/Coin/CoinAddBtn"};
  Child<Text> TextCoin{this, "view/Res/Coin/TextCoin"};
  Child<Button> GemAddBtn{this, "view/Res/Gem/GemAddBtn"};
  Child<Text> TextGem{this, "view/Res/Gem/TextGem"};
  Child<Button> TicketAddBtn{this, "view/Res/Ticket/TicketAddBtn"};
  Child<Text> TextTicket{this, "view/Res/Ticket/TextTicket"};
  Child<Node> PVP{this, "view/Res/PVP"};
  Child<Button> PVPAddBtn{this, "view/Res/PVP/PVPAddBtn"};
  Child<Text> TextPVP{this, "view/Res/PVP/TextPVP"};
  Child<Node> Pagoda{this, "view/Res/Pagoda"};
  Child<Text> TextPagoda{this, "view/Res/Pagoda/TextPagoda"};
  Child<ScrollView> TabScrollRect{this, "view/Scroll View"};
  // Lies inside the scroll view's viewport, in the place that the other scroll views here call
  // Content.
  Child<Node> TabGroup{this, "view/Scroll View/Viewport/TabGroup"};
};

// One tab of the shop. The red dot is a widget apart from the button and the name, so it can be
// switched without touching them.
struct UIShopButton : IUIScrollItem {
  Child<Button> tabButton{this, "tabButton"};
  Child<Text> TextName{this, "TextName"};
  Child<Image> redDot{this, "redDot"};
};

// Binds no widgets; it is a scroll item with a type of its own.
struct UIShopBgItem : IUIScrollItem {};

// One article in a list. The price and its currency sign are children of the buy button, while
// SellOut stands beside the button and has to be switched separately.
struct UIShopCommonItem : IUIScrollItem {
  Child<UIImageClip> ImageBg{this, "ImageBg"};
  // Bound as a bare node because it serves as a switch: turning it off hides the bonus text below
  // it too.
  Child<Node> ImageBouns{this, "ImageBouns"};
  Child<Text> TextBouns{this, "ImageBouns/TextBouns"};
  Child<Text> TextName{this, "TextName"};
  Child<Node> ImageLimit{this, "ImageLimit"};
  Child<Text> TextLimit{this, "ImageLimit/TextLimit"};
  Child<Image> ImageIcon{this, "ImageIcon"};
  Child<Text> TextNum{this, "TextNum"};
  Child<Button> ButtonBuy{this, "ButtonBuy"};
  Child<Text> TextPice{this, "ButtonBuy/TextPice"};
  Child<UIImageClip> ImageBuyType{this, "ButtonBuy/ImageBuyType"};
  Child<Node> SellOut{this, "SellOut"};
};

// The dialog that asks how many to buy. It has two pairs of price and sign: the OnePrice pair for
// a single piece, and the AllPrice pair on the buy button for the chosen number.
// ShopBuyItemConfirmMsg fills both through ShownPrice.
struct UIShopBuyItemConfirmMsg : GameView {
  // The number in brackets is part of the node's name, so tidying up that name in the layout would
  // break this path.
  Child<Text> titleText{this, "Image (1)/titleText"};
  Child<Text> ContentText{this, "ContentText"};
  Child<Button> CloseBtn{this, "CloseBtn"};
  Child<Text> OnePriceText{this, "OnePriceText"};
  Child<UIImageClip> OnePriceType{this, "OnePriceType"};
  Child<Button> BuyBtn{this, "BuyBtn"};
  Child<Text> AllPriceText{this, "BuyBtn/AllPriceText"};
  Child<UIImageClip> AllPriceType{this, "BuyBtn/AllPriceType"};
  Child<Text> TextLimit{this, "TextLimit"};
  Child<Text> TextNum{this, "TextNum"};
  // Holds the chosen number as a share of the largest one, not as a count: 3 of 10 stands at 0.3.
  Child<Slider> SliderObj{this, "SliderObj"};
  // ShopBuyItemConfirmMsg binds a CommonItemBox to this node and fills the item through that box.
  // The members from ItemGroup on reach into the same node, so writing to them directly would
  // compete with the box.
  Child<Node> CommonItemBoxTemplate{this, "CommonItemBoxTemplate"};
  Child<Node> ImageBouns{this, "ImageBouns"};
  Child<Text> TextBouns{this, "ImageBouns/TextBouns"};
  Child<Button> BtnReduce{this, "BtnReduce"};
  Child<Button> BtnAdd{this, "BtnAdd"};
  Child<Node> ItemGroup{this, "CommonItemBoxTemplate/ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "CommonItemBoxTemplate/ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "CommonItemBoxTemplate/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "CommonItemBoxTemplate/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "CommonItemBoxTemplate/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "CommonItemBoxTemplate/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "CommonItemBoxTemplate/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "CommonItemBoxTemplate/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "CommonItemBoxTemplate/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "CommonItemBoxTemplate/ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "CommonItemBoxTemplate/ImageForEquip"};
  Child<Image> New{this, "CommonItemBoxTemplate/New"};
  Child<Node> Up{this, "CommonItemBoxTemplate/Up"};
  Child<Text> LabelNeedCount{this, "CommonItemBoxTemplate/LabelNeedCount"};
  Child<Node> select{this, "CommonItemBoxTemplate/select"};
};

// A scrolling list with a clock. Both paths begin with a star where the paths of most pages name a
// node.
struct UIShopBlackmarketPanel : GameView {
  Child<Node> Content{this, "*/Scroll View/Viewport/Content"};
  Child<Text> TextTime{this, "*/TextTime"};
};

// Built like the black market page, but without a clock.
struct UIShopExchangePanel : GameView {
  Child<Node> Content{this, "*/Scroll View/Viewport/Content"};
};

/// What the pages of an activity pack and of a wishing pack have in common.
struct UIShopPackPanel : GameView {
  // showOffer fills both kinds of page through this base, so both layouts need these nodes under
  // the same paths. A widget that sits elsewhere in one of them belongs in the derived struct.
  Child<Image> Bg{this, "Bg"};
  Child<Text> TextTitleName{this, "TextTitleName"};
  Child<Text> TextDesc1{this, "TextDesc1"};
  Child<Text> TextDesc2{this, "TextDesc2"};
  Child<Button> BuyButton{this, "BuyButton"};
  Child<Text> TextBuy{this, "BuyButton/TextBuy"};
  Child<UIImageClip> ImagePice{this, "BuyButton/ImagePice"};
  Child<Text> TextCostOffPice{this, "TextCostOffPice"};
  // A child of the price text, so showOffer hides both by turning off the text's node.
  Child<UIImageClip> ImgCostOffPice{this, "TextCostOffPice/ImgCostOffPice"};
  // The switch for the whole limit note: showOffer turns it off for a pack without a limit and for
  // one that is sold out.
  Child<Node> LimitTimes{this, "LimitTimes"};
  Child<Text> TextLimit{this, "LimitTimes/TextLimit"};
};

// Adds the main reward, whose parts sit below MainItem, and the places for the other rewards.
struct UIShopActivityPanel : UIShopPackPanel {
  Child<Image> ImageHero{this, "ImageHero"};
  // Parent of the nodes Pos1, Pos2 and so on, under which ShopActivityPanel creates a box for each
  // further reward. A pack with four rewards needs Pos1 to Pos3.
  Child<Node> Items{this, "Items"};
  Child<UIImageClip> ImageItemBg{this, "MainItem/ImageItemBg"};
  Child<UIImageClip> MainBox{this, "MainItem/MainBox"};
  Child<Image> ImgEquip{this, "MainItem/ImgEquip"};
  // A list whose length comes from the layout, so users go by its size. ShopActivityPanel lights
  // the first two.
  Children<Image> Star{this, "MainItem/Star"};
  Child<Text> TextNum{this, "MainItem/TextNum"};
  Child<Node> MainEffectParent{this, "MainItem/MainEffectParent"};
  // Indexed by the reward's place in the pack: 0 is the main one, 1 the reward in Pos1. Rewards
  // beyond the last label get no text.
  Children<Text> ItemLables{this, "ItemLables"};
};

// TextNum is declared here and not in the base because it sits at the root of this layout, but
// below MainItem in that of the activity pack.
struct UIShopWishingGiftPanel : UIShopPackPanel {
  Child<Text> TextNum{this, "TextNum"};
};

// A plain list; the entries go below Content.
struct UIShopGemPanel : GameView {
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

// One layout for two kinds of offer: the parts below MonthlyCard and those below Gem. Background,
// name and buy button lie outside both and serve either kind.
struct UIShopGemItem : IUIScrollItem {
  Child<UIImageClip> Bg{this, "Bg"};
  Child<Text> TextName{this, "TextName"};
  Child<Button> ButtonBuy{this, "ButtonBuy"};
  Child<Text> TextPice{this, "ButtonBuy/TextPice"};
  Child<UIImageClip> ImageBuyType{this, "ButtonBuy/ImageBuyType"};
  Child<Node> MonthlyCard{this, "MonthlyCard"};
  // Covers TextDays alone. TextTime is its neighbour below MonthlyCard and stays when this node is
  // turned off.
  Child<Node> TimeObj{this, "MonthlyCard/TimeObj"};
  Child<Text> TextDays{this, "MonthlyCard/TimeObj/TextDays"};
  Child<Text> TextTime{this, "MonthlyCard/TextTime"};
  Child<Image> ImagePurchase{this, "MonthlyCard/ImagePurchase"};
  Child<Image> ImageDaily{this, "MonthlyCard/ImageDaily"};
  Child<Image> ImageTotal{this, "MonthlyCard/ImageTotal"};
  Child<Text> TextPurchase{this, "MonthlyCard/TextPurchase"};
  Child<Text> TextDaily{this, "MonthlyCard/TextDaily"};
  Child<Text> TextTotal{this, "MonthlyCard/TextTotal"};
  Child<Button> ButtonDesc{this, "MonthlyCard/ButtonDesc"};
  Child<Node> Gem{this, "Gem"};
  Child<UIImageClip> ImageBackBg{this, "Gem/ImageBackBg"};
  // Unlike in the other items, the bonus text is not a child of this node but stands beside it, so
  // the two have to be switched together. The same goes for ImageMultiple and TextMultiple.
  Child<Node> ImageBouns{this, "Gem/ImageBouns"};
  Child<Node> ImageMultiple{this, "Gem/ImageMultiple"};
  Child<Text> TextMultiple{this, "Gem/TextMultiple"};
  Child<Text> TextBouns{this, "Gem/TextBouns"};
  Child<Image> ImageIcon{this, "Gem/ImageIcon"};
  Child<Text> TextReceiveGem{this, "Gem/TextReceiveGem"};
  Child<Text> TextAddGem{this, "Gem/TextAddGem"};
  Child<UIImageClip> ImageReceiveGem{this, "Gem/ImageReceiveGem"};
  Child<UIImageClip> ImageAddGem{this, "Gem/ImageAddGem"};
};

// A page with two separate time texts: TextTimeLeft at the root, and TextTime inside Timer, which
// disappears along with that node.
struct UIShopVipPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Image> ImageHero{this, "ImageHero"};
  Child<Text> TextTimeLeft{this, "TextTimeLeft"};
  Child<Node> Timer{this, "Timer"};
  Child<Text> TextTime{this, "Timer/TextTime"};
  Child<Button> ButtonBuy{this, "ButtonBuy"};
  Child<UIImageClip> ImageBuyType{this, "ButtonBuy/ImageBuyType"};
  Child<Text> TextBuyPice{this, "ButtonBuy/TextBuyPice"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
  // Reaches through Content into the entry ShopVipSub1, so that entry has to be part of the layout
  // itself; clearing Content would take this picture away.
  Child<Image> PlayerIcon{this, "Scroll View/Viewport/Content/ShopVipSub1/PlayerIcon"};
  Child<Button> ButtonClaim{this, "ButtonClaim"};
  Child<Node> EffectParent{this, "EffectParent"};
  Child<Button> BtnDesc{this, "BtnDesc"};
  // Turning this node off also hides the text TextInActive below it.
  Child<Node> ImageInactive{this, "ImageInactive"};
  Child<Text> TextInActive{this, "ImageInactive/TextInActive"};
  Child<Text> TextArenaEnergy{this, "TextArenaEnergy"};
  Child<Text> TextEnergy{this, "TextEnergy"};
  Child<Text> TextDungeon{this, "TextDungeon"};
};

// Two scrolling parts, one inside the other: the UIScroller outside, GiftScrollView within it, and
// Content innermost.
struct UIShopGiftPanel : GameView {
  Child<UIScroller> ItemsSrollView{this, "ItemsSrollView"};
  Child<Node> GiftScrollView{this, "ItemsSrollView/GiftScrollView"};
  Child<Node> Content{this, "ItemsSrollView/GiftScrollView/Viewport/Content"};
};

// One gift in the list, with a scroll view of its own for what the gift holds. The price, its
// currency sign and TextFree share the buy button, so code that shows one of the texts has to see
// to the other.
struct UIShopGiftItem : IUIScrollItem {
  Child<UIImageClip> Bg{this, "Bg"};
  Child<UIImageClip> ImageBackBg{this, "ImageBackBg"};
  Child<Image> ImageTile{this, "ImageTile"};
  Child<Node> ImageHot{this, "ImageHot"};
  Child<Text> TextHOT{this, "ImageHot/TextHOT"};
  Child<Text> TextName{this, "TextName"};
  Child<Node> ItemScrollView{this, "ItemScrollView"};
  Child<Node> Content{this, "ItemScrollView/Viewport/Content"};
  Child<Node> ImageBouns{this, "ImageBouns"};
  Child<Text> TextBouns{this, "ImageBouns/TextBouns"};
  Child<Node> LimitTimesObj{this, "LimitTimesObj"};
  Child<Text> TextLimit{this, "LimitTimesObj/TextLimit"};
  Child<Button> ButtonBuy{this, "ButtonBuy"};
  Child<Text> TextPice{this, "ButtonBuy/TextPice"};
  Child<UIImageClip> ImageBuyType{this, "ButtonBuy/ImageBuyType"};
  Child<Text> TextFree{this, "ButtonBuy/TextFree"};
  // Holds the clock of an offer that ends; it is independent of LimitTimesObj, which holds the
  // note on the number of purchases.
  Child<Node> TimeLimitObj{this, "TimeLimitObj"};
  Child<Text> TextTime{this, "TimeLimitObj/TextTime"};
  Child<Node> BtnEffect{this, "BtnEffect"};
  // The pattern for one line of the gift's contents. The members from here on lie inside it and so
  // belong to the pattern, not to a line in Content.
  Child<Node> shopGiftSubItemTemplate{this, "shopGiftSubItemTemplate"};
  Child<Node> commonRewardItemBox{this, "shopGiftSubItemTemplate/commonRewardItemBox"};
  Child<Node> ItemGroup{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup"};
  Child<UIImageClip> ClipBgQuality{
      this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{
      this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "shopGiftSubItemTemplate/commonRewardItemBox/ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "shopGiftSubItemTemplate/commonRewardItemBox/ImageForEquip"};
  Child<Image> New{this, "shopGiftSubItemTemplate/commonRewardItemBox/New"};
  Child<Node> Up{this, "shopGiftSubItemTemplate/commonRewardItemBox/Up"};
  Child<Text> TxtItemName{this, "shopGiftSubItemTemplate/commonRewardItemBox/TxtItemName"};
};

// One line of a gift's contents. Its box has the same parts as the pattern in UIShopGiftItem, with
// paths that start one level lower: commonRewardItemBox/New here is
// shopGiftSubItemTemplate/commonRewardItemBox/New there. A change to the box has to be made in
// both structs.
struct UIShopGiftSubItem : GameView {
  Child<Text> TextDesc{this, "TextDesc"};
  Child<Node> commonRewardItemBox{this, "commonRewardItemBox"};
  Child<Node> ItemGroup{this, "commonRewardItemBox/ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "commonRewardItemBox/ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "commonRewardItemBox/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "commonRewardItemBox/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "commonRewardItemBox/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "commonRewardItemBox/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "commonRewardItemBox/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "commonRewardItemBox/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "commonRewardItemBox/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "commonRewardItemBox/ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "commonRewardItemBox/ImageForEquip"};
  Child<Image> New{this, "commonRewardItemBox/New"};
  Child<Node> Up{this, "commonRewardItemBox/Up"};
  Child<Text> TxtItemName{this, "commonRewardItemBox/TxtItemName"};
};

// A purchase dialog with buttons to raise and lower the amount. Its widgets are bound one by one
// below the starred first step, without groups, so each has to be switched by itself.
struct UICommonDialogContentBuy : GameView {
  Child<UIImageClip> ImageCurrency{this, "*/ImageCurrency"};
  Child<Button> ButtonRemove{this, "*/ButtonRemove"};
  Child<Button> ButtonAdd{this, "*/ButtonAdd"};
  Child<Text> LabelMsg{this, "*/LabelMsg"};
  Child<Text> LabelAmount{this, "*/LabelAmount"};
  Child<Text> LabelPrice{this, "*/LabelPrice"};
  Child<Button> ButtonBuy{this, "*/ButtonBuy"};
  Child<Button> ButtonClose{this, "*/ButtonClose"};
  Child<Text> LabelLimit{this, "*/LabelLimit"};
  Child<Node> ItemAnchor{this, "*/ItemAnchor"};
  Child<Text> LabelName{this, "*/LabelName"};
};

// bg takes the tap that HomeBlackMarket passes on, and TextTime shows the time left.
struct UIHomeBlackMarket : GameView {
  Child<Image> bg{this, "*/bg"};
  Child<Text> TextTime{this, "*/TextTime"};
};

struct UIMallPanel : GameView {
  // The position in this list is the tab's index throughout MallPanel, so reordering the nodes
  // also changes which title, icon and page number belong to a tab.
  Children<UIToggle> Pages{this, "*/Pages"};
  Child<UIImageClip> TitleText{this, "*/Title/TitleText"};
  // Shows the coins, despite its name: RefreshGemAndIcon writes the gems to GemNum and the coins
  // here.
  Child<Text> IconNum{this, "*/Icon/IconNum"};
  Child<Text> GemNum{this, "*/Gem/GemNum"};
  Child<Image> SpecialIcon{this, "*/TitleBtn/SpecialIcon"};
  Child<Image> DailyIcon{this, "*/TitleBtn/DailyIcon"};
  Child<Image> GemIcon{this, "*/TitleBtn/GemIcon"};
  Child<Button> CloseBtn{this, "*/CloseBtn"};
  Child<Node> TabPanel{this, "*/TabPanel"};
};

// A card with two faces: the description below Negative, and the article with its price below
// Front.
struct UIMysterShopItem : IUIScrollItem {
  Child<Node> Negative{this, "Negative"};
  // The path ends in a space, which is part of the string; trimming it would name a different
  // node.
  Child<Button> nBg{this, "Negative/nBg "};
  Child<Text> DescText{this, "Negative/DescText"};
  Child<Node> Front{this, "Front"};
  Child<UIImageClip> bg{this, "Front/bg"};
  Child<Text> Name{this, "Front/Name"};
  Child<Text> FlagText{this, "Front/flag/FlagText"};
  Child<UIImageClip> GetCurrentyType{this, "Front/GetCurrentyType"};
  Child<Text> GetGemNum{this, "Front/GetGemNum"};
  Child<Image> Icon{this, "Front/Icon"};
  Child<Text> priceText{this, "Front/priceBg/priceText"};
  // A child of the price text, so SetIsSellOut hides it by turning off the text alone.
  Child<UIImageClip> priceIcon{this, "Front/priceBg/priceText/priceIcon"};
  // More than decoration: MysterShopItem::BuyOnclick reads whether this node is active and then
  // refuses to buy.
  Child<Node> sellOut{this, "Front/sellOut"};
  Child<Button> BuyBtn{this, "Front/BuyBtn"};
  Child<Button> descBtn{this, "Front/descBtn"};
};

// Has no button; SpecialOfferNumItem puts its click on Icon.
struct UISpecialOfferNumItem : IUIScrollItem {
  Child<UIImageClip> IconBg{this, "IconBg"};
  Child<Image> Icon{this, "Icon"};
  Child<Text> num{this, "num"};
};

}  // namespace UI::View
