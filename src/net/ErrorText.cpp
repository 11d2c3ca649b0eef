#include "net/ErrorText.h"

#include "framework/ClassExtentions.h"

namespace Kiv::Networking {
namespace {

/// Codes without a text of their own are named beside a general one.
std::string textOf(const char* kind, int64_t code) {
  std::string key = kind + std::to_string(code), text = ToLang(key);
  return text != key ? text : format("{0} ({1})", ToLang("net_error_200"), code);
}

}  // namespace

std::string ErrorText(int code) { return textOf("error_", code); }
std::string StatusText(int64_t status) { return textOf("net_error_", status); }

}  // namespace Kiv::Networking
