#include "engine/core/classes.h"
#include "engine/core/log.h"
#include "engine/script/lua_host.h"
#include "engine/script/methods.h"
#include "engine/script/patch.h"

// What scripts find in their environment.
namespace engine {
namespace {

std::string text(LuaHost& host, int index) { return host.read(index).as<std::string>(); }

Values argumentsFrom(LuaHost& host, int first) {
  Values arguments;
  for (int i = first, last = lua_gettop(host.state()); i <= last; ++i) arguments.push_back(host.read(i));
  return arguments;
}

int answer(LuaHost& host, const Value& value) {
  host.push(value);
  return 1;
}

// Objects

int callNamedMethod(LuaHost& host) {
  lua_State* state = host.state();
  std::string name = lua_tostring(state, lua_upvalueindex(1));
  if (lua_gettop(state) == 0)
    throw Failure("calling " + name + " without an object: write object:" + name + "(...)");
  return answer(host, callMethod(host.read(1), name, argumentsFrom(host, 2)));
}

/// One function for each name, whatever the class.
int pushMethod(LuaHost& host, const std::string& name) {
  lua_State* state = host.state();
  lua_getfield(state, LUA_REGISTRYINDEX, knownMethods);
  lua_pushlstring(state, name.data(), name.size());
  if (lua_rawget(state, -2) != LUA_TNIL) return 1;
  lua_pop(state, 1);
  lua_pushlstring(state, name.data(), name.size());
  lua_pushvalue(state, -1);
  lua_pushcclosure(state, &native<callNamedMethod>, 1);
  lua_pushvalue(state, -1);
  lua_insert(state, -3);
  lua_rawset(state, -4);
  return 1;
}

int readField(LuaHost& host) {
  if (lua_type(host.state(), 2) != LUA_TSTRING) return 0;
  Value self = host.read(1);
  std::string name = text(host, 2);
  if (auto lent = self.to<Ref<Lent>>(); lent && name == "value") return answer(host, lent->read());
  if (auto member = readMember(self, name)) return answer(host, *member);
  return hasMethod(self, name) ? pushMethod(host, name) : 0;
}

int writeField(LuaHost& host) {
  Value self = host.read(1);
  std::string name = text(host, 2);
  Value value = host.read(3);
  auto lent = self.to<Ref<Lent>>();
  if (lent && name == "value")
    lent->write(value);
  else if (!writeMember(self, name, value))
    throw Failure(self.text() + " has no member " + name);
  return 0;
}

int callObject(LuaHost& host) {
  auto function = host.read(1).to<Ref<Function>>();
  if (!function) throw Failure("this object cannot be called");
  return answer(host, function->call(argumentsFrom(host, 2)));
}

int describeObject(LuaHost& host) {
  Value self = host.read(1);
  return answer(host, self.object() ? self.text() : "gone object");
}

int dropObject(LuaHost& host) {
  auto* ref = static_cast<Ref<Object>*>(lua_touserdata(host.state(), 1));
  host.drop(std::move(*ref));
  ref->~Ref();
  new (ref) Ref<Object>();
  return 0;
}

int isAlive(LuaHost& host) { return answer(host, host.read(1).object() != nullptr); }

// Classes

int makeObject(LuaHost& host) {
  auto object = create(text(host, 1));
  if (!object) throw Failure("no class " + text(host, 1) + " to make an object of");
  return answer(host, object);
}

int callStaticMethod(LuaHost& host) {
  return answer(host, callStatic(text(host, 1), text(host, 2), argumentsFrom(host, 3)));
}

/// The method as it is written, for the replacement that took its place.
class Original : public Function {
 public:
  Original(std::string cls, std::string method) : cls_(std::move(cls)), method_(std::move(method)) {}
  Value call(const Values& arguments) override {
    if (hasStatic(cls_, method_)) return callOriginal(cls_, method_, {}, arguments);
    if (arguments.empty()) throw Failure("the original of " + method_ + " needs its object first");
    return callOriginal(cls_, method_, arguments.front(), Values(arguments.begin() + 1, arguments.end()));
  }

 private:
  std::string cls_, method_;
};

int patchMethod(LuaHost& host) {
  auto replacement = host.read(3).to<Ref<LuaFunction>>();
  if (!replacement || !replacement->callable) throw Failure("patch needs a class, a method and a function");
  patch(text(host, 1), text(host, 2), [replacement](const PatchedCall& call) {
    Values arguments = call.arguments;
    if (!call.self.none()) arguments.insert(arguments.begin(), call.self);
    return replacement->call(arguments);
  });
  return answer(host, make<Original>(text(host, 1), text(host, 2)));
}

int unpatchMethod(LuaHost& host) {
  unpatch(text(host, 1), text(host, 2));
  return 0;
}

// The plain language, without what leads out of it

int loadModule(LuaHost& host) {
  host.loadModule(text(host, 1));
  return 1;
}

int logText(LuaHost& host) {
  logInfo(text(host, 1));
  return 0;
}

/// Bytecode can break out of the interpreter: only text is loaded.
int loadText(lua_State* state) {
  if (lua_gettop(state) < 3) lua_settop(state, 3);
  lua_pushliteral(state, "t");
  lua_replace(state, 3);
  lua_pushvalue(state, lua_upvalueindex(1));
  lua_insert(state, 1);
  lua_call(state, lua_gettop(state) - 1, LUA_MULTRET);
  return lua_gettop(state);
}

/// Finalisers run without a count of their instructions, so a script gets none.
int setMetatable(lua_State* state) {
  if (lua_istable(state, 2)) {
    lua_pushliteral(state, "__gc");
    if (lua_rawget(state, 2) != LUA_TNIL) return luaL_error(state, "scripts have no finalisers");
    lua_pop(state, 1);
  }
  lua_pushvalue(state, lua_upvalueindex(1));
  lua_insert(state, 1);
  lua_call(state, lua_gettop(state) - 1, LUA_MULTRET);
  return lua_gettop(state);
}

void wrap(lua_State* state, const char* global, lua_CFunction function) {
  lua_getglobal(state, global);
  lua_pushcclosure(state, function, 1);
  lua_setglobal(state, global);
}

void removeField(lua_State* state, const char* table, const char* field) {
  lua_getglobal(state, table);
  lua_pushnil(state);
  lua_setfield(state, -2, field);
  lua_pop(state, 1);
}

void openPlainLanguage(lua_State* state) {
  constexpr luaL_Reg libraries[] = {
      {LUA_GNAME, luaopen_base},       {LUA_TABLIBNAME, luaopen_table}, {LUA_STRLIBNAME, luaopen_string},
      {LUA_MATHLIBNAME, luaopen_math}, {LUA_UTF8LIBNAME, luaopen_utf8}, {LUA_COLIBNAME, luaopen_coroutine}};
  for (auto [name, open] : libraries) {
    luaL_requiref(state, name, open, 1);
    lua_pop(state, 1);
  }
  for (const char* name : {"dofile", "loadfile", "collectgarbage"}) removeField(state, LUA_GNAME, name);
  removeField(state, LUA_STRLIBNAME, "dump");
  wrap(state, "load", &loadText);
  wrap(state, "setmetatable", &setMetatable);
}

void openObjects(lua_State* state) {
  luaL_newmetatable(state, objectClass);
  constexpr luaL_Reg methods[] = {
      {"__index", &native<readField>}, {"__newindex", &native<writeField>},
      {"__call", &native<callObject>}, {"__tostring", &native<describeObject>},
      {"__gc", &native<dropObject>},   {nullptr, nullptr}};
  luaL_setfuncs(state, methods, 0);
  lua_pushboolean(state, false);
  lua_setfield(state, -2, "__metatable");
  lua_pop(state, 1);

  lua_newtable(state);
  lua_newtable(state);
  lua_pushliteral(state, "v");
  lua_setfield(state, -2, "__mode");
  lua_setmetatable(state, -2);
  lua_setfield(state, LUA_REGISTRYINDEX, knownObjects);
  lua_newtable(state);
  lua_setfield(state, LUA_REGISTRYINDEX, knownMethods);
}

constexpr std::string_view prelude = R"(
  local makeObject, callStatic, loadModule, describeError = makeObject, callStatic, loadModule, describeError
  _G.makeObject, _G.callStatic, _G.loadModule, _G.describeError = nil, nil, nil, nil

  debug = { traceback = describeError }

  -- An error that comes from the count of instructions switches that count off in two places, where a script could then
  -- run for ever: in the handler of xpcall, and in what a failed coroutine closes. So neither runs there.
  local traced = xpcall
  function xpcall(run, handler, ...)
    if handler == describeError then return traced(run, handler, ...) end
    local results = table.pack(pcall(run, ...))
    if results[1] then return table.unpack(results, 1, results.n) end
    return false, handler(results[2])
  end

  local close = coroutine.close
  function coroutine.close(thread) return coroutine.status(thread) == "dead" or close(thread) end

  function coroutine.wrap(run)
    local thread = coroutine.create(run)
    return function(...)
      local results = table.pack(coroutine.resume(thread, ...))
      if not results[1] then error(results[2], 0) end
      return table.unpack(results, 2, results.n)
    end
  end

  local loaded = {}
  package = { loaded = loaded }

  function require(name)
    if loaded[name] ~= nil then return loaded[name] end
    local module = loadModule(name)
    loaded[name] = true  -- for modules that require each other
    local well, result = traced(module, describeError, name)
    if not well then
      loaded[name] = nil
      error(result, 0)
    end
    if result ~= nil then loaded[name] = result end
    return loaded[name]
  end

  function class(name)
    return setmetatable({}, {
      __index = function(_, method) return function(...) return callStatic(name, method, ...) end end,
      __call = function() return makeObject(name) end,
    })
  end

  function print(...)
    local texts = table.pack(...)
    for i = 1, texts.n do texts[i] = tostring(texts[i]) end
    log(table.concat(texts, "\t"))
  end
)";

}  // namespace

void openLuaLibrary(LuaHost& host) {
  lua_State* state = host.state();
  openPlainLanguage(state);
  openObjects(state);
  constexpr luaL_Reg functions[] = {
      {"alive", &native<isAlive>},
      {"patch", &native<patchMethod>},
      {"unpatch", &native<unpatchMethod>},
      {"loadModule", &native<loadModule>},
      {"describeError", &LuaHost::describeError},
      {"log", &native<logText>},
      {"makeObject", &native<makeObject>},
      {"callStatic", &native<callStaticMethod>},
      {nullptr, nullptr}};
  lua_pushglobaltable(state);
  luaL_setfuncs(state, functions, 0);
  lua_pop(state, 1);
  host.run(prelude, "prelude");
}

}  // namespace engine
