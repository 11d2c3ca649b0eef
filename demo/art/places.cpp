// Where a clan and the climbers of the tower meet: what lies behind their screens.
#include <random>

#include "building.h"
#include "scenery.h"
#include "thing.h"
#include "world.h"

namespace art {
namespace {

constexpr float middle = Scenery::middle;

/// The clan's houses look over the doors that lead into them.
std::string village() {
  Scenery picture;
  picture.sky(noon, {1010, 800}, 560);
  for (vec2 top : {vec2(150, 690), vec2(1050, 700)}) picture.hill(top, 500, 0x86c96a);
  picture.hill({middle, 720}, 700, 0x9ad46f);
  picture.clay(whole(building("tavern", 2)), {middle - 184, 668}, vec2(172), 20);
  picture.clay(whole(building("store", 2)), {middle + 184, 668}, vec2(172), -20);
  picture.clay(whole(building("guild", 2)), {middle, 660}, vec2(270), 0);
  picture.lawn(520);
  for (float side : {80.f, 1120.f}) picture.clay(whole(tree(0)), {side, 430}, vec2(300), side);
  return picture.png();
}

/// Columns around a crystal that remembers.
std::string temple() {
  Scenery picture;
  picture.sky(noon, {180, 800}, 500);
  for (vec2 top : {vec2(160, 640), vec2(1040, 660)}) picture.hill(top, 460, 0x86c96a);
  picture.lawn(600);
  picture.clay(whole(building("altar", 2)), {middle, 445}, vec2(600, 540), 0);
  picture.clay(thing("crystal", hex(0xa8e4f5)), {middle, 560}, vec2(270), 24);
  for (float side : {150.f, 1050.f}) picture.clay(whole(tree(0)), {side, 470}, vec2(290), side);
  return picture.png();
}

/// A clearing in the woods, with room for a boss.
std::string clearing() {
  Scenery picture;
  picture.sky(noon, {860, 890}, 600);
  for (vec2 top : {vec2(200, 780), vec2(960, 800)}) picture.hill(top, 520, 0x7cbf78);
  std::minstd_rand chance(7);
  for (int row = 0; row < 2; ++row)
    for (float x = 30.f - 40 * float(row); x < Scenery::side + 60; x += 96)
      picture.clay(whole(tree(1)), {x, 640 - 34 * float(row)}, vec2(200 + float(chance() % 60)), x);
  picture.lawn(680);
  for (float side : {60.f, 1140.f}) picture.clay(whole(tree(1)), {side, 430}, vec2(330), side);
  return picture.png();
}

/// So high that the clouds lie below, and the sea below them.
std::string heights() {
  Scenery picture;
  picture.sky(noon, {1080, 830}, 560);
  picture.sea(560, 0);
  for (vec3 at :
       {vec3(70, 500, 1.6f), vec3(1130, 480, 1.8f), vec3(600, 455, 2.2f), vec3(270, 390, 2.8f),
        vec3(930, 370, 3), vec3(40, 270, 3.4f), vec3(600, 240, 3.8f), vec3(1170, 250, 3.6f),
        vec3(300, 90, 4.4f), vec3(900, 70, 4.6f)})
    picture.cloud(vec2(at), at.z);
  return picture.png();
}

/// Of a dungeon that is open today, behind what it holds.
std::string entrance() {
  Picture picture(400, 392);
  picture.box({0, 100}, {400, 392}, 0, solid(noon.high), solid(noon.low));
  picture.disc({90, -120}, 300, solid(0x86c96a), solid(0x6fb368));
  picture.disc({330, -150}, 310, solid(0x9ad46f), solid(0x6fb368));
  picture.clay(whole(building("mine", 1)), seen(0, 8), {10, 36}, {390, 380}, 2);
  return picture.png();
}

}  // namespace

void addPlaces(Content& content) {
  content.add("Background/village", "sprite", ".png", village);
  content.add("Background/temple", "sprite", ".png", temple);
  content.add("Background/clearing", "sprite", ".png", clearing);
  content.add("Background/heights", "sprite", ".png", heights);
  content.add("Background/entrance", "sprite", ".png", entrance);
}

}  // namespace art
