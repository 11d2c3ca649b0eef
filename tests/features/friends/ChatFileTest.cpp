#include "features/friends/ChatFile.h"

#include <unistd.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/data.h"

#include <gtest/gtest.h>

namespace Kiv {
namespace {

constexpr const char* name = "chat/1001/7.txt";

struct ChatFileTest : testing::Test {
  ChatFileTest() {
    setFolders(root.string(), "");
    setLogEcho(false);
  }
  ~ChatFileTest() override {
    setLogEcho(true);
    setFolders("", "");
    std::filesystem::remove_all(root);
  }

  static ChatHistory stored() { return ChatFile(name).Load(); }

  std::filesystem::path root = std::filesystem::temp_directory_path() / format("chats-{0}", getpid());
  ChatHistory conversation = read<ChatHistory>(
      R"([{"Sender": "7", "Msg": "你好\n\u0000!", "SendTime": 1715767200000, "Type": 1, "Status": 2},
          {"Sender": "", "Msg": "", "SendTime": -1}])");
};

TEST_F(ChatFileTest, WhatIsNewJoinsWhatTheFileHas) {
  ChatFile file(name);
  EXPECT_TRUE(file.Save(conversation));
  EXPECT_EQ(write(stored()), write(conversation));

  std::string before = *saved().read(name);
  conversation[0]->Status = 1;
  conversation.add(make<DAOChatMsg>())->Msg = "Third";
  EXPECT_TRUE(file.Save(conversation));
  EXPECT_TRUE(saved().read(name)->starts_with(before));
  EXPECT_EQ(write(stored()), write(conversation));

  saved().remove(name);
  EXPECT_FALSE(file.Save(conversation)) << "there is nothing to join";
  EXPECT_TRUE(file.Save(conversation));
  EXPECT_EQ(write(stored()), write(conversation));
}

TEST_F(ChatFileTest, WhatStandsBeforeADamageIsKept) {
  ChatFile(name).Save(conversation);
  std::string bytes = *saved().read(name), first = write(conversation.slice(0, 1));
  for (size_t at = 0; at < bytes.size(); ++at) {
    std::string changed = bytes;
    changed[at] ^= 0x40;
    for (const std::string& damaged : {bytes.substr(0, at), changed}) {
      saved().write(name, damaged);
      std::string left = write(stored());
      EXPECT_TRUE(left == "[]" || left == first) << at;
      EXPECT_EQ(write(stored()), left) << "what could be read is whole again";
    }
  }
  EXPECT_TRUE(saved().hasFile(std::string(name) + ".damaged"));
}

TEST_F(ChatFileTest, HistoriesOfTheFirstKindAreRead) {
  saved().write(
      name, fromBase64("Y2hhdCAxCgEAAAAAAAAANwUAAAAAAAAASGVsbG8AybF7jwEAAAEAAAAAAAAAAgAAAAAAAAAWAQi3AAAAAA==")
                .bytes);
  EXPECT_EQ(
      write(stored()), R"([{"Sender":"7","Msg":"Hello","SendTime":1715767200000,"Type":1,"Status":2}])");
}

TEST_F(ChatFileTest, NoIdChoosesAPath) {
  EXPECT_EQ(ChatFile::NameOf("1001", "a_B-2"), "chat/1001/a_B-2.txt");
  for (std::string id : {"../x", "/etc/x", "a\\b", "", ".", "名"})
    EXPECT_EQ(ChatFile::NameOf("1001", id), "chat/1001/" + sha256(id) + ".txt");
}

}  // namespace
}  // namespace Kiv
