/*
 * Loads the texts of a language and switches to them, at startup or on the player's choice. Both
 * ways go through Use(), whose counter of wishes settles which of several overlapping loads may
 * take effect.
 */
#include "core/StartupLanguageInit.h"

#include "core/GameConstants.h"
#include "engine/data.h"

namespace Kiv::Startup {

Task<bool> LanguageLoader::Use(SystemLanguage language) {
  int wish = ++wishes_;
  auto asset = co_await catalogue().load<Language>("Export/Language/language_" + nameOf(language));
  // Another wish may have raised the counter while this one was loading; its texts are then
  // dropped.
  bool wanted = wish == wishes_;
  if (wanted && asset) {
    auto languages = LanguageMgr::Instance();
    languages->SetupLanguage(language, asset->ToMap());
    languages->currenLang(language);
  }
  // An overtaken wish counts as a success even without texts, so its caller neither reports an
  // error nor falls back over the newer one.
  co_return asset || !wanted;
}

void LanguageLoader::Choose(SystemLanguage language, Action<> then, Action<> otherwise) {
  start(
      [this, language, then, otherwise]() -> Task<> {
        if (!co_await Use(language)) {
          logWarning("there are no texts in " + nameOf(language));
          co_return otherwise();
        }
        // A later choice may have been faster.
        preferences().set(GameConstants::PLAYER_PREF_LANGUAGE, int(LanguageMgr::Instance()->currenLang()));
        preferences().save();
        then();
      },
      Keep{this});
}

StartupLanguageInit::StartupLanguageInit(List<SystemLanguage> supported, SystemLanguage ownLanguage) {
  if (!supported.contains(ownLanguage)) supported.add(ownLanguage);
  auto chosen = SystemLanguage(
      preferences().integer(GameConstants::PLAYER_PREF_LANGUAGE, int(SystemLanguage::English)));
  // A saved language that is not on the list gives way to the application's own, which was added
  // above if it was lacking.
  if (!supported.contains(chosen)) chosen = ownLanguage;
  LanguageMgr::Instance()->supportedLanguage = std::move(supported);
  start(load(chosen, ownLanguage), Keep{this});
}

Task<> StartupLanguageInit::load(SystemLanguage chosen, SystemLanguage ownLanguage) {
  auto loader = LanguageLoader::Instance();
  bool found = co_await loader->Use(chosen);
  if (!found && chosen != ownLanguage) found = co_await loader->Use(ownLanguage);
  if (!found) logError("there are no texts in " + nameOf(ownLanguage));
  isDone = true;
}

}  // namespace Kiv::Startup
