// What is seen first, and while the game loads: three friends before the home island.
#include "building.h"
#include "hero.h"
#include "monster.h"
#include "scenery.h"
#include "world.h"

namespace art {
namespace {

Surface cheering(const Model& model, float time) {
  auto isCheer = [](const Clip& clip) { return clip.name == "cheer"; };
  // The model must have a clip called cheer, for the search result is dereferenced at once.
  return posed(model, std::find_if(model.clips.begin(), model.clips.end(), isCheer)->sample(time));
}

std::string friends() {
  constexpr float horizon = 665, middle = Scenery::middle;
  Scenery picture;
  picture.sky(day, {170, 850}, horizon);
  picture.sea(horizon);
  picture.island(412);
  picture.lawn(425);
  for (float side : {60.f, 1140.f}) picture.clay(whole(tree(0)), {side, 330}, vec2(250), side);
  // A copy, so the changed face stays within this picture. At least four companions are needed, as
  // the last index used is 3.
  std::vector<Person> people = companions();
  people[0].face = 1;  // laughs
  // Each friend is caught at another moment of the cheer, so that the poses differ.
  picture.stand(cheering(monster("pip", pipLook()), 0.36f), {middle - 165, 384}, 200, 20);
  picture.stand(cheering(personOf(people[3]), 0.42f), {middle + 112, 398}, 226, -10);
  picture.stand(cheering(personOf(people[0]), 0.5f), {middle + 200, 384}, 232, -22);
  return picture.png();
}

}  // namespace

void addFirstPicture(Content& content) {
  content.add("Background/login", "sprite", ".png", friends);
  // Both addresses share one picture, so it is described once.
  content.alias("Background/loading", "Background/login");
}

}  // namespace art
