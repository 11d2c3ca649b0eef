#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// An absolute address of a server, taken apart. Blanks and foreign letters of its path are escaped.
struct Url {
  std::string scheme;  // http, https, ws or wss
  std::string host;    // lower case, an IPv6 address without its brackets
  std::string port;
  std::string target;  // path and query

  /// None for anything that isn't a whole, clean address; names and passwords in it are refused.
  static std::optional<Url> parse(std::string_view text);

  /// Where a redirect leads, which may be given relative to this address.
  std::optional<Url> follow(std::string_view location) const;

  bool secure() const { return scheme == "https" || scheme == "wss"; }
  bool thisMachine() const;
  std::string hostHeader() const;  // host, and the port where it isn't the usual one
  std::string origin() const { return scheme + "://" + hostHeader(); }

  /// The address as a log may show it: queries can hold secrets.
  std::string withoutQuery() const { return origin() + target.substr(0, target.find('?')); }
};

}  // namespace engine
