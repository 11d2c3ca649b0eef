/*
 * Looks up an answer's header by name; the first of several matches wins.
 */
#include "engine/net/web_message.h"

#include <boost/beast/core/string.hpp>

namespace engine {

std::string WebAnswer::header(std::string_view name) const {
  for (auto& [key, value] : headers)
    if (boost::beast::iequals(key, name)) return value;
  return {};
}

}  // namespace engine
