#include "engine/net/exchange.h"

#include <algorithm>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
#include <ctime>
#include <variant>

#include "engine/net/network.h"

namespace engine::net {
namespace {

namespace http = boost::beast::http;
using Clock = std::chrono::steady_clock;
constexpr int mostRedirects = 5;
constexpr uint32_t mostHeaderBytes = 64 * 1024;
constexpr int64_t idleTime = 30;
constexpr size_t mostIdleLines = 8;
constexpr size_t leastProgress = 4096;
constexpr auto progressPause = std::chrono::milliseconds(50);

/// Counts while the device sleeps, too: no connection outlives that. `steadyNow` belongs to the main thread.
int64_t secondsNow() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return now.tv_sec;
}

/// A connection that can serve several requests, one after another.
struct Line {
  std::string origin;
  std::variant<Tcp, Tls> stream;
  int64_t idleSince = 0;

  Line(const Url& url, Network& network) : origin(url.origin()), stream(Tcp(network.io())) {
    if (url.secure()) stream.emplace<Tls>(network.io(), network.tls());
  }
  Tcp& tcp() {
    if (auto* tls = std::get_if<Tls>(&stream)) return tls->next_layer();
    return std::get<Tcp>(stream);
  }
  /// An idle line has nothing to say: anything readable is the server's goodbye.
  bool alive() {
    char byte;
    boost::system::error_code error;
    tcp().non_blocking(true, error);
    tcp().receive(asio::buffer(&byte, 1), Tcp::message_peek, error);
    return error == asio::error::would_block;
  }
};
using LinePtr = std::shared_ptr<Line>;

std::vector<LinePtr>& idleLines() {
  static auto& lines = *new std::vector<LinePtr>;  // outlives the program's end, like the network
  return lines;
}

LinePtr takeIdleLine(const std::string& origin) {
  auto& lines = idleLines();
  std::erase_if(lines, [](auto& line) {
    return secondsNow() - line->idleSince > idleTime || !line->alive();
  });
  auto found = std::find_if(lines.begin(), lines.end(), [&](auto& line) { return line->origin == origin; });
  if (found == lines.end()) return nullptr;
  LinePtr line = *found;
  lines.erase(found);
  return line;
}

void keepIdleLine(LinePtr line) {
  auto& lines = idleLines();
  if (lines.size() == mostIdleLines) lines.erase(lines.begin());
  line->idleSince = secondsNow();
  lines.push_back(std::move(line));
}

/// The file that a download grows in; it goes unless the download ends well.
class PartFile {
 public:
  explicit PartFile(std::filesystem::path target) : target_(std::move(target)), part_(target_) {
    static uint64_t serial = 0;
    part_ += "." + std::to_string(++serial) + ".part";
    if (target_.has_parent_path()) std::filesystem::create_directories(target_.parent_path());
    Network::get().partFiles().insert(part_);
  }
  PartFile(const PartFile&) = delete;
  ~PartFile() {
    std::error_code ignored;
    std::filesystem::remove(part_, ignored);
    Network::get().partFiles().erase(part_);
  }
  std::string name() const { return part_.string(); }
  void keep() { std::filesystem::rename(part_, target_); }

 private:
  std::filesystem::path target_, part_;
};

bool isClean(std::string_view text) {
  return std::none_of(text.begin(), text.end(), [](char c) { return c == '\r' || c == '\n' || c == '\0'; });
}

void checkRequest(const WebRequest& request) {
  bool clean = isClean(request.method) && isClean(request.contentType);
  for (auto& [name, value] : request.headers)
    clean = clean && !name.empty() && isClean(name) && isClean(value);
  if (!clean) throw std::runtime_error("a header holds a line break");
}

http::request<http::string_body> toWire(WebRequest& request, const Url& url) {
  http::request<http::string_body> wire;
  wire.method_string(request.method);
  wire.target(url.target);
  wire.set(http::field::host, url.hostHeader());
  for (auto& [name, value] : request.headers)
    if (!value.empty()) wire.insert(name, value);
  if (!request.contentType.empty()) wire.set(http::field::content_type, request.contentType);
  wire.body() = std::move(request.body);
  wire.prepare_payload();
  return wire;
}

template <class Header>
WebAnswer fromWire(const Header& wire) {
  WebAnswer answer;
  answer.status = int(wire.result_int());
  for (auto& field : wire) answer.headers.emplace_back(field.name_string(), field.value());
  return answer;
}

class Exchange : public std::enable_shared_from_this<Exchange> {
 public:
  Exchange(WebRequest request, std::function<void(float)> progress, std::function<void(WebAnswer)> done)
      : request_(std::move(request)), progress_(std::move(progress)), done_(std::move(done)) {}

  void start() {
    auto self = shared_from_this();
    listen();
    asio::co_spawn(
        network_.io(), [self] { return self->run(); }, asio::detached);
  }

 private:
  /// As long as data moves there is time. A trickle counts as silence, or somebody would wait for ever.
  void moved(size_t bytes = leastProgress) {
    trickle_ += bytes;
    if (trickle_ < leastProgress) return;
    trickle_ = 0;
    movedAt_ = Clock::now();
  }

  void listen() {
    auto limit = std::chrono::milliseconds(int64_t(request_.silenceLimit * 1000));
    silence_.expires_at(movedAt_ + limit);
    silence_.async_wait([self = shared_from_this(), limit](auto error) {
      if (error || self->ended_) return;
      if (Clock::now() < self->movedAt_ + limit) return self->listen();
      self->fail("the line fell silent");
      if (self->line_) cut(self->line_->tcp());
    });
  }

  asio::awaitable<void> run() {
    try {
      checkRequest(request_);
      auto url = Url::parse(request_.url);
      if (!url || !url->scheme.starts_with("http")) throw std::runtime_error("not a web address");
      for (int redirects = 0;; ++redirects) {
        if (!network_.mayUse(*url)) throw std::runtime_error("plain connections may only go to this machine");
        WebAnswer answer = co_await ask(*url);
        auto next = redirect(*url, answer);
        if (!next) co_return end(std::move(answer));
        if (redirects == mostRedirects) throw std::runtime_error("too many redirects");
        url = next;
      }
    } catch (const boost::system::system_error& error) {
      fail(error.code().message());
    } catch (const std::exception& error) {
      fail(error.what());
    }
  }

  /// Another host must not get this one's headers, nor a plain line what was meant for a safe one.
  std::optional<Url> redirect(const Url& from, const WebAnswer& answer) const {
    static constexpr int kinds[] = {301, 302, 303, 307, 308};
    if (request_.method != "GET" ||
        std::find(std::begin(kinds), std::end(kinds), answer.status) == std::end(kinds))
      return {};
    auto to = from.follow(answer.header("Location"));
    bool allowed =
        to && to->scheme.starts_with("http") && to->host == from.host && (to->secure() || !from.secure());
    return allowed ? to : std::nullopt;
  }

  asio::awaitable<WebAnswer> ask(const Url& url) {
    line_ = takeIdleLine(url.origin());
    if (line_) {
      try {
        co_return co_await talk(url);
      } catch (const boost::system::system_error& error) {
        if (ended_ || !canAskAgain(error.code())) throw;
      }
    }
    line_ = std::make_shared<Line>(url, network_);
    co_await connect(line_->tcp(), url, ended_);
    if (auto* tls = std::get_if<Tls>(&line_->stream)) co_await shakeHands(*tls, url);
    co_return co_await talk(url);
  }

  /// A server may give up an idle line just as it is used again. Only what changes nothing there is repeated.
  bool canAskAgain(boost::system::error_code error) const {
    bool reads = request_.method == "GET" || request_.method == "HEAD";
    return reads && !answered_ &&
           (error == http::error::end_of_stream || error == asio::error::connection_reset ||
            error == asio::error::broken_pipe || error == asio::error::eof);
  }

  asio::awaitable<WebAnswer> talk(const Url& url) {
    auto* tls = std::get_if<Tls>(&line_->stream);
    co_return tls ? co_await talk(*tls, url) : co_await talk(std::get<Tcp>(line_->stream), url);
  }

  template <class Stream>
  asio::awaitable<WebAnswer> talk(Stream& stream, const Url& url) {
    auto wire = toWire(request_, url);
    answered_ = false;  // a redirect came before
    http::request_serializer<http::string_body> writer(wire);
    while (!writer.is_done()) {
      co_await http::async_write_some(stream, writer, asio::use_awaitable);
      moved();
    }

    boost::beast::flat_buffer buffer;
    std::optional<http::response_parser<http::empty_body>> head;
    do {
      head.emplace();
      head->header_limit(mostHeaderBytes);
      head->body_limit(request_.sizeLimit);
      head->skip(request_.method == "HEAD");
      co_await http::async_read_header(stream, buffer, *head, asio::use_awaitable);
      answered_ = true;
    } while (head->get().result_int() < 200);
    moved();

    WebAnswer answer = fromWire(head->get());
    bool staysOpen = false;
    if (answer.good() && !request_.targetFile.empty()) {
      PartFile file(request_.targetFile);
      http::response_parser<http::file_body> parser(std::move(*head));
      boost::beast::error_code error;
      parser.get().body().open(file.name().c_str(), boost::beast::file_mode::write, error);
      if (error) throw boost::system::system_error(error);
      co_await readBody(stream, buffer, parser);
      parser.get().body().close();
      stopIfEnded();
      file.keep();
      staysOpen = parser.keep_alive();
    } else {
      http::response_parser<http::string_body> parser(std::move(*head));
      co_await readBody(stream, buffer, parser);
      answer.body = std::move(parser.get().body());
      staysOpen = parser.keep_alive();
    }
    if (staysOpen && buffer.size() == 0 && !ended_) keepIdleLine(std::move(line_));
    line_ = nullptr;
    co_return answer;
  }

  template <class Stream, class Parser>
  asio::awaitable<void> readBody(Stream& stream, boost::beast::flat_buffer& buffer, Parser& parser) {
    while (!parser.is_done()) {
      moved(co_await http::async_read_some(stream, buffer, parser, asio::use_awaitable));
      tellProgress(parser);
    }
  }

  template <class Parser>
  void tellProgress(const Parser& parser) {
    auto all = parser.content_length();
    auto left = parser.content_length_remaining();
    if (!all || !left || *all == 0 || Clock::now() - toldAt_ < progressPause) return;
    toldAt_ = Clock::now();
    progress_(float(double(*all - *left) / double(*all)));
  }

  /// The server may have been given up while the disk was slow.
  void stopIfEnded() const {
    if (ended_) throw std::runtime_error("too late");
  }

  void fail(std::string why) {
    WebAnswer answer;
    answer.error = std::move(why);
    end(std::move(answer));
  }

  void end(WebAnswer answer) {
    if (ended_) return;
    ended_ = true;
    silence_.cancel();
    prepare(request_, answer);
    done_(std::move(answer));
  }

  Network& network_ = Network::get();
  WebRequest request_;
  std::function<void(float)> progress_;
  std::function<void(WebAnswer)> done_;
  asio::steady_timer silence_{network_.io()};
  LinePtr line_;
  Clock::time_point movedAt_ = Clock::now(), toldAt_{};
  size_t trickle_ = 0;  // bytes since `movedAt_`
  bool answered_ = false;
  bool ended_ = false;
};

}  // namespace

void prepare(const WebRequest& request, WebAnswer& answer) {
  if (!request.prepare || answer.status == 0) return;
  try {
    request.prepare(answer);
  } catch (const std::exception& error) {
    answer = {.error = error.what()};
  }
}

void exchange(WebRequest request, std::function<void(float)> progress, std::function<void(WebAnswer)> done) {
  auto made = std::make_shared<Exchange>(std::move(request), std::move(progress), std::move(done));
  asio::post(Network::get().io(), [made] { made->start(); });
}

}  // namespace engine::net
