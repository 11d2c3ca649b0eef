/*
 * Turns the records of a language into a table and answers lookups from the stored tables.
 * `SetupLanguage` files a table under its language, `currenLang` or `ChangeLanguage` picks the
 * current one, and `GetLangText` reads from it. They ignore a language that `supportedLanguage`
 * lacks, so that list has to be filled first.
 */
#include "framework/Languages.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoEngine::UI::Extensions::LangRecord, (), (Key, Value, Desc))
ENGINE_CLASS(LumoEngine::UI::Extensions::Language, (engine::Object), (IsInited, IsDefault, Records))
ENGINE_ENUM(
    LumoEngine::UI::Extensions::SystemLanguage,
    (Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English,
     Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian,
     Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian,
     Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified,
     ChineseTraditional, Unknown))

namespace LumoEngine::UI::Extensions {

LanguageMgr::Table Language::ToMap() const {
  LanguageMgr::Table texts;
  texts.reserve(Records.size());
  for (const LangRecord& record : Records) {
    // Trimming serves the test only. The key is stored with its blanks, so " a" and "a" stay two
    // entries.
    if (trimmed(record.Key).empty() || trimmed(record.Value).empty()) continue;
    if (texts.has(record.Key)) engine::logWarning("a language has two texts for " + record.Key);
    texts.set(record.Key, record.Value);
  }
  return texts;
}

void LanguageMgr::currenLang(SystemLanguage language) {
  if (supportedLanguage.contains(language)) current_ = language;
}

void LanguageMgr::SetupLanguage(SystemLanguage language, Table table) {
  if (supportedLanguage.contains(language)) tables_[language] = std::move(table);
}

void LanguageMgr::ChangeLanguage(SystemLanguage language) {
  // A table alone is not enough: `currenLang` still asks the list, which may have changed since
  // the table came.
  if (tables_.contains(language)) currenLang(language);
}

std::string LanguageMgr::GetLangText(std::string_view key, SystemLanguage language) const {
  // A blank key gives an empty text, not itself as other unknown keys do.
  if (trimmed(key).empty()) return {};
  auto table = tables_.find(language == SystemLanguage::Unknown ? current_ : language);
  if (table == tables_.end()) return std::string(key);
  return table->second.orElse(key, std::string(key));
}

}  // namespace LumoEngine::UI::Extensions

namespace Kiv::Game {

std::string ClassExtentions::ToLang(std::string_view key) {
  return LumoEngine::UI::Extensions::LanguageMgr::Instance()->GetLangText(key);
}

}  // namespace Kiv::Game
