// A document of game tables, read into records three ways.
#include <benchmark/benchmark.h>
#include "bench/measure.h"

#include <boost/json.hpp>
#include <random>

#include "engine/data/records.h"

namespace bench {

using namespace engine;

// One generated text is turned into objects along different ways, and each is timed by measure().
// The records below are filled at random and written out by makeDocument, so the text fits them
// exactly; document() keeps it for all the benchmarks. The engine's reader works from the member
// lists in ENGINE_CLASS, while the library's tree is carried over by hand in tablesOf and the
// functions it calls. The two benchmarks that stop at a tree show how much of the time is parsing
// alone.
struct Reward : Object {
  int type = 0, rewardId = 0, amount = 0;
};
struct Item : Object {
  int id = 0, type = 0, quality = 0, level = 0, price = 0;
  std::string name, icon, description;
  float weight = 0, chance = 0;
  bool sellable = false;
  List<int> effects;
};
struct Stage : Object {
  int id = 0, chapter = 0, energy = 0, nextId = 0, waves = 0, power = 0;
  std::string name, scene, music;
  float x = 0, y = 0, scale = 1, speed = 1;
  bool hidden = false;
  // Needs 64 bits: the values written start at 1,600,000,000,000, far above the largest int.
  int64_t opensAt = 0;
  List<int> monsters, conditions;
  List<Ref<Reward>> rewards;
};
// Covers both shapes of a table: the map becomes an object with the ids as keys, the list an
// array.
struct Tables : Object {
  Map<int, Ref<Item>> Items;
  List<Ref<Stage>> Stages;
};

}  // namespace bench

// These names are the keys in the text, and rewardOf, itemOf and stageOf look them up by the same
// spelling. A member added here is left out of the library's way until it is added there too.
ENGINE_CLASS(bench::Reward, (), (type, rewardId, amount))
ENGINE_CLASS(bench::Item, (),
             (id, type, quality, level, price, name, icon, description, weight, chance, sellable, effects))
ENGINE_CLASS(bench::Stage, (),
             (id, chapter, energy, nextId, waves, power, name, scene, music, x, y, scale, speed, hidden,
              opensAt, monsters, conditions, rewards))
ENGINE_CLASS(bench::Tables, (), (Items, Stages))

namespace bench {
namespace {

// The seed is fixed, so every run reads the same document. `size` is what is still to be filled
// and counts down to 0.
std::string makeDocument(size_t size) {
  std::mt19937 random(1);
  auto number = [&](int below) { return int(random() % unsigned(below)); };
  auto text = [&](int longest) {
    std::string made;
    // Gives 3 to longest - 1 characters, so text(60) has 3 to 59, about one in seven a space.
    // `longest` must be above 3, or number() would divide by zero.
    for (int i = 3 + number(longest - 3); i > 0; --i) made += number(7) ? char('a' + number(26)) : ' ';
    return made;
  };
  auto ids = [&](int most) {
    List<int> made;
    // Counts down to 0 inclusive, so the list is never empty: ids(4) holds 1 to 4 numbers.
    for (int i = number(most); i >= 0; --i) made.add(number(100'000));
    return made;
  };
  Tables tables;
  for (int id = 1; size > 0; ++id) {
    auto item = make<Item>();
    // Rising ids keep the keys distinct, so no item replaces an earlier one in the map.
    item->id = 10'000 + id;
    item->type = number(20), item->quality = number(6), item->level = number(100),
    item->price = number(50'000);
    item->name = "TEXT_ITEM_NAME_" + std::to_string(id);
    item->icon = "icon_" + std::to_string(number(900));
    item->description = text(60);
    item->weight = float(number(10'000)) / 100, item->chance = float(number(1000)) / 1000;
    item->sellable = number(2);
    item->effects = ids(4);
    tables.Items.set(item->id, item);

    auto stage = make<Stage>();
    stage->id = id, stage->chapter = id / 10, stage->energy = number(20), stage->nextId = id + 1;
    stage->waves = 1 + number(3), stage->power = number(1'000'000);
    stage->name = "TEXT_STAGE_" + std::to_string(id), stage->scene = text(14), stage->music = text(20);
    stage->x = float(number(100'000)) / 1000 - 50, stage->y = float(number(100'000)) / 1000 - 50;
    stage->opensAt = 1'600'000'000'000 + number(1'000'000);
    stage->monsters = ids(8), stage->conditions = ids(3);
    for (int i = number(3); i >= 0; --i) {
      auto reward = make<Reward>();
      reward->type = number(10), reward->rewardId = number(90'000), reward->amount = 1 + number(500);
      stage->rewards.add(reward);
    }
    tables.Stages.add(stage);
    // The 10 stands for what surrounds the pair in the whole text: a key such as "10001" with its
    // quotes takes 7 characters, its colon 1, and a comma after each record 2.
    size_t written = write(*item).size() + write(*stage).size() + 10;
    // `size` is unsigned, and the last pair is usually longer than what is left. With 300 left and
    // 500 written, 300 is taken off and the loop ends at 0 instead of wrapping round.
    size -= std::min(size, written);
  }
  return write(tables);
}

const std::string& document() {
  // Made on the first call and kept. The call stands in the arguments of measure(), so this work
  // is over before timing starts.
  static const std::string text = makeDocument(20 << 20);
  return text;
}

// The library's own way from its tree into the same records.
template <class T>
void take(const boost::json::object& from, const char* name, T& to) {
  to = boost::json::value_to<T>(from.at(name));
}
// Chosen over the template for lists of int, as a plain function wins when both fit equally well.
// It appends, so `to` has to be empty at first.
void take(const boost::json::object& from, const char* name, List<int>& to) {
  for (const auto& number : from.at(name).get_array()) to.add(int(number.get_int64()));
}

Ref<Reward> rewardOf(const boost::json::object& json) {
  auto reward = make<Reward>();
  take(json, "type", reward->type), take(json, "rewardId", reward->rewardId),
      take(json, "amount", reward->amount);
  return reward;
}

Ref<Item> itemOf(const boost::json::object& json) {
  auto item = make<Item>();
  take(json, "id", item->id), take(json, "type", item->type), take(json, "quality", item->quality);
  take(json, "level", item->level), take(json, "price", item->price), take(json, "name", item->name);
  take(json, "icon", item->icon), take(json, "description", item->description),
      take(json, "weight", item->weight);
  take(json, "chance", item->chance), take(json, "sellable", item->sellable),
      take(json, "effects", item->effects);
  return item;
}

Ref<Stage> stageOf(const boost::json::object& json) {
  auto stage = make<Stage>();
  take(json, "id", stage->id), take(json, "chapter", stage->chapter), take(json, "energy", stage->energy);
  take(json, "nextId", stage->nextId), take(json, "waves", stage->waves), take(json, "power", stage->power);
  take(json, "name", stage->name), take(json, "scene", stage->scene), take(json, "music", stage->music);
  take(json, "x", stage->x), take(json, "y", stage->y), take(json, "scale", stage->scale);
  take(json, "speed", stage->speed), take(json, "hidden", stage->hidden),
      take(json, "opensAt", stage->opensAt);
  take(json, "monsters", stage->monsters), take(json, "conditions", stage->conditions);
  // Rewards are records of their own and need rewardOf for each element, which take() does not do.
  for (const auto& reward : json.at("rewards").get_array()) stage->rewards.add(rewardOf(reward.get_object()));
  return stage;
}

// Keys of a JSON object are text, so "10001" goes through stoi to become the id 10001 again. The
// records keep nothing of the tree, which may be gone afterwards.
Ref<Tables> tablesOf(const boost::json::value& json) {
  auto tables = make<Tables>();
  for (const auto& [id, item] : json.at("Items").get_object())
    tables->Items.set(std::stoi(id), itemOf(item.get_object()));
  for (const auto& stage : json.at("Stages").get_array()) tables->Stages.add(stageOf(stage.get_object()));
  return tables;
}

void tablesIntoRecords(benchmark::State& state) {
  measure(state, document(), [](const std::string& text) {
    return read<Ref<Tables>>(text, ReadMode::Strict);
  });
}
void libraryTreeAlone(benchmark::State& state) {
  measure(state, document(), [](const std::string& text) { return boost::json::parse(text); });
}
void libraryTreeThenRecords(benchmark::State& state) {
  // The tree is a temporary and is freed before the lambda returns. Its release is therefore in
  // the time, but the memory reported is that of the records alone.
  measure(state, document(), [](const std::string& text) { return tablesOf(boost::json::parse(text)); });
}
void ownTree(benchmark::State& state) {
  measure(state, document(), [](const std::string& text) { return parseJson(text).value; });
}

BENCHMARK(tablesIntoRecords)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);
BENCHMARK(libraryTreeAlone)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);
BENCHMARK(libraryTreeThenRecords)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);
BENCHMARK(ownTree)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);

}  // namespace
}  // namespace bench
