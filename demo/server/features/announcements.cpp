// What players read before they log in.
#include "demo/server/feature.h"

namespace demo {
namespace {

const Answer announcements{
    ProtocolIds::ANNOUNCEMENT_LIST, [](Call& call) {
      constexpr int news = 1, onceADay = 1;
      return json::value(json::array{json::object{
          {"id", "harvest"},
          {"platform", 0},
          {"type", news},
          {"showType", onceADay},
          {"title", "The first harvest is in"},
          {"content",
           "The mill turns, the ovens are warm, and the island looks for a hero.\n\n"
           "Pip will show you around. The rest opens door by door."},
          {"order", 1},
          {"startTime", 0}}});
    }};

}  // namespace
}  // namespace demo
