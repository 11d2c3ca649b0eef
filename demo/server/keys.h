#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace demo {

/// What client and server share to encipher bodies and sign requests. The client's settings have this form
/// too.
struct Keys {
  std::string publicKey, privateKey;  // XML texts
  std::string signatureSalt;

  static Keys generate();
  static std::optional<Keys> read(const std::filesystem::path& file);
  void write(const std::filesystem::path& file) const;  // readable by the user alone
};

std::string randomId();  // as hard to guess as a key: it names accounts and sessions
void writePrivately(const std::filesystem::path& file, const std::string& text);
std::optional<std::string> readWhole(const std::filesystem::path& file);

}  // namespace demo
