#pragma once
#include "engine/assets/asset.h"
#include "engine/assets/spares.h"
#include "engine/data/files.h"
#include "engine/loop/operation.h"

namespace engine {

/// A line of a catalogue file.
struct CatalogueEntry : Object {
  std::string address;
  std::string kind;
  std::string file;  // relative to the folder of its catalogue
  List<std::string> labels;
  List<std::string> needs;
  int64_t size = 0;
  std::string digest;  // SHA-256
};

struct AssetKind;
struct CatalogueFile;
struct ContentIndex;

/// Where content comes from.
struct ContentSources {
  List<Folder> packaged;  // folders with a "catalogue.json", later ones before earlier ones
  std::string remote;     // address or folder with an "index.json"; empty: there is no newer content
  Folder cache;           // what was downloaded
  /// Decides whether an index is genuine, by the bytes of "index.json" and "index.json.sig". Without it any
  /// is.
  std::function<bool(const std::string& index, const std::string& signature)> genuine;
};

/// Finds and loads content by address. Addresses are keys only: exact in case, known differences are aliases.
class Catalogue : public Object {
 public:
  /// Reads the catalogue files; again after an update. A download that is not whole is left aside.
  Operation<> initialise(ContentSources sources);

  /// The names of the catalogues that are newer on the remote side, withdrawn there, or not whole here.
  Operation<List<std::string>> checkUpdate();
  /// Fetches them with all their files, and answers the addresses of each. Digests are checked. What was here
  /// stays in use until the last file has come; a cut download goes on where it was.
  Operation<Map<std::string, List<std::string>>> update();

  /// Always completes, on the main thread; with none and an error when the asset is absent, damaged or of
  /// another kind. What is in memory is done at return.
  template <class T>
  Operation<Ref<T>> load(std::string_view address) {
    if (auto known = loaded<T>(address)) return Operation<Ref<T>>::finished(known);
    Maker<Ref<T>> maker;
    Operation<Ref<Object>> loading = loadObject(std::string(address), classOf<T>());
    loading.whenDone(
        {this, [maker, loading] {
           if (auto asset = loading.result().template to<T>())
             maker.finish(asset);
           else
             maker.fail(loading.error());
         }});
    return maker.operation();
  }
  /// Loads everything with this label and hands each over with its address.
  template <class T>
  Operation<> loadAll(std::string_view label, Action<const std::string&, Ref<T>> each) {
    return loadAllObjects(
        std::string(label), classOf<T>(),
        {this, [each](const std::string& address, Ref<Object> asset) { each(address, asset.to<T>()); }});
  }
  /// What is in memory already, or none.
  template <class T>
  Ref<T> loaded(std::string_view address) {
    return loadedObject(address, classOf<T>()).template to<T>();
  }
  Ref<Object> loadedObject(std::string_view address, const ClassInfo& cls);
  /// A loaded asset as this class, which may be a view of it, or none.
  Ref<Object> viewOf(const Ref<Object>& asset, const ClassInfo& cls);
  Operation<Ref<Object>> loadObject(std::string address, const ClassInfo& cls);
  /// Loads several together. The result has one for each address, none where nothing could be loaded.
  Operation<List<Ref<Object>>> loadObjects(List<std::string> addresses);

  /// Assets that were let go: a scene finds there what the last one has used.
  SpareAssets& spares() { return spares_; }

  bool has(std::string_view address) const { return bool(entry(address)); }
  List<std::string> withLabel(std::string_view label) const;
  Ref<CatalogueEntry> entry(std::string_view address) const;

 private:
  struct Place {
    Folder folder;
    std::string file;
  };

  Operation<> loadAllObjects(
      std::string label, const ClassInfo& cls, Action<const std::string&, Ref<Object>> each);
  Task<> run(Ref<CatalogueEntry> entry, Maker<Ref<Object>> maker);
  Operation<Ref<Object>> loadMain(const Ref<CatalogueEntry>& entry);
  Task<std::shared_ptr<void>> decode(Ref<CatalogueEntry> entry, AssetKind kind);
  Task<Place> obtain(Ref<CatalogueEntry> entry);
  /// From the remote side; throws.
  Task<std::string> fetch(std::string file, int64_t sizeLimit, double patience = 20);
  Task<> fetchEntry(Ref<CatalogueEntry> entry);
  Task<ContentIndex> fetchIndex();
  void readDownloaded();
  bool isWhole(const std::string& digest);
  Task<Ref<CatalogueFile>> fetchCatalogue(std::string name, std::string digest);
  Opt<Place> place(const CatalogueEntry& entry) const;  // none while it must be downloaded
  List<Ref<CatalogueEntry>> missing(const CatalogueFile& catalogue) const;
  void readCatalogue(const std::string& text, const Folder& folder);  // without a root: downloaded
  Ref<CatalogueFile> parsed(const std::string& text);
  void dropCircularNeeds();
  void forgetChanged(const Map<std::string, Ref<CatalogueEntry>>& before);

  ContentSources sources_;
  int64_t packagedSerial_ = 0;
  Map<std::string, Ref<CatalogueEntry>> entries_;
  Map<std::string, std::string> aliases_;
  Map<std::string, List<std::string>> labels_;
  Map<std::string, Place> packagedByDigest_;
  std::unordered_map<size_t, Ref<CatalogueFile>> files_, lastFiles_;  // by the hash of their text
  std::unordered_map<std::string, Weak<Object>> loaded_;              // by address
  std::unordered_map<std::string, Weak<Object>> views_;               // by class and address
  SpareAssets spares_;
  std::unordered_map<std::string, Operation<Ref<Object>>> loading_;
};

Catalogue& catalogue();

/// A file on its way to becoming an asset. `beside` reads another file of the same folder.
struct AssetFile {
  std::string address;
  std::string path;  // for what is read while it is used, such as videos
  std::string bytes;
  std::function<std::string(const std::string& name)> beside;
};

/// How files of one kind become assets. `decode` runs on a worker and touches no object, `make` on the main
/// thread; both may throw. When a kind is registered for several classes, the first is what others need.
struct AssetKind {
  std::string kind;
  const ClassInfo* makes;
  std::function<std::shared_ptr<void>(const AssetFile& file)> decode;
  std::function<Ref<Object>(std::shared_ptr<void> decoded, const CatalogueEntry& entry)> make;
};
void addAssetKind(AssetKind kind);

template <class T, class Decode, class Make>
void addAssetKind(std::string kind, Decode decode, Make make) {
  using Plain = std::invoke_result_t<Decode&, const AssetFile&>;
  addAssetKind(
      {std::move(kind), &classOf<T>(),
       [decode](const AssetFile& file) { return std::make_shared<Plain>(decode(file)); },
       [make](std::shared_ptr<void> plain, const CatalogueEntry& entry) -> Ref<Object> {
         return make(std::move(*std::static_pointer_cast<Plain>(plain)), entry);
       }});
}

/// Lets assets of class From also be loaded as To: a sprite from a whole texture.
void addAssetView(
    const ClassInfo& from, const ClassInfo& to, std::function<Ref<Object>(const Ref<Object>&)> make);
template <class From, class To, class Make>
void addAssetView(Make make) {
  addAssetView(classOf<From>(), classOf<To>(), [make](const Ref<Object>& asset) -> Ref<Object> {
    return make(asset.as<From>());
  });
}

}  // namespace engine
