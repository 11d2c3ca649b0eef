/*
 * Sets headers by erasing those whose name matches in any case, then appending, so "content-type"
 * replaces "Content-Type" instead of joining it.
 */
#include "framework/for_scripts/WebRequestExtentions.h"

namespace LumoSDK::Extentions {

void WebRequestExtentions::SetHeads(WebRequest& request, const Map<std::string, std::string>& heads) {
  for (const auto& head : heads) {
    std::erase_if(request.headers, [&](const auto& old) {
      return sameText(old.first, head.key, Case::Ignore);
    });
    request.headers.emplace_back(head.key, head.value);
  }
}

}  // namespace LumoSDK::Extentions
