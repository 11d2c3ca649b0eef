/*
 * Finds content by address, loads it and shares it among all who ask. `initialise` fills the
 * tables from the catalogue files, where a later entry replaces an earlier one of the same
 * address. A load goes from `loadObject` to `loadMain`, which joins one under way or starts `run`.
 * That gets the file, has a worker decode it to plain data, waits for the needs and makes the
 * object. `loading_` holds the loads under way; `loaded_` refers to finished objects only weakly,
 * so they live as long as someone holds them.
 */
#include "engine/assets/catalogue.h"

#include "engine/assets/catalogue_file.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/data/codec.h"
#include "engine/data/own_files.h"
#include "engine/data/records.h"
#include "engine/loop/task.h"
#include "engine/loop/workers.h"

namespace engine {

namespace {

// How an object of the class `from` can serve where a `to` is asked for.
struct AssetView {
  const ClassInfo* from;
  const ClassInfo* to;
  std::function<Ref<Object>(const Ref<Object>&)> make;
};

struct Kinds {
  std::vector<AssetKind> kinds;
  std::vector<AssetView> views;

  const AssetKind* find(std::string_view name) const {
    // Of two kinds with the same name the first one added is found.
    for (const AssetKind& kind : kinds)
      if (kind.kind == name) return &kind;
    return nullptr;
  }
};

// Kinds are added by static initialisers such as `plainKinds`, whose order across source files
// isn't fixed. A static within a function is there at the first call, whichever comes first.
Kinds& kinds() {
  static Kinds kinds;
  return kinds;
}

/// What a worker answers of a file: plain data, or why there is none.
struct DecodedFile {
  // The type is erased here; the `make` of the same kind knows what it is.
  std::shared_ptr<void> plain;
  std::string error;
};

// Runs on a worker and therefore works on its arguments alone, not on the tables of the catalogue.
// An empty digest skips the check.
DecodedFile decodeFile(const AssetKind& kind, const std::string& address, const Folder& folder,
                       const std::string& name, const std::string& digest) {
  auto bytes = folder.read(name);
  if (!bytes) return {nullptr, "the file " + name + " is missing"};
  if (!digest.empty() && sha256(*bytes) != digest) return {nullptr, "the file " + name + " is damaged"};
  size_t slash = name.rfind('/');
  // For "maps/town.json" this is "maps/", so a decoder that asks for "town.png" reads
  // "maps/town.png". A missing neighbour reads as empty.
  std::string beside = slash == name.npos ? "" : name.substr(0, slash + 1);
  AssetFile file{
      address, folder.path(name), std::move(*bytes),
      [&](const std::string& other) { return folder.read(beside + other).orElse({}); }};
  try {
    return {kind.decode(file), {}};
  } catch (const std::exception& failure) {
    return {nullptr, failure.what()};
  }
}

// Labels and needs don't count: when only they change, a loaded asset stays.
bool sameContent(const CatalogueEntry& a, const CatalogueEntry& b) {
  return a.digest == b.digest && a.file == b.file;
}

}  // namespace
}  // namespace engine

ENGINE_CLASS(engine::Asset, (engine::Object), (address))
ENGINE_CLASS(engine::TextAsset, (engine::Asset), (text))
ENGINE_CLASS(engine::BytesAsset, (engine::Asset), ())
ENGINE_CLASS(engine::CatalogueEntry, (engine::Object), (address, kind, file, labels, needs, size, digest))
ENGINE_CLASS(engine::CatalogueFile, (engine::Object), (entries, aliases, serial))

namespace engine {

Catalogue& catalogue() {
  static Ref<Catalogue> catalogue = make<Catalogue>();
  return *catalogue;
}

void addAssetKind(AssetKind kind) { kinds().kinds.push_back(std::move(kind)); }

void addAssetView(
    const ClassInfo& from, const ClassInfo& to, std::function<Ref<Object>(const Ref<Object>&)> make) {
  // Keeps pointers to the class descriptions, so these must outlive the registration.
  kinds().views.push_back({&from, &to, std::move(make)});
}

// ---- entries

Operation<> Catalogue::initialise(ContentSources sources) {
  sources_ = std::move(sources);
  // `parsed` may take files over from the last round. Those it doesn't take are let go at the end.
  lastFiles_ = std::exchange(files_, {});
  auto before = std::exchange(entries_, {});
  aliases_.clear();
  labels_.clear();
  packagedByDigest_.clear();
  packagedSerial_ = 0;
  std::erase_if(loading_, [](const auto& each) { return each.second.done(); });  // those that broke off
  std::string error;
  for (const Folder& folder : sources_.packaged) {
    // A folder without a readable catalogue makes the operation fail, yet the others are still
    // read and their content can be loaded.
    auto text = folder.read("catalogue.json");
    bool read = text && guard(this, folder.root(), [&] { readCatalogue(*text, folder); });
    if (!read) error = "no catalogue in " + folder.root();
  }
  readDownloaded();
  // Needs can be followed only when all entries stand, so this comes after the last catalogue is
  // read.
  dropCircularNeeds();
  forgetChanged(before);
  lastFiles_.clear();
  if (error.empty()) return Operation<>::finished({});
  logError(error);
  return Operation<>::failed(error);
}

/// A start opens the same files several times.
Ref<CatalogueFile> Catalogue::parsed(const std::string& text) {
  size_t hash = std::hash<std::string>()(text);
  // A text that can't be read leaves an empty reference here, so it is tried again the next time.
  Ref<CatalogueFile>& file = files_[hash];
  auto last = lastFiles_.find(hash);
  if (!file && last != lastFiles_.end()) file = last->second;
  if (!file) file = read<Ref<CatalogueFile>>(text, ReadMode::Strict);
  return file;
}

void Catalogue::readCatalogue(const std::string& text, const Folder& folder) {
  auto file = parsed(text);
  // Only a folder with a root tells where files lie. A catalogue without one brings just entries,
  // labels and aliases.
  bool packaged = !folder.root().empty();
  if (packaged) packagedSerial_ = std::max(packagedSerial_, file->serial);
  for (const Ref<CatalogueEntry>& entry : file->entries) {
    // Files are noted by digest, so that any entry with the same content finds them, and by
    // address, for entries without a digest and as the last resort of `obtain`.
    if (packaged && !entry->digest.empty()) packagedByDigest_.set(entry->digest, {folder, entry->file});
    if (packaged) packagedByDigest_.set("address:" + entry->address, {folder, entry->file});
    // Must come before the entry is replaced. An address whose label changes from "ui" to "menu"
    // would otherwise still be listed under "ui".
    if (auto old = this->entry(entry->address))
      for (const std::string& label : old->labels) labels_[label].remove(entry->address);
    entries_.set(entry->address, entry);
    for (const std::string& label : entry->labels) labels_.ensure(label).add(entry->address);
  }
  for (const auto& [alias, address] : file->aliases) aliases_.set(alias, address);
}

/// Whoever holds an old asset keeps it; the next load gets the new one. What others need stays as long as
/// they do, for they find it by its address.
void Catalogue::forgetChanged(const Map<std::string, Ref<CatalogueEntry>>& before) {
  spares_.drop();
  Set<std::string> needed;
  for (const auto& [address, old] : before)
    for (const std::string& need : old->needs) needed.add(need);
  for (const auto& [address, old] : before) {
    // Looks in `entries_` directly, so an address that has become a mere alias counts as changed.
    auto now = entries_.find(address);
    if (!(now && sameContent(*now, *old)) && !needed.has(address)) loaded_.erase(address);
  }
}

/// Things that need each other would wait for each other for ever.
void Catalogue::dropCircularNeeds() {
  // `Open` marks the entries on the path being followed, so a need that is `Open` closes a circle
  // and is struck out. If a and b need each other, the visit of a opens b, b finds a `Open` and
  // loses that need, and a keeps b. An address not yet in the map starts as `New`, the first
  // value.
  enum State { New, Open, Closed };
  std::unordered_map<std::string, State> states;
  std::function<void(CatalogueEntry&)> visit = [&](CatalogueEntry& entry) {
    states[entry.address] = Open;
    entry.needs.removeWhere([&](const std::string& need) {
      auto needed = this->entry(need);
      // A need without an entry stays in the list; `run` passes over it.
      if (!needed) return false;
      if (states[needed->address] == New) visit(*needed);
      if (states[needed->address] != Open) return false;
      logWarning("the catalogue lets " + entry.address + " and " + need + " need each other");
      return true;
    });
    states[entry.address] = Closed;
  };
  for (auto& [address, entry] : entries_)
    if (states[address] == New) visit(*entry);
}

// An entry wins over an alias of the same name. An alias is followed once and can't lead to
// another alias.
Ref<CatalogueEntry> Catalogue::entry(std::string_view address) const {
  if (auto found = entries_.find(address)) return found;
  auto alias = aliases_.find(address);
  return alias ? entries_.find(*alias) : nullptr;
}

List<std::string> Catalogue::withLabel(std::string_view label) const { return labels_.orElse(label, {}); }

// Empty when the file has to be fetched. A packaged file with the same digest comes before the
// cache, so content that came with the client isn't downloaded for a new entry. Without a digest
// only the packaged file of that address is considered.
Opt<Catalogue::Place> Catalogue::place(const CatalogueEntry& entry) const {
  const std::string& digest = entry.digest;
  if (auto packaged = packagedByDigest_.find(digest.empty() ? "address:" + entry.address : digest))
    return *packaged;
  if (!digest.empty() && hasFileUpTo(sources_.cache, "files/" + digest, entry.size))
    return Place{sources_.cache, "files/" + digest};
  return {};
}

// ---- loading

Ref<Object> Catalogue::loadedObject(std::string_view address, const ClassInfo& cls) {
  // `loaded_` is keyed by the address of the entry, so an alias must be resolved first.
  auto entry = this->entry(address);
  auto found = entry ? loaded_.find(entry->address) : loaded_.end();
  return found == loaded_.end() ? nullptr : viewOf(found->second.lock(), cls);
}

// Answers the asset itself if it already is a `cls`, otherwise a view of it. The view has the
// asset among its `needs` and so keeps it alive.
Ref<Object> Catalogue::viewOf(const Ref<Object>& asset, const ClassInfo& cls) {
  if (!asset || cls.fromObject(asset.raw())) return asset;
  auto main = asset.to<Asset>();
  if (!main) return {};
  Weak<Object>& known = views_[cls.name + ":" + main->address];
  // A known view serves only while it belongs to this very asset; after a reload at the same
  // address a new one is made.
  if (auto view = known.lock().to<Asset>(); view && view->needs.contains(asset)) return view;
  for (const AssetView& view : kinds().views) {
    if (!view.from->fromObject(asset.raw()) || !view.to->is(cls)) continue;
    Ref<Object> made;
    guard(this, main->address, [&] { made = view.make(asset); });
    auto other = made.to<Asset>();
    if (!other || !other->address.empty()) return made;  // a part of the asset, with a life of its own
    // The view bears the address of its asset.
    other->address = main->address;
    other->needs.add(asset);
    known = made;
    return made;
  }
  return {};
}

Operation<Ref<Object>> Catalogue::loadObject(std::string address, const ClassInfo& cls) {
  using Loading = Operation<Ref<Object>>;
  if (auto known = loadedObject(address, cls)) return Loading::finished(known);
  auto entry = this->entry(address);
  if (!entry) {
    logWarning("nothing stands at the address \"" + address + "\"");
    return Loading::failed("nothing stands at the address \"" + address + "\"");
  }
  Maker<Ref<Object>> maker;
  // Loads the object as the kind it has and looks for a view afterwards, so requests for different
  // classes at one address share a single load. `cls` is held by reference and must outlive the
  // load.
  Loading main = loadMain(entry);
  main.whenDone(
      {this, [this, maker, main, entry, &cls] {
         if (!main.result()) return maker.fail(main.error());
         if (auto asset = loadedObject(entry->address, cls)) return maker.finish(asset);
         std::string error = entry->address + " is of the kind " + entry->kind + ", not a " + cls.name;
         logWarning(error);
         maker.fail(error);
       }});
  return maker.operation();
}

Operation<List<Ref<Object>>> Catalogue::loadObjects(List<std::string> addresses) {
  Maker<List<Ref<Object>>> maker;
  start(
      [this, addresses, maker]() -> Task<> {
        // All loads start at once but are awaited in the order of the addresses, which is the
        // order of the result. One that fails doesn't fail the whole.
        auto loads = addresses.map([this](const std::string& address) {
          return loadObject(address, classOf<Object>());
        });
        List<Ref<Object>> loaded;
        for (int i = 0; i < loads.size(); ++i) {
          loaded.add(co_await loads[i]);
          maker.progress(ratio(i + 1, loads.size()));
        }
        maker.finish(std::move(loaded));
      },
      EndWith{this});
  return maker.operation();
}

Operation<Ref<Object>> Catalogue::loadMain(const Ref<CatalogueEntry>& entry) {
  auto found = loaded_.find(entry->address);
  if (found != loaded_.end())
    if (auto main = found->second.lock()) return Operation<Ref<Object>>::finished(main);
  auto running = loading_.find(entry->address);
  bool brokeOff = running != loading_.end() && running->second.done();  // its task was ended from outside
  if (running != loading_.end() && !brokeOff) return running->second;
  Maker<Ref<Object>> maker;
  Operation<Ref<Object>> loading = maker.operation();
  // Noted before the task starts, so that a request made during its first steps joins this load.
  // It also replaces one that broke off.
  loading_.insert_or_assign(entry->address, loading);
  start(run(entry, maker), EndWith{this});
  if (loading.done()) loading_.erase(entry->address);
  return loading;
}

/// Where the file of an entry lies: it is fetched when it is missing, and the one that came with the client
/// serves when it cannot be had.
Task<Catalogue::Place> Catalogue::obtain(Ref<CatalogueEntry> entry) {
  // The message is only kept for now, since a file may still be found below. It becomes the
  // failure when the client brought none for this address either.
  std::string failed;
  try {
    if (!place(*entry)) co_await fetchEntry(entry);
  } catch (const std::exception& failure) {
    failed = failure.what();
  }
  if (auto place = this->place(*entry)) co_return *place;
  auto delivered = packagedByDigest_.find("address:" + entry->address);
  if (!delivered) throw Failure(failed);
  logWarning("the delivered " + entry->address + " stays in use: " + failed);
  co_return *delivered;
}

/// A download that was damaged since is fetched once more.
Task<std::shared_ptr<void>> Catalogue::decode(Ref<CatalogueEntry> entry, AssetKind kind) {
  // Only downloads are checked against the digest. `obtain` may answer with the delivered file of
  // an older entry, which would never match the digest of the new one.
  auto isDownloaded = [this](const Place& place) { return place.folder.root() == sources_.cache.root(); };
  auto decoded = [&](const Place& place) {
    // Everything is captured by value, because the worker may still be running when this coroutine
    // is gone.
    return background(
        [kind, address = entry->address, place,
         digest = isDownloaded(place) ? entry->digest : std::string()](std::stop_token quitting) {
          if (quitting.stop_requested()) return DecodedFile();
          return decodeFile(kind, address, place.folder, place.file, digest);
        });
  };
  Place place = co_await obtain(entry);
  auto decoding = decoded(place);
  auto file = co_await decoding;
  if (file && !file->plain && isDownloaded(place)) {
    // As long as the file lies there `place` finds it and `obtain` fetches nothing, so it has to
    // go first. A second failure is final.
    sources_.cache.remove(place.file);
    place = co_await obtain(entry);
    decoding = decoded(place);
    file = co_await decoding;
  }
  // No answer means that the background work itself failed; an answer without data brings its own
  // reason.
  if (!file) throw Failure(decoding.error());
  if (!file->plain) throw Failure(file->error);
  co_return file->plain;
}

Task<> Catalogue::run(Ref<CatalogueEntry> entry, Maker<Ref<Object>> maker) {
  Ref<Object> made;
  std::string error;
  // Failures are caught and kept as text, so that the steps after the `try` are taken for good and
  // bad ends alike.
  try {
    const AssetKind* kind = kinds().find(entry->kind);
    if (!kind) throw Failure("its kind \"" + entry->kind + "\" is unknown");

    // Started before the file is decoded, so both go on side by side. They are awaited before
    // `make`, which can then find them by address.
    List<Operation<Ref<Object>>> needs;
    for (const std::string& need : entry->needs)
      if (auto needed = this->entry(need)) needs.add(loadMain(needed));
    std::shared_ptr<void> plain = co_await decode(entry, *kind);

    List<Ref<Object>> needed;
    // A need that failed is left out; the asset is made without it.
    for (const auto& need : needs)
      if (auto asset = co_await need) needed.add(asset);
    made = kind->make(plain, *entry);
    if (!made) throw Failure("nothing came of it");
    if (auto asset = made.to<Asset>()) {
      asset->address = entry->address;
      // These references keep the needs in memory for as long as the asset lives.
      asset->needs.addAll(needed);
    }
  } catch (const std::exception& failure) {
    error = "cannot load " + entry->address + ": " + failure.what();
  }
  // After an update meanwhile, whoever waits gets what stands there now.
  auto now = entries_.find(entry->address);
  // The new run answers through the same maker, and `loading_` still holds the operation, so
  // nobody has to ask again. If the entry is gone altogether, the result is delivered as it is.
  if (now && !sameContent(*now, *entry)) co_return co_await run(now, maker);

  // Done before the maker answers: a callback that asks for this address again finds the object in
  // `loaded_`, or after a failure starts a fresh load.
  loading_.erase(entry->address);
  if (error.empty()) {
    loaded_[entry->address] = made;
    if (!made.to<TextAsset>()) spares_.add(made, entry->size);  // texts are read once
    logDebug("loaded " + entry->address);
    maker.finish(made);
  } else {
    logError(error);
    maker.fail(error);
  }
}

Operation<> Catalogue::loadAllObjects(
    std::string label, const ClassInfo& cls, Action<const std::string&, Ref<Object>> each) {
  Maker<> maker;
  start(
      [this, label, &cls, each, maker]() -> Task<> {
        // Assets are handed to `each` in the order of the label's list, and a failed one doesn't
        // stop the rest. The operation then fails with the last error. A label without addresses
        // finishes at once.
        List<std::string> addresses = withLabel(label);
        List<Operation<Ref<Object>>> loads;
        for (const std::string& address : addresses) loads.add(loadObject(address, cls));
        std::string error;
        for (int i = 0; i < loads.size(); ++i) {
          auto asset = co_await loads[i];
          if (asset)
            guard(this, "loadAll", [&] { each(addresses[i], asset); });
          else
            error = loads[i].error();
          maker.progress(ratio(i + 1, loads.size()));
        }
        if (error.empty())
          maker.finish();
        else
          maker.fail(error);
      },
      EndWith{this});
  return maker.operation();
}

// ---- the kinds that need no other module

namespace {

// The lambda runs during static initialisation and registers the kinds; the constant is there to
// make it run.
const bool plainKinds = [] {
  addAssetKind<TextAsset>(
      "text", [](const AssetFile& file) { return file.bytes; },
      [](std::string text, const CatalogueEntry&) {
        auto asset = make<TextAsset>();
        asset->text = std::move(text);
        return asset;
      });
  addAssetKind<BytesAsset>(
      "bytes", [](const AssetFile& file) { return file.bytes; },
      [](std::string bytes, const CatalogueEntry&) {
        auto asset = make<BytesAsset>();
        asset->bytes = std::move(bytes);
        return asset;
      });
  // The worker passes the text on as it is, and the objects are read from it in `make`. They need
  // not be assets, in which case `run` gives them no address and no needs.
  addAssetKind<Object>(
      "data", [](const AssetFile& file) { return file.bytes; },
      [](std::string text, const CatalogueEntry&) { return read<Ref<Object>>(text, ReadMode::Strict); });
  // Used by `viewOf` when an address of the kind "text" is asked for as bytes. The text is copied,
  // for the text asset goes on living beside the view.
  addAssetView<TextAsset, BytesAsset>([](const Ref<TextAsset>& text) {
    auto asset = make<BytesAsset>();
    asset->bytes = text->text;
    return asset;
  });
  return true;
}();

}  // namespace
}  // namespace engine
