/*
 * Holds the mailbox and counts the mails that call for a red dot. The list is fetched once,
 * guarded by mailInit and mailQuery; then Sync applies single changes, while a renewal or a
 * refused request fetches it again. A fetch and a Sync both end in a notice that lets an open
 * pop-up follow.
 */
#include "features/mail/MailModel.h"

#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

ENGINE_CLASS(Kiv::Models::MailModel, (), ())
ENGINE_PROPERTIES(Kiv::Models::MailModel, ((redDotCount)))

namespace Kiv::Models {

int MailModel::redDotCount() const {
  return mails.count([](const Ref<DAOMail>& mail) { return mail->isNew() && !mail->isExpire(); });
}

List<Ref<DAOMail>> MailModel::GetShowMailList() {
  mails.removeWhere([](const Ref<DAOMail>& mail) { return mail->isExpire(); });
  // Sorting is needed only when some must be cut off; up to 50 mails come back in the order they
  // are held.
  if (mails.size() > MAX_SHOWN)
    mails.sort([](const Ref<DAOMail>& a, const Ref<DAOMail>& b) { return CompareSendtime(a, b) < 0; });
  return mails.slice(0, MAX_SHOWN);
}

int MailModel::CompareSendtime(const Ref<DAOMail>& a, const Ref<DAOMail>& b) {
  if (a->sendTime == b->sendTime) return 0;
  return a->sendTime > b->sendTime ? -1 : 1;
}

// Requests

void MailModel::RequestGetMails() {
  // std::exchange sets mailQuery and tells whether it was set before, so two calls in a row post
  // once.
  if (mailInit || std::exchange(mailQuery, true)) return;
  Post(ProtocolIds::MAIL_GETLIST, {}, {this, &MailModel::ResponseGetMails},
       {this, [this] { mailQuery = false; }});
}

void MailModel::ResponseGetMails(const JsonValue& data) {
  // Set before the reading, so the mailbox counts as fetched even if that fails.
  mailInit = true;
  guard(this, "reading the mails", [&] {
    // Empty entries are dropped here because the other methods use each mail unchecked.
    mails = read<List<Ref<DAOMail>>>(data).where([](const Ref<DAOMail>& mail) { return bool(mail); });
  });
  notifier->SendNotify(GameNotifyIds::REDDOT_MAIL, redDotCount());
  notifier->SendNotify(GameNotifyIds::S2C_SYNC_MAIL);
}

void MailModel::RequestMarkRead(const Ref<DAOMail>& mail, Action<const JsonValue&> callback) {
  Post(ProtocolIds::MAIL_CHANGESTATE, {"id", mail->mailId}, std::move(callback),
       IfRefused({this, &MailModel::fetchAgain}));
}

void MailModel::RequestClaim(const Ref<DAOMail>& mail, Action<const JsonValue&> callback) {
  Post(ProtocolIds::MAIL_PERFORM, {"id", mail->mailId}, std::move(callback),
       IfRefused({this, &MailModel::fetchAgain}));
}

/// A mail may have expired while it was open.
void MailModel::fetchAgain() {
  mailInit = false;
  RequestGetMails();
}

void MailModel::RequestCheck(NotifyArg& arg) {
  Post(ProtocolIds::MAIL_CHECK, {"count", arg.As<Value>(0), "ids", arg.As<Value>(1)});
}

// Keeping up with the server

void MailModel::Sync(const ChunkNode& chunk) {
  int waiting = redDotCount();
  auto sent = read<Ref<DAOMail>>(chunk.data);
  // A held mail is filled in place, not replaced, so whoever refers to it, such as the pop-up's
  // openMail, sees the new state.
  auto held = mails.find([id = sent->mailId](const Ref<DAOMail>& mail) { return mail->mailId == id; });
  if (chunk.op == ChunkOp::CHUNK_OPERATION_DELETE)
    mails.remove(held);
  else if (held)
    sent->CopyTo(*held);
  else
    mails.add(sent);

  if (int count = redDotCount(); count != waiting) notifier->SendNotify(GameNotifyIds::REDDOT_MAIL, count);
  // Only a change to a known mail names it; an addition or a delete alters the rows themselves.
  if (held && chunk.op == ChunkOp::CHUNK_OPERATION_MODIFY)
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_MAIL, held);
  else
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_MAIL);
}

/// It may be somebody else who logs in.
void MailModel::LoginReset(const Ref<DAOGameAccount>&) {
  mails.clear();
  // Without this the request in LoginResetComplete would return at once.
  mailInit = false;
}

}  // namespace Kiv::Models
