#pragma once
#include "framework/Prelude.h"

// What tools that write tables may note on a class of rows or on its members. The client reads none of it.

namespace LumoSDK::Utils {

struct Sheet {
  std::string PrimaryKeyColumn;
};

struct TableSheet {
  std::string TableName;
  ClassFn Class = nullptr, Children = nullptr;
  std::string FileName;
  bool IsArray = false, IsNewConfig = false;
};

struct ConfigDataPropertie {
  std::string Name;
  bool IsConvert = false;
};

}  // namespace LumoSDK::Utils

namespace LumoSDK::Extentions {

class TypeExtentions {
 public:
  /// Notes something on a class, or on one of its members. The first note of a kind counts.
  template <class T>
  static void Annotate(const ClassInfo& type, std::string_view member, T note) {
    notes<T>().try_emplace({&type, std::string(member)}, std::move(note));
  }
  /// The nearest note of this kind, those of the bases included; or null.
  template <class T>
  static const T* GetCustomAttribute(const ClassInfo& type, std::string_view member = {}) {
    auto own = notes<T>().find({&type, std::string(member)});
    if (own != notes<T>().end()) return &own->second;
    for (const ClassInfo* base : type.bases)
      if (const T* inherited = GetCustomAttribute<T>(*base, member)) return inherited;
    return nullptr;
  }

 private:
  template <class T>
  static auto& notes() {
    static std::map<std::pair<const ClassInfo*, std::string>, T> all;
    return all;
  }
};

}  // namespace LumoSDK::Extentions
