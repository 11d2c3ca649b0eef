#include "framework/messages/NotifyArgs.h"

#include "engine/core/class_tables.h"

// What scripts see of messages.
ENGINE_CLASS(LumoSDK::Notification::NotifyArg, (engine::Object), (Params))
ENGINE_CLASS(Kiv::Notify::EquipPanelNotifyArg, (LumoSDK::Notification::NotifyArg),
             (heroId, paramDAOEquipment, showEquipList, groupIndex))
ENGINE_CLASS(Kiv::Notify::PopupOkCancelNotifyArg, (LumoSDK::Notification::NotifyArg), (sTips))
ENGINE_CLASS(Kiv::Notify::SkillTalentEnhanceArg, (LumoSDK::Notification::NotifyArg),
             (heroId, selectJob, skillId, enhanceId))
ENGINE_CLASS(Kiv::Notify::TransitionArg, (LumoSDK::Notification::NotifyArg),
             (Bundles, BundlePackName, Scene, data))
ENGINE_CLASS(
    Kiv::Notify::BattleNotifyArg, (LumoSDK::Notification::NotifyArg),
    (type, deployType, chapter, stage, level, dungeonLevel, result, battleTime, heroIdList, heroNum, star, id,
     damageVal, heroDamageVal, round, treasureMonsterId, treasureWave, killBoxMonster, teamIds))
