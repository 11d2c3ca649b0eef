#include "model.h"

#include <algorithm>
#include <boost/json.hpp>
#include <cstring>
#include <glm/gtc/matrix_transform.hpp>

namespace art {
namespace {

using boost::json::array;
using boost::json::object;

constexpr float clipRate = 20;  // poses a second: the engine goes straight from one to the next

// The files count z towards the viewer and the engine away from it: they are mirror pictures in x.
vec3 mirrored(vec3 v) { return {-v.x, v.y, v.z}; }
vec4 mirrored(quat q) { return {q.x, -q.y, -q.z, q.w}; }

array numbers(vec3 v) { return {v.x, v.y, v.z}; }

uint32_t packed(vec4 parts) {
  uint32_t all = 0;
  for (int i = 0; i < 4; ++i) all |= uint32_t(std::clamp(parts[i], 0.f, 1.f) * 255 + 0.5f) << i * 8;
  return all;
}

size_t slotOf(const Palette& palette, vec3 paint) {
  auto off = [&](vec3 color) { return glm::dot(color - paint, color - paint); };
  auto nearest = std::min_element(palette.begin(), palette.end(), [&](vec3 a, vec3 b) {
    return off(a) < off(b);
  });
  return size_t(nearest - palette.begin());
}

/// The vertices as the file lists them. With a palette each triangle has one colour, so points between two
/// colours are doubled.
struct Vertices {
  std::vector<vec3> positions, normals;
  std::vector<vec2> uv;
  std::vector<uint32_t> colors, bones, weights, triangles;

  Vertices(const Surface& surface, const Palette* palette) {
    std::vector<std::vector<std::pair<size_t, uint32_t>>> made(surface.points.size());
    for (size_t i = 0; i < surface.triangles.size(); i += 3) {
      size_t slot = 0;
      if (palette) {
        vec3 paint(0);
        for (size_t corner = i; corner < i + 3; ++corner)
          paint += surface.points[surface.triangles[corner]].paint / 3.f;
        slot = slotOf(*palette, paint);
      }
      for (size_t corner : {i, i + 2, i + 1}) {  // mirrored
        auto& copies = made[surface.triangles[corner]];
        auto copy = std::find_if(copies.begin(), copies.end(), [&](auto& one) { return one.first == slot; });
        if (copy == copies.end())
          copy = copies.insert(copy, {slot, add(surface.points[surface.triangles[corner]], palette, slot)});
        triangles.push_back(copy->second);
      }
    }
  }

 private:
  uint32_t add(const SurfacePoint& point, const Palette* palette, size_t slot) {
    positions.push_back(mirrored(point.position));
    normals.push_back(mirrored(point.normal));
    uv.emplace_back((float(slot) + 0.5f) / paletteWidth, 1 - 0.5f / paletteRows);
    colors.push_back(packed(vec4(palette ? point.shade : point.shade * point.paint, 1)));
    bones.push_back(
        uint32_t(point.bones[0] | point.bones[1] << 8 | point.bones[2] << 16 | point.bones[3] << 24));
    weights.push_back(packed({point.weights[0], point.weights[1], point.weights[2], point.weights[3]}));
    return uint32_t(positions.size()) - 1;
  }
};

class Writer {
 public:
  explicit Writer(const Model& model) : model_(model) {}

  std::string run() {
    addBones();
    for (const Part& part : model_.parts) addPart(part);
    for (const Clip& clip : model_.clips) addClip(clip);
    return file();
  }

 private:
  enum Type { Byte = 5121, Whole = 5125, Real = 5126 };

  template <class T>
  int add(const std::vector<T>& values, Type type, const char* kind, bool normalised = false) {
    size_t start = binary_.size(), size = values.size() * sizeof(T);
    binary_.append(reinterpret_cast<const char*>(values.data()), size);
    binary_.resize((binary_.size() + 3) / 4 * 4);
    views_.push_back(object{{"buffer", 0}, {"byteOffset", start}, {"byteLength", size}});
    object accessor{
        {"bufferView", views_.size() - 1},
        {"componentType", int(type)},
        {"count", values.size()},
        {"type", kind}};
    if (normalised) accessor["normalized"] = true;
    accessors_.push_back(std::move(accessor));
    return int(accessors_.size()) - 1;
  }

  size_t addNode(object node, int parent) {
    nodes_.push_back(std::move(node));
    size_t at = nodes_.size() - 1;
    if (parent < 0) {
      roots_.push_back(at);
    } else {
      object& above = nodes_[size_t(parent)].as_object();
      if (!above.contains("children")) above["children"] = array();
      above["children"].as_array().push_back(at);
    }
    return at;
  }

  void addBones() {
    array joints;
    std::vector<glm::mat4> binds;
    for (const Bone& bone : model_.bones) {
      vec3 from = bone.parent < 0 ? vec3(0) : model_.bones[size_t(bone.parent)].place;
      addNode({{"name", bone.name}, {"translation", numbers(mirrored(bone.place - from))}}, bone.parent);
      if (!bone.bends) continue;
      joints.push_back(joints.size());
      glm::mat4 bind(1);
      bind[3] = vec4(-mirrored(bone.place), 1);
      binds.push_back(bind);
    }
    if (joints.empty() || model_.parts.empty()) return;
    skins_.push_back(object{{"joints", joints}, {"inverseBindMatrices", add(binds, Real, "MAT4")}});
  }

  void addPart(const Part& part) {
    array primitives{primitiveOf(part.surface, part.palette, 0)};
    if (!part.second.triangles.empty()) primitives.push_back(primitiveOf(part.second, part.palette, 1));
    meshes_.push_back(object{{"name", part.name}, {"primitives", primitives}});

    size_t slash = part.name.find('/');
    int parent = slash == std::string::npos ? -1 : groupNamed(part.name.substr(0, slash));
    object node{{"name", part.name.substr(slash + 1)}, {"mesh", meshes_.size() - 1}};
    if (!skins_.empty()) node["skin"] = 0;
    addNode(std::move(node), parent);
  }

  object primitiveOf(const Surface& surface, const Palette* palette, int material) {
    Vertices vertices(surface, palette);
    int positions = add(vertices.positions, Real, "VEC3");
    addBounds(accessors_[size_t(positions)].as_object(), vertices.positions);
    object attributes{
        {"POSITION", positions},
        {"NORMAL", add(vertices.normals, Real, "VEC3")},
        {"COLOR_0", add(vertices.colors, Byte, "VEC4", true)}};
    if (palette) attributes["TEXCOORD_0"] = add(vertices.uv, Real, "VEC2");
    if (!skins_.empty()) {
      attributes["JOINTS_0"] = add(vertices.bones, Byte, "VEC4");
      attributes["WEIGHTS_0"] = add(vertices.weights, Byte, "VEC4", true);
    }
    return {{"attributes", attributes},
            {"indices", add(vertices.triangles, Whole, "SCALAR")},
            {"material", material}};
  }

  int groupNamed(const std::string& name) {
    for (size_t i = 0; i < nodes_.size(); ++i)
      if (nodes_[i].at("name").as_string() == name) return int(i);
    return int(addNode({{"name", name}}, -1));
  }

  static void addBounds(object& accessor, const std::vector<vec3>& positions) {
    vec3 low(1e9f), high(-1e9f);
    for (vec3 at : positions) low = glm::min(low, at), high = glm::max(high, at);
    accessor["min"] = numbers(low);
    accessor["max"] = numbers(high);
  }

  void addClip(const Clip& clip) {
    size_t frames = size_t(std::lround(clip.length() * clipRate));
    std::vector<float> times;
    std::vector<Pose> poses;
    for (size_t i = 0; i <= frames; ++i) {
      times.push_back(clip.length() * float(i) / float(frames));
      poses.push_back(clip.sample(times.back()));
    }
    int timesAt = add(times, Real, "SCALAR");
    array channels, samplers;
    auto track = [&](size_t bone, const char* path, int values) {
      samplers.push_back(object{{"input", timesAt}, {"output", values}});
      channels.push_back(
          object{{"sampler", samplers.size() - 1}, {"target", object{{"node", bone}, {"path", path}}}});
    };
    for (size_t bone = 0; bone < poses[0].size(); ++bone) {
      const Bone& from = model_.bones[bone];
      vec3 step = from.parent < 0 ? from.place : from.place - model_.bones[size_t(from.parent)].place;
      std::vector<vec4> turns;
      std::vector<vec3> moves, sizes;
      bool moved = false, sized = false;
      for (const Pose& pose : poses) {
        const Bend& bend = pose[bone];
        turns.push_back(mirrored(quat(glm::radians(bend.turn))));
        moves.push_back(mirrored(step + bend.move));
        sizes.push_back(bend.size);
        moved |= bend.move != vec3(0);
        sized |= bend.size != vec3(1);
      }
      track(bone, "rotation", add(turns, Real, "VEC4"));
      if (moved) track(bone, "translation", add(moves, Real, "VEC3"));
      if (sized) track(bone, "scale", add(sizes, Real, "VEC3"));
    }
    object extras{{"loop", clip.loops}};
    if (!clip.next.empty()) extras["next"] = clip.next;
    object animation{{"name", clip.name}, {"channels", channels}, {"samplers", samplers}, {"extras", extras}};
    animations_.push_back(animation);
    for (const std::string& name : clip.otherNames) {
      animation["name"] = name;
      animations_.push_back(animation);
    }
    if (clip.otherLayer.empty()) return;
    animation["name"] = "idle";
    animation["extras"].as_object()["layer"] = clip.otherLayer;
    animations_.push_back(animation);
  }

  std::string file() {
    object root{
        {"asset", object{{"version", "2.0"}}},
        {"scene", 0},
        {"scenes", array{object{{"name", model_.name}, {"nodes", roots_}}}},
        {"materials", array{object{{"name", "Clay"}}, object{{"name", "Second"}}}},
        {"nodes", nodes_}};
    auto put = [&](const char* name, const array& list) {
      if (!list.empty()) root[name] = list;
    };
    if (!binary_.empty()) root["buffers"] = array{object{{"byteLength", binary_.size()}}};
    put("bufferViews", views_);
    put("accessors", accessors_);
    put("meshes", meshes_);
    put("skins", skins_);
    put("animations", animations_);

    std::string json = boost::json::serialize(root);
    json.resize((json.size() + 3) / 4 * 4, ' ');
    return "glTF" + word(2) + word(28 + json.size() + binary_.size()) + word(json.size()) + "JSON" + json +
           word(binary_.size()) + std::string("BIN\0", 4) + binary_;
  }

  static std::string word(size_t value) {
    uint32_t number = uint32_t(value);
    return {reinterpret_cast<const char*>(&number), 4};
  }

  const Model& model_;
  std::string binary_;
  array nodes_, roots_, views_, accessors_, meshes_, skins_, animations_;
};

Bend between(const Bend& a, const Bend& b, float t) {
  return {glm::mix(a.turn, b.turn, t), glm::mix(a.move, b.move, t), glm::mix(a.size, b.size, t)};
}

}  // namespace

Pose& Clip::at(float time) {
  keys_.push_back({time, keys_.empty() ? Pose(bones_) : keys_.back().pose});
  return keys_.back().pose;
}

Pose& Clip::rest(float time) { return at(time) = Pose(bones_); }

Pose Clip::sample(float time) const {
  auto after = std::find_if(keys_.begin(), keys_.end(), [&](const Key& key) { return key.time >= time; });
  if (after == keys_.end()) return keys_.back().pose;
  if (after == keys_.begin()) return after->pose;
  auto before = std::prev(after);
  float t = (time - before->time) / (after->time - before->time);
  t = t * t * (3 - 2 * t);
  Pose pose;
  for (size_t i = 0; i < bones_; ++i) pose.push_back(between(before->pose[i], after->pose[i], t));
  return pose;
}

void nameClips(std::vector<Clip>& clips) {
  auto named = [&](std::string_view name) {
    return std::any_of(clips.begin(), clips.end(), [&](const Clip& clip) { return clip.name == name; });
  };
  bool ready = named("idle_ready"), dizzy = named("vertigo"), casts = named("cast");
  for (Clip& clip : clips) {
    clip.loops = clip.name == "walk" || clip.name == "vertigo" || clip.name.starts_with("idle");
    if (!clip.loops && clip.name != "die") clip.next = "idle";
    if (clip.name == "idle") {
      clip.otherNames = {"idle_standby", "dressroom_standby", "dialog_standby"};
      if (!ready) clip.otherNames.push_back("idle_ready");
      if (!dizzy) clip.otherNames.push_back("vertigo");
    }
    if (clip.name == "vertigo") clip.otherLayer = "stunned";
    if (clip.name == "cheer") clip.otherNames = {"start", "dressroom_leisure"};
    if (clip.name == "attack" && !casts) clip.otherNames = {"cast"};
  }
}

Part partOf(std::string name, const std::vector<Clay>& pieces, const Palette* palette) {
  Part part{.name = std::move(name), .surface = {}, .palette = palette, .second = {}};
  for (const Clay& piece : pieces) {
    Surface surface = surfaceOf(piece, pieces);
    surface.removeBuried(pieces, piece);
    part.surface.add(surface);
  }
  return part;
}

Part groundOf(std::string name, const std::vector<Clay>& pieces) {
  Part part = partOf(std::move(name), pieces);
  part.surface.removeBelow(-0.05f);
  part.surface.simplify();
  return part;
}

Surface posed(const Model& model, const Pose& pose) {
  std::vector<glm::mat4> places, bends;
  for (size_t i = 0; i < model.bones.size(); ++i) {
    const Bone& bone = model.bones[i];
    const Bend& bend = i < pose.size() ? pose[i] : Bend();
    vec3 from = bone.parent < 0 ? vec3(0) : model.bones[size_t(bone.parent)].place;
    glm::mat4 place =
        glm::translate(glm::mat4(1), bone.place - from + bend.move) *
        glm::mat4_cast(quat(glm::radians(bend.turn)));
    places.push_back(bone.parent < 0 ? place : places[size_t(bone.parent)] * place);
    bends.push_back(places.back() * glm::translate(glm::mat4(1), -bone.place));
  }
  Surface all;
  for (const Part& part : model.parts) all.add(part.surface);
  for (SurfacePoint& point : all.points) {
    glm::mat4 bend(0);
    for (int i = 0; i < 4; ++i) bend += bends[size_t(point.bones[i])] * point.weights[i];
    point.position = vec3(bend * vec4(point.position, 1));
    point.normal = glm::normalize(glm::mat3(bend) * point.normal);
  }
  return all;
}

std::string gltfOf(const Model& model) { return Writer(model).run(); }

}  // namespace art
