/*
 * Checks how the resource manager counts holds on assets and when it lets them go. Loads add holds
 * and releases take them back, while an AssetCache gathers the holds of a batch so that they can
 * be released or handed on together. Requests stay open until the test content is told to load,
 * which lets the tests look at the state before and after. Cache levels, batches and script
 * patches are then laid over this counting.
 */
#include "engine/core/class_tables.h"
#include "engine/script.h"
#include "framework/assets/ResourceManager.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

namespace Kiv {
namespace {

struct AssetsTest : FrameworkTest {
  TestContent content{clock};
  std::string heard;
  Ref<Object> owner = make<Object>();

  AssetsTest() {
    // Each text equals its address, so what a callback writes down tells which asset really came.
    for (const char* name : {"A", "B", "C", "Scene", "Game"}) content.add(name, "text", name);
    // These records give Scene and Game a cache level of their own; A, B and C have none.
    content.add(
        "Export/ResourceManager/CacheLevelRecords", "data",
        R"({"is": "CacheLevelRecords", "tagEnties": [{"address": "Scene", "tag": 1}, {"address": "Game", "tag": 2}]})");
    // Initialize runs as a task and needs the load below to get to its end.
    start(ResourceManager::Initialize(), Keep{owner});
    content.load();
  }
  Action<const Ref<TextAsset>&> hear() {
    // A load that found nothing still calls back, with a null asset, which is written as "-".
    return {owner, [this](const Ref<TextAsset>& asset) { heard += asset ? asset->text : "-"; }};
  }
};

TEST_F(AssetsTest, OneLoadOneRelease) {
  ResourceManager::LoadAsset<TextAsset>("A", hear());
  ResourceManager::LoadAsset<TextAsset>("A", hear());
  EXPECT_EQ(ResourceManager::HoldsOf("A"), 2);
  // The two holds count from the request on, while the asset itself is not there yet.
  EXPECT_FALSE(ResourceManager::IsAddressCached("A"));
  content.load();
  EXPECT_EQ(std::exchange(heard, {}), "AA");

  auto again = ResourceManager::LoadAsset<TextAsset>("A", hear());
  EXPECT_TRUE(again.done());
  EXPECT_EQ(std::exchange(heard, {}), "A");  // within the call
  ResourceManager::ReleaseAsset("A");
  // A release may name the asset itself instead of its address. Of three holds one is left now, so
  // the asset must still be found.
  ResourceManager::ReleaseAsset(Ref<Object>(again.result()));
  EXPECT_TRUE(ResourceManager::TryGetAsset<TextAsset>("A"));
  ResourceManager::ReleaseAsset("A");
  ResourceManager::ReleaseAsset("A");
  EXPECT_EQ(ResourceManager::HoldsOf("A"), 0);

  for (const char* nothing : {"", "  ", "Nowhere"}) {
    ResourceManager::LoadAsset<TextAsset>(nothing, hear());
    content.load();
    EXPECT_EQ(std::exchange(heard, {}), "-") << nothing;
  }
  ResourceManager::ReleaseAsset("Nowhere");  // its hold counted too
  // The empty and the blank address left no hold behind, or this one release would not bring the
  // count to zero.
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
}

TEST_F(AssetsTest, CachesReleaseWhatTheyTook) {
  // This hold belongs to no cache. It has to survive the release of the cache that also contains
  // B.
  ResourceManager::LoadAsset<TextAsset>("B");
  auto first = ResourceManager::LoadAssets<TextAsset>({"A", "B", "A", "", "Nowhere"});
  EXPECT_FALSE(first.done());
  content.load();
  auto cache = first.result();
  ASSERT_TRUE(cache);
  // Progress reaches 1 although one address was empty and another does not exist.
  EXPECT_EQ(first.progress(), 1);
  EXPECT_EQ(cache->Get<TextAsset>("B")->text, "B");
  EXPECT_FALSE(cache->ContainsKey("Nowhere"));

  ResourceManager::LoadAssets<TextAsset>({"A", "C", "Nowhere"}, cache);  // only C is new
  content.load();
  // A was in the cache already, so the second batch took no further hold on it.
  EXPECT_EQ(ResourceManager::HoldsOf("A"), 1);
  EXPECT_EQ(ResourceManager::HoldsOf("Nowhere"), 0) << "nobody would release it";

  auto next = make<AssetCache>();  // a scene takes over what it needs too
  // PopOut and PushInto move the entry together with its hold, so releasing the old cache leaves C
  // alone.
  next->PushInto("C", cache->PopOut("C"));
  ResourceManager::ReleaseAssets(cache);
  EXPECT_EQ(ResourceManager::HoldsOf("A"), 0);
  EXPECT_EQ(ResourceManager::HoldsOf("B"), 1);
  EXPECT_TRUE(next->ContainsKey("C"));
  ResourceManager::ReleaseAssets(next);
  ResourceManager::ReleaseAsset("B");
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
  // An address may be pushed into a cache once. The outer parentheses keep the macro from taking
  // the comma between the calls as the end of its argument.
  EXPECT_THROW((next->PushInto("X", owner), next->PushInto("X", owner)), Failure);
}

TEST_F(AssetsTest, ACacheReleasedWhileItLoadsKeepsNothing) {
  auto cache = make<AssetCache>();
  ResourceManager::LoadAssets({"A", "B"}, cache);
  // The loads are still under way here. When they finish later they must give back their holds and
  // not fill the cache.
  ResourceManager::ReleaseAssets(cache);
  content.load();
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
  EXPECT_TRUE(cache->entries().empty());
}

TEST_F(AssetsTest, WhatWasLoadedTogetherStaysTogether) {
  auto cache = make<AssetCache>(), next = make<AssetCache>();
  ResourceManager::LoadAssets({"A", "B"}, cache);
  content.load();
  next->PushInto("A", cache->PopOut("A"));
  ResourceManager::ReleaseAssets(cache);
  // B has no hold any more but stays in memory, because A from the same batch is still held. That
  // is why the load below is done at once.
  EXPECT_EQ(ResourceManager::HoldsOf("B"), 0);

  EXPECT_TRUE(ResourceManager::LoadAsset<TextAsset>("B", hear()).done()) << "it was still there";
  ResourceManager::ReleaseAssets(next);
  EXPECT_TRUE(ResourceManager::IsAddressCached("A")) << "B is held";
  ResourceManager::ReleaseAsset("B");
  EXPECT_EQ(ResourceManager::HeldAddresses(), 0);
}

TEST_F(AssetsTest, ABatchWaitsForWhatOthersAreLoading) {
  ResourceManager::LoadAsset<TextAsset>("A");
  // A is already loading for somebody else and is named twice, yet the batch adds one hold: two in
  // all, and three entries in the cache.
  auto handle = ResourceManager::LoadAssets({"A", "B", "C", "A"}, {}, nullptr);
  EXPECT_FALSE(handle->IsDone());
  EXPECT_LT(handle->PercentComplete(), 1);
  content.load();
  EXPECT_TRUE(handle->IsDone());
  EXPECT_EQ(handle->PercentComplete(), 1);
  EXPECT_EQ(handle->Result().as<AssetCache>()->entries().size(), 3);
  EXPECT_EQ(ResourceManager::HoldsOf("A"), 2);
}

TEST_F(AssetsTest, CacheLevelsOutliveTheirHolders) {
  for (const char* name : {"Scene", "Scene", "Game", "A"}) ResourceManager::LoadAsset<TextAsset>(name);
  content.load();
  // Five rounds are more releases than there were loads. Scene and Game stay cached all the same,
  // until their level is cleaned up.
  for (int i = 0; i < 5; ++i) ResourceManager::ReleaseAssets({"Scene", "Game"});
  EXPECT_TRUE(ResourceManager::IsAddressCached("Scene"));
  ResourceManager::CleanUpTag(CacheLevel::SceneLevel);
  EXPECT_FALSE(ResourceManager::IsAddressCached("Scene"));
  EXPECT_TRUE(ResourceManager::IsAddressCached("Game"));
  EXPECT_TRUE(ResourceManager::IsAddressCached("A"));
}

TEST_F(AssetsTest, ScriptsRedirectEveryLoadAndAskHandles) {
  auto lua = make<Lua>();
  // The local is declared on a line of its own so that the function given to patch can see it; in
  // a single local statement the name inside would mean a global.
  lua->run(R"(
    local original
    original = patch("Kiv.Game.Resource.ResourceManagerImpl", "LoadAsset", function(self, address, ...)
      return original(self, address == "A" and "B" or address, ...)
    end)
    resources = class("Kiv.Game.ResourceManager")
    one = resources.LoadAsset("A", "engine.TextAsset", nil)
    batch = resources.LoadAssets({"B", "C"}, function(cache) filled = cache end, nil)
    assert(not one:IsDone() and not batch:IsDone() and batch:PercentComplete() < 1)
  )",
           "test");
  // The patch also catches loads from C++: A is asked for and B arrives.
  ResourceManager::LoadAsset<TextAsset>("A", hear());
  content.load();
  EXPECT_EQ(heard, "B");
  // The three holds on B are the script's single load, its batch and the C++ load. Releasing the
  // batch leaves two, and none on C.
  lua->run(R"(
    assert(one:Result().address == "B" and batch:IsDone() and batch:PercentComplete() == 1)
    assert(resources.GetCache():assetRecords()["B"]:refCount() == 3)
    resources.ReleaseAssets(filled)
  )",
           "test");
  EXPECT_EQ(ResourceManager::HoldsOf("B"), 2);
  EXPECT_EQ(ResourceManager::HoldsOf("C"), 0);
  lua->close();
}

}  // namespace
}  // namespace Kiv
