/*
 * Copies, moves, compares and destroys the untyped part of a callback. Copies share a closure
 * through the plain count in it, and the last holder calls its destroy; a method goes along as raw
 * bytes.
 */
#include "engine/core/action.h"

namespace engine {

ActionBase::ActionBase(Object* owner, void* self, const void* method, size_t size, Run run)
    : owner_(owner), self_(self), run_(run), owned_(true) {
  // The size may be less than the array; the bytes after it stay zero, which the comparison of
  // whole arrays relies on.
  std::memcpy(method_, method, size);
}

ActionBase::ActionBase(Object* owner, bool owned, Closure* closure, Run run)
    : owner_(owner), closure_(closure), run_(run), owned_(owned) {}

ActionBase::ActionBase(const ActionBase& other)
    : owner_(other.owner_),
      self_(other.self_),
      closure_(other.closure_),
      run_(other.run_),
      owned_(other.owned_) {
  std::memcpy(method_, other.method_, sizeof method_);
  if (closure_) ++closure_->copies;
}

// The source gives up its closure and run_, so it turns empty and its destructor leaves the count
// alone.
ActionBase::ActionBase(ActionBase&& other) noexcept
    : owner_(std::move(other.owner_)),
      self_(other.self_),
      closure_(std::exchange(other.closure_, nullptr)),
      run_(std::exchange(other.run_, nullptr)),
      owned_(other.owned_) {
  std::memcpy(method_, other.method_, sizeof method_);
}

ActionBase& ActionBase::operator=(ActionBase other) noexcept {
  std::swap(owner_, other.owner_);
  std::swap(self_, other.self_);
  std::swap(closure_, other.closure_);
  std::swap(method_, other.method_);
  std::swap(run_, other.run_);
  std::swap(owned_, other.owned_);
  return *this;
}

ActionBase::~ActionBase() {
  if (closure_ && --closure_->copies == 0) closure_->destroy(closure_);
}

bool operator==(const ActionBase& a, const ActionBase& b) {
  return a.run_ == b.run_ && a.owner_ == b.owner_ && a.self_ == b.self_ && a.closure_ == b.closure_ &&
         !std::memcmp(a.method_, b.method_, sizeof a.method_);
}

}  // namespace engine
