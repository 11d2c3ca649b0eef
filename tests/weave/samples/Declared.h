#pragma once
#include "engine/core.h"

namespace boost::json {
class value;
}

namespace Game {

struct Rule;

/// Hands on what its header only declares.
class Carrier : public engine::Object {
 public:
  engine::Ref<Carrier> Then(engine::Action<const boost::json::value&> action) {
    return action ? this : nullptr;
  }
  void Take(const Rule& rule, Rule* changed, const engine::List<engine::Ref<Rule>>& others) {}
};

}  // namespace Game
