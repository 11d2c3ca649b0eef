#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "net/records/Heroes.h"

namespace Kiv::UI {

/// The three layers of a hero's face, as small portraits show it.
struct FaceImages {
  Ref<Image> eye, face, hair;

  void ShowHero(const DAOHero& hero) const;
  /// A face without eyes and hair of its own: the portrait is one picture.
  void ShowPortrait(const std::string& address) const;
};

/// "Face/m_face_3_0": `part` is eye, face or hair.
std::string FaceAddress(const DAOHero& hero, std::string_view part, int shape, int color);
std::string WeaponIcon(HeroJobCategory category);

}  // namespace Kiv::UI
