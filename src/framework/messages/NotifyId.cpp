#include "framework/messages/NotifyId.h"

#include <string>
#include <unordered_set>

namespace LumoSDK::Notification {

// no patch points: what a script passes on becomes an id here
NotifyId NotifyId::of(std::string_view text) {
  static std::unordered_set<std::string> kept;  // a set's texts stay where they are
  return NotifyId(std::string_view(*kept.emplace(text).first));
}

}  // namespace LumoSDK::Notification
