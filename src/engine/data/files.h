// Files by relative name below one of two roots, and preferences.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/containers.h"
#include "engine/loop/operation.h"

namespace engine {

struct FileEntry {
  std::string name;  // without its folder
  bool isFolder = false;
  uint64_t size = 0;
};

/// A folder whose content is reached by relative names ("a/b.json"). Absolute names, ".." and links that lead
/// out are refused. What fails is logged once with its path and answered with none or false. Plain data: a
/// copy may work on another thread.
class Folder {
 public:
  enum Access { ReadOnly, Writable };
  Folder() = default;
  explicit Folder(std::string path, Access access = Writable)
      : root_(std::move(path)), writable_(access == Writable) {}

  const std::string& root() const { return root_; }
  /// The whole path of a name, for libraries that open files themselves; empty when the name is refused.
  std::string path(std::string_view name) const;

  bool hasFile(std::string_view name) const;
  bool hasFolder(std::string_view name) const;
  /// Sorted by name; empty when there is no such folder. "" is the root itself.
  std::vector<FileEntry> list(std::string_view folder = "") const;

  /// None when the file is missing, which is no error.
  Opt<std::string> read(std::string_view name) const;
  /// Makes missing folders, writes beside the old file, then takes its place: nobody ever sees half a file.
  /// Only the user can read what is written.
  bool write(std::string_view name, std::string_view bytes) const;
  /// To another name, also below another root; replaces what is there.
  bool copy(std::string_view name, const Folder& target, std::string_view newName) const;
  bool createFolder(std::string_view name) const;
  /// Deletes a file or an empty folder; what is missing counts as deleted.
  bool remove(std::string_view name) const;
  bool clearReadOnly(std::string_view name) const;

  /// The same on a worker, with progress. Reading a missing file fails.
  Operation<std::string> readLater(std::string_view name) const;
  Operation<> writeLater(std::string_view name, std::string bytes) const;

 private:
  std::string allowed(std::string_view name, const char* deed) const;
  std::string allowedToWrite(std::string_view name, const char* deed) const;

  std::string root_;
  bool writable_ = false;
};

/// What the client writes. It survives updates.
const Folder& saved();
/// What the client was delivered with; read only.
const Folder& packaged();
void setFolders(std::string savedPath, std::string packagedPath);

}  // namespace engine
