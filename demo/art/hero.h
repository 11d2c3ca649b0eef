// People in parts that fit one skeleton: face, hair, clothes, armour, and what they carry.
#pragma once
#include <array>

#include "model.h"

namespace art {

/// Numbers of the bones that all people share.
enum HeroBone {
  Root,
  Hips,
  Chest,
  Head,
  ArmL,
  ForearmL,
  HandL,
  HoldL,
  ArmR,
  ForearmR,
  HandR,
  HoldR,
  LegL,
  ShinL,
  FootL,
  LegR,
  ShinR,
  FootR,
  HeroBones
};

/// What the colours of a person's palette are for.
enum Tone {
  Skin,
  Lips,
  Brows,
  Hair,
  Shirt,
  Trim,
  Trousers,
  Leather,
  Metal,
  Gold,
  Cloth,
  Gem,
  White,
  Dark,
  Iris,
  Wood,
  Tones
};

/// The colours that the parts are made in.
const Palette& heroColors();
struct ToneChange {
  Tone tone;
  uint32_t color;
};
Palette changed(std::initializer_list<ToneChange> changes, Palette palette = heroColors());
/// The same part in other colours.
Part recolored(Part part, const Palette& colors);

std::vector<Bone> heroBones();
std::vector<Clip> heroClips();

constexpr vec3 headAt{0, 1.2f, 0};

inline vec3 tone(Tone tone) { return heroColors()[size_t(tone)]; }
/// The joint on this side, given the left one.
inline int sided(int left, float side) { return side < 0 ? left : left + (ArmR - ArmL); }
inline int legSided(int left, float side) { return side < 0 ? left : left + (LegR - LegL); }

constexpr int faces = 4, hairs = 5;
inline constexpr std::array<uint32_t, 4> skins = {0xffd2ac, 0xf0b98c, 0xc98a5e, 0x8f5d41};
inline constexpr std::array<uint32_t, 6> hairColors = {
    0x9a5a32, 0x4a3630, 0xe0ae55, 0xc9553a, 0xdcdde6, 0x5c7fb8};
inline constexpr std::array<uint32_t, 5> eyeColors = {0x7a4a22, 0x4f8fc9, 0x5f9c54, 0x8a62b0, 0xc98a2e};
Part heroFace(int style);
Part heroEyes(int style);
Part heroHair(int style, bool woman);
/// Shoulders for a portrait, which else would end at the neck.
Part heroBust();
Part heroBody(bool woman);
Part heroHands();
Part heroLegs(bool woman);

enum class Style { Plate, Leather, Robe };
Part helmet(Style style);
Part armour(Style style);
Part gauntlets(Style style);
Part boots(Style style);

enum class Weapon { Sword, Dagger, Wand, Shield, Lance, Fist, Bow, Gun, Element };
/// Held at its origin; `rank` from 0 up makes it richer.
Part weapon(Weapon kind, int rank);

/// What the heroes of one weapon wear: colours and headgear of their own tell them apart from afar.
struct Gear {
  int job;
  const char* name;
  Style style;
  Weapon weapon;
  Palette worn, fine;
};
const std::vector<Gear>& gear();
/// Leaves the hair in sight.
Part headgear(Weapon kind);
/// Armour with the shirt below it, in the same colours: alone it looks like a bag.
Part suit(Style style, bool woman);

/// What heroes may wear over their equipment, for the looks alone.
struct Outfit {
  int number;
  const char* skin;
  Style style;
  Palette colors;
};
std::vector<Outfit> outfits();

struct Person {
  std::string name;
  bool woman = false;
  int face = 0;
  int hair = 0;
  Style style = Style::Leather;
  bool hat = false;
  Palette colors = heroColors();
};

/// Lance, Gifre, Dooki and Tikki.
std::vector<Person> companions();
/// A whole person with empty hands.
Model personOf(const Person& person);

}  // namespace art
