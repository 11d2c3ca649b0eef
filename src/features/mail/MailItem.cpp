/*
 * Draws one row of the mailbox from its mail, whether it is chosen, and the time. status and flag
 * turn the mail into the number of a background and of a sign, and RefreshView shows just those
 * two. The texts lie inside the backgrounds, so label asks status which one to write to.
 */
#include "features/mail/MailItem.h"

#include "core/GameContext.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(Kiv::UI::MailItem, (), ())
ENGINE_PROPERTIES(Kiv::UI::MailItem, ((status), (flag), (isNew)))

namespace Kiv::UI {

using enum MailStatus;

constexpr int flagCount = 5;

int MailItem::status() const {
  if (!mail) return 0;
  // Being chosen outranks the mail's own state, so an unread mail that is open gives 2, not 1.
  if (isActive) return 2;
  return mail->status == NONE || isNew() ? 1 : 0;
}

int MailItem::flag() const {
  if (!mail || mail->status == NONE) return 0;
  if (mail->status == CLAIMED) return 4;
  // A read mail with gifts gives 2 + 1 = 3.
  return (mail->hasExtra() ? 2 : 0) + (mail->status == READED ? 1 : 0);
}

bool MailItem::isNew() const { return mail && mail->status != NONE && mail->isNew(); }

void MailItem::OnInitialize() {
  bgs = {Bg0, Bg1, Bg2};
  for (const Ref<Image>& bg : bgs) OnTap(bg, {this, &MailItem::Click});
}

void MailItem::SetData(Value value) {
  // Taken out first, because the value is moved away in the base call.
  mail = value.to<Ref<DAOMail>>();
  UIMailItem::SetData(std::move(value));
}

void MailItem::SetActive(bool active) {
  isActive = active;
  Refresh();
}

Ref<Text> MailItem::label(const char* name) const {
  return bgs[status()]->node().child(name)->component<Text>();
}

void MailItem::RefreshView() {
  if (!mail) return;
  ImgRedDot->node().setActive(isNew());
  for (int i = 0; i < flagCount; ++i) Flags->child(format(TEXT_FLAG, i))->setActive(i == flag());
  for (int i = 0; i < bgs.size(); ++i) bgs[i]->node().setActive(i == status());
  label(TEXT_NAME)->setText(mail->subject);
  label(TEXT_TIME)->setText(GameContext::Instance()->ServerTimeZone.at(mail->sendTime).text("yyyy-MM-dd"));
  UpdateTime(ServerTimeMills());
}

void MailItem::UpdateTime(int64_t now) {
  if (!mail) return;
  auto countdown = label(TEXT_TIMEOUT);
  countdown->node().setActive(mail->expireTime > 0);
  if (mail->expireTime <= 0) return;
  if (now >= mail->expireTime) return countdown->setText(ToLang("UI_TEXT_MAIL_EXPIRED"));
  // Whole seconds plus one: 1500 ms left give 2, and the last millisecond still gives 1 instead of
  // 0.
  int64_t left = (mail->expireTime - now) / 1000 + 1;
  countdown->setText(format(ToLang("MAIL_EXPIRE_LABEL"), UITools::FormatUITimeDDHHMM(left)));
}

}  // namespace Kiv::UI
