#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

namespace Kiv::Networking::Impl {

/// Enciphers bodies for a server that asks for it. This is the form of the wire, no protection: that is what
/// https is for. It may be copied to other threads.
class KivRsa {
 public:
  KivRsa() = default;
  KivRsa(const std::string& publicKey, const std::string& privateKey)
      : encrypter_(publicKey), decrypter_(privateKey) {}

  explicit operator bool() const { return encrypter_ && decrypter_; }
  std::string Encrypt(const std::string& body) const;
  std::string Decrypt(const std::string& body) const;

 private:
  RsaKey encrypter_, decrypter_;
};

}  // namespace Kiv::Networking::Impl
