/*
 * Checks what a Value gives back when asked for a type. Conversions succeed where nothing is lost:
 * is asks, to returns an empty result on a misfit, and as throws. Lists convert item by item, so
 * one misfit spoils the whole.
 */
#include <gtest/gtest.h>
#include "engine/core.h"

using namespace engine;

namespace {
enum class Job : uint8_t { Knight = 1, Mage };
struct Hero : Object {};
struct Villain : Object {};
}  // namespace

TEST(ValueTest, ConvertsOnlyWhatFits) {
  EXPECT_EQ(Value(3).as<uint8_t>(), 3);
  EXPECT_FALSE(Value(300).is<uint8_t>());
  EXPECT_FALSE(Value(-1).is<uint64_t>());
  EXPECT_EQ(Value(4.0).as<int>(), 4);
  EXPECT_FALSE(Value(4.5).is<int>());
  // Knight is 1, so 2 is Mage.
  EXPECT_EQ(Value(2).as<Job>(), Job::Mage);
  EXPECT_FALSE(Value(1).is<bool>());
  EXPECT_FALSE(Value("1").is<int>());
  EXPECT_FALSE(Value(true).is<int>());
  EXPECT_FALSE(Value().is<std::string>());
  // An empty value fits a Ref as null and an Opt as nothing, but it is no string.
  EXPECT_EQ(Value().as<Ref<Hero>>(), nullptr);
  EXPECT_THROW(Value(Ref<Hero>(make<Hero>())).as<Ref<Villain>>(), Failure);
  EXPECT_EQ(Value(List<int>{1, 2}).as<List<double>>(), (List<double>{1, 2}));
  EXPECT_FALSE(Value(List<std::string>{"a"}).is<List<int>>());
  EXPECT_EQ(Value(Vec3(1, 2, 3)).as<Vec3>(), Vec3(1, 2, 3));
  EXPECT_FALSE(Value(7).to<Opt<std::string>>());
  EXPECT_TRUE(Value().is<Opt<std::string>>());
}

TEST(ValueTest, SeveralArgumentsAreAListAndOneIsItself) {
  EXPECT_TRUE(Value::of().none());
  EXPECT_EQ(Value::of(5), Value(5));
  EXPECT_EQ(Value::of(1, "a").items().size(), 2u);
  // A single list is not wrapped in another one.
  EXPECT_EQ(Value::of(List<int>{1}).as<List<int>>(), (List<int>{1}));
}

TEST(ValueTest, WhatWasMovedAwayIsNone) {
  Value list(List<int>{1}), taken(std::move(list)), assigned;
  assigned = std::move(taken);
  // Reading a moved-from value is intended: it must report none, not its old kind.
  EXPECT_EQ(list.kind(), "none");
  EXPECT_EQ(taken.kind(), "none");
  EXPECT_EQ(assigned.text(), "1");
}

TEST(ValueTest, ReadsAsText) {
  EXPECT_EQ(Value().text(), "");
  EXPECT_EQ(Value(true).text(), "True");
  // Widened to double, 0.1f would read 0.100000001490116, so the value must remember that it was a
  // float.
  EXPECT_EQ(Value(0.1f).text(), "0.1");
  EXPECT_EQ(Value(0.1).text(), "0.1");
  EXPECT_EQ(Value(List<int>{1, 2}).text(), "1, 2");
}
