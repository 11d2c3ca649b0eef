#pragma once
#include "engine/core/containers.h"
#include "engine/core/value.h"
#include "engine/script/convert.h"

namespace engine {

class LuaHost;

struct LuaSettings {
  /// The text of a module, for `require`; none when there is no such module.
  std::function<Opt<std::string>(const std::string& name)> loader;
  int64_t instructions = 200'000'000;  // for one call from outside, with all that it calls
  size_t memory = 256 << 20;
};

/// An environment in which scripts run. They cannot reach files, processes, native libraries or bytecode.
///
/// Beside the plain language they have
///   class("Game.Models.Bag")             its static methods; called, it makes an object
///   object.member, object:Method(...)    listed members and all methods of the game's classes
///   patch(class, method, replacement)    answers the original; the replacement gets object and arguments
///   unpatch(class, method)
///   alive(object), log(text), print(...), require(name)
/// Lists are tables, made anew each time; vectors are tables with x, y, z and w; enums go by number or name.
class Lua : public Object {
 public:
  explicit Lua(LuaSettings settings = {});
  ~Lua() override;

  /// Runs a text and answers what it returns. A script error is a Failure with its message and stack trace.
  Value run(std::string_view text, std::string_view name);
  /// A global function, to be kept and called; none when there is none.
  Ref<Function> function(std::string_view name);
  Value get(std::string_view name);
  void set(std::string_view name, const Value& value);

  /// Empties all patch points and all functions that the game kept, then ends the environment.
  void close();
  size_t memoryUsed() const;

 private:
  Ref<LuaHost> host_;
};

}  // namespace engine
