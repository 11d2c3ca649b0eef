#include "features/clans/ClanInfoPanel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/ConfigConstants.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/clans/ClanLook.h"
#include "features/settings/shared/PlayerIconPanel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/ListPlace.h"

ENGINE_CLASS(Kiv::UI::ClanInfoItemData, (),
             (tabType, id, Icon, Border, ClanName, ClanLv, ClanHeadName, ClanDeclaration, MemberInfo,
              ApplyRequire, IsRejected))

namespace Kiv::UI {

namespace {

std::string conditionText(const Ref<DAORecruitCondition>& required) {
  switch (required ? required->type : ClanRecruitConditionType::NOT_CONDITION) {
    case ClanRecruitConditionType::LEVEL_CONDITION:
      return ToLang("need player lv.") + std::to_string(required->condition);
    case ClanRecruitConditionType::BUILD_CONDITION:
      return ToLang("need caster lv.") + std::to_string(required->condition);
    default:
      return ToLang("None");
  }
}

bool hasEmblems() {
  if (tables().ClanAvatar.empty())
    logError("家族头像表配置不存在！");
  else if (tables().ClanAvatarFrame.empty())
    logError("家族头像框表配置不存在！");
  else
    return true;
  return false;
}

int firstIcon() { return tables().ClanAvatar.at(0).value->id; }
int firstFrame() { return tables().ClanAvatarFrame.at(0).value->id; }
Ref<ConfigInit> price() {
  return GameConfigMgr::Instance()->FindInitConfig(ConfigConstants::CLAN_CREATE_GEM);
}

}  // namespace

// Lines

Ref<ClanInfoItemData> ClanInfoItemData::Of(const DAOClanHallVo& clan) {
  auto line = make<ClanInfoItemData>();
  line->tabType = ClanInfoTabType::ClanList;
  line->id = clan.id;
  line->Icon = clan.icon;
  line->Border = clan.border;
  line->ClanName = clan.name;
  line->ClanLv = clan.level;
  line->ClanHeadName = clan.bossName;
  line->ClanDeclaration = clan.recruitNotice;
  line->MemberInfo = format("({0}/{1})", clan.nowCount, clan.maxCount);
  line->ApplyRequire = Labelled("TEXT_CLANJOINCONDITION", conditionText(clan.recruitCondition));
  return line;
}

Ref<ClanInfoItemData> ClanInfoItemData::Of(const DAOClanApproval& application) {
  auto line = make<ClanInfoItemData>();
  line->tabType = ClanInfoTabType::ApplyList;
  line->id = application.id;
  line->Icon = application.clanIcon;
  line->Border = application.clanBorder;
  line->ClanLv = application.level;
  line->ClanHeadName = application.bossName;
  line->MemberInfo = format("({0}/{1})", application.nowCount, application.maxCount);
  line->IsRejected = application.status == FamilyApplyStatus::REFUSE_STATUS;
  return line;
}

void ClanInfoItem::OnInitialize() { OnTap(Btn, {this, &ClanInfoItem::Click}); }

void ClanInfoItem::RefreshView() {
  clanInfoItemData = shown();
  const ClanInfoItemData& line = *clanInfoItemData;
  ShowEmblem(AvatarIcon, AvatarFrame, line.Icon, line.Border);
  ShowChosenName(TxtFamilyName, line.ClanName);
  ShowWritten(TxtFamilyDeclaration, line.ClanDeclaration);
  ShowChosenName(TxtFamilyHeadName, line.ClanHeadName);
  TxtFamilyLv->setText(format(ToLang("Lv.{0}"), line.ClanLv));
  TxtFamilyMemberInfo->setText(line.MemberInfo);
  TxtApplyRequire->setText(line.ApplyRequire);
  bool isClan = line.tabType == ClanInfoTabType::ClanList;
  bool isMember = bool(mvc->Find<ClanModel>()->GetMyClanData());
  Btn->node().setActive(isClan ? !isMember : !line.IsRejected);
  TxtFamilyReject->node().setActive(line.IsRejected);
  TxtBtn->setText(ToLang(isClan ? "TEXT_APPLYJOIN" : "TEXT_CANCELJOIN"));
}

// Finding a clan

void ClanInfoPanel::OnInitialize() {
  clanModel = mvc->Find<ClanModel>();
  accountModel = mvc->Find<AccountModel>();
  OnTap(closeBtn, {this, [this] { viewManager()->CloseView(*this); }});
  OnTap(BtnRefresh, {this, &ClanInfoPanel::refreshClans});
  SearchInputField->ended.set({this, &ClanInfoPanel::search});

  OnTap(BtnOpenCreateClanPanel, {this, &ClanInfoPanel::openFounding});
  OnTap(BtnCloseCreatePanel, {this, [this] { CreateClanPanel->setActive(false); }});
  ImageExtentions::AddTouchDown(BtnInfo, {this, [this] { NameTipsPanel->setActive(true); }});
  ImageExtentions::AddTouchUp(BtnInfo, {this, [this] { NameTipsPanel->setActive(false); }});
  OnTap(AvatarIcon, {this, &ClanInfoPanel::openPicker});
  OnTap(BtnCreateClan, {this, &ClanInfoPanel::found});

  SetUpList<ClanInfoItem>(*this, ItemScroller);
  ItemScroller->OnItemInit.set(
      {this, [this](IUIScrollItem& cell) {
         cell.SetClickHandler({this, &ClanInfoPanel::OnClickClanInfoItem});
       }});
  auto hint = node().child("SafeArea/ItemScroller/More");  // it tells him to found a clan
  if (hint && clanModel->GetMyClanData()) hint->component<Text>()->setText("");

  toggleMgr = make<ToggleMgr>(selectButtonGroup.all());
  toggleMgr->OnActive = {this, &ClanInfoPanel::changeTab};
  toggleMgr->Active(toggleMgr->toggles().first());
}

void ClanInfoPanel::changeTab(const Ref<UIToggle>&, int index) {
  if (std::exchange(toggleIndex, ClanInfoTabType(index)) == ClanInfoTabType(index)) return;
  bool showsClans = toggleIndex == ClanInfoTabType::ClanList;
  SearchInputField->node().setActive(showsClans);
  BtnRefresh->node().setActive(showsClans);
  BtnOpenCreateClanPanel->node().setActive(showsClans && !clanModel->GetMyClanData());
  ItemScroller->ClearItems(false);
  if (showsClans)
    refreshClans();
  else
    clanModel->CallMyApplyList({this, &ClanInfoPanel::showApplications});
}

void ClanInfoPanel::search(const std::string& name) {
  clanModel->CallClanHallList(mClanHallVoPage, COUNTOFONEPAGE, name, {this, &ClanInfoPanel::showClans});
}

/// A clan may have changed its condition, or be no more.
void ClanInfoPanel::lookAgain() {
  clanModel->CallClanHallList(
      mClanHallVoPage, COUNTOFONEPAGE, SearchInputField->text(), {this, &ClanInfoPanel::renewClans});
}

List<Ref<ClanInfoItemData>> ClanInfoPanel::clansIn(const JsonValue& reply) {
  auto clans = read<List<Ref<DAOClanHallVo>>>(member(reply, "clanHallVoList"));
  for (const Ref<DAOClanHallVo>& clan : clans) clanNames_.set(clan->id, clan->name);
  return clans.map([](auto& clan) { return ClanInfoItemData::Of(*clan); });
}

// A reply for the tab that the player has left meanwhile is dropped.

void ClanInfoPanel::showClans(const JsonValue& reply) {
  if (toggleIndex != ClanInfoTabType::ClanList) return;
  auto clans = clansIn(reply);
  ItemScroller->Fill(clans);
  if (clans.empty() && !SearchInputField->text().empty()) ShowPopupMsg("No such clan.");
}

/// The clans that have his application have left the list, and stay away.
void ClanInfoPanel::renewClans(const JsonValue& reply) {
  if (toggleIndex != ClanInfoTabType::ClanList) return;
  auto& listed = ItemScroller->GetDatas();
  RenewRows(*ItemScroller, clansIn(reply).where([&](const Ref<ClanInfoItemData>& clan) {
    return listed.any([&](const Value& row) { return row.to<Ref<ClanInfoItemData>>()->id == clan->id; });
  }));
}

void ClanInfoPanel::showApplications(const JsonValue& reply) {
  if (toggleIndex != ClanInfoTabType::ApplyList) return;
  auto lineOf = [this](const Ref<DAOClanApproval>& application) {
    auto line = ClanInfoItemData::Of(*application);
    line->ClanName = clanNames_.has(application->clanId) ? clanNames_[application->clanId] : "";
    return line;
  };
  auto applications = read<List<Ref<DAOClanApproval>>>(member(reply, "clanApprovals"));
  RenewRows(*ItemScroller, applications.map(lineOf));
  if (!applications.empty()) return;
  Action<> tellNone{this, [this] { ShowPopupMsg("You have not applied to any clan."); }};
  if (clanModel->GetMyClanData()) return tellNone();
  clanModel->CallMyClanData({this, &ClanInfoPanel::enterHall}, tellNone);  // one may have taken him in
}

void ClanInfoPanel::OnClickClanInfoItem(IUIScrollItem& cell) {
  auto line = cell.Data().to<Ref<ClanInfoItemData>>();
  if (!line) return logError("点击家族信息按钮，获取选项卡数据失败");
  if (line->tabType == ClanInfoTabType::ApplyList)
    return clanModel->CallCancelApplyJoinClan(line->id, {this, &ClanInfoPanel::showApplications});
  ClanModel::OnOwnClan enter{this, &ClanInfoPanel::enterHall};
  clanModel->CallApplyJoinClan(
      line->id, {this, [this, line](const JsonValue& reply) { applied(line, reply); }},
      clanModel->GetMyClanData() ? ClanModel::OnOwnClan() : enter,  // another has taken him in meanwhile
      {this, &ClanInfoPanel::lookAgain});
}

void ClanInfoPanel::applied(const Ref<ClanInfoItemData>& clan, const JsonValue& reply) {
  bool isAdmitted = read<int>(member(reply, "isSuccess")) == 1;
  if (isAdmitted) return clanModel->CallMyClanData({this, &ClanInfoPanel::enterHall});
  RemoveRow(ItemScroller, clan);
  ShowPopupMsg("Your application is on its way.");
}

void ClanInfoPanel::enterHall() {
  viewManager()->CloseView(*this);
  NotifyHelper::Send(GameNotifyIds::SHOW_CLANMEMBERMANPANEL);
}

// Founding one

void ClanInfoPanel::openFounding() {
  if (!hasEmblems()) return;
  chooseEmblem(firstIcon(), firstFrame());
  auto cost = price();
  TxtCreanteClanCost->setText(cost ? PriceText(Currency::GEM, cost->value) : "");
  CreateClanPanel->setActive(true);
}

void ClanInfoPanel::chooseEmblem(int iconId, int frameId) {
  selectClanIcon = iconId;
  selectClanFrame = frameId;
  ShowEmblem(AvatarIcon, AvatarFrame, selectClanIcon, selectClanFrame);
}

void ClanInfoPanel::openPicker() {
  if (!hasEmblems()) return;
  auto request = viewManager()->ShowOnce<PlayerIconPanel>(
      PlayerIconPanelData::Of(IconType::ClanIcon, firstIcon(), firstFrame()));
  request->onStart = {this, &ClanInfoPanel::wirePicker};
}

void ClanInfoPanel::wirePicker(PlayerIconPanel& picker) {
  picker.OnCloseClickHandler = {this, [this](MVCViewBase& view) { viewManager()->CloseView(view); }};
  picker.OnOk = {this, &ClanInfoPanel::takePicked};
}

void ClanInfoPanel::takePicked(int iconId, int frameId) {
  auto picked = PlayerIconPanelData::Of(IconType::ClanIcon, iconId, frameId);
  std::string refusal = picked->Refusal(iconId, frameId, accountModel->IsVip());
  if (!refusal.empty()) return ShowPopupMsg(refusal);
  chooseEmblem(iconId, frameId);
  viewManager()->CloseView<PlayerIconPanel>();
}

/// The name is for the server to judge.
void ClanInfoPanel::found() {
  if (price() && accountModel->GameAccount->gem < price()->value)
    return ShowPopupMsg("UI_CREATECLAN_LACK_GEM");
  clanModel->CallCreateClan(
      InputClanName->text(), selectClanIcon, selectClanFrame, {this, &ClanInfoPanel::founded});
}

void ClanInfoPanel::founded() {
  ShowPopupMsg("UI_CREATECLAN_SUCCESS");
  enterHall();
}

}  // namespace Kiv::UI
