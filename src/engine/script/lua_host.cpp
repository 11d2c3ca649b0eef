/*
 * Runs scripts in a Lua state and carries values across its border both ways. A call from the game
 * opens a Visit, pushes a function with its arguments and goes through callTop, which limits
 * instructions and memory and reads back the results. A call from a script comes in through
 * callNative, which turns exceptions into Lua errors. Both work on running_, the stack in use at
 * the moment. Visits are counted, and destroying dropped objects and closing the state wait in
 * settle until none is left.
 */
#include "engine/script/lua_host.h"
#include "engine/core/log.h"
#include "engine/core/numbers.h"
#include "engine/loop/frame.h"
#include "engine/script/patch.h"

namespace engine {
namespace {

constexpr int hookInterval = 1000;  // instructions
constexpr int stepKilobytes = 64;   // collected a frame
constexpr size_t restBytes = 64 << 10;
constexpr int deepestTable = 50;     // a table that holds itself has no end
constexpr int releaseInterval = 60;  // frames

/// Another value for as long as it lives.
template <class T>
class Swapped {
 public:
  Swapped(T& place, T value) : place_(place), old_(std::exchange(place, value)) {}
  ~Swapped() { place_ = old_; }
  Swapped(const Swapped&) = delete;

 private:
  T& place_;
  T old_;
};

std::string textAt(lua_State* state, int index) {
  size_t size = 0;
  const char* text = lua_tolstring(state, index, &size);
  return text ? std::string(text, size) : "script error";
}

Signal<>& collecting() {
  static Signal<> hosts;
  return hosts;
}

}  // namespace

LuaHost::LuaHost(LuaSettings settings) : settings_(std::move(settings)) {
  main_ = running_ = lua_newstate(&allocate, this);
  if (!main_) throw Failure("no memory for scripts");
  *static_cast<LuaHost**>(lua_getextraspace(main_)) = this;
  // A coroutine inherits the hook from the thread that creates it, so its instructions count too.
  lua_sethook(main_, &countInstructions, LUA_MASKCOUNT, hookInterval);
  openLuaLibrary(*this);
  stage(Stage::FrameEnd).add({this, &LuaHost::collect});
  collecting().add({this, &LuaHost::collectAll});
}

LuaHost::~LuaHost() { close(); }

void LuaHost::close() {
  closed_ = true;
  settle();
}

// With a function and two arguments below top 7, taken is 3 and the stack goes back to 4, however
// the call ends. Once the environment has ended there is no state, and the stack is left alone.
LuaHost::Visit::Visit(LuaHost& host, int taken)
    : host_(&host), state_(host.running_), top_(state_ ? lua_gettop(state_) - taken : 0) {
  ++host.visits_;
}

LuaHost::Visit::~Visit() {
  // The stack comes first, since settle may close the state when this was the last visit.
  if (state_) lua_settop(state_, top_);
  --host_->visits_;
  host_->settle();
}

/// What had to wait until nothing of Lua is under way.
void LuaHost::settle() {
  // Destroying an object can drop others, so the list is emptied before its objects go, and looked
  // at again afterwards.
  while (visits_ == 0 && !dropped_.empty()) {
    auto ended = std::move(dropped_);
    dropped_.clear();
  }
  if (visits_ > 0 || !closed_ || !main_) return;
  // Both pointers are null before the state closes, so that forget no longer touches it meanwhile.
  // The last settle frees what the closing dropped.
  running_ = nullptr;
  lua_close(std::exchange(main_, nullptr));
  settle();
}

void LuaHost::collect() {
  if (closed_ || visits_ > 0) return;
  Visit visit(*this);
  // After a whole round it rests until there is something new to look at.
  if (used_ > calm_ && lua_gc(main_, LUA_GCSTEP, stepKilobytes)) calm_ = used_ + restBytes;
  if (--framesToRelease_ > 0) return;
  framesToRelease_ = releaseInterval;
  releaseGone();
}

void LuaHost::collectAll() {
  if (closed_ || visits_ > 0) return;
  Visit visit(*this);
  releaseGone();
  lua_gc(main_, LUA_GCCOLLECT);
}

/// A closed view holds its callbacks, and a script's callback often holds the view: no collector sees that
/// ring.
void LuaHost::releaseGone() {
  room(5);
  lua_getfield(main_, LUA_REGISTRYINDEX, knownObjects);
  for (lua_pushnil(main_); lua_next(main_, -2); lua_pop(main_, 1)) {
    auto& held = *static_cast<Ref<Object>*>(lua_touserdata(main_, -1));
    if (held || !held.object()) continue;
    // The script's userdata stays and now holds the Remains. The object itself goes to dropped_,
    // so that its destructor does not run in the middle of this walk.
    drop(std::exchange(held, make<Remains>(*held.object())));
    lua_pushvalue(main_, -2);
    lua_pushnil(main_);
    // Takes the address out of the map, because a new object may later lie there and would be
    // mistaken for the old one. Lua allows clearing a field during lua_next.
    lua_rawset(main_, -5);
  }
  std::erase_if(functions_, [](const auto& known) { return !known.second; });
}

void* LuaHost::allocate(void* host, void* block, size_t oldSize, size_t size) {
  auto& self = *static_cast<LuaHost*>(host);
  if (!block) oldSize = 0;  // then it tells the kind of object
  if (size == 0) {
    std::free(block);
    self.used_ -= oldSize;
    return nullptr;
  }
  // Only growth while a script runs is refused, where lua_pcall catches the error; in C++ code it
  // would jump over destructors. With a limit of 256 MB and 255 in use, 1 more is granted and 2
  // are not.
  bool tooMuch = self.inScript_ && size > oldSize && self.used_ + size - oldSize > self.settings_.memory;
  void* moved = tooMuch ? nullptr : std::realloc(block, size);
  // Unsigned wrapping makes this right for shrinking too: from 100 to 40 bytes, used_ falls by 60.
  if (moved) self.used_ += size - oldSize;
  return moved;
}

void LuaHost::countInstructions(lua_State* state, lua_Debug*) {
  LuaHost& self = of(state);
  // The hook count is the number of instructions since the last call: 1000 as a rule, 1 once over.
  // When a later call has filled the budget again, it goes back to 1000.
  self.instructionsLeft_ -= lua_gethookcount(state);
  bool over = self.instructionsLeft_ <= 0;
  // Once over, every instruction fails: a script cannot catch the error and go on.
  if (over != (lua_gethookcount(state) == 1))
    lua_sethook(state, &countInstructions, LUA_MASKCOUNT, over ? 1 : hookInterval);
  if (over) luaL_error(state, "stopped after too many instructions");
}

int LuaHost::describeError(lua_State* state) {
  // Never through `__tostring`: no count of instructions would stop it here.
  const char* message =
      lua_isstring(state, 1)
          ? lua_tostring(state, 1)
          : lua_pushfstring(state, "a %s as an error", luaL_typename(state, 1));
  if (std::strstr(message, "\nstack traceback:")) return 1;  // it came through several calls
  luaL_traceback(state, state, message, 1);
  return 1;
}

int LuaHost::callNative(lua_State* state, Native function) noexcept {
  LuaHost& self = of(state);
  Ref<LuaHost> held = &self;
  Swapped running(self.running_, state);
  // Lifts the memory limit while C++ runs, also for the messages pushed below.
  Swapped inScript(self.inScript_, false);
  try {
    return function(self);
  } catch (const std::exception& failure) {
    luaL_where(state, 1);
    lua_pushstring(state, failure.what());
  } catch (...) {
    luaL_where(state, 1);
    lua_pushstring(state, "unknown failure");
  }
  // Joins the place in the calling script, such as "shop:12: ", with the message. The -1 makes
  // native raise the error only after the destructors here have run.
  lua_concat(state, 2);
  return -1;
}

void LuaHost::room(int slots) const {
  // Lua does not check pushes itself, and lua_checkstack reports failure by its answer instead of
  // raising an error.
  if (!lua_checkstack(running_, slots + 8)) throw Failure("script calls are nested too deeply");
}

void LuaHost::load(std::string_view text, std::string_view name) {
  if (closed_) throw Failure("the script environment is closed");
  room(2);
  // The "=" makes messages show the name just as it is given; the "t" below refuses precompiled
  // chunks.
  std::string chunk = "=" + std::string(name);
  if (luaL_loadbufferx(running_, text.data(), text.size(), chunk.c_str(), "t") == LUA_OK) return;
  std::string message = textAt(running_, -1);
  lua_pop(running_, 1);
  throw Failure(std::move(message));
}

Value LuaHost::run(std::string_view text, std::string_view name) {
  Visit visit(*this);
  load(text, name);
  return callTop(0);
}

Value LuaHost::callTop(int arguments) {
  Visit visit(*this, arguments + 1);
  lua_State* state = running_;
  // With two arguments and top 7, the function is at 5. The handler takes that place and moves the
  // function to 6, where the results begin later.
  int base = lua_gettop(state) - arguments;  // the function
  lua_pushcfunction(state, &describeError);
  lua_insert(state, base);

  // Only the outermost call fills the budget; scripts called from within it use up the same one.
  if (calls_ == 0) instructionsLeft_ = settings_.instructions;
  LentScope lent;
  LentScope::Use use(lent);
  Swapped calls(calls_, calls_ + 1);
  int status;
  {
    Swapped inScript(inScript_, true);
    status = lua_pcall(state, arguments, LUA_MULTRET, base);
  }
  if (status != LUA_OK) throw Failure(textAt(state, -1));
  Values results;
  for (int i = base + 1, last = lua_gettop(state); i <= last; ++i) results.push_back(read(i));
  // No result becomes none, one stands alone and several become a list, so returning 1, 2 and
  // returning {1, 2} look the same to the game.
  return results.empty() ? Value() : results.size() == 1 ? results.front() : Value(std::move(results));
}

void LuaHost::loadModule(const std::string& name) {
  auto text = settings_.loader ? settings_.loader(name) : Opt<std::string>();
  if (!text) throw Failure("no module '" + name + "'");
  load(*text, name);
}

// Values

void LuaHost::push(const Value& value) {
  lua_State* state = running_;
  room(3);
  if (value.isText()) {
    auto text = value.as<std::string>();
    lua_pushlstring(state, text.data(), text.size());
  } else if (value.isList()) {
    const Values& items = value.items();
    lua_createtable(state, int(items.size()), 0);
    for (size_t i = 0; i < items.size(); ++i) {
      push(items[i]);
      lua_rawseti(state, -2, lua_Integer(i) + 1);
    }
  } else if (value.isObject()) {
    pushObject(value.object());
  } else if (value.none()) {
    lua_pushnil(state);
  } else if (auto flag = value.to<bool>()) {
    lua_pushboolean(state, *flag);
  } else if (value.kind() == "integer") {
    lua_pushinteger(state, value.as<int64_t>());
  } else {
    lua_pushnumber(state, value.as<double>());
  }
}

namespace {

constexpr const char* axes[] = {"x", "y", "z", "w"};

template <class Vector>
bool pushVector(lua_State* state, const Object& object) {
  auto* box = dynamic_cast<const Box<Vector>*>(&object);
  if (!box) return false;
  lua_createtable(state, 0, Vector::length());
  for (int i = 0; i < Vector::length(); ++i) {
    lua_pushstring(state, axes[i]);
    lua_pushnumber(state, box->value[i]);
    lua_rawset(state, -3);
  }
  return true;
}

/// The parts of a table with x, y and so on; empty when it is no vector.
Values vectorParts(lua_State* state, int index) {
  Values parts;
  for (const char* axis : axes) {
    lua_pushstring(state, axis);
    bool present = lua_rawget(state, index) == LUA_TNUMBER;
    if (present) parts.push_back(lua_tonumber(state, -1));
    lua_pop(state, 1);
    // Parts count only without a gap: a table with x, y and w gives two, which readTable finds to
    // be fewer than its three members.
    if (!present) break;
  }
  return parts;
}

}  // namespace

void LuaHost::pushObject(const Ref<Object>& object) {
  lua_State* state = running_;
  if (!object) return lua_pushnil(state);
  if (!ObjectAccess::canBeKept(*object)) return pushObject(lendObject(*object));
  // What came from this environment goes back as the original, not as a wrapper. A reference fits
  // only its own registry, so one of another host goes on to the cases below.
  if (auto own = object.to<LuaFunction>(); own && own->host == this) {
    lua_rawgeti(state, LUA_REGISTRYINDEX, own->reference);
    return;
  }
  if (auto own = object.to<LuaTable>(); own && own->host == this) {
    lua_rawgeti(state, LUA_REGISTRYINDEX, own->reference);
    return;
  }
  if (auto table = object.to<Table>()) return pushTable(table->entries());
  if (pushVector<Vec2>(state, *object) || pushVector<Vec3>(state, *object) ||
      pushVector<Vec4>(state, *object) || pushVector<Quat>(state, *object))
    return;
  lua_getfield(state, LUA_REGISTRYINDEX, knownObjects);
  if (lua_rawgetp(state, -1, object.raw()) == LUA_TNIL) {
    lua_pop(state, 1);
    new (lua_newuserdatauv(state, sizeof object, 0)) Ref<Object>(object);
    luaL_setmetatable(state, objectClass);
    lua_pushvalue(state, -1);
    lua_rawsetp(state, -3, object.raw());
  }
  lua_remove(state, -2);
}

void LuaHost::pushTable(const Entries& entries) {
  lua_createtable(running_, 0, int(entries.size()));
  for (const auto& [key, value] : entries) {
    push(key);
    push(value);
    // For other keys lua_rawset would raise an error and jump over C++ destructors, so such an
    // entry is left out.
    bool isKey = !lua_isnil(running_, -2) && lua_rawequal(running_, -2, -2);  // neither nil nor NaN
    if (isKey)
      lua_rawset(running_, -3);
    else
      lua_pop(running_, 2);
  }
}

/// What leaves a script counts against its memory too: a table may hold another one many times.
Value LuaHost::read(int index) {
  bytesLeft_ = settings_.memory;
  return readWithin(index, 0);
}

Ref<Function> LuaHost::readFunction(int index) {
  // The entry is weak and keeps nothing alive. While the object lives, its registry reference
  // holds the Lua function, so the address cannot pass to another one.
  Weak<Function>& known = functions_[lua_topointer(running_, index)];
  if (known) return known.lock();
  lua_pushvalue(running_, index);
  Ref<Function> function = make<LuaFunction>(*this, luaL_ref(running_, LUA_REGISTRYINDEX));
  known = function;
  return function;
}

Value LuaHost::readWithin(int index, int depth) {
  lua_State* state = running_;
  // A value costs two Values plus the length of its text, so a list of 1000 numbers costs 1001
  // times that. A list reached twice is charged twice.
  size_t bytes = 2 * sizeof(Value) + (lua_type(state, index) == LUA_TSTRING ? lua_rawlen(state, index) : 0);
  if (bytes > bytesLeft_) throw Failure("a table is too large to leave a script");
  bytesLeft_ -= bytes;
  room(4);
  index = lua_absindex(state, index);
  switch (lua_type(state, index)) {
    case LUA_TNONE:
    case LUA_TNIL:
      return {};
    case LUA_TBOOLEAN:
      return bool(lua_toboolean(state, index));
    case LUA_TNUMBER:
      if (lua_isinteger(state, index)) return int64_t(lua_tointeger(state, index));
      return double(lua_tonumber(state, index));
    case LUA_TSTRING: {
      size_t size = 0;
      const char* text = lua_tolstring(state, index, &size);
      return std::string(text, size);
    }
    case LUA_TTABLE:
      return readTable(index, depth);
    case LUA_TFUNCTION:
      return readFunction(index);
    case LUA_TUSERDATA:
      if (auto* object = static_cast<Ref<Object>*>(luaL_testudata(state, index, objectClass))) return *object;
      break;
  }
  throw Failure("a " + std::string(lua_typename(state, lua_type(state, index))) + " cannot leave a script");
}

/// A sequence is a list, one with only x, y and so on a vector; any other table travels as it is.
Value LuaHost::readTable(int index, int depth) {
  if (depth > deepestTable) throw Failure("a table is nested too deeply");
  lua_State* state = running_;
  auto size = lua_Integer(lua_rawlen(state, index));
  lua_Integer members = 0;
  // A list has no more members than its length, and a vector has at most four, so counting stops
  // at five above the length and a huge table is not walked to its end.
  for (lua_pushnil(state); members <= size + 4 && lua_next(state, index); lua_pop(state, 1)) ++members;
  if (members > size + 4) lua_pop(state, 1);  // the key at which the count stopped
  if (members > size) {
    // {x=1, y=2} has length 0 and two members, both parts of a vector. {1, 2, x=5} has three
    // members but one part, so it is kept by reference and its later changes stay visible.
    if (Values parts = vectorParts(state, index); members >= 2 && int64_t(parts.size()) == members)
      return parts;
    lua_pushvalue(state, index);
    return make<LuaTable>(*this, luaL_ref(state, LUA_REGISTRYINDEX));
  }
  // An empty table ends up here as an empty list, and a hole below the length is read as none.
  Values items;
  items.reserve(size_t(size));
  for (lua_Integer i = 1; i <= size; ++i) {
    lua_rawgeti(state, index, i);
    items.push_back(readWithin(-1, depth + 1));
    lua_pop(state, 1);
  }
  return items;
}

Entries LuaHost::entriesOf(int reference) {
  if (closed_) return {};
  Visit visit(*this);
  room(4);
  lua_rawgeti(running_, LUA_REGISTRYINDEX, reference);
  bytesLeft_ = settings_.memory;
  Entries entries;
  for (lua_pushnil(running_); lua_next(running_, -2); lua_pop(running_, 1))
    entries.emplace_back(readWithin(-2, 1), readWithin(-1, 1));
  sortByKey(entries);
  return entries;
}

void LuaHost::forget(int reference) {
  // After closing the registry is gone, yet functions and tables that the game kept may still end
  // here.
  if (main_) luaL_unref(main_, LUA_REGISTRYINDEX, reference);
}

Value LuaFunction::call(const Values& arguments) {
  if (host->closed()) return {};
  // The script may let go of the last other reference to this function while it runs.
  Ref<LuaFunction> held = this;
  LuaHost::Visit visit(*host);
  host->room(int(arguments.size()) + 2);
  lua_rawgeti(host->state(), LUA_REGISTRYINDEX, reference);
  for (const Value& argument : arguments) host->push(argument);
  return host->callTop(int(arguments.size()));
}

// The environment as the game sees it

Lua::Lua(LuaSettings settings) : host_(make<LuaHost>(std::move(settings))) {}
Lua::~Lua() { close(); }

Value Lua::run(std::string_view text, std::string_view name) { return host_->run(text, name); }

Value Lua::get(std::string_view name) {
  if (host_->closed()) return {};
  lua_State* state = host_->state();
  LuaHost::Visit visit(*host_);
  host_->room(2);
  lua_pushglobaltable(state);
  lua_pushlstring(state, name.data(), name.size());
  // Raw access runs no metamethod, whose error would find no lua_pcall here to catch it.
  lua_rawget(state, -2);
  return host_->read(-1);
}

void Lua::set(std::string_view name, const Value& value) {
  if (host_->closed()) return;
  lua_State* state = host_->state();
  LuaHost::Visit visit(*host_);
  host_->room(3);
  lua_pushglobaltable(state);
  lua_pushlstring(state, name.data(), name.size());
  host_->push(value);
  // A value of none was pushed as nil, which removes the global.
  lua_rawset(state, -3);
}

Ref<Function> Lua::function(std::string_view name) { return get(name).to<Ref<Function>>(); }

void Lua::close() {
  // A second close, as by the destructor, does not empty the patch points again.
  if (host_->closed()) return;
  unpatchAll();
  host_->close();
}

size_t Lua::memoryUsed() const { return host_->memoryUsed(); }

void collectGarbage() { collecting()(); }

}  // namespace engine
