/*
 * Holds the parts of Value that need no template: copying and moving, text, access by kind, number
 * conversion and comparison. The accessors answer null or none when the value is of another kind,
 * and the conversions in the header build on them. Numbers cross between integer and double only
 * through integer() and number().
 */
#include "engine/core/value.h"
#include <cmath>
#include "engine/core/text.h"

namespace engine {
namespace {

// Joins several lambdas into one visitor, so that std::visit picks the one for the type held.
template <class... F>
struct Cases : F... {
  using F::operator()...;
};
template <class... F>
Cases(F...) -> Cases<F...>;

}  // namespace

Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept
    : value_(std::exchange(other.value_, {})),
      fromFloat_(other.fromFloat_) {}  // a list, too, leaves none behind
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept {
  value_ = std::exchange(other.value_, {});
  fromFloat_ = other.fromFloat_;
  return *this;
}
Value::~Value() = default;

std::string_view Value::kind() const {
  // In the order of the variant's alternatives, since its index picks the name. Change both
  // together.
  static constexpr std::string_view names[] = {"none", "bool", "integer", "double", "text", "object", "list"};
  return names[value_.index()];
}

std::string Value::text() const {
  return std::visit(
      Cases{
          [](std::monostate) { return std::string(); },
          [](bool flag) { return std::string(flag ? "True" : "False"); },
          [](int64_t number) { return numberText(number); },
          [this](double number) { return fromFloat_ ? numberText(float(number)) : numberText(number); },
          [](const std::string& text) { return text; },
          [](const Ref<Object>& ref) { return ref ? className(*ref) : std::string(); },
          [](const std::shared_ptr<const Values>& members) {
            std::string text;
            for (const Value& member : *members) text += (text.empty() ? "" : ", ") + member.text();
            return text;
          },
      },
      value_);
}

const Values& Value::items() const {
  // Gives values that are no list something lasting to refer to.
  static const Values nothing;
  auto* members = list();
  return members ? *members : nothing;
}

Object* Value::object() const {
  auto* ref = std::get_if<Ref<Object>>(&value_);
  return ref ? ref->get() : nullptr;
}

Object* Value::referred() const {
  auto* ref = std::get_if<Ref<Object>>(&value_);
  return ref ? ref->object() : nullptr;
}

const Values* Value::list() const {
  auto* members = std::get_if<std::shared_ptr<const Values>>(&value_);
  return members ? members->get() : nullptr;
}

std::optional<int64_t> Value::integer() const {
  if (auto* number = std::get_if<int64_t>(&value_)) return *number;
  // Only whole doubles pass: 3.0 gives 3, 3.5 none. The limit lies just below 2^63, so the cast
  // fits, and it also stops infinity; NaN fails the first test.
  if (auto* number = std::get_if<double>(&value_))
    if (*number == std::trunc(*number) && std::abs(*number) < 9.2e18) return int64_t(*number);
  return {};
}

std::optional<double> Value::number() const {
  if (auto* number = std::get_if<double>(&value_)) return *number;
  if (auto* number = std::get_if<int64_t>(&value_)) return double(*number);
  return {};
}

void Value::misfit(std::string_view wanted, const std::source_location& at) const {
  std::string what(kind());
  // An object is named by its class, which says more than "object"; without a live one the kind
  // remains.
  if (Object* held = object()) what = className(*held);
  throw Failure("value is " + what + ", wanted " + dotted(wanted), at);
}

bool operator==(const Value& a, const Value& b) {
  if (auto *left = a.list(), *right = b.list(); left && right) return *left == *right;
  // None and a reference whose object() is null compare equal, though the variant holds different
  // types.
  auto refers = [](const Value& value) { return value.isObject() || value.none(); };
  if (refers(a) && refers(b)) return a.object() == b.object();
  // Two integers are compared as such, since doubles would merge neighbours above 2^53. Mixed
  // kinds meet as doubles, so 1 equals 1.0. A bool has no number() and never equals 1.
  if (auto left = a.number(), right = b.number(); left && right)
    return a.value_.index() == b.value_.index() ? a.value_ == b.value_ : *left == *right;
  return a.value_ == b.value_;
}

}  // namespace engine
