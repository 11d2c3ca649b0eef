/*
 * Ties the fields of two views, the formation screen and a hero card in its lists, to nodes of
 * their layouts. Each field is given its owner and a path of node names that starts at the owner's
 * root, so renaming or moving a node in a layout means changing the path here. The parts of a card
 * are listed twice, once below the screen's own drag card and once for the list item, and both
 * lists have to be kept alike.
 */
#pragma once
#include "ui/common.h"
#include "ui/widgets/BarRuler.h"

// Where the widgets of the formation screen sit in their layouts.

namespace UI::View {

struct UIFormationPanel : GameView {
  Child<Image> Bg{this, "Bg"};
  Child<Node> SelectBg{this, "SelectBg"};
  Child<UIScroller> HeroScrollView{this, "HeroScrollView"};
  Child<UIScroller> NpcScrollView{this, "NpcScrollView"};
  Child<Button> BtnReturn{this, "BtnReturn"};
  Child<UIText> FormationTypeText{this, "title/FormationTypeText"};
  // A group of toggles instead of one widget, picked with Which::Active.
  Children<UIToggle> TabGroup{this, "TabGroup", Which::Active};
  Child<Button> BtnGo{this, "BtnGo"};
  Child<UIText> BtnBattleText{this, "BtnGo/BtnBattleText"};
  Child<UIImageClip> ImgPay{this, "BtnGo/ImgPay"};
  Child<Text> TextEnergy{this, "BtnGo/TextEnergy"};
  // Parent of the two buttons below, so switching this node off hides both at once.
  Child<Node> PagodaBtns{this, "PagodaBtns"};
  Child<Button> BtnBuff{this, "PagodaBtns/BtnBuff"};
  Child<Button> BtnAddHp{this, "PagodaBtns/BtnAddHp"};
  // Each slot is bound by its own name, so the order of the nodes below Slots does not matter.
  Child<Image> Slot1{this, "Slots/Slot1"};
  Child<Image> Slot2{this, "Slots/Slot2"};
  Child<Image> Slot3{this, "Slots/Slot3"};
  Child<Image> Slot4{this, "Slots/Slot4"};
  Child<Image> Slot5{this, "Slots/Slot5"};
  Child<Image> Slot6{this, "Slots/Slot6"};
  Child<Node> PageRoot{this, "PageRoot"};
  Child<Button> LeftPage{this, "PageRoot/LeftPage"};
  Child<Button> RightPage{this, "PageRoot/RightPage"};
  Child<engine::Text> TextPage{this, "PageRoot/TextPage"};
  Child<Button> BtnTowerGo{this, "BtnTowerGo"};
  // This member takes the name Text inside the struct, so the type has to be written engine::Text
  // here and in the fields that follow.
  Child<engine::Text> Text{this, "BtnTowerGo/Text"};

  // The card that stands for a dragged one
  Child<Node> FormationHeroMoveItem{this, "FormationHeroMoveItem"};
  // From here to ImageDrag the fields repeat those of UIFormationHeroItem, with
  // FormationHeroMoveItem/ before each path. The field is called Template while its node is called
  // Prefab; the path is what must match the layout.
  Child<Node> HeroListItemTemplate{this, "FormationHeroMoveItem/HeroListItemPrefab"};
  Child<Button> itemPress{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress"};
  // emptyBg and itemGroup are siblings below itemPress, so either can be hidden without the other
  // and without losing the button.
  Child<Node> emptyBg{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/emptyBg"};
  Child<Node> itemGroup{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup"};
  Child<Image> npcBg{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/npcBg"};
  Child<Node> iconParent{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/iconParent"};
  Child<Image> IconEye{
      this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/iconParent/IconEye"};
  Child<Image> IconFace{
      this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/iconParent/IconFace"};
  // Only the hair lies below Mask; eye and face are its siblings, so what is done to this node
  // leaves them alone.
  Child<Node> Mask{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/iconParent/Mask"};
  Child<Image> IconHair{
      this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/iconParent/Mask/IconHair"};
  Child<UIImageClip> BgClip{
      this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/iconParent/BgClip"};
  Child<engine::Text> nameText{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/nameText"};
  // Holds both the bar and the level text; hiding it takes the level away too.
  Child<Node> ProgressBg{this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/ProgressBg"};
  Child<Image> ProgressVal{
      this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/ProgressBg/ProgressVal"};
  Child<engine::Text> heroLvText{
      this, "FormationHeroMoveItem/HeroListItemPrefab/itemPress/itemGroup/ProgressBg/heroLvText"};
  // Lies beside the card's prefab node, not inside it, so hiding itemGroup or the whole prefab
  // node does not hide the health bar.
  Child<Node> Hp{this, "FormationHeroMoveItem/Hp"};
  Child<Image> HpBar{this, "FormationHeroMoveItem/Hp/HpBar"};
  Child<Node> HpRulerObject{this, "FormationHeroMoveItem/Hp/HpRulerGameObject"};
  Child<Node> ImageSelect{this, "FormationHeroMoveItem/ImageSelect"};
  Child<Node> ImageDrag{this, "FormationHeroMoveItem/ImageDrag"};
};

// The list's version of the card, with paths starting at the item itself. No member is named Text
// here, so the type can be written without its namespace.
struct UIFormationHeroItem : IUIScrollItem {
  Child<Node> HeroListItemTemplate{this, "HeroListItemPrefab"};
  Child<Button> itemPress{this, "HeroListItemPrefab/itemPress"};
  Child<Node> emptyBg{this, "HeroListItemPrefab/itemPress/emptyBg"};
  Child<Node> itemGroup{this, "HeroListItemPrefab/itemPress/itemGroup"};
  Child<Image> npcBg{this, "HeroListItemPrefab/itemPress/itemGroup/npcBg"};
  Child<Node> iconParent{this, "HeroListItemPrefab/itemPress/itemGroup/iconParent"};
  Child<Image> IconEye{this, "HeroListItemPrefab/itemPress/itemGroup/iconParent/IconEye"};
  Child<Image> IconFace{this, "HeroListItemPrefab/itemPress/itemGroup/iconParent/IconFace"};
  Child<Node> Mask{this, "HeroListItemPrefab/itemPress/itemGroup/iconParent/Mask"};
  Child<Image> IconHair{this, "HeroListItemPrefab/itemPress/itemGroup/iconParent/Mask/IconHair"};
  Child<UIImageClip> BgClip{this, "HeroListItemPrefab/itemPress/itemGroup/iconParent/BgClip"};
  Child<Text> nameText{this, "HeroListItemPrefab/itemPress/itemGroup/nameText"};
  Child<Node> ProgressBg{this, "HeroListItemPrefab/itemPress/itemGroup/ProgressBg"};
  Child<Image> ProgressVal{this, "HeroListItemPrefab/itemPress/itemGroup/ProgressBg/ProgressVal"};
  Child<Text> heroLvText{this, "HeroListItemPrefab/itemPress/itemGroup/ProgressBg/heroLvText"};
  Child<Node> Hp{this, "Hp"};
  Child<Image> HpBar{this, "Hp/HpBar"};
  // The field and the node have different names here as well: HpRulerObject is bound to
  // HpRulerGameObject.
  Child<Node> HpRulerObject{this, "Hp/HpRulerGameObject"};
  Child<Node> ImageSelect{this, "ImageSelect"};
  Child<Node> ImageDrag{this, "ImageDrag"};
};

}  // namespace UI::View
