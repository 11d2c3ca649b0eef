#pragma once
#include "engine/core.h"
#include "framework/ClassExtentions.h"
#include "framework/Singlton.h"

namespace LumoEngine::UI::Extensions {

/// Languages by the numbers that preferences store.
enum class SystemLanguage {
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  ChineseSimplified,
  ChineseTraditional,
  Unknown
};

struct LangRecord {
  std::string Key;
  std::string Value;
  std::string Desc;
};

/// The texts of one language, as its asset holds them.
class Language : public engine::Object {
 public:
  bool IsInited = false;
  bool IsDefault = false;
  engine::List<LangRecord> Records;

  /// Blank keys and texts are left out; of equal keys the last one counts.
  engine::Map<std::string, std::string> ToMap() const;
};

/// Finds the texts that players read.
class LanguageMgr : public LumoSDK::Utils::Singlton<LanguageMgr> {
 public:
  using Table = engine::Map<std::string, std::string>;

  SystemLanguage defaultLang = SystemLanguage::English;
  engine::List<SystemLanguage> supportedLanguage{SystemLanguage::English};

  SystemLanguage currenLang() const { return current_; }
  /// Takes supported languages only. Without a table for it, keys are shown as they are.
  void currenLang(SystemLanguage language);
  void SetupLanguage(SystemLanguage language, Table table);

  /// The text of a key; the key itself when there is none. `Unknown` stands for the current language.
  std::string GetLangText(std::string_view key, SystemLanguage language = SystemLanguage::Unknown) const;

  // For scripts
  /// Only to a language that has its table.
  void ChangeLanguage(SystemLanguage language);

 private:
  SystemLanguage current_ = SystemLanguage::English;
  std::map<SystemLanguage, Table> tables_;
};

}  // namespace LumoEngine::UI::Extensions
