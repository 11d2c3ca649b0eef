/*
 * Tests a loader that shows pictures by address, an image that is dragged onto targets, and a pool
 * that keeps spare objects. The picture tests share a fixture with two small textures and a
 * canvas: a load is started, content.load() lets it finish, and the outcome is read. The drag test
 * feeds pointer events by hand and compares a log of the callbacks. The pool test stands alone and
 * reads its factory's log in the same way.
 */
#include "engine/render.h"
#include "framework/assets/AssetPool.h"
#include "framework/assets/ImageLoader.h"
#include "framework/assets/ResourceManager.h"
#include "framework/kits/DragKits.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv::UI {
namespace {

struct PicturesTest : FrameworkTest {
  TestContent content{clock};
  Ref<Node> canvas = Node::create("Canvas");

  PicturesTest() {
    canvas->add<Canvas>();
    // Each picture is as large as its address says, so the size of the rect tells which one was
    // shown.
    for (int size : {4, 8})
      content.add("Icon/" + std::to_string(size), "texture", writePng(Bitmap(size, size)));
  }
  Ref<Image> image(const char* name, Vec2 position = {}) {
    auto made = Node::create(name, canvas.get())->add<Image>();
    made->rect().setAnchoredPosition(position);
    return made;
  }
};

TEST_F(PicturesTest, TheNewestPictureIsShown) {
  auto picture = image("Icon");
  auto loader = picture->node().add<ImageLoader>();
  loader->SetNativeSizeAfterLoad = true;
  int results = 0;
  loader->onLoad.add({loader, [&] { ++results; }});
  loader->Load("Icon/4");
  loader->Load("Icon/8");
  // Three requests in a row count as one: the last address is the one held, and onLoad is told
  // once.
  loader->Load("Icon/8");
  EXPECT_FALSE(loader->isDone());
  EXPECT_EQ(ResourceManager::HeldAddresses(), 1);
  content.load();
  EXPECT_TRUE(loader->isDone());
  EXPECT_EQ(picture->rect().size(), Vec2(8, 8));
  EXPECT_EQ(results, 1);

  auto error = make<Sprite>();
  loader->LoadingStateImage = image("State");
  loader->errorSprite = error;
  // No such address exists: the error sprite goes to the state image, and onLoad is still told.
  loader->Load("Icon/none");
  content.load();
  EXPECT_EQ(loader->LoadingStateImage->sprite(), error);
  EXPECT_EQ(results, 2);

  loader->Load("Icon/4");
  // The loader dies halfway through a load and must still give its address back.
  destroy(loader);
  content.load();
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
}

TEST_F(PicturesTest, APictureIsDraggedOntoATarget) {
  auto source = image("Source"), floating = image("Floating");
  auto left = image("Left", {-300, 0}), right = image("Right", {300, 0});
  auto drag = source->node().add<ImageDragAndDrop>();
  drag->floatingImage = floating;
  // The place in this list is the index that the callbacks hear: 0 for left, 1 for right.
  drag->dropTarget = {Ref<Rect>(&left->rect()), Ref<Rect>(&right->rect())};
  clock.frame();
  EXPECT_FALSE(floating->node().active());

  std::string heard;
  auto hear = [&](const char* what) -> Action<const Ref<Rect>&, int> {
    return {
        drag, [&heard, what](const Ref<Rect>&, int index) { heard += what + std::to_string(index) + " "; }};
  };
  drag->onHoverEnter = hear("enter");
  drag->onHoverLeave = hear("leave");
  drag->onDrop = hear("drop");
  drag->onDragCancel = {drag, [&] { heard += "cancel "; }};
  bool accepts = true;
  drag->onRequestDrop = [&](const Ref<Rect>&, int) { return accepts; };

  auto to = [&](const Ref<Image>& target) {
    return Canvas::toScreen(target->node().position(), target->rect());
  };
  auto dragTo = [&](std::initializer_list<Ref<Image>> way) {
    Vec2 start = to(source);
    drag->onPointer({.kind = Pointer::BeginDrag, .position = start, .pressPosition = start});
    for (auto& stop : way)
      drag->onPointer({.kind = Pointer::Drag, .position = to(stop), .pressPosition = start});
    drag->onPointer({.kind = Pointer::EndDrag});
    clock.advance(1);
    return std::exchange(heard, {});
  };
  EXPECT_EQ(dragTo({left, right}), "enter0 leave0 enter1 drop1 ");
  EXPECT_EQ(dragTo({left, source}), "enter0 leave0 cancel ");
  accepts = false;
  drag->cancelGoBack = false;
  // A refused drop ends as a cancel, without a leave before it.
  EXPECT_EQ(dragTo({left}), "enter0 cancel ");
  EXPECT_FALSE(floating->node().active());
}

TEST(AssetPool, KeepsWhatItsRulesSay) {
  struct Factory : Game::IAssetFactory<std::string, Ref<Object>> {
    std::string heard;
    Ref<Object> OnCreate(const std::string& key) override {
      // The comma logs the attempt first, so a key that yields nothing is heard as + too.
      return heard += "+", key == "none" ? nullptr : make<Object>();
    }
    void OnDestroy(const std::string&, const Ref<Object>&) override { heard += "-"; }
    void OnBorrow(const std::string&, const Ref<Object>&) override { heard += ">"; }
    void OnReturn(const std::string&, const Ref<Object>&) override { heard += "<"; }
  } factory;
  Game::AssetPool<std::string, Ref<Object>> pool(factory);
  using enum Game::CacheMethod;
  struct Case {
    int count;
    Game::CacheMethod method;
    int kept;
  };
  // The cases build on one another, since the cache of a stays between them: 3 are kept, 2 more
  // make 5, a ceiling of 10 changes nothing, and a ceiling of 0 still leaves 1.
  for (auto [count, method, kept] :
       {Case{3, KeepCount, 3},
        {2, AddCount, 5},
        {10, MaxCount, 5},
        {0, MaxCount, 1},
        {4, MinCount, 4},
        {0, AddOne, 5},
        {0, MinOne, 5},
        {0, MaxOne, 1}}) {
    pool.AddCache("a", count, method);
    EXPECT_EQ(pool["a"]->cacheCount(), kept) << count << " " << int(method);
  }
  factory.heard.clear();
  // One spare is left, so the first Borrow takes it (>) and the second creates (+). The second
  // Return of one does nothing, and true has two destroyed (-) instead of kept.
  auto one = pool.Borrow("a"), two = pool.Borrow("a");
  pool.Return(one);
  pool.Return(one);
  pool.Return("a", two, true);
  EXPECT_FALSE(pool.Borrow("none"));
  EXPECT_EQ(factory.heard, ">+<-+");
  // Each mention of a key counts, so a gets 2.
  pool.AddCache({"a", "b", "a"}, KeepCount);
  EXPECT_EQ(pool["a"]->cacheCount(), 2);
  pool["a"]->setCapacity(-5);
  EXPECT_EQ(pool["a"]->cacheCount(), 0);
}

}  // namespace
}  // namespace Kiv::UI
