#pragma once
#include "config/Clans.h"
#include "features/clans/ClanBindings.h"

namespace Kiv::UI {

/// The way into one of the clan's buildings.
class ClanMainBtn : public Shows<Ref<ConfigClanMain>, UI::View::UIClanMainBtn> {
 public:
  static constexpr const char* Layout = "UI/Clan/ClanMainBtn";

  Ref<ConfigClanMain> configFamlyMain;

  void OnInitialize() override;
  void RefreshView() override;
  void OnSelfClick();
};

/// The clan's hub.
class ClanMainPanel : public UI::View::UIClanMainPanel {
 public:
  List<Ref<ClanMainBtn>> mainBtn;  ///< one for each row; those that are not open are hidden

  void OnInitialize() override;
};

}  // namespace Kiv::UI
