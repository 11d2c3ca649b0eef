/*
 * Names the messages that WebsocketResponse sends; listeners tell the events of the connection
 * apart by them.
 */
#pragma once
#include "framework/messages/NotifyId.h"

/// What the battle room's connection tells.
namespace Kiv::Networking::WebsocketMsgIds {

using LumoSDK::Notification::NotifyId;

// clang-format off
inline constexpr NotifyId WEBSOCKET_ONPUSH          {"WEBSOCKET_ONPUSH"};
// Sent for an ending by either side, and for a failed attempt.
inline constexpr NotifyId WEBSOCKET_ONCLOSE         {"WEBSOCKET_ONCLOSE"};
// WEBSOCKET_ONCLOSE follows, because the heartbeat then stops the connection.
inline constexpr NotifyId WEBSOCKET_ONHEARTBEATERROR{"WEBSOCKET_ONHEARTBEATERROR"};
inline constexpr NotifyId WEBSOCKET_ONCONNECTSUCCESS{"WEBSOCKET_ONCONNECTSUCCESS"};
inline constexpr NotifyId WEBSOCKET_ONCONNECTTIMEOUT{"WEBSOCKET_ONCONNECTTIMEOUT"};
inline constexpr NotifyId WEBSOCKET_ONERROR         {"WEBSOCKET_ONERROR"};
// clang-format on

}  // namespace Kiv::Networking::WebsocketMsgIds
