/*
 * Makes, stores and loads the keys and the salt, on top of two helpers that write and read whole
 * files. A fresh set is turned into one JSON object and written, and reading takes it apart again,
 * so both directions must agree on the three member names.
 */
#include "demo/server/keys.h"

#include <fcntl.h>
#include <sys/random.h>
#include <unistd.h>

#include <boost/json.hpp>
#include <fstream>
#include <sstream>
#include <system_error>

#include "engine/data/codec.h"

namespace demo {
namespace json = boost::json;

std::string randomId() {
  char bytes[16];
  if (getrandom(bytes, sizeof bytes, 0) != sizeof bytes) throw std::runtime_error("no random numbers");
  std::string digits = engine::hex({bytes, sizeof bytes});
  // The places run from the back so that no insertion shifts those still to come: 32 digits become
  // groups of 8, 4, 4, 4 and 12.
  for (size_t place : {20, 16, 12, 8}) digits.insert(place, "-");
  return digits;
}

void writePrivately(const std::filesystem::path& file, const std::string& text) {
  std::filesystem::path part = file;
  // The text first goes into a file beside the target, and the rename then replaces the target in
  // one step, so a reader meets the old text or the new one, not half of either. The part file
  // must stay in the same folder, as a rename can't cross file systems.
  part += "." + std::to_string(getpid()) + ".part";
  int out = open(part.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
  bool whole = out >= 0 && write(out, text.data(), text.size()) == ssize_t(text.size()) && fsync(out) == 0;
  if (out >= 0) close(out);
  if (!whole) throw std::system_error(errno, std::generic_category(), part.string());
  std::filesystem::rename(part, file);
}

std::optional<std::string> readWhole(const std::filesystem::path& file) {
  if (!std::filesystem::exists(file)) return {};  // whoever asks may write a new one in its place
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + " cannot be read");
  std::ostringstream text;
  text << in.rdbuf();
  return text.str();
}

Keys Keys::generate() {
  auto pair = engine::RsaKey::generate(1024);  // the size that the protocol's blocks are made for
  return {pair.xml(false), pair.xml(true), randomId()};
}

std::optional<Keys> Keys::read(const std::filesystem::path& file) {
  auto text = readWhole(file);
  // A missing file gives nothing, but a file that lacks a member throws from at().
  if (!text) return {};
  auto all = json::parse(*text).as_object();
  auto get = [&](const char* name) { return std::string(all.at(name).as_string()); };
  return Keys{get("publicKey"), get("privateKey"), get("signatureSalt")};
}

void Keys::write(const std::filesystem::path& file) const {
  writePrivately(
      file, json::serialize(json::object{
                {"publicKey", publicKey}, {"privateKey", privateKey}, {"signatureSalt", signatureSalt}}));
}

}  // namespace demo
