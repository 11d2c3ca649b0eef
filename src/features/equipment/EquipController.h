#pragma once
#include "core/AccountModel.h"
#include "core/Rewards.h"
#include "features/equipment/EquipPanel.h"
#include "features/equipment/Underway.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {
class EquipmentModel;
}
namespace Kiv::UI {
class CommonEquipInfo;
class HeroExpPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the smithy (SHOW_EQUIP, whose callback runs when the player leaves it) and improves equipment there.
/// What the player cannot pay is told before anything is sent.
class EquipController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  using Lack = Ref<CombineNeedItemData>;
  /// How the smithy is to open.
  struct Visit {
    Ref<DAOEquipment> piece;
    EquipPanelTabType tab = EquipPanelTabType::Enhance;
    bool showsList = true;
  };

  // The smithy
  void ShowEquipPanel(NotifyArg& arg);
  Visit readVisit(NotifyArg& arg) const;
  Ref<DAOEquipment> firstToUpgrade() const;
  Ref<DAOEquipment> firstWorn() const;
  void OnEquipPanelStart(EquipPanel& panel, const Visit& visit);
  void OnEquipPanelClose();
  void RefreshPanel(NotifyArg& arg);
  void OnItemDataChange();
  void OnPiecesChange();
  void refreshHero();

  // What the player lacks
  Lack GetMaterialLack(int itemId, Currency curr, LevelLimit levelLimit, int need, int have) const;
  Lack itemNeed(int itemId, int need) const;
  Lack coinNeed(int need) const;
  /// Tells the player what he lacks of it, if anything.
  bool canPay(const List<Lack>& cost);
  /// A place for scripts: what it answers forbids the upgrade.
  Lack CheckEquipMaxLevelLimit(const std::string& /*oldEquipId*/, int /*second*/) const { return {}; }

  // Improving
  void EquipUpgrade(const Ref<ConfigEquipUpgradeSecondItem>& item, const std::string& oldEquipId);
  void EquipUpgradeDelaySend(const Ref<ConfigEquipUpgradeSecondItem>& item, const std::string& oldEquipId);
  void OnUpgraded(const std::string& equipId);
  void OnEnhance(const Ref<DAOEquipment>& equipment);
  void OnEnhanced(const std::string& equipId, int levelBefore);
  void OnReplace(const std::string& equipId, const std::string& attrs);
  void OnReplaced();

  // Other views
  void ShowEquipTree(EquipTreeType treeType, EquipWeaponType weapontype);
  void ShowTips(ShowTipsData& data);
  void OpenGetWay(const Lack& data);
  void ShowLackItem(const Value& data);
  void ShowChangeHeroName(const std::string& name);
  void ShowAddExpPanel();
  void OnAddExpPanelShown(HeroExpPanel& panel);

  // Replies to what scripts ask for
  void OnUseExpItemsSuccess(const JsonValue& data);
  void OnChangeHeroNameSuccess(const JsonValue& data);

  Ref<AccountModel> accountModel;
  Ref<EquipmentModel> equipModel;
  Ref<EquipPanel> equipPanel;
  NotifyCallback onBack_;  // of whoever opened it
  Underway upgrade_;
};

/// Tells beside the finger about a piece of equipment, on every screen.
class EquipDetailController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowEquipInfo(NotifyArg& arg);
  void OnEquipInfoStart(CommonEquipInfo& card);
};

}  // namespace Kiv::Controllers
