// RSA and DES over OpenSSL's current interface. Single DES runs as triple DES with one key three times: the
// result is the same, and no legacy provider is needed.
#include <openssl/bn.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>

#include <algorithm>
#include <array>
#include <cstring>

#include "engine/data/codec.h"

namespace engine {
namespace {

// Turns a release function into a deleter type, so each unique_ptr below stays as small as a plain
// pointer. Number uses BN_clear_free, which wipes the value before giving the memory back, because
// it also holds private key parts.
template <auto Free>
struct FreeWith {
  template <class T>
  void operator()(T* p) const {
    Free(p);
  }
};
using Number = std::unique_ptr<BIGNUM, FreeWith<BN_clear_free>>;
using KeyContext = std::unique_ptr<EVP_PKEY_CTX, FreeWith<EVP_PKEY_CTX_free>>;
using DigestContext = std::unique_ptr<EVP_MD_CTX, FreeWith<EVP_MD_CTX_free>>;
using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, FreeWith<EVP_CIPHER_CTX_free>>;

// Pairs the element name in the XML text with the name OpenSSL gives the same number.
struct KeyPart {
  const char* tag;
  const char* parameter;
};
// The order matters: the public parts come first, and the constructor stops at the first part it
// can't read. Reaching the end therefore means that the whole private key was there.
constexpr KeyPart KeyParts[] = {
    {"Modulus", OSSL_PKEY_PARAM_RSA_N},
    {"Exponent", OSSL_PKEY_PARAM_RSA_E},
    {"P", OSSL_PKEY_PARAM_RSA_FACTOR1},
    {"Q", OSSL_PKEY_PARAM_RSA_FACTOR2},
    {"DP", OSSL_PKEY_PARAM_RSA_EXPONENT1},
    {"DQ", OSSL_PKEY_PARAM_RSA_EXPONENT2},
    {"InverseQ", OSSL_PKEY_PARAM_RSA_COEFFICIENT1},
    {"D", OSSL_PKEY_PARAM_RSA_D},
};
// How many entries at the front of KeyParts make up the public key; xml() stops there when no
// private parts are wanted.
constexpr size_t PublicParts = 2;
// PKCS#1 v1.5 encryption adds at least two marker bytes, eight random bytes and a zero, so a
// 2048-bit key takes 256 - 11 = 245 bytes per block.
constexpr int PaddingSize = 11;

// Both overloads only reinterpret the pointer. It stays valid until the string is resized, which
// is why callers resize first and ask for the pointer afterwards.
const unsigned char* octets(std::string_view s) { return reinterpret_cast<const unsigned char*>(s.data()); }
unsigned char* octets(std::string& s) { return reinterpret_cast<unsigned char*>(s.data()); }
// The class keeps its key as shared_ptr<void>, so the header needs no OpenSSL types; this restores
// the type and gives null when there is no key.
EVP_PKEY* keyOf(const std::shared_ptr<void>& key) { return static_cast<EVP_PKEY*>(key.get()); }

// A plain text search for the first match, without support for attributes. The brackets belong to
// the search, so "<P>" is not found inside "<DP>". The result points into xml, and a missing
// element looks the same as an empty one.
std::string_view element(std::string_view xml, const std::string& tag) {
  size_t from = xml.find("<" + tag + ">");
  if (from == xml.npos) return {};
  from += tag.size() + 2;
  size_t to = xml.find("</" + tag + ">", from);
  return to == xml.npos ? std::string_view() : xml.substr(from, to - from);
}

/// Runs one padded RSA operation over each block of the input.
template <class Run>
Decoded inBlocks(EVP_PKEY* key, std::string_view bytes, size_t block, int (*begin)(EVP_PKEY_CTX*), Run run,
                 const char* failure) {
  // One context serves every block. The begin function has to run before the padding is set,
  // because OpenSSL accepts that setting only for an operation that has been started.
  KeyContext context(EVP_PKEY_CTX_new(key, nullptr));
  if (!context || begin(context.get()) <= 0 ||
      EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0)
    return undecodable(failure);
  Decoded out;
  std::string piece;
  // Empty input skips the loop and succeeds with empty output. When encrypting 300 bytes with a
  // 2048-bit key, the blocks are 245 and 55 bytes and the result has 512.
  for (size_t at = 0; at < bytes.size(); at += block) {
    std::string_view source = bytes.substr(at, block);
    // Goes in as the room in piece and comes back as the bytes written, so it must be set again
    // for each block.
    size_t size = size_t(EVP_PKEY_get_size(key));
    piece.resize(size);
    if (run(context.get(), octets(piece), &size, octets(source), source.size()) <= 0)
      return undecodable(failure);
    out.bytes.append(piece, 0, size);
  }
  return out;
}

/// The keys with which enciphering twice gives the text back, or pairs of which undo each other.
bool isWeakDesKey(std::string_view key) {
  static constexpr std::array<uint64_t, 16> Weak = {
      0x0101010101010101, 0xFEFEFEFEFEFEFEFE, 0xE0E0E0E0F1F1F1F1, 0x1F1F1F1F0E0E0E0E,
      0x01FE01FE01FE01FE, 0xFE01FE01FE01FE01, 0x1FE01FE00EF10EF1, 0xE01FE01FF10EF10E,
      0x01E001E001F101F1, 0xE001E001F101F101, 0x1FFE1FFE0EFE0EFE, 0xFE1FFE1FFE0EFE0E,
      0x011F011F010E010E, 0x1F011F010E010E01, 0xE0FEE0FEF1FEF1FE, 0xFEE0FEE0FEF1FEF1};
  // The lowest bit of each DES key byte is parity and has no effect on the cipher. Masking it
  // makes eight bytes of 0xFF match the entry of 0xFE bytes.
  constexpr uint64_t WithoutParity = 0xFEFEFEFEFEFEFEFE;
  uint64_t value = 0;
  for (unsigned char c : key) value = value << 8 | c;
  return std::any_of(Weak.begin(), Weak.end(), [&](uint64_t weak) {
    return !((weak ^ value) & WithoutParity);
  });
}

// Serves both directions; only the encrypt flag differs.
Decoded des(std::string_view bytes, std::string_view key, std::string_view vector, bool encrypt) {
  // Must come first: OpenSSL gets bare pointers and reads a fixed number of bytes from them, and
  // the weak key test packs exactly 8 bytes into 64 bits.
  if (key.size() != 8 || vector.size() != 8) return undecodable("a DES key and its vector have 8 bytes");
  if (isWeakDesKey(key)) return undecodable("weak DES key");
  std::string tripled;
  // Triple DES enciphers, deciphers and enciphers again. With equal keys the first two steps
  // cancel out and one pass of single DES remains.
  for (int i = 0; i < 3; ++i) tripled += key;

  CipherContext context(EVP_CIPHER_CTX_new());
  if (!context ||
      !EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, octets(std::string_view(tripled)),
                         octets(vector), encrypt))
    return undecodable("DES is not available");
  Decoded out;
  out.bytes.reserve(bytes.size() + 16);
  // OpenSSL takes lengths as int, so the input goes in by pieces of 1 MiB.
  constexpr size_t Piece = 1 << 20;
  int written = 0;
  size_t used = 0;
  for (size_t at = 0; at < bytes.size(); at += Piece) {
    std::string_view source = bytes.substr(at, Piece);
    // One call can write up to a block more than it was given, since bytes held back earlier may
    // come out now. Hence the 8 spare bytes, and used counts what was written, not what was read.
    out.bytes.resize(used + source.size() + 8);
    if (!EVP_CipherUpdate(
            context.get(), octets(out.bytes) + used, &written, octets(source), int(source.size())))
      return undecodable("DES failed");
    used += size_t(written);
  }
  // The last step writes at most one block. When encrypting, padding is added even to full blocks:
  // 16 bytes become 24, and empty input becomes 8.
  out.bytes.resize(used + 8);
  if (!EVP_CipherFinal_ex(context.get(), octets(out.bytes) + used, &written))
    return undecodable("damaged DES data, or another key");
  out.bytes.resize(used + size_t(written));
  return out;
}

}  // namespace

// Leaves key_ null and error_ set unless every step succeeds. A text with the public parts but
// only some of the private ones is loaded as a public key.
RsaKey::RsaKey(std::string_view xml) {
  std::unique_ptr<OSSL_PARAM_BLD, FreeWith<OSSL_PARAM_BLD_free>> builder(OSSL_PARAM_BLD_new());
  // The builder keeps only pointers to these numbers and reads them when the parameters are made,
  // so they have to live until then.
  Number numbers[std::size(KeyParts)];
  size_t found = 0;
  for (const KeyPart& part : KeyParts) {
    Decoded value = fromBase64(element(xml, part.tag));
    // An absent element decodes without error to no bytes, so emptiness is tested as well.
    if (!value || value.bytes.empty()) break;
    numbers[found].reset(BN_bin2bn(octets(value.bytes), int(value.bytes.size()), nullptr));
    OSSL_PARAM_BLD_push_BN(builder.get(), part.parameter, numbers[found].get());
    ++found;
  }
  private_ = found == std::size(KeyParts);
  if (found < PublicParts) {
    error_ = "not an RSA key in XML text";
    return;
  }
  std::unique_ptr<OSSL_PARAM, FreeWith<OSSL_PARAM_free>> parameters(OSSL_PARAM_BLD_to_param(builder.get()));
  KeyContext context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
  EVP_PKEY* key = nullptr;
  if (!context || !parameters || EVP_PKEY_fromdata_init(context.get()) <= 0 ||
      EVP_PKEY_fromdata(
          context.get(), &key, private_ ? EVP_PKEY_KEYPAIR : EVP_PKEY_PUBLIC_KEY, parameters.get()) <= 0) {
    error_ = "unusable RSA key";
    return;
  }
  // Copies of an RsaKey share this one OpenSSL key, and the last of them frees it.
  key_ = {key, EVP_PKEY_free};
  error_.clear();
}

RsaKey RsaKey::generate(int bits) {
  RsaKey made;
  EVP_PKEY* key = EVP_RSA_gen(unsigned(bits));
  // On failure the caller gets a default RsaKey, which tests false and reports "no key".
  if (!key) return made;
  made.key_ = {key, EVP_PKEY_free};
  made.error_.clear();
  made.private_ = true;
  return made;
}

std::string RsaKey::xml(bool withPrivate) const {
  if (!key_ || (withPrivate && !private_)) return {};
  std::string out = "<RSAKeyValue>";
  for (const KeyPart& part : KeyParts) {
    if (!withPrivate && &part == KeyParts + PublicParts) break;
    // Starting from null makes OpenSSL allocate the number, which the Number below then owns.
    BIGNUM* value = nullptr;
    EVP_PKEY_get_bn_param(keyOf(key_), part.parameter, &value);
    Number number(value);
    // The shortest form, without leading zeros: the exponent 65537 takes the three bytes 01 00 01
    // and becomes "AQAB".
    std::string bytes(size_t(BN_num_bytes(value)), '\0');
    BN_bn2bin(value, octets(bytes));
    out += std::string("<") + part.tag + ">" + toBase64(bytes) + "</" + part.tag + ">";
  }
  return out + "</RSAKeyValue>";
}

Decoded RsaKey::encrypt(std::string_view bytes) const {
  if (!key_) return undecodable(error_);
  int block = EVP_PKEY_get_size(keyOf(key_)) - PaddingSize;
  if (block <= 0) return undecodable("RSA key too short");
  return inBlocks(
      keyOf(key_), bytes, size_t(block), EVP_PKEY_encrypt_init, EVP_PKEY_encrypt, "RSA encryption failed");
}

Decoded RsaKey::decrypt(std::string_view bytes) const {
  if (!key_) return undecodable(error_);
  if (!private_) return undecodable("decrypting needs the private RSA key");
  // Each enciphered block is as long as the key, however little text it carries, so the input is
  // cut at that size.
  return inBlocks(
      keyOf(key_), bytes, size_t(EVP_PKEY_get_size(keyOf(key_))), EVP_PKEY_decrypt_init, EVP_PKEY_decrypt,
      "damaged RSA data, or another key");
}

Decoded RsaKey::sign(std::string_view bytes) const {
  if (!private_) return undecodable("signing needs the private RSA key");
  DigestContext context(EVP_MD_CTX_new());
  Decoded out;
  size_t size = size_t(EVP_PKEY_get_size(keyOf(key_)));
  out.bytes.resize(size);
  if (!context || EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, keyOf(key_)) <= 0 ||
      EVP_DigestSign(context.get(), octets(out.bytes), &size, octets(bytes), bytes.size()) <= 0)
    return undecodable("signing failed");
  // EVP_DigestSign took size as the room available and replaced it with the length of the
  // signature.
  out.bytes.resize(size);
  return out;
}

bool RsaKey::verify(std::string_view bytes, std::string_view signature) const {
  if (!key_) return false;
  DigestContext context(EVP_MD_CTX_new());
  // OpenSSL answers 0 for a signature that doesn't match and may answer below zero for other
  // errors, so only 1 counts as verified.
  return context && EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, keyOf(key_)) > 0 &&
         EVP_DigestVerify(context.get(), octets(signature), signature.size(), octets(bytes), bytes.size()) ==
             1;
}

Decoded desEncrypt(std::string_view bytes, std::string_view key, std::string_view vector) {
  return des(bytes, key, vector, true);
}
Decoded desDecrypt(std::string_view bytes, std::string_view key, std::string_view vector) {
  return des(bytes, key, vector, false);
}

}  // namespace engine
