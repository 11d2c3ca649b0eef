/*
 * Makes asset addresses from names of the tables by putting a folder in front, after reshaping
 * some of the names. Blank names give an empty string, which callers can test for before they ask
 * for an asset.
 */
#include "assets/Addresses.h"

#include "assets/ActorAssetProvider.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Game {

namespace {

std::string under(const char* folder, const std::string& name) {
  // Trimming only decides whether the name is blank; spaces around other names stay in the
  // address.
  return trimmed(name).empty() ? std::string() : folder + name;
}

[[noreturn]] void onlyScriptsKnow(const char* what) {
  throw Failure(std::string("no script tells the address of ") + what);
}

}  // namespace

std::string Addresses::GetMusicAddress(const std::string& name) { return under("Audio/", name); }
std::string Addresses::GetSkillEffectAddress(const std::string& name) { return under("Effect/Skill/", name); }
std::string Addresses::GetMonsterAddress(const std::string& name) { return under("Monster/Prefab/", name); }

std::string Addresses::GetCameraMoveAddress(std::string name) {
  // Without a slash rfind gives npos, and npos + 1 is 0, so the whole name stays.
  name = name.substr(name.rfind('/') + 1);
  // Only the last extension goes: "rise.v2.controller" gives "rise.v2". Without a dot the name
  // stays whole.
  return under("Model/Camera/", name.substr(0, name.rfind('.')));
}

std::string Addresses::GetAiAddres(std::string name) {
  // "/Boss/Dragon" becomes "Boss/Dragon" and then "boss_dragon"; a slash left in front would turn
  // into an underscore.
  if (name.starts_with('/')) name.erase(0, 1);
  for (char& c : name) c = c == '/' ? '_' : char(std::tolower(static_cast<unsigned char>(c)));
  std::string address = under("Export/Ai/", name);
  // The extension comes last, so that a blank name does not end up as ".bson".
  return address.empty() ? address : address + ".bson";
}

void Addresses::AddBuildingAddress(const Ref<DAOBuild>& building, Set<std::string>& addresses) {
  auto row = building ? GameConfigMgr::Instance()->FindBuild(building->configId) : nullptr;
  // Levels below 0 count as 0, while one past the end of the list adds nothing.
  int level = building ? std::max(building->level, 0) : 0;
  if (row && row->levels.hasIndex(level)) addresses.add("SceneData/home/" + row->levels[level]->shape);
}

std::string Addresses::GetLanguageAddress() { onlyScriptsKnow("a language"); }
std::string Addresses::GetBehavicTreeAddress(const Value&) { onlyScriptsKnow("a behaviour tree"); }
std::string Addresses::GetSkillTimelineAddress(int, int, int) { onlyScriptsKnow("a skill"); }
std::string Addresses::GetSkillTimelineAddress(const std::string&, int) { onlyScriptsKnow("a skill"); }

void MonsterAssetAddress::GetPreloadAddress(
    const Ref<ConfigMonsterShape>& monster, Set<std::string>& addresses, bool ignoreCache) {
  std::string address = monster ? Addresses::GetMonsterAddress(monster->model) : "";
  if (!address.empty() && (ignoreCache || !ActorAssetProvider::IsAssetAvaiable(address)))
    addresses.add(address);
}

}  // namespace Kiv::Game
