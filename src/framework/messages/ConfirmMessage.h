#pragma once
#include "engine/core.h"

namespace Kiv::Game::Enum {

/// Which buttons a dialog shows.
enum class ShowDialogType { NONE = 0, CONFIRM = 1, YES_NO = 2 };

}  // namespace Kiv::Game::Enum

namespace Kiv::Controllers {

/// What a confirm dialog asks. Texts may be language keys.
struct ConfirmMessage : engine::Object {
  Game::Enum::ShowDialogType type = Game::Enum::ShowDialogType::NONE;
  std::string msg;
  engine::Value data;  ///< for the dialog's content view
  std::string yes = "Yes";
  std::string cancel = "Cancel";
  std::string tips;
  engine::Action<> onYes;
  engine::Action<> onCancel;
};

}  // namespace Kiv::Controllers
