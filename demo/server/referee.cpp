/*
 * Runs a battle inside a Lua interpreter, with JSON texts going in and coming out. The constructor
 * loads the prelude, which connects the tables and the battle script, and sends the set-up; after
 * that, each text heard updates the serial and, once a finishing message comes, the winner. Script
 * code runs through call(), which turns its errors into exceptions.
 */
#include "demo/server/referee.h"

#include <filesystem>
#include <lua.hpp>
#include <stdexcept>

#include "demo/server/tables.h"

namespace demo {
namespace {

/// Gives the script what a client would: its modules, and the tables that it asks for.
constexpr const char* prelude = R"(
  local folder, rowText = ...
  package.path = folder .. "/?.lua"
  local Json = require "Json"

  local function finder(tableName)
    local known = {}
    return function(_, id)
      known[id] = known[id] or Json.read(rowText(tableName, id))
      return known[id]
    end
  end
  local tables = {
    FindNewSkillData = finder "New_SkillData", FindNewBuffData = finder "New_BuffData",
    FindMonsterShapeById = finder "ConfigMonsterShape",
  }
  function class() return { Instance = function() return tables end } end

  require "Battle"
)";

int rowText(lua_State* lua) {
  const json::object* row = findRow(lua_tostring(lua, 1), lua_tointeger(lua, 2));
  // A missing row reaches the script as the JSON text null, not as an error.
  lua_pushstring(lua, row ? json::serialize(*row).c_str() : "null");
  return 1;
}

std::string scriptFolder() {
  // The folder is found from the program's own file, so the directory it is started from doesn't
  // matter.
  return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo/world/content/Scripts";
}

}  // namespace

Referee::Referee(const std::string& setUp) : lua_(luaL_newstate(), lua_close) {
  luaL_openlibs(lua_.get());
  // The loaded chunk lies lowest on the stack and its two arguments above it, in the order in
  // which the prelude takes them from its dots.
  luaL_loadstring(lua_.get(), prelude);
  lua_pushstring(lua_.get(), scriptFolder().c_str());
  lua_pushcfunction(lua_.get(), rowText);
  call(2);
  opening_ = hear(setUp);
}

std::string Referee::hear(const std::string& text) {
  constexpr int finish = 7, attackers = 1;
  lua_getglobal(lua_.get(), "PublicMsgInterface");
  lua_pushlstring(lua_.get(), text.data(), text.size());
  std::string answer = call(1);

  json::value batch = json::parse(answer);
  serial_ = batch.at("serial").as_string();
  for (const json::value& message : batch.at("msgs").as_array())
    if (message.at("type") == finish) attackerWon_ = message.at("winer") == attackers;
  return answer;
}

void Referee::playOut() {
  constexpr int mostTurns = 300, shown = 102;
  // Each round reports the last answer as shown, by its serial; hear() then stores the next serial
  // for the round after.
  for (int turn = 0; turn < mostTurns && !attackerWon_; ++turn)
    hear(json::serialize(json::array{{{"type", shown}, {"serial", serial_}}}));
  attackerWon_ = attackerWon_.value_or(false);
}

std::string Referee::call(int arguments) {
  bool failed = lua_pcall(lua_.get(), arguments, 1, 0) != LUA_OK;
  const char* text = lua_tostring(lua_.get(), -1);
  // The text must be copied before the pop, as Lua may free the string once it is off the stack.
  std::string result = text ? text : "";
  lua_pop(lua_.get(), 1);
  if (failed) throw std::runtime_error(result);
  return result;
}

}  // namespace demo
