// Damaged input for every reader of foreign bytes: nothing may crash, hang or grow without limit. The seed is
// fixed, so that a failure comes again.
#include <gtest/gtest.h>

#include <random>

#include "engine/data/records.h"
#include "engine/data/zip.h"

namespace mutation {

using namespace engine;

struct Leaf : Object {
  int id = 0;
  std::string name;
  List<int> ids;
};
struct Root : Object {
  Map<int, Ref<Leaf>> leaves;
  List<Ref<Leaf>> list;
  float factor = 0;
  double exact = 0;
  bool on = false;
  Opt<std::string> maybe;
};

}  // namespace mutation

ENGINE_CLASS(mutation::Leaf, (), (id, name, ids))
ENGINE_CLASS(mutation::Root, (), (leaves, list, factor, exact, on, maybe))

namespace mutation {
namespace {

class Mutator {
 public:
  explicit Mutator(std::string sample) : sample_(std::move(sample)) {}

  std::string next() {
    std::string bytes = sample_;
    for (size_t i = 1 + below(4); i > 0; --i) change(bytes);
    return bytes;
  }

 private:
  size_t below(size_t limit) { return limit ? random_() % limit : 0; }

  void change(std::string& bytes) {
    constexpr std::string_view Telling("\"'\\{}[],:/*-.e0u\0\xff\x80", 18);
    size_t at = below(bytes.size()), length = below(std::min<size_t>(bytes.size() - at, 16) + 1);
    switch (below(7)) {
      case 0:
        bytes.resize(at);
        break;
      case 1:
        bytes.erase(at, length);
        break;
      case 2:
        bytes.insert(at, bytes.substr(below(bytes.size()), length));
        break;
      case 3:
        bytes.insert(at, 1, Telling[below(Telling.size())]);
        break;
      case 4:
        if (at < bytes.size()) bytes[at] = Telling[below(Telling.size())];
        break;
      case 5:
        if (at < bytes.size()) bytes[at] = char(random_());
        break;
      default:
        if (at < bytes.size()) bytes[at] ^= char(1 << below(8));
    }
  }

  std::string sample_;
  std::mt19937 random_{2024};
};

TEST(Mutation, JsonIntoTreesAndRecords) {
  Mutator mutator(
      R"({"leaves":{"1":{"id":1,"name":"a \"quoted\" \u00e9 text","ids":[1,22,-333]},"2":null},)"
      R"('list':[{"id":4},{"ids":[]} /* note */],"factor":1.25e3,"exact":0.1,"on":true,"maybe":"x"})");
  int good = 0;
  for (int i = 0; i < 5'000; ++i) {
    std::string text = mutator.next();
    ParsedJson tree = parseJson(text);
    if (tree) {
      std::string written = writeJson(tree.value);
      ASSERT_EQ(writeJson(parseJson(written).value), written) << text;
    }
    try {
      std::string direct = write(read<Ref<Root>>(text, ReadMode::Strict));
      ASSERT_TRUE(tree) << text;
      ASSERT_EQ(direct, write(read<Ref<Root>>(tree.value, ReadMode::Strict))) << text;
      ++good;
    } catch (const Failure&) {
    }
  }
  EXPECT_GT(good, 100);
}

std::string sampleBytes() {
  std::string bytes;
  for (int i = 0; i < 300; ++i) bytes += "line " + std::to_string(i * i) + "\n";
  return bytes;
}

TEST(Mutation, PackedBytes) {
  constexpr size_t Limit = 1 << 20;
  Mutator gz(gzip(sampleBytes())), lz(lzmaPack(sampleBytes()).bytes);
  for (int i = 0; i < 2'000; ++i) {
    EXPECT_LE(gunzip(gz.next(), Limit).bytes.size(), Limit);
    EXPECT_LE(lzmaUnpack(lz.next(), Limit).bytes.size(), Limit);
  }
}

TEST(Mutation, ZipArchives) {
  constexpr size_t Limit = 1 << 20;
  Mutator archives(packZip({{"a.txt", sampleBytes()}, {"sub/", ""}, {"sub/b", "short"}}).bytes);
  for (int i = 0; i < 3'000; ++i) {
    ZipReader zip(archives.next());
    for (size_t entry = 0; entry < zip.entries().size(); ++entry) {
      EXPECT_LE(zip.read(entry, Limit).bytes.size(), Limit);
      std::string name = unpackName(zip.entries()[entry].name);
      EXPECT_FALSE(name.starts_with("/") || name.starts_with("../") || name == "..") << name;
    }
  }
}

}  // namespace
}  // namespace mutation
