/*
 * Ties the widgets of the home screen's layouts to typed members, so that the code of the views
 * reaches them without searching. Each member is given its view and a path of node names that
 * starts at the root of that view. The structs hold no logic of their own; what happens to the
 * widgets is decided by the code that uses them. A path has to match the layout exactly, so a node
 * that is renamed or moved there needs its path changed here too.
 */
#pragma once
#include "framework/assets/ImageLoader.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIText.h"

// Where the widgets of the home screen sit in their layouts.

namespace UI::View {

/// The header of the home screen.
struct UIHomePanel : GameView {
  Child<Image> ResPanel{this, "ResPanel"};
  // Each material has its node bound besides its label, so the whole counter can be shown or
  // hidden at once.
  Child<Node> Wood{this, "ResPanel/Wood"};
  Child<Text> LabelWood{this, "ResPanel/Wood/LabelWood"};
  Child<Node> Stone{this, "ResPanel/Stone"};
  Child<Text> LabelStone{this, "ResPanel/Stone/LabelStone"};
  Child<Node> Iron{this, "ResPanel/Iron"};
  Child<Text> LabelIron{this, "ResPanel/Iron/LabelIron"};
  // Also the place that collected materials fly to, as the layout gives them no target of their
  // own.
  Child<Button> BtnExpand{this, "ResPanel/BtnExpand"};
  Child<Text> TimeText{this, "TimeText"};
  // The target of collected coins, as ImgEnergy is that of collected energy. Moving either node in
  // the layout moves the end of the flight.
  Child<Node> ImgCoin{this, "Coin/ImgCoin"};
  Child<Text> LabelCoin{this, "Coin/LabelCoin"};
  Child<Button> BtnCoinAdd{this, "Coin/BtnCoinAdd"};
  Child<Node> ImgEnergy{this, "Energy/ImgEnergy"};
  Child<Text> LabelEnergy{this, "Energy/LabelEnergy"};
  Child<Button> BtnEnergyAdd{this, "Energy/BtnEnergyAdd"};
  Child<Text> LabelGem{this, "Gem/LabelGem"};
  Child<Button> BtnGemAdd{this, "Gem/BtnGemAdd"};
  Child<Image> PlayerIcon{this, "PlayerHud/AvatarBg/PlayerIcon"};
  Child<Image> ImageFrames{this, "PlayerHud/AvatarBg/ImageFrames"};
  Child<Image> ImgExp{this, "PlayerHud/ImgExp"};
  Child<Text> LabelName{this, "PlayerHud/LabelName"};
  Child<Text> LabelLvl{this, "PlayerHud/LabelLvl"};
  Child<Text> TextTestTime{this, "TextTestTime"};
  Child<Button> BtnFriend{this, "RightBtns/BtnFriend"};
  Child<Button> BtnInputInviteCode{this, "RightBtns/BtnInputInviteCode"};
  // Lies below the button, so it disappears together with it.
  Child<Text> TxtInviteCodeTime{this, "RightBtns/BtnInputInviteCode/TxtInviteCodeTime"};
  Child<Button> BtnFaceBook{this, "RightBtns/BtnFaceBook"};
};

/// The drawer of the main buttons; a button is named by the number of its function.
struct UIHomeMainButtonsPanel : GameView {
  Child<Image> ImageAnchor{this, "ImageAnchor"};
  Child<Node> MenuRight{this, "Right/MenuRight"};
  Child<Node> RightContainer{this, "Right/MenuRight/RightContainer"};
  // The 8 in the path is the name of a node and not a position, so the order of the buttons does
  // not matter.
  Child<Button> Icon{this, "Right/MenuRight/RightContainer/8/Icon"};
  Child<Node> MenuBottom{this, "Bottom/MenuBottom"};
  Child<Node> BottomContainer{this, "Bottom/MenuBottom/BottomContainer"};
  Child<Button> MenuHideButton{this, "MenuHideButton"};
  Child<Image> Darts{this, "MenuHideButton/Darts"};
  Child<Image> AnimateImage{this, "AnimateImage"};
  Child<Node> BuildPopMsg{this, "BuildPopMsg"};
};

/// The menu over a chosen building.
struct UIHomePopMenu : GameView {
  Child<Node> MaskControl{this, "MaskControl"};
  Child<Image> bg{this, "bg"};
  Child<Node> BtnGroup{this, "BtnGroup"};
};

/// One of its buttons.
struct UIPopMenuButton : GameView {
  // Holds everything but GetNum: hiding it takes the icon, name, dot and lock along, while the
  // number stays.
  Child<Button> Bg{this, "Bg"};
  Child<UIImageClip> IconClip{this, "Bg/IconClip"};
  Child<Text> LabelName{this, "Bg/LabelName"};
  Child<Node> Red{this, "Bg/Red"};
  Child<Button> LockBtn{this, "Bg/LockBtn"};
  Child<Text> GetNum{this, "GetNum"};
};

/// A countdown that follows a building.
struct UIHomeBuildProgress : GameView {
  Child<Image> ImgProgress{this, "ImgProgress"};
  Child<Text> LabelTime{this, "LabelTime"};
};

/// Congratulates on a building or a level.
struct UIHomeBuildingTips : GameView {
  // The parent of all the others here, so switching it off hides the whole message. LevelUp and
  // NewBuild are separate branches below it, and each can be shown without the other.
  Child<Button> mask{this, "mask"};
  Child<Node> EffectParent{this, "mask/EffectParent"};
  Child<Node> LevelUp{this, "mask/LevelUp"};
  Child<Node> MoreThanTree{this, "mask/LevelUp/CommRewardShowcase/MoreThanTree"};
  Child<Text> tipsName{this, "mask/LevelUp/tipsName"};
  Child<Text> CurrentLevel{this, "mask/LevelUp/Up/CurrentLevel"};
  Child<Text> level{this, "mask/LevelUp/Up/level"};
  Child<Node> UpObj{this, "mask/LevelUp/Up/UpObj"};
  Child<Image> Upp{this, "mask/LevelUp/Up/UpObj/Upp"};
  Child<Node> Congratulations{this, "mask/Congratulations"};
  Child<Node> NewBuild{this, "mask/NewBuild"};
  Child<Image> BuildIcon{this, "mask/NewBuild/BuildIcon"};
  Child<Text> TextName{this, "mask/NewBuild/Image/TextName"};
};

struct UIBuildCameraDrag : GameView {
  // Bound as a plain node despite its name. Within this struct the member hides the widget type
  // Image.
  Child<Node> Image{this, "Image"};
};

/// Coins, gems and energy, with a way back.
struct UITopResourcesBar : GameView {
  // These names also occur in UIHomePanel, but here they lie directly below the root, so the paths
  // of the two cannot be exchanged.
  Child<Button> BtnEnergyAdd{this, "BtnEnergyAdd"};
  Child<Button> BtnGemAdd{this, "BtnGemAdd"};
  Child<Button> BtnCoinAdd{this, "BtnCoinAdd"};
  Child<Text> LabelCoin{this, "LabelCoin"};
  Child<Text> LabelEnergy{this, "LabelEnergy"};
  Child<Text> LabelGem{this, "LabelGem"};
  Child<Button> ButtonBack{this, "ButtonBack"};
};

}  // namespace UI::View
