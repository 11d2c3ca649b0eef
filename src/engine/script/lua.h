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

/// An environment in which scripts run; docs/scripts.md says what they can write. The language itself reaches
/// no files, processes, native libraries or bytecode, but scripts can call all that the game can: run only
/// signed ones. The limits are against slips, and do not reach into Lua's own functions: a pattern that
/// backtracks for ever, or `table.move` over an endless range, hangs.
class Lua : public Object {
 public:
  explicit Lua(LuaSettings settings = {});
  ~Lua() override;

  /// Runs a text and answers what it returns. A script error is a Failure with its message and stack trace.
  Value run(std::string_view text, std::string_view name);
  /// A global function, to be kept and called; none when there is none.
  Ref<Function> function(std::string_view name);
  /// The same as a callback of the game, an Action or a std::function; empty when there is none.
  template <class Callback>
  Callback callback(std::string_view name) {
    auto found = function(name);
    return found ? detail::fromValue<Callback>(found) : Callback();
  }
  Value get(std::string_view name);
  void set(std::string_view name, const Value& value);

  /// Empties all patch points and all functions that the game kept, then ends the environment.
  void close();
  size_t memoryUsed() const;

 private:
  Ref<LuaHost> host_;
};

/// Frees at once what scripts have dropped. Else a little of it goes after each frame.
void collectGarbage();

}  // namespace engine
