/*
 * Turns a constant table into shared `Lang` objects and answers lookups on them. The constructor
 * of `AllLanguages` makes one object per row, and `GetAllLang` returns the list holding references
 * to these objects. The other lookups search or map that list, by text through `named` or by enum
 * value, so two lookups of one language lead to the same object. `Equals` in the header depends on
 * that.
 */
#include "features/settings/Lang.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::Lang, (), (englishName, nativeName, codeName, lumoName))

namespace Kiv::Game {
namespace {

using enum SystemLanguage;

// A row has no English name, since the constructor of `AllLanguages` takes it from the enum value.
struct Names {
  SystemLanguage language;
  const char *code, *native;
};

// clang-format off
constexpr Names names[] = {
  {Afrikaans,           "af",      "Afrikaans"},
  {Arabic,              "ar",      "العربية"},
  {Basque,              "eu",      "euskara"},
  {Belarusian,          "be",      "Беларуская"},
  {Bulgarian,           "bg",      "български език"},
  {Catalan,             "ca",      "Català"},
  {Chinese,             "zh",      "中文"},
  {Czech,               "cs",      "česky; čeština"},
  {Danish,              "da",      "dansk"},
  {Dutch,               "nl",      "Nederlands"},
  {English,             "en",      "English"},
  {Estonian,            "et",      "Eesti keel"},
  {Faroese,             "fo",      "Føroyskt"},
  {Finnish,             "fi",      "suomen kieli"},
  {French,              "fr",      "français; langue française"},
  {German,              "de",      "Deutsch"},
  {Greek,               "el",      "Ελληνικά"},
  {Hebrew,              "he",      "עברית"},
  {Hungarian,           "hu",      "Magyar"},
  {Icelandic,           "is",      "Íslenska"},
  {Indonesian,          "id",      "Bahasa Indonesia"},
  {Italian,             "it",      "Italiano"},
  {Japanese,            "ja",      "日本語 (にほんご／にっぽんご)"},
  {Korean,              "ko",      "한국어 (韓國語)/조선말 (朝鮮말)"},
  {Latvian,             "lv",      "latviešu valoda"},
  {Lithuanian,          "lt",      "lietuvių kalba"},
  {Norwegian,           "nb",      "Norsk bokmål"},
  {Polish,              "pl",      "polski"},
  {Portuguese,          "pt",      "Português"},
  {Romanian,            "ro",      "română"},
  {Russian,             "ru",      "русский язык"},
  {SerboCroatian,       "sr-BA",   "српски језик"},
  {Slovak,              "sk",      "slovenčina"},
  {Slovenian,           "sl",      "slovenščina"},
  {Spanish,             "es",      "español; castellano"},
  {Swedish,             "sv",      "Svenska"},
  {Thai,                "th",      "ไทย"},
  {Turkish,             "tr",      "Türkçe"},
  {Ukrainian,           "uk",      "Українська"},
  {Vietnamese,          "vi",      "Tiếng Việt"},
  {ChineseSimplified,   "zh-HANS", "简体中文"},
  {ChineseTraditional,  "zh-HANT", "繁体中文"},
};
// clang-format on

struct AllLanguages : Singlton<AllLanguages> {
  List<Ref<Lang>> _langs;

  // Nothing sorts the list: the rows keep the order of the table. `GetAllLang` promises the order
  // of the enum's numbers, so a new row has to be put in its right place there.
  AllLanguages() {
    for (const Names& row : names) {
      auto& lang = _langs.add(make<Lang>());
      lang->englishName = nameOf(row.language);
      lang->nativeName = row.native;
      lang->codeName = row.code;
      lang->lumoName = row.language;
    }
  }
};

// Compares the code and the English name of each language in one pass, with `letters` deciding
// whether case counts. The text "zh-hans" matches the code "zh-HANS" under `Case::Ignore` but not
// under `Case::Match`.
Ref<Lang> named(const std::string& name, Case letters) {
  return Lang::GetAllLang().find([&](const Ref<Lang>& lang) {
    return sameText(lang->codeName, name, letters) || sameText(lang->englishName, name, letters);
  });
}

}  // namespace

List<Ref<Lang>> Lang::GetAllLang() { return AllLanguages::Instance()->_langs; }

List<SystemLanguage> Lang::GetAllSystemLang() {
  return GetAllLang().map([](const Ref<Lang>& lang) { return lang->lumoName; });
}

Ref<Lang> Lang::GetLang(const std::string& name) { return named(name, Case::Ignore); }

Ref<Lang> Lang::GetLang(SystemLanguage language) {
  return GetAllLang().find([&](const Ref<Lang>& lang) { return lang->lumoName == language; });
}

// Stricter than `GetLang` with the same text: "zh-HANS" gives `ChineseSimplified`, while "zh-hans"
// ends as `Unknown`.
SystemLanguage Lang::GetSysLang(const std::string& name) {
  auto lang = named(name, Case::Match);
  return lang ? lang->lumoName : Unknown;
}

// Mixes the enum value with the hash of the code and cuts the sum down to an int, so the result
// may be negative. It depends on public fields: changing either one after the object has been used
// as a key would change its hash.
int Lang::GetHashCode() const { return int(size_t(lumoName) + std::hash<std::string>()(codeName)); }

}  // namespace Kiv::Game
