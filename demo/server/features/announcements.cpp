// What players read before they log in.
#include "demo/server/feature.h"

namespace demo {
namespace {

// Answers with one fixed entry, the same for every caller; since the handler never asks for
// `call.account()`, it also serves those who have not logged in.
const Answer announcements{
    ProtocolIds::ANNOUNCEMENT_LIST, [](Call& call) {
      constexpr int news = 1, onceADay = 1;
      return json::value(json::array{json::object{
          {"id", "harvest"},
          {"platform", 0},
          {"type", news},
          {"showType", onceADay},
          {"title", "NEWS_HARVEST_TITLE"},
          {"content", "NEWS_HARVEST"},
          {"order", 1},
          {"startTime", 0}}});
    }};

}  // namespace
}  // namespace demo
