#pragma once
#include "config/Items.h"
#include "config/Shops.h"
#include "core/AccountModel.h"
#include "core/GameConstants.h"
#include "features/wishing/WishingBindings.h"

namespace Kiv::UI {

/// The home base's older draws, which only scripts open: wishes for crystals, prayers for tickets or gems.
class EquipExtractPanel : public UI::View::UIEquipExtractPanel {
 public:
  static constexpr int GemTicketId = GameConstants::ITEM_GEM_TICKET;

  Action<> OnAddGem, OnCloseView;
  Action<int, int> OnExtract;  ///< the row's type, and how often
  Ref<ConfigEquipExtract> wishConfig, prayConfig;
  Ref<ConfigItem> configItem;  ///< for scripts: the gem ticket
  int wishPrice = 0, wishTenPrice = 0, prayPrice = 0, prayTenPrice = 0;

  void OnInitialize() override;
  void BtnAddListener();
  void InitConfig();
  /// A place for scripts: the layout shows what can be won.
  void ShowExtractItem() {}
  void Refresh() override;

 private:
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
