/*
 * Lists what the check-in, chest and community screens need from their layouts, one struct for
 * each layout. A path must match the node names exactly: a wrong one still compiles and shows only
 * at run time, as a logged warning and a member that is none.
 */
#pragma once
#include "ui/common.h"

namespace UI::View {

struct UICheckInPopup : GameView {
  Child<Button> CloseButton{this, "CloseButton"};
  Child<UIToggle> BtnWeekCheckIn{this, "BtnWeekCheckIn"};
  Child<UIToggle> BtnMonthCheckIn{this, "BtnMonthCheckIn"};
};

struct UIWeekCheckInPanel : GameView {
  // Bound as a plain node, so the code that uses it has to look up for itself what stands below.
  Child<Node> Days{this, "Days"};
  Child<Node> TimeObj{this, "TimeObj"};
  // The path leads through `TimeObj`; renaming that node loses both members.
  Child<Text> TextTime{this, "TimeObj/TextTime"};
  Child<Image> BtnDesc{this, "BtnDesc"};
};

struct UIMonthCheckInPanel : GameView {
  Child<Text> TextTitle{this, "TextTitle"};
  Child<Node> Days{this, "Days"};
};

struct UILateCheckInAskPopup : GameView {
  Child<Node> Item0{this, "Item0"}, Item1{this, "Item1"}, Item2{this, "Item2"};
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Button> BtnOK{this, "BtnOK"};
  // Stands inside the OK button, so moving the button in the layout without changing this path
  // loses the price as well.
  Child<Text> TextCost{this, "BtnOK/TextCost"};
};

struct UIMonthCheckInGiftPackagePopup : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Text> TextDes{this, "TextDes"};
  Child<Node> Item0{this, "Item0"}, Item1{this, "Item1"}, Item2{this, "Item2"};
};

struct UICheckInRewardPopup : GameView {
  Child<Button> BtnOK{this, "BtnOK"};
  Child<Node> Item0{this, "Item0"}, Item1{this, "Item1"}, Item2{this, "Item2"};
};

struct UIMysteryChestPanel : GameView {
  Child<Image> SliderStar1{this, "Bars/SliderStar1"};
  Child<Image> SliderStar2{this, "Bars/SliderStar2"};
  Child<Image> SliderStar3{this, "Bars/SliderStar3"};
  Child<Node> Chests{this, "Chests"};
  // The chests are written out one by one, as many as `ActivityRules::chestCount`. Another chest
  // needs a button and a text here besides a new count.
  Child<Button> Chest1{this, "Chests/Chest1"}, Chest2{this, "Chests/Chest2"};
  Child<Button> Chest3{this, "Chests/Chest3"}, Chest4{this, "Chests/Chest4"};
  Child<Text> TextChest1{this, "Chests/Chest1/TextChest1"}, TextChest2{this, "Chests/Chest2/TextChest2"};
  Child<Text> TextChest3{this, "Chests/Chest3/TextChest3"}, TextChest4{this, "Chests/Chest4/TextChest4"};
  // Only the fourth chest has this node.
  Child<Node> Point{this, "Chests/Chest4/Point"};
  Child<Node> RewardInfo{this, "RewardInfo"};
  Child<Text> TextReward{this, "RewardInfo/title/TextReward"};
  Child<Node> RewardContent{this, "RewardInfo/RewardContent"};
  Child<Node> timerObj{this, "RewardInfo/timerObj"};
  Child<Text> TextTime{this, "RewardInfo/timerObj/TextTime"};
  Child<Button> RewardChestBtn{this, "RewardInfo/RewardChestBtn"};
  // The clip and both effects stand below the button, so they are gone from view when the button's
  // node is switched off.
  Child<UIImageClip> RewardChest{this, "RewardInfo/RewardChestBtn/RewardChest"};
  Child<Node> chestInfoEffect{this, "RewardInfo/RewardChestBtn/chestInfoEffect"};
  Child<Node> UnlockEffect{this, "RewardInfo/RewardChestBtn/UnlockEffect"};
  Child<Node> FinalReward{this, "FinalReward"};
  Child<Image> FinalRewardIcon{this, "FinalReward/FinalRewardIcon"};
  Child<Node> FinalRewardContent{this, "FinalReward/FinalRewardContent"};
  Child<Image> DescBtn{this, "DescBtn"};
  // `CheckInController::openChest` switches the panel's `Mask` on and its `RewardChest` off while
  // the opening effect plays, then turns both back.
  Child<Node> Mask{this, "Mask"};
  Child<Node> chestBtnEffect{this, "chestBtnEffect"};
  Child<Node> rule{this, "rule"};
  // Belongs to `rule` and not to the panel as a whole, despite its short name.
  Child<Button> CloseButton{this, "rule/CloseButton"};
};

struct UICommunityPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> FacebookBtn{this, "FacebookBtn"}, DiscordBtn{this, "DiscordBtn"};
  Child<Button> InstagramBtn{this, "InstagramBtn"}, RedditBtn{this, "RedditBtn"};
  Child<Text> Desc{this, "Desc"};
  Child<Image> RewardIcon{this, "RewardIcon"};
  Child<Text> TextReward{this, "TextReward"};
  // Takes the images that are active at the first successful lookup and keeps that list, even an
  // empty one. Hooks switched on or off later do not change it.
  Children<Image> Hooks{this, "Hooks", Which::Active};
};

// Only scripts show these.

struct UIMonthSign : GameView {
  Child<Node> Items{this, "Items"};
  // Lies inside `Items`, so both paths change when that node is renamed.
  Child<Node> Content{this, "Items/Content"};
  Child<Button> BtnClose{this, "BtnClose"};
};

struct UIMonthSignItem : GameView {
  Child<Node> Bg{this, "Bg"};
  Child<Image> Flag{this, "Flag"};
};

}  // namespace UI::View
