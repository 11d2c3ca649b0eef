/*
 * Links the mailbox pop-up with MailModel. Opening it asks the model for the mails and wires the
 * pop-up's actions; notices from the model then refresh the open pop-up, and its actions become
 * requests.
 */
#include "features/mail/MailController.h"

#include "features/mail/MailPopUp.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using UI::MailPopUp;

void MailController::OnRegister() {
  mailModel = mvc->Find<MailModel>();
  notifier->AddNotify(GameNotifyIds::SHOW_MAIL, {this, &MailController::OnShowMailPanel})
      .AddNotify(GameNotifyIds::S2C_SYNC_MAIL, {this, &MailController::OnSyncMail});
}

void MailController::OnShowMailPanel() {
  mailModel->RequestGetMails();
  notifier->SendNotify(GameNotifyIds::REDDOT_MAIL, mailModel->redDotCount());  // some have expired meanwhile
  auto request = viewManager->ShowOnce<MailPopUp>();
  request->onStart = {this, &MailController::wire};
  request->onComplete = [](MailPopUp& popup) { popup.OnPopupDone(); };
}

void MailController::wire(MailPopUp& popup) {
  popup.OnCloseClickHandler = {this, &MVCController::OnPopUpClose};
  popup.OnMailOpen = {this, &MailController::OnMailOpen};
  popup.OnMailClaim = {this, &MailController::OnMailClaim};
}

void MailController::OnSyncMail(NotifyArg& arg) {
  auto popup = viewManager->FindView<MailPopUp>();
  if (!popup) return;
  // A notice that carries a mail redraws that row; one without, as after a fetch or a delete,
  // reloads the list.
  if (auto mail = arg.Params.to<Ref<DAOMail>>())
    popup->UpdateMail(mail);
  else
    popup->Refresh();
}

void MailController::OnMailOpen(const Ref<DAOMail>& mail) {
  // A mail that was opened before needs no second request.
  if (mail->status == MailStatus::UNREAD) mailModel->RequestMarkRead(mail);
}

void MailController::OnMailClaim(const Ref<DAOMail>& mail) {
  // The lambda holds its own Ref, so the gifts can be shown even if the mail has left the list by
  // then.
  mailModel->RequestClaim(mail, {this, [this, mail] { showGifts(mail); }});
}

void MailController::showGifts(const Ref<DAOMail>& mail) {
  UI::CommRewardShowcase::Show(mail->extra.map([](const Ref<MailExtraInfo>& gift) {
    return make<AwardInfo>(gift->type, gift->id, gift->amount);
  }));
}

}  // namespace Kiv::Controllers
