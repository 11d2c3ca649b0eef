/*
 * Builds a form body as each event comes in and queues it until onFrame finds an upload address.
 * One drain then sends the bodies in order, and isSending keeps a second drain from starting. When
 * no address is configured, the queue is cleared and later events are dropped.
 */
#include "features/tracking/for_scripts/TableStoreComponent.h"

#include "engine/core/class_tables.h"
#include "features/tracking/shared/EventDump.h"
#include "framework/GameSetting.h"
#include "net/KivForm.h"

ENGINE_CLASS(NSThirdSDK::TableStoreComponent, (), (UploadUrl))

namespace NSThirdSDK {

void TableStoreComponent::EnqueueEvent(const Ref<TrackEvent>& evt) {
  findUploadUrl();
  if (!isConfiged || std::ssize(queue) >= MAX_QUEUED) return;
  KivForm form{"evtName", evt->evtName};
  for (const Member& member : classOf(*evt)->allMembers())
    form.AddField(member.name, getMember(*evt, member.name)->text());
  DumpEvent("OTS", *evt);
  queue.push_back(form.ToWWWForm());
}

void TableStoreComponent::findUploadUrl() {
  configure(GameSettingInstance::DevEnvironment, "[Analytics OTS] Tracking EVENT URL NOT CONFIGED!");
  if (!isConfiged) queue.clear();
}

void TableStoreComponent::onFrame() {
  if (isSending || queue.empty()) return;
  findUploadUrl();
  if (!UploadUrl.empty()) start(drain(), EndWith{this});
}

Task<> TableStoreComponent::drain() {
  isSending = true;
  while (!queue.empty()) {
    WebRequest request{
        .method = "POST",
        .url = UploadUrl,
        .body = std::move(queue.front()),
        .contentType = "application/x-www-form-urlencoded",
        .silenceLimit = TIME_LIMIT};
    // Taken off before the reply is known, so a failed send is logged but not repeated. Bodies
    // queued during the wait go out in this same loop.
    queue.pop_front();
    Ref<WebResponse> reply = co_await send(request);
    if (auto error = errorOf(*reply)) logError("[Analytics OTS] SendEvent Error !\n" + *error);
  }
  isSending = false;
}

}  // namespace NSThirdSDK
