// The remote side of the catalogue: newer content, fetched by digest and checked before use.
#include "engine/assets/catalogue.h"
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
constexpr int64_t indexLimit = 64 << 10, catalogueLimit = 16 << 20, unknownSizeLimit = 1 << 30;

/// Throws unless the index is genuine and whole.
ContentIndex readIndex(const ContentSources& sources, const std::string& text, const std::string& signature) {
  if (sources.genuine && !sources.genuine(text, signature)) throw Failure("the content index is not genuine");
  auto json = parseJson(text);
  if (!json) throw Failure("the content index is damaged: " + json.error);
  ContentIndex index{text, signature};
  if (auto serial = find(json.value, "serial")) index.serial = serial->as_int64();
  for (const auto& [name, digest] : member(json.value, "catalogues").as_object()) {
    std::string_view plain(name);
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

Task<std::string> Catalogue::fetch(std::string file, int64_t sizeLimit) {
  if (sources_.remote.empty()) throw Failure(file + " is nowhere to be had");
  if (sources_.remote.find("://") == std::string::npos) {
    auto bytes = co_await Folder(sources_.remote, Folder::ReadOnly).readLater(file);
    if (!bytes) throw Failure("the content folder has no " + file);
    co_return *bytes;
  }
  std::string url = sources_.remote + "/";
  for (char c : file) url += c == '/' ? "/" : c == ' ' ? "%20" : percentEncode(std::string_view(&c, 1));
  auto answer = co_await send({.url = url, .sizeLimit = uint64_t(sizeLimit)});
  if (!answer->good())
    throw Failure("cannot fetch " + file + ": " +
                  (answer->status ? "status " + std::to_string(answer->status) : answer->error));
  co_return std::move(answer->body);
}

void Catalogue::readDownloaded() {
  ContentIndex index = keptIndex(sources_);
  if (index.serial < packagedSerial_) return;  // this client brought newer content along
  for (const auto& [name, digest] : index.digests)
    if (auto text = keptCatalogue(sources_.cache, digest))
      guard(this, name, [&] { readCatalogue(*text, {}); });
}

/// An old index is genuine too, but whoever serves one must not bring back what was mended or withdrawn
/// since: the kept one is answered in its place.
Task<ContentIndex> Catalogue::fetchIndex() {
  std::string text = co_await fetch("index.json", indexLimit), signature;
  if (sources_.genuine) signature = co_await fetch("index.json.sig", indexLimit);
  ContentIndex offered = readIndex(sources_, text, signature), kept = keptIndex(sources_);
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
      bool same = index.serial == kept.serial && kept.digests.orElse(name, {}) == digest;
      if (!same || !keptCatalogue(sources_.cache, digest)) changed.add(name);
    }
    for (const auto& [name, digest] : kept.digests)
      if (!index.digests.has(name)) changed.add(name);
    co_return changed;
  });
}

Operation<Map<std::string, List<std::string>>> Catalogue::update() {
  using Changed = Map<std::string, List<std::string>>;
  return operate<Changed>(this, [this](auto) -> Task<Changed> {
    ContentIndex index = co_await fetchIndex();
    Changed changed;
    Set<std::string> wanted;
    for (const auto& [name, digest] : index.digests) {
      wanted.add(cachedCatalogue(digest));
      if (keptCatalogue(sources_.cache, digest)) continue;
      std::string text = co_await fetch(name + ".json", catalogueLimit);
      if (sha256(text) != digest) throw Failure("the catalogue " + name + " arrived damaged");
      auto json = parseJson(text);
      if (!json) throw Failure("the catalogue " + name + " is damaged: " + json.error);
      for (const JsonValue& entry : member(json.value, "entries").as_array())
        changed.ensure(name).add(textOf(member(entry, "address")));
      if (!replaceFile(sources_.cache, cachedCatalogue(digest), text))
        throw Failure("no room for the catalogue " + name);
    }
    if (!index.text.empty() && !keepIndex(sources_.cache, index))
      throw Failure("no room for the content index");
    initialise(sources_);
    for (const auto& [address, entry] : entries_) wanted.add("files/" + entry->digest);
    removeAllBut(sources_.cache, "catalogues", wanted);
    removeAllBut(sources_.cache, "files", wanted);
    co_return changed;
  });
}

List<Ref<CatalogueEntry>> Catalogue::missing(const List<std::string>& keys) const {
  Set<std::string> seen;
  List<Ref<CatalogueEntry>> entries;
  std::function<void(const std::string&)> visit = [&](const std::string& key) {
    auto entry = this->entry(key);
    if (!entry) {
      for (const std::string& address : withLabel(key)) visit(address);
      return;
    }
    if (!seen.add(entry->address)) return;
    for (const std::string& need : entry->needs) visit(need);
    if (!place(*entry)) entries.add(entry);
  };
  for (const std::string& key : keys) visit(key);
  return entries;
}

int64_t Catalogue::downloadSize(const List<std::string>& keys) const {
  int64_t size = 0;
  for (const auto& entry : missing(keys)) size += std::max<int64_t>(entry->size, 0);
  return size;
}

Operation<> Catalogue::download(List<std::string> keys) {
  return operate<Done>(this, [this, keys](Maker<> maker) -> Task<Done> {
    int64_t whole = downloadSize(keys), done = 0;
    List<Ref<CatalogueEntry>> entries = missing(keys);
    for (const auto& entry : entries) {
      co_await fetchEntry(entry);
      done += entry->size;
      maker.progress(ratio(done, whole));
    }
    co_return Done{};
  });
}

Task<> Catalogue::fetchEntry(Ref<CatalogueEntry> entry) {
  if (entry->digest.empty()) throw Failure(entry->address + " has no digest, so it cannot be fetched");
  std::string bytes = co_await fetch(entry->file, entry->size > 0 ? entry->size : unknownSizeLimit);
  auto stored =
      co_await background([folder = sources_.cache, bytes = std::move(bytes), digest = entry->digest] {
        return sha256(bytes) == digest && replaceFile(folder, "files/" + digest, bytes);
      });
  if (!stored || !*stored) throw Failure(entry->address + " arrived damaged or could not be stored");
}

}  // namespace engine
