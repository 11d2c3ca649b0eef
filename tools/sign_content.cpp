// Signs what a content server offers: sign_content KEY INDEX PUBLIC
// KEY is a file with the private key, made when it is missing. The signature is written beside the index, the
// public key to PUBLIC: clients that are delivered with it take the content.
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "engine/data/codec.h"

namespace {

std::string read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

void write(const std::string& path, const std::string& bytes) {
  std::ofstream file(path, std::ios::binary);
  if (!(file << bytes)) throw std::runtime_error("cannot write " + path);
}

engine::RsaKey keyFrom(const std::string& path) {
  if (std::filesystem::exists(path)) return engine::RsaKey(read(path));
  auto key = engine::RsaKey::generate();
  write(path, "");
  std::filesystem::permissions(
      path, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  write(path, key.xml(true));
  return key;
}

}  // namespace

int main(int count, char** words) {
  if (count != 4) {
    std::cerr << "usage: sign_content KEY INDEX PUBLIC\n";
    return 2;
  }
  try {
    engine::RsaKey key = keyFrom(words[1]);
    auto signature = key.sign(read(words[2]));
    if (!signature) throw std::runtime_error(signature.error);
    write(std::string(words[2]) + ".sig", signature.bytes);
    write(words[3], key.xml(false));
  } catch (const std::exception& failure) {
    std::cerr << "sign_content: " << failure.what() << '\n';
    return 1;
  }
}
