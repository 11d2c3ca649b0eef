/*
 * Offers a small calculator for prefix expressions as static functions, with no object to create.
 * Text goes in through the public Eval, the private overload splits it into a name and numbers,
 * and the overload with a name picks the operator. The operators are public as well and can be
 * called directly with a list of numbers, in which case they make the same checks and throw the
 * same failures.
 */
#pragma once
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

/// Works out expressions such as "(+ 1 (* 2 3))": every value is a number, 1 and 0 stand for true and false.
/// Whatever is wrong with an expression is thrown.
///
/// Only spaces divide words; what follows the outer list is not read.
class Racket {
 public:
  using Args = List<double>;
  // What the next word of a list means: None until the first opening bracket, then the procedure
  // name, then numbers.
  enum class State : int { None = 0, ParseProcedure = 1, ParseParam = 2 };

  // Takes its own copy of the text, because line breaks are overwritten before reading.
  static double Eval(std::string expr);
  /// One operator by its name.
  static double Eval(const std::string& procedure, const Args& args);

  // clang-format off
  static constexpr const char* ADD         = "+";
  // These names serve twice, in the table that Eval searches and in the messages about a wrong
  // number of arguments. A new operator needs a name, a function and a row in that table.
  static constexpr const char* SUB         = "-";
  static constexpr const char* MUL         = "*";
  static constexpr const char* DIV         = "/";
  static constexpr const char* MOD         = "%";
  // The comparisons accept a chain and hold only if each neighbouring pair does, so (< 1 2 3) is
  // 1.
  static constexpr const char* MORE        = ">";
  static constexpr const char* LESS        = "<";
  static constexpr const char* EQ          = "=";
  static constexpr const char* MORE_AND_EQ = ">=";
  static constexpr const char* LESS_AND_EQ = "<=";
  static constexpr const char* AND         = "and";
  static constexpr const char* OR          = "or";
  static constexpr const char* NOT         = "not";
  static constexpr const char* BOOL        = "bool";
  static constexpr const char* IF          = "if";
  static constexpr const char* BIT_AND     = "bit-and";
  static constexpr const char* BIT_OR      = "bit-or";
  static constexpr const char* BIT_XOR     = "bit-xor";
  static constexpr const char* BIT_NOT     = "bit-not";
  static constexpr const char* ABS         = "abs";
  static constexpr const char* MIN         = "min";
  static constexpr const char* MAX         = "max";
  static constexpr const char* CLAMP01     = "clamp01";
  // Takes the value first, then the lower and the upper bound.
  static constexpr const char* CLAMP       = "clamp";
  static constexpr const char* FLOOR       = "floor";
  static constexpr const char* ROUND       = "round";
  static constexpr const char* CEILING     = "ceiling";
  static constexpr const char* TRUNCATE    = "truncate";
  static constexpr const char* EXP         = "exp";
  static constexpr const char* EXPT        = "expt";
  static constexpr const char* LOG         = "log";
  static constexpr const char* SQRT        = "sqrt";
  static constexpr const char* RANDOM      = "random";
  static constexpr const char* SIN         = "sin";
  static constexpr const char* COS         = "cos";
  static constexpr const char* TAN         = "tan";
  static constexpr const char* ASIN        = "asin";
  static constexpr const char* ACOS        = "acos";
  static constexpr const char* ATAN        = "atan";
  // clang-format on

  static double Add(const Args& args);
  // Needs at least one argument, whereas Add and Mul accept none.
  static double Sub(const Args& args);
  static double Mul(const Args& args);
  static double Div(const Args& args);
  // Needs at least two arguments and works on fractions too: 5.5 and 2 give 1.5.
  static double Mod(const Args& args);
  static double More(const Args& args);
  static double Less(const Args& args);
  // Compares exactly, without tolerance, so results of fractional sums may differ in the last
  // digit and count as unequal.
  static double Eq(const Args& args);
  static double MoreAndEq(const Args& args);
  static double LessAndEq(const Args& args);
  static double And(const Args& args);
  static double Or(const Args& args);
  static double Not(const Args& args);
  static double Bool(const Args& args);
  // Condition, value if it is not 0, value if it is 0; exactly three are required.
  static double If(const Args& args);
  static double BitAnd(const Args& args);
  static double BitOr(const Args& args);
  // Needs at least one argument, which comes back as a whole number when it stands alone.
  static double BitXor(const Args& args);
  static double BitNot(const Args& args);
  static double Abs(const Args& args);
  static double Min(const Args& args);
  static double Max(const Args& args);
  static double Clamp01(const Args& args);
  static double Clamp(const Args& args);
  static double Floor(const Args& args);
  // 2.5 becomes 2 and 3.5 becomes 4 under the default rounding mode.
  static double Round(const Args& args);
  static double Ceiling(const Args& args);
  // Cuts towards zero, so -1.5 becomes -1 where Floor gives -2.
  static double Truncate(const Args& args);
  static double Exp(const Args& args);
  static double Expt(const Args& args);
  static double Log(const Args& args);
  static double Sqrt(const Args& args);
  static double Random(const Args& args);
  // Angles are in radians, here and in the other trigonometric functions.
  static double Sin(const Args& args);
  static double Cos(const Args& args);
  static double Tan(const Args& args);
  static double ASin(const Args& args);
  static double ACos(const Args& args);
  static double ATan(const Args& args);

 private:
  /// Reads one list from `left` on; `next` is where it ends.
  static double Eval(const std::string& expr, int left, int right, State state, int& next);
};

}  // namespace Kiv::Battle3
