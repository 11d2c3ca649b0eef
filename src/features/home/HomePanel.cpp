/*
 * Shows the player's name, level, energy and resources, and turns taps into actions or
 * notifications. The account comes in by two ways: UpdatePlayerHud writes its numbers once, while
 * SetGameAccount keeps it for the energy countdown. UpdateTimeText works both countdowns out anew
 * on each call, but their texts are written only when the shown second changes.
 */
#include "features/home/HomePanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "features/services/shared/SocialBinding.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

constexpr float foldingTime = 0.3f;
constexpr double askAgainAfter = 10;  // seconds, while the server says that no energy has come

void HomePanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  relyTime = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::ENERGY_SELF_RECOVERY_TIME);
  auto bind = [this](const Ref<Button>& button, Action<> HomePanel::*action) {
    // The handler holds a pointer to the member, so the action is read at the tap and may be set
    // or replaced after this.
    OnTap(button, {this, [this, action] { (this->*action)(); }});
  };
  bind(BtnEnergyAdd, &HomePanel::OnGotoEnergyShop);
  bind(BtnGemAdd, &HomePanel::OnGotoGemShop);
  bind(BtnCoinAdd, &HomePanel::OnGotoCoinShop);
  bind(BtnFaceBook, &HomePanel::OnFaceBook);
  OnTap(BtnFriend, {this, &HomePanel::OnFriendClick});
  OnTap(BtnInputInviteCode, {this, &HomePanel::OnFindInviteCodeClick});
  OnTap(LabelName, {this, [this] { OnGotoRename(); }});
  OnTap(PlayerIcon, {this, [this] { OnGotoSetting(); }});
  OnTap(BtnExpand, {this, &HomePanel::OnExpandBtnClick});
  LabelName->setPlain(true);
  ResetResPanel();
  EnableUpdateHook();
}

void HomePanel::RefreshView() {
  bool shop = mvc->Find<LockedFunctionsModel>()->IsFunctionnUnlocked(FunctionID::FUNCTION_ID_SHOP);
  for (const Ref<Button>& button :
       {Ref<Button>(BtnEnergyAdd), Ref<Button>(BtnGemAdd), Ref<Button>(BtnCoinAdd)})
    button->node().setActive(shop);
  auto account = accountModel->GameAccount;
  // Shown only while an account is known that has no Facebook id yet.
  BtnFaceBook->node().setActive(SocialBinding::IsOffered() && account && account->facebookId.empty());
}

void HomePanel::UpdatePlayerHud(const Ref<DAOGameAccount>& account) {
  if (!account) return;
  auto tables = GameConfigMgr::Instance();
  // The bar measures against the row of the next level; at the last level there is none, and the
  // bar is full.
  auto next = tables->FindAccountExp(account->level + 1);
  LabelName->setText(account->name);
  LabelLvl->setText(numberText(int64_t(account->level)));
  ImgExp->setFillAmount(next ? ratio(account->exp, next->exp) : 1);
  LabelEnergy->setText(ToMNumber(account->curEnergy) + "/" + ToMNumber(account->maxEnergy));
  // The first pair is spelled out because the list takes its type from it; the other entries are
  // converted to that.
  for (auto [label, amount] :
       {std::pair(Ref<Text>(LabelGem), account->gem),
        {LabelCoin, account->coin},
        {LabelWood, account->wood},
        {LabelStone, account->stone},
        {LabelIron, account->iron}})
    label->setText(ToMNumber(amount));

  auto avatar = tables->FindConfigPlayerAvatar(account->icon);
  auto frame = tables->FindConfigPlayerAvatarFrame(account->border);
  ShowPicture(PlayerIcon, "PlayerIcon/" + (avatar ? avatar->icon : ""));
  ShowPicture(ImageFrames, "PlayerIcon/" + (frame ? frame->icon : ""));
}

void HomePanel::OnFriendClick() { NotifyHelper::Send(GameNotifyIds::SHOW_FRIEND); }

void HomePanel::OnFindInviteCodeClick() { NotifyHelper::Send(GameNotifyIds::SHOW_FIND_INVITE_CODE); }

// Wood, stone and iron fold out

void HomePanel::ResetResPanel() {
  isResPanelExpand = false;
  Rect::of(ResPanel->node()).setHeight(RES_PANEL_CLOSE_PANEL);
  BtnExpand->node().setLocalEuler(Vec3(0));
  showResources(false);
}

void HomePanel::showResources(bool show) {
  for (const Ref<Node>& part : {Ref<Node>(Wood), Ref<Node>(Iron), Ref<Node>(Stone)}) part->setActive(show);
}

void HomePanel::OnExpandBtnClick() {
  bool open = !isResPanelExpand;
  BtnExpand->setInteractable(false);
  // On closing, the resources go before the frame shrinks; on opening, onFolded shows them once it
  // has grown. The flag changes there too, and the button is off until then, so a second tap
  // cannot start from a half-folded panel.
  if (!open) showResources(false);
  Rect& frame = Rect::of(ResPanel->node());
  tween(&frame, &Rect::height, &Rect::setHeight, open ? RES_PANEL_EXPAND_PANEL : RES_PANEL_CLOSE_PANEL,
        foldingTime)
      .ease(Ease::InBack)
      .onDone({this, [this, open] { onFolded(open); }});
  rotateTo(Ref<Node>(&BtnExpand->node()), {0, 0, open ? 180 : 0}, foldingTime, Turn::Short, Place::Local)
      .ease(Ease::InQuint);
}

void HomePanel::onFolded(bool isOpen) {
  isResPanelExpand = isOpen;
  showResources(isOpen);
  BtnExpand->setInteractable(true);
}

// Countdowns

void HomePanel::SetGameAccount(const Ref<DAOGameAccount>& account) {
  gameAccount = account;
  InitIsOpenTimer();
}

// Ends the invitation's countdown as well, so showInvitedTime has to be set after SetGameAccount,
// not before.
void HomePanel::InitIsOpenTimer() {
  SetOpenTimer(gameAccount && gameAccount->curEnergy < gameAccount->maxEnergy);
  showInvitedTime = false;
  BtnInputInviteCode->node().setActive(false);
}

void HomePanel::SetOpenTimer(bool on) {
  isOpenTimer = on;
  // The seconds left are 0 or more, so -1 differs from them and makes countEnergy write its text
  // anew.
  shownSeconds_ = -1;
  TimeText->node().setActive(on);
}

void HomePanel::UpdateTimeText() {
  if (showInvitedTime) countInvitation();
  if (gameAccount) countEnergy();
}

void HomePanel::countInvitation() {
  // Cut to whole seconds: with 999 milliseconds left the result is 0, and the button goes.
  int64_t left = invitedFinishTime.msSince(GameContext::Instance()->ServerTime()) / 1000;
  showInvitedTime = left > 0;
  BtnInputInviteCode->node().setActive(showInvitedTime);
  if (std::exchange(shownInvitation_, left) == left) return;
  TxtInviteCodeTime->setText(UITools::formatUITimeHHMMSS(left));
}

void HomePanel::countEnergy() {
  bool recovers = gameAccount->curEnergy < gameAccount->maxEnergy;
  if (recovers != isOpenTimer) SetOpenTimer(recovers);
  if (!recovers) return;
  int64_t passed = std::abs(ServerTimeMills() - gameAccount->energySelfRecoveryTime) / 1000;
  // With a relyTime of 300 and 100 seconds passed, 200 are left, and the text is made of 3 and 20.
  // Once the time is over it stays at 0.
  int left = saturated(double(std::max<int64_t>(relyTime - passed, 0)));
  if (std::exchange(shownSeconds_, left) != left)
    TimeText->setText(unitFormat(left / 60 % 60) + ":" + unitFormat(left % 60));
  // At 0 OnCompleteTimer runs, and again no sooner than ten seconds later, for as long as the
  // energy is not full and the account has no newer recovery time.
  if (left > 0 || clock().realTime < askAgainAt_) return;
  askAgainAt_ = clock().realTime + askAgainAfter;
  OnCompleteTimer();
}

}  // namespace Kiv::UI
