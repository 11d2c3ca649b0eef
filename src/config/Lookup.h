// no patch points: scripts replace the lookups of GameConfigMgr, not what they are made of
#pragma once
#include <ranges>
#include "config/GameConfigNew.h"

namespace Kiv::Config {

/// Rows by a hash of some of their members, in the order of the table.
class RowIndex {
 public:
  void add(size_t hash, Object* row) { rows_.push_back({row, uint32_t(hash), None}); }
  /// After the last row.
  void finish();
  bool finished() const { return !heads_.empty(); }

  /// Shows the rows with this hash to `visit` until it answers false.
  template <class Visit>
  void each(size_t hash, Visit&& visit) const {
    for (uint32_t at = heads_[hash & (heads_.size() - 1)]; at != None; at = rows_[at].next)
      if (rows_[at].hash == uint32_t(hash) && !visit(rows_[at].row)) return;
  }

 private:
  static constexpr uint32_t None = UINT32_MAX;
  struct Entry {
    Object* row;
    uint32_t hash;
    uint32_t next;
  };
  std::vector<Entry> rows_;
  std::vector<uint32_t> heads_;
};

/// A document with its indexes. Every login makes a new one, and whoever still holds rows of the old one
/// keeps them.
class LoadedTables : public Object {
 public:
  explicit LoadedTables(Ref<GameConfigNew> document);

  /// What the lookups read: the tables in use, or empty ones before the first login.
  static const LoadedTables& current();
  /// The document in use; none before the first login.
  static Ref<GameConfigNew> loaded();
  static void use(Ref<LoadedTables> tables);

  /// Made at its first use.
  const RowIndex& index(int place) const;

  Ref<GameConfigNew> document;

 private:
  mutable std::vector<RowIndex> indexes_;  // one for each combination of members that a lookup compares
};

inline const GameConfigNew& tables() { return *LoadedTables::current().document.raw(); }

/// The entries of a list without those that the document left empty.
template <class T>
auto present(const List<Ref<T>>& list) {
  return list.items() | std::views::filter([](const Ref<T>& entry) { return bool(entry); });
}

/// A copy of what a map holds under a key; none without the key.
template <class Key, class T>
Opt<T> copyAt(const Map<Key, T>& map, const Key& key) {
  auto found = map.find(key);
  return found ? Opt<T>(*found) : std::nullopt;
}

namespace detail {

using IndexMaker = void (*)(const GameConfigNew& tables, RowIndex& index);
/// Answers the place of the index, for `LoadedTables::index`.
int enlistIndex(IndexMaker make);

template <class M>
struct MemberOf;
template <class C, class T>
struct MemberOf<T C::*> {
  using Type = T;
};
template <auto Member>
using TypeOf = typename MemberOf<decltype(Member)>::Type;

template <class T>
const T& rowIn(const T& item) {
  return item;
}
template <class T>
  requires requires(const T& entry) { entry.value; }
const auto& rowIn(const T& entry) {
  return entry.value;
}

template <auto Table>
struct Rows {
  using Row = typename TypeOf<Table>::Element::Element;
  template <class Visit>
  static void each(const GameConfigNew& tables, Visit&& visit) {
    for (const auto& item : tables.*Table)
      if (Row* row = rowIn(item).raw()) visit(*row);
  }
};

template <auto Table, auto Entries>
struct EntriesOfRows {
  using Row = typename TypeOf<Entries>::Element::Element;
  template <class Visit>
  static void each(const GameConfigNew& tables, Visit&& visit) {
    Rows<Table>::each(tables, [&](auto& row) {
      for (const auto& entry : present(row.*Entries)) visit(*entry);
    });
  }
};

template <class T>
size_t hashAll(const T& last) {
  return hashOf(last);
}
template <class T, class... More>
size_t hashAll(const T& first, const More&... more) {
  return mixHash(hashOf(first) * 31 + hashAll(more...));
}

template <class Rows, auto... Members>
struct Indexed {
  using Row = typename Rows::Row;

  static void make(const GameConfigNew& tables, RowIndex& index) {
    Rows::each(tables, [&](Row& row) { index.add(hashAll(row.*Members...), &row); });
  }
  static inline const int place = enlistIndex(&make);

  template <class Visit>
  static void each(Visit&& visit, const TypeOf<Members>&... values) {
    LoadedTables::current().index(place).each(hashAll(values...), [&](Object* object) {
      Row* row = static_cast<Row*>(object);
      return !((row->*Members == values) && ...) || visit(row);
    });
  }
  static Ref<Row> first(const TypeOf<Members>&... values) {
    Ref<Row> found;
    auto keepFirst = [&](Row* row) {
      found = row;
      return false;
    };
    each(keepFirst, values...);
    return found;
  }
  static List<Ref<Row>> all(const TypeOf<Members>&... values) {
    List<Ref<Row>> found;
    auto keep = [&](Row* row) {
      found.add(row);
      return true;
    };
    each(keep, values...);
    return found;
  }
};

}  // namespace detail

/// The first row of a table whose members have these values, in the order of the document; none when there is
/// no such row:
///
///   first<&GameConfigNew::QuestStage, &ConfigStage::island, &ConfigStage::stage>(1, 3)
///
/// Each combination of members is indexed at its first use, so that no later lookup walks a table.
template <auto Table, auto... Members, class... Values>
auto first(const Values&... values) {
  return detail::Indexed<detail::Rows<Table>, Members...>::first(values...);
}
/// All such rows, in a list of the caller's own.
template <auto Table, auto... Members, class... Values>
auto all(const Values&... values) {
  return detail::Indexed<detail::Rows<Table>, Members...>::all(values...);
}
/// The first such entry in the lists that the rows of a table hold.
template <auto Table, auto Entries, auto... Members, class... Values>
auto firstEntry(const Values&... values) {
  return detail::Indexed<detail::EntriesOfRows<Table, Entries>, Members...>::first(values...);
}
/// All rows that pass a test. It walks the table, which is for small ones.
template <auto Table, class Test>
auto allWhere(Test&& test) {
  using Rows = detail::Rows<Table>;
  List<Ref<typename Rows::Row>> found;
  Rows::each(tables(), [&](auto& row) {
    if (test(row)) found.add(&row);
  });
  return found;
}
/// The row at a position; none outside of the list.
template <class Row>
Ref<Row> at(const List<Ref<Row>>& rows, int64_t index) {
  return rows.hasIndex(index) ? rows[index] : nullptr;
}

}  // namespace Kiv::Config
