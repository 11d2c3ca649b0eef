/*
 * Builds requests to the game server, numbers and signs them, and looks after the session token.
 * Init runs in the constructor and puts the guard, the serializer and the routes in place; Setup
 * must bring the keys, salt, version and region before requests can carry them. On connecting, a
 * probe asks whether the server wants enciphered bodies, and its answer also decides whether
 * requests are signed. Send wraps the caller's form in a protocol number and a serial, adds the
 * headers and leaves the queueing to the base class.
 */
#include "net/KivGameHttp.h"

#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/StoredIds.h"
#include "net/ProtocolIds.h"
#include "net/ReplyLimit.h"

namespace Kiv::Networking::Impl {
namespace {

constexpr const char* platform = "2";

}  // namespace

std::string ProtocolText(int protocol) { return format("{0:D5}", protocol); }

bool NetworkSettings::ReadKeys(const std::string& json) {
  ParsedJson parsed = parseJson(json);
  auto get = [&](const char* name) {
    auto value = find(parsed.value, name);
    return value ? textOf(*value) : std::string();
  };
  // An absent key reads as empty text, so absent and empty fail alike. All three fields are
  // overwritten even when the result is false.
  publicKey = get("publicKey");
  privateKey = get("privateKey");
  signatureSalt = get("signatureSalt");
  return !publicKey.empty() && !privateKey.empty() && !signatureSalt.empty();
}

void KivGameHttp::Init() {
  NetGuard = guard_ = make<KivGameHttpGuard>();
  ReqSerialization = make<KivRequestObjectSerialization>();
  protocolRoute_ = make<KivProtocolRoute>();
  noBlockScreenRequestProtocolIds = KivProtocolRoute::Polls();
}

void KivGameHttp::Setup(NetworkSettings settings) {
  settings_ = std::move(settings);
  Cryptography = KivRsa(settings_.publicKey, settings_.privateKey);
}

std::string KivGameHttp::UserId() const { return Game::StoredIds::Player(); }

int64_t KivGameHttp::GetTimeStamp() { return utcNow() / 1000; }

void KivGameHttp::OnConnect() {
  std::string url = GetUrl(Game::ProtocolIds::SERVER_CONECT_TESTING);
  // The whole URL is compared, so another scheme or port counts as another server too.
  if (std::exchange(server_, url) != url) token_.clear();  // it is no other server's business
  start(askForEncryption(url, ++probe_), EndWith{this});
}

Task<> KivGameHttp::askForEncryption(std::string url, int probe) {
  Ref<WebResponse> answer = co_await engine::send({.url = url, .sizeLimit = mostReplyBytes});
  // OnDisconnect raises the number as well. If this call holds 3 and probe_ is 4, a late answer
  // must not set Encrypt for the new connection.
  if (probe != probe_) co_return;  // connected anew meanwhile

  bool log = GameSettingInstance::PrintNetworkLog();
  if (answer->status == 200) {
    // Only a body of exactly "1" turns enciphering on; any other text with status 200 turns it
    // off.
    Encrypt = answer->body == "1";
    if (log) logInfo(format("[HTTP CONNECT] {0} Success, Encrypt : {1}", url, Encrypt));
    if (Encrypt && !Cryptography) logError("the server wants enciphered requests, but no keys are set");
    SendNotify(GameNotifyIds::NETWORK_CONNECTED);
    co_return;
  }
  std::string reason = answer->status ? answer->body : answer->error;
  if (log) logError(format("[HTTP CONNECT] {0} Failed! code:{1}\nmsg:{2}", url, answer->status, reason));
  // The probe did not go through Send and no Request is set here, so the response goes to OnError
  // and not to OnReceive, which needs Request for its callback.
  auto response = make<HttpResponse>();
  response->IsError = true;
  response->Protocol = Game::ProtocolIds::SERVER_CONECT_TESTING;
  response->ResponseCode = answer->status;
  response->ErrorText = reason;
  guard_->OnError(*response);
}

void KivGameHttp::OnDisconnect() {
  ++probe_;
  token_.clear();
}

void KivGameHttp::OnReceive(const WebAnswer& answer) {
  // A reply without the header leaves the present token in force.
  if (std::string token = answer.header("kiv_token"); !token.empty()) token_ = token;
}

void KivGameHttp::Send(int protocol, const KivForm& form, Action<HttpResponse&> callback,
                       std::string contentType, Action<RequestEnd> onFinish) {
  // The serial is raised here, before headersFor reads it, so that the body, the "s" header and
  // the signature agree. With serialId_ at 1000, protocol 42 goes out as p=00042 and s=1001.
  KivForm pairs{"p", ProtocolText(protocol), "s", ++serialId_};
  pairs.Append(form);

  auto request = make<HttpRequest>();
  request->Protocol = protocol;
  request->Url = GetUrl(protocol);
  request->ContentType = contentType.empty() ? "application/x-www-form-urlencoded" : std::move(contentType);
  request->Headers = headersFor(protocol);
  request->Rawdata = std::move(pairs);
  request->Callback = std::move(callback);
  request->OnFinish = std::move(onFinish);
  request->Kind = KivProtocolRoute::KindOf(protocol);
  // The list starts as the polls but can be changed by others. That alters only the waiting; Kind
  // comes from the fixed table.
  request->IsAwaited = isAsked_ && !noBlockScreenRequestProtocolIds.contains(protocol);
  GameHttpBase::Send(request);
}

void KivGameHttp::SendUnasked(const std::function<void()>& ask) {
  // Only a Send made before ask returns is covered. The former value is put back instead of true,
  // so a nested call does not end the outer one early.
  bool before = std::exchange(isAsked_, false);
  guard(this, "what is sent unasked", ask);
  isAsked_ = before;
}

WebHeaders KivGameHttp::headersFor(int protocol) const {
  // Read once, so that "ts" and the signature name the same second.
  std::string time = std::to_string(GetTimeStamp());
  return {
      {"kiv_id", UserId()},
      {"kiv_token", token_},
      {"ts", time},
      {"s", std::to_string(serialId_)},
      {"client_version", settings_.apiVersion},
      {"p", ProtocolText(protocol)},
      {"Region", settings_.region},
      {"Platform", platform},
      {"Environment", GameSettingInstance::DevEnvironment ? "dev" : "release"},
      {"sign", GetSignhash(protocol, time, serialId_)}};
}

std::string KivGameHttp::GetSignhash(int protocol, const std::string& timeStamp, int64_t serial) const {
  if (!Encrypt) return {};
  // The order of the parts is fixed. All but the salt also travel as headers of the same request,
  // so a server that knows the salt can build the same text.
  return md5(format(
      "{0}#{1}#{2}#{3}#{4}#{5}#{6}#{7}", ProtocolText(protocol), std::to_string(serial), timeStamp, UserId(),
      token_, settings_.apiVersion, platform, settings_.signatureSalt));
}

std::string KivGameHttp::GetUrl(int protocol) const {
  std::string port = Port() > 0 ? ":" + std::to_string(Port()) : "";
  std::string path = protocolRoute_->GetPath(protocol);
  // Routes are written with and without a leading slash; "mail/list" gets one here and
  // "/friend/list" keeps its own.
  return (SSL() ? "https://" : "http://") + Host() + port + (path.starts_with('/') ? "" : "/") + path;
}

void KivGameHttp::RegisterErrorHandler(int protocol, ProtocolHandler handler) {
  guard_->RegisterErrorHandler(protocol, std::move(handler));
}
void KivGameHttp::RemoveErrorHandler(int protocol, const ProtocolHandler& handler) {
  guard_->RemoveErrorHandler(protocol, handler);
}
void KivGameHttp::RegisterSuccessHandler(int protocol, ProtocolHandler handler) {
  guard_->RegisterSuccessHandler(protocol, std::move(handler));
}
void KivGameHttp::RemoveSuccessHandler(int protocol, const ProtocolHandler& handler) {
  guard_->RemoveSuccessHandler(protocol, handler);
}

}  // namespace Kiv::Networking::Impl
