/*
 * Ties the views of the drama panels to the nodes of their layouts. A field pairs a path below the
 * view's root with the component type expected there, and view classes such as CommDramaReward and
 * PictureDrama inherit the fields as members. Slashes walk down the tree, so a node that is moved
 * or renamed needs a new path here, and so does whatever is bound below it.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"

namespace UI::View {

struct UICommDrama : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> Dlg{this, "Dlg"};
  Child<Node> Left{this, "Dlg/Left"};  // both carry a raw image
  Child<Node> Right{this, "Dlg/Right"};
  Child<Node> SpeakerLeft{this, "Dlg/SpeakerLeft"};
  Child<Node> SpeakerName{this, "Dlg/SpeakerLeft/SpeakerName"};
  // The name hangs on the left side here, and no label is bound for SpeakerRight.
  // UICommDramaReward has it the other way round.
  Child<Text> LabelName{this, "Dlg/SpeakerLeft/SpeakerName/LabelName"};
  Child<Node> SpeakerRight{this, "Dlg/SpeakerRight"};
  Child<Node> LeftContent{this, "Dlg/LeftContent"};
  Child<Node> RightContent{this, "Dlg/RightContent"};
  Child<Node> Content{this, "Dlg/RightContent/Content"};
  Child<Text> LabelContent{this, "Dlg/RightContent/Content/LabelContent"};
  // Goes with Content and not with its sibling OptionContent; the flag of UICommDramaReward hangs
  // from the root.
  Child<Node> NextFlag{this, "Dlg/RightContent/Content/NextFlag"};
  Child<Node> OptionContent{this, "Dlg/RightContent/OptionContent"};
  Child<Text> LabelOptC{this, "Dlg/RightContent/OptionContent/LabelOptC"};
  Child<Node> Options{this, "Dlg/RightContent/OptionContent/Options"};
  Child<Button> BtnSkip{this, "Dlg/BtnSkip"};
};

struct UICommDramaOpt : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Text> OptIndex{this, "OptIndex"};
  Child<Text> OptContent{this, "OptContent"};
};

/// For scripts.
struct UISimpleDrama : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> Left{this, "Left"};
  Child<Text> LabelContent{this, "LabelContent"};
  Child<Node> SpeakerName{this, "SpeakerName"};
  Child<Text> LabelName{this, "SpeakerName/LabelName"};
};

struct UICommDramaReward : GameView {
  Child<Image> Bg{this, "Bg"};
  // DramaStage::ShowPortrait takes such a pair as plain nodes. It looks up the RawImage of the one
  // to show, so the component must stay on both.
  Child<Node> Left{this, "Left"};  // both carry a raw image
  Child<Node> Right{this, "Right"};
  Child<Image> NextFlag{this, "NextFlag"};
  Child<Node> LeftContent{this, "LeftContent"};
  Child<Node> RightContent{this, "RightContent"};
  Child<Node> Content{this, "RightContent/Content"};
  Child<Text> LabelContent{this, "RightContent/Content/LabelContent"};
  Child<Node> Rewards{this, "RightContent/Content/Rewards"};
  Child<Node> SpeakerLeft{this, "SpeakerLeft"};
  Child<Node> SpeakerRight{this, "SpeakerRight"};
  Child<Node> SpeakerName{this, "SpeakerRight/SpeakerName"};
  Child<Text> LabelName{this, "SpeakerRight/SpeakerName/LabelName"};
};

/// What lies below "CommonItemBox" is filled by the item cell there; scripts reach it by these names.
struct UICommDramaRewardItem : GameView {
  Child<Text> Desc{this, "Desc"};
  Child<Image> Selected{this, "Selected"};
  // Hides the class of the same name inside derived views, which is why CommDramaRewardItem spells
  // out Kiv::UI::CommonItemBox for its `box`.
  Child<Node> CommonItemBox{this, "CommonItemBox"};
  Child<Node> ItemGroup{this, "CommonItemBox/ItemGroup"};
  Child<UIImageClip> ClipBgQuality{this, "CommonItemBox/ItemGroup/ClipBgQuality"};
  Child<Image> ImgIcon{this, "CommonItemBox/ItemGroup/ImgIcon"};
  Child<Node> EnhanceBg{this, "CommonItemBox/ItemGroup/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "CommonItemBox/ItemGroup/EnhanceBg/LabelEnhanceLevel"};
  Child<Node> LvBg{this, "CommonItemBox/ItemGroup/LvBg"};
  Child<Text> LabelLv{this, "CommonItemBox/ItemGroup/LvBg/LabelLv"};
  Child<Node> AmountBg{this, "CommonItemBox/ItemGroup/AmountBg"};
  Child<Text> LabelCount{this, "CommonItemBox/ItemGroup/AmountBg/LabelCount"};
  Child<UIImageClip> ClipQuality{this, "CommonItemBox/ItemGroup/ClipQuality"};
  Child<Image> ImageForEquip{this, "CommonItemBox/ImageForEquip"};
  Child<Text> LabelNeedCount{this, "CommonItemBox/LabelNeedCount"};
  Child<Image> New{this, "CommonItemBox/New"};
  Child<Node> Up{this, "CommonItemBox/Up"};
  // Not the mark that CommDramaRewardItem::SetSelected switches; that is `Selected` above.
  Child<Node> select{this, "CommonItemBox/select"};
};

struct UIPictureDrama : GameView {
  Child<Image> Bg{this, "Bg"};
  // No child of Bg, so PictureDrama::AlphaChange has to fade the two side by side.
  Child<Text> LabelSpeak{this, "SafeArena/LabelSpeak"};
  Child<Button> BtnSkip{this, "SafeArena/BtnSkip"};
};

}  // namespace UI::View
