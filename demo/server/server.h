#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "demo/server/keys.h"

namespace demo {

class World;

/// The game's server for one machine: http, and websockets for the battle rooms, on one port of loopback. It
/// runs on a thread of its own from construction to destruction.
class Server {
 public:
  struct Options {
    int port = 0;  // 0: any free one
    std::filesystem::path
        dataFile{};              // accounts are read from it and kept there; none: they end with the server
    std::optional<Keys> keys{};  // with them bodies are enciphered and requests must be signed
    bool veterans = false;       // new accounts are established ones
    bool newcomers = false;      // else they begin with the opening
  };

  Server() : Server(Options{}) {}
  explicit Server(Options options);
  ~Server();

  int port() const;
  std::string url(std::string_view path = "") const;

  /// Looks at the world or changes it between two requests.
  void visit(const std::function<void(World&)>& visitor);
  /// Drops the lines of all battle rooms without a word, as a failing network does.
  void cutRooms();

 private:
  struct Inside;
  std::unique_ptr<Inside> inside_;
};

}  // namespace demo
