#include "engine/input/gate.h"

#include "engine/input/pointer.h"

namespace engine {

Gate& gate() {
  static auto& gate = *new Gate;  // outlives every hold
  return gate;
}

GateHold Gate::close(const Ref<Object>& owner) {
  bool wasClosed = closed();
  holders_.push_back({owner, ++lastId_});
  GateHold hold(lastId_);
  if (!wasClosed) pointers().cancel();
  pointers().noteClosedGate();
  return hold;
}

bool Gate::closed() const {
  std::erase_if(holders_, [](const Holder& holder) { return !holder.owner; });
  return !holders_.empty();
}

std::string Gate::holders() const {
  std::string names;
  if (!closed()) return names;
  for (const Holder& holder : holders_)
    names += (names.empty() ? "" : ", ") + className(*holder.owner.object());
  return names;
}

void Gate::open(int id) {
  std::erase_if(holders_, [&](const Holder& holder) { return holder.id == id; });
}

void GateHold::open() {
  if (id_) gate().open(std::exchange(id_, 0));
}

}  // namespace engine
