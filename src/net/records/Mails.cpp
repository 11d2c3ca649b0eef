/*
 * Prepares the texts of a mail for display and tells whether it is new or expired. TitleString and
 * ContentString rebuild both texts through ResetStringCache when the language has changed since
 * they were made. CopyTo leaves the texts and their sources alone, so a held mail keeps its cache.
 */
#include "net/records/Mails.h"

#include <boost/json/object.hpp>
#include "engine/core/class_tables.h"
#include "engine/data.h"
#include "engine/ui/text.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"

ENGINE_CLASS(Kiv::Model::Dao::MailExtraInfo, (), (type, id, amount))
ENGINE_CLASS(Kiv::Model::Dao::DAOMail, (),
             (mailId, type, subject, title, content, extra, status, sendTime, expireTime, contentArg))
ENGINE_CLASS(Kiv::Madel::Dao::DAOAnnouncement, (),
             (id, platform, type, showType, title, content, status, online, order, startTime, endTime))

namespace Kiv::Model::Dao {

namespace {

// The search goes on behind the inserted text, so a replacement that contains the searched text
// cannot loop forever.
void replaceAll(std::string& text, std::string_view what, std::string_view with) {
  if (what.empty()) return;
  for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + with.size()))
    text.replace(at, what.size(), with);
}

int currentLanguage() { return int(LumoEngine::UI::Extensions::LanguageMgr::Instance()->currenLang()); }

}  // namespace

const std::string& DAOMail::TitleString() {
  if (language_ != currentLanguage()) ResetStringCache();
  return titleText_;
}

const std::string& DAOMail::ContentString() {
  if (language_ != currentLanguage()) ResetStringCache();
  return contentText_;
}

void DAOMail::ResetStringCache() {
  // Set before the early returns, so damaged arguments are warned about once per rebuild and not
  // at every call.
  language_ = currentLanguage();
  contentText_ = ToLang(content);
  // The language texts spell a line break as four visible characters.
  replaceAll(contentText_, "\\r\\n", "\n");
  titleText_ = title;
  if (contentArg.empty()) return;

  titleText_ = ToLang(title);
  auto arguments = parseJson(contentArg);
  if (!arguments || !arguments.value.is_object()) {
    logWarning("mail " + mailId + " has damaged arguments: " + arguments.error);
    return;
  }
  for (auto& argument : arguments.value.get_object()) {
    std::string word = escapeTags(textOf(argument.value()));  // it may be a player's name
    replaceAll(contentText_, argument.key(), word);
    replaceAll(titleText_, argument.key(), word);
  }
}

bool DAOMail::isExpire() const { return expireTime > 0 && ServerTimeMills() >= expireTime; }

bool DAOMail::isNew() const {
  if (status == MailStatus::UNREAD) return true;
  // A mail that was read but still holds gifts counts as new until they are claimed.
  return status != MailStatus::CLAIMED && hasExtra();
}

// The parameter is the receiver: this mail brings the news.
void DAOMail::CopyTo(DAOMail& newMail) const {
  newMail.status = status;
  newMail.expireTime = expireTime;
  newMail.sendTime = sendTime;
  newMail.extra = extra;
  newMail.type = type;
}

}  // namespace Kiv::Model::Dao
