// Makes the models and pictures of the demo world: art FOLDER
#include <exception>
#include <iostream>

#include "world.h"

int main(int count, char** arguments) {
  if (count != 2) {
    std::cerr << "usage: art FOLDER\n";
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
    art::addWidgets(content);
    art::addSettingSigns(content);
    art::addEffects(content);
    art::addSounds(content);
    art::addStages(content);
    art::addOpening(content);
    art::addArena(content);
    art::addActs(content);
    art::addSocial(content);
    art::addFields(content);
    art::addIslands(content);
    content.write(arguments[1]);
  } catch (const std::exception& failure) {
    std::cerr << "art: " << failure.what() << '\n';
    return 1;
  }
}
