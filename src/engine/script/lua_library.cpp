/*
 * Sets up the Lua environment of scripts and answers what they do with engine objects.
 * openLuaLibrary opens the plain libraries, builds the metatable that engine objects share, adds
 * the global functions and last runs the Lua prelude, which needs all of these. After that,
 * reading, assigning, calling or printing an object lands in a handler here, which reads Values
 * from the Lua stack, hands them to the member, method, map or signal code, and returns how many
 * results it pushed. Tables in the Lua registry carry what is shared between calls.
 */
#include "engine/core/classes.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/script/lua_host.h"
#include "engine/script/members.h"
#include "engine/script/methods.h"
#include "engine/script/running_call.h"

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

// Lua promises a C function only 20 free stack slots, so room is asked for before a list of
// unknown length is pushed. An empty list returns 0, which the script sees as no results.
int answerAll(LuaHost& host, const Values& values) {
  host.room(int(values.size()));
  for (const Value& value : values) host.push(value);
  return int(values.size());
}

/// What a call has answered; the first of it may stand for several results.
int answerCall(LuaHost& host, const Values& values) {
  auto several = values.front().to<Ref<Results>>();
  return several ? answerAll(host, several->values) : answerAll(host, values);
}

/// The variable that a value lends, when it has this form.
const Variable* lentAs(const Value& value, TypeCard::Form form) {
  // This reference ends with the function, so the pointer handed back is good only while something
  // else, such as the caller's `value`, holds the Lent.
  auto lent = value.to<Ref<Lent>>();
  return lent && lent->variable.card->form == form ? &lent->variable : nullptr;
}

// Signals

/// All signals look alike, but for the card that calls their actions.
struct AnySignal : SignalBase {
  using SignalBase::put;
  using SignalBase::removeOwn;
  using SignalBase::run;
};

bool isSignalMethod(std::string_view name) {
  return name == "add" || name == "set" || name == "remove" || name == "hook";
}

void changeSignal(const Variable& variable, std::string_view method, const Values& arguments) {
  if (!isSignalMethod(method) || arguments.size() != 1)
    throw Failure("a signal has add, set, remove and hook, each for one function");
  // Converted before change() and clear(), so an argument that fails to convert leaves the signal
  // with the handlers it had.
  ActionBase action = actionFrom(arguments.front(), *variable.card);
  auto& signal = *static_cast<AnySignal*>(variable.change());
  if (method == "remove") return signal.removeOwn(action);
  if (method == "set") signal.clear();
  signal.put(action, method == "hook" ? detail::Rank::Last : detail::Rank::Owner);
}

void fireSignal(const Variable& variable, const Values& values) {
  struct Firing {
    const TypeCard& card;
    Arguments arguments;
  } firing{*variable.card, Arguments(values)};
  firing.card.call(ActionBase(), firing.arguments);  // what does not fit fails here, not in each handler
  // The lambda captures nothing and gets the card and the arguments through the pointer to
  // `firing`. That lives on this stack frame, so run must be done with it when it returns.
  static_cast<AnySignal*>(variable.find())
      ->run(
          [](const ActionBase& action, void* given) {
            auto& [card, arguments] = *static_cast<Firing*>(given);
            card.call(action, arguments);
          },
          &firing);
}

// Objects and classes

int callNamedMethod(LuaHost& host) {
  lua_State* state = host.state();
  std::string name = lua_tostring(state, lua_upvalueindex(1));
  // `object.open()` passes nothing and is caught here; `object.open(5)` does pass something, and
  // the 5 is then taken for the object.
  if (lua_gettop(state) == 0)
    throw Failure("calling " + name + " without an object: write object:" + name + "(...)");
  Value self = host.read(1);
  const Variable* signal = lentAs(self, TypeCard::Signal);
  if (!signal) return answerCall(host, resultsOfMethod(self, name, argumentsFrom(host, 2)));
  changeSignal(*signal, name, argumentsFrom(host, 2));
  return 0;
}

/// One function for each name, whatever the class.
int pushMethod(LuaHost& host, const std::string& name) {
  // Closures are kept by name in a registry table, so reading a method twice gives the same
  // function.
  lua_State* state = host.state();
  lua_getfield(state, LUA_REGISTRYINDEX, knownMethods);
  lua_pushlstring(state, name.data(), name.size());
  if (lua_rawget(state, -2) != LUA_TNIL) return 1;
  lua_pop(state, 1);
  lua_pushlstring(state, name.data(), name.size());
  lua_pushvalue(state, -1);
  lua_pushcclosure(state, &native<callNamedMethod>, 1);
  lua_pushvalue(state, -1);
  // Before this the stack is table, name, closure, closure; moving the top down gives table,
  // closure, name, closure. lua_rawset uses up the last two and leaves a closure on top to be
  // returned.
  lua_insert(state, -3);
  lua_rawset(state, -4);
  return 1;
}

int callStaticMethod(LuaHost& host) {
  return answerCall(
      host, resultsOfStatic(
                text(host, lua_upvalueindex(1)), text(host, lua_upvalueindex(2)), argumentsFrom(host, 1)));
}

int readOfClass(LuaHost& host, const std::string& cls, const std::string& name) {
  if (auto member = readStatic(cls, name)) return answer(host, *member);
  if (!hasStatic(cls, name)) throw Failure(cls + " has no static member " + name);
  host.push(cls);
  host.push(name);
  lua_pushcclosure(host.state(), &native<callStaticMethod>, 2);
  return 1;
}

// The order of the cases settles what a name means: a map claims every key for its entries, and at
// the end fields come before the `value` of something lent, and that before methods. Returning 0
// makes the script read nil.
int readOfObject(LuaHost& host) {
  Value self = host.read(1), key = host.read(2);
  if (auto* map = lentAs(self, TypeCard::Map)) return answer(host, MapVariable(*map).get(key));
  if (!key.isText()) return 0;
  std::string name = key.text();
  if (auto cls = self.to<Ref<ScriptClass>>()) return readOfClass(host, cls->name, name);
  if (lentAs(self, TypeCard::Signal)) return isSignalMethod(name) ? pushMethod(host, name) : 0;
  if (auto json = self.to<Ref<Box<JsonValue>>>()) {
    auto member = find(json->value, name);
    return member ? answer(host, toValue(*member)) : 0;
  }
  if (auto member = readField(self, name)) return answer(host, *member);
  if (auto lent = self.to<Ref<Lent>>(); lent && name == "value") return answer(host, lent->variable.read());
  return hasMethod(self, name) ? pushMethod(host, name) : 0;
}

int writeOfObject(LuaHost& host) {
  Value self = host.read(1), key = host.read(2), value = host.read(3);
  // `value` stands for the whole lent variable only when that has no member of this name, the same
  // rule as for reading.
  auto lent = self.to<Ref<Lent>>();
  if (auto* map = lentAs(self, TypeCard::Map))
    MapVariable(*map).set(key, value);
  else if (auto cls = self.to<Ref<ScriptClass>>())
    writeStatic(cls->name, key.text(), value);
  else if (lent && key == Value("value") && !readField(self, "value"))
    lent->variable.write(value);
  else
    writeField(self, key.text(), value);
  return 0;
}

// Lua puts the called object first, so `Door{ width = 2 }` arrives with the class at 1 and the
// table of members at 2.
int callObject(LuaHost& host) {
  Value self = host.read(1);
  if (auto cls = self.to<Ref<ScriptClass>>()) return answer(host, makeByName(cls->name, host.read(2)));
  if (auto function = self.to<Ref<Function>>())
    return answerCall(host, {function->call(argumentsFrom(host, 2))});
  const Variable* signal = lentAs(self, TypeCard::Signal);
  if (!signal) throw Failure(describeValue(self) + " cannot be called");
  fireSignal(*signal, argumentsFrom(host, 2));
  return 0;
}

/// For `pairs` and `#`: the keys and the values of a map or a JSON object, as two lists.
int listEntries(LuaHost& host) {
  Value self = host.read(1);
  auto json = self.to<Ref<Box<JsonValue>>>();
  auto entries = entriesOf(json ? toValue(json->value) : self);
  if (!entries) throw Failure(describeValue(self) + " has no keys to walk");
  Values keys, values;
  // Both lists grow in step: the iterator in the prelude pairs keys[i] with values[i].
  for (const auto& [key, value] : *entries) {
    keys.push_back(key);
    values.push_back(value);
  }
  return answerAll(host, {keys, values});
}

int describeObject(LuaHost& host) {
  Value self = host.read(1);
  return answer(host, describeValue(self));
}

// Lua frees a userdata without running a destructor, so the reference is given up here. An empty
// one is built in its place, so the memory still holds a valid Ref should the userdata be reached
// again.
int dropObject(LuaHost& host) {
  auto* ref = static_cast<Ref<Object>*>(lua_touserdata(host.state(), 1));
  host.drop(std::move(*ref));
  ref->~Ref();
  new (ref) Ref<Object>();
  return 0;
}

int isAlive(LuaHost& host) {
  Value value = host.read(1);
  auto lent = value.to<Ref<Lent>>();
  return answer(host, lent ? lent->isThere() : value.object() != nullptr);
}

int findClassByName(LuaHost& host) {
  std::string name = ScriptClass::nameIn(host.read(1));
  return answer(host, make<ScriptClass>(findKnown(name) ? name : classNamed(name).name));
}

// Replacements

/// The method as it is written, for the replacement that took its place.
class Original : public Function {
 public:
  Original(std::string cls, std::string method) : cls_(std::move(cls)), method_(std::move(method)) {}
  Value call(const Values& arguments) override {
    // While a call of the method is running, whether that call has an object tells if the method
    // is static; otherwise the class is asked.
    auto* running = RunningCall::find(cls_, method_);
    if (running ? running->call.self.none() : hasStatic(cls_, method_))
      return callOriginal(cls_, method_, {}, arguments);
    if (arguments.empty()) throw Failure("the original of " + method_ + " needs its object first");
    // `original(door, 3)` calls the method on door with the argument 3, the same order in which
    // patchMethod passes them to the replacement.
    return callOriginal(cls_, method_, arguments.front(), Values(arguments.begin() + 1, arguments.end()));
  }

 private:
  std::string cls_, method_;
};

int patchMethod(LuaHost& host) {
  auto replacement = host.read(3).to<Ref<LuaFunction>>();
  if (!replacement) throw Failure("patch needs a class, a method and a function");
  std::string cls = ScriptClass::nameIn(host.read(1));
  // The lambda holds its own reference to the Lua function, which keeps it alive for as long as
  // the lambda exists.
  patch(cls, text(host, 2), [replacement](const PatchedCall& call) {
    Values arguments = call.arguments;
    if (!call.self.none()) arguments.insert(arguments.begin(), call.self);
    return replacement->call(arguments);
  });
  return answer(host, make<Original>(cls, text(host, 2)));
}

int unpatchMethod(LuaHost& host) {
  unpatch(ScriptClass::nameIn(host.read(1)), text(host, 2));
  return 0;
}

// The plain language, without what leads out of it

int loadModule(LuaHost& host) {
  // The 1 returned below relies on this leaving the module's function on top of the stack; require
  // then calls it.
  host.loadModule(text(host, 1));
  return 1;
}

int logText(LuaHost& host) {
  logInfo(text(host, 1));
  return 0;
}

/// Bytecode can break out of the interpreter: only text is loaded.
int loadText(lua_State* state) {
  // Pads to three so that the mode has a slot, but not to four: load treats an environment given
  // as nil differently from one left out. `load(s)` becomes `load(s, nil, "t")`, and a mode that
  // the script gave is overwritten.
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
  // Lua marks an object for finalisation only if the metatable has __gc at the moment it is set,
  // so a look at this point is enough; adding the field later has no effect.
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

// The global as it was becomes the first upvalue of its replacement, so the library that defines
// it has to be open already.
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
      {"__index", &native<readOfObject>}, {"__newindex", &native<writeOfObject>},
      {"__call", &native<callObject>},    {"__tostring", &native<describeObject>},
      {"__gc", &native<dropObject>},      {nullptr, nullptr}};
  luaL_setfuncs(state, methods, 0);
  // With this field set, getmetatable on an engine object gives false instead of the table of
  // handlers.
  lua_pushboolean(state, false);
  lua_setfield(state, -2, "__metatable");
  lua_setglobal(state, "objects");  // until the prelude has completed it

  lua_newtable(state);
  lua_newtable(state);
  // Weak values: an entry here does not by itself keep its object from being collected. The table
  // of methods below is an ordinary one, so its functions stay.
  lua_pushliteral(state, "v");
  lua_setfield(state, -2, "__mode");
  lua_setmetatable(state, -2);
  lua_setfield(state, LUA_REGISTRYINDEX, knownObjects);
  lua_newtable(state);
  lua_setfield(state, LUA_REGISTRYINDEX, knownMethods);
}

// Takes the host's helpers into locals and clears their globals. `#map` lists all entries to count
// them. xpcall keeps its native form only for describeError; another handler runs after pcall has
// unwound the stack, so it no longer sees where the error arose. require enters `true` before it
// runs a module, so two modules that require each other do not loop: the second gets `true` for
// the unfinished first. A failure takes the mark away and the next require tries again, while a
// module that returns nil stays `true`.
constexpr std::string_view prelude = R"(
  local objects, listEntries, loadModule, describeError = objects, listEntries, loadModule, describeError
  _G.objects, _G.listEntries, _G.loadModule, _G.describeError = nil, nil, nil, nil

  function objects.__len(map) return #listEntries(map) end
  function objects.__pairs(map)
    local keys, values = listEntries(map)
    local at = 0
    return function()
      at = at + 1
      return keys[at], values[at]
    end
  end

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
      {"class", &native<findClassByName>},
      {"listEntries", &native<listEntries>},
      {nullptr, nullptr}};
  lua_pushglobaltable(state);
  luaL_setfuncs(state, functions, 0);
  lua_pop(state, 1);
  // Must come last: the prelude begins by picking up `objects`, `listEntries`, `loadModule` and
  // `describeError` from the globals set above.
  host.run(prelude, "prelude");
}

}  // namespace engine
