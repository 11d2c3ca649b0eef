// Armour over the clothes, and weapons.
#include "hero.h"

namespace art {
namespace {

// The parts below are painted in tones, not fixed colours, and pass through here with the hero's
// palette. That lets one shape be dressed in the colours of different sets.
Part gearOf(std::string name, const std::vector<Clay>& pieces) {
  return partOf(std::move(name), pieces, &heroColors());
}

}  // namespace

const std::vector<Gear>& gear() {
  // Built at the first call and then shared. The leading number is not a position: 5 and 7 are
  // left out, so the entry at index 4 has number 6. The two palettes of a row list just some
  // tones; the sword's second one, for example, does not mention Gold.
  static const std::vector<Gear> all = {
      {1, "sword", Style::Plate, Weapon::Sword,
       changed({{Shirt, 0xc05a4a}, {Cloth, 0xc8574a}, {Metal, 0xc4b8ac}, {Gold, 0xa9825a}, {Gem, 0xe9a04e}}),
       changed({{Shirt, 0xc23a34}, {Cloth, 0xe0453a}, {Metal, 0xe6e2de}, {Gem, 0xffb13c}})},
      {2, "dagger", Style::Leather, Weapon::Dagger,
       changed({{Shirt, 0xd0905a}, {Cloth, 0xd98a4a}, {Leather, 0x6a6480}, {Wood, 0x4a4664}}),
       changed(
           {{Shirt, 0xf0a04e}, {Cloth, 0xf0883a}, {Leather, 0x4a4f7c}, {Wood, 0x34385c}, {Trim, 0xf7cb57}})},
      {3, "wand", Style::Robe, Weapon::Wand,
       changed({{Shirt, 0x8a70a4}, {Cloth, 0x9a78b8}, {Gold, 0xc8a878}, {Gem, 0x9ac0b0}}),
       changed({{Shirt, 0x5a48a8}, {Cloth, 0x7250c8}, {Gold, 0xf4d878}, {Gem, 0x7fe0f0}})},
      {4, "shield", Style::Plate, Weapon::Shield,
       changed({{Shirt, 0x5a80b4}, {Cloth, 0x4a76b8}, {Metal, 0xaab4c0}, {Gold, 0xa9825a}, {Gem, 0x8fc0e0}}),
       changed({{Shirt, 0x3463b8}, {Cloth, 0x3f74d8}, {Metal, 0xd2deec}, {Gem, 0x62cdf0}})},
      {6, "bow", Style::Leather, Weapon::Bow,
       changed({{Shirt, 0x7a9c5a}, {Cloth, 0x6f9c4c}, {Leather, 0x8a6a44}, {Wood, 0x6a4c30}}),
       changed(
           {{Shirt, 0x5aa04a}, {Cloth, 0x3f8f4a}, {Leather, 0xa8703a}, {Wood, 0x7a4c28}, {Trim, 0xfff1c9}})},
      {8, "orb", Style::Robe, Weapon::Element,
       changed({{Shirt, 0xe8d8b8}, {Cloth, 0xe0b458}, {Gold, 0xb07a4a}, {Gem, 0x9ac0d0}}),
       changed({{Shirt, 0xfff1d8}, {Cloth, 0xffc93c}, {Gold, 0xe8743a}, {Gem, 0x62cdf0}})}};
  return all;
}

Part helmet(Style style) {
  std::vector<Clay> pieces;
  // Three separate clays, so that cuts in the shell leave rim and detail whole. They are copied
  // into pieces at the end of each branch, and a change made after that would be lost.
  Clay shell(0.045f), rim(0.04f), detail(0.035f);
  if (style == Style::Plate) {
    shell.ball(headAt + vec3(0, 0.06f, -0.025f), {0.325f, 0.31f, 0.31f}).painted(tone(Metal)).on(Head);
    // The ball opens the face and the block trims the lower edge. The block reaches up to 0.16
    // under headAt, while the shell would go down to 0.25 under it.
    shell.ball(headAt + vec3(0, -0.13f, 0.27f), {0.25f, 0.24f, 0.28f}).on(Head).cutting().melting(0.02f);
    shell.block(headAt + vec3(0, -0.36f, 0), {0.5f, 0.2f, 0.5f}, 0).on(Head).cutting().melting(0.02f);
    detail.limb(headAt + vec3(0, 0.33f, 0.2f), headAt + vec3(0, 0.42f, -0.1f), 0.04f, 0.07f)
        .painted(tone(Cloth))
        .on(Head);
    // Starts where the limb above ends and with the same thickness of 0.07, so the plume runs on
    // without a step.
    detail.limb(headAt + vec3(0, 0.42f, -0.1f), headAt + vec3(0, 0.18f, -0.42f), 0.07f, 0.03f)
        .painted(tone(Cloth))
        .on(Head);
    rim.ball(headAt + vec3(0, 0.19f, 0.282f), 0.04f).painted(tone(Gem)).on(Head);
    pieces = {shell, detail, rim};
  } else if (style == Style::Leather) {
    shell.ball(headAt + vec3(0, 0.075f, -0.03f), {0.33f, 0.3f, 0.325f}).painted(tone(Leather)).on(Head);
    shell.block(headAt + vec3(0, -0.16f, 0), {0.5f, 0.22f, 0.5f}, 0)
        .on(Head)
        .cutting()
        .melting(0.02f)
        .turnedBy(turned(-10, 0, 0));
    // Hides the cut edge of the cap: the block ends at -0.16 + 0.22 = 0.06, and the ring covers
    // about 0.04 to 0.11. Both tilt by -10 degrees and must keep the same angle to stay together.
    rim.ring(headAt + vec3(0, 0.075f, -0.02f), 0.327f, 0.035f)
        .painted(tone(Trim))
        .on(Head)
        .turnedBy(turned(-10, 0, 0));
    detail.limb(headAt + vec3(0.26f, 0.1f, 0.05f), headAt + vec3(0.38f, 0.4f, -0.12f), 0.03f, 0.035f)
        .painted(tone(Shirt))
        .on(Head);
    pieces = {shell, rim, detail};
  } else {
    shell.limb(headAt + vec3(0, 0.2f, -0.03f), headAt + vec3(0, 0.44f, -0.08f), 0.235f, 0.11f)
        .painted(tone(Cloth))
        .on(Head);
    // Takes over the end point and the thickness of 0.11 from the limb below, so the tip bends
    // without a gap.
    shell.limb(headAt + vec3(0, 0.44f, -0.08f), headAt + vec3(0.1f, 0.6f, -0.2f), 0.11f, 0.03f)
        .painted(tone(Cloth))
        .on(Head)
        .melting(0.03f);
    shell.disc(headAt + vec3(0, 0.145f, -0.02f), 0.43f, 0.03f, 0.028f)
        .painted(tone(Cloth))
        .on(Head)
        .turnedBy(turned(-7, 0, 0))
        .melting(0.05f);
    rim.ring(headAt + vec3(0, 0.21f, -0.03f), 0.23f, 0.035f)
        .painted(tone(Gold))
        .on(Head)
        .turnedBy(turned(-7, 0, 0));
    detail.ball(headAt + vec3(0, 0.235f, 0.225f), 0.045f).painted(tone(Gem)).on(Head);
    pieces = {shell, rim, detail};
  }
  return gearOf("helmet", pieces);
}

// Chooses by weapon where helmet() chooses by style. Both name their part helmet.
Part headgear(Weapon kind) {
  std::vector<Clay> pieces;
  // Returns a reference into the vector, which the next call may move elsewhere. Finish each clay
  // before asking for another piece, and band() asks for one too.
  auto piece = [&](float cell) -> Clay& { return pieces.emplace_back(cell); };
  // Positions are relative to headAt, and the limb is bound to the head.
  auto limb = [&](Clay& clay, vec3 from, vec3 to, float thick, float thin, Tone paint) {
    clay.limb(headAt + from, headAt + to, thick, thin).painted(tone(paint)).on(Head).melting(0.03f);
  };
  auto band = [&](float height, Tone paint, float thick = 0.034f) {
    piece(0.035f)
        .ring(headAt + vec3(0, height, -0.03f), 0.3f, thick)
        .painted(tone(paint))
        .on(Head)
        .turnedBy(turned(-10, 0, 0));
  };

  switch (kind) {
    case Weapon::Sword:  // wings
      band(0.11f, Metal);
      piece(0.03f).ball(headAt + vec3(0, 0.165f, 0.285f), 0.05f).painted(tone(Gem)).on(Head);
      for (float side : {-1.f, 1.f}) {
        Clay& wing = piece(0.025f);
        // Three feathers fan out from one root. The side flips x alone, so the wings mirror each
        // other.
        for (vec3 tip : {vec3(0.36f, 0.33f, -0.14f), vec3(0.385f, 0.25f, -0.2f), vec3(0.38f, 0.16f, -0.23f)})
          limb(wing, {side * 0.31f, 0.1f, 0.02f}, {side * tip.x, tip.y, tip.z}, 0.04f, 0.028f, Trim);
      }
      break;
    case Weapon::Shield:  // a crest
      band(0.11f, Metal, 0.045f);
      piece(0.035f)
          .ball(headAt + vec3(0, 0.22f, -0.1f), {0.07f, 0.235f, 0.35f})
          .painted(tone(Cloth))
          .on(Head);
      for (float side : {-1.f, 1.f})
        limb(
            piece(0.03f), {side * 0.3f, 0.06f, 0.03f}, {side * 0.265f, -0.13f, 0.08f}, 0.045f, 0.035f, Metal);
      break;
    case Weapon::Dagger: {  // a cloth around the brow, and the hood on the shoulders
      band(0.11f, Cloth, 0.03f);
      Clay& ends = piece(0.03f);
      limb(ends, {0.04f, 0.06f, -0.33f}, {0.16f, -0.12f, -0.46f}, 0.035f, 0.045f, Cloth);
      limb(ends, {0.02f, 0.06f, -0.33f}, {-0.04f, -0.16f, -0.44f}, 0.035f, 0.045f, Cloth);
      // Placed in body coordinates and bound to the chest, unlike the cloth above, so it stays on
      // the shoulders when the head turns.
      Clay& hood = piece(0.035f);
      hood.ring({0, 0.92f, -0.02f}, 0.14f, 0.055f)
          .painted(tone(Leather))
          .on(Chest)
          .turnedBy(turned(10, 0, 0));
      hood.ball({0, 0.86f, -0.17f}, {0.13f, 0.1f, 0.08f}).painted(tone(Leather)).on(Chest).melting(0.05f);
      break;
    }
    case Weapon::Bow: {  // a hunter's cap
      Clay& cap = piece(0.04f);
      cap.ball(headAt + vec3(0, 0.17f, -0.05f), {0.345f, 0.275f, 0.36f}).painted(tone(Cloth)).on(Head);
      limb(cap, {0, 0.16f, 0.2f}, {0, 0.12f, 0.43f}, 0.12f, 0.03f, Cloth);
      limb(cap, {0, 0.28f, -0.16f}, {0, 0.42f, -0.5f}, 0.16f, 0.03f, Cloth);
      // Cuts dome, peak and tail flat together. The cut reaches up to -0.19 + 0.3 = 0.11, and the
      // band at 0.13 with its thickness of 0.034 covers the edge.
      cap.block(headAt + vec3(0, -0.19f, 0), {0.6f, 0.3f, 0.6f}, 0)
          .on(Head)
          .cutting()
          .melting(0.02f)
          .turnedBy(turned(-6, 0, 0));
      band(0.13f, Leather);
      limb(piece(0.03f), {0.31f, 0.14f, 0.06f}, {0.38f, 0.4f, -0.14f}, 0.028f, 0.036f, Trim);
      break;
    }
    case Weapon::Wand: {  // a tall hat with a wide brim
      Clay& hat = piece(0.045f);
      limb(hat, {0, 0.2f, -0.04f}, {0, 0.36f, -0.07f}, 0.3f, 0.275f, Cloth);
      limb(hat, {0, 0.4f, -0.06f}, {0.02f, 0.56f, -0.12f}, 0.2f, 0.1f, Cloth);
      limb(hat, {0.02f, 0.56f, -0.12f}, {0.14f, 0.64f, -0.24f}, 0.09f, 0.03f, Cloth);
      hat.disc(headAt + vec3(0, 0.15f, -0.03f), 0.47f, 0.03f, 0.028f)
          .painted(tone(Cloth))
          .on(Head)
          .turnedBy(turned(-8, 0, 0))
          .melting(0.05f);
      // Takes away the lower half of the round crown, which would otherwise reach down to about
      // -0.1 and into the face. The cut ends at 0.11, under the brim at 0.15, and shares its tilt
      // of -8 degrees so that it does not slice into it.
      hat.block(headAt + vec3(0, -0.19f, 0), {0.6f, 0.3f, 0.6f}, 0)
          .on(Head)
          .cutting()
          .melting(0.02f)
          .turnedBy(turned(-8, 0, 0));
      band(0.2f, Gold);
      piece(0.03f).ball(headAt + vec3(0, 0.26f, 0.285f), 0.05f).painted(tone(Gem)).on(Head);
      break;
    }
    // Serves every weapon without a case of its own, such as Element, Lance, Fist and Gun.
    default: {  // a soft cap
      Clay& cap = piece(0.045f);
      cap.ball(headAt + vec3(0.03f, 0.27f, -0.06f), {0.4f, 0.17f, 0.38f})
          .painted(tone(Cloth))
          .on(Head)
          .turnedBy(turned(-8, 0, -8));
      band(0.14f, Gold);
      piece(0.03f).ball(headAt + vec3(0, 0.46f, -0.06f), 0.06f).painted(tone(Gem)).on(Head);
    }
  }
  return gearOf("helmet", pieces);
}

// Joins armour and body into one part, which keeps the name armour.
Part suit(Style style, bool woman) {
  Part all = armour(style);
  all.surface.add(heroBody(woman).surface);
  return all;
}

Part armour(Style style) {
  std::vector<Clay> pieces;
  Clay chest(0.038f), detail(0.028f);
  if (style == Style::Plate) {
    chest.limb({0, 0.84f, 0.005f}, {0, 0.68f, 0.005f}, 0.14f, 0.148f).painted(tone(Metal)).on(Chest);
    // Gives the breastplate a straight lower edge at 0.6; uncut, its round end would hang down to
    // about 0.53.
    chest.block({0, 0.5f, 0}, {0.3f, 0.1f, 0.3f}, 0).on(Chest).cutting().melting(0.02f);
    detail.ball({0, 0.78f, 0.15f}, {0.045f, 0.055f, 0.02f}).painted(tone(Gem)).on(Chest);
    for (float side : {-1.f, 1.f}) {
      // New clays for each side, bound to the arm on that side so that they move with it. Only x
      // and the turn about z change sign.
      Clay shoulder(0.036f), edge(0.028f);
      shoulder.ball({side * 0.175f, 0.885f, 0}, {0.1f, 0.085f, 0.1f})
          .painted(tone(Metal))
          .on(sided(ArmL, side))
          .turnedBy(turned(0, 0, -side * 30));
      edge.ring({side * 0.2f, 0.85f, 0}, 0.088f, 0.018f)
          .painted(tone(Gold))
          .on(sided(ArmL, side))
          .turnedBy(turned(0, 0, side * 48));
      pieces.insert(pieces.end(), {shoulder, edge});
    }
  } else if (style == Style::Leather) {
    chest.limb({0, 0.83f, 0}, {0, 0.67f, 0.003f}, 0.134f, 0.145f).painted(tone(Leather)).on(Chest);
    chest.block({0, 0.5f, 0}, {0.3f, 0.09f, 0.3f}, 0).on(Chest).cutting().melting(0.02f);
    // A narrow slit at the front, 0.05 to either side of the middle, which opens the collar.
    chest.block({0, 0.9f, 0.2f}, {0.05f, 0.16f, 0.2f}, 0.02f).on(Chest).cutting().melting(0.02f);
    detail.limb({-0.12f, 0.9f, 0.09f}, {0.125f, 0.63f, 0.105f}, 0.024f, 0.024f).painted(tone(Wood)).on(Chest);
  } else {
    chest.limb({0, 0.85f, 0}, {0, 0.62f, 0}, 0.13f, 0.148f).painted(tone(Cloth)).on(Chest);
    // The skirt hangs on the hips while the upper part follows the chest. The gap between their
    // ends, 0.62 and 0.5, is closed by the round ends and the melting, and the belt at 0.58 lies
    // over the seam.
    chest.limb({0, 0.5f, 0}, {0, 0.27f, 0}, 0.205f, 0.24f).painted(tone(Cloth)).on(Hips).melting(0.04f);
    // Cuts the hem flat at 0.18, as the round end of the skirt would reach down to 0.03.
    chest.block({0, 0.03f, 0}, {0.5f, 0.15f, 0.5f}, 0).on(Hips).cutting().melting(0.03f);
    for (float side : {-1.f, 1.f})
      chest.limb({side * 0.14f, 0.86f, 0}, {side * 0.27f, 0.7f, 0}, 0.085f, 0.1f)
          .painted(tone(Cloth))
          .on(sided(ArmL, side))
          .melting(0.04f);
    detail.ring({0, 0.58f, 0}, 0.168f, 0.034f).painted(tone(Gold)).on(Hips);
    // Must be set before the clay is copied into pieces below.
    chest.bendWidth = 0.12f;
  }
  pieces.insert(pieces.end(), {chest, detail});
  return gearOf("armour", pieces);
}

Part gauntlets(Style style) {
  std::vector<Clay> pieces;
  vec3 paint = style == Style::Plate ? tone(Metal) : style == Style::Leather ? tone(Leather) : tone(Trim);
  for (float side : {-1.f, 1.f}) {
    Clay sleeve(0.032f), edge(0.026f);
    sleeve.limb({side * 0.268f, 0.708f, 0.004f}, {side * 0.318f, 0.625f, 0.009f}, 0.064f, 0.054f)
        .painted(paint)
        .on(sided(ForearmL, side));
    // The turn of 32 degrees sets the ring square to the forearm: the sleeve runs 0.05 outwards
    // while it drops 0.083, which is about 31 degrees from upright. Whoever moves the sleeve has
    // to adjust it.
    edge.ring({side * 0.262f, 0.716f, 0.003f}, 0.058f, 0.02f)
        .painted(tone(style == Style::Leather ? Wood : Gold))
        .on(sided(ForearmL, side))
        .turnedBy(turned(0, 0, side * 32));
    pieces.insert(pieces.end(), {sleeve, edge});
  }
  return gearOf("gauntlets", pieces);
}

Part boots(Style style) {
  std::vector<Clay> pieces;
  vec3 paint = style == Style::Plate ? tone(Metal) : style == Style::Leather ? tone(Wood) : tone(Cloth);
  for (float side : {-1.f, 1.f}) {
    // Legs have their own lookup of sides; the arms use sided().
    int shin = legSided(ShinL, side), foot = legSided(FootL, side);
    Clay boot(0.04f), knee(0.034f);
    boot.limb({side * 0.1f, 0.21f, 0.002f}, {side * 0.1f, 0.09f, 0}, 0.084f, 0.08f).painted(paint).on(shin);
    // The toe follows the foot and the shaft the shin, yet both are one clay and melt together, so
    // the ankle has no seam.
    boot.ball({side * 0.105f, 0.066f, 0.045f}, {0.09f, 0.078f, 0.134f})
        .painted(paint)
        .on(foot)
        .melting(0.05f);
    // Makes the sole flat at height 0. The round toe reaches down to 0.066 - 0.078 = -0.012 and
    // would dip into the ground.
    boot.block({side * 0.1f, -0.1f, 0}, {0.3f, 0.1f, 0.4f}, 0).on(foot).cutting().melting(0.015f);
    knee.ball({side * 0.1f, 0.24f, 0.072f}, {0.045f, 0.05f, 0.026f})
        .painted(tone(style == Style::Leather ? Trim : Gold))
        .on(shin);
    pieces.insert(pieces.end(), {boot, knee});
  }
  return gearOf("boots", pieces);
}

// Weapons point forward (z) from the hand.
Part weapon(Weapon kind, int rank) {
  std::vector<Clay> pieces;
  // Each rank adds 12 percent of size: 1, 1.12 and 1.24 for ranks 0, 1 and 2.
  float rich = 1 + 0.12f * float(rank);
  // Rank 0 has a metal edge and wooden fittings, rank 1 gets golden fittings, and from rank 2 on
  // the edge takes the tone of the gem.
  vec3 edge = rank > 1 ? tone(Gem) : tone(Metal), fine = rank > 0 ? tone(Gold) : tone(Wood);
  // As in headgear(), a reference from here may be invalid after the next call, so each clay is
  // finished first.
  auto piece = [&](float cell) -> Clay& { return pieces.emplace_back(cell); };
  // Grips do not grow with the rank, for the hand stays the same size.
  auto grip = [&](float from, float to) {
    piece(0.025f).limb({0, 0, from}, {0, 0, to}, 0.022f, 0.022f).painted(tone(Wood));
  };

  switch (kind) {
    case Weapon::Sword: {
      grip(-0.08f, 0.1f);
      Clay& blade = piece(0.022f);
      // The blade begins at 0.09 * rich, so at 0.09 for rank 0 and at about 0.11 for rank 2. The
      // guard stays at 0.1 and hides the joint in both cases.
      blade.block({0, 0, 0.33f * rich}, {0.05f * rich, 0.02f, 0.24f * rich}, 0.012f).painted(edge);
      // Centred just before the end of the block, where it is widest, so the blade narrows
      // smoothly to its point at 0.72 * rich.
      blade.ball({0, 0, 0.56f * rich}, {0.05f * rich, 0.02f, 0.16f * rich}).painted(edge);
      piece(0.025f).limb({-0.09f * rich, 0, 0.1f}, {0.09f * rich, 0, 0.1f}, 0.024f, 0.024f).painted(fine);
      piece(0.025f).ball({0, 0, -0.095f}, 0.033f).painted(fine);
      break;
    }
    case Weapon::Dagger:
      grip(-0.06f, 0.07f);
      piece(0.025f).ball({0, 0, 0.22f * rich}, {0.045f * rich, 0.024f, 0.17f * rich}).painted(edge);
      piece(0.022f).limb({-0.055f, 0, 0.075f}, {0.055f, 0, 0.075f}, 0.02f, 0.02f).painted(fine);
      break;
    case Weapon::Wand:
      piece(0.03f).limb({0, 0, -0.32f}, {0, 0, 0.42f}, 0.02f, 0.026f).painted(tone(Wood));
      piece(0.03f).ring({0, 0, 0.52f}, 0.08f * rich, 0.02f).painted(fine).turnedBy(turned(0, 0, 0));
      piece(0.03f).ball({0, 0, 0.52f}, 0.055f * rich).painted(tone(Gem));
      break;
    case Weapon::Lance:
      piece(0.026f).limb({0, 0, -0.3f}, {0, 0, 0.56f * rich}, 0.024f, 0.024f).painted(tone(Wood));
      piece(0.026f).limb({0, 0, 0.1f}, {0, 0, 0.17f}, 0.05f * rich, 0.034f).painted(fine);
      // Begins at 0.49 * rich, before the shaft ends at 0.56 * rich, so the two overlap at any
      // rank.
      piece(0.022f).ball({0, 0, 0.64f * rich}, {0.05f * rich, 0.02f, 0.15f * rich}).painted(edge);
      break;
    case Weapon::Shield: {
      Clay& plate = piece(0.036f);
      // Discs lie flat, so a quarter turn about z stands the shield up with its face to the side.
      // Plate and rim need the same turn; the boss sits farther out at x -0.08.
      plate.disc({-0.05f, 0, 0.06f}, 0.23f * rich, 0.028f, 0.026f)
          .painted(rank ? tone(Metal) : tone(Cloth))
          .turnedBy(turned(0, 0, 90));
      piece(0.034f).ring({-0.05f, 0, 0.06f}, 0.23f * rich, 0.028f).painted(fine).turnedBy(turned(0, 0, 90));
      piece(0.03f).ball({-0.08f, 0, 0.06f}, {0.03f, 0.065f, 0.065f}).painted(tone(Gold));
      break;
    }
    case Weapon::Fist:
      piece(0.03f)
          .ball({0, 0.01f, 0}, {0.09f * rich, 0.085f * rich, 0.1f * rich})
          .painted(rank ? tone(Metal) : tone(Leather));
      for (float x : {-0.045f, 0.f, 0.045f})
        piece(0.02f).limb({x, 0.03f, 0.08f}, {x, 0.03f, 0.16f * rich}, 0.022f, 0.006f).painted(edge);
      break;
    case Weapon::Bow: {
      Clay& arc = piece(0.026f);
      // Eight limbs join nine points, each starting where the last one ended. The bow thins from
      // 0.024 in the middle to 0.012 at its tips, which for rank 0 lie at y 0.38 and -0.38 and z
      // 0.05 - 0.011 * 16, about -0.126. The string at z -0.12 is placed to meet them, so a
      // changed curve needs a changed string.
      for (int i = -4; i < 4; ++i) {
        auto at = [&](int step) {
          return vec3(0, 0.095f * float(step) * rich, 0.05f - 0.011f * float(step * step));
        };
        arc.limb(at(i), at(i + 1), 0.024f - 0.003f * float(std::abs(i)),
                 0.024f - 0.003f * float(std::abs(i + 1)))
            .painted(tone(Wood));
      }
      piece(0.03f)
          .limb({0, -0.37f * rich, -0.12f}, {0, 0.37f * rich, -0.12f}, 0.006f, 0.006f)
          .painted(tone(Trim));
      piece(0.025f).limb({0, -0.045f, 0.05f}, {0, 0.045f, 0.05f}, 0.032f, 0.032f).painted(fine);
      break;
    }
    case Weapon::Gun:
      piece(0.03f).limb({0, -0.02f, -0.04f}, {0, 0.05f, 0.02f}, 0.032f, 0.036f).painted(tone(Wood));
      piece(0.03f).limb({0, 0.07f, 0}, {0, 0.08f, 0.3f * rich}, 0.04f, 0.032f).painted(tone(Metal));
      // Shares the end of the barrel, 0.3 * rich, and so moves with it. The quarter turn about x
      // lets the ring go round the barrel.
      piece(0.028f).ring({0, 0.08f, 0.3f * rich}, 0.034f, 0.016f).painted(fine).turnedBy(turned(90, 0, 0));
      break;
    case Weapon::Element:
      piece(0.034f).ball({0, 0.06f, 0.1f}, 0.085f * rich).painted(tone(Gem));
      // Ring and orb grow alike, so the orb floats free within the ring: at rank 0 the gap is 0.13
      // - 0.015 - 0.085 = 0.03.
      piece(0.03f)
          .ring({0, 0.06f, 0.1f}, 0.13f * rich, 0.015f)
          .painted(tone(Gold))
          .turnedBy(turned(24, 0, 18));
      break;
  }
  return gearOf("weapon", pieces);
}

}  // namespace art
