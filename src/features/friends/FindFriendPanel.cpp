/*
 * Runs the tab for finding players, which also lists the friend requests received. Searches leave
 * through OnFindPlayer, and answers to requests through OnAccept and OnRefuse, which each row gets
 * from the panel when it is wired. The panel decides nothing itself: its owner supplies these
 * actions and hands in the requests with SetAcceptScroll.
 */
#include "features/friends/FindFriendPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "features/friends/FriendLook.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"
#include "ui/widgets/EnterKey.h"
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

namespace {

int mostRequests() { return GameConfigMgr::Instance()->GlobalParam(ConfigConstants::FRIEND_APPLY_LIST_MAX); }

}  // namespace

// The tab

void FindFriendPanel::OnInitialize() {
  Action<> search{this, [this] { OnFindPlayer(SearchInputField->text()); }};
  OnTap(BtnFind, search);
  OnEnterKey(*SearchInputField, search);
  Placeholder->setText(ToLang("UI_FRIEND_FIND_ID_OTHER"));
  ItemScroller->ItemPrototype<FriendAcceptItem>();
  ItemScroller->OnItemInit.set({this, &FindFriendPanel::wireRow});
}

void FindFriendPanel::wireRow(IUIScrollItem& cell) {
  auto& row = static_cast<FriendAcceptItem&>(cell);
  // The row takes the panel's actions as they are at this moment, so they have to be set before
  // rows are made.
  row.OnAccept = OnAccept;
  row.OnRefuse = OnRefuse;
}

void FindFriendPanel::SetOtherInfo(const std::string& idCode, int) {
  TxtSelfAccountID->setText(format(ToLang("UI_FRIEND_FIND_ID_MY"), lowerCase(idCode)));
  TxtAcceptCount->setText(format(ToLang("UI_FRIEND_FIND_APPLIY_INFO"), mostRequests()));
}

void FindFriendPanel::SetAcceptScroll(const List<Ref<DAOFriendApply>>& requests) {
  // A hidden tab ignores the list, so it must be handed in again once the tab shows.
  if (!node().activeInTree()) return;
  TxtFriendCount->setText(format(ToLang("UI_FRIEND_FIND_LIMIT"), requests.size(), mostRequests()));
  auto idOf = [](const Value& request) { return request.as<Ref<DAOFriendApply>>()->accountId; };
  // The same accounts in the same order only get new data in their rows. Any other list, even the
  // same accounts reordered, renews the rows.
  if (requests.map(idOf) == ItemScroller->GetDatas().map(idOf)) {
    for (int row = 0; row < requests.size(); ++row) ItemScroller->SetData(requests[row], row);
    return;
  }
  RenewRows(*ItemScroller, requests);
}

// Its rows

void FriendAcceptItem::OnInitialize() {
  OnTap(BtnAccept, {this, [this] { OnAccept(apply->accountId); }});
  OnTap(BtnRefuse, {this, [this] { OnRefuse(apply->accountId); }});
}

void FriendAcceptItem::SetData(Value value) {
  // Taken before the base class gets the value, because RefreshView reads apply and the value is
  // moved away below.
  apply = value.as<Ref<DAOFriendApply>>();
  UIFriendAcceptItem::SetData(std::move(value));
}

void FriendAcceptItem::RefreshView() {
  // An icon id that is no number counts as 0. Whatever the id, only avatar "1" or "2" is shown.
  bool isWoman = std::ranges::count(femaleIcons, parseNumber(apply->iconId()).orElse(0)) > 0;
  ShowAvatar(AvatarIcon, isWoman ? "2" : "1");
  ShowAvatar(AvatarFrame, apply->borderId());
  // Beside the name a code could be part of it. Not all content has a place of its own for it.
  auto code = node().child("TxtIdCode");
  if (code) ShowWritten(code->component<Text>(), apply->idCode);
  ShowChosenName(TxtName, code ? apply->name : apply->name + " (" + apply->idCode + ")");
  TxtTime->setText(format(ToLang("Lv.{0}"), apply->level));
  // Despite its name, this label shows how long ago the request was made.
  TxtAccountId->setText(AgeText(ServerTimeMills() - apply->time));
}

// Divisions round down: 90 minutes read as 1 hour and 47 hours as 1 day. Less than a minute, or a
// negative age when the clocks disagree, reads as 1 minute. From 4 days on, the text has no
// number.
std::string FriendAcceptItem::AgeText(int64_t age) {
  constexpr int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
  if (age < hour) return format(ToLang("UI_FRIEND_FIND_APPLIY_TIME1"), std::max<int64_t>(age / minute, 1));
  if (age < day) return format(ToLang("UI_FRIEND_FIND_APPLIY_TIME2"), age / hour);
  if (age < 4 * day) return format(ToLang("UI_FRIEND_FIND_APPLIY_TIME3"), age / day);
  return ToLang("UI_FRIEND_FIND_APPLIY_TIME4");
}

}  // namespace Kiv::UI
