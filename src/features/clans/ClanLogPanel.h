#pragma once
#include "features/clans/ClanInfoPanel.h"

namespace Kiv::UI {

/// The clan's chronicle. No request brings one: its list is for scripts to fill.
class ClanLogPanel : public UI::View::UIClanLogPanel {
 public:
  void OnInitialize() override;
};

class ClanLogItem : public Shows<Ref<ClanInfoItemData>, UI::View::UIClanLogItem> {
 public:
  Ref<ClanInfoItemData> clanInfoItemData;

  void RefreshView() override { clanInfoItemData = shown(); }
  void SetActive(bool) override {}
};

}  // namespace Kiv::UI
