/*
 * Binds the widgets of the battle views to their places in the layouts: a member pairs a widget
 * type with a path that starts at the view's own node. The structs hold no logic; classes such as
 * BattlePanel and BattleItem derive from them and use the members as ready handles. A path is
 * plain text that the compiler cannot check, so renaming or moving a node in a layout needs the
 * same change here. Child stands for one widget, Children for a group found under one path.
 */
#pragma once
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIToggle.h"

// Where the widgets of the battle screen sit in their layouts.

namespace UI::View {

// Everything but Huds and Mask lies under NotchArena. BattlePanel derives from this and hides in
// OnInitialize what must not show at the start: the turn order, the arena info, the win detail,
// the tips and the buttons.
struct UIBattlePanel : GameView {
  // Parent of the actors' HUDs. BattlePanel also takes the root canvas from this node to keep HUDs
  // over moving actors.
  Child<Node> Huds{this, "Huds"};
  // The turn order icons are put directly into this node, not into ActionBar below it.
  Child<Node> ZoneAction{this, "NotchArena/ZoneAction"};
  Child<Node> ActionBar{this, "NotchArena/ZoneAction/ActionBar"};
  Child<Node> ZoneSkills{this, "NotchArena/ZoneSkills"};
  // The passive places bring their touch widget with the layout and are switched on and off, while
  // the SkillSlot nodes are parents: BattlePanel instantiates a BattleSkillItem in each.
  Child<Node> PassiveSkill1{this, "NotchArena/ZoneSkills/PassiveSkills/PassiveSkill1"};
  Child<Node> PassiveSkill2{this, "NotchArena/ZoneSkills/PassiveSkills/PassiveSkill2"};
  Child<Node> PassiveSkill3{this, "NotchArena/ZoneSkills/PassiveSkills/PassiveSkill3"};
  Child<Node> SkillSlot0{this, "NotchArena/ZoneSkills/SkillSlot0"};
  Child<Node> SkillSlot1{this, "NotchArena/ZoneSkills/SkillSlot1"};
  Child<Node> SkillSlot2{this, "NotchArena/ZoneSkills/SkillSlot2"};
  Child<Node> SkillSlot3{this, "NotchArena/ZoneSkills/SkillSlot3"};
  Child<Node> ZoneTips{this, "NotchArena/ZoneTips"};
  Child<Text> SkillDesc{this, "NotchArena/ZoneTips/Image/SkillDesc"};
  Child<Text> SkillName{this, "NotchArena/ZoneTips/SkillName"};
  Child<Text> SkillType{this, "NotchArena/ZoneTips/SkillType"};
  Child<Node> ZoneStar{this, "NotchArena/ZoneStar"};
  // Wave text, stars and star detail all sit in here, so the arena view clears them by hiding this
  // one node.
  Child<Node> ZoneWave{this, "NotchArena/ZoneWave"};
  // OnInitialize binds a StageStarDetailPanel to this node, so that panel comes with the layout
  // and is not instantiated.
  Child<Node> StarDetail{this, "NotchArena/ZoneWave/starDetail=Kiv.Battle3.StageStarDetailPanel"};
  Child<Text> TxtWave{this, "NotchArena/ZoneWave/TxtWave"};
  // Clip 1 marks a star that is earned, clip 0 one that is not.
  Child<UIImageClip> Star0{this, "NotchArena/ZoneWave/Star0"};
  Child<UIImageClip> Star1{this, "NotchArena/ZoneWave/Star1"};
  Child<UIImageClip> Star2{this, "NotchArena/ZoneWave/Star2"};
  Child<Button> BtnPause{this, "NotchArena/BtnPause"};
  // An image with two clips instead of a Button: clip 1 while automatic play is on, clip 0 while
  // it is off.
  Child<UIImageClip> BtnAuto{this, "NotchArena/BtnAuto"};
  Child<Button> BtnViewBuff{this, "NotchArena/BtnViewBuff"};
  Child<Button> BtnSpeed{this, "NotchArena/BtnSpeed"};
  Child<Node> WinDetailPanel{this, "NotchArena/WinDetailPanel"};
  Child<Node> WinDetailTextBox{this, "NotchArena/WinDetailPanel/WinDetailTextBox"};
  Child<Text> WinDetailText{this, "NotchArena/WinDetailPanel/WinDetailTextBox/WinDetailText"};
  Child<Button> WinDetailBtn{this, "NotchArena/WinDetailPanel/WinDetailBtn"};
  Child<Node> ArenaPlayerInfo{this, "NotchArena/ArenaPlayerInfo"};
  Child<Node> pvpFire{this, "NotchArena/ArenaPlayerInfo/pvpFire"};
  Child<Text> SelfAccountName{this, "NotchArena/ArenaPlayerInfo/SelfAccountName"};
  Child<Text> EnemyAccountName{this, "NotchArena/ArenaPlayerInfo/EnemyAccountName"};
  Child<Text> TotoalRoundCount{this, "NotchArena/ArenaPlayerInfo/TotoalRoundCount"};
  Child<Image> Mask{this, "Mask"};
};

struct UIStageStarDetailPanel : GameView {
  Child<Node> Content{this, "Content"};
  Children<Text> Txts{this, "Content/Txts"};
  Children<Image> Icons{this, "Content/Icons"};
  Child<Image> BtnClose{this, "BtnClose"};
};

struct UIBattleStarPanel : GameView {
  Child<Node> Content{this, "Content"};
  Children<Text> Txts{this, "Content/Txts"};
  Child<Image> Toggle{this, "Content/Toggle"};
  Children<UIImageClip> Stars{this, "Stars"};
};

struct UIBattleSkillItem : GameView {
  Child<Image> Icon{this, "Icon"};
  Child<Image> BgType{this, "Icon/BgType"};
  Child<Node> ImgCD{this, "Icon/ImgCD"};
  Child<Image> ImgLock{this, "Icon/ImgLock"};
  Child<UIImageClip> SkillBg{this, "Icon/SkillBg"};
  Child<Text> DisplayTag{this, "Icon/DisplayTag"};
  Child<Text> TextCD{this, "TextCD"};
};

struct UIBattlePlayerIcon : GameView {
  Child<Image> IconEye{this, "IconEye"};
  Child<Image> IconFace{this, "IconFace"};
  Child<Node> Mask{this, "Mask"};
  Child<Image> IconHair{this, "Mask/IconHair"};
  Child<UIImageClip> HpCircle{this, "HpCircle"};
  Child<Node> SkillName{this, "SkillName"};
  Child<Text> LabelSkill{this, "SkillName/LabelSkill"};
  Child<Node> head{this, "head"};
  Child<UIImageClip> HeadIcon{this, "head/HeadIcon"};
};

// Over the actors

struct UIBattleHud : GameView {
  Child<Node> ShieldBox{this, "ShieldBox"};
  Child<Image> ShieldBar{this, "ShieldBox/ShieldBar"};
  Child<Image> HpBar{this, "HpBar"};
  // The member's name differs from the node's; the path is what has to match the layout.
  Child<Node> HpRulerObject{this, "HpRulerGameObject"};
  Child<Node> Buffs{this, "Buffs"};
  Child<Node> EleBg{this, "EleBg"};
  Child<UIImageClip> Element{this, "EleBg/Element"};
  Child<Image> IconEffect{this, "IconEffect"};
  Child<Node> TargetMark{this, "TargetMark"};
  Child<Node> NotTargetMark{this, "NotTargetMark"};
};

struct UIBattleBossHud : GameView {
  Child<Image> ImgHp2{this, "HpBarBox/ImgHp2"};
  Child<Image> ImgHp1{this, "HpBarBox/ImgHp1"};
  Child<Image> ImgShine{this, "HpBarBox/ImgShine"};
  Child<Text> HpTier{this, "HpTier"};
  // In the boss layout the shield and the buffs lie one level deeper, in InfoPane, so these paths
  // cannot be shared with UIBattleHud.
  Child<Node> ShieldBox{this, "InfoPane/ShieldBox"};
  Child<Image> ShieldBar{this, "InfoPane/ShieldBox/ShieldBar"};
  Child<Node> Buffs{this, "InfoPane/Buffs"};
  Child<Node> TargetMark{this, "TargetMark"};
  Child<Node> NotTargetMark{this, "NotTargetMark"};
};

struct UIBattleBuffIcon : GameView {
  Child<Image> Icon{this, "Icon"};
  // The type is written engine::Text because the member itself is called Text and would hide the
  // type's short name within this struct.
  Child<engine::Text> Text{this, "Text"};
};

struct UIBattleBossBuff : GameView {
  Child<Image> Icon{this, "Icon"};
  Child<engine::Text> Text{this, "Text"};
};

struct UIBattlePopText : GameView {
  Child<Text> LabelText{this, "LabelText"};
  Child<Image> IconCrit{this, "IconCrit"};
  Child<Text> CritText{this, "CritText"};
  Child<Text> NormalText{this, "NormalText"};
  Child<Text> HealText{this, "HealText"};
};

struct UIBattleBubbleTalk : IUIScrollItem {
  Child<Image> ImgBubble{this, "ImgBubble"};
  Child<engine::Text> Text{this, "ImgBubble/Text"};
  Child<Image> ImgAnchor{this, "ImgAnchor"};
};

// No widgets to bind: the struct just gives the view a type of its own.
struct UIBattleTargetArrow : GameView {};

// What explains something

struct UIBuffItemRenderer : IUIScrollItem {
  Child<Image> ImgBuff{this, "ImgBuff"};
  Child<Text> TxtNum{this, "TxtNum"};
  Child<Text> TxtName{this, "TxtName"};
  Child<Text> TxtDes{this, "TxtDes"};
};

struct UIBattleActorDetailPopup : GameView {
  Child<Image> IconEye{this, "Head/IconEye"};
  Child<Image> IconFace{this, "Head/IconFace"};
  Child<Image> IconHair{this, "Head/IconHair"};
  Child<Image> IconJob{this, "IconJob"};
  Child<Text> TxtName{this, "TxtName"};
  Child<Text> TxtLv{this, "TxtLv"};
  Child<Text> TxtTag{this, "TxtTag"};
  Child<Text> TxtActorDes{this, "TxtActorDes"};
  Child<UIScroller> BuffList{this, "BuffList"};
};

struct UISpecialBuffViewPopup : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Node> PlayerBuffTitle{this, "PlayerBuffTitle"};
  Child<Node> SceneBuffTitle{this, "SceneBuffTitle"};
  Child<Node> ItemRenderer{this, "ItemRenderer"};
  // The scrolled area. ItemRenderer and the two ItemNo nodes lie outside it, directly under the
  // popup.
  Child<Node> Content{this, "ScrollView/Viewport/Content"};
  Child<Node> ItemNoStageBuff{this, "ItemNoStageBuff"};
  Child<Node> ItemNoBlessBuff{this, "ItemNoBlessBuff"};
};

struct UIBattleOptionPopup : GameView {
  Child<Button> ButtonCancel{this, "ButtonCancel"};
  Child<Button> ButtonQuit{this, "ButtonQuit"};
};

struct UIBattleBossShowPanel : GameView {
  Child<Text> TextBossName{this, "TextBossName"};
  Child<Text> TextBossDesc{this, "TextBossDesc"};
};

struct UIPVPDeathModeTips : GameView {};

// BattleItem derives from this: it listens for taps on Icon and shows CoolMask while a god cannot
// be summoned yet.
struct UIBattleItem : GameView {
  Child<Image> Icon{this, "Icon"};
  Child<UIToggle> Border{this, "Border"};
  Child<Image> CoolMask{this, "CoolMask"};
};

// Bindings that only scripts use.

struct UIBattleGodItem : GameView {
  Child<Image> Icon{this, "Icon"};
  Child<Image> Lock{this, "Lock"};
  Child<Image> CD{this, "CD"};
};

struct UIBuffItem : IUIScrollItem {
  Child<Image> ImgProgress{this, "ImgProgress"};
  Child<Text> LabelTime{this, "LabelTime"};
  Child<Image> Icon{this, "Icon"};
  Child<Text> BuffName{this, "BuffName"};
  Child<Text> Desc{this, "Desc"};
};

}  // namespace UI::View
