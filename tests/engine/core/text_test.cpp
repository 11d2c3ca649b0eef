/*
 * Pins down how text is written, read, compared and repaired, mostly by tables of cases with their
 * exact results. Format patterns and parsers are strict: what does not fit stays as written or
 * gives an empty result, never a guess. The color test fills tables shared by the whole process
 * and does not empty them, so other tests should use other names and colors.
 */
#include "engine/core/text.h"
#include "engine/core/color_names.h"

#include <gtest/gtest.h>
#include <cmath>

namespace engine {
namespace {

TEST(Text, NumbersReadAsPlayersExpect) {
  struct Case {
    Value number;
    const char* text;
  };
  // A double shows at most 15 significant digits and a float 7, which hides binary noise: 0.1 +
  // 0.2 reads 0.3 and 16777216.0f reads 16777220. Exponents are not written, and minus zero loses
  // its sign.
  for (auto& c : std::vector<Case>{
           {0.1 + 0.2, "0.3"},
           {-0.0, "0"},
           {1.0 / 3, "0.333333333333333"},
           {1.5e-7, "0.00000015"},
           {1e20, "100000000000000000000"},
           {1234567890123.125, "1234567890123.13"},
           {0.1f, "0.1"},
           {16777216.0f, "16777220"},
           {99999.999f, "100000"},
           {-2.5f, "-2.5"},
           {INT64_MIN, "-9223372036854775808"},
           {INFINITY, "Infinity"},
           {NAN, "NaN"}})
    EXPECT_EQ(c.number.text(), c.text);
}

TEST(Text, FormatsByForm) {
  struct Case {
    const char* pattern;
    Value argument;
    const char* text;
  };
  // D takes whole numbers, also 7.0, and pads the digits without counting the sign, so -42 becomes
  // -00042. Halves go away from zero: 7.5 gives 08, and 0.125 is 12.5 percent and gives 13%. A
  // result that rounds to zero drops its minus. Text ignores the form, and null gives nothing.
  const std::vector<Case> cases = {
      {"{0:D2}", 5, "05"},
      {"{0:d5}", -42, "-00042"},
      {"{0:D2}", 123, "123"},
      {"{0:D2}", 7.0, "07"},
      {"{0:00}", 7.5, "08"},
      {"{0:00}", 0, "00"},
      {"{0:N0}", 1234567, "1,234,567"},
      {"{0:N0}", 123, "123"},
      {"{0:N2}", -1234.5, "-1,234.50"},
      {"{0:N}", 0.005, "0.01"},
      {"{0:N0}", INT64_MAX, "9,223,372,036,854,775,807"},
      {"{0:F1}", 0.25, "0.3"},
      {"{0:F2}", 1.005, "1.01"},  // below the half in binary, the half to a reader
      {"{0:F2}", 1.005f, "1.01"},
      {"{0:F0}", 0.5, "1"},
      {"{0:F1}", 0.96, "1.0"},
      {"{0:F2}", -0.001, "0.00"},
      {"{0:P0}", 0.125, "13%"},
      {"{0:P1}", 0.123, "12.3%"},
      {"{0:P}", 0, "0.00%"},
      {"{0:P0}", 2, "200%"},
      {"{0:D2}", "x", "x"},
      {"{0:N2}", nullptr, ""},
      {"{{{0}}}", 1, "{1}"},
      {"{0}{0}", true, "TrueTrue"},
  };
  for (auto& c : cases) {
    EXPECT_EQ(format(c.pattern, c.argument), c.text) << c.pattern;
    EXPECT_EQ(tryFormat(c.pattern, c.argument), Opt<std::string>(c.text)) << c.pattern;
  }
  // Arguments are picked by number, not by order, and the unused 4.5 does no harm.
  EXPECT_EQ(format("{1} of {0:D2}", 3, "Knight", 4.5), "Knight of 03");
}

TEST(Text, WhatCannotBeFilledStaysAsWritten) {
  // Missing arguments, unknown forms, broken braces and absurd widths all leave the pattern
  // untouched; tryFormat reports the same cases by an empty result.
  for (const char* pattern :
       {"{1}", "{}", "{0", "0}", "{0:X}", "{0:D999999999}", "{-1}", "{name}", "{0:F2.5}", "{ 0}",
        "{99999999999999999999}", "a { b {0:Q} }"}) {
    EXPECT_EQ(format(pattern, 7), pattern);
    EXPECT_FALSE(tryFormat(pattern, 7)) << pattern;
  }
  // Each place is judged alone: {0} is filled, {1} has no argument, and D2 refuses 1.5 for its
  // fraction.
  EXPECT_EQ(format("{0} {1} {0:D2}", 1.5), "1.5 {1} {0:D2}");
}

TEST(Text, ParsesOnlyWholeNumbersInRange) {
  // Blanks around the number and one plus sign are allowed.
  EXPECT_EQ(parseNumber(" +42\n"), Opt<int>(42));
  EXPECT_EQ(parseNumber("-2147483648"), Opt<int>(INT32_MIN));
  EXPECT_EQ(parseNumber<int64_t>("9223372036854775807"), Opt<int64_t>(INT64_MAX));
  EXPECT_EQ(parseNumber<double>("-1.5e3"), Opt<double>(-1500));
  EXPECT_EQ(parseNumber<float>(".5"), Opt<float>(0.5f));
  // 2147483648 is one more than an int holds, and even 1.0 is no whole number as text.
  for (auto* text :
       {"", " ", "-", "+", "+-1", "++1", "+ 1", "- 1", "1 2", "12a", "2147483648", "1.0", "0x10", "1,000"})
    EXPECT_FALSE(parseNumber(text)) << text;
  // A double that was read is thus finite: names for infinity are refused, and so is 1e999, which
  // is too large.
  for (auto* text : {"inf", "nan", "-nan", "1e999", ".", "-."})
    EXPECT_FALSE(parseNumber<double>(text)) << text;
  EXPECT_FALSE(parseNumber<unsigned>("-1"));

  EXPECT_EQ(parseNumbers("1, -2,3"), (Opt<List<int>>({1, -2, 3})));
  // An empty text is an empty list, but an empty item, as in "1,,2", fails the whole. split
  // differs: it makes one empty piece of an empty text.
  EXPECT_EQ(parseNumbers(""), Opt<List<int>>(List<int>()));
  EXPECT_EQ(parseNumbers<float>("0.5|2", "|"), (Opt<List<float>>({0.5f, 2})));
  EXPECT_FALSE(parseNumbers("1,,2"));
}

TEST(Text, SplitsAndJoins) {
  EXPECT_EQ(split(",a,,b", ","), (List<std::string>{"", "a", "", "b"}));
  EXPECT_EQ(split("", ","), (List<std::string>{""}));
  EXPECT_EQ(split("a||b", "||"), (List<std::string>{"a", "b"}));
  EXPECT_EQ(split("ab", ""), (List<std::string>{"ab"}));
  // The text sought is a backslash and an n, two characters, and a real line break takes their
  // place.
  EXPECT_EQ(replaced("a\\nb\\n", "\\n", "\n"), "a\nb\n");
  // Besides plain blanks, the wide space U+3000 (E3 80 80) and the no-break space (C2 A0) are cut.
  // A lone 80 is part of neither and stays, as the next check shows.
  EXPECT_EQ(trimmed(" \t\xE3\x80\x80 勇者 \xC2\xA0\r\n"), "勇者");
  EXPECT_EQ(trimmed(" \x80 "), "\x80");
}

TEST(Text, ComparesWithAndWithoutCase) {
  EXPECT_TRUE(sameText("Straße ÉCOLE Ωμέγα ПРИВЕТ", "straße école ωΜΈΓΑ привет", Case::Ignore));
  EXPECT_FALSE(sameText("Abc", "abc"));
  EXPECT_LT(compareText("abc", "ABD", Case::Ignore), 0);
  EXPECT_GT(compareText("abc", "AB", Case::Ignore), 0);
  EXPECT_EQ(upperCase("aÿž 漢 й"), "AŸŽ 漢 Й");
}

TEST(Text, NamesHaveOneOrder) {
  // This list is the expected order. Accents weigh less than letters, so Änna stands between anna
  // and Annb, and digits are compared one by one, so 10 comes before 9.
  const std::vector<std::string> names = {
      "",    "_x",    "10",    "9",     "Anna", "anna",  "Änna", "Annb",
      "bob", "Bobby", "Émile", "emilf", "Zoe",  "Борис", "勇者"};
  for (size_t i = 0; i < names.size(); ++i)
    for (size_t j = 0; j < names.size(); ++j) {
      int order = compareNames(names[i], names[j]);
      // The results are reduced to -1, 0 or 1, and each pair is asked both ways, so an order that
      // contradicts itself fails.
      EXPECT_EQ((order > 0) - (order < 0), (i > j) - (i < j)) << names[i] << " " << names[j];
    }
}

TEST(Colors, GamesNameTheirOwnAndReplaceWhatTextsAskFor) {
  Color mint(0.5f, 0.9f, 0.4f, 1);
  EXPECT_FALSE(parseColor("mint"));
  nameColor("mint", mint);
  EXPECT_EQ(*parseColor("mint"), mint);
  replaceInk(*parseColor("#00FE01"), mint);
  EXPECT_EQ(inkOf(*parseColor("#00fe01ff")), mint);
  // With no third color given, mint answers for both values of the flag.
  EXPECT_EQ(inkOf(*parseColor("#00FE01"), true), mint);
  EXPECT_EQ(inkOf(*parseColor("#00FE02")), *parseColor("#00FE02"));
  Color moss(0.1f, 0.4f, 0.1f, 1);
  // The third color is the one inkOf gives when its flag is true; without the flag mint remains.
  replaceInk(*parseColor("#00FE01"), mint, moss);
  EXPECT_EQ(inkOf(*parseColor("#00FE01"), true), moss);
  EXPECT_EQ(inkOf(*parseColor("#00FE01")), mint);
  EXPECT_EQ(parseColor("#00FE01"), parseColor("#00FE01FF")) << "only texts are changed";
}

TEST(Utf8, DamagedBytesAreOneCharacterEach) {
  struct Case {
    std::string text;
    int characters;
    std::string repaired;
  };
  // These bytes are U+FFFD, the usual mark for unreadable text.
  const std::string mark = "\xEF\xBF\xBD";
  // Every damaged byte counts alone: a three-byte letter cut after two gives 2. Overlong forms,
  // surrogates and F4 90 80 80, which lies beyond U+10FFFF, are refused although their bytes look
  // well formed.
  for (auto& c : std::vector<Case>{
           {"a勇😀", 3, "a勇😀"},
           {"\xE5\x8B", 2, mark + mark},
           {"\xC0\xAF", 2, mark + mark},             // a slash in disguise
           {"\xED\xA0\x80", 3, mark + mark + mark},  // half of a pair
           {"\xF4\x90\x80\x80", 4, mark + mark + mark + mark},
           {"\xFFz", 2, mark + "z"}}) {
    EXPECT_EQ(countCharacters(c.text), c.characters);
    EXPECT_EQ(repaired(c.text), c.repaired);
  }
  // Characters are counted, not bytes; each of these two takes three.
  EXPECT_EQ(firstCharacters("勇者x", 2), "勇者");
  EXPECT_EQ(firstCharacters("勇", 5), "勇");
}

}  // namespace
}  // namespace engine
