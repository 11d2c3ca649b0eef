#pragma once
#include "net/records/Friends.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/ChosenName.h"

// How other players show in all views of the friends.

namespace Kiv::UI {

inline void ShowAvatar(const Ref<Image>& image, const std::string& picture) {
  ShowPicture(image, "PlayerIcon/" + picture);
}

inline void ShowFace(const Ref<Image>& avatar, const Ref<Image>& frame, const DAOPlayerFace& player) {
  ShowAvatar(avatar, player.iconId());
  ShowAvatar(frame, player.borderId());
}

}  // namespace Kiv::UI
