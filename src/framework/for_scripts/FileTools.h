#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

namespace LumoSDK::Utils {

/// Files of the storage folder. A path is relative to that folder, or a whole one inside it; one that leads
/// out is refused. What fails is logged, and answered with none or false.
struct FileTools {
  static Opt<std::string> ReadFile(std::string_view path) { return saved().read(inStorage(path)); }
  static bool WriteFile(std::string_view path, std::string_view data) {
    return saved().write(inStorage(path), data);
  }
  static bool IsFileExist(std::string_view file) { return saved().hasFile(inStorage(file)); }
  /// Copies a folder with everything below it but ".meta" files. Any thread may call it.
  static bool CopyDir(std::string_view sourcePath, std::string_view destinationPath);
  static uint32_t Crc32(std::string_view data) { return crc32(data); }

  static bool IsStorageFileExist(std::string_view fileName) { return IsFileExist(fileName); }
  static Opt<std::string> ReadStorageFileSync(std::string_view fileName, std::string_view dir = {});
  /// With `compressed`, the bytes are LZMA data and are stored unpacked.
  static bool SaveStorageFileSync(std::string_view fileName, std::string_view data, bool compressed = false);
  static bool SaveStorageFileSync(std::string_view dir, std::string_view fileName, const std::string& data);
  static bool CreateStorageDirectory(std::string_view dirName) {
    return saved().createFolder(inStorage(dirName));
  }
  /// Only an empty one.
  static bool DeleteStorageDirectory(std::string_view dirName) {
    return !IsFileExist(dirName) && saved().remove(inStorage(dirName));
  }

  static std::string CombinePersistentPath(std::string_view dir, std::string_view file);
  /// Always empty: packaged content is reached by address, never by path.
  static std::string CombineResourcePath(std::string_view dir, std::string_view file) { return {}; }

  /// Records by their listed members, to be read by this client again.
  static bool FileBinarySerialize(const Object& obj, std::string_view path);
  static bool SerializeAndSave(std::string_view fileName, const Object& obj) {
    return FileBinarySerialize(obj, fileName);
  }
  /// None when it is missing, damaged or of another class.
  static Ref<Object> FileBinaryDeserialize(std::string_view path, const ClassInfo& type);
  static Ref<Object> BinaryDeserialize(std::string_view data, const ClassInfo& type);

  /// A path as the storage folder names it.
  static std::string_view inStorage(std::string_view path);
};

}  // namespace LumoSDK::Utils

struct GameUtility {
  /// Also reads a file that was marked read-only, and clears the mark. None when missing.
  static engine::Opt<std::string> SafeReadAllBytes(std::string_view inFile);
};
