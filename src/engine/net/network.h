// Inside of the module: what all connections share. Only .cpp files of this folder include it.
#pragma once
#include <atomic>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <filesystem>
#include <set>
#include <string>
#include <thread>

#include "engine/net/url.h"

namespace engine::net {

namespace asio = boost::asio;
using Tcp = asio::ip::tcp::socket;
using Tls = asio::ssl::stream<Tcp>;

/// The one thread on which all connections live. Nothing of the main thread is touched there.
class Network {
 public:
  static Network& get();

  asio::io_context& io() { return io_; }
  asio::ssl::context& tls() { return tls_; }
  /// Of downloads under way. What is left of them at the end of the program goes.
  std::set<std::filesystem::path>& partFiles() { return partFiles_; }

  void trust(const std::string& certificate);
  void allowPlain(bool allowed) { plainAllowed_ = allowed; }
  bool mayUse(const Url& url) const { return url.secure() || plainAllowed_ || url.thisMachine(); }

 private:
  Network();
  void stop();

  asio::io_context io_{1};
  asio::ssl::context tls_{asio::ssl::context::tls_client};
  std::set<std::filesystem::path> partFiles_;
  std::atomic<bool> plainAllowed_ = false;
  std::thread thread_;
};

/// A line can be cut only once it has an address: `unwanted` may become true while that is looked up.
asio::awaitable<void> connect(Tcp& line, const Url& url, const bool& unwanted);

/// Ends with an exception unless the server proves that it is the host that was asked for.
asio::awaitable<void> shakeHands(Tls& line, const Url& url);

void cut(Tcp& line);

}  // namespace engine::net
