/*
 * Shows the buttons that apply to one clan member and sizes the background to the number visible.
 * A record without an account id gets the player's own group, and any other record gets a group
 * filtered by friendship and rank. Taps either hand the account id to a callback set by the opener
 * or send a request through ClanModel. Those requests carry no callback, so the panel closes
 * before their outcome is known, and changes come back through the model's notifications.
 */
#include "features/clans/ClanMemberOperatePanel.h"

#include "features/clans/ClanInfoPanel.h"
#include "features/clans/ClanMainPanel.h"
#include "features/clans/ClanManPanel.h"
#include "features/friends/FriendModel.h"

namespace Kiv::UI {

void ClanMemberOperatePanel::OnInitialize() {
  for (auto* way : {&BtnClose, &BtnOut}) OnTap(*way, {this, &ClanMemberOperatePanel::OnCloseView});
  // The lambdas read the callback fields at the moment of the tap, so the opener may still assign
  // them after this method has run.
  OnTap(BtnLookInfo, {this, [this] { OnLookMemberInfo(); }});
  OnTap(BtnAddFriend, {this, [this] { closeFor(OnAddFriend); }});
  OnTap(BtnDelFriend, {this, [this] { closeFor(OnDelFriend); }});
  OnTap(BtnPointDepudy, {this, &ClanMemberOperatePanel::OnPointDepudy});
  OnTap(BtnPointCommander, {this, &ClanMemberOperatePanel::OnPointCommander});
  OnTap(BtnCancelPoint, {this, &ClanMemberOperatePanel::OnCancelPoint});
  OnTap(BtnKickClan, {this, &ClanMemberOperatePanel::OnKickClan});
  OnTap(BtnLookClan, {this, &ClanMemberOperatePanel::OnLookClan});
  OnTap(BtnQuitClan, {this, &ClanMemberOperatePanel::OnQuitClan});

  clanModel = mvc->Find<ClanModel>();
  clanMember = shown();
  bool isSelf = clanMember->accountId.empty();
  ManBtns->setActive(isSelf);
  MemberBtns->setActive(!isSelf);
  // A president looking at a plain member who is not a friend gets info, add, appoint and kick: 4
  // * 70 = 280. His own record gives 2 * 70 = 140.
  int buttons = isSelf ? 2 : offerForMember();
  Rect::of(*ImgBg).setHeight(float(buttons) * BtnHeight);
}

int ClanMemberOperatePanel::offerForMember() {
  bool isFriend = mvc->Find<FriendModel>()->IsFriend(clanMember->accountId);
  bool isPresident = clanModel->AmIPresident();
  bool isPlain = clanMember->position == ClanPosition::MEMBER_POSITION;
  const std::pair<Ref<Button>, bool> offers[] = {
      {BtnLookInfo, true},
      {BtnAddFriend, !isFriend},
      {BtnDelFriend, isFriend},
      {BtnPointDepudy, isPresident && isPlain},
      {BtnPointCommander, false},
      {BtnCancelPoint, isPresident && !isPlain},
      {BtnKickClan, isPresident || clanModel->AmIVicePrisident()}};
  int shown = 0;
  for (const auto& [button, isOffered] : offers) {
    button->node().setActive(isOffered);
    shown += isOffered;
  }
  return shown;
}

void ClanMemberOperatePanel::OnCloseView() { viewManager()->CloseView(*this); }

void ClanMemberOperatePanel::closeFor(Action<const std::string&> action) {
  action(clanMember->accountId);
  OnCloseView();
}

void ClanMemberOperatePanel::appoint(ClanPosition position) {
  clanModel->CallAppointPosition(clanMember->accountId, position);
  OnCloseView();
}

void ClanMemberOperatePanel::OnKickClan() {
  clanModel->CallKickClan(clanMember->accountId);
  OnCloseView();
}

void ClanMemberOperatePanel::OnLookClan() {
  viewManager()->ShowOnce<ClanInfoPanel>();
  OnCloseView();
}

void ClanMemberOperatePanel::OnQuitClan() {
  clanModel->CallQuitClan();
  // The clan views are closed as soon as the request is sent, not when the reply arrives.
  viewManager()->CloseView<ClanMainPanel>();
  viewManager()->CloseView<ClanManPanel>();
  OnCloseView();
}

}  // namespace Kiv::UI
