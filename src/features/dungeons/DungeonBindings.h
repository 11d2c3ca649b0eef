/*
 * Ties the dungeon list, the dungeon page and their cells to named nodes of their layouts. A field
 * hands its owner and a slash-separated path to Child, so a node that is renamed or moved in the
 * layout needs its string changed here too. Both screens inherit one common top, which lets the
 * panel code write energy and keys for either with a single function. The cell structs are the
 * bases that DungeonItem and DungeonLevelInfoItem fill with data.
 */
#pragma once
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"

namespace UI::View {

/// What the list and the page of a dungeon both have at their top.
struct UIDungeonScreen : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> BtnEnergyAdd{this, "Energy/BtnEnergyAdd"};
  Child<Text> LabelEnergy{this, "Energy/LabelEnergy"};
  Child<Button> KeyAdd{this, "key/KeyAdd"};
  Child<Text> LabelKey{this, "key/LabelKey"};
  Child<Button> CloseBtn{this, "CloseBtn"};
  Child<Node> ScrollView{this, "ScrollView"};
  // New cells are created under this node: kinds of dungeon in the list, levels on the page. The
  // page also moves it to bring the chosen level into sight.
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
};

struct UIDungeonPanel : UIDungeonScreen {};

// The nodes below DungeonItem largely mirror those of a list cell, one step deeper in the path, so
// the page can show the same opening state as the cell.
struct UIDungeonShowInfoPanel : UIDungeonScreen {
  Child<Node> DungeonItem{this, "DungeonItem"};
  Child<Node> Open{this, "DungeonItem/Open"};
  Child<UIImageClip> LevelBg{this, "DungeonItem/LevelBg"};
  Child<Node> effectParent{this, "DungeonItem/effectParent"};
  Child<Text> TextName{this, "DungeonItem/TextName"};
  Child<Node> TimerObj{this, "DungeonItem/TimerObj"};
  Child<Text> TextCloseOrOpen{this, "DungeonItem/TimerObj/TextCloseOrOpen"};
  Child<Text> TextTime{this, "DungeonItem/TimerObj/TextTime"};
  Child<UIImageClip> ObtainItemClip{this, "DungeonItem/ObtainItemClip"};
  Child<Button> BtnFormation{this, "BtnFormation"};
  Child<Button> BtnGo{this, "BtnGo"};
  Child<Text> TextCostEnergy{this, "BtnGo/TextCostEnergy"};
  Child<Text> TextTimes{this, "TextTimes"};
  // Just switched on or off; the VIP bonus itself is written into TextTimes.
  Child<Node> TextVip{this, "TextVip"};
};

struct UIDungeonItem : IUIScrollItem {
  Child<Button> BtnOpen{this, "BtnOpen"};
  // Parent of the day marks, which ShowOpenDays looks up by name.
  Child<Node> Open{this, "Open"};
  Child<UIImageClip> Bg{this, "Bg"};
  Child<Node> effectParent{this, "effectParent"};
  Child<Text> TextName{this, "TextName"};
  Child<Node> TimerObj{this, "TimerObj"};
  Child<Text> TextCloseOrOpen{this, "TimerObj/TextCloseOrOpen"};
  Child<Text> TextTime{this, "TimerObj/TextTime"};
  Child<UIImageClip> ObtainItemClip{this, "ObtainItemClip"};
  // Active while the dungeon is closed, the opposite of effectParent.
  Child<Node> Lock{this, "Lock"};
};

struct UIDungeonLevelInfoItem : IUIScrollItem {
  Child<Image> ImageTitle{this, "ImageTitle"};
  Child<Text> TextLevel{this, "TextLevel"};
  Child<Button> BtnBg{this, "BtnBg"};
  Child<Node> SelectBox{this, "SelectBox"};
  Child<Node> MonsterHeadGrid{this, "MonsterHeadGrid"};
  Child<Node> ItemContent{this, "ItemContent"};

  // Pattern for the heads in MonsterHeadGrid. The fields of this group point into the pattern
  // itself.
  Child<Node> MonsterHeadItemTemplate{this, "MonsterHeadItemTemplate"};
  Child<UIImageClip> Frame1{this, "MonsterHeadItemTemplate/Frame1"};
  Child<Image> Icon{this, "MonsterHeadItemTemplate/Icon"};
  Child<UIImageClip> Frame2{this, "MonsterHeadItemTemplate/Frame2"};

  // Pattern for the rewards in ItemContent, bound in the same way.
  Child<Node> CommonItemBoxTemplate{this, "CommonItemBoxTemplate"};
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
  Child<Node> ImageForEquip{this, "CommonItemBoxTemplate/ImageForEquip"};
  Child<Text> LabelNeedCount{this, "CommonItemBoxTemplate/LabelNeedCount"};
  Child<Node> New{this, "CommonItemBoxTemplate/New"};
  Child<Node> Up{this, "CommonItemBoxTemplate/Up"};
  Child<Node> select{this, "CommonItemBoxTemplate/select"};
};

}  // namespace UI::View
