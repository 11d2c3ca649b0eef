/*
 * Shows the sorted mails as a list beside the opened one, and reports openings and claims through
 * its actions. RefreshView takes the mails from the model and keeps the open one open if it is
 * still there, while UpdateMail redraws a single row. A chosen row leads through OnMailItemClick
 * to RefreshMailContent, which fills the letter and remembers it in openMail. While the update
 * hook is on, OnUpdate renews the countdowns.
 */
#include "features/mail/MailPopUp.h"

#include "assets/Addresses.h"
#include "features/mail/MailItem.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

void MailPopUp::OnInitialize() {
  OnTap(BtnClose, {this, &MailPopUp::OnCloseClick});
  OnTap(BtnClaim, {this, &MailPopUp::OnClaimClick});
  model = mvc->Find<MailModel>();
  ItemScroller->ItemPrototype<MailItem>();
  ItemScroller->OnItemActive.set({this, &MailPopUp::OnMailItemClick});
  // Stays off until OnPopupDone allows it, when the pop-up has finished opening.
  allowScrolling(false);
  // Read before RefreshMailContent can overwrite it, to be shown again when the mailbox is fetched
  // but empty.
  wordWhenEmpty_ = TextTips->text();
  TextName->setPlain(true);
  TextName->setText(format(ToLang("TEXT_MAIL_TITLE_NAME"), mvc->Find<AccountModel>()->GameAccount->name));
}

void MailPopUp::allowScrolling(bool allow) {
  ItemScroller->Scroller()->vertical = allow;
  letter()->vertical = allow;
}

void MailPopUp::OnOpen() { ItemScroller->Scroller()->movement = ScrollView::Movement::Free; }

void MailPopUp::OnShown() {
  ItemScroller->Scroller()->movement = ScrollView::Movement::Elastic;
  EnableUpdateHook();
}

void MailPopUp::OnUpdate() {
  int64_t now = ServerTimeMills();
  // The clock counts milliseconds, so the rows are renewed at most once a second.
  if (now - lastUpdateTime < 1000) return;
  lastUpdateTime = now;
  for (const Ref<IUIScrollItem>& item : ItemScroller->GetItems()) item.as<MailItem>()->UpdateTime(now);
}

// The list

int MailPopUp::SortMail(const Ref<DAOMail>& a, const Ref<DAOMail>& b) {
  auto rank = [](const DAOMail& mail) {
    // False sorts before true, so each test names a reason to stand lower. Unread with gifts is
    // (0,0,0) and comes before unread without, (0,1,0), and before read with gifts, (1,0,0).
    return std::tuple(
        mail.status != MailStatus::UNREAD, !mail.hasExtra(), mail.status == MailStatus::CLAIMED);
  };
  if (rank(*a) == rank(*b)) return MailModel::CompareSendtime(a, b);
  return rank(*a) < rank(*b) ? -1 : 1;
}

void MailPopUp::RefreshView() {
  auto mails = model->GetShowMailList();
  mails.sort([](const Ref<DAOMail>& a, const Ref<DAOMail>& b) { return SortMail(a, b) < 0; });
  int open = mails.indexWhere([&](const Ref<DAOMail>& mail) {
    // Compared by id, since another fetch builds new records for the same mails.
    return openMail && mail->mailId == openMail->mailId;
  });
  // With no row to activate, the letter has to be cleared here.
  if (mails.empty()) RefreshMailContent(nullptr);
  if (open < 0) return ItemScroller->Fill(mails, true);
  RenewRows(*ItemScroller, mails);
  ItemScroller->SetActiveItem(open, true);
  RefreshMailContent(mails[open]);
}

int MailPopUp::rowOf(const Ref<DAOMail>& mail) const {
  return ItemScroller->GetDatas().indexWhere([&](const Value& row) {
    return row.as<Ref<DAOMail>>()->mailId == mail->mailId;
  });
}

void MailPopUp::UpdateMail(const Ref<DAOMail>& mail) {
  if (!mail) return;
  ItemScroller->SetData(mail, rowOf(mail));
  if (openMail && openMail->mailId == mail->mailId) RefreshMailContent(mail);
}

void MailPopUp::OnMailItemClick(IUIScrollItem& item, bool isActive) {
  if (!isActive) return;
  auto mail = item.Data().as<Ref<DAOMail>>();
  OnMailOpen(mail);
  RefreshMailContent(mail);
  letter()->setPosition({0, 1});
}

// The opened mail

void MailPopUp::RefreshMailContent(const Ref<DAOMail>& mail) {
  openMail = mail;
  NoShowPanel->setActive(!mail);
  ShowPanel->setActive(bool(mail));
  // Until the fetch is done, an empty mailbox says that the letters are still to come.
  TextTips->setText(model->areFetched() ? wordWhenEmpty_ : ToLang("Your letters are not here yet."));
  if (!mail || mail->isExpire())
    DisableUpdateHook();
  else
    EnableUpdateHook();
  if (!mail) return;

  TextSubject->setText(mail->subject);
  TextContent->setText(mail->ContentString());
  Attachs->setActive(mail->hasExtra());
  // A claimed mail keeps its gifts in view but loses the button.
  BtnClaim->node().setActive(mail->hasExtra() && mail->status != MailStatus::CLAIMED);
  SetExtraItems(mail->extra);
  // Comes last, when the text and the gifts that decide the size are in place.
  rebuildNow(*letter()->content);
}

void MailPopUp::SetExtraItems(const List<Ref<MailExtraInfo>>& extra) {
  extraItems.Fill(*this, GetDependency(Addresses::CommonItemBox), AttachContent, extra.map(MailExtra2Rward));
}

Ref<ConfigReward> MailPopUp::MailExtra2Rward(const Ref<MailExtraInfo>& attachment) {
  auto reward = make<ConfigReward>();
  reward->rewardType = attachment->type;
  reward->rewardId = attachment->id;
  reward->rewardAmount = attachment->amount;
  return reward;
}

}  // namespace Kiv::UI
