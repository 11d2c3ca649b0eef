#pragma once
#include "core/AccountModel.h"
#include "net/records/Mails.h"

namespace Kiv::Models {

/// The mailbox. It is fetched once after a login; from then on the changes come with any reply.
class MailModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  static constexpr int MAX_SHOWN = 50;

  List<Ref<DAOMail>> mails;
  int NewMailCount = 0;  ///< for scripts

  /// Else they are on their way, or could not be fetched.
  bool areFetched() const { return mailInit; }
  /// Mails that are unread or hold gifts, and have not expired.
  int redDotCount() const;
  /// Drops the expired ones. Of more than `MAX_SHOWN`, the newest are answered.
  List<Ref<DAOMail>> GetShowMailList();
  /// Below 0 when the first was sent later.
  static int CompareSendtime(const Ref<DAOMail>& a, const Ref<DAOMail>& b);

  /// Does nothing when the mails are here, or on their way.
  void RequestGetMails();
  void RequestMarkRead(const Ref<DAOMail>& mail, Action<const JsonValue&> callback = {});
  void RequestClaim(const Ref<DAOMail>& mail, Action<const JsonValue&> callback);

  bool Syncable(ChunkType type) override { return type == ChunkType::CHUNK_TYPE_MAIL; }
  void Sync(const ChunkNode& chunk) override;
  void Renew(const ChunkNode&) override { fetchAgain(); }
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;
  void LoginResetComplete() override { RequestGetMails(); }

  // For scripts
  void RequestCheck(NotifyArg& arg);

 private:
  void ResponseGetMails(const JsonValue& data);
  void fetchAgain();

  bool mailInit = false;   // fetched
  bool mailQuery = false;  // on their way
};

}  // namespace Kiv::Models
