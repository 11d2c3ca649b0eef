#pragma once
#include <deque>

#include "framework/Singlton.h"
#include "net/HttpMessages.h"
#include "net/KivRequestObjectSerialization.h"
#include "net/KivRsa.h"

namespace Kiv::Networking {

/// Reacts to what happens to requests. What it throws is logged and stops nothing.
class INetGuard {
 public:
  virtual ~INetGuard() = default;
  virtual void OnSend(HttpRequest& request) = 0;    ///< when it joins the queue
  virtual void OnFinish(HttpRequest& request) = 0;  ///< exactly once for each OnSend
  virtual void OnError(HttpResponse& response) = 0;
  virtual void OnReceive(HttpResponse& response) = 0;
};

/// Sends requests to one server, one after another. Those for which nobody waits hold up no others for long.
class GameHttpBase : public SingltonBase {
 public:
  Ref<INetGuard> NetGuard;
  Ref<Impl::KivRequestObjectSerialization> ReqSerialization;
  Impl::KivRsa Cryptography;
  bool Encrypt = false;  ///< bodies are enciphered, replies deciphered and unpacked
  int MaxRetryCount = 3;
  /// Seconds without progress after which a request has failed. One that fails sooner is tried again for as
  /// long.
  double SilenceLimit = 20;
  double Patience = 3;  ///< seconds for which others wait behind a request that nobody waits for

  const std::string& Host() const { return host_; }
  int Port() const { return port_; }
  bool SSL() const { return ssl_; }
  bool IsConnected() const { return connected_; }

  void Connect(const std::string& host, int port, bool ssl);
  /// Gives up all requests: each is finished, and late replies are ignored.
  void Disconnect();
  /// Queues a request, whether connected or not.
  void Send(Ref<HttpRequest> request);

  // For scripts
  bool IsIdle() const { return waitingReqs_.empty() && !sending_; }

 protected:
  virtual void OnConnect() {}
  virtual void OnDisconnect() {}
  virtual void OnSend(WebRequest& request) {}  ///< before each attempt
  virtual void OnReceive(const WebAnswer& answer) {}

 private:
  /// One sending of a request. The same request may be sent again before this one has ended.
  struct Sending : Object {
    Ref<HttpRequest> request;
    double since = 0;  // it went out
    bool finished = false;
  };
  struct Unpacked;

  Task<> sendWaiting();
  Task<> makeWay(Ref<Sending> unawaited);
  bool isInTheWay(const Sending& unawaited) const;
  bool isSilent(const Sending& sending) const;
  void noteSilence(const Sending& sending);
  Task<RequestEnd> exchange(Ref<Sending> sending, int connection);
  Opt<std::string> encode(const HttpRequest& request) const;
  WebRequest toWeb(const HttpRequest& request, std::shared_ptr<Unpacked> unpacked) const;
  RequestEnd handle(Ref<HttpRequest> request, const WebResponse& answer, Unpacked& unpacked);
  void finish(Sending& sending, RequestEnd end);

  std::string host_;
  int port_ = 0;
  bool ssl_ = false;
  bool connected_ = false;

  std::deque<Ref<Sending>> waitingReqs_;
  Ref<Sending> sending_;
  int64_t turns_ = 0;
  double lastSilence_ = -1e9;  // of a request that nobody waited for
  int connection_ = 0;         // counts disconnects: what belongs to an earlier one is out of date
};

}  // namespace Kiv::Networking
