#pragma once
#include "engine/data/files.h"
#include "engine/script.h"
#include "framework/Framework.h"
#include "framework/Prelude.h"

namespace Kiv::Utils {

/// The kinds of functions that the client calls in scripts.
struct LuaUpdaterExporter {
  static const List<std::string> HostCallLua;  ///< by the names of their C++ types
};

/// Calls the functions that scripts offer for every frame, as far as there are any.
class LuaUpdater : public Component {
 public:
  Action<float, float> luaUpdate;  ///< "Update": the frame's scaled and real seconds
  Action<> luaLateUpdate;
  Action<float> luaFixedUpdate;
  Action<bool> luaApplicationPause;
  Action<> luaReport, luaReportStart, luaReportStop;             ///< for scripts
  static inline Action<const std::string&, int> luaTRACKBACK;    ///< the same
  std::function<std::string(const std::string&)> luaGetJsonMsg;  ///< "PublicMsgInterface"

  void OnInit(Lua& environment) { Restart(environment); }
  /// Looks the functions up, once: not in every frame.
  void Restart(Lua& environment);
  void OnDispose();

 protected:
  void onFrame() override;
  void onLateFrame() override;
  void onFixedStep() override;
  void onPause() override;
  void onResume() override;
  void onDestroy() override { OnDispose(); }
};

/// Holds the scripts' one environment. They lie side by side in a folder of the saved files, where the launch
/// puts them; one that is not as the catalogue says does not run.
class LuaScriptManager : public PersistentSingleton<LuaScriptManager> {
 public:
  static constexpr const char* commonMainScriptName = "Main";
  static constexpr const char* hotfixMainScriptName = "Hotfix";
  static inline std::string hashFileName = "hash";
  static constexpr const char* address = "Scripts/";  ///< of a script in the catalogue
  static constexpr const char* label = "Lua";         ///< of all scripts
  static Folder storage();
  static std::string storagePath() { return storage().root() + "/"; }
  /// The name that a script of the catalogue has there.
  static std::string FileOf(const std::string& script) { return script.substr(script.rfind('/') + 1); }
  /// The text of a script, or none unless it lies in the storage as it was delivered.
  static Opt<std::string> ReadScript(const CatalogueEntry& script);
  static inline Action<> s_OnApplicationUpdate;  ///< for scripts: runs in every frame, and ends with them

  bool HasGameStart = false;  ///< from then on scripts are told of the end

  Ref<Lua> GetLuaEnv() const { return luaEnv_; }

  /// Runs the module that replaces methods of the game. What it throws reaches the caller.
  void StartHotfix();
  /// Runs the main module. From now on the scripts take part in every frame.
  void OnInit();
  /// Runs a module unless it has run. Its errors are logged.
  void LoadScript(const std::string& module);
  void StartGame();
  /// Begins with a fresh environment in the next frame, replacements included. What the patch module throws
  /// reaches whoever waits.
  TaskHandle Restart();
  /// The answer is there when this returns. Throws when the scripts have no "PublicMsgInterface".
  std::string SendJsonData(const std::string& json);
  /// Runs a text. Its errors are logged.
  void SafeDoString(const std::string& text);

  void Dispose() override;

  // For scripts
  static std::string hashFilePath() { return storagePath() + hashFileName; }
  /// Runs a module again that has run before.
  void ReloadScript(const std::string& module);

 protected:
  void Init() override { InitLuaEnv(); }
  void onFrame() override;
  void onQuit() override;

 private:
  void InitLuaEnv();
  Task<> startAnew();
  Opt<std::string> CustomLoader(const std::string& module) const;

  Ref<Lua> luaEnv_;
  Ref<LuaUpdater> luaUpdater_;
};

}  // namespace Kiv::Utils
