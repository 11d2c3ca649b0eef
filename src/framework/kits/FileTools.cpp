/*
 * Copies folders, unpacks LZMA data and moves files into and out of zip archives, all by names
 * within the storage folder. The direct calls mostly answer with a bool, while the background ones
 * throw a `Failure` from their task. Both kinds share one worker, `copyDir` or `unpack`, which
 * gets the folder as an argument.
 */
#include "framework/kits/FileTools.h"

namespace LumoSDK::Utils {

namespace {

std::string joined(std::string_view folder, std::string_view name) {
  return folder.empty() ? std::string(name) : std::string(folder) + "/" + std::string(name);
}

}  // namespace

bool FileTools::SaveStorageFileSync(std::string_view name, std::string_view bytes, bool compressed) {
  // Plain bytes are wrapped with an empty error so that one path serves both cases. Unpacking
  // comes before writing, so damaged data leaves an existing file as it was.
  Decoded plain = compressed ? lzmaUnpack(bytes) : Decoded{std::string(bytes), {}};
  if (!plain) logError(std::string(name) + " cannot be unpacked: " + plain.error);
  if (!plain || !WriteFile(name, plain.bytes)) return false;
  logInfo(saved().path(name) + " save success!");
  return true;
}

bool FileTools::copyDir(const Folder& folder, std::string_view from, std::string_view to) {
  // The source is checked first, so a missing one does not leave an empty target folder behind.
  if (!folder.hasFolder(from) || !folder.createFolder(to)) return false;
  bool complete = true;
  for (const FileEntry& entry : folder.list(from)) {
    if (entry.name.ends_with(".meta")) continue;
    std::string source = joined(from, entry.name), target = joined(to, entry.name);
    // `&=` always evaluates its right side, so after one failure the remaining entries are still
    // copied and only the answer turns false.
    complete &= entry.isFolder ? copyDir(folder, source, target) : folder.copy(source, folder, target);
  }
  return complete;
}

Operation<> FileTools::CopyDirLater(std::string from, std::string to) {
  // `saved()` is called here, before the work is handed over, and the task keeps its own copy of
  // the result and of both names.
  return background([folder = saved(), from, to] {
    if (!copyDir(folder, from, to)) throw Failure("not everything could be copied from " + from);
  });
}

std::string LzmaTools::CompressFileLZMA(std::string_view bytes, const LzmaOptions& options) {
  Decoded packed = lzmaPack(bytes, options);
  if (!packed) throw Failure(packed.error);
  return packed.bytes;
}

std::string LzmaTools::DecompressStream(std::string_view packed) {
  Decoded plain = lzmaUnpack(packed);
  if (!plain) throw Failure(plain.error);
  return plain.bytes;
}

}  // namespace LumoSDK::Utils

namespace Kiv::Game {

namespace {

/// Runs on any thread; answers what went wrong.
std::string unpack(const Folder& storage, const std::string& archive, const std::string& folder) {
  // An empty answer means success, which lets one caller log the text and the other throw it.
  auto bytes = storage.read(archive);
  if (!bytes) return archive + " is missing";
  if (!storage.createFolder(folder)) return folder + " cannot be made";
  Unpacked unpacked = unpackZip(std::move(*bytes), storage.path(folder));
  return unpacked ? std::string() : archive + ": " + unpacked.error;
}

struct Packing {
  const List<std::string>& skipped;
  std::vector<ZipPart> parts;

  static std::string extension(const std::string& name) {
    // The dot stays, as the skip list expects: "a.tar.gz" gives ".gz", "readme" gives an empty
    // text and ".meta" gives itself.
    size_t dot = name.rfind('.');
    return dot == name.npos ? std::string() : name.substr(dot);
  }

  void add(const std::string& folder, const std::string& prefix) {
    for (const FileEntry& entry : saved().list(folder)) {
      std::string kind = extension(entry.name), path = folder + "/" + entry.name;
      // Tested before files and folders part ways, so a folder named "old.png" is left out with
      // all its content when ".png" is skipped.
      if (kind == ".meta" || kind == ".manifest" || skipped.contains(kind)) continue;
      if (entry.isFolder)
        add(path, prefix + entry.name.substr(0, entry.name.size() - kind.size()) + "/");
      else if (auto bytes = saved().read(path))
        parts.push_back({prefix + entry.name, std::move(*bytes)});
    }
  }
};

}  // namespace

bool Unziper::UnzipArchive(std::string_view archive, std::string_view folder) {
  std::string error = unpack(saved(), std::string(archive), std::string(folder));
  if (!error.empty()) logError(error);
  return error.empty();
}

Operation<> Unziper::UnzipArchiveAsync(std::string archive, std::string folder) {
  return background([storage = saved(), archive, folder] {
    std::string error = unpack(storage, archive, folder);
    if (!error.empty()) throw Failure(error);
  });
}

bool Ziper::ZipArchive(
    const List<std::string>& folders, std::string_view archive, const List<std::string>& skipExtensions) {
  Packing packing{skipExtensions, {}};
  for (const std::string& folder : folders) packing.add(folder, "");
  // All parts are in memory and packed before anything is written, so a failed packing does not
  // touch an earlier archive.
  Decoded packed = packZip(packing.parts);
  return packed && saved().write(archive, packed.bytes);
}

}  // namespace Kiv::Game

engine::Opt<std::string> GameUtility::SafeReadAllBytes(std::string_view name) {
  using namespace engine;
  if (name.empty() || !saved().hasFile(name)) return {};
  saved().clearReadOnly(name);
  return saved().read(name);
}
