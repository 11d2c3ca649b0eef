/*
 * Runs a Catalogue over three temporary folders, for packaged files, a remote side and the
 * download cache, and checks loading, keeping, updating and refusing of content. A test writes
 * files and a catalogue, calls initialise and passes operations to wait, which runs workers and
 * frames until they are done. Calling initialise again on the same object stands for another start
 * of the program: what it then knows comes from the folders. Updates go from publish through
 * checkUpdate or update into the cache.
 */
#include <gtest/gtest.h>
#include <filesystem>
#include "engine/assets.h"
#include "engine/core/class_tables.h"
#include "engine/data/codec.h"
#include "engine/loop/test_clock.h"
#include "engine/net/http.h"
#include "engine/scene.h"

using namespace engine;

namespace {

class CatalogueTest : public testing::Test {
 protected:
  // Removes what an earlier run with the same process id may have left. The echo of the log stays
  // off, since many of these tests provoke failures.
  CatalogueTest() {
    std::filesystem::remove_all(root);
    for (const char* folder : {"packaged", "remote", "cache"})
      std::filesystem::create_directories(root / folder);
    setLogEcho(false);
  }
  ~CatalogueTest() override {
    clearWorld();
    setLogEcho(true);
    std::filesystem::remove_all(root);
  }
  Folder folder(const char* name) { return Folder((root / name).string()); }
  void initialise() {
    content->initialise(
        {.packaged = {folder("packaged")}, .remote = (root / "remote").string(), .cache = folder("cache")});
  }
  // Gives up after 100 rounds and reports that as a failure, so an operation that hangs does not
  // block the run.
  template <class T>
  auto wait(Operation<T> operation) {
    for (int i = 0; i < 100 && !operation.done(); ++i) {
      waitForWorkers();
      time.frame();
    }
    EXPECT_TRUE(operation.done());
    return operation.result();
  }
  /// Puts a newer file and its catalogue on the remote side.
  void publish(const std::string& bytes, const std::string& stored, int serial = 0) {
    // Size and digest describe bytes, while the remote file holds stored; two different texts make
    // a damaged download. The index in turn holds the digest of the catalogue, so that each step
    // can be checked against the one before.
    std::string catalogue =
        R"({"entries": [{"address": "Story", "kind": "text", "file": "story.txt", "labels": ["new"], "size": )" +
        std::to_string(bytes.size()) + R"(, "digest": ")" + sha256(bytes) + R"("}]})";
    folder("remote").write("story.txt", stored);
    folder("remote").write("main.json", catalogue);
    folder("remote").write(
        "index.json",
        R"({"serial": )" + std::to_string(serial) + R"(, "catalogues": {"main": ")" + sha256(catalogue) +
            R"("}})");
  }

  std::filesystem::path root =
      std::filesystem::temp_directory_path() / ("catalogue_test_" + std::to_string(getpid()));
  TestClock time;
  Ref<Catalogue> content = make<Catalogue>();
};

}  // namespace

TEST_F(CatalogueTest, LoadsByAddressAliasAndLabel) {
  folder("packaged").write("a.txt", "hello");
  // A and B need each other, and loading must still come to an end. "Outside" points out of the
  // packaged folder at a file that does exist, so its refusal is not just a missing file.
  folder("packaged").write("catalogue.json", R"({"entries": [
    {"address": "Text/A", "kind": "text", "file": "a.txt", "labels": ["texts"], "needs": ["Text/B"]},
    {"address": "Text/B", "kind": "text", "file": "a.txt", "labels": ["texts"], "needs": ["Text/A"]},
    {"address": "Outside", "kind": "text", "file": "../secret.txt"},
    {"address": "Strange", "kind": "cheese", "file": "a.txt"}], "aliases": {"text/a": "Text/A"}})");
  folder("").write("secret.txt", "secret");
  initialise();
  auto text = wait(content->load<TextAsset>("text/a"));
  ASSERT_TRUE(text);
  EXPECT_EQ(text->text, "hello");
  EXPECT_EQ(content->loaded<TextAsset>("Text/A"), text);
  EXPECT_TRUE(content->load<TextAsset>("Text/A").done());

  // Aliases count letter by letter: "text/a" is one, "TEXT/A" is not.
  for (const char* bad : {"Outside", "Strange", "Nowhere", "TEXT/A"})
    EXPECT_FALSE(wait(content->load<TextAsset>(bad))) << bad;
  EXPECT_FALSE(wait(content->load<Template>("Text/A")));

  // The last reference goes, and without room for spares the asset goes with it.
  text = nullptr;
  EXPECT_FALSE(content->loaded<TextAsset>("Text/A"));
  int count = 0;
  EXPECT_TRUE(wait(
      content->loadAll<TextAsset>("texts", {content, [&](const std::string&, Ref<TextAsset>) { ++count; }})));
  EXPECT_EQ(count, 2);
}

TEST_F(CatalogueTest, WhatWasLetGoStaysWhileThereIsRoom) {
  folder("packaged").write("file", "four");
  std::string entries;
  for (const char* address : {"A", "B", "C", "D", "E"})
    entries += (entries.empty() ? "" : ", ") + (R"({"address": ")" + std::string(address)) +
               R"(", "kind": "bytes", "file": "file", "size": 4})";
  // F has the same four bytes as the others, but its entry does not tell its size.
  entries += R"(, {"address": "F", "kind": "bytes", "file": "file"})";
  folder("packaged").write("catalogue.json", R"({"entries": [)" + entries + "]}");
  initialise();
  auto load = [&](const char* address) { return wait(content->load<BytesAsset>(address)); };
  auto kept = [&] {
    std::string all;
    for (const char* address : {"A", "B", "C", "D", "E", "F"})
      if (content->loaded<BytesAsset>(address)) all += address;
    return all;
  };
  load("A");
  EXPECT_EQ(kept(), "") << "nobody has made room";

  // Room for three assets of four bytes that nobody uses.
  content->spares().setRoom(12);
  auto used = load("A");
  for (const char* address : {"B", "C", "D"}) load(address);
  EXPECT_EQ(kept(), "ABCD") << "what is used takes no room";
  // A now joins the spares as the newest, behind B, C and D. With E that makes 20 bytes, so the
  // two oldest, B and C, have to go.
  used = nullptr;
  load("E");
  EXPECT_EQ(kept(), "ADE") << "what was in use last stays longest";
  // If F counted as its four bytes, A, E and F would fit. Instead it pushes out the others and
  // does not stay itself, and A is loaded afresh.
  for (const char* address : {"F", "A"}) load(address);
  EXPECT_EQ(kept(), "A") << "a size that nobody knows counts too";
  content->spares().drop();
  EXPECT_EQ(kept(), "");
  load("C");
  initialise();
  EXPECT_EQ(kept(), "") << "the content may be another one";
}

TEST_F(CatalogueTest, FetchesNewerContentAndRefusesDamagedOne) {
  folder("packaged").write("old.txt", "old");
  folder("packaged")
      .write("catalogue.json", R"({"entries": [{"address": "Story", "kind": "text", "file": "old.txt"}]})");
  initialise();
  // Both texts have nine characters, so the size is right and the digest alone shows the damage.
  publish("new story", "new stor?");
  EXPECT_EQ(*wait(content->checkUpdate()), (List<std::string>{"main"}));
  EXPECT_FALSE(wait(content->update()));
  EXPECT_EQ(wait(content->load<TextAsset>("Story"))->text, "old") << "what was delivered stays valid";

  publish("new story", "new story");
  EXPECT_EQ((*wait(content->update()))["main"], (List<std::string>{"Story"}));
  EXPECT_EQ(wait(content->load<TextAsset>("Story"))->text, "new story");
  EXPECT_TRUE(wait(content->checkUpdate())->empty());
}

TEST_F(CatalogueTest, AnOlderSetStaysWholeUntilTheNewOneIs) {
  initialise();
  publish("first", "first", 1);
  EXPECT_TRUE(wait(content->update()));
  // The index and the catalogue of the second set are fine but its file is not, so the first set
  // must remain, even after another start.
  publish("second", "cut", 2);
  EXPECT_FALSE(wait(content->update()));
  initialise();  // another start
  EXPECT_EQ(wait(content->load<TextAsset>("Story"))->text, "first");

  // One file of the downloaded set is gone. Nothing is packaged here, so no other "Story" can step
  // in, and the same serial must be offered again.
  folder("cache").remove("files/" + sha256("first"));
  initialise();
  EXPECT_FALSE(content->has("Story")) << "a set with a hole is none";
  publish("first", "first", 1);
  EXPECT_EQ(*wait(content->checkUpdate()), (List<std::string>{"main"}));
  EXPECT_TRUE(wait(content->update()));
  EXPECT_EQ(wait(content->load<TextAsset>("Story"))->text, "first");
}

TEST_F(CatalogueTest, WhatAnotherCatalogueReplacesStaysWhole) {
  std::string catalogues;
  for (std::string name : {"base", "event"}) {
    folder("remote").write(name + ".txt", name);
    std::string text =
        R"({"entries": [{"address": "Story", "kind": "text", "file": ")" + name + R"(.txt", "digest": ")" +
        sha256(name) + R"("}]})";
    folder("remote").write(name + ".json", text);
    catalogues += (catalogues.empty() ? "\"" : ", \"") + name + "\": \"" + sha256(text) + "\"";
  }
  // Both catalogues name "Story", and the one from "event" wins. The file that "base" would have
  // used must not make the set look incomplete at the next start, or the update would be offered
  // again.
  folder("remote").write("index.json", R"({"catalogues": {)" + catalogues + "}}");
  initialise();
  EXPECT_TRUE(wait(content->update()));
  initialise();  // another start
  ASSERT_TRUE(content->has("Story"));
  EXPECT_EQ(wait(content->load<TextAsset>("Story"))->text, "event");
  EXPECT_TRUE(wait(content->checkUpdate())->empty());
}

TEST_F(CatalogueTest, WhoeverStillShowsOldContentDoesNotBringItBack) {
  initialise();
  Ref<TextAsset> old;
  for (int serial : {1, 2}) {
    std::string text = "story " + std::to_string(serial);
    publish(text, text, serial);
    wait(content->update());
    // Loaded in the first round only and held from then on, so the second update happens while the
    // old text is in use.
    if (!old) old = wait(content->load<TextAsset>("Story"));
  }
  // The view as bytes comes from the old asset and says "story 1", yet loading the same address
  // must not return it: that gives "story 2".
  auto shown = content->viewOf(old, classOf<BytesAsset>());
  ASSERT_TRUE(shown);
  EXPECT_EQ(wait(content->load<BytesAsset>("Story"))->bytes, "story 2");
  EXPECT_EQ(content->viewOf(old, classOf<BytesAsset>()).as<BytesAsset>()->bytes, "story 1");
}

TEST_F(CatalogueTest, WhatIsLoadingDuringAnUpdateComesInItsNewForm) {
  auto deliver = [this](const std::string& story) {
    folder("packaged").write(story + ".txt", story);
    std::string entry = R"({"address": "Story", "kind": "text", "file": ")" + story + R"(.txt"})";
    folder("packaged").write("catalogue.json", R"({"entries": [)" + entry + "]}");
    initialise();
  };
  deliver("old");
  auto loading = content->load<TextAsset>("Story");
  // The first load has not been waited for when the catalogue changes. The old file is still
  // there, so it could be read, but the operation has to end with the new text.
  deliver("new");
  auto text = wait(loading);
  ASSERT_TRUE(text);
  EXPECT_EQ(text->text, "new");
  EXPECT_EQ(content->loaded<TextAsset>("Story"), text);
}

TEST_F(CatalogueTest, OldAndWithdrawnContentDoesNotComeBack) {
  initialise();
  publish("second", "second", 2);
  EXPECT_TRUE(wait(content->update()));

  // Serial 1 is behind the downloaded 2, so it is neither offered nor taken.
  publish("first", "first", 1);
  EXPECT_TRUE(wait(content->checkUpdate())->empty());
  wait(content->update());
  EXPECT_EQ(content->entry("Story")->digest, sha256("second"));

  // The packaged serial 3 is ahead of the downloaded 2, so the packaged catalogue counts, and it
  // has no entries.
  folder("packaged").write("catalogue.json", R"({"entries": [], "serial": 3})");
  initialise();
  EXPECT_FALSE(content->has("Story")) << "a newer client brings newer content along";

  // Without any catalogue in the index, "main" is reported as changed because it was withdrawn.
  // The update then clears its catalogue and files from the cache.
  folder("remote").write("index.json", R"({"serial": 4, "catalogues": {}})");
  EXPECT_EQ(*wait(content->checkUpdate()), (List<std::string>{"main"}));
  wait(content->update());
  EXPECT_TRUE(folder("cache").list("catalogues").empty());
  EXPECT_TRUE(folder("cache").list("files").empty());
}

TEST_F(CatalogueTest, WhatSomebodyPutsAmongTheDownloadsDoesNotCount) {
  initialise();
  publish("planted", "planted");
  wait(content->update());  // as if written by hand: its index has no signature
  // This copy is a valid catalogue, but the index does not name it.
  folder("cache").write("catalogues/zz.json", *folder("remote").read("main.json"));
  content->initialise(
      {.cache = folder("cache"),
       .genuine = [](const std::string&, const std::string& signature) { return signature == "true"; }});
  EXPECT_FALSE(content->has("Story"));
}

TEST_F(CatalogueTest, TheLimitsOfADownloadFitItsSize) {
  std::string story(2 << 20, 'x');
  publish(story, story);
  Map<std::string, WebRequest> asked;
  // Answers from the remote folder by the last part of the address and notes each request, so its
  // limits can be read afterwards.
  answerRequests([&](const WebRequest& request) {
    std::string file = request.url.substr(request.url.rfind('/') + 1);
    asked.set(file, request);
    return WebAnswer{.status = 200, .body = *folder("remote").read(file)};
  });
  content->initialise({.remote = "https://content.test", .cache = folder("cache")});
  EXPECT_TRUE(wait(content->update()));
  // The handler refers to asked, a local variable, and so must be gone before this test ends.
  answerRequests(nullptr);

  // The index is asked for before its size can be known, so it gets a small fixed limit of at most
  // 64 KiB. The story's limit is exactly the 2 MiB its catalogue entry names.
  EXPECT_LE(asked["index.json"].sizeLimit, 64u << 10);
  EXPECT_EQ(asked["story.txt"].sizeLimit, story.size());
}

TEST_F(CatalogueTest, AFalseIndexChangesNothing) {
  initialise();
  publish("x", "x");
  // The check below accepts nothing but "true", so this signature fails although the digests of
  // the index, catalogue and file fit together.
  folder("remote").write("index.json.sig", "forged");
  content->initialise(
      {.remote = (root / "remote").string(),
       .cache = folder("cache"),
       .genuine = [](const std::string&, const std::string& signature) { return signature == "true"; }});
  EXPECT_FALSE(wait(content->update()));
  EXPECT_FALSE(content->has("Story"));
}
