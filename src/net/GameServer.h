#pragma once
#include "framework/Prelude.h"
#include "net/Version.h"

namespace Kiv::App {

/// Where a server listens. The host of a battle server begins with the scheme of its websocket.
class ServerConnectInfo : public Object {
 public:
  enum class Protocal { HTTP, HTTPS, TCP, UDP, Unknown = 1024 };

  std::string protocalName;
  std::string host;
  int port = 0;
  bool SSL = false;
  bool DNS = false;

  ServerConnectInfo() = default;
  ServerConnectInfo(std::string host, int port, bool ssl, bool dns, std::string protocalName)
      : protocalName(std::move(protocalName)), host(std::move(host)), port(port), SSL(ssl), DNS(dns) {}

  Protocal protocal() const;  ///< kept once it has been recognised
  std::string url() const;    ///< without the port; empty unless it is a web server

 private:
  mutable Protocal protocal_ = Protocal::Unknown;
};

struct GameServerProps : Object {
  std::string name;
  std::string resServerUrl;
  std::string timeZone;
  std::string verApp;
  std::string verRes;
  bool isAudit = false;
  std::string auditAccount;
  Ref<ServerConnectInfo> gameServer;
  Ref<ServerConnectInfo> battleServer;
  std::string contentUrl;  ///< where newer content for this client lies; empty: nowhere

  /// Kept from the first question on.
  const Version& minAppVersion() const { return keep(minAppVersion_, verApp); }
  const Version& resVersion() const { return keep(resVersion_, verRes); }

 private:
  static const Version& keep(std::optional<Version>& kept, const std::string& text) {
    return kept ? *kept : kept.emplace(text);
  }
  mutable std::optional<Version> minAppVersion_, resVersion_;
};

/// One world that the player can join.
struct GameServer : Object {
  std::string id;
  std::string project;
  std::string env;
  std::string plat;
  bool cfgDefault = false;
  Ref<GameServerProps> props;
};

}  // namespace Kiv::App
