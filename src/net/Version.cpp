/*
 * Reads, compares, hashes and prints version numbers of two to four parts, where a negative
 * revision or build counts as not given when printed.
 */
#include "net/Version.h"

#include "framework/Prelude.h"

namespace Kiv::App {

Version::Version(std::string_view text) {
  auto numbers = parseNumbers(text, ".");
  if (!numbers || numbers->size() < 2 || numbers->size() > 4)
    throw Failure("版本文件格式错误 major.minor[.revision[.build]]: " + std::string(text));
  int* parts[] = {&major, &minor, &revision, &build};
  for (int i = 0; i < numbers->size(); ++i) *parts[i] = (*numbers)[i];
}

Version::Version(int major, int minor, int revision, int build)
    : major(major), minor(minor), revision(revision), build(build) {
  if (major < 0) throw Failure("Major should not be < 0");
  if (minor < 0) throw Failure("Minor should not be < 0");
  if (revision < 0) throw Failure("Revision should not be < 0");
}

int Version::GetHashCode() const {
  return (major << 28) | ((minor << 20) & 0x0FFFFFFF) | ((revision << 12) & 0xFFFFF) | (build & 0xFFF);
}

int Version::CompareTo(const Version& other, bool ignoreBuildNumber) const {
  Version mine = *this, its = other;
  if (ignoreBuildNumber) mine.build = its.build = 0;
  return mine < its ? -1 : mine > its;
}

std::string Version::ToString() const {
  std::string text = std::to_string(major) + "." + std::to_string(minor);
  if (revision >= 0) text += "." + std::to_string(revision);
  // A build without a revision is left out, because it would read as the revision.
  if (revision >= 0 && build >= 0) text += "." + std::to_string(build);
  return text;
}

std::string Version::ToStringWithoutBuildNumber() const {
  return std::to_string(major) + "." + std::to_string(minor) + "." + std::to_string(revision);
}

}  // namespace Kiv::App
