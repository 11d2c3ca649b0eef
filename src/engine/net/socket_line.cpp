#include "engine/net/socket_line.h"

#include <atomic>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>

#include "engine/net/network.h"

namespace engine::net {
namespace {

namespace websocket = boost::beast::websocket;
using Kind = SocketEvent::Kind;
constexpr auto openingLimit = std::chrono::seconds(30);
constexpr auto closingLimit = std::chrono::seconds(5);
// One message may have 4 MiB, and 8 MiB may wait unheard. Each message counts 256 bytes on top of
// its size, so empty ones reach the limit too: 32768 of them fill it, and the next one fails.
constexpr size_t largestMessage = 4 << 20, mostUnheard = 2 * largestMessage, leastCost = 256;
constexpr int switchedProtocols = 101;
constexpr int closedWithoutCode = 1005;

// Finds the TCP socket beneath either kind of stream, since that is what gets connected and cut.
Tcp& lowest(Tcp& stream) { return stream; }
Tcp& lowest(Tls& stream) { return stream.next_layer(); }

template <class Stream>
class Line : public SocketLine, public std::enable_shared_from_this<Line<Stream>> {
 public:
  // The layer arguments build the stream: the io context, and for TLS its context as well.
  template <class... Layer>
  Line(Url url, std::function<void(SocketEvent)> tell, Layer&&... layer)
      : url_(std::move(url)), tell_(std::move(tell)), stream_(std::forward<Layer>(layer)...) {}

  void start() {
    auto self = this->shared_from_this();
    asio::co_spawn(
        network_.io(), [self] { return self->run(); }, asio::detached);
  }

  void send(SocketMessage message) override {
    auto self = this->shared_from_this();
    asio::post(network_.io(), [self, message = std::move(message)]() mutable {
      self->enqueue(std::move(message));
    });
  }

 private:
  asio::awaitable<void> run() {
    // Goes out with a Failed event: 0 while the upgrade is neither declined nor done, the server's
    // own status, such as 403, when it declines, and 101 after the upgrade.
    int status = 0;
    try {
      // One limit covers the look-up, all addresses, the TLS handshake and the upgrade together;
      // it is cancelled once the line is open.
      limitTime(openingLimit, "no answer in time");
      // ended_ goes in by reference, so a Close that arrives during the name look-up stops the
      // attempt before an address is tried.
      co_await connect(lowest(stream_.next_layer()), url_, ended_);
      if constexpr (std::is_same_v<Stream, Tls>) co_await shakeHands(stream_.next_layer(), url_);
      co_await upgrade(status);
      limit_.cancel();
      open_ = true;
      say({Kind::Opened});
      // Messages that came before the upgrade have waited in the queue, because enqueue starts no
      // sending until open_ is set.
      if (!outgoing_.empty()) startSending();
      co_await receive();
      co_return;  // this side closes: what sends says goodbye
    } catch (const boost::system::system_error& error) {
      if (error.code() == websocket::error::closed)
        end({Kind::Closed, std::string(stream_.reason().reason.c_str()), closeCode()});
      else
        end({Kind::Failed, error.code().message(), status});
    } catch (const std::exception& error) {
      end({Kind::Failed, error.what(), status});
    }
    hangUp();
  }

  void hangUp() {
    open_ = false;
    limit_.cancel();
    cut(lowest(stream_.next_layer()));
  }

  asio::awaitable<void> upgrade(int& status) {
    // The values are the library's limit for handshake and close, no limit for idle time, and no
    // keep-alive pings: a quiet line may stay open.
    stream_.set_option(websocket::stream_base::timeout{openingLimit, websocket::stream_base::none(), false});
    stream_.read_message_max(largestMessage);
    stream_.control_callback([this](websocket::frame_type kind, auto) {
      if (kind == websocket::frame_type::pong) say({Kind::Pong});
    });
    websocket::response_type answer;
    boost::system::error_code error;
    co_await stream_.async_handshake(
        answer, url_.hostHeader(), url_.target, asio::redirect_error(asio::use_awaitable, error));
    if (error == websocket::error::upgrade_declined) status = int(answer.result_int());
    if (error) throw boost::system::system_error(error);
    status = switchedProtocols;
  }

  /// Never begins to read once this side closes: the library's close and read could then wait for each other.
  asio::awaitable<void> receive() {
    boost::beast::flat_buffer buffer;
    while (!ended_) {
      co_await stream_.async_read(buffer, asio::use_awaitable);
      // The buffer holds exactly one message here, as a read ends with a whole message and the
      // consume below empties the buffer.
      auto waits = countUnheard(buffer.size() + leastCost);
      say({stream_.got_text() ? Kind::Text : Kind::Binary, boost::beast::buffers_to_string(buffer.data()), 0,
           std::move(waits)});
      buffer.consume(buffer.size());
    }
  }

  /// Whoever talks faster than anybody listens would fill the memory.
  std::shared_ptr<void> countUnheard(size_t size) {
    // The exception leaves receive and is caught in run, so the connection ends with a Failed
    // event.
    if (*unheard_ + size > mostUnheard) throw std::runtime_error("more messages than anybody can hear");
    *unheard_ += size;
    // A pointer to nothing, used for its deleter alone: when the last copy of `waits` goes, the
    // bytes are subtracted again. That may happen on another thread, hence the atomic, and after
    // the Line is gone, hence its own shared pointer.
    return {nullptr, [unheard = unheard_, size](void*) { *unheard -= size; }};
  }

  void enqueue(SocketMessage message) {
    if (message.kind == SocketMessage::Kind::Close) {
      ended_ = true;
      // Before the upgrade there is nobody to say goodbye to. The cut makes a pending connect or
      // handshake fail, and run then ends without telling anything.
      if (!open_) return cut(lowest(stream_.next_layer()));
      // The reason is empty because ended_ already silences it. The limit only cuts a line whose
      // goodbye isn't finished in 5 seconds.
      limitTime(closingLimit, "");
    }
    outgoing_.push_back(std::move(message));
    // The library allows one write at a time on a stream. A sendAll under way finds the new
    // message by itself.
    if (open_ && !sending_) startSending();
  }

  void startSending() {
    sending_ = true;
    auto self = this->shared_from_this();
    asio::co_spawn(
        network_.io(), [self] { return self->sendAll(); }, asio::detached);
  }

  /// A failed line is reported by the reading side, which fails as well.
  asio::awaitable<void> sendAll() {
    boost::system::error_code error;
    while (!outgoing_.empty() && !error) {
      // The local message owns the bytes until the write is done, as asio::buffer only points at
      // them.
      SocketMessage message = std::move(outgoing_.front());
      outgoing_.pop_front();
      auto token = asio::redirect_error(asio::use_awaitable, error);
      if (message.kind == SocketMessage::Kind::Close) {
        co_await stream_.async_close(websocket::close_code::normal, token);
        // Besides closing the socket, this cancels the closing limit and makes a read that is
        // still pending in run fail.
        hangUp();
      } else if (message.kind == SocketMessage::Kind::Ping) {
        co_await stream_.async_ping({}, token);
      } else {
        stream_.text(message.kind == SocketMessage::Kind::Text);
        co_await stream_.async_write(asio::buffer(message.bytes), token);
      }
    }
    sending_ = false;
  }

  // Setting a new time cancels the earlier wait, so one timer serves both opening and closing.
  // When it runs out, the failure is told before the cut: the cut makes run fail too, and that
  // second report must find ended_ set.
  void limitTime(std::chrono::seconds time, std::string why) {
    limit_.expires_after(time);
    limit_.async_wait([self = this->shared_from_this(), why](auto error) {
      if (error) return;
      self->end({Kind::Failed, why});
      cut(lowest(self->stream_.next_layer()));
    });
  }

  // A close frame may carry no code, which the library reports as none; the websocket standard
  // keeps 1005 for this case.
  int closeCode() const {
    int code = stream_.reason().code;
    return code == websocket::close_code::none ? closedWithoutCode : code;
  }

  void say(SocketEvent event) {
    if (!ended_) tell_(std::move(event));
  }

  // The event must be told before ended_ is set, or say would drop it. A second end tells nothing.
  void end(SocketEvent event) {
    say(std::move(event));
    ended_ = true;
  }

  // Stays ahead of limit_, whose initialiser uses it.
  Network& network_ = Network::get();
  Url url_;
  std::function<void(SocketEvent)> tell_;
  websocket::stream<Stream, false> stream_;  // without compression, which no server of ours speaks
  asio::steady_timer limit_{network_.io()};
  std::deque<SocketMessage> outgoing_;
  std::shared_ptr<std::atomic<size_t>> unheard_ = std::make_shared<std::atomic<size_t>>(0);  // bytes
  bool open_ = false, sending_ = false;
  bool ended_ = false;  // by either side: nothing more is told
};

/// Stands for a connection that may not or cannot be tried.
class NoLine : public SocketLine {
 public:
  void send(SocketMessage) override {}
};

// Posting makes `tell` run on the network thread, just as it does for a real line.
std::shared_ptr<SocketLine> refuse(std::function<void(SocketEvent)>& tell, std::string why) {
  asio::post(Network::get().io(), [tell, why] { tell({Kind::Failed, why}); });
  return std::make_shared<NoLine>();
}

// Starting is apart from the constructor because shared_from_this needs a shared pointer that
// already owns the Line.
template <class Made>
std::shared_ptr<SocketLine> started(std::shared_ptr<Made> line) {
  asio::post(Network::get().io(), [line] { line->start(); });
  return line;
}

}  // namespace

static struct {
  std::string address;
  OpenLine open;
} standIn;

void answerSockets(std::string address, OpenLine open) { standIn = {std::move(address), std::move(open)}; }

std::shared_ptr<SocketLine> SocketLine::open(std::string address, std::function<void(SocketEvent)> tell) {
  if (standIn.open && address == standIn.address) return standIn.open(std::move(tell));
  Network& network = Network::get();
  auto url = Url::parse(address);
  // Parsing lets through http, https, ws and wss only, so the prefix leaves just the last two.
  if (!url || !url->scheme.starts_with("ws")) return refuse(tell, "not a websocket address");
  if (!network.mayUse(*url)) return refuse(tell, "plain connections may only go to this machine");
  if (url->secure())
    return started(std::make_shared<Line<Tls>>(*url, std::move(tell), network.io(), network.tls()));
  return started(std::make_shared<Line<Tcp>>(*url, std::move(tell), network.io()));
}

}  // namespace engine::net
