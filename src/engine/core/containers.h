/*
 * Provides an optional value, a growing array, and a map and a set that keep the order of adding;
 * wrong use of them throws and names the place. `Map` keeps its entries in a plain array and finds
 * them through `HashIndex`, which stores positions in that array, so whatever shifts entries must
 * rebuild the index. `Set` is a `Map` with empty values. Loops over `List` and `Map` go through
 * `Walk`, which notices a changed length. Lookups answer a pointer into the array as `Opt<T&>`, or
 * the reference itself where the elements are references, so the former must be used before the
 * container grows.
 */
#pragma once
#include <algorithm>
#include <initializer_list>
#include <iterator>
#include <optional>
#include <span>
#include <string>
#include <tuple>
#include <vector>
#include "engine/core/object.h"

namespace engine {

/// A value or nothing; using nothing throws.
template <class T>
class Opt {
 public:
  using Element = T;

  Opt() = default;
  Opt(std::nullopt_t) {}
  Opt(T value) : value_(std::move(value)) {}

  explicit operator bool() const { return value_.has_value(); }
  T& operator*() { return *operator->(); }
  const T& operator*() const { return *operator->(); }
  T* operator->() {
    check();
    return &*value_;
  }
  const T* operator->() const {
    check();
    return &*value_;
  }
  // Answers a copy, so the result does not depend on this Opt any longer.
  T orElse(T other) const { return value_ ? *value_ : std::move(other); }
  T& emplace() { return value_.emplace(); }
  void reset() { value_.reset(); }
  friend bool operator==(const Opt&, const Opt&) = default;

 private:
  void check() const {
    if (!value_) [[unlikely]]
      fail("using an empty Opt", typeName<T>());
  }
  std::optional<T> value_;
};

/// What a lookup in a container answers: the place of the value, or nothing. Ends with the next `add`.
template <class T>
class Opt<T&> {
 public:
  Opt() = default;
  Opt(T& value) : value_(&value) {}

  explicit operator bool() const { return value_; }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    if (!value_) [[unlikely]]
      fail("using an empty Opt", typeName<T>());
    return value_;
  }
  T* get() const { return value_; }
  // Copies the value out, which makes the result outlast later changes of the container.
  std::remove_const_t<T> orElse(std::remove_const_t<T> other) const { return value_ ? *value_ : other; }

 private:
  T* value_ = nullptr;
};

/// A found reference is answered itself, anything else as an Opt.
template <class T>
using Found = std::conditional_t<isRef<std::remove_const_t<T>>, std::remove_const_t<T>, Opt<T&>>;

template <class T>
inline constexpr bool isOpt = false;
template <class T>
inline constexpr bool isOpt<Opt<T>> = true;

/// An index together with the place in the source that used it.
struct Index {
  // Made implicitly from an integer. The default argument `current()` is evaluated where the
  // conversion happens, so `list[i]` records the line of the caller. Unsigned numbers too large
  // for int64_t turn negative and then fail the range check.
  int64_t value;
  std::source_location at;
  template <std::integral I>
  Index(I value, std::source_location at = std::source_location::current()) : value(int64_t(value)), at(at) {}
};

[[noreturn, gnu::cold]] void failIndex(const Index& index, size_t size);
[[noreturn, gnu::cold]] void failLength(std::string_view cls);
[[noreturn, gnu::cold]] void failKey(std::string_view key, std::string_view cls);

/// Walks a container by position and throws when its length changes under the loop.
template <class Container, class Item>
class Walk {
 public:
  using value_type = std::remove_const_t<Item>;
  using difference_type = std::ptrdiff_t;

  // Remembers the length at the start of the loop, against which each later test compares.
  explicit Walk(Container& all) : all_(&all), size_(all.items_.size()) {}
  // Goes through the container by position, so the walk itself holds no pointer into the array.
  // The item handed to the loop body is a reference, though, and ends when the body makes the
  // array grow.
  Item& operator*() const { return all_->items_[at_]; }
  Walk& operator++() {
    ++at_;
    return *this;
  }
  void operator++(int) { ++at_; }
  // A loop asks this before each round and once after the last, so a change is noticed before the
  // next item is read. With 3 items, an `add` in the first round makes it 4 against 3, and the
  // next test throws. Adding one and removing one in the same round keeps the length and goes
  // unnoticed.
  friend bool operator==(const Walk& walk, std::default_sentinel_t) {
    if (walk.all_->items_.size() != walk.size_) [[unlikely]]
      failLength(typeName<value_type>());
    return walk.at_ == walk.size_;
  }

 private:
  Container* all_;
  size_t at_ = 0;
  size_t size_;
};

/// The order in which `count` things stand when sorted: stable, and safe with inconsistent comparisons.
std::vector<uint32_t> sortedOrder(size_t count, const std::function<bool(uint32_t, uint32_t)>& less);

/// A growing array with checked access.
template <class T>
class List {
  struct Flag {  // std::vector<bool> has no references
    bool value;
    Flag(bool value = false) : value(value) {}
    // The two conversions hand out a real bool&, which lets `[]`, `add` and the loops of a
    // List<bool> work as for other types.
    operator bool&() { return value; }
    operator const bool&() const { return value; }
    friend bool operator==(const Flag&, const Flag&) = default;
  };

 public:
  using Element = T;
  using Stored = std::conditional_t<std::is_same_v<T, bool>, Flag, T>;

  List() = default;
  List(std::initializer_list<T> items) : items_(items.begin(), items.end()) {}
  explicit List(std::vector<Stored> items) : items_(std::move(items)) {}
  // `size` must not be negative: as a size_t it would become enormous.
  static List filled(int size, const T& value = {}) { return List(std::vector<Stored>(size_t(size), value)); }

  int size() const { return int(items_.size()); }
  bool empty() const { return items_.empty(); }
  bool hasIndex(int64_t index) const { return index >= 0 && size_t(index) < items_.size(); }

  T& operator[](Index index) { return items_[place(index)]; }
  const T& operator[](Index index) const { return items_[place(index)]; }
  // Passes on the place of its own caller; a plain 0 would report this line instead.
  T& first(std::source_location at = std::source_location::current()) { return (*this)[{0, at}]; }
  const T& first(std::source_location at = std::source_location::current()) const { return (*this)[{0, at}]; }
  // On an empty list the index is -1, which `place` refuses like another bad index.
  T& last(std::source_location at = std::source_location::current()) { return (*this)[{size() - 1, at}]; }
  const T& last(std::source_location at = std::source_location::current()) const {
    return (*this)[{size() - 1, at}];
  }

  // The item is taken by value, so an element of this same list may be added: it is copied before
  // the array moves. The answered reference ends with the next `add`.
  T& add(T item) { return items_.emplace_back(std::move(item)); }
  void addAll(const List& others) {
    // Reserving first and fixing the count let a list be added to itself: 1, 2 becomes 1, 2, 1, 2,
    // without the array moving or the loop chasing its own end.
    items_.reserve(items_.size() + others.items_.size());
    for (size_t i = 0, count = others.items_.size(); i < count; ++i) items_.push_back(others.items_[i]);
  }
  void insert(Index index, T item) {
    // An index equal to the size is allowed and appends; others are checked by `place`, which is
    // called for its exception.
    if (index.value != size()) place(index);
    items_.insert(items_.begin() + index.value, std::move(item));
  }
  void removeAt(Index index) { items_.erase(items_.begin() + ptrdiff_t(place(index))); }
  /// Removes the first equal item; false when there is none.
  bool remove(const T& item) {
    int index = indexOf(item);
    if (index >= 0) removeAt(index);
    return index >= 0;
  }
  template <class Test>
  int removeWhere(Test&& test) {
    return int(std::erase_if(items_, [&](Stored& item) { return bool(test(static_cast<T&>(item))); }));
  }
  void clear() { items_.clear(); }
  // New items at the end have their default value; shrinking drops the last ones.
  void resize(int size) { items_.resize(size_t(size)); }
  void reserve(int size) { items_.reserve(size_t(size)); }

  /// -1 when absent.
  int indexOf(const T& item) const {
    auto at = std::find(items_.begin(), items_.end(), Stored(item));
    return at == items_.end() ? -1 : int(at - items_.begin());
  }
  bool contains(const T& item) const { return indexOf(item) >= 0; }
  template <class Test>
  int indexWhere(Test&& test) const {
    // Works by index and reads the size anew each round, so unlike a loop with `Walk` it does not
    // throw when the test changes the list.
    for (size_t i = 0; i < items_.size(); ++i)
      if (test(static_cast<const T&>(items_[i]))) return int(i);
    return -1;
  }
  template <class Test>
  Found<T> find(Test&& test) {
    // For a list of references the answer is a copy of the reference, which still holds when the
    // list changes. For other types it points into the array.
    int index = indexWhere(test);
    if (index < 0) return {};
    return static_cast<T&>(items_[size_t(index)]);
  }
  template <class Test>
  Found<const T> find(Test&& test) const {
    int index = indexWhere(test);
    if (index < 0) return {};
    return static_cast<const T&>(items_[size_t(index)]);
  }
  template <class Test>
  bool any(Test&& test) const {
    return indexWhere(test) >= 0;
  }
  template <class Test>
  bool all(Test&& test) const {
    // True for an empty list, where `any` is false.
    return !any([&](const T& item) { return !test(item); });
  }
  template <class Test>
  int count(Test&& test) const {
    int sum = 0;
    for (const T& item : *this) sum += test(item) ? 1 : 0;
    return sum;
  }
  template <class Test>
  List where(Test&& test) const {
    List found;
    for (const T& item : *this)
      if (test(item)) found.add(item);
    return found;
  }
  template <class Make>
  auto map(Make&& make) const {
    // Constness and references are stripped from what `make` answers, so a function answering
    // const std::string& gives a list of strings of its own.
    List<std::remove_cvref_t<std::invoke_result_t<Make&, const T&>>> made;
    made.reserve(size());
    for (const T& item : *this) made.add(make(item));
    return made;
  }

  /// Stable; a comparison that contradicts itself gives some order, never a crash.
  template <class Less = std::less<>>
  void sort(Less less = {}) {
    // Only positions are sorted here, and the items stay in place meanwhile. If `less` throws, the
    // list is unchanged.
    auto order = sortedOrder(items_.size(), [&](uint32_t a, uint32_t b) {
      return less(static_cast<const T&>(items_[a]), static_cast<const T&>(items_[b]));
    });
    std::vector<Stored> sorted;
    sorted.reserve(items_.size());
    // Moving is possible because each position occurs once in `order`, whatever `less` said.
    for (uint32_t i : order) sorted.push_back(std::move(items_[i]));
    items_ = std::move(sorted);
  }
  template <class Key>
  void sortBy(Key key) {
    // The key is computed for both sides at each comparison and not kept, so it should be cheap
    // and give the same answer each time.
    sort([&](const T& a, const T& b) { return key(a) < key(b); });
  }
  void reverse() { std::reverse(items_.begin(), items_.end()); }
  /// At most `count` items from `from` on; what lies outside is left out.
  List slice(int from, int count = INT32_MAX) const {
    List part;
    // A negative `from` still counts towards the end: slice(-2, 5) of ten items ends before 3 and
    // gives items 0, 1 and 2. The sum is made in 64 bits, because the default count would overflow
    // an int with a `from` above 0.
    for (int64_t i = std::max(from, 0); i < std::min<int64_t>(size(), int64_t(from) + count); ++i)
      part.add(items_[size_t(i)]);
    return part;
  }

  auto begin() { return Walk<List, T>(*this); }
  auto begin() const { return Walk<const List, const T>(*this); }
  // The end is just a marker, as `Walk` knows the length itself.
  std::default_sentinel_t end() const { return {}; }

  /// The plain array, for algorithms.
  std::vector<Stored>& items() { return items_; }
  const std::vector<Stored>& items() const { return items_; }
  friend bool operator==(const List& a, const List& b) { return a.items_ == b.items_; }

 private:
  template <class, class>
  friend class Walk;

  size_t place(const Index& index) const {
    // As an unsigned number -1 becomes the largest one, so a single comparison catches both
    // negative and too large indexes.
    if (uint64_t(index.value) >= items_.size()) [[unlikely]]
      failIndex(index, items_.size());
    return size_t(index.value);
  }

  std::vector<Stored> items_;
};

template <class T>
inline constexpr bool isList = false;
template <class T>
inline constexpr bool isList<List<T>> = true;

// `mask` keeps just the low bits of a hash. Multiples of 1024, taken as they are, would share slot
// 0 of 32; the multiplication spreads the bits upwards, and the shift brings the upper half back
// down.
inline size_t mixHash(size_t hash) {
  hash *= 0x9E3779B97F4A7C15ull;
  return hash ^ (hash >> 32);
}
// Whatever converts to a string_view is hashed as one, so a stored std::string and the string_view
// asked for agree without a string being made.
template <class K>
size_t hashOf(const K& key) {
  if constexpr (std::is_enum_v<K>)
    return mixHash(size_t(key));
  else if constexpr (std::is_convertible_v<const K&, std::string_view>)
    return std::hash<std::string_view>()(key);
  else
    return mixHash(std::hash<K>()(key));
}
// One half is multiplied so that (1, 2) and (2, 1) do not meet, as they would in a plain sum.
template <class A, class B>
size_t hashOf(const std::pair<A, B>& key) {
  return mixHash(hashOf(key.first) * 31 + hashOf(key.second));
}

/// Positions of hashed keys in an array: open addressing, nothing allocated for up to eight entries.
class HashIndex {
 public:
  static constexpr size_t None = SIZE_MAX;

  /// The position for which `same` holds among those of this hash. Small maps are walked.
  template <class Same>
  size_t find(size_t hash, size_t count, Same&& same) const {
    // Without slots the entries are compared one by one and the hash is not used.
    if (slots_.empty()) {
      for (size_t i = 0; i < count; ++i)
        if (same(i)) return i;
      return None;
    }
    // Goes on from the slot of the hash until a free one shows that the key is absent. This ends
    // because `wantsRebuild` keeps some slots free. The stored half of the hash is compared first,
    // which spares most comparisons of whole keys.
    for (size_t slot = hash & mask(); slots_[slot].position; slot = (slot + 1) & mask())
      if (slots_[slot].hash == uint32_t(hash) && same(slots_[slot].position - 1))
        return slots_[slot].position - 1;
    return None;
  }
  // `count` includes the entry just added. The ninth gives 36 > 0, and the rebuild makes 32 slots;
  // these last up to 24 entries, since 25 gives 100 > 96, and then there are 64.
  bool wantsRebuild(size_t count) const { return count > 8 && count * 4 > slots_.size() * 3; }
  void rebuild(size_t count, const std::function<size_t(size_t)>& hashAt);
  // Does nothing for a small map, which has no slots yet; the rebuild at the ninth entry takes in
  // the earlier ones.
  void add(size_t hash, size_t position) {
    if (!slots_.empty()) put(hash, position);
  }
  void clear() { slots_.clear(); }

 private:
  struct Slot {
    uint32_t hash = 0;
    uint32_t position = 0;  // plus one; 0 is free
  };
  // Works as a mask because the number of slots is a power of two; there must be some slots.
  size_t mask() const { return slots_.size() - 1; }
  void put(size_t hash, size_t position);

  std::vector<Slot> slots_;
};

/// Keys and values in the order in which they were added, found by hash.
/// What `find` and `[]` answer ends with the next `add`.
template <class K, class V>
class Map {
 public:
  struct Entry {
    // Must not be changed in place, though loops hand it out: its slot was chosen by the hash it
    // had when it was added.
    K key;
    V value;
    friend bool operator==(const Entry&, const Entry&) = default;
  };
  using Key = K;
  using Element = V;
  using Asked = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;

  Map() = default;
  Map(std::initializer_list<Entry> entries) {
    // Of entries with the same key the last value counts, at the position of the first.
    for (const Entry& entry : entries) set(entry.key, entry.value);
  }

  int size() const { return int(items_.size()); }
  bool empty() const { return items_.empty(); }
  bool has(Asked key) const { return locate(key) != HashIndex::None; }

  // Unlike in std::map an absent key throws and is not added; `ensure` is there for that.
  V& operator[](Asked key) { return items_[checked(key)].value; }
  const V& operator[](Asked key) const { return items_[checked(key)].value; }
  Found<V> find(Asked key) {
    size_t at = locate(key);
    if (at == HashIndex::None) return {};
    return items_[at].value;
  }
  Found<const V> find(Asked key) const {
    size_t at = locate(key);
    if (at == HashIndex::None) return {};
    return items_[at].value;
  }
  V orElse(Asked key, V other) const {
    size_t at = locate(key);
    return at == HashIndex::None ? std::move(other) : items_[at].value;
  }

  /// Adds or replaces.
  V& set(Asked key, V value) {
    // `value` is a copy of its own by now, so it may come from this same map even though `ensure`
    // can move the entries.
    V& place = ensure(key);
    place = std::move(value);
    return place;
  }
  /// The value of this key, made first when it is absent.
  V& ensure(Asked key) {
    // Computed once, for the lookup and for the new slot.
    size_t hash = hashOf(key);
    size_t at = locate(key, hash);
    if (at != HashIndex::None) return items_[at].value;
    items_.push_back(Entry{K(key), V()});
    // Decided after the entry is in: a rebuild covers it already, so `add` must not put it in a
    // second time.
    if (index_.wantsRebuild(items_.size()))
      rebuild();
    else
      index_.add(hash, items_.size() - 1);
    return items_.back().value;
  }
  bool remove(Asked key) {
    size_t at = locate(key);
    if (at == HashIndex::None) return false;
    items_.erase(items_.begin() + ptrdiff_t(at));
    // Erasing moves the later entries down by one, so the stored positions are wrong and the whole
    // index is made anew. Removing one by one from a large map is therefore slow; `removeWhere`
    // rebuilds once.
    rebuild();
    return true;
  }
  template <class Test>
  int removeWhere(Test&& test) {
    size_t removed = std::erase_if(items_, [&](Entry& entry) { return test(entry.key, entry.value); });
    if (removed) rebuild();
    return int(removed);
  }
  void clear() {
    items_.clear();
    index_.clear();
  }
  void reserve(int size) { items_.reserve(size_t(size)); }

  List<K> keys() const {
    List<K> keys;
    for (const Entry& entry : items_) keys.add(entry.key);
    return keys;
  }
  List<V> values() const {
    List<V> values;
    for (const Entry& entry : items_) values.add(entry.value);
    return values;
  }
  /// The entry at a position, in the order of adding.
  Entry& at(Index index) {
    if (uint64_t(index.value) >= items_.size()) failIndex(index, items_.size());
    return items_[size_t(index.value)];
  }
  const Entry& at(Index index) const { return const_cast<Map&>(*this).at(index); }

  auto begin() { return Walk<Map, Entry>(*this); }
  auto begin() const { return Walk<const Map, const Entry>(*this); }
  std::default_sentinel_t end() const { return {}; }
  // The order counts: the same pairs added in a different order make unequal maps.
  friend bool operator==(const Map& a, const Map& b) { return a.items_ == b.items_; }

 private:
  template <class, class>
  friend class Walk;

  // An empty map answers without hashing the key.
  size_t locate(Asked key) const { return items_.empty() ? HashIndex::None : locate(key, hashOf(key)); }
  size_t locate(Asked key, size_t hash) const {
    return index_.find(hash, items_.size(), [&](size_t i) { return items_[i].key == key; });
  }
  size_t checked(Asked key) const {
    size_t at = locate(key);
    if (at == HashIndex::None) [[unlikely]]
      failAbsent(key);
    return at;
  }
  [[noreturn, gnu::cold]] static void failAbsent(Asked key) {
    // Texts appear in the message as they are, integers and enums as numbers, and other keys as
    // "?".
    if constexpr (std::is_convertible_v<Asked, std::string_view>)
      failKey(key, typeName<V>());
    else if constexpr (std::is_integral_v<K> || std::is_enum_v<K>)
      failKey(std::to_string(int64_t(key)), typeName<V>());
    else
      failKey("?", typeName<V>());
  }
  void rebuild() {
    index_.clear();
    // The limit must be the one in `wantsRebuild`. A map that shrinks to eight entries loses its
    // slots here and is walked again.
    if (items_.size() > 8)
      index_.rebuild(items_.size(), [&](size_t i) { return hashOf(Asked(items_[i].key)); });
  }

  std::vector<Entry> items_;
  HashIndex index_;
};

template <class T>
inline constexpr bool isMap = false;
template <class K, class V>
inline constexpr bool isMap<Map<K, V>> = true;

/// Distinct items in the order in which they were added.
template <class T>
class Set {
  // Takes the place of the value. It needs its own comparison because that of `Entry` compares the
  // values too.
  struct Nothing {
    friend bool operator==(Nothing, Nothing) = default;
  };

 public:
  using Element = T;

  Set() = default;
  Set(std::initializer_list<T> items) {
    for (const T& item : items) add(item);
  }
  int size() const { return all_.size(); }
  bool empty() const { return all_.empty(); }
  bool has(typename Map<T, Nothing>::Asked item) const { return all_.has(item); }
  /// False when it was there already.
  bool add(const T& item) {
    // `ensure` does not tell whether it added something, so the size before and after does.
    int before = all_.size();
    all_.ensure(item);
    return all_.size() > before;
  }
  bool remove(typename Map<T, Nothing>::Asked item) { return all_.remove(item); }
  void clear() { all_.clear(); }
  // A copy, so the set may be changed while a loop goes over it.
  List<T> items() const { return all_.keys(); }

 private:
  Map<T, Nothing> all_;
};

}  // namespace engine
