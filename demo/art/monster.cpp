#include "monster.h"

#include <cmath>

namespace art {
namespace {

enum Bone_ : int { Root, Body, ArmL, ArmR, LegL, LegR, Tail, BoneCount };

std::vector<Bone> bones() {
  return {
      {"Bone_Root", -1, {0, 0, 0}},
      {"Bone_Body", Root, {0, 0.22f, 0}},
      {"Bone_Arm_left", Body, {-0.37f, 0.5f, 0.02f}},
      {"Bone_Arm_right", Body, {0.37f, 0.5f, 0.02f}},
      {"Bone_Leg_left", Root, {-0.17f, 0.2f, 0}},
      {"Bone_Leg_right", Root, {0.17f, 0.2f, 0}},
      {"Bone_Tail", Body, {0, 0.34f, -0.36f}},
      {"n_Head_point", Body, {0, 1.25f, 0}, false},
      {"n_Box_point", Body, {0, 0.5f, 0}, false},  // for fingers
      {"n_Chest_point", Body, {0, 0.5f, 0.4f}, false},
      {"n_L_Hand_point", ArmL, {-0.52f, 0.37f, 0.12f}, false},
      {"n_R_Hand_point", ArmR, {0.52f, 0.37f, 0.12f}, false},
      {"n_Tail_point", Tail, {0, 0.45f, -0.63f}, false},
      {"n_Weapon_Point", ArmR, {0.52f, 0.37f, 0.12f}, false},
      {"tag_foot_center", Root, {0, 0, 0}, false}};
}

// Arms and tail are the same for all; the rest of the shape is their own.
Clay bodyOf(const MonsterLook& look) {
  Clay body(0.055f);
  body.bendWidth = 0.12f;
  auto ball = [&](vec3 at, vec3 radii, float melt = 0.12f) {
    body.ball(at, radii).painted(look.skin).on(Body).melting(melt);
  };
  auto limb = [&](vec3 from, vec3 to, float thick, float thin, float melt = 0.1f) {
    body.limb(from, to, thick, thin).painted(look.skin).on(Body).melting(melt);
  };
  switch (look.creature) {
    case Creature::Furball:
      ball({0, 0.55f, 0}, {0.43f, 0.42f, 0.39f});
      ball({0, 0.4f, 0}, {0.46f, 0.3f, 0.42f});
      for (float side : {-1.f, 1.f})
        limb({side * 0.22f, 0.85f, 0}, {side * 0.33f, 1.02f, -0.02f}, 0.1f, 0.05f);
      break;
    case Creature::Imp:
      ball({0, 0.66f, 0}, {0.37f, 0.34f, 0.34f});
      ball({0, 0.3f, 0}, {0.27f, 0.24f, 0.24f});
      for (float side : {-1.f, 1.f})
        limb({side * 0.28f, 0.74f, -0.02f}, {side * 0.62f, 0.98f, -0.08f}, 0.1f, 0.02f, 0.06f);
      break;
    case Creature::Ember:
    case Creature::Ripple: {
      bool flame = look.creature == Creature::Ember;
      ball({0, 0.46f, 0}, {0.42f, 0.38f, 0.39f});
      limb({0, 0.62f, 0}, {0.02f, 1.02f, -0.06f}, 0.34f, 0.12f, 0.16f);
      limb({0.02f, 1.02f, -0.06f}, {flame ? 0.16f : 0.04f, 1.3f, -0.12f}, 0.13f, 0.015f, 0.06f);
      if (flame)
        for (float side : {-1.f, 1.f})
          limb({side * 0.22f, 0.72f, -0.05f}, {side * 0.42f, 1.06f, -0.12f}, 0.13f, 0.015f, 0.08f);
      break;
    }
    case Creature::Bramble:
      limb({0, 0.46f, 0}, {0, 0.84f, 0}, 0.38f, 0.35f);
      for (float side : {-1.f, 1.f})
        limb({side * 0.2f, 1, 0}, {side * 0.36f, 1.24f, -0.04f}, 0.07f, 0.035f, 0.05f);
      break;
  }
  for (float side : {-1.f, 1.f})
    body.limb({side * 0.36f, 0.5f, 0.04f}, {side * 0.52f, 0.37f, 0.12f}, 0.095f, 0.085f)
        .painted(look.skin)
        .on(side < 0 ? ArmL : ArmR)
        .melting(0.07f);
  body.limb({0, 0.34f, -0.3f}, {0, 0.42f, -0.58f}, 0.09f, 0.05f).painted(look.skin).on(Tail).melting(0.08f);
  return body;
}

void addDetails(std::vector<Clay>& pieces, const MonsterLook& look) {
  auto piece = [&](float cell) -> Clay& { return pieces.emplace_back(cell); };
  auto limb = [&](vec3 from, vec3 to, float thick, float thin, vec3 paint, int bone = Body) {
    piece(0.045f).limb(from, to, thick, thin).painted(paint).on(bone);
  };
  auto ball = [&](vec3 at, vec3 radii, vec3 paint, int bone = Body) {
    piece(0.05f).ball(at, radii).painted(paint).on(bone);
  };
  switch (look.creature) {
    case Creature::Furball:
      ball({0, 0.36f, 0.14f}, {0.32f, 0.26f, 0.32f}, look.belly);
      ball({0, 0.45f, -0.63f}, vec3(0.095f), look.belly, Tail);
      limb({0, 0.95f, 0.04f}, {0.03f, 1.1f, 0.1f}, 0.06f, 0.02f, look.belly);
      limb({-0.03f, 0.95f, 0.02f}, {-0.1f, 1.06f, 0.06f}, 0.05f, 0.018f, look.belly);
      for (float side : {-1.f, 1.f}) {
        Clay& horn = piece(0.034f);
        horn.limb({side * 0.33f, 1, -0.02f}, {side * 0.42f, 1.1f, -0.02f}, 0.062f, 0.045f)
            .painted(look.horn)
            .on(Body);
        horn.limb({side * 0.42f, 1.1f, -0.02f}, {side * 0.41f, 1.21f, 0}, 0.045f, 0.012f)
            .painted(look.horn)
            .on(Body);
      }
      break;
    case Creature::Imp:
      ball({0, 0.28f, 0.07f}, {0.18f, 0.17f, 0.19f}, look.belly);
      for (float side : {-1.f, 1.f})
        limb({side * 0.13f, 0.96f, 0}, {side * 0.2f, 1.16f, 0.03f}, 0.055f, 0.012f, look.horn);
      limb({0, 0.42f, -0.56f}, {0, 0.56f, -0.68f}, 0.07f, 0.012f, look.horn, Tail);
      break;
    case Creature::Ember:
      ball({0, 0.36f, 0.1f}, {0.3f, 0.27f, 0.31f}, look.belly);
      for (float side : {-1.f, 1.f}) ball({side * 0.5f, 1.12f, 0.1f}, vec3(0.05f), look.horn);
      break;
    case Creature::Ripple:
      ball({0, 0.36f, 0.1f}, {0.3f, 0.27f, 0.31f}, look.belly);
      for (int i = 0; i < 5; ++i) {
        float around = 1.2566f * float(i);
        ball({std::sin(around) * 0.46f, 0.95f + 0.05f * float(i % 2), std::cos(around) * 0.46f}, vec3(0.055f),
             look.horn);
      }
      break;
    case Creature::Bramble:
      ball({0, 1.02f, -0.02f}, {0.4f, 0.2f, 0.38f}, look.belly);
      ball({0.22f, 1.14f, 0.08f}, {0.2f, 0.14f, 0.2f}, look.belly * 1.08f);
      ball({-0.2f, 1.12f, 0.1f}, {0.18f, 0.13f, 0.18f}, look.belly * 0.94f);
      for (float side : {-1.f, 1.f}) ball({side * 0.38f, 1.28f, -0.04f}, {0.11f, 0.07f, 0.1f}, look.belly);
      ball({0.12f, 1.26f, 0.16f}, vec3(0.05f), look.horn);
      break;
  }
  if (look.crowned) {
    piece(0.04f).ring({0, 1.0f, 0}, 0.2f, 0.04f).painted(hex(0xf7cb57)).on(Body);
    for (int i = 0; i < 5; ++i) {
      float around = 1.2566f * float(i);
      vec3 at(std::sin(around) * 0.2f, 1.02f, std::cos(around) * 0.2f);
      limb(at, at + vec3(0, 0.17f, 0), 0.045f, 0.015f, hex(0xf7cb57));
    }
  }
  if (look.isFriend) {
    auto around = [](float turn) {  // hangs lower before the belly
      return vec3(std::sin(turn) * 0.45f, 0.5f - std::cos(turn) * 0.09f, std::cos(turn) * 0.44f);
    };
    Clay& scarf = piece(0.035f);
    for (int i = 0; i < 12; ++i)
      scarf.limb(around(0.5236f * float(i)), around(0.5236f * float(i + 1)), 0.07f, 0.07f)
          .painted(hex(0xe0604f))
          .on(Body);
    scarf.limb(around(0.4f), {0.24f, 0.2f, 0.45f}, 0.06f, 0.085f).painted(hex(0xe0604f)).on(Body);
  }
  for (float side : {-1.f, 1.f}) {
    Clay& foot = piece(0.045f);
    int leg = side < 0 ? LegL : LegR;
    foot.ball({side * 0.19f, 0.085f, 0.06f}, {0.125f, 0.1f, 0.17f}).painted(look.skin * 0.82f).on(leg);
    foot.limb({side * 0.17f, 0.24f, 0}, {side * 0.18f, 0.1f, 0.01f}, 0.1f, 0.09f)
        .painted(look.skin * 0.82f)
        .on(leg)
        .melting(0.05f);
  }
}

Part skinOf(const MonsterLook& look, const Clay& body) {
  std::vector<Clay> pieces;
  pieces.reserve(40);
  pieces.push_back(body);
  addDetails(pieces, look);
  return partOf("body", pieces);
}

Part faceOf(const Clay& body, bool isFriend) {
  auto onBody = [&](float x, float y) {
    vec3 at(x, y, 0.8f);
    for (int i = 0; i < 40; ++i) at.z -= body.distance(at) * 0.9f;
    return at;
  };
  std::vector<Clay> pieces;
  for (float side : {-1.f, 1.f}) {
    Clay white(0.026f), pupil(0.02f), spark(0.014f), brow(0.024f), fang(0.018f);
    vec3 eye = onBody(side * 0.14f, 0.7f) - vec3(0, 0, 0.025f);
    white.ball(eye, {0.1f, 0.115f, 0.06f})
        .painted(hex(0xfffaf0))
        .on(Body)
        .turnedBy(turned(-14, side * 18, 0));
    pupil.ball(eye + vec3(-side * 0.018f, -0.01f, 0.045f), {0.046f, 0.06f, 0.024f})
        .painted(hex(0x33211f))
        .on(Body)
        .turnedBy(turned(-12, side * 10, 0));
    spark.ball(eye + vec3(-side * 0.018f - 0.014f, 0.02f, 0.064f), {0.016f, 0.018f, 0.01f})
        .painted(vec3(1))
        .on(Body);
    if (isFriend)
      brow.limb(onBody(side * 0.08f, 0.885f), onBody(side * 0.22f, 0.865f), 0.02f, 0.016f);
    else
      brow.limb(onBody(side * 0.05f, 0.8f), onBody(side * 0.22f, 0.855f), 0.03f, 0.024f);
    brow.lumps[0].painted(hex(0x5b3550)).on(Body);
    fang.limb(onBody(side * 0.085f, 0.525f), onBody(side * 0.08f, 0.49f) + vec3(0, 0, 0.012f), 0.022f, 0.006f)
        .painted(hex(0xfffaf0))
        .on(Body);
    pieces.insert(pieces.end(), {white, pupil, spark, brow});
    if (!isFriend) pieces.push_back(fang);
  }
  Clay mouth(0.018f);
  for (float x = -0.15f; x < 0.149f; x += 0.05f) {
    auto curve = [](float at) { return 0.522f + at * at * 1.6f; };
    mouth.limb(onBody(x, curve(x)), onBody(x + 0.05f, curve(x + 0.05f)), 0.013f, 0.013f)
        .painted(hex(0x5b2333))
        .on(Body);
  }
  pieces.push_back(mouth);
  return partOf("face", pieces);
}

std::vector<Clip> clips() {
  auto clip = [](const char* name) { return Clip(name, BoneCount); };

  Clip idle = clip("idle");
  idle.at(0);
  Pose& breath = idle.at(0.7f);
  breath[Body].size = {1.035f, 0.95f, 1.035f};
  breath[ArmL].turn = {0, 0, -10};
  breath[ArmR].turn = {0, 0, 10};
  breath[Tail].turn = {0, 22, 0};
  idle.rest(1.4f)[Tail].turn = {0, -22, 0};
  idle.at(2.1f) = breath;
  idle.rest(2.8f);

  Clip walk = clip("walk");
  for (int step = 0; step <= 4; ++step) {
    float side = step % 4 == 1 ? 1.f : step % 4 == 3 ? -1.f : 0.f;
    Pose& pose = walk.rest(0.14f * float(step));
    pose[Body].turn = {6, -side * 8, -side * 9};
    pose[Body].move = {0, side == 0 ? 0 : 0.05f, 0};
    pose[LegL].turn = {side * 30, 0, 0};
    pose[LegR].turn = {-side * 30, 0, 0};
    pose[LegL].move = {0, side < 0 ? 0.07f : 0, 0};
    pose[LegR].move = {0, side > 0 ? 0.07f : 0, 0};
    pose[ArmL].turn = {-side * 24, 0, 0};
    pose[ArmR].turn = {side * 24, 0, 0};
  }

  Clip attack = clip("attack");
  attack.at(0);
  Pose& crouch = attack.at(0.25f);
  crouch[Body].size = {1.14f, 0.78f, 1.14f};
  crouch[Body].turn = {-14, 0, 0};
  crouch[Root].move = {0, 0, -0.12f};
  crouch[ArmL].turn = {40, 0, 20};
  crouch[ArmR].turn = {40, 0, -20};
  Pose& leap = attack.at(0.4f);
  leap[Root].move = {0, 0.22f, 0.5f};
  leap[Body].size = {0.9f, 1.14f, 0.95f};
  leap[Body].turn = {26, 0, 0};
  leap[ArmL].turn = {-80, 0, -30};
  leap[ArmR].turn = {-80, 0, 30};
  leap[LegL].turn = leap[LegR].turn = {50, 0, 0};
  Pose& landed = attack.rest(0.58f);
  landed[Root].move = {0, 0, 0.3f};
  landed[Body].size = {1.12f, 0.84f, 1.12f};
  attack.rest(0.95f);

  Clip hit = clip("hit");
  hit.at(0);
  Pose& pushed = hit.at(0.1f);
  pushed[Root].move = {0, 0.04f, -0.14f};
  pushed[Body].turn = {-24, 8, 0};
  pushed[Body].size = {1.08f, 0.9f, 0.95f};
  pushed[ArmL].turn = {-50, 0, -50};
  pushed[ArmR].turn = {-50, 0, 50};
  hit.rest(0.5f);

  Clip dizzy = clip("vertigo");
  for (int i = 0; i <= 4; ++i) {
    float x = i % 4 == 1 ? 1.f : i % 4 == 3 ? -1.f : 0.f, z = i % 4 == 0 ? 1.f : i % 4 == 2 ? -1.f : 0.f;
    Pose& pose = dizzy.rest(0.4f * float(i));
    pose[Body].turn = {5 + z * 12, 0, x * 20};
    pose[ArmL].turn = {0, 0, -20 - x * 14};
    pose[ArmR].turn = {0, 0, 20 - x * 14};
    pose[Tail].turn = {0, x * 20, 0};
  }

  Clip die = clip("die");
  die.at(0);
  Pose& up = die.at(0.25f);
  up[Root].move = {0, 0.25f, -0.2f};
  up[Root].turn = {-40, 0, 0};
  Pose& flat = die.at(0.55f);
  flat[Root].move = {0, 0.42f, 0};
  flat[Root].turn = {-94, 0, 0};
  flat[LegL].turn = {-20, 0, -14};
  flat[LegR].turn = {-20, 0, 14};
  flat[ArmL].turn = {0, 0, -50};
  flat[ArmR].turn = {0, 0, 50};
  die.at(0.7f)[Body].size = {1.08f, 1.03f, 0.88f};
  die.at(0.9f)[Body].size = vec3(1);

  Clip cheer = clip("cheer");
  cheer.at(0);
  for (int hop = 0; hop < 2; ++hop) {
    cheer.rest(0.15f + 0.5f * float(hop))[Body].size = {1.1f, 0.84f, 1.1f};
    Pose& high = cheer.rest(0.36f + 0.5f * float(hop));
    high[Root].move = {0, 0.22f, 0};
    high[Body].size = {0.94f, 1.08f, 0.94f};
    high[ArmL].turn = {0, 0, -80};
    high[ArmR].turn = {0, 0, 80};
  }
  cheer.rest(1.2f);

  std::vector<Clip> all = {idle, walk, attack, hit, dizzy, die, cheer};
  nameClips(all);
  return all;
}

}  // namespace

MonsterLook pipLook() {
  return {.skin = hex(0x6cb6cf), .belly = hex(0xe6f5f4), .horn = hex(0xf3c65f), .isFriend = true};
}

Model monster(std::string name, const MonsterLook& look) {
  Clay body = bodyOf(look);
  return {
      .name = std::move(name),
      .bones = bones(),
      .parts = {skinOf(look, body), faceOf(body, look.isFriend)},
      .clips = clips()};
}

}  // namespace art
