#include "features/friends/FriendChatPanel.h"

#include "features/friends/FriendLook.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"
#include "ui/widgets/EnterKey.h"

namespace Kiv::UI {

namespace {

constexpr int64_t minute = 60'000;
constexpr int64_t pauseWithLabel = 5 * minute;

DateTime localTime(int64_t serverTime) { return Zone::device().at(serverTime); }

void move(Node& item, const Ref<Node>& parent, bool show) {
  item.setActive(show);
  item.setParent(parent.get(), Place::Local);
  item.moveToFront();
}

template <class Item>
void putAway(List<Ref<Item>>& shown, List<Ref<Item>>& idle, const Ref<Node>& pool) {
  for (const Ref<Item>& item : shown) move(item->node(), pool, false);
  idle.addAll(std::exchange(shown, {}));
}

/// An idle item, else a new one, as the last of the content.
template <class Item, class Make>
Ref<Item> take(List<Ref<Item>>& shown, List<Ref<Item>>& idle, const Ref<Node>& content, Make makeNew) {
  if (idle.empty()) idle.add(makeNew());
  Ref<Item> item = shown.add(idle.last());
  idle.removeAt(idle.size() - 1);
  move(item->node(), content, true);
  return item;
}

}  // namespace

void FriendChatPanel::OnInitialize() {
  OnTap(BtnSend, {this, &FriendChatPanel::SendMsg});
  OnEnterKey(*InputChat, {this, &FriendChatPanel::sendAndGoOn});
  Placeholder->setText(ToLang("UI_FRIEND_LIST_WORDLIMIT"));
  errObj = ChatTips;
  scroll = Content->componentAbove<engine::ScrollView>();
  scroll->moved.add({this, &FriendChatPanel::showEarlier});
  dateNow = localTime(ServerTimeMills());
}

void FriendChatPanel::RefreshView() {
  ShowFace(AvatarIcon, AvatarFrame, *Friend);
  ShowChosenName(AvatarName, Friend->name);
}

void FriendChatPanel::SendMsg() {
  OnSend(AccountId, Friend->accountId, InputChat->value());
  InputChat->setText({});
}

void FriendChatPanel::sendAndGoOn() {
  SendMsg();
  InputChat->focus();
}

std::string FriendChatPanel::GetTimeStr(DateTime time) const {
  return time.text(time.date() == dateNow.date() ? "hh:mm " : "MM/dd/yyyy hh:mm ") + ToLang(time.text("tt"));
}

// The conversation

void FriendChatPanel::UpdateChat(const ChatHistory& list, bool refresh) {
  if (refresh || list.size() != messages_.size()) UpdateChatReal(list);
}

void FriendChatPanel::UpdateChatReal(const ChatHistory& list) {
  messages_ = list;
  for (const Ref<DAOChatMsg>& message : messages_)
    if (message->Sender != AccountId) message->Status = int(ChatMsgStatus::Read);
  firstShown_ = std::max(messages_.size() - PAGE, 0);
  draw();
  scroll->stop();
  scroll->setPosition({0, 0});
}

/// The content hangs on the lower edge of its window, so what is added above moves nothing, even under a
/// finger.
void FriendChatPanel::showEarlier() {
  if (firstShown_ == 0 || scroll->position().y < 0.9f) return;
  firstShown_ = std::max(firstShown_ - PAGE, 0);
  draw();
}

void FriendChatPanel::draw() {
  clear();
  lastTime = localTime(0);
  for (const Ref<DAOChatMsg>& message : messages_.slice(firstShown_)) {
    if (DateTime time = localTime(message->SendTime); time.msSince(lastTime) > pauseWithLabel) addTime(time);
    if (message->Sender == AccountId)
      addRight(message);
    else
      addLeft(message);
  }
  bool lastWaits = !messages_.empty() && messages_.last()->Status == int(ChatMsgStatus::Failed);
  if (lastWaits && localTime(ServerTimeMills()).msSince(lastTime) > minute) move(*errObj, Content, true);
  rebuildNow(Rect::of(*Content));
}

void FriendChatPanel::clear() {
  move(*errObj, Pool, false);
  putAway(timeItems, timeQueue, Pool);
  putAway(leftItems, leftItemQueue, Pool);
  putAway(rightItems, rightItemQueue, Pool);
}

void FriendChatPanel::addTime(DateTime time) {
  auto makeLabel = [this] { return copyNode(ChatTime->node(), Content.get())->component<Text>(); };
  take(timeItems, timeQueue, Content, makeLabel)->setText(GetTimeStr(time));
  lastTime = time;
}

void FriendChatPanel::addLeft(const Ref<DAOChatMsg>& message) {
  auto bubble = take(leftItems, leftItemQueue, Content, [this] {
    return InstantiateViewComponent<LeftChatItem>(GetDependency("UI/Friend/LeftChatItem"), Content);
  });
  bubble->Icon = Friend->iconId();
  bubble->SetData(message);
  bubble->Refresh();
}

void FriendChatPanel::addRight(const Ref<DAOChatMsg>& message) {
  auto bubble = take(rightItems, rightItemQueue, Content, [this] {
    return InstantiateViewComponent<RightChatItem>(GetDependency("UI/Friend/RightChatItem"), Content);
  });
  bubble->OnReSend = {this, &FriendChatPanel::ReSendMsg};
  bubble->Icon = iconId;
  bubble->SetData(message);
  bubble->Refresh();
}

}  // namespace Kiv::UI
