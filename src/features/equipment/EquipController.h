#pragma once
#include "core/AccountModel.h"
#include "core/Rewards.h"
#include "features/equipment/EquipPanel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class EquipmentModel;
}

namespace Kiv::Controllers {

/// Opens the smithy (SHOW_EQUIP) and improves equipment there. What the player cannot pay is told before
/// anything is sent.
class EquipController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowEquipPanel(NotifyArg& arg);
  Ref<EquipPanel> panel() const { return viewManager->FindView<EquipPanel>(); }
  Ref<DAOEquipment> firstWorn() const;
  void RefreshPanel(NotifyArg& arg);

  void EquipUpgrade(const Ref<ConfigEquipUpgradeSecondItem>& way, const std::string& id);
  void EquipUpgradeDelaySend(int target, const std::string& id);
  void OnEnhance(const Ref<DAOEquipment>& piece);
  void ShowEquipTree(EquipTreeType type, EquipWeaponType weapon);
  /// The hero behind the panel shows his new piece.
  void refreshHero();

  using Lacks = List<Ref<CombineNeedItemData>>;
  void addItemLack(Lacks& lacks, int item, int need) const;
  void addCoinLack(Lacks& lacks, int need) const;
  bool tellLacks(const Lacks& lacks);

  Ref<AccountModel> accountModel;
  Ref<EquipmentModel> equipModel;
  bool isUpgrading_ = false;  // while sparks fly
};

/// Tells beside the finger about a piece of equipment, on every screen.
class EquipDetailController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowEquipInfo(NotifyArg& arg);
};

}  // namespace Kiv::Controllers
