/*
 * Reaches files through the storage folder, after `inStorage` has cut that folder off a whole
 * path. Reading and writing of records goes through ObjectExtentions, and packed input through
 * LzmaTools. Those helpers throw, so `guard` stands between them and the callers here, who get
 * false or none instead.
 */
#include "framework/for_scripts/FileTools.h"

#include "framework/for_scripts/DataExtentions.h"
#include "framework/for_scripts/LzmaTools.h"

namespace LumoSDK::Utils {

using Extentions::ObjectExtentions;

std::string_view FileTools::inStorage(std::string_view path) {
  // Joining with "" puts a slash at the end: for a root "/data/save", the path "/data/save/a"
  // becomes "a", but "/data/save2/a" stays whole. The result is a view into `path` and must not
  // outlive it.
  std::string folder = ObjectExtentions::Combine(saved().root(), "");
  return path.starts_with(folder) ? path.substr(folder.size()) : path;
}

bool FileTools::CopyDir(std::string_view sourcePath, std::string_view destinationPath) {
  std::string_view from = inStorage(sourcePath), to = inStorage(destinationPath);
  if (!saved().hasFolder(from)) return false;
  // Both sides end in a slash, so copying "a" to "a/b" or to "a" is refused, while "ab" is
  // allowed. The storage folder itself is an empty name, which every target starts with, so it
  // cannot be the source.
  if (ObjectExtentions::Combine(to, "").starts_with(ObjectExtentions::Combine(from, ""))) {
    logError(format("{0} cannot be copied into itself", from));
    return false;
  }
  bool complete = saved().createFolder(to);
  for (const FileEntry& entry : saved().list(from)) {
    if (entry.name.ends_with(".meta")) continue;
    std::string source = ObjectExtentions::Combine(from, entry.name);
    std::string target = ObjectExtentions::Combine(to, entry.name);
    // `&=` does not cut the evaluation short: after one entry fails the rest are still copied, and
    // only the answer turns false.
    complete &= entry.isFolder ? CopyDir(source, target) : saved().copy(source, saved(), target);
  }
  return complete;
}

Opt<std::string> FileTools::ReadStorageFileSync(std::string_view fileName, std::string_view dir) {
  return ReadFile(ObjectExtentions::Combine(dir, fileName));
}

bool FileTools::SaveStorageFileSync(std::string_view fileName, std::string_view data, bool compressed) {
  std::string plain;
  // Unpacked completely before the file is opened for writing, so damaged data leaves an existing
  // file as it was.
  if (compressed && !guard("FileTools", fileName, [&] { plain = LzmaTools::DecompressStream(data); }))
    return false;
  if (!WriteFile(fileName, compressed ? plain : data)) return false;
  logInfo(saved().path(inStorage(fileName)) + " save success!");
  return true;
}

bool FileTools::SaveStorageFileSync(
    std::string_view dir, std::string_view fileName, const std::string& data) {
  return SaveStorageFileSync(ObjectExtentions::Combine(dir, fileName), data);
}

std::string FileTools::CombinePersistentPath(std::string_view dir, std::string_view file) {
  return ObjectExtentions::Combine(format("{0}/{1}", saved().root(), dir), file);
}

bool FileTools::FileBinarySerialize(const Object& obj, std::string_view path) {
  return WriteFile(path, ObjectExtentions::Serialize(obj));
}

Ref<Object> FileTools::FileBinaryDeserialize(std::string_view path, const ClassInfo& type) {
  auto data = ReadFile(path);
  return data ? BinaryDeserialize(*data, type) : nullptr;
}

Ref<Object> FileTools::BinaryDeserialize(std::string_view data, const ClassInfo& type) {
  Ref<Object> record;
  // If Deserialize throws, the assignment never happens and `record` stays none.
  guard("FileTools", "BinaryDeserialize", [&] { record = ObjectExtentions::Deserialize(data, type); });
  return record;
}

}  // namespace LumoSDK::Utils

engine::Opt<std::string> GameUtility::SafeReadAllBytes(std::string_view inFile) {
  using namespace LumoSDK;
  // A missing file is an ordinary case and is answered without a log entry; only a file that
  // exists but cannot be read is logged below.
  if (inFile.empty() || !FileTools::IsFileExist(inFile)) return {};
  saved().clearReadOnly(FileTools::inStorage(inFile));
  auto bytes = FileTools::ReadFile(inFile);
  if (!bytes)
    logError(format("SafeReadAllBytes failed! path = {0} with err = {1}", inFile, "it cannot be read"));
  return bytes;
}
