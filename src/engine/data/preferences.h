// Small settings that outlive the session.
#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Values by key, in one file below the saved folder that only the user can read. Changes count at once and
/// are written by `save`. A value of another kind reads as the default.
class Preferences {
 public:
  int integer(std::string_view key, int fallback = 0) const;
  float number(std::string_view key, float fallback = 0) const;
  std::string text(std::string_view key, std::string_view fallback = {}) const;
  bool has(std::string_view key) const;

  void set(std::string_view key, int value);
  void set(std::string_view key, float value);
  void set(std::string_view key, double value) { set(key, float(value)); }
  void set(std::string_view key, std::string_view value);
  void remove(std::string_view key);
  /// All keys of this scope; other scopes keep theirs.
  void removeAll();

  /// Writes the changes of all scopes; false when that failed. Also done at pause and at the end.
  bool save();

  /// A key space of its own.
  Preferences scope(std::string_view name) const;

 private:
  friend Preferences preferences();
  explicit Preferences(std::string scope) : scope_(std::move(scope)) {}
  std::string scope_;
};

Preferences preferences();

}  // namespace engine
