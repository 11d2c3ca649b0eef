// Zip archives in memory.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/codec.h"

namespace engine {

struct ZipEntry {
  std::string name;   // as written in the archive; a folder's ends with "/"
  uint64_t size = 0;  // as the archive claims
  bool isFolder = false;
};

/// Reads the entries of a zip archive one by one.
class ZipReader {
 public:
  explicit ZipReader(std::string archive);
  ~ZipReader();
  ZipReader(ZipReader&&) noexcept;

  explicit operator bool() const { return error_.empty(); }
  const std::string& error() const { return error_; }
  const std::vector<ZipEntry>& entries() const { return entries_; }
  Decoded read(size_t entry, size_t limit = UnpackLimit) const;

 private:
  struct Archive;
  std::unique_ptr<Archive> archive_;
  std::vector<ZipEntry> entries_;
  std::string error_;
};

constexpr size_t ZipLimit = 4 * UnpackLimit;

struct Unpacked {
  int files = 0;
  std::vector<std::string> refused;  // entries whose names lead out of the folder
  std::string error;                 // what ended the unpacking early
  explicit operator bool() const { return error.empty(); }
};

/// Writes all entries below `folder`, replacing existing files. An entry that would land outside is left out.
/// `limit` is for all of them together. `report` hears before each entry what share of them is done.
Unpacked unpackZip(std::string archive, const std::string& folder, size_t limit = ZipLimit,
                   const std::function<void(float)>& report = {});

/// The name under which an entry is unpacked: parts divided by "/", none of them ".."; empty when the entry
/// would land outside.
std::string unpackName(std::string_view entry);

struct ZipPart {
  std::string name;
  std::string bytes;
};
Decoded packZip(const std::vector<ZipPart>& parts);

}  // namespace engine
