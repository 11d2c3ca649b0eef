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
  Children<UIToggle> TabGroup{this, "TabGroup", Which::Active};
  Child<Button> BtnGo{this, "BtnGo"};
  Child<UIText> BtnBattleText{this, "BtnGo/BtnBattleText"};
  Child<UIImageClip> ImgPay{this, "BtnGo/ImgPay"};
  Child<Text> TextEnergy{this, "BtnGo/TextEnergy"};
  Child<Node> PagodaBtns{this, "PagodaBtns"};
  Child<Button> BtnBuff{this, "PagodaBtns/BtnBuff"};
  Child<Button> BtnAddHp{this, "PagodaBtns/BtnAddHp"};
  Child<Image> Slot1{this, "Slots/Slot1"};
  Child<Image> Slot2{this, "Slots/Slot2"};
  Child<Image> Slot3{this, "Slots/Slot3"};
  Child<Image> Slot4{this, "Slots/Slot4"};
  Child<Image> Slot5{this, "Slots/Slot5"};
  Child<Image> Slot6{this, "Slots/Slot6"};
  Child<Node> FormationHeroMoveItem{this, "FormationHeroMoveItem"};  // a card
  Child<Node> PageRoot{this, "PageRoot"};
  Child<Button> LeftPage{this, "PageRoot/LeftPage"};
  Child<Button> RightPage{this, "PageRoot/RightPage"};
  Child<engine::Text> TextPage{this, "PageRoot/TextPage"};
  Child<Button> BtnTowerGo{this, "BtnTowerGo"};
  Child<engine::Text> Text{this, "BtnTowerGo/Text"};
};

struct UIFormationHeroItem : IUIScrollItem {
  Child<Node> HeroListItemTemplate{this, "HeroListItemPrefab"};  // a hero cell
  Child<Node> Hp{this, "Hp"};
  Child<Image> HpBar{this, "Hp/HpBar"};
  Child<BarRuler> HpRuler{this, "Hp/HpRulerGameObject"};
  Child<Node> ImageSelect{this, "ImageSelect"};
  Child<Node> ImageDrag{this, "ImageDrag"};
};

}  // namespace UI::View
