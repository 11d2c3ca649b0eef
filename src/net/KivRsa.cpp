/*
 * Enciphers bodies with the public key and writes them as Base64; deciphering goes the opposite
 * way with the private key.
 */
#include "net/KivRsa.h"

namespace {

// Turns an error result into a throw, so its callers get only good bytes.
std::string bytesOf(engine::Decoded decoded) {
  if (!decoded) throw engine::Failure(decoded.error);
  return std::move(decoded.bytes);
}

}  // namespace

namespace Lumo::IO::Crypto {

std::string RSACrypto::Encrypt(const std::string& data) const { return bytesOf(encrypter_.encrypt(data)); }
std::string RSACrypto::Decrypt(const std::string& data) const { return bytesOf(decrypter_.decrypt(data)); }

}  // namespace Lumo::IO::Crypto

namespace Kiv::Networking::Impl {

KivRsa::KivRsa(const std::string& publicKey, const std::string& privateKey) {
  rsa_.publicKey(publicKey);
  rsa_.privateKey(privateKey);
}

std::string KivRsa::Encrypt(const std::string& body) const { return toBase64(rsa_.Encrypt(body)); }
// Bad Base64 throws here before the key is used.
std::string KivRsa::Decrypt(const std::string& body) const { return rsa_.Decrypt(bytesOf(fromBase64(body))); }

}  // namespace Kiv::Networking::Impl
