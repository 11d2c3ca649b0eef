// Loads everything that a content folder lists: check_content FOLDER [TABLES]
// With the game's tables it also looks for the pictures and models that their rows name.
#include <fstream>
#include <iostream>
#include <iterator>
#include <set>

#include "engine/assets.h"
#include "engine/data/json.h"
#include "engine/loop/test_clock.h"
#include "engine/loop/workers.h"

namespace {

using namespace engine;

// Checks one catalogue from two sides: each listed entry is really loaded, while names taken from
// the tables are only looked up. Findings go through complain, which prints and counts, so one
// fault doesn't stop the run. The catalogue has to be initialised on the folder before either pass
// asks it for anything.
int faults = 0;

void complain(const std::string& text) {
  std::cerr << text << '\n';
  ++faults;
}

// An unreadable file counts as a fault, yet the caller still gets a string, an empty one, to
// parse.
std::string textOfFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) complain("cannot read " + path);
  return {std::istreambuf_iterator<char>(file), {}};
}

// What each asset needs stays in memory with it, so the catalogue is walked in steps.
void loadAll(const JsonValue& listing) {
  TestClock time;
  for (const JsonValue& entry : member(listing, "entries").as_array()) {
    std::string address = textOf(member(entry, "address"));
    auto loading = catalogue().loadObject(address, classOf<Object>());
    // One entry at a time: wait for the workers, then step the clock a frame, until this load is
    // done.
    while (!loading.done()) {
      waitForWorkers();
      time.frame();
    }
    if (!loading.result()) complain(address + ": " + loading.error());
  }
}

const std::pair<std::string_view, std::string_view> places[] = {
    {"icon", "Icon/"},
    {"treeIcon", "Icon/"},
    {"skill_icon", "Icon/"},
    {"shape", "SceneData/home/"},
    {"buildingShape", "SceneData/home/"}};

void checkRows(const JsonValue& json, std::set<std::string>& missing) {
  if (const auto* list = json.if_array())
    for (const JsonValue& one : *list) checkRows(one, missing);
  if (const auto* row = json.if_object())
    for (const auto& [name, value] : *row) {
      if (name == "ConfigAttrNames" || name == "ConfAttrs") continue;  // they number the pictures of a clip
      for (auto [column, folder] : places) {
        if (name != column || value.is_structured()) continue;
        // A row with "icon": "sword" needs "Icon/sword"; empty and "0" ask for nothing.
        std::string named = textOf(value);
        if (!named.empty() && named != "0" && !catalogue().has(std::string(folder) + named))
          missing.insert(std::string(folder) + named);
      }
      // Goes down into nested rows and lists; a plain value matches neither branch and ends the
      // descent.
      checkRows(value, missing);
    }
}

/// Each island has a map for each difficulty.
void checkIslands(const JsonValue& tables, std::set<std::string>& missing) {
  for (const auto& [id, stage] : member(tables, "QuestStage").as_object()) {
    // Level 2 with island 3 gives "Export/MapData/2_3".
    std::string map =
        "Export/MapData/" + textOf(member(stage, "level")) + "_" + textOf(member(stage, "island"));
    if (!catalogue().has(map)) missing.insert(map);
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::cerr << "usage: check_content FOLDER [TABLES]\n";
    return 2;
  }
  Folder folder(arguments[1], Folder::ReadOnly);
  catalogue().initialise({.packaged = {folder}});
  ParsedJson listing = parseJson(textOfFile(folder.root() + "/catalogue.json"));
  if (!listing) complain("catalogue.json: " + listing.error);
  if (listing) loadAll(listing.value);

  if (count > 2) {
    // A set, so an address named by many rows is reported once.
    std::set<std::string> missing;
    JsonValue tables = parseJson(textOfFile(arguments[2])).value;
    checkRows(tables, missing);
    checkIslands(tables, missing);
    for (const std::string& address : missing)
      complain("the tables name " + address + ", which is not there");
  }
  // Not the count itself: where an exit status keeps eight bits, 256 faults would read as 0.
  return faults ? 1 : 0;
}
