#pragma once
#include "framework/IPoolable.h"
#include "framework/Prelude.h"

// Zip archives among the files of FileTools.

namespace Kiv::Game {

/// Unpacks an archive, given by its path or its bytes, below a folder. Entries that would land outside of the
/// folder are left out.
class Unziper : public IPoolable {
 public:
  /// False, with a line in the log, when it is missing or damaged.
  bool UnzipArchive(const std::string& from, std::string_view output);
  /// On a worker; `progress` hears, once a frame, what share of the entries is written. After a failure
  /// `complete` stays away, and the operation says why.
  Operation<> UnzipArchiveAsync(
      std::string from, std::string_view output, Action<> complete = {}, Action<float> progress = {});

  /// No callback comes any more.
  void Dispose() { waiting_.stop(); }
  void ResetAndClear() override { Dispose(); }

 private:
  TaskHandle waiting_;
};

/// Packs what folders hold, each from the archive's root on, without files of the given extensions (".png")
/// and without ".meta" and ".manifest".
struct Ziper {
  static bool ZipArchive(const List<std::string>& fromDirectorys, std::string_view outputFile,
                         const List<std::string>& skipExtentions = {});
  static bool ZipArchive(const std::string& fromDirectory, std::string_view outputFile,
                         const List<std::string>& skipExtentions = {});
};

}  // namespace Kiv::Game
