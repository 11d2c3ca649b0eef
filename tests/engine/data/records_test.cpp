#include "engine/data/records.h"

#include <gtest/gtest.h>

#include <random>

namespace game {

using namespace engine;

enum class Job : uint8_t { None, Knight, Mage = 7 };

struct Price {
  int gold = 0;
  float factor = 1;
};
struct Base : Object {
  int id = 0;
};
struct Row : Base {
  std::string name = "none";
  float price = 1;
  double exact = 0;
  bool open = false;
  int64_t time = 0;
  uint8_t small = 0;
  Job job = Job::None;
  List<int> ids{9};
  List<std::string> tags;
  Ref<Row> next;
  Price cost;
  Opt<List<int>> maybe;
  Opt<int> limit;
  DateTime opened;
  int untouched = 5;
};
struct Tower : Base {
  int floors = 0;
};
struct Image : Object {
  int width = 0;
};
struct Table : Object {
  Map<int, Ref<Row>> Rows;
  Map<std::string, int> ByName;
  List<Ref<Base>> Mixed;
  Vec3 place;
  JsonValue raw;
  Value any;
  int class_ = 0;
  Ref<Image> image;
};
struct Setter : Object {
  int doubled() const { return value_ * 2; }
  void setDoubled(int value) { value_ = value / 2; }
  int seen = 3;

 private:
  int value_ = 0;
};

}  // namespace game

ENGINE_ENUM(game::Job, (None, Knight, Mage))
ENGINE_CLASS(game::Price, (), (gold, factor))
ENGINE_CLASS(game::Base, (), (id))
ENGINE_CLASS(
    game::Row, (game::Base),
    (name, price, exact, open, time, small, job, ids, tags, next, cost, maybe, limit, opened, untouched))
ENGINE_CLASS(game::Tower, (game::Base), (floors))
ENGINE_CLASS(game::Image, (), (width))
ENGINE_CLASS(game::Table, (), (Rows, ByName, Mixed, place, raw, any, (class_, "class", "Class"), image))
ENGINE_CLASS(game::Setter, (), ((seen, Access::ReadOnly)))
ENGINE_PROPERTIES(game::Setter, ((doubled, setDoubled)))

namespace engine {
namespace {

using namespace game;

/// Every case must give the same from the text and from the tree.
template <class T>
T readBoth(const std::string& text, ReadMode mode) {
  T fromText = read<T>(text, mode);
  EXPECT_EQ(write(fromText), write(read<T>(parseJson(text).value, mode))) << text;
  return fromText;
}

template <class T>
std::string failureOf(const std::string& text, ReadMode mode) {
  std::string fromText, fromTree;
  try {
    read<T>(text, mode);
  } catch (const Failure& failure) {
    fromText = failure.what();
  }
  try {
    read<T>(parseJson(text).value, mode);
  } catch (const Failure& failure) {
    fromTree = failure.what();
  }
  EXPECT_EQ(fromText, fromTree) << text;
  return fromText;
}

constexpr const char* FullRow =
    R"({"id":3,"name":"A \"b\"","price":0.1,"exact":1e-07,"open":true,"time":-9000000000,"small":255,"job":7,)"
    R"("ids":[1,2],"tags":["x","a text that does not fit into the string itself"],"next":null,)"
    R"("cost":{"gold":7,"factor":2.5},"maybe":[],"limit":null,"opened":"2024-02-29 23:59:01","untouched":5})";

TEST(Records, WriteAndReadAreInverse) {
  for (ReadMode mode : {ReadMode::Lenient, ReadMode::Strict})
    EXPECT_EQ(write(readBoth<Ref<Row>>(FullRow, mode)), FullRow);
}

TEST(Records, MembersInAnyOrderUnknownOnesSkipped) {
  auto rows = readBoth<List<Ref<Row>>>(
      R"([ {"id": 1, "price": 2, "name": "a"}, {"name": "b", "extra": {"x": [1, "]"]}, "id": 2, "price": 3},
           {"price": 4}, {}, {"id": 5, "id": 6} ])",
      ReadMode::Strict);
  std::string seen;
  for (auto& row : rows) seen += std::to_string(row->id) + row->name + numberText(row->price) + " ";
  EXPECT_EQ(seen, "1a2 2b3 0none4 0none1 6none1 ");
  EXPECT_EQ(rows[0]->ids, List<int>{9});
}

TEST(Records, MapsKeepOrderAndRefuseEqualKeys) {
  auto table = readBoth<Ref<Table>>(
      R"({"Rows":{"20":{"id":1}," +3 ":{"id":2},"-7":null},"ByName":{"b":1,"a":2}})", ReadMode::Strict);
  EXPECT_EQ(table->Rows.keys(), (List<int>{20, 3, -7}));
  EXPECT_EQ(table->Rows[3]->id, 2);
  EXPECT_EQ(table->ByName.keys(), (List<std::string>{"b", "a"}));
  EXPECT_EQ(failureOf<Ref<Table>>(R"({"Rows":{"1":{},"01":{}}})", ReadMode::Strict),
            "Rows[01]: a key that was there already");
  EXPECT_EQ(failureOf<Ref<Table>>(R"({"Rows":{"x":{}}})", ReadMode::Lenient),
            "Rows[x]: a key that is no whole number, or too large");
}

TEST(Records, ModesDifferInWhatFits) {
  struct Case {
    const char* json;
    const char* lenient;  // the member written again, or "-" for a failure
    const char* strict;
  };
  const Case cases[] = {
      {R"({"id":null})", "0", "-"},
      {R"({"id":"12"})", "12", "-"},
      {R"({"id":"12x"})", "-", "-"},
      {R"({"id":5.0})", "5", "-"},
      {R"({"id":5.5})", "-", "-"},
      {R"({"id":3000000000})", "-", "-"},
      {R"({"id":true})", "-", "-"},
      {R"({"id":[1]})", "-", "-"},
      {R"({"name":null})", R"("none")", R"("")"},
      {R"({"name":12})", R"("12")", "-"},
      {R"({"name":1.5})", R"("1.5")", "-"},
      {R"({"name":false})", "-", "-"},
      {R"({"price":3})", "3.0", "3.0"},
      {R"({"price":"3.5"})", "3.5", "-"},
      {R"({"price":""})", "-", "-"},
      {R"({"time":"1700000000000"})", "1700000000000", "-"},
      {R"({"time":-9223372036854775808})", "-4611686018427387903", "-9223372036854775808"},
      {R"({"small":256})", "-", "-"},
      {R"({"small":-1})", "-", "-"},
      {R"({"open":1})", "-", "-"},
      {R"({"job":"Mage"})", "7", "-"},
      {R"({"job":"7"})", "7", "-"},
      {R"({"job":"Cook"})", "-", "-"},
      {R"({"job":99})", "99", "99"},
      {R"({"ids":null})", "[9]", "[]"},
      {R"({"ids":["1",2]})", "[1,2]", "-"},
      {R"({"ids":[]})", "[]", "[]"},
      {R"({"ids":{}})", "[]", "-"},
      {R"({"ids":""})", "[]", "-"},
      {R"({"ids":{"1":2}})", "-", "-"},
      {R"({"ids":"1"})", "-", "-"},
      {R"({"ids":0})", "-", "-"},
      {R"({"next":"x"})", "-", "-"},
      {R"({"cost":null})", R"({"gold":0,"factor":1.0})", R"({"gold":0,"factor":1.0})"},
      {R"({"maybe":null})", "null", "null"},
      {R"({"limit":4})", "4", "4"},
      {R"({"limit":"4"})", "4", "-"},
      {R"({"opened":"2021-12-31"})", R"("2021-12-31 00:00:00")", R"("2021-12-31 00:00:00")"},
      {R"({"opened":"soon"})", "-", "-"},
      {R"({"opened":17})", "-", "-"},
  };
  for (const Case& one : cases)
    for (ReadMode mode : {ReadMode::Lenient, ReadMode::Strict}) {
      std::string expected = mode == ReadMode::Lenient ? one.lenient : one.strict;
      if (expected == "-") {
        EXPECT_NE(failureOf<Ref<Row>>(one.json, mode), "") << one.json;
        continue;
      }
      auto row = readBoth<Ref<Row>>(one.json, mode);
      JsonValue written = parseJson(write(row)).value;
      std::string name(parseJson(one.json).value.as_object().begin()->key());
      EXPECT_EQ(writeJson(member(written, name)), expected) << one.json;
    }
}

TEST(Records, FailuresNameTheirPath) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"Rows":{"12":{"price":"cheap"}}})",
       "Rows[12].price: Can't assign value 'cheap' (type text) to type float"},
      {R"({"Rows":{"12":{"next":{"ids":[1,2,"x"]}}}})",
       "Rows[12].next.ids[2]: Can't assign value 'x' (type text) to type int"},
      {R"({"Mixed":[{"id":1},{"id":{}}]})", "Mixed[1].id: Can't assign value '{}' (type object) to type int"},
      {R"({"place":[1,2,3,4]})", "place[3]: Can't assign value '4' (type int) to type vector"},
      {R"({"ByName":[]})", "ByName: Type map can't act as an array"},
      {R"({"Rows":{"12":{"price":null}}})", "Rows[12].price: Can't assign null to an instance of type float"},
  };
  for (auto& [json, error] : cases) EXPECT_EQ(failureOf<Ref<Table>>(json, ReadMode::Strict), error);
  EXPECT_THROW(read<Ref<Row>>("{\"id\":1"), Failure);
  EXPECT_THROW(read<Ref<Row>>("{\"id\":1}}"), Failure);
}

TEST(Records, ReferencesMayNameTheirClass) {
  auto table = readBoth<Ref<Table>>(
      R"({"Mixed":[{"id":1,"floors":2,"is":"Tower"},{"is":"game.Row","name":"r"},{"id":3}]})",
      ReadMode::Strict);
  EXPECT_EQ(table->Mixed[0].as<Tower>()->floors, 2);
  EXPECT_EQ(table->Mixed[1].as<Row>()->name, "r");
  EXPECT_FALSE(table->Mixed[2].is<Row>());
  EXPECT_NE(failureOf<Ref<Table>>(R"({"Mixed":[{"is":"Table"}]})", ReadMode::Lenient), "");
  EXPECT_NE(failureOf<Ref<Table>>(R"({"Mixed":[{"is":"Nobody"}]})", ReadMode::Lenient), "");
}

TEST(Records, AServersNullAmongRecordsIsLeftOut) {
  const char* json = R"({"Mixed":[null,{"id":3}, null]})";
  EXPECT_EQ(readBoth<Ref<Table>>(json, ReadMode::Lenient)->Mixed.size(), 1);
  EXPECT_EQ(readBoth<Ref<Table>>(json, ReadMode::Strict)->Mixed.size(), 3);
}

TEST(Records, AServersEmptyMapMayBeWrittenOtherwise) {
  auto entriesAfter = [](const char* json) {
    Table table;
    table.ByName.set("before", 1);
    readInto(table, json);
    return table.ByName.size();
  };
  EXPECT_EQ(entriesAfter(R"({"ByName":[]})"), 0);
  EXPECT_EQ(entriesAfter(R"({"ByName":""})"), 0);
  EXPECT_EQ(entriesAfter(R"({"ByName":null})"), 1) << "that keeps what was there, as elsewhere";
  EXPECT_NE(failureOf<Ref<Table>>(R"({"ByName":[1]})", ReadMode::Lenient), "");
  EXPECT_NE(failureOf<Ref<Table>>(R"({"ByName":""})", ReadMode::Strict), "");
}

TEST(Records, SpecialMembers) {
  auto table = readBoth<Ref<Table>>(
      R"({"place":[1,2.5,-3],"raw":{"a":[1]},"any":[1,"x"],"Class":4})", ReadMode::Strict);
  EXPECT_EQ(table->place, Vec3(1, 2.5f, -3));
  EXPECT_EQ(writeJson(table->raw), R"({"a":[1]})");
  EXPECT_EQ(table->any.items()[1].as<std::string>(), "x");
  EXPECT_EQ(table->class_, 4);
  EXPECT_TRUE(has(parseJson(write(table)).value, "class"));

  auto setter = read<Ref<Setter>>(R"({"doubled":8,"seen":1,"other":2})");
  EXPECT_EQ(setter->doubled(), 8);
  EXPECT_EQ(setter->seen, 3);
}

TEST(Records, ReadingIntoKeepsWhatIsMissing) {
  auto row = read<Ref<Row>>(FullRow);
  readInto(*row, R"({"price":9,"cost":{"gold":1}})");
  EXPECT_EQ(row->id, 3);
  EXPECT_EQ(row->price, 9);
  EXPECT_EQ(row->cost.gold, 1);
  EXPECT_EQ(row->cost.factor, 2.5f);
  row->next = make<Row>();
  readInto(*row, R"({"next":null})");
  EXPECT_TRUE(row->next);
  readInto(*row, R"({"next":null})", ReadMode::Strict);
  EXPECT_FALSE(row->next);
  readInto(*row, R"({"cost":null})", ReadMode::Strict);
  EXPECT_EQ(row->cost.gold, 0);
  Price price = read<Price>(R"({"gold":2})");
  EXPECT_EQ(price.gold, 2);
}

TEST(Records, CopiesAreDeepButShareAssets) {
  shareInCopies(classOf<Image>());
  auto table = read<Ref<Table>>(
      R"({"Rows":{"1":{"ids":[4],"next":{"id":8}}},"Mixed":[{"is":"Tower","floors":3}],"image":{"width":2},"class":1})");
  auto copy = copyOf(table);
  EXPECT_EQ(write(copy), write(table));
  EXPECT_EQ(copy->image, table->image);
  EXPECT_NE(copy->Rows[1], table->Rows[1]);
  EXPECT_TRUE(copy->Mixed[0].is<Tower>());
  copy->Rows[1]->next->id = 9;
  EXPECT_EQ(table->Rows[1]->next->id, 8);

  Table other;
  copyMembers(other, *table, {"class", "image"});
  EXPECT_EQ(other.class_, 1);
  EXPECT_TRUE(other.Rows.empty());
  EXPECT_THROW(copyMembers(other, *table, {"nothing"}), Failure);

  Table third;
  copyMembersBut({"class"}, third, *table);
  EXPECT_EQ(third.class_, 0);
  EXPECT_EQ(third.Mixed.size(), 1);
  EXPECT_THROW(copyMembersBut({"nothing"}, third, *table), Failure);
}

TEST(Records, FloatsReadBackExactly) {
  std::mt19937_64 random(3);
  for (int i = 0; i < 100'000; ++i) {
    uint64_t bits = random();
    float single = std::bit_cast<float>(uint32_t(bits));
    double whole = std::bit_cast<double>(bits);
    if (!std::isfinite(single) || !std::isfinite(whole)) continue;
    ASSERT_EQ(read<float>(write(single)), single);
    ASSERT_EQ(read<double>(write(whole)), whole);
  }
  // Decimals of the usual length, against the standard library.
  for (int i = 0; i < 100'000; ++i) {
    std::string text =
        std::to_string(int(random() % 100'000)) + "." + std::to_string(random() % 10'000'000'000);
    ASSERT_EQ(read<double>(text), std::strtod(text.c_str(), nullptr)) << text;
    ASSERT_EQ(read<float>(text), std::strtof(text.c_str(), nullptr)) << text;
  }
  // Just above the middle of two floats, too near for a double to tell.
  std::string middle = "1.000000298023223876953125000001";
  EXPECT_EQ(read<float>(middle), std::strtof(middle.c_str(), nullptr));
}

}  // namespace
}  // namespace engine
