/*
 * Owns the single instances through one list of counted references, in the order in which they
 * were made. The template keeps only a raw pointer, which the entry's forget function resets when
 * the entry is dropped.
 */
#include "framework/Singlton.h"

#include "framework/messages/NotifyCenter.h"

namespace LumoSDK::Utils {

using namespace Notification;

namespace {

struct Kept {
  engine::Ref<SingltonBase> instance;
  void (*forget)();
};

std::vector<Kept>& kept() {
  static auto* all = new std::vector<Kept>;  // lives on at exit, when destructors run in no useful order
  return *all;
}

}  // namespace

void SingltonBase::keep(engine::Ref<SingltonBase> instance, void (*forget)()) {
  kept().push_back({std::move(instance), forget});
}

void ForgetSingletons() {
  while (!kept().empty()) {
    // Off the list before it is forgotten, and let go only at the end of this turn: if its
    // destructor makes another single instance, that one is appended and the loop drops it too.
    Kept last = std::move(kept().back());
    kept().pop_back();
    last.forget();
  }
}

engine::Ref<engine::Object> SingltonBase::Find(const std::string& className) {
  for (const Kept& one : kept())
    if (engine::className(*one.instance) == className) return one.instance;
  return {};
}

void SingltonBase::SendNotify(NotifyId id) { NotifyCenter::Instance()->Send(id); }

void SingltonBase::SendNotify(NotifyId id, engine::Ref<NotifyArg> arg, bool immediate) {
  NotifyCenter::Instance()->Send(id, std::move(arg), immediate);
}

}  // namespace LumoSDK::Utils
