#include "engine/script/patch.h"
#include <algorithm>
#include <map>
#include "engine/script/methods.h"

// Where the linker gathers the points; both stay null in a program without woven sources.
extern "C" {
[[gnu::weak, gnu::visibility("hidden")]] extern engine::PatchPoint __start_engine_points[];
[[gnu::weak, gnu::visibility("hidden")]] extern engine::PatchPoint __stop_engine_points[];
}

namespace engine {
namespace {

using Key = std::pair<std::string_view, std::string_view>;

Key keyOf(const PatchPoint* point) { return {point->cls, point->method}; }

/// All points, those of one method side by side.
std::span<PatchPoint* const> pointsOf(std::string_view cls, std::string_view method) {
  static const std::vector<PatchPoint*> all = [] {
    std::vector<PatchPoint*> points;
    for (PatchPoint* point = __start_engine_points; point != __stop_engine_points; ++point)
      points.push_back(point);
    std::ranges::sort(points, {}, keyOf);
    return points;
  }();
  return std::ranges::equal_range(all, Key(cls, method), {}, keyOf);
}

std::map<Key, Ref<Patch>>& patches() {
  static std::map<Key, Ref<Patch>> patches;
  return patches;
}

/// The call of an original that is about to enter its method: the one call that passes the replacement.
struct Entrance {
  const Patch* patch = nullptr;
  const void* self = nullptr;
};
Entrance entrance;

const void* identityOf(const Value& self) {
  auto lent = self.to<Ref<Lent>>();
  return lent ? lent->as(lent->type()) : static_cast<const void*>(self.object());
}

}  // namespace

template Task<> detail::awaited<void>(Value answer);

void patch(std::string_view cls, std::string_view method, Replacement replacement) {
  auto points = pointsOf(cls, method);
  if (points.empty())
    throw Failure("no method " + std::string(cls) + "." + std::string(method) + " to replace");
  auto patch = make<Patch>();
  patch->cls = cls;
  patch->method = method;
  patch->replacement = std::move(replacement);
  for (PatchPoint* point : points) point->patch = patch.raw();
  patches()[keyOf(points.front())] = patch;
}

void unpatch(std::string_view cls, std::string_view method) {
  for (PatchPoint* point : pointsOf(cls, method)) point->patch = nullptr;
  auto place = patches().find({cls, method});
  if (place == patches().end()) return;
  Ref<Patch> ended = place->second;  // what the replacement holds may patch and unpatch when it goes
  patches().erase(place);
}

void unpatchAll() {
  while (!patches().empty()) {
    Key key = patches().begin()->first;
    unpatch(key.first, key.second);
  }
}

bool hasPatchPoint(std::string_view cls, std::string_view method) { return !pointsOf(cls, method).empty(); }

Value callOriginal(
    std::string_view cls, std::string_view method, const Value& self, const Values& arguments) {
  const Callable& callable = findOriginal(cls, method, arguments);
  auto points = pointsOf(cls, method);
  struct Restore {
    Entrance outer = entrance;
    ~Restore() { entrance = outer; }
  } restore;
  entrance = {
      points.empty() ? nullptr : points.front()->patch, callable.isStatic ? nullptr : identityOf(self)};
  return callable.original(self, arguments);
}

Value PatchedCall::original(const Values& given) const { return callOriginal(cls, method, self, given); }

Replaced::Replaced(PatchPoint& point, const Object* self, std::initializer_list<Argument> arguments)
    : Replaced(point, self, self, nullptr, arguments) {}

Replaced::Replaced(PatchPoint& point, std::nullptr_t, std::initializer_list<Argument> arguments)
    : Replaced(point, nullptr, nullptr, nullptr, arguments) {}

Replaced::Replaced(PatchPoint& point, const Object* object, const void* self, const TypeCard* type,
                   std::initializer_list<Argument> arguments) {
  const void* identity = object ? object : self;
  if (entrance.patch == point.patch && entrance.self == identity) {
    entrance = {};
    return;
  }
  patch_ = point.patch;
  Lent::Scope::Use use(scope_);
  call_.cls = point.cls;
  call_.method = point.method;
  if (object)
    call_.self = const_cast<Object*>(object);
  else if (self)
    call_.self = Lent::lend(self, *type);
  for (const Argument& argument : arguments) call_.arguments.push_back(detail::packArgument(argument));
}

Replaced::~Replaced() = default;  // here, not in every method

Value Replaced::run() {
  Lent::Scope::Use use(scope_);
  return patch_->replacement(call_);
}

void* Replaced::runForObject(std::string_view cppName) {
  static Value kept;  // as long as the caller may use the reference that it gets
  kept = run();
  void* item = detail::itemAs(kept, cppName);
  if (!item) detail::failConversion(kept, cppName);
  return item;
}

void Replaced::afterBody() {
  if (patch_) run();
}

}  // namespace engine
