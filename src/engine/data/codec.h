// Digests, text codecs, compression and the two ciphers. Bytes travel as std::string.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// Bytes, or the reason why there are none.
struct Decoded {
  std::string bytes;
  std::string error;
  explicit operator bool() const { return error.empty(); }
};
inline Decoded undecodable(std::string why) { return {{}, std::move(why)}; }

/// What a packed input may grow to when the caller names no limit.
inline constexpr size_t UnpackLimit = size_t(512) << 20;

std::string hex(std::string_view bytes, bool upper = false);
Decoded fromHex(std::string_view text);
std::string md5(std::string_view bytes);                      // 32 upper-case hex digits
std::string sha256(std::string_view bytes);                   // 64 lower-case hex digits
uint32_t crc32(std::string_view bytes, uint32_t before = 0);  // `before`: the sum of what came earlier

std::string toBase64(std::string_view bytes);
Decoded fromBase64(std::string_view text);  // white space is ignored, padding must be complete

/// Form rules: a space is "+"; letters, digits and *-._ stay, all other bytes are %XX.
std::string percentEncode(std::string_view text);
std::string percentDecode(std::string_view text);  // a broken escape stays as written

std::string gzip(std::string_view bytes);
Decoded gunzip(std::string_view packed, size_t limit = UnpackLimit);

/// Stand-alone LZMA: 5 bytes of properties, 8 of length, then the stream.
struct LzmaOptions {
  uint32_t dictionary = 4 << 20;
  uint32_t literalContextBits = 3;
  uint32_t literalPositionBits = 0;
  bool endMarker = false;
};
Decoded lzmaPack(std::string_view bytes, const LzmaOptions& options = {});
Decoded lzmaUnpack(std::string_view packed, size_t limit = UnpackLimit);

/// An RSA key from XML text (`<RSAKeyValue><Modulus>...`), private when it holds the private parts.
class RsaKey {
 public:
  RsaKey() = default;
  explicit RsaKey(std::string_view xml);
  static RsaKey generate(int bits = 2048);

  explicit operator bool() const { return key_ != nullptr; }
  const std::string& error() const { return error_; }
  bool isPrivate() const { return private_; }
  std::string xml(bool withPrivate) const;

  /// PKCS#1 v1.5, block after block: each takes up to 11 bytes less than the key is long.
  Decoded encrypt(std::string_view bytes) const;
  Decoded decrypt(std::string_view bytes) const;
  /// PKCS#1 v1.5 over SHA-256.
  Decoded sign(std::string_view bytes) const;
  bool verify(std::string_view bytes, std::string_view signature) const;

 private:
  std::shared_ptr<void> key_;
  std::string error_ = "no key";
  bool private_ = false;
};

/// DES-CBC with PKCS#7 padding, for old data only: it protects nothing. Key and vector have 8 bytes.
Decoded desEncrypt(std::string_view bytes, std::string_view key, std::string_view vector);
Decoded desDecrypt(std::string_view bytes, std::string_view key, std::string_view vector);

}  // namespace engine
