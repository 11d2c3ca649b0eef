/*
 * Gives access to files by names relative to a root folder. Each Folder method first turns its
 * name into a path through pathWithin, which refuses names that lead outside, and then works on
 * that path. Writing goes through replaceFile, which fills a new file beside the old one and
 * renames it. The direct methods log failures and return false or nothing; readLater and
 * writeLater check the name at once, do the work in the background and report failures through the
 * Operation. The saved and packaged folders are shared by the whole program and set by setFolders.
 */
#include "engine/data/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/loop/workers.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr size_t Step = 1 << 20;
constexpr size_t flushedSize = 256 << 10;

struct Roots {
  Folder saved, packaged;
};
// Created on first use, so it is ready even when asked for during the start of the program.
Roots& roots() {
  static Roots roots;
  return roots;
}

/// What a link points to must exist within the root. Other parts of a path may be missing.
bool isSafeLink(const fs::path& link, const fs::path& root) {
  std::error_code error;
  // Both paths are resolved completely, since the root itself may lie behind a link. They are then
  // compared part by part, not as text, so /data/save2 does not count as being within /data/save.
  fs::path real = fs::canonical(link, error);
  fs::path realRoot = error ? fs::path() : fs::canonical(root, error);
  return !error &&
         std::mismatch(realRoot.begin(), realRoot.end(), real.begin(), real.end()).first == realRoot.end();
}

// An empty result means refusal. An empty name gives the root itself.
std::string pathWithin(const std::string& root, std::string_view name) {
  // An absolute part would replace the root when appended, and a zero byte would end the path
  // early in system calls.
  if (root.empty() || name.starts_with('/') || name.find('\0') != name.npos) return {};
  fs::path path(root);
  for (const fs::path& part : fs::path(name)) {
    // Refused wherever it stands, even where "a/../b" would stay inside.
    if (part == "..") return {};
    path /= part;
    std::error_code error;
    // Tested after each part, because a link in the middle of a path can lead out just as one at
    // its end can. A part that doesn't exist is no link and passes.
    if (fs::is_symlink(path, error) && !isSafeLink(path, root)) return {};
  }
  return path.string();
}

/// An open file that closes itself.
class File {
 public:
  // The mode counts only when the file is created: its owner alone may read and write it.
  // O_CLOEXEC keeps the handle from programs started later.
  File(const std::string& path, int flags) : handle_(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
  ~File() { close(); }
  File(const File&) = delete;
  explicit operator bool() const { return handle_ >= 0; }
  size_t size() const {
    struct stat info {};
    return ::fstat(handle_, &info) ? 0 : size_t(info.st_size);
  }
  bool isFolder() const {
    struct stat info {};
    return !::fstat(handle_, &info) && S_ISDIR(info.st_mode);
  }
  ssize_t read(char* to, size_t size) { return ::read(handle_, to, size); }
  bool write(std::string_view bytes) {
    while (!bytes.empty()) {
      // The system may take fewer bytes than offered or be interrupted by a signal, so the rest is
      // offered again until nothing is left.
      ssize_t written = ::write(handle_, bytes.data(), bytes.size());
      if (written < 0 && errno == EINTR) continue;
      if (written <= 0) return false;
      bytes.remove_prefix(size_t(written));
    }
    return true;
  }
  /// Waits until the bytes are on the disk, where files can be kept there.
  bool flush() { return ::fdatasync(handle_) == 0 || errno == EINVAL; }
  // The handle is given up before the call, so the destructor can't close it twice. The result
  // matters after writing, as some file systems report a failed write only here.
  bool close() { return handle_ < 0 || ::close(std::exchange(handle_, -1)) == 0; }

 private:
  int handle_;
};

/// What went wrong; empty when nothing did.
std::string readFile(const std::string& path, std::string& out, const ReportProgress& report) {
  File file(path, O_RDONLY);
  if (!file) return std::strerror(errno);
  // Opening a folder for reading succeeds, so it has to be told apart here to give a clear reason.
  if (file.isFolder()) return "it is a folder";
  size_t expected = file.size(), used = 0;
  while (true) {
    // The length is a hint only: the file may grow, and some special ones claim none.
    out.resize(std::max(used + 1, std::min(expected + 1, used + Step)));
    // The buffer has one byte more than expected, so the end shows without growing it: for a
    // 10-byte file the first read gets 10 of 11, the second gets 0.
    ssize_t got = file.read(out.data() + used, out.size() - used);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) return std::strerror(errno);
    if (got == 0) break;
    used += size_t(got);
    // A full buffer means that the length was too low. A file that claims 0 bytes is read with
    // buffers of 1, 3 and then 7 bytes. This also keeps the divisor below from being zero.
    if (used == out.size()) expected = std::max(expected, used * 2);
    if (report) report(std::min(1.0f, float(used) / float(expected)));
  }
  out.resize(used);
  return {};
}

// Readers find either the old content or the complete new one, because the name changes over in a
// single step. The new file lies in the same folder, since rename can't cross file systems.
std::string replaceFile(const std::string& path, std::string_view bytes, const ReportProgress& report) {
  static std::atomic<unsigned> count;
  std::error_code error;
  // An error is not examined here: if the folder is still missing, opening the file fails and
  // gives the reason.
  fs::create_directories(fs::path(path).parent_path(), error);
  // The process number and the counter keep writers of the same path apart, and O_EXCL refuses a
  // name that is already taken.
  std::string beside = path + ".new" + std::to_string(::getpid()) + "-" + std::to_string(++count);
  File file(beside, O_WRONLY | O_CREAT | O_EXCL);
  if (!file) return std::strerror(errno);
  bool good = true;
  for (size_t at = 0; good && at < bytes.size(); at += Step) {
    good = file.write(bytes.substr(at, Step));
    if (report) report(float(std::min(at + Step, bytes.size())) / float(bytes.size()));
  }
  // After a power cut the new name could else stand for an empty file. Large ones can be had again.
  if (good && bytes.size() <= flushedSize) good = file.flush();
  // The order counts: the file must be written and closed before it takes over the name. If a step
  // fails, the old file stays as it was.
  if (good && file.close() && !::rename(beside.c_str(), path.c_str())) return {};
  // Read before unlink, which could overwrite errno.
  std::string why = std::strerror(errno);
  ::unlink(beside.c_str());
  return why;
}

// Passes success through and logs the rest, so it can end a condition. Some callers use it only to
// write the log entry.
bool succeeded(std::string_view why, const char* deed, std::string_view path) {
  if (!why.empty())
    logError("cannot " + std::string(deed) + " " + std::string(path) + ": " + std::string(why));
  return why.empty();
}
bool succeeded(const std::error_code& error, const char* deed, std::string_view path) {
  return succeeded(error ? error.message() : std::string(), deed, path);
}

}  // namespace

std::string Folder::path(std::string_view name) const { return pathWithin(root_, name); }

// Like path(), but a refusal is logged; the has... methods use path() and stay silent.
std::string Folder::allowed(std::string_view name, const char* deed) const {
  std::string path = this->path(name);
  if (path.empty()) succeeded("it lies outside of its folder", deed, name);
  return path;
}

std::string Folder::allowedToWrite(std::string_view name, const char* deed) const {
  if (writable_) return allowed(name, deed);
  succeeded("its folder is read only", deed, name);
  return {};
}

bool Folder::hasFile(std::string_view name) const {
  std::error_code error;
  std::string path = this->path(name);
  return !path.empty() && fs::is_regular_file(path, error);
}

bool Folder::hasFolder(std::string_view name) const {
  std::error_code error;
  std::string path = this->path(name);
  return !path.empty() && fs::is_directory(path, error);
}

std::vector<FileEntry> Folder::list(std::string_view folder) const {
  std::vector<FileEntry> entries;
  std::error_code error;
  std::string path = allowed(folder, "list");
  if (path.empty()) return entries;
  for (fs::directory_iterator at(path, error), end; !error && at != end; at.increment(error)) {
    // Kept apart from error, so one entry that can't be examined is listed with size 0 instead of
    // ending the list.
    std::error_code unknown;
    bool isFolder = at->is_directory(unknown);
    uint64_t size = isFolder ? 0 : at->file_size(unknown);
    entries.push_back({at->path().filename().string(), isFolder, unknown ? 0 : size});
  }
  // The system returns entries in no particular order.
  std::ranges::sort(entries, {}, &FileEntry::name);
  return entries;
}

Opt<std::string> Folder::read(std::string_view name) const {
  std::string path = allowed(name, "read"), bytes;
  std::error_code error;
  // A missing file gives no value and no log entry, so callers can simply try; other failures are
  // logged.
  if (path.empty() || !fs::exists(path, error)) return {};
  if (!succeeded(readFile(path, bytes, nullptr), "read", path)) return {};
  return bytes;
}

bool Folder::write(std::string_view name, std::string_view bytes) const {
  std::string path = allowedToWrite(name, "write");
  return !path.empty() && succeeded(replaceFile(path, bytes, nullptr), "write", path);
}

bool Folder::copy(std::string_view name, const Folder& target, std::string_view newName) const {
  auto bytes = read(name);
  // read() is silent about a missing file, but for a copy it is a failure and gets logged here.
  if (!bytes && !hasFile(name)) succeeded("no such file", "copy", name);
  return bytes && target.write(newName, *bytes);
}

bool Folder::createFolder(std::string_view name) const {
  std::string path = allowedToWrite(name, "create");
  std::error_code error;
  // Creates missing parents too, and a folder that already exists counts as success.
  if (!path.empty()) fs::create_directories(path, error);
  return !path.empty() && succeeded(error, "create", path);
}

bool Folder::remove(std::string_view name) const {
  std::string path = allowedToWrite(name, "delete");
  std::error_code error;
  // Deletes a file or an empty folder. If nothing is there, no error is set and the result is
  // true.
  if (!path.empty()) fs::remove(path, error);
  return !path.empty() && succeeded(error, "delete", path);
}

bool Folder::clearReadOnly(std::string_view name) const {
  std::string path = allowedToWrite(name, "change");
  std::error_code error;
  if (!path.empty()) fs::permissions(path, fs::perms::owner_write, fs::perm_options::add, error);
  return !path.empty() && succeeded(error, "change", path);
}

Operation<std::string> Folder::readLater(std::string_view name) const {
  std::string path = allowed(name, "read");
  if (path.empty()) return Operation<std::string>::failed(std::string(name) + " lies outside of its folder");
  // The job keeps its own copy of the path, so it doesn't depend on this Folder or on name. Unlike
  // read(), it treats a missing file as a failure.
  return background([path](const ReportProgress& report) {
    std::string bytes;
    if (std::string why = readFile(path, bytes, report); !why.empty())
      throw Failure("cannot read " + path + ": " + why);
    return bytes;
  });
}

Operation<> Folder::writeLater(std::string_view name, std::string bytes) const {
  std::string path = allowedToWrite(name, "write");
  if (path.empty()) return Operation<>::failed("cannot write " + std::string(name));
  // The bytes move into the job, so the caller needn't keep them.
  return background([path, bytes = std::move(bytes)](const ReportProgress& report) {
    if (std::string why = replaceFile(path, bytes, report); !why.empty())
      throw Failure("cannot write " + path + ": " + why);
  });
}

const Folder& saved() { return roots().saved; }
const Folder& packaged() { return roots().packaged; }
void setFolders(std::string savedPath, std::string packagedPath) {
  // Assigns to the existing objects, so references obtained earlier from saved() and packaged()
  // see the new folders. The packaged one is read only, which makes allowedToWrite refuse changes
  // to it.
  roots() = {Folder(std::move(savedPath)), Folder(std::move(packagedPath), Folder::ReadOnly)};
}

}  // namespace engine
