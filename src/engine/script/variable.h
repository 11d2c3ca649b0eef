#pragma once
#include "engine/script/known.h"

// C++ variables as scripts use them: fields, arguments, and what containers hold.
namespace engine {

/// A variable that may move or end. It is looked for at every use, so a script never holds an address.
struct Variable {
  std::function<void*()> find;  // throws when it is no longer there
  const TypeCard* card = nullptr;
  bool readOnly = false;

  /// One that ends with the `LentScope` that is in use.
  static Variable borrowed(const void* item, const TypeCard& card, bool readOnly);
  Variable part(size_t offset, const TypeCard& type, bool constant) const;

  /// Records, maps and signals are lent; lists are made anew, all else is its value.
  Value read() const;
  void write(const Value& value) const;
  /// The place, for a change.
  void* change() const;
};

/// A variable in the hands of a script.
class Lent : public Object {
 public:
  explicit Lent(Variable variable) : variable(std::move(variable)) {}
  bool isThere() const;
  const Variable variable;
};

/// One that `ObjectAccess::canBeKept` denies. It ends with the `LentScope` that is in use.
Ref<Lent> lendObject(Object& object);

using Entries = std::vector<std::pair<Value, Value>>;

/// Keys with their values: a table of a script, or the copy of a map.
class Table : public Object {
 public:
  virtual Entries entries() const = 0;
};
Value makeTable(Entries entries);
/// Numbers first. Scripts' own tables have no order.
void sortByKey(Entries& entries);
/// Of a table, a list (counted from 1), a lent map or a JSON object; none for all else.
Opt<Entries> entriesOf(const Value& value);

/// A variable that is a Map or a Set.
class MapVariable {
 public:
  explicit MapVariable(Variable map) : map_(std::move(map)) {}

  size_t size() const;
  Values keys() const;
  Entries entries() const;
  /// None when the key is absent.
  Value get(const Value& key) const;
  /// None removes the key.
  void set(const Value& key, const Value& value) const;
  void assign(const Entries& entries) const;

 private:
  void* find(const Value& key) const;
  Variable map_;
};

/// Something with members: an object, or a record in a box or a variable.
struct Subject {
  Variable whole;  // its card is null for objects and boxes
  const std::vector<Ancestor>* classes;

  /// Throws for a gone object and for what is no object.
  static Subject of(const Value& value);
  const std::string& name() const { return classes->front().name; }
};

/// How scripts see a class that is a value to them, such as an id that they write as a text.
struct Conversion {
  Value (*toScript)(const void* item) = nullptr;      // null: they get the thing itself
  Value (*fromScript)(const Value& value) = nullptr;  // answers a box or something lent
  void (*assign)(void* item, const void* other) = nullptr;
};
bool addConversion(std::string_view cppName, Conversion conversion);
const Conversion* conversionOf(const TypeCard& card);

/// For a constant in a source file, so that it is there before any script runs.
template <class T, T (*fromScript)(const Value&)>
bool addConversion(Value (*toScript)(const void* item) = nullptr) {
  return addConversion(
      typeName<T>(),
      {toScript, [](const Value& value) { return Value(make<Box<T>>(fromScript(value))); },
       [](void* item, const void* other) { *static_cast<T*>(item) = *static_cast<const T*>(other); }});
}

/// Says that no record of this type ever ends, so that scripts may follow a field that points to one.
bool addLastingType(std::string_view cppName);

/// What a script holds of a class, enumeration or namespace.
class ScriptClass : public Object {
 public:
  explicit ScriptClass(std::string name) : name(std::move(name)) {}
  /// Of such an object, or a text itself.
  static std::string nameIn(const Value& value);
  const std::string name;
};

/// What stands in for a gone object, so that a script does not keep its memory.
class Remains : public Object {
 public:
  explicit Remains(const Object& gone) : name(className(gone)) { markGone(); }
  const std::string name;
};
/// For messages: "integer", "Kiv.Models.BagModel", "a gone Kiv.UI.BagPanel".
std::string describeValue(const Value& value);

/// An action that runs the function, with the parameters of this card. Empty for none.
ActionBase actionFrom(const Value& function, const TypeCard& card);

}  // namespace engine
