/*
 * Merges the rows that the linker has gathered into one index by full class name, and answers from
 * it and from the compiler's type information what a class is, what it derives from and what its
 * enumerators are worth. The index is built at the first question and does not change afterwards,
 * so pointers into it stay valid. Lists of ancestors, and the tables made for classes that have
 * none of their own, are kept in static maps too, whose elements do not move.
 */
#include "engine/script/known.h"
#include <cxxabi.h>

// Where the linker gathers the rows.
extern "C" {
// Weak, so that a program without any rows still links: both addresses are then null and the loop
// over them ends at once.
[[gnu::weak, gnu::visibility("hidden")]] extern engine::ClassRows __start_engine_calls[];
[[gnu::weak, gnu::visibility("hidden")]] extern engine::ClassRows __stop_engine_calls[];
}

namespace engine {
namespace {

std::unordered_map<std::string_view, KnownClass> gatherRows() {
  std::unordered_map<std::string_view, KnownClass> all;
  for (const ClassRows* rows = __start_engine_calls; rows != __stop_engine_calls; ++rows) {
    KnownClass& cls = all[rows->cls];
    cls.name = rows->cls;
    // Several rows may name one class, so a row without a kind leaves the kind of an earlier one
    // in place.
    if (rows->kind) cls.kind = rows->kind;
    for (auto* row = rows->methods; row && row->name; ++row)
      if (row->original) cls.methods[row->name].push_back(row);
    for (auto* row = rows->fields; row && row->name; ++row) cls.fields[row->name] = row;
    for (auto* row = rows->enumerators; row && row->name; ++row) cls.enumerators[row->name] = row->value;
  }
  return all;
}

std::string withoutAnonymous(std::string name) {
  constexpr std::string_view anonymous = "(anonymous namespace).";
  for (size_t at; (at = name.find(anonymous)) != std::string::npos;) name.erase(at, anonymous.size());
  return name;
}

std::string cppName(std::string_view dotted) {
  std::string name;
  for (char c : dotted) name += c == '.' ? std::string("::") : std::string(1, c);
  return name;
}

Ancestor ancestor(const std::string& written, ptrdiff_t offset, const std::type_info* type) {
  std::string name = withoutAnonymous(written);
  const KnownClass* known = findKnown(name);
  if (known && known->kind && type && *known->kind->type != *type)
    known = nullptr;  // a namesake in another file
  const ClassInfo* listed = findClass(name);
  if (listed && listed->name != name) listed = nullptr;  // only called alike
  return {name, cppName(written), offset, type, known, listed};
}

/// Follows the tables that the compiler makes for dynamic_cast, so that no class has to be registered.
void collectAncestors(const std::type_info& type, ptrdiff_t offset, std::vector<Ancestor>& found) {
  found.push_back(ancestor(className(type), offset, &type));
  // A single base of this kind lies at the start of the class, so the offset passes on unchanged.
  if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
    return collectAncestors(*single->__base_type, offset, found);
  auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type);
  for (unsigned i = 0; several && i < several->__base_count; ++i) {
    const auto& base = several->__base_info[i];
    // Offsets add up on the way: a base at 16 inside one at 8 lies at 24. The place of a virtual
    // base depends on the whole object, so no fixed offset could be kept and it is left out.
    if (!base.__is_virtual_p()) collectAncestors(*base.__base_type, offset + base.__offset(), found);
  }
}

}  // namespace

const std::unordered_map<std::string_view, KnownClass>& allKnown() {
  static const auto all = gatherRows();
  return all;
}

const KnownClass* findKnown(std::string_view name) {
  auto found = allKnown().find(name);
  return found == allKnown().end() ? nullptr : &found->second;
}

const std::vector<Ancestor>& ancestors(const std::type_info& type) {
  static std::unordered_map<std::type_index, std::vector<Ancestor>> all;
  auto [place, fresh] = all.try_emplace(type);
  if (fresh) collectAncestors(type, 0, place->second);
  return place->second;
}

const std::vector<Ancestor>& ancestors(const std::string& name) {
  if (const KnownClass* known = findKnown(name); known && known->kind) return ancestors(*known->kind->type);
  if (const ClassInfo* listed = findClass(name); listed && listed->name == name)
    return ancestors(*listed->type);
  static std::unordered_map<std::string, std::vector<Ancestor>> alone;
  return alone.try_emplace(name, 1, ancestor(name, 0, nullptr)).first->second;
}

void* objectAs(const Object* object, std::string_view name) {
  if (!object) return nullptr;
  // The list belongs to the object's dynamic type, so its offsets count from the start of the
  // whole object, which is what dynamic_cast to void* finds.
  for (const Ancestor& ancestor : ancestors(typeid(*object)))
    if (ancestor.cppName == name)
      return static_cast<char*>(dynamic_cast<void*>(const_cast<Object*>(object))) + ancestor.offset;
  return nullptr;
}

const ClassInfo& classNamed(const std::string& name) {
  if (const ClassInfo* listed = findClass(name)) return *listed;
  const KnownClass* known = findKnown(name);
  if (!known || !known->kind) throw Failure("there is no class " + name);
  static std::unordered_map<std::string, ClassInfo> made;
  auto [place, fresh] = made.try_emplace(name);
  ClassInfo& info = place->second;
  if (!fresh) return info;
  info.name = name;
  // Without a dot, rfind answers npos, and npos + 1 wraps to 0, so the whole name is kept.
  info.shortName = name.substr(name.rfind('.') + 1);
  info.type = known->kind->type;
  info.create = known->kind->create;
  info.fromObject = known->kind->fromObject;
  if (!info.fromObject) info.fromObject = [](Object*) -> void* { return nullptr; };
  return info;
}

Opt<int64_t> enumeratorNamed(const std::type_info& type, std::string_view name) {
  std::string own = className(type);
  if (size_t dot = name.rfind('.'); dot != name.npos) {
    // The dots in front let only whole parts match: for "Kiv.HeroJob", "HeroJob.Knight" passes,
    // while "Job.Knight" gives none.
    if (!("." + own).ends_with("." + std::string(name.substr(0, dot)))) return {};
    name.remove_prefix(dot + 1);
  }
  if (const KnownClass* known = findKnown(own))
    if (auto found = known->enumerators.find(name); found != known->enumerators.end()) return found->second;
  return enumValue(type, name);
}

}  // namespace engine
