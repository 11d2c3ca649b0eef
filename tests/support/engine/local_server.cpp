/*
 * Runs a blocking server on a loopback port. One thread accepts callers and gives each a thread of
 * its own, which wraps the socket in a Line, over TLS if there is a certificate, and hands it to
 * the test's behaviour. To stop, the destructor shuts the sockets down from outside, which wakes
 * the threads that still block on them, and then joins them.
 */
#include "tests/support/engine/local_server.h"

#include <openssl/x509v3.h>

#include <atomic>
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <list>
#include <mutex>
#include <optional>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;

namespace {

std::string pemOf(const std::function<void(BIO*)>& write) {
  std::unique_ptr<BIO, decltype(&BIO_free)> bio(BIO_new(BIO_s_mem()), BIO_free);
  write(bio.get());
  char* data = nullptr;
  // The bytes belong to the BIO, so they are copied before it is freed.
  long size = BIO_get_mem_data(bio.get(), &data);
  return std::string(data, size_t(size));
}

template <class Stream>
class Line : public ServerLine {
 public:
  Line(Stream& stream, tcp::socket& socket) : stream_(stream), socket_(socket) {}

  std::string readRequest() override {
    beast::http::request_parser<beast::http::string_body> parser;
    // Beast would otherwise refuse bodies above its default limit.
    parser.body_limit(boost::none);
    boost::system::error_code error;
    beast::http::read(stream_, buffer_, parser, error);
    if (error) return {};
    std::ostringstream text;
    text << parser.get();
    return text.str();
  }
  void write(std::string_view bytes) override {
    boost::system::error_code ignored;
    asio::write(stream_, asio::buffer(bytes.data(), bytes.size()), ignored);
  }
  void waitUntilGone() override {
    char bytes[256];
    boost::system::error_code error;
    while (!error) stream_.read_some(asio::buffer(bytes), error);
  }
  void reset() override {
    boost::system::error_code ignored;
    // Lingering for 0 seconds makes the close drop the connection with a reset instead of the
    // usual farewell.
    socket_.set_option(asio::socket_base::linger(true, 0), ignored);
    socket_.close(ignored);
  }
  // accept() reads the upgrade request itself, so readRequest() must not have taken it before. On
  // a TLS line nothing happens and the talk is not run.
  void asWebSocket(const std::function<void(Socket&)>& talk) override {
    if constexpr (std::is_same_v<Stream, tcp::socket>) {
      beast::websocket::stream<tcp::socket&> line(stream_);
      line.accept();
      Socket socket;
      socket.read = [&] {
        beast::flat_buffer buffer;
        // Throws once the line has ended; unless the talk catches that, it ends the talk and is
        // caught in serve().
        line.read(buffer);
        return beast::buffers_to_string(buffer.data());
      };
      socket.send = [&](std::string bytes, bool text) {
        line.text(text);
        line.write(asio::buffer(bytes));
      };
      socket.close = [&](int code, std::string reason) {
        line.close({beast::websocket::close_code(code), reason});
      };
      talk(socket);
    }
  }

 private:
  Stream& stream_;
  tcp::socket& socket_;
  // Kept between requests, because a read may already take in the beginning of the next one.
  beast::flat_buffer buffer_;
};

}  // namespace

TestCertificate TestCertificate::make(const std::string& host, int daysLeft) {
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  std::unique_ptr<X509, decltype(&X509_free)> made(X509_new(), X509_free);
  // The field counts from zero, so 2 means version 3, the one that has extensions.
  X509_set_version(made.get(), 2);
  ASN1_INTEGER_set(X509_get_serialNumber(made.get()), 1);
  // Valid since 60 days ago, so that a negative daysLeft gives a certificate that has run out: -5
  // ends it five days ago.
  X509_gmtime_adj(X509_getm_notBefore(made.get()), -3600L * 24 * 60);
  X509_gmtime_adj(X509_getm_notAfter(made.get()), 3600L * 24 * daysLeft);
  X509_set_pubkey(made.get(), key.get());
  X509_NAME* name = X509_get_subject_name(made.get());
  static std::atomic<int> serial = 0;
  std::string own = "test " + std::to_string(++serial);  // trust is looked up by this name
  X509_NAME_add_entry_by_txt(
      name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(own.c_str()), -1, -1, 0);
  X509_set_issuer_name(made.get(), name);
  // Clients compare the host with this alternative name; the common name above only tells the
  // certificates apart.
  X509_EXTENSION* names =
      X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, ("DNS:" + host).c_str());
  X509_add_ext(made.get(), names, -1);
  // X509_add_ext has put a copy into the certificate, so this one is still ours to free.
  X509_EXTENSION_free(names);
  X509_sign(made.get(), key.get(), EVP_sha256());
  return {pemOf([&](BIO* bio) { PEM_write_bio_X509(bio, made.get()); }), pemOf([&](BIO* bio) {
            PEM_write_bio_PrivateKey(bio, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

// `headers` stands directly before Content-Length, so each header in it must bring its own "\r\n".
// For the body "hi" the length is 2.
std::string ServerLine::answer(std::string_view status, std::string_view body, std::string_view headers) {
  return "HTTP/1.1 " + std::string(status) + "\r\n" + std::string(headers) +
         "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + std::string(body);
}

struct LocalServer::Inside {
  asio::io_context io;
  // Port 0 lets the system choose a free one. The acceptor listens from its construction on, so
  // port() is valid before the accepting thread runs.
  tcp::acceptor acceptor{io, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
  std::optional<asio::ssl::context> tls;
  Behaviour behaviour;
  std::atomic<int> connections = 0;
  std::atomic<bool> stopping = false;
  struct Caller {
    tcp::socket socket;
    int line;  // the same once more: `socket` is its thread's, which may close it at any moment
    std::thread thread;
  };
  std::mutex mutex;
  // A list, because each thread keeps a reference to its Caller, which must not move when others
  // are added.
  std::list<Caller> callers;
  std::thread accepting;

  void accept() {
    for (;;) {
      boost::system::error_code error;
      tcp::socket socket(io);
      acceptor.accept(socket, error);
      // Asked before the error: the shutdown that ends the server makes accept() fail, and
      // `continue` would then loop on.
      if (stopping) return;
      if (error) continue;
      ++connections;
      std::lock_guard lock(mutex);
      Caller& caller = callers.emplace_back(Caller{std::move(socket), 0, {}});
      caller.line = dup(caller.socket.native_handle());
      caller.thread = std::thread([this, &caller] {
        serve(caller.socket);
        boost::system::error_code ignored;
        caller.socket.close(ignored);
        std::lock_guard closing(mutex);
        // The duplicate keeps the connection open after the socket is closed, so it ends with this
        // close. Setting -1 under the same lock keeps the destructor from shutting down a number
        // that the system may have given out anew.
        close(std::exchange(caller.line, -1));
      });
    }
  }
  void serve(tcp::socket& socket) {
    try {
      if (!tls) {
        Line<tcp::socket> line(socket, socket);
        return behaviour(line);
      }
      asio::ssl::stream<tcp::socket&> safe(socket, *tls);
      safe.handshake(asio::ssl::stream_base::server);
      Line<asio::ssl::stream<tcp::socket&>> line(safe, socket);
      behaviour(line);
      boost::system::error_code ignored;
      safe.shutdown(ignored);
    } catch (const std::exception&) {
      // The caller hung up, which is what many tests are about.
    }
  }
};

LocalServer::LocalServer(Behaviour behaviour) : inside_(std::make_unique<Inside>()) {
  inside_->behaviour = std::move(behaviour);
  // Started last, since the thread reads the behaviour without a lock. The other constructor also
  // sets up TLS before this step.
  inside_->accepting = std::thread([this] { inside_->accept(); });
}

LocalServer::LocalServer(Behaviour behaviour, const TestCertificate& certificate)
    : inside_(std::make_unique<Inside>()) {
  inside_->behaviour = std::move(behaviour);
  inside_->tls.emplace(asio::ssl::context::tls_server);
  inside_->tls->use_certificate_chain(asio::buffer(certificate.certificate));
  inside_->tls->use_private_key(asio::buffer(certificate.key), asio::ssl::context::pem);
  inside_->accepting = std::thread([this] { inside_->accept(); });
}

LocalServer::~LocalServer() {
  inside_->stopping = true;
  shutdown(inside_->acceptor.native_handle(), SHUT_RDWR);
  // After this join no caller is added any more, so the list can be walked without the lock.
  inside_->accepting.join();
  for (auto& caller : inside_->callers) {
    {
      std::lock_guard lock(inside_->mutex);
      if (caller.line >= 0) shutdown(caller.line, SHUT_RDWR);
    }
    // Joined outside the lock, which the thread itself needs for its last step; holding it here
    // would block both for good.
    caller.thread.join();
  }
}

std::string LocalServer::url(std::string_view path, std::string_view scheme) const {
  return std::string(scheme) + "://localhost:" + std::to_string(port()) + std::string(path);
}

int LocalServer::port() const { return inside_->acceptor.local_endpoint().port(); }

int LocalServer::connections() const { return inside_->connections; }
