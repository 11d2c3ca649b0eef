#include "engine/script/convert.h"
#include <cxxabi.h>
#include <typeindex>
#include <unordered_map>

namespace engine {
namespace {

Lent::Scope* scopeInUse = nullptr;

/// Follows the tables that the compiler makes for dynamic_cast, so that no class has to be registered.
void collectAncestors(const std::type_info& type, ptrdiff_t offset, std::vector<Ancestor>& found) {
  found.push_back({className(type), {}, offset});
  if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
    return collectAncestors(*single->__base_type, offset, found);
  auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type);
  for (unsigned i = 0; several && i < several->__base_count; ++i) {
    const auto& base = several->__base_info[i];
    if (!base.__is_virtual_p()) collectAncestors(*base.__base_type, offset + base.__offset(), found);
  }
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

}  // namespace

const std::vector<Ancestor>& ancestors(const Object& object) {
  static std::unordered_map<std::type_index, std::vector<Ancestor>> known;
  auto [place, fresh] = known.try_emplace(typeid(object));
  if (fresh) {
    collectAncestors(typeid(object), 0, place->second);
    for (Ancestor& ancestor : place->second) {
      ancestor.cppName = cppName(ancestor.name);
      ancestor.name = withoutAnonymous(std::move(ancestor.name));
    }
  }
  return place->second;
}

void* objectAs(const Object* object, std::string_view name) {
  if (!object) return nullptr;
  for (const Ancestor& ancestor : ancestors(*object))
    if (ancestor.cppName == name)
      return static_cast<char*>(dynamic_cast<void*>(const_cast<Object*>(object))) + ancestor.offset;
  return nullptr;
}

void detail::failConversion(const Value& value, std::string_view wanted) {
  Object* object = value.object();
  throw Failure("value is " + (object ? className(*object) : std::string(value.kind())) + ", wanted " +
                dotted(wanted));
}

void* detail::itemAs(const Value& value, std::string_view name) {
  Object* object = value.object();
  if (!object) return nullptr;
  auto* lent = dynamic_cast<Lent*>(object);
  return lent ? lent->as(name) : objectAs(object, name);
}

void* detail::objectOrNone(const Value& value, std::string_view name) {
  if (value.none()) return nullptr;
  if (!value.isObject()) failConversion(value, name);
  Object* object = value.object();
  void* target = objectAs(object, name);
  if (object && !target) failConversion(value, name);
  return target;
}

const Values& detail::itemsOf(const Value& value) {
  if (!value.isList()) failConversion(value, "a list");
  return value.items();
}

int64_t detail::enumNumber(const Value& value, const std::type_info& type) {
  if (!value.isText()) return value.as<int64_t>();
  auto number = enumValue(type, value.as<std::string>());
  if (!number) throw Failure(className(type) + " has no " + value.as<std::string>());
  return *number;
}

namespace detail {
ENGINE_COMMON_TYPES()
}  // namespace detail

Arguments::~Arguments() {
  for (const Kept& kept : kept_) kept.end(kept.item);
}

const Value& Arguments::at(size_t index) const {
  static const Value none;
  return index < values_.size() ? values_[index] : none;
}

Value Lent::lend(const void* item, std::string_view type, LentAccess access) {
  auto lent = make<Lent>();
  lent->item_ = const_cast<void*>(item);
  lent->type_ = type;
  lent->access_ = access;
  if (scopeInUse) scopeInUse->items_.push_back(lent);
  return lent;
}

void* Lent::item() const {
  if (!item_) throw Failure("using an argument after its call has ended", type_, __builtin_return_address(0));
  return item_;
}

void* Lent::as(std::string_view type) const { return type == type_ ? item() : nullptr; }

Value Lent::read() const {
  if (!access_.read)
    throw Failure("has no value that a script could read", type_, __builtin_return_address(0));
  return access_.read(item());
}

void Lent::write(const Value& value) {
  if (!access_.write)
    throw Failure("has no value that a script could change", type_, __builtin_return_address(0));
  access_.write(item(), value);
}

Lent::Scope::~Scope() {
  for (auto& lent : items_) lent->item_ = nullptr;
}
Lent::Scope::Use::Use(Scope& scope) : outer_(std::exchange(scopeInUse, &scope)) {}
Lent::Scope::Use::~Use() { scopeInUse = outer_; }

StartedTask::~StartedTask() {
  if (error) guard("", "task started by a script", [this] { std::rethrow_exception(error); });
}

}  // namespace engine
