#pragma once
#include "config/Enums.h"
#include "framework/IListRow.h"

// Mails and announcements.

namespace Kiv::Game::Enum {

enum class MailType : int { NONE = 0, NOTICE = 1, ARENA = 2, SHOP = 3 };
enum class MailStatus : int { NONE = 0, UNREAD = 1, READED = 2, CLAIMED = 3 };

}  // namespace Kiv::Game::Enum

namespace Kiv::Model::Dao {

struct MailExtraInfo : Object {
  RewardCategory type = RewardCategory::NONE;
  int id = 0, amount = 0;
};

struct DAOMail : Object, IListRow {
  std::string mailId;
  MailType type{};
  std::string subject;  // shown as it is
  std::string title;    // a language key when there are arguments, else shown as it is
  std::string content;  // a language key
  List<Ref<MailExtraInfo>> extra;
  MailStatus status{};
  int64_t sendTime = 0;
  int64_t expireTime = 0;  // 0: never
  std::string contentArg;  // JSON: what to put in place of which text

  Value RowKey() const override { return mailId; }
  /// The texts to show, made at their first use in a language.
  const std::string& TitleString();
  const std::string& ContentString();
  void ResetStringCache();

  bool hasExtra() const { return !extra.empty(); }
  bool isExpire() const;
  /// Unread, or with gifts that wait.
  bool isNew() const;
  /// Gives a held mail what the server may change; its texts stay.
  void CopyTo(DAOMail& newMail) const;

 private:
  std::string titleText_, contentText_;
  int language_ = -1;  // of these texts
};

}  // namespace Kiv::Model::Dao

namespace Kiv::Madel::Dao {

struct DAOAnnouncement : Object {
  enum Platform { PLATFORM_ALL, PLATFORM_IOS, PLATFORM_ANDROID, PLATFORM_EDITOR };
  enum Type { TYPE_NORMAL = 1, TYPE_MAINTAIN };
  enum ShowType { SHOW_TYPE_DAY = 1, SHOW_TYPE_LOGIN, SHOW_TYPE_HIDE };
  enum Approval { APPROVAL_WAIT, APPROVAL_PASS, APPROVAL_REJECT };
  enum Online { ONLINE_OFF, ONLINE_ON };

  std::string id;
  int platform = 0, type = 0, showType = 0;
  std::string title, content;
  int status = 0, online = 0, order = 0;
  int64_t startTime = 0, endTime = 0;
};

}  // namespace Kiv::Madel::Dao
