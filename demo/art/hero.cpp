/*
 * Builds people from solids of clay that are all placed in one shared space, the rest pose that
 * heroBones() lays out. Each function for a piece of the body paints its solids in tones of
 * heroColors(), ties them to bones and has partOf() turn them into a Part. Features of the face
 * get their depth from onFace(), which feels for the skin of a bare head. personOf() puts the
 * parts together with bones and clips and only then swaps the standard colours for the person's
 * own, so parts must be painted in the standard tones for that to work.
 */
#include "hero.h"

namespace art {
namespace {

// The head without hair and face; styles differ in the cheeks.
Clay bareHead(int style) {
  Clay head(0.042f);
  // One width for each face, in the order of `looks` and of the eye sizes. Styles wrap around by
  // the remainder, so 5 gives the chin of 1; a negative style would index before the array.
  const float chin[] = {0.2f, 0.185f, 0.215f, 0.19f};
  head.ball(headAt, {0.262f, 0.25f, 0.245f}).painted(tone(Skin)).on(Head);
  head.ball(headAt + vec3(0, -0.1f, 0.03f), {chin[style % faces], 0.14f, 0.185f})
      .painted(tone(Skin))
      .on(Head)
      .melting(0.08f);
  head.limb({0, 0.93f, -0.01f}, {0, 1.05f, 0}, 0.06f, 0.07f).painted(tone(Skin)).on(Head);
  for (float side : {-1.f, 1.f}) {
    head.ball(headAt + vec3(side * 0.258f, -0.035f, -0.01f), {0.03f, 0.055f, 0.04f})
        .painted(tone(Skin))
        .on(Head);
    head.ball(headAt + vec3(side * 0.16f, -0.085f, 0.17f), 0.075f)
        .painted({1, 0.78f, 0.74f})
        .staining()
        .melting(0.09f);
  }
  return head;
}

// The place on the face's skin that lies before a point of the head.
vec3 onFace(float x, float y) {
  // Made once, at the first call, and from style 0 whatever face is asked for. Mouth, brows and
  // eyes therefore sit at the same depth on all faces, even where the chin differs.
  static const Clay head = bareHead(0);
  vec3 at = headAt + vec3(x, y, 0.4f);
  // Starts 0.4 in front of the middle of the head and walks back along z, each time by 0.9 of the
  // distance to the clay. Where the skin faces the walk, a gap of 0.1 shrinks to 0.01 and then to
  // 0.001. x and y must lie within the outline of the head, or the walk passes it and ends behind.
  for (int i = 0; i < 40; ++i) at.z -= head.distance(at) * 0.9f;
  return at;
}

void append(std::vector<Clay>& pieces, std::initializer_list<Clay> more) {
  pieces.insert(pieces.end(), more);
}

}  // namespace

const Palette& heroColors() {
  // Filled once and then shared by reference. recolored() takes these values as the key to which
  // tone a point has, so two tones with nearly the same colour could not be told apart there.
  static const Palette colors = [] {
    Palette made(Tones);
    auto set = [&](Tone tone, uint32_t color) { made[size_t(tone)] = hex(color); };
    set(Skin, 0xffd2ac), set(Lips, 0xc25a4c), set(Brows, 0x6b4226), set(Hair, 0x9a5a32);
    set(Shirt, 0x4f8f8b), set(Trim, 0xf1e3c6), set(Trousers, 0x7a5a46), set(Leather, 0xa5633a);
    set(Metal, 0xc3d2dc), set(Gold, 0xf4c95d), set(Cloth, 0x8c5fae), set(Gem, 0x55c8e8);
    set(White, 0xfffaf0), set(Dark, 0x2b1d1a), set(Iris, 0x7a4a22), set(Wood, 0x8a5a34);
    return made;
  }();
  return colors;
}

// The palette comes by value, so the shared standard one stays as it is. If a tone is named twice,
// the later change wins.
Palette changed(std::initializer_list<ToneChange> changes, Palette palette) {
  for (ToneChange change : changes) palette[size_t(change.tone)] = hex(change.color);
  return palette;
}

// Points keep no tone, only a colour, so the tone is found again by likeness: each standard colour
// pulls in its new counterpart, weighted by one over the squared distance. Both palettes need the
// same order, and `colors` at least as many entries as the standard one. A part that has already
// been recoloured would be matched against the wrong colours.
Part recolored(Part part, const Palette& colors) {
  const Palette& old = heroColors();
  for (SurfacePoint& point : part.surface.points) {
    vec3 mixed(0);
    float sum = 0;
    for (size_t i = 0; i < old.size(); ++i) {
      vec3 off = old[i] - point.paint;
      // The small number prevents a division by zero on an exact match and gives that match a
      // weight of 1,000,000. A tone that is 0.3 away weighs about 11, so pure colours stay pure,
      // while a blend halfway between two tones takes about equally from both.
      float near = 1 / (1e-6f + glm::dot(off, off));
      mixed += colors[i] * near;
      sum += near;
    }
    point.paint = mixed / sum;
  }
  return part;
}

std::vector<Bone> heroBones() {
  // Sized beforehand, because `set` writes by number and the bones are not set in the order of the
  // enum.
  std::vector<Bone> bones(HeroBones);
  // Places are in the space of the whole model, not relative to the parent: the head stands at
  // 0.95 although its parent, the chest, is at 0.64.
  auto set = [&](int bone, std::string name, int parent, vec3 place) {
    bones[size_t(bone)] = {std::move(name), parent, place};
  };
  set(Root, "Bone_Root", -1, {0, 0, 0});
  set(Hips, "Bone_Hips", Root, {0, 0.5f, 0});
  set(Chest, "Bone_Chest", Hips, {0, 0.64f, 0});
  set(Head, "Bone_Head", Chest, {0, 0.95f, 0});
  // Left is side -1 and negative x. sided() adds 4 for the right arm and legSided() 3 for the
  // right leg, which holds only while both sides are listed alike in HeroBone.
  for (float side : {-1.f, 1.f}) {
    std::string end = side < 0 ? "_L" : "_R";
    set(sided(ArmL, side), "Bone_Arm" + end, Chest, {side * 0.15f, 0.88f, 0});
    set(sided(ForearmL, side), "Bone_Forearm" + end, sided(ArmL, side), {side * 0.25f, 0.74f, 0});
    set(sided(HandL, side), "Bone_Hand" + end, sided(ForearmL, side), {side * 0.33f, 0.6f, 0.01f});
    set(sided(HoldL, side), side < 0 ? "tag_hand_left" : "tag_hand_right", sided(HandL, side),
        {side * 0.355f, 0.565f, 0.03f});
    set(legSided(LegL, side), "Bone_Leg" + end, Hips, {side * 0.085f, 0.47f, 0});
    set(legSided(ShinL, side), "Bone_Shin" + end, legSided(LegL, side), {side * 0.095f, 0.27f, 0.01f});
    set(legSided(FootL, side), "Bone_Foot" + end, legSided(ShinL, side), {side * 0.1f, 0.08f, 0});
  }
  // Appended behind the numbered bones, so they get 18 to 22 and leave the enum intact. The clips
  // are made for HeroBones bones and hold no poses for these.
  bones.push_back({"n_Head_point", Head, {0, 1.55f, 0}, false});
  bones.push_back({"n_Chest_point", Chest, {0, 0.78f, 0.12f}, false});
  // The new bone, with its copy of the place, is complete before push_back can move the array.
  bones.push_back({"n_L_Hand_point", HandL, bones[HoldL].place, false});
  bones.push_back({"n_R_Hand_point", HandR, bones[HoldR].place, false});
  bones.push_back({"tag_foot_center", Root, {0, 0, 0}, false});
  return bones;
}

// ---- Faces

namespace {

/// What tells the faces apart, also where they are as small as a thumb.
struct Look {
  // `bend` lifts both corners alike, `lean` lifts the right one and lowers the left one by the
  // same amount.
  float half, bend, lean;      // of the mouth; without a width it laughs
  // Measured from headAt, at 0.062, 0.098 and 0.132 to the side.
  float inner, middle, outer;  // heights of the brows
  float thick;
};
// A row left out would be all zeros: a laughing face whose brows have no thickness.
constexpr Look looks[faces] = {
    {0.052f, 0.024f, 0, 0.078f, 0.077f, 0.072f, 0.013f},      // kind
    {0, 0, 0, 0.066f, 0.084f, 0.066f, 0.011f},                // merry
    {0.045f, 0.018f, 0, 0.056f, 0.068f, 0.079f, 0.018f},      // brave
    {0.05f, 0.016f, 0.022f, 0.07f, 0.078f, 0.068f, 0.013f}};  // sly

std::vector<Clay> mouth(const Look& look) {
  Clay lips(0.013f);
  // x runs from -1 to 1 across the mouth. For the last look the left corner comes to -0.128 +
  // 0.016 - 0.022 = -0.134 and the right one to -0.090, a crooked smile.
  auto at = [&](float x) { return onFace(x * look.half, -0.128f + look.bend * x * x + look.lean * x); };
  // Six pieces, the last from 0.665 to 0.998. The limit of 0.9 lies well between those two, so
  // rounding cannot add a seventh.
  for (float x = -1; x < 0.9f; x += 0.333f)
    lips.limb(at(x), at(x + 0.333f), 0.0095f, 0.0095f).painted(tone(Lips)).on(Head);
  return {lips};
}

std::vector<Clay> laugh() {
  vec3 middle = onFace(0, -0.112f) - vec3(0, 0, 0.006f);
  Clay open(0.01f), teeth(0.009f), tongue(0.01f);
  open.ball(middle, {0.058f, 0.056f, 0.016f}).painted(tone(Dark)).on(Head);
  // Reaches from the height of `middle` up to 0.12 above it and so takes off the upper half of the
  // ball, which leaves a half moon. Teeth and tongue are clays of their own, apart from this cut.
  open.block(middle + vec3(0, 0.06f, 0), {0.1f, 0.06f, 0.1f}, 0).on(Head).cutting().melting(0.006f);
  teeth.limb(middle + vec3(-0.036f, -0.01f, 0.009f), middle + vec3(0.036f, -0.01f, 0.009f), 0.009f, 0.009f)
      .painted(tone(White))
      .on(Head);
  tongue.ball(middle + vec3(0, -0.038f, 0.006f), {0.032f, 0.018f, 0.014f}).painted(tone(Lips)).on(Head);
  return {open, teeth, tongue};
}

/// Where the mouth goes up, the brow does, too.
Clay brow(const Look& look, float side) {
  Clay made(0.016f);
  // Only a leaning mouth moves the brows: 0.022 * 0.6 raises the right one by 0.013 and lowers the
  // left one as much.
  float lift = side * look.lean * 0.6f;
  vec3 middle = onFace(side * 0.098f, look.middle + lift);
  made.limb(onFace(side * 0.062f, look.inner + lift), middle, look.thick, look.thick)
      .painted(tone(Brows))
      .on(Head);
  made.limb(middle, onFace(side * 0.132f, look.outer + lift), look.thick, look.thick * 0.8f)
      .painted(tone(Brows))
      .on(Head);
  return made;
}

}  // namespace

Part heroFace(int style) {
  const Look& look = looks[style % faces];
  Clay nose(0.014f);
  nose.ball(onFace(0, -0.06f), {0.018f, 0.014f, 0.014f}).painted(tone(Lips)).on(Head);
  // Zero width is the sign for a laugh; mouth() would draw all its points at x = 0.
  std::vector<Clay> pieces = look.half > 0 ? mouth(look) : laugh();
  append(pieces, {bareHead(style), nose, brow(look, -1), brow(look, 1)});
  return partOf("face", pieces, &heroColors());
}

Part heroEyes(int style) {
  const vec2 sizes[] = {{0.034f, 0.048f}, {0.036f, 0.054f}, {0.038f, 0.04f}, {0.032f, 0.05f}};
  vec2 size = sizes[style % faces];
  std::vector<Clay> pieces;
  for (float side : {-1.f, 1.f}) {
    // Sunk a little into the skin, so that no gap shows behind the eye.
    vec3 at = onFace(side * 0.096f, -0.012f) - vec3(0, 0, 0.006f);
    quat out = turned(0, side * 22, 0);
    Clay eye(0.013f), iris(0.011f), spark(0.008f);
    eye.ball(at, {size.x, size.y, 0.018f}).painted(tone(Dark)).on(Head).turnedBy(out);
    // Eye, iris and spark are stacked: their fronts reach about 0.018, 0.020 and 0.0215 before
    // `at`. Moving one back by a few thousandths hides it in the one behind.
    iris.ball(at + vec3(side * 0.002f, -0.014f, 0.0075f), {size.x * 0.68f, size.y * 0.52f, 0.0125f})
        .painted(tone(Iris))
        .on(Head)
        .turnedBy(out);
    // The shift to the side is not mirrored, so both eyes shine at the same side, as under one
    // light.
    spark.ball(at + vec3(-0.009f, 0.018f, 0.0135f), {0.011f, 0.0125f, 0.008f}).painted(tone(White)).on(Head);
    append(pieces, {eye, iris, spark});
  }
  return partOf("eye", pieces, &heroColors());
}

Part heroHair(int style, bool woman) {
  Clay hair(0.042f);
  // Both ends are given relative to headAt; the lock goes from `thick` at the root to `thin` at
  // the tip.
  auto lock = [&](vec3 from, vec3 to, float thick, float thin = 0.018f) {
    hair.limb(headAt + from, headAt + to, thick, thin).painted(tone(Hair)).on(Head).melting(0.035f);
  };
  // Give the ends for one side; the other side gets the same lock with x negated.
  auto both = [&](vec3 from, vec3 to, float thick, float thin = 0.018f) {
    lock(from, to, thick, thin);
    lock({-from.x, from.y, from.z}, {-to.x, to.y, to.z}, thick, thin);
  };

  // A little larger than the head, 0.292 against 0.262, so it covers the skull. The next two
  // solids cut the face free and take off what hangs below about -0.17.
  hair.ball(headAt + vec3(0, 0.03f, -0.03f), {0.292f, 0.275f, 0.275f}).painted(tone(Hair)).on(Head);
  hair.ball(headAt + vec3(0, -0.12f, 0.24f), {0.235f, 0.215f, 0.26f}).on(Head).cutting().melting(0.04f);
  hair.block(headAt + vec3(0, -0.33f, 0), {0.4f, 0.16f, 0.4f}, 0.05f).on(Head).cutting().melting(0.05f);

  switch (style % hairs) {
    case 0:  // tousled
      lock({-0.05f, 0.24f, 0.12f}, {0.1f, 0.13f, 0.262f}, 0.075f);
      lock({-0.06f, 0.24f, 0.1f}, {-0.12f, 0.115f, 0.245f}, 0.07f);
      lock({0, 0.27f, -0.06f}, {0.05f, 0.37f, -0.03f}, 0.06f);
      lock({0, 0.2f, -0.16f}, {-0.03f, 0.3f, -0.24f}, 0.08f);
      break;
    case 1:  // spikes
      // Roots are drawn in to 0.7 x and tips spread to 1.2 x, which makes a fan. Outer spikes are
      // lower: the tip is at 0.296 for x = -0.16 and at 0.34 for -0.05.
      for (float x : {-0.16f, -0.05f, 0.06f, 0.17f})
        lock({x * 0.7f, 0.2f, 0.08f}, {x * 1.2f, 0.36f - std::abs(x) * 0.4f, 0.16f}, 0.085f);
      for (float x : {-0.14f, 0.f, 0.14f}) lock({x * 0.8f, 0.18f, -0.1f}, {x * 1.5f, 0.34f, -0.22f}, 0.09f);
      both({0.18f, 0.12f, 0.1f}, {0.24f, 0, 0.15f}, 0.06f);
      break;
    case 2:  // parted at the side
      lock({0.09f, 0.25f, 0.1f}, {-0.17f, 0.1f, 0.23f}, 0.085f, 0.03f);
      lock({0.1f, 0.24f, 0.1f}, {0.215f, 0.06f, 0.17f}, 0.07f, 0.025f);
      lock({-0.12f, 0.18f, 0.08f}, {-0.24f, 0.01f, 0.13f}, 0.065f, 0.025f);
      break;
    case 3:  // fringe
      // The squares bend the tips around the forehead: at x = 0.15 a tip lies 0.045 further back
      // than it would in the middle, and 0.0225 higher.
      for (float x : {-0.15f, -0.05f, 0.05f, 0.15f})
        lock({x * 0.6f, 0.24f, 0.1f}, {x, 0.095f + x * x, 0.258f - x * x * 2}, 0.07f, 0.03f);
      both({0.2f, 0.1f, 0.08f}, {0.255f, -0.06f, 0.11f}, 0.055f, 0.025f);
      break;
    default:  // curls
      for (int i = 0; i < 9; ++i) {
        // A ninth of a full turn, so the nine curls close the ring.
        float around = float(i) * 0.698f;
        hair.ball(headAt + vec3(std::sin(around) * 0.19f, 0.17f, std::cos(around) * 0.17f - 0.02f), 0.095f)
            .painted(tone(Hair))
            .on(Head)
            .melting(0.02f);
      }
      hair.ball(headAt + vec3(0, 0.27f, -0.02f), 0.12f).painted(tone(Hair)).on(Head).melting(0.02f);
  }

  std::vector<Clay> pieces;
  if (woman) {
    switch (style % hairs) {
      case 0:  // pony tail
        // Ends where the next lock starts, so the tail hangs together; move both points at once.
        lock({0, 0.15f, -0.24f}, {0, 0.13f, -0.36f}, 0.07f, 0.075f);
        lock({0, 0.13f, -0.36f}, {0, -0.16f, -0.42f}, 0.085f, 0.02f);
        break;
      case 1:  // bunches
        both({0.22f, 0.14f, -0.1f}, {0.36f, 0.12f, -0.12f}, 0.06f, 0.08f);
        both({0.36f, 0.12f, -0.12f}, {0.4f, -0.12f, -0.1f}, 0.085f, 0.025f);
        break;
      case 3:  // bob
        both({0.2f, 0, -0.08f}, {0.225f, -0.17f, 0.01f}, 0.1f, 0.07f);
        both({0.1f, 0, -0.2f}, {0.11f, -0.18f, -0.17f}, 0.11f, 0.08f);
        break;
      // Styles 2 and 4 both come here, and keep the front that the first switch gave them.
      default:  // long
        both({0.18f, 0, -0.12f}, {0.2f, -0.33f, -0.1f}, 0.1f, 0.05f);
        both({0.07f, 0, -0.22f}, {0.08f, -0.42f, -0.2f}, 0.12f, 0.05f);
    }
    Clay bow(0.022f);
    // Painted as Shirt, so the bow follows the colour of the clothes when the person is
    // recoloured.
    bow.ball(headAt + vec3(0.185f, 0.19f, 0.1f), 0.04f).painted(tone(Shirt)).on(Head);
    pieces.push_back(bow);
  }
  pieces.push_back(hair);
  return partOf("hair", pieces, &heroColors());
}

// ---- Clothes

Part heroBust() {
  Clay shoulders(0.03f), collar(0.02f);
  // Even the shoulders hang on the head bone, so the bust moves as one piece with the face.
  shoulders.limb({-0.11f, 0.83f, 0}, {0.11f, 0.83f, 0}, 0.14f, 0.14f).painted(tone(Shirt)).on(Head);
  shoulders.limb({0, 0.83f, 0}, {0, 0.93f, 0}, 0.13f, 0.07f).painted(tone(Shirt)).on(Head).melting(0.05f);
  // Ends the bust in a flat base at 0.74, where the round shoulders would go down to 0.69.
  shoulders.block({0, 0.62f, 0}, {1, 0.12f, 1}, 0).on(Head).cutting().melting(0.03f);
  collar.ring({0, 0.945f, 0.002f}, 0.078f, 0.03f).painted(tone(Trim)).on(Head).turnedBy(turned(8, 0, 0));
  return partOf("bust", {shoulders, collar}, &heroColors());
}

Part heroBody(bool woman) {
  Clay shirt(0.036f), belt(0.032f), collar(0.03f), buckle(0.02f);
  shirt.limb({0, 0.86f, -0.005f}, {0, 0.6f, 0}, 0.118f, woman ? 0.12f : 0.138f)
      .painted(tone(Shirt))
      .on(Chest);
  if (woman)
    shirt.limb({0, 0.56f, 0}, {0, 0.4f, 0}, 0.11f, 0.2f).painted(tone(Shirt)).on(Hips).melting(0.06f);
  else
    shirt.disc({0, 0.45f, 0}, 0.185f, 0.075f, 0.04f).painted(tone(Shirt)).on(Hips).melting(0.09f);
  // The top of this cut is at 0.37. It gives the skirt a level hem, where its rounded end would
  // reach down to 0.2.
  shirt.block({0, 0.2f, 0}, {0.5f, 0.17f, 0.5f}, 0).on(Hips).cutting().melting(0.02f);
  for (float side : {-1.f, 1.f})
    shirt.limb({side * 0.13f, 0.865f, 0}, {side * 0.255f, 0.725f, 0}, 0.075f, 0.07f)
        .painted(tone(Shirt))
        .on(sided(ArmL, side))
        .melting(0.04f);
  belt.ring({0, 0.555f, 0}, woman ? 0.125f : 0.138f, 0.03f).painted(tone(Trim)).on(Hips);
  // Set at the front of the belt: 0.125 + 0.03 is about 0.156, and 0.138 + 0.03 is 0.168. Change
  // belt and buckle together.
  buckle.block({0, 0.555f, woman ? 0.156f : 0.168f}, {0.036f, 0.032f, 0.012f}, 0.008f)
      .painted(tone(Gold))
      .on(Hips);
  collar.ring({0, 0.955f, 0.002f}, 0.075f, 0.03f).painted(tone(Trim)).on(Chest).turnedBy(turned(8, 0, 0));
  std::vector<Clay> pieces{shirt, belt, collar, buckle};
  for (float side : {-1.f, 1.f}) {
    Clay cuff(0.028f);
    // Sits at the end of the sleeve and is tilted like it: the sleeve goes 0.125 out and 0.14
    // down, which is about 42 degrees.
    cuff.ring({side * 0.253f, 0.727f, 0}, 0.058f, 0.022f)
        .painted(tone(Trim))
        .on(sided(ArmL, side))
        .turnedBy(turned(0, 0, side * 42));
    pieces.push_back(cuff);
  }
  return partOf("body", pieces, &heroColors());
}

Part heroHands() {
  std::vector<Clay> pieces;
  for (float side : {-1.f, 1.f}) {
    Clay arm(0.03f), band(0.026f);
    // Starts inside the sleeve and is thinner than it, so the elbow is covered.
    arm.limb({side * 0.245f, 0.745f, 0}, {side * 0.315f, 0.63f, 0.008f}, 0.046f, 0.043f)
        .painted(tone(Skin))
        .on(sided(ForearmL, side));
    arm.ball({side * 0.345f, 0.575f, 0.015f}, {0.058f, 0.062f, 0.055f})
        .painted(tone(Skin))
        .on(sided(HandL, side));
    arm.limb({side * 0.325f, 0.59f, 0.05f}, {side * 0.32f, 0.555f, 0.068f}, 0.022f, 0.019f)
        .painted(tone(Skin))
        .on(sided(HandL, side));
    // Hides the wrist, where the clay goes over from the forearm bone to the hand; its tilt
    // follows the forearm.
    band.ring({side * 0.313f, 0.633f, 0.007f}, 0.04f, 0.02f)
        .painted(tone(Leather))
        .on(sided(ForearmL, side))
        .turnedBy(turned(0, 0, side * 32));
    append(pieces, {arm, band});
  }
  return partOf("hand", pieces, &heroColors());
}

Part heroLegs(bool woman) {
  std::vector<Clay> pieces;
  Clay trousers(0.04f);
  for (float side : {-1.f, 1.f}) {
    int leg = legSided(LegL, side), shin = legSided(ShinL, side), foot = legSided(FootL, side);
    float thick = woman ? 0.88f : 1;
    // The thigh ends at 0.29 and the shin starts at 0.26, around the knee joint at 0.27. Each
    // follows its own bone, and the melting closes the gap.
    trousers.limb({side * 0.08f, 0.47f, 0}, {side * 0.095f, 0.29f, 0.005f}, 0.088f * thick, 0.072f * thick)
        .painted(tone(Trousers))
        .on(leg);
    trousers.limb({side * 0.095f, 0.26f, 0.005f}, {side * 0.1f, 0.17f, 0}, 0.07f * thick, 0.066f * thick)
        .painted(tone(Trousers))
        .on(shin)
        .melting(0.04f);
    Clay boot(0.037f), cuff(0.03f);
    // The boot starts at 0.19, above the end of the trousers at 0.17, and the cuff at 0.205 covers
    // the edge.
    boot.limb({side * 0.1f, 0.19f, 0}, {side * 0.1f, 0.09f, 0}, 0.07f, 0.068f)
        .painted(tone(Leather))
        .on(shin);
    boot.ball({side * 0.105f, 0.062f, 0.045f}, {0.078f, 0.068f, 0.12f})
        .painted(tone(Leather))
        .on(foot)
        .melting(0.05f);
    // Cuts away what is below height 0, so that the sole is flat on the ground.
    boot.block({side * 0.1f, -0.1f, 0}, {0.3f, 0.1f, 0.4f}, 0).on(foot).cutting().melting(0.015f);
    cuff.ring({side * 0.1f, 0.205f, 0}, 0.062f, 0.024f).painted(tone(Trim)).on(shin);
    append(pieces, {boot, cuff});
  }
  pieces.push_back(trousers);
  return partOf("leg", pieces, &heroColors());
}

Model personOf(const Person& person) {
  Model model{.name = person.name, .bones = heroBones(), .parts = {}, .clips = heroClips()};
  model.parts = {
      heroFace(person.face), heroEyes(person.face), heroBody(person.woman), heroHands(),
      heroLegs(person.woman)};
  // A hat replaces the hair, except with a robe, where both are added.
  bool hidden = person.hat && person.style != Style::Robe;
  if (!hidden) model.parts.push_back(heroHair(person.hair, person.woman));
  model.parts.push_back(armour(person.style));
  model.parts.push_back(gauntlets(person.style));
  model.parts.push_back(boots(person.style));
  if (person.hat) model.parts.push_back(helmet(person.style));

  // Comes after all parts are in the list, so armour and helmet are recoloured, too. They must be
  // painted in the standard tones like the rest.
  for (Part& part : model.parts) {
    part = recolored(std::move(part), person.colors);
    // The points now bear the person's own colours, which the standard palette no longer
    // describes.
    part.palette = nullptr;
  }
  return model;
}

}  // namespace art
