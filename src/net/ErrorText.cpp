#include "net/ErrorText.h"

#include "framework/ClassExtentions.h"

namespace Kiv::Networking {

std::string ErrorText(int code) {
  std::string key = "error_" + std::to_string(code), text = ToLang(key);
  return text != key ? text : format("{0} ({1})", ToLang("net_error_200"), code);
}

}  // namespace Kiv::Networking
