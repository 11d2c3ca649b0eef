/*
 * Works out prefix expressions in one pass, without building a tree. The Reader gathers the
 * operator's name and its arguments, calling itself for inner lists, and hands each finished list
 * to Racket::Eval. That finds the operator in a table, checks the number of arguments and calls
 * it. In "(+ 1 (* 2 3))" the inner list yields 6 first, then the outer one 7. Arguments are values
 * by the time an operator sees them, so both branches of an "if" are worked out.
 */
#include "battle/actors/Racket.h"

#include <map>

namespace Kiv::Battle3 {
namespace {

using Args = List<double>;

struct Operator {
  int least, most;  // arguments; -1 is any number
  double (*value)(const Args& args);
};

// Goes through the arguments from left to right, starting at index first. For (- 10 3 2) it starts
// from 10 with first = 1 and goes over 7 to 5.
template <class Step>
double fold(const Args& args, double from, int first, Step step) {
  for (int i = first; i < args.size(); ++i) from = step(from, args[i]);
  return from;
}
/// Whether no two neighbours stand like this.
template <class Test>
double never(const Args& args, Test test) {
  // Comparisons pass the opposite test. For (< 1 3 2) the test is >=, which 3 and 2 meet, so the
  // result is 0. A single argument has no neighbour and gives 1.
  for (int i = 0; i + 1 < args.size(); ++i)
    if (test(args[i], args[i + 1])) return 0;
  return 1;
}
int bits(double number) { return truncate(number); }
double hasOne(const Args& args) { return args.contains(1) ? 1 : 0; }
// Gives a function of one number the signature that the table needs. The table's limit of exactly
// one argument makes args[0] valid.
template <double (*function)(double)>
double of(const Args& args) {
  return function(args[0]);
}

double subtract(const Args& args) {
  // One argument is negated, so (- 5) is -5; more are subtracted from the first.
  return args.size() == 1 ? -args[0] : fold(args, args[0], 1, std::minus());
}
double divideAll(const Args& args) {
  // One argument gives its reciprocal, so (/ 4) is 0.25.
  return args.size() == 1 ? 1 / args[0] : fold(args, args[0], 1, std::divides());
}
double least(const Args& args) {
  // A NaN anywhere becomes the result: in a it is kept by isnan, in b it fails the comparison and
  // is taken.
  return fold(args, args[0], 1, [](double a, double b) { return a < b || std::isnan(a) ? a : b; });
}
double most(const Args& args) {
  return fold(args, args[0], 1, [](double a, double b) { return a > b || std::isnan(a) ? a : b; });
}
double clampTo(double value, double low, double high) {
  // The low bound is asked first and wins if the bounds are crossed. A NaN fails both tests and
  // comes back as it is.
  return value < low ? low : value > high ? high : value;
}

// The limits in each entry let its function index the arguments without looking. "%" keeps the
// sign of the dividend, so (% -7 3) is -1. "bit-and" starts from -1, which has every bit set: with
// 6 and 3 it goes over 6 to 2.
const std::map<std::string, Operator>& operators() {
  // clang-format off
  static const std::map<std::string, Operator> all{
    {"+",        {0, -1, [](const Args& a) { return fold(a, 0, 0, std::plus()); }}},
    {"-",        {1, -1, subtract}},
    {"*",        {0, -1, [](const Args& a) { return fold(a, 1, 0, std::multiplies()); }}},
    {"/",        {1, -1, divideAll}},
    {"%",        {2, -1, [](const Args& a) { return fold(a, a[0], 1, [](double x, double y) { return std::fmod(x, y); }); }}},
    {">",        {1, -1, [](const Args& a) { return never(a, std::less_equal()); }}},
    {"<",        {1, -1, [](const Args& a) { return never(a, std::greater_equal()); }}},
    {"=",        {1, -1, [](const Args& a) { return never(a, std::not_equal_to()); }}},
    {">=",       {1, -1, [](const Args& a) { return never(a, std::less()); }}},
    {"<=",       {1, -1, [](const Args& a) { return never(a, std::greater()); }}},
    {"and",      {0, -1, [](const Args& a) { return a.contains(0) ? 0. : 1.; }}},
    {"or",       {0, -1, hasOne}},
    {"not",      {1, 1,  [](const Args& a) { return a[0] == 0 ? 1. : 0.; }}},
    {"bool",     {1, 1,  [](const Args& a) { return a[0] == 0 ? 0. : 1.; }}},
    {"if",       {3, 3,  [](const Args& a) { return a[0] == 0 ? a[2] : a[1]; }}},
    {"bit-and",  {0, -1, [](const Args& a) { return fold(a, -1, 0, [](double x, double y) { return bits(x) & bits(y); }); }}},
    {"bit-or",   {0, -1, hasOne}},
    {"bit-xor",  {1, -1, [](const Args& a) { return fold(a, 0, 0, [](double x, double y) { return bits(x) ^ bits(y); }); }}},
    {"bit-not",  {1, -1, [](const Args& a) { return double(~bits(a[0])); }}},
    {"min",      {1, -1, least}},
    {"max",      {1, -1, most}},
    {"clamp01",  {1, 1,  [](const Args& a) { return clampTo(a[0], 0, 1); }}},
    {"clamp",    {3, 3,  [](const Args& a) { return clampTo(a[0], a[1], a[2]); }}},
    {"random",   {0, 0,  [](const Args&) { return double(randomFloat()); }}},
    {"abs",      {1, 1, of<std::abs>}},
    {"exp",      {1, 1, of<std::exp>}},
    {"expt",     {2, 2, [](const Args& a) { return std::pow(a[0], a[1]); }}},
    {"log",      {1, 2, [](const Args& a) { return a.size() == 1 ? std::log(a[0]) : std::log(a[0]) / std::log(a[1]); }}},
    {"sqrt",     {1, 1, of<std::sqrt>}},
    {"floor",    {1, 1, of<std::floor>}},
    {"ceiling",  {1, 1, of<std::ceil>}},
    {"truncate", {1, 1, of<std::trunc>}},
    {"round",    {1, 1, of<std::nearbyint>}},  // halves to the even neighbour
    {"sin",      {1, 1, of<std::sin>}},
    {"cos",      {1, 1, of<std::cos>}},
    {"tan",      {1, 1, of<std::tan>}},
    {"asin",     {1, 1, of<std::asin>}},
    {"acos",     {1, 1, of<std::acos>}},
    {"atan",     {1, 1, of<std::atan>}},
  };
  // clang-format on
  return all;
}

std::string expected(const Operator& one) {
  // Limits 1 and -1 read "at least 1", 1 and 2 read "1 - 2", 3 and 3 read "3".
  if (one.most < 0) return "at least " + std::to_string(one.least);
  return (one.least < one.most ? std::to_string(one.least) + " - " : "") + std::to_string(one.most);
}

[[noreturn]] void fail(const std::string& text) { throw Failure("expr error: " + text); }

/// Reads one list, from behind its opening parenthesis.
class Reader {
 public:
  // Keeps a reference, so the text must outlive the reader.
  explicit Reader(const std::string& text) : text_(text) {}

  // The outermost call passes false and skips everything up to the first parenthesis. An inner
  // call passes true, because its parenthesis has just been read.
  double read(bool opened) {
    // Limits how deep the calls nest, for the sake of the stack. It counts open lists and not
    // lists in total, as it is lowered again at the end.
    if (++depth_ > 200) fail(text_);
    std::string word, name;
    bool named = false;
    Args args;
    // Closes the current word: the first one names the operator, later ones must be numbers.
    // Several spaces in a row leave an empty word, which is passed over.
    auto end = [&] {
      if (word.empty()) return;
      if (named)
        args.add(number(word));
      else
        name = word;
      named = true;
      word.clear();
    };
    while (at_ < text_.size()) {
      char letter = text_[at_++];
      if (letter == '(') {
        // The operator must come first and be closed by a space, so "(+(* 2 3) 1)" fails here.
        if (opened && !named) fail(text_);
        // The position is shared by the nested calls, so this one goes on behind the inner list.
        if (opened) args.add(read(true));
        opened = true;
      } else if (letter == ')') {
        if (opened) end();
        break;
      } else if (letter != ' ') {
        word += letter;
      } else if (opened) {
        end();
      }
    }
    --depth_;
    return Racket::Eval(name, args);
  }

 private:
  // Eval turns line breaks into '\0'. Those behind a number are cut off, so a 12 at the end of a
  // line is still read as 12.
  static double number(std::string word) {
    while (word.ends_with('\0')) word.pop_back();
    auto value = parseNumber<double>(word);
    if (!value) throw Failure("no number: " + word);
    return *value;
  }

  const std::string& text_;
  size_t at_ = 0;
  int depth_ = 0;
};

}  // namespace

double Racket::Eval(std::string expr) {
  for (char& letter : expr)
    if (letter == '\r' || letter == '\n') letter = '\0';
  return Reader(expr).read(false);
}

double Racket::Eval(const std::string& procedure, const Args& args) {
  auto found = operators().find(procedure);
  if (found == operators().end()) throw Failure("error:" + procedure);
  const Operator& one = found->second;
  // Must precede the call, since the operators index their arguments unchecked. (clamp 1 2) has
  // two where three are needed and is thrown.
  if (args.size() < one.least || (one.most >= 0 && args.size() > one.most))
    throw Failure(
        procedure + ": arity mismatch;\r\n" +
        "the expected number of arguments does not match the given number\r\n" +
        "expected: " + expected(one) + "\r\ngiven: " + std::to_string(args.size()));
  return one.value(args);
}

}  // namespace Kiv::Battle3
