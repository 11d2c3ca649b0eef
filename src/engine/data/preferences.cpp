#include "engine/data/preferences.h"

#include <boost/json.hpp>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/data/own_files.h"

namespace engine {
namespace {

constexpr std::string_view FileName = "preferences.json";

/// All scopes as one JSON object of objects; the scope without a name is "".
struct Store {
  std::string root;  // of the folder that it was read from
  boost::json::object scopes;
  bool changed = false;

  void load() {
    root = saved().root();
    scopes.clear();
    changed = false;
    if (root.empty()) return;
    auto text = readUpTo(saved(), FileName);
    if (!text) return;
    ParsedJson parsed = parseJson(*text);
    if (parsed && parsed.value.is_object()) {
      scopes = parsed.value.get_object();
    } else {
      logError("damaged preferences, kept as " + std::string(FileName) + ".damaged: " + parsed.error);
      replaceFile(saved(), std::string(FileName) + ".damaged", *text);
    }
  }
};

Store& store() {
  static Store store;
  if (store.root != saved().root()) store.load();
  return store;
}

const JsonValue* valueOf(const std::string& scope, std::string_view key) {
  const JsonValue* values = store().scopes.if_contains(scope);
  return values ? find(*values, key).get() : nullptr;
}

void change(const std::string& scope, std::string_view key, JsonValue value) {
  JsonValue& values = store().scopes[scope];
  if (!values.is_object()) values = boost::json::object();
  JsonValue& place = values.get_object()[key];
  if (place == value) return;
  place = std::move(value);
  store().changed = true;
}

}  // namespace

int Preferences::integer(std::string_view key, int fallback) const {
  const JsonValue* value = valueOf(scope_, key);
  const int64_t* number = value ? value->if_int64() : nullptr;
  return number && std::in_range<int>(*number) ? int(*number) : fallback;
}

float Preferences::number(std::string_view key, float fallback) const {
  const JsonValue* value = valueOf(scope_, key);
  const double* number = value ? value->if_double() : nullptr;
  return number ? float(*number) : fallback;
}

std::string Preferences::text(std::string_view key, std::string_view fallback) const {
  const JsonValue* value = valueOf(scope_, key);
  return std::string(value && value->is_string() ? std::string_view(value->get_string()) : fallback);
}

bool Preferences::has(std::string_view key) const { return valueOf(scope_, key); }

void Preferences::set(std::string_view key, int value) { change(scope_, key, value); }
void Preferences::set(std::string_view key, float value) { change(scope_, key, double(value)); }
void Preferences::set(std::string_view key, std::string_view value) {
  change(scope_, key, boost::json::string(value));
}

void Preferences::remove(std::string_view key) {
  JsonValue* values = store().scopes.if_contains(scope_);
  if (values && values->is_object() && values->get_object().erase(key)) store().changed = true;
}

void Preferences::removeAll() {
  store().scopes.erase(scope_);
  store().changed = true;
}

bool Preferences::save() {
  if (!store().changed || store().root.empty()) return true;
  store().changed = !replaceFile(saved(), FileName, writeJson(store().scopes));
  return !store().changed;
}

Preferences Preferences::scope(std::string_view name) const {
  return Preferences(scope_.empty() ? std::string(name) : scope_ + "/" + std::string(name));
}

Preferences preferences() { return Preferences(std::string()); }

}  // namespace engine
