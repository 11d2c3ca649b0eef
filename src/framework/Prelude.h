#pragma once
// The game's common header, precompiled. It makes the engine's names, and the game's own across its
// namespaces, usable without their namespace. Classes of the game stand before engine classes of the same
// name.

#include "engine/core.h"
#include "engine/loop.h"

namespace engine {
class Template;
}

namespace LumoSDK {
namespace Core {}
namespace Domain {}
namespace Extentions {}
namespace Kits {}
namespace Mvc {}
namespace Notification {}
namespace Pool {}
namespace UI {}
namespace Utils {}
}  // namespace LumoSDK

namespace LumoEngine::UI::Extensions {}

namespace UI {
namespace Battle {}
namespace Template {}
namespace View {}
}  // namespace UI

namespace Kiv {
namespace Config {}
namespace Controllers {}
namespace Game {
namespace Enum {}
namespace Resource {}
}  // namespace Game
namespace Madel::Dao {}
namespace Model {
namespace Dao {}
namespace Domain {}
}  // namespace Model
namespace Models {}
namespace Networking::Impl {}
namespace Notify {}
namespace Scenes {}
namespace SoundManagement {}
namespace UI {}
namespace Utils {}
}  // namespace Kiv

namespace LumoSDK {
using namespace engine;
using engine::clock;  // the C library has another
using namespace Core;
using namespace Mvc;
using namespace Notification;
using namespace Pool;
using namespace Utils;
}  // namespace LumoSDK

namespace LumoEngine {
using namespace engine;
using engine::clock;
using namespace LumoSDK;
}  // namespace LumoEngine

namespace Kiv {
using namespace engine;
using engine::clock;
using engine::Template;  // the game has a namespace of this name
using namespace LumoSDK::Core;
using namespace LumoSDK::Extentions;
using namespace LumoSDK::Kits;
using namespace LumoSDK::Mvc;
using namespace LumoSDK::Notification;
using namespace LumoSDK::Pool;
using namespace LumoSDK::UI;
using namespace LumoSDK::Utils;
using namespace LumoEngine::UI::Extensions;

using namespace Config;
using namespace Controllers;
using namespace Game;
using namespace Game::Enum;
using namespace Game::Resource;
using namespace Madel::Dao;
using namespace Model::Dao;
using namespace Model::Domain;
using namespace Models;
using namespace Networking;
using namespace Networking::Impl;
using namespace Notify;
using namespace Scenes;
using namespace SoundManagement;
using namespace UI;
using namespace Utils;

// Code inside Kiv means Kiv::UI by "UI"; through it the bindings' namespace is found too:
// UI::View::UIArenaPanel.
namespace UI {
using namespace ::UI;
}
}  // namespace Kiv

namespace UI {
using namespace Kiv;
using engine::clock;
}  // namespace UI

namespace GameLaunch {
using namespace Kiv;
using engine::clock;
}  // namespace GameLaunch
namespace Wex {
using namespace Kiv;
using engine::clock;
}  // namespace Wex
