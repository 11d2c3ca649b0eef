/*
 * Draws one conversation from the newest message upwards and recycles its bubbles. When UpdateChat
 * redraws, the other side's messages are marked as read, the places for time labels are worked
 * out, the old bubbles go back to their pools and the last page is drawn; scrolling near the top
 * adds the page before. What the player sends leaves through OnSend and appears only with a later
 * UpdateChat. Friend must be set before anything is sent or drawn.
 */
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
}

template <class Item>
void putAway(List<Ref<Item>>& shown, List<Ref<Item>>& idle, const Ref<Node>& pool) {
  for (const Ref<Item>& item : shown) move(item->node(), pool, false);
  // Emptying `shown` in the same step keeps an item from being in both lists.
  idle.addAll(std::exchange(shown, {}));
}

/// An idle item, else a new one, above all others.
template <class Item, class Make>
Ref<Item> take(List<Ref<Item>>& shown, List<Ref<Item>>& idle, const Ref<Node>& content, Make makeNew) {
  if (idle.empty()) idle.add(makeNew());
  Ref<Item> item = idle.last();
  idle.removeAt(idle.size() - 1);
  shown.insert(0, item);
  move(item->node(), content, true);
  // Drawing runs from new to old, so each item has to become the first child; a recycled one would
  // otherwise land below newer messages.
  item->node().moveToBack();
  return item;
}

}  // namespace

void FriendChatPanel::OnInitialize() {
  OnTap(BtnSend, {this, &FriendChatPanel::SendMsg});
  OnTap(AvatarIcon, {this, [this] { OnLook(Friend->idCode); }});
  OnEnterKey(*InputChat, {this, &FriendChatPanel::sendAndGoOn});
  Placeholder->setText(ToLang("UI_FRIEND_LIST_WORDLIMIT"));
  errObj = ChatTips;
  scroll = Content->componentAbove<engine::ScrollView>();
  scroll->moved.add({this, &FriendChatPanel::showEarlier});
  dateNow = localTime(ServerTimeMills());
}

void FriendChatPanel::RefreshView() {
  if (!Friend) return;
  ShowFace(AvatarIcon, AvatarFrame, *Friend);
  ShowChosenName(AvatarName, Friend->name);
}

void FriendChatPanel::SendMsg() {
  // Blank text is not held back here: the controller drops it, and the field is emptied either
  // way.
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
  // The messages are shared references, so the status set below also changes what the model holds.
  messages_ = list;
  for (const Ref<DAOChatMsg>& message : messages_)
    if (message->Sender != AccountId) message->Status = int(ChatMsgStatus::Read);
  // Has to run before the test below, which measures from lastTime_, the time on the last label.
  findPauses();
  clear();
  bool isStuck =
      !messages_.empty() && messages_.last()->Status == int(ChatMsgStatus::Failed) &&
      ServerTimeMills() - lastTime_ > minute;
  // Placed before the bubbles are drawn: they all go in front of it, which leaves the notice at
  // the bottom.
  move(*errObj, isStuck ? Content : Pool, isStuck);
  firstShown_ = messages_.size();
  drawEarlier();
  scroll->stop();
  scroll->setPosition({0, 0});
}

/// A time stands above the first message and above each that comes long after the last time.
void FriendChatPanel::findPauses() {
  lastTime_ = 0;
  isAfterPause_.clear();
  for (const Ref<DAOChatMsg>& message : messages_) {
    // Measured from the last label, not from the previous message. Sent at 10:00, 10:03 and 10:06,
    // the first and third get a label: 3 minutes is too short, 6 is enough.
    bool isLater = message->SendTime - lastTime_ > pauseWithLabel;
    if (isLater) lastTime_ = message->SendTime;
    isAfterPause_.push_back(isLater);
  }
}

/// The content hangs on the lower edge of its window, so what is added above moves nothing, even under a
/// finger.
void FriendChatPanel::showEarlier() {
  if (firstShown_ > 0 && scroll->position().y >= 0.9f) drawEarlier();
}

void FriendChatPanel::drawEarlier() {
  // With 100 messages the first call draws 99 down to 60, the next 59 to 20, the last 19 to 0.
  for (int end = std::max(firstShown_ - PAGE, 0); firstShown_ > end;) {
    const Ref<DAOChatMsg>& message = messages_[--firstShown_];
    if (message->Sender == AccountId)
      addRight(message);
    else
      addLeft(message);
    // Added after its bubble, because whatever comes later stands higher.
    if (isAfterPause_[size_t(firstShown_)]) addTime(localTime(message->SendTime));
  }
  rebuildNow(Rect::of(*Content));
}

void FriendChatPanel::clear() {
  putAway(timeItems, timeQueue, Pool);
  putAway(leftItems, leftItemQueue, Pool);
  putAway(rightItems, rightItemQueue, Pool);
}

void FriendChatPanel::addTime(DateTime time) {
  auto makeLabel = [this] { return copyNode(ChatTime->node(), Content.get())->component<Text>(); };
  take(timeItems, timeQueue, Content, makeLabel)->setText(GetTimeStr(time));
}

void FriendChatPanel::addLeft(const Ref<DAOChatMsg>& message) {
  auto bubble = take(leftItems, leftItemQueue, Content, [this] {
    return InstantiateViewComponent<LeftChatItem>(GetDependency("UI/Friend/LeftChatItem"), Content);
  });
  // A recycled bubble may come from another friend's chat, so its picture is set anew before
  // Refresh.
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
