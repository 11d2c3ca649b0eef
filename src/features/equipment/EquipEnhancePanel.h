/*
 * Declares the tab on which a piece is enhanced. The piece arrives as the view's data, and the
 * player's wishes leave through the public actions, which the owning screen fills in. Only
 * OnShowPopupMsg starts with a handler of its own.
 */
#pragma once
#include "features/equipment/EquipUpCell.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// Enhances a piece, its data, level by level.
class EquipEnhancePanel : public Shows<Ref<DAOEquipment>, UI::View::UIEquipEnhancePanel> {
 public:
  Action<const Ref<DAOEquipment>&> OnEnhance;
  Action<ShowTipsData&> OnShowTips;
  Action<const Ref<CombineNeedItemData>&> OnGetWay;
  Action<const std::string&> OnShowPopupMsg = tellPlayer;

  void OnInitialize() override;
  void RefreshView() override;
  void UpdateEquip(const Ref<DAOEquipment>& equip);
  /// Also when the player's materials have changed.
  void RereshMaterial();
  void ShowSuccess();
  void ShowFailed();

  // For scripts
  void NumAddEffect() {}

 private:
  void showHead(DAOEquipment& piece);
  void showAttributes(DAOEquipment& piece);
  void OnEnhanceClick();
  void ShowTips(ShowTipsData& data) { OnShowTips(data); }
  void OpenGetWay(const Ref<CombineNeedItemData>& data) { OnGetWay(data); }
  void showResult(const Ref<Node>& message);
  // Takes the node by value, so the task has a reference of its own and does not depend on the
  // caller's.
  Task<> HideTimer(Ref<Node> obj);

  List<Ref<EquipUpBaseAttrItem>> attrItems_;
  Ref<CommonJudgeNumItem> material_;
  Ref<DAOEquipment> selectedEquipment_;
  Ref<ConfigEquipEnhanceCostNew> enhanceCost_;  // of the next level
  TaskHandle hiding_;
};

}  // namespace Kiv::UI
