#pragma once
#include "features/mail/MailBindings.h"
#include "net/records/Mails.h"

namespace Kiv::UI {

/// A row of the mailbox. Each of its three backgrounds carries its own texts.
class MailItem : public UI::View::UIMailItem {
 public:
  static constexpr const char* TEXT_NAME = "TextName";
  static constexpr const char* TEXT_TIME = "TextTime";
  static constexpr const char* TEXT_TIMEOUT = "TextTimeout";
  static constexpr const char* TEXT_FLAG = "ImgFlag{0}";

  Ref<DAOMail> mail;

  /// The background: 0 for a mail that is dealt with, 1 for one that waits, 2 for the chosen one.
  int status() const;
  /// The sign: 0 unread, 1 read, 2 and 3 the same with gifts, 4 claimed.
  int flag() const;
  bool isNew() const;

  void OnInitialize() override;
  void SetData(Value value) override;
  void SetActive(bool active) override;
  void RefreshView() override;
  void UpdateTime(int64_t now);

 private:
  Ref<Text> label(const char* name) const;

  List<Ref<Image>> bgs;
  bool isActive = false;
};

}  // namespace Kiv::UI
