#pragma once
#include "features/equipment/shared/PieceViews.h"
#include "framework/messages/NotifyArgs.h"

// Cards that tell all about a piece of equipment.

namespace Kiv::UI {

/// A card beside the finger, for the icon that it touched: its data is a ShowTipsData.
class CommonEquipInfo : public UI::View::UICommonEquipInfo {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 private:
  /// A piece, or one that stands for a row of the tables.
  static Ref<DAOEquipment> pieceOf(const Value& data, int enhanceLevel);
  void SetPosition(Vec2 screenPoint);

  AttributeRows attributes_;
  SetBoard set_;
};

/// The card of a piece in the hero panel, with all that the hero can do with it.
class HeroEquipInfoPanel : public UI::View::UIHeroEquipInfoPanel {
 public:
  Ref<DAOHero> Hero;
  bool Compare = false;
  Ref<DAOEquipment> CompareEquip, Equip;
  Action<const Ref<DAOEquipment>&> OnEquip, OnReplace, OnUnload;
  Action<const Ref<DAOEquipment>&, EquipPanelTabType> OnEquipUpgrade;
  Action<const Ref<DAOEquipment>&, bool> OnEquipLock;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void showButtons();

  AttributeRows attributes_;
  SetBoard set_;
};

/// Asks before a hero gives a piece away. Its opener sets the name first. Scripts open it.
class HeroExchangeEquipView : public UI::View::UIHeroExchangeEquipView {
 public:
  std::string HeroName;
  Action<> OnReplace;

  void OnInitialize() override;
  void SetDAOEquipment(const Ref<DAOEquipment>& piece);
};

/// A message in a box of its size. Scripts open it.
class ArmoryPopMsg : public UI::View::UIArmoryPopMsg {
 public:
  void Text(const std::string& text);
};

}  // namespace Kiv::UI
