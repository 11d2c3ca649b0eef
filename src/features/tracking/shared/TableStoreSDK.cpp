/*
 * Queues events as written-out text and posts them one at a time, each with its name in a header.
 * LogEvent hands an event to the component that Setup made, and its onFrame starts uploadHead when
 * no upload is under way. Events wait while the address is unknown and are dropped when none is
 * configured.
 */
#include "features/tracking/shared/TableStoreSDK.h"

#include "core/AppConfig.h"
#include "engine/data.h"
#include "features/tracking/shared/TrackEvent.h"
#include "framework/GameSetting.h"

ENGINE_CLASS(NSThirdSDK::TrackEventSDKComponent, (), (UploadUrl))
ENGINE_CLASS(NSThirdSDK::TableStoreSDK, (), ())

namespace NSThirdSDK {

void TableStoreSDK::Setup(SDKActionCallback callback) {
  auto node = Node::create("TableStoreSDK");
  node->keep();
  component = node->add<TrackEventSDKComponent>();
  callback(SDKActionStatus::Succeed, {});
}

void TableStoreSDK::LogEvent(const Ref<TrackEvent>& evt) {
  if (isReady()) component->EnqueueEvent(evt);
}

void ITrackingSDKComponent::configure(bool isDeveloper, const char* complaint) {
  auto config = AppConfig::Instance();
  // Settled after the first real attempt, so the complaint is logged at most once. While there is
  // no AppConfig yet, isConfiged stays true and a later call tries again.
  if (!isConfiged || !config || !trimmed(UploadUrl).empty()) return;
  const Opt<std::string>& address = isDeveloper ? config->otsURLDev : config->otsURL;
  if (!address) logError(complaint);
  UploadUrl = trimmed(address.orElse({}));
  isConfiged = !UploadUrl.empty();
}

Opt<std::string> ITrackingSDKComponent::errorOf(const WebResponse& reply) {
  // Status 0 brings its reason in error. Otherwise 404 gives "HTTP 404" and 204 gives none.
  if (reply.status == 0) return reply.error;
  if (reply.status >= 400) return format("HTTP {0}", reply.status);
  return {};
}

void TrackEventSDKComponent::EnqueueEvent(const Ref<TrackEvent>& evt) {
  findUploadUrl();
  if (!isConfiged || queued() >= MAX_QUEUED) return;
  const Object& record = *evt;
  queue.push_back({evt->evtName, write(record)});
}

void TrackEventSDKComponent::findUploadUrl() {
  configure(GameSettingInstance::DevEnvironment || GameSettingInstance::IsInEditorMode,
            "[Analytics] Tracking EVENT URL NOT CONFIGED!");
  if (!isConfiged) queue.clear();
}

void TrackEventSDKComponent::onFrame() {
  if (isSending || queue.empty()) return;
  findUploadUrl();
  if (!UploadUrl.empty()) start(uploadHead(), EndWith{this});
}

Task<> TrackEventSDKComponent::uploadHead() {
  isSending = true;
  ++retryCount;
  EventContent head = queue.front();
  WebRequest request{
      .method = "POST",
      .url = UploadUrl,
      .headers = {{"TableName", head.evtName}},
      .body = head.content,
      .contentType = "text/json",
      .silenceLimit = TIME_LIMIT};
  Ref<WebResponse> reply = co_await send(request);

  Opt<std::string> error = errorOf(*reply);
  // The head stays in front until it is sent or its tries run out, which keeps the order and stops
  // one bad event from blocking the rest for good.
  if (!error || retryCount >= MAX_RETRY_COUNT) {
    retryCount = 0;
    queue.pop_front();
    if (!error)
      logDebug("[Analytics] Sending Succeed! : " + head.evtName);
    else
      logError("[Analytics] Sending Failed!\nError : " + *error + "\nContent : " + head.evtName);
  } else {
    // With tries left, the wait is 0.5 seconds after the first failure and 1 after the second.
    // isSending stays true meanwhile, so no frame starts another upload.
    co_await realSeconds(0.25f * float(1 << retryCount));  // a short gap in the line should cost no event
  }
  isSending = false;
}

}  // namespace NSThirdSDK
