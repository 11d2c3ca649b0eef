// Makes the models and pictures of the demo world: make_art FOLDER THEME
#include <exception>
#include <iostream>

#include "world.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "usage: make_art FOLDER THEME\n";
    return 2;
  }
  try {
    art::Content content;
    art::addHeroes(content);
    art::addCreatures(content);
    art::addClans(content);
    art::addBuildings(content);
    art::addIcons(content);
    art::addShops(content);
    art::addFaces(content);
    art::addBoxes(content, arguments[2]);
    art::addWidgets(content);
    art::addSettingSigns(content);
    art::addEffects(content);
    art::addSounds(content);
    art::addStages(content);
    art::addFirstPicture(content);
    art::addOpening(content);
    art::addArena(content);
    art::addActs(content);
    art::addSocial(content);
    art::addFields(content);
    art::addIslands(content);
    art::addSea(content);
    art::addPlaces(content);
    content.write(arguments[1]);
  } catch (const std::exception& failure) {
    std::cerr << "art: " << failure.what() << '\n';
    return 1;
  }
}
