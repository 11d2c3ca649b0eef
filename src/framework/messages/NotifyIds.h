#pragma once
#include "framework/messages/NotifyId.h"

/// The framework's own messages: start, application state, scene switches.
namespace LumoSDK::Notification::NotifyIds {

// clang-format off
inline constexpr NotifyId ERROR_RUNTIME         {"Error_Runtime"};
inline constexpr NotifyId FRAMEWORK_STARTUP     {"Framework_Startup"};
inline constexpr NotifyId FRAMEWORK_FIXEDUPDATE {"Framework_FixedUpdate"};
inline constexpr NotifyId APP_PAUSE             {"Application_Pause"};
inline constexpr NotifyId APP_RESUME            {"Application_Resume"};
inline constexpr NotifyId FRAMEWORK_SCENE_SWITCH{"Framework_Scene_Switch"};
inline constexpr NotifyId APP_KEY_DOWN          {"Application_KeyDown"};
inline constexpr NotifyId APP_KEY_UP            {"Application_KeyUp"};
inline constexpr NotifyId SCENE_CLOSE           {"Scene_Close"};
inline constexpr NotifyId SCENE_SHOWN           {"Scene_Shown"};
inline constexpr NotifyId SCENE_CHANGE          {"Scene_Change"};
inline constexpr NotifyId SCENE_CHANGED         {"Scene_Changed"};
inline constexpr NotifyId PRE_SWITCH_SCENE      {"PRE_SWITCH_SCENE"};
inline constexpr NotifyId SWITCH_SCENE          {"SWITCH_SCENE"};
inline constexpr NotifyId POST_SWITCH_SCENE     {"POST_SWITCH_SCENE"};
inline constexpr NotifyId SCENE_PRELOAD_PROGRESS{"Scene_Preload_Progress"};
// clang-format on

}  // namespace LumoSDK::Notification::NotifyIds
