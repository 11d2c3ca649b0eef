#pragma once
#include "framework/Framework.h"
#include "framework/Prelude.h"

/// Hands a text with a link to the device's share sheet. A device without one copies it, and the player is
/// told so.
class NativeShare : public LumoSDK::Utils::PersistentSinglton<NativeShare> {
 public:
  void ShareLink(const std::string& link, const std::string& body);
};

namespace NSThirdSDK {
using ::NativeShare;
}
