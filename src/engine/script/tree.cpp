/*
 * Loads behaviour trees from the installed files and runs them for an agent. `setTree` reads a
 * tree with those it names into a new forest and swaps it in only at the end; `run` starts from
 * the current name in that forest.
 */
#include "engine/script/tree.h"
#include "engine/core/log.h"
#include "engine/script/tree_steps.h"

namespace engine {
namespace {

Ref<TreeFiles>& files() {
  static Ref<TreeFiles> files;
  return files;
}

/// Reads a tree and, through `uses`, finds out which others belong to it.
tree::Step readTree(const std::string& name, Set<std::string>& uses) {
  auto text = files() ? files()->open(name) : Opt<std::string>();
  if (!text) throw Failure("no such file");
  auto parsed = parseJson(*text);
  if (!parsed) throw Failure(parsed.error);
  return tree::readStep(parsed.value, uses);
}

}  // namespace

void TreeFiles::install(Ref<TreeFiles> installed) { files() = std::move(installed); }
Ref<TreeFiles> TreeFiles::installed() { return files(); }

bool TreeAgent::setTree(const std::string& name) {
  auto trees = std::make_shared<tree::Forest>();
  Set<std::string> wanted{name};
  // `readTree` adds names to `wanted` during the loop, so the size is checked anew each round.
  for (int i = 0; i < wanted.size(); ++i) {
    std::string next = wanted.items()[i];
    bool read = guard("behaviour tree", next, [&] { trees->emplace(next, readTree(next, wanted)); });
    // Only the requested tree must load; another that fails is left out of the forest.
    if (!read && next == name) return false;
  }
  treeName_ = name;
  trees_ = std::move(trees);
  onTreeChanged();
  return true;
}

TreeResult TreeAgent::run() {
  if (!trees_) return TreeResult::Failure;
  auto trees = trees_;  // an operation may change the tree
  tree::Run run{dynamic_cast<Object*>(this), *trees};
  // The name is always found, as `setTree` sets it together with a forest that contains it.
  return run.take(trees->find(treeName_)->second);
}

}  // namespace engine
