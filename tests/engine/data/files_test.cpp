#include "engine/data/files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/data/own_files.h"
#include "engine/data/preferences.h"
#include "engine/data/zip.h"
#include "engine/loop/workers.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

class Files : public testing::Test {
 protected:
  Files() {
    setLogEcho(false);
    std::string made = (fs::temp_directory_path() / "files-XXXXXX").string();
    top = ::mkdtemp(made.data());
    fs::create_directories(top / "saved");
    setFolders((top / "saved").string(), (top / "packaged").string());
    Folder((top / "packaged").string()).write("a.txt", "delivered");
    Folder(top.string()).write("secret", "outside");
  }
  ~Files() override {
    setFolders({}, {});
    fs::remove_all(top);
    setLogEcho(true);
  }
  int modeOf(const fs::path& path) {
    struct stat info {};
    return ::stat(path.c_str(), &info) ? -1 : int(info.st_mode & 0777);
  }
  fs::path top;
};

TEST_F(Files, WriteReplacesWholeFilesAndMakesFolders) {
  EXPECT_TRUE(saved().write("a/b/c.txt", "a longer text"));
  EXPECT_TRUE(saved().write("a/b/c.txt", "short"));
  EXPECT_EQ(*saved().read("a/b/c.txt"), "short");
  EXPECT_EQ(saved().list("a/b").size(), 1u);
  EXPECT_EQ(modeOf(top / "saved/a/b/c.txt"), 0600);
  EXPECT_FALSE(saved().read("a/nothing"));
  EXPECT_TRUE(saved().write("empty", ""));
  EXPECT_EQ(*saved().read("empty"), "");
}

TEST_F(Files, NamesNeverLeadOut) {
  fs::create_directory_symlink(top, top / "saved/out");
  fs::create_symlink(top / "secret", top / "saved/link");
  fs::create_directory_symlink(top / "missing", top / "saved/dangling");
  fs::create_directory(top / "saved/in");
  fs::create_directory_symlink("in", top / "saved/alias");
  std::string absolute = (top / "secret").string();
  for (const std::string& name :
       {std::string("../secret"), std::string("in/../../secret"), absolute, std::string("out/secret"),
        std::string("link"), std::string("dangling/x"), std::string("in\0/../x", 8)}) {
    EXPECT_EQ(saved().path(name), "") << name;
    EXPECT_FALSE(saved().read(name)) << name;
    EXPECT_FALSE(saved().write(name, "x")) << name;
    EXPECT_FALSE(saved().remove(name)) << name;
  }
  EXPECT_TRUE(saved().write("alias/x", "inside"));
  EXPECT_EQ(*saved().read("in/x"), "inside");
  EXPECT_EQ(*Folder(top.string()).read("secret"), "outside");
}

TEST_F(Files, AFileOfOursTakesThePlaceOfWhateverStandsThere) {
  saved().write("folder/with/more", "x"), saved().write("file", "x");
  fs::create_directory_symlink(top, top / "saved/out");
  fs::create_symlink(top / "secret", top / "saved/link");
  fs::create_symlink(top / "missing", top / "saved/dangling");
  ::mkfifo((top / "saved/pipe").c_str(), 0600);
  for (const char* name : {"folder", "file/x", "out/secret", "link", "dangling", "pipe"}) {
    EXPECT_FALSE(readUpTo(saved(), name)) << name;
    EXPECT_TRUE(replaceFile(saved(), name, "ours")) << name;
    EXPECT_EQ(readUpTo(saved(), name).orElse(""), "ours") << name;
  }
  for (const std::string& name : {std::string(), std::string("."), std::string("../secret"), top.string()})
    EXPECT_FALSE(replaceFile(saved(), name, "ours")) << name;
  EXPECT_EQ(*Folder(top.string()).read("secret"), "outside");
  EXPECT_EQ(saved().list().size(), 6u);
}

TEST_F(Files, WhatIsTooLongIsNotRead) {
  saved().write("a", "1234");
  EXPECT_TRUE(readUpTo(saved(), "a", 4));
  EXPECT_FALSE(readUpTo(saved(), "a", 3));
  fs::resize_file(top / "saved/a", 3ull << 30);
  EXPECT_FALSE(readUpTo(saved(), "a", 0));
}

TEST_F(Files, PackagedIsReadOnly) {
  EXPECT_EQ(*packaged().read("a.txt"), "delivered");
  EXPECT_FALSE(packaged().write("a.txt", "x"));
  EXPECT_FALSE(packaged().remove("a.txt"));
  EXPECT_TRUE(packaged().copy("a.txt", saved(), "copy/a.txt"));
  EXPECT_EQ(*saved().read("copy/a.txt"), "delivered");
  EXPECT_FALSE(packaged().copy("missing", saved(), "b.txt"));
}

TEST_F(Files, DeletesFilesAndEmptyFolders) {
  saved().write("folder/x", "1");
  EXPECT_FALSE(saved().remove("folder"));
  EXPECT_TRUE(saved().remove("folder/x"));
  EXPECT_TRUE(saved().remove("folder"));
  EXPECT_TRUE(saved().remove("folder"));
  EXPECT_FALSE(saved().hasFolder("folder"));
}

TEST_F(Files, ListIsSorted) {
  saved().write("b", "12"), saved().write("a", ""), saved().createFolder("c");
  std::string all;
  for (auto& entry : saved().list())
    all += entry.name + std::to_string(entry.size) + (entry.isFolder ? "/ " : " ");
  EXPECT_EQ(all, "a0 b2 c0/ ");
  EXPECT_TRUE(saved().list("missing").empty());
}

TEST_F(Files, WorkersReadAndWrite) {
  std::string bytes(5'000'000, 'x');
  auto written = saved().writeLater("big", bytes);
  EXPECT_FALSE(written.done());
  waitForWorkers();
  EXPECT_TRUE(written.succeeded()) << written.error();
  auto read = saved().readLater("big");
  auto missing = saved().readLater("missing");
  waitForWorkers();
  EXPECT_TRUE(*read.result() == bytes);
  EXPECT_EQ(read.progress(), 1);
  EXPECT_TRUE(missing.done());
  EXPECT_FALSE(missing.result());
  EXPECT_NE(missing.error(), "");
  EXPECT_FALSE(saved().readLater("../secret").succeeded());
}

TEST_F(Files, PreferencesOutliveTheSession) {
  Preferences all = preferences(), account = all.scope("account");
  all.set("level", 7), all.set("volume", -12.5f), all.set("name", "Ann");
  account.set("level", 9);
  EXPECT_EQ(all.integer("level"), 7);
  EXPECT_EQ(account.integer("level"), 9);
  EXPECT_FALSE(saved().hasFile("preferences.json"));
  EXPECT_TRUE(all.save());
  EXPECT_EQ(modeOf(top / "saved/preferences.json"), 0600);

  setFolders({}, {});
  EXPECT_FALSE(all.has("level"));
  setFolders((top / "saved").string(), {});
  EXPECT_EQ(all.integer("level"), 7);
  EXPECT_EQ(all.number("volume"), -12.5f);
  EXPECT_EQ(all.text("name"), "Ann");
  EXPECT_EQ(all.integer("name", 3), 3);
  EXPECT_EQ(all.text("missing", "default"), "default");
  all.remove("name");
  EXPECT_FALSE(all.has("name"));
  all.removeAll();
  EXPECT_FALSE(all.has("level"));
  EXPECT_TRUE(account.has("level"));
}

TEST_F(Files, DamagedPreferencesAreKeptAside) {
  saved().write("preferences.json", "{\"\": {\"a\": 1");
  setFolders({}, {});
  preferences().has("a");
  setFolders((top / "saved").string(), {});
  EXPECT_FALSE(preferences().has("a"));
  EXPECT_TRUE(saved().hasFile("preferences.json.damaged"));
}

TEST_F(Files, ZipGivesBackWhatItGot) {
  std::string big(300'000, 'z');
  Decoded archive = packZip({{"a.txt", "one"}, {"sub/b.bin", big}, {"empty", ""}});
  ASSERT_TRUE(archive) << archive.error;
  ZipReader zip(archive.bytes);
  ASSERT_EQ(zip.entries().size(), 3u);
  EXPECT_EQ(zip.entries()[1].name, "sub/b.bin");
  EXPECT_TRUE(zip.read(1).bytes == big);
  EXPECT_FALSE(zip.read(1, 1000));
  EXPECT_FALSE(zip.read(3));
  EXPECT_TRUE(ZipReader(packZip({}).bytes));
  EXPECT_FALSE(ZipReader("no archive"));
  EXPECT_FALSE(ZipReader(""));
}

TEST_F(Files, ArchivesNeverLeadOutOfTheirFolder) {
  fs::create_directories(top / "target");
  fs::create_directory_symlink(top, top / "target/out");
  std::string archive =
      packZip(
          {{"../evil", "x"},
           {"..\\evil2", "x"},
           {"/abs", "x"},
           {"out/evil3", "x"},
           {"a/../../evil4", "x"},
           {"a/../good", "1"},
           {"win\\dows", "2"},
           {"folder/", ""},
           {"good2", "3"}})
          .bytes;
  Unpacked done = unpackZip(archive, (top / "target").string());
  EXPECT_EQ(done.error, "");
  EXPECT_EQ(done.files, 3);
  EXPECT_EQ(done.refused.size(), 5u);
  Folder target((top / "target").string());
  EXPECT_EQ(*target.read("good"), "1");
  EXPECT_EQ(*target.read("win/dows"), "2");
  EXPECT_TRUE(target.hasFolder("folder"));
  for (const char* name : {"evil", "evil2", "evil3", "evil4", "abs"})
    EXPECT_FALSE(fs::exists(top / name)) << name;

  EXPECT_FALSE(unpackZip(
      packZip({{"a", std::string(600, 'a')}, {"b", std::string(600, 'b')}}).bytes, (top / "capped").string(),
      1000));

  std::vector<float> shares;
  unpackZip(packZip({{"a", "1"}, {"b", "2"}}).bytes, (top / "told").string(), ZipLimit, [&](float share) {
    shares.push_back(share);
  });
  EXPECT_EQ(shares, (std::vector<float>{0, 0.5f}));
}

}  // namespace
}  // namespace engine
