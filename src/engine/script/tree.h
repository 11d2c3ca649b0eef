#pragma once
#include <map>
#include "engine/core/containers.h"
#include "engine/core/value.h"

// Behaviour trees: content decides what an object does next. A tree is a JSON file of steps, each named by
// its first key; it reads and writes listed members of its agent and calls its methods by name.
//
//   { "sequence": [step, ...] }                  until one does not succeed; "and" is the same
//   { "selector": [step, ...] }                  until one does not fail; "or" is the same
//   { "random": [step, ...], "weights": [3, 1] } one of them
//   { "if": step, "then": step, "else": step }   without "else" it succeeds
//   { "not": step }
//   { "result": "failure", "after": step }
//   { "loop": step, "times": 3 }                 until one does not succeed
//   { "tree": "name" }                           another file
//   { "call": "Method", "with": [value, ...],    fails when it answers false
//     "into": "member", "of": "member" }
//   { "compare": [value, "<", value] }           == != < <= > >=
//   { "compute": [value, "+", value], "into": "member" }   + - * / %
//   { "assign": value, "to": "member" }
//   { "add": value, "to": "list" }               { "remove": value, "from": "list" }
//   { "contains": value, "in": "list" }          { "length": "list", "into": "member" }
//   { "clear": "list" }
//
// A value is a constant, a list of values, { "member": "target.name" }, or what a method answers:
// { "call": "Method", "with": [value, ...], "of": "member" }. Enums go by name or number, answers by number.
// Elements of lists count from 0: "queue[0].name", or "queue[place].name" by a member of the agent.
namespace engine {

enum class TreeResult { Success, Failure, Running };

/// Where the trees come from. The game installs one.
class TreeFiles : public Object {
 public:
  virtual bool exists(const std::string& name) = 0;
  virtual Opt<std::string> open(const std::string& name) = 0;

  static void install(Ref<TreeFiles> files);
  static Ref<TreeFiles> installed();
};

namespace tree {

struct Run;
using Step = std::function<TreeResult(Run&)>;
using Forest = std::map<std::string, Step, std::less<>>;

}  // namespace tree

/// The part of an object that acts by a behaviour tree.
class TreeAgent {
 public:
  virtual ~TreeAgent() = default;

  /// Makes this tree the current one. When it is missing or damaged that is logged, and the old one stays.
  bool setTree(const std::string& name);
  const std::string& treeName() const { return treeName_; }

  /// Runs the current tree once, from its root. Throws what an operation throws; without a tree it fails.
  virtual TreeResult run();

 protected:
  virtual void onTreeChanged() {}

 private:
  std::string treeName_;
  std::shared_ptr<const tree::Forest> trees_;  // with those that it names
};

}  // namespace engine
