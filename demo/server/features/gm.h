#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Unless it is told to, the server refuses all that the GM console asks.
void obeyGm(bool obeys);

/// Answers one command of the console, whose values are "p1" to "p4". A command that needs the insides of a
/// feature stands in that feature's file.
struct GmCommand {
  enum Number {
    GiveMission = 1,
    FinishMission = 2,
    AddResource = 3,
    AddGoods = 4,
    AddEquipment = 5,
    AddAccountLevels = 6,
    AddHeroLevels = 7,
    UnlockStage = 8,
    UnlockAllStages = 9,
    SimulateError = 10,
    SendMail = 11,
    CountMission = 12,
    UnlinkSocialAccount = 13,
    SetRegisterTime = 14,
    AddPracticeLevels = 15,
    MatchPlayer = 16,
    ResetAccount = 17,
    SetCheckInDays = 19,
    GiveNpc = 20,
    SetTowerFloor = 21,
    AddClanWealth = 22,
  };

  GmCommand(Number number, Handler handler);
};

}  // namespace demo
