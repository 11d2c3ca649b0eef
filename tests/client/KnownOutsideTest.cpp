// Scripts call and replace things by name. The names that they may use stand in a list: what is on it stays
// where it is, what is not on it may be renamed and deleted by anybody.
#include <gtest/gtest.h>
#include <fstream>
#include "engine/script/known.h"
#include "engine/script/patch.h"

namespace engine {
namespace {

bool scriptsUse(const std::string& owner, const std::string& name) {
  if (owner.ends_with("." + name)) return hasPatchPoint(owner, name);  // a constructor
  return std::ranges::any_of(ancestors(owner), [&](const Ancestor& cls) {
    return cls.known &&
           (cls.known->methods.contains(name) || cls.known->fields.contains(name) ||
            cls.known->enumerators.contains(name));
  });
}

/// A line is "Owner name". What belongs to a template has "Template" in front: scripts can replace it, and
/// call it on the classes that are made of the template.
TEST(KnownOutside, EveryNameStandsInItsPlace) {
  std::ifstream list("tests/weave/known_outside.txt");
  ASSERT_TRUE(list);
  for (std::string line; std::getline(list, line);) {
    auto words = split(line, " ");
    ASSERT_GE(words.size(), 2);
    const std::string &owner = words[words.size() - 2], &name = words.last();
    bool isThere = words.first() == "Template" ? hasPatchPoint(owner, name) : scriptsUse(owner, name);
    EXPECT_TRUE(isThere) << line << " is known outside";
  }
}

}  // namespace
}  // namespace engine
