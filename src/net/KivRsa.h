#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

namespace Lumo::IO::Crypto {

/// RSA over data of any length, block by block. Keys are XML texts; what does not fit them throws.
class RSACrypto {
 public:
  void publicKey(const std::string& key) { encrypter_ = engine::RsaKey(key); }
  void privateKey(const std::string& key) { decrypter_ = engine::RsaKey(key); }

  explicit operator bool() const { return encrypter_ && decrypter_; }
  std::string Encrypt(const std::string& data) const;
  std::string Decrypt(const std::string& data) const;

 private:
  engine::RsaKey encrypter_, decrypter_;
};

}  // namespace Lumo::IO::Crypto

namespace Kiv::Networking::Impl {

/// Enciphers bodies for a server that asks for it. This is the form of the wire, no protection: that is what
/// https is for. It may be copied to other threads.
class KivRsa {
 public:
  KivRsa() = default;
  KivRsa(const std::string& publicKey, const std::string& privateKey);

  explicit operator bool() const { return bool(rsa_); }
  std::string Encrypt(const std::string& body) const;
  std::string Decrypt(const std::string& body) const;

 private:
  Lumo::IO::Crypto::RSACrypto rsa_;
};

}  // namespace Kiv::Networking::Impl
