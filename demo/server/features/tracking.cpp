#include "demo/server/features/tracking.h"

#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr size_t mostKinds = 200;

json::object& counts(World& world) {
  json::value& kept = world.shared["tracking"];
  return kept.is_object() ? kept.as_object() : kept.emplace_object();
}

const Page tally{trackingPath, [](World& world, int) { return json::serialize(counts(world)); }};

}  // namespace

Reply takeTrackingEvent(World& world, const Request& request) {
  std::string name = request.header("TableName");
  boost::system::error_code damaged;
  json::value event = json::parse(request.body, damaged);
  if (!event.is_object() || event.as_object()["evtName"] != name.c_str()) return {400};
  json::object& all = counts(world);
  if (!all.contains(name) && all.size() >= mostKinds) return {400};
  all[name] = whole(all, name) + 1;
  return {204};
}

}  // namespace demo
