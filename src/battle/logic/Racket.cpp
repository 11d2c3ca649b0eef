/*
 * Evaluates prefix expressions in one pass, without building a tree. The public Eval checks the
 * nesting and hands the text to the private reader, which collects a procedure name and its
 * numbers and calls itself for an inner list. When a list ends, its name is looked up in a table
 * and the operator is applied to the finished numbers. Operators check their own argument counts
 * through small helpers that throw Failure or hand the arguments back, so a check can stand inside
 * the calculation. No state is kept between calls.
 */
#include "battle/logic/Racket.h"

namespace Kiv::Battle3 {
namespace {

using Args = Racket::Args;

// The reader recurses once for each inner list, so this bounds the use of the stack.
constexpr int deepest = 200;  // lists in lists

// How many arguments an operator takes

const Args& expect(bool fits, const std::string& name, const std::string& expected, const Args& args) {
  if (fits) return args;
  throw Failure(
      name + ": arity mismatch;\r\nthe expected number of arguments does not match the given number\r\n" +
      "expected: " + expected + "\r\ngiven: " + std::to_string(args.size()));
}
const Args& exactly(int count, const char* name, const Args& args) {
  return expect(args.size() == count, name, std::to_string(count), args);
}
const Args& atLeast(int count, const char* name, const Args& args) {
  return expect(args.size() >= count, name, "at least " + std::to_string(count), args);
}
const Args& some(const char* name, const Args& args) { return expect(!args.empty(), name, "1", args); }
// For operators with exactly one argument: checks the count and unwraps the value in one go.
double only(const char* name, const Args& args) { return exactly(1, name, args)[0]; }

// What operators share

template <class Step>
double fold(const Args& args, double from, int first, Step step) {
  for (int i = first; i < args.size(); ++i) from = step(from, args[i]);
  return from;
}
template <class Step>
double reduce(const Args& args, Step step) {
  return fold(args, args[0], 1, step);
}
/// Whether no two neighbours stand like this.
template <class Test>
bool never(const char* name, const Args& args, Test test) {
  const auto& values = atLeast(1, name, args).items();
  return std::adjacent_find(values.begin(), values.end(), test) == values.end();
}
int bits(double number) { return truncate(number); }
// The lower bound is tested first, so with crossed bounds a value of 5 between 8 and 3 becomes 8.
// NaN fails both tests and passes through.
double clampTo(double value, double low, double high) {
  if (value < low) return low;
  return value > high ? high : value;
}

// Reading

[[noreturn]] void malformed(const std::string& expr) { throw Failure("expr error: " + expr); }

// Eval turns line breaks into zero characters, which stick to the word before them. Only those at
// the end are removed here.
double numberOf(std::string word) {
  while (word.ends_with('\0')) word.pop_back();
  auto value = parseNumber<double>(word);
  if (!value) throw Failure("no number: " + word);
  return *value;
}

}  // namespace

double Racket::Eval(std::string expr) {
  int depth = 0;
  for (char& letter : expr) {
    // The break does not divide words: it becomes part of the word being read, and a procedure
    // name that contains one matches no operator.
    if (letter == '\r' || letter == '\n') letter = '\0';
    depth += int(letter == '(') - int(letter == ')');
    // Thrown before any reading starts; 200 lists open at once still pass, the next one does not.
    if (depth > deepest) malformed(expr);
  }
  int end = 0;
  // The end position is dropped, since nothing after the outer list matters. Text without a list,
  // such as a bare 5, leaves the procedure name empty and ends in a Failure.
  return Eval(expr, 0, int(expr.size()), State::None, end);
}

double Racket::Eval(const std::string& expr, int left, int right, State state, int& next) {
  std::string procedure, word;
  Args args;
  // The first word of a list becomes the procedure and switches the state, so later words are read
  // as numbers. Empty words come from repeated spaces or from a bracket right after another, and
  // are skipped.
  auto endWord = [&] {
    if (word.empty() || state == State::None) return;
    if (std::exchange(state, State::ParseParam) == State::ParseParam)
      args.add(numberOf(word));
    else
      procedure = word;
    word.clear();
  };

  for (next = left; next < right;) {
    char letter = expr[size_t(next++)];
    if (letter == ' ' || letter == ')')
      endWord();
    else if (letter != '(')
      word += letter;
    else if (state == State::None)
      state = State::ParseProcedure;
    else if (state == State::ParseParam)
      args.add(Eval(expr, next, right, State::ParseProcedure, next));
    else
      malformed(expr);
    if (letter == ')') break;
  }
  return Eval(procedure, args);
}

// Searches the table in order and compares whole names, case included. An operator that is missing
// from the table cannot be reached from an expression.
double Racket::Eval(const std::string& procedure, const Args& args) {
  // clang-format off
  static constexpr std::pair<const char*, double (*)(const Args&)> operators[] = {
    {ADD, Add},                {SUB, Sub},                {MUL, Mul},                {DIV, Div},
    {MOD, Mod},                {MORE, More},              {LESS, Less},              {EQ, Eq},
    {MORE_AND_EQ, MoreAndEq},  {LESS_AND_EQ, LessAndEq},  {AND, And},                {OR, Or},
    {NOT, Not},                {BOOL, Bool},              {IF, If},                  {BIT_AND, BitAnd},
    {BIT_OR, BitOr},           {BIT_XOR, BitXor},         {BIT_NOT, BitNot},         {ABS, Abs},
    {MIN, Min},                {MAX, Max},                {CLAMP01, Clamp01},        {CLAMP, Clamp},
    {FLOOR, Floor},            {ROUND, Round},            {CEILING, Ceiling},        {TRUNCATE, Truncate},
    {EXP, Exp},                {EXPT, Expt},              {LOG, Log},                {SQRT, Sqrt},
    {RANDOM, Random},          {SIN, Sin},                {COS, Cos},                {TAN, Tan},
    {ASIN, ASin},              {ACOS, ACos},              {ATAN, ATan},
  };
  // clang-format on
  for (auto [name, apply] : operators)
    if (procedure == name) return apply(args);
  throw Failure("error:" + procedure);
}

// Sums

double Racket::Add(const Args& args) { return fold(args, 0, 0, std::plus()); }
// One argument is negated; more are subtracted in turn, so (- 10 3 2) gives 5.
double Racket::Sub(const Args& args) {
  return atLeast(1, SUB, args).size() == 1 ? -args[0] : reduce(args, std::minus());
}
double Racket::Mul(const Args& args) { return fold(args, 1, 0, std::multiplies()); }
// One argument gives its reciprocal, so (/ 4) is 0.25.
double Racket::Div(const Args& args) {
  return atLeast(1, DIV, args).size() == 1 ? 1 / args[0] : reduce(args, std::divides());
}
// Chains from the left: (% 17 10 4) gives 7 and then 3. The result takes the sign of the first
// argument, as fmod does.
double Racket::Mod(const Args& args) {
  return reduce(atLeast(2, MOD, args), [](double a, double b) { return std::fmod(a, b); });
}

// Truth

double Racket::More(const Args& args) { return never(MORE, args, std::less_equal()); }
double Racket::Less(const Args& args) { return never(LESS, args, std::greater_equal()); }
double Racket::Eq(const Args& args) { return never(EQ, args, std::not_equal_to()); }
double Racket::MoreAndEq(const Args& args) { return never(MORE_AND_EQ, args, std::less()); }
double Racket::LessAndEq(const Args& args) { return never(LESS_AND_EQ, args, std::greater()); }
// Any number but 0 counts as true, and an empty list gives 1.
double Racket::And(const Args& args) { return !args.contains(0); }
double Racket::Or(const Args& args) { return args.contains(1); }
double Racket::Not(const Args& args) { return only(NOT, args) == 0; }
double Racket::Bool(const Args& args) { return only(BOOL, args) != 0; }
// Both branches were worked out before this call, so an error in the one not chosen is thrown all
// the same.
double Racket::If(const Args& args) { return exactly(3, IF, args)[0] == 0 ? args[2] : args[1]; }

// Bits

double Racket::BitAnd(const Args& args) {
  return fold(args, -1, 0, [](double a, double b) { return bits(a) & bits(b); });
}
double Racket::BitOr(const Args& args) { return args.contains(1); }
double Racket::BitXor(const Args& args) {
  return fold(some(BIT_XOR, args), 0, 0, [](double a, double b) { return bits(a) ^ bits(b); });
}
// Only the first argument is used: 5 becomes -6.
double Racket::BitNot(const Args& args) { return ~bits(some(BIT_NOT, args)[0]); }

// Bounds

double Racket::Abs(const Args& args) { return std::abs(only(ABS, args)); }
// NaN anywhere makes the result NaN: once held it is kept, and a new one fails the comparison and
// is taken over.
double Racket::Min(const Args& args) {
  return reduce(atLeast(1, MIN, args), [](double a, double b) { return a < b || std::isnan(a) ? a : b; });
}
double Racket::Max(const Args& args) {
  return reduce(atLeast(1, MAX, args), [](double a, double b) { return a > b || std::isnan(a) ? a : b; });
}
double Racket::Clamp01(const Args& args) { return clampTo(only(CLAMP01, args), 0, 1); }
double Racket::Clamp(const Args& args) {
  exactly(3, CLAMP, args);
  return clampTo(args[0], args[1], args[2]);
}

// Whole numbers; halves are rounded to the even one

double Racket::Floor(const Args& args) { return std::floor(only(FLOOR, args)); }
double Racket::Round(const Args& args) { return std::nearbyint(only(ROUND, args)); }
double Racket::Ceiling(const Args& args) { return std::ceil(only(CEILING, args)); }
double Racket::Truncate(const Args& args) { return std::trunc(only(TRUNCATE, args)); }

// Functions

double Racket::Exp(const Args& args) { return std::exp(only(EXP, args)); }
double Racket::Expt(const Args& args) {
  exactly(2, EXPT, args);
  return std::pow(args[0], args[1]);
}
// The second argument is the base, so (log 8 2) is about 3; without it the logarithm is natural.
double Racket::Log(const Args& args) {
  expect(args.size() == 1 || args.size() == 2, LOG, "at least 1 - 2", args);
  return args.size() == 1 ? std::log(args[0]) : std::log(args[0]) / std::log(args[1]);
}
double Racket::Sqrt(const Args& args) { return std::sqrt(only(SQRT, args)); }
// Makes an expression give different results from call to call, so its value cannot be stored in
// place of the expression.
double Racket::Random(const Args& args) {
  exactly(0, RANDOM, args);
  return randomFloat();
}
double Racket::Sin(const Args& args) { return std::sin(only(SIN, args)); }
double Racket::Cos(const Args& args) { return std::cos(only(COS, args)); }
double Racket::Tan(const Args& args) { return std::tan(only(TAN, args)); }
double Racket::ASin(const Args& args) { return std::asin(only(ASIN, args)); }
double Racket::ACos(const Args& args) { return std::acos(only(ACOS, args)); }
double Racket::ATan(const Args& args) { return std::atan(only(ATAN, args)); }

}  // namespace Kiv::Battle3
