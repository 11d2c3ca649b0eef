/*
 * Exercises the helpers offered to scripts: storage files, zip and LZMA packing, saved records,
 * background reads and writes, and small utilities for versions, colours, bits, paths and flights.
 * File tests run in a temporary folder that takes the place of the real storage folders and is
 * removed afterwards. Background work finishes in two steps: waitForWorkers() lets the work end,
 * then a clock frame delivers the callbacks. Tests that skip the frame would see an empty log. One
 * test calls the same helpers from Lua.
 */
#include "engine/data.h"
#include "engine/script.h"
#include "framework/assets/CacheLevelRecords.h"
#include "framework/for_scripts/Annotations.h"
#include "framework/for_scripts/Archives.h"
#include "framework/for_scripts/DataExtentions.h"
#include "framework/for_scripts/FileSprite.h"
#include "framework/for_scripts/FileTools.h"
#include "framework/for_scripts/LzmaTools.h"
#include "framework/for_scripts/SceneTools.h"
#include "framework/for_scripts/UtilityTools.h"
#include "framework/for_scripts/YieldThreads.h"
#include "tests/support/framework/FrameworkTest.h"

#include <filesystem>

namespace Kiv {
namespace {

struct FilesTest : FrameworkTest {
  // The process id keeps test programs that run at the same time out of each other's folder.
  std::filesystem::path root = std::filesystem::temp_directory_path() / ("files-" + std::to_string(getpid()));
  // Initialised before the constructor body runs, so these still hold the real folders when
  // setFolders replaces them.
  std::string savedBefore = saved().root(), packagedBefore = packaged().root();
  Ref<Unziper> unziper = make<Unziper>();
  std::string heard;

  FilesTest() { setFolders((root / "saved").string(), (root / "packaged").string()); }
  ~FilesTest() override {
    // Puts the real folders back before deleting, so nothing points into the removed tree.
    setFolders(savedBefore, packagedBefore);
    std::filesystem::remove_all(root);
  }
  // A file's content is its own name, so no separate test data is needed.
  void fill(std::initializer_list<const char*> names) {
    for (auto* name : names) FileTools::WriteFile(name, name);
  }
};

TEST_F(FilesTest, FilesStayInsideTheStorageFolder) {
  EXPECT_TRUE(FileTools::SaveStorageFileSync("a/b.bin", "bytes"));
  // The shorter text must replace the file. Writing over the start alone would leave "bytes",
  // since "by" is its beginning.
  EXPECT_TRUE(FileTools::SaveStorageFileSync("a/b.bin", "by"));
  EXPECT_EQ(*FileTools::ReadFile("a/b.bin"), "by");
  // With true as the last argument the bytes are unpacked on the way, so the file holds the plain
  // text.
  EXPECT_TRUE(FileTools::SaveStorageFileSync("c", LzmaTools::CompressFileLZMA("packed"), true));
  EXPECT_EQ(*FileTools::ReadFile("c"), "packed");
  EXPECT_FALSE(FileTools::ReadFile("missing"));
  // Three ways out: climbing at once, a whole path elsewhere, and "a/../../x", which goes down one
  // folder and up two.
  for (const char* outside : {"../x", "/tmp/x", "a/../../x"})
    EXPECT_FALSE(FileTools::WriteFile(outside, "")) << outside;
  // Folder "a" still has a file in it and "c" is a file, so neither may be deleted. The empty "d"
  // may.
  EXPECT_FALSE(FileTools::DeleteStorageDirectory("a"));
  EXPECT_FALSE(FileTools::DeleteStorageDirectory("c"));
  EXPECT_TRUE(FileTools::IsFileExist("c")) << "it is no folder";
  EXPECT_TRUE(FileTools::CreateStorageDirectory("d") && FileTools::DeleteStorageDirectory("d"));
  EXPECT_FALSE(saved().hasFolder("d"));
}

TEST_F(FilesTest, FoldersArePackedAndUnpacked) {
  fill({"in/a.txt", "in/a.meta", "in/x.manifest", "in/sub.dir/b.png"});
  EXPECT_TRUE(Ziper::ZipArchive("in", "all.zip"));
  // The list names endings to leave out: "few.zip" keeps a.txt and drops b.png.
  EXPECT_TRUE(Ziper::ZipArchive("in", "few.zip", {".png"}));
  EXPECT_TRUE(unziper->UnzipArchive("all.zip", "out"));
  EXPECT_TRUE(FileTools::IsFileExist("out/a.txt"));
  // The archive shortens the folder "sub.dir" to "sub", whereas CopyDir further down keeps the
  // full name.
  EXPECT_TRUE(FileTools::IsFileExist("out/sub/b.png"));
  EXPECT_FALSE(FileTools::IsFileExist("out/a.meta"));
  // Takes the archive's bytes here, and a path in the next call. The missing archive ends its
  // ticket as done but not succeeded, and its callback is never run, so "lost " must not appear.
  unziper->UnzipArchiveAsync(*FileTools::ReadFile("few.zip"), "few", {unziper, [&] { heard += "done "; }});
  auto lost = unziper->UnzipArchiveAsync("missing.zip", "few", {unziper, [&] { heard += "lost "; }});
  waitForWorkers();
  clock.frame();
  EXPECT_EQ(heard, "done ");
  EXPECT_TRUE(lost.done() && !lost.succeeded());
  EXPECT_TRUE(FileTools::IsFileExist("few/a.txt"));
  EXPECT_FALSE(FileTools::IsFileExist("few/sub/b.png"));

  EXPECT_TRUE(FileTools::CopyDir("in", "copy/deep"));
  EXPECT_TRUE(FileTools::IsFileExist("copy/deep/sub.dir/b.png"));
  EXPECT_FALSE(FileTools::IsFileExist("copy/deep/a.meta"));
  // A target inside its own source is refused, because the copy would keep finding files it had
  // just made.
  EXPECT_FALSE(FileTools::CopyDir("in", "in/again"));
}

TEST_F(FilesTest, AWholePathInsideTheStorageFolderIsAsGoodAsAName) {
  // The std::string is needed: a bare literal converts to bool sooner than to std::string and
  // could pick the form whose last argument is the unpack flag.
  EXPECT_TRUE(FileTools::SaveStorageFileSync("dir", "plain", std::string("bytes")));
  auto settings = make<LzmaPropertie>();
  settings->dictionary = 1 << 16;
  std::string packed = FileTools::CombinePersistentPath("dir", "packed");
  LzmaTools::CompressFileLZMA("dir/plain", packed, settings->Properties(), settings->PropertieValues());
  int behind = 0;
  // The packed header has one byte of settings, four of dictionary size and eight of length.
  // Reading the int at offset 1 moves behind to 5, where the long gives 5, the length of "bytes".
  EXPECT_EQ(ByteExtentions::ReadInt(*FileTools::ReadFile(packed), 1, behind), 1 << 16);
  EXPECT_EQ(ByteExtentions::ReadLong(*FileTools::ReadFile(packed), behind, behind), 5);
  LzmaTools::DecompressFileLZMA(packed, "dir/again");
  // Name first, folder second: the reverse of the order used for saving.
  EXPECT_EQ(*FileTools::ReadStorageFileSync("again", "dir"), "bytes");
  // The joined path begins with the storage folder but climbs out of it, so comparing beginnings
  // would not be enough.
  EXPECT_FALSE(FileTools::WriteFile(FileTools::CombinePersistentPath("..", "x"), ""));
}

TEST_F(FilesTest, RecordsComeBackAsTheirOwnClassOnly) {
  auto table = make<CacheLevelRecords>();
  table->Level("b", CacheLevel::GameLevel);
  table->Level("c", CacheLevel::GameLevel);
  table->Level("a", CacheLevel::SceneLevel);
  // Setting None removes the entry, so "c" is missing from the keys that come back.
  table->Level("c", CacheLevel::None);
  ASSERT_TRUE(FileTools::SerializeAndSave("table", *table));
  auto back = FileTools::FileBinaryDeserialize("table", classOf<CacheLevelRecords>()).to<CacheLevelRecords>();
  ASSERT_TRUE(back);
  EXPECT_EQ(back->ToDictionary().keys(), (List<std::string>{"a", "b"}));
  EXPECT_EQ(back->Level("b"), CacheLevel::GameLevel);
  // Asking for another class than the one saved gives nothing, and so does damaged text, instead
  // of throwing.
  EXPECT_FALSE(FileTools::FileBinaryDeserialize("table", classOf<LzmaPropertie>()));
  EXPECT_FALSE(FileTools::BinaryDeserialize("{damaged", classOf<CacheLevelRecords>()));

  // The clone must be deep: changing it leaves the table as it was, until SetPropertie copies the
  // named field from the first object to the second.
  auto copy = UtilityTools::CloneArray({table}, classOf<CacheLevelRecords>())[0].as<Ref<CacheLevelRecords>>();
  copy->Level("a", CacheLevel::None);
  EXPECT_EQ(table->Level("a"), CacheLevel::SceneLevel);
  UtilityTools::SetPropertie(*copy, *table, "tagEnties");
  EXPECT_EQ(table->Level("a"), CacheLevel::None);
}

TEST_F(FilesTest, WorkersReadAndWriteWhileFramesGoOn) {
  auto worker = make<FileSprite>();
  // Waits for the work, runs the frame that delivers its callbacks, and returns and empties what
  // they told.
  auto finish = [&] {
    waitForWorkers();
    clock.frame();
    return std::exchange(heard, {});
  };
  Action<const std::string&> take{worker, [&](const std::string& bytes) { heard += bytes; }};
  Action<float> progress{worker, [&](float share) { heard += format("{0} ", share); }};
  worker->WriteFileAsync("file", "bytes", {worker, [&] { heard += "written"; }}, progress);
  EXPECT_EQ(finish(), "1 written");
  worker->ReadFileAsync("file", take);
  EXPECT_EQ(finish(), "bytes");
  worker->WriteFileAsync("long", std::string(10'000, 'x'), {}, progress);
  // Progress comes per 4096 bytes: 4096 and 8192 of 10,000 give 0.4096 and 0.8192, and the short
  // rest gives 1.
  EXPECT_EQ(finish(), "0.4096 0.8192 1 ");
  worker->ReadFileAsync("long", {}, progress);
  EXPECT_EQ(finish(), "0.4096 0.8192 1 ");
  worker->ReadFileAsync("missing", take, progress);
  // A missing file calls neither the reader nor the progress.
  EXPECT_EQ(finish(), "");
  worker->ReadFileAsync("file", take);
  // Disposed before the frame that would deliver the bytes, so the callback must be dropped.
  worker->Dispose();
  EXPECT_EQ(finish(), "");
}

TEST_F(FilesTest, AThreadCopiesOnlyIntoAFolderThatIsThere) {
  fill({"in/sub/a.txt", "there/other.txt"});
  for (std::string target : {"there", "nowhere"}) {
    auto copying = make<DirCopyYieldThread>("in", target);
    // Already waits before Start, so a caller that checks early does not take the copy for
    // finished. It also stops waiting when the target folder is missing; then nothing is copied
    // and the folder is not made.
    EXPECT_TRUE(copying->keepWaiting());
    copying->Start();
    EXPECT_TRUE(waitFor([&] { return !copying->keepWaiting(); }));
    EXPECT_EQ(FileTools::IsFileExist(target + "/sub/a.txt"), target == "there");
  }
}

TEST_F(FilesTest, ScriptsUseTheKits) {
  auto lua = make<Lua>();
  // Indexes count from 0 here, unlike Lua's own, so the first "a" in {4, "a", "a"} is at 1.
  lua->run(R"(
    local files, arrays = class("LumoSDK.Utils.FileTools"), class("LumoSDK.Extentions.ArrayExtentions")
    assert(arrays.IndexOf({4, "a", "a"}, "a") == 1)
    assert(files.SaveStorageFileSync("in/packed", arrays.LzmaCompress("bytes"), true))
    assert(files.SaveStorageFileSync("in", "plain", "more"))
    assert(class("Kiv.Game.Ziper").ZipArchive("in", "all.zip", {}))
    assert(class("Kiv.Game.Unziper"){}:UnzipArchive("all.zip", "out"))
    local timer = class("LumoSDK.Utils.LumoTimer").SetTimeout(60, function()
      files.WriteFile("late", files.ReadStorageFileSync("packed", "out") .. files.ReadFile("out/plain"))
    end)
    timer.Interval = 0.1
  )",
           "test");
  // Enough because the script cuts the running timer's Interval from 60 to 0.1. The callback then
  // joins the two unpacked files into "bytesmore".
  clock.advance(1);
  EXPECT_EQ(FileTools::ReadFile("late").orElse(""), "bytesmore");
  lua->close();
}

TEST_F(FilesTest, HostileDataHurtsNobody) {
  // The good entry stands between two that climb out, one with slashes and one with backslashes,
  // so bad entries must be skipped without ending the unpacking.
  FileTools::WriteFile(
      "bad.zip", packZip({{"../../evil.txt", "x"}, {"good.txt", "y"}, {"..\\evil.txt", "z"}}).bytes);
  EXPECT_TRUE(unziper->UnzipArchive("bad.zip", "deep/out"));
  EXPECT_TRUE(FileTools::IsFileExist("deep/out/good.txt"));
  // From "deep/out" two steps up lead to the storage folder, still below root, so searching the
  // whole tree would find an escaped file.
  for (auto& file : std::filesystem::recursive_directory_iterator(root))
    EXPECT_EQ(file.path().string().find("evil"), std::string::npos) << file.path();
  // A zip keeps its table of contents at the end, which the first 40 bytes do not reach.
  FileTools::WriteFile("cut.zip", FileTools::ReadFile("bad.zip")->substr(0, 40));
  EXPECT_FALSE(unziper->UnzipArchive("cut.zip", "out"));

  std::string bomb = LzmaTools::CompressFileLZMA("small");
  // Fills bytes 5 to 11, seven of the eight length bytes. The last and highest stays zero, so the
  // length is huge but not negative.
  std::fill(bomb.begin() + 5, bomb.begin() + 12, '\x7f');  // claims to be endless
  EXPECT_THROW(LzmaTools::DecompressStream(bomb), Failure);
  // Bytes 1 to 4 are the dictionary size. The call must fail before it tries to serve such a
  // request.
  std::fill(bomb.begin() + 1, bomb.begin() + 5, '\xff');  // and wants a dictionary of 4 GB
  EXPECT_THROW(LzmaTools::DecompressStream(bomb), Failure);
}

TEST(Utilities, VersionsColoursAndBits) {
  struct Versions {
    const char *a, *b;
    int later;
  };
  // Parts compare as numbers, so 10 beats 9. Missing parts count as 0 and blanks are ignored, but
  // an empty part, as in "1..2", throws.
  for (auto [a, b, later] :
       {Versions{"1.2.10", "1.2.9", 1}, {"1.2", "1.2.0", 0}, {"1.2", "1.2.0.1", -1}, {" 1. 2", "1.2", 0}})
    EXPECT_EQ(VersionUtils::Compare(a, b), later) << a << " " << b;
  EXPECT_THROW(VersionUtils::Compare("1..2", "1"), Failure);

  // Red, green, blue, then alpha: 80 is 128 of 255. The "#" may be left out.
  EXPECT_EQ(UtilityTools::HexToColor("#FF000080"), Color(1, 0, 0, 128 / 255.f));
  EXPECT_EQ(UtilityTools::HexToColor("00FF00FF"), Color(0, 1, 0, 1));
  EXPECT_THROW(UtilityTools::HexToColor("#12"), Failure);

  // With true, byte 0 is the highest byte, 0x01. Without it, byte 0 is the lowest, 0x04, and a
  // byte past the fourth reads as 0.
  EXPECT_EQ(make<Bits>(0x01020304, true)->GetByte(0), 1);
  auto bits = make<Bits>(0x01020304);
  EXPECT_EQ(bits->GetByte(0), 4);
  EXPECT_EQ(bits->GetByte(4), 0);
  EXPECT_EQ(bits->GetBit(2), 1);
  // Sets bit 7 of byte 1: 0x03 and 0x80 make 0x83.
  bits->SetBit(1, 7, 1);
  EXPECT_EQ(bits->GetByte(1), 0x83);
  // Rounds to two places. The float 1.005 lies just below its written value and gives 1.0, 2.345
  // lies just above and gives 2.35, and the exact half -0.125 goes to the even -0.12.
  EXPECT_EQ(Vec3(LumoSDK::Domain::Vector({1.005f, 2.345f, -0.125f})), Vec3(1.0f, 2.35f, -0.12f));
}

TEST(Utilities, ComparisonsPathsAndNotes) {
  EXPECT_TRUE(ObjectExtentions::Less(5, 7));
  EXPECT_TRUE(ObjectExtentions::LargeEquals(0.5, 0.5));
  // Strings have no order here and give false, while an int against a double throws.
  EXPECT_FALSE(ObjectExtentions::LessEquals("a", "b"));
  EXPECT_THROW(ObjectExtentions::Less(5, 7.5), Failure);

  // A second path that starts with "/" replaces the first, and an empty first one adds no slash.
  for (auto [first, second, joined] :
       {std::array{"a", "b", "a/b"}, {"a/", "b", "a/b"}, {"a", "/b", "/b"}, {"", "b", "b"}})
    EXPECT_EQ(ObjectExtentions::Combine(first, second), joined);

  // The empty member name puts the note on the class itself. It must be found through the derived
  // class, but not when a member is asked for.
  TypeExtentions::Annotate(classOf<CustomYieldThread>(), "", Sheet{"id"});
  EXPECT_EQ(TypeExtentions::GetCustomAttribute<Sheet>(classOf<DirCopyYieldThread>())->PrimaryKeyColumn, "id");
  EXPECT_FALSE(TypeExtentions::GetCustomAttribute<Sheet>(classOf<DirCopyYieldThread>(), "destDir"));
}

struct FlightTest : FrameworkTest {
  Ref<Node> node = Node::create("Thing");
  std::string heard;
  ~FlightTest() override { clearWorld(); }
};

TEST_F(FlightTest, ThingsFlyAlongAParabola) {
  auto flight = TransformExtentions::TranslateParabola(node, Vec3(10, 0, 0), 4.0f, 2.0f);
  flight->Complete = {node, [this] { heard += "there "; }};
  clock.frames(10, 0.1f);
  // After ten frames of 0.1 the thing is at x 3.75 and height 1. After 21 it stands on the target,
  // has reported once, and the flight has removed itself.
  EXPECT_LT(glm::distance(node->position(), Vec3(3.75f, 1, 0)), 0.01f);
  clock.frames(11, 0.1f);
  EXPECT_LT(glm::distance(node->position(), Vec3(10, 0, 0)), 0.001f);
  EXPECT_EQ(heard, "there ");
  EXPECT_FALSE(flight);
  // For equal vectors rounding can push the cosine just above 1, where acos gives NaN, and NaN
  // would fail this comparison.
  EXPECT_NEAR(VectorMathTools::CalVectorAngle({1, 1, 1}, {1, 1, 1}), 0, 0.1f);
}

}  // namespace
}  // namespace Kiv
