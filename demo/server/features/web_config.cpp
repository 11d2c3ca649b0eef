// The entry of this server, as the launcher fetches it. The address of its web config is ".../config".
#include "demo/server/feature.h"
#include "demo/server/features/content.h"

namespace demo {
namespace {

json::object endpoint(std::string protocol, std::string host, int port) {
  return {{"protocalName", protocol}, {"host", host}, {"port", port}, {"SSL", false}, {"DNS", false}};
}

json::object entry(int port) {
  // An empty version means that no content is offered: verRes then stays at 1.0.0 and contentUrl
  // is empty, so both must follow from this one value.
  std::string content = offeredVersion(), address = "http://127.0.0.1:" + std::to_string(port);
  json::object props{
      {"name", "Demo"},
      {"timeZone", "UTC+0"},
      {"verApp", "1.0.0"},
      {"verRes", content.empty() ? "1.0.0" : content},
      {"resServerUrl", address + "/resources"},  // of other clients
      {"contentUrl", content.empty() ? "" : address + "/content"},
      {"gameServer", endpoint("http", "127.0.0.1", port)},
      {"battleServer", endpoint("tcp", "ws://127.0.0.1", port)}};
  return {{"id", "1"}, {"plat", "demo"}, {"cfgDefault", true}, {"props", props}};
}

const Page one{
    "config/project/pelun/android", [](World&, int port) {
      return json::serialize(json::object{{"data", entry(port)}});
    }};

// Here data is an array even for a single entry, while the page above puts the bare object there.
const Page listToChooseFrom{
    "config/dev/pelun", [](World&, int port) {
      return json::serialize(json::object{{"data", json::array{entry(port)}}});
    }};

}  // namespace
}  // namespace demo
