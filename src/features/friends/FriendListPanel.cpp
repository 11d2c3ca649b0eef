/*
 * Shows the friends as rows of a scroller and passes taps on to whoever listens to the panel. A
 * row reports its friend to select, which keeps him in currentFriend and then calls the panel's
 * OnChat; a tap on the face also goes out as OnLook with the idCode. BtnFacebook acts on
 * currentFriend, so it stays hidden until select shows it. Unread counts are read from
 * FriendModel.
 */
#include "features/friends/FriendListPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "engine/core/class_tables.h"
#include "features/friends/FriendLook.h"
#include "features/friends/FriendModel.h"
#include "framework/Languages.h"
#include "ui/widgets/ListPlace.h"

ENGINE_CLASS(Kiv::Game::Platform::SocialUserInfo, (), (id, name, picture))

namespace Kiv::UI {

namespace {

// A friend with both flags set counts as one of the game, so he gets neither the button nor the
// double name.
bool isOnlySocial(const DAOFriend& player) { return player.isSocialFriend && !player.isGameFrind; }

}  // namespace

// The list

void FriendListPanel::OnInitialize() {
  ItemScroller->ItemPrototype<FriendItem>();
  ItemScroller->OnItemInit.set({this, &FriendListPanel::wireRow});
  OnTap(BtnFacebook, {this, [this] { onAddFacebookFriend(currentFriend); }});
  ButtonExtentions::Hide(BtnFacebook);
}

void FriendListPanel::wireRow(IUIScrollItem& cell) {
  auto& row = static_cast<FriendItem&>(cell);
  row.OnChat = {this, &FriendListPanel::select};
  row.OnLook = {this, [this](const Ref<DAOFriend>& chosen) { OnLook(chosen->idCode); }};
}

void FriendListPanel::SetFriendList(const List<Ref<DAOFriend>>& friends) {
  int most = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::FRIEND_LIST_MAX);
  TxtFriendCount->setText(format(ToLang("UI_FRIEND_FIND_LIMIT"), friends.size(), most));
  RenewRows(*ItemScroller, friends);
  ButtonExtentions::Hide(BtnFacebook);
}

void FriendListPanel::ShowChosen(const std::string& accountId) {
  // Compared by accountId, not by reference, since a new list may bring new objects for the same
  // friends.
  auto isHis = [&](const Value& row) { return row.as<Ref<DAOFriend>>()->accountId == accountId; };
  ItemScroller->SetActiveItem(ItemScroller->GetDatas().indexWhere(isHis), true);
}

void FriendListPanel::select(const Ref<DAOFriend>& chosen) {
  currentFriend = chosen;
  if (!chosen) return;
  ButtonExtentions::SetActive(BtnFacebook, isOnlySocial(*chosen));
  OnChat(chosen);
}

void FriendListPanel::UpdateChatCount() {
  for (const Ref<IUIScrollItem>& row : ItemScroller->GetItems()) row.as<FriendItem>()->UpdateChatCount();
}

// Its rows

void FriendItem::OnInitialize() {
  OnTap(Bg, {this, &FriendItem::chat});
  OnTap(PlayerIcon, {this, &FriendItem::look});
}

void FriendItem::chat() {
  OnChat(friend_);
  Click();
}

void FriendItem::look() {
  // The friend is chosen first, so currentFriend is already set when OnLook goes out.
  OnChat(friend_);
  OnLook(friend_);
  Click();
}

void FriendItem::SetData(Value value) {
  // Taken out first, because the next line moves value away.
  friend_ = value.to<Ref<DAOFriend>>();
  UIFriendItem::SetData(std::move(value));
}

void FriendItem::RefreshView() {
  if (!friend_) return;
  ShowFace(PlayerIcon, AvatarFrame, *friend_);
  ShowChosenName(
      PlayerName,
      isOnlySocial(*friend_)
          ? format(ToLang("{0}({1})"), friend_->name, friend_->facebookName)
          : friend_->name);
  PlayerLv->setText(format(ToLang("Lv.{0}"), friend_->level));
  FacebookMark->setActive(friend_->isSocialFriend);
  UpdateChatCount();
}

void FriendItem::UpdateChatCount() {
  // A history that is not loaded counts as 0, so its row shows no red mark.
  int unread = mvc->Find<FriendModel>()->GetUnReadMsgCount(friend_->accountId);
  RedBg->setActive(unread > 0);
  RedNum->setText(std::to_string(unread));
}

}  // namespace Kiv::UI
