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

void TrackEventSDKComponent::EnqueueEvent(const Ref<TrackEvent>& evt) {
  findUploadUrl();
  if (!isConfiged || queued() >= MAX_QUEUED) return;
  const Object& record = *evt;
  queue.push_back({evt->evtName, write(record)});
}

/// What comes before the application config waits for it.
void TrackEventSDKComponent::findUploadUrl() {
  auto config = AppConfig::Instance();
  if (!isConfiged || !config || !trimmed(UploadUrl).empty()) return;
  bool isDeveloper = GameSettingInstance::DevEnvironment || GameSettingInstance::IsInEditorMode;
  const Opt<std::string>& address = isDeveloper ? config->otsURLDev : config->otsURL;
  if (!address) logError("[Analytics] Tracking EVENT URL NOT CONFIGED!");
  UploadUrl = trimmed(address.orElse({}));
  isConfiged = !UploadUrl.empty();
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
      .timeLimit = TIME_LIMIT};
  Ref<WebResponse> reply = co_await send(request);

  bool arrived = reply->status != 0 && reply->status < 400;
  if (arrived || retryCount >= MAX_RETRY_COUNT) {
    retryCount = 0;
    queue.pop_front();
    std::string error = reply->status ? format("HTTP {0}", reply->status) : reply->error;
    if (arrived)
      logDebug("[Analytics] Sending Succeed! : " + head.evtName);
    else
      logError("[Analytics] Sending Failed!\nError : " + error + "\nContent : " + head.evtName);
  } else {
    co_await realSeconds(0.25f * float(1 << retryCount));  // a short gap in the line should cost no event
  }
  isSending = false;
}

}  // namespace NSThirdSDK
