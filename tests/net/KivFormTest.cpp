/*
 * Checks what a KivForm, built from alternating names and values, turns into: a URL-encoded body,
 * JSON, and text for logs. Each case of the table goes through both ToWWWForm and ToJson, since
 * the two treat enums, lists and null differently. The second test sets the plain text beside the
 * redacted one.
 */
#include "net/KivForm.h"

#include <gtest/gtest.h>
#include <boost/json.hpp>

#include "engine/core/class_tables.h"

namespace Kiv::Models {
enum class FormTestJob { Knight = 4, Mage = 5 };
}
ENGINE_ENUM(Kiv::Models::FormTestJob, (Knight, Mage))

namespace Kiv::Models {
namespace {

TEST(KivForm, WritesValuesAsTheyWereGiven) {
  struct Case {
    KivForm form;
    const char *body, *json;
  } cases[] = {
      {{}, "", "{}"},
      {{"name", "Tom & Jerry=50%+"}, "name=Tom+%26+Jerry%3D50%25%2B", R"({"name":"Tom & Jerry=50%+"})"},
      {{"say", "\"é\"\n"}, "say=%22%C3%A9%22%0A", "{\"say\":\"\\\"é\\\"\\n\"}"},
      {{"a", 1, "b", true, "c", 2.5f, "d", nullptr, "e", int64_t(1) << 40},
       "a=1&b=True&c=2.5&d=&e=1099511627776",
       R"({"a":1,"b":true,"c":2.5,"d":null,"e":1099511627776})"},
      {{"job", FormTestJob::Mage}, "job=Mage", R"({"job":5})"},
      {{"ids", List<int>{1, 2, 3}, "x", List<int>{}, "end", "."},
       "ids=1&ids=2&ids=3&end=.",
       R"({"ids":[1,2,3],"x":[],"end":"."})"},
  };
  // An empty list leaves nothing in the body but stays as [] in the JSON, and an enum is its name
  // in the one and its number in the other.
  for (auto& [form, body, json] : cases) {
    EXPECT_EQ(form.ToWWWForm(), body);
    EXPECT_EQ(boost::json::parse(form.ToJson()), boost::json::parse(json));
  }
}

TEST(KivForm, KeepsSecretsOutOfLogs) {
  KivForm form{"uuid", "1-2", "name", "a b"};
  EXPECT_EQ(form.Redacted().ToString(), "uuid=***&name=a b");
  EXPECT_EQ(form.ToString(), "uuid=1-2&name=a b") << "which scripts may send on";
  EXPECT_EQ(Redacted(boost::json::parse(R"({"list":[{"accountId":"7","level":3}]})")),
            R"({"list":[{"accountId":"***","level":3}]})");
}

}  // namespace
}  // namespace Kiv::Models
