/*
 * Runs methods by name with values from scripts. The public functions gather the classes of an
 * object or of a named class and hand them to `call`. There `choose` ranks the candidates by the
 * points of `score`, which rests on `fit`; then the arguments are converted and the method runs.
 * For an original, the call that is now in its replacement narrows the choice to the very overload
 * that was replaced.
 */
#include "engine/script/methods.h"
#include "engine/script/running_call.h"
#include "engine/script/variable.h"

namespace engine {
namespace {

using Classes = std::vector<Ancestor>;

bool isOut(const Parameter& parameter) {
  const TypeCard& card = *parameter.card;
  // For a pointer the type alone decides; the `out` flag counts only for the other forms.
  if (card.form == TypeCard::Pointer) return !card.toConstant && card.element->writable;
  return parameter.out && card.writable;
}

/// How well a value suits a parameter.
enum Fit { Not, Perhaps, Converts, Exactly };

// The order of `Fit` matters, as `score` adds the values up and `std::min` compares them. A value
// that already holds an item of the parameter's type is settled first, whatever the form; `Shared`
// can be met in no other way.
Fit fit(const Value& value, const TypeCard& parameter) {
  std::string_view kind = value.kind();
  auto prefer = [&](bool exactly, bool converts) { return exactly ? Exactly : converts ? Converts : Not; };
  if (detail::itemAs(value, parameter)) return Exactly;
  switch (parameter.form) {
    case TypeCard::Bool:
      return prefer(kind == "bool", false);
    case TypeCard::Integer:
      return prefer(kind == "integer", value.is<int64_t>());
    case TypeCard::Enum:
      return prefer(kind == "integer", value.isText() && enumeratorNamed(*parameter.type, value.text()));
    case TypeCard::Floating:
      return prefer(kind == "double", value.is<double>());
    case TypeCard::Text:
    case TypeCard::TextView:
    case TypeCard::CText:
      return prefer(value.isText(), value.none());
    case TypeCard::List:
    case TypeCard::Set:
    case TypeCard::Vector:
      return prefer(value.isList(), false);
    case TypeCard::Query:
      return prefer(bool(value.to<Ref<Function>>()), false);
    case TypeCard::Action:
      return prefer(bool(value.to<Ref<Function>>()), value.none());
    case TypeCard::Reference:
    case TypeCard::Weak:
      return prefer(objectAs(value.object(), parameter.refersTo), value.none());
    case TypeCard::Pointer:
    case TypeCard::Optional:
      // Capped at `Converts`, so that a method taking the value directly beats one that takes it
      // through a pointer or optional.
      return value.none() ? Converts : std::min(fit(value, *parameter.element), Converts);
    case TypeCard::Shared:
      return Not;
    default:
      // Without a known conversion the method stays usable but ranks lowest, and the real
      // conversion has the last word.
      return conversionOf(parameter) ? Converts : Perhaps;
  }
}

/// Parameters that only take a value out of the method may be left out at the end.
size_t required(const Callable& callable) {
  // Only the tail is dropped: of in, out, in, out the first three stay required, because arguments
  // go by position.
  size_t count = callable.count;
  while (count > 0 && isOut(callable.parameters[count - 1])) --count;
  return count;
}

bool takes(const Callable& callable, size_t count) {
  return count >= required(callable) && count <= callable.count;
}

/// Higher is better. A method that takes so many arguments comes before one that does not, so that its own
/// conversion says what is wrong.
int score(const Callable& callable, const Values& arguments) {
  // `choose` relies on these steps: 0 is a wrong count, 1 a right count with a value that does not
  // fit, and anything from 2 up is usable.
  if (!takes(callable, arguments.size())) return 0;
  // An exact and a converting argument give 3 + 6 + 4 = 13 when there are two parameters, but 12
  // when a third, an out parameter, was left out.
  int sum = callable.count == arguments.size() ? 3 : 2;
  for (size_t i = 0; i < arguments.size(); ++i) {
    Fit one = fit(arguments[i], *callable.parameters[i].card);
    if (one == Not) return 1;
    sum += 2 * one;
  }
  return sum;
}

/// Whether this is the one of several methods with its name that the call had reached.
bool isCalled(const Callable& callable, const PatchedCall& call) {
  // An entry without a card ends the table, so a shorter or longer parameter list does not match
  // either.
  const Parameter* parameter = callable.parameters;
  for (std::string_view type : call.types)
    if (!parameter->card || (parameter++)->card->name != type) return false;
  return !parameter->card;
}

struct Choice {
  const Callable* callable = nullptr;
  const Ancestor* cls = nullptr;
  // Below the lowest score, so that even a method with the wrong count is chosen and the failure
  // can name it.
  int score = -1;
};

enum class Wanted { Any, Static, Original };

/// The best of all that have the name; of equal ones that of the nearest class. With `replaced` only the
/// original of that call.
Choice choose(const Classes& classes, std::string_view method, const Values& arguments, Wanted wanted,
              const PatchedCall* replaced = nullptr) {
  Choice best;
  for (const Ancestor& cls : classes) {
    if (!cls.known) continue;
    auto found = cls.known->methods.find(method);
    if (found == cls.known->methods.end()) continue;
    for (const Callable* candidate : found->second) {
      // An original runs through `original` instead, so it may lack `call`.
      if (wanted != Wanted::Original && !candidate->call) continue;
      if (wanted == Wanted::Static && candidate->kind != Callable::Static) continue;
      if (replaced && !isCalled(*candidate, *replaced)) continue;
      // Strictly more points are needed: on a tie the candidate met first stays.
      if (int points = score(*candidate, arguments); points > best.score) best = {candidate, &cls, points};
    }
    // The first class that has the name hides those behind it, even when none of its methods
    // passed the checks above.
    if (wanted == Wanted::Original) break;
  }
  // A last nil stands for the default, and what nobody takes is left out, as scripts are used to.
  bool endsWithNil = !arguments.empty() && arguments.back().none();
  bool canBeDefault = endsWithNil && wanted != Wanted::Original;  // the game's own nil is meant
  // A usable match is final unless its last nil may mean the default. A value that does not fit is
  // final too, unless the last one is nil.
  if (arguments.empty() || (best.score > 1 ? !canBeDefault : best.score == 1 && !endsWithNil)) return best;
  // Drops one value per round: three values for a method of one parameter score 0, then 0 again,
  // and count only at the third try. This affects the choice alone; `call` still converts the full
  // list.
  Choice shorter = choose(classes, method, Values(arguments.begin(), arguments.end() - 1), wanted, replaced);
  // `best` has a callable whenever `shorter` has one, since the filters do not look at the
  // arguments and every score beats -1.
  bool isSameMethod = shorter.callable && shorter.callable->parameters == best.callable->parameters;
  return shorter.score > 1 && (best.score <= 1 || isSameMethod) ? shorter : best;
}

void checkCount(const Callable& callable, const Values& arguments) {
  size_t given = arguments.size();
  // Only too few arguments fail here; a surplus passes.
  if (given < required(callable))
    throw Failure("it takes " + std::to_string(callable.count) + " arguments, not " + std::to_string(given));
}

/// The result, then the out values. Every failure names the method, unless a script within it has told its
/// way.
Values call(const Classes& classes, std::string_view method, const Value& self, const Values& values,
            Wanted wanted) {
  bool original = wanted == Wanted::Original;
  const RunningCall* replaced = original ? RunningCall::find(classes.front().name, method) : nullptr;
  Choice choice = choose(classes, method, values, wanted, replaced ? &replaced->call : nullptr);
  if (!choice.callable && original && self.object())  // of a template: its heirs list what they got from it
    choice = choose(*Subject::of(self).classes, method, values, wanted);
  if (!choice.callable)
    throw Failure("no method " + classes.front().name + "." + std::string(method) + " to call");
  const Callable& callable = *choice.callable;
  try {
    checkCount(callable, values);
    // A lent variable is told of the change before a method that may alter it runs.
    if (auto lent = self.to<Ref<Lent>>(); lent && callable.kind == Callable::Changing)
      lent->variable.change();
    // Null values count as the game's own only if the replaced call had them in the same places;
    // otherwise they are treated as a script's.
    Arguments arguments(values, replaced ? replaced->from(values) : Arguments::From::Script);
    Values results{(original ? callable.original : callable.call)(self, arguments)};
    for (Value& out : arguments.outValues()) results.push_back(std::move(out));
    return results;
  } catch (const std::exception& failure) {
    std::string_view text = failure.what();
    // Rethrown as it is, since a traceback in the text already shows the way.
    if (text.find("\nstack traceback:") != text.npos) throw;
    throw Failure(choice.cls->name + "." + std::string(method) + ": " + std::string(text));
  }
}

}  // namespace

template Value detail::startCalled(Task<> task, const Value& self);

void* detail::selfAs(const Value& self, const std::type_info& type) {
  if (self.object()) {
    Subject subject = Subject::of(self);
    // The offset leads from the start of the whole object to its part of this class, which need
    // not lie at the start.
    for (const Ancestor& cls : *subject.classes)
      if (cls.type && *cls.type == type) return static_cast<char*>(subject.whole.find()) + cls.offset;
  }
  failConversion(self, className(type));
}

Values resultsOfMethod(const Value& self, std::string_view method, const Values& arguments) {
  // Holds the object until the call is over, even if the method gives up the last other reference.
  Ref<Object> held = self.object();
  if (!held) throw Failure("calling " + std::string(method) + " of " + describeValue(self));
  return call(*Subject::of(self).classes, method, self, arguments, Wanted::Any);
}

Values resultsOfStatic(std::string_view cls, std::string_view method, const Values& arguments) {
  return call(ancestors(std::string(cls)), method, {}, arguments, Wanted::Static);
}

Value callMethod(const Value& self, std::string_view method, const Values& arguments) {
  // There is a front element even for a method without a result, because `call` puts the answer
  // first and the out values behind it.
  return resultsOfMethod(self, method, arguments).front();
}

Value callStatic(std::string_view cls, std::string_view method, const Values& arguments) {
  return resultsOfStatic(cls, method, arguments).front();
}

Value callAsWritten(
    std::string_view cls, std::string_view method, const Value& self, const Values& arguments) {
  return call(ancestors(std::string(cls)), method, self, arguments, Wanted::Original).front();
}

bool hasMethod(const Value& self, std::string_view method) {
  // The empty argument list does not matter: a method that needs arguments scores 0, which still
  // yields a callable.
  return choose(*Subject::of(self).classes, method, {}, Wanted::Any).callable;
}

bool hasStatic(std::string_view cls, std::string_view method) {
  return choose(ancestors(std::string(cls)), method, {}, Wanted::Static).callable;
}

}  // namespace engine
