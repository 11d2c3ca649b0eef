/*
 * Receives push tokens, messages and invitation links from the messaging library, and sends
 * analytics events to it. Setup first asks whether the device can run the library, and
 * OnDependenciesChecked subscribes the listeners only after a good answer. An invitation code
 * lives in memory and in the preferences at once, so it outlasts a restart until ForgetInvitedCode
 * removes both copies. Events are turned into parameters by walking the fields that their class
 * has registered.
 */
#include "features/services/shared/FirebaseSDK.h"

#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "engine/core/class_tables.h"
#include "engine/data.h"
#include "features/tracking/shared/EventDump.h"

ENGINE_CLASS(NSThirdSDK::FirebaseSDK, (), (invitedCode))

namespace NSThirdSDK {

constexpr const char* codeKey = "invitedCode";

void FirebaseSDK::Setup(SDKActionCallback callback) {
  // Done before the check for the library, so a stored code is found even where the library is
  // missing. A code already in memory wins over the stored one.
  if (invitedCode.empty()) invitedCode = preferences().text(codeKey);
  if (!library_->IsInstalled()) {
    logInfo("firebase is not installed");
    return callback(SDKActionStatus::Failed, {});
  }
  setupCallback_ = std::move(callback);
  library_->CheckDependencies(inbox_.to(this, &FirebaseSDK::OnDependenciesChecked));
}

void FirebaseSDK::OnDependenciesChecked(int status) {
  auto callback = std::exchange(setupCallback_, {});
  // Only status 0 counts as available. The base library answers -1 and ends up in the branch
  // below.
  isReady_ = status == MessagingLibrary::available;
  if (!isReady_) {
    logError(format("firebase cannot run here: DependencyStatus {0}", status));
    return callback(SDKActionStatus::Failed, {});
  }
  logInfo("firebase DependencyStatus Available");
  library_->Listen(
      {.link = inbox_.to(this, &FirebaseSDK::OnDynamicLink),
       .token = inbox_.to(this, &FirebaseSDK::OnTokenReceived),
       .messageFrom = inbox_.to(this, &FirebaseSDK::OnMessageReceived)});
  logInfo("firebase is ready");
  callback(SDKActionStatus::Succeed, {});
}

/// Anybody can make a link: what is no code is left alone.
void FirebaseSDK::OnDynamicLink(const std::string& link) {
  // From "x?invitedCode=AB12&y=1" the second piece is "AB12&y=1", and cutting at the first & or #
  // leaves "AB12". A link without the marker gives a single piece and is ignored.
  List<std::string> pieces = split(link, "invitedCode=");
  if (pieces.size() < 2) return;
  std::string code = pieces[1].substr(0, pieces[1].find_first_of("&#"));
  // The letter is taken as unsigned char because std::isalnum is undefined for negative values,
  // which bytes of non-ASCII text can have.
  auto belongs = [](unsigned char letter) { return std::isalnum(letter) || letter == '-' || letter == '_'; };
  if (!std::ranges::all_of(code, belongs)) return;
  invitedCode = code;
  preferences().set(codeKey, code);
  preferences().save();
}

void FirebaseSDK::ForgetInvitedCode() {
  invitedCode.clear();
  preferences().remove(codeKey);
  preferences().save();
}

void FirebaseSDK::OnTokenReceived(const std::string& token) {
  pushToken_ = token;
  // The token itself is kept out of the log.
  logInfo("Received a registration token");
}

void FirebaseSDK::OnMessageReceived(const std::string& sender) {
  logInfo("Received a new message from: " + sender);
}

std::string FirebaseSDK::BuildDynamicLink(const std::string& target) const {
  auto config = AppConfig::Instance();
  // The values follow the field order of LinkParts. The base library returns the target alone, so
  // the result may be no more than that.
  return library_->LongLink({target, config->urlPrefix, device().packageId(), config->iosAppStoreId});
}

// Analytics

void FirebaseSDK::LogEvent(const Ref<TrackEvent>& evt) {
  if (!evt || trimmed(evt->evtName).empty()) return logError("Table attribute not defined or Name is null");
  // Without class information there are no fields to walk, so the event is dropped with an error.
  const ClassInfo* type = classOf(*evt);
  if (!type) return logError(className(*evt) + " no field defined");

  DumpEvent("FireBase", *evt);
  std::vector<MessagingLibrary::Parameter> parameters;
  // Fields for which newParamter gives none are left out, and the event is still sent with the
  // rest.
  for (const Member& member : type->allMembers())
    if (auto parameter = newParamter(member, *getMember(*evt, member.name))) parameters.push_back(*parameter);
  library_->LogEvent(evt->evtName, parameters);
}

// Text is recognised by the value, numbers by the declared type of the field. Integers widen to
// int64_t and floats to double, the number types that a Parameter can hold: an int 7 goes out as
// int64_t 7.
Opt<MessagingLibrary::Parameter> FirebaseSDK::newParamter(const Member& key, const Value& obj) {
  using Parameter = MessagingLibrary::Parameter;
  if (obj.isText()) return Parameter{key.name, obj.as<std::string>()};
  if (key.type->kind == TypeKind::Integer) return Parameter{key.name, obj.as<int64_t>()};
  if (key.type == &typeInfo<float>) return Parameter{key.name, obj.as<double>()};
  return {};
}

void FirebaseSDK::TagUser(const std::string& tag, const std::string& val) {
  if (!tag.empty()) library_->SetUserProperty(tag, val);
}

}  // namespace NSThirdSDK
