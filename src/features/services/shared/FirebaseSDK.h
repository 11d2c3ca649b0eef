#pragma once
#include "features/services/shared/Inbox.h"
#include "features/services/shared/Libraries.h"
#include "features/services/shared/ThirdSDK.h"

namespace NSThirdSDK {

/// Push messages, invitation links and analytics.
class FirebaseSDK : public Object, public IAnalytics, public IPushMessage {
 public:
  /// Of the link that opened the game: letters and digits. The device keeps it, too, until it is answered.
  std::string invitedCode;
  void ForgetInvitedCode();

  bool isReady() const override { return isReady_; }
  SDKID sdkId() const override { return SDKID::Firebase; }
  void Setup(SDKActionCallback callback) override;

  std::string pushToken() const override { return pushToken_; }
  void LogEvent(const Ref<TrackEvent>& evt) override;
  /// A link that leads to `target` in this game, if need be by way of the store.
  std::string BuildDynamicLink(const std::string& target) const;

  // For scripts
  void TagUser(const std::string& tag, const std::string& val);

 private:
  void OnDependenciesChecked(int status);
  void OnDynamicLink(const std::string& link);
  void OnTokenReceived(const std::string& token);
  void OnMessageReceived(const std::string& sender);
  /// None for what is neither a text, an integer nor a float.
  static Opt<MessagingLibrary::Parameter> newParamter(const Member& key, const Value& obj);

  std::shared_ptr<MessagingLibrary> library_ = Libraries::Current().messaging;
  bool isReady_ = false;
  std::string pushToken_;
  SDKActionCallback setupCallback_;
  Inbox inbox_;
};

}  // namespace NSThirdSDK
