#pragma once
#include "features/inventory/InventoryBindings.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/cells/CommonSelectBox.h"

// What opens chests.

namespace Kiv::UI {

/// Lets the player choose from a chest, the data, as many things as it gives.
class SelectBundleDlg : public Shows<Ref<ConfigBundle>, UI::View::UISelectBundleDlg> {
 public:
  std::string ItemID;  ///< the chest in the bag
  /// It, and the places of the chosen things.
  Action<const std::string&, const List<std::string>&> OnReceive;
  Action<> OnClose;  ///< for the close button; it hides the view's hook of this name

  void OnInitialize() override;
  void RefreshView() override;
  void OnItemSelect(CommonConfigItem& cell);
  void OnReceiveClick();

 private:
  /// The names of the chosen things, and what the last of them is for.
  void tellChoice();

  Opt<std::string> question_;  // the title before the first choice, and whenever nothing is chosen
  Ref<ConfigBundle> config_;
  Cells<CommonConfigItem> items_;
  List<Ref<CommonConfigItem>> saleCache_;  // the chosen ones, in the order of the choice
};

/// Shows the rewards, its data, that a chest held.
class BundlePopUp : public Shows<List<Ref<AwardInfo>>, UI::View::UIBundlePopUp> {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 private:
  Cells<CommonItemBox> items_;
};

}  // namespace Kiv::UI
