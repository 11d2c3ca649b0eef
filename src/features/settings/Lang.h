#pragma once
#include "framework/Languages.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// A language with its names. Each exists once, so references to the same language are equal.
class Lang : public Object {
 public:
  std::string englishName;
  std::string nativeName;  ///< as its speakers write it
  std::string codeName;    ///< "en", "zh-HANS"
  SystemLanguage lumoName = SystemLanguage::Unknown;

  /// In the order of their numbers.
  static List<Ref<Lang>> GetAllLang();
  static List<SystemLanguage> GetAllSystemLang();
  /// By code or English name, in any case; or none.
  static Ref<Lang> GetLang(const std::string& name);
  static Ref<Lang> GetLang(SystemLanguage language);
  /// By code or English name, exactly as written; or `Unknown`.
  static SystemLanguage GetSysLang(const std::string& name);

  std::string ToString() const { return format("ietf-{0}-{1}-{2}", englishName, nativeName, codeName); }
  bool Equals(const Ref<Lang>& other) const { return other.get() == this; }
  int GetHashCode() const;
};

}  // namespace Kiv::Game
