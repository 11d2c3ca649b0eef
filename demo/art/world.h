// What the demo world is made of: lists of everything by the addresses under which the game asks for it.
#pragma once
#include "content.h"

namespace art {

void addHeroes(Content& content);
void addCreatures(Content& content);
void addClans(Content& content);
void addBuildings(Content& content);
void addIcons(Content& content);
void addShops(Content& content);
void addFaces(Content& content);
/// The theme says in which colours.
void addBoxes(Content& content, const std::string& themeFile);
void addWidgets(Content& content);
void addSettingSigns(Content& content);
void addEffects(Content& content);
void addSounds(Content& content);
void addStages(Content& content);
void addFirstPicture(Content& content);
void addOpening(Content& content);
void addArena(Content& content);
void addActs(Content& content);
void addSocial(Content& content);
void addFields(Content& content);
void addIslands(Content& content);
void addSea(Content& content);
void addPlaces(Content& content);

}  // namespace art
