#pragma once
#include "features/clans/ClanBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

/// The members, as the server ranks them for its titles.
class ClanPeeragesRankPanel : public UI::View::UIClanPeeragesRankPanel {
 public:
  void OnInitialize() override;
  void OnCloseView();
  void OnItemInit(IUIScrollItem& cell);
  /// A place for scripts.
  void OnRankItemClick(IUIScrollItem&) {}

 private:
  void showRanking(const JsonValue& reply);
};

class ClanPeeragesRankItem : public Shows<Ref<DAOClanMember>, UI::View::UIClanPeeragesRankItem> {
 public:
  Ref<DAOClanMember> rankItemData;

  void OnInitialize() override;
  void RefreshView() override;
  void SetActive(bool) override {}

 private:
  Ref<ClanModel> clanModel;
};

}  // namespace Kiv::UI
