#pragma once
#include "features/equipment/shared/PieceViews.h"
#include "features/equipment/shared/SetViews.h"
#include "framework/messages/NotifyArgs.h"
#include "net/records/Heroes.h"

// Cards that tell all about a piece of equipment.

namespace Kiv::UI {

/// A card beside the finger, for the icon that it touched.
class CommonEquipInfo : public Shows<Ref<ShowTipsData>, UI::View::UICommonEquipInfo> {
 public:
  static constexpr float DISTANCE = 60;  ///< from the finger
  Action<> OnClose;                      ///< for a tap beside it; it hides the view's hook of this name

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;

 private:
  /// A piece that nobody owns, for a row of the tables.
  Ref<DAOEquipment> GenerateEquip(const Ref<ConfigEquipment>& configEquipment, int enhance) const;
  void showAttributes();
  Ref<HeroAttrItem> InitAttrItem(
      int index, const std::string& name, const std::string& value, bool isBaseAttr, const Ref<Node>& parent,
      AttrRows& list);
  CompareImgState CompareAttr(const Ref<EquipmentAttr>& val, const EquipAttrs& list) const;
  bool CheckHasSet(const Ref<DAOEquipment>& equip) const;
  bool ShowSet(const List<Ref<DAOEquipment>>& HeroEquips, const Ref<ConfigEquipment>& ShowEquip);
  void SetPosition(Vec2 pos);
  Vec2 RecaculatePosition(const Ref<Rect>& canvasRect, Vec2 fingerPos) const;
  void _OnClose();

  Ref<DAOEquipment> equip_;
  AttrRows baseAttrs_;
  SetBoard set_;
};

/// The card of a piece in the hero panel, with all that the hero can do with it.
class HeroEquipInfoPanel : public UI::View::UIHeroEquipInfoPanel {
 public:
  Ref<DAOHero> Hero;
  bool Compare = false;
  Ref<DAOEquipment> CompareEquip, Equip;
  Action<const Ref<DAOEquipment>&> OnEquip, OnReplace, OnUnload, ShowSimpleInfo;
  Action<const Ref<DAOEquipment>&, EquipPanelTabType> OnEquipUpgrade;
  Action<const Ref<DAOEquipment>&, bool> OnEquipLock;  ///< and whether it is to be locked
  Color HighColor = GameConstants::SetEffectHighColor, NormalColor = GameConstants::SetEffectNormalColor;

  void OnInitialize() override;
  void RefreshView() override;
  void OnLockClick() { OnEquipLock(Equip, !Equip->forLock); }

  // For scripts
  void ShowEquipSetInfo(const Ref<DAOEquipment>& equipment) { ShowSimpleInfo(equipment); }

 private:
  void showAttributes();
  Ref<HeroAttrItem> InitAttrItem(
      int index, const std::string& name, const std::string& value, bool isBaseAttr, const Ref<Node>& parent,
      AttrRows& rows);
  /// With what enhancing adds on both sides.
  CompareImgState CompareAttr(
      const Ref<DAOEquipment>& equip, const Ref<EquipmentAttr>& attribute, const Ref<DAOEquipment>& other,
      const EquipAttrs& otherAttributes) const;
  CompareImgState CompareAttr(const Ref<EquipmentAttr>& attribute, const EquipAttrs& otherAttributes) const;
  bool ShowSet(const List<Ref<DAOEquipment>>& heroEquips, const Ref<ConfigEquipment>& row);
  void showButtons();
  void CheckStrengthenButtonOpen();

  AttrRows baseAttrs_;
  SetBoard set_;
};

}  // namespace Kiv::UI
