#pragma once
#include "net/records/Friends.h"

namespace Kiv::Models {

using ChatHistory = List<Ref<DAOChatMsg>>;

/// How the conversation with one friend lies on the device.
struct ChatFile {
  /// Below the saved files. Each own account has its folder; an id that is no plain word is replaced by its
  /// digest, so that no sender chooses a path.
  static std::string NameOf(const std::string& ownId, const std::string& friendId);

  static std::string Encode(const ChatHistory& history);
  /// None when the bytes are damaged, or something else.
  static Opt<ChatHistory> Decode(std::string_view bytes);
};

}  // namespace Kiv::Models
