#pragma once
#include <memory>
#include <optional>
#include <string>

struct lua_State;

namespace demo {

/// Computes one battle with the script that clients compute theirs with. It has an interpreter of its own:
/// the engine's belongs to the client's thread.
class Referee {
 public:
  explicit Referee(const std::string& setUp);

  /// The answer to the set-up.
  const std::string& opening() const { return opening_; }
  /// Answers a turn's commands, or the request for a snapshot. What the script cannot read throws.
  std::string hear(const std::string& text);
  /// Plays on for both sides. One that will not end is lost for the attacker.
  void playOut();

  /// Of the last new answer.
  const std::string& serial() const { return serial_; }
  /// None while the battle lasts.
  std::optional<bool> attackerWon() const { return attackerWon_; }

 private:
  std::string call(int arguments);

  std::shared_ptr<lua_State> lua_;
  std::string opening_, serial_;
  std::optional<bool> attackerWon_;
};

}  // namespace demo
