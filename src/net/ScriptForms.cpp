// Forms as scripts write them: {id = 3, count = 2}, or {"id", 3, "count", 2} where the order matters.
#include "engine/script/variable.h"
#include "net/KivForm.h"

namespace Kiv::Models {
namespace {

FormValue valueFrom(const Value& value) { return value; }

KivForm formFrom(const Value& table) {
  auto entries = entriesOf(table);
  const Values& row = table.items();
  if (!entries || row.size() % 2)
    throw Failure("a form is a table of names and values, not " + describeValue(table));
  KivForm form;
  for (size_t i = 0; i < row.size(); i += 2) form.AddField(row[i].as<std::string>(), row[i + 1]);
  if (table.isList()) return form;
  for (const auto& [name, value] : *entries) form.AddField(name.as<std::string>(), value);
  return form;
}

[[maybe_unused]] const bool added[] = {
    addConversion<FormValue, valueFrom>(), addConversion<KivForm, formFrom>()};

}  // namespace
}  // namespace Kiv::Models
