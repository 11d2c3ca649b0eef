/*
 * Gives each notification of a running battle one compile-time key, used by sender and listener
 * alike, so that neither has to know the other. The text inside a key does not always match the
 * constant's name, so code that goes by the text must take it from here. The constants are inline,
 * so all files that include them share the same objects.
 */
#pragma once
#include "framework/messages/NotifyId.h"

/// What the parts of a running battle tell each other.
namespace Kiv::Battle3::BattleMsgID {

using LumoSDK::Notification::NotifyId;

// clang-format off
inline constexpr NotifyId ROUND_BEGIN               {"ROUND_BEGIN"};
inline constexpr NotifyId APPEND_BUFF               {"APPEND_BUFF"};
inline constexpr NotifyId APPEND_ATTR               {"APPEND_ATTR"};
inline constexpr NotifyId APPEND_SKILL              {"APPEND_SKILL"};
inline constexpr NotifyId DISPLAY_ATTR              {"DISPLAY_ATTR"};
inline constexpr NotifyId DISPLAY_MISS              {"DISPLAY_MISS"};
inline constexpr NotifyId AVATAR_CREATED            {"AVATAR_CREATED"};
// Its text ends in "REMOVED", unlike the constant. The argument is the actor's id as an int;
// BattleModel listens and deletes that avatar.
inline constexpr NotifyId AVATAR_REMOVE             {"AVATAR_REMOVED"};
inline constexpr NotifyId AVATAR_SHOWUP             {"AVATAR_SHOWUP"};
inline constexpr NotifyId AVATAR_DIE                {"AVATAR_DIE"};
inline constexpr NotifyId AVATAR_CAST               {"AVATAR_CAST"};
inline constexpr NotifyId AVATAR_TRANSFORME_COMPLETE{"AVATAR_TRANSFORME_COMPLETE"};
inline constexpr NotifyId AVATAR_TRANSFORME         {"AVATAR_TRANSFORME"};
inline constexpr NotifyId SYNC_ROUND_ACTOR_INFO     {"SYNC_ROUND_ACTOR_INFO"};
// The text is "PLAY_ACTOR_ANIMATION", while the layer key below uses its own name.
inline constexpr NotifyId AVATAR_ANIMATION          {"PLAY_ACTOR_ANIMATION"};
inline constexpr NotifyId AVATAR_ANIMATION_LAYER    {"AVATAR_ANIMATION_LAYER"};
// Here too the text differs: "MOVE_ACTOR".
inline constexpr NotifyId AVATAR_MOVE               {"MOVE_ACTOR"};
inline constexpr NotifyId AVATAR_ROTATE             {"AVATAR_ROTATE"};
inline constexpr NotifyId AVATAR_ACTIVE             {"AVATAR_ACTIVE"};
inline constexpr NotifyId AVATAR_UNDER_ATTACK       {"AVATAR_UNDER_ATTACK"};
inline constexpr NotifyId PLAY_VFX                  {"PLAY_VFX"};
inline constexpr NotifyId STOP_VFX                  {"STOP_VFX"};
inline constexpr NotifyId FIRE_BULLET               {"FIRE_BULLET"};
inline constexpr NotifyId SHACK_CAMERA              {"SHACK_CAMERA"};
inline constexpr NotifyId PLAY_CAMERA_ANIMATION     {"PLAY_CAMERA_ANIMATION"};
inline constexpr NotifyId GO_IDLE                   {"GO_IDLE"};
inline constexpr NotifyId PLAY_PRECAST_TIMELINE     {"PLAY_PRECAST_TIMELINE"};
// Asks for an automatic move. BtRoundInputJob sends it and then waits until the model holds a
// skill and a target, or the choice is Skip or Error.
inline constexpr NotifyId RUN_CAST_BT               {"RUN_CAST_BT"};
// Sent by BattleModel when an avatar is finished and no other of its batch is still awaited.
inline constexpr NotifyId PRE_CREATE_AVATAR_DONE    {"PRE_CREATE_AVATAR_DONE"};
inline constexpr NotifyId PRE_LOAD_RESOURCE_DONE    {"PRE_LOAD_RESOURCE_DONE"};
inline constexpr NotifyId PLAY_HERO_SHOWUP          {"PLAY_HERO_SHOWUP"};
inline constexpr NotifyId BATTLE_CALC_DATA_RECIVED  {"BATTLE_CALC_DATA_RECIVED"};
inline constexpr NotifyId RECOVER_BATTLE            {"RECOVER_BATTLE"};
inline constexpr NotifyId GIVE_UP_BATTLE            {"GIVE_UP_BATTLE"};
inline constexpr NotifyId ENVIRONMENT_SKILL_CASTED  {"ENVIRONMENT_SKILL_CASTED"};
// clang-format on

}  // namespace Kiv::Battle3::BattleMsgID
