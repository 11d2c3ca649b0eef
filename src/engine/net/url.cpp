/*
 * Takes absolute addresses apart and refuses those that don't fit. After a check for control
 * characters, parse splits off the scheme, leaves host and port to readAuthority and escapes the
 * rest as the target. For a redirect, follow builds an absolute address where it is given a
 * relative one and sends it through parse, so its result has passed the same checks.
 */
#include "engine/net/url.h"

#include <algorithm>
#include <boost/asio/ip/address.hpp>
#include <charconv>

namespace engine {
namespace {

// Without the cast, bytes from 0x80 up would be negative where char is signed, and count as
// control characters.
bool isControl(char c) { return static_cast<unsigned char>(c) < 0x20 || c == 0x7f; }

std::string lower(std::string_view text) {
  std::string out(text);
  std::transform(out.begin(), out.end(), out.begin(), [](char c) {
    return c >= 'A' && c <= 'Z' ? char(c + 32) : c;
  });
  return out;
}

std::string usualPort(std::string_view scheme) {
  if (scheme == "http" || scheme == "ws") return "80";
  if (scheme == "https" || scheme == "wss") return "443";
  return {};
}

// The comparison with the end refuses a rest as in "80a". Zero and negative numbers fall to the
// range check, while empty text and numbers too big for an int give an error.
bool isPort(std::string_view text) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() && number > 0 && number <= 65535;
}

bool isHostName(std::string_view text) {
  return !text.empty() && std::all_of(text.begin(), text.end(), [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '.' || c == '-' || c == '_';
  });
}

// A blank becomes %20 and the byte 0xC3 becomes %C3. A '%' stays as it is, so what is already
// escaped isn't escaped twice.
std::string escaped(std::string_view target) {
  static const char* digits = "0123456789ABCDEF";
  std::string out;
  for (char c : target) {
    auto byte = static_cast<unsigned char>(c);
    if (byte > 0x20 && byte < 0x7f)
      out += c;
    else
      out += {'%', digits[byte >> 4], digits[byte & 15]};
  }
  return out;
}

bool readAuthority(std::string_view authority, Url& url) {
  std::string_view host = authority, port;
  bool bracketed = authority.starts_with('[');
  // Names and passwords need no check of their own: in user:pw@host the port would be "pw@host",
  // which isPort refuses, and in user@host the '@' fails isHostName.
  size_t hostEnd = bracketed ? authority.find(']') : authority.find(':');
  if (bracketed && hostEnd == authority.npos) return false;
  if (hostEnd != authority.npos) {
    // For "[::1]:8080" the bracket is found at 4, so the host is the 3 characters from 1, "::1",
    // and the port part starts at 5 with ":8080".
    host = authority.substr(bracketed ? 1 : 0, bracketed ? hostEnd - 1 : hostEnd);
    port = authority.substr(hostEnd + (bracketed ? 1 : 0));
  }
  if (port.starts_with(':')) {
    port.remove_prefix(1);
    if (!isPort(port)) return false;
  } else if (!port.empty()) {
    return false;
  }
  url.host = lower(host);
  url.port = port.empty() ? usualPort(url.scheme) : std::string(port);
  if (!bracketed) return isHostName(url.host);
  boost::system::error_code error;
  boost::asio::ip::make_address_v6(url.host, error);
  return !error;
}

}  // namespace

std::optional<Url> Url::parse(std::string_view text) {
  if (std::any_of(text.begin(), text.end(), isControl)) return {};
  size_t schemeEnd = text.find("://");
  if (schemeEnd == text.npos) return {};
  Url url;
  url.scheme = lower(text.substr(0, schemeEnd));
  if (usualPort(url.scheme).empty()) return {};

  std::string_view rest = text.substr(schemeEnd + 3);
  rest = rest.substr(0, rest.find('#'));
  size_t authorityEnd = std::min(rest.find_first_of("/?"), rest.size());
  if (!readAuthority(rest.substr(0, authorityEnd), url)) return {};
  url.target = escaped(rest.substr(authorityEnd));
  // An address may go from host straight to query: "?a=1" becomes "/?a=1", and an empty target
  // "/".
  if (!url.target.starts_with('/')) url.target.insert(0, "/");
  return url;
}

std::optional<Url> Url::follow(std::string_view location) const {
  if (location.empty()) return {};
  size_t colon = location.find("://");
  if (colon != location.npos && colon < location.find_first_of("/?#")) return parse(location);
  if (location.starts_with("//")) return parse(scheme + ":" + std::string(location));
  std::string path = target.substr(0, target.find('?'));
  if (location.starts_with('/'))
    path.clear();
  else if (!location.starts_with('?'))
    path.resize(path.rfind('/') + 1);
  return parse(scheme + "://" + hostHeader() + path + std::string(location));
}

bool Url::thisMachine() const {
  if (host == "localhost") return true;
  boost::system::error_code error;
  auto address = boost::asio::ip::make_address(host, error);
  return !error && address.is_loopback();
}

std::string Url::hostHeader() const {
  // Only an IPv6 address can contain a colon after parsing, and it needs its brackets back.
  std::string name = host.find(':') == host.npos ? host : "[" + host + "]";
  return port == usualPort(scheme) ? name : name + ":" + port;
}

}  // namespace engine
