// Scripts call and replace things by name. The names that they may use stand in a list: what is on it stays
// where it is, what is not on it may be renamed and deleted by anybody.
#include <gtest/gtest.h>
#include <fstream>
#include "engine/script/known.h"
#include "engine/script/patch.h"

namespace engine {
namespace {

bool scriptsFind(const std::string& owner, const std::string& name) {
  const KnownClass* known = findKnown(owner);
  return hasPatchPoint(owner, name) ||
         (known && (known->methods.contains(name) || known->fields.contains(name) ||
                    known->enumerators.contains(name)));
}

TEST(KnownOutside, EveryNameStandsInItsPlace) {
  std::ifstream list("tests/weave/known_outside.txt");
  ASSERT_TRUE(list);
  for (std::string owner, name; list >> owner >> name;)
    EXPECT_TRUE(scriptsFind(owner, name)) << owner << " " << name << " is known outside";
}

}  // namespace
}  // namespace engine
