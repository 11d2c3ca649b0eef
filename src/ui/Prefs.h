#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

// Values in the device's preferences, and small tools for setters. They serve tools and scripts.

enum class PropertyCatalog : int { Int, Bool, Float, String, FilePath, FolderPath };

/// A value with a name and a kind.
class PrefsProperty : public engine::Object {
 public:
  using Stored = engine::Value;

  PropertyCatalog Catalog{};

  virtual std::string Name() const = 0;
  virtual void Name(std::string name) = 0;
  virtual Stored Value() = 0;
  virtual void Value(const Stored& value) = 0;

  // Of the property's own kind; another one throws.
  int IntValue() { return Value().as<int>(); }
  bool BoolValue() { return Value().as<bool>(); }
  float FloatValue() { return Value().as<float>(); }
  std::string StringValue() { return Value().none() ? std::string() : Value().as<std::string>(); }
  void IntValue(int value) { Value(value); }
  void BoolValue(bool value) { Value(value); }
  void FloatValue(float value) { Value(value); }
  void StringValue(const std::string& value) { Value(value); }
};

/// Read once from the preferences, written at every change.
class PlayerPrefsProperty : public PrefsProperty {
 public:
  PlayerPrefsProperty(std::string name, PropertyCatalog catalog) : m_Name(std::move(name)) {
    Catalog = catalog;
  }

  std::string Name() const override { return m_Name; }
  void Name(std::string name) override { m_Name = std::move(name); }
  Stored Value() override;
  void Value(const Stored& value) override;

 private:
  std::string m_Name;
  engine::Opt<Stored> m_Value;
};

/// A map of maps: `prices[shop][item]`.
template <class T1, class T2, class T3>
class MultiKeyDictionary : public engine::Map<T1, engine::Map<T2, T3>> {
 public:
  engine::Map<T2, T3>& operator[](const T1& key) { return this->ensure(key); }
  bool ContainsKey(const T1& key1, const T2& key2) const {
    auto inner = this->find(key1);
    return inner && inner->has(key2);
  }
};

/// For setters whose change has consequences: true when the value was another one.
struct SetPropertyUtilityExt {
  static bool SetClass(engine::Ref<engine::Object>& current, const engine::Ref<engine::Object>& value) {
    return change(current, value);
  }
  template <class T>
  static bool SetClass(T& current, const T& value) {
    return change(current, value);
  }

  // For scripts
  static bool SetColor(engine::Color& current, const engine::Color& value) { return change(current, value); }

 private:
  template <class T>
  static bool change(T& current, const T& value) {
    if (current == value) return false;
    current = value;
    return true;
  }
};

/// A name for menus, attached to a class by `engine::Notes`.
struct MenuNameAttribute {
  std::string showName;
};
