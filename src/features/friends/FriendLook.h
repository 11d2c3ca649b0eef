#pragma once
#include "net/records/Friends.h"
#include "ui/cells/ItemFace.h"

// How other players show in all views of the friends.

namespace Kiv::UI {

inline void ShowAvatar(const Ref<Image>& image, const std::string& picture) {
  ShowPicture(image, "PlayerIcon/" + picture);
}

inline void ShowFace(const Ref<Image>& avatar, const Ref<Image>& frame, const DAOPlayerFace& player) {
  ShowAvatar(avatar, player.iconId());
  ShowAvatar(frame, player.borderId());
}

/// What a player has typed shows as it stands, tags included.
inline void ShowTyped(const Ref<Text>& label, const std::string& text) {
  label->setPlain(true);
  label->setText(text);
}

}  // namespace Kiv::UI
