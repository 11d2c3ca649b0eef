#pragma once
#include <lua.hpp>
#include "engine/script/lua.h"
#include "engine/script/variable.h"

// The inside of the Lua environment.
//
// Lua leaves a function by longjmp, which runs no destructor, and no C++ exception may pass through it. So
// what Lua calls is written as a `LuaHost::Native`, which may throw and is called through `native<...>`, and
// uses only parts of Lua's interface that cannot raise an error there: raw access, and memory, which is
// limited only while scripts run.
namespace engine {

class LuaHost : public Object {
 public:
  explicit LuaHost(LuaSettings settings);
  ~LuaHost() override;

  static LuaHost& of(lua_State* state) { return **static_cast<LuaHost**>(lua_getextraspace(state)); }
  bool closed() const { return closed_; }
  void close();

  /// While it lives, the environment stays; at its end the stack is as it was, less what was taken.
  class Visit {
   public:
    explicit Visit(LuaHost& host, int taken = 0);
    ~Visit();
    Visit(const Visit&) = delete;

   private:
    Ref<LuaHost> host_;
    lua_State* state_;
    int top_;
  };

  Value run(std::string_view text, std::string_view name);
  /// Calls the function that lies below its arguments on the stack, and takes them off.
  Value callTop(int arguments);
  /// Leaves the chunk as a function on the stack.
  void load(std::string_view text, std::string_view name);
  void loadModule(const std::string& name);

  lua_State* state() const { return running_; }
  void room(int slots) const;
  void push(const Value& value);
  Value read(int index);
  /// The members of the table that a reference keeps, in the order of their keys.
  Entries entriesOf(int reference);
  void forget(int reference);
  void drop(Ref<Object> object) { dropped_.push_back(std::move(object)); }
  size_t memoryUsed() const { return used_; }

  /// A function for scripts; answers the number of results that it pushed.
  using Native = int (*)(LuaHost& host);
  static int describeError(lua_State* state);
  static int callNative(lua_State* state, Native function) noexcept;

 private:
  static void* allocate(void* host, void* block, size_t oldSize, size_t size);
  static void countInstructions(lua_State* state, lua_Debug*);
  void pushObject(const Ref<Object>& object);
  Value readWithin(int index, int depth);
  Value readTable(int index, int depth);
  Ref<Function> readFunction(int index);
  void pushTable(const Entries& entries);
  void releaseGone();
  void collect();
  void collectAll();
  void settle();

  LuaSettings settings_;
  lua_State* main_ = nullptr;
  lua_State* running_ = nullptr;  // the main one or a coroutine
  int64_t instructionsLeft_ = 0;
  size_t used_ = 0;
  size_t calm_ = 0;       // up to this there is nothing to collect
  size_t bytesLeft_ = 0;  // for the value that is being read
  int framesToRelease_ = 0;
  std::unordered_map<const void*, Weak<Function>> functions_;  // so that one function is one object
  int calls_ = 0;                                              // of scripts, under way
  int visits_ = 0;                                             // of any kind
  bool inScript_ = false;
  bool closed_ = false;
  std::vector<Ref<Object>> dropped_;  // by Lua's collector, in the middle of anything
};

/// No object with a destructor lives here, so raising the error skips none.
template <LuaHost::Native function>
int native(lua_State* state) {
  int results = LuaHost::callNative(state, function);
  return results < 0 ? lua_error(state) : results;
}

/// A function of a script, kept by the game.
class LuaFunction : public Function {
 public:
  LuaFunction(LuaHost& host, int reference) : host(&host), reference(reference) {}
  ~LuaFunction() override { host->forget(reference); }
  Value call(const Values& arguments) override;

  const Ref<LuaHost> host;
  const int reference;
};

/// A table of a script that is no list, kept by the game.
class LuaTable : public Table {
 public:
  LuaTable(LuaHost& host, int reference) : host(&host), reference(reference) {}
  ~LuaTable() override { host->forget(reference); }
  Entries entries() const override { return host->entriesOf(reference); }

  const Ref<LuaHost> host;
  const int reference;
};

// Places in Lua's registry
inline constexpr const char* objectClass = "engine.object";    // metatable of all objects
inline constexpr const char* knownObjects = "engine.known";    // address to the one userdata of an object
inline constexpr const char* knownMethods = "engine.methods";  // name to the function that calls this method

/// Fills the environment with what scripts may use.
void openLuaLibrary(LuaHost& host);

}  // namespace engine
