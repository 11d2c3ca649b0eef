#pragma once
#include "features/services/shared/Inbox.h"
#include "features/services/shared/Libraries.h"
#include "features/services/shared/ThirdSDK.h"

namespace NSThirdSDK {

/// The social login, and the player's friends there. Of two callers who wait for the same thing, the first
/// hears `Canceled`.
class FacebookSDK : public Object, public IAuth, public ISocial {
 public:
  bool isReady() const override { return isReady_; }
  SDKID sdkId() const override { return SDKID::Facebook; }
  void Setup(SDKActionCallback callback) override;

  AuthType authType() const override { return AuthType::Facebook; }
  bool hasLogin() const override { return hasLogin_; }
  std::string userID() const override { return user_.userId; }
  std::string token() const override { return user_.text; }
  void Login(SDKActionCallback callback) override;
  /// Forgets his friends too.
  void Logout() override;

  const List<Ref<SocialFriend>>& friendList() const override { return friends_; }
  void GetFriendList(SDKActionCallback callback, bool force) override;
  /// Not supported: it throws.
  void ShearLink(SDKActionCallback callback) override;

 private:
  void InitCallBack();
  void LoginCallback(const SocialLibrary::Result& result);
  void FriendCallback(const SocialLibrary::Result& result);
  void becomeReady();

  std::shared_ptr<SocialLibrary> library_ = Libraries::Current().social;
  bool isReady_ = false, hasLogin_ = false;
  SocialLibrary::AccessToken user_;
  List<Ref<SocialFriend>> friends_;
  Opt<int64_t> lastUpdateFriendListTime;
  SDKActionCallback initcallback, loginCallback, getFriendListCallback;
  Inbox inbox_;
};

}  // namespace NSThirdSDK
