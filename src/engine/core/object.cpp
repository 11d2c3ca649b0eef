/*
 * Carries objects from allocation to their end. `operator new` notes the memory as unfinished
 * until `ObjectAccess::release` or a failed constructor takes the note away, and the last
 * reference marks the object gone before deleting it. The destructor cuts off weak references
 * through their shared block, and memory that is still referred to is kept instead of freed.
 * Failures and class names are put into readable text here as well.
 */
#include "engine/core/object.h"
#include <cxxabi.h>
#include <dlfcn.h>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <thread>
#include <unordered_set>
#include <vector>

namespace engine {
namespace {

std::thread::id trackingThread;

std::unordered_set<const Object*>& tracked() {
  static std::unordered_set<const Object*> objects;
  return objects;
}

/// The memory of objects that somebody knew already when their constructor failed. It stays, so that they are
/// found gone.
std::vector<void*>& remains() {
  static auto* places = new std::vector<void*>;
  return *places;
}
// Carries the destructor's decision to `operator delete`, which runs right after it and can no
// longer ask the object.
bool remainsNext = false;

std::string demangled(const char* name) {
  int status = 0;
  std::unique_ptr<char, decltype(&std::free)> text(
      abi::__cxa_demangle(name, nullptr, nullptr, &status), &std::free);
  return status == 0 ? text.get() : name;
}

}  // namespace

Failure::Failure(std::string text, std::source_location at) : text_(std::move(text)), at_(at) {}

Failure::Failure(std::string text, std::string_view cls, const void* address)
    : text_(std::move(text)), cls_(dotted(cls)), address_(address) {
  if (!cls_.empty()) text_ += " [" + cls_ + "]";
}

std::string Failure::place() const {
  // Without an address the source location names the place; otherwise the function around the
  // address does, or nothing if no symbol is found.
  if (!address_) return std::string(at_.file_name()) + ":" + std::to_string(at_.line());
  Dl_info info;
  if (dladdr(address_, &info) && info.dli_sname) return demangled(info.dli_sname);
  return {};
}

void fail(std::string_view text, std::string_view cls) {
  // The return address lies in the caller of `fail`, which is what `place` looks up.
  throw Failure(std::string(text), cls, __builtin_return_address(0));
}

void* Object::operator new(size_t size) { return unfinished_.emplace_back(::operator new(size)); }

void Object::operator delete(void* place) {
  // Objects made inside a constructor have left the list by the time it fails, so its own memory
  // is the last entry.
  if (!unfinished_.empty() && unfinished_.back() == place) unfinished_.pop_back();  // its constructor failed
  if (!std::exchange(remainsNext, false)) return ::operator delete(place);
  remains().push_back(place);
}

Object::~Object() {
  // One count is the maker's, or the one `lastReference` sets; more means that somebody still
  // refers to the object.
  if (strong_ > 1 && ObjectAccess::canBeKept(*this)) [[unlikely]] {
    flags_ |= Gone;
    remainsNext = true;
  }
  --alive_;
  if (tracking_) tracked().erase(this);
  if (!weak_) return;
  weak_->object = nullptr;
  // The object gives up its own share; the block stays while weak references hold others.
  if (--weak_->count == 0) delete weak_;
}

void Object::markGone() {
  // Tasks end first, while the flag is not yet set.
  if ((flags_ & OwnsTasks) && ObjectAccess::endTasks) ObjectAccess::endTasks(*this);
  flags_ |= Gone;
}

void Object::lastReference() {
  strong_ = 1;  // references made while it is being destroyed must not destroy it again
  markGone();
  delete this;
}

bool ObjectAccess::canBeKept(const Object& object) {
  // `Given` is set on release. Before that, only memory from `operator new` is in the list, so an
  // object on the stack fails both tests.
  if (object.flags_ & Object::Given) return true;
  const auto& unfinished = Object::unfinished_;
  return std::ranges::find(unfinished, dynamic_cast<const void*>(&object)) != unfinished.end();
}

void Object::track() {
  if (std::this_thread::get_id() != trackingThread) {  // else a race that shows once in a thousand runs
    std::fputs("an object was made on another thread than the main one\n", stderr);
    std::abort();
  }
  tracked().insert(this);
}

void Object::trackObjects(bool on) {
  // Starts afresh: objects made earlier are not counted, and the calling thread becomes the one
  // that may make objects.
  tracking_ = on;
  trackingThread = std::this_thread::get_id();
  tracked().clear();
}

std::map<std::string, int> Object::living() {
  std::map<std::string, int> counts;
  for (const Object* object : tracked()) ++counts[className(*object)];
  return counts;
}

WeakBase::WeakBase(Object* object, void* target) : target_(target) {
  if (!object) return;
  // The block is made for the first weak reference and starts with the object's share, so the
  // count is then 2.
  if (!object->weak_) object->weak_ = new WeakBlock{object};
  block_ = object->weak_;
  ++block_->count;
}

std::string className(const Object& object) { return className(typeid(object)); }
std::string className(const std::type_info& type) { return dotted(demangled(type.name())); }

std::string dotted(std::string_view cppName) {
  std::string name;
  name.reserve(cppName.size());
  for (size_t i = 0; i < cppName.size(); ++i) {
    // At the last character `substr` yields just one, so the test stays in bounds: "a::b" becomes
    // "a.b".
    bool colons = cppName.substr(i, 2) == "::";
    name += colons ? '.' : cppName[i];
    if (colons) ++i;
  }
  return name;
}

}  // namespace engine
