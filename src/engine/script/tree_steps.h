#pragma once
#include "engine/data/json.h"
#include "engine/script/tree.h"

namespace engine::tree {

/// One run of a tree.
struct Run {
  Value self;
  const Forest& trees;
  int steps = 0;  // taken so far; a tree must end
  int depth = 0;

  TreeResult take(const Step& step);
};

/// Reads a step with all below it, and notes the names of the trees that it uses. Throws a Failure that says
/// where the file is wrong.
Step readStep(const JsonValue& json, Set<std::string>& uses);

}  // namespace engine::tree
