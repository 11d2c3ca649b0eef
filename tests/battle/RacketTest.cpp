/*
 * Evaluates prefix expressions and compares the number, or the text of the error thrown, with a
 * table.
 */
#include "battle/logic/Racket.h"

#include <gtest/gtest.h>

namespace Kiv::Battle3 {
namespace {

TEST(Racket, WorksOutExpressions) {
  // Comparisons give 1 or 0, halves are rounded to the even neighbour, and a remainder keeps the
  // sign of its dividend. An unclosed list loses its last operand, so "(+ 1 2" is 1, and text
  // after the first complete list is ignored.
  const std::pair<const char*, double> cases[] = {
      {"(> ( / 1035 1035 ) 0.3)", 1},
      {"(+ 1 1 1 1 1 (* 1 2 (* (* 10 10.5) 2 (- 5 4))))", 425},
      {"(* -0.5 (* (/ (* (* 1 1) (* (- 1 4) (+ 1 3))) (+ 1 4)) (+ 1 (* 6 (+ 0.5 3)))))", 26.4},
      {"(min 1 2 8 1 2 10 -10)", -10},
      {"(- 5)", -5},
      {"(/ 4)", 0.25},
      {"(+)", 0},
      {"(*)", 1},
      {"(% -7 3)", -1},
      {"(or 2)", 0},
      {"(and 2)", 1},
      {"(if 2 5 6)", 5},
      {"(round 2.5)", 2},
      {"(round 3.5)", 4},
      {"(bit-xor 5 3)", 6},
      {"(bit-and 5 3)", 1},
      {"(bit-not 0)", -1},
      {"(> 3 2 1)", 1},
      {"(> 3 3 1)", 0},
      {"(log 8 2)", 3},
      {"(clamp 12 0 10)", 10},
      {"(+ 1 2", 1},
      {"(+ 1 2) (* 9 9)", 3},
      {"(- 10(+ 1 1))", -8},
      {"(+ 1\n 2)", 3},
  };
  for (auto [text, value] : cases) EXPECT_DOUBLE_EQ(Racket::Eval(text), value) << text;
}

TEST(Racket, SaysWhatIsWrong) {
  const std::pair<std::string, const char*> cases[] = {
      {"", "error:"},
      {"x(+ 1 2)", "error:x+"},
      {"(random", "error:"},
      {"((+ 1 2))", "expr error: ((+ 1 2))"},
      {"(+(- 2 1) 3)", "expr error: "},
      {"(+ 1 two)", "no number: two"},
      {"(abs)", "expected: 1\r\ngiven: 0"},
      {std::string(9000, '('), "expr error: "}};
  // The expected text need only be a part of the message. ADD_FAILURE is reached only if nothing
  // was thrown; 9000 open brackets must end in an error too.
  for (const auto& [text, fault] : cases) try {
      Racket::Eval(text);
      ADD_FAILURE() << text;
    } catch (const std::exception& error) {
      EXPECT_NE(std::string(error.what()).find(fault), std::string::npos) << error.what();
    }
}

}  // namespace
}  // namespace Kiv::Battle3
