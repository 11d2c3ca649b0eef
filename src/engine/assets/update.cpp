// The remote side of the catalogue: newer content, fetched by digest and checked before use.
#include "engine/assets/catalogue.h"
#include "engine/core/log.h"
#include "engine/data/codec.h"
#include "engine/data/json.h"
#include "engine/loop/task.h"
#include "engine/loop/workers.h"
#include "engine/net/http.h"

namespace engine {
namespace {

/// "index.json": the digest of each catalogue by its name.
Map<std::string, std::string> readIndex(const std::string& text) {
  auto json = parseJson(text);
  if (!json) throw Failure("the content index is damaged: " + json.error);
  Map<std::string, std::string> digests;
  for (const auto& [name, digest] : member(json.value, "catalogues").as_object()) {
    std::string_view plain(name);
    if (plain.empty() || plain.find_first_of("/\\.") != plain.npos)
      throw Failure("the content index names \"" + std::string(plain) + "\"");
    digests.set(plain, textOf(digest));
  }
  return digests;
}

void check(const std::string& bytes, const std::string& digest, const std::string& name) {
  if (sha256(bytes) != digest) throw Failure(name + " arrived damaged");
}

std::string cachedCatalogue(const std::string& name) { return "catalogues/" + name + ".json"; }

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

Task<std::string> Catalogue::fetch(std::string file) {
  if (sources_.remote.empty()) throw Failure(file + " is nowhere to be had");
  if (sources_.remote.find("://") == std::string::npos) {
    auto bytes = co_await Folder(sources_.remote, Folder::ReadOnly).readLater(file);
    if (!bytes) throw Failure("the content folder has no " + file);
    co_return *bytes;
  }
  std::string url = sources_.remote + "/";
  for (char c : file) url += c == '/' ? "/" : c == ' ' ? "%20" : percentEncode(std::string_view(&c, 1));
  auto answer = co_await send({.url = url, .sizeLimit = uint64_t(1) << 30});
  if (!answer->good())
    throw Failure("cannot fetch " + file + ": " +
                  (answer->status ? "status " + std::to_string(answer->status) : answer->error));
  co_return std::move(answer->body);
}

Task<std::string> Catalogue::fetchIndex() {
  std::string index = co_await fetch("index.json");
  if (!sources_.genuine) co_return index;
  std::string signature = co_await fetch("index.json.sig");
  if (!sources_.genuine(index, signature)) throw Failure("the content index is not genuine");
  co_return index;
}

Operation<List<std::string>> Catalogue::checkUpdate() {
  return operate<List<std::string>>(this, [this](auto) -> Task<List<std::string>> {
    List<std::string> changed;
    if (sources_.remote.empty()) co_return changed;
    std::string index = co_await fetchIndex();
    for (const auto& [name, digest] : readIndex(index)) {
      auto known = sources_.cache.read(cachedCatalogue(name));
      if (!known || sha256(*known) != digest) changed.add(name);
    }
    co_return changed;
  });
}

Operation<Map<std::string, List<std::string>>> Catalogue::update() {
  using Changed = Map<std::string, List<std::string>>;
  return operate<Changed>(this, [this](auto) -> Task<Changed> {
    Map<std::string, std::string> fetched;
    std::string index = co_await fetchIndex();
    for (const auto& [name, digest] : readIndex(index)) {
      auto known = sources_.cache.read(cachedCatalogue(name));
      if (known && sha256(*known) == digest) continue;
      std::string text = co_await fetch(name + ".json");
      check(text, digest, "the catalogue " + name);
      fetched.set(name, text);
    }
    Changed changed;
    for (const auto& [name, text] : fetched) {
      auto json = parseJson(text);
      if (!json) throw Failure("the catalogue " + name + " is damaged: " + json.error);
      List<std::string>& addresses = changed.ensure(name);
      for (const JsonValue& entry : member(json.value, "entries").as_array())
        addresses.add(textOf(member(entry, "address")));
    }
    for (const auto& [name, text] : fetched)
      if (!sources_.cache.write(cachedCatalogue(name), text))
        throw Failure("no room for the catalogue " + name);
    initialise(sources_);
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
  std::string bytes = co_await fetch(entry->file);
  auto stored =
      co_await background([folder = sources_.cache, bytes = std::move(bytes), digest = entry->digest] {
        return sha256(bytes) == digest && folder.write("files/" + digest, bytes);
      });
  if (!stored || !*stored) throw Failure(entry->address + " arrived damaged or could not be stored");
}

}  // namespace engine
