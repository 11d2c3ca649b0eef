#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// A certificate for tests, signed by itself.
struct TestCertificate {
  std::string certificate, key;  // PEM

  static TestCertificate make(const std::string& host, int daysLeft = 30);
};

/// One connection as the server sees it. Its calls block and answer nothing once the caller is gone.
class ServerLine {
 public:
  virtual ~ServerLine() = default;
  virtual std::string readRequest() = 0;  // with its body; empty when the caller left
  virtual void write(std::string_view bytes) = 0;
  virtual void waitUntilGone() = 0;
  virtual void reset() = 0;  // cuts the line without a goodbye

  /// Takes the websocket upgrade, then runs the talk. Only for plain lines.
  struct Socket {
    std::function<std::string()> read;  // a message; throws at the end
    std::function<void(std::string, bool text)> send;
    std::function<void(int code, std::string reason)> close;
  };
  virtual void asWebSocket(const std::function<void(Socket&)>& talk) = 0;
  void upgrade() {
    asWebSocket([](Socket&) {});  // what follows are raw frames
  }

  /// An answer with the right length.
  static std::string answer(std::string_view status, std::string_view body, std::string_view headers = "");
};

/// A server inside the test that does to each caller what the test says, on a thread of its own.
class LocalServer {
 public:
  using Behaviour = std::function<void(ServerLine&)>;

  explicit LocalServer(Behaviour behaviour);
  LocalServer(Behaviour behaviour, const TestCertificate& certificate);
  ~LocalServer();

  std::string url(std::string_view path = "/",
                  std::string_view scheme = "http") const;  // by the name localhost
  int port() const;
  int connections() const;

 private:
  struct Inside;
  std::unique_ptr<Inside> inside_;
};
