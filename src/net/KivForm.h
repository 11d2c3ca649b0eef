#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

namespace Kiv::Models {

/// A value of a request. Forms write an enumeration by its name, JSON by its number.
class FormValue {
 public:
  template <class T>
    requires(!std::same_as<T, FormValue> && std::constructible_from<Value, const T&>)
  FormValue(const T& value) : value_(value) {
    if constexpr (std::is_enum_v<T>) name_ = nameOf(value);
  }

  const Value& value() const { return value_; }
  std::string text() const { return name_.empty() ? value_.text() : name_; }

 private:
  Value value_;
  std::string name_;
};

/// What a request says: names and values in order, {"id", id, "count", 3}. They are given as they are; the
/// form alone escapes them.
class KivForm {
 public:
  int priority = 0;  ///< like the headers it is for the form's owner, and never sent

  KivForm() = default;
  KivForm(std::initializer_list<FormValue> namesAndValues);

  void AddField(std::string name, FormValue value) { fields_.push_back({std::move(name), std::move(value)}); }
  void Append(const KivForm& other);

  /// The body of a web form. A list is written as one pair for each element.
  std::string ToWWWForm() const;
  std::string ToJson() const;
  static std::string JsonNode(const Value& value);
  /// Nothing is escaped, and nothing left out.
  std::string ToString() const;
  /// For logs, without the values that name or open an account.
  KivForm Redacted() const;

  // For scripts
  /// Name, value, name, value, ...
  List<Value> GetArgs() const;
  /// A name that is there already throws.
  void AddHeader(const std::string& name, std::string value);
  /// Empty when there is none.
  std::string GetHeader(const std::string& name) const { return headers_.orElse(name, {}); }

 private:
  struct Field {
    std::string name;
    FormValue value;
  };
  std::vector<Field> fields_;
  Map<std::string, std::string> headers_;
};

/// JSON for logs, without the values that name or open an account.
std::string Redacted(const JsonValue& json);
bool IsSecret(std::string_view name);

}  // namespace Kiv::Models
