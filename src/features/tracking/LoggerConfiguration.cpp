/*
 * Turns errors and exceptions in the log into tracking events. The constructor subscribes to the
 * log; HandleLogMessage then drops what is too mild or about tracking itself, masks secrets and
 * sends the rest as a TRACK_EVENT message, which TrackEventModel passes on to the SDKs.
 */
#include "features/tracking/LoggerConfiguration.h"

#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "engine/data.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/StoredIds.h"

namespace Kiv::Utils {

using namespace NSThirdSDK;

namespace {

// As the tracking server numbers the kinds of lines
constexpr int errorKind = 0, exceptionKind = 4;

/// To report a failure of the reporting would fail again, without end.
bool isAboutTracking(const std::string& message) {
  return message.starts_with("[Analytics") || message.find("TrackEventModel") != std::string::npos;
}

/// Nobody should log these; should it happen, they still don't leave the device.
std::string withoutSecrets(std::string text) {
  List<std::string> secrets{
      preferences().text(StoredIds::account), preferences().text(StoredIds::device), device().installId()};
  if (auto social = ThirdSDK::Instance()->GetSDK<IAuth>()) secrets.add(social->token());
  if (auto messaging = ThirdSDK::Instance()->GetSDK<IPushMessage>()) secrets.add(messaging->pushToken());
  if (auto config = AppConfig::Instance()) secrets.add(config->attributionKey);
  // An empty string names no secret, and a search for it would match everywhere.
  for (const std::string& secret : secrets)
    if (!secret.empty()) text = replaced(text, secret, "***");
  return text;
}

}  // namespace

LoggerConfiguration::LoggerConfiguration(LogLevel lowest) {
  logInfo("LoggerConfiguration 初始化需要提前的顶级。目前因为受限于框架初始化。降级到Slash页面");
  // The handle keeps the subscription alive. The lambda holds a bare this, so the subscription
  // must not outlast the object.
  listening_ = listenToLog([this](LogLevel level, const std::string& text, const std::string& trace) {
    HandleLogMessage(text, trace, level);
  });
  setLogThreshold(lowest);
}

void LoggerConfiguration::HandleLogMessage(
    const std::string& message, const std::string& stackTrace, LogLevel type) {
  // The error that TrackEventModel logs for an unknown battle type starts with [Analytics and so
  // ends here.
  if (type < LogLevel::Error || isAboutTracking(message)) return;
  // The config may not exist yet when the first errors come, so the version is taken at the first
  // chance and then kept.
  if (auto config = AppConfig::Instance(); config && buildNumber.empty()) buildNumber = config->appVersion;
  int kind = type == LogLevel::Error ? errorKind : exceptionKind;
  // Masked as one text, since a secret may stand in the trace as well as in the message.
  std::string content = withoutSecrets(message + "\n" + stackTrace);
  NotifyHelper::Send(
      GameNotifyIds::TRACK_EVENT,
      TrackLumoErrorLogEvent::New(kind, content, device().version(), buildNumber));
}

}  // namespace Kiv::Utils
