/*
 * Shows the player's own invitation code, a row of level rewards for each invited friend who has
 * some left, and the gems to collect; a separate panel takes in the code of someone else. Taps on
 * claims, pokes, copying and sharing go out through callbacks that the owner sets.
 * UpdateBindReward fills the rows from one bind record, hands them the panel's callbacks, then
 * sets the gem cell that OnInitialize created. The tips share one pop-up: ShopTips remembers the
 * control to explain, OnUpdate keeps the pop-up beside it, and OnHidePopup lets go of it.
 */
#include "features/friends/InviteFriendPanel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "features/friends/FriendLook.h"
#include "framework/Languages.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/EnterKey.h"

namespace Kiv::UI {

namespace {

constexpr int welcomeGifts[] = {10000011, 10000012};

Ref<GameConfigMgr> tables() { return GameConfigMgr::Instance(); }

}  // namespace

// The tab

void InviteFriendPanel::OnInitialize() {
  friendGem = InstantiateViewComponent<InviteFriendGem>(GetDependency("UI/Friend/InviteFriendGem"), Content);
  // The lambda reads the panel's OnGetGem at the moment of the tap, so the owner can set that
  // callback after this has run.
  friendGem->OnGetGem = {this, [this] { OnGetGem(); }};
  friendGem->OnGemInfo = {this, &InviteFriendPanel::OnShowTip2};
  OnTap(BtnInfoTop, {this, &InviteFriendPanel::OnShowTip1});
  OnTap(BtnCodeInfo, {this, &InviteFriendPanel::OnShowTip3});
  OnTap(PopupMask, {this, &InviteFriendPanel::OnHidePopup});
  OnTap(BtnCopy, {this, &InviteFriendPanel::CopyCode});
  OnTap(BtnShare, {this, &InviteFriendPanel::ShareLink});
  EnableUpdateHook();
}

void InviteFriendPanel::UpdateInviteCode(const std::string& code) {
  this->code = code;
  TxtInviteCode->setText(format(ToLang("UI_FRIEND_INVITE_CODE"), code));
}

void InviteFriendPanel::UpdateBindReward(const Ref<DAOAccountBind>& bind) {
  // A friend whose claimed list is as long as the reward table has nothing left to claim and gets
  // no row.
  auto hasRewardsLeft = [](const Ref<DAOFriendBind>& each) {
    return each->levelRewardList.size() < tables()->FindBindRewards().size();
  };
  items.Fill(*this, GetDependency("UI/Friend/InviteFriendItem"), Content,
             bind->friendBindList.where(hasRewardsLeft));
  for (const Ref<InviteFriendItem>& row : items.all().slice(0, items.size())) {
    // The callbacks are copied from the panel here, so the owner has to set them before this
    // update for the rows to have them.
    row->OnGetReward = OnGetReward;
    row->OnPoke = OnPoke;
    row->UpdateItem();
  }

  auto today = mvc->Find<AccountModel>()->GameAccount->dayFlags;
  // Without flags for today, nothing counts as taken. With a daily limit of 100, 30 taken and 50
  // remaining, 70 are allowed and 50 are offered; with 90 remaining, 70 are. The outer max keeps
  // the offer from going below 0.
  int allowed =
      tables()->GlobalParam(ConfigConstants::FRIEND_BIND_REWARD_DAILY_MAX) -
      (today ? today->bindRechargeReward : 0);
  friendGem->UpdateSimple(std::max(std::min(allowed, bind->remainReward), 0), bind->remainReward);
  // The gem cell shares its parent with the friend rows, so its place among them is set again
  // after each fill.
  friendGem->node().moveToFront();
}

void InviteFriendPanel::ShopTips(const Ref<Image>& anchor, const std::string& key) {
  PopupTips->setText(key);
  PopupMask->node().setActive(true);
  // The background has to be laid out for the new text now, because OnUpdate reads its size to
  // place the tip.
  rebuildNow(PopupBg->rect());
  explained_ = anchor;
  OnUpdate();
}

/// The tip stays beside what it explains, also on a turned screen.
void InviteFriendPanel::OnUpdate() {
  if (!explained_) return;
  Rect& box = PopupBg->rect();
  // The tip is placed in the mask's space, so the control's position is converted into that space
  // first.
  Vec2 at(PopupMask->node().toLocal(explained_->node().position()));
  PlayerHandFav hand = GameContext::Instance()->PlayerHandFavorite;
  box.setAnchoredPosition(PlaceBeside(at, box.size(), PopupMask->rect().size(), hand, DISTANCE));
}

void InviteFriendPanel::OnHidePopup() {
  // With this cleared, OnUpdate returns early and does not pull the tip back beside its control.
  explained_ = nullptr;
  PopupBg->rect().setAnchoredPosition({-2000, 0});
  PopupMask->node().setActive(false);
}

// An invited friend

void InviteFriendItem::OnInitialize() {
  OnTap(BtnPoke, {this, &InviteFriendItem::Poke});
  RewardGroup = {RewardItem1, RewardItem2, RewardItem3, RewardItem4};
  // Rewards beyond the four slots are not shown. From here on, one index means the same reward in
  // RewardGroup, rewards and anims.
  rewards = tables()->FindBindRewards().slice(0, RewardGroup.size());
  for (int i = 0; i < RewardGroup.size(); ++i) {
    Node& slot = RewardGroup[i]->node();
    slot.setActive(rewards.hasIndex(i));
    if (!rewards.hasIndex(i)) continue;
    TxtLvGroup[i]->setText(format(ToLang("Lv.{0}"), rewards[i]->level));
    ShowPicture(slot.child("RewardIcon")->component<Image>(), IconAddress(GetIcon(*rewards[i])));
    slot.child("RewardNum")->component<Text>()->setText(std::to_string(rewards[i]->itemNum));
    OnTap(RewardGroup[i], {this, [this, pressed = &slot] { GetReward(pressed); }});
    // A slot with its own Animator uses that, others get a Pulse. Both are kept as Component so
    // that UpdateItem can switch either by index.
    auto own = slot.component<Animator>();
    anims.add(own ? Ref<Component>(own) : Ref<Component>(slot.componentOrAdd<Pulse>()));
  }
}

int InviteFriendItem::GetIcon(const ConfigBindInfoReward& reward) {
  return tables()->FindIcon(reward.itemType, reward.itemId).orElse(-1);
}

// Sets friendBind, which Poke and GetReward read, so it has to run before a tap can be answered.
void InviteFriendItem::UpdateItem() {
  friendBind = shown();
  ShowFace(PlayerIcon, AvatarFrame, *friendBind);
  ButtonExtentions::SetActive(BtnPoke, !preferences().has(POKE_RECORD + friendBind->accountId));
  ShowChosenName(PlayerName, friendBind->name);
  PlayerLv->setText(std::to_string(friendBind->level));
  SliderVal->setFillAmount(GetFillVal(friendBind->level));
  for (int i = 0; i < rewards.size(); ++i) {
    // A claimed reward loses its slot. One that is reached but not claimed moves, to show that it
    // can be taken.
    bool isLeft = !friendBind->levelRewardList.contains(rewards[i]->id);
    RewardGroup[i]->node().setActive(isLeft);
    anims[i]->setEnabled(isLeft && friendBind->level >= rewards[i]->level);
  }
}

// With steps at levels 10, 20, 30 and 40, level 25 has passed 2 and is halfway from 20 to 30, so
// the bar stands at 2.5 / 4 = 0.625. The count of passed steps serves as an index, so the table
// must be sorted by rising level. Behind the last step the sum exceeds 1 and is cut to 1.
float InviteFriendItem::GetFillVal(int level) {
  constexpr int highestLevel = 100;
  const auto& steps = tables()->FindBindRewards();
  int passed = steps.count([&](const Ref<ConfigBindInfoReward>& step) { return step->level <= level; });
  int reached = passed > 0 ? steps[passed - 1]->level : 0;
  int next = steps.hasIndex(passed) ? std::min(steps[passed]->level, highestLevel) : highestLevel;
  float share = ratio(float(level - reached), float(next - reached));
  return std::min(ratio(float(passed) + share, float(steps.size())), 1.0f);
}

/// Whether the friend is far enough is for the server to say.
void InviteFriendItem::GetReward(const Ref<Node>& press) {
  // The slot's index among its siblings picks the reward, so the layout must keep the slots first
  // under their parent and in the order of RewardGroup.
  OnGetReward(friendBind->accountId, rewards[press->index()]->id);
}

// The gems

void InviteFriendGem::OnInitialize() {
  OnTap(BtnGetGem, {this, [this] { OnGetGem(); }});
  OnTap(BtnGemInfo, {this, [this] { OnGemInfo(); }});
}

void InviteFriendGem::UpdateSimple(int last, int total) {
  TxtTotalGem->setText(format(ToLang("UI_FRIEND_INVITE_GEM_REWORD"), total));
  TxtTodayGem->setText(format(ToLang("UI_FRIEND_INVITE_DAILY_REWORD"), last));
  ButtonExtentions::SetActive(BtnGetGem, last > 0);
}

// Entering a code

void InvitedFriendRewardPanel::OnInitialize() {
  OnTap(BtnClose, {this, &InvitedFriendRewardPanel::Close});
  OnTap(BtnConfirm, {this, &InvitedFriendRewardPanel::FindInviteCode});
  OnEnterKey(*CodeInputField, {this, &InvitedFriendRewardPanel::FindInviteCode});
  Placeholder->setText(ToLang("UI_FRIEND_FIND_ID_OTHER"));
  for (int item : welcomeGifts) {
    auto cell =
        InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), RewardGroup);
    cell->RefreshFirstCell(tables()->FindItem(item));
    cell->ShowInfoTips = true;
  }
}

void InvitedFriendRewardPanel::FindInviteCode() {
  std::string code = CodeInputField->text();
  // A code of nothing but blanks is not passed on; the player gets a message and the input field
  // is focused again.
  if (!trimmed(code).empty()) return OnFindInviteCode(code);
  Ask::Tell("UI_FRIEND_INVITE_INFO5");
  CodeInputField->focus();
}

}  // namespace Kiv::UI
