// The signs on the buttons of the settings.
#include "picture.h"
#include "world.h"

namespace art {
namespace {

const vec4 cream = solid(0xf4e6cf), ink = solid(0x4d5f84), gold = solid(0xf4c95d), red = solid(0xe0604f);

void gift(Picture& picture) {
  picture.disc({24, 50}, 9, gold, gold);
  picture.disc({40, 50}, 9, gold, gold);
  picture.box({10, 6}, {54, 38}, 4, red, solid(0xb8483c));
  picture.box({6, 34}, {58, 47}, 4, solid(0xf0816f), red);
  picture.box({27, 6}, {37, 47}, 1, gold, gold);
}

void talk(Picture& picture) {
  vec4 green = solid(0x86c26a);
  picture.polygon({{14, 5}, {16, 22}, {32, 20}}, green);
  picture.box({5, 17}, {59, 57}, 14, solid(0xa5db7c), green);
  for (float x : {20.f, 32.f, 44.f}) picture.disc({x, 37}, 4, cream, cream);
}

void help(Picture& picture) {
  picture.disc({32, 32}, 28, solid(0x8fd0f0), solid(0x4c9bd4));
  const vec2 hook[] = {{23, 41}, {27, 47}, {36, 47}, {41, 41}, {38, 35}, {32, 31}, {32, 26}};
  for (size_t i = 1; i < std::size(hook); ++i) picture.line(hook[i - 1], hook[i], 6, cream);
  picture.disc({32, 16}, 4, cream, cream);
}

void terms(Picture& picture) {
  picture.box({11, 5}, {53, 59}, 6, cream, solid(0xe0c392));
  for (float y : {47.f, 37.f, 27.f}) picture.line({20, y}, {44, y}, 4, ink);
  picture.line({20, 17}, {33, 17}, 4, ink);
}

void landscape(Picture& picture) {
  picture.box({5, 9}, {59, 55}, 7, solid(0x8fd0f0), solid(0x63b8ea), 4, cream);
  picture.disc({45, 42}, 6, gold, gold);
  picture.polygon({{9, 13}, {26, 38}, {46, 13}}, solid(0x5f9c54));
}

void post(Picture& picture) {
  picture.polygon({{4, 34}, {60, 57}, {44, 9}}, cream);
  picture.polygon({{22, 26}, {60, 57}, {26, 8}}, solid(0xc7a778));
}

void film(Picture& picture) {
  picture.box({4, 11}, {60, 53}, 10, solid(0xb48ad8), solid(0x8a62b0));
  picture.polygon({{25, 20}, {25, 44}, {45, 32}}, cream);
}

}  // namespace

void addSettingSigns(Content& content) {
  const std::pair<const char*, void (*)(Picture&)> signs[] = {
      {"gift", gift},         {"talk", talk}, {"help", help}, {"terms", terms},
      {"picture", landscape}, {"post", post}, {"film", film}};
  for (const auto& sign : signs)
    content.add(std::string("UI/Picture/settings_") + sign.first, "sprite", ".png", [draw = sign.second] {
      Picture picture(64, 64);
      draw(picture);
      return picture.png();
    });
}

}  // namespace art
