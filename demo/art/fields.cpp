// Where battles are fought.
#include <boost/json.hpp>

#include "islands.h"
#include "world.h"

namespace art {
namespace {

using boost::json::array;
using boost::json::object;

// Shared by the battlefields and the tower; the cave mixes its own rock.
const vec3 stone = hex(0xb9b3ab), wood = hex(0x9a6a44);

/// A trodden place on one of the map's islands, with what grows there and its landmark.
class Battlefield : public Pile {
 public:
  // The ground comes first and the scenery after it. The fence goes only to islands where isMild()
  // holds, while rocks stand at four fixed places on both sides.
  explicit Battlefield(const Island& island) : Pile(0.14f, 0.8f), island_(island) {
    ground();
    hills();
    if (isMild()) fence();
    for (vec3 at : {vec3(-5.9f, 0, 3.7f), vec3(5.8f, 0, 4.1f), vec3(-6.8f, 0, -2.2f), vec3(6.9f, 0, -1.8f)})
      rocks(at);
    // Each step turns by 2.4 radians, close to the golden angle, so the plants spread in a spiral
    // without forming rows. The distance grows from 5.1 to 9.35, just outside the trodden middle,
    // and is stretched to 1.15 in x and pressed to 0.8 in z. For i = 1 this gives about x 4.1 and
    // z -3.1, which the test below drops.
    for (int i = 0; i < 26; ++i) {
      float around = float(i) * 2.4f, out = 5.1f + 0.17f * float(i);
      vec3 at(std::sin(around) * out * 1.15f, 0, std::cos(around) * out * 0.8f);
      if (at.z > -2) small(at, i);  // none right before the eyes
    }
  }

  Part part(std::string name) const {
    // The clay becomes one ground part first. Plants and landmark are finished surfaces with
    // points of their own, so they are added to that part afterwards.
    Part all = groundOf(std::move(name), pieces());
    size_t next = 0;
    // The places take the island's plants in turn, so the list must not be empty. The size follows
    // from the whole part of x: 9.2 gives 9 % 3 = 0 and 1.6, 11.2 gives 2 and 1.88, and -11 gives
    // -2 and 1.32, as the remainder keeps the sign.
    for (vec3 at : {vec3(-3.1f, 0, 9.4f), vec3(6.6f, 0, 7.6f), vec3(-6.2f, 0, 8.2f), vec3(9.2f, 0, 5.8f),
                    vec3(-9, 0, 6.5f), vec3(-11, 0, 2.5f), vec3(11.2f, 0, 2.2f)})
      put(all.surface, island_.plants[next++ % island_.plants.size()], at,
          1.6f + 0.14f * float(int(at.x) % 3));
    put(all.surface, island_.landmark, {2.6f, 0, 9.4f}, 1.5f);
    return all;
  }

 private:
  // Oaks among the plants decide it: such an island gets the fence, and flowers in place of
  // pebbles.
  bool isMild() const { return std::ranges::count(island_.plants, Oak) > 0; }

  /// All on one flat piece.
  void ground() {
    constexpr float brightest = 0.82f;  // the sun would bleach more
    vec3 grass = hex(island_.ground), earth = hex(island_.path);
    // Scales all three channels alike, so the hue stays. A strongest channel of 1 gives the factor
    // 0.82, while one of 0.6 would give more than 1 and is held at 1, so dark ground is not
    // brightened.
    grass *= std::min(1.f, brightest / std::max({grass.r, grass.g, grass.b}));
    Clay& all = piece();
    all.cell = 0.2f;
    all.disc({0, -0.6f, 0}, 24, 0.6f, 0.08f).painted(grass);
    all.block({0, 0, -24}, {24, 2, 13}, 0).cutting();  // behind all cameras
    // The tint is a factor on the colour below and not a colour itself: 0.9 darkens the grass,
    // 1.06 lightens it.
    auto spot = [&](vec3 at, float size, vec3 tint, float soft) {
      all.ball(at, {size, 1, size}).painted(tint).staining().melting(soft);
    };
    for (int i = 0; i < 24; ++i) {
      float around = float(i) * 2.4f, out = 8 + 0.4f * float(i);
      spot({std::sin(around) * out, 0, std::cos(around) * out}, 1 + 0.3f * float(i % 4),
           vec3(i % 2 ? 0.9f : 1.06f), 0.2f);
    }
    // Dividing by the grass as dimmed above makes the stained spot come out as the path's own
    // colour. It needs a ground colour without a zero channel.
    spot({0, 0, 0}, 5.2f, earth / grass, 0.3f);
    // The square root spreads the eleven light patches evenly over the area. The last lies 1.1 *
    // sqrt(10), about 3.5, from the middle, or at most 4.2 with the stretch in x, so all centres
    // stay on the trodden spot of 5.2.
    for (int i = 0; i < 11; ++i) {
      float around = float(i) * 2.4f, out = 1.1f * std::sqrt(float(i));
      spot({std::sin(around) * out * 1.2f, 0, std::cos(around) * out}, 0.45f + 0.15f * float(i % 3),
           vec3(1.035f), 0.3f);
    }
  }
  // Seven hills in a row from x -18 to 18, every second one 1.5 farther back. Their feet lie 1.4
  // below the ground so that no lower edge shows; the round ones then rise 2, 2.7 or 3.4 above it.
  void hills() {
    for (int i = 0; i < 7; ++i) {
      vec3 foot(-18 + 6 * float(i), -1.4f, 17 + 1.5f * float(i % 2));
      Clay& hill = piece();
      hill.cell = 0.35f;
      if (island_.landmark == Altar)
        peak(hill, foot, 6 + 1.3f * float(i % 3));
      else
        hill.ball(foot, {5.2f, 3.4f + 0.7f * float(i % 3), 3.4f})
            .painted(hex(island_.hills) * (0.92f + 0.06f * float(i % 3)));
    }
  }
  /// With snow on its top, or embers.
  void peak(Clay& hill, vec3 foot, float height) {
    vec3 top = foot + vec3(0, height, 0);
    hill.limb(foot, top, 4.2f, 0.5f).painted(hex(island_.hills));
    // The cap must be a little wider than the cone it covers, or it would vanish inside. At 0.72
    // of the height the cone measures 4.2 - 0.72 * 3.7, about 1.54, against 1.62 here, and at the
    // top 0.5 against 0.56.
    hill.limb(glm::mix(foot, top, 0.72f), top, 1.62f, 0.56f).painted(hex(island_.shore)).melting(0.1f);
  }
  void fence() {
    for (int i = 0; i < 11; ++i) {
      float x = -7.5f + 1.5f * float(i);
      limb({x, 0, 5.9f}, {x, 0.75f, 5.9f}, 0.09f, 0.075f, wood);
      // Rails run from a post to the next one, so the last post has none. Leaving them out at post
      // 5 opens a gap from x 0 to 1.5.
      if (i == 10 || i == 5) continue;
      for (float y : {0.32f, 0.6f})
        limb({x, y, 5.9f}, {x + 1.5f, y + 0.03f, 5.9f}, 0.05f, 0.05f, wood * 1.1f);
    }
  }
  void rocks(vec3 at) {
    ball(at + vec3(0, 0.2f, 0), {0.5f, 0.36f, 0.42f}, stone);
    ball(at + vec3(0.5f, 0.1f, -0.2f), {0.28f, 0.2f, 0.26f}, stone * 0.92f);
    // A flat patch in the colour of the hills. Its top at 0.48 + 0.08 = 0.56 is level with that of
    // the big stone, so it shows as a thin cover.
    ball(at + vec3(-0.1f, 0.48f, 0.05f), {0.26f, 0.08f, 0.22f}, hex(island_.hills));
  }
  /// Flowers, or pebbles where none grow.
  void small(vec3 at, int kind) {
    const vec3 flowers[] = {hex(0xfff6e4), hex(0xf7a8b8), hex(0xffd860), hex(0xb8a0e8)};
    vec3 color = isMild() ? flowers[kind % 4] : stone * (0.9f + 0.05f * float(kind % 4));
    ball(at + vec3(0, 0.07f, 0), vec3(0.09f, 0.07f, 0.09f), color);
    ball(at + vec3(0.22f, 0.06f, 0.1f), vec3(0.07f, 0.06f, 0.07f), color * 0.96f);
  }
  void put(Surface& all, Prop prop, vec3 at, float size) const {
    for (Part& part : modelOf(prop).parts) {
      for (SurfacePoint& point : part.surface.points) {
        point.position = at + point.position * vec3(-size, size, -size);  // its front looks at the fight
        // Turning x and z together is half a turn and not a mirroring, so the triangles keep their
        // winding. The normals turn alike but take no size, which keeps their length.
        point.normal *= vec3(-1, 1, -1);
        point.paint = island_.colored(point.paint);
      }
      all.add(part.surface);
    }
  }

  // Kept by reference, so the island must outlive the battlefield.
  const Island& island_;
};

/// A hollow in the rock, lit by crystals.
class Cave : public Pile {
 public:
  Cave() : Pile(0.2f, 0.8f) {
    const vec3 rock = hex(0x6d6684);
    Clay& floor = piece();
    floor.disc({0, -0.6f, 0}, 20, 0.6f, 0.08f).painted(rock);
    floor.ball({0, 0, 0}, {5.6f, 1, 5}).painted(vec3(1.45f, 1.35f, 1.15f)).staining().melting(0.5f);
    // Thirteen steps of 0.29 radians reach about 100 degrees to either side and leave the cave
    // open behind the cameras. Odd steps get crystals, in one colour for 1, 5 and 9 and in the
    // other for 3, 7 and 11; even steps get stone spikes.
    for (int i = 0; i < 13; ++i) {
      float around = 0.29f * float(i - 6);
      vec3 way(std::sin(around), 0, std::cos(around));
      ball(way * vec3(14, 0, 12), {3, 4.5f + float(i % 3), 2.4f}, rock * (0.74f + 0.07f * float(i % 3)));
      vec3 foot = way * vec3(8.6f, 0, 6.6f) * (1 + 0.1f * float(i % 3));
      if (i % 2)
        crystal(foot, i % 4 == 1 ? hex(0x7fe0f0) : hex(0xd79cf5));
      else
        limb(foot, foot + vec3(0, 1.3f + 0.4f * float(i % 3), 0), 0.55f, 0.14f, rock * 1.1f);
    }
  }

 private:
  void crystal(vec3 foot, vec3 color) {
    // The more a spike leans, the shorter it is: 0.75, 1.2 and 0.7 high.
    for (float lean : {-0.45f, 0.f, 0.5f})
      limb(foot, foot + vec3(lean, 1.2f - std::abs(lean), 0), 0.26f, 0.14f, color * (1 + 0.2f * lean));
  }
};

/// What closes the cave where somebody looks above the rocks. In the dark nobody counts its corners.
class CaveWall : public Pile {
 public:
  CaveWall() : Pile(1.2f, 0.8f) {
    Clay& dome = piece();
    dome.cell = 8;
    dome.ball({0, 0, 0}, 60).painted(hex(0x55506e));
    // Hollows the ball out to a shell 22 thick. The slabs below stand 20 to 24 from the middle,
    // well inside the hollow.
    dome.ball({0, 0, 0}, 38).cutting();
    for (int i = -5; i <= 5; ++i) {
      float around = 0.35f * float(i);
      ball({24 * std::sin(around), 0, 20 * std::cos(around)}, {8, 26, 4}, hex(0x55506e));
    }
  }
};

/// A round floor high up, between pillars.
class TowerFloor : public Pile {
 public:
  TowerFloor() : Pile(0.16f, 0.8f) {
    disc({0, -0.6f, 0}, 10, 0.6f, stone * 0.72f);
    disc({0, -0.07f, 0}, 5.4f, 0.08f, hex(0xa89f92));
    ring({0, -0.08f, 0}, 5.5f, 0.16f, hex(0x7d8fc4));
    // Seventeen is odd, so the row begins and ends with a pillar and has a low wall between each
    // two. The walls turn by their own angle to face the middle.
    for (int i = 0; i < 17; ++i) {
      float around = 0.21f * float(i - 8);
      vec3 foot = vec3(std::sin(around), 0, std::cos(around)) * 8.8f;
      if (i % 2)
        block(foot + vec3(0, 0.4f, 0), {0.6f, 0.45f, 0.3f}, stone * 0.92f, 0.1f)
            .turnedBy(turned(0, glm::degrees(around), 0));
      else
        pillar(foot);
    }
  }

 private:
  void pillar(vec3 foot) {
    disc(foot + vec3(0, 0.15f, 0), 0.6f, 0.18f, stone * 0.95f);
    limb(foot, foot + vec3(0, 2.2f, 0), 0.38f, 0.33f, hex(0xe9e2d2));
    ball(foot + vec3(0, 2.7f, 0), vec3(0.3f), hex(0xffc850));
  }
};

void addField(Content& content, const std::string& name, std::function<Part()> field) {
  // The lambda copies name and field, so it can run after this call has returned; the model is
  // built when it does.
  content.add("Art/" + name, "model", ".glb", [=] {
    return gltfOf({.name = name, .bones = {}, .parts = {field()}, .clips = {}});
  });
  content.share("Art/" + name + "_mesh", "mesh", "Art/" + name);
}

// For piles that need no arguments. The temporary Field lives until groundOf has returned, so its
// pieces stay valid.
template <class Field>
void addField(Content& content, const std::string& name) {
  addField(content, name, [name] { return groundOf(name, Field().pieces()); });
}

/// All around, for cameras turn, and so far away that the air gives it its colour.
Part sky(const Island& island, const std::string& name) {
  Pile pile(10);
  Clay& dome = pile.piece();
  dome.ball({0, 0, 0}, 84).painted(hex(island.sky));
  dome.ball({0, 0, 0}, 62).cutting();
  return partOf(name, pile.pieces());
}

/// With the scene around it.
void addBattlefield(Content& content, const Island& island, const std::string& name) {
  // The names are copied but the island is held by reference, so it must live as long as these
  // makers may run.
  addField(content, name, [&island, name] { return Battlefield(island).part(name); });
  addField(content, name + "_sky", [&island, name] { return sky(island, name + "_sky"); });
  // Without a material the key is left out altogether. The mesh address must match the one that
  // addField shares.
  auto shown = [&](const char* called, const std::string& mesh, const char* material) {
    object renderer{{"is", "engine.MeshRenderer"}, {"mesh", "Art/" + mesh + "_mesh"}};
    if (material) renderer["materials"] = array{material};
    return object{{"name", called}, {"layer", "Field"}, {"components", array{renderer}}};
  };
  object place = shown("Field", name, nullptr);
  place["children"] = array{shown("Sky", name + "_sky", "Art/Sky")};
  content.add("SceneData/battle/" + name, "template", ".json", boost::json::serialize(place));

  auto node = [](const std::string& address, int type, const char* instance) {
    return object{{"Address", address}, {"NodeType", type}, {"InstanceName", instance}};
  };
  object sun = node("SceneData/home/sun", 3, "Sun");
  sun["Position"] = array{0, 10, 0};
  sun["Rotation"] = array{48, 28, 0};
  // Fog in the sky's colour, 35 percent nearer to white: a channel of 0.4 becomes 0.61.
  vec3 air = glm::mix(hex(island.sky), vec3(1), 0.35f);
  object scene{
      {"is", "LumoSDK.Mvc.SceneInfo"},
      {"AmbientColor", "#9A9E9E"},
      {"ambientSkyColor", "#A2ADB8"},
      {"ambientEquatorColor", "#918F84"},
      {"ambientGroundColor", "#726F58"},
      {"Fog", true},
      {"FogMode", 1},
      {"FogColor", array{air.r, air.g, air.b, 1}},
      {"FogStart", island.sight * 0.55f},  // behind the fighters, also for the distant camera of tall screens
      {"FogEnd", island.sight},
      {"Nodes", array{node("SceneData/battle/" + name, 4, "Field"),
                      node("SceneData/battle/rig", 5, "BattleMap"), sun}}};
  content.add("SceneLayout/" + name, "data", ".json", boost::json::serialize(scene));
}

}  // namespace

void addFields(Content& content) {
  content.add("Art/Sky", "material", ".json", R"({"shader": "unlit"})");  // as bright in every light
  // The names count from 1 in the order of islands(), so reordering that list moves every island
  // to another address.
  for (size_t i = 0; i < islands().size(); ++i)
    addBattlefield(content, islands()[i], "island_" + std::to_string(i + 1));
  addField<Cave>(content, "Cave");
  addField<CaveWall>(content, "CaveWall");
  addField<TowerFloor>(content, "Tower");
}

}  // namespace art
