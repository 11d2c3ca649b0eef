/*
 * Describes one language by four names and gives access to the shared list of them. Callers get a
 * `Lang` from `GetLang` or from the accessor called after the language, and all of these end in a
 * search of the list built in the source file. Comparison goes by object, not by text, so code
 * should take its languages from here and not make its own. The functions for scripts at the end
 * work with `SystemLanguage` values where a script has no need of the object.
 */
#pragma once
#include "framework/Languages.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

/// A language with its names. Each exists once, so references to the same language are equal.
class Lang : public Object {
 public:
  // Comes from the name of the enum value, not from the table of codes. Both text lookups accept
  // it beside the code.
  std::string englishName;
  // May hold more than one name, as in "español; castellano"; the settings drop-down shows the
  // string whole.
  std::string nativeName;  ///< as its speakers write it
  // Part of the hash, and one of the two texts a lookup compares.
  std::string codeName;    ///< "en", "zh-HANS"
  // Stays `Unknown` in an object made outside the table, and no row of the table has that value.
  SystemLanguage lumoName = SystemLanguage::Unknown;

  /// In the order of their numbers.
  static List<Ref<Lang>> GetAllLang();
  /// By code or English name, in any case; or none.
  static Ref<Lang> GetLang(const std::string& name);
  // Gives an empty reference for a value without a row, such as `Unknown`, so test the result when
  // the value comes from elsewhere.
  static Ref<Lang> GetLang(SystemLanguage language);

  // clang-format off
  static Ref<Lang> Afrikaans()          { return GetLang(SystemLanguage::Afrikaans); }
  // These accessors keep nothing: each call searches the list again and returns the shared object.
  // A language added to the table needs its own accessor here only if code wants to name it
  // directly.
  static Ref<Lang> Arabic()             { return GetLang(SystemLanguage::Arabic); }
  static Ref<Lang> Basque()             { return GetLang(SystemLanguage::Basque); }
  static Ref<Lang> Belarusian()         { return GetLang(SystemLanguage::Belarusian); }
  static Ref<Lang> Bulgarian()          { return GetLang(SystemLanguage::Bulgarian); }
  static Ref<Lang> Catalan()            { return GetLang(SystemLanguage::Catalan); }
  // Has a row of its own with the plain code "zh", apart from the simplified and traditional
  // entries.
  static Ref<Lang> Chinese()            { return GetLang(SystemLanguage::Chinese); }
  static Ref<Lang> Czech()              { return GetLang(SystemLanguage::Czech); }
  static Ref<Lang> Danish()             { return GetLang(SystemLanguage::Danish); }
  static Ref<Lang> Dutch()              { return GetLang(SystemLanguage::Dutch); }
  static Ref<Lang> English()            { return GetLang(SystemLanguage::English); }
  static Ref<Lang> Estonian()           { return GetLang(SystemLanguage::Estonian); }
  static Ref<Lang> Faroese()            { return GetLang(SystemLanguage::Faroese); }
  static Ref<Lang> Finnish()            { return GetLang(SystemLanguage::Finnish); }
  static Ref<Lang> French()             { return GetLang(SystemLanguage::French); }
  static Ref<Lang> German()             { return GetLang(SystemLanguage::German); }
  static Ref<Lang> Greek()              { return GetLang(SystemLanguage::Greek); }
  static Ref<Lang> Hebrew()             { return GetLang(SystemLanguage::Hebrew); }
  static Ref<Lang> Hungarian()          { return GetLang(SystemLanguage::Hungarian); }
  static Ref<Lang> Icelandic()          { return GetLang(SystemLanguage::Icelandic); }
  static Ref<Lang> Indonesian()         { return GetLang(SystemLanguage::Indonesian); }
  static Ref<Lang> Italian()            { return GetLang(SystemLanguage::Italian); }
  static Ref<Lang> Japanese()           { return GetLang(SystemLanguage::Japanese); }
  static Ref<Lang> Korean()             { return GetLang(SystemLanguage::Korean); }
  static Ref<Lang> Latvian()            { return GetLang(SystemLanguage::Latvian); }
  static Ref<Lang> Lithuanian()         { return GetLang(SystemLanguage::Lithuanian); }
  // Listed under the code "nb", that of Bokmål, and its native name says so too.
  static Ref<Lang> Norwegian()          { return GetLang(SystemLanguage::Norwegian); }
  static Ref<Lang> Polish()             { return GetLang(SystemLanguage::Polish); }
  static Ref<Lang> Portuguese()         { return GetLang(SystemLanguage::Portuguese); }
  static Ref<Lang> Romanian()           { return GetLang(SystemLanguage::Romanian); }
  static Ref<Lang> Russian()            { return GetLang(SystemLanguage::Russian); }
  // Its code carries a region, "sr-BA", and its native name is in Cyrillic.
  static Ref<Lang> SerboCroatian()      { return GetLang(SystemLanguage::SerboCroatian); }
  static Ref<Lang> Slovak()             { return GetLang(SystemLanguage::Slovak); }
  static Ref<Lang> Slovenian()          { return GetLang(SystemLanguage::Slovenian); }
  static Ref<Lang> Spanish()            { return GetLang(SystemLanguage::Spanish); }
  static Ref<Lang> Swedish()            { return GetLang(SystemLanguage::Swedish); }
  static Ref<Lang> Thai()               { return GetLang(SystemLanguage::Thai); }
  static Ref<Lang> Turkish()            { return GetLang(SystemLanguage::Turkish); }
  static Ref<Lang> Ukrainian()          { return GetLang(SystemLanguage::Ukrainian); }
  static Ref<Lang> Vietnamese()         { return GetLang(SystemLanguage::Vietnamese); }
  // Found by the code "zh-HANS"; the plain "zh" belongs to `Chinese`.
  static Ref<Lang> ChineseSimplified()  { return GetLang(SystemLanguage::ChineseSimplified); }
  static Ref<Lang> ChineseTraditional() { return GetLang(SystemLanguage::ChineseTraditional); }
  // clang-format on

  std::string ToString() const { return format("ietf-{0}-{1}-{2}", englishName, nativeName, codeName); }

  // For scripts
  static List<SystemLanguage> GetAllSystemLang();
  // Compares addresses, which is enough while each language exists once. An empty reference is
  // unequal, and so is a separate object with the same names.
  bool Equals(const Ref<Lang>& other) const { return other.get() == this; }
  int GetHashCode() const;
  /// By code or English name, exactly as written; or `Unknown`.
  static SystemLanguage GetSysLang(const std::string& name);
};

}  // namespace Kiv::Game
