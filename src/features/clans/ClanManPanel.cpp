#include "features/clans/ClanManPanel.h"

#include "config/GameConfigMgr.h"
#include "core/UtilTools.h"
#include "features/clans/ClanLogPanel.h"
#include "features/clans/ClanLook.h"
#include "features/clans/ClanManPopPanel.h"
#include "features/clans/ClanPeeragesRankPanel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

namespace {

constexpr int topLevel = 8;
constexpr int mostMembers = 150;  // of any clan, whatever its level

Ref<ConfigClanBuildsUpgrade> hallRow(int level) {
  return GameConfigMgr::Instance()->FindConfigClanBuildsSingle(int(ClanMainBuildId::MEMBERMANPANEL), level);
}

void append(std::string& list, const std::string& entry) {
  list += (list.empty() ? "" : ToLang("、")) + entry;
}

std::string buildingsAllowedAt(int level) {
  std::string list;
  for (const auto& row : GameConfigMgr::Instance()->FindClanUnLockByHallLv(level))
    if (auto building = row ? GameConfigMgr::Instance()->FindClanMain(row->id) : nullptr)
      append(list, format(ToLang("{0} Lv.{1}"), ToLang(building->name), row->level));
  return list;
}

std::string titlesAt(int level) {
  std::string list;
  for (const auto& row : GameConfigMgr::Instance()->FindClanMemberTitle(level)) {
    if (row->maxCount <= 0) continue;
    std::string name = RankName(row->titleId);
    append(list, name.empty() ? "" : format("{0}+{1}", name, row->maxCount));
  }
  return list;
}

std::string needText(std::string_view key, int64_t have, int64_t need) {
  return Labelled(key, AmountsText(have, need, have < need ? "#ff0000" : "#ffffff"));
}

}  // namespace

void ClanManPanel::OnInitialize() {
  clanModel = mvc->Find<ClanModel>();
  accountModel = mvc->Find<AccountModel>();
  OnTap(BtnClose, {this, &ClanManPanel::OnCloseView});
  OnTap(BtnRule, {this, &ClanManPanel::OnOpenRule});
  OnTap(BtnUpgrade, {this, &ClanManPanel::OnUpgradeBtnClick});
  OnTap(BtnLog, {this, &ClanManPanel::OnOpenClanLog});
  OnTap(BtnPeerages, {this, &ClanManPanel::OnOpenClanPeerages});
  OnTap(BtnManager, {this, &ClanManPanel::OnClickClanMan});
  ImageExtentions::AddTouchDown(btnLvProgress, {this, &ClanManPanel::OnShowLvProgressTips});
  ImageExtentions::AddTouchUp(btnLvProgress, {this, &ClanManPanel::OnCloseLvProgressTips});
  SetUpList<ClanMemberInfoItem>(*this, ItemScroller);
  ItemScroller->OnItemInit.set({this, &ClanManPanel::OnItemInit});
}

// What it shows

void ClanManPanel::RefreshView() {
  auto hall = clanModel->GetMyClanData();
  if (!hall) return logError("设置家族管理主界面，获取家族数据失败!");
  if (!clanModel->GetMyClanMemberData()) return logError("设置家族管理主界面，获取我得成员数据失败!");
  BtnUpgrade->node().setActive(clanModel->AmIPresident());
  showCard(*hall);
  showNextLevel(*hall);
  RenewRows(*ItemScroller, hall->clanMembers);
}

void ClanManPanel::showCard(const DAOClanHall& hall) {
  auto president = clanModel->GetPatriarchData();
  ShowEmblem(AvatarIcon, AvatarFrame, hall.icon, hall.border);
  ShowChosenName(TxtClanName, hall.name);
  ShowChosenName(TxtPatriarch, Labelled("TEXT_CLANPATRIARCH", president ? president->name : ""));
  ShowWritten(TxtClanNotice, hall.notice);
  TxtWealth->setText(Labelled("TEXT_CLANWEALTH", hall.wealth));
  TxtMembers->setText(Labelled("TEXT_CLANMEMBERS", format("{0}/{1}", hall.clanMembers.size(), mostMembers)));
  TxtHonor->setText(format(ToLang("LV.{0} {1}"), hall.level, RankName(hall.level)));
}

/// At the top, and where the tables end, the next level is the hall's own.
void ClanManPanel::showNextLevel(const DAOClanHall& hall) {
  auto current = hallRow(hall.level);
  if (!current) return;
  auto next = hall.level < topLevel ? hallRow(hall.level + 1) : nullptr;
  if (!next) next = current;

  TxtClanLvProgress->setText(format("{0}/{1}", hall.honor, next->honor));
  SliderClanLvProgress->setValue(ratio(double(hall.honor), next->honor));
  ShowPicture(imgCurTitle, clanModel->GetHonorIconPathByLv(current->level));
  ShowPicture(imgNextTitle, clanModel->GetHonorIconPathByLv(next->level));
  TxtLvCurrent->setText(format(ToLang("LV.{0}"), current->level));
  TxtLvNext->setText(format(ToLang("LV.{0}"), next->level));

  std::string seats =
      format("{0}<color=#00ff00>+{1}</color>", current->maxCount, next->maxCount - current->maxCount);
  TxtUpper->setText(format(
      "{0}\n{1}\n{2}", Labelled("TEXT_CLANMEMBERSUPPER", seats),
      Labelled("TEXT_CLANSYSUNLOCK", buildingsAllowedAt(next->level)),
      Labelled("TEXT_CLANHONORUPPER", titlesAt(next->level))));
  TxtUpLvNeed->setText(format(
      "{0}\n{1}", needText("TEXT_CLANUPLVNEEDWEALTH", hall.wealth, next->wealth),
      needText("TEXT_CLANUPLVNEEDHONOR", hall.honor, next->honor)));
}

// Where it leads

void ClanManPanel::OnCloseView() { viewManager()->CloseView(*this); }

void ClanManPanel::OnOpenRule() {
  NotifyHelper::Send(GameNotifyIds::SHOW_CLANRULE, ToLang("TEXT_CLAN_MEMBERMAN_RULE_CONTENT"));
}

void ClanManPanel::OnUpgradeBtnClick() { ShowClanUpgrade(ClanMainBuildId::MEMBERMANPANEL); }
void ClanManPanel::OnOpenClanLog() { viewManager()->ShowOnce<ClanLogPanel>(); }
void ClanManPanel::OnOpenClanPeerages() { viewManager()->ShowOnce<ClanPeeragesRankPanel>(); }

void ClanManPanel::OnClickClanMan() {
  auto me = clanModel->GetMyClanMemberData();
  if (!me) return logError("点击家族管理按钮，获取我的成员信息失败");
  if (ManagesClan(me->position))
    viewManager()->ShowOnce<ClanManPopPanel>();
  else
    OnOpenMemberOperatePanel(make<DAOClanMember>());
}

void ClanManPanel::OnItemInit(IUIScrollItem& cell) {
  cell.SetClickHandler({this, &ClanManPanel::OnMemberInfoItemClick});
}

void ClanManPanel::OnMemberInfoItemClick(IUIScrollItem& cell) {
  auto member = cell.Data().to<Ref<DAOClanMember>>();
  if (!member) return logError("点击家族管理界面成员选项卡，选项卡数据为空");
  if (member->accountId != accountModel->GameAccount->accountId) OnOpenMemberOperatePanel(member);
}

// A member

void ClanMemberInfoItem::OnInitialize() {
  clanModel = mvc->Find<ClanModel>();
  OnTap(bg, {this, &ClanMemberInfoItem::Click});
}

void ClanMemberInfoItem::RefreshView() {
  clanMember = shown();
  ShowMember(*this, imgTitle, *clanMember, *clanModel);
}

}  // namespace Kiv::UI
