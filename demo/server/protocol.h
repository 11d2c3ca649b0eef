#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "demo/server/feature.h"
#include "demo/server/keys.h"
#include "engine/data/codec.h"

namespace demo {

/// A request as it came, headers by lower-case name.
struct Request {
  std::string path, contentType, body;
  std::function<std::string(std::string_view name)> header;
};

struct Reply {
  int status = 200;
  std::string body{};
  std::string token{};  // goes into a header when it is new
};

/// The game protocol between the wire and the features' handlers.
class Protocol {
 public:
  Protocol(World& world, std::optional<Keys> keys);

  bool enciphers() const { return keys_.has_value(); }
  Reply answer(const Request& request);

  /// A frame of the room's websocket. False when the caller may not talk here.
  bool hear(std::string_view frame, const std::shared_ptr<RoomLine>& line);

 private:
  json::object readPairs(const Request& request) const;
  bool signedWell(const Request& request) const;
  std::string signature(
      const std::string& protocol, const std::string& serial, const std::string& time, const std::string& id,
      const std::string& token, const std::string& version, const std::string& platform) const;
  std::string pack(const json::object& envelope) const;

  struct Given {  // a client that heard no answer asks again: it must not pay twice
    std::string serial;
    Reply reply;
  };
  static constexpr size_t mostRemembered = 64;

  World& world_;
  std::optional<Keys> keys_;
  engine::RsaKey public_, private_;
  std::map<std::string, std::deque<Given>> given_;  // by token
};

}  // namespace demo
