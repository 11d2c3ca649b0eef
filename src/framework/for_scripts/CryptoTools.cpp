/*
 * Runs DES through the engine's functions in the direction asked for, and turns a result that
 * holds an error into a thrown Failure.
 */
#include "framework/for_scripts/CryptoTools.h"

#include "engine/data.h"

namespace LumoSDK::Kits {

std::string CryptoTools::Des(
    std::string_view source, std::string_view key, std::string_view iv, DesTypeDenum type) {
  Decoded result = type == DesTypeDenum::ENCRYPT ? desEncrypt(source, key, iv) : desDecrypt(source, key, iv);
  if (!result) throw Failure(result.error);
  return result.bytes;
}

}  // namespace LumoSDK::Kits
