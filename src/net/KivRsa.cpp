#include "net/KivRsa.h"

namespace Kiv::Networking::Impl {
namespace {

std::string bytesOf(Decoded decoded) {
  if (!decoded) throw Failure(decoded.error);
  return std::move(decoded.bytes);
}

}  // namespace

std::string KivRsa::Encrypt(const std::string& body) const {
  return toBase64(bytesOf(encrypter_.encrypt(body)));
}

std::string KivRsa::Decrypt(const std::string& body) const {
  return bytesOf(decrypter_.decrypt(bytesOf(fromBase64(body))));
}

}  // namespace Kiv::Networking::Impl
