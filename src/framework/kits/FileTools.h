#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

// Files of the storage folder, archives and packed data. Names are relative to that folder; one that leads
// out of it is refused.

namespace LumoSDK::Utils {

struct FileTools {
  static Opt<std::string> ReadFile(std::string_view name) { return saved().read(name); }
  static bool WriteFile(std::string_view name, std::string_view bytes) { return saved().write(name, bytes); }
  static bool IsFileExist(std::string_view name) { return saved().hasFile(name); }
  static uint32_t Crc32(std::string_view bytes) { return crc32(bytes); }

  static bool CreateStorageDirectory(std::string_view name) { return saved().createFolder(name); }
  /// Only an empty one.
  static bool DeleteStorageDirectory(std::string_view name) { return saved().remove(name); }
  /// With `compressed`, the bytes are LZMA data and are stored unpacked.
  static bool SaveStorageFileSync(std::string_view name, std::string_view bytes, bool compressed = false);

  /// Copies a folder with everything below it but ".meta" files; false when something is missing.
  static bool CopyDir(std::string_view from, std::string_view to) { return copyDir(saved(), from, to); }
  static Operation<> CopyDirLater(std::string from, std::string to);

  /// A record by its listed members, to be read by this client again.
  template <class T>
  static bool SerializeAndSave(std::string_view name, const Ref<T>& record) {
    return WriteFile(name, write(*record));
  }
  /// None when the file is missing or damaged.
  template <class T>
  static Ref<T> FileBinaryDeserialize(std::string_view name) {
    Ref<T> record;
    if (auto bytes = ReadFile(name))
      guard("FileTools", name, [&] { record = read<Ref<T>>(*bytes, ReadMode::Strict); });
    return record;
  }

 private:
  static bool copyDir(const Folder& folder, std::string_view from, std::string_view to);
};

/// Stand-alone LZMA data.
struct LzmaTools {
  static std::string CompressFileLZMA(std::string_view bytes, const LzmaOptions& options = {});
  /// Damaged data throws.
  static std::string DecompressStream(std::string_view packed);
};

}  // namespace LumoSDK::Utils

namespace Kiv::Game {

struct Unziper {
  /// Unpacks an archive below a folder; false, with a line in the log, when it is missing or damaged. Entries
  /// that would land outside of the folder are left out.
  static bool UnzipArchive(std::string_view archive, std::string_view folder);
  static Operation<> UnzipArchiveAsync(std::string archive, std::string folder);
};

struct Ziper {
  /// Packs what the folders hold, each from the archive's root on, without files of the given extensions
  /// (".png") and without ".meta" and ".manifest".
  static bool ZipArchive(const List<std::string>& folders, std::string_view archive,
                         const List<std::string>& skipExtensions = {});
};

}  // namespace Kiv::Game

struct GameUtility {
  /// Also reads a file that was marked read-only, and clears the mark. None when missing.
  static engine::Opt<std::string> SafeReadAllBytes(std::string_view name);
};
