/*
 * Lists the server descriptions for the engine's class tables and works out the protocol and web
 * address of a connection. The address is built from the protocol, which is looked up by name.
 */
#include "net/GameServer.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::App::ServerConnectInfo, (), (protocalName, host, port, SSL, DNS))
ENGINE_CLASS(Kiv::App::GameServerProps, (),
             (name, resServerUrl, timeZone, verApp, verRes, isAudit, auditAccount, gameServer, battleServer,
              contentUrl))
ENGINE_CLASS(Kiv::App::GameServer, (), (id, project, env, plat, cfgDefault, props))

namespace Kiv::App {

ServerConnectInfo::Protocal ServerConnectInfo::protocal() const {
  static constexpr std::pair<std::string_view, Protocal> names[] = {
      {"http", Protocal::HTTP}, {"https", Protocal::HTTPS}, {"tcp", Protocal::TCP}, {"udp", Protocal::UDP}};
  // Only a recognised name is kept, in any case of letters. An unknown one is looked up again on
  // each call, so the name may be filled in later; once recognised, changing it has no effect.
  if (protocal_ == Protocal::Unknown)
    for (auto& [name, protocal] : names)
      if (sameText(name, protocalName, Case::Ignore)) protocal_ = protocal;
  return protocal_;
}

std::string ServerConnectInfo::url() const {
  switch (protocal()) {
    case Protocal::HTTP:
      return "http://" + host;
    case Protocal::HTTPS:
      return "https://" + host;
    default:
      return {};
  }
}

}  // namespace Kiv::App
