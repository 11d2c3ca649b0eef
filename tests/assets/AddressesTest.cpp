/*
 * Checks that names and building levels turn into the expected asset addresses, the buildings with
 * a small config loaded from text.
 */
#include "assets/Addresses.h"
#include "config/GameConfigMgr.h"

#include <gtest/gtest.h>

namespace Kiv::Game {
namespace {

TEST(Addresses, AreMadeFromNames) {
  EXPECT_EQ(Addresses::GetMusicAddress("bgm_home"), "Audio/bgm_home");
  EXPECT_EQ(Addresses::GetMusicAddress(" "), "");
  EXPECT_EQ(Addresses::GetAiAddres("/Boss/Dragon"), "Export/Ai/boss_dragon.bson");
  // Of the two leading slashes one is dropped and the other becomes an underscore.
  EXPECT_EQ(Addresses::GetAiAddres("//a/b"), "Export/Ai/_a_b.bson");
  EXPECT_THROW(Addresses::GetLanguageAddress(), Failure);
}

TEST(Addresses, OfBuildingsFollowTheirLevel) {
  GameConfigMgr::Instance()->Load(
      R"({"Builds": [{"id": 1, "levels": [{"shape": "hut"}, {"shape": "house"}]}]})");
  Set<std::string> found;
  // Three levels must give just two addresses, so -1 brings in no third one.
  for (int level : {-1, 1, 2}) {
    auto building = make<DAOBuild>();
    building->configId = 1;
    building->level = level;
    Addresses::AddBuildingAddress(building, found);
  }
  EXPECT_EQ(found.items(), (List<std::string>{"SceneData/home/hut", "SceneData/home/house"}));
  LumoSDK::Utils::ForgetSingletons();
}

}  // namespace
}  // namespace Kiv::Game
