#pragma once
#include "framework/Prelude.h"

namespace Kiv::Utils {

/// Reports every error and exception in the log as a tracking event, for as long as it lives.
class LoggerConfiguration : public Object {
 public:
  /// From now on the log drops what is below `lowest`.
  explicit LoggerConfiguration(LogLevel lowest = LogLevel::Error);

  void HandleLogMessage(const std::string& message, const std::string& stackTrace, LogLevel type);

 private:
  std::string buildNumber;
  std::shared_ptr<void> listening_;
};

}  // namespace Kiv::Utils
