#pragma once
#include <memory>
#include "engine/core/object.h"

namespace engine {

/// `Exception` marks a failure that a guard caught.
enum class LogLevel { Debug, Info, Warning, Error, Exception };

/// Writes a line to the standard error stream and to every listener. Any thread may call it; listeners
/// hear the lines of other threads with the next line of the main thread.
void log(LogLevel level, std::string_view text, std::string_view trace = {});
inline void logDebug(std::string_view text) { log(LogLevel::Debug, text); }
inline void logInfo(std::string_view text) { log(LogLevel::Info, text); }
inline void logWarning(std::string_view text) { log(LogLevel::Warning, text); }
inline void logError(std::string_view text) { log(LogLevel::Error, text); }

/// Lines below this level are dropped. Info by default.
void setLogThreshold(LogLevel lowest);
/// Whether lines also go to the standard error stream.
void setLogEcho(bool on);

using LogListener = std::function<void(LogLevel, const std::string& text, const std::string& trace)>;
/// Hears every line until the answered token ends. Lines logged by a listener reach no listener.
[[nodiscard]] std::shared_ptr<void> listenToLog(LogListener listener);

void logFailure(std::string_view owner, std::string_view label, const std::exception& failure);

/// Runs `run`, logs what it throws with its owner's name, and answers whether it went well.
template <class Run>
bool guard(std::string_view owner, std::string_view label, Run&& run) {
  try {
    run();
    return true;
  } catch (const std::exception& failure) {
    logFailure(owner, label, failure);
    return false;
  }
}
template <class Run>
bool guard(const Object* owner, std::string_view label, Run&& run) {
  try {
    run();
    return true;
  } catch (const std::exception& failure) {
    logFailure(owner ? className(*owner) : std::string(), label, failure);
    return false;
  }
}

}  // namespace engine
