#pragma once
#include "net/NetworkModel.h"

namespace Kiv::Models {

enum class GMDataType : int {
  NONE = 0,
  GEM = 1,
  COIN = 2,
  ENERGY = 8,
  WOOD = 9,
  STONE = 10,
  IRON = 11,
  EQUIP = 12,
  HERO_EXP = 14,
  POTION_RECIPE = 15,
  CLEAR_ROOM = 16,
  MEDAL = 17,
  ITEM = 38,
  ACCOUNT_EXP = 999,
  STAGE_INFO = 1000,
  CONSTELLATION = 39,
  UNLOCK_ALL_STAGE = 40,
  UPGRADE_HERO_MAX = 41,
  SEND_MAIL = 42,
  ALL_EQUIPMENTS = 43,
  CLEAR_BAG = 44,
  ARENA_EOL = 1010,
  COMPLISH_MISSION = 1011,
  GETITEMS = 1012,
  DELETE_ITEM = 1013,
  DELETE_EQUIP = 1014,
  ADD_ALL_JEWELS = 1015,
};

/// The older form of a GM request, which C2S_GM carries.
struct GMDataArg : NotifyArg {
  GMDataType Type = GMDataType::NONE;
  int ConfigId = 0, Amount = 0;
  std::string accountId;
  int heroId = 0, level = 0, chapter = 0, stage = 0, mailType = 0, missionID = 0;
  std::string heroName;
};

/// Asks the server to change the account outside the rules. Whether it may is for the server to say.
class GMModel : public NetworkModel {
 public:
  void SendGMNew(int cmd, int p1, int p2, int p3, const std::string& p4);

 protected:
  void OnRegistered() override;

 private:
  void OnRequestGM(NotifyArg& arg);
  void OnResponseGM(const JsonValue& data);
};

}  // namespace Kiv::Models
