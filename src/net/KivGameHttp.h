#pragma once
#include "net/GameHttpBase.h"
#include "net/KivGameHttpGuard.h"
#include "net/KivProtocolRoute.h"

namespace Kiv::Networking::Impl {

/// What the client must know to talk to its servers. It comes from settings, never from the sources.
struct NetworkSettings {
  std::string publicKey, privateKey;  ///< XML texts, for servers that want enciphered bodies
  std::string signatureSalt;
  std::string apiVersion;
  std::string region;

  /// Takes the keys and the salt from JSON; false when they are not all there.
  bool ReadKeys(const std::string& json);
};

/// The one way to the game server.
class KivGameHttp : public Singlton<KivGameHttp, GameHttpBase> {
 public:
  List<int> noBlockScreenRequestProtocolIds;  ///< the player does not wait for these

  KivGameHttp() { Init(); }

  void Setup(NetworkSettings settings);
  const std::string& Token() const { return token_; }
  void ForgetToken() { token_.clear(); }
  std::string UserId() const;

  /// Builds a request out of the pairs and queues it.
  void Send(int protocol, const KivForm& form, Action<HttpResponse&> callback, std::string contentType = {},
            Action<RequestEnd> onFinish = {});
  /// Queues a request that was built before.
  using GameHttpBase::Send;
  /// About a failure. His answer waits for no other request.
  void AskPlayer(bool isAsked) { guard_->AskPlayer(isAsked); }
  /// Nobody waits for what is sent in this call.
  void SendUnasked(const std::function<void()>& ask);

  std::string GetUrl(int protocol) const;
  std::string GetSignhash(int protocol, const std::string& timeStamp, int64_t serial) const;
  static int64_t GetTimeStamp();  ///< seconds since 1970

  /// Handlers by protocol number; the first one stays until it is removed.
  void RegisterErrorHandler(int protocol, ProtocolHandler handler);
  void RemoveErrorHandler(int protocol, const ProtocolHandler& handler);
  void RegisterSuccessHandler(int protocol, ProtocolHandler handler);
  void RemoveSuccessHandler(int protocol, const ProtocolHandler& handler);

 protected:
  void OnConnect() override;
  void OnDisconnect() override;
  void OnReceive(const WebAnswer& answer) override;

 private:
  void Init();
  Task<> askForEncryption(std::string url, int probe);
  WebHeaders headersFor(int protocol) const;

  NetworkSettings settings_;
  Ref<KivGameHttpGuard> guard_;
  Ref<KivProtocolRoute> protocolRoute_;
  std::string token_;
  std::string server_;
  int64_t serialId_ = GetTimeStamp();
  bool isAsked_ = true;
  int probe_ = 0;
};

/// "00001", "10042", "-10151".
std::string ProtocolText(int protocol);

}  // namespace Kiv::Networking::Impl
