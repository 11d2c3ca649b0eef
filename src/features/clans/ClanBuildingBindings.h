/*
 * Ties typed fields to the widgets of the clan's building screens: the upgrade page with its
 * entries, the storehouse and the temple. Nested widgets repeat the path of their parent, so
 * moving a node in a layout means changing the fields below it too. The structs hold no state of
 * the clan; the panels built on them write the values in and read the sliders back.
 */
#pragma once
#include "ui/common.h"

// Where the widgets of the clan's buildings sit in their layouts.

namespace UI::View {

// The cost is in panel1 and the effects of the next level in panel2. RequireLvPanel and
// ButtonUpgrade are siblings at the root, so a missing requirement can be shown without touching
// either panel.
struct UIClanUpgradePanel : GameView {
  Child<Text> upDesc{this, "upDesc"};
  Child<Image> familyIcon{this, "panel1/familyIcon"};
  Child<Node> upgradeCost{this, "panel1/upgradeCost"};
  // Each resource has a node and a label inside it. Hiding the node removes the whole entry when a
  // level does not need that resource, whereas an empty label would leave the rest of it visible.
  Child<Node> upgradeCoin{this, "panel1/upgradeCost/upgradeCoin"};
  Child<Text> upgradeCoinText{this, "panel1/upgradeCost/upgradeCoin/upgradeCoinText"};
  Child<Node> upgradeWood{this, "panel1/upgradeCost/upgradeWood"};
  Child<Text> upgradeWoodText{this, "panel1/upgradeCost/upgradeWood/upgradeWoodText"};
  Child<Node> upgradeIron{this, "panel1/upgradeCost/upgradeIron"};
  Child<Text> upgradeIronText{this, "panel1/upgradeCost/upgradeIron/upgradeIronText"};
  Child<Node> upgradeStone{this, "panel1/upgradeCost/upgradeStone"};
  Child<Text> upgradeStoneText{this, "panel1/upgradeCost/upgradeStone/upgradeStoneText"};
  Child<Node> descView{this, "panel2/descView"};
  Child<Node> Content{this, "panel2/descView/Viewport/Content"};
  // The heading with the two levels is outside descView, so it stays in place while the entries
  // scroll.
  Child<Node> panel2Title{this, "panel2/panel2Title"};
  Child<Text> LevelCurrent{this, "panel2/panel2Title/LevelCurrent"};
  Child<Text> LevelNext{this, "panel2/panel2Title/LevelNext"};
  Child<Button> ButtonUpgrade{this, "ButtonUpgrade"};
  Child<Node> RequireLvPanel{this, "RequireLvPanel"};
  Child<UIImageClip> LvBg{this, "RequireLvPanel/LvBg"};
  Child<Text> RequireText{this, "RequireLvPanel/RequireText"};
  Child<Button> ButtonClose{this, "ButtonClose"};
};

// The description belongs to title, the value and the icon to infoNode. That node has no field of
// its own, so the two can only be hidden one by one through this struct.
struct UIClanUpgradePanelItem : IUIScrollItem {
  Child<Node> title{this, "title"};
  Child<Text> desc{this, "title/desc"};
  Child<Text> valueText{this, "infoNode/valueText"};
  Child<Image> iconImg{this, "infoNode/iconImg"};
};

// The clan's stock is in panel1, the player's gift in panel2 and its confirmation in panel3. Four
// resources are shown as stock, but only iron, wood and stone have donation controls; coins have
// none.
struct UIClanSecretStorehouses : GameView {
  Child<Image> Background{this, "Background"};
  Child<Text> familyCoinText{this, "panel1/familyCoin/familyCoinText"};
  Child<Text> familyWoodText{this, "panel1/familyWood/familyWoodText"};
  Child<Text> familyIronText{this, "panel1/familyIron/familyIronText"};
  Child<Text> familyStoneText{this, "panel1/familyStone/familyStoneText"};
  Child<Text> activityText{this, "panel2/activityText"};
  // The three donation groups have the same five parts: a minus and a plus button, a slider, and
  // texts for the current and the largest amount. A change to how one works has to be made for the
  // other two as well.
  Child<Button> ironDonateBtnSub{this, "panel2/ironDonate/ironDonateBtnSub"};
  Child<Button> ironDonateBtnAdd{this, "panel2/ironDonate/ironDonateBtnAdd"};
  Child<Slider> ironDonateSlider{this, "panel2/ironDonate/ironDonateSlider"};
  Child<Text> ironDonateSliderCurrText{this, "panel2/ironDonate/ironDonateSliderCurrText"};
  // Kept apart from the current amount, so a drag of the slider needs to rewrite only the other
  // text.
  Child<Text> ironDonateSliderMaxText{this, "panel2/ironDonate/ironDonateSliderMaxText"};
  Child<Button> woodDonateBtnSub{this, "panel2/woodDonate/woodDonateBtnSub"};
  Child<Button> woodDonateBtnAdd{this, "panel2/woodDonate/woodDonateBtnAdd"};
  Child<Slider> woodDonateSlider{this, "panel2/woodDonate/woodDonateSlider"};
  Child<Text> woodDonateSliderCurrText{this, "panel2/woodDonate/woodDonateSliderCurrText"};
  Child<Text> woodDonateSliderMaxText{this, "panel2/woodDonate/woodDonateSliderMaxText"};
  Child<Button> stoneDonateBtnSub{this, "panel2/stoneDonate/stoneDonateBtnSub"};
  Child<Button> stoneDonateBtnAdd{this, "panel2/stoneDonate/stoneDonateBtnAdd"};
  Child<Slider> stoneDonateSlider{this, "panel2/stoneDonate/stoneDonateSlider"};
  Child<Text> stoneDonateSliderCurrText{this, "panel2/stoneDonate/stoneDonateSliderCurrText"};
  Child<Text> stoneDonateSliderMaxText{this, "panel2/stoneDonate/stoneDonateSliderMaxText"};
  Child<Text> proportion{this, "panel3/proportion"};
  Child<Node> proportionNum{this, "panel3/proportionNum"};
  Child<Button> donateButton{this, "panel3/donateButton"};
  Child<Button> BtnInfo{this, "panel3/BtnInfo"};
  Child<Image> ResourcesPanel{this, "ResourcesPanel"};
  // Only the weekly activity, the gems and the expand button are in here. Stone, wood and iron
  // hang directly on ResourcesPanel and stay visible when this node is hidden.
  Child<Node> morePanel{this, "ResourcesPanel/morePanel"};
  Child<Node> ActivityWeek{this, "ResourcesPanel/morePanel/ActivityWeek"};
  Child<Text> LabelActivityWeek{this, "ResourcesPanel/morePanel/ActivityWeek/LabelActivityWeek"};
  Child<Node> Gem{this, "ResourcesPanel/morePanel/Gem"};
  Child<Text> LabelGem{this, "ResourcesPanel/morePanel/Gem/LabelGem"};
  Child<Button> BtnGemAdd{this, "ResourcesPanel/morePanel/Gem/BtnGemAdd"};
  Child<Button> BtnExpand{this, "ResourcesPanel/morePanel/BtnExpand"};
  Child<Node> Stone{this, "ResourcesPanel/Stone"};
  Child<Text> LabelStone{this, "ResourcesPanel/Stone/LabelStone"};
  Child<Node> Wood{this, "ResourcesPanel/Wood"};
  Child<Text> LabelWood{this, "ResourcesPanel/Wood/LabelWood"};
  Child<Node> Iron{this, "ResourcesPanel/Iron"};
  Child<Text> LabelIron{this, "ResourcesPanel/Iron/LabelIron"};
  // Placed at the root and not in panel3, so the explanation can lie over the other panels.
  Child<Node> proportionInfoPanel{this, "proportionInfoPanel"};
  Child<Text> proportionDesc{this, "proportionInfoPanel/proportionDesc"};
  Child<Button> BtnUpgrade{this, "BtnUpgrade"};
  Child<Button> BtnRule{this, "BtnRule"};
  Child<Button> BtnClose{this, "BtnClose"};
};

struct UIClanInheritanceTemplePanel : GameView {
  Child<Node> SafeArea{this, "SafeArea"};
  Child<Node> PanelTree{this, "SafeArea/PanelTree"};
  Child<Image> Tree{this, "SafeArea/PanelTree/Tree"};
  Child<Button> ButtonClose{this, "SafeArea/ButtonClose"};
  Child<Button> BtnOverview{this, "SafeArea/BtnOverview"};
  Child<Button> ButtonRules{this, "SafeArea/PanelOption/ButtonRules"};
  Child<Button> ButtonUpgrade{this, "SafeArea/PanelOption/ButtonUpgrade"};
  Child<Node> Toggles{this, "SafeArea/Toggles"};
  // The three tabs are bound as Images, not as UIToggle, so this struct gives no checked state;
  // the chosen tab has to be remembered elsewhere.
  Child<Image> TogPower{this, "SafeArea/Toggles/TogPower"};
  Child<Image> TogResources{this, "SafeArea/Toggles/TogResources"};
  Child<Image> TogBattle{this, "SafeArea/Toggles/TogBattle"};
  // The Text below is a child of this node. Code that empties the node to rebuild the rewards
  // would destroy that text as well.
  Child<Node> RewardsContent{
      this, "SafeArea/PanelOverview/PanelRewardList/Scroll View/Viewport/RewardsContent"};
  // The type is qualified because the field is itself called Text. Inside the struct the field
  // hides the type of that name, so a plain Child<Text> would be an error here.
  Child<engine::Text> Text{
      this, "SafeArea/PanelOverview/PanelRewardList/Scroll View/Viewport/RewardsContent/Text"};
};

}  // namespace UI::View
