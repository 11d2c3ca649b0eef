// The game's own tables: 20 MB with every table and every member, read and indexed as after a login, beside a
// JSON library that only builds its tree of the same text. Then single lookups, in no order that a cache
// could guess.
#include "bench/measure.h"
#include "config/GameConfigMgr.h"
#include "engine/data.h"

#include <benchmark/benchmark.h>
#include <boost/json.hpp>
#include <random>

namespace Kiv::Config {
namespace {

/// Writes rows of any class from its member table, with values of the kinds that real tables hold.
class TableWriter {
 public:
  std::string text;

  /// A few tables hold most of the rows, as in every game.
  void document(size_t size) {
    constexpr std::string_view large[] = {
        "Items",      "ConfigEquipments", "Enhances",           "New_SkillData", "New_BuffData",
        "ConfigDrop", "QuestStage",       "ConfigMonsterShape", "ShowWaveInfos", "Dramas"};
    const auto& tables = classOf<GameConfigNew>().members;
    text = "{";
    for (const Member& table : tables) {
      bool isLarge = std::ranges::find(large, table.name) != std::end(large);
      text += (text.size() > 1 ? ",\"" : "\"") + std::string(table.name) + "\":";
      this->table(*table.type,
                  text.size() + (isLarge ? size * 8 / 10 / std::size(large) : size * 2 / 10 / tables.size()));
    }
    text += "}";
  }

 private:
  std::mt19937 random{1};
  int id = 0;  // of the row being written

  int number(int below) { return int(random() % unsigned(below)); }

  /// Rows up to a length of the text; they are numbered from 1, in the key and in the member "id".
  void table(const TypeInfo& type, size_t end) {
    bool keyed = type.kind == TypeKind::Map;
    text += keyed ? "{" : "[";
    for (id = 1; id == 1 || text.size() < end; ++id) {
      if (id > 1) text += ",";
      if (keyed) text += "\"" + std::to_string(id) + "\":";
      row(type.element->cls());
    }
    text += keyed ? "}" : "]";
  }
  void row(const ClassInfo& cls) {
    text += "{";
    for (const Member& member : cls.members) {
      if (&member != &cls.members.front()) text += ",";
      text += "\"" + std::string(member.name) + "\":";
      if (std::string_view(member.name) == "id" && member.type->kind == TypeKind::Integer)
        text += std::to_string(id);
      else
        value(member.name, *member.type);
    }
    text += "}";
  }
  void value(const std::string& name, const TypeInfo& type) {
    switch (type.kind) {
      case TypeKind::Integer:
        text += std::to_string(number(3) ? number(10'000) : 0);
        break;
      case TypeKind::Enum:
        text += std::to_string(number(20));
        break;
      case TypeKind::Floating:
        text += std::to_string(number(1000)) + "." + std::to_string(number(100));
        break;
      case TypeKind::Bool:
        text += number(2) ? "true" : "false";
        break;
      case TypeKind::Text:
        text += number(4) ? "\"TEXT_" + name + "_" + std::to_string(id) + "\"" : "\"\"";
        break;
      case TypeKind::Reference:
        row(type.cls());
        break;
      case TypeKind::List:
        text += "[";
        for (int i = 0, count = 1 + number(4); i < count; ++i) {
          if (i) text += ",";
          value(name, *type.element);
        }
        text += "]";
        break;
      default:
        text += "null";
    }
  }
};

const std::string& document() {
  static const std::string text = [] {
    TableWriter writer;
    writer.document(20 << 20);
    return std::move(writer.text);
  }();
  return text;
}

void gameTablesIntoUse(benchmark::State& state) {
  setLogEcho(false);  // random rows refer to nothing, and say so
  measure(state, document(), [](const std::string& text) {
    auto config = make<GameConfigMgr>();
    config->Load(text);
    return config;
  });
}
void gameTablesLibraryTreeAlone(benchmark::State& state) {
  measure(state, document(), [](const std::string& text) { return boost::json::parse(text); });
}

/// Times `find` with ids from 1 to `count` in random order.
template <class Find>
void look(benchmark::State& state, int count, Find find) {
  std::mt19937 random(2);
  std::vector<int> ids(1 << 16);
  for (int& id : ids) id = 1 + int(random() % unsigned(count));
  size_t i = 0;
  int64_t found = 0;
  for (auto _ : state) found += bool(find(ids[i++ % ids.size()]));
  if (found != int64_t(state.iterations())) state.SkipWithError("rows are missing");
}

const Ref<GameConfigMgr>& loaded() {
  static const Ref<GameConfigMgr> config = [] {
    setLogEcho(false);
    auto config = GameConfigMgr::Instance();
    config->Load(document());
    return config;
  }();
  return config;
}

void lookupByKey(benchmark::State& state) {
  auto& config = loaded();
  look(state, config->config()->Items.size(), [&](int id) { return config->FindItem(id); });
}
void lookupByMember(benchmark::State& state) {
  auto& config = loaded();
  look(state, config->config()->New_SkillData.size(), [&](int id) { return config->FindNewSkillData(id); });
}

BENCHMARK(gameTablesIntoUse)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);
BENCHMARK(gameTablesLibraryTreeAlone)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.2);
BENCHMARK(lookupByKey);
BENCHMARK(lookupByMember);

}  // namespace
}  // namespace Kiv::Config
