/*
 * Wraps the social library: start, sign-in, sign-out and the list of friends. Each request parks
 * its callback in a member and gives the library a function made by the inbox, so the answer comes
 * back on the main thread. The answering method takes the callback out of the member before it
 * does anything else, which leaves the slot free if the callback starts a new request. The
 * signed-in user and his friends are copies held here, and Logout clears them together.
 */
#include "features/services/shared/FacebookSDK.h"

#include "engine/data.h"

ENGINE_CLASS(NSThirdSDK::FacebookSDK, (), (getFriendListDuration))

namespace NSThirdSDK {

using enum SDKActionStatus;

namespace {

void tellFailure(const SDKActionCallback& callback, ErrorCode code, const std::string& text) {
  callback(Failed, make<SDKException>(code, text));
}

void logAndFail(LogLevel level, const SDKActionCallback& callback, ErrorCode code, const std::string& text) {
  log(level, text);
  tellFailure(callback, code, text);
}

/// None for a reply that is no list of people.
Opt<List<Ref<SocialFriend>>> friendsIn(const std::string& reply) {
  // Text that does not parse gives none, and so does a "data" of the wrong shape. A reply without
  // "data" gives an empty list, which counts as success.
  ParsedJson json = parseJson(reply);
  if (!json) return {};
  auto data = find(json.value, "data");
  try {
    return data ? read<List<Ref<SocialFriend>>>(*data) : List<Ref<SocialFriend>>();
  } catch (const Failure&) {
    return {};
  }
}

}  // namespace

void FacebookSDK::Setup(SDKActionCallback callback) {
  if (!library_->IsInstalled())
    return logAndFail(LogLevel::Info, callback, ErrorCode::SDK_NOT_INITIALIZED, "[Facebook] Not installed");
  // The library can be initialized already while this wrapper is new. It is then not started a
  // second time, but the app is still activated.
  if (library_->IsInitialized()) {
    logInfo("[Facebook] Already Initialized!");
    becomeReady();
    return callback(Succeed, {});
  }
  logInfo("[Facebook] Start Initialized!");
  initcallback = std::move(callback);
  library_->Initialize(inbox_.to(this, &FacebookSDK::InitCallBack));
}

void FacebookSDK::InitCallBack() {
  auto callback = std::exchange(initcallback, {});
  // The library's answer carries no result, so its own state decides.
  if (!library_->IsInitialized()) {
    isReady_ = false;
    return logAndFail(
        LogLevel::Error, callback, ErrorCode::UNKNOWN_ERROR,
        "[Facebook] Failed to Initialize the Facebook SDK");
  }
  logInfo("[Facebook] Initialize success!");
  becomeReady();
  callback(Succeed, {});
}

void FacebookSDK::becomeReady() {
  isReady_ = true;
  library_->ActivateApp();
}

// Signing in and out

void FacebookSDK::Login(SDKActionCallback callback) {
  if (!library_->IsInitialized())
    return logAndFail(
        LogLevel::Error, callback, ErrorCode::SDK_NOT_INITIALIZED,
        "[Facebook] Login Failed! Have NOT Initliazed!");
  auto current = library_->CurrentToken();
  if (current) logInfo("[Facebook] Has already signed in!");
  // A token that has run out, even at this very millisecond, does not count, and the player signs
  // in again.
  if (current && current->expires > utcNow()) {
    hasLogin_ = true;
    user_ = *current;
    return callback(Succeed, {});
  }
  // The new callback is stored before the old one is called. With nobody waiting the old one is an
  // empty Action, so calling an empty one must be harmless.
  std::exchange(loginCallback, std::move(callback))(Canceled, {});
  library_->SignIn({"public_profile", "user_friends"}, inbox_.to(this, &FacebookSDK::LoginCallback));
}

void FacebookSDK::LoginCallback(const SocialLibrary::Result& result) {
  auto callback = std::exchange(loginCallback, {});
  auto current = library_->CurrentToken();
  // The library's token decides who is signed in, not the result.
  hasLogin_ = bool(current);
  if (result.cancelled) {
    user_ = {};
    logInfo("[Facebook] Login Canceled!");
    return callback(Canceled, {});
  }
  if (!current) {
    logInfo("[Facebook] Login Failed! " + result.error);
    return tellFailure(callback, ErrorCode::UNKNOWN_ERROR, result.error);
  }
  // Filled before the callback runs, because callers read token() inside it.
  user_ = *current;
  logInfo("[Facebook] Login successed!");
  callback(Succeed, {});
}

void FacebookSDK::Logout() {
  hasLogin_ = false;
  user_ = {};
  friends_.clear();
  // Without this the next player would get Succeed from GetFriendList for a list that was just
  // emptied.
  lastUpdateFriendListTime.reset();
  library_->SignOut();
}

// Friends

void FacebookSDK::GetFriendList(SDKActionCallback callback, bool force) {
  // The limit is inclusive. With the default of 7,200,000 ms, a list of exactly that age is still
  // served, and one a millisecond older is fetched anew. No stamp means that a fetch is due.
  if (!force && lastUpdateFriendListTime && utcNow() - *lastUpdateFriendListTime <= getFriendListDuration)
    return callback(Succeed, {});
  if (!library_->IsInitialized())
    return logAndFail(LogLevel::Info, callback, ErrorCode::SDK_NOT_INITIALIZED, "[Facebook] Not Initlized!");
  if (!library_->CurrentToken())
    return logAndFail(LogLevel::Error, callback, ErrorCode::SDK_NOT_SIGNED_IN, "[Facebook] Not Login in");
  std::exchange(getFriendListCallback, std::move(callback))(Canceled, {});
  library_->Get("/me/friends?fields=id,name", inbox_.to(this, &FacebookSDK::FriendCallback));
}

void FacebookSDK::FriendCallback(const SocialLibrary::Result& result) {
  auto callback = std::exchange(getFriendListCallback, {});
  // The player may sign out while the request is under way. A late reply must not refill the list
  // that Logout cleared.
  bool hasLeft = !library_->CurrentToken();
  if (result.cancelled || hasLeft) return callback(Canceled, {});
  if (!result.error.empty()) return tellFailure(callback, ErrorCode::UNKNOWN_ERROR, result.error);
  auto friends = friendsIn(result.body);
  if (!friends) return tellFailure(callback, ErrorCode::UNKNOWN_ERROR, "the list of friends is damaged");
  // Reached only with a readable reply. After an error the former list and its stamp stay as they
  // were.
  friends_ = *friends;
  lastUpdateFriendListTime = utcNow();
  callback(Succeed, {});
}

void FacebookSDK::ShearLink(SDKActionCallback) { throw Failure("sharing a link is not implemented"); }

}  // namespace NSThirdSDK
