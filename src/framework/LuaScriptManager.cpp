/*
 * Runs the scripts in one environment and ties them to the frame loop. `InitLuaEnv` makes the
 * environment with a loader that reads from the storage folder, `StartHotfix` runs the patch
 * module, and `OnInit` runs the main module. Only then does `LuaUpdater` look up its functions by
 * name, because the modules have to define them first. `Dispose` lets go of those functions before
 * it closes the environment, and `Restart` goes through the whole sequence again.
 */
#include "framework/LuaScriptManager.h"

#include "engine/assets.h"
#include "engine/core/class_tables.h"
#include "engine/data/codec.h"
#include "engine/data/own_files.h"
#include "engine/input.h"

ENGINE_CLASS(Kiv::Utils::LuaUpdater, (), ())
ENGINE_CLASS(Kiv::Utils::LuaScriptManager, (), (HasGameStart))

namespace Kiv::Utils {
namespace {

/// A kind that no function of a script can become does not compile.
template <class Callback>
std::string kind() {
  static_assert(cardOf<Callback>.writable);
  return std::string(typeName<Callback>());
}

}  // namespace

// These are the signatures of the function fields in `LuaUpdater`, such as `Action<float>` for
// `luaFixedUpdate`. Keep both in step.
const List<std::string> LuaUpdaterExporter::HostCallLua{
    kind<Action<>>(),
    kind<Action<float>>(),
    kind<Action<float, float>>(),
    kind<Action<bool>>(),
    kind<Action<const std::string&, int>>(),
    kind<std::function<std::string(const std::string&)>>()};

Folder LuaScriptManager::storage() { return Folder(saved().root() + "/Lua"); }

void LuaScriptManager::InitLuaEnv() {
  // An environment that is there stays, so a fresh one needs `Dispose` first.
  if (luaEnv_) return;
  luaEnv_ =
      make<Lua>(LuaSettings{.loader = [this](const std::string& module) { return CustomLoader(module); }});
  HasGameStart = false;
}

Opt<std::string> LuaScriptManager::ReadScript(const CatalogueEntry& script) {
  std::string file = FileOf(script.address);
  auto text = readUpTo(storage(), file, script.size);
  // The digest is taken from the very text that is returned, so a file that changes after the read
  // cannot slip past the check.
  return text && sha256(*text) == script.digest ? text : Opt<std::string>();
}

/// "battle.logic.Main" is looked for as "Main", from whatever folder of the content it came.
Opt<std::string> LuaScriptManager::CustomLoader(const std::string& module) const {
  // In "battle.logic.Main" the last dot is at 12, so the name starts at 13. Without a dot `rfind`
  // gives `npos`, and `npos` + 1 wraps to 0, which keeps the whole name.
  std::string file = module.substr(module.rfind('.') + 1) + ".lua";
  // Entries from different folders can share a file name. The search goes on until the stored file
  // matches the digest of one of them.
  for (const std::string& script : catalogue().withLabel(label))
    if (FileOf(script) == file)
      if (auto text = ReadScript(*catalogue().entry(script))) return text;
  // No entry has matched by now. A file that is present gets logged, a missing one does not, and
  // the loader gets nothing in both cases.
  if (storage().hasFile(file)) logError("the script " + file + " is not the one that was delivered");
  return {};
}

void LuaScriptManager::StartHotfix() {
  if (luaEnv_) luaEnv_->run(format("require '{0}'", hotfixMainScriptName), "chunk");
}

void LuaScriptManager::LoadScript(const std::string& module) {
  if (!luaEnv_) return;
  luaEnv_->set("wantedModule", module);  // as a value, so that no name becomes code
  SafeDoString("require(wantedModule)");
}

void LuaScriptManager::OnInit() {
  if (!luaEnv_) return;
  double begin = steadyNow();
  LoadScript(commonMainScriptName);
  logInfo(format("Common.Main use {0}ms", int((steadyNow() - begin) * 1000)));
  // The updater outlives `Dispose`, so after a restart this finds the same component and only its
  // functions are looked up anew.
  luaUpdater_ = node().componentOrAdd<LuaUpdater>();
  luaUpdater_->OnInit(*luaEnv_);
}

void LuaScriptManager::SafeDoString(const std::string& text) {
  if (luaEnv_) guard(this, "chunk", [&] { luaEnv_->run(text, "chunk"); });
}

void LuaScriptManager::ReloadScript(const std::string& module) {
  if (!luaEnv_) return;
  luaEnv_->set("wantedModule", module);
  // `require` does not run a module again while `package.loaded` has an entry for it, so the entry
  // has to go before `LoadScript`.
  SafeDoString("package.loaded[wantedModule] = nil");
  LoadScript(module);
}

void LuaScriptManager::StartGame() {
  if (!luaEnv_) return;
  HasGameStart = true;
  logInfo(format("GameMain use {0}ms", 0));
}

TaskHandle LuaScriptManager::Restart() { return start(startAnew(), EndWith{this}); }

Task<> LuaScriptManager::startAnew() {
  co_await nextFrame();  // the caller may be one of the functions that end here
  Dispose();
  InitLuaEnv();
  StartHotfix();
  OnInit();
}

std::string LuaScriptManager::SendJsonData(const std::string& json) {
  // The function comes from the updater, which exists only after `OnInit`. A caller who is early
  // makes the main module run now.
  if (!luaUpdater_) OnInit();
  // An empty `std::function` would throw `std::bad_function_call`. The test gives a message that
  // names what is missing.
  if (!luaUpdater_->luaGetJsonMsg) throw Failure("the scripts have no PublicMsgInterface");
  return luaUpdater_->luaGetJsonMsg(json);
}

void LuaScriptManager::Dispose() {
  s_OnApplicationUpdate = {};
  if (luaUpdater_) luaUpdater_->OnDispose();
  // The member is emptied before the closing starts, so code that runs meanwhile finds no
  // environment and a second `Dispose` closes nothing.
  if (auto environment = std::exchange(luaEnv_, {})) guard(this, "Dispose", [&] { environment->close(); });
}

void LuaScriptManager::onFrame() {
  guard(this, "s_OnApplicationUpdate", [] { s_OnApplicationUpdate(); });
  // While a text field has the focus, the back key is not passed to the scripts.
  if (!luaEnv_ || !input().backPressed() || InputField::focused()) return;
  if (auto exit = luaEnv_->function("OnAndroidExit")) guard(this, "OnAndroidExit", [&] { exit->call({}); });
}

void LuaScriptManager::onQuit() {
  // Has to come before `Dispose`, since `SafeDoString` does nothing without an environment.
  if (HasGameStart) SafeDoString("GameMain.OnApplicationQuit()");
  Dispose();
}

// The functions of every frame

void LuaUpdater::Restart(Lua& environment) {
  auto find = [&](auto& function, const char* name) {
    // The type of the field decides which signature is asked for: `luaUpdate` asks for an
    // `Action<float, float>`.
    function = environment.callback<std::remove_reference_t<decltype(function)>>(name);
  };
  find(luaUpdate, "Update");
  find(luaLateUpdate, "LateUpdate");
  find(luaFixedUpdate, "FixedUpdate");
  find(luaApplicationPause, "OnApplicationPause");
  find(luaReport, "report");
  find(luaReportStart, "reportStart");
  find(luaReportStop, "reportStop");
  find(luaTRACKBACK, "__G__TRACKBACK__");
  find(luaGetJsonMsg, "PublicMsgInterface");
}

void LuaUpdater::OnDispose() {
  luaUpdate = {};
  luaLateUpdate = luaReport = luaReportStart = luaReportStop = {};
  luaFixedUpdate = {};
  luaApplicationPause = {};
  // This one is static, so clearing it here clears it for every updater.
  luaTRACKBACK = {};
  luaGetJsonMsg = {};
}

void LuaUpdater::onFrame() {
  guard(this, "luaUpdate err : ", [&] { luaUpdate(clock().delta, clock().realDelta); });
}
void LuaUpdater::onLateFrame() {
  guard(this, "luaLateUpdate err : ", [&] { luaLateUpdate(); });
}
void LuaUpdater::onFixedStep() {
  guard(this, "luaFixedUpdate err : ", [&] { luaFixedUpdate(fixedStep); });
}
void LuaUpdater::onPause() { luaApplicationPause(true); }
void LuaUpdater::onResume() { luaApplicationPause(false); }

}  // namespace Kiv::Utils
