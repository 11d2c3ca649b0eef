/*
 * Gives tests a world filled from the demo folder beside the test program, and helpers that drive
 * its loading. The constructor sets up the catalogue first, because the game config is then loaded
 * through it. `load` and `finish` both rest on `until`, which moves the clock on until a condition
 * holds.
 */
#pragma once
#include <filesystem>

#include "assets/ActorAssetProvider.h"
#include "config/GameConfigMgr.h"
#include "engine/assets.h"
#include "engine/data.h"
#include "engine/loop/workers.h"
#include "net/records/Heroes.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {

/// The content of the demo world.
struct DemoTest : FrameworkTest {
  DemoTest() {
    auto demo = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo";
    catalogue().initialise(
        {.packaged = {Folder((demo / "art").string(), Folder::ReadOnly),
                      Folder((demo / "tables").string(), Folder::ReadOnly)}});
    GameConfigMgr::Instance()->Load(load<TextAsset>("Export/Config/gameconfig")->text);
  }
  ~DemoTest() override {
    // Cached actor assets and the world go before the catalogue they came from is emptied.
    ResourceManager::ReleaseAssets(ActorAssetProvider::cache());
    clearWorld();
    catalogue().initialise({});
  }

  template <class T>
  Ref<T> load(const std::string& address) {
    auto loading = catalogue().load<T>(address);
    until([&] { return loading.done(); });
    return loading.result();
  }
  // Runs at most 500 frames and waits for the workers before each, so their results are ready for
  // it. False means the condition failed at each check.
  bool until(const std::function<bool()>& condition) {
    for (int i = 0; i < 500; ++i) {
      if (condition()) return true;
      waitForWorkers();
      clock.frame();
    }
    return false;
  }
  void finish(Task<> task) {
    auto owner = make<Object>();
    auto running = start(std::move(task), Keep{owner});
    EXPECT_TRUE(until([&] { return running.done(); }));
  }

  /// A hero with the fine gear of its line: the pieces are numbered by category, grade and slot.
  static Ref<DAOHero> hero(HeroJobCategory job, CharacterGender gender, int grade = 2) {
    auto made = make<DAOHero>();
    made->id = format("h{0}", int(job));
    made->jobCategory = job;
    made->gender = gender;
    // The remainders keep looks in a small range: category 6 gets face 3, skin 1 and hair 2.
    made->face = made->eye = 1 + int(job) % 4;
    made->skin = 1 + int(job) % 3;
    made->hair = 1 + int(job) % 5;
    made->hairColor = 1 + int(job) % 6;
    made->eyeColor = 1 + int(job) % 5;
    // Category 4 at grade 2 gets rows 4021 to 4025; slot 1 lands at index 0.
    for (int slot = 1; slot <= 5; ++slot) made->equipments.add(piece(int(job) * 1000 + grade * 10 + slot));
    return made;
  }
  static Ref<DAOEquipment> piece(int row) {
    auto made = make<DAOEquipment>();
    made->configId = row;
    return made;
  }
};

}  // namespace Kiv
