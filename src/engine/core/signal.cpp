/*
 * Keeps a signal's handlers in a counted list, sorted by rank, and calls them in turn. A run holds
 * the list it walks, so a handler may add, remove or even destroy the signal meanwhile: additions
 * go to a copy, while removals set `cut` on the shared entries, which the run checks before each
 * call.
 */
#include "engine/core/signal.h"
#include <algorithm>
#include "engine/core/log.h"

namespace engine {

using detail::EntryRef;
using detail::Rank;
using detail::SignalEntry;
using detail::SignalList;

SignalBase::~SignalBase() {
  if (!list_) return;
  // A run still under way skips these entries and frees the list when it ends.
  for (EntryRef& entry : list_->entries) entry->cut = true;
  release(list_);
}

void SignalBase::clear() {
  if (!list_) return;
  for (EntryRef& entry : list_->entries)
    if (entry->rank == Rank::Owner) entry->cut = true;
  purge();
}

bool SignalBase::empty() const {
  return !list_ || std::ranges::none_of(list_->entries, [](const EntryRef& entry) {
    return !entry->cut && entry->action;
  });
}

Link SignalBase::put(const ActionBase& action, Rank rank) {
  if (!action) return {};
  auto& entries = writable().entries;
  std::erase_if(entries, [](const EntryRef& entry) { return entry->cut || !entry->action; });
  if (rank == Rank::Owner) {
    // Adding the same owner action twice answers the existing entry, so it runs once per signal.
    for (const EntryRef& entry : entries)
      if (entry->rank == rank && entry->action == action) return Link(entry);
  }
  // Goes behind all entries of its own rank, so equal ranks run in the order they were added.
  auto after = std::ranges::find_if(entries, [&](const EntryRef& entry) { return entry->rank > rank; });
  return Link(*entries.insert(after, EntryRef(new SignalEntry{action, rank})));
}

void SignalBase::removeOwn(const ActionBase& action) {
  if (!list_) return;
  for (EntryRef& entry : list_->entries)
    if (entry->rank == Rank::Owner && entry->action == action) entry->cut = true;
  purge();
}

/// Frees what cut actions hold, unless a run still walks over them.
void SignalBase::purge() {
  if (list_->holders > 1) return;
  // Destroyed on return, once the list is whole again.
  std::vector<EntryRef> cut;  // their ends may reach this signal again
  std::erase_if(list_->entries, [&](EntryRef& entry) {
    if (entry->cut) cut.push_back(entry);
    return entry->cut;
  });
}

void SignalBase::run(void (*call)(const ActionBase&, void*), void* args) const {
  if (!list_) return;
  // Kept apart from `list_`, which a handler may replace through `writable`.
  SignalList* running = list_;
  ++running->holders;
  for (size_t i = 0; i < running->entries.size(); ++i) {
    const EntryRef& entry = running->entries[i];
    if (entry->cut || !entry->action) continue;
    Ref<Object> owner = entry->action.owner();  // named in the log even if it goes in its own handler
    // A handler that throws a standard exception is logged and the next ones still run.
    guard(owner.raw(), "handler", [&] { call(entry->action, args); });
  }
  release(running);
}

SignalList& SignalBase::writable() {
  if (!list_) list_ = new SignalList;
  if (list_->holders > 1) {
    // The run keeps its old list, so handlers added now are first heard in the next run.
    --list_->holders;
    list_ = new SignalList{list_->entries};
  }
  return *list_;
}

void SignalBase::release(SignalList* list) {
  if (--list->holders == 0) delete list;
}

}  // namespace engine
