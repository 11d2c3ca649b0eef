#pragma once
#include "engine/net.h"
#include "framework/Prelude.h"

namespace LumoSDK::Extentions {

struct WebRequestExtentions {
  /// Answered, and with exactly 200. A request that is still under way has no response.
  static bool IsSuccess(const Ref<WebResponse>& response) { return response && response->status == 200; }
  /// A header that the request has already gets the new value.
  static void SetHeads(WebRequest& request, const Map<std::string, std::string>& heads);
};

}  // namespace LumoSDK::Extentions
