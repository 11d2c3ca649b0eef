/*
 * Finishes the hash indexes behind the lookups and holds the one set of tables that they read.
 * Each kind of lookup enlists a maker and gets a place number, and `index` runs that maker once
 * per set of tables, when first asked.
 */
#include "config/Lookup.h"
#include <bit>

namespace Kiv::Config {
namespace {

const LoadedTables* inUse = nullptr;

std::vector<detail::IndexMaker>& indexMakers() {
  static std::vector<detail::IndexMaker> makers;
  return makers;
}

}  // namespace

void RowIndex::finish() {
  // Always a power of two, so that size - 1 works as a mask: 100 rows give 256 heads, and no rows
  // still give 1.
  heads_.assign(std::bit_ceil(rows_.size() + rows_.size() / 2), None);
  for (size_t i = rows_.size(); i-- > 0;) {  // backwards, so that chains run in the order of the table
    uint32_t& head = heads_[rows_[i].hash & (heads_.size() - 1)];
    rows_[i].next = head;
    head = uint32_t(i);
  }
}

int detail::enlistIndex(IndexMaker make) {
  indexMakers().push_back(make);
  return int(indexMakers().size()) - 1;
}

LoadedTables::LoadedTables(Ref<GameConfigNew> document)
    : document(std::move(document)), indexes_(indexMakers().size()) {}

const RowIndex& LoadedTables::index(int place) const {
  RowIndex& index = indexes_[size_t(place)];
  if (!index.finished()) {
    indexMakers()[size_t(place)](*document, index);
    index.finish();
  }
  return index;
}

const LoadedTables& LoadedTables::current() {
  static const auto* none = new LoadedTables(make<GameConfigNew>());
  return inUse ? *inUse : *none;
}

Ref<GameConfigNew> LoadedTables::loaded() { return inUse ? inUse->document : nullptr; }

void LoadedTables::use(Ref<LoadedTables> tables) {
  static auto* kept = new Ref<LoadedTables>;
  *kept = std::move(tables);
  // Lookups see the new tables from here on.
  inUse = kept->raw();
}

}  // namespace Kiv::Config
