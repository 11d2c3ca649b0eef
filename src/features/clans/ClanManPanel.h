#pragma once
#include "features/clans/ClanBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

/// The hall of the player's clan: its card, what its next level brings, and its members.
class ClanManPanel : public UI::View::UIClanManPanel {
 public:
  /// An empty record stands for a plain member who asks about himself.
  Action<const Ref<DAOClanMember>&> OnOpenMemberOperatePanel;

  void OnInitialize() override;
  void RefreshView() override;

  void OnCloseView();
  void OnOpenRule();
  void OnUpgradeBtnClick();
  void OnOpenClanLog();
  void OnOpenClanPeerages();
  void OnClickClanMan();
  void OnShowLvProgressTips() { UpgradeInfoPanel->setActive(true); }
  void OnCloseLvProgressTips() { UpgradeInfoPanel->setActive(false); }
  void OnItemInit(IUIScrollItem& cell);
  void OnMemberInfoItemClick(IUIScrollItem& cell);

 private:
  void showCard(const DAOClanHall& hall);
  void showNextLevel(const DAOClanHall& hall);

  Ref<ClanModel> clanModel;
  Ref<AccountModel> accountModel;
};

class ClanMemberInfoItem : public Shows<Ref<DAOClanMember>, UI::View::UIClanMemberInfoItem> {
 public:
  Ref<DAOClanMember> clanMember;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  Ref<ClanModel> clanModel;
};

}  // namespace Kiv::UI
