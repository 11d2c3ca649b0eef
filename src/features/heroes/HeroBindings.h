/*
 * Ties the hero screens to their layouts: a struct stands for one view, and a member pairs a
 * widget type with the path of its node inside that view. `Child` names a single node, `Children`
 * the widgets gathered under one. A panel builds on such a struct, as `HeroAttributePanel` does
 * through `Shows`, and uses the members as its own. There is no logic here, but the paths are a
 * contract with the layouts: spaces, bracketed numbers and odd spellings belong to the node names
 * and have to change on both sides together.
 */
#pragma once
#include "engine/input.h"
#include "features/heroes/shared/HeroAttrItemFacade.h"
#include "ui/widgets/UIImageClip.h"
#include "ui/widgets/UIScroller.h"
#include "ui/widgets/UIText.h"
#include "ui/widgets/UIToggle.h"

// Where the widgets of the hero screens sit in their layouts.

namespace UI::View {

// `Background` and `Zhezhao` sit beside `SafeArea`, everything else inside it, so changes to that
// node leave these two alone.
struct UIHeroPanel : GameView {
  Child<Image> Background{this, "Background"};
  Child<Node> Zhezhao{this, "Zhezhao"};
  // The group is reached as a whole, but the two labels below reach into `ToggleEquip` and
  // `ToggleAttr` by name. Renaming one of those tabs breaks its label's path and not the group's.
  Children<UIToggle> TabGroup{this, "SafeArea/TabGroup"};
  Child<UIText> TextEquip{this, "SafeArea/TabGroup/ToggleEquip/TextEquip"};
  Child<UIText> TextAttr{this, "SafeArea/TabGroup/ToggleAttr/TextAttr"};
  // A sibling of `TabGroup`, so it is not among the toggles gathered there and needs handling of
  // its own.
  Child<UIToggle> ToggleFashion{this, "SafeArea/ToggleFashion"};
  Child<Button> ButtonBack{this, "SafeArea/ButtonBack"};
  Child<Node> ModelAnchor{this, "SafeArea/ModelAnchor"};
  Child<Node> HeroSimpleInfoAnchor{this, "SafeArea/HeroSimpleInfoAnchor"};
  Child<Node> BoxCon{this, "SafeArea/BoxCon"};
  Child<Node> EquipInfoParent{this, "SafeArea/EquipInfoParent"};
  Child<Node> TalentAnchor{this, "SafeArea/TalentAnchor"};
  Child<Node> TabContent{this, "SafeArea/TabContent"};
  Child<Node> EffectAnchor{this, "SafeArea/EffectAnchor"};
};

struct UIHeroListPanel : GameView {
  Child<Image> Background{this, "Background"};
  Child<Button> closeBtn{this, "SafeArea/flagTitle/closeBtn"};
  Children<UIToggle> selectButtonGroup{this, "SafeArea/selectButtonGroup"};
  Child<UIScroller> ItemScroller{this, "SafeArea/ItemScroller"};
  Child<Node> Scroller{this, "SafeArea/ItemScroller/Scroller"};
};

// An item for a scroller, not a plain view. Hiding `itemGroup` removes portrait, name and progress
// in one go and leaves `itemPress` and `emptyBg` in place.
struct UIHeroListItem : IUIScrollItem {
  Child<Button> itemPress{this, "itemPress"};
  Child<Node> emptyBg{this, "itemPress/emptyBg"};
  Child<Node> itemGroup{this, "itemPress/itemGroup"};
  Child<Image> npcBg{this, "itemPress/itemGroup/npcBg"};
  Child<Node> iconParent{this, "itemPress/itemGroup/iconParent"};
  Child<Image> IconEye{this, "itemPress/itemGroup/iconParent/IconEye"};
  Child<Image> IconFace{this, "itemPress/itemGroup/iconParent/IconFace"};
  Child<Node> Mask{this, "itemPress/itemGroup/iconParent/Mask"};
  // The hair lies inside `Mask`, unlike eye and face, so hiding the mask hides the hair alone.
  Child<Image> IconHair{this, "itemPress/itemGroup/iconParent/Mask/IconHair"};
  Child<UIImageClip> BgClip{this, "itemPress/itemGroup/iconParent/BgClip"};
  Child<Text> nameText{this, "itemPress/itemGroup/nameText"};
  Child<Node> ProgressBg{this, "itemPress/itemGroup/ProgressBg"};
  Child<Image> ProgressVal{this, "itemPress/itemGroup/ProgressBg/ProgressVal"};
  Child<Text> heroLvText{this, "itemPress/itemGroup/ProgressBg/heroLvText"};
};

// Values and icons live in two parallel groups, `Content` and `Content (1)`. Hiding a value
// therefore leaves its icon standing, and both must be switched.
struct UIHeroSimpleInfoView : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Button> ButtonInfo{this, "ButtonInfo"};
  Child<Text> Attack{this, "Content/Attack"};
  Child<Text> Hp{this, "Content/Hp"};
  Child<Text> Defence{this, "Content/Defence"};
  Child<UIImageClip> AttackIcon{this, "Content (1)/AttackIcon"};
  Child<UIImageClip> HpIcon{this, "Content (1)/HpIcon"};
  Child<UIImageClip> DefenceIcon{this, "Content (1)/DefenceIcon"};
};

// Adds nothing to its base, so a path changed there changes for both views.
struct UIHeroSimpleInfo : UIHeroSimpleInfoView {};

/// The head of the screens on which a hero is selected.
struct UIHeroHead : GameView {
  // Parent of all the other members, so switching this one node shows or hides the whole head.
  Child<Node> HeroInfo{this, "SafeArea/HeroInfo"};
  Child<Image> ImgJob{this, "SafeArea/HeroInfo/ImgJob"};
  Child<Text> HeroName{this, "SafeArea/HeroInfo/HeroName"};
  Child<Text> JobDesc{this, "SafeArea/HeroInfo/JobDesc"};
  Child<Image> ImgExp{this, "SafeArea/HeroInfo/ImgExp"};
  Child<Text> LabelHeroLevel{this, "SafeArea/HeroInfo/LabelHeroLevel"};
};

// The two pairs of job and level have no parent of their own, nor has `douhao` between them. To
// hide one pair, each of its nodes must be switched.
struct UIHeroOccRequireLevel : GameView {
  Child<UIText> requirement{this, "requirement"};
  Child<Text> jobName1{this, "jobName1"};
  Child<UIImageClip> ImgOccLevel1{this, "ImgOccLevel1"};
  Child<Node> douhao{this, "douhao"};
  Child<Text> jobName2{this, "jobName2"};
  Child<UIImageClip> ImgOccLevel2{this, "ImgOccLevel2"};
};

struct UIHeroIconItem : GameView {
  Child<Node> SelectObj{this, "SelectObj"};
  Child<Button> BgCircle{this, "BgCircle"};
  Child<Image> IconEye{this, "IconEye"};
  Child<Image> IconFace{this, "IconFace"};
  Child<Node> Mask{this, "Mask"};
  Child<Image> IconHair{this, "Mask/IconHair"};
  Child<UIImageClip> BgClip{this, "BgClip"};
  Child<UIImageClip> HeadIcon{this, "HeadIcon"};
};

struct UIHeroModelPanel : GameView {
  Child<RawImage> AvatarShowcase{this, "AvatarShowcase"};
  // Holds name, level, experience and job. The hero arrows, the equipment slots and the restore
  // button lie outside and stay when it is hidden.
  Child<Node> CommHeroInfoHud{this, "CommHeroInfoHud"};
  Child<Image> ImgExp{this, "CommHeroInfoHud/ImgExp"};
  // A plain `Node` despite its name, as `BtnAddExp` is an `Image`: neither offers the members of a
  // `Button`.
  Child<Node> BtnChangeName{this, "CommHeroInfoHud/BtnChangeName"};
  Child<Text> LabelHeroLevel{this, "CommHeroInfoHud/LabelHeroLevel"};
  Child<Text> LabelHeroName{this, "CommHeroInfoHud/LabelHeroName"};
  Child<Image> ImageJob{this, "CommHeroInfoHud/ImageJob"};
  Child<Image> BtnAddExp{this, "CommHeroInfoHud/BtnAddExp"};
  Child<Text> JobDesc{this, "CommHeroInfoHud/group/JobDesc"};
  Child<UIImageClip> ImgOccLevel{this, "CommHeroInfoHud/group/ImgOccLevel"};
  Child<Button> BtnHeadInfo{this, "CommHeroInfoHud/BtnHeadInfo"};
  Child<Button> ButtonPrevHero{this, "ButtonPrevHero"};
  Child<Button> ButtonNextHero{this, "ButtonNextHero"};
  Child<Node> EquipSlots{this, "EquipSlots"};
  Child<Node> Slot_Weapon{this, "EquipSlots/Slot_Weapon"};
  Child<Node> Slot_Head{this, "EquipSlots/Slot_Head"};
  Child<Node> Slot_Hand{this, "EquipSlots/Slot_Hand"};
  Child<Node> Slot_Body{this, "EquipSlots/Slot_Body"};
  Child<Node> Slot_Feet{this, "EquipSlots/Slot_Feet"};
  // The spelling is part of the path, so correcting it here alone would lose the node.
  Child<UIToggle> HelmentStateToggle{this, "HelmentStateToggle"};
  Child<Button> BtnRestore{this, "BtnRestore"};
};

// Repeats the slot paths of `UIHeroModelPanel` without a common base, so a renamed slot has to be
// changed in both structs.
struct UIHeroModelNullPanel : GameView {
  Child<Image> Face{this, "Face"};
  Child<Node> EquipSlots{this, "EquipSlots"};
  Child<Node> Slot_Weapon{this, "EquipSlots/Slot_Weapon"};
  Child<Node> Slot_Head{this, "EquipSlots/Slot_Head"};
  Child<Node> Slot_Hand{this, "EquipSlots/Slot_Hand"};
  Child<Node> Slot_Body{this, "EquipSlots/Slot_Body"};
  Child<Node> Slot_Feet{this, "EquipSlots/Slot_Feet"};
};

// `Null` and `Equip` are separate branches for the two looks of a slot. `ImgActive` and
// `hasEquiped` belong to neither and keep their state when the branches are switched.
struct UIArmoryEquipSlot : GameView {
  Child<Node> Null{this, "Null"};
  Child<UIImageClip> ImgSlotType{this, "Null/ImgSlotType"};
  Child<Node> Equip{this, "Equip"};
  Child<UIImageClip> ClipBgQuality{this, "Equip/ClipBgQuality"};
  Child<Image> ImgIcon{this, "Equip/ImgIcon"};
  Child<Node> EnhanceBg{this, "Equip/EnhanceBg"};
  Child<Text> LabelEnhanceLevel{this, "Equip/EnhanceBg/LabelEnhanceLevel"};
  Children<Image> Stars{this, "Equip/Stars"};
  Child<Node> LvBg{this, "Equip/LvBg"};
  Child<Text> LabelLv{this, "Equip/LvBg/LabelLv"};
  Child<UIImageClip> ClipQuality{this, "Equip/ClipQuality"};
  Child<Node> Up{this, "Equip/Up"};
  Child<Image> ImgActive{this, "ImgActive"};
  Child<Image> hasEquiped{this, "hasEquiped"};
};

struct UICommonHeroShowcase : GameView {
  Child<RawImage> ImgShowcase{this, "ImgShowcase"};
  Child<Button> BtnOk{this, "BtnOk"};
  Child<Button> imghead{this, "imghead"};
  Child<Text> HeroName{this, "HeroName"};
  Child<Button> BtnBack{this, "BtnBack"};
  // This list is under `Heros`; the attributes and skills below are in a second scroll view at the
  // root, whose path differs only by that first part.
  Child<Node> Content{this, "Heros/Scroll View/Viewport/Content"};
  Child<Node> PrimaryAttr{this, "Scroll View/Viewport/Content/PrimaryAttr"};
  Child<Node> ForeignAttr{this, "Scroll View/Viewport/Content/ForeignAttr"};
  Child<Node> Skills{this, "Scroll View/Viewport/Content/imghead (2)/Skills"};
  Child<Image> Tips{this, "Tips"};
  Child<Text> LabelSkillDesc{this, "Tips/LabelSkillDesc"};
};

struct UIBattleHeroHead : GameView {
  Child<UIImageClip> Job{this, "Job"};
  Child<Text> Name{this, "Name"};
  Child<Text> Lv{this, "Lv"};
  Child<Node> Normal{this, "Normal"};
};

// Attributes and experience

struct UIHeroDetailInfoItem : Kiv::UI::AttrRowView {};
// Shares its widgets with `UIHeroDetailInfoItem` through `AttrRowView`, so both layouts must
// follow a change there.
struct UIHeroExpPanelAttrItem : Kiv::UI::AttrRowView {};

struct UIHeroDetailInfoView : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> BtnInfo{this, "BtnInfo"};
  Child<Node> Content{this, "Content"};
};

struct UIHeroDetailInfo : GameView {  // for scripts
  Child<Text> NameItem{this, "NameItem"};
  Child<Node> Attr{this, "Scroll View/Viewport/Content/Attr"};
  Child<Node> Element{this, "Scroll View/Viewport/Content/Element"};
  Child<Text> ElementContent{this, "Scroll View/Viewport/Content/Element/ElementContent"};
};

struct UIHeroAttributePanel : GameView {
  Child<Node> tile{this, "Image (2)/tile"};
  Child<Node> SkillGroup{this, "SkillGroup"};
  Child<Button> BtnOpenSkill{this, "BtnOpenSkill"};
  // `HeroAttributePanel` shows either this or `NoSet`. Title, list and arrows are inside, so they
  // vanish with it.
  Child<Node> HasSet{this, "HasSet"};
  Child<Node> SetTitleImage{this, "HasSet/SetTitleImage"};
  Child<Text> SetTitle{this, "HasSet/SetTitleImage/SetTitle"};
  // The set view is embedded here, as a child of this node.
  Child<Node> Content{this, "HasSet/Scroll View/Viewport/Content"};
  // The arrows are images, not buttons, which is why the panel binds them with `OnTap`.
  Child<Image> LeftArrow{this, "HasSet/LeftArrow"};
  Child<Image> RightArrow{this, "HasSet/RightArrow"};
  Child<Node> NoSet{this, "NoSet"};
};

struct UIArmorySuccessEffect : GameView {
  Child<Node> Group{this, "Group"};
};

struct UICreateAttrItem : GameView {
  // The type is qualified because the member has the same name, which hides the type inside this
  // struct.
  Child<engine::Text> Text{this, "Text"};
  // Takes only the active blocks: of five with two switched off, three are gathered. An index here
  // need not match the position in the layout.
  Children<UIImageClip> BlockParent{this, "BlockParent", Which::Active};
};

struct UIHeroExpPanel : GameView {
  Child<Image> BtnClose{this, "BtnClose"};
  Child<Image> IconEye{this, "bg/Info/Head/IconEye"};
  Child<Image> IconFace{this, "bg/Info/Head/IconFace"};
  // Directly under `Head`, with no `Mask` between as in `UIHeroListItem`, so the two paths are not
  // interchangeable.
  Child<Image> IconHair{this, "bg/Info/Head/IconHair"};
  Child<Node> AmountBg{this, "bg/Info/Head/AmountBg"};
  Child<Text> LabelLevel{this, "bg/Info/Head/AmountBg/LabelLevel"};
  Child<Image> Job{this, "bg/Info/Job"};
  Child<Text> Name{this, "bg/Info/Name"};
  Child<Image> FakeExp{this, "bg/Info/Exp/FakeExp"};
  Child<Image> RealExp{this, "bg/Info/Exp/RealExp"};
  Child<Text> TxtExp{this, "bg/Info/Exp/TxtExp"};
  Child<Node> ItemGroup{this, "bg/function1/ItemGroup"};
  Child<Node> attributeGroup{this, "bg/bg2/attributeGroup"};
  Child<Button> BtnConfirm{this, "bg/BtnConfirm"};
  Child<Button> BtnReset{this, "bg/BtnReset"};
  // Outside `bg`, so it can be switched without touching the panel's content.
  Child<Node> effectMask{this, "effectMask"};
};

struct UISelectHeroExpPanel : GameView {
  Child<Image> ImgFrame{this, "ImgFrame"};
  Child<Text> ItemName{this, "Tittle/ItemName"};
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Node> Content{this, "Scroll View/Viewport/Content"};
};

struct UISelectHeroExpItem : GameView {
  Child<Node> Icon{this, "Icon"};
  Child<Image> IconEye{this, "Icon/IconEye"};
  Child<Image> IconFace{this, "Icon/IconFace"};
  Child<Image> IconHair{this, "Icon/IconHair"};
  // Level and slider hang under nodes that differ only in their number, 3 here and 2 for `Slider`.
  Child<Text> Lv{this, "Image (3)/Lv"};
  Child<Text> Name{this, "Name"};
  Child<Text> Exp{this, "Exp"};
  Child<Image> Slider{this, "Image (2)/Slider"};
  Child<Node> Fenge{this, "Fenge"};
};

struct UISelectHeroPanel : GameView {
  // A plain node and not a `UIScroller` as in `UIHeroListPanel`; items go under `Content` inside
  // it.
  Child<Node> Scroller{this, "Scroller"};
  Child<Node> Content{this, "Scroller/Viewport/Content"};
  Child<Button> BtnCancel{this, "BtnCancel"};
};

// The portrait parts sit at the root, while `UISelectHeroExpItem` keeps them under `Icon`. Here
// there is no single node that hides the whole portrait.
struct UISelectHeroItem : GameView {
  Child<Image> IconEye{this, "IconEye"};
  Child<Image> IconFace{this, "IconFace"};
  Child<Image> IconHair{this, "IconHair"};
  Child<Text> Lv{this, "Lv"};
  Child<Text> Name{this, "Name"};
  Child<Node> Spliter{this, "Spliter"};
};

struct UIHeroEquipPanel : GameView {
  // The title's node is called `tile` in the layout, under a numbered image.
  Child<UIText> Title{this, "Image (3)/tile"};
  Child<UIScroller> ItemScroller{this, "ItemScroller"};
  Child<Node> Scroller{this, "ItemScroller/Scroller"};
  Children<UIToggle> EquipToggles{this, "EquipToggles"};
};

}  // namespace UI::View
