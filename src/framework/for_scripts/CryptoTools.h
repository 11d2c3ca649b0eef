#pragma once
#include "framework/Prelude.h"

namespace LumoSDK::Kits {

/// DES-CBC for old data. It protects nothing: do not use it for anything new.
struct CryptoTools {
  enum class DesTypeDenum { ENCRYPT, DECRYPT };

  /// Key and vector have 8 bytes. What does not fit throws.
  static std::string Des(
      std::string_view source, std::string_view key, std::string_view iv, DesTypeDenum type);
};

}  // namespace LumoSDK::Kits
