/*
 * Registers a small family of classes with the engine's class tables and checks that values reach
 * their members by name. The macros, used at global scope, list the members; setMember and
 * getMember then convert the values, look through the bases and go through setters where there are
 * any. A write that does not fit returns false.
 */
#include <gtest/gtest.h>
#include "engine/core.h"
#include "engine/core/class_tables.h"

using namespace engine;

namespace shop {

enum class Coin { Gold = 1, Gem = 7 };

struct Price {
  int amount = 0;
  Coin coin = Coin::Gold;
};
struct Base : Object {
  int64_t id = 0;
};
struct Tagged {
  virtual ~Tagged() = default;
  int tag = 5;
};
// Tagged stands before Base, so the Object part normally lies behind it. An access that forgot
// this shift would hit the wrong bytes, which is why a test looks whether tag is still 5.
struct Ware : Tagged, Base {
  std::string name;
  std::string class_;
  Price price;
  List<Ref<Ware>> parts;
  Map<int, std::string> texts;
  Opt<float> weight;
  Vec3 size;
  int sold = 0;

  Color tint() const { return tint_; }
  // The count tells a write through the setter from one straight into the field.
  void setTint(Color tint) { tint_ = tint, ++changes; }
  int changes = 0;

 private:
  Color tint_;
};

}  // namespace shop

// In the lists below, class_ answers to both "class" and "kind", and sold can be read but not set.
ENGINE_ENUM(shop::Coin, (Gold, Gem))
ENGINE_CLASS(shop::Price, (), (amount, coin))
ENGINE_CLASS(shop::Base, (), (id))
ENGINE_CLASS(shop::Ware, (shop::Base),
             (name, (class_, "class", "kind"), price, parts, texts, weight, size, (sold, Access::ReadOnly)))
ENGINE_PROPERTIES(shop::Ware, ((tint, setTint)))

TEST(ClassesTest, MembersAreFoundByNameAlsoThroughBases) {
  auto ware = create("shop.Ware").as<shop::Ware>();
  EXPECT_TRUE(setMember(*ware, "id", 12));
  EXPECT_TRUE(setMember(*ware, "kind", "sword"));
  EXPECT_TRUE(setMember(*ware, "weight", 2.5));
  EXPECT_TRUE(setMember(*ware, "size", Value(List<int>{1, 2, 3})));
  EXPECT_TRUE(setMember(*ware, "parts", Value(List<Ref<shop::Ware>>{make<shop::Ware>()})));
  // The null fits a Ref and the 1 does not, so the whole list is refused and the one part set
  // before stays.
  EXPECT_FALSE(setMember(*ware, "parts", Value(Values{nullptr, 1}))) << "a misfit changes nothing";
  EXPECT_FALSE(setMember(*ware, "sold", 1));
  EXPECT_FALSE(setMember(*ware, "id", "twelve"));
  EXPECT_FALSE(setMember(*ware, "unknown", 1));
  EXPECT_EQ(ware->id, 12);
  EXPECT_EQ(ware->tag, 5);
  EXPECT_EQ(ware->class_, "sword");
  EXPECT_EQ(*ware->weight, 2.5f);
  EXPECT_EQ(ware->size, Vec3(1, 2, 3));
  EXPECT_EQ(ware->parts.size(), 1);
  EXPECT_EQ(getMember(*ware, "class")->text(), "sword");
  EXPECT_EQ(*getMember(*ware, "sold"), Value(0));
}

TEST(ClassesTest, PropertiesGoThroughTheirSetters) {
  auto ware = make<shop::Ware>();
  EXPECT_TRUE(setMember(*ware, "tint", Value(List<double>{1, 0.5, 0, 1})));
  EXPECT_EQ(ware->changes, 1);
  EXPECT_EQ(getMember(*ware, "tint")->as<Color>(), Color(1, 0.5, 0, 1));
}

TEST(ClassesTest, KnowsNamesBasesAndEnums) {
  const ClassInfo* ware = findClass("Ware");
  ASSERT_TRUE(ware);
  EXPECT_EQ(ware, findClass("shop.Ware"));
  EXPECT_TRUE(ware->is(classOf<shop::Base>()));
  EXPECT_FALSE(classOf<shop::Base>().is(*ware));
  EXPECT_EQ(nameOf(shop::Coin::Gem), "Gem");
  // No Coin is named for 9, so the number itself is the text.
  EXPECT_EQ(nameOf(shop::Coin(9)), "9");
  static constexpr int note = 4;
  // The note hangs on the base and is found from Ware; the pointer itself comes back, so the note
  // has to outlive the lookup.
  Notes<int>::attach("shop.Base", &note);
  EXPECT_EQ(Notes<int>::of(*ware), &note);
  // Price is registered but is no Object, so create gives null.
  EXPECT_EQ(create("shop.Price"), nullptr);
}
