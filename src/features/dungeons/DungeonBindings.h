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
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
};

struct UIDungeonPanel : UIDungeonScreen {};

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
  Child<Node> TextVip{this, "TextVip"};
};

struct UIDungeonItem : IUIScrollItem {
  Child<Button> BtnOpen{this, "BtnOpen"};
  Child<Node> Open{this, "Open"};
  Child<UIImageClip> Bg{this, "Bg"};
  Child<Node> effectParent{this, "effectParent"};
  Child<Text> TextName{this, "TextName"};
  Child<Node> TimerObj{this, "TimerObj"};
  Child<Text> TextCloseOrOpen{this, "TimerObj/TextCloseOrOpen"};
  Child<Text> TextTime{this, "TimerObj/TextTime"};
  Child<UIImageClip> ObtainItemClip{this, "ObtainItemClip"};
  Child<Node> Lock{this, "Lock"};
};

struct UIDungeonLevelInfoItem : IUIScrollItem {
  Child<Image> ImageTitle{this, "ImageTitle"};
  Child<Text> TextLevel{this, "TextLevel"};
  Child<Button> BtnBg{this, "BtnBg"};
  Child<Node> SelectBox{this, "SelectBox"};
  Child<Node> MonsterHeadGrid{this, "MonsterHeadGrid"};
  Child<Node> MonsterHeadItemTemplate{this, "MonsterHeadItemTemplate"};
  Child<Node> CommonItemBoxTemplate{this, "CommonItemBoxTemplate"};
  Child<Node> ItemContent{this, "ItemContent"};
};

}  // namespace UI::View
