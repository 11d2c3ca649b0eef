#include "net/GameHttpBase.h"

#include "net/ReplyCodes.h"
#include "net/ReplyLimit.h"

namespace Kiv::Networking {

/// What the network thread made of a reply.
struct GameHttpBase::Unpacked {
  JsonValue json;
  std::string error;
};

/// What must arrive, and what is told unasked, is refused by the game alone: not by a sign-in page that
/// answers in its place.
RequestEnd HttpResponse::End() const {
  bool isRead = ResponseCode == 200 && Body;
  if (isRead && Body->code == 0) return RequestEnd::Success;
  if (IsError) return RequestEnd::NoAnswer;
  bool isAnswered = (isRead && IsRefusal(Body->code)) || !Request;
  bool decidesPlayer = Request && Request->IsAwaited && !Request->MustArrive();
  return isAnswered || decidesPlayer ? RequestEnd::Refused : RequestEnd::NoAnswer;
}

void GameHttpBase::Connect(const std::string& host, int port, bool ssl) {
  host_ = host;
  port_ = port;
  ssl_ = ssl;
  connected_ = true;
  OnConnect();
}

void GameHttpBase::Disconnect() {
  std::deque<Ref<Sending>> dropped = std::exchange(waitingReqs_, {});
  if (sending_) dropped.push_front(std::exchange(sending_, nullptr));
  ++connection_;
  connected_ = false;
  OnDisconnect();
  for (auto& sending : dropped) finish(*sending, RequestEnd::Dropped);
}

void GameHttpBase::Send(Ref<HttpRequest> request) {
  auto sending = make<Sending>();
  sending->request = request;
  ++request->Sendings;
  guard(this, "the guard of a new request", [&] { NetGuard->OnSend(*request); });
  waitingReqs_.push_back(sending);
  if (!sending_) start(sendWaiting(), EndWith{this});
}

Task<> GameHttpBase::sendWaiting() {
  while (!waitingReqs_.empty()) {
    Ref<Sending> current = sending_ = waitingReqs_.front();
    waitingReqs_.pop_front();
    current->since = steadyNow();
    if (!current->request->IsHeard) current->request->Turn = ++turns_;
    if (!current->request->IsAwaited) start(makeWay(current), EndWith{this});
    RequestEnd end = RequestEnd::NoAnswer;
    try {
      end = co_await exchange(current, connection_);
    } catch (const std::exception& failure) {
      logFailure(className(*this), "HTTP", failure);
    }
    noteSilence(*current);
    finish(*current, end);
    if (sending_ != current) co_return;  // the others have gone past it, or were given up
  }
  sending_ = nullptr;
}

/// The others go past a silent request for which nobody waits. It is not tried again behind them, but its
/// answer still counts: a chat hands out its messages only once.
Task<> GameHttpBase::makeWay(Ref<Sending> unawaited) {
  co_await nextFrame();  // it goes out before those that pass it
  co_await until([this, unawaited] { return sending_ != unawaited || isInTheWay(*unawaited); });
  if (sending_ != unawaited) co_return;
  noteSilence(*unawaited);
  co_await sendWaiting();
}

/// For a while after a silence the player waits for no poll at all: they go out in their order, and what he
/// asks for right behind them. Only a result must have arrived before the next battle begins.
bool GameHttpBase::isInTheWay(const Sending& unawaited) const {
  constexpr double aWhile = 60;  // what is told again after a silence comes sooner
  if (isSilent(unawaited)) return !waitingReqs_.empty();
  bool isOnGuard = steadyNow() < lastSilence_ + aWhile && unawaited.request->Kind != RequestKind::Result;
  auto isAwaited = [](const Ref<Sending>& each) { return each->request->IsAwaited; };
  return isOnGuard && std::ranges::any_of(waitingReqs_, isAwaited);
}

bool GameHttpBase::isSilent(const Sending& sending) const { return steadyNow() - sending.since >= Patience; }

void GameHttpBase::noteSilence(const Sending& sending) {
  if (!sending.request->IsAwaited && isSilent(sending)) lastSilence_ = steadyNow();
}

Task<RequestEnd> GameHttpBase::exchange(Ref<Sending> sending, int connection) {
  Ref<HttpRequest> request = sending->request;
  auto body = request->IsOver ? Opt<std::string>() : encode(*request);
  if (!body) co_return RequestEnd::Dropped;

  auto unpacked = std::make_shared<Unpacked>();
  WebRequest wire = toWeb(*request, unpacked);
  wire.body = *body;
  double lastAttempt = steadyNow() + SilenceLimit;
  Ref<WebResponse> answer;
  for (int attempt = 1;; ++attempt) {
    guard(this, "OnSend 处理错误", [&] { OnSend(wire); });
    answer = co_await send(wire);
    if (connection != connection_) {
      logWarning("HTTP 请求过期");
      co_return RequestEnd::Dropped;
    }
    bool isLost = answer->status == 0 || answer->status == 504;
    request->IsHeard |= isLost || answer->status == 200;
    if (!isLost || sending_ != sending || attempt >= MaxRetryCount || steadyNow() >= lastAttempt) break;
  }
  guard(this, "OnRecevie处理错误", [&] { OnReceive(*answer); });
  co_return handle(request, *answer, *unpacked);
}

Opt<std::string> GameHttpBase::encode(const HttpRequest& request) const {
  std::string body;
  bool encoded = guard(this, "HTTP 对象编码错误.", [&] {
    body = ReqSerialization->Serialize(request.Protocol, request);
    if (body.empty()) throw Failure("POST 模式下不允许空表单");
  });
  if (encoded && Encrypt)
    encoded = guard(this, "HTTP 对象加密错误", [&] { body = Cryptography.Encrypt(body); });
  return encoded ? Opt<std::string>(std::move(body)) : Opt<std::string>();
}

WebRequest GameHttpBase::toWeb(const HttpRequest& request, std::shared_ptr<Unpacked> unpacked) const {
  // A login reply has megabytes: it is deciphered and parsed away from the main thread.
  auto unpack = [unpacked, encrypted = Encrypt, cipher = Cryptography](WebAnswer& answer) {
    *unpacked = {};
    if (answer.status >= 400) return;
    try {
      if (encrypted) {
        Decoded plain = gunzip(cipher.Decrypt(answer.body), mostReplyBytes);
        if (!plain) throw Failure(plain.error);
        answer.body = std::move(plain.bytes);
      }
      ParsedJson parsed = parseJson(answer.body);
      if (!parsed) throw Failure(parsed.error);
      unpacked->json = std::move(parsed.value);
    } catch (const std::exception& failure) {
      unpacked->error = failure.what();
    }
  };
  return {
      .method = request.Method,
      .url = request.Url,
      .headers = request.Headers,
      .contentType = request.ContentType,
      .silenceLimit = SilenceLimit,
      .sizeLimit = mostReplyBytes,
      .prepare = unpack};
}

RequestEnd GameHttpBase::handle(Ref<HttpRequest> request, const WebResponse& answer, Unpacked& unpacked) {
  auto response = make<HttpResponse>();
  response->IsError = answer.status == 0 || answer.status >= 400;
  response->Protocol = request->Protocol;
  response->ResponseCode = answer.status;
  response->Headers = answer.headers;
  response->Request = request;
  auto reportError = [&] {
    guard(this, "HTTP OnError处理错误", [&] { NetGuard->OnError(*response); });
    return response->End();
  };
  if (response->IsError) {
    response->ErrorText = answer.status ? answer.body : answer.error;
    return reportError();
  }

  bool readable = guard(this, Encrypt ? "HTTP Decrypt处理错误" : "a reply that cannot be read", [&] {
    if (!unpacked.error.empty()) throw Failure(unpacked.error);
    response->Body = ReqSerialization->Deserialize(request->Protocol, std::move(unpacked.json));
  });
  if (!readable) return reportError();
  guard(this, "HTTP NetGuard.OnSuccess处理错误", [&] { NetGuard->OnReceive(*response); });
  return response->End();
}

void GameHttpBase::finish(Sending& sending, RequestEnd end) {
  if (std::exchange(sending.finished, true)) return;
  Ref<HttpRequest> request = sending.request;
  --request->Sendings;
  guard(this, "the guard of an ended request", [&] { NetGuard->OnFinish(*request); });
  guard(this, "the end of a request", [&] { request->OnFinish(end); });
}

}  // namespace Kiv::Networking
