/*
 * Checks the C++ helpers for files, archives, versions, colours and bits, then the pointer
 * components that turn raw presses into clicks, double clicks and long presses. File tests swap
 * the storage folders for a temporary one and put them back at the end. Pointer tests feed events
 * by hand and move the clock between them, so the time a press lasts is exact. Their handlers
 * write to one string, which press() returns and empties.
 */
#include "engine/data.h"
#include "framework/kits/FileTools.h"
#include "framework/kits/Pointers.h"
#include "framework/kits/SceneTools.h"
#include "framework/kits/UtilityTools.h"
#include "tests/support/framework/FrameworkTest.h"

#include <filesystem>

namespace Kiv {
namespace {

struct FilesTest : FrameworkTest {
  std::filesystem::path root = std::filesystem::temp_directory_path() / ("files-" + std::to_string(getpid()));
  // Read before the constructor body calls setFolders, so the destructor can put the real folders
  // back.
  std::string savedBefore = saved().root(), packagedBefore = packaged().root();

  FilesTest() { setFolders((root / "saved").string(), (root / "packaged").string()); }
  ~FilesTest() override {
    setFolders(savedBefore, packagedBefore);
    std::filesystem::remove_all(root);
  }
  void fill(std::initializer_list<const char*> names) {
    for (auto* name : names) FileTools::WriteFile(name, name);
  }
};

TEST_F(FilesTest, FilesStayInsideTheStorageFolder) {
  EXPECT_TRUE(FileTools::SaveStorageFileSync("a/b.bin", "bytes"));
  // A second save must cut the file to the new length, or the old "bytes" would still be there.
  EXPECT_TRUE(FileTools::SaveStorageFileSync("a/b.bin", "by"));
  EXPECT_EQ(*FileTools::ReadFile("a/b.bin"), "by");
  EXPECT_TRUE(FileTools::SaveStorageFileSync("c", LzmaTools::CompressFileLZMA("packed"), true));
  EXPECT_EQ(*FileTools::ReadFile("c"), "packed");
  EXPECT_FALSE(FileTools::ReadFile("missing"));
  // The last one looks harmless at the start, but "a/../../x" comes down to "../x".
  for (const char* outside : {"../x", "/tmp/x", "a/../../x"})
    EXPECT_FALSE(FileTools::WriteFile(outside, "")) << outside;
  // Still holds b.bin, and a folder with content is not deleted.
  EXPECT_FALSE(FileTools::DeleteStorageDirectory("a"));
}

TEST_F(FilesTest, FoldersArePackedAndUnpacked) {
  fill({"in/a.txt", "in/a.meta", "in/x.manifest", "in/sub.dir/b.png"});
  // Sources come as a list here. The optional third argument names endings to leave out, so
  // "few.zip" has no b.png.
  EXPECT_TRUE(Ziper::ZipArchive({"in"}, "all.zip"));
  EXPECT_TRUE(Ziper::ZipArchive({"in"}, "few.zip", {".png"}));
  EXPECT_TRUE(Unziper::UnzipArchive("all.zip", "out"));
  EXPECT_TRUE(FileTools::IsFileExist("out/a.txt"));
  // The folder went in as "sub.dir" and comes out as "sub". CopyDir keeps the name whole.
  EXPECT_TRUE(FileTools::IsFileExist("out/sub/b.png"));
  EXPECT_FALSE(FileTools::IsFileExist("out/a.meta"));
  auto later = Unziper::UnzipArchiveAsync("few.zip", "few");
  auto lost = Unziper::UnzipArchiveAsync("missing.zip", "few");
  // Waiting for the workers is enough, with no frame, because the tickets are asked directly and
  // no callback has to be delivered. The one for the missing archive is done but not succeeded.
  waitForWorkers();
  EXPECT_TRUE(later.succeeded());
  EXPECT_TRUE(lost.done() && !lost.succeeded());
  EXPECT_TRUE(FileTools::IsFileExist("few/a.txt"));
  EXPECT_FALSE(FileTools::IsFileExist("few/sub/b.png"));

  EXPECT_TRUE(FileTools::CopyDir("in", "copy/deep"));
  EXPECT_TRUE(FileTools::IsFileExist("copy/deep/sub.dir/b.png"));
  EXPECT_FALSE(FileTools::IsFileExist("copy/deep/a.meta"));
}

TEST_F(FilesTest, HostileDataHurtsNobody) {
  FileTools::WriteFile(
      "bad.zip", packZip({{"../../evil.txt", "x"}, {"good.txt", "y"}, {"..\\evil.txt", "z"}}).bytes);
  // Still succeeds: the climbing entries are skipped and good.txt is unpacked.
  EXPECT_TRUE(Unziper::UnzipArchive("bad.zip", "deep/out"));
  EXPECT_TRUE(FileTools::IsFileExist("deep/out/good.txt"));
  // Searches all of root, since an escaped file would land above "deep/out".
  for (auto& file : std::filesystem::recursive_directory_iterator(root))
    EXPECT_EQ(file.path().string().find("evil"), std::string::npos) << file.path();
  FileTools::WriteFile("cut.zip", FileTools::ReadFile("bad.zip")->substr(0, 40));
  EXPECT_FALSE(Unziper::UnzipArchive("cut.zip", "out"));

  std::string bomb = LzmaTools::CompressFileLZMA("small");
  // The length field begins at byte 5. Seven of its eight bytes are set and the highest stays
  // zero, so the claimed length is enormous but positive.
  std::fill(bomb.begin() + 5, bomb.begin() + 12, '\x7f');  // claims to be endless
  EXPECT_THROW(LzmaTools::DecompressStream(bomb), Failure);
  std::fill(bomb.begin() + 1, bomb.begin() + 5, '\xff');  // and wants a dictionary of 4 GB
  EXPECT_THROW(LzmaTools::DecompressStream(bomb), Failure);
}

TEST(Utilities, VersionsColoursAndBits) {
  struct Versions {
    const char *a, *b;
    int later;
  };
  // The third value is the expected sign: 1 if the first version is later, -1 if the second is, 0
  // if they are equal.
  for (auto [a, b, later] :
       {Versions{"1.2.10", "1.2.9", 1}, {"1.2", "1.2.0", 0}, {"1.2", "1.2.0.1", -1}, {" 1. 2", "1.2", 0}})
    EXPECT_EQ(VersionUtils::Compare(a, b), later) << a << " " << b;
  EXPECT_THROW(VersionUtils::Compare("1..2", "1"), Failure);

  EXPECT_EQ(UtilityTools::HexToColor("#FF000080"), Color(1, 0, 0, 128 / 255.f));
  EXPECT_EQ(UtilityTools::HexToColor("00FF00FF"), Color(0, 1, 0, 1));
  EXPECT_THROW(UtilityTools::HexToColor("#12"), Failure);

  Bits bits(0x01020304);
  EXPECT_EQ(bits.GetByte(0), 4);
  // The number has four bytes, so byte 4 lies past its end and reads as 0.
  EXPECT_EQ(bits.GetByte(4), 0);
  EXPECT_EQ(bits.GetBit(2), 1);
  bits.SetBit(1, 7, 1);
  // Byte 1 was 0x03; with bit 7 set it is 0x83.
  EXPECT_EQ(bits.GetByte(1), 0x83);
  // The exact half -0.125 rounds to the even -0.12, not to -0.13.
  EXPECT_EQ(Vec3(LumoSDK::Domain::Vector({1.005f, 2.345f, -0.125f})), Vec3(1.0f, 2.35f, -0.12f));
}

struct PointersTest : FrameworkTest {
  Ref<Node> node = Node::create("Thing");
  std::string heard;
  ~PointersTest() override { clearWorld(); }
  // The action keeps the bare pointer to the text, so pass literals or text that outlives the
  // action.
  Action<> hear(const char* what) {
    return {node, [this, what] { heard += what; }};
  }
  /// Presses for a while, then lets go.
  template <class T>
  std::string press(const Ref<T>& pointer, float seconds) {
    pointer->onPointer({.kind = Pointer::Down});
    // The 0.01 taken off absorbs float error in the sum of steps: 0.2 seconds give two frames, and
    // 0 seconds give none.
    for (float t = 0; t < seconds - 0.01f; t += 0.1f) clock.frame(0.1f);
    // Up and Click are offered only if the pointer wants them at that moment, so it can refuse a
    // click after a long press.
    for (Pointer kind : {Pointer::Up, Pointer::Click}) {
      PointerEvent event{.kind = kind};
      if (pointer->wantsPointer(event)) pointer->onPointer(event);
    }
    return std::exchange(heard, {});
  }
};

TEST_F(PointersTest, ClicksAndLongPressesOfAWidget) {
  auto pointer = node->add<TouchPointer>();
  pointer->OnClick = hear("click ");
  pointer->OnLongPressSuccess = {node, [this] { heard += "long "; }};
  pointer->OnLongPressEnd = hear("end ");
  EXPECT_EQ(press(pointer, 0.2f), "click end ");
  // Half a second is too long for a click and too short for a long press, so only the end is told.
  EXPECT_EQ(press(pointer, 0.5f), "end ");
  EXPECT_EQ(press(pointer, 2), "long end ");
  pointer->onPointer({.kind = Pointer::Down});
  // Leaving the widget ends the press without a click. These events bypass press(), so the log is
  // cleared by hand below.
  pointer->onPointer({.kind = Pointer::Exit});
  EXPECT_EQ(heard, "end ");

  auto many = node->add<TouchPointer2>();
  auto once = hear("once ");
  // Adding the same action again replaces its time. If 5 seconds still counted, a press of 1
  // second would tell nothing; if both stayed, a long one would tell twice.
  many->AddLongPress(once, 5).AddLongPress(once, 0.3f);
  heard.clear();
  EXPECT_EQ(press(many, 1), "once ");
  EXPECT_EQ(press(many, 1), "once ");
  many->RemoveLongPress(once);
  EXPECT_EQ(press(many, 1), "");
  // Kept in a variable because removal needs the same action that was added.
  auto down = hear("down ");
  many->AddPressDown(down).AddPressUp(hear("up ")).AddClick(hear("click "));
  EXPECT_EQ(press(many, 0), "down up click ");
  many->RemovePressDown(down);
  EXPECT_EQ(press(many, 0), "up click ");
}

TEST_F(PointersTest, ClicksAndLongPressesOfAModel) {
  auto pointer = node->add<ModelPointer>();
  clock.frame();
  pointer->OnClick = hear("click ");
  pointer->OnDoubleClick = hear("double ");
  pointer->DoubleClickTimeDelay = 0.5f;
  // Without a long press handler even 1.5 seconds count as a click.
  EXPECT_EQ(press(pointer, 1.5f), "click ");
  // No time passes between this click and the last, so they pair up. The pair is then used up, and
  // the third click stands alone.
  EXPECT_EQ(press(pointer, 0), "click double ");
  EXPECT_EQ(press(pointer, 0), "click ");
  // Longer than the 0.5 allowed between clicks, so the next press cannot pair with the last one.
  clock.advance(1);
  pointer->OnLongPress = hear("long ");
  // With a handler set, the long press takes the place of the click and does not count as the
  // first half of a double click.
  EXPECT_EQ(press(pointer, 1.5f), "long ");
  EXPECT_EQ(press(pointer, 0), "click ");
  pointer->Active(false);
  EXPECT_EQ(press(pointer, 0), "");
}

TEST_F(PointersTest, ThingsFlyAlongAParabola) {
  auto flight = TransformExtentions::TranslateParabola(node, Vec3(10, 0, 0), 4.0f, 2.0f);
  flight->Complete = hear("there ");
  clock.frames(10, 0.1f);
  EXPECT_LT(glm::distance(node->position(), Vec3(3.75f, 1, 0)), 0.01f);
  clock.frames(11, 0.1f);
  EXPECT_LT(glm::distance(node->position(), Vec3(10, 0, 0)), 0.001f);
  EXPECT_EQ(heard, "there ");
  // The flight is gone once it has arrived, so its reference must not be used after Complete.
  EXPECT_FALSE(flight);
  EXPECT_NEAR(VectorMathTools::CalVectorAngle({1, 1, 1}, {1, 1, 1}), 0, 0.1f);
}

}  // namespace
}  // namespace Kiv
