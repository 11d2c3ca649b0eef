#pragma once
#include "engine/loop.h"
#include "framework/Languages.h"
#include "framework/Prelude.h"

namespace Kiv::Startup {

/// Brings the texts of a language, and only then shows them: until then the player keeps what he reads.
class LanguageLoader : public Singlton<LanguageLoader> {
 public:
  /// False when there are no such texts. Of several wishes the last one counts.
  Task<bool> Use(SystemLanguage language);
  /// The player's own choice, for this run and the next ones. `then` runs when its texts are there.
  /// Without such texts it stays as it was, and `otherwise` runs.
  void Choose(SystemLanguage language, Action<> then = {}, Action<> otherwise = {});

 private:
  int wishes_ = 0;
};

/// Loads the texts of the language that the player chose, else of the application's own. Wait for `isDone`,
/// which also comes when there are none.
class StartupLanguageInit : public Object {
 public:
  StartupLanguageInit(List<SystemLanguage> supported, SystemLanguage ownLanguage);

  bool isDone = false;

 private:
  Task<> load(SystemLanguage chosen, SystemLanguage ownLanguage);
};

}  // namespace Kiv::Startup
