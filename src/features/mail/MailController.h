#pragma once
#include "features/mail/MailModel.h"

namespace Kiv::UI {
class MailPopUp;
}

namespace Kiv::Controllers {

/// Opens the mailbox, and tells the server what the player has read and wants to have.
class MailController : public MVCController {
 public:
  void OnShowMailPanel();
  void OnSyncMail(NotifyArg& arg);
  void OnMailOpen(const Ref<DAOMail>& mail);
  void OnMailClaim(const Ref<DAOMail>& mail);

 protected:
  void OnRegister() override;

 private:
  void wire(UI::MailPopUp& popup);
  void showGifts(const Ref<DAOMail>& mail);

  Ref<MailModel> mailModel;
};

}  // namespace Kiv::Controllers
