#include "engine/script/patch.h"
#include <algorithm>
#include <list>
#include <map>
#include <thread>
#include "engine/loop/clock.h"
#include "engine/script/methods.h"
#include "engine/script/running_call.h"
#include "engine/script/variable.h"

// Where the linker gathers the points; both stay null in a program without woven sources.
extern "C" {
[[gnu::weak, gnu::visibility("hidden")]] extern engine::PatchPoint __start_engine_points[];
[[gnu::weak, gnu::visibility("hidden")]] extern engine::PatchPoint __stop_engine_points[];
}

namespace engine {

/// A replacement for the objects of one class.
class Substitute : public Object {
 public:
  std::string cls;
  Replacement replacement;
};

/// What stands in the place of a method, shared by all points of the same name.
class Patch : public Object {
 public:
  Map<std::string, Ref<Substitute>> byClass;  // the method's own, or one that inherits it
};

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

using Key = std::pair<std::string_view, std::string_view>;

Key keyOf(const PatchPoint* point) { return {point->cls, point->method}; }

/// The address sanitizer puts zeros between the tables of two files.
[[clang::no_sanitize("address")]] bool isGap(const PatchPoint* point) { return !point->cls; }

/// All points, those of one method side by side.
std::span<PatchPoint* const> pointsOf(std::string_view cls, std::string_view method) {
  static const std::vector<PatchPoint*> all = [] {
    std::vector<PatchPoint*> points;
    for (PatchPoint* point = __start_engine_points; point != __stop_engine_points; ++point)
      if (!isGap(point)) points.push_back(point);
    std::ranges::sort(points, {}, keyOf);
    return points;
  }();
  return std::ranges::equal_range(all, Key(cls, method), {}, keyOf);
}

/// Those of the class itself, else of the nearest base that has the method. A template has one for all its
/// kinds.
std::span<PatchPoint* const> nearestPoints(std::string_view cls, std::string_view method) {
  if (auto own = pointsOf(cls, method); !own.empty()) return own;
  const auto& classes = ancestors(std::string(cls));
  bool isObject = std::ranges::any_of(classes, [](const Ancestor& base) {
    return base.name == "engine.Object";
  });
  if (!isObject || hasStatic(cls, method)) return {};  // nothing would tell its calls from those of the base
  for (const Ancestor& base : classes)
    if (auto points = pointsOf(base.name.substr(0, base.name.find('<')), method); !points.empty())
      return points;
  return {};
}

std::map<Key, Ref<Patch>>& patches() {
  static std::map<Key, Ref<Patch>> patches;
  return patches;
}

void removePatch(Key key) {
  for (PatchPoint* point : pointsOf(key.first, key.second)) point->patch = nullptr;
  Ref<Patch> ended = patches()[key];  // what a replacement holds may patch and unpatch when it goes
  patches().erase(key);
}

/// The call of an original that is about to enter its method: the one call that passes the replacement.
struct Entrance {
  const Patch* patch = nullptr;
  const void* self = nullptr;
  std::string_view cls;
};
Entrance entrance;

RunningCall* innermost = nullptr;

/// What a method answered by reference.
struct KeptAnswer {
  explicit KeptAnswer(Value answer) : values{std::move(answer)} {}
  const Values values;
  Arguments converted{values, Arguments::From::Game};
};
std::list<KeptAnswer> keptAnswers;

const void* identityOf(const Value& self) { return self.object() ? Subject::of(self).whole.find() : nullptr; }

/// The one nearest to the object's class; with `passed`, the nearest above that class.
Ref<Substitute> substituteFor(const PatchPoint& point, const Object* object, std::string_view passed) {
  if (passed == point.cls) return {};
  const auto& byClass = point.patch->byClass;
  if (!object) return byClass.find(point.cls);
  for (const Ancestor& cls : ancestors(typeid(*object))) {
    if (auto found = passed.empty() ? byClass.find(cls.name) : nullptr) return found;
    if (cls.name == passed) passed = {};
  }
  return byClass.find(point.cls);
}

}  // namespace

template Task<> detail::awaited<void>(Value answer);

void patch(std::string_view cls, std::string_view method, Replacement replacement) {
  auto points = nearestPoints(cls, method);
  if (points.empty())
    throw Failure("no method " + std::string(cls) + "." + std::string(method) + " to replace");
  auto substitute = make<Substitute>();
  substitute->cls = cls;
  substitute->replacement = std::move(replacement);
  Ref<Patch>& patch = patches()[keyOf(points.front())];
  if (!patch) patch = make<Patch>();
  for (PatchPoint* point : points) point->patch = patch.raw();
  Ref<Substitute> ended = std::exchange(patch->byClass.ensure(cls), substitute);
}

void unpatch(std::string_view cls, std::string_view method) {
  auto points = nearestPoints(cls, method);
  Ref<Patch> patch = points.empty() ? nullptr : points.front()->patch;
  if (!patch) return;
  Ref<Substitute> ended = patch->byClass.find(cls);
  patch->byClass.remove(cls);
  if (patch->byClass.empty()) removePatch(keyOf(points.front()));
}

void unpatchAll() {
  std::exchange(keptAnswers, {});
  while (!patches().empty()) removePatch(patches().begin()->first);
}

bool hasPatchPoint(std::string_view cls, std::string_view method) {
  return !nearestPoints(cls, method).empty();
}

Value callOriginal(
    std::string_view cls, std::string_view method, const Value& self, const Values& arguments) {
  auto points = nearestPoints(cls, method);
  struct Restore {
    Entrance outer = entrance;
    ~Restore() { entrance = outer; }
  } restore;
  entrance = {points.empty() ? nullptr : points.front()->patch, identityOf(self), cls};
  RunningCall* replaced = RunningCall::find(cls, method);
  if (!replaced) return callAsWritten(cls, method, self, arguments);
  bool again = replaced->call.again && identityOf(self) == identityOf(replaced->call.self);
  return replaced->original([&] {
    if (!again) return callAsWritten(cls, method, self, arguments);
    Arguments given(arguments, replaced->from(arguments));
    return replaced->call.again(given);
  });
}

Value PatchedCall::original(const Values& given) const { return callOriginal(cls, method, self, given); }

RunningCall* RunningCall::find(std::string_view cls, std::string_view method) {
  RunningCall* one = innermost;
  while (one && (one->call.cls != cls || one->call.method != method)) one = one->outer;
  return one;
}

Arguments::From RunningCall::from(const Values& arguments) const {
  auto lacks = [](const Values& values, size_t i) {
    return i >= values.size() || values[i].none() || (values[i].isObject() && !values[i].object());
  };
  if (arguments.size() > call.arguments.size()) return Arguments::From::Script;
  for (size_t i = 0; i < call.arguments.size(); ++i)
    if (lacks(arguments, i) && !lacks(call.arguments, i)) return Arguments::From::Script;
  return Arguments::From::Game;
}

Value RunningCall::original(const std::function<Value()>& run) {
  LentScope::Use use(scope);  // so that the replacement can pass on a result that is only lent
  detail::referred = nullptr;
  answer = run();
  referred = detail::referred;
  answeredNone |= answer.none();
  return answer;
}

Replaced::Replaced(PatchPoint& point, const Object* self, std::initializer_list<Argument> arguments)
    : Replaced(point, self, self, nullptr, arguments) {}

Replaced::Replaced(PatchPoint& point, std::nullptr_t, std::initializer_list<Argument> arguments)
    : Replaced(point, nullptr, nullptr, nullptr, arguments) {}

Replaced::Replaced(PatchPoint& point, const Object* object, const void* self, const TypeCard* type,
                   std::initializer_list<Argument> arguments) {
  if (std::this_thread::get_id() != mainThread) return;
  if (object && object->isGone()) return;  // scripts have no gone objects; its destructor may be calling
  if (object) self = dynamic_cast<const void*>(object);
  bool enters = entrance.patch == point.patch && entrance.self == self;
  auto substitute = substituteFor(point, object, enters ? std::exchange(entrance, {}).cls : "");
  if (!substitute) return;
  call_ = std::make_unique<RunningCall>();
  LentScope::Use use(call_->scope);
  PatchedCall& call = call_->call;
  call.cls = substitute->cls;
  call.method = point.method;
  if (object)
    call.self = const_cast<Object*>(object);
  else if (self)
    call.self = make<Lent>(Variable::borrowed(self, *type, false));
  for (const Argument& argument : arguments) {
    call.arguments.push_back(detail::packArgument(argument));
    call.types.push_back(argument.card->name);
  }
  call_->substitute = std::move(substitute);
}

Replaced::~Replaced() = default;  // here, not in every method

void Replaced::setAgain(std::function<Value(Arguments&)> again) {
  if (call_) call_->call.again = std::move(again);
}

Value Replaced::run() {
  LentScope::Use use(call_->scope);
  call_->outer = std::exchange(innermost, call_.get());
  struct Restore {
    ~Restore() { innermost = innermost->outer; }
  } restore;
  return call_->substitute->replacement(call_->call);
}

Value Replaced::runForPointer() {
  Value result = run();
  if (result.none() && !call_->answeredNone)
    throw Failure("the replacement of " + std::string(call_->call.cls) + "." +
                  std::string(call_->call.method) + " answers none, which only its original may do");
  return result;
}

void* Replaced::runForObject(const TypeCard& card) {
  Value answer = run();
  keep(answer);
  void* item = detail::itemAs(answer, card);
  if (!item) detail::failConversion(answer, card.name);
  return item;
}

void* Replaced::sameReference(const Value& answer) const {
  if (!call_->referred) return nullptr;
  auto own = entriesOf(call_->answer), given = entriesOf(answer);
  if (own) sortByKey(*own);
  bool same = own && given ? *own == *given : call_->answer == answer;
  return same ? const_cast<void*>(call_->referred) : nullptr;
}

Arguments& Replaced::keep(Value answer) {
  static int64_t frame = 0;
  if (std::exchange(frame, clock().frame) != frame) std::exchange(keptAnswers, {});
  return keptAnswers.emplace_back(std::move(answer)).converted;
}

void Replaced::log(const std::exception& failure) const {
  logFailure(call_->call.cls, call_->call.method, failure);
}

/// A failure that left the constructor would free an object that the script may still hold.
void Replaced::afterBody() {
  setAgain([](Arguments&) { return Value(); });  // the original has run
  if (call_) guard(call_->call.cls, call_->call.method, [this] { run(); });
}

}  // namespace engine
