// The entry of this server, as the launcher fetches it.
#include "demo/server/feature.h"

namespace demo {
namespace {

json::object endpoint(std::string protocol, std::string host, int port) {
  return {{"protocalName", protocol}, {"host", host}, {"port", port}, {"SSL", false}, {"DNS", false}};
}

const Page webConfig{
    "config", [](World&, int port) {
      return json::serialize(json::object{{"data",
                                           {{"id", "1"},
                                            {"plat", "demo"},
                                            {"cfgDefault", true},
                                            {"props",
                                             {{"name", "Demo"},
                                              {"timeZone", "UTC+0"},
                                              {"verApp", "1.0.0"},
                                              {"verRes", "1.0.0"},
                                              {"gameServer", endpoint("http", "127.0.0.1", port)},
                                              {"battleServer", endpoint("tcp", "ws://127.0.0.1", port)}}}}}});
    }};

}  // namespace
}  // namespace demo
