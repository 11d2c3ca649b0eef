/*
 * Unpacks zip archives into storage folders and packs folders into archives. Both ways of
 * unpacking share unpack, which throws on failure: the direct call turns that into its result, the
 * other runs it on a worker while report passes progress on from frame to frame. Packing walks the
 * folders, collects all parts in memory and writes the file only when packZip has succeeded.
 */
#include "framework/for_scripts/Archives.h"

#include "engine/core/class_tables.h"
#include "framework/for_scripts/FileTools.h"

ENGINE_CLASS(Kiv::Game::Unziper, (engine::Object), ())

namespace Kiv::Game {

namespace {

/// By the first bytes of an entry, or of an archive without any. No path begins with them.
bool isArchive(std::string_view bytes) { return bytes.starts_with("PK\3\4") || bytes.starts_with("PK\5\6"); }

/// Runs on any thread.
void unpack(const std::string& from, std::string_view folder, const ReportProgress& tell = {}) {
  auto bytes = isArchive(from) ? Opt<std::string>(from) : FileTools::ReadFile(from);
  if (!bytes) throw Failure(from + " is missing");
  // Made only after the bytes are there, so a missing archive leaves no new folder behind.
  if (!saved().createFolder(folder)) throw Failure(format("{0} cannot be made", folder));
  Unpacked unpacked = unpackZip(std::move(*bytes), saved().path(folder), ZipLimit, tell);
  if (!unpacked) throw Failure(unpacked.error);
}

Task<> report(Operation<> unpacking, Action<> complete, Action<float> progress) {
  // Only growth is told: shares of 0, 0.4, 0.4 and 0.7 in four frames give 0.4 and 0.7, and
  // success adds a last 1.
  for (float told = 0; !unpacking.done(); co_await nextFrame())
    if (unpacking.progress() > told) progress(told = unpacking.progress());
  if (!unpacking.succeeded()) co_return;
  progress(1);
  complete();
}

// Refers to the caller's list of extensions, which must outlive it.
struct Packing {
  const List<std::string>& skipped;
  std::vector<ZipPart> parts;

  static std::string extension(const std::string& name) {
    size_t dot = name.rfind('.');
    // The dot is included: "a.tar.gz" gives ".gz", and a name without a dot gives an empty string.
    return dot == name.npos ? std::string() : name.substr(dot);
  }

  void add(const std::string& folder, const std::string& prefix) {
    for (const FileEntry& entry : saved().list(folder)) {
      std::string kind = extension(entry.name), path = folder + "/" + entry.name;
      if (kind == ".meta" || kind == ".manifest" || skipped.contains(kind)) continue;
      if (entry.isFolder)
        add(path, prefix + entry.name.substr(0, entry.name.size() - kind.size()) + "/");
      else if (auto bytes = saved().read(path))
        parts.push_back({prefix + entry.name, std::move(*bytes)});
    }
  }
};

}  // namespace

bool Unziper::UnzipArchive(const std::string& from, std::string_view output) {
  return guard(this, "UnzipArchive", [&] { unpack(from, FileTools::inStorage(output)); });
}

Operation<> Unziper::UnzipArchiveAsync(
    std::string from, std::string_view output, Action<> complete, Action<float> progress) {
  // Copied because output is only a view and the worker may run after the caller's text is gone.
  std::string folder(FileTools::inStorage(output));
  auto unpacking = background([from = std::move(from), folder](const ReportProgress& tell) {
    unpack(from, folder, tell);
  });
  // waiting_ holds the reporting, not the unpacking, so stopping it silences the callbacks.
  waiting_ = start(report(unpacking, std::move(complete), std::move(progress)), Keep{this});
  return unpacking;
}

bool Ziper::ZipArchive(const List<std::string>& fromDirectorys, std::string_view outputFile,
                       const List<std::string>& skipExtentions) {
  Packing packing{skipExtentions, {}};
  for (const std::string& folder : fromDirectorys) packing.add(std::string(FileTools::inStorage(folder)), "");
  Decoded packed = packZip(packing.parts);
  return packed && FileTools::WriteFile(outputFile, packed.bytes);
}

bool Ziper::ZipArchive(
    const std::string& fromDirectory, std::string_view outputFile, const List<std::string>& skipExtentions) {
  return ZipArchive(List<std::string>{fromDirectory}, outputFile, skipExtentions);
}

}  // namespace Kiv::Game
