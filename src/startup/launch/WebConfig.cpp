#include "startup/launch/WebConfig.h"

#include "core/AppConfig.h"
#include "engine/data.h"
#include "engine/net.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ReplyLimit.h"

namespace Kiv::App {

using Game::AppConfig;
using Game::GameSettingInstance;
namespace GameNotifyIds = Notify::GameNotifyIds;

std::string WebConfig::GetServerListURL() const {
  auto config = AppConfig::Instance();
  std::string base = GameSettingInstance::DevEnvironment ? config->serverListURLDev : config->serverListURL;
  if (GameSettingInstance::SelectServerManually) return base + "/dev/pelun";
  auto version = split(config->appVersion, ".");
  if (version.size() < 3) throw Failure("版本号小于3位");
  return base + "/project/pelun/android?version=" + version[0] + "." + version[1] + "." + version[2];
}

Task<> WebConfig::LoadWebConfig() {
  ResJsonData = nullptr;
  ServerData = nullptr;
  ServerListData.clear();
  std::string url = GetServerListURL();
  auto reply = co_await send({.url = url, .sizeLimit = Networking::mostReplyBytes});
  std::string fault;
  if (reply->status == 0)
    fault = ErrorMsg = reply->error;
  else if (reply->status != 200)
    fault = "status " + std::to_string(reply->status);
  else
    try {
      read(reply->body);
    } catch (const std::exception& failure) {
      fault = failure.what();
    }

  if (fault.empty())
    logInfo("[Config Server] Load Config Success! \n" + url);
  else
    logError("[Config Server] Load Config Failure! \n" + url + "\nErrorInfo :  " + fault);
  SendNotify(fault.empty() ? GameNotifyIds::APP_CONFIG_LOAD_SUCCESS : GameNotifyIds::APP_CONFIG_LOAD_FAILED);
}

void WebConfig::read(const std::string& reply) {
  ParsedJson json = parseJson(reply);
  if (!json) throw Failure(json.error);
  const JsonValue& data = member(json.value, "data");
  if (data.is_array()) {
    auto servers = engine::read<List<Ref<GameServer>>>(data);
    servers.sort(SortServerList);
    ServerListData = servers;
    ServerData = servers.empty() ? nullptr : servers.first();
  } else {
    ServerData = engine::read<Ref<GameServer>>(data);
  }
  if (!ServerData || !ServerData->props || !ServerData->props->gameServer) {
    ServerData = nullptr;
    throw Failure("[Config Server] Server List Empty!");
  }
  ResJsonData = data;
}

bool WebConfig::SortServerList(const Ref<GameServer>& a, const Ref<GameServer>& b) {
  auto key = [](const Ref<GameServer>& server) {
    return std::pair(lowerCase(server->plat), lowerCase(server->props->name));
  };
  return key(a) < key(b);
}

}  // namespace Kiv::App
