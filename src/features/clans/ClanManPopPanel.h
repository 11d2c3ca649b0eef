#pragma once
#include "features/clans/ClanBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

/// Where the president and his deputies run the clan: its notices, who may join, and who asks to. Each change
/// is sent at once.
class ClanManPopPanel : public UI::View::UIClanManPopPanel {
 public:
  int toggleIndex = -1;
  // As the player has set them here. A condition counts from when its level is entered.
  ClanRecruitSetUp recruitSetUp{};
  ClanRecruitConditionType recruitCondition{};
  int recruitConditionValue = 0;
  List<Ref<DAOClanApproval>> clanApprovalList;

  void OnInitialize() override;
  void OnCloseView();
  void OnClanManTabChange(const Ref<UIToggle>& toggle, int index);

  void OnNoticeEndEdit(const std::string& text);
  void OnDeclarationEndEdit(const std::string& text);
  void OnQuitClan();
  void OnDismissClan();
  void quitClanSuccess(const JsonValue& data);

  void OnRecruitAutomaticSetting(const Ref<UIToggle>& toggle, int index);
  void OnLvSetting(const Ref<UIToggle>& toggle, int index);
  void OnLvSettingEndEdit(const std::string& text);

  /// Others apply, withdraw and decide meanwhile.
  void OnShowRecordManPanel();
  void OnItemInit(IUIScrollItem& cell);

  // Places for scripts
  void OnShowNoticeManPanel() {}
  void OnShowRecruitManPanel() {}
  void OnApplyRecordItemClick(IUIScrollItem&) {}

 private:
  void setUpNotices(const DAOClanHall& hall);
  void setUpAdmission(const DAOClanHall& hall);
  void setUpCondition(const DAOClanHall& hall);
  Ref<DAORecruitCondition> storedCondition() const;
  void sendRecruitment(ClanRecruitConditionType type, int level);
  void askFirst(std::string_view question, Action<> onSure);
  void quit();
  void dismiss();
  void showApplications(const JsonValue& reply);
  void dropApplication(const Ref<DAOClanApproval>& application);

  Ref<ClanModel> clanModel;
  Ref<ToggleMgr> toggleMgr, recruitSettingMgr, lvConditionMgr;
  List<Ref<Node>> mansRoot;  // by tab
  List<Action<>> OnSetTabPanel;
  List<Ref<InputField>> settingInputs;  // by type of condition; the first has none
};

/// Somebody who asks to join.
class ClanApplyRecordItem : public Shows<Ref<DAOClanApproval>, UI::View::UIClanApplyRecordItem> {
 public:
  Ref<DAOClanApproval> clanApprovalItemData;
  Action<const Ref<DAOClanApproval>&> OnDecided;  ///< when the server has taken the decision
  Action<> OnOutdated;                            ///< when there was nothing left to decide

  void OnInitialize() override;
  void RefreshView() override;
  void SetActive(bool) override {}

 private:
  void decide(FamilyApplyStatus status);
  void recheck(const Ref<DAOClanHall>& hall, const Ref<DAOClanMember>& me);

  Ref<ClanModel> clanModel;
};

}  // namespace Kiv::UI
