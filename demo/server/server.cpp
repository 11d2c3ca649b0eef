/*
 * Carries HTTP requests and websocket frames to Protocol and keeps the accounts on disk. A single
 * thread runs all the coroutines, so the world, the rooms and the changed flag need no lock; other
 * threads must post their work to it, as visit() and cutRooms() do. Each connection gets a serve()
 * that answers request after request, or hands its socket to a Room when an upgrade comes. Answers
 * and visits set changed, and a timer saves the world when it finds the flag set.
 */
#include "demo/server/server.h"

#include <boost/asio.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <future>
#include <thread>

#include "demo/server/protocol.h"

namespace demo {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = asio::ip::tcp;
using HttpRequest = http::request<http::string_body>;
using HttpReply = http::response<http::string_body>;
constexpr auto saveEvery = std::chrono::seconds(2);

// The websocket of a battle room. The coroutine that serves it and a running sendAll hold it by
// shared pointers, while the server's list has only weak ones and doesn't keep it alive.
class Room : public RoomLine, public std::enable_shared_from_this<Room> {
 public:
  explicit Room(Tcp::socket socket) : stream_(std::move(socket)) {}

  asio::awaitable<void> serve(HttpRequest upgrade, Protocol& protocol) {
    co_await stream_.async_accept(upgrade, asio::use_awaitable);
    for (;;) {
      // A new buffer for each message, since a read appends to what the buffer already holds.
      beast::flat_buffer buffer;
      co_await stream_.async_read(buffer, asio::use_awaitable);
      if (!protocol.hear(beast::buffers_to_string(buffer.data()), shared_from_this())) break;
    }
    co_await stream_.async_close(websocket::close_code::policy_error, asio::use_awaitable);
  }

  void cut() {
    beast::error_code alreadyGone;
    // Closes the TCP socket beneath the websocket, so no closing frame is sent.
    stream_.next_layer().close(alreadyGone);
  }

  void push(std::string text) override {
    waiting_.push_back(std::move(text));
    // A websocket allows one write at a time. The text being written stays in the queue until it
    // is done, so a size of 1 means that no sender is running; with 2 or more, the running one
    // gets to the new text.
    if (waiting_.size() == 1)
      asio::co_spawn(stream_.get_executor(), sendAll(shared_from_this()), asio::detached);
  }

 private:
  // The shared pointer is taken by value so that the room outlives the write. New texts may join
  // meanwhile, because push_back on a deque leaves references to its elements valid.
  static asio::awaitable<void> sendAll(std::shared_ptr<Room> room) {
    auto& waiting = room->waiting_;
    for (; !waiting.empty(); waiting.pop_front())
      co_await room->stream_.async_write(asio::buffer(waiting.front()), asio::use_awaitable);
  }

  websocket::stream<Tcp::socket, false> stream_;
  std::deque<std::string> waiting_;
};

Request fromWire(const HttpRequest& wire) {
  std::string path(wire.target().substr(0, wire.target().find('?')));
  // Cuts the query and all leading slashes: "//config/dev?a=1" becomes "config/dev", and "/"
  // becomes an empty path. The header function refers to the wire request, so the result must not
  // outlive it.
  return {path.substr(path.find_first_not_of('/') == path.npos ? path.size() : path.find_first_not_of('/')),
          std::string(wire[http::field::content_type]), wire.body(),
          [&wire](std::string_view name) { return std::string(wire[name]); }};
}

}  // namespace

// The order of the members counts: protocol keeps a reference to world, and acceptor and saving
// are built on io, so each must stand after what it uses.
struct Server::Inside {
  Options options;
  World world;
  Protocol protocol;
  asio::io_context io{1};
  Tcp::acceptor acceptor;
  asio::steady_timer saving{io};
  std::vector<std::weak_ptr<Room>> rooms;
  bool changed = false;
  std::thread thread;

  explicit Inside(Options given)
      : options(std::move(given)),
        protocol(world, options.keys),
        acceptor(io, Tcp::endpoint(asio::ip::address_v4::loopback(), asio::ip::port_type(options.port))) {
    world.makesVeterans = options.veterans;
    world.makesNewcomers = options.newcomers;
    if (!options.dataFile.empty()) world.load(options.dataFile);
    asio::co_spawn(io, accept(), asio::detached);
    asio::co_spawn(io, saveNowAndThen(), asio::detached);
    // The thread starts last, when the accounts are loaded, so nothing is served from a
    // half-filled world.
    thread = std::thread([this] { io.run(); });
  }

  ~Inside() {
    // After the join no other thread touches the world, so the last save can run here. It must not
    // come earlier, or a request answered in between would be lost.
    io.stop();
    thread.join();
    save();
  }

  asio::awaitable<void> accept() {
    for (;;) {
      beast::error_code error;
      // The error comes back as a value instead of an exception, which would end the loop and with
      // it all further accepting.
      Tcp::socket socket = co_await acceptor.async_accept(asio::redirect_error(asio::use_awaitable, error));
      if (error) {  // such as too many open files
        asio::steady_timer pause(io, std::chrono::seconds(1));
        co_await pause.async_wait(asio::use_awaitable);
        continue;
      }
      socket.set_option(Tcp::no_delay(true), error);
      asio::co_spawn(io, serve(std::move(socket)), [](std::exception_ptr) {
      });  // callers may leave as they like
    }
  }

  asio::awaitable<void> serve(Tcp::socket socket) {
    // The buffer lives as long as the connection, because a read may already bring in the
    // beginning of the next request.
    beast::flat_buffer buffer;
    for (bool open = true; open;) {
      HttpRequest request;
      co_await http::async_read(socket, buffer, request, asio::use_awaitable);
      if (websocket::is_upgrade(request)) {
        auto room = std::make_shared<Room>(std::move(socket));
        std::erase_if(rooms, [](auto& each) { return each.expired(); });
        rooms.push_back(room);
        // The room has taken the socket over, so this coroutine must not go back to reading
        // requests from it.
        co_return co_await room->serve(std::move(request), protocol);
      }
      HttpReply reply = request.method() == http::verb::get ? page(request) : answer(request);
      reply.keep_alive(open = request.keep_alive());
      // Sets the length header from the body, so it has to follow the last change to the reply.
      reply.prepare_payload();
      co_await http::async_write(socket, reply, asio::use_awaitable);
    }
  }

  HttpReply answer(const HttpRequest& request) {
    Reply made = protocol.answer(fromWire(request));
    HttpReply reply(http::status(made.status), 11, std::move(made.body));
    if (!made.token.empty()) reply.set("kiv_token", made.token);
    changed = true;
    return reply;
  }

  HttpReply page(const HttpRequest& request) {
    std::string path = fromWire(request).path;
    if (path == "encrypt") return {http::status::ok, 11, protocol.enciphers() ? "1" : "0"};
    auto found = registry().pages.find(path);
    if (found == registry().pages.end()) return {http::status::not_found, 11};
    // The port is asked of the acceptor because the option may be 0, for any free one.
    return {http::status::ok, 11, found->second(world, acceptor.local_endpoint().port())};
  }

  asio::awaitable<void> saveNowAndThen() {
    for (;;) {
      saving.expires_after(saveEvery);
      co_await saving.async_wait(asio::use_awaitable);
      save();
    }
  }

  void save() {
    if (!changed || options.dataFile.empty()) return;
    // The flag is cleared before the attempt and set again if it fails, so the timer tries anew
    // two seconds later.
    changed = false;
    try {
      world.save(options.dataFile);
    } catch (const std::exception& error) {
      changed = true;
      std::fprintf(stderr, "accounts can't be kept: %s\n", error.what());
    }
  }
};

Server::Server(Options options) : inside_(std::make_unique<Inside>(std::move(options))) {}
Server::~Server() = default;

int Server::port() const { return inside_->acceptor.local_endpoint().port(); }

std::string Server::url(std::string_view path) const {
  return "http://127.0.0.1:" + std::to_string(port()) + "/" + std::string(path);
}

void Server::cutRooms() {
  asio::post(inside_->io, [this] {
    for (auto& each : inside_->rooms)
      if (auto room = each.lock()) room->cut();
  });
}

void Server::visit(const std::function<void(World&)>& visitor) {
  std::promise<void> done;
  // Capturing by reference works because the caller waits below until the visitor is done. For the
  // same reason visit() must not be called from the server's own thread: it would wait for itself
  // forever.
  asio::post(inside_->io, [&] {
    visitor(inside_->world);
    inside_->changed = true;
    done.set_value();
  });
  done.get_future().wait();
}

}  // namespace demo
