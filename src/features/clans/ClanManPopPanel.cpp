#include "features/clans/ClanManPopPanel.h"

#include "features/clans/ClanLook.h"
#include "features/clans/ClanMainPanel.h"
#include "features/clans/ClanManPanel.h"
#include "framework/Languages.h"
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

using enum ClanRecruitConditionType;

namespace {

constexpr int firstWithLevel = int(LEVEL_CONDITION);

/// A setting that the server names and this client does not know is logged, and taken for the first.
template <class Setting>
Setting known(Setting setting, std::string_view complaint) {
  if (int(setting) >= 0 && setting < Setting::Max) return setting;
  logError(format(complaint, int(setting)));
  return {};
}

Ref<ToggleMgr> choiceOf(
    const List<Ref<UIToggle>>& toggles, int first, Action<const Ref<UIToggle>&, int> onChoice) {
  auto choice = make<ToggleMgr>(toggles);
  choice->OnActive = onChoice;
  choice->Active(toggles[first]);
  return choice;
}

}  // namespace

void ClanManPopPanel::OnInitialize() {
  OnTap(BtnClose, {this, &ClanManPopPanel::OnCloseView});
  clanModel = mvc->Find<ClanModel>();
  auto hall = clanModel->GetMyClanData();
  if (!hall) return OnCloseView();

  // Before the tabs hide them: toggles are found only while they show.
  setUpNotices(*hall);
  setUpAdmission(*hall);
  setUpCondition(*hall);

  mansRoot = {Notice, Setting, &Record->node()};
  OnSetTabPanel = {
      {this, &ClanManPopPanel::OnShowNoticeManPanel},
      {this, &ClanManPopPanel::OnShowRecruitManPanel},
      {this, &ClanManPopPanel::OnShowRecordManPanel}};
  toggleMgr = choiceOf(TopBtn.all(), 0, {this, &ClanManPopPanel::OnClanManTabChange});

  SetUpList<ClanApplyRecordItem>(*this, Record);
  Record->OnItemInit.set({this, &ClanManPopPanel::OnItemInit});
  OnShowRecordManPanel();
}

void ClanManPopPanel::OnCloseView() { viewManager()->CloseView(*this); }

void ClanManPopPanel::OnClanManTabChange(const Ref<UIToggle>&, int index) {
  if (std::exchange(toggleIndex, index) == index) return;
  for (int tab = 0; tab < mansRoot.size(); ++tab) mansRoot[tab]->setActive(tab == index);
  OnSetTabPanel[index]();
}

// Notices. An edit is compared with what the server has now, so that it can also be taken back.

void ClanManPopPanel::setUpNotices(const DAOClanHall& hall) {
  TxtNotice->setText(hall.notice);
  TxtNotice->ended.set({this, &ClanManPopPanel::OnNoticeEndEdit});
  TxtDeclaration->setText(hall.recruitNotice);
  TxtDeclaration->ended.set({this, &ClanManPopPanel::OnDeclarationEndEdit});
  OnTap(BtnQuit, {this, &ClanManPopPanel::OnQuitClan});
  OnTap(BtnDismiss, {this, &ClanManPopPanel::OnDismissClan});
}

void ClanManPopPanel::OnNoticeEndEdit(const std::string& text) {
  auto hall = clanModel->GetMyClanData();
  if (hall && text != hall->notice) clanModel->CallModifyNotice(text);
}

void ClanManPopPanel::OnDeclarationEndEdit(const std::string& text) {
  auto hall = clanModel->GetMyClanData();
  if (hall && text != hall->recruitNotice) clanModel->CallModifyDeclare(text);
}

// Leaving

void ClanManPopPanel::OnQuitClan() { askFirst("TEXT_QUITCLANTIPS", {this, &ClanManPopPanel::quit}); }
void ClanManPopPanel::OnDismissClan() { askFirst("TEXT_DISMISSCLANTIPS", {this, &ClanManPopPanel::dismiss}); }

void ClanManPopPanel::askFirst(std::string_view question, Action<> onSure) {
  TxtTips->setText(ToLang(question));
  OnTap(BtnCloseTips, {this, [this] { Tips->setActive(false); }});
  OnTap(BtnSure, onSure);
  Tips->setActive(true);
}

void ClanManPopPanel::quit() {
  logInfo("退出家族");
  clanModel->CallQuitClan({this, &ClanManPopPanel::quitClanSuccess});
}

void ClanManPopPanel::dismiss() {
  logInfo("解散家族");
  clanModel->CallDismissClan({this, &ClanManPopPanel::quitClanSuccess});
}

void ClanManPopPanel::quitClanSuccess(const JsonValue&) {
  Tips->setActive(false);
  viewManager()->CloseView<ClanManPanel>();
  viewManager()->CloseView<ClanMainPanel>();
  OnCloseView();
}

// Who may join

void ClanManPopPanel::setUpAdmission(const DAOClanHall& hall) {
  recruitSetUp = known(hall.recruitSetUp, "服务器下发的招募设定异常:{0}");
  recruitSettingMgr =
      choiceOf(ToggleGroup.all(), int(recruitSetUp), {this, &ClanManPopPanel::OnRecruitAutomaticSetting});
}

void ClanManPopPanel::setUpCondition(const DAOClanHall& hall) {
  if (auto required = hall.recruitCondition) {
    recruitCondition = known(required->type, "服务器下发的招募条件异常:{0}");
    recruitConditionValue = required->condition;
  }
  settingInputs = {nullptr, TxtPlayerLv, TxtCastleLv};
  for (int type = firstWithLevel; type < settingInputs.size(); ++type) {
    settingInputs[type]->setText(type == int(recruitCondition) ? std::to_string(recruitConditionValue) : "");
    settingInputs[type]->ended.set({this, &ClanManPopPanel::OnLvSettingEndEdit});
  }
  lvConditionMgr = choiceOf(ToggleGroup2.all(), int(recruitCondition), {this, &ClanManPopPanel::OnLvSetting});
}

void ClanManPopPanel::OnRecruitAutomaticSetting(const Ref<UIToggle>&, int index) {
  auto chosen = ClanRecruitSetUp(index);
  if (std::exchange(recruitSetUp, chosen) == chosen) return;
  auto stored = storedCondition();  // another may be half chosen
  sendRecruitment(stored->type, stored->condition);
}

/// A level that is still to be entered has an empty field.
void ClanManPopPanel::OnLvSetting(const Ref<UIToggle>&, int index) {
  auto chosen = ClanRecruitConditionType(index);
  bool isNew = std::exchange(recruitCondition, chosen) != chosen;
  auto stored = storedCondition();
  for (int type = firstWithLevel; type < settingInputs.size(); ++type) {
    settingInputs[type]->readOnly = type != index;
    bool isStored = type == index && stored->type == chosen;
    if (isNew) settingInputs[type]->setText(isStored ? std::to_string(stored->condition) : "");
  }
  if (isNew && chosen == NOT_CONDITION) sendRecruitment(chosen, recruitConditionValue);
}

void ClanManPopPanel::OnLvSettingEndEdit(const std::string& text) {
  auto level = parseNumber<int>(text);
  if (!level || !clanModel->GetMyClanData()) return;
  recruitConditionValue = *level;
  auto stored = storedCondition();
  if (stored->type != recruitCondition || stored->condition != *level)
    sendRecruitment(recruitCondition, *level);
}

/// What the server has now; without any, everybody may join.
Ref<DAORecruitCondition> ClanManPopPanel::storedCondition() const {
  auto hall = clanModel->GetMyClanData();
  return hall && hall->recruitCondition ? hall->recruitCondition : make<DAORecruitCondition>();
}

void ClanManPopPanel::sendRecruitment(ClanRecruitConditionType type, int level) {
  clanModel->CallModifyRescruitSetUp(recruitSetUp, type, level);
}

// Who asks to

void ClanManPopPanel::OnShowRecordManPanel() {
  clanModel->CallClanApplyList({this, &ClanManPopPanel::showApplications});
}

void ClanManPopPanel::showApplications(const JsonValue& reply) {
  clanApprovalList = read<List<Ref<DAOClanApproval>>>(member(reply, "clanApprovals"));
  RenewRows(*Record, clanApprovalList);
}

void ClanManPopPanel::OnItemInit(IUIScrollItem& cell) {
  cell.SetClickHandler({this, &ClanManPopPanel::OnApplyRecordItemClick});
  auto& row = static_cast<ClanApplyRecordItem&>(cell);
  row.OnDecided = {this, &ClanManPopPanel::dropApplication};
  row.OnOutdated = {this, &ClanManPopPanel::OnShowRecordManPanel};
}

void ClanManPopPanel::dropApplication(const Ref<DAOClanApproval>& application) {
  clanApprovalList.remove(application);
  RemoveRow(Record, application);
}

void ClanApplyRecordItem::OnInitialize() {
  clanModel = mvc->Find<ClanModel>();
  OnTap(BtnCancel, {this, [this] { decide(FamilyApplyStatus::REFUSE_STATUS); }});
  OnTap(BtnApproval, {this, [this] { decide(FamilyApplyStatus::AGREE_STATUS); }});
}

void ClanApplyRecordItem::RefreshView() {
  clanApprovalItemData = shown();
  const DAOClanApproval& applicant = *clanApprovalItemData;
  ShowAvatar(AvatarIcon, AvatarFrame, applicant.icon, applicant.border);
  ShowChosenName(TxtName, applicant.name.empty() ? applicant.accountId : applicant.name);
}

void ClanApplyRecordItem::decide(FamilyApplyStatus status) {
  auto application = clanApprovalItemData;
  clanModel->CallManagerApply(
      application->id, status, {this, [this, application] { OnDecided(application); }},
      {this, &ClanApplyRecordItem::recheck});
}

void ClanApplyRecordItem::recheck(const Ref<DAOClanHall>&, const Ref<DAOClanMember>& me) {
  if (ManagesClan(me->position)) OnOutdated();
}

}  // namespace Kiv::UI
