#include "engine/data/zip.h"

#include <zip.h>

#include <algorithm>
#include <filesystem>

#include "engine/data/files.h"

namespace engine {
namespace {

std::string textOf(zip_error_t& error) {
  std::string text = zip_error_strerror(&error);
  zip_error_fini(&error);
  return text;
}

}  // namespace

struct ZipReader::Archive {
  std::string bytes;
  zip_t* zip = nullptr;
  ~Archive() {
    if (zip) zip_discard(zip);
  }
};

ZipReader::ZipReader(std::string archive) : archive_(std::make_unique<Archive>()) {
  archive_->bytes = std::move(archive);
  constexpr size_t Smallest = 22;  // the end record alone; the library takes an empty file for an archive
  if (archive_->bytes.size() < Smallest) {
    error_ = "not a zip archive";
    return;
  }
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* source = zip_source_buffer_create(archive_->bytes.data(), archive_->bytes.size(), 0, &error);
  if (source) archive_->zip = zip_open_from_source(source, ZIP_RDONLY, &error);
  if (!archive_->zip) {
    if (source) zip_source_free(source);
    error_ = "damaged zip archive: " + textOf(error);
    return;
  }
  zip_error_fini(&error);
  for (zip_int64_t i = 0; i < zip_get_num_entries(archive_->zip, 0); ++i) {
    zip_stat_t stat;
    zip_stat_init(&stat);
    ZipEntry& entry = entries_.emplace_back();
    if (zip_stat_index(archive_->zip, zip_uint64_t(i), 0, &stat) || !(stat.valid & ZIP_STAT_NAME)) continue;
    entry.name = stat.name;
    entry.size = stat.valid & ZIP_STAT_SIZE ? stat.size : 0;
    entry.isFolder = entry.name.ends_with('/') || entry.name.ends_with('\\');
  }
}

ZipReader::~ZipReader() = default;
ZipReader::ZipReader(ZipReader&&) noexcept = default;

Decoded ZipReader::read(size_t entry, size_t limit) const {
  if (entry >= entries_.size()) return undecodable("no such zip entry");
  const std::string& name = entries_[entry].name;
  zip_file_t* file = zip_fopen_index(archive_->zip, entry, 0);
  if (!file) return undecodable(name + ": " + zip_strerror(archive_->zip));
  std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> closer(file, zip_fclose);

  // The claimed size is only a hint for the first piece: the output grows with what really comes.
  Decoded out;
  size_t used = 0, piece = std::clamp<size_t>(entries_[entry].size + 1, 1024, 1 << 20);
  while (true) {
    out.bytes.resize(std::min(used + std::max(piece, used), limit + 1));
    zip_int64_t got = zip_fread(file, out.bytes.data() + used, out.bytes.size() - used);
    if (got < 0) return undecodable(name + ": " + zip_file_strerror(file));
    if (got == 0) break;
    used += size_t(got);
    if (used > limit) return undecodable(name + " unpacks to more than " + std::to_string(limit) + " bytes");
  }
  out.bytes.resize(used);
  return out;
}

std::string unpackName(std::string_view entry) {
  std::string name(entry);
  std::replace(name.begin(), name.end(), '\\', '/');
  std::string clean = std::filesystem::path(name).lexically_normal().string();
  bool leaves = clean.starts_with('/') || clean == ".." || clean.starts_with("../");
  return leaves || clean == "." ? std::string() : clean;
}

Unpacked unpackZip(
    std::string archive, const std::string& folder, size_t limit, const std::function<void(float)>& report) {
  Unpacked done;
  ZipReader zip(std::move(archive));
  if (!zip) {
    done.error = zip.error();
    return done;
  }
  Folder target(folder);
  target.createFolder("");
  for (size_t i = 0; i < zip.entries().size(); ++i) {
    if (report) report(float(i) / float(zip.entries().size()));
    const ZipEntry& entry = zip.entries()[i];
    std::string name = unpackName(entry.name);
    if (name.empty() || target.path(name).empty()) {
      done.refused.push_back(entry.name);
      continue;
    }
    if (entry.isFolder) {
      if (target.createFolder(name)) continue;
      done.error = "cannot create folder " + name;
      return done;
    }
    Decoded content = zip.read(i, limit);
    if (content && !target.write(name, content.bytes)) content.error = "cannot write " + name;
    if (!content) {
      done.error = content.error;
      return done;
    }
    limit -= content.bytes.size();
    ++done.files;
  }
  return done;
}

Decoded packZip(const std::vector<ZipPart>& parts) {
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, &error);
  zip_t* zip = target ? zip_open_from_source(target, ZIP_CREATE | ZIP_TRUNCATE, &error) : nullptr;
  if (!zip) {
    if (target) zip_source_free(target);
    return undecodable("cannot create a zip archive: " + textOf(error));
  }
  zip_error_fini(&error);
  zip_source_keep(target);  // survives the closing, which writes into it
  std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> keeper(target, zip_source_free);

  for (const ZipPart& part : parts) {
    zip_source_t* source = zip_source_buffer(zip, part.bytes.data(), part.bytes.size(), 0);
    if (source && zip_file_add(zip, part.name.c_str(), source, ZIP_FL_ENC_UTF_8 | ZIP_FL_OVERWRITE) >= 0)
      continue;
    Decoded failed = undecodable(part.name + ": " + zip_strerror(zip));
    if (source) zip_source_free(source);
    zip_discard(zip);
    return failed;
  }
  if (zip_close(zip)) {
    Decoded failed = undecodable(std::string("cannot write the zip archive: ") + zip_strerror(zip));
    zip_discard(zip);
    return failed;
  }

  Decoded out;
  zip_stat_t stat;
  zip_stat_init(&stat);
  // An archive without entries leaves nothing in the buffer; this is its whole form.
  if (zip_source_stat(target, &stat) || !(stat.valid & ZIP_STAT_SIZE) || !stat.size) {
    out.bytes = std::string("PK\5\6", 4) + std::string(18, '\0');
    return out;
  }
  out.bytes.resize(stat.size);
  zip_source_open(target);
  zip_source_read(target, out.bytes.data(), out.bytes.size());
  zip_source_close(target);
  return out;
}

}  // namespace engine
