#include "engine/script/methods.h"
#include <map>
#include "engine/core/classes.h"
#include "engine/script/calls.h"

extern "C" {
[[gnu::weak, gnu::visibility("hidden")]] extern engine::CallableList __start_engine_calls[];
[[gnu::weak, gnu::visibility("hidden")]] extern engine::CallableList __stop_engine_calls[];
}

namespace engine {
namespace {

using Key = std::pair<std::string_view, std::string_view>;
using Candidates = std::vector<const Callable*>;

const Candidates& candidates(std::string_view cls, std::string_view method) {
  static const std::map<Key, Candidates> all = [] {
    std::map<Key, Candidates> found;
    for (CallableList* list = __start_engine_calls; list != __stop_engine_calls; ++list)
      for (size_t i = 0; i < list->count; ++i)
        found[{list->cls, list->rows[i].name}].push_back(&list->rows[i]);
    return found;
  }();
  static const Candidates none;
  auto place = all.find({cls, method});
  return place == all.end() ? none : place->second;
}

/// 0: does not fit, 1: converts, 2: is of this kind.
int fit(const Value& value, const TypeCard& parameter) {
  std::string_view kind = value.kind();
  auto prefer = [&](std::string_view own, bool converts) { return kind == own ? 2 : converts ? 1 : 0; };
  switch (parameter.form) {
    case TypeCard::Bool:
      return prefer("bool", false);
    case TypeCard::Integer:
      return prefer("integer", value.is<int64_t>());
    case TypeCard::Enum:
      return prefer("integer", value.isText());
    case TypeCard::Floating:
      return prefer("double", value.is<double>());
    case TypeCard::Text:
    case TypeCard::TextView:
    case TypeCard::CText:
      return prefer("text", false);
    case TypeCard::List:
      return prefer("list", false);
    case TypeCard::Reference:
      return objectAs(value.object(), parameter.refersTo) ? 2 : value.none() ? 1 : 0;
    default:
      return 1;
  }
}

int fit(const Callable& callable, const Values& arguments) {
  if (callable.count != arguments.size()) return 0;
  int sum = 1;
  if (!callable.parameters) return sum;
  for (size_t i = 0; i < arguments.size(); ++i) {
    int one = fit(arguments[i], *callable.parameters[i]);
    if (!one) return 0;
    sum += one;
  }
  return sum;
}

/// A single method gets what it is given, so that its own conversion says what is wrong.
const Callable* choose(const Candidates& candidates, const Values& arguments) {
  const Callable* best = candidates.empty() ? nullptr : candidates.front();
  int most = 0;
  for (const Callable* candidate : candidates) {
    if (int sum = fit(*candidate, arguments); sum > most) {
      most = sum;
      best = candidate;
    }
  }
  return best;
}

/// The nearest class that has the method counts.
const Callable* choose(const Value& self, std::string_view method, const Values& arguments) {
  if (auto lent = self.to<Ref<Lent>>()) return choose(candidates(dotted(lent->type()), method), arguments);
  for (const Ancestor& ancestor : ancestors(*self.object()))
    if (auto* found = choose(candidates(ancestor.name, method), arguments)) return found;
  return nullptr;
}

std::string classOfSelf(const Value& self) {
  auto lent = self.to<Ref<Lent>>();
  return lent ? dotted(lent->type()) : className(*self.object());
}

/// Only by full name: a class without a table must not find another one that is called alike.
const ClassInfo* findRegistered(const std::string& name) {
  const ClassInfo* cls = findClass(name);
  return cls && cls->name == name ? cls : nullptr;
}

[[noreturn]] void failUnknown(const std::string& cls, std::string_view method) {
  throw Failure("no method " + cls + "." + std::string(method) + " to call");
}

Value call(const Callable& callable, Value (*run)(const Value&, const Values&), const Value& self,
           const Values& arguments) {
  if (arguments.size() > callable.count)
    throw Failure(std::string(callable.name) + " takes " + std::to_string(callable.count) +
                  " arguments, not " + std::to_string(arguments.size()));
  return run(self, arguments);
}

}  // namespace

template Value detail::startCalled(Task<> task, const Value& self);

void* detail::selfAs(const Value& self, std::string_view cppName) {
  void* target = objectAs(self.object(), cppName);
  if (!target)
    if (auto lent = self.to<Ref<Lent>>()) target = lent->as(cppName);
  if (!target) failConversion(self, cppName);
  return target;
}

Value callMethod(const Value& self, std::string_view method, const Values& arguments) {
  Ref<Object> held = self.object();
  if (!held)
    throw Failure("calling " + std::string(method) + " of " +
                  (self.isObject() ? "a gone object" : std::string(self.kind())));
  const Callable* found = choose(self, method, arguments);
  if (!found) failUnknown(classOfSelf(self), method);
  return call(*found, found->call, self, arguments);
}

Value callStatic(std::string_view cls, std::string_view method, const Values& arguments) {
  const Callable* found = choose(candidates(cls, method), arguments);
  if (!found || !found->isStatic) failUnknown(std::string(cls), method);
  return call(*found, found->call, {}, arguments);
}

namespace {

/// The object as the nearest class that has a table of members.
struct Seen {
  const ClassInfo* cls = nullptr;
  void* self = nullptr;
};

Seen seen(const Value& self) {
  Object* object = self.object();
  if (!object)
    throw Failure(
        self.isObject() ? "using a gone object" : "a " + std::string(self.kind()) + " has no members");
  if (auto lent = self.to<Ref<Lent>>()) return {findRegistered(dotted(lent->type())), lent->as(lent->type())};
  for (const Ancestor& ancestor : ancestors(*object))
    if (const ClassInfo* cls = findRegistered(ancestor.name))
      return {cls, objectAs(object, ancestor.cppName)};
  return {};
}

}  // namespace

Opt<Value> readMember(const Value& self, std::string_view name) {
  auto [cls, target] = seen(self);
  if (!cls) return {};
  if (const Property* property = cls->findProperty(name)) return property->get(*self.object());
  const Member* member = cls->findMember(name);
  if (!member) return {};
  return member->type->get(static_cast<char*>(target) + member->offset);
}

const std::type_info* memberEnum(const Value& self, std::string_view name) {
  const ClassInfo* cls = seen(self).cls;
  if (!cls) return nullptr;
  const Property* property = cls->findProperty(name);
  const Member* member = cls->findMember(name);
  const TypeInfo* type = property ? property->type : member ? member->type : nullptr;
  return type ? type->enumType : nullptr;
}

bool writeMember(const Value& self, std::string_view name, const Value& value) {
  auto [cls, target] = seen(self);
  if (!cls) return false;
  const Property* property = cls->findProperty(name);
  const Member* member = cls->findMember(name);
  if (!property && !member) return false;
  bool readOnly = property ? !property->set : member->access == Access::ReadOnly;
  if (readOnly) throw Failure(cls->name + "." + std::string(name) + " can only be read");
  bool fits =
      property ? property->set(*self.object(), value)
               : member->type->setFromContent(static_cast<char*>(target) + member->offset, value);
  if (!fits)
    throw Failure(cls->name + "." + std::string(name) + " cannot hold " + std::string(value.kind()) + " " +
                  value.text());
  return true;
}

bool hasMethod(const Value& self, std::string_view method) { return choose(self, method, {}); }

bool hasStatic(std::string_view cls, std::string_view method) {
  const Callable* found = choose(candidates(cls, method), {});
  return found && found->isStatic;
}

const Callable& findOriginal(std::string_view cls, std::string_view method, const Values& arguments) {
  const Callable* found = choose(candidates(cls, method), arguments);
  if (!found) failUnknown(std::string(cls), method);
  return *found;
}

}  // namespace engine
