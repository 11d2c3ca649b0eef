/*
 * Turns JSON into the steps of behaviour trees: closures that work on a Run. readStep picks a
 * reader by the first key of a JSON object; the reader checks the layout and captures inner steps
 * and sources, so that a wrong layout shows while reading, whereas members, methods and tree names
 * are looked up only when the step is taken. Steps that run others hand them to Run::take, which
 * counts steps and depth in the Run they share. Values come from a Source as an Operand and go
 * back into members through writePath. The closures keep no position, so a step that answered
 * Running starts from its beginning when it is taken again.
 */
#include "engine/script/tree_steps.h"
#include "engine/core/classes.h"
#include "engine/core/random.h"
#include "engine/core/text.h"
#include "engine/script/methods.h"

namespace engine::tree {
namespace {

using enum TreeResult;

// Both limits hold for one Run. Trees may name each other or themselves, so without them such a
// circle would recurse until the stack is used up.
constexpr int mostSteps = 100'000;
constexpr int deepestStep = 500;

/// What a step works with; of an enum also its type, so that it can be compared with a name.
struct Operand {
  Value value;
  // Stays null for constants, lists and the answers of calls; only readPath asks for it.
  const std::type_info* enumType = nullptr;
};
using Source = std::function<Operand(Run&)>;

// Quotes at most the first 100 bytes of the JSON, so that a fault near the root does not put a
// whole tree into the message.
[[noreturn]] void fail(const std::string& what, const JsonValue& json) {
  throw engine::Failure(what + " in " + writeJson(json).substr(0, 100));
}

// Members

Value memberOf(const Value& self, std::string_view name) {
  auto value = readMember(self, name);
  if (!value) throw engine::Failure(self.text() + " has no member " + std::string(name));
  return *value;
}

/// The place that "queue[2]" or "queue[chosen]" names in its list; the agent knows what is chosen.
size_t placeIn(Run& run, const Value& list, std::string_view name) {
  // Callers have checked that the name ends with a bracket. "queue[2]" is cut to "2]" and then to
  // "2".
  std::string_view index = name.substr(name.find('[') + 1);
  index.remove_suffix(1);
  int64_t place = parseNumber<int64_t>(index).orElse(-1);
  // What is no number is the name of a member of run.self, also when the list itself belongs to
  // another object further down the path.
  if (place < 0) place = memberOf(run.self, index).as<int64_t>();
  // The test for below 0 must come first, because a negative place would turn into a huge size_t.
  if (place < 0 || size_t(place) >= list.items().size())
    throw engine::Failure("there is no " + std::string(name));
  return size_t(place);
}

// A name without brackets is a plain member. Otherwise the part before the bracket names the list,
// and placeIn checks the place before the list is indexed.
Value readPart(Run& run, const Value& self, std::string_view name) {
  if (!name.ends_with(']')) return memberOf(self, name);
  Value list = memberOf(self, name.substr(0, name.find('[')));
  return list.items()[placeIn(run, list, name)];
}

/// The object and the name that a path such as "selectedSkill.index" leads to.
std::pair<Value, std::string> follow(Run& run, std::string_view path) {
  Value self = run.self;
  // All parts but the last are read; the last is handed back as a name, so that the caller can
  // read or write it. "selectedSkill.index" gives the object in selectedSkill and "index"; a path
  // without a dot gives run.self. Dots are cut before brackets are looked at, so an index in
  // brackets cannot be a path itself.
  for (size_t dot; (dot = path.find('.')) != path.npos; path.remove_prefix(dot + 1))
    self = readPart(run, self, path.substr(0, dot));
  return {std::move(self), std::string(path)};
}

// Asks the object that follow() found twice under the same last name: for the value and for the
// enum type of that member.
Operand readPath(Run& run, std::string_view path) {
  auto [self, name] = follow(run, path);
  return {readPart(run, self, name), memberEnum(self, name)};
}

// An item cannot be written alone. For "queue[2]" the list in queue is copied, place 2 of the copy
// is replaced, and the whole copy is written to queue. A bad index throws in placeIn, before
// anything has been written.
void writePath(Run& run, std::string_view path, Value value) {
  auto [self, name] = follow(run, path);
  if (name.ends_with(']')) {
    std::string listName = name.substr(0, name.find('['));
    Values list = memberOf(self, listName).items();
    list[placeIn(run, list, name)] = std::move(value);
    // From here on value and name mean the whole list and its member, so that the one writeMember
    // below serves both cases.
    value = std::move(list);
    name = std::move(listName);
  }
  if (!writeMember(self, name, value)) throw engine::Failure(self.text() + " has no member " + name);
}

// Answers a copy. Who changes it has to hand it to writePath, or the member keeps its old items.
Values listAt(Run& run, std::string_view path) {
  Value list = readPath(run, path).value;
  if (!list.isList()) throw engine::Failure(std::string(path) + " is no list");
  return list.items();
}

// Reading a file

std::string readName(const JsonValue& json, std::string_view key) {
  // An empty name is refused like a missing one. This lets readCall and readAnswer use the empty
  // string for a key that was not given.
  auto name = find(json, key);
  if (!name || !name->is_string() || name->get_string().empty())
    fail("\"" + std::string(key) + "\" needs a name", json);
  return std::string(name->get_string());
}

// Declared ahead because the two call each other: a source may be a call, and the arguments of a
// call are sources.
Source readAnswer(const JsonValue& json);

// A list becomes a list of sources, an object with "call" a method's answer, another object must
// have "member", and all else is a constant. So [1, {"member": "level"}] gives a list of 1 and of
// what level holds at the time the step is taken.
Source readSource(const JsonValue& json) {
  if (json.is_array()) {
    std::vector<Source> items;
    for (const JsonValue& item : json.get_array()) items.push_back(readSource(item));
    return [items](Run& run) {
      Values values;
      for (const Source& item : items) values.push_back(item(run).value);
      return Operand{values};
    };
  }
  if (has(json, "call")) return readAnswer(json);
  if (json.is_object()) return [path = readName(json, "member")](Run& run) { return readPath(run, path); };
  // Converted once while reading, whereas members and calls are evaluated at every use.
  return [value = toValue(json)](Run&) { return Operand{value}; };
}

// A missing key gives no sources, which is an error only if at least one is needed. A key that
// holds something other than a list fails in any case.
std::vector<Source> readSources(const JsonValue& json, std::string_view key, size_t least = 0) {
  std::vector<Source> sources;
  auto list = find(json, key);
  if (list && list->is_array())
    for (const JsonValue& item : list->get_array()) sources.push_back(readSource(item));
  if (sources.size() < least || (list && !list->is_array()))
    fail("\"" + std::string(key) + "\" needs a list of values", json);
  return sources;
}

/// What a method answers.
Source readAnswer(const JsonValue& json) {
  // Without "of" the method is called on run.self. With it the path is read after the arguments
  // have been evaluated, so it sees what their calls have changed.
  std::string of = has(json, "of") ? readName(json, "of") : "";
  return [method = readName(json, "call"), arguments = readSources(json, "with"), of](Run& run) {
    Values values;
    for (const Source& argument : arguments) values.push_back(argument(run).value);
    return Operand{callMethod(of.empty() ? run.self : readPath(run, of).value, method, values)};
  };
}

std::vector<Step> readSteps(const JsonValue& json, Set<std::string>& uses) {
  if (!json.is_array()) fail("a list of steps is missing", json);
  std::vector<Step> steps;
  for (const JsonValue& item : json.get_array()) steps.push_back(readStep(item, uses));
  return steps;
}

/// The step under this key, or one that succeeds.
Step readOptionalStep(const JsonValue& json, std::string_view key, Set<std::string>& uses) {
  auto step = find(json, key);
  return step ? readStep(*step, uses) : [](Run&) { return Success; };
}

TreeResult resultOf(bool well) { return well ? Success : Failure; }

// Steps that run others

/// Runs the steps until one answers something else.
Step whileAll(TreeResult expected, const JsonValue& json, Set<std::string>& uses) {
  // A sequence expects Success and a selector Failure; any other answer, Running included, ends
  // the walk and is passed up, and later steps are not taken. With no steps the expected result is
  // the answer: an empty sequence succeeds, an empty selector fails.
  return [expected, steps = readSteps(json, uses)](Run& run) {
    for (const Step& step : steps)
      if (TreeResult result = run.take(step); result != expected) return result;
    return expected;
  };
}

Step readSequence(const JsonValue&, const JsonValue& steps, Set<std::string>& uses) {
  return whileAll(Success, steps, uses);
}
Step readSelector(const JsonValue&, const JsonValue& steps, Set<std::string>& uses) {
  return whileAll(Failure, steps, uses);
}

Step readRandom(const JsonValue& json, const JsonValue& choices, Set<std::string>& uses) {
  auto steps = readSteps(choices, uses);
  auto weights = readSources(json, "weights");
  // Weights may be left out altogether, which gives each step the share 1, but a partial list is
  // refused because weights belong to steps by position.
  if (!weights.empty() && weights.size() != steps.size()) fail("as many weights as steps are needed", json);
  return [steps, weights](Run& run) {
    std::vector<float> shares(steps.size(), 1);
    float sum = 0;
    for (size_t i = 0; i < steps.size(); ++i) {
      // Weights are evaluated each time the step is taken, so calls among them run every time. A
      // negative weight counts as 0.
      if (!weights.empty()) shares[i] = std::max(0.0f, weights[i](run).value.as<float>());
      sum += shares[i];
    }
    float chosen = randomFloat(0, sum);
    // Walks along the shares until the chosen number falls into one. Weights 1, 0 and 3 have the
    // sum 4; a chosen 2.5 is beyond the first share, leaves 1.5, skips the second and takes the
    // third. The test for a share above 0 is needed because a chosen 0 would otherwise pick a step
    // of weight 0. With no steps, or only weights of 0, nothing is taken and the answer is
    // Failure.
    for (size_t i = 0; i < steps.size(); ++i) {
      if (shares[i] > 0 && chosen <= shares[i]) return run.take(steps[i]);
      chosen -= shares[i];
    }
    return Failure;
  };
}

Step readIf(const JsonValue& json, const JsonValue& condition, Set<std::string>& uses) {
  return [condition = readStep(condition, uses), then = readOptionalStep(json, "then", uses),
          otherwise = readOptionalStep(json, "else", uses)](Run& run) {
    TreeResult result = run.take(condition);
    // While the condition is Running neither branch is taken. A missing "then" or "else" is a step
    // that succeeds, so an "if" without "else" answers Success when its condition fails.
    return result == Running ? Running : run.take(result == Success ? then : otherwise);
  };
}

Step readNot(const JsonValue&, const JsonValue& inner, Set<std::string>& uses) {
  return [step = readStep(inner, uses)](Run& run) {
    // Swaps Success and Failure; Running has no opposite and is passed on.
    TreeResult result = run.take(step);
    return result == Running ? Running : resultOf(result == Failure);
  };
}

Step readResult(const JsonValue& json, const JsonValue& named, Set<std::string>& uses) {
  static const std::map<std::string, TreeResult> names{
      {"success", Success}, {"failure", Failure}, {"running", Running}};
  auto found = names.find(textOf(named));
  if (found == names.end()) fail("a result is success, failure or running", json);
  return [result = found->second, before = readOptionalStep(json, "after", uses)](Run& run) {
    // The step under "after" runs first and its answer is dropped, even Running; the named result
    // follows in the same take.
    run.take(before);
    return result;
  };
}

Step readLoop(const JsonValue& json, const JsonValue& inner, Set<std::string>& uses) {
  auto times = find(json, "times");
  if (!times) fail("\"times\" is missing", json);
  return [step = readStep(inner, uses), times = readSource(*times)](Run& run) {
    // The count is evaluated once, at the start; 0 or less succeeds without taking the step. With
    // 3 times and a Failure in the second round, the third is not taken and the loop answers
    // Failure.
    for (auto left = times(run).value.as<int64_t>(); left > 0; --left)
      if (TreeResult result = run.take(step); result != Success) return result;
    return Success;
  };
}

Step readTree(const JsonValue& json, const JsonValue&, Set<std::string>& uses) {
  std::string name = readName(json, "tree");
  // The name is only noted here and looked up when the step is taken, so trees can be read in any
  // order and can refer to each other.
  uses.add(name);
  return [name](Run& run) {
    auto found = run.trees.find(name);
    if (found == run.trees.end()) throw engine::Failure("no behaviour tree " + name);
    return run.take(found->second);
  };
}

// Steps that do something

Step readCall(const JsonValue& json, const JsonValue&, Set<std::string>&) {
  std::string into = has(json, "into") ? readName(json, "into") : "";
  return [answer = readAnswer(json), into](Run& run) {
    Value result = answer(run).value;
    if (!into.empty()) writePath(run, into, result);
    // Without "into" the answer decides: false fails, anything else succeeds. With "into" the
    // answer has been stored and the step succeeds, even if a false was stored.
    return resultOf(!into.empty() || result != Value(false));
  };
}

/// An enum and the name of one of its values are compared as numbers.
void useNumber(const Operand& number, Operand& name) {
  // Does nothing unless one side has an enum type and the other is a text. A name that the enum
  // does not know stays a text.
  if (!number.enumType || !name.value.isText()) return;
  if (auto value = enumValue(*number.enumType, name.value.as<std::string>())) name.value = *value;
}

/// Below 0, 0 or above 0; none when the two have no order. Fractions are floats, as agents keep them.
Opt<int> order(const Value& a, const Value& b) {
  auto compare = [](const auto& x, const auto& y) { return x < y ? -1 : y < x ? 1 : 0; };
  if (a.kind() == "integer" && b.kind() == "integer") return compare(a.as<int64_t>(), b.as<int64_t>());
  // Two whole numbers were compared exactly above; here at least one is a fraction. As doubles,
  // 0.1 from a file and an agent's float 0.1 would differ; narrowed to float they are equal.
  if (a.is<double>() && b.is<double>()) return compare(a.as<float>(), b.as<float>());
  // Texts are ordered character by character, not as numbers: "10" comes before "9".
  if (a.isText() && b.isText()) return compare(a.as<std::string>(), b.as<std::string>());
  return {};
}

Step readCompare(const JsonValue& json, const JsonValue& parts, Set<std::string>&) {
  static const std::map<std::string, bool (*)(int)> orders{
      {"<", [](int order) { return order < 0; }},
      {"<=", [](int order) { return order <= 0; }},
      {">", [](int order) { return order > 0; }},
      {">=", [](int order) { return order >= 0; }}};
  // Must come before the sign is taken: it fails unless there is a list of at least three, so
  // place 1 exists below. The sign is read as a source too, but that one stays unused.
  auto sources = readSources(json, "compare", 3);
  std::string sign = textOf(parts.get_array()[1]);
  auto ordered = orders.find(sign);
  if (ordered == orders.end() && sign != "==" && sign != "!=") fail("no such comparison", json);
  return [left = sources[0], right = sources[2], sign,
          test = ordered == orders.end() ? nullptr : ordered->second](Run& run) {
    Operand a = left(run), b = right(run);
    // Called both ways round, as the name may stand on either side.
    useNumber(a, b);
    useNumber(b, a);
    auto result = order(a.value, b.value);
    // No test means "==" or "!=". For 3 and 3 the order is 0, so the sides are equal: "=="
    // succeeds and "!=" fails. Values without an order are compared as they are, so these two
    // signs work for them as well, while the others throw.
    if (!test) return resultOf((result ? *result == 0 : a.value == b.value) == (sign == "=="));
    if (!result)
      throw engine::Failure(
          "no order between " + std::string(a.value.kind()) + " and " + std::string(b.value.kind()));
    return resultOf(test(*result));
  };
}

/// Whole numbers stay whole and wrap around at their ends.
Value compute(const Value& a, char sign, const Value& b) {
  bool whole = a.kind() == "integer" && b.kind() == "integer";
  // Checked for whole numbers and fractions alike, before either kind is computed.
  if (sign == '/' || sign == '%')
    if (b.as<double>() == 0) throw engine::Failure("division by zero");
  // One fraction is enough to compute in doubles: 7 / 2.0 is 3.5, but 7 / 2 is 3.
  if (!whole) {
    double x = a.as<double>(), y = b.as<double>();
    return sign == '+'   ? x + y
           : sign == '-' ? x - y
           : sign == '*' ? x * y
           : sign == '/' ? x / y
                         : std::fmod(x, y);
  }
  auto x = a.as<int64_t>(), y = b.as<int64_t>();
  // Overflow of signed numbers is undefined in C++, that of unsigned ones wraps. So the largest
  // int64_t plus 1 becomes the smallest.
  auto ux = uint64_t(x), uy = uint64_t(y);
  if (sign == '+') return int64_t(ux + uy);
  if (sign == '-') return int64_t(ux - uy);
  if (sign == '*') return int64_t(ux * uy);
  // The smallest int64_t divided by -1 does not fit and would be undefined, also for the
  // remainder. Negating it unsigned wraps it to itself. Other divisions cut towards zero: -7 / 2
  // is -3 and -7 % 2 is -1.
  if (y == -1) return sign == '/' ? int64_t(0 - ux) : int64_t(0);
  return sign == '/' ? x / y : x % y;
}

Step readCompute(const JsonValue& json, const JsonValue& parts, Set<std::string>&) {
  auto sources = readSources(json, "compute", 3);
  std::string sign = textOf(parts.get_array()[1]);
  // Only the first character is looked up, so the length has to be checked too, or "+-" would pass
  // as "+".
  if (sign.size() != 1 || !std::strchr("+-*/%", sign[0])) fail("no such computation", json);
  return [left = sources[0], right = sources[2], sign = sign[0], into = readName(json, "into")](Run& run) {
    writePath(run, into, compute(left(run).value, sign, right(run).value));
    return Success;
  };
}

Step readAssign(const JsonValue& json, const JsonValue& value, Set<std::string>&) {
  return [source = readSource(value), to = readName(json, "to")](Run& run) {
    writePath(run, to, source(run).value);
    return Success;
  };
}

Step readAdd(const JsonValue& json, const JsonValue& value, Set<std::string>&) {
  return [source = readSource(value), to = readName(json, "to")](Run& run) {
    Values list = listAt(run, to);
    list.push_back(source(run).value);
    writePath(run, to, list);
    return Success;
  };
}

Step readRemove(const JsonValue& json, const JsonValue& value, Set<std::string>&) {
  return [source = readSource(value), from = readName(json, "from")](Run& run) {
    Values list = listAt(run, from);
    // Removes the first equal item only. When there is none the step fails and the member is not
    // written.
    auto place = std::ranges::find(list, source(run).value);
    if (place == list.end()) return Failure;
    list.erase(place);
    writePath(run, from, list);
    return Success;
  };
}

Step readClear(const JsonValue& json, const JsonValue&, Set<std::string>&) {
  return [list = readName(json, "clear")](Run& run) {
    // The key that names the step also holds the path. The old value is not read first, unlike in
    // add and remove.
    writePath(run, list, Values());
    return Success;
  };
}

Step readContains(const JsonValue& json, const JsonValue& value, Set<std::string>&) {
  return [source = readSource(value), in = readName(json, "in")](Run& run) {
    Value wanted = source(run).value;
    return resultOf(std::ranges::count(listAt(run, in), wanted) > 0);
  };
}

Step readLength(const JsonValue& json, const JsonValue&, Set<std::string>&) {
  return [list = readName(json, "length"), into = readName(json, "into")](Run& run) {
    writePath(run, into, int64_t(listAt(run, list).size()));
    return Success;
  };
}

/// Gets the whole step and the value of its first key.
using Reader = Step (*)(const JsonValue& json, const JsonValue& value, Set<std::string>& uses);

// "and" and "or" are other names for sequence and selector. The transparent std::less<> lets
// readStep search with a string_view.
const std::map<std::string, Reader, std::less<>> readers{
    {"sequence", &readSequence}, {"and", &readSequence},  {"selector", &readSelector},
    {"or", &readSelector},       {"random", &readRandom}, {"if", &readIf},
    {"not", &readNot},           {"result", &readResult}, {"loop", &readLoop},
    {"tree", &readTree},         {"call", &readCall},     {"compare", &readCompare},
    {"compute", &readCompute},   {"assign", &readAssign}, {"add", &readAdd},
    {"remove", &readRemove},     {"clear", &readClear},   {"contains", &readContains},
    {"length", &readLength},
};

}  // namespace

TreeResult Run::take(const Step& step) {
  // Counted over the whole run and not reset when a step ends, so long loops are stopped as well
  // as endless recursion.
  if (++steps > mostSteps) throw engine::Failure("a behaviour tree does not end");
  if (depth >= deepestStep) throw engine::Failure("a behaviour tree is nested too deeply");
  struct Level {
    int& depth;
    // Raises the parameter, which is Run::depth itself, and binds the member to it. The destructor
    // lowers it again even when the step throws.
    explicit Level(int& depth) : depth(++depth) {}
    ~Level() { --depth; }
  } level(depth);
  return step(*this);
}

Step readStep(const JsonValue& json, Set<std::string>& uses) {
  if (!json.is_object() || json.get_object().empty()) fail("a step is missing", json);
  // The first member alone decides what the step is, so its key has to stand before others such as
  // "into" or "then".
  const auto& first = *json.get_object().begin();
  auto reader = readers.find(std::string_view(first.key()));
  if (reader == readers.end()) fail("no step is called \"" + std::string(first.key()) + "\"", json);
  return reader->second(json, first.value(), uses);
}

}  // namespace engine::tree
