/*
 * Ties the nodes of the hunting panels, the ranking and its rows to typed members, so that view
 * code reaches a widget without looking it up. Each member gets its owner and a path with slashes
 * between the steps, and its type says what is wanted there, with Child<Node> for the bare node.
 * The paths are plain strings, so the compiler can't notice a node that was renamed or moved:
 * layout and path have to change together.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the hunting screens sit in their layouts.

namespace UI::View {

// The frame around both kinds of hunt. Every path here begins at SafeArea, so a new name for that
// node touches them all.
struct UIClanHuntingPanel : GameView {
  Child<Node> SafeArea{this, "SafeArea"};
  Child<Button> ButtonClose{this, "SafeArea/ButtonClose"};
  Child<Node> HuntingTypeToggles{this, "SafeArea/HuntingTypeToggles"};
  Child<Image> TogPublicHunting{this, "SafeArea/HuntingTypeToggles/TogPublicHunting"};
  Child<Image> TogPrivateHunting{this, "SafeArea/HuntingTypeToggles/TogPrivateHunting"};
  Child<Button> ButtonRules{this, "SafeArea/PanelOption/ButtonRules"};
  Child<Button> ButtonContribution{this, "SafeArea/PanelOption/ButtonContribution"};
  Child<Button> ButtonUpgrade{this, "SafeArea/PanelOption/ButtonUpgrade"};
  Child<Node> MonsterPanel{this, "SafeArea/MonsterPanel"};
  Child<Node> MonsterView{this, "SafeArea/MonsterPanel/MonsterView"};
  Child<Button> PrevMonsterButton{this, "SafeArea/MonsterPanel/PrevMonsterButton"};
  Child<Button> NextMonsterButton{this, "SafeArea/MonsterPanel/NextMonsterButton"};
  Child<Node> SkillTips{this, "SafeArea/MonsterPanel/SkillTips"};
  Child<Text> SkillTipsDesc{this, "SafeArea/MonsterPanel/SkillTips/SkillTipsDesc"};
  Child<Text> SkillTipsName{this, "SafeArea/MonsterPanel/SkillTips/SkillTipsName"};
  Child<Text> SkillTipsType{this, "SafeArea/MonsterPanel/SkillTips/SkillTipsType"};
  Child<Node> Skill1{this, "SafeArea/MonsterPanel/PanelSkills/Skill1"};
  Child<Node> Skill2{this, "SafeArea/MonsterPanel/PanelSkills/Skill2"};
  Child<Node> Skill3{this, "SafeArea/MonsterPanel/PanelSkills/Skill3"};
  Child<Node> MonsterLevelDropdown{this, "SafeArea/MonsterPanel/PaneMonsterLevel/MonsterLevelDropdown"};
  Child<Button> MonsterLevelButton{this, "SafeArea/MonsterPanel/PaneMonsterLevel/MonsterLevelButton"};
  // The space belongs to the node's name; only slashes separate the steps, which makes this path
  // six levels deep.
  Child<Node> RewardsContent{
      this, "SafeArea/PanelReward/PanelRewardList/Scroll View/Viewport/RewardsContent"};
};

// These paths leave out SafeArea, as they count from this panel's own root and not from the frame.
struct UIClanHuntingPrivatePanel : GameView {
  Child<Text> TextMonsterName{this, "Tittle/TextMonsterName"};
  Child<Node> MonsterHp{this, "Tittle/MonsterHp"};
  Child<Image> ImageMonsterHp{this, "Tittle/MonsterHp/ImageMonsterHp"};
  Child<Text> TextMonsterDesc{this, "PanelReward/PanelFeed/TextMonsterDesc"};
  Child<Button> ButtonChallenge{this, "PanelAction/ButtonChallenge"};
  Child<Text> TextChallengeTimes{this, "PanelAction/ButtonChallenge/TextChallengeTimes"};
};

// Name, health and the challenge button have the same paths as in the private panel. The
// recommendation, feeding and opening parts are found only here.
struct UIClanHuntingPublicPanel : GameView {
  Child<Node> RecommendTag{this, "MonsterPanel/RecommendTag"};
  Child<Image> PanelRecommend{this, "MonsterPanel/PanelRecommend"};
  Child<Node> ImageSellectRecommend{this, "MonsterPanel/PanelRecommend/ImageSellectRecommend"};
  Child<Text> TextMonsterName{this, "Tittle/TextMonsterName"};
  Child<Node> MonsterHp{this, "Tittle/MonsterHp"};
  Child<Image> ImageMonsterHp{this, "Tittle/MonsterHp/ImageMonsterHp"};
  // Parent of the extra reward text, the progress bar and the energy text, so hiding this one node
  // hides all three.
  Child<Node> PanelFeeding{this, "PanelReward/PanelFeed/PanelFeeding"};
  Child<Text> TextExtraFeedReward{this, "PanelReward/PanelFeed/PanelFeeding/TextExtraFeedReward"};
  Child<Image> ImageFeedProgressbar{
      this, "PanelReward/PanelFeed/PanelFeeding/FeedProgressbar/ImageFeedProgressbar"};
  Child<Text> FeedingEnergeText{this, "PanelReward/PanelFeed/PanelFeeding/Image/FeedingEnergeText"};
  // A sibling of PanelFeeding, so either can be shown without the other.
  Child<Node> PanelTips{this, "PanelReward/PanelFeed/PanelTips"};
  Child<Text> TextTips{this, "PanelReward/PanelFeed/PanelTips/TextTips"};
  Child<Button> ButtonFeeding{this, "PanelAction/ButtonFeeding"};
  // Holds both the cost and the button, which therefore come and go together.
  Child<Node> OpenPanel{this, "PanelAction/OpenPanel"};
  Child<Text> TextOpenCost{this, "PanelAction/OpenPanel/Image/TextOpenCost"};
  Child<Button> ButtonOpen{this, "PanelAction/OpenPanel/ButtonOpen"};
  Child<Button> ButtonChallenge{this, "PanelAction/ButtonChallenge"};
};

// The members with Fs belong to one fixed panel outside the scroller; the rows are bound in
// UIClanHuntingRankingItem.
struct UIClanHuntingRankingPanel : GameView {
  Child<Button> ButtonClose{this, "RewardPanel/ButtonClose"};
  Child<UIScroller> RankingScroller{this, "RewardPanel/RankingScroller"};
  Child<Node> FinalHitPanel{this, "RewardPanel/FinalHitPanel"};
  Child<Image> ImageFsIcon{this, "RewardPanel/FinalHitPanel/Panel/ImageFsIconFrame/ImageFsIcon"};
  Child<Text> TextFsName{this, "RewardPanel/FinalHitPanel/Panel/TextFsName"};
  Child<Text> TextFsPoint{this, "RewardPanel/FinalHitPanel/Panel/TextFsPoint"};
  Child<Text> TextFsClanLevel{this, "RewardPanel/FinalHitPanel/Panel/TextFsClanLevel"};
  Child<Image> ImageRank{this, "RewardPanel/FinalHitPanel/Panel/ImageRank"};
  Child<Image> ImageRankingChest{this, "RewardPanel/FinalHitPanel/Panel/ImageRankingChest"};
};

// Paths start at the row itself, so one binding serves any number of rows.
struct UIClanHuntingRankingItem : IUIScrollItem {
  Child<Text> TextRankingIndex{this, "TextRankingIndex"};
  Child<Image> ImageHeadFrame{this, "ImageHeadFrame"};
  Child<Image> ImageHeadIcon{this, "ImageHeadFrame/ImageHeadIcon"};
  Child<Text> TextName{this, "TextName"};
  Child<Text> TextTotalPoint{this, "TextTotalPoint"};
  Child<Text> TextFeedPoint{this, "TextFeedPoint"};
  Child<Text> TextDamagePoint{this, "TextDamagePoint"};
  Child<Image> ImageChest{this, "ImageChest"};
};

}  // namespace UI::View
