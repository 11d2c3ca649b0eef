/*
 * Keeps the one network thread with its io context and TLS settings, and offers the steps that
 * make a connection. First connect tries the addresses of a host in turn, then shakeHands secures
 * the line where TLS is wanted; both report failure by throwing. The thread starts with the first
 * call of get and is joined at exit.
 */
#include "engine/net/network.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <chrono>
#include <cstdlib>
#include <memory>

namespace engine::net {

Network& Network::get() {
  // Never destroyed: a name look-up that hangs must not hold up the end of the program.
  static Network* network = [] {
    auto* made = new Network;
    std::atexit([] { get().stop(); });
    return made;
  }();
  return *network;
}

Network::Network() {
  tls_.set_options(
      asio::ssl::context::default_workarounds | asio::ssl::context::no_tlsv1 |
      asio::ssl::context::no_tlsv1_1);
  tls_.set_default_verify_paths();
  tls_.set_verify_mode(asio::ssl::verify_peer);
  thread_ = std::thread([this] {
    // The guard keeps run from returning while there is no connection to work on.
    auto work = asio::make_work_guard(io_);
    io_.run();
  });
}

void Network::stop() {
  io_.stop();
  // Only after the join does the set of part files belong to this thread alone, so it can be read
  // without a lock.
  thread_.join();
  std::error_code ignored;
  for (auto& file : partFiles_) std::filesystem::remove(file, ignored);
}

void Network::trust(const std::string& certificate) {
  tls_.add_certificate_authority(asio::buffer(certificate));
}

namespace {

/// Unless it is the last one, a dead address leaves time for the next.
asio::awaitable<boost::system::error_code> tryAddress(
    Tcp& line, const asio::ip::tcp::endpoint& address, bool isLast) {
  constexpr auto patience = std::chrono::seconds(4);
  asio::steady_timer limit(line.get_executor(), patience);
  // Shared with the timer's handler, which may run after this coroutine has ended. The handler
  // must read the flag before it touches `line`, which may be gone by then.
  auto connecting = std::make_shared<bool>(true);
  if (!isLast)
    limit.async_wait([&line, connecting](auto cancelled) {
      if (!cancelled && *connecting) cut(line);
    });
  boost::system::error_code error;
  co_await line.async_connect(address, asio::redirect_error(asio::use_awaitable, error));
  *connecting = false;  // the timer may have run out just now
  // The timer can cut the line after the connect succeeded but before this coroutine resumes:
  // there is no error then, yet the socket is closed.
  if (!error && !line.is_open()) error = asio::error::timed_out;
  co_return error;
}

}  // namespace

asio::awaitable<void> connect(Tcp& line, const Url& url, const bool& unwanted) {
  asio::ip::tcp::resolver resolver(line.get_executor());
  auto places = co_await resolver.async_resolve(url.host, url.port, asio::use_awaitable);
  boost::system::error_code error;
  for (auto place = places.begin(); place != places.end(); ++place) {
    // A cut ends just the attempt under way, so without this check the loop would go on to the
    // next address.
    if (unwanted) throw boost::system::system_error(asio::error::operation_aborted);
    cut(line);  // the next address may be of another kind
    error = co_await tryAddress(line, *place, std::next(place) == places.end());
    if (!error) break;
  }
  if (error) throw boost::system::system_error(error);
  line.set_option(asio::ip::tcp::no_delay(true));
}

asio::awaitable<void> shakeHands(Tls& line, const Url& url) {
  boost::system::error_code notAnAddress;
  asio::ip::make_address(url.host, notAnAddress);
  // The server name extension of TLS takes names only, so it is left out when the host is a
  // literal address.
  if (notAnAddress) SSL_set_tlsext_host_name(line.native_handle(), url.host.c_str());
  line.set_verify_callback(asio::ssl::host_name_verification(url.host));
  co_await line.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
}

void cut(Tcp& line) {
  boost::system::error_code ignored;
  line.close(ignored);
}

}  // namespace engine::net
