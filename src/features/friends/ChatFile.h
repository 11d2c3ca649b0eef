#pragma once
#include "net/records/Friends.h"

namespace Kiv::Models {

using ChatHistory = List<Ref<DAOChatMsg>>;

/// How the conversation with one friend lies on the device. The first save of a run writes it whole; later
/// ones add what is new or has changed.
class ChatFile {
 public:
  /// Below the saved files. Each own account has its folder; an id that is no plain word is replaced by its
  /// digest, so that no sender chooses a path.
  static std::string NameOf(const std::string& ownId, const std::string& friendId);

  explicit ChatFile(std::string name) : name_(std::move(name)) {}
  /// Of a damaged file, what stands before the damage; a copy of the whole is set aside.
  ChatHistory Load();
  bool Save(const ChatHistory& history);

 private:
  struct Entry {
    Ref<DAOChatMsg> message;
    int status = 0;
    bool operator==(const Entry&) const = default;
  };

  std::string name_;
  std::vector<Entry> written_;
};

}  // namespace Kiv::Models
