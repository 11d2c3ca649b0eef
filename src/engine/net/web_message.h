#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using WebHeaders = std::vector<std::pair<std::string, std::string>>;
struct WebAnswer;

/// What goes to a server.
struct WebRequest {
  std::string method = "GET";
  std::string url;
  WebHeaders headers{};  // sent in this order; those with an empty value are not sent
  std::string body{};
  std::string contentType{};
  double silenceLimit = 20;               // seconds without progress, after which the request has failed
  uint64_t sizeLimit = 64 * 1024 * 1024;  // of the answer's body
  std::filesystem::path targetFile{};     // takes the body of a good answer, whole or not at all
  /// Unpacks or parses an answer before the main thread sees it: it runs elsewhere and touches no Object.
  std::function<void(WebAnswer&)> prepare{};
};

/// What came back.
struct WebAnswer {
  int status = 0;  // 0: no answer, and `error` says why
  std::string error{};
  WebHeaders headers{};
  std::string body{};

  bool good() const { return status >= 200 && status < 300; }

  /// Found without regard to case; empty when it is absent.
  std::string header(std::string_view name) const;
};

}  // namespace engine
