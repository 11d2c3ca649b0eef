// Signs what a content server offers: sign_content [--new-key] KEY INDEX PUBLIC
// KEY is a file with the private key; with --new-key it is made when it is missing. The signature is written
// beside the index, the public key to PUBLIC: clients that are delivered with it take the content.
#include <sys/stat.h>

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

engine::RsaKey keyFrom(const std::string& path, bool mayMake) {
  if (std::filesystem::exists(path)) return engine::RsaKey(read(path));
  if (!mayMake) throw std::runtime_error("there is no key at " + path);
  auto key = engine::RsaKey::generate();
  mode_t before = umask(0177);  // the owner's alone from its first moment
  write(path, key.xml(true));
  umask(before);
  return key;
}

}  // namespace

int main(int count, char** words) {
  bool mayMake = count > 1 && std::string_view(words[1]) == "--new-key";
  words += mayMake;
  if (count - mayMake != 4) {
    std::cerr << "usage: sign_content [--new-key] KEY INDEX PUBLIC\n";
    return 2;
  }
  try {
    engine::RsaKey key = keyFrom(words[1], mayMake);
    auto signature = key.sign(read(words[2]));
    if (!signature) throw std::runtime_error(signature.error);
    write(std::string(words[2]) + ".sig", signature.bytes);
    write(words[3], key.xml(false));
  } catch (const std::exception& failure) {
    std::cerr << "sign_content: " << failure.what() << '\n';
    return 1;
  }
}
