#pragma once
#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"

namespace Kiv::UI {

/// The model of a hero or an NPC hero, not yet built.
inline Ref<GameCharacter> NewFigure(const Ref<DAOHero>& member, Node& place) {
  if (auto npc = member.to<DAONPC>()) return NpcConstructer::NewNpcConstructer(npc, &place);
  return HeroConstructer::NewHeroConstructer(member, &place);
}

inline std::string MemberIdOf(const Ref<GameCharacter>& figure) {
  auto npc = figure.to<NpcConstructer>();
  return npc ? npc->npc->id : figure.as<HeroConstructer>()->hero->id;
}

}  // namespace Kiv::UI
