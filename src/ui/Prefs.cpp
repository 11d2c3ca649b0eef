#include "ui/Prefs.h"

using engine::preferences;

namespace {

engine::Value stored(const std::string& name, PropertyCatalog catalog) {
  switch (catalog) {
    case PropertyCatalog::Int:
      return preferences().integer(name);
    case PropertyCatalog::Bool:
      return preferences().integer(name) == 1;
    case PropertyCatalog::Float:
      return preferences().number(name);
    case PropertyCatalog::String:
    case PropertyCatalog::FilePath:
    case PropertyCatalog::FolderPath:
      return preferences().text(name);
  }
  return {};
}

}  // namespace

PrefsProperty::Stored PlayerPrefsProperty::Value() {
  if (!m_Value) m_Value = stored(m_Name, Catalog);
  return *m_Value;
}

void PlayerPrefsProperty::Value(const Stored& value) {
  if (m_Value && *m_Value == value) return;
  auto prefs = preferences();
  switch (Catalog) {
    case PropertyCatalog::Int:
      prefs.set(m_Name, value.as<int>());
      break;
    case PropertyCatalog::Bool:
      prefs.set(m_Name, int(value.as<bool>()));
      break;
    case PropertyCatalog::Float:
      prefs.set(m_Name, value.as<float>());
      break;
    case PropertyCatalog::String:
    case PropertyCatalog::FilePath:
    case PropertyCatalog::FolderPath:
      prefs.set(m_Name, value.none() ? std::string() : value.as<std::string>());
      break;
  }
  m_Value = value;
  prefs.save();
}
