/*
 * Turns a request's data into the text of its body, and a parsed reply into a ProtocolValue. Ready
 * text passes untouched, whatever its content type.
 */
#include "net/KivRequestObjectSerialization.h"

#include "framework/GameSetting.h"

namespace Kiv::Networking::Impl {

std::string KivRequestObjectSerialization::Serialize(int, const HttpRequest& request) const {
  if (auto* ready = std::get_if<std::string>(&request.Rawdata)) return *ready;
  const auto& form = std::get<KivForm>(request.Rawdata);
  // The type must match exactly; one with a charset added would throw below.
  if (request.ContentType == "application/json") return form.ToJson();
  if (request.ContentType.empty() || request.ContentType == "application/x-www-form-urlencoded")
    return form.ToWWWForm();
  throw Failure("a form cannot be sent as " + request.ContentType);
}

Ref<ProtocolValue> KivRequestObjectSerialization::Deserialize(int, JsonValue reply) const {
  // Logged first, because the next line moves the reply away.
  if (GameSettingInstance::PrintNetworkLog()) logInfo("[HTTP RECIVE]" + Models::Redacted(reply));
  return ProtocolValue::Read(std::move(reply));
}

}  // namespace Kiv::Networking::Impl
