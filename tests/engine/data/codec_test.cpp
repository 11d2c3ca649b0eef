#include "engine/data/codec.h"

#include <gtest/gtest.h>

#include <random>

namespace engine {
namespace {

std::string bytesOf(size_t size, int alphabet = 256) {
  std::mt19937 random(7);
  std::string bytes(size, '\0');
  for (char& c : bytes) c = char(random() % unsigned(alphabet));
  return bytes;
}

std::string unhex(std::string_view text) { return fromHex(text).bytes; }

TEST(Codec, DigestsMatchPublishedValues) {
  EXPECT_EQ(md5(""), "D41D8CD98F00B204E9800998ECF8427E");
  EXPECT_EQ(md5("message digest"), "F96B697D7CB7938D525A2F31AAF161D0");
  EXPECT_EQ(sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(crc32(""), 0u);
  EXPECT_EQ(crc32("123456789"), 0xCBF43926u);
  EXPECT_EQ(crc32("6789", crc32("12345")), 0xCBF43926u);
}

TEST(Codec, Base64) {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""},        {"f", "Zg=="},          {"fo", "Zm8="},
      {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {"\xff\xfe\xfd", "//79"}};
  for (auto& [plain, coded] : cases) {
    EXPECT_EQ(toBase64(plain), coded);
    EXPECT_EQ(fromBase64(coded).bytes, plain);
  }
  EXPECT_EQ(fromBase64("Zm9v\r\n YmFy\n").bytes, "foobar");
  for (const char* bad : {"Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Zm9*", "Z=g=", "Zg==="})
    EXPECT_FALSE(fromBase64(bad)) << bad;
}

TEST(Codec, PercentEncodingFollowsFormRules) {
  EXPECT_EQ(percentEncode("a b&c=d+e/\xc3\xa9*-._~"), "a+b%26c%3Dd%2Be%2F%C3%A9*-._%7E");
  EXPECT_EQ(percentDecode("a+b%26c%3dd%2"), "a b&c=d%2");
  std::string all = bytesOf(1000);
  EXPECT_EQ(percentDecode(percentEncode(all)), all);
}

TEST(Codec, GzipGivesBackWhatItGot) {
  for (const std::string& bytes : {std::string(), std::string("x"), bytesOf(300'000), bytesOf(300'000, 3)})
    EXPECT_EQ(gunzip(gzip(bytes)).bytes, bytes);
  EXPECT_EQ(gunzip(gzip("one ") + gzip("two")).bytes, "one two");
}

TEST(Codec, LzmaGivesBackWhatItGot) {
  for (bool marker : {false, true})
    for (const std::string& bytes :
         {std::string(), std::string("x"), bytesOf(200'000), bytesOf(200'000, 3)}) {
      Decoded packed = lzmaPack(bytes, {.endMarker = marker});
      ASSERT_TRUE(packed) << packed.error;
      Decoded back = lzmaUnpack(packed.bytes);
      EXPECT_EQ(back.error, "");
      EXPECT_TRUE(back.bytes == bytes);
    }
}

TEST(Codec, LzmaHeaderHoldsSettingsAndLength) {
  Decoded packed = lzmaPack(std::string(1000, 'a'));
  EXPECT_EQ(
      hex(packed.bytes.substr(0, 13)),
      "5d00004000"
      "e803000000000000");
  EXPECT_FALSE(lzmaPack("x", {.literalContextBits = 9}));

  std::string unknownLength = lzmaPack("hello hello hello", {.endMarker = true}).bytes;
  unknownLength.replace(5, 8, 8, '\xff');
  EXPECT_EQ(lzmaUnpack(unknownLength).bytes, "hello hello hello");
}

TEST(Codec, UnpackingIsCapped) {
  std::string bomb(20 << 20, 'a');
  EXPECT_FALSE(gunzip(gzip(bomb), 1 << 20));
  EXPECT_FALSE(lzmaUnpack(lzmaPack(bomb).bytes, 1 << 20));
  EXPECT_TRUE(gunzip(gzip("12345"), 5));
  EXPECT_FALSE(gunzip(gzip("123456"), 5));

  std::string lies = lzmaPack("short").bytes;
  lies.replace(1, 4, 4, '\xff');                             // a dictionary of 4 GB
  lies.replace(5, 8, std::string("\0\0\0\x10\0\0\0\0", 8));  // a length of 256 MB
  EXPECT_FALSE(lzmaUnpack(lies));
}

TEST(Codec, CutOffDataIsAnError) {
  std::string bytes = bytesOf(5000, 5), gz = gzip(bytes), lz = lzmaPack(bytes).bytes;
  for (size_t size : {size_t(0), size_t(5), size_t(13), size_t(40), gz.size() / 2, gz.size() - 1})
    EXPECT_FALSE(gunzip(gz.substr(0, size))) << size;
  for (size_t size : {size_t(0), size_t(5), size_t(13), size_t(40), lz.size() / 2})
    EXPECT_FALSE(lzmaUnpack(lz.substr(0, size))) << size;
}

class Rsa : public testing::Test {
 protected:
  static const RsaKey& pair() {
    static const RsaKey key = RsaKey::generate(1024);
    return key;
  }
  RsaKey open{pair().xml(false)}, secret{pair().xml(true)};
};

TEST_F(Rsa, EnciphersInBlocks) {
  ASSERT_TRUE(open) << open.error();
  ASSERT_TRUE(secret) << secret.error();
  EXPECT_FALSE(open.isPrivate());
  EXPECT_TRUE(secret.isPrivate());
  const std::pair<size_t, size_t> sizes[] = {{0, 0}, {1, 128}, {117, 128}, {118, 256}, {1000, 1152}};
  for (auto [plain, coded] : sizes) {
    std::string bytes = bytesOf(plain);
    Decoded secretBytes = open.encrypt(bytes);
    EXPECT_EQ(secretBytes.bytes.size(), coded);
    EXPECT_EQ(secret.decrypt(secretBytes.bytes).bytes, bytes);
  }
  EXPECT_FALSE(secret.decrypt(open.encrypt("x").bytes + "rest"));
  EXPECT_FALSE(open.decrypt(open.encrypt("x").bytes));
}

TEST_F(Rsa, SignatureHoldsForOneTextAndOneKey) {
  std::string signature = secret.sign("script").bytes;
  EXPECT_TRUE(open.verify("script", signature));
  EXPECT_FALSE(open.verify("Script", signature));
  EXPECT_FALSE(open.verify("script", signature.substr(1)));
  EXPECT_FALSE(open.verify("script", ""));
  EXPECT_FALSE(RsaKey::generate(1024).verify("script", signature));
  EXPECT_FALSE(open.sign("script"));
}

TEST_F(Rsa, DamagedKeysAreRefused) {
  for (const char* xml :
       {"", "<RSAKeyValue>", "<RSAKeyValue><Modulus>AQ==</Modulus></RSAKeyValue>",
        "<RSAKeyValue><Modulus>!!</Modulus><Exponent>AQAB</Exponent></RSAKeyValue>"}) {
    RsaKey key{std::string_view(xml)};
    EXPECT_FALSE(key) << xml;
    EXPECT_NE(key.error(), "");
    EXPECT_FALSE(key.encrypt("x"));
    EXPECT_FALSE(key.verify("x", "y"));
  }
  RsaKey tiny("<RSAKeyValue><Modulus>Dw==</Modulus><Exponent>Aw==</Exponent></RSAKeyValue>");
  EXPECT_FALSE(tiny.encrypt("x"));
}

TEST(Des, MatchesPublishedValue) {
  // The classic worked example: one block, no chaining before it.
  std::string key = unhex("133457799BBCDFF1"), none(8, '\0');
  std::string block = unhex("0123456789ABCDEF");
  EXPECT_EQ(hex(desEncrypt(block, key, none).bytes, true).substr(0, 16), "85E813540F0AB405");
}

TEST(Des, GivesBackWhatItGot) {
  for (size_t size : {0, 7, 8, 9, 100'000}) {
    std::string bytes = bytesOf(size);
    Decoded coded = desEncrypt(bytes, "old-data", "12345678");
    EXPECT_EQ(coded.bytes.size(), size / 8 * 8 + 8);
    EXPECT_EQ(desDecrypt(coded.bytes, "old-data", "12345678").bytes, bytes);
  }
}

TEST(Des, RefusesBadKeysAndBadPadding) {
  EXPECT_FALSE(desEncrypt("x", "short", "12345678"));
  EXPECT_FALSE(desEncrypt("x", "old-data", "1"));
  EXPECT_FALSE(desEncrypt("x", unhex("0101010101010101"), "12345678"));
  EXPECT_FALSE(desEncrypt("x", unhex("1FFE1FFE0EFE0EFE"), "12345678"));
  EXPECT_FALSE(desEncrypt("x", std::string(8, '\0'), "12345678"));  // the same but for its parity bits
  std::string coded = desEncrypt("text", "old-data", "12345678").bytes;
  EXPECT_FALSE(desDecrypt(coded.substr(0, 5), "old-data", "12345678"));
  EXPECT_FALSE(desDecrypt("", "old-data", "12345678"));
}

}  // namespace
}  // namespace engine
