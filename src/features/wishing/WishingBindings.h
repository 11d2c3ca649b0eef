#pragma once
#include "ui/common.h"

// Where the widgets of the wishing screens sit in their layouts.

namespace UI::View {

struct UIWishingLotteryPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> SubPanel{this, "SubPanel"};
  Child<Button> CloseButton{this, "SafeView/CloseButton"};
  Child<Node> TabGroup{this, "SafeView/Scroll View/Viewport/TabGroup"};
  Child<Node> ResObj{this, "SafeView/ResObj"};
  Child<Node> Coin{this, "SafeView/ResObj/Res/Coin"};
  Child<Button> CoinAddBtn{this, "SafeView/ResObj/Res/Coin/CoinAddBtn"};
  Child<Text> TextCoin{this, "SafeView/ResObj/Res/Coin/TextCoin"};
  Child<Node> GemTicket{this, "SafeView/ResObj/Res/GemTicket"};
  Child<Button> GemTicketAddBtn{this, "SafeView/ResObj/Res/GemTicket/GemTicketAddBtn"};
  Child<Text> TextGemTicket{this, "SafeView/ResObj/Res/GemTicket/TextGemTicket"};
  Child<Node> BlueCardTicket{this, "SafeView/ResObj/Res/BlueCardTicket"};
  Child<Button> BlueCardTicketAddBtn{this, "SafeView/ResObj/Res/BlueCardTicket/BlueCardTicketAddBtn"};
  Child<Text> TextBlueTicket{this, "SafeView/ResObj/Res/BlueCardTicket/TextBlueTicket"};
  Child<Node> PurpleCardTicket{this, "SafeView/ResObj/Res/PurpleCardTicket"};
  Child<Button> PurpleCardTicketAddBtn{this, "SafeView/ResObj/Res/PurpleCardTicket/PurpleCardTicketAddBtn"};
  Child<Text> TextPurplrTicket{this, "SafeView/ResObj/Res/PurpleCardTicket/TextPurplrTicket"};
  Child<Node> Gem{this, "SafeView/ResObj/Res/Gem"};
  Child<Button> GemAddBtn{this, "SafeView/ResObj/Res/Gem/GemAddBtn"};
  Child<Text> TextGem{this, "SafeView/ResObj/Res/Gem/TextGem"};
  Child<Node> ExchangeCard{this, "SafeView/ResObj/Res/ExchangeCard"};
  Child<Button> ExchangeCardAddBtn{this, "SafeView/ResObj/Res/ExchangeCard/ExchangeCardAddBtn"};
  Child<Text> TextExchangeCard{this, "SafeView/ResObj/Res/ExchangeCard/TextExchangeCard"};
  Child<Button> ButtonShop{this, "SafeView/ButtonShop"};
  Child<Button> ButtonDetail{this, "SafeView/ButtonDetail"};
};

struct UIWishingLotteryButton : IUIScrollItem {
  Child<Button> tabButton{this, "tabButton"};
  Child<Image> tabImage{this, "tabButton/tabImage"};
  Child<Text> TextName{this, "tabButton/TextName"};
  Child<Node> redDot{this, "tabButton/redDot"};
};

/// The tabs of coins and of gem tickets have the same widgets.
struct UIFreeLotteryPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Image> ImageHero{this, "ImageHero"};
  Child<Button> ButtonOneSummon{this, "ButtonOneSummon"};
  Child<Node> redDot{this, "ButtonOneSummon/redDot"};
  Child<Button> ButtonTenSummon{this, "ButtonTenSummon"};
  Child<Text> TextOneCostNum{this, "TextOneCostNum"};
  Child<Text> TextTenCostNum{this, "TextTenCostNum"};
  Child<Node> ImageTime{this, "ImageTime"};
  Child<Text> TextTime{this, "ImageTime/TextTime"};
  Child<Text> TextDesc{this, "TextDesc"};
  Child<Node> EquipGroud{this, "EquipGroud"};
  Child<Node> Star0{this, "Star0"};
  Child<Node> Star1{this, "Star1"};
  Child<Node> Star2{this, "Star2"};
  Child<Node> Star3{this, "Star3"};
  Child<Node> EffectParent{this, "EffectParent"};
};

struct UICoinLotteryPanel : UIFreeLotteryPanel {};

struct UIGemTicketLotteryPanel : UIFreeLotteryPanel {};

struct UICardTicketLotteryPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> ButtonBlueOneTicket{this, "ButtonBlueOneTicket"};
  Child<Button> ButtonBlueTenTicket{this, "ButtonBlueTenTicket"};
  Child<Text> TextBlueOneCostNum{this, "TextBlueOneCostNum"};
  Child<Text> TextBlueTenCostNum{this, "TextBlueTenCostNum"};
  Child<Text> TextBlueDesc{this, "TextBlueDesc"};
  Child<Node> BlueItemGrid{this, "BlueItemGrid"};
  Child<Button> ButtonPurpleOneTicket{this, "ButtonPurpleOneTicket"};
  Child<Button> ButtonPurpleTenTicket{this, "ButtonPurpleTenTicket"};
  Child<Text> TextPurpleOneCostNum{this, "TextPurpleOneCostNum"};
  Child<Text> TextPurpleTenCostNum{this, "TextPurpleTenCostNum"};
  Child<Text> TextPurpleDesc{this, "TextPurpleDesc"};
  Child<Node> PurpleItemGrid{this, "PurpleItemGrid"};
};

struct UIExchangeTicketLotteryPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

struct UIExchangeTicketLotteryItem : IUIScrollItem {
  Child<Button> ButtonOpen{this, "ButtonOpen"};
  Child<Text> TextTicketNum{this, "Imagebg/TextTicketNum"};
  Child<Image> ItemIcon{this, "Imagebg/ItemIcon"};
  Child<Text> TextName{this, "TextName"};
  Child<Image> ImageIcon{this, "ImageIcon"};
};

struct UIExchangTicketSelectItemPopup : GameView {
  Child<Button> ButtonClose{this, "ButtonClose"};
  Child<Button> ButtonConfirm{this, "ButtonConfirm"};
  Child<Text> TextTitle{this, "Button/TextTitle"};
  Child<Text> TextDesc{this, "TextDesc"};
  Child<Button> ButtonNext{this, "ButtonNext"};
  Child<UIScroller> ScrollView{this, "ScrollView"};
  Child<Node> Viewport{this, "ScrollView/Viewport"};
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
};

struct UIWishingDetailsPanel : GameView {
  Child<Node> Coin{this, "Coin"};
  Child<Text> TextCoinWhiteProbability{this, "Coin/CoinGrid/1/TextCoinWhiteProbability"};
  Child<Text> TextCoinGreenProbability{this, "Coin/CoinGrid/2/TextCoinGreenProbability"};
  Child<Text> TextCoinBlueProbability{this, "Coin/CoinGrid/3/TextCoinBlueProbability"};
  Child<Node> Gem{this, "Gem"};
  Child<Text> TextGemWhiteProbability{this, "Gem/GemGrid/1/TextGemWhiteProbability"};
  Child<Text> TextGemGreenProbability{this, "Gem/GemGrid/2/TextGemGreenProbability"};
  Child<Text> TextGemBlueProbability{this, "Gem/GemGrid/3/TextGemBlueProbability"};
  Child<Text> TextGemPurpleProbability{this, "Gem/GemGrid/4/TextGemPurpleProbability"};
  Child<Text> TextGemOrangeProbability{this, "Gem/GemGrid/5/TextGemOrangeProbability"};
  Child<Node> CardTicket{this, "CardTicket"};
  Child<Text> TextBlueCardWeaponProbability{this, "CardTicket/CardGrid/1/TextBlueCardWeaponProbability"};
  Child<Text> TextBlueCardHeadProbability{this, "CardTicket/CardGrid/2/TextBlueCardHeadProbability"};
  Child<Text> TextBlueCardBodyProbability{this, "CardTicket/CardGrid/3/TextBlueCardBodyProbability"};
  Child<Text> TextBlueCardArmorProbability{this, "CardTicket/CardGrid/4/TextBlueCardArmorProbability"};
  Child<Text> TextBlueCardLegProbability{this, "CardTicket/CardGrid/5/TextBlueCardLegProbability"};
  Child<Text> TextPurpleCardWeaponProbability{this, "CardTicket/CardGrid1/1/TextPurpleCardWeaponProbability"};
  Child<Text> TextPurpleCardHeadProbability{this, "CardTicket/CardGrid1/2/TextPurpleCardHeadProbability"};
  Child<Text> TextPurpleCardBodyProbability{this, "CardTicket/CardGrid1/3/TextPurpleCardBodyProbability"};
  Child<Text> TextPurpleCardArmorProbability{this, "CardTicket/CardGrid1/4/TextPurpleCardArmorProbability"};
  Child<Text> TextPurpleCardLegProbability{this, "CardTicket/CardGrid1/5/TextPurpleCardLegProbability"};
  Child<Button> ButtonClose{this, "ButtonClose"};
};

struct UIWishingLotterySkipPanel : GameView {
  Child<Button> ButtonSkip{this, "ButtonSkip"};
};

struct UIWishingLotteryResultPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> ButtonConfirm{this, "ButtonConfirm"};
  Child<Node> chouka01{this, "chouka01"};
  Child<Node> OneLottery{this, "chouka01/OneLottery"};
  Child<Node> chouka02{this, "chouka02"};
  Child<Node> chouka03{this, "chouka03"};
  Child<Node> CommonCardTemplate{this, "CommonCardTemplate"};
  Child<Node> RareCardTemplate{this, "RareCardTemplate"};
};

struct UIWishingLotteryRewardItem : IUIScrollItem {
  Child<UIImageClip> ImageBg{this, "ImageBg"};
  Child<Image> ImageIcon{this, "ImageIcon"};
  Child<UIImageClip> ImageTitle{this, "ImageTitle"};
  Child<Node> Stars{this, "Stars"};
  Child<Text> TextName{this, "TextName"};
  Child<UIImageClip> BgBlack{this, "BgBlack"};
  Child<Node> QualityEffect{this, "QualityEffect"};
};

struct UIWishingLotteryGetItemPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> Stars{this, "Stars"};
  Child<Text> TextQuality{this, "TextQuality"};
  Child<Image> ImageIcon{this, "ImageIcon"};
};

struct UIWishIntegralPanel : GameView {
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
  Child<Button> DescBtn{this, "DescBtn"};
  Child<Node> rule{this, "rule"};
  Child<Button> CloseButton{this, "rule/CloseButton"};
};

struct UIWishIntegralItem : IUIScrollItem {
  Child<Text> TextTile{this, "TextTile"};
  Child<Image> SliderImage{this, "SliderImage"};
  Child<Text> TextIntegral{this, "TextIntegral"};
  Child<Node> RewardContent{this, "RewardContent"};
  Child<Button> BtnReceive{this, "BtnReceive"};
  Child<Text> TextReceive{this, "BtnReceive/TextReceive"};
  Child<Node> ReceiveDone{this, "ReceiveDone"};
  Child<Node> CommonRewardItemBoxTemplate{this, "CommonRewardItemBoxTemplate"};
  Child<Node> ItemGroup{this, "CommonRewardItemBoxTemplate/ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "CommonRewardItemBoxTemplate/ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "CommonRewardItemBoxTemplate/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "CommonRewardItemBoxTemplate/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "CommonRewardItemBoxTemplate/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "CommonRewardItemBoxTemplate/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "CommonRewardItemBoxTemplate/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "CommonRewardItemBoxTemplate/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "CommonRewardItemBoxTemplate/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "CommonRewardItemBoxTemplate/ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "CommonRewardItemBoxTemplate/ImageForEquip"};
  Child<Image> New{this, "CommonRewardItemBoxTemplate/New"};
  Child<Node> Up{this, "CommonRewardItemBoxTemplate/Up"};
  Child<Text> TxtItemName{this, "CommonRewardItemBoxTemplate/TxtItemName"};
};

struct UIEquipExtractPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> WishBtn{this, "WishBtn"};
  Child<Image> ImageWishOnce{this, "WishBtn/ImageWishOnce"};
  Child<Text> WishText{this, "WishBtn/WishText"};
  Child<Button> TenWishBtn{this, "TenWishBtn"};
  Child<Image> ImageWishTen{this, "TenWishBtn/ImageWishTen"};
  Child<Text> TenWishText{this, "TenWishBtn/TenWishText"};
  Child<Button> PrayBtn{this, "PrayBtn"};
  Child<Image> ImagePrayOnce{this, "PrayBtn/ImagePrayOnce"};
  Child<Text> PrayText{this, "PrayBtn/PrayText"};
  Child<Button> TenPrayBtn{this, "TenPrayBtn"};
  Child<Image> ImageTenPray{this, "TenPrayBtn/ImageTenPray"};
  Child<Text> TenPrayText{this, "TenPrayBtn/TenPrayText"};
  Child<Image> WishImage{this, "WishImage"};
  Child<Image> PrayImage{this, "PrayImage"};
  Child<Button> CloseBtn{this, "CloseBtn"};
  Child<Node> WishGroud{this, "WishGroud"};
  Child<Node> PrayGroud{this, "PrayGroud"};
  Child<Image> ImageAllGem{this, "Gem/ImageAllGem"};
  Child<Button> AddGemBtn{this, "Gem/AddGemBtn"};
  Child<Text> TextGem{this, "Gem/TextGem"};
  Child<Image> ImageAllWish{this, "Wish/ImageAllWish"};
  Child<Text> TextWish{this, "Wish/TextWish"};
  Child<Image> ImageAllGemTicket{this, "GemTicket/ImageAllGemTicket"};
  Child<Text> TextGemTicket{this, "GemTicket/TextGemTicket"};
  Child<Text> WishDescText{this, "WishDescText"};
  Child<Text> PrayDescText{this, "PrayDescText"};
  Child<Node> Mask{this, "Mask"};
};

}  // namespace UI::View
