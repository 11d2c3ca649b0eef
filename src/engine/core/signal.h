#pragma once
#include <vector>
#include "engine/core/action.h"

namespace engine {

namespace detail {

/// The order in which the actions of a signal run.
enum class Rank : uint8_t { First, Content, Owner, Last };

struct SignalEntry {
  ActionBase action;
  Rank rank;
  bool cut = false;
  int holders = 1;
};

/// Counted by hand: everything lives on the main thread.
class EntryRef {
 public:
  EntryRef() = default;
  explicit EntryRef(SignalEntry* fresh) : entry_(fresh) {}
  EntryRef(const EntryRef& other) : entry_(other.entry_) {
    if (entry_) ++entry_->holders;
  }
  EntryRef(EntryRef&& other) noexcept : entry_(std::exchange(other.entry_, nullptr)) {}
  EntryRef& operator=(EntryRef other) noexcept {
    std::swap(entry_, other.entry_);
    return *this;
  }
  ~EntryRef() {
    if (entry_ && --entry_->holders == 0) delete entry_;
  }
  SignalEntry* operator->() const { return entry_; }
  explicit operator bool() const { return entry_; }

 private:
  SignalEntry* entry_ = nullptr;
};

struct SignalList {
  std::vector<EntryRef> entries;
  int holders = 1;
};

}  // namespace detail

/// Cuts an action from its signal. Dropping a link does not cut it.
class Link {
 public:
  Link() = default;
  explicit Link(detail::EntryRef entry) : entry_(std::move(entry)) {}
  void cut() {
    if (entry_) entry_->cut = true;
  }
  bool connected() const { return entry_ && !entry_->cut; }

 private:
  detail::EntryRef entry_;
};

enum class HookPlace { First, Last };

class SignalBase {
 public:
  SignalBase() = default;
  SignalBase(const SignalBase&) {}  // a copied widget starts without handlers
  SignalBase& operator=(const SignalBase&) { return *this; }
  ~SignalBase();

  /// Removes the owner's actions; those of content and of outsiders stay.
  void clear();
  bool empty() const;

 protected:
  Link put(const ActionBase& action, detail::Rank rank);
  void removeOwn(const ActionBase& action);
  void run(void (*call)(const ActionBase&, void* args), void* args) const;

 private:
  detail::SignalList& writable();
  void purge();
  static void release(detail::SignalList* list);

  detail::SignalList* list_ = nullptr;  // shared with runs under way, so copied before it changes
};

/// A list of actions. Those bound by content run first, then the owner's, then the hooks of outsiders.
/// Each runs guarded. One removed during a run is skipped, one added waits for the next run.
template <class... Args>
class Signal : public SignalBase {
 public:
  using Handler = Action<Args...>;

  /// Appends to the owner's actions; an equal one is not added twice.
  Link add(const Handler& handler) { return put(handler, detail::Rank::Owner); }
  /// Replaces the owner's actions.
  Link set(const Handler& handler) {
    clear();
    return handler ? add(handler) : Link();
  }
  void remove(const Handler& handler) { removeOwn(handler); }
  /// For outsiders such as a guide: untouched by what the owner does.
  Link hook(const Handler& handler, HookPlace place = HookPlace::Last) {
    return put(handler, place == HookPlace::First ? detail::Rank::First : detail::Rank::Last);
  }
  /// For handlers that a layout file binds.
  Link content(const Handler& handler) { return put(handler, detail::Rank::Content); }

  void operator()(Args... args) const {
    std::tuple<Args&...> given(args...);
    run(
        [](const ActionBase& action, void* given) {
          std::apply(
              [&](Args&... args) {
                static_cast<const Handler&>(action).callHeld(std::forward<Args>(args)...);
              },
              *static_cast<std::tuple<Args&...>*>(given));
        },
        &given);
  }
};

}  // namespace engine
