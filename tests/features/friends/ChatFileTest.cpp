#include "features/friends/ChatFile.h"

#include "engine/data.h"

#include <gtest/gtest.h>

namespace Kiv {
namespace {

ChatHistory conversation() {
  return read<ChatHistory>(
      R"([{"Sender": "7", "Msg": "你好\n\u0000!", "SendTime": 1715767200000, "Type": 1, "Status": 2},
                               {"Sender": "", "Msg": "", "SendTime": -1}])");
}

TEST(ChatFileTest, AHistoryComesBackAsItWas) {
  EXPECT_EQ(write(*ChatFile::Decode(ChatFile::Encode(conversation()))), write(conversation()));
  EXPECT_TRUE(ChatFile::Decode(ChatFile::Encode({}))->empty());
}

TEST(ChatFileTest, EveryCutAndEveryChangedByteIsNoticed) {
  std::string bytes = ChatFile::Encode(conversation());
  for (size_t at = 0; at < bytes.size(); ++at) {
    EXPECT_FALSE(ChatFile::Decode(bytes.substr(0, at))) << at;
    std::string changed = bytes;
    changed[at] ^= 0x40;
    EXPECT_FALSE(ChatFile::Decode(changed)) << at;
  }
}

TEST(ChatFileTest, NoIdChoosesAPath) {
  EXPECT_EQ(ChatFile::NameOf("1001", "a_B-2"), "chat/1001/a_B-2.txt");
  for (std::string id : {"../x", "/etc/x", "a\\b", "", ".", "名"})
    EXPECT_EQ(ChatFile::NameOf("1001", id), "chat/1001/" + sha256(id) + ".txt");
}

}  // namespace
}  // namespace Kiv
