#include "engine/data/own_files.h"

#include <filesystem>
#include <fstream>

namespace engine {

namespace fs = std::filesystem;

bool hasFileUpTo(const Folder& folder, std::string_view name, int64_t size) {
  constexpr int64_t largest = 1 << 30;
  std::error_code error;
  return folder.hasFile(name) &&
         fs::file_size(folder.path(name), error) <= uint64_t(size > 0 ? size : largest);
}

Opt<std::string> readUpTo(const Folder& folder, std::string_view name, int64_t size) {
  return hasFileUpTo(folder, name, size) ? folder.read(name) : Opt<std::string>();
}

void makeRoom(const Folder& folder, std::string_view name) {
  fs::path wanted(name), within;
  if (folder.root().empty()) return;
  for (auto part = wanted.begin(); part != wanted.end(); ++part) {
    if (part->empty() || part->is_absolute() || *part == "." || *part == "..") return;
    within /= *part;
    fs::path place = folder.root() / within;
    std::error_code error;
    bool leadsOut = fs::is_symlink(place, error) && folder.path(within.string()).empty();
    bool isLast = std::next(part) == wanted.end();
    bool isOfOtherKind = fs::exists(place, error) && fs::is_directory(place, error) == isLast;
    if (leadsOut || isOfOtherKind) fs::remove_all(place, error);  // of a link, only the link
  }
}

bool replaceFile(const Folder& folder, std::string_view name, std::string_view bytes) {
  makeRoom(folder, name);
  return folder.write(name, bytes);
}

bool extendFile(const Folder& folder, std::string_view name, std::string_view bytes) {
  if (!folder.hasFile(name)) return false;
  std::ofstream file(folder.path(name), std::ios::binary | std::ios::app);
  file << bytes << std::flush;
  return file.good();
}

}  // namespace engine
