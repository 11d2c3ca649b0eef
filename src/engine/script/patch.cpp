#include "engine/script/patch.h"
#include <algorithm>
#include <map>
#include <thread>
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

/// The innermost call that is in its replacement.
struct Running {
  const PatchedCall* call = nullptr;
  LentScope* scope = nullptr;
};
Running running;
const PatchedCall* answeredNone = nullptr;  // the last call whose original did

const void* identityOf(const Value& self) {
  if (auto lent = self.to<Ref<Lent>>()) return lent->variable.find();
  auto box = self.to<Ref<AnyBox>>();
  return box ? box->content : static_cast<const void*>(self.object());
}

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

const PatchedCall* detail::runningCall() { return running.call; }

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
  if (!running.call || running.call->method != method) return callAsWritten(cls, method, self, arguments);
  LentScope::Use use(*running.scope);  // so that the replacement can pass on a result that is only lent
  Value result = callAsWritten(cls, method, self, arguments);
  if (result.none()) answeredNone = running.call;
  return result;
}

Value PatchedCall::original(const Values& given) const { return callOriginal(cls, method, self, given); }

Replaced::Replaced(PatchPoint& point, const Object* self, std::initializer_list<Argument> arguments)
    : Replaced(point, self, self, nullptr, arguments) {}

Replaced::Replaced(PatchPoint& point, std::nullptr_t, std::initializer_list<Argument> arguments)
    : Replaced(point, nullptr, nullptr, nullptr, arguments) {}

Replaced::Replaced(PatchPoint& point, const Object* object, const void* self, const TypeCard* type,
                   std::initializer_list<Argument> arguments) {
  if (std::this_thread::get_id() != mainThread) return;
  bool enters = entrance.patch == point.patch && entrance.self == (object ? object : self);
  substitute_ = substituteFor(point, object, enters ? std::exchange(entrance, {}).cls : "");
  if (!substitute_) return;
  LentScope::Use use(scope_);
  call_.cls = substitute_->cls;
  call_.method = point.method;
  if (object)
    call_.self = const_cast<Object*>(object);
  else if (self)
    call_.self = make<Lent>(Variable::borrowed(self, *type, false));
  for (const Argument& argument : arguments) call_.arguments.push_back(detail::packArgument(argument));
}

Replaced::~Replaced() = default;  // here, not in every method

Value Replaced::run() {
  LentScope::Use use(scope_);
  struct Restore {
    Running outer = running;
    ~Restore() { running = outer; }
  } restore;
  running = {&call_, &scope_};
  return substitute_->replacement(call_);
}

Value Replaced::runForPointer() {
  const PatchedCall* outer = std::exchange(answeredNone, nullptr);
  Value result = run();
  if (std::exchange(answeredNone, outer) != &call_ && result.none())
    throw Failure("the replacement of " + std::string(call_.cls) + "." + std::string(call_.method) +
                  " answers none, which only its original may do");
  return result;
}

void* Replaced::runForObject(const TypeCard& card) {
  static Value kept;  // as long as the caller may use the reference that it gets
  kept = run();
  void* item = detail::itemAs(kept, card);
  if (!item) detail::failConversion(kept, card.name);
  return item;
}

/// A failure that left the constructor would free an object that the script may still hold.
void Replaced::afterBody() {
  if (substitute_) guard(call_.cls, call_.method, [this] { run(); });
}

}  // namespace engine
