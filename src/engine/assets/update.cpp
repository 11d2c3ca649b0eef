// The remote side of the catalogue: newer content, fetched by digest and checked before use.
#include "engine/assets/catalogue_file.h"
#include "engine/core/log.h"
#include "engine/data/codec.h"
#include "engine/data/json.h"
#include "engine/data/own_files.h"
#include "engine/loop/task.h"
#include "engine/loop/workers.h"
#include "engine/net/http.h"

namespace engine {

/// "index.json", with the signature that came with it.
struct ContentIndex {
  std::string text, signature;
  int64_t serial = 0;                     // rises with every index that is given out
  Map<std::string, std::string> digests;  // of each catalogue by its name
};

namespace {

constexpr const char* keptIndexFile = "index";  // signature and text in one, so that they change together
// In bytes: 64 KiB, 16 MiB and 1 GiB; the last is for entries that give no size.
constexpr int64_t indexLimit = 64 << 10, catalogueLimit = 16 << 20, unknownSizeLimit = 1 << 30;

/// Throws unless the index is genuine and whole.
ContentIndex readIndex(const ContentSources& sources, const std::string& text, const std::string& signature) {
  // The check takes the raw bytes and comes before parsing, so a refused index never reaches the
  // parser.
  if (sources.genuine && !sources.genuine(text, signature)) throw Failure("the content index is not genuine");
  auto json = parseJson(text);
  if (!json) throw Failure("the content index is damaged: " + json.error);
  ContentIndex index{text, signature};
  if (auto serial = find(json.value, "serial")) index.serial = serial->as_int64();
  for (const auto& [name, digest] : member(json.value, "catalogues").as_object()) {
    std::string_view plain(name);
    // The name becomes part of a path in fetchCatalogue, so separators and dots are refused:
    // "base" passes, "../base" does not.
    if (plain.empty() || plain.find_first_of("/\\.") != plain.npos)
      throw Failure("the content index names \"" + std::string(plain) + "\"");
    index.digests.set(plain, textOf(digest));
  }
  return index;
}

/// The index of the last update. An empty one when there is none that can be trusted: anybody may write
/// there.
ContentIndex keptIndex(const ContentSources& sources) {
  auto kept = sources.cache.root().empty() ? Opt<std::string>() : readUpTo(sources.cache, keptIndexFile);
  if (!kept) return {};
  try {
    // The file holds the signature's length, a line break, the signature and the text. For "3", a
    // break and "abc{}", the break is at 1, the signature is the 3 characters from 2 and the text
    // starts at 5. What does not begin with a number makes std::stoul throw, and the catch answers
    // an empty index.
    size_t line = kept->find('\n'), size = std::stoul(*kept);
    return readIndex(sources, kept->substr(line + 1 + size), kept->substr(line + 1, size));
  } catch (const std::exception& failure) {
    logWarning(std::string("downloaded content is set aside: ") + failure.what());
    return {};
  }
}

bool keepIndex(const Folder& cache, const ContentIndex& index) {
  return replaceFile(
      cache, keptIndexFile, std::to_string(index.signature.size()) + "\n" + index.signature + index.text);
}

/// By digest, so that a new one does not replace the one that the kept index names.
std::string cachedCatalogue(const std::string& digest) { return "catalogues/" + digest + ".json"; }

// The hash is taken anew on each read, so a file that was cut short or altered counts as absent
// and fetchCatalogue gets it again.
Opt<std::string> keptCatalogue(const Folder& cache, const std::string& digest) {
  auto text = readUpTo(cache, cachedCatalogue(digest), catalogueLimit);
  return text && sha256(*text) == digest ? text : Opt<std::string>();
}

void removeAllBut(const Folder& cache, const std::string& folder, const Set<std::string>& wanted) {
  for (const FileEntry& file : cache.list(folder))
    if (!wanted.has(folder + "/" + file.name)) cache.remove(folder + "/" + file.name);
}

/// Runs a task whose failure becomes that of the operation.
template <class T, class F>
Operation<T> operate(Catalogue* owner, F run) {
  Maker<T> maker;
  start(
      [maker, run]() mutable -> Task<> {
        std::string error;
        try {
          maker.finish(co_await run(maker));
          co_return;
        } catch (const std::exception& failure) {
          error = failure.what();
        }
        logError(error);
        maker.fail(error);
      },
      EndWith{owner});
  return maker.operation();
}

}  // namespace

Task<std::string> Catalogue::fetch(std::string file, int64_t sizeLimit, double patience) {
  if (sources_.remote.empty()) throw Failure(file + " is nowhere to be had");
  if (sources_.remote.find("://") == std::string::npos) {
    auto bytes = co_await Folder(sources_.remote, Folder::ReadOnly).readLater(file);
    if (!bytes) throw Failure("the content folder has no " + file);
    co_return *bytes;
  }
  std::string url = sources_.remote + "/";
  // Slashes stay separators, the rest is encoded byte by byte: "a b/c" becomes "a%20b/c".
  for (char c : file) url += c == '/' ? "/" : c == ' ' ? "%20" : percentEncode(std::string_view(&c, 1));
  auto answer = co_await send({.url = url, .silenceLimit = patience, .sizeLimit = uint64_t(sizeLimit)});
  if (!answer->good())
    throw Failure("cannot fetch " + file + ": " +
                  (answer->status ? "status " + std::to_string(answer->status) : answer->error));
  co_return std::move(answer->body);
}

// Takes the downloaded content whole or not at all: every catalogue is checked before the first is
// read, so a gap in one leaves all of them aside instead of giving a mixture.
void Catalogue::readDownloaded() {
  ContentIndex index = keptIndex(sources_);
  if (index.serial < packagedSerial_) return;  // this client brought newer content along
  for (const auto& [name, digest] : index.digests)
    if (!isWhole(digest)) return logWarning("downloaded content is set aside: " + name + " is not whole");
  for (const auto& [name, digest] : index.digests) readCatalogue(*keptCatalogue(sources_.cache, digest), {});
}

/// Whether a catalogue is here with all its files.
bool Catalogue::isWhole(const std::string& digest) {
  auto text = keptCatalogue(sources_.cache, digest);
  bool whole = false;
  // Only a catalogue that parses and misses nothing turns this true, so a failure within guard
  // leaves it false.
  if (text) guard(this, digest, [&] { whole = missing(*parsed(*text)).empty(); });
  return whole;
}

List<Ref<CatalogueEntry>> Catalogue::missing(const CatalogueFile& catalogue) const {
  return catalogue.entries.where([this](const Ref<CatalogueEntry>& entry) { return !place(*entry); });
}

/// An old index is genuine too, but whoever serves one must not bring back what was mended or withdrawn
/// since: the kept one is answered in its place.
Task<ContentIndex> Catalogue::fetchIndex() {
  constexpr double patience = 8;  // every start waits for it
  std::string text = co_await fetch("index.json", indexLimit, patience), signature;
  if (sources_.genuine) signature = co_await fetch("index.json.sig", indexLimit, patience);
  ContentIndex offered = readIndex(sources_, text, signature), kept = keptIndex(sources_);
  // Equal serials pass, so files missing under the current index can be fetched again. With 7 kept
  // and 9 packaged, an offered 8 is refused and the kept 7 is answered.
  if (offered.serial >= std::max(kept.serial, packagedSerial_)) co_return offered;
  logWarning("the content on offer is older than what is here");
  co_return kept;
}

Operation<List<std::string>> Catalogue::checkUpdate() {
  return operate<List<std::string>>(this, [this](auto) -> Task<List<std::string>> {
    List<std::string> changed;
    if (sources_.remote.empty()) co_return changed;
    ContentIndex index = co_await fetchIndex(), kept = keptIndex(sources_);
    for (const auto& [name, digest] : index.digests) {
      // A new serial marks even catalogues with unchanged digests, so an update is called for and
      // stores the new index; it skips those that are whole.
      bool same = index.serial == kept.serial && kept.digests.orElse(name, {}) == digest;
      if (!same || !isWhole(digest)) changed.add(name);
    }
    for (const auto& [name, digest] : kept.digests)
      if (!index.digests.has(name)) changed.add(name);
    co_return changed;
  });
}

// Nothing in use is replaced while fetching: files and catalogues go under their digests beside
// the old ones, and keepIndex is the step that switches. A failure before it leaves the old index
// in force, with what has come so far left in the cache for the next try.
Operation<Map<std::string, List<std::string>>> Catalogue::update() {
  using Changed = Map<std::string, List<std::string>>;
  return operate<Changed>(this, [this](Maker<Changed> maker) -> Task<Changed> {
    ContentIndex index = co_await fetchIndex();
    Changed changed;
    Set<std::string> wanted;
    List<Ref<CatalogueEntry>> coming;
    for (const auto& [name, digest] : index.digests) {
      // Noted before the skip below, so that the clean-up also spares catalogues that needed no
      // fetching.
      wanted.add(cachedCatalogue(digest));
      if (isWhole(digest)) continue;
      auto catalogue = co_await fetchCatalogue(name, digest);
      for (const auto& entry : catalogue->entries) changed.ensure(name).add(entry->address);
      coming.addAll(missing(*catalogue));
    }
    int64_t size = 0, done = 0;
    // A shared file counts once for each address, here and in `done`, so the progress still ends
    // at the total.
    for (const auto& entry : coming) size += entry->size;
    for (const auto& entry : coming) {
      if (!place(*entry)) co_await fetchEntry(entry);  // two addresses may share a file
      maker.progress(ratio(done += entry->size, size));
    }
    // The text is empty when fetchIndex refused an offer while nothing was kept; there is no index
    // to store then.
    if (!index.text.empty() && !keepIndex(sources_.cache, index))
      throw Failure("no room for the content index");
    // Comes before the clean-up, which reads entries_ and must find the new content there, not the
    // files of the previous one.
    initialise(sources_);
    for (const auto& [address, entry] : entries_) wanted.add("files/" + entry->digest);
    // An address in two catalogues has one place in entries_. Were the file of the hidden entry
    // removed, its catalogue would no longer be whole and readDownloaded would set all of them
    // aside.
    for (const auto& [name, digest] : index.digests)  // also what another catalogue stands before
      if (auto text = keptCatalogue(sources_.cache, digest))
        for (const auto& entry : parsed(*text)->entries) wanted.add("files/" + entry->digest);
    removeAllBut(sources_.cache, "catalogues", wanted);
    removeAllBut(sources_.cache, "files", wanted);
    co_return changed;
  });
}

Task<Ref<CatalogueFile>> Catalogue::fetchCatalogue(std::string name, std::string digest) {
  if (auto kept = keptCatalogue(sources_.cache, digest)) co_return parsed(*kept);
  std::string text = co_await fetch(name + ".json", catalogueLimit);
  if (sha256(text) != digest) throw Failure("the catalogue " + name + " arrived damaged");
  // Parsed before it is stored, so a text that cannot be read does not get into the cache.
  auto catalogue = parsed(text);
  if (!replaceFile(sources_.cache, cachedCatalogue(digest), text))
    throw Failure("no room for the catalogue " + name);
  co_return catalogue;
}

Task<> Catalogue::fetchEntry(Ref<CatalogueEntry> entry) {
  if (entry->digest.empty()) throw Failure(entry->address + " has no digest, so it cannot be fetched");
  std::string bytes = co_await fetch(entry->file, entry->size > 0 ? entry->size : unknownSizeLimit);
  // Hashing and writing go to a worker, so the closure owns copies of what it needs and leaves the
  // entry alone.
  auto stored =
      co_await background([folder = sources_.cache, bytes = std::move(bytes), digest = entry->digest] {
        return sha256(bytes) == digest && replaceFile(folder, "files/" + digest, bytes);
      });
  if (!stored || !*stored) throw Failure(entry->address + " arrived damaged or could not be stored");
}

}  // namespace engine
