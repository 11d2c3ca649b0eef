#pragma once
#include <compare>
#include <string>
#include <string_view>

namespace Kiv::App {

/// "major.minor[.revision[.build]]". A part that isn't there counts as older than any.
struct Version {
  int major = -1, minor = -1, revision = -1, build = -1;

  Version() = default;
  /// Throws for anything that isn't a version.
  explicit Version(std::string_view text);
  /// Throws when one of the first three is negative.
  Version(int major, int minor, int revision, int build = -1);

  /// 1 when this one is newer, -1 when it is older.
  int CompareTo(const Version& other, bool ignoreBuildNumber = false) const;
  bool Equals(const Version& other) const { return *this == other; }
  std::string ToString() const;

  friend auto operator<=>(const Version&, const Version&) = default;

  // For scripts
  int GetHashCode() const;
  std::string ToStringWithoutBuildNumber() const;
};

}  // namespace Kiv::App
